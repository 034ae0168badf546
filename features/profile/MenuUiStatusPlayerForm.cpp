#include "features/profile/MenuUiStatusPlayerForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"

using Res = MenuUiStatusPlayerRes;
using On = GameUiObject::eCanvasType;

namespace {
constexpr int32_t MODEL_ID = -8;
using At = GameUiObject::AnchorPosition;
constexpr ProfileRes::Part PARTS[Res::eRootLayout::NUM] = {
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
constexpr ProfileRes::Look LOOK = {PARTS, "pl", MODEL_ID, RenderTextureMan::TYPE::STATUS_PLAYER, 1.25f};

// The largest unit that is left.
std::string RestText(TimeSpan rest) {
    if (rest.TotalDays() >= 1) return ComMes(common_GuildDaysLeft, {rest.Days()});
    if (rest.TotalHours() >= 1) return ComMes(common_GuildHoursLeft, {rest.Hours()});
    return rest.TotalSeconds() >= 1 ? ComMes(common_GuildMinutesLeft, {rest.Minutes()}) : std::string();
}
}  // namespace

// --- The layouts

MenuUiStatusPlayerRes::MenuUiStatusPlayerRes() : ProfileRes(LOOK) {}
void MenuUiStatusPlayerRes::ContLoad() {
    ProfileRes::ContLoad();
    m_HelperCardILayout->SetBoostIconDispFlg(false);
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
}
void MenuUiStatusPlayerRes::Destroy() {
    UtilGame::SafeRelease(m_ItemLayout);
    ProfileRes::Destroy();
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
    m_Res->SetUp();
    for (auto& layout : m_Res->m_UiObject) listen(*layout, 10);
    listen(Sheet(), 0);
    Layout(Root::STATUS).SetBtnText(Btn::Btn01, UiMes(ui_IDCopy));
    if (auto* copy = Layout(Root::STATUS).GetButton(Btn::Btn01)) copy->SetOnClickSeReq(eSeSys::CHAT_NEW2);
    if (auto* like = Layout(Root::LIKE).GetButton(Btn::Btn04)) like->SetOnClickSeReq(eSeSys::DECIDE);

    auto& medal = *m_Res->m_ItemLayout;
    Layout(Root::STATUS).SetAddLayout("res_card_item", medal.RootLayout());
    medal.SetRewardItem(eRewardKind::MEDAL, 0);
    medal.SetRenderFlgRare(false);
    Layout(Root::CARD).SetButtonVisible(Btn::Btn10, false);
    m_InitEndFlag = true;
}

void MenuUiStatusPlayerForm::ContRelease() {
    if (m_Res) Rest();
    HomeFormBase::ContRelease();
    m_Res = nullptr;
    m_IsOpen = false;
}

// --- Opening and closing

void MenuUiStatusPlayerForm::Open(bool) {
    SetCards();
    SetTexts();
    const auto& plates = m_PlayerData.eventPlateList;
    const bool favorite = !plates.empty() && plates[0].favoriteFlag == 1;
    ShowPlate(favorite ? plates[0].itemId : 0, favorite);
    for (auto& layout : m_Res->m_UiObject) layout->SetCanvasType(On::TOP);
    m_Res->SetLastSibling();
    Sheet().SetButtonForceOff(Btn::Btn01, !m_PlayerData.eventPlateList.empty());
    SetInOutAnim(true);
    AllButtonTouchSet(true);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}

void MenuUiStatusPlayerForm::SetIsOpen(bool open) {
    m_CloseReq = !open;
    if (open) m_IsOpen = true;
}

void MenuUiStatusPlayerForm::SetInOutAnim(bool isIn) {
    if (!m_Res) return;
    SetIsOpen(isIn);
    m_Res->SetInOutAnim(isIn);
}

void MenuUiStatusPlayerForm::Close() {
    AllButtonTouchSet(false);
    SetInOutAnim(false);
}
bool MenuUiStatusPlayerForm::IsClose() const {
    return m_Res &&
           std::ranges::any_of(m_Res->m_UiObject, [](auto& layout) { return layout && layout->ChkInOutAnimOutComp(); });
}

bool MenuUiStatusPlayerForm::AllButtonTouchSet(bool enable) {
    if (m_Res)
        for (auto& layout : m_Res->m_UiObject)
            for (auto& button : layout->ButtonList()) button->SetEnableTouch(enable);
    return true;
}

void MenuUiStatusPlayerForm::SetActive(bool active) {
    if (!m_Res || !m_Res->m_UiSubObject) return;
    for (auto& layout : m_Res->m_UiObject) layout->SetRaycastTargetTemp(active);
    Sheet().SetRaycastTargetTemp(active);
}

// --- Each frame

void MenuUiStatusPlayerForm::ContWaitMain() {
    if (!m_Res || !m_Res->m_CardLayout) return;
    m_Res->m_Card.Cont(Layout(Root::CARD), m_Res->m_CardL, *m_Res->m_CardLayout, m_IsOpen);
    if (!m_IsOpen) return;
    if (m_CloseReq && Layout(Root::STATUS).ChkInOutAnimOutComp()) m_IsOpen = m_CloseReq = false;
}

// --- Cards

void MenuUiStatusPlayerForm::SetCards() {
    auto& res = *m_Res;
    m_Res->m_Card.Reset(Layout(Root::CARD), res.m_CardL);
    res.m_CardLayout->SetUnitDbId(GameUser::m_UserAvaterId);
    auto self = Ref<MenuUiStatusPlayerForm>(this);
    res.m_CardLayout->SetBtnCallback([self] {
        if (self && self->m_Step == eStep::NONE) self->ChangeCard(CardList::eUseListType::CHANGE_AVATER);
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
}

void MenuUiStatusPlayerForm::ShowPlate(int32_t plateId, bool shown) {
    if (m_Res) m_Res->ShowPlate(plateId, shown);
}

// --- Texts

void MenuUiStatusPlayerForm::SetTexts() {
    SetStatusTexts();
    ProfileParts::SetGuild(Sheet(), *m_Res->m_TitlePanel, m_PlayerData,
                           ComMes(common_PlayerLevel, {m_PlayerData.guildRank}));
    ProfileParts::SetLegion(Layout(Root::CARD), m_PlayerData);
    ProfileParts::SetLikes(Layout(Root::LIKE), m_PlayerData.totalLikeCount);
    auto& sheet = Sheet();
    sheet.SetText(8, ComMes(common_LeaderTitle));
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
    status.SetText(0, GameUser::m_UserName);
    status.SetText(1, ComMes(common_UnitListPanel010, {m_PlayerData.playerLevel, GameParam::m_PlayerLevelMax}));
    status.SetText(2, ComMes(common_Name007));
    status.SetText(4, m_PlayerData.openId);
    status.SetButtonVisible(Btn::Btn05, beginner);
    status.SetText(6, beginner ? RestText(rest) : std::string());
    status.SetText(7, ComMes(common_PlayerStatusNoScouting));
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
    m_BarsOff.Set(!free);
    auto& res = *m_Res;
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
            Rest();
            return MenuUiStatusPlayerBase::Instance()->OpenPlatePage(!m_PlayerData.eventPlateList.empty());
        case eStep::EDIT_COMMENT1:
        case eStep::EDIT_COMMENT2:
            return EditComment();
        case eStep::CHANGE_HELPER:
            return ChangeCard(CardList::eUseListType::CHANGE_HELPER);
        case eStep::ID_COPY:
            return CopyId();
        case eStep::EDIT_NAME:
            return EditName();
        case eStep::LIKE:
            return OpenLikeLog();
        case eStep::NOOBIE:
            return TellBeginner();
        default:
            Rest();
    }
}

void MenuUiStatusPlayerForm::TellAndRest(const Question& notice) { Ask(notice, this, &MenuUiStatusPlayerForm::Rest); }

void MenuUiStatusPlayerForm::CopyId() {
    Clipboard::SetText(m_PlayerData.openId);
    TellAndRest({.text = ComMes(common_IdCopyText), .buttons = eAsk::OK});
}
void MenuUiStatusPlayerForm::TellBeginner() {
    TellAndRest({.text = ComMes(common_HomeBeginerEffectMes),
                 .buttons = eAsk::CLOSE,
                 .header = ComMes(common_CWinCommonHdText43)});
}
void MenuUiStatusPlayerForm::CheckGuild() {
    if (!GameUser::m_GuildFlag)
        return TellAndRest({.text = ComMes(common_FriendStatusNoGuildTutorial), .buttons = eAsk::OK});
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD);
    if (!SceneHome::IsTransition()) Rest();
}

void MenuUiStatusPlayerForm::OpenLikeLog() {
    UserLikeLogAccess([self = Ref<MenuUiStatusPlayerForm>(this)](auto&) {
        if (!self) return;
        MenuMan::MenuStackPush(New<LikeLogWindowMenuStack>());
        if (auto* menu = MenuUiStatusPlayer::Instance()) menu->SetWaitLikeLog(true);
        self->Rest();
    });
}

// --- Name and comment

void MenuUiStatusPlayerForm::EditName() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_UserName, ComKeyboard::eHeaderType::INPUT_NAME,
        [self = Ref<MenuUiStatusPlayerForm>(this)](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
            if (!self) return;
            entry.Canceled ? self->Rest() : self->DecideName(panel->Text());
        },
        NAME_LENGTH, true, ComMes(common_NameLength), ComMes(common_EnterNewName));
}

