// Story quests, what a fight has changed, locked folders and events.
#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/legion/LegionMgr.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestLayoutRes.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/OfPlayer.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/LegionComBase.h"
#include "scenes/SceneHome.h"
#include "scenes/UrlDefine.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

using Tab = MenuQuest2Types::eTabKind;
using Scene = SceneHome::SceneTab;
using Page = UrlDefine::eUrlType;

void MenuQuest2::JoinPvEData() {
    auto& sub = m_QuestDataList[Tab::SUB];
    if (!sub || sub->userDifficultyList.empty() || !m_PvEData || m_PvEData->userDifficultyList.empty()) return;
    auto& parts = sub->userDifficultyList[0]->userQuestPartList;
    for (auto& part : m_PvEData->userDifficultyList[0]->userQuestPartList)
        if (std::ranges::find(parts, part) == parts.end()) parts.push_back(part);
}

// What can be fought today comes first: opened with a key, then open, then closed.
void MenuQuest2::SortWeekdays() {
    auto& data = m_QuestDataList[Tab::EVENT];
    if (!data || data->userDifficultyList.empty()) return;
    for (auto& part : data->userDifficultyList[0]->userQuestPartList)
        std::ranges::stable_sort(part->userQuestFolderList, std::ranges::greater(),
                                 [](auto& folder) { return folder->unlockFlg; });
}

MenuQuest2::eDifficultyState* MenuQuest2::Remembered(eTabKind tab) {
    switch (tab) {
        case Tab::STORY:
            return &m_StoryDifficulty;
        case Tab::VASK:
            return &m_OriginalDifficulty;
        case Tab::GOLD:
            return &m_GoldDifficulty;
        default:
            return nullptr;
    }
}

// --- Stories

void MenuQuest2::PlayStory(const std::string& id, std::function<void()> then) {
    m_AfterStory = std::move(then);
    m_InStory = true;
    if (id.size() < 2) return;  // none: it goes on at once
    m_Form->DisplayEnable(false);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetVisible(false), bar->SetChatLayoutVisible(false);
    if (auto* header = HomeResource::Instance()) header->SetVisible(false);
    GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(id), false, false);
}

void MenuQuest2::PlayStoryQuest(std::shared_ptr<sUserQuestList> quest) {
    PlayStory(quest->beforeDramaId, [this, quest] {
        PlayStory(quest->afterDramaId, [this, quest] {
            AskServer<NetQuestClearQuest>({.userQuestId = quest->userQuestId}, this, &MenuQuest2::StoryCleared);
        });
    });
}

void MenuQuest2::StoryCleared(const NetQuestClearQuest::DecodeData& reply) {
    ApplyReply(reply);
    if (m_Tab >= 0 && m_Tab != Tab::LIMIT_EVENT) m_QuestDataList[static_cast<size_t>(m_Tab)] = ToQuestData(reply);
    JoinPvEData();
    SortWeekdays();
    if (!reply.rsvUnitList.empty()) m_ReserveUnitList = reply.rsvUnitList;
    if (!reply.areaUnlockList.empty()) m_AreaUnlockName = reply.areaUnlockList[0].areaName;
    auto rewards = std::make_shared<std::vector<GameBattle::AchieveRewardList>>();
    for (auto& one : reply.achieveRewardList)
        rewards->push_back({static_cast<int16_t>(one.mFolderId), one.kind, one.value, one.count, one.levelMax,
                            one.level, one.awaken, one.transcends});
    GameBattle::SetAchieveRewardList(rewards);
    GameBattle::m_BattleResult = eBattleResult::WIN;
    m_Form->HdTabUpdateFunc();
    ShowRows(false);
    TellNews();
}

// --- After a fight

void MenuQuest2::ReturnFromBattle() {
    const int64_t id = GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID];
    const auto place =
        Find(m_QuestDataList[static_cast<size_t>(m_Tab)].get(), [id](auto& quest) { return quest.userQuestId == id; });
    if (!place) return;
    if (auto* choice = Remembered(m_Tab)) {
        *choice = m_Difficulty = static_cast<eDifficultyState>(place.difficulty);
        m_Form->SetDifficultyState(m_Difficulty);
    }
    m_Part = place.part;
    m_OpenFolder = place.quest->mFolderId;
    // A finished chapter gives way to the one that it has opened.
    if (GameBattle::m_MainQuestUnlockFg && place.folder == 1 && m_Tab == Tab::STORY) {
        m_OpenFolder = -1;
        m_NewChapter = true;
    }
    m_Form->HdTabUpdateFunc();
}

void MenuQuest2::LeaveIfAsked(eUiBtnType answer) {
    if (answer == eUiBtnType::Yes) return ChangeTab(Tab::HIGH_LEVEL);
    TellNews();
}

