#include "features/events/scoutarena/MenuEventScoutArena.h"

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "features/events/MenuEventStack.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/events/scoutarena/EventScoutArenaLayout.h"
#include "features/events/scoutarena/ScoutArenaDeckEdit.h"
#include "features/events/scoutarena/ScoutArenaScout.h"
#include "features/gacha/MenuGachaSelectCard.h"
#include "features/missions/MenuMission2Types.h"
#include "features/pvp/PvpComs.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/NetRankingCache.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/MenuUseItemStack.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/home/HeaderAndBar.h"

using Tab = SceneHome::SceneTab;
using Press = EventScoutArenaLayoutForm::ePress;
using eScoutType = MenuStackScoutArenaScout::eScoutType;

namespace {
ScoutArenaMgr& Arena() { return *ScoutArenaMgr::Instance(); }
NetScoutArenaCache& Cache() { return *NetScoutArenaCache::Instance(); }
constexpr auto KIND = MenuEventStack::eNetEventKind::SCOUTARENA;
}  // namespace

MenuEventScoutArena::MenuEventScoutArena() : MenuFlow(MenuEventStack::eEventType::SCOUTARENA, "bgm_vs_dweran") {}

bool MenuEventScoutArena::IsEventEnd(const UserQuestOpList* event) {
    return !event || event->eventEndDt < GameClock::ServerNow();
}

// --- Setting up

void MenuEventScoutArena::ComInsert() {
    MenuEventBase::ComInsert();
    RequestEventInfo([this] {
        m_HasInfo = true;
        TakeEventInfo(false);
    });
    auto rewards = ComCreate<NetEventCommonGetRewardCom>();
    rewards->InitializeByNetEventKind(KIND);
    rewards->onSucceeded = Late(this, [this](auto&) { ShowRankings(); });
}
void MenuEventScoutArena::RequestEventInfo(std::function<void()> then) {
    Request<CommandCom<NetScoutArenaGetEventTop>>({}, [then = std::move(then)](NetScoutArenaCache::Reply& reply) {
        Cache().Renew(reply);
        GameUser::SetItemParamAccess(reply.userItemList);
        ScoutArenaGameUser::SetParamCharaAccess(reply.userCharaList);
        then();
    });
}
void MenuEventScoutArena::TakeEventInfo(bool keepOpponent) { Arena().SetNetScoutArenaInfo(keepOpponent); }
void MenuEventScoutArena::ShowRankings() {
    if (m_eventLayoutForm) m_eventLayoutForm->UpdateRankingText(false);
}

void MenuEventScoutArena::ResInsert() {
    if (Event() && m_HasInfo) {
        Arena().m_DefaultEventTopBGM = Event()->bgmName.empty() ? "bgm_vs_dweran" : Event()->bgmName;
        m_eventLayoutRes = ResCreate<EventScoutArenaLayoutRes>();
        m_eventLayoutRes->Setup(*Event());
        m_BoostRes = ResCreate<BoostDtlRes>();
    }
    MenuEventBase::ResInsert();
}

void MenuEventScoutArena::FormInsert() {
    MenuEventBase::FormInsert();
    if (!m_eventLayoutRes) return;
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::EVENT);
    m_eventLayoutForm = FormCreate<EventScoutArenaLayoutForm>();
    m_eventLayoutForm->SetResBase(m_eventLayoutRes);
    m_eventLayoutForm->Setup(*Event(), IsEventEnd(Event()));
    m_BoostForm = FormCreate<BoostDtlForm>();
    m_BoostForm->SetResBase(m_BoostRes);
    m_eventLayoutForm->m_ConnectObject = m_BoostRes->UiObject();
    m_eventLayoutForm->OnClick = Late(this, &MenuEventScoutArena::Pressed);
    m_eventLayoutForm->OnClickCell = Late(this, [this](const ArenaOpponentCell& cell) {
        Arena().m_OpUserId = cell.m_UserId;
        Arena().m_OpUserCharaList = cell.m_UserCharaList;
        m_eventLayoutForm->BattleStartButtonActive();
    });
    Until([this] { return m_eventLayoutForm->IsShown() && SceneHome::IsSeen(); },
          [this] {
              PlayEventBgm();
              if (Cache().m_Reply.eventStaminaBoostFlg != 0 && !IsEventEnd(Event())) {
                  m_BoostForm->AddBoostType(BoostDtlForm::eBoostType::STAMINA_CUT);
                  m_BoostForm->StartBoostAnime();
              } else {
                  m_BoostForm->SetDispActive(false);
              }
              Request<CommandCom<NetEventCommonGetGuildMemberRanking>>({.event_kind = KIND}, [this](auto& reply) {
                  m_eventLayoutForm->m_GuildRank = reply.myGuildMemberRank;
                  m_eventLayoutForm->m_GuildPoint = reply.myGuildTotalPoint;
                  m_eventLayoutForm->UpdateRankingText(m_eventLayoutForm->m_IsGuildRank);
              });
              OpenEventPage();
          });
}
void MenuEventScoutArena::AnimOut() {
    if (m_eventLayoutRes && m_eventLayoutRes->IsThere()) m_eventLayoutRes->MoveOut();
}

