/*
 * Holds one table that says for each tab how its menu stack is built and which arguments it takes.
 * Find searches the table, Accepts asks the row's own test about the argument, and Make runs the
 * row's maker. A maker gets the scene itself and reads the pending argument from m_NextArgument,
 * which therefore has to be set before Make runs. Some makers also replace that argument, empty
 * the list of previous screens, or set static flags of menu and battle classes, so Make does more
 * than return a stack. Accepts has to come first, because Make uses the row it finds without
 * checking it.
 */
#include "scenes/SceneHomeTabs.h"

#include <algorithm>

#include "battle/GameBattle.h"
#include "features/batting/menu/DiruzorOrizivMenu.h"
#include "features/cards/MenuListStack.h"
#include "features/cropro/MenuCropro.h"
#include "features/deck/MenuDeckEditStack.h"
#include "features/deck/MenuStackCharacterTop.h"
#include "features/deck/MenuStackEquipChange.h"
#include "features/deck/MenuStackEquipStrenghten.h"
#include "features/events/MenuEventStack.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "features/events/dungeon/BattleDungeonMenu.h"
#include "features/events/scoutarena/ScoutArenaResult.h"
#include "features/gacha/MenuGachaStack.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/boss/MenuBossSelect.h"
#include "features/guild/tournament/MenuGuildTournament.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/MenuGvGTopResultStackTypes.h"
#include "features/gvg/lobby/MenuGvGTop.h"
#include "features/gvg/lobby/MenuGvGTopResult.h"
#include "features/gvg/org/MenuGvGOrg.h"
#include "features/home/MenuHome2Types.h"
#include "features/home/MenuHomeStack.h"
#include "features/home/MenuInfoStack.h"
#include "features/legion/LeaderTaskMenu.h"
#include "features/legion/LegionCollectionMenu.h"
#include "features/legion/LegionLeaderSelect.h"
#include "features/legion/LegionMenu.h"
#include "features/legion/LegionPtPayMenu.h"
#include "features/legion/LegionRankingMenu.h"
#include "features/legion/LegionWasshoiMenu.h"
#include "features/missions/MenuMissionStack.h"
#include "features/missions/MenuPanelMission.h"
#include "features/options/MenuConfig2.h"
#include "features/presents/MenuPresent2.h"
#include "features/profile/MenuBaseFriendList.h"
#include "features/pvp/PvPRanking.h"
#include "features/pvp/PvpResult.h"
#include "features/pvp/PvpTopMenu.h"
#include "features/quest/ClearOrgMenu.h"
#include "features/quest/MenuQuestStack.h"
#include "features/quest/PvEResult.h"
#include "features/raid/RaidResultMenu.h"
#include "features/raid/RaidTopMenu.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/shop/MenuShop2.h"
#include "features/skills/soulboard/MenuSoulBoardTop.h"
#include "framework/screen/MenuStackBase.h"
#include "scenes/HomeMenuBase.h"
#include "scenes/MenuBootStack.h"
#include "story/GameTuto.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHome::SceneTab;
using Argument = SceneHome::Argument;
using eEventType = MenuEventStack::eEventType;
using Stack = Ptr<MenuStackBase>;

namespace {
constexpr int32_t RANKING = 0, TOP = 1;  // a ranking's kind and first page

// Has the signature of Row::accepts, so a row can name it directly. An empty argument and one of
// another type both give false.
template <class T>
bool Is(const Argument& argument) {
    return As<T>(argument);
}
// For stacks that need nothing from the scene. The argument stays in m_NextArgument, where the
// screen can still fetch it.
template <class T>
Stack Plain(SceneHome&) {
    return New<T>();
}
// The event type travels through a static of MenuEventStack, so it is written before the stack is
// made. The plain SCENE_EVENT row writes none and opens whichever type was set last, for instance
// by a Transition with an eSceneTranType.
template <eEventType type>
Stack Event(SceneHome&) {
    MenuEventStack::m_EventType = type;
    return New<MenuEventStack>();
}
}  // namespace

// Both members are plain function pointers, so the lambdas in the table cannot capture anything;
// whatever they need comes in through their parameter or from statics.
struct SceneHome::Tabs::Row {
    SceneTab tab;
    Stack (*make)(SceneHome& home) = nullptr;  // none: the tab has no stack, but something else happens there
    bool (*accepts)(const Argument& argument) = nullptr;  // none: any argument, or none
};