void MenuQuest2::TellNews() {
    const auto go = [this](eUiBtnType) { TellNews(); };
    if (auto rewards = GameBattle::m_AchieveRewardList;
        GameBattle::m_BattleResult == eBattleResult::WIN && rewards && !rewards->empty()) {
        const auto first = rewards->front();
        std::string name;
        for (auto& data : m_QuestDataList)
            if (auto place = Find(data.get(), [&](auto& quest) { return quest.mFolderId == first.mFolderId; }))
                name = data->Difficulty(place.difficulty)
                           ->userQuestPartList[static_cast<size_t>(place.part)]
                           ->userQuestFolderList[static_cast<size_t>(place.folder)]
                           ->folderName;
        auto shown = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
        for (auto& one : *rewards) shown->push_back({one.kind, one.value, one.count});
        GameBattle::AchieveRewardListClear();
        return Ask([&](auto& dialog) { dialog.SetDispDialogRewardList(shown, ComMes(522, {name}), "img_c_win_hd_01"); },
                   this, go);
    }
    if (std::exchange(GameBattle::m_QuestListLastFg, false) && m_Difficulty == eDifficultyState::HARD)
        return Ask({.text = ComMes(GameBattle::m_NextWaitUnlockFlg ? 2294 : 2213),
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
        return tellOpened({.text = ComMes(473, {area}), .buttons = eAsk::CLOSE, .header = "img_c_win_hd_32"}, go);
    if (std::exchange(GameBattle::m_UltimateUnlockFg, false))
        return tellOpened({.size = eDialogSize::SIZE_M, .text = ComMes(2233), .header = "img_c_win_hd_05"},
                          [this](eUiBtnType answer) { LeaveIfAsked(answer); });
    if (const std::string place = OpenedPlace(); !place.empty())
        return Ask({.text = place, .buttons = eAsk::OK}, this, go);
    GameBattle::m_BattleResult = eBattleResult::NONE;
    if (std::exchange(m_LeadsHome, false)) return SceneHome::Transition(Scene::SCENE_HOME);
    OpenQueued();
}

// What the last quest has opened in the town: the salon, the legion, the guild. What was open before is no news. The
// last two begin at home.
std::string MenuQuest2::OpenedPlace() {
    constexpr int32_t GUILD_QUEST = 237;
    const auto guild = [this] {
        const auto place = Find(m_QuestDataList[Tab::STORY].get(),
                                [](auto& quest) { return quest.mQuestId == GUILD_QUEST && quest.clearCount > 0; });
        return place && !GameTuto::Instance()->Chk_GuildTutorialClear();
    };
    const struct {
        bool open;
        std::string text;
    } places[] = {{GameUser::m_SalonFlag, ComMes(1797)},
                  {LegionMgr::CheckStartLegionTutorial(), GameMessage::GetMes(GameMessage::eMesType::LEGION, 43)},
                  {guild(), GameMessage::GetMes(GameMessage::eMesType::LEGION, 45)}};
    static OfPlayer<std::array<std::optional<bool>, std::size(places)>> seen;
    for (size_t i = 0; i < std::size(places); ++i) {
        const auto before = std::exchange(seen[i], places[i].open);
        if (!before || *before || !places[i].open) continue;
        m_LeadsHome |= i > 0;
        if (i == 1) GameTuto::Instance()->SetLegionTutorialBlockFlag(false);
        return places[i].text;
    }
    return {};
}

// The player wants the same fight again, or the next one.
void MenuQuest2::OpenQueued() {
    const int64_t again = std::exchange(GameBattle::m_RetryUserQuestId, -1),
                  next = std::exchange(GameBattle::m_NextUserQuestId2, -1), id = next >= 0 ? next : again;
    if (id < 0 || m_Tab < 0) return;
    const auto is = [id](auto& quest) { return quest->userQuestId == id; };
    for (auto& folder : m_Tab == Tab::LIMIT_EVENT && Event() ? Event()->userQuestFolderList : Folders())
        if (auto found = std::ranges::find_if(folder->userQuestList, is); found != folder->userQuestList.end())
            return SelectQuest(*found);
}

// --- Effects over a folder's bar

void MenuQuest2::PlayEffect(GameUiObject* effect, GameUiObject* place, const char* view, const char* layer,
                            std::function<void()> burst, std::function<void()> then) {
    place->SetAddView(effect, view);
    effect->SetActive(true);
    effect->SetInOutLayer(layer);
    effect->SetInOutAnimReq("s_00", "e_01");
    m_Effect = {effect, place, view, layer, std::move(burst), std::move(then)};
    m_BarsOff.Set(true);
}
void MenuQuest2::ContEffect() {
    auto& effect = *m_Effect.effect;
    const bool ended = !effect.ChkInOutAnimPlayingAll();
    if (ended || effect.GetAnimeCount(m_Effect.layer) >= effect.GetAnimeLabelKeyFrame(m_Effect.layer, "s_01"))
        if (auto burst = std::exchange(m_Effect.burst, nullptr)) burst();
    if (!ended) return;
    const auto done = std::exchange(m_Effect, {});
    done.place->SetRemoveView(done.effect, done.view);
    done.effect->SetActive(false);
    m_BarsOff.Set(false);
    if (done.then) done.then();
}

// --- Locked folders

void MenuQuest2::UnlockFolder(int32_t listIndex) {
    const auto folders = Folders();
    if (listIndex < 0 || static_cast<size_t>(listIndex) >= folders.size()) return;
    const auto& folder = *folders[static_cast<size_t>(listIndex)];
    const int32_t id = folder.mFolderId, item = folder.unlockItemId, count = folder.unlockItemCount;
    const std::string itemName =
        item > 0 ? GameParam::GetRewardNameFromRewardKind(eRewardKind::ITEM, item, 0) : ComMes(9);
    const auto pay = [this, id](int16_t kind) {
        return [this, id, kind](eUiBtnType answer) {
            if (answer == eUiBtnType::Yes) PayForFolder(id, kind);
        };
    };
    if (item > 0 && count > 0 && GameUser::GetOwnerItemNumFromDbId(item) >= count)
        return Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogUse(eRewardKind::ITEM, item, count,
                                        ComMes(513, {itemName, count, folder.folderName}), ComMes(515), "");
            },
            this, pay(2));
    if (folder.unlockCount >= 1 && GameUser::AllStone() >= folder.unlockCount)
        return Ask({.text = ComMes(516, {folder.unlockCount})}, this, pay(1));
    if (item < 1 && !folder.releaseCondition.empty()) return Tell(folder.releaseCondition);
    Ask({.text = ComMes(517, {itemName})}, this, [](eUiBtnType answer) {
        using Shop = MenuShop2Types;
        if (answer == eUiBtnType::Yes)
            SceneHome::Transition(Scene::SCENE_SHOP, New<Shop::sShopTransitionArgument>(Shop::eShopKind::ITEM));
    });
}

