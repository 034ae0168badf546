/*
 * Turns a link, given as an eSceneTranType, into a switch of tabs. Four types are handled by hand
 * in Transition; the others are looked up in ROWS, which gives the tab, and MakeArgument builds
 * the argument that tells links to the same tab apart. Event type and quest difficulty do not
 * travel in the argument but through statics, which are written before the tab overload of
 * Transition is called and keep their new value even if that call refuses. HasWay answers from the
 * same table whether a type leads anywhere.
 */
#include <algorithm>

#include "data/player/GameOption.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/dispatch/DispatchStack.h"
#include "features/events/MenuEventStack.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/home/MenuHome2Types.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "ui/OfferWall.h"

using Tab = SceneHome::SceneTab;
using Type = SceneHome::eSceneTranType;

namespace {
using Shop = ShopLayoutFormTypes::eShopKind;
using Quest = MenuQuest2Types::eTabKind;
using Gacha = MenuGacha2Types::eGachaType;
using Event = MenuEventStack::eEventType;
using Ranking = MenuStackRankingTypes::eRankingType;

// What becomes of the caller's argument. GACHA takes his gacha over, GACHA_ONLY opens no lineup without one.
enum eKind { GIVEN, SHOP, QUEST, GACHA, GACHA_ONLY, EVENT, RANKING };
// The meaning of value depends on kind: it is the number of a Shop, Quest, Gacha, Event or Ranking
// entry, and GIVEN does not read it. part is used by QUEST alone. A null difficulty leaves the
// player's setting as it is.
struct Row {
    Type type;
    Tab tab;
    eKind kind = GIVEN;
    int32_t value = 0, part = 0;
    int16_t* difficulty = nullptr;
    int16_t level = 0;
};
// Several types may lead to the same place: SCENE_SHOP_ITEM and SCENE_SHOP_SALE both open
// Shop::SALE. Each type should stand here once, because the lookup stops at the first match.
constexpr Row ROWS[] = {
    {Type::SCENE_SHOP_PAYMENT, Tab::SCENE_SHOP, SHOP, Shop::CHARGE_STONE},
    {Type::SCENE_SHOP_ITEM, Tab::SCENE_SHOP, SHOP, Shop::SALE},
    {Type::SCENE_SHOP_GUILD, Tab::SCENE_SHOP, SHOP, Shop::GUILD},
    {Type::SCENE_SHOP_LIMIT, Tab::SCENE_SHOP, SHOP, Shop::LIMIT},
    {Type::SCENE_SHOP_SALE, Tab::SCENE_SHOP, SHOP, Shop::SALE},
    {Type::SCENE_SHOP_EVENT01, Tab::SCENE_SHOP, SHOP, Shop::EVENT_01},
    {Type::SCENE_SHOP_EVENT02, Tab::SCENE_SHOP, SHOP, Shop::EVENT_02},
    {Type::SCENE_SHOP_EVENT03, Tab::SCENE_SHOP, SHOP, Shop::EVENT_03},
    {Type::SCENE_SHOP_EVENT04, Tab::SCENE_SHOP, SHOP, Shop::EVENT_04},
    {Type::SCENE_SHOP_EVENT05, Tab::SCENE_SHOP, SHOP, Shop::EVENT_05},
    {Type::SCENE_SHOP_EVENT06, Tab::SCENE_SHOP, SHOP, Shop::EVENT_06},
    {Type::SCENE_SHOP_EVENT07, Tab::SCENE_SHOP, SHOP, Shop::EVENT_07},
    {Type::SCENE_SHOP_SPARE01, Tab::SCENE_SHOP, SHOP, Shop::SPARE_01},
    {Type::SCENE_QUEST_STORY, Tab::SCENE_QUEST, QUEST, Quest::STORY},
    {Type::SCENE_QUEST_CHARA, Tab::SCENE_QUEST, QUEST, Quest::CHARA},
    {Type::SCENE_QUEST_EVENT, Tab::SCENE_QUEST, QUEST, Quest::EVENT},
    {Type::SCENE_QUEST_SUB, Tab::SCENE_QUEST, QUEST, Quest::SUB},
    {Type::SCENE_QUEST_PVE, Tab::SCENE_QUEST, QUEST, Quest::SUB, 27},
    {Type::SCENE_ULTIMATE_QUEST, Tab::SCENE_QUEST, QUEST, Quest::HIGH_LEVEL},
    {Type::SCENE_SUPER_ULTIMATE_QUEST, Tab::SCENE_QUEST, QUEST, Quest::HIGH_LEVEL, 40},
    {Type::SCENE_VASK_QUEST, Tab::SCENE_QUEST, QUEST, Quest::VASK},
    {Type::SCENE_NORMAL_QUEST, Tab::SCENE_QUEST, QUEST, Quest::STORY, 0, &GameOption::m_QuestDifficulty, 0},
    {Type::SCENE_HARD_QUEST, Tab::SCENE_QUEST, QUEST, Quest::STORY, 0, &GameOption::m_QuestDifficulty, 1},
    {Type::SCENE_TORVIN_NORMAL, Tab::SCENE_QUEST, QUEST, Quest::VASK, 0, &GameOption::m_QuestOriginalDifficulty, 0},
    {Type::SCENE_TORVIN_HARD, Tab::SCENE_QUEST, QUEST, Quest::VASK, 0, &GameOption::m_QuestOriginalDifficulty, 1},
    {Type::SCENE_GOLD_QUEST_NORMAL, Tab::SCENE_QUEST, QUEST, Quest::GOLD, 0, &GameOption::m_GoldQuestDifficulty, 0},
    {Type::SCENE_GOLD_QUEST_HARD, Tab::SCENE_QUEST, QUEST, Quest::GOLD, 0, &GameOption::m_GoldQuestDifficulty, 1},
    {Type::SCENE_EVENT_QUEST, Tab::SCENE_QUEST},
    {Type::SCENE_GACHA_RARE, Tab::SCENE_GACHA, GACHA, Gacha::RARE},
    {Type::SCENE_GACHA_TOKU, Tab::SCENE_GACHA, GACHA, Gacha::TOKU},
    {Type::SCENE_GACHA_ITEM, Tab::SCENE_GACHA, GACHA, Gacha::TICKET},
    {Type::SCENE_GACHA_BOX, Tab::SCENE_GACHA, GACHA, Gacha::BOX},
    {Type::SCENE_GACHA_UNREGISTED_VEZ, Tab::SCENE_GACHA, GACHA, Gacha::UNREGISTED},
    {Type::SCENE_GACHA_STEPUP, Tab::SCENE_GACHA, GACHA_ONLY, Gacha::STEP_UP},
    {Type::SCENE_GACHA_TIME, Tab::SCENE_GACHA, GACHA_ONLY, Gacha::TIME_LIMIT},
    {Type::SCENE_GACHA_GUILD, Tab::SCENE_GACHA, GACHA_ONLY, Gacha::GUILD},
    {Type::SCENE_GACHA_LIMIT, Tab::SCENE_GACHA, GACHA_ONLY, Gacha::LIMIT},
    {Type::SCENE_LVUP_EVENT, Tab::SCENE_EVENT, EVENT, Event::LEVEL_UP},
    {Type::SCENE_ITEM_EVENT, Tab::SCENE_EVENT, EVENT, Event::ITEM_COLLECT},
    {Type::SCENE_SCRATCH, Tab::SCENE_EVENT, EVENT, Event::SCRATCH},
    {Type::SCENE_EVENT_GVG, Tab::SCENE_EVENT, EVENT, Event::GVG_CAMPAIGN},
    {Type::SCENE_CICLE_EVENT, Tab::SCENE_EVENT, EVENT, Event::CIRCLING},
    {Type::SCENE_TOWER, Tab::SCENE_EVENT, EVENT, Event::TOWER},
    {Type::SCENE_SCOUT_ARENA_TOP, Tab::SCENE_EVENT, EVENT, Event::SCOUTARENA},
    {Type::SCENE_ACHIEVEMENT, Tab::SCENE_MISSION},
    {Type::SCENE_GUILD, Tab::SCENE_GUILD},
    {Type::SCENE_DISPATCH, Tab::SCENE_DISPATCH},
    {Type::SCENE_GVG, Tab::SCENE_GVG_TOP},
    {Type::SCENE_RAID, Tab::SCENE_RAID},
    {Type::SCENE_VOTE, Tab::SCENE_POP_VOTE},
    {Type::SCENE_SALON, Tab::SCENE_GUILD_SALON},
    {Type::SCENE_BATTING_CAGE, Tab::SCENE_BATTING_CAGE},
    {Type::SCENE_BATTLE_DUNGEON, Tab::SCENE_BATTLE_DUNGEON},
    {Type::SCENE_GVG_RANKING, Tab::SCENE_RANKING, RANKING, Ranking::GVG},
    {Type::SCENE_GVG_RANKING_UITY, Tab::SCENE_RANKING, RANKING, Ranking::GVG_WAR},
    {Type::SCENE_GVG_TOURNAMENT, Tab::SCENE_GUILD_TORNAMENT},
    {Type::SCENE_LEGION_TOP, Tab::SCENE_LEGION_TOP},
    {Type::SCENE_PVP_TOP, Tab::SCENE_PVP_TOP},
    {Type::SCENE_PVP_RANKING, Tab::SCENE_PVP_RANKING},
    {Type::SCENE_PVP_RESULT, Tab::SCENE_PVP_RESULT},
    {Type::SCENE_SUPPORT_SELECTION, Tab::SCENE_SUPPORT_SELECTION},
    {Type::SCENE_CROPRO, Tab::SCENE_CROPRO_TOP},
    {Type::SCENE_SCOUT_ARENA_RESULT, Tab::SCENE_SCOUT_ARENA_RESULT},
    {Type::SCENE_PANEL_MISSION, Tab::SCENE_PANEL_MISSION},
};

// SHOP, QUEST and RANKING ignore what the caller gave and build their own argument. GIVEN and
// EVENT fall to the default and pass it on, EVENT because its choice goes through
// MenuEventStack::m_EventType.
SceneHome::Argument MakeArgument(const Row& row, SceneHome::Argument given) {
    switch (row.kind) {
        case SHOP:
            return New<MenuShop2Types::sShopTransitionArgument>(static_cast<Shop>(row.value));
        case QUEST:
            // Only the tab kind and the part differ between quest links.
            // SCENE_SUPER_ULTIMATE_QUEST gives HIGH_LEVEL with part 40, SCENE_ULTIMATE_QUEST the
            // same kind with part 0.
            return New<MenuQuest2Types::QuestArgumentInfo>(row.value, "", -1, row.part, false);
        case GACHA:
        case GACHA_ONLY: {
            // Null when the caller gave nothing or an argument of another type.
            auto* chosen = As<MenuGacha2Types::sTransitionGachaId>(given);
            // The gacha tab still opens, but with an empty argument: a kind without a chosen gacha
            // would not say which one to show.
            if (!chosen && row.kind == GACHA_ONLY) return {};
            auto argument = New<MenuGacha2Types::sPrevArgData>();
            argument->gachaType = static_cast<Gacha>(row.value);
            // Without a choice gachaId keeps its default and just the kind is set.
            if (chosen) argument->gachaId = chosen->transId;
            return argument;
        }
        case RANKING:
            return New<MenuStackRankingTypes::sRankingTransitionArgument>(static_cast<Ranking>(row.value));
        default:
            return given;
    }
}
}  // namespace

