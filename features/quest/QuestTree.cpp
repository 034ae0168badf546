#include <algorithm>

#include "data/GameClock.h"
#include "engine/base/Number.h"
#include "features/quest/MenuQuest2Types.h"
#include "game/GameUpdate.h"
#include "net/commands/Quest.h"

// The server's tree of quests as the screens keep it.

using Types = MenuQuest2Types;

void Types::AddDrops(std::vector<sDropItemData>& to, const std::vector<sDropItemData>& more) {
    for (auto& drop : more) {
        const auto isSame = [&](const sDropItemData& other) {
            return drop.dropItemImageID >= 1
                       ? drop.dropItemImageID == other.dropItemImageID
                       : drop.dropItemKind == other.dropItemKind && drop.dropItemValue == other.dropItemValue;
        };
        if (std::ranges::none_of(to, isSame)) to.push_back(drop);
    }
}

int32_t Types::sUserDifficultyList::GetUnread(int32_t place) const {
    const int32_t counts[] = {storyUnread, originalUnread, subUnread, characterUnread,
                              eventUnread, ultimateUnread, -1,        goldUnread};
    return place >= 0 && place < static_cast<int32_t>(std::size(counts)) ? counts[place] : -1;
}

Types::sUserDifficultyList* Types::sQuestDataList::Difficulty(int32_t difficulty) const {
    auto found = std::ranges::find(userDifficultyList, difficulty, [](auto& one) { return one->difficulty; });
    return found == userDifficultyList.end() ? nullptr : found->get();
}

Types::QuestPlace Types::Find(const sQuestDataList* data, const std::function<bool(const sUserQuestList&)>& is) {
    if (!data) return {};
    for (auto& difficulty : data->userDifficultyList)
        for (size_t part = 0; part < difficulty->userQuestPartList.size(); ++part) {
            auto& folders = difficulty->userQuestPartList[part]->userQuestFolderList;
            for (size_t folder = 0; folder < folders.size(); ++folder)
                for (auto& quest : folders[folder]->userQuestList)
                    if (is(*quest))
                        return {difficulty->difficulty, static_cast<int32_t>(part), static_cast<int32_t>(folder),
                                quest};
        }
    return {};
}

namespace {
// The folders of the story's first part; none: it is not there.
const Types::Folders* FirstPart(const Types::sQuestDataList* story) {
    if (!story || story->userDifficultyList.empty()) return nullptr;
    auto& parts = story->userDifficultyList[0]->userQuestPartList;
    auto found = std::ranges::find(parts, 1, [](auto& part) { return part->mPartId; });
    return found == parts.end() ? nullptr : &(*found)->userQuestFolderList;
}
// Its second chapter has fewer quests yet than `quests`, or that one is not won.
bool IsAhead(const Types::Folders& folders, size_t quests, int32_t mQuestId) {
    return std::ranges::any_of(folders, [&](auto& folder) {
        return folder->mFolderId == 2 &&
               (folder->userQuestList.size() < quests || std::ranges::any_of(folder->userQuestList, [&](auto& quest) {
                    return quest->mQuestId == mQuestId && quest->clearCount == 0;
                }));
    });
}
}  // namespace

bool Types::IsStoryAhead(const sQuestDataList* story, int32_t mQuestId) {
    const auto* folders = FirstPart(story);
    return !folders || folders->size() < 2 || IsAhead(*folders, 6, mQuestId);
}
bool Types::IsGuideNeeded(const sQuestDataList* story) {
    constexpr int32_t LAST_GUIDED = 175;
    const auto* folders = FirstPart(story);
    return folders && (folders->size() < 2 || IsAhead(*folders, 5, LAST_GUIDED));
}

namespace {
// The first quest that a campaign names gets what it adds.
std::vector<Types::sDropItemData> TakeDrops(std::vector<Types::sQstRewAddList>& added, int32_t mQuestId) {
    std::vector<Types::sDropItemData> drops;
    for (auto& one : added)
        if (one.mQuestId == mQuestId && one.rewardKind >= 1)
            Types::AddDrops(drops, {{one.rewardKind, one.rewardValue, one.imgId}});
    std::erase_if(added, [&](auto& one) { return one.mQuestId == mQuestId; });
    return drops;
}
template <class List>
std::vector<Types::sQstRewAddList> ToAdded(const List& list) {
    std::vector<Types::sQstRewAddList> added;
    for (auto& one : list) added.push_back({one.questType, one.mQuestId, one.kind, one.value, one.imgId});
    return added;
}
}  // namespace

