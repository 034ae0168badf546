#include "features/guild/MenuGuild.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/guild/GuildProxyEntry.h"
#include "features/guild/MenuGuildMenuWindow.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/guild/invest/MenuGuildInvestmentWindow.h"
#include "features/guild/members/MenuGuildApplicationApproval.h"
#include "features/guild/members/MenuGuildUserList.h"
#include "features/guild/profile/MenuGuildProfile.h"
#include "features/guild/search/GuildJoin.h"
#include "features/guild/search/MenuGuildList.h"
#include "features/guild/search/MenuGuildSearch.h"
#include "features/guild/top/GuildTopLayoutForm.h"
#include "features/presents/MenuPresent2Types.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/MenuUseItemStack.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/home/HeaderAndBar.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;

namespace {
using Size = GameUiDialogMain::eDialogSize;
}  // namespace

// --- The way to a guild

void MenuGuildStack::ComInsert() {
    auto com = ComCreate<GuildRequestCom<NetGuildGetGuildInfo>>();
    com->m_Param = {.guildId = m_GuildId};
    com->ComEndFunc = Late(this, [this](const NetGuildGetGuildInfo::DecodeData* reply, int32_t) {
        if (!reply) return;
        GameUser::SetCommonParamAccess(reply->commonList);
        GameUser::SetVipList(&reply->vipList);
        m_GuildData.emplace(*reply);
        if (m_GuildKind == eGuildKind::OTHER && m_GuildData->myPostType != ePostType::NONE)
            m_GuildKind = eGuildKind::OURS_GUILD_OTHER;
        if (m_GuildKind != eGuildKind::OTHER) GuildData::TellPlayer(*reply);
    });
}

void MenuGuildStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    if (!m_GuildData) return Lost();
    CreateHeaderAndBar(*this);
    CreatePlayerWindows(*this);
    if (m_GuildKind == eGuildKind::OURS_GUILD) {
        auto menu = MenuCreate<MenuGuild>();
        menu->m_Stack = this;
        menu->SetGuild(std::move(*m_GuildData), m_GuildKind);
    } else {
        MenuGuild::CreateWithChart(*this, std::move(*m_GuildData), m_GuildKind);
    }
    if (MenuSet) MenuSet(MenuFind<MenuGuild>());
}

// There is no such guild (any more): back to where the player came from. There he is told.
void MenuGuildStack::Lost() {
    if (!MenuMan::m_MenuStackTbl.empty()) {
        Ptr<MenuGuildStack> held = this;
        MenuMan::MenuStackPop(this);
        if (auto lost = ComErrorPrevFunc) lost();
        return;
    }
    JobAdd([] {
        if (SceneHome::IsSeen() && !SceneHome::IsTransition()) SceneHome::PrevTransition();
    });
}

Ptr<MenuGuildOrganizationChart> MenuGuild::CreateWithChart(MenuStackBase& stack, GuildData guild, eGuildKind kind) {
    auto menu = stack.MenuCreate<MenuGuild>();
    auto chart = stack.MenuCreate<MenuGuildOrganizationChart>();
    menu->SetGuild(std::move(guild), kind);
    chart->m_Host = menu;
    chart->m_Stack = menu->m_Stack = &stack;
    return chart;
}

void MenuGuild::OpenOther(GuildScreen* asker, int64_t guildId, Applied applied) {
    const auto back = Late(asker, [asker] { asker->MenuPrev(); });
    MenuMan::MenuStackPush(New<MenuGuildStack>(
        eGuildKind::OTHER, guildId,
        [back, applied](Ptr<MenuGuild> guild) {
            guild->Prev = back;
            guild->m_Stack->MenuFind<MenuGuildOrganizationChart>()->m_Applied = applied;
        },
        back));
}

// --- Life

namespace {
// The player's first visits, of which a tutorial tells him everything.
bool IsLed() {
    using Tuto = GameTuto::eTutoDef;
    const int32_t plays = GameTuto::Instance()->GetPlayId(), begins = GameTuto::Instance()->m_TutoReqId;
    return plays == Tuto::STEP_TUTO_FLAG011 || plays == Tuto::STEP_TUTO_FLAG013 || begins == Tuto::STEP_TUTO_FLAG013;
}
}  // namespace

