#include "features/profile/MenuUiStatusPlayerForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/StatusWindows.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameClock.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"

using Res = MenuUiStatusPlayerRes;
using On = GameUiObject::eCanvasType;

namespace {
constexpr int32_t MODEL_ID = -8;
constexpr const char *SHEET = "sub_mw_status_user_pl_sw_set_mw_status_user_pl_group",
                     *SHEET_ICON = "sw_temp_mw_status_res_card_i_res_card_item";
struct RootRow {
    const char* path;
    GameUiObject::AnchorPosition anchor;
    const char* inOutLayer;
};
using At = GameUiObject::AnchorPosition;
constexpr RootRow ROOTS[Res::eRootLayout::NUM] = {
    {"Layout/mw_status/root_mw_status_user_fr_tc_layout_root", At::CENTER_TOP,
     "root_mw_status_user_fr_tc_set_mw_status_user_fr_tc"},
    {"Layout/mw_status/root_mw_status_unit_bc_layout_root", At::CENTER_BOTTOM,
     "root_mw_status_unit_bc_set_mw_status_unit_bc"},
    {"Layout/mw_status/root_mw_status_user_pl_fr_layout_root", At::RIGHT_TOP,
     "root_mw_status_user_pl_fr_set_mw_status_user_pl_fr"},
    {"Layout/mw_status/root_mw_status_user_pl_tr_layout_root", At::RIGHT_TOP,
     "root_mw_status_user_pl_tr_set_mw_status_user_pl_tr"},
    {"Layout/mw_status/root_mw_status_user_pl_cl_layout_root", At::LEFT_CENTER,
     "root_mw_status_user_pl_cl_set_mw_status_user_pl_cl"},
    {"Layout/mw_status/root_mw_status_user_tl_layout_root", At::LEFT_CENTER,
     "root_mw_status_user_tl_set_mw_status_unit_tl"},
};

void Tell(int32_t message, const TextArgs& args = {}) {
    GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, ComMes(message, args));
}
bool IsDialog() { return !GameUiDialogMain::Instance()->GetDialogCloseComp(); }

// The largest unit that is left.
std::string RestText(TimeSpan rest) {
    if (rest.TotalDays() >= 1) return ComMes(2146, {rest.Days()});
    if (rest.TotalHours() >= 1) return ComMes(2147, {rest.Hours()});
    return rest.TotalSeconds() >= 1 ? ComMes(2148, {rest.Minutes()}) : std::string();
}
}  // namespace

// --- The layouts

void MenuUiStatusPlayerRes::ContLoad() {
    for (int32_t i = 0; i < eRootLayout::NUM; ++i)
        m_UiObject[i] = CreateUI(ROOTS[i].path, On::NONE, true, ROOTS[i].anchor, i == eRootLayout::SCROLL);
    m_UiSubObject = CreateUI("Layout/mw_status/sub_mw_status_user_pl_layout_root", On::NONE, true);
    m_CardL = CreateUI(CardLLayout::LAYOUT_PATH, On::NONE, true);
    m_TitlePanel = New<RankingTitleLayout>();
    m_TitlePanel->Create();
    m_CardLayout = New<CardLLayout>();
    m_CardLayout->SetDispEventIconFlg(false);
    m_CardLayout->SetLayout(m_CardL, MODEL_ID, RenderTextureMan::TYPE::STATUS_PLAYER);
    m_PlateCardILayout = New<CardWideItemLayout>();
    m_PlateCardILayout->InitLayout();
    m_HelperCardILayout = New<CardILayout>();
    m_HelperCardILayout->SetLayout();
    m_HelperCardILayout->SetBoostIconDispFlg(false);
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
}
bool MenuUiStatusPlayerRes::IsResReady() {
    return HomeResBase::IsResReady() && (!m_TitlePanel || m_TitlePanel->m_UiObj->ChkInitLayout());
}
void MenuUiStatusPlayerRes::Destroy() {
    UtilGame::SafeRelease(m_TitlePanel);
    UtilGame::SafeRelease(m_CardLayout);
    UtilGame::SafeRelease(m_PlateCardILayout);
    UtilGame::SafeRelease(m_HelperCardILayout);
    UtilGame::SafeRelease(m_ItemLayout);
    HomeResBase::Destroy();
    m_UiObject = {};
    m_UiSubObject = m_CardL = nullptr;
}

