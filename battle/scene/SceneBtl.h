#pragma once
#include "framework/util/OfPlayer.h"
#include "scenes/GameSceneBase.h"

class BtlCalcMain;

// The scene "Btl", in which every battle runs; after it the scene "Home" opens the screen that it came from.
class SceneBtl : public GameSceneBase {
public:
    ENUM(eBtlFinType, RETURN_QUEST, RETRY_QUEST, NEXT_STORY, NUM);

    static inline OfPlayer<Ptr<BtlCalcMain>> m_CalcMain;  // with all that belongs to one battle; none outside
    static BtlCalcMain* CalcMain() { return m_CalcMain; }

    void DoAwake() override;
    void DoUpdateMain() override;
    bool DoUpdateLeave() override;
    void DoOnApplicationQuit() override;

private:
    static void EndFight();
};
