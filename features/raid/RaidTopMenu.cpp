#include "features/raid/RaidTopMenu.h"

#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/deck/MenuDeckEditStack.h"
#include "features/events/ImageName.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/raid/NetRaidComs.h"
#include "features/raid/RaidAppearBoss.h"
#include "features/raid/RaidCallBoss.h"
#include "features/raid/RaidLogs.h"
#include "features/raid/RaidRelief.h"
#include "features/raid/RaidResultMenu.h"
#include "features/raid/RaidSallyConfirmation.h"
#include "features/raid/RaidStory.h"
#include "features/raid/RaidTopForm.h"
#include "features/raid/UtilRaid.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/MenuUseItemGaugeWindowStack.h"
#include "ui/home/OpenWindow.h"

using Btn = eUiBtnType_;

namespace {
constexpr int32_t AUTOMATIC = 2;  // of the flags of the event's stories: it plays by itself

// What is opened next from here, or after a fight, stands ready.
void PrepareParts() {
    constexpr std::pair<const char*, int32_t> NEXT[] = {{"m_raid/root_m_raid_sortie_pop_cc", 1},
                                                        {"m_raid/root_m_raid_rescue_pop_cc", 1},
                                                        {"m_raid_ef/root_m_raid_ef_cc1", 1},
                                                        {"m_raid_ef/root_m_raid_ef_cc2", 1},
                                                        {"m_raid_ef/root_m_raid_ef_tr", 1},
                                                        {"m_raid/root_m_raid_result_bl", 1},
                                                        {"m_raid/root_m_raid_result_cr", 1},
                                                        {"m_raid/root_m_raid_result_tc", 1},
                                                        {"m_raid/sub_m_raid_result_rewarditem_00", 1},
                                                        {"m_raid/sub_m_raid_result_rewarditem_01", 1},
                                                        {"m_raid/sub_m_raid_result_rewarditem_02", 4},
                                                        {"m_raid/sub_m_raid_result_reward", 8},
                                                        {"m_raid/sub_m_raid_result_contribution", 8}};
    for (auto [layout, count] : NEXT)
        GameUiObject::Prepare("Layout/" + std::string(layout) + "_layout_root", GameUiObject::PoolType::Resident,
                              count);
}
}  // namespace

void RaidTopMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    CreatePlayerWindows(*this);
    MenuCreate<RaidTopMenu>();
}

// --- Life

void RaidTopMenu::ComInsert() {
    // An epilogue that the last answer announced plays, too, when this one no longer does.
    const auto* before = NetRaidCache::raidEventList();
    m_Epilogue = before && before->epilogueFlg == AUTOMATIC && !NetRaidCache::Instance()->m_raidEpiloguePlayedFlg;
    ComCreate<NetRaidGetRaidEventListCom>()->onSucceeded =
        Late(this, [this](auto&) { m_HasEvent = NetRaidCache::raidEventList(); });
}
void RaidTopMenu::ResInsert() {
    MenuHomeBase::ResInsert();
    if (!m_HasEvent) return;
    m_res = ResCreate<RaidTopRes>();
    m_res->Setup(NetRaidCache::raidEventList_IsClose());
}

void RaidTopMenu::FormInsert() {
    if (!m_HasEvent) return;
    m_form = FormCreate<RaidTopForm>();
    m_form->OnBattle = Late(this, &RaidTopMenu::on_click_sally);
    m_form->OnResult = Late(this, &RaidTopMenu::on_click_result);
    m_form->SetResBase(m_res);
    PrepareParts();
    for (auto part : {Ui::TL, Ui::BL, Ui::TR})
        (*m_res)[part].AfterClick(Late(this, [this, part](eUiBtnType type) {
            // The buttons of all parts in one row.
            PressedRoot(static_cast<eUiBtnType>(type + (part == Ui::BL ? 0 : part == Ui::TL ? 10 : 20)));
        }));
    (*m_res)[Ui::CALL_BOSS].AfterClick(Late(this, &RaidTopMenu::PressedCall));
    (*m_res)[Ui::SEARCH_ITEM].AfterClick(Late(this, &RaidTopMenu::PressedSearch));
    SetUpQuests();
}