// --- Setting up

void MenuUiStatusPlayerForm::ContInitStart() {
    auto listen = [&](GameUiObject& layout, int32_t offset) {
        auto self = Ref<MenuUiStatusPlayerForm>(this);
        auto step = [offset](const UiButtonAnimeEventArgs& args) {
            return static_cast<eStep>(args.BtnType() + offset);
        };
        m_MenuButton->AddButton(
            &layout, {},
            [self, step](UiButtonAnimeBase*, auto& args) {
                if (self) self->CallbackDecide(step(args));
            },
            [self, step](UiButtonAnimeBase*, auto& args) {
                if (self) self->SetStep(step(args));
            });
    };
    for (int32_t i = 0; i < Root::NUM; ++i) {
        m_UiStatusPlayerRes->m_UiObject[i]->SetInOutLayer(ROOTS[i].inOutLayer);
        listen(*m_UiStatusPlayerRes->m_UiObject[i], 10);
    }
    listen(Sheet(), 0);
    Layout(Root::STATUS).SetBtnText(Btn::Btn01, UiMes(152));
    if (auto* copy = Layout(Root::STATUS).GetButton(Btn::Btn01)) copy->SetOnClickSeReq(eSeSys::CHAT_NEW2);
    if (auto* like = Layout(Root::LIKE).GetButton(Btn::Btn04)) like->SetOnClickSeReq(eSeSys::DECIDE);

    auto& medal = *m_UiStatusPlayerRes->m_ItemLayout;
    Layout(Root::STATUS).SetAddLayout("res_card_item", medal.RootLayout());
    medal.SetRewardItem(eRewardKind::MEDAL, 0);
    medal.SetRenderFlgRare(false);
    SetUpSheet();
    Layout(Root::CARD).SetButtonVisible(Btn::Btn10, false);
    m_InitEndFlag = true;
}

void MenuUiStatusPlayerForm::SetUpSheet() {
    auto& res = *m_UiStatusPlayerRes;
    Sheet().SetAddView(res.m_PlateCardILayout->RootLayout(), SHEET_ICON,
                       "sw_set_mw_status_user_pl_group_temp_res_card_i_a");
    Sheet().SetAddView(res.m_HelperCardILayout->RootLayout(), SHEET_ICON,
                       "sw_set_mw_status_user_pl_group_temp_res_card_i_b");
    Sheet().SetInOutLayer(SHEET);
    res.m_TitlePanel->SetConnectView(&Sheet(), "sw_set_mw_status_user_pl_group_sub_c_parts_league_reward");

    auto* scroll = Layout(Root::SCROLL).UiBase() ? Layout(Root::SCROLL).UiBase()->ScrollSp() : nullptr;
    auto* guide = Sheet().GetRawImageEx("col", "sw_set_mw_status_user_pl_group");
    if (!scroll || !guide) return;
    const Vec3 scale = guide->Owner()->LocalScale();
    const Vec2 size = guide->Owner()->GetRect()->Size() * Vec2{scale.x, scale.y};
    scroll->AddViewV(Sheet().Root(), size.x, size.y);
    scroll->EndAddView();
    guide->SetEnabled(false);
}

void MenuUiStatusPlayerForm::ContRelease() {
    if (m_UiStatusPlayerRes) SetStep(eStep::NONE);
    HomeFormBase::ContRelease();
    m_UiStatusPlayerRes = nullptr;
    m_IsOpen = false;
}

// --- Opening and closing