// A tab without a row cannot be opened.
const SceneHome::Tabs::Row SceneHome::Tabs::ROWS[] = {
    {Tab::SCENE_DEBUG},
    {Tab::BATTLE_SCENE},
    {Tab::TITLE_SCENE},
    {Tab::SCENE_HOME,
     [](SceneHome& home) -> Stack {
         // Fills in a default but keeps what the caller gave: the VELMOR argument of a link passes
         // through here unchanged.
         if (!home.m_NextArgument)
             home.m_NextArgument = New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::AUTO);
         // Home is the root, so there is nothing to step back to from here.
         home.m_PrevSceneList.clear();
         // SCENE_DISPATCH opens the same stack class and may have left this static flag set, so it
         // is reset here.
         MenuHomeStack::Mission_to_TownFlag = false;
         return New<MenuHomeStack>();
     }},
    {Tab::SCENE_DISPATCH,
     [](SceneHome& home) -> Stack {
         // Unlike SCENE_HOME, this overwrites the caller's argument in each case, since both tabs
         // share one stack class and the town type is what tells them apart.
         home.m_NextArgument = New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::DISPATCH);
         // The tab being left is already in the list by now. Coming from SCENE_MISSION, the flag
         // becomes true and the list stays, so the player can step back to the missions; coming
         // from SCENE_SHOP, the flag is false and the list is emptied.
         Tab from = GetPrevSceneTab();
         MenuHomeStack::Mission_to_TownFlag = from == Tab::SCENE_MISSION || from == Tab::SCENE_PANEL_MISSION;
         if (!MenuHomeStack::Mission_to_TownFlag) home.m_PrevSceneList.clear();
         return New<MenuHomeStack>();
     }},
    {Tab::SCENE_QUEST, Plain<MenuQuestStack>},
    {Tab::SCENE_HIGHLEVEL_QUEST, Plain<MenuQuestStack>},
    {Tab::SCENE_DECK_EDIT,
     [](SceneHome& home) -> Stack {
         // With no argument, or one of another type, the stack gets a fresh Use with its defaults.
         Ptr<MenuDeckEditStack::Use> use = As<MenuDeckEditStack::Use>(home.m_NextArgument);
         return New<MenuDeckEditStack>(use ? use : New<MenuDeckEditStack::Use>());
     }},
    {Tab::SCENE_GUILD, [](SceneHome&) -> Stack { return New<MenuGuildStack>(MenuGuildTypes::eGuildKind::OURS_GUILD); }},
    {Tab::SCENE_GACHA,
     [](SceneHome& home) -> Stack {
         // Callers may give either of two types. This one names just a kind of gacha, so it is
         // turned into the sPrevArgData that the stack takes; m_NextArgument itself keeps the
         // original object.
         if (auto* kind = As<MenuGacha2Types::sGachaTransitionArgument>(home.m_NextArgument)) {
             auto argument = New<MenuGacha2Types::sPrevArgData>();
             argument->gachaType = kind->gachaType;
             return New<MenuGachaStack>(argument);
         }
         // Without a matching argument the stack is handed a null pointer, which is also what a
         // GACHA_ONLY link without a chosen gacha leads to.
         return New<MenuGachaStack>(As<MenuGacha2Types::sPrevArgData>(home.m_NextArgument));
     }},
    {Tab::SCENE_SHOP, Plain<MenuShopStack>},
    {Tab::SCENE_FRIEND, Plain<MenuStackFirendList>},
    {Tab::SCENE_UNIT_EDIT, Plain<MenuStackSoulBoardTop>},
    {Tab::SCENE_ALL_LIST, Plain<MenuListStack>},
    {Tab::SCENE_PRESENT, Present<1>},
    {Tab::SCENE_PRESENT_GUILD, Present<2>},
    {Tab::SCENE_MISSION, Plain<MenuMissionStack>},
    {Tab::SCENE_PANEL_MISSION, Plain<MenuPanelMissionStack>},
    {Tab::SCENE_CONFIG, Plain<MenuConfigStack>},
    {Tab::SCENE_EVENT, Plain<MenuEventStack>},
    {Tab::SCENE_CIRCLING_EVENT, Event<eEventType::CIRCLING>},
    {Tab::SCENE_TOWER_TOP, Event<eEventType::TOWER>},
    {Tab::SCENE_SCOUT_ARENA_TOP, Event<eEventType::SCOUTARENA>},
    {Tab::SCENE_INFO,
     [](SceneHome& home) -> Stack {  // opens above the current screen
         // The header is a separate object that may not exist yet, hence the test.
         if (auto* header = HomeResource::Instance()) header->ChangeLayout(false);
         // Set here so that an ordinary Transition to this tab also leaves the current screen in
         // place, without the caller having to use TransitionNotRelease.
         home.m_NoReleaseFlag = true;
         return New<MenuInfoStack>();
     }},
    {Tab::SCENE_GUILD_SALON, Plain<MenuSalonStack>},
    {Tab::SCENE_GVG_TOP, Plain<MenuGvGTopStack>},
    {Tab::SCENE_GVG_ORG,
     [](SceneHome&) -> Stack {
         // The exchange reads the flag and clears it in one step, so a finished battle is reported
         // once. With the flag set and no retreat the first opening gets true and the next one
         // false. After a retreat the flag is cleared too, but the result is false.
         bool aiBattleResult = std::exchange(GameBattle::m_GvGAIBattle, false) && !GameBattle::m_GvGAIBattleRetire;
         return New<MenuGvGOrgStack>(MenuGvGOrgStack::eMode::GVG, aiBattleResult);
     }},
    {Tab::SCENE_GVG_BTL, Plain<MenuGvGBtlStack>,
     [](const Argument&) { return GvGBtlStateContext::Instance() != nullptr; }},  // there is a war to join
    {Tab::SCENE_GVG_RESULT,
     [](SceneHome& home) -> Stack {
         // During the tutorial the row accepts a request without a TransitionArg, so the pointer
         // passed on here can be null.
         return New<MenuGvGTopResultStack>(As<MenuGvGTopResultStackTypes::TransitionArg>(home.m_NextArgument));
     },
     [](const Argument& argument) {  // the tutorial shows a result of its own
         return Is<MenuGvGTopResultStackTypes::TransitionArg>(argument) || GameTuto::Instance()->ChkPlay();
     }},
    {Tab::SCENE_RAID, Plain<RaidTopMenuStack>},
    {Tab::SCENE_RAID_ORG, [](SceneHome&) -> Stack { return New<MenuGvGOrgStack>(MenuGvGOrgStack::eMode::RAID, false); }},
    {Tab::SCENE_RAID_RESULT, Plain<RaidResultMenuStack>},
    {Tab::SCENE_NOTE, Plain<MenuNoteStack>},
    {Tab::SCENE_POP_VOTE, Plain<MenuVoteStack>},
    {Tab::SCENE_CHARACTER_TOP, Plain<MenuStackCharacterTop>},
    {Tab::SCENE_SCRATCH_GAME, Plain<MenuStackEventScratchGame>},
    {Tab::SCENE_RANKING, Plain<MenuStackRanking>},
    {Tab::SCENE_EQUIP_LIST, Plain<MenuStackRanking>},
    {Tab::SCENE_BOSS_SELECT, Plain<MenuStackBossSelect>},
    {Tab::SCENE_EQUIP_CHANGE, Plain<MenuStackEquipChange>},
    {Tab::SCENE_EQUIP_STRENGHTEN, Plain<MenuStackEquipStrenghten>},
    {Tab::SCENE_PVE_RESULT, Plain<MenuPvEResultStack>},
    {Tab::SCENE_PVE_EVENT, Plain<MenuPvEEventStack>},
    {Tab::SCENE_BATTING_CAGE, Plain<DiruzorOrizivMenuStack>},
    {Tab::SCENE_GUILD_TORNAMENT, Plain<MenuGuildTornamentStack>},
    {Tab::SCENE_BATTLE_DUNGEON, Plain<BattleDungeonStack>},
    {Tab::SCENE_LEGION_TOP, Plain<LegionMenuStack>},
    {Tab::SCENE_LEGION_RANKING, [](SceneHome&) -> Stack { return New<LegionRankingMenuStack>(RANKING, TOP); }},
    {Tab::SCENE_LEGION_AUDIENCE,
     [](SceneHome& home) -> Stack {
         // The type of the argument picks the constructor. The test below lets nothing else
         // through, so the last line is reached just when there was no argument.
         if (auto* reward = As<LegionWasshoiMenuTypes::WasshoiRewardData>(home.m_NextArgument))
             return New<LegionPtPayMenuStack>(reward);
         if (auto* talk = As<LegionWasshoiMenuTypes::sWasshoiTransitionArgument>(home.m_NextArgument))
             return New<LegionPtPayMenuStack>(talk->legionTalkKind);
         return New<LegionPtPayMenuStack>();
     },
     [](const Argument& argument) {
         // An argument of a foreign type is refused here; otherwise it would fall through the
         // maker above and open the screen as if none had been given.
         return !argument || Is<LegionWasshoiMenuTypes::WasshoiRewardData>(argument) ||
                Is<LegionWasshoiMenuTypes::sWasshoiTransitionArgument>(argument);
     }},
    {Tab::SCENE_LEGION_TASK, Plain<LeaderTaskMenuStack>},
    {Tab::SCENE_LEGION_COLLECTION, Plain<LegionCollectionMenuStack>},
    {Tab::SCENE_LEGION_WASSHOI, Plain<LegionWasshoiMenuStack>},
    {Tab::SCENE_CLEAR_ORG,
     [](SceneHome& home) -> Stack {
         // The scene keeps the last matching data. A return to this tab without an argument, or
         // with one of another type, shows the same data again instead of losing it.
         if (Is<ClearOrgMenuStackTypes::PrevData>(home.m_NextArgument)) home.m_ClearOrgData = home.m_NextArgument;
         return New<ClearOrgMenuStack>(As<ClearOrgMenuStackTypes::PrevData>(home.m_ClearOrgData));
     }},
    {Tab::SCENE_LEGION_SELECT,
     [](SceneHome& home) -> Stack {
         // The kind is remembered across visits and starts at 0. If one visit asks for kind 2 and
         // the next brings no argument, the second opens with 2 as well.
         if (auto* select = As<LegionMgrTypes::sLegionSelectArgument>(home.m_NextArgument))
             home.m_PrevLegionSelectType = select->legionSelectKind;
         return New<LegionLeaderSelectMenuStack>(false, home.m_PrevLegionSelectType);
     },
     [](const Argument& argument) { return !argument || Is<LegionMgrTypes::sLegionSelectArgument>(argument); }},
    {Tab::SCENE_PVP_TOP, Plain<PvpTopMenuStack>},
    {Tab::SCENE_PVP_RANKING, [](SceneHome&) -> Stack { return New<PvPRankingMenuStack>(RANKING, TOP); }},
    {Tab::SCENE_PVP_RESULT, Plain<PvpResultStack>},
    {Tab::SCENE_SUPPORT_SELECTION, Plain<MenuSupportSelectionStack>, Is<SupportSceneTransitionArguments>},
    {Tab::SCENE_CROPRO_TOP, Plain<MenuCroproStack>},
    {Tab::SCENE_SCOUT_ARENA_RESULT, Plain<ScoutArenaResultStack>},
};