void MenuEventScoutArena::ContMain() {
    MenuFlow::ContMain();
    if (!m_eventLayoutForm || !m_eventLayoutForm->IsShown()) return;
    if (m_EnableCostCount && Arena().m_BattleCost < Arena().m_MaxBattleCost) {
        if (Arena().ContCost(GameDefine::ScoutArenaStaminaRecoverySec())) m_eventLayoutForm->ShowCost();
        m_eventLayoutForm->ShowRestTime();
    }
    if (std::exchange(m_ResetEnable, Arena().CanResetOpList()) != Arena().CanResetOpList())
        m_eventLayoutForm->SetResetEnable(Arena().CanResetOpList());
    if (!Cache().EndGuildBuff()) return;
    Arena().SetGuildBuff();
    m_eventLayoutForm->UpdateGuildBuffStr();
}

// --- Buttons

void MenuEventScoutArena::Pressed(int32_t press) {
    using Ranking = MenuStackRanking;
    if (!IsIdle()) return;
    switch (press) {
        case Press::INFORMATION:
            return ShowInformation();
        case Press::DECK_EDIT:
            return Open(New<EventScoutArenaDeckEditMenuStack>(
                Late(this, [this] { m_eventLayoutForm->UpdateSelectedCorps(); })));
        case Press::RECOVERY_COST:
            return SpendFor(false);
        case Press::GUILD_BUFF:
            return SpendFor(true);
        case Press::RESET_OP_LIST:
            return AskRenewal();
        case Press::BATTLE_START:
            return StartBattle();
        case Press::GOLD_SCOUT:
            return AskScout(eScoutType::GOLD);
        case Press::SILVER_SCOUT:
            return AskScout(eScoutType::SILVER);
        case Press::SHOP:
            return SceneTransition(Tab::SCENE_SHOP, New<MenuShop2Types::sShopTransitionArgument>(
                                                        ShopLayoutFormTypes::eShopKind::EVENT_07));
        case Press::MISSION:
            return SceneTransition(Tab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(
                                                           MissionLayoutFormTypes::eBtnTab::RESERVE_5));
        case Press::RANKING:
            return SceneTransition(Tab::SCENE_RANKING,
                                   New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::SCOUT_ARENA));
        case Press::GACHA:
            AnimOut();
            return UtilEvent::SceneTransitionToGacha(*Event());
        default:
            return m_eventLayoutForm->UpdateRankingText(press == Press::GUILD_REWARD);
    }
}

void MenuEventScoutArena::ShowInformation() {
    ShowTutorialWindowWithSpecial(UrlDefine::eUrlType::EVENT_INFO_SCOUT_ARENA,
                                  SpecialCharaWindowMenu::eSpecialEventType::ScoutArena);
}

void MenuEventScoutArena::SpendFor(bool guildBuff, int32_t needed) {
    using Use = MenuUseItemStackTypes::eUseType;
    m_EnableCostCount = false;
    MenuUseItemStackTypes::sArgument argument;
    argument.UseType = guildBuff ? Use::SCOUT_ARENA_GUILD_BUFF : Use::SCOUT_ARENA_STAMINA;
    argument.GetNowValue = [guildBuff] { return guildBuff ? Cache().m_BuffMembers : Arena().m_BattleCost; };
    argument.GetMaxValue = [guildBuff] { return guildBuff ? Cache().m_Members : Arena().m_MaxBattleCost; };
    argument.Param = guildBuff && Cache().m_ExecBuffFlg;
    argument.AfterUseItemAction = Late(this, [this] {
        RequestEventInfo([this] {
            TakeEventInfo(true);
            m_eventLayoutForm->ShowCost();
            m_eventLayoutForm->UpdateGuildBuffStr();
        });
    });
    Open(New<MenuUseItemStack>(std::move(argument), needed), [this] {
        m_EnableCostCount = true;
        m_eventLayoutForm->ShowCost();
    });
}

// Its end may have come while the screen was open.
bool MenuEventScoutArena::TellIfOver() {
    if (!IsEventEnd(Event())) return false;
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_QuestTimeEnd_Error_Raid_Scratich), .buttons = eAsk::OK},
        this, [] { SceneHome::Transition(SceneHome::SceneTab::SCENE_EVENT, {}, true); });
    return true;
}

// --- A fight

