#pragma once
#include "scenes/SceneHomeTypes.h"

struct GachaSelectCharaList;
struct GachaPickupCharaList;

// What the lottery's lobby shares with other screens. The records of its lineups stand in GachaLineup.h.
struct MenuGacha2Types {
    ENUM(eGachaType, RARE, TOKU, TICKET, STEP_UP, TIME_LIMIT, GUILD, LIMIT, TIME_LIMIT_STEP_UP, STEP_UP_NOT_LOOP,
         TIME_LIMIT_STEP_UP_NOT_LOOP, GACHA_VIP, BOX, UNREGISTED);
    ENUM(eCostType, FREE_STONE, PAY_STONE, ITEM, TOKU, MEDAL);
    ENUM(eCardSelectKind, GACAH, SCOUT, CHECK, SELECT_TICKET, PICKUP);
    ENUM(eGachaInfo, Event, Gacha, Gacha_Pine, Gacha_Bamboo, Gacha_Plum);
    ENUM(eBoxGachaKind, ONCE_ONLY, NORMAL, RESET_LIMIT);
    ENUM(eGachaTicketType, NORMAL_RARE_GACHA, EVENT_RARE_GACHA, SELECT_GACHA, SR_CONFIRM, SSR_CONFIRM,
         SR_OR_MORE_CONFIRM, SSR_OR_MORE_CONFIRM, SR_PROBABILITY_UP_10, SR_PROBABILITY_UP_20, SR_PROBABILITY_UP_30,
         SR_PROBABILITY_UP_40, SR_PROBABILITY_UP_50, SSR_PROBABILITY_UP_10, SSR_PROBABILITY_UP_20,
         SSR_PROBABILITY_UP_30, SSR_PROBABILITY_UP_40, SSR_PROBABILITY_UP_50, SR_MORE_CONFIRM_SSR_PROBABILITY_UP_10,
         SR_MORE_CONFIRM_SSR_PROBABILITY_UP_20, SR_MORE_CONFIRM_SSR_PROBABILITY_UP_30,
         SR_MORE_CONFIRM_SSR_PROBABILITY_UP_40, SR_MORE_CONFIRM_SSR_PROBABILITY_UP_50, SSR_UP10_PROFIT_GACHATICKET,
         SSR_UP20_PROFIT_GACHATICKET, SSR_UP30_PROFIT_GACHATICKET, SSR_UP50_PROFIT_GACHATICKET,
         SSR_UP70_PROFIT_GACHATICKET, SSR_PROFIT_GACHATICKET, BLACKANDKIRA_UP50_PROFIT_GACHATICKET,
         BLACKANDKIRA_PROFIT_GACHATICKET, VEZ_UP10_PROFIT_GACHATICKET, VEZ_UP20_PROFIT_GACHATICKET,
         VEZ_UP30_PROFIT_GACHATICKET, VEZ_UP40_PROFIT_GACHATICKET, VEZ_UP50_PROFIT_GACHATICKET,
         VEZ_PROFIT_PROBABIRITY_GACHATICKET, VEZ_RATEUP10_GACHATICKET, VEZ_RATEUP20_GACHATICKET,
         VEZ_RATEUP30_GACHATICKET, VEZ_RATEUP50_GACHATICKET, VEZ_RATEUP70_GACHATICKET, VEZ_RATE100_GACHATICKET, NUM);
    static_assert(eGachaType::UNREGISTED == 12 && eGachaTicketType::NUM == 42);

    struct sGachaList;
    struct sGachaData;
    struct sGachaTicketData;
    struct sTabCellData;
    using sSelectCharaList = GachaSelectCharaList;
    using sPickupCharaList = GachaPickupCharaList;

    // Kinds whose lineups follow each other: they are known by their group, and one of them is the current step.
    static bool IsStepUp(int32_t gachaKind) {
        return IsStepUpLoop(gachaKind) || gachaKind == eGachaType::STEP_UP_NOT_LOOP ||
               gachaKind == eGachaType::TIME_LIMIT_STEP_UP_NOT_LOOP;
    }
    // After the last of these the first one comes again. None is drawn twice in a row.
    static bool IsStepUpLoop(int32_t gachaKind) {
        return gachaKind == eGachaType::STEP_UP || gachaKind == eGachaType::TIME_LIMIT_STEP_UP;
    }

    // Opens the first lineup of a kind.
    struct sGachaTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        eGachaType gachaType;
        explicit sGachaTransitionArgument(eGachaType in_gachaType) : gachaType(in_gachaType) {}
    };
    // What a banner hands over: the gacha to open.
    struct sTransitionGachaId : SceneHomeTypes::sSceneTransitionArgument {
        int32_t transId;
        explicit sTransitionGachaId(int32_t in_transId) : transId(in_transId) {}
    };
    // The lineup on which the lobby opens, and what it shows first; a finished draw hands it back.
    struct sPrevArgData : SceneHomeTypes::sSceneTransitionArgument {
        eGachaType gachaType = eGachaType::RARE;
        int32_t gachaId = -1;  // a group's id for those that follow each other; below 1: the first of the kind
        int32_t totalScoutBefore = -1, totalScoutAfter = -1, scoutGageMax = -1;  // above 0: the gauge rises
        std::vector<int64_t> QuestUnlockCharaID;
        bool scoutOpenFlg = false, gachaPrevFlg = false;
    };
};
