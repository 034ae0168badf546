#include "features/profile/MenuUiStatusFriendForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "features/chat/GuildOrganizationChartOpenMenu.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/CardDataUtil.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Base = MenuUiStatusFriendFormBase;
using Res = MenuUiStatusFriendRes;
using On = GameUiObject::eCanvasType;
using Chart = MenuGuildOrganizationChartStack_NoGuild;
using Mode = HomeResource::eModeType;

namespace {
constexpr int32_t MODEL_ID = -6;
using At = GameUiObject::AnchorPosition;
constexpr ProfileRes::Part PARTS[Res::eRootLayout::NUM] = {
    {"Layout/mw_status/root_mw_status_user_fr_tc_layout_root", At::CENTER_TOP,
     "root_mw_status_user_fr_tc_set_mw_status_user_fr_tc"},
    {"Layout/mw_status/root_mw_status_unit_bc_layout_root", At::CENTER_BOTTOM,
     "root_mw_status_unit_bc_set_mw_status_unit_bc"},
    {"Layout/mw_status/root_mw_status_user_fr_fr_layout_root", At::RIGHT_TOP,
     "root_mw_status_user_fr_fr_set_mw_status_user_fr_fr"},
    {"Layout/mw_status/root_mw_status_user_fr_br_layout_root", At::RIGHT_BOTTOM,
     "root_mw_status_user_fr_br_set_mw_status_user_fr_br"},
    {"Layout/mw_status/root_mw_status_user_fr_tr_layout_root", At::RIGHT_TOP,
     "root_mw_status_user_fr_tr_set_mw_status_user_tr"},
    {"Layout/mw_status/root_mw_status_user_fr_cl_layout_root", At::LEFT_CENTER,
     "root_mw_status_user_fr_cl_set_mw_status_user_fr_cl"},
    {"Layout/mw_status/root_mw_status_user_fr_cr_layout_root", At::RIGHT_CENTER,
     "root_mw_status_user_fr_cr_set_mw_status_user_fr_cr"},
    {"Layout/mw_status/root_mw_status_user_tl_layout_root", At::LEFT_CENTER,
     "root_mw_status_user_tl_set_mw_status_unit_tl"},
};
constexpr std::pair<eUiBtnType, int32_t> BUTTON_TEXTS[] = {
    {eUiBtnType::Btn02, 153}, {eUiBtnType::Btn04, 154}, {eUiBtnType::Btn05, 155}, {eUiBtnType::Btn06, 156},
    {eUiBtnType::Btn07, 326}, {eUiBtnType::Btn08, 327}, {eUiBtnType::Btn12, 157}, {eUiBtnType::Btn13, 158}};

// The card that a player shows, and the character that helps others.
UserCharaList Card(const Base::Data& user, size_t which) {
    return which < user.avatarReserveList.size() ? user.avatarReserveList[which] : UserCharaList();
}
int32_t ExSkillStatus(const UserCharaList& card) {
    return card.mCharaId < 1 ? -1 : CardDataUtil::GetExSkillStatus(*CardDataUtil::GetUserChara2CardDataAdapter(card));
}
std::string LeaderSkill(const UserCharaList& card) {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(card.mCharaId);
    if (!chara) return {};
    const int32_t id =
        card.extraSkillList.leaderAbilityLv < 1
            ? chara->GetParam(ParamChara::LEADER_SKILL_ID)
            : Extensions::Id(GameParam::m_ParamExSkillBuf, card.mCharaId, GameParamExSkill::Kind::LEADERSKILLID);
    auto* ability = GameParam::GetLeaderAbilityFromDataIdOrNull(id);
    return ability ? ability->GetName() : std::string();
}
bool IsMainPage() {
    using Page = MenuUiStatusFriendBase::ePage;
    auto* frame = MenuUiStatusFriendBase::Instance();
    return !frame || frame->Page() == Page::MAIN || frame->Page() == Page::NONE;
}
// The header's way out of the page.
void ClosePage() {
    if (auto* page = MenuUiStatusFriend::Instance()) page->Close();
}
constexpr ProfileRes::Look LOOK = {PARTS, "fr", MODEL_ID, RenderTextureMan::TYPE::STATUS_FRIEND, 1.2f};
}  // namespace

MenuUiStatusFriendRes::MenuUiStatusFriendRes() : ProfileRes(LOOK) {}

// --- Setting up

