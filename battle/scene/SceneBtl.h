#pragma once
#include "scenes/GameSceneBase.h"

class BtlCalcMain;

// The scene "Btl", in which every battle runs; after it the scene "Home" opens the screen that it came from.
class SceneBtl : public GameSceneBase {
public:
    ENUM(eBtlFinType, RETURN_QUEST, RETRY_QUEST, NEXT_STORY, NUM);

    static inline Ptr<BtlCalcMain> m_CalcMain;
    static inline bool m_BtlEndReq = false;    // the battle has ended
    static inline bool m_ReleaseFg = false;    // and its screens are gone
    static inline bool m_NextQuestFg = false;  // the result board has asked for the next quest
    static inline eBtlFinType m_BtlFinType = eBtlFinType::RETURN_QUEST;
    static BtlCalcMain* CalcMain() { return m_CalcMain; }
    static void SetBtlEndReq() { m_BtlEndReq = true; }

    void DoAwake() override;
    void DoUpdateMain() override;
    bool DoUpdateLeave() override;
    void DoOnApplicationQuit() override;
};
