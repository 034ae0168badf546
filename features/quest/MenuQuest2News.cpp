// Story quests, what a fight has changed, locked folders and events.
#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasRect.h"
#include "features/events/ImageName.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/legion/LegionMgr.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestComs.h"
#include "features/quest/QuestLayoutRes.h"
#include "features/quest/QuestUnlockWindows.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

using Tab = MenuQuest2Types::eTabKind;
using Scene = SceneHome::SceneTab;
using Page = UrlDefine::eUrlType;

// --- Stories

void MenuQuest2::PlayStory(const std::string& id, std::function<void()> then) {
    m_AfterStory = std::move(then);
    m_InStory = true;
    if (id.size() < 2) return;  // none: it goes on at once
    ShowMap(false);
    GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(id), false, false);
}
void MenuQuest2::ContStory() {
    if (GameEventScriptMain::Instance()->EventPlayFg() || !SceneHome::IsSeen()) return;
    m_InStory = false;
    if (auto then = std::exchange(m_AfterStory, nullptr); then && (then(), m_InStory)) return;  // another one follows
    if (m_NextFight) return;
    GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
    ShowMap(true);
}
void MenuQuest2::ShowMap(bool shown) {
    m_Form->DisplayEnable(shown);
    if (auto* spine = m_Res->SpineObj()) spine->SetActiveFg(shown && m_Tab == Tab::CHARA && m_OpenFolder >= 0);
}

void MenuQuest2::PlayStoryQuest(Quest quest) {
    if (quest->beforeDramaId.empty() && quest->afterDramaId.empty()) return;
    PlayStory(quest->beforeDramaId, [this, quest] {
        PlayStory(quest->afterDramaId, [this, quest] {
            MenuMan::MenuStackPush(New<QuestNoQuestBattleComStack>(
                quest->userQuestId, Late(this, [this, quest](const NetQuestClearQuest::DecodeData& reply) {
                    MenuMan::MenuStackPop();
                    StoryCleared(quest, reply);
                })));
        });
    });
}

void MenuQuest2::StoryCleared(const Quest& quest, const NetQuestClearQuest::DecodeData& reply) {
    if (reply.rsvUnitList.IsPresent()) m_ReserveUnitList = reply.rsvUnitList;
    if (!reply.areaUnlockList.empty()) m_AreaUnlockName = reply.areaUnlockList[0].areaName;
    m_OriginalOpened = reply.partUnlockFlg == 1 && std::ranges::any_of(reply.questTypeUnlockList, [](auto& one) {
                           return one.questType == QuestTypeOf(Tab::VASK);
                       });
    auto rewards = std::make_shared<std::vector<GameBattle::AchieveRewardList>>();
    for (auto& one : reply.achieveRewardList)
        rewards->push_back({static_cast<int16_t>(one.mFolderId), one.kind, one.value, one.count, one.levelMax,
                            one.level, one.awaken, one.transcends});
    GameBattle::SetAchieveRewardList(rewards);
    GameBattle::m_BattleResult = eBattleResult::WIN;
    if (m_Tab >= 0 && m_Tab != Tab::LIMIT_EVENT && !reply.uQstDffList.empty())
        SetData(m_Tab, ToQuestData(reply));
    else
        ++quest->clearCount, quest->readStatus = 1;
    m_Form->HdTabUpdateFunc();
    if (m_HasList) ShowRows(m_Tab == Tab::CHARA || m_OpenFolder < 0 ? Top() : BarTop(m_OpenFolder));
    const auto& got = reply.clearRewardList;
    got.empty() ? GameBattle::SetClearRewardParam(-1, -1, -1)
                : GameBattle::SetClearRewardParam(got[0].kind, got[0].value, got[0].count);
    // The home list tells whether the story has opened the salon.
    auto* header = HomeResource::Instance();
    if (GameUser::m_SalonFlag || !header) return TellReward();
    header->UpdateHomeList(Late(this, [this] {
        m_SalonOpened = GameUser::m_SalonFlag;
        TellReward();
    }));
}

// --- After a fight

