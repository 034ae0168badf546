#include "ui/GameUiContDialog.h"

#include "assets/GameSound.h"
#include "assets/UiTexture.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/GameUpdate.h"
#include "presentation/CardItemLayout.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiRewardDialogCell.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

namespace {
using Size = GameUiContDialog::eDialogSize;
using Btn = GameUiContDialog::eBtnType;
using eCanvasType = GameUiObject::eCanvasType;

struct WindowRow {
    const char *m_DialogLayoutPath, *m_DialogRootLayer;
    int32_t m_HeaderTextNo;
};
constexpr WindowRow WINDOWS[] = {
    {"Layout/c_win/root_c_win_l_layout_root", "root_c_win_l_set_c_win_l", 2},
    {"Layout/c_win/root_c_win_m_layout_root", "root_c_win_m_set_c_win_m", 2},
    {"Layout/c_win/root_c_win_s_layout_root", "root_c_win_s_set_c_win_s", 2},
    {"Layout/m_guild/root_m_guild_scout2_layout_root", "root_m_guild_scout2_set_m_guild_scout", 2},
    {"Layout/c_win/root_c_win_use2_layout_root", "root_c_win_use2_set_c_win_use", 0},
    {"Layout/c_win/root_c_win_item_layout_root", "root_c_win_item_set_c_win_item", 2},
    {"Layout/c_win/root_c_win_review_layout_root", "root_c_win_review_set_c_win_s", 2},
    {"Layout/c_win/root_c_win_use5_layout_root", "root_c_win_use5_set_c_win_use5", 0},
    {"Layout/c_win/root_c_win_use8_layout_root", "root_c_win_use8_set_c_win_use", 0},
};
static_assert(std::size(WINDOWS) == Size::NUM);

struct ButtonRow {
    const char* m_BtnLayerName;
    eUiBtnType m_UiBtnType;
};
constexpr ButtonRow BUTTONS[] = {
    {"con_btn_close", eUiBtnType::Close},   {"con_btn_ok", eUiBtnType::Ok},    {"con_btn_decide", eUiBtnType::Decide},
    {"con_btn_cancel", eUiBtnType::Cancel}, {"con_btn_yes", eUiBtnType::Yes},  {"con_btn_no", eUiBtnType::No},
    {"con_btn_scr", eUiBtnType::Scr},       {"con_btn_00", eUiBtnType::Btn00}, {"con_btn_01", eUiBtnType::Btn01},
    {"con_btn_02", eUiBtnType::Btn02},      {"con_btn_03", eUiBtnType::Btn03}, {"con_btn_04", eUiBtnType::Btn04},
    {"con_btn_05", eUiBtnType::Btn05},      {"con_btn_06", eUiBtnType::Btn06},
};
static_assert(std::size(BUTTONS) == Btn::NUM);

// Header images by their numbers; the texts follow each other from this message on.
constexpr int32_t m_HeaderConvertText[] = {1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 14, 15, 16, 19, 20, 22,
                                           23, 24, 25, 26, 29, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42};
constexpr int32_t REWARD_CELLS = 8, INPUT_MAX = 100, INPUT_SHOWN = 20, KEYBOARD_WAIT = 10;
constexpr const char *FACES[] = {"btn", "btn_ef"}, *SLICE_RED = "btn_c_win_m_00_r", *SLICE_GREY = "btn_img_c_win_01",
                     *SHADE = "img_c_win_scr_bk", *CLOSE_EFFECT = "anim_c_win_close";

void Play(eSeSys se) {
    if (se != eSeSys::NONE && GameSound::Instance()) GameSound::Instance()->PlaySeSys(se);
}
}  // namespace

struct GameUiContDialog::State {
    std::array<Ptr<GameUiObject>, Size::NUM> m_UiObject;
    Ptr<CardItemLayout> m_CardItemLayout, m_CardItemUseLayout, m_CardItemGuildBuffLayout, m_CardItemUse8Layout;
    Ptr<GameUiObject> m_CardItemObj;
    Ref<UiScrollList> m_ScrollList;
    Ptr<UiTexture> m_SkillIcon;
    // The buttons' parts: looked up before other layouts with such names come into the windows.
    std::array<std::array<Ref<ViewBase>, Btn::NUM>, Size::NUM> m_Part;
    // Their faces, as the layouts have them.
    std::array<std::array<std::pair<Ref<RawImageEx>, Rect>, 2 * Btn::NUM>, Size::NUM> m_Face;
    GameUiDialogData m_Request;  // as shown: the service may hold the next one already
};
GameUiContDialog::State& GameUiContDialog::Data() {
    static auto* state = new State;
    return *state;
}
GameUiObject* GameUiContDialog::Window(int32_t size) {
    return size >= 0 && size < Size::NUM ? Data().m_UiObject[size].Get() : nullptr;
}

