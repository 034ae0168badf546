// When an ability holds.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcUnitAbility.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcUnitAbility::eAbilityDataItem;
using Trigger = eTriggerType;

// The two flags exclude rather than select: own drops the other team, other drops the owner's
// team, and with both false every team counts. Passing both as true would leave no team at all.
// Sides are relative to the owner, since m_TeamNo is compared with each team number. Slots without
// m_UnitData are skipped before test runs, so a test may use m_UnitData without a check of its
// own, but it must check m_UnitAliveFg itself if fallen units are not to count.
template <class Test>
int32_t BtlCalcUnitAbility::CountUnits(bool own, bool other, Test&& test) const {
    int32_t num = 0;
    for (int32_t team = 0; team < TEAM_NUM; team++) {
        bool mine = team == m_UnitMain->m_TeamNo;
        if ((own && !mine) || (other && mine)) continue;
        for (const auto& unit : m_UnitMain->m_BattleMain->m_TeamMain[team]->m_UnitMain)
            num += unit->m_UnitData && test(*unit);
    }
    return num;
}

// Any trigger other than the two named here counts both sides, which is how the ALL kind works
// without being mentioned. Fallen units do not count.
int32_t BtlCalcUnitAbility::GetAbnormalStateNum(int32_t triggerType, int32_t value) const {
    return CountUnits(
        triggerType == Trigger::MY_ABNORMAL_STATE, triggerType == Trigger::ENEMY_ABNORMAL_STATE,
        [=](const BtlCalcUnitMain& unit) { return unit.m_UnitAliveFg && unit.ChkAbnormalStateCheck(value); });
}

int32_t BtlCalcUnitAbility::GetSpecialEffStateNum(int32_t triggerType, int32_t value) const {
    return CountUnits(
        triggerType == Trigger::MY_SPECIAL_EFF_STATE, triggerType == Trigger::ENEMY_SPECIAL_EFF_STATE,
        [=](const BtlCalcUnitMain& unit) { return unit.m_UnitAliveFg && unit.ChkSpeciallEffStateCheck(value); });
}

// Unlike the state counts above, this has no test for m_UnitAliveFg, so fallen units still count.
// ONLY_CHOU_ABILITY2 counts the opposing side, just as ENEMY_ATK_TYPE does.
int32_t BtlCalcUnitAbility::GetAtkTypeNum(int32_t triggerType, int32_t value) const {
    return CountUnits(triggerType == Trigger::MY_ATK_TYPE,
                      triggerType == Trigger::ENEMY_ATK_TYPE || triggerType == Trigger::ONLY_CHOU_ABILITY2,
                      [=](const BtlCalcUnitMain& unit) {
                          return unit.m_UnitData->GetParam(BtlCalcUnitData::ATK_TYPE, true) == value;
                      });
}

// The bound on value stands before ChkPlusEffectKind, so a value above 11 never reaches that call
// and the count is 0.
int32_t BtlCalcUnitAbility::GetEffectUnitNum(int32_t triggerType, int32_t value) const {
    return CountUnits(triggerType == Trigger::MY_NOW_EFFECT_NUM, triggerType == Trigger::ENEMY_NOW_EFFECT_NUM,
                      [=](const BtlCalcUnitMain& unit) {
                          return unit.m_UnitAliveFg && value <= 11 && unit.ChkPlusEffectKind(value);
                      });
}

// A unit counts from a starting gauge of 200 upwards, whether it still stands or not. Passing
// false twice counts both sides.
int32_t BtlCalcUnitAbility::GetStartGaugeNum(bool own, bool other) const {
    return CountUnits(own, other, [](const BtlCalcUnitMain& unit) {
        return unit.m_UnitData->GetParam(BtlCalcUnitData::SKILL_GAUGE_START, true) > 199;
    });
}