// The result screen can ask for the next quest at once: then nothing is shown of the map.
bool MenuQuest2::FindNextFight() {
    if (!GameBattle::m_NextQuestReq) return false;
    const int64_t id = GameBattle::m_NextUserQuestId;
    for (size_t tab = 0; tab < m_QuestDataList.size(); ++tab) {
        const auto place = Find(m_QuestDataList[tab].get(), [id](auto& quest) { return quest.userQuestId == id; });
        if (!place) continue;
        const auto& quest = *place.quest;
        const bool pays = quest.sallyType == 0   ? GameUser::m_Stamina >= quest.cost
                          : quest.sallyType == 1 ? GameUser::GetOwnerItemNumFromDbId(quest.sallyItemId) >= quest.cost
                                                 : false;
        if (!pays) return false;
        m_StartTab = static_cast<eTabKind>(tab);
        if (quest.battleFlg == 1) {  // it is played once the map stands
            GameBattle::m_NextUserQuestId2 = id;
            m_BattleReturn = true;
            return false;
        }
        m_Tab = m_StartTab, m_Part = place.part, m_NextFight = place.quest;
        m_Difficulty = static_cast<eDifficultyState>(place.difficulty);
        return true;
    }
    return false;
}
void MenuQuest2::StartNextFight() {
    const bool isNew = m_NextFight->clearCount < 1;
    m_BarsHidden.Set(true);
    ShowMap(false);
    PlayStory(isNew ? m_NextFight->beforeDramaId : "", [this, isNew] {
        SetWay();
        m_Road->Launch(m_NextFight, QuestRoad::ConvertHelpers(m_ReserveUnitList), GameUser::m_SelectCorpsNo,
                       {.storySkip = !isNew, .repeat = false});
    });
}

int64_t MenuQuest2::ReturnQuest() {
    const int64_t next = GameBattle::m_NextUserQuestId2, again = GameBattle::m_RetryUserQuestId;
    return next >= 0 ? next : again >= 0 ? again : GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID];
}
void MenuQuest2::ReturnFromBattle() {
    const int64_t id = ReturnQuest();
    const auto place =
        Find(m_QuestDataList[static_cast<size_t>(m_Tab)].get(), [id](auto& quest) { return quest.userQuestId == id; });
    if (!place) return;
    if (auto* choice = Remembered(m_Tab)) *choice = static_cast<eDifficultyState>(place.difficulty);
    m_SubTabIndex[static_cast<size_t>(m_Tab)] = place.part;
    auto& part = *m_QuestDataList[static_cast<size_t>(m_Tab)]
                      ->Difficulty(place.difficulty)
                      ->userQuestPartList[static_cast<size_t>(place.part)];
    const auto& folder = *part.userQuestFolderList[static_cast<size_t>(place.folder)];
    if (m_Tab == Tab::EVENT && folder.unlockFlg < 1) return;  // its day is over
    m_OpenFolder = folder.mFolderId;
    // A finished chapter gives way to the one that it has opened.
    m_NewChapter = GameBattle::m_MainQuestUnlockFg && place.folder == 1 && m_Tab == Tab::STORY &&
                   GameBattle::m_BattleResult == eBattleResult::WIN && GameBattle::m_NextUserQuestId2 < 0 &&
                   GameBattle::m_RetryUserQuestId < 0;
}

void MenuQuest2::LeaveIfAsked(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return TellNews();
    GameBattle::m_BattleResult = eBattleResult::NONE;
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::HIGH_LEVEL);
    const bool board = m_Tab == Tab::NONE;
    board ? m_Form->TopPanelSelectFunc(Tab::HIGH_LEVEL) : void(m_Form->TabChange(Tab::HIGH_LEVEL));
}