Types::Folders Types::ToFolders(const std::vector<UQstFldList>& list, std::vector<sQstRewAddList>& added,
                                int32_t difficulty, bool pve) {
    Folders folders;
    for (auto& from : list) {
        auto folder = std::make_shared<sUserQuestFolderList>();
#define COPY(Name) folder->Name = from.Name;
        COPY(mFolderId)
        COPY(countTotal)
        COPY(clearCount)
        COPY(compCount)
        COPY(unreadCount)
        COPY(backImgId)
        COPY(spineId)
        COPY(resetFlg)
        COPY(unlockFlg)
        COPY(unlockItemId)
        COPY(unlockItemCount)
        COPY(unlockCount)
        COPY(folderName)
        COPY(releaseCondition)
        COPY(createDt)
#undef COPY
        constexpr int32_t FIRST_FOLDER = 1,
                          WITHOUT_GOALS = 2;  // its first quests have none
        if (folder->mFolderId == FIRST_FOLDER) folder->compCount += std::min(folder->clearCount, WITHOUT_GOALS);
        for (auto& one : from.uQstList) {
            auto quest = std::make_shared<sUserQuestList>(one);
            quest->pveFlg = pve;
            quest->mFolderId = static_cast<int16_t>(folder->mFolderId);
            quest->difficulty = static_cast<int16_t>(difficulty);
            quest->resetFlg = static_cast<int16_t>(folder->resetFlg);
            quest->dropItemData = TakeDrops(added, quest->mQuestId);
            quest->dropGoldBadgeFlg = !quest->dropItemData.empty();
            AddDrops(folder->dropItemData, quest->dropItemData);
            if (quest->battleFlg == 1) ++folder->countTotal;
            folder->userQuestList.push_back(std::move(quest));
        }
#define COPY(Name)            \
    folder->Name = from.Name; \
    for (auto& quest : folder->userQuestList) quest->Name = static_cast<int16_t>(from.Name);
        COPY(costDownFlg)
        COPY(playerExpUpFlg)
        COPY(bondPointUpFlg)
        COPY(fundsUpFlg)
        COPY(rewardCountUpFlg)
        COPY(rewardRateUpFlg)
#undef COPY
        folder->dropGoldBadgeFlg = !folder->dropItemData.empty();
        if (!folder->userQuestList.empty()) folder->endDt = folder->userQuestList[0]->endDt;
        folders.push_back(std::move(folder));
    }
    return folders;
}

std::vector<std::shared_ptr<Types::sUserDifficultyList>> Types::ToDifficulties(const std::vector<UQstDffList>& list,
                                                                               std::vector<sQstRewAddList> added,
                                                                               bool pve) {
    std::vector<std::shared_ptr<sUserDifficultyList>> difficulties;
    for (auto& from : list) {
        auto to = std::make_shared<sUserDifficultyList>();
#define COPY(Name) to->Name = from.Name;
        COPY(difficulty)
        COPY(storyUnread)
        COPY(characterUnread)
        COPY(eventUnread)
        COPY(subUnread)
        COPY(pveUnread)
        COPY(ultimateUnread)
        COPY(originalUnread)
        COPY(goldUnread)
        COPY(storyCount)
        COPY(characterCount)
        COPY(eventCount)
        COPY(subCount)
        COPY(pveCount)
        COPY(ultimateCount)
        COPY(originalCount)
        COPY(goldCount)
#undef COPY
        for (auto& its : from.uQstPrtList) {
            auto part = std::make_shared<sUserQuestPartList>();
            part->mPartId = its.mPartId, part->partName = its.partName, part->imageId = its.imageId;
            part->userQuestFolderList = ToFolders(its.uQstFldList, added, from.difficulty, pve);
            for (auto& folder : part->userQuestFolderList) {
                part->unreadFlg |= folder->unreadCount > 0;
                AddDrops(to->dropItemData, folder->dropItemData);
            }
            to->userQuestPartList.push_back(std::move(part));
        }
        to->dropGoldBadgeFlg = !to->dropItemData.empty();
        difficulties.push_back(std::move(to));
    }
    std::ranges::stable_sort(difficulties, {}, [](auto& one) { return one->difficulty; });
    // These kinds are counted once for all difficulties.
    const auto share = [&](int32_t sUserDifficultyList::*unread, int32_t sUserDifficultyList::*count) {
        std::pair<int32_t, int32_t> last;
        for (auto& one : difficulties)
            if (one.get()->*count > 0) last = {one.get()->*unread, one.get()->*count};
        for (auto& one : difficulties) one.get()->*unread = last.first, one.get()->*count = last.second;
    };
    share(&sUserDifficultyList::characterUnread, &sUserDifficultyList::characterCount);
    share(&sUserDifficultyList::eventUnread, &sUserDifficultyList::eventCount);
    share(&sUserDifficultyList::subUnread, &sUserDifficultyList::subCount);
    return difficulties;
}

