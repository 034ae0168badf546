// Which units an effect row hits, and in which order.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Data = BtlCalcUnitData;
using Prm = BtlCalcSkillData::eSkillTarPrmType;
using Check = BtlCalcSkillData::eSkillTarCheckType;
using Range = BtlCalcTypeJudgeData::NumericJudgeRangeKind;

namespace {
struct Candidate {
    int32_t value = 0;
    bool flag = false, out = false;
};

Candidate Value(int32_t value) { return {value, false, false}; }
Candidate Flag(bool flag) { return {0, flag, false}; }
Candidate Both(bool flag) { return {flag, flag, false}; }
constexpr Candidate OUT{0, false, true};

int32_t HpPercent(const BtlCalcUnitMain& unit) { return ToInt(unit.m_HpPer * 100); }

// How far the cool-down has come; without one the skill is ready.
int32_t CoolTimeProgress(const BtlCalcUnitMain& unit) {
    if (unit.m_SecSkillAttackCoolMax <= 0) return 100;
    return ToInt((unit.m_SecSkillAttackCoolMax - unit.m_SecSkillAttackCool) / unit.m_SecSkillAttackCoolMax * 100);
}

// The first state of the list that the unit has counts most.
template <class List, class Has>
int32_t StatePriority(const List& list, Has&& has) {
    for (int32_t i = 0; i < static_cast<int32_t>(list.size()); i++)
        if (has(list[i])) return 12 - i;
    return 0;
}

Candidate CheckHpPercentage(const BtlCalcUnitMain& unit, bool user, int32_t kind, int32_t targetValue) {
    auto judge = BtlCalcSkillTargetData::GetSkillTarCheckTypeData(kind);
    int32_t limit = targetValue % 100, percent = HpPercent(unit);
    if ((user && !judge.IsMyselfTarget) ||
        !judge.IsApplicableAttributeOrAttackTypeOrGender(targetValue / 100 % 10, *unit.m_UnitData))
        return OUT;
    if (judge.NumericJudgmentRange == Range::Less) return limit >= percent ? Value(percent) : OUT;
    if (judge.NumericJudgmentRange == Range::More) return percent >= limit ? Value(percent) : OUT;
    return {};
}

Candidate GetCandidate(const BtlCalcUnitMain& unit, const BtlCalcUnitMain& user, int32_t kind, int32_t targetValue) {
    const auto& data = *unit.m_UnitData;
    const auto& row = BtlCalcSkillData::GetSkillTarData(kind);
    bool self = &unit == &user;
    int32_t gender = data.GetParam(Data::GENDER, true), type = data.GetParam(Data::TYPE, true);
    switch (row.m_CheckParam) {
        case Prm::GENDER:
            if (kind == eSkillTarget::ALLY_GENDER_OTHER_THAN_MYSELF) {
                if (self) return OUT;
                return Flag((targetValue == 1 && gender == eGender::FEMALE) ||
                            (targetValue == 0 && gender == eGender::MALE));
            }
            return Flag(
                (row.m_CheckValueType == BtlCalcSkillData::eSkillTarValueType::FEMALE && gender == eGender::FEMALE) ||
                (row.m_CheckValueType == BtlCalcSkillData::eSkillTarValueType::MALE && gender == eGender::MALE));
        case Prm::TYPE:
            return self && kind == eSkillTarget::ALLY_ATTR_OTHER_THAN_MYSELF ? OUT : Flag(type == targetValue);
        case Prm::ATK_TYPE:
            return self && kind == eSkillTarget::ALLY_ATK_TYPE_OTHER_THAN_MYSELF
                       ? OUT
                       : Both(data.GetParam(Data::ATK_TYPE, true) == targetValue);
        case Prm::PRM_ATK:
            return Value(unit.m_ParamAtkAddBuff);
        case Prm::PRM_DEF:
            return Value(unit.m_ParamDefAddBuff);
        case Prm::PRM_SP:
            return Value(unit.m_ParamSpAddBuff);
        case Prm::HP_REST: {
            bool others = kind == eSkillTarget::ALLY_PRI_HP_HIGH_OTHER_THAN_MYSELF ||
                          kind == eSkillTarget::ALLY_PRI_HP_LOW_OTHER_THAN_MYSELF;
            return self && others ? OUT : Value(HpPercent(unit));
        }
        case Prm::ABNORMAL:
            if (targetValue != 0) return Value(unit.ChkAbnormalStateCheck(targetValue));
            return Value(StatePriority(BtlCalcSkillData::m_ConvAbnormalPriList,
                                       [&](int32_t state) { return unit.ChkAbnormalStateCheck(state); }));
        case Prm::BUFF_MINUS:
            return Value(unit.ChkBuffIdentify(2, true));
        case Prm::BUFF_PLUS:
            return Value(unit.ChkBuffIdentify(1, true));
        case Prm::HP_PERCENTAGE:
            return CheckHpPercentage(unit, self, kind, targetValue);
        case Prm::TRAIT:
            return Both(data.HasTrait(targetValue));
        case Prm::ABNORMAL2:
            return Flag(unit.ChkAbnormalStateCheck(targetValue));
        case Prm::LEARDER_BOSS:
            return Flag(unit.m_BossFg || unit.m_SetPosNo == 0);
        case Prm::MULTIPLE_TYPE:
            return type == 0 ? OUT : Flag(targetValue >> (type - 1) & 1);
        case Prm::MULTIPLE_TRAIT:
            return Flag(data.HasTraitInMask(targetValue));
        case Prm::CT_PERCENTAGE:
            return self ? OUT : Value(CoolTimeProgress(unit));
        case Prm::CERTAIN_P_EFFECT:
            return Both(unit.ChkPlusEffectKind(targetValue));
        case Prm::SPEACIAL_EFFECT:
            if (targetValue != 0) return Value(unit.ChkSpeciallEffStateCheck(targetValue));
            return Value(StatePriority(BtlCalcSkillData::m_ConvSpecialPriList,
                                       [&](int32_t state) { return unit.ChkSpeciallEffStateCheck(state); }));
        case Prm::SPEACIAL_EFFECT2:
            return Flag(unit.ChkSpeciallEffStateCheck(targetValue));
        case Prm::CT_PERCENTAGE2:
            return Value(CoolTimeProgress(unit));
        case Prm::MULTIPLE_TRAIT2:
            return Flag(data.HasTraitOfCodes(targetValue));
        default:
            return {};
    }
}

bool PassesGender(int32_t option, int32_t gender, int32_t userGender) {
    return option == 1   ? gender == eGender::MALE
           : option == 2 ? gender == eGender::FEMALE
           : option == 3 ? gender != userGender
                         : true;
}
}  // namespace