void MenuUiStatusPlayerForm::Open(bool) {
    SetCards();
    SetTexts();
    MenuUiStatusFriend::SetActiveSpine(false);
    MenuUiStatusUnit::SetActiveSpine(false);
    for (auto& layout : m_UiStatusPlayerRes->m_UiObject) layout->SetCanvasType(On::TOP);
    SetLastSibling();
    Sheet().SetButtonForceOff(Btn::Btn01, !m_PlayerData.eventPlateList.empty());
    SetInOutAnim(true);
    AllButtonTouchSet(true);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}

void MenuUiStatusPlayerForm::SetLastSibling() {
    m_SiblingIndexMin = INT32_MAX, m_SiblingIndexMax = 0;
    for (auto& layout : m_UiStatusPlayerRes->m_UiObject) layout->Root()->SetLastSibling();
    for (auto& layout : m_UiStatusPlayerRes->m_UiObject) {
        const int32_t index = layout->Root()->SiblingIndex();
        m_SiblingIndexMin = std::min(m_SiblingIndexMin, index);
        m_SiblingIndexMax = std::max(m_SiblingIndexMax, index);
    }
}

void MenuUiStatusPlayerForm::SetIsOpen(bool open) {
    m_CloseReq = !open;
    if (open) m_IsOpen = true;
}

void MenuUiStatusPlayerForm::SetInOutAnim(bool isIn) {
    if (!m_UiStatusPlayerRes) return;
    SetIsOpen(isIn);
    if (isIn) SetActiveSpine(true);
    for (auto& layout : m_UiStatusPlayerRes->m_UiObject)
        isIn ? layout->SetInOutAnimInReq() : layout->SetInOutAnimOutReq();
    Sheet().SetSibilingLayerAnime(SHEET, isIn ? "s_00" : "s_02", isIn ? "e_00" : "e_02", false);
}

void MenuUiStatusPlayerForm::Close() {
    AllButtonTouchSet(false);
    SetInOutAnim(false);
}
bool MenuUiStatusPlayerForm::IsClose() const {
    return m_UiStatusPlayerRes && std::ranges::any_of(m_UiStatusPlayerRes->m_UiObject, [](auto& layout) {
               return layout && layout->ChkInOutAnimOutComp();
           });
}

bool MenuUiStatusPlayerForm::AllButtonTouchSet(bool enable) {
    if (m_UiStatusPlayerRes)
        for (auto& layout : m_UiStatusPlayerRes->m_UiObject)
            for (auto& button : layout->ButtonList()) button->SetEnableTouch(enable);
    return true;
}

void MenuUiStatusPlayerForm::SetActive(bool active) {
    if (!m_UiStatusPlayerRes || !m_UiStatusPlayerRes->m_UiSubObject) return;
    for (auto& layout : m_UiStatusPlayerRes->m_UiObject) layout->SetRaycastTargetTemp(active);
    Sheet().SetRaycastTargetTemp(active);
}

void MenuUiStatusPlayerForm::SetActiveSpine(bool active) {
    auto* card = m_UiStatusPlayerRes ? m_UiStatusPlayerRes->m_CardLayout.Get() : nullptr;
    if (!card) return;
    card->SetBgActive(active);
    if (auto* model = card->GetSpine()) model->SetActiveFg(active);
}

// --- Each frame

void MenuUiStatusPlayerForm::ContWaitMain() {
    if (!m_UiStatusPlayerRes || !m_UiStatusPlayerRes->m_CardLayout) return;
    m_Card.Cont(Layout(Root::CARD), m_UiStatusPlayerRes->m_CardL, *m_UiStatusPlayerRes->m_CardLayout, m_IsOpen);
    if (!m_IsOpen) return;
    ContDialog();
    const bool covered = MenuUiStatusFriend::Instance() && MenuUiStatusFriend::Instance()->IsOpen(false);
    if (covered == m_Active) SetActiveSpine(m_Active = !covered);
    auto& status = Layout(Root::STATUS);
    if (m_CloseReq && status.ChkInOutAnimOutComp()) {
        SetActiveSpine(false);
        m_IsOpen = m_CloseReq = false;
    }
    if (MenuUiStatusPlayer::m_InitOpenWaitFlag && !status.ChkInOutAnimPlayingAll()) {
        MenuUiStatusPlayer::m_InitOpenWaitFlag = false;
        GameUiLoadingMain::Instance()->SetLoadingFinish();
        HomeFade::FadeOut();
    }
    if (MenuUiStatusFriend::Instance()) m_NeedForcedLastSibling = false;
    if (m_NeedForcedLastSibling) SetLastSibling();
}