// --- Loading

void GameUiContDialog::MakeWindow(int32_t size) {
    auto window = Data().m_UiObject[size] = GameUiObject::Create(WINDOWS[size].m_DialogLayoutPath, eCanvasType::NONE);
    window->SetActive(true);
    if (size == Size::SIZE_L)
        Data().m_ScrollList =
            UiScrollList::Create(window->UguiRuntime(), GetDialogScroll(Size::SIZE_L), UiScrollList::eDirection::V);
}

void GameUiContDialog::SetUpWindow(int32_t size) {
    auto& window = *Window(size);
    window.SetInOutLayer(WINDOWS[size].m_DialogRootLayer);
    window.SetCanvasType(eCanvasType::SYSTEM);
    window.AfterClick(
        [](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) { CallbackDialogBtnAnimEnd(e.BtnType()); });
    window.SetRaycastTarget(SHADE, true);
    for (int32_t i = 0; i < Btn::NUM; ++i)
        Data().m_Part[size][i] = window.UguiRuntime()->Layout()->FindViewById(BUTTONS[i].m_BtnLayerName);
    for (int32_t i = 0; i < 2 * Btn::NUM; ++i)
        if (auto* face = window.GetRawImageEx(FACES[i % 2], "btn", BUTTONS[i / 2].m_BtnLayerName))
            Data().m_Face[size][i] = {face, face->UvRect()};
    window.SetLayerDisp(CLOSE_EFFECT, false, false);
    if (auto* scroll = GetDialogScroll(static_cast<eDialogSize>(size))) scroll->EndAddView();
    window.SetActive(false);
}

bool GameUiContDialog::ContLayoutInitAll() {
    if (m_StepInit == eStepInit::START) {
        for (int32_t size = 0; size < Size::NUM; ++size) MakeWindow(size);
        m_StepInit = eStepInit::WAIT;
        return false;
    }
    if (m_StepInit == eStepInit::COMPLETE) return true;
    for (int32_t size = 0; size < Size::NUM; ++size)
        if (!Window(size)->ChkInitLayout()) return false;
    for (int32_t size = 0; size < Size::NUM; ++size) SetUpWindow(size);
    m_StepInit = eStepInit::COMPLETE;
    return false;
}

bool GameUiContDialog::ContInitItemLayout() {
    auto& data = Data();
    auto own = [](Ptr<CardItemLayout>& card, Ptr<GameUiObject> element = {}) {
        card = New<CardItemLayout>();
        card->SetLayout(element);
    };
    switch (m_StepItemInit) {
        case eStepItemInit::START:
            if (m_StepInit != eStepInit::COMPLETE) return false;
            if (data.m_ScrollList) data.m_ScrollList->Initialize<GameUiRewardDialogCell>(REWARD_CELLS, 1, 0, 0, 0, 0);
            m_StepItemInit = eStepItemInit::SCROLL;
            return false;
        case eStepItemInit::SCROLL:
            // The list's window has to run while its rows are made.
            if (data.m_ScrollList && !data.m_ScrollList->ContLoadMain()) return false;
            m_StepItemInit = eStepItemInit::BEFORE;
            return false;
        case eStepItemInit::BEFORE:
            data.m_CardItemObj = GameUiObject::Create(SUB_RES_CARD_ITEM_LAYOUT, eCanvasType::NONE);
            own(data.m_CardItemLayout, data.m_CardItemObj);
            own(data.m_CardItemUseLayout);
            own(data.m_CardItemUse8Layout);
            own(data.m_CardItemGuildBuffLayout);
            m_StepItemInit = eStepItemInit::WAIT;
            return false;
        case eStepItemInit::WAIT:
            for (auto* card : {&data.m_CardItemLayout, &data.m_CardItemUseLayout, &data.m_CardItemUse8Layout,
                               &data.m_CardItemGuildBuffLayout})
                if (!(*card)->GetIsReadyLayout()) return false;
            Window(Size::ITEM)->SetAddLayout("res_card_item_00", data.m_CardItemObj, "temp_res_card_item_00");
            Window(Size::USE_2)->SetAddLayout("res_card_item", data.m_CardItemUseLayout->RootLayout());
            Window(Size::GUILD_BUFF)->SetAddLayout("res_card_item", data.m_CardItemGuildBuffLayout->RootLayout());
            Window(Size::USE_8)->SetAddLayout("res_card_item", data.m_CardItemUse8Layout->RootLayout());
            m_StepItemInit = eStepItemInit::COMPLETE;
            return false;
        default:
            return true;
    }
}

