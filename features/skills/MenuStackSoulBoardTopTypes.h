#pragma once
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHomeTypes.h"

struct MenuStackSoulBoardTopTypes {
    // Which character's board is shown. The opener, the board and the way back share one.
    struct SoulBoardValue {
        int64_t m_CurUnitDbId = -1;
    };
    struct sSoulBoardTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        std::shared_ptr<SoulBoardValue> soulBoardValue;
        explicit sSoulBoardTransitionArgument(std::shared_ptr<SoulBoardValue> value)
            : soulBoardValue(std::move(value)) {}
    };

    static void Open(int64_t unitDbId);  // instead of another character's, or from any other screen
    static inline OfPlayer<std::shared_ptr<SoulBoardValue>> m_SBValue;  // of the board that is or was shown last
    static inline OfPlayer<bool> m_StatusItemOpen = false;  // a window about an item or a piece of equipment is over it
};