void MenuQuest2::TellNews() {
    using Tuto = GameTuto::eTutoDef;
    if (GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG002) ||
        GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG005)) {
        GameBattle::m_BattleResult = eBattleResult::NONE;
        return OpenQueued();
    }
    const auto go = [this](eUiBtnType) { TellNews(); };
    if (auto rewards = GameBattle::m_AchieveRewardList;
        GameBattle::m_BattleResult == eBattleResult::WIN && m_Tab != Tab::HIGH_LEVEL && rewards && !rewards->empty()) {
        const auto first = rewards->front();
        std::string name;
        for (auto& data : m_QuestDataList)
            if (auto place = Find(data.get(), [&](auto& quest) { return quest.mFolderId == first.mFolderId; }))
                name = data->Difficulty(place.difficulty)
                           ->userQuestPartList[static_cast<size_t>(place.part)]
                           ->userQuestFolderList[static_cast<size_t>(place.folder)]
                           ->folderName;
        std::vector<GameUiDialogMain::sRewardList> shown;
        for (auto& one : *rewards) shown.push_back({one.kind, one.value, one.count});
        GameBattle::AchieveRewardListClear();
        return TellRewards(std::move(shown), ComMes(common_ChapterCleared, {name}), &MenuQuest2::TellNews);
    }
    const auto isHardWon = [this] {
        const auto folders = Folders();
        return m_Difficulty == eDifficultyState::HARD && Remembered(m_Tab) && !folders.empty() &&
               !folders[0]->userQuestList.empty() && folders[0]->userQuestList[0]->clearCount > 0;
    };
    if (std::exchange(GameBattle::m_QuestListLastFg, false) && isHardWon())
        return Ask({.text = ComMes(GameBattle::m_NextWaitUnlockFlg ? common_NextChapterSoon : common_HardFightsWon),
                    .buttons = eAsk::CLOSE,
                    .header = "img_c_win_hd_24"},
                   this, go);
    const auto tellOpened = [&](const Question& question, auto answered) {
        Ask(question, this, answered);
        GameUiDialogMain::Instance()->SetOpenSe(eSeSys::UNLOCK);
    };
    std::string area = std::exchange(m_AreaUnlockName, {});
    if (area.empty() && GameBattle::m_AreaUnlockId != 1) area = GameBattle::m_AreaUnlockName;
    GameBattle::m_AreaUnlockName.clear();
    GameBattle::m_AreaUnlockId = 0;
    if (!area.empty())
        return tellOpened(
            {.text = ComMes(common_AreaOpened, {area}), .buttons = eAsk::CLOSE, .header = "img_c_win_hd_32"}, go);
    bool ultimate = std::exchange(GameBattle::m_UltimateUnlockFg, false);
    for (auto& data : m_QuestDataList)
        if (data) ultimate |= std::exchange(data->ultimateUnlockFlg, 0) == 1;
    if (ultimate)
        return tellOpened(
            {.size = eDialogSize::SIZE_M, .text = ComMes(common_UltimateQuestsOpened), .header = "img_c_win_hd_05"},
            [this](eUiBtnType answer) { LeaveIfAsked(answer); });
    if (const std::string place = OpenedPlace(); !place.empty())
        return Ask({.text = place, .buttons = eAsk::OK}, this, go);
    if (std::exchange(m_OriginalOpened, false))
        return Ask({.text = ComMes(common_BattleResultQuestUnlockSub9B),
                    .title = ComMes(common_BattleResultQuestUnlockSub9A),
                    .buttons = eAsk::OK},
                   this, go);
    GameBattle::m_BattleResult = eBattleResult::NONE;
    if (std::exchange(m_LeadsHome, false)) return SceneHome::Transition(Scene::SCENE_HOME);
    OpenQueued();
}

bool MenuQuest2::FirstClearItemRender() {
    using Int = GameBattle::eQuestInt;
    return GameBattle::m_BattleResult == eBattleResult::WIN &&
           GameBattle::m_QuestListInt[Int::CLEAR_REWARD_COUNT] >= 0 &&
           GameBattle::m_QuestListInt[Int::CLEAR_REWARD_KIND] >= 0;
}
void MenuQuest2::TellReward() {
    using Int = GameBattle::eQuestInt;
    if (!FirstClearItemRender()) return TellNews();
    const auto& ints = GameBattle::m_QuestListInt;
    TellRewards({{ints[Int::CLEAR_REWARD_KIND], ints[Int::CLEAR_REWARD_VALUE], ints[Int::CLEAR_REWARD_COUNT]}}, "",
                &MenuQuest2::MenuItemWindowCloase);
}
void MenuQuest2::MenuItemWindowCloase() {
    GameBattle::SetClearRewardParam(-1, -1, -1);
    TellNews();
}
void MenuQuest2::TellRewards(std::vector<GameUiDialogMain::sRewardList> rewards, const std::string& title,
                             void (MenuQuest2::*read)()) {
    m_TellsReward = true;
    TellQuestRewards(std::move(rewards), title, Late(this, [this, read] {
                         m_TellsReward = false;
                         (this->*read)();
                     }));
}