MenuGuild::MenuGuild() = default;
MenuGuild::~MenuGuild() = default;

void MenuGuild::ResInsert() {
    if (IsTop()) {
        GameTuto& tuto = *GameTuto::Instance();
        if (!tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011))
            tuto.SetStartReq(GameTuto::eTutoDef::STEP_TUTO_FLAG013);
        if (IsLed() || tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012))
            m_GuildData.gvgEventType = 0;  // the screen as it usually is
        m_TopLayoutRes = ResCreate<GuildTopLayoutRes>();
        m_TopLayoutRes->Setup(&m_GuildData);
        for (auto& res : m_BoostRes) res = ResCreate<BoostDtlRes>();
    }
    GuildScreen::ResInsert();
}

void MenuGuild::FormInsert() {
    if (!IsTop()) return;
    SetBGM();
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::GUILD);
    m_TopLayoutForm = FormCreate<GuildTopLayoutForm>();
    for (size_t i = 0; i < m_BoostRes.size(); ++i) {
        auto boost = FormCreate<BoostDtlForm>();
        boost->SetResBase(m_BoostRes[i]);
        m_TopLayoutForm->m_BoostDtlForm[i] = boost;
    }
    m_TopLayoutForm->SetMenu(this);
    m_TopLayoutForm->SetResBase(m_TopLayoutRes);
    using Use = UiNoticeLayout::eUseType;
    m_NewBadge = UiNoticeLayout::Create(&m_TopLayoutForm->Ui(GuildTopLayoutRes::eCorner::BR), "c_parts_notice_01",
                                        Use::EXCLAMATION);
    m_AchieveBadge = UiNoticeLayout::Create(&m_TopLayoutForm->Ui(GuildTopLayoutRes::eCorner::TL), "c_parts_notice",
                                            Use::EXCLAMATION);
    if (auto* profile = MenuUiStatusFriend::Instance()) {
        profile->m_FriendScoutFunc = [self = Ref<MenuGuild>(this)](auto&, int64_t) {
            if (self) self->m_GuildData.applyAggregationFlg = 0;
        };
        profile->m_FriendJoinFunc = Late(this, [this](auto& reply) {
            m_GuildData.TakeMembers(reply);
            FormUpdate();
        });
    }
    constexpr auto JOINED = GameUpdateTypes::eAdjustType::JOIN_GUILD;
    if (!GameTuto::Instance()->ChkPlay() && !GameOption::GetAdjustFlg(JOINED)) {
        GameUpdate::SetAdjustRequest(JOINED);
        GameOption::SetAdjustFlg(JOINED);
    }
}
bool MenuGuild::MayLeave() {
    if (m_TopLayoutForm) m_TopLayoutForm->StartAnime(GuildTopLayoutForm::LayoutAnimeKind::OUT);
    return true;
}

void MenuGuild::ContMain() {
    if (m_Shown) TutorialUpdate();
    if (m_Shown || !m_TopLayoutForm || !m_TopLayoutForm->IsSetUp() || !SceneHome::IsSeen()) return;
    m_Shown = true;
    FormUpdate();
    m_TopLayoutForm->StartAnime(GuildTopLayoutForm::LayoutAnimeKind::IN);
    if (!IsLed()) return ShowPending();
    if (GameTuto::Instance()->ChkPlay()) {  // it opens what he is to touch
        m_TopLayoutForm->SetActive(false);
        LockHome();
    }
    m_HasCome = true;
}

void MenuGuild::ContRelease() {
    for (auto* badge : {&m_NewBadge, &m_AchieveBadge}) UtilGame::SafeRelease(*badge);
}

void MenuGuild::SetBGM() {
    constexpr int32_t GUILD = 10, TOURNAMENT = 72;
    GameSound::Instance()->PlayBgm(static_cast<eBgm>(m_GuildData.IsTournament() ? TOURNAMENT : GUILD));
}

