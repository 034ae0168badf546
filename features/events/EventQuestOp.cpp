#include "features/events/EventQuestOp.h"

#include <algorithm>

#include "features/events/MenuEventStack.h"

using Quest = MenuQuest2Types::sUserQuestList;

namespace {
constexpr int32_t SILVER = 1, GOLD = 2;

// The last quest of a folder is its easiest, unless the names say how hard they are.
void SetDifficulties(std::vector<std::shared_ptr<Quest>>& quests, bool byName) {
    static constexpr const char* LEVELS[] = {"初級", "中級", "上級"};
    auto left = static_cast<int16_t>(quests.size());
    for (auto& quest : quests) {
        quest->difficulty = left--;
        auto level = std::ranges::find_if(
            LEVELS, [&](const char* name) { return quest->questName.find(name) != std::string::npos; });
        if (byName && level != std::end(LEVELS))
            quest->difficulty = static_cast<int16_t>(level - std::begin(LEVELS) + 1);
    }
}
}  // namespace

EventQuestOp::sEventOpList EventQuestOp::Convert(const NetQuestGetQuestOpList::DecodeData& reply, int32_t eventType) {
    using Stack = MenuEventStack;
    const int32_t wanted = Stack::ToNetEventKind(eventType, Stack::eNetEventKind::SCRATCH);
    const bool byName = wanted == Stack::ToNetEventKind(eventType, Stack::eNetEventKind::LEVEL_UP);
    sEventOpList list;
    for (auto& from : reply.userQuestOpList) {
        if (from.eventKind != wanted) continue;
        auto event = std::make_shared<sUserQuestOpList>(from);
        std::vector<MenuQuest2Types::sQstRewAddList> added;
        event->userQuestFolderList = MenuQuest2Types::ToFolders(from.uQstFldList, added, 0, false);
        for (size_t i = 0; i < event->userQuestFolderList.size(); ++i) {
            auto& folder = *event->userQuestFolderList[i];
            // The server counts an event's quests whole.
            folder.countTotal = from.uQstFldList[i].countTotal, folder.compCount = from.uQstFldList[i].compCount;
            SetDifficulties(folder.userQuestList, byName);
            for (auto& quest : folder.userQuestList)
                if (quest->userQuestId == 0) quest->unlockFlg = 0;
        }
        std::ranges::copy_if(from.scratchGradeList, std::back_inserter(event->scratchGGradeList),
                             [](auto& grade) { return grade.ticketKind == GOLD; });
        std::erase_if(event->scratchGradeList, [](auto& grade) { return grade.ticketKind != SILVER; });
        list.userQuestOpList.push_back(std::move(event));
    }
    list.reserveUnitList = {reply.rsvUnitList.begin(), reply.rsvUnitList.end()};
    list.bannerList = reply.bannerList;
    list.questFolderDateList = reply.questFolderDateList;
    std::ranges::sort(list.questFolderDateList, {}, [](auto& date) { return std::pair{date.startDt, date.folderId}; });
    return list;
}

std::shared_ptr<Quest> EventQuestOp::sEventOpList::Find(const std::function<bool(const Quest&)>& is) const {
    for (auto& event : userQuestOpList)
        for (auto& folder : event->userQuestFolderList)
            for (auto& quest : folder->userQuestList)
                if (is(*quest)) return quest;
    return nullptr;
}