void MenuUiStatusPlayerForm::ContDialog() {
    const bool closed = std::exchange(m_DialogShown, IsDialog()) && !m_DialogShown;
    if (closed && m_Active) SetStep(eStep::NONE);
}

// --- Cards

void MenuUiStatusPlayerForm::SetCards() {
    auto& res = *m_UiStatusPlayerRes;
    using List = SceneHomeTypes::eUseListType;
    using Use = MenuUiStatusPlayer::eUseListType;
    m_Card.Reset(Layout(Root::CARD), res.m_CardL);
    res.m_CardLayout->SetUnitDbId(GameUser::m_UserAvaterId);
    auto self = Ref<MenuUiStatusPlayerForm>(this);
    res.m_CardLayout->SetBtnCallback([self] {
        if (self && self->m_Step == eStep::NONE) self->ChangeCard(List::CHANGE_AVATAR, Use::CHANGE_AVATER);
    });
    res.m_HelperCardILayout->SetCallbackInitLayout([self](CardILayout* card) {
        card->SetUnitDbid(GameUser::m_UserReserveId);
        card->SetPicture();
        card->SetBtnAct([self] {
            if (!self || self->m_Step != eStep::NONE) return;
            self->SetStep(eStep::CHANGE_HELPER);
            self->CallbackDecide(eStep::CHANGE_HELPER);
        });
    });
    auto& plates = m_PlayerData.eventPlateList;
    const bool favorite = !plates.empty() && plates[0].favoriteFlag == 1;
    ShowPlate(favorite ? plates[0].itemId : 0, favorite);
}

void MenuUiStatusPlayerForm::ShowPlate(int32_t plateId, bool shown) {
    auto* plate = m_UiStatusPlayerRes ? m_UiStatusPlayerRes->m_PlateCardILayout.Get() : nullptr;
    if (!plate || !plate->RootLayout()) return;
    plate->RootLayout()->Root()->SetLocalScale({0.35f, 1.25f, 1});
    plate->RootLayout()->SetActive(shown);
    if (!shown) return;
    plate->SetRewardItem(eRewardKind::ITEM, plateId);
    plate->SetTouchItemStatusOpen(true);
}

// --- Texts

void MenuUiStatusPlayerForm::SetTexts() {
    SetStatusTexts();
    ProfileParts::SetGuild(Sheet(), *m_UiStatusPlayerRes->m_TitlePanel, m_PlayerData,
                           ComMes(221, {m_PlayerData.guildRank}));
    ProfileParts::SetLegion(Layout(Root::CARD), m_PlayerData);
    ProfileParts::SetLikes(Layout(Root::LIKE), m_PlayerData.totalLikeCount);
    auto& sheet = Sheet();
    sheet.SetText(8, ComMes(307));
    sheet.SetText(5, "");
    sheet.SetImageDisp("img_mw_status_obi_05", false);
    sheet.SetImageDisp("img_c_parts_ico_win_star", false);
    sheet.SetImageDisp("res_mtrl_league_reward", false);
    auto* helper = GameUser::GetOwnerCharaFromDbId(GameUser::m_UserReserveId);
    auto* chara = helper ? helper->POwnerChara()->GetMasterParam() : nullptr;
    sheet.SetText(7, chara ? chara->GetFullName() : std::string());
    sheet.SetText(10, GameUser::m_Profile);
    sheet.SetText(11, static_cast<int32_t>(m_PlayerData.eventPlateList.size()));
}