void MenuEventScoutArena::StartBattle() {
    if (TellIfOver()) return;
    auto& arena = Arena();
    const int32_t cost = Cache().m_Reply.attackCost;
    if (!arena.EnableBattleStart() || !arena.HasFighters()) return;
    if (!arena.IsOverBattleCost()) return SpendFor(false, cost);
    const auto member = [&](size_t i) {
        return i < arena.m_OpUserCharaList.size() ? arena.m_OpUserCharaList[i].mCharaId : 0;
    };
    auto com = Request<ScoutArenaBattleStartCom>(
        {.opUserId = arena.m_OpUserId,
         .corpsNo = static_cast<int16_t>(ScoutArenaGameUser::m_SelectScoutArenaRaidCorpsNo),
         .cost = cost,
         .mcharaId1 = member(0),
         .mcharaId2 = member(1),
         .mcharaId3 = member(2),
         .mcharaId4 = member(3),
         .mcharaId5 = member(4)},
        [this](auto& reply) {
            auto battle = std::make_shared<ScoutArenaBattleDataClass>();
            battle->data = reply;
            GameBattle::SetParamBeforeScoutArenaBattle(std::move(battle));
            SceneTransition(Tab::BATTLE_SCENE);
        });
    com->onFailed = Late(this, &MenuEventScoutArena::TellRefused);
}
// The chosen one is not offered any more.
void MenuEventScoutArena::TellRefused() {
    Ask({.text = UiMes(ui_PvPBattleStartConfirm), .buttons = eAsk::OK}, this, [this](eUiBtnType) {
        RequestEventInfo([this] {
            TakeEventInfo(false);
            m_eventLayoutForm->ShowCost();
            OfferOthers();
        });
    });
}

void MenuEventScoutArena::AskRenewal() {
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_ScoutArenaOpListUpdate)}, this, [this](eUiBtnType answer) {
        if (answer != eUiBtnType::Yes) return;
        Request<ScoutArenaResetOpListCom>({}, [this](auto& reply) {
            Cache().m_Reply.pvpOpList = reply.pvpOpList;
            Arena().m_ResetOpListTime = reply.opUpdDt;
            Arena().ClearOpponent();
            m_eventLayoutForm->UpdateBonusValue(reply.currentWinBonus);
            OfferOthers();
        });
    });
}
void MenuEventScoutArena::OfferOthers() {
    m_eventLayoutForm->BattleStartButtonActive();
    m_eventLayoutForm->ResetOpList();
}

// --- Scouting

void MenuEventScoutArena::AskScout(int32_t type) {
    constexpr int32_t ONE = MenuStackScoutArenaScout::SCOUT_GACHA_USE_ITEM_COUNT,
                      MANY = MenuStackScoutArenaScout::SCOUT_GACHA_USE_ITEM_COUNT_MULTI;
    const int32_t ticket = type == eScoutType::GOLD ? Event()->itemId1 : Event()->itemId2;
    auto* item = GameParam::GetItemFromDataIdOrNull(ticket);
    const DateTime end = Event()->eventEndDt;
    Ask(
        [&](GameUiDialogMain& dialog) {
            dialog.SetDispDialogUseFourButton(
                eRewardKind::ITEM, ticket, ONE, MANY,
                ComMes(common_EventScoutPlayDialogNew, {item ? item->m_Name : std::string()}),
                ComMes(common_EventScoutArenaPlayDialogFooter,
                       {end.Month(), end.Day(), end.Hour(), ToTextPadded(end.Minute(), 2)}),
                "img_c_win_hd_01", ComMes(common_EventScoutCount, {ONE}), ComMes(common_EventScoutCount, {MANY}),
                UiMes(ui_ScoutArena_ScoutButton01));
        },
        this,
        [this, type](eUiBtnType answer) {
            if (answer == eUiBtnType::Btn03) Scout(type, MANY);
            if (answer == eUiBtnType::Btn04) Scout(type, ONE);
            if (answer == eUiBtnType::Btn06) ShowLineup(type);
        });
}

// All that the scout can bring, as they are when they are fully trained.
void MenuEventScoutArena::ShowLineup(int32_t type) {
    using Dialog = MenuStackScoutArenaCharaDialog;
    std::vector<Dialog::Card> charas;
    for (auto& one : Cache().m_Reply.goldScoutCharaList)
        if (type == eScoutType::GOLD) charas.push_back(Dialog::Grown(one.charaId));
    for (auto& one : Cache().m_Reply.silverScoutCharaList)
        if (type == eScoutType::SILVER) charas.push_back(Dialog::Grown(one.charaId));
    Open(New<Dialog>(std::move(charas), Dialog::eNowScene::SCOUT));
}

// The scout's screen asks for the same again.
void MenuEventScoutArena::Scout(int32_t type, int32_t count) {
    if (TellIfOver()) return;
    auto again = std::make_shared<bool>(false);
    const int32_t ticket = type == eScoutType::GOLD ? Event()->itemId1 : Event()->itemId2;
    Open(New<MenuStackScoutArenaScout>(eScoutType(type), ticket, count, again), [this, again, type, count] {
        m_eventLayoutForm->UpdateUserItem();
        if (*again) Scout(type, count);
    });
}