void GameUiContDialog::SetReleaseLayout() {
    auto& data = Data();
    if (data.m_ScrollList) data.m_ScrollList->ContReleaseMain();
    for (auto* card : {&data.m_CardItemLayout, &data.m_CardItemUseLayout, &data.m_CardItemUse8Layout,
                       &data.m_CardItemGuildBuffLayout})
        if (*card) (*card)->ReleaseLayout();
    for (auto& window : data.m_UiObject)
        if (window) window->SetRelease();
    data = {};
    m_AloneFg = false;
    m_StepInit = eStepInit::START;
    m_StepItemInit = eStepItemInit::START;
}

LayoutUGUIRuntime* GameUiContDialog::GetLayoutUGUIRuntime(eDialogSize size) {
    return Window(size) ? Window(size)->UguiRuntime() : nullptr;
}
LayoutUGUIScrollSupport* GameUiContDialog::GetDialogScroll(eDialogSize size) {
    return Window(size) && Window(size)->UiBase() ? Window(size)->UiBase()->ScrollSp() : nullptr;
}

// --- Showing a request

void GameUiContDialog::ContInitStart() {
    auto& request = Data().m_Request = GameUiDialogMain::Instance()->TakeRequest();
    if (std::exchange(m_AloneFg, false)) Shown()->SetActive(false);
    m_DialogSize = request.m_DialogSize;
    auto* window = Shown();
    if (!window) return;
    window->SetCanvasType(request.m_CanvasType);
    FillTexts(*window);
    FillHeader(*window);
    FillButtons(*window);
    m_BtnTypeDialog[m_DialogSize] = eUiBtnType::None;
    FillPicture(*window);
    FillRewards();
    Appear(*window);
    FillSounds();
    m_SecDialogStart = 0;
    m_SecAutoClose = request.m_CloseSec;
    m_BtnTypePushOver = eUiBtnType::None;
}

void GameUiContDialog::Appear(GameUiObject& window) {
    window.SetActive(true);
    window.SetInOutAnimInReq();
}

void GameUiContDialog::FillTexts(GameUiObject& window) {
    auto& request = Data().m_Request;
    window.SetText(0, request.m_TextTitle);
    window.SetText(1, request.m_TextMain);
    if (auto* main = window.GetText(1)) main->SetAnchor(request.m_TextMainAnchor);
    if (m_DialogSize == Size::INPUT_2) m_inputString = request.m_TextMain;
    window.SetText(2, request.m_TextSub);
    window.SetText(3, request.m_TextSub2);
    if (m_DialogSize != Size::GUILD_BUFF) return;
    auto& extra = GameUiDialogMain::Instance()->DialogExtraData();
    window.SetText(2, extra.m_TextExtra);
    window.SetTextBestFit(2, true);
    window.SetText(6, extra.m_TextExtra3);
    window.SetText(7, extra.m_TextExtra4);
    for (int32_t text : {6, 7})
        if (auto* centred = window.GetText(text)) centred->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    window.SetText(10, extra.m_TextExtra5);
}

std::string GameUiContDialog::GetConvHeaderSliceToText(const std::string& name) {
    for (size_t i = 0; i < std::size(m_HeaderConvertText); ++i)
        if (name == "img_c_win_hd_" + ToTextPadded(m_HeaderConvertText[i], 2))
            return GameMessage::GetComMes(common_CWinCommonHdText01 + static_cast<int32_t>(i));
    return name;
}

void GameUiContDialog::FillHeader(GameUiObject& window) {
    auto& image = Data().m_Request.m_HeaderImageName;
    std::string text = image.empty() ? GameTextData::GetTextData(GameTextData::eTextNo::WIN_HD_TEXT01)
                                     : GetConvHeaderSliceToText(image);
    window.SetText(WINDOWS[m_DialogSize].m_HeaderTextNo, text);
    window.SetLayerDisp("img_titlebase_bkgrd", !text.empty() && text != " ", false);
    window.SetLayerDisp(m_DialogSize == Size::INPUT_2 ? "img_c_win_hd_01" : "img_c_win_hd", true, false);
}