// Decides whether the ability takes hold in this call. Conditions fall into three groups: lasting
// ones are tested again on each call, window ones then rest for a set time, and event ones compare
// a running count with what was used before. keepFg leaves here false on every path. A call
// changes state even when it returns false, because the rest time runs down and event marks may
// move, so it must not be used as a mere query.
bool BtlCalcUnitAbility::SetEffectActivateCheck(bool& keepFg, float frameSec) {
    keepFg = false;
    // Each call takes 0.01 more than the frame time off the rest. With a rest of 3 and frames of
    // 0.1 s, 27 calls leave about 0.03 and the 28th goes on to the test.
    m_RestActivateSec -= frameSec + 0.01f;
    if (m_RestActivateSec > 0) return false;
    m_RestActivateSec = 0;
    // The request of the last test is dropped only once the rest has run out; lasting() raises it
    // again if its condition still holds.
    m_ActivateRealtimeReq = false;

    auto& owner = *m_UnitMain;
    const auto& battle = *owner.m_BattleMain;
    int32_t trigger = TriggerTYPE(), value = TriggerValue();
    // Either the very start of wave 1, or, for a unit of the PLAYER team in any wave, a moment
    // when the continue count equals the wave start count. The opposing team has only the first
    // case.
    bool firstFrame = (battle.m_Setting->m_WaveNo == 1 && battle.m_CntWaveStart == 0) ||
                      (owner.m_TeamNo == eTeamNo::PLAYER && battle.m_CntContinue == battle.m_CntWaveStart);
    // Leaves m_RestActivateSec at 0, so the condition is tested anew on the next call and ends as
    // soon as it stops holding. quiet still requests the realtime effect but clears
    // m_EffAbilityActivateReq. When the condition fails, m_EffAbilityActivateReq keeps its former
    // value.
    auto lasting = [&](bool holds, bool quiet = false) {
        if (!holds) return false;
        m_ActivateRealtimeReq = true;
        m_EffAbilityActivateReq = !quiet;
        return true;
    };
    // The rest time is set only on success; a failed condition is tried again on the next call.
    auto window = [&](bool holds, float sec) {
        if (holds) m_RestActivateSec = sec;
        return holds;
    };
    // These kinds hold without looking at their trigger value, so no chance is drawn here. They
    // must be caught before the switch, which has no case for them and would pass them on to
    // ChkEventTrigger, where they would fail.
    if (IsAlwaysActiveBuff(trigger)) return window(true, 10000);

    switch (trigger) {
        case Trigger::NONE:
            return window(true, 10000);
        // The trigger value is in milliseconds, so 3000 gives a rest of 3 s. A negative value
        // counts as 0.
        case Trigger::BTL_START:
            return window(firstFrame, static_cast<float>(std::max(value, 0)) / 1000);
        case Trigger::MY_PARTY_START_GAUGE_ONETIME:
            return window(firstFrame && GetStartGaugeNum(true, false) >= value, 0);
        case Trigger::ENEMY_PARTY_START_GAUGE_ONETIME:
            return window(firstFrame && GetStartGaugeNum(false, true) >= value, 0);
        case Trigger::ALL_START_GAUGE_ONETIME:
            return window(firstFrame && GetStartGaugeNum(false, false) >= value, 0);
        case Trigger::MY_PARTY_START_GAUGE:
            return lasting(GetStartGaugeNum(true, false) >= value);
        case Trigger::ENEMY_PARTY_START_GAUGE:
            return lasting(GetStartGaugeNum(false, true) >= value);
        case Trigger::ALL_START_GAUGE:
            return lasting(GetStartGaugeNum(false, false) >= value);
        case Trigger::TEAM_MAN_DEAD: {
            // Gives the seconds that an effect should run, read from its level value, or 0 if it
            // is not one of the two kinds meant for this trigger.
            auto seconds = [&](int32_t type, int32_t level) {
                int32_t effect = m_AbilityData[type];
                return effect == TEAM_MAN_DEAD_PRM_ATTACK || effect == TEAM_MAN_DEAD_PRM_DEFENCE ? m_AbilityData[level]
                                                                                                 : 0;
            };
            int32_t sec = seconds(Item::EFF_A_TYPE, Item::EFF_A_VALUE_LEVEL);
            // Effect B supplies the time only if effect A has none. With neither, the trigger
            // cannot hold.
            if (sec <= 0) sec = seconds(Item::EFF_B_TYPE, Item::EFF_B_VALUE_LEVEL);
            int32_t fallen = owner.m_TeamMain->GetFallenNum();
            if (sec <= 0 || fallen <= value) return false;
            // The trigger value doubles as the number of deaths already used, so the loaded data
            // changes during battle. From 0, a first death gives 1 > 0, stores 1 and starts the
            // rest. If two more fall during that rest, the next test sees 3 > 1 and holds once for
            // both.
            m_AbilityData[Item::TRIGGER_VALUE] = fallen;
            return window(true, static_cast<float>(sec));
        }
        // Each normal attack counts with no draw of luck. It returns directly, so
        // m_ActiReplaceActivateSec is not set as it is for the events at the end.
        case Trigger::NORMAL_ATTACK_PER:
            if (!TakeEvent(m_Common02, owner.NormalAttackCount, false)) return false;
            m_InvokeNormalAttackTrigger = true;
            return true;

        case Trigger::CONTINUOUS_MONITOR:
        case Trigger::MY_ATTACK_PER_PROBABILITY:
        case Trigger::MY_DAMAGE_PER_PROBABILITY:
        case Trigger::ONLY_CHOU_ABILITY2:
            return lasting(true);
        // These hold whatever the number is; neither the count nor the trigger value is looked at
        // here.
        case Trigger::MY_DEAD_NUM:
        case Trigger::ENEMY_DEAD_NUM:
        case Trigger::MY_MALE_NUM:
        case Trigger::MY_FEMALE_NUM:
        case Trigger::ENEMY_MALE_NUM:
        case Trigger::ENEMY_FEMALE_NUM:
            return lasting(true, true);
        // One matching unit is enough. The side is chosen inside the count method from the
        // trigger, so the three kinds can share a line.
        case Trigger::MY_ABNORMAL_STATE:
        case Trigger::ENEMY_ABNORMAL_STATE:
        case Trigger::ALL_ABNORMAL_STATE:
            return lasting(GetAbnormalStateNum(trigger, value) > 0, true);
        case Trigger::MY_SPECIAL_EFF_STATE:
        case Trigger::ENEMY_SPECIAL_EFF_STATE:
        case Trigger::ALL_SPECIAL_EFF_STATE:
            return lasting(GetSpecialEffStateNum(trigger, value) > 0, true);
        case Trigger::MY_NOW_EFFECT_NUM:
        case Trigger::ENEMY_NOW_EFFECT_NUM:
        case Trigger::ALL_NOW_EFFECT_NUM:
            return lasting(GetEffectUnitNum(trigger, value) > 0, true);
        case Trigger::CHAIN_OVER:
            return lasting(owner.m_TeamMain->ChainNum() >= value, true);
        case Trigger::ABNORMAL_STATE:
            return lasting(owner.ChkAbnormalStateCheck(value));
        case Trigger::SPECIAL_EFFECT_STATE:
            return lasting(owner.ChkSpeciallEffStateCheck(value));
        // The value packs two numbers: the last digit is the count needed and the rest is the
        // condition. 53 asks for at least 3 matches of condition 5, so no more than 9 can be asked
        // for.
        case Trigger::MYSELF_SUP_CHARA_TRAIT_OVER:
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_OVER:
        case Trigger::MYSELF_SUP_CHARA_TYPE_OVER:
        case Trigger::MYSELF_SUP_CHARA_GENDER_OVER:
        case Trigger::MYSELF_SUP_CHARA_RARITY_OVER:
            return lasting(owner.GetSupportCharaConditionCount(trigger, value / 10) >= value % 10);

        // Conditions that effect rows of skills have too.
        case Trigger::HP_PER:
        case Trigger::MY_CHARA_DEAD:
        case Trigger::MY_CHARA_ALIVE:
        case Trigger::HEAT_GAUGE_STOCK:
        case Trigger::MY_CHARA_TYPE_NUM:
        case Trigger::ENEMY_CHARA_TYPE_NUM:
        case Trigger::ALL_CHARA_TYPE_NUM:
        case Trigger::MY_ATK_TYPE:
        case Trigger::ENEMY_ATK_TYPE:
        case Trigger::ALL_ATK_TYPE:
        case Trigger::MY_PARTY_NUM_UNDER:
        case Trigger::MY_PARTY_NUM_OVER:
        case Trigger::ENEMY_PARTY_NUM_UNDER:
        case Trigger::ENEMY_PARTY_NUM_OVER:
        case Trigger::MY_GENDER:
        case Trigger::MY_CHARA_TYPE_UNDER:
        case Trigger::MY_CHARA_TYPE_OVER:
        case Trigger::ENEMY_CHARA_TYPE_UNDER:
        case Trigger::ENEMY_CHARA_TYPE_OVER:
        case Trigger::MY_PARTY_NUM:
        case Trigger::ENEMY_PARTY_NUM:
        case Trigger::MY_PARTY_ATTR_NUM_OVER:
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OVER:
        case Trigger::MY_PARTY_GENDER_NUM_OVER:
        case Trigger::MY_PARTY_ATTR_NUM_UNDER:
        case Trigger::MY_PARTY_ATK_TYPE_NUM_UNDER:
        case Trigger::MY_PARTY_GENDER_NUM_UNDER:
        case Trigger::MY_PARTY_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATTR_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_GENDER_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_TRAIT_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_CHARA_TRAIT_NUM:
        case Trigger::MY_CHARA_TRAIT_UNDER:
        case Trigger::MY_CHARA_TRAIT_OVER:
        case Trigger::ENEMY_CHARA_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_TRAIT_UNDER:
        case Trigger::ENEMY_CHARA_TRAIT_OVER:
        case Trigger::MYSELF_TYPE:
        case Trigger::MYSELF_ATK_TYPE:
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM:
        case Trigger::MYSELF_SUP_CHARA_TRAIT_NUM:
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_GENDER_NUM:
        case Trigger::MYSELF_SUP_CHARA_RARITY_NUM:
        case Trigger::MY_PARTY_ATTACK_TYPE_UNDER:
        case Trigger::MY_PARTY_ATTACK_TYPE_OVER:
        case Trigger::ENEMY_PARTY_ATTACK_TYPE_UNDER:
        case Trigger::ENEMY_PARTY_ATTACK_TYPE_OVER:
        case Trigger::MY_PARTY_SPECIAL_STATE_OVER:
        case Trigger::ENEMY_PARTY_SPECIAL_STATE_OVER:
        case Trigger::ALL_SPECIAL_STATE_OVER:
        case Trigger::MY_PARTY_ABNORMAL_STATE_OVER:
        case Trigger::ENEMY_PARTY_ABNORMAL_STATE_OVER:
        case Trigger::ALL_ABNORMAL_STATE_OVER:
        case Trigger::MY_PARTY_GENDER_OVER:
        case Trigger::ENEMY_PARTY_GENDER_OVER:
        case Trigger::ALL_GENDER_OVER:
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM_NEW:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM_NEW:
        case Trigger::MY_CHARA_MULTI_TRAIT_OVER_NEW:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_OVER_NEW: {
            // Only the returned bool matters here. valueFg and none are there to satisfy the call
            // and are not read afterwards.
            bool valueFg;
            int32_t none;
            return lasting(owner.ChkSkillEffectTrigger(valueFg, none, trigger, value, 1));
        }
        default:
            break;
    }
    // Kinds that no case above names end here, and one that ChkEventTrigger does not know either
    // simply never holds. No rest is set, so events still waiting can be taken on the following
    // calls.
    if (!ChkEventTrigger(trigger, value)) return false;
    m_ActiReplaceActivateSec = 10000;
    return true;
}