void RaidTopMenu::ContMain() {
    if (m_BaseMode != BASEMODE::MENU_IDLE || GameSceneBase::ChkErrorAccess()) return;
    if (!m_HasEvent) {
        if (m_Told || !SceneHome::IsSeen() || SceneHome::IsTransition()) return;
        m_Told = true;
        return Ask({.text = ComMes(common_QuestTimeEnd_Error_Event), .buttons = eAsk::OK}, this,
                   &RaidTopMenu::LeaveHome);
    }
    m_dramaPlayer.Update();
    if (!m_Started) {
        if (!m_form->InitForm() || !HomeResource::Instance()->Is_Ready()) return;
        m_Started = true;
        return Start();
    }
    if (!IsIdle() || !m_Place.HasTurned(MenuMan::FindStackType<RaidTopMenuStack>())) return;
    ShowParts(!m_Place.IsCovered());
    if (!m_Place.IsCovered()) UtilRaid::PlayRaidBgm();
}
// Stories and the way to a quest hide the screen by themselves.
bool RaidTopMenu::IsIdle() const { return m_Started && !m_Playing && !m_Road->IsWalking(); }
void RaidTopMenu::LeaveHome() {
    SceneHome::Transition(Tab::SCENE_HOME);
    SceneHome::ResetPrevList();
}

// The event's own stories come first, each once.
void RaidTopMenu::Start() {
    const auto& event = *NetRaidCache::raidEventList();
    const bool prologue = event.prologueFlg == AUTOMATIC && event.epilogueFlg == 0;
    const bool epilogue = event.epilogueFlg == AUTOMATIC || m_Epilogue;
    if (epilogue) NetRaidCache::Instance()->m_raidEpiloguePlayedFlg = true;
    const std::string story = epilogue ? event.dramaId2 : prologue ? event.dramaId1 : "";
    if (!EventDramaModeBase::IsValidDramaId(story)) return Rest();
    PlayStory(story, "", Late(this, [this, prologue] {
                  Rest();
                  if (prologue) ShowInformation();
              }));
}

void RaidTopMenu::Rest() {
    auto* header = HomeResource::Instance();
    header->SetSubLayoutMode(HomeResource::eModeType::RAID);
    header->SetInOutAnime(true);
    UtilRaid::PlayRaidBgm();
    m_res->Move("s_00", "e_00");
    OfferRelief();
    // The player wants the same fight again, or the next one.
    const int64_t again = std::exchange(GameBattle::m_RetryUserQuestId, -1),
                  next = std::exchange(GameBattle::m_NextUserQuestId2, -1), id = next >= 0 ? next : again;
    for (int32_t i = 0; id >= 0 && i < RaidTopRes::QUESTS; ++i)
        if (const auto* quest = m_form->Quest(i); quest && quest->userQuestId == id) {
            slide_window_open(Ui::SEARCH_ITEM);
            OpenQuest(i);
        }
}

// A boss that was too strong: others may help.
void RaidTopMenu::OfferRelief() {
    using Result = eBattleResult;
    const auto result = std::exchange(GameBattle::m_RaidBattleResult, Result::NONE);
    const auto* own = NetRaidCache::Instance()->raidUserBossList();
    if ((result != Result::LOSE && result != Result::RAID_TIMEUP) || !own || own->rescueType != 0 || own->entryFlg == 0)
        return;
    OpenWindow<RaidReliefForm>(NetRaidCache::IdOf(*own))->Gone = Late(this, &RaidTopMenu::Renew);
}

void RaidTopMenu::Go(Tab tab, SceneHome::Argument argument) {
    m_res->Move("s_02", "e_02");
    HomeResource::Instance()->SetInOutAnime(false);
    SceneHome::Transition(tab, std::move(argument));
}
void RaidTopMenu::Renew() {
    if (!NetRaidCache::raidEventList()) return LeaveHome();
    // It has ended meanwhile: the same screen, with what is still to be seen.
    if (!m_res->m_isClose && NetRaidCache::raidEventList_IsClose()) {
        SceneHome::Transition(Tab::SCENE_RAID);
        return SceneHome::ResetPrevList();
    }
    m_form->Root_Renew();
}

