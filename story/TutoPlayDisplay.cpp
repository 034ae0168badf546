#include <algorithm>

#include "assets/GameSound.h"
#include "assets/UiDLTexture.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/ModSpine.h"
#include "story/EventMaterial.h"
#include "story/TutoPlayMain.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

// What tutorials show: the guide and her messages, arrows, cursors and picture pages.

namespace {
using eCanvasType = GameUiObject::eCanvasType;
constexpr const char *MESSAGE = "Layout/tutorial/root_tutorial_00_a_layout_root",
                     *WINDOW = "Layout/tutorial/root_tutorial_01_layout_root",
                     *PICTURES = "Layout/tutorial/root_tutorial_02_layout_root",
                     *POINTER = "Layout/tutorial/root_tutorial_inst_00_layout_root",
                     *SLIDE = "Layout/tutorial/root_tutorial_inst_01_layout_root",
                     *TAP = "Layout/tutorial/root_tutorial_inst_02_layout_root";
constexpr const char *GUIDE_TEXTURE = "tutorial_ch_00", *PAGE = "res_tutorial";
constexpr int32_t GUIDE_VIEWER_ID = -50;
constexpr const char *LAST_PAGE = "sub_tutorial_sequence_pnl_con_btn_00",
                     *LAST_PAGE_LINKED = "sub_tutorial_sequence_pnl_con_btn_02",
                     *LINK_BUTTON = "sub_tutorial_sequence_pnl_con_btn_01";

struct Guide {
    int32_t model = -1;
    std::string name;
};
Guide FindGuide(int32_t kind) {
    if (kind == 3) {
        auto* hostess = GameParam::GetSalonHostess(1);
        return hostess ? Guide{hostess->GetParam(ParamSalonHostess::eParam::PICTURE_ID), hostess->GetName()} : Guide{};
    }
    auto* chara = GameParam::GetCharaFromDataIdOrNull(kind == 2 ? 8 : kind == 4 ? 56 : kind == 5 ? 278 : 71);
    auto* person = chara ? chara->GetPerson() : nullptr;
    return person ? Guide{chara->GetSpineNo(), person->GetFullName()} : Guide{};
}

Ptr<GameUiObject> Make(const char* path, bool touches = false) {
    return GameUiObject::Create(path, eCanvasType::NONE, touches);
}
// Once a layout is there and still stands on its own, `place` gives it its place. True from then on.
template <class F>
bool IsPlaced(GameUiObject& element, F place) {
    if (!element.Root() || element.Root()->Parent()) return true;
    if (element.ChkInitLayout()) place();
    return element.Root()->Parent();
}

// An element that is not shown stands still.
bool IsMoving(GameUiObject& element) { return element.GetActive() && element.ChkInOutAnimPlayingAll(); }
std::string Message(const std::string& label, const std::string& first, const std::string& second) {
    return GameMessage::GetMes(GameMessage::eMesType::TUTORIAL, label, {first, second});
}
}  // namespace

TutoPlayMain::TutoPlayMain() = default;
TutoPlayMain::~TutoPlayMain() = default;

bool TutoPlayMain::IsActiveTutoLayout() const {
    return (m_MsgLayout && m_MsgLayout->GetActive()) || (m_BlackBackLayout && m_BlackBackLayout->ActiveSelf());
}

void TutoPlayMain::ContRelease() {
    m_PagesBackKey.Clear();
    for (auto* layout : {&m_MsgLayout, &m_WindowLayout, &m_PictureLayout, &m_CursolSlideLayout, &m_CursorTapLayout})
        UtilGame::SafeRelease(*layout);
    for (auto& arrow : m_ArrowLayout) UtilGame::SafeRelease(arrow);
    for (auto& cursor : m_CursorLayout) UtilGame::SafeRelease(cursor);
    m_Arrow.Clear();
    m_Cursor.Clear();
    ReleasePictures();
    if (m_SpineObj) ModSpine::SetRootAnimSpeed(1);
    UtilGame::SafeRelease(m_SpineObj);
    if (m_BlackBackLayout) m_BlackBackLayout->Destroy();
    m_PriorityCache = m_WaitCommandStep = -1;
}

// --- The order in which things lie over each other

