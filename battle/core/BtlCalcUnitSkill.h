#pragma once
// Resolves the actions of one unit: targets, damage, healing and other effects, first as records, then on the units.
#include <array>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlRules.h"

class BtlCalcCore;
class BtlCalcTeamMain;
class BtlCalcUnitMain;

struct BtlCalcTakenDamageTarget {
    int32_t TeamNo = 0, UnitPos = 0;
    bool Registered = false;
};

// In this class a team number is relative: 0 the unit's own team, 1 the opposing one.
class BtlCalcUnitSkill : public BtlCalcDefine {
public:
    static constexpr int32_t SKILL_EFF_SAME_MAX = 8, SKILL_RAND_TARGET_MAX = 16;
    ENUM(eSkillValueItem, DATA_SET, SKILL_ID, FIX, LEVEL, DAMAGE_STAT, ADD1, ADD2, EFF_DAMAGE, ADD_BUF, BUF_PER,
         REST_SEC, VALUE, ATTRIBUTE, EFF_RANGE_FG, CHARGE_LIST, CRITICAL, BY_TEAM_NO, BY_UNIT_POS, PENETRATE,
         OPTION_FLG, NUM);
    ENUM(eRandAtkList, TEAM_NO, UNIT_POS, ORDER, NUM);
    ENUM(eOptionFlg, BY_INVERSION_SKILL = 1, BY_COUNTER = 2, BY_REFLECTION = 4);
    struct DamageOptionFlag {
        enum : int32_t {
            NONE = 0,
            PENETRATE = 1,
            BARRIER_PENETRATE = 2,
            REFLECTION_PENETRATE = 4,
            IMMORTALITY_PENETRATE = 8,
            COUNTER_PENETRATE = 16
        };
    };
    ENUM(SkillFixedDamageType, NORMAL_DAMAGE, PER_HP, HEAL_TO_DAMAGE, TAKEN_DAMAGE, NUM);
    ENUM(SkillAttackParamType, NORMAL_ATTACK, USE_DEFENCE, NUM);
    struct DamageInfo {
        bool m_HpDamageFg = false, m_SelpHarmDamageFg = false;
    };
    using Record = std::array<int32_t, eSkillValueItem::NUM>;
    using RandTar = std::array<int32_t, eRandAtkList::NUM>;

    explicit BtlCalcUnitSkill(BtlCalcUnitMain& unitMain);

    BtlCalcCore* m_CalcMain;
    BtlCalcUnitMain* m_UnitMain;
    std::array<BtlCalcTeamMain*, TEAM_NUM> m_TeamMain{};  // relative; set by InitTeamMain on first use
    const BtlSkillRecord* m_ParamSkill = nullptr;
    std::array<std::array<RandTar, SKILL_RAND_TARGET_MAX>, BtlSkillRecord::EFF_ROW_NUM> m_RandTarList{};
    int32_t m_SkillLevel = 1, m_TargetPos = -1;
    std::array<std::array<DamageInfo, UNIT_NUM>, TEAM_NUM> m_HpDamageInfo{};

    // The effect being resolved.
    int32_t m_ActiEffItem = -1, m_ActiRestSec = 0, m_ActiEffFix = 0, m_ActiEffLevel = 0, m_ActiDamageAbsorption = 0,
            m_ActiDefCut = 0, m_ActiDamageAjust = 0, m_ActiValueAddBuf = -1, m_ActiSkillId = -1, m_ActiAttribute = 0,
            m_ActiRange = 0;
    int32_t m_ActiInflictPerB = 100, m_ActiInflictPerD = 100;
    bool m_ActiChargeList = false, m_InflictBuffEff = false;
    bool m_PenetrateFg = false, m_BarrierPenetrateFg = false, m_ReflectionPenetrateFg = false,
         m_ImmortalityPenetrateFg = false, m_CounterPenetrateFg = false;
    std::array<std::optional<BtlCalcTakenDamageTarget>, UNIT_NUM> takenDamageTargets;

    void InitTeamMain();

    // --- Targets and records
    void SetSkillEffDataClear();
    void GetSkillTargetUnitList(int32_t skillId, int32_t actionType);
    void GetSkillTargetUnitListForCounter(int32_t actionType, int32_t targetPos);
    void SetSkillData(int32_t skillId, int32_t skillLevel, int32_t targetPos, bool normalFg, int32_t& outTeamNo,
                      int32_t& outTargetPos, bool chargeFg, int32_t actionType);
    int32_t ChkAttributeData(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target, int32_t attribute) const;
    static bool IsMinusEffect(int32_t effect, int32_t level);
    static bool IsParamPlusEffect(int32_t effect, int32_t level);
    static bool IsCoolTimePlusEffect(int32_t effect, int32_t level);
    static bool IsSpecialEffect(int32_t effect) { return HasSpecialEffect(effect); }

    // The record table: by relative team, position, effect and one of eight places, a count (0 = no record) and a
    // record.
    int32_t GetSkillEfSet(int32_t team, int32_t pos, int32_t effect, int32_t same) const {
        return m_SkillEfSet[Key(team, pos, effect, same)];
    }
    // A negative value adds its magnitude.
    void SetSkillEfSet(int32_t team, int32_t pos, int32_t effect, int32_t same, int32_t value);
    Record& GetSkillEfDataSet(int32_t team, int32_t pos, int32_t effect, int32_t same);
    // The first free place of that effect, the last when all are in use; fills in its number.
    Record& GetSkillEfDataSetFree(int32_t team, int32_t pos, int32_t effect, int32_t& same);
    // Walks the records with a count in the order team, position, effect, place; also those added during the walk.
    struct RecordPlace {
        int32_t team = 0, pos = 0, effect = 0, same = -1;
    };
    bool NextSkillEf(RecordPlace& place) const;