void GameUiContDialog::FillButtons(GameUiObject& window) {
    auto& request = Data().m_Request;
    for (int32_t i = 0; i < Btn::NUM; ++i) {
        auto& [layer, type] = BUTTONS[i];
        if (auto* part = Data().m_Part[m_DialogSize][i].Get()) part->SetEnabled(request.m_BtnUseFg[i]);
        if (!request.m_BtnUseFg[i]) continue;
        window.SetBtnText(type, request.m_TextBtn[i]);
        // Windows are used again, so all that a request may change is said each time.
        if (auto* label = window.GetBtnText(type)) label->SetLineSpacing(request.m_DispatchFg[i] ? 0.6f : 1);
        for (int32_t k = 0; k < 2; ++k) {
            auto& [face, normal] = Data().m_Face[m_DialogSize][i * 2 + k];
            if (face) face->SetUvRect(normal);
            if (request.m_BtnImageGreyFg[i]) window.SetTextureSlice(FACES[k], SLICE_GREY, "btn", layer);
            if (request.m_BtnImageRedFg[i]) window.SetTextureSlice(FACES[k], SLICE_RED, "btn", layer);
        }
        auto* button = window.GetButton(type);
        if (!button) continue;
        if (request.m_BtnDisableFg[i]) {
            button->ForceOffNoEnable(false);
            button->SetImpAnim();
        } else {
            button->SetEnableTouch(true);
            button->ForceOffIdle();
        }
    }
    window.SetLayerDisp(CLOSE_EFFECT, false, false);
}

void GameUiContDialog::FillPicture(GameUiObject& window) {
    auto& data = Data();
    auto& request = data.m_Request;
    CardItemLayout* cards[] = {data.m_CardItemLayout, data.m_CardItemUseLayout, data.m_CardItemGuildBuffLayout,
                               data.m_CardItemUse8Layout};
    if (request.m_SkillTextrue) {
        if (!data.m_SkillIcon) {  // once: its slices stay with the window
            data.m_SkillIcon = New<UiTexture>();
            data.m_SkillIcon->LoadResource("Layout/c_parts/Resources/c_parts_pack", window.UguiRuntime()->UvMan());
        }
        auto* image = window.GetRawImageEx("res_item");
        if (!image && data.m_CardItemObj) image = data.m_CardItemObj->GetRawImageEx("res_item");
        if (data.m_CardItemObj) data.m_CardItemObj->SetActive(true);
        data.m_SkillIcon->GetTextureData(image, "img_c_parts_ico_ha_01");
    } else if (request.m_ItemKind != 0) {
        for (auto* card : cards)
            if (card) card->SetRenderFlgRare(true), card->SetRewardItem(request.m_ItemKind, request.m_ItemValue);
    } else if (request.m_AbilityImageId >= 0) {
        for (auto* card : cards) {
            if (!card) continue;
            if (card == cards[0])
                card->RootLayout()->SetActive(true), card->SetItemPicture(request.m_AbilityImageId);
            else
                card->SetItemId(request.m_AbilityImageId);
            card->SetRenderFlgRare(false);
        }
    }
}

void GameUiContDialog::FillRewards() {
    auto& data = Data();
    auto rows = data.m_Request.m_RewardList;
    if (!rows || rows->empty() || !data.m_ScrollList) return;
    data.m_ScrollList->SetItemList(
        static_cast<int32_t>(rows->size()),
        [rows](int32_t n) -> ScrollValue {
            if (static_cast<size_t>(n) >= rows->size()) return {};
            auto& row = (*rows)[n];
            return GameUiRewardDialogCell::RewardValue{row.kind, row.value, row.count};
        },
        true);
}
void GameUiContDialog::EmptyRewards() {
    auto& data = Data();
    if (!data.m_Request.m_RewardList || data.m_Request.m_RewardList->empty()) return;
    data.m_Request.m_RewardList->clear();
    if (data.m_ScrollList) data.m_ScrollList->SetItemList(0, {}, true);
}

void GameUiContDialog::FillSounds() {
    auto& request = Data().m_Request;
    auto set = [](eUiBtnType type, eSeSys se) {
        auto* button = Shown()->GetButton(type);
        if (button && se != eSeSys::NONE) button->SetOnClickSeReq(se);
    };
    Play(request.m_OpenSe);
    set(eUiBtnType::Ok, request.m_OkSe);
    set(eUiBtnType::Yes, request.m_YesSe);
    if (!request.m_ScrCloseReq) set(eUiBtnType::Scr, eSeSys::NO_SOUND);
    for (int32_t i = 0; i < Btn::NUM; ++i) set(BUTTONS[i].m_UiBtnType, request.m_BtnSe[i]);
}