SceneObject* TutoPlayMain::CanvasRoot() const {
    auto* canvas = GameUpdate::GetCanvasSystem();
    return canvas ? canvas->Owner() : nullptr;
}
void TutoPlayMain::OnCanvas(GameUiObject& element, int32_t index) {
    element.Root()->SetParent(CanvasRoot());
    element.Root()->SetLocalScale(1);
    element.Root()->SetLocalPosition({});
    element.Root()->SetSiblingIndex(index);
    KeepOrder();
}
void TutoPlayMain::UnderAnchor(GameUiObject& element, int32_t index) {
    element.SetCanvasType(eCanvasType::SYSTEM);
    element.Root()->SetSiblingIndex(index);
    KeepOrder();
}
// Cursors over the anchor with all its windows, and that over mask and explanation.
void TutoPlayMain::KeepOrder() {
    if (auto* anchor = GameUpdate::UguiAnchor(eCanvasType::SYSTEM)) anchor->Owner()->SetLastSibling();
    ForCursors([this](GameUiObject& cursor) {
        if (cursor.Root()->Parent() == CanvasRoot()) cursor.Root()->SetLastSibling();
    });
}
template <class F>
void TutoPlayMain::ForCursors(F act) {
    for (auto& cursor : m_CursorLayout)
        if (cursor) act(*cursor);
    for (auto& cursor : {m_CursolSlideLayout, m_CursorTapLayout})
        if (cursor) act(*cursor);
}

bool TutoPlayMain::SetPriority(Text param1, Text, Text, Text) {
    int32_t asked = ParseInt(param1, -1), all = asked >= 0 ? asked : m_InitPriority;
    m_PriorityCache = asked >= 0 ? asked : -1;
    auto index = [&](int32_t otherwise) { return m_PriorityCache >= 1 ? all : otherwise; };
    auto place = [](GameUiObject* element, int32_t at) {
        if (element && element->Root() && element->Root()->Parent()) element->Root()->SetSiblingIndex(at);
    };
    if (m_BlackBackLayout) m_BlackBackLayout->SetSiblingIndex(index(0));
    place(m_MsgLayout, index(1));
    for (auto& arrow : m_ArrowLayout) place(arrow, index(2));
    ForCursors([&](GameUiObject& cursor) { place(&cursor, index(2)); });
    place(m_WindowLayout, all);
    place(m_PictureLayout, all);
    KeepOrder();
    return true;
}

// --- The guide and her messages

void TutoPlayMain::MoveGuide() {
    if (m_SpineObj) m_SpineObj->ContMain(false);
}

// What had no place yet when the scene changed went with it, and is made again when it is asked for.
void TutoPlayMain::ForgetLostLayouts() {
    auto forget = [](Ptr<GameUiObject>& element) {
        if (element && !element->Root()) element = nullptr;
    };
    for (auto* layout : {&m_MsgLayout, &m_WindowLayout, &m_PictureLayout, &m_CursolSlideLayout, &m_CursorTapLayout})
        forget(*layout);
    for (auto* list : {&m_ArrowLayout, &m_CursorLayout})
        for (auto& pointer : *list) forget(pointer);
}

bool TutoPlayMain::SetCharacter(Text param1, Text, Text, Text) {
    const Guide guide = FindGuide(ParseInt(param1, -1));
    if (!m_MsgLayout) m_MsgLayout = Make(MESSAGE);
    if (IsFirstFrame()) {
        UtilGame::SafeRelease(m_SpineObj);
        if (guide.model != -1) {
            std::string bundle, model;
            ParamChara::GetSpineNameFromSpineNo(bundle, model, guide.model);
            m_SpineObj = New<GameUiSpine>(GUIDE_VIEWER_ID, false, GameUiSpine::eCategory::Scene);
            m_SpineObj->InitModelStartAssetbundle(model, bundle);
        }
    }
    if (!m_MsgLayout->ChkInitLayout() || (m_SpineObj && !m_SpineObj->IsReady())) return false;
    if (!m_MsgLayout->Root()->Parent()) {
        m_MsgLayout->SetInOutLayer("sw_anim_tutorial_mes_00_a_res_ch");
        m_MsgLayout->SetInOutAnime("st_out", "st_out");
        m_InitPriority = m_MsgLayout->Root()->SiblingIndex();
    }
    m_MsgLayout->SetActive(false);
    UnderAnchor(*m_MsgLayout, 1);
    m_MsgLayout->SetImageDisp(GUIDE_TEXTURE, m_SpineObj);
    if (!m_SpineObj) return true;

    float x = 0, y = 0, turn = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(x, y, turn, scale, speed, guide.model, GameParamSpine::eKindType::DECK_EDIT);
    m_SpineObj->SetPos(x, y + 0.95f, 12.7f);
    m_SpineObj->SetRot(0, 0, turn);
    m_SpineObj->SetScale(scale);
    m_SpineObj->SetAnimeSpeed(speed);
    if (auto* object = m_SpineObj->GetModSpineGameObject()) {
        object->KeepOverScenes();
        object->Get<ModSpine>()->SetForceMoveFlag(true);
    }
    if (auto* image = m_MsgLayout->GetRawImageEx(GUIDE_TEXTURE)) {
        m_SpineObj->SetLayer(image);
        image->m_MaterialMul = LoadEventMaterial("FadeEdgeTuto");
        image->SetMaterial(image->m_MaterialMul);
    }
    m_MsgLayout->SetText(0, guide.name);
    return true;
}