void Base::ContInitStart() {
    if (std::exchange(m_Res->m_IsSetUp, true)) return;
    auto listen = [&](GameUiObject& layout, void (Base::*act)(Btn)) {
        m_MenuButton->AddButton(&layout, {},
                                [act](UiButtonAnimeBase*, auto& args) {
                                    auto* menu = MenuUiStatusFriend::Instance();
                                    Base* form = menu && menu->IsIdle() ? menu->Form() : nullptr;
                                    if (form && form->IsOpen()) (form->*act)(args.BtnType());
                                },
                                {});
    };
    m_Res->SetUp();
    for (int32_t i = 0; i < Root::NUM; ++i)
        listen(*m_Res->m_UiObject[i], i == Root::STATUS ? &Base::CallbackTRLayout
                                      : i == Root::LIKE ? &Base::CallbackTLLayout
                                                        : &Base::CallBackBtnCheck);
    listen(Sheet(), &Base::CallBackSubBtnDecideLayout);
    Layout(Root::STATUS).SetBtnText(Btn::Btn01, UiMes(ui_IDCopy));
    for (auto [button, text] : BUTTON_TEXTS) Layout(Root::BUTTON).SetBtnText(button, UiMes(text));
    if (auto* like = Layout(Root::LIKE).GetButton(Btn::Btn04)) like->SetOnClickSeReq(eSeSys::DECIDE);
    Sheet().SetButtonVisible(Btn::Btn01, false);
}

void Base::ContRelease() {
    if (m_Res) GiveBack();
    HomeFormBase::ContRelease();
    m_Res = nullptr;
}

// --- Opening

void Base::Open(int64_t userId) {
    m_Res->m_BackKey.Set(Late(this, [this] {
        auto* header = HomeResource::Instance();
        if (IsOpen() && !m_Res->m_OpenGuildFlag && header) header->BackHomeEvent();
    }));
    auto* own = MenuUiStatusPlayerBase::Instance();
    auto* header = HomeResource::Instance();
    // Below its list it waits for the answer.
    if (own && own->IsOpen() && header && header->NowType() == Mode::PLAYER_STATUS) own->Close();
    m_Res->m_SelectUserId = userId;
    m_Res->m_UserData.reset();
    UserDataAccess(userId);
    m_NeedOpenFlag = true;
}

void Base::SetUserData(int64_t userId, const Data& data) {
    if (m_Res && userId == m_Res->m_SelectUserId) m_Res->m_UserData = data;
}

void Base::ContWaitMain() {
    if (!m_Res || !m_Res->m_CardLayout) return;
    if (m_NeedOpenFlag && m_Res->m_UserData) {
        m_NeedOpenFlag = false;
        Open();
    }
    if (!m_Res->m_IsOpen) return;
    auto& res = *m_Res;
    m_Res->m_Card.Cont(Layout(Root::L_ARROW), res.m_CardL, *res.m_CardLayout, true);
}

void Base::Open() {
    const bool wasOpen = std::exchange(m_Res->m_IsOpen, true);
    AllButtonTouchSet(true);
    for (auto& layout : m_Res->m_UiObject) layout->SetCanvasType(On::TOP);
    m_Res->SetLastSibling();
    SetInOutRootLayout(true);
    TakeHeader(wasOpen);
    InitStatusLayout();
    UnitTextureSet();
    UnitInfoSet();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}

void Base::TakeHeader(bool wasOpen) {
    const auto leave = Late(this, [this] {
        if (IsMainPage()) SetInOutRootLayout(false);
    });
    m_Res->m_Header.Set({.name = Mode::FRIEND_STATUS, .back = ClosePage, .home = leave, .shop = ClosePage});
    if (auto* header = HomeResource::Instance(); header && !wasOpen) header->SetInOutAnime(true);
}

void Base::SetInOutRootLayout(bool isIn) {
    if (m_Res) m_Res->SetInOutAnim(isIn);
}
bool Base::IsInOutPlaying() const { return m_Res && m_Res->m_UiObject[Root::TOP_OBI]->ChkInOutAnimPlayingAll(); }

// --- Closing

// The header, the back key, and the touches on header and bar.
void Base::GiveBack() {
    m_Res->m_Header.Clear();
    m_Res->m_BackKey.Clear();
    m_Res->m_BarsOff.Set(false);
}

