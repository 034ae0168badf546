#pragma once
#include "scenes/GameSceneBase.h"

// The scene "Title": from it the game goes on to the scene "Home", or to a suspended battle.
class SceneTitle : public GameSceneBase {
public:
    static void SetBattleRestartReq() { m_BattleRestartReq = true; }
    void DoAwake() override;
    void DoUpdateGameMain() override;

private:
    static inline bool m_BattleRestartReq = false;
};