// What has opened in the town. The legion and the guild begin at home, so the player is sent there, but only once.
std::string MenuQuest2::OpenedPlace() {
    constexpr int32_t GUILD_QUEST = 237;
    static OfPlayer<std::array<bool, 2>> told;
    auto& tuto = *GameTuto::Instance();
    if (std::exchange(m_SalonOpened, false)) return ComMes(common_SalonOpened);
    const auto tell = [this](size_t place, int32_t text) {
        told[place] = m_LeadsHome = true;
        return GameMessage::GetMes(GameMessage::eMesType::LEGION, text);
    };
    if (!told[0] && LegionMgr::CheckStartLegionTutorial()) {
        tuto.SetLegionTutorialBlockFlag(false);
        return tell(0, 43);
    }
    if (!told[1] && !IsStoryAhead(m_QuestDataList[Tab::STORY].get(), GUILD_QUEST) && !tuto.Chk_GuildTutorialClear())
        return tell(1, 45);
    return {};
}

// The player wants the same fight again, or the next one.
void MenuQuest2::OpenQueued() {
    const int64_t again = std::exchange(GameBattle::m_RetryUserQuestId, -1),
                  next = std::exchange(GameBattle::m_NextUserQuestId2, -1), id = next >= 0 ? next : again;
    if (id < 0) return;
    if (auto quest = SearchQuest(m_Tab, [id](auto& one) { return one.userQuestId == id; })) SelectQuest(quest);
}

// --- Locked folders

void MenuQuest2::UnlockFolder(int32_t listIndex) {
    const auto folders = Folders();
    if (listIndex < 0 || static_cast<size_t>(listIndex) >= folders.size()) return;
    const auto& folder = *folders[static_cast<size_t>(listIndex)];
    const int32_t id = folder.mFolderId, item = folder.unlockItemId, count = folder.unlockItemCount;
    const std::string itemName =
        item > 0 ? GameParam::GetRewardNameFromRewardKind(eRewardKind::ITEM, item, 0) : ComMes(common_MagicStone);
    const auto pay = [this, id](int16_t kind) {
        return [this, id, kind](eUiBtnType answer) {
            if (answer == eUiBtnType::Yes) PayForFolder(id, kind);
        };
    };
    if (item > 0 && count > 0 && GameUser::GetOwnerItemNumFromDbId(item) >= count)
        return Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogUse(eRewardKind::ITEM, item, count,
                                        ComMes(common_OpenFolderWithItem, {itemName, count, folder.folderName}),
                                        ComMes(common_ItemNotGivenBack), "");
            },
            this, pay(2));
    if (folder.unlockCount >= 1 && GameUser::AllStone() >= folder.unlockCount)
        return Ask({.text = ComMes(common_OpenFolderWithStones, {folder.unlockCount})}, this, pay(1));
    if (item < 1 && !folder.releaseCondition.empty())
        return ShowQuestion(
            {.text = folder.releaseCondition, .title = ComMes(common_QuestLocked), .buttons = eAsk::OK});
    using Shop = MenuShop2Types;
    const auto shop = m_Tab == Tab::HIGH_LEVEL ? Shop::eShopKind::ULTIMATE : Shop::eShopKind::ITEM;  // has the keys
    Ask({.text = ComMes(common_KeyShortGoToShop, {itemName})}, this, [shop](eUiBtnType answer) {
        if (answer == eUiBtnType::Yes)
            SceneHome::Transition(Scene::SCENE_SHOP, New<Shop::sShopTransitionArgument>(shop));
    });
}

