#pragma once
#include <array>
#include <span>

#include "battle/hud/BtlUiPart.h"

class GameUiObject;

// What rises over a unit: damage, healing, states, and an enemy's last words. Each shows an element of a pool, which is
// free again when its animation has ended.
class BtlUiDamage : public BtlUiPart {
public:
    ENUM(eStatEffType, AVOID, DEATH, MISS, PARALYSIS, BLEEDING, BRUISE, CONFUSION, SEALED, FRACTURE, NONE_RECOVERY,
         COUNTER, RESTRANINT, FASCINATION, INHIBITION, SLEEP, INVALID, DARKNESS, DISEASE, FEAR, FAIL, DRUNK, NUM);
    ENUM(eStepDeathAgony, NONE, DISP, ERASE);
    static constexpr int32_t DAMAGE_DISP_REQ_LIST_MAX = 32, DAMAGE_EFFECT_INTERVAL = 100, NUMBER_MAX = 999999;
    static constexpr float DEATH_AGONY_DISP_SEC = 1.5f;
    explicit BtlUiDamage(BtlFormUiMain& form) : BtlUiPart(form) {}

    void ContInitStart() override;
    void ContInitNextQuestStart() override { HideTexts(); }
    void ContInitWaveStart() override { m_DamageDispList = {}; }

    // Takes at most one new entry of the unit's damage list a frame.
    void ContDamageEffectCheck(int32_t teamNo, int32_t unitPos);
    void ContDamageEffectUpdate();
    void ContStatDispEffectUpdate();
    void ContDeathAgonyUpdate();
    void SetDeathAgonyClearAll();
    void ResetUiDamage();
    void ClearDamageDispReq() { m_DamageDispReqList = {}; }
    struct Number {
        int32_t stat, number, teamNo, unitPos, skillId;
        bool critical = false;
        int32_t cutPer = 0;
    };
    void SetDamageDispReq(const Number& number);
    // One hit or, of a skill that strikes several times, its parts; together they are the damage.
    std::vector<int32_t> GetComboDamage(int32_t teamNo, int32_t unitPos, int32_t byTeamNo, int32_t byUnitPos,
                                        int32_t skillId, int32_t damage) const;
    // Without an anchor over the unit's own one.
    void SetStatEffectReq(int32_t teamNo, int32_t unitPos, int32_t type, GameUiObject* anchor = nullptr);
    void SetRecoverEffectReq(int32_t teamNo, int32_t unitPos, int32_t hp);
    static std::string GetBuffText(int32_t value) {  // yellow above 100 percent
        return (value > 100 ? "<color=yellow>" : "<color=white>") + std::to_string(value) + "%</color>";
    }

private:
    struct DispReq : Number {
        bool used = false;
        int32_t restSec = 0;  // milliseconds
    };
    struct Style;
    struct BtlDeathAgonyDisp {
        int32_t m_UnitPos = -1, m_Step = eStepDeathAgony::NONE;
        float m_SecDispStart = 0;
    };
    using Positions = std::array<std::array<int32_t, 5>, 2>;
    static const Style NORMAL, WEAK, RESIST, CURE;
    std::span<Ptr<GameUiObject>> Pool(const Style& style) const;
    GameUiObject* Anchor(int32_t teamNo, int32_t unitPos) const;
    GameUiObject* StartNumber(const Style& style, int32_t number);  // none: no place is free
    static int32_t NextPosition(int32_t& counter);
    static std::string PositionName(const Style& style, int32_t teamNo, int32_t position);
    bool ShowDamage(const DispReq& req);
    void PlayHitSe(const DispReq& req);
    void SetDeathAgonyDispStart(int32_t unitPos);
    void HideTexts();

    std::array<DispReq, DAMAGE_DISP_REQ_LIST_MAX> m_DamageDispReqList;
    Positions m_DamageDispList{};  // the next entry of each unit's damage list
    Positions m_DamageDispWaitPos{}, m_RecoveryDispWaitPos{};
    std::array<bool, 10> m_EffectStatDispFg{};
    std::array<BtlDeathAgonyDisp, 5> m_DispData;
};