void MenuGuild::FormUpdate() {
    if (!m_TopLayoutForm || !m_TopLayoutForm->IsSetUp()) return;
    m_TopLayoutForm->InfoUpdate();
    m_NewBadge->SetMark(m_GuildData.OpenRequests() > 0);
    m_AchieveBadge->SetMark(m_GuildData.achieveRewardCount > 0);
}
void MenuGuild::SetTopLayoutRender(bool shown) {
    if (m_TopLayoutForm) m_TopLayoutForm->SetRender(shown);
    if (GuildTopMenuRender) GuildTopMenuRender(shown);
}

// Nothing lies over it any more.
void MenuGuild::MenuPrev() {
    if (!IsTop()) {  // its chart was all that there was to see
        if (auto left = Prev) left();
        return;
    }
    FormUpdate();
    SetBGM();
    if (auto next = std::exchange(m_AfterChart, {})) MenuTransition(*next);
}

// --- What waits for the player when he comes

void MenuGuild::ShowPending() {
    auto& self = m_GuildData.Self();
    if (self.bossShiftApplyId != 0 && self.shiftPost != 0) {
        const int32_t own = GameUser::m_GuildPost;
        auto* applicant = m_GuildData.Member(self.applyUserId);
        const bool under = own == ePostType::UNDER_BOSS;
        return Ask(
            {.text = ComMes(common_PromotionRequest,
                            {applicant ? applicant->userList.userName : "",
                             GuildData::PostName(under ? ePostType::UNDER_BOSS : ePostType::BOSS),
                             GuildData::PostName(under ? ePostType::DEPUTY_UNDER_BOSS : ePostType::UNDER_BOSS)})},
            this, &MenuGuild::AnswerBossShift);
    }
    if (std::exchange(m_GuildData.guildFormationFlg, 0) == 1)
        return Ask({.size = Size::SIZE_M, .text = ComMes(common_Merged), .buttons = eAsk::OK}, this,
                   &MenuGuild::ShowPending);
    if (std::exchange(m_GuildData.stayConfFlg, 0) == 1)
        return Ask(
            [](auto& dialog) {
                dialog.SetDispDialogButton2(Size::SIZE_S, ComMes(common_MergedStayConfirm), ComMes(common_GuildStay),
                                            ComMes(common_GuildLeave));
            },
            this, [this](eUiBtnType answer) { answer == Btn::Btn02 ? SendWalkout() : ShowPending(); });
    if (m_GuildData.IsTournament() && std::exchange(m_GuildData.gvgEventNoticeFlg, 0) == 1)
        m_TopLayoutForm->ShowTutorialWindow();
}

// The first visit: the menu's button leads on, and then only the way home is open.
void MenuGuild::TutorialUpdate() {
    using Tuto = GameTuto::eTutoDef;
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    GameTuto& tuto = *GameTuto::Instance();
    if (m_HasCome && tuto.IsReady() && !tuto.IsBusy()) {  // it has waited for him
        m_HasCome = false;
        return tuto.SetStepScriptNext();
    }
    const int32_t waits = tuto.GetStepScriptNeedInput();
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG011)) {
        if (waits != Wait::STEP_GVG_TOP_MENU_BUTTON_UNLOCK) return;
        m_TopLayoutForm->Ui(GuildTopLayoutRes::eCorner::BR).SetBtnRaycastTarget("con_btn_03", true);
        return tuto.SetStepScriptNext();
    }
    if (!tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG013)) return;
    if (waits == Wait::STEP_GOTO_HOME_1_1 && tuto.ChkClearAccessComp() && !std::exchange(m_tutorialBtnFlg, true))
        LeadHome();
    if (waits != Wait::STEP_GUILD_TUTORIAL_END) return;
    LockHome();
    tuto.SetStepScriptNext();
    m_tutorialBtnFlg = false;
    if (tuto.SetClearAccessReq(Tuto::STEP_TUTO_FLAG013)) return;
    tuto.SetClearFg(Tuto::STEP_TUTO_FLAG013, GameTuto::eClearFg::CLEAR);
    LeadHome();
}
void MenuGuild::LockHome() {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(false);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetBtnForceEnableTouch(false);
}
void MenuGuild::LeadHome() {
    if (auto* header = HomeResource::Instance()) {
        header->SetButtonActive(false);
        header->SetButtonActive(true, eUiBtnType::Btn06);
    }
    if (auto* bar = HomeBottomButton::Instance()) {
        bar->SetBtnForceEnableTouch(true);
        bar->SetButtonActive(eUiBtnType::Btn03, true);
    }
}

