#pragma once
#include "engine/base/Math.h"
#include "ui/GameUiSpine.h"

// The character beside a list of the home scene: slides in and out, and reacts to what happens there.
class SideModel {
public:
    static constexpr float MOVE_VALUE = 90;  // units a second
    static constexpr Vec3 SPINE_POS_INIT{-30, 0, 0};
    ENUM(eSPINE_MOVE, IN, WAIT, OUT);

    void Load(int32_t spineId, int32_t camera = 1);
    // Once a frame until it is true; then the model waits outside of its place.
    bool IsReady(const std::string& place);
    void Stand(const std::string& place);  // there at once, without sliding
    void SpineMoveIn() { MoveFrom(eSPINE_MOVE::IN); }
    void SpineMoveOut() { MoveFrom(eSPINE_MOVE::OUT); }
    void SpineMoveUpdate();  // once a frame
    void React(const std::string& motion, const std::string& skin);
    bool IsTouched() const;  // in this frame
    void Release();
    GameUiSpine* Chara() const { return m_Chara; }

private:
    void MoveFrom(eSPINE_MOVE state);
    Ptr<GameUiSpine> m_Chara;
    int32_t m_SpineId = 0;
    bool m_Placed = false, m_Covered = false;
    eSPINE_MOVE m_SpineMoveState = eSPINE_MOVE::WAIT;
    Vec3 m_SpineGoalPos, m_SpinePos, m_SpineInitPos;
};