void MenuQuest2::PayForFolder(int32_t folderId, int16_t kind) {
    constexpr int32_t CHANGED = -21213;
    using Command = NetQuestUnlockQuestLimit;
    auto com = New<CommandCom<Command>>(Command::Keys{static_cast<int16_t>(folderId), kind}, std::vector{CHANGED});
    com->onSucceeded = Late(this, [this, folderId](Command::DecodeData& reply) {
        ApplyReply(reply);
        auto& data = m_QuestDataList[static_cast<size_t>(m_Tab)];
        if (data) data->userDifficultyList = ToDifficulties(reply.uQstDffList, data->qstRewAddList);
        GameSound::Instance()->PlaySeSys(eSeSys::BOMB_QUEST_KEY_OPEN);
        m_Form->KeyItemHaveTextUpdate();
        ShowUnlocked(folderId);
    });
    com->onFailed = Late(this, [] { SceneHome::Transition(Scene::SCENE_QUEST, {}, true); });
    ComAdd(com);
}

// Its chain breaks. The list stays where the player has scrolled it.
void MenuQuest2::ShowUnlocked(int32_t folderId) {
    const auto update = [this] {
        SortWeekdays();
        m_Rows = MakeRows();
        m_List->ForceUpdateCells();
    };
    auto bar = std::ranges::find_if(m_Titles, [folderId](auto& form) {
        return form->FolderData() && form->FolderData()->folderId == folderId && form->UiObject()->GetActive();
    });
    if (bar == m_Titles.end() || !m_Res->m_FolderUnlockObj) return update();
    PlayEffect(m_Res->m_FolderUnlockObj, (*bar)->UiObject(), "sub_m_quest_titlebar_set_m_quest_titlebar",
               "sw_anim_m_quest_panel_unlock_img_result_eff_2", [form = *bar] { form->SetFolderUnlock(); }, update);
}

void MenuQuest2::TellPeriodOver() {
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(518), .buttons = eAsk::OK}, this, [this](eUiBtnType) {
        SceneHome::Transition(Scene::SCENE_QUEST, New<QuestArgumentInfo>(m_Tab, "", -1, 0, false), true);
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
    return event && event->eventKind == eEventKind::IN_ADVANCE_QUEST && !event->userQuestFolderList.empty();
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
    UtilEvent::ShowTutorialWindow(pictures, kind < std::size(PAGES) ? PAGES[kind] : Page::EVENT_INFO_ADVENT);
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
    constexpr int32_t LIMITED_QUESTS = 25;  // the way back leads there
    if (!SceneHome::NowSceneArgment())
        SceneHome::SetNowSceneArgment(New<QuestArgumentInfo>(Tab::LIMIT_EVENT, "", 0, LIMITED_QUESTS, false));
    SceneHome::Transition(Scene::SCENE_RANKING,
                          New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::ASSAULT));
}