// The types named here are the ones that Transition handles in its switch before it looks at ROWS.
// Both lists have to change together, or a link that works is reported as leading nowhere. NOAR
// counts as a way although it opens no tab.
bool SceneHome::HasWay(eSceneTranType type) {
    return type == Type::SCENE_UNIT_STRANG || type == Type::SCENE_ALL_EQUIP || type == Type::SCENE_VELMOR ||
           type == Type::NOAR || std::ranges::count(ROWS, type, &Row::type);
}

void SceneHome::Transition(eSceneTranType type, Argument argument, bool is_prev_transition) {
    // Without a scene nothing happens at all: the statics below are not touched and the offer wall
    // is not opened.
    if (!m_Instance) return;
    using List = MenuListStack::sListArgument;
    switch (type) {
        case Type::SCENE_UNIT_STRANG:
            // This case and the two after it build their own argument and drop the caller's.
            return Transition(Tab::SCENE_ALL_LIST, New<List>(MenuDeckEdit2::ToStrengthen()), is_prev_transition);
        case Type::SCENE_ALL_EQUIP:
            // Passes false whatever the caller asked, so that the current tab is recorded as the
            // one to step back to. With true the list could be left without a way out.
            return Transition(Tab::SCENE_ALL_LIST, New<List>(CardList{.page = CardList::eBtnTab::EQUIP_LIST}), false);
        case Type::SCENE_VELMOR:
            DispatchStack::Forget();
            // The maker of SCENE_HOME fills in a default only when the argument is empty, so this
            // town type reaches the screen.
            return Transition(Tab::SCENE_HOME,
                              New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::VELMOR),
                              is_prev_transition);
        case Type::NOAR:
            // No switch of tabs begins here, so IsTransition stays as it was.
            return OfferWall::Open();
        default:
            break;
    }
    auto* row = std::ranges::find(ROWS, type, &Row::type);
    // An unknown type ends here, before any static has been written.
    if (row == std::end(ROWS)) return;
    // Has to come before the switch: the SCENE_EVENT tab sets no type of its own and its stack
    // would otherwise open the event of an earlier link.
    if (row->kind == EVENT) MenuEventStack::m_EventType = static_cast<Event>(row->value);
    // Stores the choice in the player's own option, which outlasts this switch. SCENE_HARD_QUEST
    // writes 1 to m_QuestDifficulty and leaves the gold quest's setting alone.
    if (row->difficulty) *row->difficulty = row->level;
    Transition(row->tab, MakeArgument(*row, argument), is_prev_transition);
}