bool TutoPlayMain::SetCharacterActive(Text param1, Text, Text, Text) {
    if (m_SpineObj) m_SpineObj->SetActiveFg(ParseInt(param1, -1) == 1);
    return true;
}

bool TutoPlayMain::SetMessage(Text param1, Text param2, Text param3, Text param4) {
    if (!m_MsgLayout) return true;
    if (IsFirstFrame() && !m_MsgLayout->GetActive()) {
        m_MsgLayout->SetInOutAnimInReq();
        m_MsgLayout->SetActive(true);
    }
    const int32_t place = std::clamp<int32_t>(ParseInt(param1, 0), 0, std::size(WINDOW_Y_POS) - 1);
    m_MsgLayout->SetText(1, Message(param2, param3, param4));
    const Vec3 at = m_MsgLayout->Root()->LocalPosition();
    m_MsgLayout->Root()->SetLocalPosition({at.x, static_cast<float>(WINDOW_Y_POS[place]), at.z});
    m_MsgLayout->SetImageDisp(GUIDE_TEXTURE, m_SpineObj && place != 2);
    if (IsMoving(*m_MsgLayout)) return false;
    ShowNextPrompt(false);
    ModSpine::SetRootAnimSpeed(0);
    return true;
}

bool TutoPlayMain::HideMessage(Text, Text, Text, Text) {
    if (!m_MsgLayout) return true;
    if (IsFirstFrame()) {
        if (m_MsgLayout->GetActive()) m_MsgLayout->SetInOutAnimOutReq();
        return false;
    }
    ModSpine::SetRootAnimSpeed(1);
    if (IsMoving(*m_MsgLayout)) return false;
    m_MsgLayout->SetActive(false);
    return true;
}

bool TutoPlayMain::DispWindow(Text param1, Text param2, Text param3, Text) {
    if (!m_WindowLayout) m_WindowLayout = Make(WINDOW);
    auto place = [&] {
        OnCanvas(*m_WindowLayout, 1);
        m_WindowLayout->SetInOutLayer("sw_anim_tutorial_mes_01_set_tutorial_mes");
        m_WindowLayout->SetInOutAnimInReq();
    };
    if (!IsPlaced(*m_WindowLayout, place)) return false;
    if (!m_WindowLayout->GetActive()) {
        m_WindowLayout->SetActive(true);
        m_WindowLayout->SetInOutAnimInReq();
    }
    m_WindowLayout->SetText(1, Message(param1, param2, param3));
    return !IsMoving(*m_WindowLayout);
}

bool TutoPlayMain::HideWindow(Text, Text, Text, Text) {
    if (!m_WindowLayout) return true;
    if (IsFirstFrame()) m_WindowLayout->SetInOutAnimOutReq();
    if (IsMoving(*m_WindowLayout)) return false;
    m_WindowLayout->SetActive(false);
    return true;
}

// --- Arrows and cursors

void TutoPlayMain::Pointers::Clear() {
    parent.clear();
    entryIndex = useIndex = 0;
    for (auto& finder : std::exchange(finders, {}))
        if (finder) finder->Owner()->Destroy();
}