// Both boxes share one filter, whatever the caller gave.
template <int32_t boxKind>
Stack SceneHome::Tabs::Present(SceneHome& home) {
    // Made on first use and then owned by the scene, so the player's filter settings outlive the
    // present screens.
    if (!home.m_PresentFilterData) home.m_PresentFilterData = New<PresentSortLayoutFormTypes::FilterData>();
    // The wrapper is new on each visit, but the FilterData inside is the same object, so a change
    // made in one box is seen in the other.
    home.m_NextArgument = New<MenuPresent2Types::sPresentFilterTransitionArgument>(
        As<PresentSortLayoutFormTypes::FilterData>(home.m_PresentFilterData));
    return New<MenuPresentStack>(boxKind);
}

// A search by value and not an index into the table, so an integer cast to SceneTab from outside
// the enum, such as -1 or 500, just yields null. The first matching row wins; the order of the
// rows has no other meaning.
const SceneHome::Tabs::Row* SceneHome::Tabs::Find(SceneTab tab) {
    auto* row = std::ranges::find(ROWS, tab, &Row::tab);
    return row == std::end(ROWS) ? nullptr : row;
}

// A tab without a row gives false, a row without a test gives true. A missing maker does not count
// as a refusal: SCENE_DEBUG is accepted. Some tests look at the war or the tutorial as well as the
// argument, so the answer for the same request can change over time.
bool SceneHome::Tabs::Accepts(SceneTab tab, const Argument& argument) {
    auto* row = Find(tab);
    return row && (!row->accepts || row->accepts(argument));
}

// Call it only for a tab that Accepts has let through. Null is a regular result for SCENE_DEBUG,
// BATTLE_SCENE and TITLE_SCENE, so the caller has to expect it.
Stack SceneHome::Tabs::Make(SceneHome& home, SceneTab tab) {
    auto* row = Find(tab);
    return row->make ? row->make(home) : nullptr;
}
