#include "features/quest/MenuQuestStack.h"

#include "data/player/GameUser.h"
#include "features/quest/MenuQuest2.h"
#include "net/LegionComBase.h"
#include "net/commands/Quest.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeUtil.h"

using Tab = MenuQuest2Types::eTabKind;

void MenuQuestStack::ComInsert() {
    // The tabs that have quests of their own, and the kinds by which the server knows them.
    constexpr int16_t PVE = 7;
    constexpr std::pair<int32_t, int16_t> KINDS[] = {{Tab::STORY, 1}, {Tab::CHARA, 2},  {Tab::EVENT, 3},
                                                     {Tab::SUB, 4},   {Tab::NONE, PVE}, {Tab::HIGH_LEVEL, 8},
                                                     {Tab::VASK, 9},  {Tab::GOLD, 10}};
    m_QuestDataList.assign(TAB_KIND_NUM, nullptr);
    for (auto [tab, kind] : KINDS) {
        const auto helpers = static_cast<int16_t>(kind == 1);
        auto com = New<CommandCom<NetQuestGetQuestFolderList>>(NetQuestGetQuestFolderList::Keys{kind, 0, helpers});
        com->onSucceeded = [this, tab, helpers](NetQuestGetQuestFolderList::DecodeData& reply) {
            (tab == Tab::NONE ? m_PvEData : m_QuestDataList[static_cast<size_t>(tab)]) =
                ToQuestData(reply, tab == Tab::NONE);
            if (helpers) m_ReserveUnitList = reply.rsvUnitList;
        };
        ComAdd(com);
    }
    auto com = New<CommandCom<NetQuestGetEventList>>();
    com->onSucceeded = [this](NetQuestGetEventList::DecodeData& reply) { m_EventList = ToEvents(reply); };
    ComAdd(com);
}

void MenuQuestStack::MenuInsert() {
    if (HomeUtil::IsErrorPage()) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::QUEST_TOP);
    auto menu = MenuCreate<MenuQuest2>();
    menu->SetPvEData(m_PvEData);
    menu->m_QuestDataList = std::move(m_QuestDataList);
    menu->m_EventList = std::move(m_EventList);
    menu->m_ReserveUnitList = std::move(m_ReserveUnitList);
    menu->JoinPvEData();
    auto* argument = As<QuestArgumentInfo>(SceneHome::NowSceneArgment());
    if (!argument) return;
    menu->m_StartTab = argument->m_TabType > Tab::HIGH_LEVEL ? eTabKind(Tab::STORY) : eTabKind(argument->m_TabType);
    menu->m_StartPart = argument->m_PartId;
    menu->m_BattleReturn = argument->m_BattleReturn;
}