// Beside the object that was named, once it has been found.
void TutoPlayMain::PlaceAt(Pointers& pointers, Operation place, Text x, Text y, Text rotation, Text animation) {
    if (pointers.parent.empty()) {
        (this->*place)(x, y, rotation, animation);
        return;
    }
    auto found = [self = Ref<TutoPlayMain>(this), place, x = x, y = y, rotation, animation](SceneObject* object) {
        if (!self) return;
        std::string left = x, top = y;
        if (object) TutoGameObjectFinder::ConvertScriptPosParam(object, left, top);
        self->m_Beside = object;
        (self.Get()->*place)(left, top, rotation, animation);
        self->m_Beside = nullptr;
    };
    std::erase_if(pointers.finders, [](auto& finder) { return !finder; });
    pointers.finders.push_back(TutoGameObjectFinder::Create(pointers.parent, found));
}

void TutoPlayMain::Stand(GameUiObject& element, Vec2 pos, float turn) {
    SceneObject& root = *element.Root();
    Vec2 half = SystemManager::BaseScreenHalfSize;
    element.SetActive(true);
    root.SetSiblingIndex(m_PriorityCache >= 1 ? m_PriorityCache : 2);
    root.GetRect()->SetSizeDelta({});
    root.SetLocalScale(1);
    root.SetLocalPosition({pos.x - half.x, half.y - pos.y, 0});
    root.SetLocalTurn(turn);
    KeepOrder();
    std::erase_if(m_Standing, [&](auto& one) { return !one.element || one.element.Get() == &element; });
    if (m_Beside)
        m_Standing.push_back(
            {&element, m_Beside, root.LocalPosition().XY() - TutoGameObjectFinder::GetCanvasLocalPos(m_Beside)});
}

// In a window of another shape the objects have moved.
void TutoPlayMain::StandAnew() {
    if (std::exchange(m_PlacedIn, Canvas::ScreenSize()) == Canvas::ScreenSize()) return;
    for (auto& [element, beside, away] : m_Standing)
        if (element && element->Root() && beside)
            element->Root()->SetLocalPosition(Vec3(TutoGameObjectFinder::GetCanvasLocalPos(beside) + away));
}

bool TutoPlayMain::SetArrowParent(Text param1, Text, Text, Text) {
    m_Arrow.parent = param1;
    return true;
}
bool TutoPlayMain::DispArrow(Text param1, Text param2, Text param3, Text) {
    if (m_Arrow.entryIndex >= ARROW_LAYOUT_MAX) return true;
    for (auto& arrow : m_ArrowLayout) {
        if (!arrow) arrow = Make(POINTER);
        IsPlaced(*arrow, [&] {
            arrow->SetActive(false);
            UnderAnchor(*arrow, 2);
        });
    }
    if (!m_ArrowLayout[m_Arrow.entryIndex]->Root()->Parent()) return false;
    ++m_Arrow.entryIndex;
    PlaceAt(m_Arrow, &TutoPlayMain::DispArrowCore, param1, param2, param3, {});
    return true;
}
bool TutoPlayMain::DispArrowCore(Text param1, Text param2, Text param3, Text) {
    auto* arrow = m_Arrow.useIndex < ARROW_LAYOUT_MAX ? m_ArrowLayout[m_Arrow.useIndex].Get() : nullptr;
    if (!arrow || !arrow->Root()->Parent()) return true;
    m_Arrow.last = {{float(ParseInt(param1, -1)), float(ParseInt(param2, -1))}, ParseInt(param3, -1), 0};
    Stand(*arrow, m_Arrow.last.pos, 90 - 90 * float(m_Arrow.last.rotation));
    arrow->SetTextureSlice("layer", "img_tuto_arw_01");
    arrow->SetLayerAnime("sw_anim_tutorial_inst_00_img_tuto_icon_01", "lo_go", "lo_en", true);
    ++m_Arrow.useIndex;
    return true;
}
bool TutoPlayMain::HideArrow(Text, Text, Text, Text) {
    for (auto& arrow : m_ArrowLayout)
        if (arrow) arrow->SetActive(false);
    m_Arrow.Clear();
    return true;
}