void MenuUiStatusPlayerForm::SetStatusTexts() {
    auto& status = Layout(Root::STATUS);
    const auto rest = m_PlayerData.beginnerDate - GameClock::ServerNow();
    const bool beginner = rest > TimeSpan(), scout = m_PlayerData.applyGuildScoutFlg == 0;
    status.SetText(0, m_PlayerData.userName);
    status.SetText(1, ComMes(209, {m_PlayerData.playerLevel, GameParam::m_PlayerLevelMax}));
    status.SetText(2, ComMes(14));
    status.SetText(4, m_PlayerData.openId);
    status.SetButtonVisible(Btn::Btn05, beginner);
    status.SetText(6, beginner ? RestText(rest) : std::string());
    status.SetText(7, ComMes(2461));
    if (auto* text = status.GetText(7)) text->SetEnabled(scout);
    status.SetImageDisp("img_c_parts_base", scout);
    status.SetText(8, std::min(m_PlayerData.numberFollow, 999));
    status.SetText(9, std::min(m_PlayerData.numberFollowMutual, 999));
}

// --- Buttons

void MenuUiStatusPlayerForm::SetStep(eStep step) {
    if (step != eStep::NONE && m_Step != eStep::NONE) return;
    const bool free = step == eStep::NONE;
    if (m_Step == step) return;
    const eStep before = std::exchange(m_Step, step);
    m_MenuButton->SetTempEnableTouch(free);
    if (auto* header = HomeResource::Instance()) header->SetBtnEnableTouch(free);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetBtnEnableTouch(free);
    auto& res = *m_UiStatusPlayerRes;
    for (auto* card : {res.m_CardL.Get(), res.m_PlateCardILayout ? res.m_PlateCardILayout->RootLayout() : nullptr,
                       res.m_HelperCardILayout ? res.m_HelperCardILayout->RootLayout() : nullptr})
        if (card) card->SetButtonEnableTouch(Btn::Btn00, free);
    if (free && res.m_UiSubObject) LiftButton(before);  // unless the screen has gone
}

// A button whose touch goes off while it is pressed would stay down.
void MenuUiStatusPlayerForm::LiftButton(eStep step) {
    const auto lift = [](GameUiObject& layout, int32_t type) {
        auto* button = layout.GetButton(static_cast<Btn>(type));
        if (button && button->IsEnableTouch()) button->ForceOffIdle();
    };
    if (step < eStep::ID_COPY) return lift(Sheet(), step);
    for (auto which : {Root::STATUS, Root::LIKE}) lift(Layout(which), step - 10);
}

void MenuUiStatusPlayerForm::CallbackDecide(eStep step) {
    if (step != m_Step) return;
    switch (step) {
        case eStep::CHECK_GUILD:
            return CheckGuild();
        case eStep::CHANGE_PLATE:
            SetStep(eStep::NONE);
            return MenuUiStatusPlayerBase::Instance()->OpenPlatePage(!m_PlayerData.eventPlateList.empty());
        case eStep::EDIT_COMMENT1:
        case eStep::EDIT_COMMENT2:
            return EditComment();
        case eStep::CHANGE_HELPER:
            return ChangeCard(SceneHomeTypes::eUseListType::CHANGE_HELPER,
                              MenuUiStatusPlayer::eUseListType::CHANGE_HELPER);
        case eStep::ID_COPY:
            return CopyId();
        case eStep::EDIT_NAME:
            return EditName();
        case eStep::LIKE:
            return OpenLikeLog();
        case eStep::NOOBIE:
            return TellBeginner();
        default:
            SetStep(eStep::NONE);
    }
}

void MenuUiStatusPlayerForm::CopyId() {
    if (IsDialog()) return;
    Clipboard::SetText(m_PlayerData.openId);
    Tell(249);
}
void MenuUiStatusPlayerForm::TellBeginner() {
    if (IsDialog()) return;
    GameUiDialogMain::Instance()->SetDispDialogTouchScr(GameUiDialogMain::eDialogSize::SIZE_S, ComMes(2157), {},
                                                        ComMes(2416));
}
void MenuUiStatusPlayerForm::CheckGuild() {
    if (!GameUser::m_GuildFlag) return Tell(1401);
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD);
    if (!SceneHome::IsTransition()) SetStep(eStep::NONE);
}