// --- While it is shown

void GameUiContDialog::ContUpdate() {
    auto* window = Shown();
    m_SecDialogStart += GameUpdate::GetFrameSec();
    if (!window || window->ChkInOutAnimPlayingAll()) return;
    const auto pushed = std::exchange(m_BtnTypePushOver, eUiBtnType::None);
    if (pushed != eUiBtnType::None && !window->ChkInOutAnimOutComp()) {  // afterwards it has its answer
        m_BtnTypeDialog[m_DialogSize] = pushed;
        window->SetInOutAnimOutReq();
    }
    if (m_SecAutoClose > 0 && m_SecAutoClose <= m_SecDialogStart) {
        window->SetInOutAnimOutReq();
        m_SecDialogStart = -1;
    }
}

void GameUiContDialog::SetButtonsTouch(bool enable) {
    for (auto& button : BUTTONS) Shown()->SetButtonEnableTouch(button.m_UiBtnType, enable);
}
void GameUiContDialog::CloseWith(eUiBtnType type) {
    if (!Shown()) return;
    m_BtnTypeDialog[m_DialogSize] = type;
    Shown()->SetInOutAnimOutReq();
    SetButtonsTouch(false);
}
void GameUiContDialog::CloseReq() { CloseWith(eUiBtnType::None); }

void GameUiContDialog::CallbackDialogBtnAnimEnd(eUiBtnType type) {
    bool known = std::ranges::any_of(BUTTONS, [&](auto& button) { return button.m_UiBtnType == type; });
    if (!known || (type == eUiBtnType::Scr && !Data().m_Request.m_ScrCloseReq)) return;
    if (IsTextEntry(type)) {
        auto* panel = ComKeyboard::Instance();
        panel->Open(
            GameUpdate::GetCanvasOver(), m_inputString, m_InputDialogHeader,
            [](ComKeyboard*, const ComKeyboardEventArgs& e) { CallbackKeyboardEvent(e); }, INPUT_MAX, true,
            m_InputDialogInfoText, m_InputDialogHeadText);
        panel->SetOpenWaitCount(KEYBOARD_WAIT);
    }
    CloseWith(type);
}

bool GameUiContDialog::ChkDialogClose() {
    auto* window = Shown();
    if (!window) return true;
    if (!window->ChkInOutAnimOutComp()) return false;
    window->SetActive(false);
    EmptyRewards();
    return true;
}

void GameUiContDialog::ForceClose() {
    m_BtnTypeDialog.fill(eUiBtnType::None);
    for (auto& window : Data().m_UiObject)
        if (window) window->SetActive(false);
    m_AloneFg = false;
    EmptyRewards();
}

eUiBtnType GameUiContDialog::GetPushBtnType() {
    return m_DialogSize < 0 ? eUiBtnType::None : std::exchange(m_BtnTypeDialog[m_DialogSize], eUiBtnType::None);
}

void GameUiContDialog::SetTextMain(const std::string& body) {
    if (Shown()) Shown()->SetText(1, body);
}
void GameUiContDialog::SetTextTitle(const std::string& title) {
    if (Shown()) Shown()->SetText(0, title);
}

// --- Text entry

void GameUiContDialog::SetInputDialogText(ComKeyboard::eHeaderType type, const std::string& info,
                                          const std::string& head) {
    m_InputDialogHeader = type;
    m_InputDialogInfoText = info;
    m_InputDialogHeadText = head;
}

void GameUiContDialog::CallbackKeyboardEvent(const ComKeyboardEventArgs& e) {
    if (!e.Canceled && e.Text != m_inputString) {
        m_inputString = CutUnits(e.Text, INPUT_MAX);
        GameNgWord::ChkNgWord(m_inputString, GameNgWord::eSearchType::ALL);
        bool cut = Units(m_inputString) > INPUT_SHOWN;
        SetTextMain(cut ? CutUnits(m_inputString, INPUT_SHOWN) + "…" : m_inputString);
    }
    OpenReq();
}

void GameUiContDialog::OpenReq() {
    auto* window = Shown();
    if (!window) return;
    if (auto* input = ComInput::Instance()) input->SetAndroidBackKeyStop();  // it may have ended the typing
    SetButtonsTouch(true);
    Appear(*window);
    m_AloneFg = true;
}
bool GameUiContDialog::ContAlone() {
    if (!m_AloneFg) return false;
    ContUpdate();
    if (ChkDialogClose()) m_AloneFg = false;
    return m_AloneFg;
}
