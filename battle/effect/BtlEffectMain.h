#pragma once
#include <array>

#include "engine/base/Base.h"

class BtlCalcMain;
class BtlCalcUnitMain;
class BtlEffectCharaBuff;
class EffectObject;
class GameUiObject;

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
    struct EffRequest {
        Ptr<EffectObject> m_Object;  // once it has begun
        float m_PosX = 0, m_PosY = 0, m_PosZ = 0;
        BtlEffectLook m_Look;
        int32_t m_EffectType = -1, m_EffectNo = -1;  // -1: the place is free
        int32_t m_LayerType = eLayerType::ON_3D;
        bool m_DispReq = false;  // it has begun
    };

    explicit BtlEffectMain(BtlCalcMain& calcMain);
    ~BtlEffectMain() override;
    void ContMain();  // once a frame
    void SetRelease();
    void SetUpBgEffect(const std::string& name);  // a wave's weather; empty: none

    int32_t SetEffectCanvasReq(int32_t type, float x, float y, int32_t layer, const BtlEffectLook& look);
    int32_t SetEffect3dReq(int32_t type, float x, float y, float z, int32_t layer, const BtlEffectLook& look);
    int32_t SetEnemyModelEffect3dReq(int32_t type, int32_t unitPos, bool low);
    // At the unit's panel or card; a range scatters it.
    int32_t SetUnitPanelEffectReq(int32_t type, int32_t teamNo, int32_t unitPos, const BtlEffectLook& look = {},
                                  float offX = 0, float offY = 0, float rangeX = 0, float rangeY = 0);

    void SetKillEffectFromEffNo(int32_t effNo);
    bool ChkEffectAliveFromEffNo(int32_t effNo);
    EffectObject* SetEffectObjectFromEffNo(int32_t effNo);  // none while it waits
    void SetEffectPosFromEffNo(int32_t effNo, float x, float y, float z);
    void SetEffectPosOnCanvasFromEffNo(int32_t effNo, float x, float y);
    void SetEffectPause(int32_t effNo, bool pause);
    void SetEffectClearAll() { m_ClearAllReq = true; }  // with the next step
    void SetRagEffectClearAll();
    void SetEffectKillLoopOther();

    // What happens again and again in a fight.
    void SetEffectAttackReq(int32_t teamNo, int32_t unitPos, int32_t actionType, int32_t skillId, float addRag);
    void SetEffectDamageReq(int32_t teamNo, int32_t unitPos, int32_t skillId, int32_t stat, bool critical,
                            int32_t cutPer);
    void SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix, int32_t valueLevel,
                               bool failed);
    void SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size);
    void SetEffectDeadReq(int32_t teamNo, int32_t unitPos);
    void SetEffectEnemyBreakReq(int32_t teamNo, int32_t unitPos);
    void SetEffectReleaseRestranintReq(int32_t teamNo, int32_t unitPos);
    void SetEffectRevivalStartReq(int32_t teamNo, int32_t unitPos);
    void SetEffectAbnormalStateProtectStartReq(int32_t teamNo, int32_t unitPos);
    void SetEffectMinusEffectProtectStartReq(int32_t teamNo, int32_t unitPos);
    void SetEffectSpecialEffectProtectStartReq(int32_t teamNo, int32_t unitPos);
    void SetEffectInhibitionStartReq(int32_t teamNo, int32_t unitPos, int32_t kind);

    BtlCalcMain& m_CalcMain;
    std::array<std::array<Ptr<BtlEffectCharaBuff>, 5>, 2> m_CharaBuff;  // by team and place
    std::array<EffRequest, EFF_REQUEST_MAX> m_EffRequest;
    int32_t m_ChargeSeBufNo = -1;  // the sound while somebody charges

private:
    int32_t SetReq(EffRequest request);
    void SetEffectStart(EffRequest& request);
    void SetEffectClear();
    void ContUnitBuffEffect();
    void UpdateBgEffect();
    void ReleaseBgEffect();
    bool CheckOverlap(int32_t type, const BtlCalcUnitMain& unit) const;
    void SetMoment(int32_t type, int32_t teamNo, int32_t unitPos, int32_t se, float rag = 0, float offY = 0);
    BtlCalcUnitMain& Unit(int32_t teamNo, int32_t unitPos) const;
    template <class F>
    void ForNumber(int32_t effNo, F act);  // live ones only

    int32_t m_EffectNo = 0;
    bool m_ClearAllReq = false;
    Ptr<GameUiObject> m_currentEffectObj;  // the weather
    std::string m_currentEffectName;
    int32_t m_bgEffectType = 0;
    bool m_BgEffStart = false;
};
