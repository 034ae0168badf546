#include "features/quest/MenuQuestStack.h"

#include "battle/GameBattle.h"
#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestComs.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeUtil.h"

using Tab = MenuQuest2Types::eTabKind;

// What the board and the first view need. The other lists come while the map is shown.
void MenuQuestStack::ComInsert() {
    m_QuestDataList.assign(TAB_KIND_NUM, nullptr);
    auto* argument = As<QuestArgumentInfo>(SceneHome::NowSceneArgment());
    const bool guide = GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG005);
    m_Tab = !argument ? guide ? Tab::SUB : Tab::STORY : argument->m_TabType > Tab::HIGH_LEVEL ? int32_t(Tab::STORY)
                                                                                               : int32_t(argument->m_TabType);
    Fetch(Tab::VASK);
    Fetch(Tab::GOLD);
    ComCreate<QuestGetEventListCom>()->onSucceeded = [this](auto& reply) { m_EventList = ToEvents(reply); };
    if (m_Tab != Tab::VASK && m_Tab != Tab::GOLD) Fetch(m_Tab == Tab::LIMIT_EVENT ? int32_t(Tab::NONE) : m_Tab);
    if (m_Tab == Tab::SUB) Fetch(Tab::NONE);
}

// Whatever the map opens on brings the helpers.
void MenuQuestStack::Fetch(int32_t tab) {
    auto com = ComCreate<QuestGetFolderCom>();
    com->SetData(QuestTypeOf(tab), 0, tab == m_Tab || (tab != Tab::VASK && tab != Tab::GOLD));
    com->SetFunc([this, tab](const NetQuestGetQuestFolderList::DecodeData& reply) {
        auto& data = tab == Tab::NONE ? m_PvEData : m_QuestDataList[static_cast<size_t>(tab)];
        data = ToQuestData(reply, tab == Tab::NONE);
        if (m_ReserveUnitList.empty()) m_ReserveUnitList = reply.rsvUnitList;
        // Nothing there: the map opens on the story.
        if (tab == m_Tab && data->userDifficultyList.empty() && tab != Tab::STORY) Fetch(Tab::STORY);
    });
}

void MenuQuestStack::MenuInsert() {
    if (HomeUtil::IsErrorPage()) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(m_Tab == Tab::HIGH_LEVEL ? HomeResource::eModeType::HIGH_LEVEL
                                                                         : HomeResource::eModeType::QUEST_TOP);
    auto menu = MenuCreate<MenuQuest2>();
    menu->SetPvEData(m_PvEData);
    menu->m_QuestDataList = std::move(m_QuestDataList);
    menu->m_EventList = std::move(m_EventList);
    menu->m_ReserveUnitList = std::move(m_ReserveUnitList);
    auto* argument = As<QuestArgumentInfo>(SceneHome::NowSceneArgment());
    if (!argument) return;
    menu->m_StartTab = static_cast<eTabKind>(m_Tab);
    menu->m_StartPart = argument->m_PartId;
    menu->m_StartEvent = argument->m_OpenUserQuestId;
    menu->m_BattleReturn = std::exchange(argument->m_BattleReturn, false);
    // Back from a screen to which a quest's window led: it opens again.
    if (const int64_t quest = std::exchange(argument->m_ReturnUserQuestId, -1); quest >= 0) {
        GameBattle::m_RetryUserQuestId = quest;
        menu->m_BattleReturn = true;
        menu->m_StartEvent = -1;
    }
}