void MenuGuild::AnswerBossShift(eUiBtnType answer) {
    const int64_t applyId = m_GuildData.Self().bossShiftApplyId;
    const auto done = [this] { m_GuildData.Self().bossShiftApplyId = m_GuildData.Self().shiftPost = 0; };
    if (answer == Btn::Yes)
        GuildRequest<NetGuildAcceptBossShift>(
            {applyId}, Late(this, [this, done](auto* reply, int32_t code) {
                done();
                // That he has left his guild only concerns who has asked.
                if (!reply && (code == eRefusal::NO_GUILD || !GuildRequestResult::IsGuildChanged(code)))
                    return ShowPending();
                if (!reply) return ReloadChangedGuild();
                const bool under = GameUser::m_GuildPost == ePostType::UNDER_BOSS;
                Ask({.text = ComMes(common_PromotionAccepted, {GuildData::PostName(under ? ePostType::DEPUTY_UNDER_BOSS
                                                                                         : ePostType::UNDER_BOSS)}),
                     .buttons = eAsk::OK},
                    this, [] { ReloadGuild(); });
            }));
    else if (answer == Btn::No)
        AskGuild<NetGuildApplyBossShiftCancel>(
            {applyId},
            [this, done](auto&) {
                done();
                Ask({.text = ComMes(common_PromotionRefused), .buttons = eAsk::OK}, this, &MenuGuild::ShowPending);
            },
            [this, done](int32_t) { done(), ShowPending(); });
}

// --- Where the player goes

void MenuGuild::Go(Tab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    SceneHome::Transition(tab, std::move(argument));
}

void MenuGuild::MenuTransition(MenuKind menuKind) {
    switch (menuKind) {
        case MenuKind::GVG_TOP:
            return GoBattles();
        case MenuKind::GVG_UNIT:
            return Go(Tab::SCENE_GVG_ORG);
        case MenuKind::SALON_TOP:
            return Go(Tab::SCENE_GUILD_SALON);
        case MenuKind::GUILD_SHOP:
            return Go(Tab::SCENE_SHOP,
                      New<MenuShop2Types::Argument>(ShopLayoutFormTypes::eShopKind::GUILD, m_GuildData.guildId));
        case MenuKind::GUILD_GACHA:
            return Go(Tab::SCENE_GACHA,
                      New<MenuGacha2Types::sGachaTransitionArgument>(MenuGacha2Types::eGachaType::GUILD));
        case MenuKind::PRESENT:
            return Go(Tab::SCENE_PRESENT_GUILD,
                      New<MenuPresent2Types::sPresentTransitionArgument>(MenuPresent2Types::ePresentBoxKind::GUILD));
        case MenuKind::ORGANIZATION_CHART:
            return OpenGuildScreen<MenuGuildOrganizationChart>(this);
        case MenuKind::GUILD_PROFILE:
            return OpenGuildScreen<MenuGuildProfile>(this);
        case MenuKind::GUILD_SEARCH:
            return OpenGuildScreen<MenuGuildSearch>(this);
        case MenuKind::APPLICATION_APPROVAL:
            return MenuMan::MenuStackPush(New<MenuGuildApplicationApprovalStack>(this));
        case MenuKind::MENU_WINDOW:
            return OpenGuildScreen<MenuGuildMenuWindow>(this);
        case MenuKind::SCOUT:
            return OpenGuildScreen<MenuGuildUserList>(this);
        case MenuKind::INVERSTMENT_WINDOW:
            if (auto window = MenuMan::FindStackType<MenuUseItemStack>()) MenuMan::MenuStackPop(window);
            return MenuMan::MenuStackPush(New<MenuGuildInvestmentWindowStack>(this));
        case MenuKind::SECESSION:
            return AskWalkout();
        case MenuKind::BOSS_SHIFT:
            return AskBossShift();
        case MenuKind::SORO_GUILD_APPLICATION:
            return AskAggregation();
        case MenuKind::GVG_PROXY_ENTRY:
            return AskProxyEntry();
        default:
            return;
    }
}

