#pragma once
#include <array>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

class GameUiObject;

// The lights that fly from the push button to the end of the level gauge while levels are added. Where that end is may
// change meanwhile: they land on its newest place.
class SoulBoardLights {
public:
    static constexpr size_t NUM = 7;
    static constexpr float FLIGHT_SECONDS = 35 / 30.0f, NEXT_SECONDS = 6 / 30.0f;  // of one, and until the next one
    struct SBMoveEffect {
        Ref<GameUiObject> m_targetObject;
        Vec2 m_MovePos;  // from where it began
        float m_Seconds = 0;
        bool m_MoveFlg = false;
    };

    // They lie at the place where they begin.
    void SetParts(const std::array<Ptr<GameUiObject>, NUM>& parts);
    void SetMoveEffect();  // one more; when all fly, the first begins anew
    // way: from the beginning to the end. more: others follow.
    void MoveEffect(float frameSeconds, Vec2 way, bool more);
    const std::array<SBMoveEffect, NUM>& MoveEffectList() const { return m_MoveEffectList; }

private:
    std::array<SBMoveEffect, NUM> m_MoveEffectList;
    float m_Next = 0;
};
