#pragma once
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHomeTypes.h"

struct MenuStackSoulBoardTopTypes {
    ENUM(ReturnType, NONE, LIST, STATUS);

    // Which character's board is shown, and who opened it. The opener, the board and the way back share one.
    struct SoulBoardValue {
        int64_t m_CurUnitDbId = -1;
        ReturnType m_ReturnType = ReturnType::NONE;
    };
    struct sSoulBoardTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        std::shared_ptr<SoulBoardValue> soulBoardValue;
        explicit sSoulBoardTransitionArgument(std::shared_ptr<SoulBoardValue> value)
            : soulBoardValue(std::move(value)) {}
    };

    static inline OfPlayer<std::shared_ptr<SoulBoardValue>> m_SBValue;  // of the board that is or was shown last
    static inline OfPlayer<bool> m_StatusItemOpen = false;  // a window about an item or a piece of equipment is over it
};