void MenuUiStatusPlayerForm::OpenLikeLog() {
    UserLikeLogAccess([self = Ref<MenuUiStatusPlayerForm>(this)](auto&) {
        if (!self) return;
        MenuMan::MenuStackPush(New<LikeLogWindowMenuStack>());
        if (auto* menu = MenuUiStatusPlayer::Instance()) menu->SetWaitLikeLog(true);
        self->SetStep(eStep::NONE);
    });
}

// --- Name and comment

void MenuUiStatusPlayerForm::EditName() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_UserName, ComKeyboard::eHeaderType::INPUT_NAME,
        [self = Ref<MenuUiStatusPlayerForm>(this)](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
            if (!self) return;
            entry.Canceled ? self->SetStep(eStep::NONE) : self->DecideName(panel->Text());
        },
        NAME_LENGTH, true, ComMes(609), ComMes(608));
}

void MenuUiStatusPlayerForm::DecideName(std::string name) {
    if (name.empty()) return Tell(61);
    const std::string entered = name;
    if (GameNgWord::ChkNgWord(name, GameNgWord::eSearchType::CHECK_NAME) != GameNgWord::eResult::OK)
        return Tell(62, {entered});
    name = GameUser::m_UserName = CutUnits(name, NAME_LENGTH);
    UserNameAccess(name, [self = Ref<MenuUiStatusPlayerForm>(this), name] {
        if (!self || !self->m_UiStatusPlayerRes) return;
        self->Layout(Root::STATUS).SetText(0, name);
        if (auto update = self->UpDateUserName) update(name);
    });
    SetStep(eStep::NONE);
}

void MenuUiStatusPlayerForm::EditComment() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_Profile, Sheet().GetText(10),
        ComKeyboard::eHeaderType::INPUT_USERCOMMENT,
        [self = Ref<MenuUiStatusPlayerForm>(this)](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
            if (!self) return;
            if (!entry.Canceled) self->DecideComment(panel->Text());
            self->SetStep(eStep::NONE);
        },
        COMMENT_LENGTH, true, -1, ComKeyboard::eKeyboardType::Default, ComMes(2162), ComMes(2173));
}

void MenuUiStatusPlayerForm::DecideComment(std::string comment) {
    GameNgWord::ChkNgWord(comment, GameNgWord::eSearchType::ALL);  // which masks what it finds
    GameUser::m_Profile = CutUnits(comment, COMMENT_LENGTH);
    UserProfileAccess(GameUser::m_Profile, [self = Ref<MenuUiStatusPlayerForm>(this)] {
        if (self && self->m_UiStatusPlayerRes) self->Sheet().SetText(10, GameUser::m_Profile);
    });
}

// --- Another card

void MenuUiStatusPlayerForm::ChangeCard(SceneHomeTypes::eUseListType list, MenuUiStatusPlayer::eUseListType use) {
    const auto reset = [use](bool back) {
        MenuUiStatusPlayer::m_ChkOpenFlag = MenuUiStatusPlayer::m_InitOpenFlag = true;
        MenuUiStatusPlayer::m_UseType = use;
        if (back)
            SceneHome::PrevTransition();
        else
            MenuListStack::GetSceneAfterSelectUnitDbid(MenuUiStatusPlayer::m_UnitId);
        MenuListStack::SetSceneHistory();
    };
    MenuListStack::SetSceneStartParam(MenuListStack::eUseTabType::UNIT_ONLY, 1, SceneHome::GetNowScene());
    MenuListStack::SetSceneStartOptionParam(-1, true, false, false, list);
    MenuListStack::SetDecideFunc([reset] { reset(false); });
    MenuListStack::SetRetrunFunc([reset] { reset(true); });
    SceneHome::Transition(SceneHome::SceneTab::SCENE_ALL_LIST);
    if (!SceneHome::IsTransition()) SetStep(eStep::NONE);
}