void Base::Close() {
    auto* header = HomeResource::Instance();
    if (!m_Res || (!m_Res->m_IsOpen && !m_NeedOpenFlag)) return;
    if (GameUiDialogMain::Instance()->GetDialogOpen()) return;
    GiveBack();
    m_Res->m_SelectUserId = -1;
    m_Res->m_OpenGuildFlag = m_NeedOpenFlag = false;
    if (auto* frame = MenuUiStatusFriendBase::Instance()) frame->Close();
    if (std::exchange(m_Res->m_IsOpen, false) && IsMainPage()) SetInOutRootLayout(false);
    const Mode below = header ? header->NowType() : Mode::NONE;
    if (below == Mode::PLAYER_STATUS && MenuUiStatusPlayer::Instance()) MenuUiStatusPlayer::Instance()->Show();
    m_Res->m_UserData.reset();
    m_Res->m_SetOpenSameGuildMenbersStatusFlag = false;
    AllButtonTouchSet(false, true);
}

// --- Touch and looks

void Base::SetActive(bool active) {
    if (!m_Res || !m_Res->m_UiSubObject) return;
    const auto set = [on = active && m_Res->m_IsOpen](GameUiObject* layout) {
        if (layout) layout->SetRaycastTargetTemp(on);
    };
    for (auto& layout : m_Res->m_UiObject) set(layout);
    set(m_Res->m_UiSubObject);
    set(m_Res->m_CardL);
}
void Base::AllButtonTouchSet(bool touchEnable, bool skipResident) {
    SetActive(touchEnable);
    if (m_Res && !skipResident) m_Res->m_BarsOff.Set(!touchEnable);
}
void Base::SetArrowVisible(bool visible) {
    if (!m_Res) return;
    Layout(Root::L_ARROW).SetButtonVisible(Btn::Btn10, visible);
    Layout(Root::R_ARROW).SetButtonVisible(Btn::Btn11, visible);
}
void Base::ShowButtons(std::initializer_list<Btn> shown) {
    for (auto [button, text] : BUTTON_TEXTS)
        Layout(Root::BUTTON).SetButtonVisible(button, std::ranges::find(shown, button) != shown.end());
    SetArrowVisible(false);
}

// --- What is told

void Base::UnitTextureSet() {
    auto& res = *m_Res;
    m_Res->m_Card.Reset(Layout(Root::L_ARROW), res.m_CardL);
    const UserCharaList shown = Card(*m_Res->m_UserData, 0), helper = Card(*m_Res->m_UserData, 1);
    res.m_CardLayout->SetExSkillStatus(ExSkillStatus(shown));
    res.m_CardLayout->SetUnitId(shown.mCharaId);
    res.m_HelperCardILayout->SetExSkillStatus(ExSkillStatus(helper));
    res.m_HelperCardILayout->SetUnitId(helper.mCharaId);
    res.m_HelperCardILayout->SetCallbackInitLayout([](CardILayout* card) { card->SetPicture(); });

    auto& plates = m_Res->m_UserData->eventPlateList;
    const bool favorite = !plates.empty() && plates[0].favoriteFlag == 1;
    res.ShowPlate(favorite ? plates[0].itemId : 0, favorite);
}

void Base::UnitInfoSet() {
    auto& sheet = Sheet();
    auto& user = *m_Res->m_UserData;
    SetStatusTexts();
    sheet.SetText(8, ComMes(common_LeaderTitle));
    sheet.SetText(5, "");
    for (auto* image : {"img_mw_status_obi_05", "img_c_parts_ico_win_star", "res_mtrl_league_reward"})
        sheet.SetImageDisp(image, false);
    ProfileParts::SetGuild(sheet, *m_Res->m_TitlePanel, user, ComMes(common_LevelNum, {user.guildRank}));
    if (auto* emblem = sheet.GetRawImageEx("res_emb"); emblem && user.guildId < 1) {
        emblem->SetEnabled(true);
        LayoutCache::GetIconEmblem(0, emblem);  // the empty one
    }
    const UserCharaList helper = Card(user, 1);
    auto* chara = GameParam::GetCharaFromDataIdOrNull(helper.mCharaId);
    sheet.SetText(7, chara ? chara->GetFullName() : std::string());
    sheet.SetText(9, LeaderSkill(helper));
    sheet.SetText(10, user.profile);
    sheet.SetText(12, static_cast<int32_t>(user.eventPlateList.size()));
    ProfileParts::SetLegion(Layout(Root::L_ARROW), user);
    SetLikeInfo(user.likeExecutable == 1);
    UpdateFriendIcon();
    UpDataFriendAppBtn();
}

