#pragma once
#include "engine/base/Base.h"

class BtlCalcMain;
class EffectObject;

struct BtlEffectLook {
    float rag = 0, euler = 0, scale = 1, speed = 1;  // seconds of the fight, degrees
    bool loop = false;
};

// Starts all effects of a fight, after their delays, and keeps them by number. A request that finds no room answers -1,
// and every operation takes -1 for none. Places on the canvas count from the upper left.
class BtlEffectMain : public Object {
public:
    static constexpr int32_t EFF_REQUEST_MAX = 128;
    ENUM(eLayerType, ON_3D, UNDER_3D, ON_CANVAS_UI, UNDER_CANVAS_UI, SPINE, NUM);

    explicit BtlEffectMain(BtlCalcMain& calcMain) : m_CalcMain(calcMain) {}
    void ContMain() { NotBuilt("BtlEffectMain::ContMain"); }
    void SetRelease() { NotBuilt("BtlEffectMain::SetRelease"); }
    void SetUpBgEffect(const std::string& /*name*/) { NotBuilt("a wave's weather"); }  // empty: none

    int32_t SetEffectCanvasReq(int32_t /*type*/, float /*x*/, float /*y*/, int32_t /*eLayerType*/,
                               const BtlEffectLook& /*look*/) {
        return NotYet("an effect on the battle's canvas");
    }
    int32_t SetEffect3dReq(int32_t /*type*/, float /*x*/, float /*y*/, float /*z*/, int32_t /*eLayerType*/,
                           const BtlEffectLook& /*look*/) {
        return NotYet("an effect on the battle's field");
    }
    int32_t SetEnemyModelEffect3dReq(int32_t /*type*/, int32_t /*unitPos*/, bool /*low*/) {
        return NotYet("an effect at an enemy's model");
    }
    // At the unit's panel or card; a range scatters it.
    int32_t SetUnitPanelEffectReq(int32_t /*type*/, int32_t /*teamNo*/, int32_t /*unitPos*/,
                                  const BtlEffectLook& /*look*/ = {}, float /*offX*/ = 0, float /*offY*/ = 0,
                                  float /*rangeX*/ = 0, float /*rangeY*/ = 0) {
        return NotYet("an effect on a unit");
    }

    void SetKillEffectFromEffNo(int32_t /*effNo*/) { NotBuilt("BtlEffectMain::SetKillEffectFromEffNo"); }
    bool ChkEffectAliveFromEffNo(int32_t /*effNo*/) {
        NotBuilt("BtlEffectMain::ChkEffectAliveFromEffNo");
        return false;
    }
    EffectObject* SetEffectObjectFromEffNo(int32_t /*effNo*/) {
        NotBuilt("BtlEffectMain::SetEffectObjectFromEffNo");
        return nullptr;
    }
    void SetEffectPosFromEffNo(int32_t /*effNo*/, float /*x*/, float /*y*/, float /*z*/) {
        NotBuilt("BtlEffectMain::SetEffectPosFromEffNo");
    }
    void SetEffectPosOnCanvasFromEffNo(int32_t /*effNo*/, float /*x*/, float /*y*/) {
        NotBuilt("BtlEffectMain::SetEffectPosOnCanvasFromEffNo");
    }
    void SetEffectClearAll() { NotBuilt("BtlEffectMain::SetEffectClearAll"); }  // with the next step
    void SetRagEffectClearAll() { NotBuilt("BtlEffectMain::SetRagEffectClearAll"); }
    void SetEffectKillLoopOther() { NotBuilt("BtlEffectMain::SetEffectKillLoopOther"); }

    // What happens again and again in a fight.
    void SetEffectAttackReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*actionType*/, int32_t /*skillId*/,
                            float /*addRag*/) {
        NotBuilt("the traces of an attack");
    }
    void SetEffectDamageReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*skillId*/, int32_t /*stat*/,
                            bool /*critical*/, int32_t /*cutPer*/) {
        NotBuilt("the marks of a hit");
    }
    void SetEffectBuffStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*effect*/, int32_t /*valueFix*/,
                               int32_t /*valueLevel*/, bool /*failed*/) {
        NotBuilt("the beginning of a buff");
    }
    void SetEffectRecoverStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*size*/) { NotBuilt("healing"); }
    void SetEffectDeadReq(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("an enemy's end"); }
    void SetEffectEnemyBreakReq(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("a broken guard"); }
    void SetEffectReleaseRestranintReq(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("broken fetters"); }
    void SetEffectRevivalStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("a revival"); }
    void SetEffectAbnormalStateProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {
        NotBuilt("a state kept off");
    }
    void SetEffectMinusEffectProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("a curse kept off"); }
    void SetEffectSpecialEffectProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {
        NotBuilt("a spell kept off");
    }
    void SetEffectInhibitionStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*kind*/) {
        NotBuilt("an inhibition");
    }

    BtlCalcMain& m_CalcMain;
    int32_t m_ChargeSeBufNo = -1;  // the sound while somebody charges

private:
    static int32_t NotYet(const char* what) {
        NotBuilt(what);
        return -1;
    }
};
