#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "net/commands/Quest.h"

// What an event's screens know of their event: the server's record, with its quests as the quest map keeps them.
struct EventQuestOp {
    struct sUserQuestOpList : UserQuestOpList {
        explicit sUserQuestOpList(const UserQuestOpList& event) : UserQuestOpList(event) {}
        MenuQuest2Types::Folders userQuestFolderList;
        std::vector<ScratchGradeList> scratchGGradeList;  // of the golden cards; scratchGradeList has the silver ones
    };
    struct sEventOpList {
        std::vector<std::shared_ptr<sUserQuestOpList>> userQuestOpList;
        std::vector<MenuQuest2Types::sReserveUnitList> reserveUnitList;
        std::vector<BannerList> bannerList;
        std::vector<NetQuestGetQuestOpList::QuestFolderDateList> questFolderDateList;  // by date, then by folder

        // The first quest for which it is true, or none.
        std::shared_ptr<MenuQuest2Types::sUserQuestList> Find(
            const std::function<bool(const MenuQuest2Types::sUserQuestList&)>& is) const;
    };
    // Carries an event from one of its screens to the next.
    struct sEventQuestTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sEventQuestTransitionArgument(std::shared_ptr<sUserQuestOpList> event)
            : userQuestOp(std::move(event)) {}
        std::shared_ptr<sUserQuestOpList> userQuestOp;
    };

    // Takes the events of that type (MenuEventStack::eEventType) only.
    static sEventOpList Convert(const NetQuestGetQuestOpList::DecodeData& reply, int32_t eventType);
};
