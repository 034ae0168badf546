#pragma once
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "engine/base/Base.h"

class BtlCalcMain;
class BtlCalcUnitMain;
class BtlEffectMain;

// How a unit's buffs and states look: a burst when one begins, effects for as long as it lasts, and the charge of a
// heat action.
class BtlEffectCharaBuff : public Object {
public:
    static constexpr int32_t BUFF_EFFECT_REQ_MAX = 4, BUFF_EFF_LOOP_BUFFER_MUX = 16, STATE_NUM = 10, LOOP_NUM = 18;
    static constexpr float BUFF_CHAIN_REQ_RAG = 0.5f, BUFF_START_EFF_RAG = 0.15f, BUFF_EFF_LOOP_RAG = 1,
                           ABNORMAL_STAT_LOOP_EFF_RAG = 1, ABNORMAL_STAT_LINE_OFF_Y = -64, HEAT_CHARGE_INTERVAL = 0.65f;
    ENUM(eBuffEffChargeType, NONE = -1, CHARGE_LV1, CHARGE_LV2, CHARGE_LV3, NUM);

    BtlEffectCharaBuff(BtlEffectMain& effectMain, int32_t teamNo, int32_t unitPos)
        : m_EffectMain(effectMain), m_TeamNo(teamNo), m_UnitPos(unitPos) {}
    void SetEffectClear();
    // Shown at once, or half a second after the last one that waits; a fifth is lost.
    void SetEffectBuffStartReq(int32_t type, int32_t valueFix, int32_t valueLevel, bool failed);
    void ContBuffStartEffect();
    bool ContBuffEffectUpdate();  // true while the unit charges a heat action

    BtlEffectMain& m_EffectMain;
    const int32_t m_TeamNo, m_UnitPos;

private:
    struct Start {
        int32_t type, valueFix, valueLevel;  // type: eSkillEffItem
        float restSec;
        bool failed;
    };
    struct State {
        float sec = 0;  // on, without being shown
        std::array<int32_t, 2> effNo{-1, -1};
    };
    struct Loop {
        float restSec = -1;
        int32_t effNo = -1;  // of one that is held until it ends
    };
    BtlCalcMain& Calc() const;
    BtlCalcUnitMain& Unit() const;
    float BattleSec() const;
    void ShowStart(const Start& start, float& rag);
    void ContBuffStateUpdate();
    void ContBuffEffectLoopUpdate();
    void FitVirus(int32_t effNo);
    bool ContBuffEffectChargeUpdate();
    void Erase(int32_t& effNo);

    std::vector<Start> m_BuffEffReqList;
    std::array<State, STATE_NUM> m_StateEff;
    std::array<Loop, LOOP_NUM> m_BuffEffLoop;
    std::array<int32_t, BUFF_EFF_LOOP_BUFFER_MUX> m_BuffEffLoopRing = Filled();  // of those that come again and again
    int32_t m_BuffEffLoopListPos = -1;
    float m_SecHeatChargeRest = -1;
    int32_t m_HeatChargeEffDataNo = -1, m_HeatChargeEffType = eBuffEffChargeType::NONE;
    static std::array<int32_t, BUFF_EFF_LOOP_BUFFER_MUX> Filled() {
        std::array<int32_t, BUFF_EFF_LOOP_BUFFER_MUX> ring;
        ring.fill(-1);
        return ring;
    }
};