void MenuGuild::OpenChart(MenuKind after) {
    m_AfterChart = after;
    MenuTransition(MenuKind::ORGANIZATION_CHART);
}

void MenuGuild::TellBattle() { Tell(ComMes(m_GuildData.BattleMessage())); }
bool MenuGuild::RefusedByBattle() {
    if (m_GuildData.gvgBattleFlg != 1) return false;
    TellBattle();
    return true;
}

void MenuGuild::GoBattles() {
    if (m_GuildData.memberNum > 1 || !m_GuildData.acceptList.empty() || m_GuildData.applyAggregationFlg)
        return Go(Tab::SCENE_GVG_TOP);
    // Alone: others who are alone may become a guild with him.
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton3(Size::SIZE_L, ComMes(common_AloneHint), ComMes(common_ToGuildBattle),
                                        ComMes(common_GuildSoroApplyMessage009), ComMes(common_ProxyCancel));
            dialog.AndroidBackKeyBtn = Btn::Btn05;
        },
        this,
        [this](eUiBtnType answer) {
            if (answer == Btn::Btn03) Go(Tab::SCENE_GVG_TOP);
            if (answer == Btn::Btn04) SendAggregation(true);
        });
}

// --- Cheering, and the boss's comment

void MenuGuild::PushMenuBtn() {
    GameTuto& tuto = *GameTuto::Instance();
    if (tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011) &&
        tuto.GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_GVG_TOP_MENU_BUTTON_WAIT) {
        m_TopLayoutForm->Ui(GuildTopLayoutRes::eCorner::BR).SetBtnRaycastTarget("con_btn_03", false);
        tuto.SetStepScriptNext();
    }
    MenuTransition(MenuKind::MENU_WINDOW);
}

void MenuGuild::PushJoinApplyBtn() {
    const auto& waits = m_GuildData.acceptList;
    auto own = std::ranges::find(waits, m_GuildData.guildId, &NetGuildGetGuildInfo::sAcceptList::acceptGuildId);
    if (own != waits.end()) return GuildJoin::Cancel(this, own->acceptId, Late(this, &MenuGuild::FormUpdate));
    if (RefusedByBattle()) return;
    GuildJoin::Ask(
        this,
        {m_GuildData.guildId, m_GuildData.guildName, Late(this, [this](auto&) { FormUpdate(); }), /*message=*/false},
        false);
}

void MenuGuild::OpenTutorialList() {
    const auto read = [this](const NetGuildGetGuildInfo::DecodeData* reply, int32_t) {
        if (reply) m_GuildData = GuildData(*reply);
        MenuPrev();
    };
    MenuGuildList::OpenTutorial(this, Late(this, [this, read] {
                                    GuildRequest<NetGuildGetGuildInfo>({m_GuildData.guildId}, Late(this, read));
                                }));
}

void MenuGuild::PushSupportBtn() {
    if (m_GuildData.gvgBattleFlg == 1)
        return Tell(ComMes(m_GuildData.status == 2 ? common_NotBeforeBattle : common_NotDuringBattle));
    AskGuild<NetDisputeSetSupport>({m_GuildData.guildId}, [this](auto& reply) {
        m_GuildData.gvgSupportPoint = reply.gvgSupportPoint, m_GuildData.gvgSupportFlg = reply.gvgSupportFlg;
        GuildSupport::TakeReward(reply);
        m_TopLayoutForm->SupportGiven();
    });
}

void MenuGuild::SendBossComment(const std::string& comment) {
    const std::string before = std::exchange(m_GuildData.bossComment, comment);
    m_TopLayoutForm->InfoUpdate();
    AskGuild<NetGuildSetBossComment>(
        {comment}, [](auto&) {},
        [this, before](int32_t) {
            m_GuildData.bossComment = before;
            m_TopLayoutForm->InfoUpdate();
        });
}

// --- A battle without its members

