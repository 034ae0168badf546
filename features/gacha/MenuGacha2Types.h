#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuGacha2Types {
    ENUM(eCardSelectKind, GACAH, SCOUT, CHECK, SELECT_TICKET, PICKUP);
    ENUM(eGachaType, RARE, TOKU, TICKET, STEP_UP, TIME_LIMIT, GUILD, LIMIT, BOX = 11, UNREGISTED);

    // What a banner hands over: the gacha to open.
    struct sTransitionGachaId : SceneHomeTypes::sSceneTransitionArgument {
        int32_t transId;
        explicit sTransitionGachaId(int32_t in_transId) : transId(in_transId) {}
    };
    // The lineup on which the gacha opens.
    struct sPrevArgData : SceneHomeTypes::sSceneTransitionArgument {
        int16_t gachaType = eGachaType::RARE;
        int32_t gachaId = -1, totalScoutBefore = -1, totalScoutAfter = -1, scoutGageMax = -1;
        int32_t QuestUnlockCharaID = 0;
        bool scoutOpenFlg = false, gachaPrevFlg = false;
    };
};