void RaidTopMenu::Reload() {
    // The corps come along with the answer: those that are being changed would be lost.
    if (GameSceneBase::ChkErrorAccess() || MenuMan::FindStackType<ComStack>() ||
        MenuMan::FindStackType<MenuDeckEditStack>())
        return;
    auto stack = MenuMan::FindStackType<RaidTopMenuStack>();
    auto menu = stack ? stack->MenuFind<RaidTopMenu>() : nullptr;
    if (menu && menu->IsIdle()) AskRaid<NetRaidGetRaidEventList>({}, menu.Get(), &RaidTopMenu::Reloaded);
}
void RaidTopMenu::Reloaded(bool success) {
    if (success && !m_Place.IsCovered()) Renew();  // else when it is seen again
}

// --- The buttons around

void RaidTopMenu::PressedRoot(eUiBtnType type) {
    using Ranking = MenuStackRankingTypes;
    using Mission = MenuMission2Types;
    using Shop = MenuShop2Types;
    const auto& event = *NetRaidCache::raidEventList();
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn00:
            return Go(Tab::SCENE_RANKING, New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::RAID));
        case Btn::Btn01:
            return Go(Tab::SCENE_GACHA, UtilEvent::CreateGachaArgData(event.tranType, event.tranId));
        case Btn::Btn02:
            return slide_window_open(Ui::SEARCH_ITEM);
        case Btn::Btn03:
            return slide_window_open(Ui::CALL_BOSS);
        case Btn::Btn10:
            return Go(Tab::SCENE_SHOP, New<Shop::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::EVENT_03));
        case Btn::Btn11:
            return Go(Tab::SCENE_MISSION,
                      New<Mission::sMissionTransitionArgument>(MissionLayoutFormTypes::eBtnTab::MANAGEMENT_EVENT_03));
        case Btn::Btn12:
            return open_raid_story_dialog();
        case Btn::Btn21:
            return AskRaid<NetRaidGetRaidCombatLog>({}, this, &RaidTopMenu::ShowHistory);
        case Btn::Btn22:
            return UtilRaid::OpenRecovery(UtilRaid::GetTotalCost(GameUser::m_SelectRaidCorpsNo),
                                          Late(this, &RaidTopMenu::Renew));
        case Btn::Btn23:
            return Reload();
        case Btn::Btn25:
            return ShowInformation();
        default:
            break;
    }
}

void RaidTopMenu::ShowHistory(bool success) {
    if (success) OpenWindow<RaidBattleHistoryForm>();
}
// All parts come back, also those that have nothing to show now.
void RaidTopMenu::ShowParts(bool shown) {
    m_res->SetDispActive(shown);
    if (shown) Renew();
}
void RaidTopMenu::ShowInformation() {
    const auto& event = *NetRaidCache::raidEventList();
    std::vector<std::string> images;
    for (int32_t id :
         {event.eventImageId1, event.eventImageId2, event.eventImageId3, event.eventImageId4, event.eventImageId5})
        if (id > 0) images.push_back(ImageNameExtension::Name(ImageName::Raid::eFormat::Tutorial, id));
    UtilEvent::ShowTutorialWindowWithSpecial(std::move(images), UrlDefine::eUrlType::EVENT_INFO_RAID,
                                             SpecialCharaWindowMenu::eSpecialEventType::Raid, event.eventId);
}

// --- Stories

void RaidTopMenu::PlayStory(const std::string& before, const std::string& after, std::function<void()> then) {
    m_Playing = true;
    m_res->SetDispActive(false);
    m_dramaPlayer.Request(before, after, Late(this, [this, then = std::move(then)] {
                              m_Playing = false;
                              ShowParts(true);
                              UtilRaid::PlayRaidBgm();
                              if (then) then();
                          }));
}
void RaidTopMenu::open_raid_story_dialog() {
    OpenWindow<RaidStoryListForm>(
        Late(this,
             [this](const std::string& before, const std::string& after) {
                 if (EventDramaModeBase::IsValidDramaId(before) || EventDramaModeBase::IsValidDramaId(after))
                     PlayStory(before, after, Late(this, &RaidTopMenu::open_raid_story_dialog));
             }),
        std::function<void()>());
}