void MenuGuild::AskProxyEntry() {
    ::AskProxyEntry(this, m_GuildData.gvgProxyEntryFlg == 1, m_GuildData.gvgStartDt, m_GuildData.gvgEndDt,
                    &MenuGuild::SendProxyEntry);
}
void MenuGuild::SendProxyEntry() {
    if (RefusedByBattle()) return;
    AskGuild<NetDisputeSetProxyEntry>({m_GuildData.guildId}, [this](auto&) {
        m_GuildData.gvgProxyEntryFlg = 1;
        GuildProxyEntry::Tell(1517);
    });
}

// --- Leaving, and taking over the post above

void MenuGuild::AskWalkout() {
    if (RefusedByBattle()) return;
    if (m_GuildData.guildMoveLockFlg == 1) return Tell(ComMes(common_GuildErrorMoveLockSecession_ScoutArena));
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(Size::SIZE_S, ComMes(common_LeaveGuildConfirm), UiMes(ui_Leave),
                                        UiMes(ui_Cancel));
        },
        this,
        [this](eUiBtnType answer) {
            if (answer == Btn::Btn01) SendWalkout();
        });
}
void MenuGuild::SendWalkout() {
    AskGuild<NetGuildWalkout>(
        {},
        [this](auto&) { Ask({.text = ComMes(common_GuildLeft), .buttons = eAsk::OK}, this, [] { ReloadGuild(); }); },
        [this](int32_t) {
            if (IsTop()) ReloadGuild();  // something here is out of date; a chart over another screen stays if it can
        });
}

void MenuGuild::AskBossShift() {
    const int32_t own = GameUser::m_GuildPost;
    const int64_t applicant = m_GuildData.Self().applyUserId;
    if (applicant != 0)
        return Tell(ComMes(applicant == GameUser::m_UserId ? common_GuildError20905 : common_OtherHasApplied));
    Ask({.text = ComMes(common_PromotionConfirm, {GuildData::PostName(own - 1), m_GuildData.NameOf(own - 1)})}, this,
        [this, own](eUiBtnType answer) {
            if (answer != Btn::Yes) return;
            AskGuild<NetGuildApplyBossShift>({}, [this, own](auto&) {
                m_GuildData.Self().shiftPost = own;
                m_GuildData.Self().applyUserId = GameUser::m_UserId;
                Tell(ComMes(common_PromotionAsked));
            });
        });
}

// --- Guilds of one become one

void MenuGuild::AskAggregation() {
    const bool applied = m_GuildData.applyAggregationFlg != 0;
    Ask(
        [&](auto& dialog) {
            applied ? dialog.SetDispDialogButton2(Size::SIZE_M, ComMes(common_MergeCancelConfirm),
                                                  ComMes(common_GuildCancel), ComMes(common_ProxyCancel))
                    : dialog.SetDispDialogButton2(Size::SIZE_L, ComMes(common_MergeConfirm),
                                                  ComMes(common_GuildSoroApplyMessage009), ComMes(common_ProxyCancel));
            dialog.AndroidBackKeyBtn = Btn::Btn02;
        },
        this,
        [this, applied](eUiBtnType answer) {
            if (answer != Btn::Btn01) return;
            if (!applied) return SendAggregation(false);
            GuildRequest<NetGuildApplyAggregationCancel>({}, Late(this, [this](auto* reply, int32_t) {
                                                             if (!reply) return;
                                                             m_GuildData.applyAggregationFlg = 0;
                                                             Tell(ComMes(common_MergeCancelled), Size::SIZE_M);
                                                         }));
        });
}
void MenuGuild::SendAggregation(bool fromBattles) {
    AskGuild<NetGuildApplyAggregation>({}, [this, fromBattles](auto&) {
        m_GuildData.applyAggregationFlg = m_GuildData.requestStatus = 1;
        m_GuildData.acceptList.clear();
        if (!fromBattles) return Tell(ComMes(common_MergeAsked));
        Ask(
            [](auto& dialog) {
                dialog.SetDispDialogButton2(Size::SIZE_M, ComMes(common_MergeAsked), ComMes(common_ToGuildBattle),
                                            ComMes(common_GuildClose));
                dialog.AndroidBackKeyBtn = Btn::Btn02;
            },
            this,
            [this](eUiBtnType answer) {
                if (answer == Btn::Btn01) Go(Tab::SCENE_GVG_TOP);
            });
    });
}
