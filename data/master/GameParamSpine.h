#pragma once
#include <array>

#include "engine/base/Base.h"

class SkelPlayer;

// An effect that is attached to a skeletal model while a motion plays; made from one line of comma-separated fields.
class GameParamSpineEff {
public:
    ENUM(eEffKind, NONE = -1, SKILL, CARD, NUM);
    ENUM(eConnectType, BONE, SLOT, NUM);
    ENUM(eDispPosType, COMPLIANCE, SITU, NUM);
    ENUM(eEffCondition, BTL_ATK_NORMAL, BTL_ATK_SKILL, BTL_ATK_HEAT_A, BTL_ATK_HEAT_B, BTL_ATK_HEAT_C, BTL_ATK_HEAT_D,
         BTL_ATK_HEAT_E, BTL_ATK_HEAT_F, BTL_DAMAGE, HOME, BTL_PIYO_FUKKI, NUM);
    static constexpr int32_t BIT_CONDITION_ALL = INT32_MAX;

    explicit GameParamSpineEff(std::string_view param);
    bool ChkEffCondition(int32_t cond) const { return cond >= 0 && cond < 31 && (m_BitCondition >> cond & 1); }
    // Whether a line holds all fields and every number in it is one.
    static bool IsValid(std::string_view param);

    int32_t m_Kind = eEffKind::CARD;
    int32_t m_ConnectType = eConnectType::SLOT;
    int32_t m_DispPosType = eDispPosType::COMPLIANCE;
    std::string m_EffName, m_BoneName, m_MotionName, m_SeQueName;
    std::vector<std::string> m_KillParam, m_StartBeforeMotion;
    float m_MotionTime = 0, m_OffsetX = 0, m_OffsetY = 0, m_Scale = 0, m_RotX = 0, m_RotY = 0, m_RotZ = 0,
          m_TimeScale = 0, m_LoopTime = 0;
    std::string m_Condition;
    bool m_LoopFg = false, m_SpineRot = false, m_SpineScl = false;
    int32_t m_BitCondition = BIT_CONDITION_ALL;
};

// Where and how large a skeletal model is drawn in each kind of view, and its effects.
class GameParamSpine {
public:
    ENUM(eKindType, INVALID = -1, BTL_ENEMY, BTL_PL_ATK, BTL_CUTIN, EVENT, CARD, HOME, DECK_EDIT, BTL_PL_FACE, MENU,
         DISPATCH, MENU_R, BASE_FACE, BASE_FOOT, BASE_CARD, BASE_FRAME, NUM);
    ENUM(eParamItem, OFF_X, OFF_Y, SCALE, ROT_Z, MOT_SPEED, NUM);
    using eEffKind = GameParamSpineEff::eEffKind;
    static constexpr int32_t EFF_STRING_MAX = 8;

    explicit GameParamSpine(int32_t list_id) : m_ListId(list_id) { SetClear(); }

    int32_t m_ListId;
    int32_t m_SpineId = -1;
    std::array<std::array<float, eParamItem::NUM>, eKindType::NUM> m_Param{};
    std::array<std::string, EFF_STRING_MAX> m_EffString;
    int32_t m_EffNum = 0;
    std::optional<std::vector<GameParamSpineEff>> m_Eff;

    int32_t ListId() const { return m_ListId; }
    int32_t SpineId() const { return m_SpineId; }
    void SetSpineId(int32_t spine_id) { m_SpineId = spine_id; }
    void SetClear();
    float GetParam(int32_t item1, int32_t item2) const { return m_Param[item1][item2]; }
    void SetParam(int32_t item1, int32_t item2, int32_t param) {
        m_Param[item1][item2] = static_cast<float>(param) * 0.001f;
    }
    void SetEffectDataString(std::string st1);  // a ninth one is dropped
    const std::vector<GameParamSpineEff>& GetEffectData();
};

// How long one animation of a model blends into another.
struct GameParamSpineBrend {
    std::string m_SpineId, m_NameBefore, m_NameNext;
    float m_SecBrend = 0;
};

// The movies of a heat action; "0" = none.
struct ParamHeatMovie {
    std::string m_MovieNameM, m_MovieNameF;
    int32_t m_SkillTexNo = 0;
    int32_t m_QteNum = 0;
};

struct GameSpineUtility {
    // Gives a model the times that its motions blend into each other, and with `set_def` the usual one.
    static void SetDefaultSpineAnimBrend(int32_t spine_id, SkelPlayer* skeleton, bool set_def);
};