// --- The windows that slide in

void RaidTopMenu::slide_window_open(Ui window) {
    if (m_slideWindowUI != Ui::BG) (*m_res)[m_slideWindowUI].SetInOutAnimOutReq();
    (*m_res)[window].SetInOutAnimInReq();
    m_slideWindowUI = window;
    m_BackKey.Set(Late(this, &RaidTopMenu::slide_window_close));
    m_HeaderBack.Set(Late(this, &RaidTopMenu::slide_window_close));
}
void RaidTopMenu::slide_window_close() {
    if (m_slideWindowUI != Ui::BG) (*m_res)[std::exchange(m_slideWindowUI, Ui(Ui::BG))].SetInOutAnimOutReq();
    m_BackKey.Clear();
    m_HeaderBack.Clear();
}

void RaidTopMenu::PressedSearch(eUiBtnType type) {
    if (type == Btn::Btn01 || type == Btn::Scr) slide_window_close();
    if (type == Btn::Btn02) slide_window_open(Ui::CALL_BOSS);
}
void RaidTopMenu::PressedCall(eUiBtnType type) {
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn00:
        case Btn::Scr:
            return slide_window_close();
        case Btn::Btn01:
            return on_click_call_boss();
        case Btn::Btn02:
            return AskLevelReset();
        case Btn::Btn04:
            return Go(Tab::SCENE_SHOP,
                      New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::ITEM));
        case Btn::Btn05:
            return slide_window_open(Ui::SEARCH_ITEM);
        case Btn::Btn06:
            return RaiseLevel();
        default:
            break;
    }
}

// --- Bosses

void RaidTopMenu::on_click_sally(NetRaid::BossId id) {
    auto& cache = *NetRaidCache::Instance();
    const auto* boss = cache.Find(id);
    if (!boss || boss->bossDamage >= boss->bossHp) return;
    if (boss->questEndDt <= GameClock::ServerNow())
        return Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_RaidTop_ExpiredBoss), .buttons = eAsk::OK}, this,
                   [] { Reload(); });
    cache.Select(id);
    OpenSally();
}
void RaidTopMenu::OpenSally() {
    if (NetRaidCache::Instance()->raidBossList())
        OpenWindow<RaidSallyConfirmationForm>()->Changed = Late(this, &RaidTopMenu::Renew);
}

void RaidTopMenu::on_click_result(NetRaid::BossId id) {
    const auto* boss = NetRaidCache::Instance()->Find(id);
    if (!boss || boss->bossDamage < boss->bossHp) return;
    AskRaid<NetRaidGetRaidResultList>({id.userRaidDtlId, id.findUserId}, this, &RaidTopMenu::ShowResult);
}
void RaidTopMenu::ShowResult(bool success) {
    if (success) Go(Tab::SCENE_RAID_RESULT);
}

void RaidTopMenu::on_click_call_boss() {
    const auto item = RaidTopForm::CallItem();
    if (!item) return;
    if (NetRaidCache::Instance()->raidUserBossList()) {
        Tell(ComMes(common_RaidCallBossConfirmation_Error), eDialogSize::SIZE_M);
        return GameUiDialogMain::Instance()->SetDispDialogScrButton();
    }
    OpenWindow<RaidCallBossConfirmationForm>(*item)->onCallBoss = Late(this, &RaidTopMenu::BossCalled);
}
void RaidTopMenu::BossCalled() {
    slide_window_close();
    Renew();
    if (RaidCallBossConfirmationForm::IsShowSkipped()) return OpenSally();
    UtilRaid::Covered(Late(
        this, [this] { MenuMan::MenuStackPush(New<RaidAppearBossMenuStack>(Late(this, &RaidTopMenu::OpenSally))); }));
}

// --- The boss's level

