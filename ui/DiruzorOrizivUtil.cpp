#include "ui/DiruzorOrizivUtil.h"

#include <algorithm>
#include <limits>

#include "assets/UiDLTexture.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/ScenePlayer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeBottomButton.h"

using Util = DiruzorOrizivUtil;

namespace {
const std::string& NameAt(const Util::Names& names, int32_t index) {
    static const std::string none;
    return static_cast<size_t>(index) < names.size() ? names[index] : none;
}
template <class T>
bool NoneWaits(const std::vector<Ptr<T>>& list) {
    return std::ranges::all_of(list, [](auto& one) { return Util::UiIsReady(one.Get()); });
}
}  // namespace

// --- Lists of elements

Util::UiList Util::UiCreate(const Names& paths, eCanvasType canvas_type) {
    UiList objs;
    for (auto& path : paths)
        objs.push_back(GameUiObject::Create(path, canvas_type, true, GameUiObject::AnchorPosition::AUTO));
    return objs;
}
void Util::UiSetInOutLayer(const UiList& objs, const Names& names) {
    UiForeach(objs, [&](int32_t i, GameUiObject& obj) {
        if (!NameAt(names, i).empty()) obj.SetInOutLayer(names[i]);
    });
}
void Util::UiFadeIn(const UiList& objs, eCanvasType canvas_type) {
    UiForeach(objs, [&](int32_t, GameUiObject& obj) {
        obj.SetCanvasType(canvas_type);
        obj.SetInOutAnime("s_00", "e_00");
    });
}
void Util::UiFadeOut(const UiList& objs) {
    UiForeach(objs, [](int32_t, GameUiObject& obj) { obj.SetInOutAnime("s_02", "e_02"); });
}
void Util::UiFadeIn_Go(const UiList& objs, eCanvasType canvas_type) {
    UiForeach(objs, [&](int32_t, GameUiObject& obj) { obj.SetCanvasType(canvas_type); });
    UiFadeIn_Go(objs);
}
void Util::UiFadeIn_Go(const UiList& objs) {
    UiForeach(objs, [](int32_t, GameUiObject& obj) { obj.SetInOutAnimInReq(); });
}
void Util::UiFadeOut_Go(const UiList& objs) {
    UiForeach(objs, [](int32_t, GameUiObject& obj) { obj.SetInOutAnimOutReq(); });
}
bool Util::UiIsFadeEnd(const UiList& objs, const Names& names) {
    return UiForeachAnd(objs, [&](int32_t i, GameUiObject& obj) {
        return NameAt(names, i).empty() || !obj.ChkLayerAnimePlaying(names[i]);
    });
}

bool Util::UiIsReady(const GameUiObject* obj) { return !obj || obj->ChkInitLayout(); }
bool Util::UiIsReady(const UiList& objs) { return NoneWaits(objs); }
bool Util::UiIsReady(const CardItemLayout* cardItem) { return !cardItem || UiIsReady(cardItem->RootLayout()); }
bool Util::UiIsReady(const std::vector<Ptr<CardItemLayout>>& cardItems) { return NoneWaits(cardItems); }
bool Util::UiIsReady(const CardILayout* cardIcon) { return !cardIcon || UiIsReady(cardIcon->RootLayout()); }
bool Util::UiIsReady(const std::vector<Ptr<CardILayout>>& cardIcons) {
    return std::ranges::all_of(cardIcons, [](auto& icon) { return !icon || icon->GetIsReadyLayout(); });
}
bool Util::UiIsReady(const UiDLTexture* texture) { return !texture || texture->IsLoaded(); }

Ptr<UiDLTexture> Util::LoadBackground(GameUiObject& ui, const std::string& bundle) {
    auto picture = New<UiDLTexture>();
    picture->LoadAsyncBG(bundle, Late(&ui, [&ui](UiDLTexture* loaded) {
                             if (loaded->IsFound()) UiSetBgTexture(&ui, loaded);
                         }));
    return picture;
}
void Util::UiSetBgTexture(GameUiObject* obj, const UiDLTexture* texture) {
    auto* image = obj && texture ? obj->GetRawImageEx("res_bg") : nullptr;
    if (!image) return;
    texture->GetTextureData(image);
    image->SetUvRect({0, 0, 1, 1});
}
Vec2 Util::UiGetCellSize(GameUiObject* obj) {
    auto* image = obj ? obj->GetRawImageEx("col") : nullptr;
    return image ? image->Owner()->GetRect()->Size() * image->Owner()->LocalScale().XY() : Vec2{10, 10};
}
void Util::UiSetGaugeAnim(GameUiObject* obj, const std::string& layer, const std::string& labelMin,
                          const std::string& labelMax, float rate) {
    if (obj) obj->SetSibilingLayerAnimeLabelPer(layer, labelMin, labelMax, rate);
}
CanvasRect* Util::GetUguiAnchor(eCanvasType canvas_type) {
    return canvas_type >= 0 && canvas_type < eCanvasType::NUM ? GameUpdate::UguiAnchor(canvas_type) : nullptr;
}
CanvasRect* Util::GetUIAnchorDebug() {
    if (auto* anchor = GetUguiAnchor(eCanvasType::SYSTEM)) return anchor;
    auto* canvas = ScenePlayer::FindFirst<Canvas>();
    return canvas ? canvas->Owner()->GetRect() : nullptr;
}

