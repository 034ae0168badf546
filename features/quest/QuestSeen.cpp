#include "features/quest/QuestSeen.h"

#include <algorithm>

using Types = MenuQuest2Types;

namespace {
bool TakeUnread(const Types::Folders& folders, int64_t userQuestId) {
    for (auto& folder : folders)
        for (auto& quest : folder->userQuestList) {
            if (quest->userQuestId != userQuestId) continue;
            quest->readStatus = 1;
            folder->unreadCount = std::max(folder->unreadCount - 1, 0);
            return true;
        }
    return false;
}
bool HasUnread(const Types::Folders& folders) {
    return std::ranges::any_of(folders, [](auto& folder) { return folder->unreadCount > 0 && folder->unlockFlg == 1; });
}
}  // namespace

void QuestSeen::Set(Types::sQuestDataList* data, Types::eTabKind tab, int64_t userQuestId) {
    using Tab = Types::eTabKind;
    using Difficulty = Types::sUserDifficultyList;
    static constexpr std::pair<int32_t, int32_t Difficulty::*> COUNTS[] = {
        {Tab::STORY, &Difficulty::storyUnread},        {Tab::CHARA, &Difficulty::characterUnread},
        {Tab::EVENT, &Difficulty::eventUnread},        {Tab::SUB, &Difficulty::subUnread},
        {Tab::GOLD, &Difficulty::goldUnread},          {Tab::VASK, &Difficulty::originalUnread},
        {Tab::HIGH_LEVEL, &Difficulty::ultimateUnread}};
    if (!data) return;
    for (auto& difficulty : data->userDifficultyList)
        for (auto& part : difficulty->userQuestPartList) {
            if (!TakeUnread(part->userQuestFolderList, userQuestId)) continue;
            part->unreadFlg = part->unreadFlg && HasUnread(part->userQuestFolderList);
            for (auto [kind, count] : COUNTS)
                if (kind == tab) {
                    const int32_t left = std::max(*difficulty.*count - 1, 0);
                    for (auto& each : data->userDifficultyList) *each.*count = left;  // they count together
                }
            return;
        }
}
void QuestSeen::Set(const Types::Events& events, int64_t userQuestId) {
    for (auto& event : events)
        if (TakeUnread(event->userQuestFolderList, userQuestId))
            event->unreadFlg = event->unreadFlg && HasUnread(event->userQuestFolderList);
}
