#pragma once
#include <cstdint>

// Why the server refuses something. What of it a screen explains, each command claims (net/commands).
struct eRefusal {
    // The account, and all of the game
    static constexpr int32_t NEW_DAY = -10103, OTHER_SESSION = -10104, NO_ITEM = -20103, NO_MONEY = -20601,
                             OFFER_CHANGED = -21307;
    // Guilds
    static constexpr int32_t GUILD_GONE = -20901, MEMBER_GONE = -20902, REQUEST_GONE = -20903, PERSON_GONE = -20904,
                             ASKED_BEFORE = -20905, GUILD_FULL = -20906, OFFERS_FULL = -20907, ALL_OFFERED = -20908,
                             WITHDRAWN = -20909, BOSS_STAYS = -20910, HAS_MEMBERS = -20911, HAS_GUILD = -20912,
                             IS_ALONE = -20913, NO_GUILD = -20914, POST_CHANGED = -20915, GUILD_UNKNOWN = -20916,
                             OTHER_GUILD = -20917, WAR_CHANGES = -20918, STAYS_FOR_ARENA = -20919,
                             GUILD_HAS_GROWN = -22201;
    // Their battles
    static constexpr int32_t NOT_HELD = -11000, WAR_OVER = -11001, RANKS_UPDATE = -20124, WAR_COUNTS = -20125,
                             IN_WAR = -20128, CHEERED = -20502, CHEERS_CLOSED = -20506, WAR_GONE = -20508,
                             STAYS = -20509, MEMBER_STAYS = -20510;
    // Areas
    static constexpr int32_t NO_TROUBLE = -20305, PARTY_IS_BACK = -20308, AREA_CLOSED = -20309;
    // Friends
    static constexpr int32_t BLOCKED_BY_OTHER = -20827, NOT_FOLLOWING = -20828, NOT_FOLLOWED = -20829, BLOCKED = -20833;
    // The shop, presents, missions
    static constexpr int32_t SOLD_OUT = -21004, MONTH_LIMIT = -21006, OFFER_EXPIRED = -21605, PRESENT_EXPIRED = -20401,
                             MISSION_EXPIRED = -21901;
    // Cards: what they learn, and where they fight meanwhile
    static constexpr int32_t NO_CARD = -21102, OLD_PRICE = -21109, IN_STORY = -21120, IN_GUILD_WAR = -21121,
                             IN_EVENT = -21122, AWAY = -21123, IN_QUEST = -21124, IN_ARENA = -21125, IN_TOWER = -21136;
    // What they wear
    static constexpr int32_t WORN_BY_OTHER = -22409, NOT_WEARABLE = -22402, EQUIP_STAYS = -22001, NOT_PUT_ON = -20116;
    // Quests and events
    static constexpr int32_t QUEST_GONE = -21201, USED_UP = -21208, COST_CHANGED = -21218, EVENT_GONE = -21217,
                             FIGHTS_OVER = -22002, BOSS_GONE = -22004, TOO_WEAK = -22008, BATTING_OVER = -22601,
                             NO_TRY = -22704, OPPONENT_CHANGED = -22901;
};