void Base::SetStatusTexts() {
    auto& status = Layout(Root::STATUS);
    auto& user = *m_Res->m_UserData;
    const bool noScout = user.applyGuildScoutFlg == 0;
    status.SetText(0, user.userName);
    status.SetText(1, ComMes(common_UnitListPanel010, {user.playerLevel, GameParam::m_PlayerLevelMax}));
    status.SetText(2, ComMes(common_Name007));
    status.SetText(4, ComMes(common_IdNum, {user.openId}));
    status.SetButtonVisible(Btn::Btn02, user.beginnerDate > GameClock::ServerNow());
    status.SetImageDisp("img_c_parts_ico_uni", user.scoutFlg == 2);
    status.SetText(7, ComMes(common_PlayerStatusNoScouting));
    if (auto* text = status.GetText(7)) text->SetEnabled(noScout);
    status.SetImageDisp("img_c_parts_base", noScout);
    status.SetText(8, std::min(user.numberFollower, 999));
    status.SetText(9, std::min(user.numberFollowMutual, 999));
    status.SetTextureSlice("img_c_parts_ico_follow_01", "img_c_parts_ico_follow_02");
    const std::string passes = ToTextPadded(static_cast<int32_t>(user.vipIdList.size()), 2);
    status.SetTextureSlice("img_c_parts_vip_icon_01", "img_c_parts_vip_icon_" + passes);
}

void Base::UpdateFriendIcon() {
    constexpr const char* ICON = "img_c_parts_ico_fri";
    static constexpr const char* RELATIONS[] = {nullptr, "img_c_parts_ico_follow_02", "img_c_parts_ico_follow_01",
                                                "img_c_parts_ico_follow"};
    if (!m_Res->m_UserData) return;
    const int32_t type = m_Res->m_UserData->friendType;
    const char* slice = type >= 0 && type <= 3 ? RELATIONS[type] : nullptr;
    if (m_Res->m_UserData->blockFlag == 2 || m_Res->m_UserData->blockFlag == 3) slice = "img_c_parts_ico_block";
    Layout(Root::STATUS).SetImageDisp(ICON, slice);
    if (slice) Layout(Root::STATUS).SetTextureSlice(ICON, slice);
}

void Base::SetLikeInfo(bool likeExecutable) {
    ProfileParts::SetLikes(Layout(Root::LIKE), m_Res->m_UserData->totalLikeCount);
    Layout(Root::LIKE).SetButtonForceOff(Btn::Btn04, likeExecutable);
}

// --- Buttons

void Base::CallBackBtnCheck(Btn button) {
    if (button == Btn::Close || button == Btn::Scr) return Close();
    if (button == Btn::Btn01) return CopyId();
    if (CallBackBtnDecideLayout(button)) AllButtonTouchSet(false);
}

void Base::CallbackTRLayout(Btn button) {
    if (button == Btn::Btn01) CopyId();
    if (button == Btn::Btn02)
        TellAndWait({.text = ComMes(common_HomeBeginerEffectMes),
                     .buttons = eAsk::CLOSE,
                     .header = ComMes(common_CWinCommonHdText43)});
}

void Base::CallbackTLLayout(Btn button) {
    if (button != Btn::Btn04) return;
    UserLikeAccess(m_Res->m_SelectUserId, [self = Ref<Base>(this), userId = m_Res->m_SelectUserId](auto& reply) {
        auto* user = self ? self->GetUserData() : nullptr;
        if (!user || userId != self->SelectUserId()) return;
        const bool counted = std::exchange(user->totalLikeCount, reply.totalLikeCount) != reply.totalLikeCount;
        self->SetLikeInfo(!counted);
        self->TellAndWait({.text = UiMes(ui_ExecLike01), .buttons = eAsk::OK});
    });
}

// The page takes no touches until it has been read.
void Base::TellAndWait(const Question& notice) {
    AllButtonTouchSet(false);
    Ask(notice, this, [this] { AllButtonTouchSet(true); });
}

void Base::CopyId() {
    Clipboard::SetText(m_Res->m_UserData->openId);
    TellAndWait({.text = ComMes(common_IdCopyText), .buttons = eAsk::OK});
}

// --- For anybody

void MenuUiStatusFriendForm_Normal::InitStatusLayout() { ShowButtons({Btn::Btn04, Btn::Btn05, Btn::Btn06}); }