void BtlCalcBattleMain::GetSkillTarUnitList(TargetAnswer& answer, int32_t userTeam, int32_t userPos, int32_t target,
                                            int32_t targetValue, int32_t num, int32_t genderOption) {
    constexpr int32_t ROWS = 10, FORCED = -2;
    for (auto& side : answer) side.fill(0);
    if (target == eSkillTarget::MY_SELF) {
        answer[userTeam][userPos] = 1;
        return;
    }
    const auto& user = Unit(userTeam, userPos);
    const auto& kind = BtlCalcSkillData::GetSkillTarData(target);
    if (kind.m_TargetTeamNo < 0) return;
    int32_t otherTeam = userTeam ^ 1, focus = m_TargetUnitPos[userTeam];
    bool opposingOnly = kind.m_TargetTeamNo == 1, eligible = true;
    bool priority = kind.m_CheckType >= Check::PRI_HIGH;
    int32_t userGender = user.m_UnitData ? user.m_UnitData->GetParam(Data::GENDER, true) : int32_t{eGender::NONE};

    std::array<std::array<int32_t, 3>, ROWS> rows;
    rows.fill({0, -1, 0});
    int32_t count = 0;
    for (int32_t team = 0; team < TEAM_NUM; team++) {
        if ((kind.m_TargetTeamNo == 0 && team != userTeam) || (opposingOnly && team == userTeam)) continue;
        for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
            const auto& unit = Unit(team, pos);
            if (!unit.m_UnitData || !unit.m_UnitAliveFg || unit.m_UnitLastActionFg) continue;
            if (target == eSkillTarget::ALLY_OTHER_THAN_MYSELF && &unit == &user) continue;
            if (!PassesGender(genderOption, unit.m_UnitData->GetParam(Data::GENDER, true), userGender)) {
                eligible = false;
                continue;
            }
            auto candidate = GetCandidate(unit, user, target, targetValue);
            if (candidate.out) continue;
            if (priority) eligible = false;
            if ((kind.m_CheckType == Check::EQUAL && !candidate.flag) ||
                (kind.m_CheckType == Check::NOT_EQUAL && candidate.flag)) {
                if (opposingOnly && pos == focus) eligible = false;
                continue;
            }
            if (count < ROWS) rows[count] = {candidate.value, team, pos};
            count++;
            answer[team][pos] = -1;
        }
    }

    int32_t forced = -1;  // a position of the other team
    if (opposingOnly) {
        int32_t provoking = m_ProvocationUnitPos[otherTeam];
        if (provoking >= 0 && answer[otherTeam][provoking] == -1)
            forced = provoking;
        else if (eligible && focus >= 0)
            forced = focus;
    }

    if (priority) {
        bool ascending = kind.m_CheckType == Check::PRI_LOW || kind.m_CheckType == Check::PRI_NOT_EQUAL;
        if (forced >= 0)
            for (auto& row : rows)
                if (row[1] == otherTeam && row[2] == forced) row[0] = ascending ? -99999999 : 99999999;
        GetSort(rows.data(), ascending, std::min(count, ROWS));
        ContSortListRandom(rows);
        for (auto& side : answer) side.fill(0);
        for (int32_t r = 0; r < std::min(num, ROWS); r++)
            if (rows[r][1] >= 0) answer[rows[r][1]][rows[r][2]] = 1 << r;
        return;
    }

    // Gives the entry reached after so many entries that pass the test.
    auto nth = [&](int32_t skip, auto&& test) -> int32_t* {
        for (auto& side : answer)
            for (int32_t& entry : side)
                if (test(entry) && skip-- == 0) return &entry;
        return nullptr;
    };
    if (target == eSkillTarget::ALL_RANDOM || target == eSkillTarget::ALLY_RANDOM ||
        target == eSkillTarget::ENEMY_RANDOM) {
        if (forced >= 0) answer[otherTeam][forced] = 1;
        if (count == 0) return;
        for (int32_t pick = forced >= 0 ? 1 : 0; pick < num; pick++) {
            int32_t* entry = nth(GetRandRangeReplay(0, count - 1), [](int32_t value) { return value != 0; });
            if (entry) *entry = (*entry == -1 ? 0 : *entry) | 1 << pick;
        }
        return;
    }

    if (forced >= 0) answer[otherTeam][forced] = FORCED;
    int32_t left = 0;
    for (const auto& side : answer) left += static_cast<int32_t>(std::count(side.begin(), side.end(), -1));
    int32_t picks = std::min(left, num);
    if (picks > 0) {
        std::array<int32_t, ROWS> order;
        GetRandListReplay(std::span(order).first(left));
        for (int32_t j = 0; j < picks; j++)
            *nth(order[j], [](int32_t value) { return value != 0 && value != FORCED; }) = 1
                                                                                          << (forced >= 0 ? j + 1 : j);
    }
    if (forced >= 0) answer[otherTeam][forced] = 1;
}

// Rows of the same value change places at random.
void BtlCalcBattleMain::ContSortListRandom(std::array<std::array<int32_t, 3>, 10>& rows) {
    const auto copy = rows;
    constexpr int32_t ROWS = 10;
    for (int32_t first = 0; first < ROWS - 1 && copy[first][1] >= 0;) {
        int32_t end = first + 1;
        while (end < ROWS && copy[end][1] >= 0 && copy[end][0] == copy[first][0]) end++;
        if (int32_t length = end - first; length > 1) {
            std::array<int32_t, ROWS> order;
            GetRandListReplay(std::span(order).first(length));
            for (int32_t i = 0; i < length; i++) rows[first + i] = copy[first + order[i]];
        }
        first = end;
    }
}