void RaidTopMenu::AskLevelReset() {
    Ask({.size = eDialogSize::SIZE_M,
         .text = ComMes(common_RaidTop_LevelResetConfirm_Title, {NetRaidCache::Instance()->bossLevel()}),
         .title = ComMes(common_RestoreStrength)},
        this, &RaidTopMenu::ResetLevel);
}
void RaidTopMenu::ResetLevel(eUiBtnType answer) {
    if (answer == Btn::Yes)
        AskRaid<NetRaidBossLevelClear>({static_cast<int16_t>(NetRaid::eBossRarity::SSR)}, this, &RaidTopMenu::Reloaded);
}
void RaidTopMenu::RaiseLevel() {
    const auto* item = GameParam::GetItemFromDataIdOrNull(RaidTopForm::LevelUpItem());
    if (!item) return;
    const auto close = [this] {
        if (auto stack = MenuMan::FindStackType<MenuUseItemGaugeWindowStack>()) MenuMan::MenuStackPop(stack);
        Renew();
    };
    UseItemGaugeTypes::sArgument argument;
    argument.GetNowValue = [] { return NetRaidCache::Instance()->bossLevel(); };
    argument.GetMaxValue = [] { return NetRaidCache::Instance()->m_bossMaxLevel; };
    argument.ItemKind = eRewardKind::ITEM;
    argument.ItemValue = item->m_Param[ParamItem::DATA_ID];
    argument.Param = item->m_Param[ParamItem::EFFICACY1];
    argument.ConfirmAction = Late(this, [close] {
        close();
        Tell(UiMes(ui_RaidBossLevelUpDialog01, {NetRaidCache::Instance()->bossLevel()}));
    });
    argument.CloseAction = Late(this, close);
    MenuMan::MenuStackPush(New<MenuUseItemGaugeWindowStack>(std::move(argument)));
}

// --- Quests

void RaidTopMenu::SetUpQuests() {
    m_Road = New<QuestRoad>(this);
    m_Road->m_Way.returnScene = GameBattle::eReturnScene::RAID;
    m_Road->m_Way.questType = eQuestType::OTHER;
    m_Road->m_Way.folderId = 0;
    m_Road->m_Way.eventId = NetRaidCache::raidEventList()->eventId;
    m_Road->m_Way.eventHelpers = true;
    m_Road->ShowScreen = Late(this, &RaidTopMenu::ShowParts);
    m_Road->Closed = Late(this, &RaidTopMenu::Renew);
    m_Road->BeforeBattle = [] {  // its stories are told on the panel
        auto& quest = GameBattle::GetQuestParam(false);
        quest.m_DramaId1 = quest.m_DramaId2 = "";
    };
    for (int32_t i = 0; i < RaidTopRes::QUESTS; ++i)
        m_res->m_Quests[i]->AfterClick(Late(this, [this, i](eUiBtnType type) {
            const auto* quest = m_form->Quest(i);
            if (type == Btn::Btn00) OpenQuest(i);
            if (type == Btn::Btn01 && quest) PlayStory(quest->beforeDramaId, quest->afterDramaId);
        }));
}
void RaidTopMenu::OpenQuest(int32_t panel) {
    const auto& event = *NetRaidCache::raidEventList();
    const auto* shown = m_form->Quest(panel);
    if (!shown || m_Road->IsWalking()) return;
    auto quest = std::make_shared<MenuQuest2Types::sUserQuestList>(*shown);
    quest->questKind = 2;
    const auto take = [](auto& to, int32_t from) { to = static_cast<std::remove_reference_t<decltype(to)>>(from); };
    take(quest->rewardCountUpFlg, event.rewardCountUpFlg), take(quest->rewardRateUpFlg, event.rewardRateUpFlg);
    take(quest->costDownFlg, event.costDownFlg), take(quest->playerExpUpFlg, event.playerExpUpFlg);
    take(quest->bondPointUpFlg, event.bondPointUpFlg), take(quest->fundsUpFlg, event.fundsUpFlg);
    m_Road->Open(quest, QuestRoad::ConvertHelpers(NetRaidCache::Instance()->m_reserveUnitList));
}