// One event a test, or all at once.
bool BtlCalcUnitAbility::TakeEvent(int32_t& used, int32_t events, bool all) {
    // After m_OldEventsFg is raised, the first test moves the mark up to the present count and so
    // returns false, which discards all that happened before. With used 2 and events 5, later
    // tests would return true three times one by one (3, 4, 5), or once with all. One flag is
    // enough because an ability has a single trigger and that trigger works with a single mark.
    if (std::exchange(m_OldEventsFg, false)) used = std::max(used, events);
    if (events <= used) return false;
    used = all ? events : used + 1;
    return true;
}

// Something happened since the last test; most kinds then need luck too.
bool BtlCalcUnitAbility::ChkEventTrigger(int32_t trigger, int32_t value) {
    auto& owner = *m_UnitMain;
    auto& battle = *owner.m_BattleMain;
    // The draw stands after TakeEvent in one() and all(), so no random number is used up without
    // an event. An event whose draw fails is spent all the same and gets no second try.
    auto draw = [&](int32_t chance) { return battle.GetRandRangePeplayPercentage() < chance; };
    auto one = [&](int32_t& used, int32_t events, int32_t chance) {
        return TakeEvent(used, events, false) && draw(chance);
    };
    auto all = [&](int32_t& used, int32_t events, int32_t chance) {
        return TakeEvent(used, events, true) && draw(chance);
    };
    // Adds up a count over one side as seen from the owner: true for its own units, false for the
    // opposing ones.
    auto sum = [&](bool my, auto&& count) {
        int32_t total = 0;
        for (const auto* unit : battle.GetUnits(owner.m_TeamNo, my)) AddCount(total, count(*unit));
        return total;
    };
    // Tells the own-side kind from its partners where several share a case; the result picks the
    // side to count.
    auto own = [&](int32_t first) { return trigger == first; };
    // Kinds that need a category pack it above the chance: 3050 means category 3 with a chance of
    // 50. Others take the whole value as the chance, so look at which one a case passes on.
    int32_t kind = value / 1000, chance = value % 1000;

    switch (trigger) {
        case Trigger::MY_ABNORMAL_IMMEDIATELY:
        case Trigger::MY_SPECIAL_EFFECT_IMMEDIATELY:
        case Trigger::MY_RECEIVED_BUFF_IMMEDIATELY_PLUS:
        case Trigger::MY_RECEIVED_BUFF_IMMEDIATELY_MINUS:
            return ChkNewBuffTrigger(trigger, value);

        // The count is 0 or 1, so once the mark is 1 a further death is not noticed until
        // m_Common01 is set back.
        case Trigger::MY_IMMEDIATELY_DEAD:
            return one(m_Common01, owner.m_UnitAliveFg ? 0 : 1, value);
        case Trigger::MY_PARTY_IMMEDIATELY_DEAD:
            return one(m_Common01, owner.m_TeamMain->GetFallenNum(), value);
        case Trigger::ENEMY_PARTY_IMMEDIATELY_DEAD:
            return one(m_Common01, owner.m_TeamMain->OpTeam().GetFallenNum(), value);
        case Trigger::MY_PARTY_TRAIT_IMMEDIATELY_DEAD:
        case Trigger::ENEMY_PARTY_TRAIT_IMMEDIATELY_DEAD: {
            // The list call takes a trigger kind to select the side, so the matching trait count
            // kind is passed in place of the event kind.
            int32_t side = own(Trigger::MY_PARTY_TRAIT_IMMEDIATELY_DEAD) ? Trigger::MY_CHARA_TRAIT_NUM
                                                                         : Trigger::ENEMY_CHARA_TRAIT_NUM;
            int32_t fallen = 0;
            for (const auto* unit : battle.GetCharaTraitList(owner.m_TeamNo, side, kind))
                fallen += !unit->m_UnitAliveFg;
            return one(m_Common01, fallen, chance);
        }
        case Trigger::MY_IMMEDIATELY_COMEBACK:
            return one(m_Common01, owner.m_ComebackNum, value);
        case Trigger::MY_PARTY_TRAIT_IMMEDIATELY_COMEBACK:
        case Trigger::ENEMY_PARTY_TRAIT_IMMEDIATELY_COMEBACK: {
            int32_t side = own(Trigger::MY_PARTY_TRAIT_IMMEDIATELY_COMEBACK) ? Trigger::MY_CHARA_TRAIT_NUM
                                                                             : Trigger::ENEMY_CHARA_TRAIT_NUM;
            int32_t total = 0;
            for (const auto* unit : battle.GetCharaTraitList(owner.m_TeamNo, side, kind)) total += unit->m_ComebackNum;
            // The trait is taken from the value, but its chance part plays no role: each return
            // counts without a draw.
            return TakeEvent(m_Common01, total, false);
        }
        case Trigger::CHAIN_COUNT: {
            int32_t chain = owner.m_TeamMain->ChainNum();
            bool old = std::exchange(m_OldEventsFg, false);
            // m_Common02 holds the last multiple of value that was reached, not a number of
            // events. With value 10, a chain of 10 holds and marks 10. A jump to 34 then holds
            // once and marks 30, so the next is due at 40.
            if (chain < value + m_Common02) return false;
            // The test for 0 prevents a division by zero; with value 0 the mark stays 0. The mark
            // moves even when old is set, so a chain already under way is passed over without
            // holding.
            m_Common02 = value == 0 ? 0 : chain - chain % value;
            return !old;
        }
        // However many heals came since the last test, they get one draw together. The opposing
        // side is measured by m_HealBySkillNum, not by m_HealNum.
        case Trigger::MY_HP_HEAL:
            return all(m_Common01, owner.m_HealNum, value);
        case Trigger::ENEMY_PARTY_HP_HEAL:
            return all(m_Common01, sum(false, [](const BtlCalcUnitMain& unit) { return unit.m_HealBySkillNum; }),
                       value);

        // From here to the reflections, each event gets its own draw, but only one is handled per
        // test, so several at once are spread over the following calls.
        case Trigger::MY_COUNTER:
            return one(m_Common03, owner.CounterNum, value);
        case Trigger::MY_PARTY_COUNTER:
        case Trigger::ENEMY_PARTY_COUNTER:
            return one(m_Common03,
                       sum(own(Trigger::MY_PARTY_COUNTER), [](const BtlCalcUnitMain& unit) { return unit.CounterNum; }),
                       value);
        case Trigger::MY_AVOUID:
            return one(m_Common04, owner.AvoidNum, value);
        case Trigger::MY_PARTY_AVOUID:
        case Trigger::ENEMY_PARTY_AVOUID:
            return one(m_Common04,
                       sum(own(Trigger::MY_PARTY_AVOUID), [](const BtlCalcUnitMain& unit) { return unit.AvoidNum; }),
                       value);
        case Trigger::MY_REFLECTION:
            return one(m_Common05, owner.ReflectionNum, value);
        case Trigger::MY_PARTY_REFLECTION:
        case Trigger::ENEMY_PARTY_REFLECTION:
            return one(
                m_Common05,
                sum(own(Trigger::MY_PARTY_REFLECTION), [](const BtlCalcUnitMain& unit) { return unit.ReflectionNum; }),
                value);

        // Only the part below 1000 is the chance in this and the next two cases; anything above it
        // is ignored.
        case Trigger::NEW_ATTACK_PER:
            return one(m_Common02, owner.AttackCount, chance);
        case Trigger::NEW_DAMAGE_PER:
            return one(m_Common02, owner.DamageCount, chance);
        case Trigger::DAMAGE_DURING_TEAM_DAMAGE_PROTECT:
            return one(m_Common02, owner.TeamProtectDamageCount, chance);
        case Trigger::MY_IMMEDIATELY_BEFORE_DEAD:
            // Holds once, without a draw, and then not again until m_Common02 is back at 0. The
            // owner must still have at least 1 HP when it is tested.
            if (!m_ImmediatelyBeforeDead || owner.m_HpNow < 1 || m_Common02 != 0) return false;
            m_Common02 = 1;
            return true;
        case Trigger::MY_PARTY_AWAKE_PLUS_BUFF:
        case Trigger::ENEMY_PARTY_AWAKE_PLUS_BUFF:
            return one(m_Common02,
                       sum(own(Trigger::MY_PARTY_AWAKE_PLUS_BUFF),
                           [](const BtlCalcUnitMain& unit) { return unit.UsePlusBuffNum; }),
                       value);
        default:
            break;
    }

    // Cleared effects, counted by their kind.
    if (kind < 0) return false;
    // The range test relies on the order of the enumerators: any kind placed between these two
    // would be handled here, and as a party kind unless it is the own one. The same goes for the
    // ranges below.
    if (trigger >= Trigger::MY_CLEAR_ABNORMAL_STATE && trigger <= Trigger::ENEMY_PARTY_CLEAR_ABNORMAL_STATE) {
        // kind comes from data and indexes both the marks and the units' counters, so it must be
        // checked against the array size before either is touched.
        if (kind >= eAbnormalStateType::NUM) return false;
        if (own(Trigger::MY_CLEAR_ABNORMAL_STATE))
            return one(m_Common06[kind], owner.ClearAbnormalStateNum[kind], chance);
        return one(m_Common07[kind],
                   sum(own(Trigger::MY_PARTY_CLEAR_ABNORMAL_STATE),
                       [=](const BtlCalcUnitMain& unit) { return unit.ClearAbnormalStateNum[kind]; }),
                   chance);
    }
    if (trigger == Trigger::MY_PARTY_CLEAR_ABNORMAL_STATE_ONETIME ||
        trigger == Trigger::ENEMY_PARTY_CLEAR_ABNORMAL_STATE_ONETIME) {
        if (kind >= eAbnormalStateType::NUM) return false;
        // Several clearings of this state since the last test share one draw, unlike the kinds
        // above, which take them singly. Sharing m_Common07 with them does no harm, as an ability
        // has just one trigger.
        return all(m_Common07[kind],
                   sum(own(Trigger::MY_PARTY_CLEAR_ABNORMAL_STATE_ONETIME),
                       [=](const BtlCalcUnitMain& unit) { return unit.ClearAbnormalStateNum[kind]; }),
                   chance);
    }
    if (trigger >= Trigger::MY_CLEAR_SPECIAL_EFFECT && trigger <= Trigger::ENEMY_PARTY_CLEAR_SPECIAL_EFFECT) {
        if (kind >= eSpecialEffectType::NUM) return false;
        // The owner's own clearings are drawn for one by one, while those of a whole side are
        // taken together in one draw.
        if (own(Trigger::MY_CLEAR_SPECIAL_EFFECT))
            return one(m_Common10[kind], owner.m_ClearSpecialEffectNum[kind], chance);
        return all(m_Common10[kind],
                   sum(own(Trigger::MY_PARTY_CLEAR_SPECIAL_EFFECT),
                       [=](const BtlCalcUnitMain& unit) { return unit.m_ClearSpecialEffectNum[kind]; }),
                   chance);
    }
    if (trigger >= Trigger::MY_CLEAR_MINUS_BUFF_VER_ONETIME &&
        trigger <= Trigger::ENEMY_PARTY_CLEAR_MINUS_BUFF_VER_ONETIME) {
        if (kind >= MINUS_EFFECT_NUM) return false;
        // Both forms take everything since the last test in one draw; they differ in whose
        // clearings count and in which marks they use.
        if (own(Trigger::MY_CLEAR_MINUS_BUFF_VER_ONETIME))
            return all(m_Common08[kind], owner.ClearMinusBuffNumForVerOneTime[kind], chance);
        return all(m_Common09[kind],
                   sum(own(Trigger::MY_PARTY_CLEAR_MINUS_BUFF_VER_ONETIME),
                       [=](const BtlCalcUnitMain& unit) { return unit.ClearMinusBuffNumForVerOneTime[kind]; }),
                   chance);
    }
    return false;
}