void MenuQuest2::PayForFolder(int32_t folderId, int16_t kind) {
    using Stack = QuestUnlockQuestLimitComStack;
    const auto refused = [this] {
        MenuMan::MenuStackPop();
        Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_DataRenewed), .buttons = eAsk::OK}, this,
            [] { SceneHome::Transition(Scene::SCENE_QUEST, {}, true); });
    };
    const auto opened = [this, folderId, kind](const NetQuestUnlockQuestLimit::DecodeData& reply) {
        MenuMan::MenuStackPop();
        auto& data = m_QuestDataList[static_cast<size_t>(m_Tab)];
        if (data && !reply.uQstDffList.empty())
            data->userDifficultyList = ToDifficulties(reply.uQstDffList, data->qstRewAddList);
        else if (const int32_t index = FolderIndex(folderId); index >= 0)
            Folders()[static_cast<size_t>(index)]->unlockFlg = 2;
        JoinPvEData();
        GameSound::Instance()->PlaySeSys(eSeSys::BOMB_QUEST_KEY_OPEN);
        m_Form->KeyItemHaveTextUpdate();
        m_Tasks.Start(ShowUnlocked(kind == 2 ? folderId : -1));
    };
    MenuMan::MenuStackPush(New<Stack>(folderId, kind, Late(this, opened), Late(this, refused)));
}

// The chain of a folder that a key has opened breaks. Among the weekdays' folders it moves to the front, so the list
// comes anew from the top.
Task MenuQuest2::ShowUnlocked(int32_t folderId) {
    const auto bar = std::ranges::find_if(m_Titles, [folderId](auto& form) {
        return form->FolderData() && form->FolderData()->folderId == folderId && form->UiObject()->GetActive();
    });
    if (bar != m_Titles.end() && m_Res->m_FolderUnlockObj) {
        const auto open = [form = *bar] { form->SetFolderUnlock(); };
        const Ref<GameUiObject> effect = m_Res->m_FolderUnlockObj, place = (*bar)->UiObject();
        constexpr const char* VIEW = "sub_m_quest_titlebar_set_m_quest_titlebar";
        place->SetAddView(effect, VIEW);
        effect->Root()->GetRect()->SetAnchoredPosition({0, 0});
        co_await PlayEffect(effect, "sw_anim_m_quest_panel_unlock_img_result_eff_2", open);
        place->SetRemoveView(effect, VIEW);
    }
    SortWeekdays();
    m_OpenFolder = -1;
    NewList();
}

void MenuQuest2::TellPeriodOver() {
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_StoryTermOver), .buttons = eAsk::OK}, this,
        [this](eUiBtnType) {
            SceneHome::Transition(Scene::SCENE_QUEST, New<QuestArgumentInfo>(m_Tab, "", -1, PartId(), false), true);
        });
}

// --- Events

const MenuQuest2::sOpEventList* MenuQuest2::Event() const {
    return m_Tab == Tab::LIMIT_EVENT && static_cast<size_t>(m_Part) < m_EventList.size()
               ? m_EventList[static_cast<size_t>(m_Part)].get()
               : nullptr;
}
bool MenuQuest2::HasOwnQuests() const {
    auto* event = Event();
    return event && event->eventKind == eEventKind::IN_ADVANCE_QUEST;
}

void MenuQuest2::ShowEvent() {
    auto* event = Event();
    if (!event) return;
    auto* banner = HasOwnQuests() ? m_Res->m_EventPreObj.Get() : m_Res->m_EventObj.Get();
    m_List->ScrollSupport()->AddView(banner->Root(), 0, 0);
    HasOwnQuests() ? m_Form->EventPreBannerUpdate(event->bannerImageId, event->isClose)
                   : m_Form->EventBannerUpdate(event->bannerImageId);
    banner->SetInOutAnimReq("s_00", "e_00");
}