    struct RecordSet {
        int32_t team, pos, effect, restSec, fix, level, drain, defCut, damageAdjust, valueAddBuf, skillId, attribute,
            range;
        bool chargeFg;
        int32_t per;
        bool inflictFg;
        int32_t option;
    };
    void ResolveRows(int32_t actionType, int32_t& outTeamNo, int32_t& outTargetPos);
    int32_t DrawGroup() const;
    bool IsTriggered(int32_t row, int32_t group);
    bool ReadEffect(int32_t row, int32_t actionType, int32_t& hits);
    bool ReadDamage(int32_t row);
    void WriteRecords(int32_t row, int32_t target, int32_t hits, int32_t& outTeamNo, int32_t& outTargetPos);
    // Of the effect being resolved.
    RecordSet MakeRecordSet(int32_t team, int32_t pos, int32_t range, int32_t per) const;
    void CorrectByBuffs(int32_t type, int32_t targetTeam, int32_t& level, int32_t& fix, int32_t& duration) const;
    void SetSkillEffData(const RecordSet& set);
    bool ChkDebuffInversionSkill(const RecordSet& set);
    void SetSkillActivateFromRandTarList(int32_t row, int32_t hits, int32_t per);
    // A list of positions, -1 where there is none.
    std::array<int32_t, UNIT_NUM> GetMyMemberTargetPos(int32_t max);
    std::array<int32_t, UNIT_NUM> GetRevivalTargetPos(int32_t max);

    // --- Damage
    void SetHpDamagePerCalc(int32_t skillUseType, bool sureHit, int32_t actionType);
    void SetHpDamageNumberCalc(int32_t skillUseType, bool sureHit, int32_t actionType);
    void SetHpDamageBuffNumberCalc();
    void SetTakenHpDamage(bool sureHit, int32_t actionType);
    void SetHpDamageCommon(Record& record, int32_t team, int32_t pos, BtlCalcUnitMain& target, bool sureHit,
                           int32_t actionType);
    bool Lands(Record& record, BtlCalcUnitMain& target, bool sureHit, bool shielded, int32_t actionType);
    bool IsAvoided(const BtlCalcUnitMain& target) const;
    void Reflect(BtlCalcUnitMain& receiver, int32_t damage, int32_t cut);
    int32_t CheckDamageCut(int32_t damage, const BtlCalcUnitMain& unit) const;
    int32_t CheckDamageUp(int32_t damage, const BtlCalcUnitMain& unit) const;
    void ProcNormalAttackCombo();
    void SetAfterSkillCommon(const Record& record, int32_t team, int32_t pos, BtlCalcUnitMain& target);
    int32_t GetTakenDamage(int32_t skillUseType);
    // A record that a hit leaves on the attacker itself: drained, self-inflicted or reflected.
    Record& AddOwnRecord(int32_t effect, int32_t value);
    bool IsRegisteredTakenDamageTarget(int32_t team, int32_t pos) const;
    void AddTakenDamageTarget(int32_t team, int32_t pos);

    // --- Healing, other effects and the application
    void SetHpRecoverCalc();
    int32_t GetHealAmount() const;
    void SetBuffEffectCalc();
    void SetOtherEffectCalc(int32_t actionType);
    void SetActionActivate();

    BtlCalcUnitMain& GetUnit(int32_t team, int32_t pos) const;

private:
    struct Hit {
        Record* record = nullptr;
        int32_t team = 0, pos = 0;
        BtlCalcUnitMain* target = nullptr;
        int32_t effect = 0, same = 0, count = 0;
    };
    template <class F>
    Hit EachHit(std::initializer_list<int32_t> effects, F strike);
    float SetAffinity(Record& record, const BtlCalcUnitMain& target) const;
    int32_t GetTeamProtectCut(const BtlCalcUnitMain& unit) const;
    void SetTakenDamageRecords(int32_t skillUseType);
    void FinishDamageWalk(const Hit& last);
    void SetDamagedUnitEffects(BtlCalcUnitMain& unit);
    void SetBossAbilityOnAllyDamage(const BtlCalcUnitMain& damaged);
    void ApplyDamage(Record& record, BtlCalcUnitMain& target, int32_t hits, bool bySkill);
    bool IsRefused(Record& record, int32_t effect, BtlCalcUnitMain& target);
    void ApplyEffect(const Record& record, int32_t effect, BtlCalcUnitMain& target, bool bySkill);

    static constexpr int32_t EFF_KEY_NUM = TEAM_NUM * UNIT_NUM * eSkillEffItem::NUM * SKILL_EFF_SAME_MAX;
    static int32_t Key(int32_t team, int32_t pos, int32_t effect, int32_t same) {
        return ((team * UNIT_NUM + pos) * eSkillEffItem::NUM + effect) * SKILL_EFF_SAME_MAX + same;
    }
    std::vector<int32_t> m_SkillEfSet;  // counts by key
    struct Kept {
        int32_t key;
        std::unique_ptr<Record> record;  // stays in place while others are added
    };
    std::vector<Kept> m_SkillEfData;  // the few records of the action, sorted by key
};