bool TutoPlayMain::SetCursorParent(Text param1, Text, Text, Text) {
    m_Cursor.parent = param1;
    return true;
}
Ptr<GameUiObject>* TutoPlayMain::CursorOf(int32_t animation, int32_t index) {
    if (animation == 1) return &m_CursolSlideLayout;
    if (animation == 2) return &m_CursorTapLayout;
    return index < CURSOR_LAYOUT_MAX ? &m_CursorLayout[index] : nullptr;
}
bool TutoPlayMain::DispCursor(Text param1, Text param2, Text param3, Text param4) {
    int32_t animation = std::max(ParseInt(param4, 0), 0);
    auto* cursor = CursorOf(animation, m_Cursor.entryIndex);
    if (!cursor) return true;
    if (!*cursor) *cursor = Make(animation == 1 ? SLIDE : animation == 2 ? TAP : POINTER);
    bool placed = IsPlaced(**cursor, [&] {
        (*cursor)->SetActive(false);
        OnCanvas(**cursor, 2);
    });
    if (!placed) return false;
    if (animation != 1 && animation != 2) ++m_Cursor.entryIndex;
    PlaceAt(m_Cursor, &TutoPlayMain::DispCursorCore, param1, param2, param3, ToText(animation));
    return true;
}
bool TutoPlayMain::DispCursorCore(Text x, Text y, Text rotation, Text animation) {
    int32_t kind = ParseInt(animation, 0);
    auto* cursor = CursorOf(kind, m_Cursor.useIndex);
    if (!cursor || !*cursor) return true;
    m_Cursor.last = {{float(ParseInt(x, -1)), float(ParseInt(y, -1))}, ParseInt(rotation, -1), kind < 3 ? kind : 0};
    Stand(**cursor, m_Cursor.last.pos, 45 - 45 * float(m_Cursor.last.rotation));
    std::string view = "sw_anim_tutorial_inst_" + ToTextPadded(kind, 2) + "_img_tuto_icon_01";
    (*cursor)->SetLayerAnime(view, "lo_go", "lo_en", true);
    if (kind != 1 && kind != 2) ++m_Cursor.useIndex;
    return true;
}
bool TutoPlayMain::HideCursor(Text, Text, Text, Text) {
    ForCursors([](GameUiObject& cursor) { cursor.SetActive(false); });
    m_Cursor.Clear();
    return true;
}

// --- The mask

bool TutoPlayMain::SetMaskParent(Text param1, Text, Text, Text) {
    if (m_BlackBackMask) m_BlackBackMask->SetParentGameObject(param1);
    return true;
}
bool TutoPlayMain::MaskScreen(Text param1, Text param2, Text param3, Text param4) {
    if (!m_BlackBackMask) return true;
    auto width = ParseInt(param3);
    m_BlackBackLayout->SetActive(true);
    m_BlackBackMask->SetMask(float(ParseInt(param1, -1)), float(ParseInt(param2, -1)), float(width.value_or(100)),
                             float(width ? ParseInt(param4, -1) : 100));
    return true;
}
bool TutoPlayMain::MaskScreenCircle(Text param1, Text param2, Text param3, Text param4) {
    if (!m_BlackBackMask) return true;
    int32_t width = ParseInt(param3, -1), height = ParseInt(param4, -1);
    m_BlackBackLayout->SetActive(true);
    m_BlackBackMask->SetMaskCircle(float(ParseInt(param1, -1)), float(ParseInt(param2, -1)), float(width),
                                   float(height >= 1 ? height : width));
    return true;
}
bool TutoPlayMain::MaskRemove(Text, Text, Text, Text) {
    if (!m_BlackBackMask) return true;
    m_BlackBackMask->ClearParentGameObject();
    m_BlackBackMask->CloseMask();
    return true;
}

// --- Picture pages

void TutoPlayMain::ReleasePictures() {
    for (auto& picture : m_PanelLayoutImageList) picture->Release();
    m_PanelLayoutImageNameList.clear();
    m_PanelLayoutImageList.clear();
}

bool TutoPlayMain::LoadPanelLayout(Text param1, Text, Text, Text) {
    if (IsFirstFrame()) {
        m_PanelLayoutImageNameList.push_back("res_tutorial_" + ToTextPadded(std::max(ParseInt(param1, 0), 0), 4) +
                                             "_set");
        m_PanelLayoutImageList.push_back(New<UiDLTexture>());
        m_PanelLayoutImageList.back()->LoadAsync(m_PanelLayoutImageNameList.back());
    }
    return m_PanelLayoutImageList.empty() || m_PanelLayoutImageList.back()->IsLoaded();
}