void MenuQuest2::OpenEvent() {
    using Type = SceneHome::eSceneTranType;
    auto* event = Event();
    if (!event || SceneHome::IsTransition()) return;
    if (event->eventType != 1) return SceneHome::Transition(Type::SCENE_RAID);
    switch (event->eventKind) {
        case eEventKind::USER_LV_UP:
            return SceneHome::Transition(Type::SCENE_LVUP_EVENT);
        case eEventKind::ITEM_GET:
            return SceneHome::Transition(Type::SCENE_ITEM_EVENT);
        case eEventKind::SCRATCH:
            return SceneHome::Transition(Type::SCENE_SCRATCH);
        case eEventKind::GVG:
            return SceneHome::Transition(Type::SCENE_EVENT_GVG);
        case eEventKind::CIRCLING:
            return SceneHome::Transition(Scene::SCENE_CIRCLING_EVENT);
        case eEventKind::TOWER:
            return SceneHome::Transition(Scene::SCENE_TOWER_TOP);
        case eEventKind::SCOUTARENA:
            return SceneHome::Transition(Scene::SCENE_SCOUT_ARENA_TOP);
        default:
            return;
    }
}

void MenuQuest2::ShowEventGuide() {
    auto* event = Event();
    if (!event) return;
    static constexpr int32_t PAGES[] = {Page::EVENT_INFO_LEVEL_UP, Page::EVENT_INFO_ITEM_COLLECT,
                                        Page::EVENT_INFO_SCRATCH,  Page::EVENT_INFO_ADVENT,
                                        Page::EVENT_INFO_RAID,     Page::EVENT_INFO_CYCLING,
                                        Page::EVENT_INFO_ADVENT,   Page::EVENT_INFO_SCOUT_ARENA};
    std::vector<std::string> pictures;
    for (int32_t id :
         {event->eventImageId1, event->eventImageId2, event->eventImageId3, event->eventImageId4, event->eventImageId5})
        if (id > 0) pictures.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    const auto kind = static_cast<size_t>(event->eventKind - eEventKind::USER_LV_UP);
    const int32_t page = kind < std::size(PAGES) ? PAGES[kind] : Page::EVENT_INFO_ADVENT;
    if (event->eventKind == eEventKind::IN_ADVANCE_QUEST)
        return UtilEvent::ShowTutorialWindowWithSpecial(
            pictures, page, SpecialCharaWindowMenu::eSpecialEventType::IN_ADVANCE_QUEST, event->eventId);
    UtilEvent::ShowTutorialWindow(pictures, page);
}

void MenuQuest2::OpenEventShop() {
    using Shop = MenuShop2Types;
    using Kind = Shop::eShopKind;
    static constexpr int32_t SHOPS[] = {Kind::EVENT_01, Kind::EVENT_02, Kind::EVENT_04, Kind::ADVENT,
                                        Kind::EVENT_05, Kind::EVENT_06, Kind::NONE,     Kind::EVENT_07};
    auto* event = Event();
    if (!event) return;
    const auto kind = static_cast<size_t>(event->eventKind - eEventKind::USER_LV_UP);
    const int32_t shop = event->eventType == 2 ? Kind::EVENT_03 : kind < std::size(SHOPS) ? SHOPS[kind] : Kind::NONE;
    if (shop != Kind::NONE) SceneHome::Transition(Scene::SCENE_SHOP, New<Shop::sShopTransitionArgument>(Kind(shop)));
}

void MenuQuest2::OpenEventMissions() {
    using Missions = MenuMission2Types;
    if (auto* event = Event(); event && event->eventKind == eEventKind::IN_ADVANCE_QUEST)
        SceneHome::Transition(Scene::SCENE_MISSION,
                              New<Missions::sMissionTransitionArgument>(MissionLayoutFormTypes::eBtnTab::RESERVE_2));
}

void MenuQuest2::OpenEventRanking() {
    using Ranking = MenuStackRankingTypes;
    auto* event = Event();
    if (!event || event->eventKind != eEventKind::IN_ADVANCE_QUEST) return;
    if (!SceneHome::NowSceneArgment())  // the way back leads to the events
        SceneHome::SetNowSceneArgment(New<QuestArgumentInfo>(m_Tab, "", 0, eTabId::BEFOREHAND, false));
    SceneHome::Transition(Scene::SCENE_RANKING,
                          New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::ASSAULT));
}