void MenuUiStatusPlayerForm::DecideName(std::string name) {
    if (name.empty()) return TellAndRest({.text = ComMes(common_Login001), .buttons = eAsk::OK});
    const std::string entered = name;
    if (GameNgWord::ChkNgWord(name, GameNgWord::eSearchType::CHECK_NAME) != GameNgWord::eResult::OK)
        return TellAndRest({.text = ComMes(common_Login002, {entered}), .buttons = eAsk::OK});
    name = GameUser::m_UserName = CutUnits(name, NAME_LENGTH);
    UserNameAccess(name, [self = Ref<MenuUiStatusPlayerForm>(this), name] {
        if (!self || !self->m_Res) return;
        self->Layout(Root::STATUS).SetText(0, name);
        if (auto update = self->UpDateUserName) update(name);
    });
    Rest();
}

void MenuUiStatusPlayerForm::EditComment() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), GameUser::m_Profile, Sheet().GetText(10),
        ComKeyboard::eHeaderType::INPUT_USERCOMMENT,
        [self = Ref<MenuUiStatusPlayerForm>(this)](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
            if (!self) return;
            if (!entry.Canceled) self->DecideComment(panel->Text());
            self->Rest();
        },
        COMMENT_LENGTH, true, -1, ComKeyboard::eKeyboardType::Default, ComMes(common_CommentLength),
        ComMes(common_EnterComment));
}

void MenuUiStatusPlayerForm::DecideComment(std::string comment) {
    GameNgWord::ChkNgWord(comment, GameNgWord::eSearchType::ALL);  // which masks what it finds
    GameUser::m_Profile = CutUnits(comment, COMMENT_LENGTH);
    UserProfileAccess(GameUser::m_Profile, [self = Ref<MenuUiStatusPlayerForm>(this)] {
        if (self && self->m_Res) self->Sheet().SetText(10, GameUser::m_Profile);
    });
}

// --- Another card

void MenuUiStatusPlayerForm::ChangeCard(CardList::eUseListType use) {
    const bool avatar = use == CardList::eUseListType::CHANGE_AVATER;
    Rest();  // header and bar are the list's now
    AskCards({.use = use, .marks = {.boosts = !avatar}}, this, [this, avatar](auto& chosen) {
        if (!chosen.empty()) {
            (avatar ? GameUser::m_UserAvaterId : GameUser::m_UserReserveId) = chosen[0];
            UserCardAccess(avatar ? chosen[0] : 0, avatar ? 0 : chosen[0]);
        }
        SetCards();  // also for who has only looked at one in the list: there it can learn more
        SetTexts();
    });
}