void MenuUiStatusFriendForm_Normal::UpDataFriendAppBtn() {
    if (!m_Res->m_UserData) return;
    auto& buttons = Layout(Root::BUTTON);
    auto& user = *m_Res->m_UserData;
    for (auto [button, visible] : {std::pair{Btn::Btn02, user.friendType < 2},
                                   {Btn::Btn04, user.friendType >= 2},
                                   {Btn::Btn05, user.friendType != 0 && user.blockFlag == 0},
                                   {Btn::Btn06, !m_DisableScoutBtn},
                                   {Btn::Btn12, user.blockFlag < 2},
                                   {Btn::Btn13, user.blockFlag > 1}})
        buttons.SetButtonVisible(button, visible);
    buttons.SetButtonForceOff(
        Btn::Btn06, user.scoutFlg == 0 && GameUser::m_GuildFlag && user.guildId >= 1 && user.applyGuildScoutFlg != 0);
}

bool MenuUiStatusFriendForm_Normal::CallBackBtnDecideLayout(Btn button) {
    auto& menu = *MenuUiStatusFriend::Instance();
    switch (button) {
        case Btn::Btn02:
            return menu.m_FriendAppReq = true;
        case Btn::Btn03:
            return menu.m_FriendUnAppReq = true;
        case Btn::Btn04:
            return menu.m_FriendReleaseReq = true;
        case Btn::Btn05:
            menu.WaitChatMode();
            return false;
        case Btn::Btn06:
            return menu.m_ScoutReq = true;
        case Btn::Btn12:
            return menu.m_FriendBlockReq = true;
        case Btn::Btn13:
            return menu.m_FriendUnBlockReq = true;
        default:
            return false;
    }
}

// --- For an applicant

void MenuUiStatusFriendForm_Apply::InitStatusLayout() { ShowButtons({Btn::Btn07, Btn::Btn08}); }

bool MenuUiStatusFriendForm_Apply::CallBackBtnDecideLayout(Btn button) {
    auto& menu = *MenuUiStatusFriend::Instance();
    if (button == Btn::Btn07) return menu.m_ApplyPermitReq = true;
    return button == Btn::Btn08 && (menu.m_ApplyRejectReq = true);
}

// --- The chart of the player's guild

void Base::CallBackSubBtnDecideLayout(Btn button) {
    if (button != Btn::Btn00) return;
    if (!GameUser::m_GuildFlag)
        return TellAndWait({.text = ComMes(common_FriendStatusNoGuildTutorial), .buttons = eAsk::OK});
    m_Res->m_OpenGuildFlag = true;
    if (auto* frame = MenuUiStatusFriendBase::Instance()) frame->SetButtonActive(false);
    if (m_Res->m_SetOpenSameGuildMenbersStatusFlag) return Close();  // back to the chart that it came from
    MenuMan::MenuStackPop(MenuMan::FindStackType<Chart>());
    AllButtonTouchSet(false);
    const Ref<Base> self = this;
    GuildDataAccess(
        m_Res->m_UserData->guildId,
        [self](auto& guild) {
            if (self && self->GetUserData()) self->ShowGuildChart(guild);
        },
        [self] {
            if (!self || !self->m_Res) return;
            self->m_Res->m_OpenGuildFlag = false;
            self->AllButtonTouchSet(true);
            if (auto* frame = MenuUiStatusFriendBase::Instance()) frame->SetButtonActive(true);
        });
}

void Base::ShowGuildChart(const NetGuildGetGuildInfo::DecodeData& guild) {
    enum { OTHER = 1, OURS_GUILD_OTHER };
    auto chart = New<Chart>(guild, m_Res->m_UserData->scoutFlg == 2 ? OURS_GUILD_OTHER : OTHER);
    const Ref<Base> self = this;
    chart->SetFunction(
        [self] {
            if (self && self->m_Res) self->LeaveChart();
        },
        [self] {
            if (self && self->m_Res) self->CloseUnderChart();
        },
        {});
    MenuMan::MenuStackPush(chart);
}

void Base::CloseUnderChart() {
    GiveBack();
    SetInOutRootLayout(false);
    m_Res->m_UserData.reset();
    m_Res->m_IsOpen = m_Res->m_OpenGuildFlag = m_Res->m_SetOpenSameGuildMenbersStatusFlag = false;
    AllButtonTouchSet(false, true);
}

// Back on the screen that had opened the page.
void Base::LeaveChart() {
    MenuMan::MenuStackPop(MenuMan::FindStackType<Chart>());
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    if (auto* frame = MenuUiStatusFriendBase::Instance()) frame->Close();
    // The chart over which this page was opened has gone for this one; what had opened it goes now.
    MenuMan::MenuStackPop(MenuMan::FindStackType<GuildOrganizationChartOpenMenuStack>());
}