// --- Dialogs and banners

bool Util::IsGameUiDialogReady() { return !SceneHome::IsTransition(); }

bool Util::OpenEventClosedDialog() {
    if (!IsGameUiDialogReady()) return false;
    auto* dialog = GameUiDialogMain::Instance();
    dialog->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, GameMessage::GetComMes(common_EventMessage016));
    dialog->SetAnswer([](eUiBtnType answer) {
        if (answer == eUiBtnType::None) return;
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
        HomeBottomButton::ResetHomeState();
    });
    return true;
}

Util::Names Util::GetPlayTutorialImageList() {
    auto* system = DiruzorOrizivParamMgr::SystemParam();
    std::vector<int32_t> ids = system ? system->m_TutorialImageIdBuf : std::vector<int32_t>();
    auto* course = DiruzorOrizivMgr::GetBattingInfoListByIdx(0);
    if (ids.size() > 3 && !(course && course->useItemId == 242)) ids[0] = ids[3];
    Names names;
    for (size_t i = 0; i < std::min<size_t>(ids.size(), 3); ++i)
        names.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, ids[i]));
    return names;
}
void Util::OpenPlayTutorialWindow() { UtilEvent::ShowTutorialWindow(GetPlayTutorialImageList()); }
bool Util::IsBannerValidTransition(const BannerList* banner) {
    return banner && (banner->tranType != 0 || !(banner->link.empty() || banner->link == "0"));
}
std::string Util::GetItemName(int32_t item_id) {
    auto* item = GameParam::GetItemFromDataIdOrNull(item_id);
    return item ? item->m_Name : std::string();
}

// --- Scene objects

void Util::SafeSetText(CanvasText* text, const std::string& message) {
    if (text) text->SetText(message);
}
void Util::SafeDestroyArray(std::vector<Ref<SceneObject>>& objects) {
    for (auto& object : std::exchange(objects, {})) SafeDestroy(object);
}
void Util::SafeReleaseArray(std::vector<Ptr<CardItemLayout>>& cardItems) {
    for (auto& cardItem : std::exchange(cardItems, {})) SafeRelease(cardItem);
}
void Util::SafeRelease(Ptr<CardItemLayout>& cardItem) { UtilGame::SafeRelease(cardItem); }
SceneObject* Util::FindSceneObject(SceneObject* root, const std::string& name) {
    return root ? root->FindBelow(name) : nullptr;
}
EventTrigger* Util::NeedEventTrigger(SceneObject* object) {
    if (!object) return nullptr;
    auto* trigger = object->GetBelow<EventTrigger>();
    return trigger ? trigger : object->Add<EventTrigger>();
}

// --- The strike zone

namespace {
Vec3 ZonePos() {
    auto* system = DiruzorOrizivParamMgr::SystemParam();
    return system ? system->m_StrikeZonePos : Vec3(-0.5f, 0.839f, 0);
}
float ZoneSize() {
    auto* system = DiruzorOrizivParamMgr::SystemParam();
    return system ? system->m_StrikeZoneSize : 0.6f;
}
}  // namespace

Vec3 Util::ConvertStrikeZoneIdx(int32_t n) {
    if (n < 1 || n > 9) return {};
    return {static_cast<float>((n - 1) % 3 - 1), static_cast<float>(1 - (n - 1) / 3), 0};
}
Vec3 Util::ConvertStrikeZoneOfs(float x, float y) { return {x * ZoneSize() / 3, y * ZoneSize() / 3, 0}; }
Vec3 Util::ConvertStrikeZonePos(float x, float y) { return ConvertStrikeZoneOfs(x, y) + Vec3(0, ZonePos().y, 0); }
Vec3 Util::ConvertStrikeZoneIdxToWorldPos(int32_t n) {
    Vec3 cell = ConvertStrikeZoneIdx(n), zone = ZonePos();
    return {zone.x, zone.y + cell.y * ZoneSize() / 3, zone.z + cell.x * ZoneSize() / 3};
}

bool Util::QuadraticFormula(float& x0, float& x1, float a, float b, float c) {
    constexpr float TINY = std::numeric_limits<float>::denorm_min();
    x0 = x1 = 0;
    if (std::abs(a) <= TINY) {
        if (std::abs(b) <= TINY) return false;
        x0 = x1 = -c / b;
        return true;
    }
    float d = b * b - 4 * a * c;
    if (d < 0) return false;
    float root = std::sqrt(d);
    x0 = (root - b) / (2 * a);
    x1 = (-b - root) / (2 * a);
    if (x1 > x0) std::swap(x0, x1);
    return true;
}