bool TutoPlayMain::DispPanelLayout(Text param1, Text, Text, Text) {
    if (m_PanelLayoutImageList.empty()) return true;
    auto appear = [this] {
        InitPictureLayout();
        m_PictureLayout->SetActive(true);
        m_PictureLayout->SetInOutAnimInReq();
        GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
    };
    if (IsFirstFrame()) {
        m_DetailUrl = -1;
        if (m_PictureLayout) appear();
    }
    if (!m_PictureLayout) {
        int32_t link = ParseInt(param1, -1);
        if (link >= 0 && link < UrlDefine::eUrlType::NUM) m_DetailUrl = link;
        m_PictureLayout = Make(PICTURES, true);
        m_PictureLayout->AfterClick(
            [self = Ref<TutoPlayMain>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& e) {
                if (self) self->CallbackTutorialPictureLayoutBtnAnimEnd(sender, e);
            });
    }
    bool placed = IsPlaced(*m_PictureLayout, [&] {
        UnderAnchor(*m_PictureLayout, 3);
        m_PictureLayout->SetInOutLayer("root_tutorial_02_sub_tutorial_sequence_pnl");
        appear();
        m_PictureLayout->SetLayerAnime("sw_anim_tutorial_arrow_con_btn_03", "logo_act", "loen_act", true);
    });
    if (!placed || !m_PictureLayout->ChkInOutAnimOutComp()) return false;
    m_PictureLayout->SetTextureChange("layer", std::shared_ptr<Texture>(), PAGE);
    m_PictureLayout->SetActive(false);
    ReleasePictures();
    return true;
}

void TutoPlayMain::InitPictureLayout() {
    GameUiObject& pages = *m_PictureLayout;
    const bool single = m_PanelLayoutImageList.size() < 2;
    m_DispPanelIndex = 0;
    m_Dot.Init(&pages, static_cast<int32_t>(m_PanelLayoutImageList.size()));
    pages.SetLayerDisp(LINK_BUTTON, single && HasLink());
    for (int32_t unused : {5, 6, 7}) pages.SetLayerDisp("sub_tutorial_sequence_pnl_con_btn_0" + ToText(unused), false);
    for (auto [button, text] : {std::pair{eUiBtnType::Btn00, 133}, {eUiBtnType::Btn01, 134}, {eUiBtnType::Btn02, 133}})
        pages.SetBtnText(button, UiMes(text));
    ShowPage(0);
    m_PagesBackKey.SetInTutorial(Late(this, &TutoPlayMain::CallbackAndroidBackBtn_PictureLayout));
}

void TutoPlayMain::ShowPage(int32_t page) {
    const int32_t last = static_cast<int32_t>(m_PanelLayoutImageList.size()) - 1;
    if (page < 0 || page > last) return;
    GameUiObject& pages = *m_PictureLayout;
    m_Dot.Set(m_DispPanelIndex, false);
    m_Dot.Set(page, true);
    m_DispPanelIndex = page;
    m_PanelLayoutImageList[page]->GetTextureData(pages.GetRawImageEx("layer", PAGE), {});
    pages.SetButtonVisible(eUiBtnType::Btn03, page > 0);
    pages.SetButtonVisible(eUiBtnType::Btn04, page < last);
    pages.SetLayerDisp(LAST_PAGE, page == last && !HasLink());
    pages.SetLayerDisp(LAST_PAGE_LINKED, page == last && HasLink());
}

void TutoPlayMain::ClosePages() {
    m_PagesBackKey.Clear();
    m_PictureLayout->SetInOutAnimOutReq();
}

void TutoPlayMain::CallbackTutorialPictureLayoutBtnAnimEnd(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
    if (!m_PictureLayout) return;
    if (e.btnType == eUiBtnType::Btn01 && HasLink())
        MenuMan::MenuStackPush(New<WebViewLayoutStack>("", static_cast<UrlDefine::eUrlType>(m_DetailUrl), true));
    else if (e.btnType == eUiBtnType::Btn03)
        ShowPage(m_DispPanelIndex - 1);
    else if (e.btnType == eUiBtnType::Btn04)
        ShowPage(m_DispPanelIndex + 1);
    else if (e.btnType == eUiBtnType::Btn00 || e.btnType == eUiBtnType::Btn02)
        ClosePages();
}

void TutoPlayMain::CallbackAndroidBackBtn_PictureLayout() {
    if (m_DispPanelIndex + 1 >= static_cast<int32_t>(m_PanelLayoutImageList.size())) ClosePages();
}