// The owner received an entry since its list last aged.
bool BtlCalcUnitAbility::ChkNewBuffTrigger(int32_t trigger, int32_t value) {
    auto& battle = *m_UnitMain->m_BattleMain;
    // Nothing is marked as used in this method: an entry matches for as long as its COUNTER is 0,
    // so a second test before that changes would match it again. During an action freeze no entry
    // is considered.
    if (battle.m_ActionFreezeRestSec > 0) return false;
    // m_BuffListLastNo is the last row itself, not a count, hence the <=. Rows with a negative
    // effect are skipped, not taken as the end of the list.
    for (int32_t row = 0; row <= m_UnitMain->m_BuffListLastNo; row++) {
        const auto& entry = m_UnitMain->m_BuffEffectList[row];
        int32_t effect = entry[eBuffListItem::EFFECT];
        if (effect < 0 || entry[eBuffListItem::COUNTER] != 0) continue;
        if (trigger == Trigger::MY_ABNORMAL_IMMEDIATELY || trigger == Trigger::MY_SPECIAL_EFFECT_IMMEDIATELY) {
            int32_t state =
                trigger == Trigger::MY_ABNORMAL_IMMEDIATELY ? ToAbnormalStateIndex(effect) : GetSpecialEffState(effect);
            // For these two kinds the value is a bit mask of states and not a chance. State 1 is
            // bit 0, so 5 (binary 101) accepts states 1 and 3, while 0 accepts any. A state of 0
            // or less means no match, and the test also keeps the shift from being negative.
            if (state > 0 && (value == 0 || (value >> (state - 1) & 1))) return true;
            continue;
        }
        // For received buffs the value is the chance. Only entries that came from a skill are
        // considered, and they must be of the sort asked for, 1 for PLUS and 2 for MINUS. The draw
        // comes last, so each matching entry gets its own until one succeeds: two new entries mean
        // up to two draws.
        int32_t identity = trigger == Trigger::MY_RECEIVED_BUFF_IMMEDIATELY_PLUS ? 1 : 2;
        if (entry[eBuffListItem::BY_SKILL_ID] > 0 && entry[eBuffListItem::SKILL_TYPE] == eBuffSkillType::SKILL &&
            BtlCalcSkillData::GetBuffIdentify(effect, entry[eBuffListItem::VALUE_LEVEL]) == identity &&
            battle.GetRandRangePeplayPercentage() < value)
            return true;
    }
    return false;
}