template <class Reply>
std::shared_ptr<Types::sQuestDataList> Types::ToQuestData(const Reply& reply, bool pve) {
    auto data = std::make_shared<sQuestDataList>();
    for (auto& one : reply.uQstSctList)
        data->userQuestSectionList.push_back({one.mSectionId, one.imageId, one.sectionName});
    data->qstRewAddList = ToAdded(reply.qstRewAddList);
    data->userDifficultyList = ToDifficulties(reply.uQstDffList, data->qstRewAddList, pve);
    for (auto& one : data->userDifficultyList) AddDrops(data->dropItemData, one->dropItemData);
    data->dropGoldBadgeFlg = !data->dropItemData.empty();
#define COPY(Name) data->Name = reply.Name;
    COPY(storyUnlockFlg)
    COPY(characterUnlockFlg)
    COPY(eventUnlockFlg)
    COPY(subUnlockFlg)
    COPY(ultimateUnlockFlg)
    COPY(originalUnlockFlg)
    COPY(goldUnlockFlg)
    COPY(dayLimitOverwriteFlg)
#undef COPY
    return data;
}
template std::shared_ptr<Types::sQuestDataList> Types::ToQuestData(const NetQuestGetQuestFolderList::DecodeData&, bool);
template std::shared_ptr<Types::sQuestDataList> Types::ToQuestData(const NetQuestClearQuest::DecodeData&, bool);

template <class Reply>
Types::Events Types::ToEvents(const Reply& reply) {
    Events events;
    for (auto& from : reply.eventList) {
        auto event = std::make_shared<sOpEventList>();
#define COPY(Name) event->Name = from.Name;
        COPY(eventType)
        COPY(eventId)
        COPY(eventKind)
        COPY(itemId1)
        COPY(eventImageId1)
        COPY(eventImageId2)
        COPY(eventImageId3)
        COPY(eventImageId4)
        COPY(eventImageId5)
        COPY(eventName)
        COPY(startDt)
        COPY(endDt)
        COPY(eventEndDt)
#undef COPY
        event->categoryImageId = ToTextPadded(from.categoryImageId, 8);
        event->bannerImageId = ToTextPadded(from.bannerImageId, 8);
        event->isClose = event->eventEndDt < GameUpdate::Instance()->Clock()->GetServerClock();
        if (!event->isClose) {
            auto added = ToAdded(reply.qstRewAddList);
            event->userQuestFolderList = ToFolders(from.uQstFldList, added, 0, false);
            std::erase_if(event->userQuestFolderList, [](auto& folder) { return folder->userQuestList.empty(); });
        }
        for (auto& folder : event->userQuestFolderList) {
            AddDrops(event->dropItemData, folder->dropItemData);
            for (auto& quest : folder->userQuestList) event->unreadFlg |= quest->readStatus == 0;
        }
        event->dropGoldBadgeFlg = !event->dropItemData.empty();
        events.push_back(std::move(event));
    }
    std::ranges::stable_partition(events, [](auto& event) { return event->eventKind == eEventKind::ITEM_GET; });
    return events;
}
template Types::Events Types::ToEvents(const NetQuestGetEventList::DecodeData&);
