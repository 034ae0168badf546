#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlEvents.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcBattleMain::eActionListItem;
using StartItem = BtlCalcBattleMain::eSpBattleStartBSActionListItem;
using Action = BtlCalcDefine::eActionType;

namespace {
// Counters and the skills of abilities stand before all others.
bool IsFront(int32_t type) {
    return BtlCalcDefine::IsCounter(type) || type == Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION ||
           type == Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION;
}
bool IsItem(int32_t type) { return type == Action::BTL_ITEM_SKILL || type == Action::BTL_STOCK_ITEM_SKILL; }

template <class List>
void Remove(List& list, size_t row, int32_t cleared) {
    std::move(list.begin() + row + 1, list.end(), list.begin() + row);
    list.back().fill(cleared);
}
template <class List, class Row>
void Insert(List& list, size_t row, const Row& value) {
    std::move_backward(list.begin() + row, list.end() - 1, list.end());
    list[row] = value;
}
}  // namespace

// The flags with which the unit waits for the action must not outlive its row.
void BtlCalcBattleMain::DropAction(const ActionRow& row) {
    if (row[Item::TEAM_NO] >= 0) Unit(row[Item::TEAM_NO], row[Item::POS_NO]).SetActionDropped(row[Item::ACTION_TYPE]);
}

bool BtlCalcBattleMain::SetActionListReq(int32_t teamNo, int32_t unitPos, int32_t type, int32_t targetPos) {
    ActionRow request{teamNo, unitPos, type, targetPos, -1, -1, -1};
    bool first = type == Action::SKILL_ATTACK || type == Action::HEAT_ACTION;
    if (teamNo == eTeamNo::PLAYER && (first || IsItem(type))) {
        size_t pos = 0;
        auto skips = [&](const ActionRow& row) {
            int32_t other = row[Item::ACTION_TYPE];
            return IsFront(other) || (row[Item::TEAM_NO] == eTeamNo::PLAYER &&
                                      (other == Action::SKILL_ATTACK || other == Action::HEAT_ACTION));
        };
        while (first && pos < m_ActionList.size() && skips(m_ActionList[pos])) pos++;
        if (pos == m_ActionList.size()) pos = 0;
        ActionRow lost = m_ActionList.back();
        Insert(m_ActionList, pos, request);
        DropAction(lost);
        return true;
    }
    for (const auto& row : m_ActionList) {
        if (row[Item::TEAM_NO] != teamNo || row[Item::POS_NO] != unitPos) continue;
        int32_t other = row[Item::ACTION_TYPE];
        if (IsFront(other) || (other == Action::NORMAL && type == Action::HEAT_ACTION)) continue;
        if (other != type) DropAction(request);
        return true;
    }
    for (auto& row : m_ActionList)
        if (row[Item::TEAM_NO] == -1) {
            row = request;
            return true;
        }
    DropAction(request);
    return false;
}

void BtlCalcBattleMain::SetActionListReqForCounter(int32_t teamNo, int32_t unitPos, int32_t targetTeamNo,
                                                   int32_t targetPos, bool byDefence) {
    if (m_ActionList.back()[Item::ACTION_TYPE] != -1) return;
    for (size_t i = 0; i < m_ActionList.size(); i++) {
        auto& row = m_ActionList[i];
        if (!IsCounter(row[Item::ACTION_TYPE])) {
            int32_t type = Action::COUNTER_ENEMY + (teamNo == targetTeamNo ? 1 : 0) + (byDefence ? 5 : 0);
            return Insert(m_ActionList, i, ActionRow{teamNo, unitPos, type, targetPos, 1, -1, -1});
        }
        if (row[Item::TEAM_NO] == teamNo && row[Item::POS_NO] == unitPos && row[Item::TARGET_POS_NO] == targetPos &&
            row[Item::COUNTER_NUM] < COMBO_MAX) {
            row[Item::COUNTER_NUM]++;
            return;
        }
    }
}

void BtlCalcBattleMain::SetActionListReqForActAbilityBySkillMaster(int32_t teamNo, int32_t unitPos, int32_t skillId,
                                                                   int32_t skillLevel, bool withMotion) {
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId);
    if (!skill || skill->GetParam(BtlSkillRecord::USE_TYPE) != eSkillUseType::BTL_ABILITY ||
        m_ActionList.back()[Item::ACTION_TYPE] != -1)
        return;
    int32_t type =
        withMotion ? Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION : Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION;
    ActionRow request{teamNo, unitPos, type, -1, -1, skillId, skillLevel};
    if (std::find(m_ActionList.begin(), m_ActionList.end(), request) != m_ActionList.end()) return;
    size_t pos = 0;
    while (IsFront(m_ActionList[pos][Item::ACTION_TYPE])) pos++;
    Insert(m_ActionList, pos, request);
}

void BtlCalcBattleMain::SetSpBattleStartBSActionList(int32_t teamNo, int32_t unitPos, int32_t targetPos,
                                                     int32_t order) {
    for (const auto& row : m_SpBattleStartBSActionList)
        if (row[StartItem::USE_FG] && row[StartItem::TEAM_NO] == teamNo && row[StartItem::POS_NO] == unitPos) return;
    for (auto& row : m_SpBattleStartBSActionList)
        if (!row[StartItem::USE_FG]) {
            row = {1, teamNo, unitPos, targetPos, order};
            return;
        }
}

bool BtlCalcBattleMain::CancelActionList(int32_t teamNo, int32_t unitPos, int32_t type, bool single) {
    bool removed = false;
    for (size_t i = 0; i < m_ActionList.size();) {
        const auto& row = m_ActionList[i];
        if (row[Item::TEAM_NO] != teamNo || row[Item::POS_NO] != unitPos || row[Item::ACTION_TYPE] != type) {
            i++;
            continue;
        }
        Remove(m_ActionList, i, -1);
        removed = true;
        if (single) break;
    }
    // With nothing left in the queue it may ask again.
    if (removed && ChkActionList(teamNo, unitPos) == -1) Unit(teamNo, unitPos).m_CpuActionTypeReq = -1;
    return removed;
}

bool BtlCalcBattleMain::CancelSpBattleStartBSActionList(int32_t teamNo, int32_t unitPos, bool single) {
    bool removed = false;
    for (size_t i = 0; i < m_SpBattleStartBSActionList.size();) {
        const auto& row = m_SpBattleStartBSActionList[i];
        if (!row[StartItem::USE_FG] || row[StartItem::TEAM_NO] != teamNo || row[StartItem::POS_NO] != unitPos) {
            i++;
            continue;
        }
        Remove(m_SpBattleStartBSActionList, i, 0);
        removed = true;
        if (single) break;
    }
    return removed;
}

int32_t BtlCalcBattleMain::ChkActionList(int32_t teamNo, int32_t unitPos) const {
    for (const auto& row : m_ActionList)
        if (row[Item::TEAM_NO] == teamNo && row[Item::POS_NO] == unitPos) return row[Item::ACTION_TYPE];
    return -1;
}

bool BtlCalcBattleMain::CheckActionListEntry(int32_t teamNo, int32_t unitPos, int32_t type) const {
    int32_t first = ChkActionList(teamNo, unitPos);
    return first != -1 && (type == -1 || first == type);
}

int32_t BtlCalcBattleMain::GetSpBattleStartBSActionCount() const {
    return static_cast<int32_t>(std::count_if(m_SpBattleStartBSActionList.begin(), m_SpBattleStartBSActionList.end(),
                                              [](auto& row) { return row[StartItem::USE_FG] != 0; }));
}

int32_t BtlCalcBattleMain::GetCounterComboActionList(int32_t type, int32_t teamNo, int32_t unitPos, int32_t targetPos,
                                                     int32_t comboMax) {
    int32_t num = 0;
    for (; num < comboMax; num++) {
        const auto& row = m_ActionList[0];
        if (row[Item::TEAM_NO] != teamNo || row[Item::POS_NO] != unitPos || row[Item::ACTION_TYPE] != type ||
            row[Item::TARGET_POS_NO] != targetPos)
            break;
        Remove(m_ActionList, 0, -1);
    }
    return num;
}

bool BtlCalcBattleMain::GetActionList(ActionRow& row) {
    row = {-1, -1, 0, -1, -1, -1, -1};
    int32_t order = 0;
    for (const auto& start : m_SpBattleStartBSActionList)
        if (start[StartItem::USE_FG]) order = std::max(order, start[StartItem::ORDER]);
    for (size_t i = 0; i < m_SpBattleStartBSActionList.size(); i++) {
        auto start = m_SpBattleStartBSActionList[i];
        if (!start[StartItem::USE_FG] || start[StartItem::ORDER] != order) continue;
        row = {start[StartItem::TEAM_NO],
               start[StartItem::POS_NO],
               Action::SKILL_ATTACK,
               start[StartItem::TARGET_POS_NO],
               -1,
               -1,
               -1};
        Remove(m_SpBattleStartBSActionList, i, 0);
        if (Unit(row[Item::TEAM_NO], row[Item::POS_NO]).m_UnitAliveFg) return true;
        DropAction(row);
    }
    while (true) {
        row = m_ActionList[0];
        Remove(m_ActionList, 0, -1);
        if (row[Item::TEAM_NO] == -1) return false;
        int32_t focus = m_TargetUnitPos[row[Item::TEAM_NO]];
        if (row[Item::ACTION_TYPE] == Action::NORMAL && focus >= 0) row[Item::TARGET_POS_NO] = focus;
        if (Unit(row[Item::TEAM_NO], row[Item::POS_NO]).m_UnitAliveFg) return true;
        DropAction(row);
    }
}

void BtlCalcBattleMain::SetActionListClear() {
    auto rows = m_ActionList;
    for (auto& row : m_ActionList) row.fill(-1);
    for (const auto& row : rows) DropAction(row);
    for (auto& row : m_SpBattleStartBSActionList) {
        if (row[StartItem::USE_FG])
            Unit(row[StartItem::TEAM_NO], row[StartItem::POS_NO]).SetActionDropped(Action::SKILL_ATTACK);
        row.fill(0);
    }
}

bool BtlCalcBattleMain::SetActionReq(int32_t teamNo, int32_t unitPos, int32_t type, int32_t targetPos, bool powerUp) {
    return !m_CalcMain->m_View.ChkTutoActionReq() && Unit(teamNo, unitPos).SetActionReq(type, targetPos, powerUp);
}

void BtlCalcBattleMain::SetQteActionRequest(float per, int32_t targetPos) {
    if (m_ActionNextTeamNo < 0 || m_ActionNextUnitPos < 0) return;
    auto& team = *m_TeamMain[m_ActionNextTeamNo];
    const auto* skill = m_CalcMain->m_Rules.m_Skill.Get(m_ActionNextSkillId);
    int32_t roughly = skill->GetParam(BtlSkillRecord::ROUGHLY);
    if (roughly >= 0 && roughly <= 2 && !m_CalcMain->m_Rules.GetAttackAttributeZan(*skill))
        m_CalcMain->m_View.SetCameraShakeReq(ATTACK_CAM_SHAKE_SEC);
    if (IsItem(m_ActionNextActionType))
        team.SetBtlItemSkillId(m_ActionNextSkillId, m_ActionNextSkillLevel,
                               m_ActionNextActionType == Action::BTL_ITEM_SKILL ? BtlCalcTeamMain::eBtlItemType::FIELD
                                                                                : BtlCalcTeamMain::eBtlItemType::STOCK,
                               -1);
    if (targetPos >= 0) m_ActionNextTarUnitPos = targetPos;
    m_ActionNextTarUnitPos =
        team.SetActionActivateReq(m_ActionNextUnitPos, m_ActionNextActionType, m_ActionNextTarUnitPos);
    team.m_LastTarUnitPos = m_ActionNextTarUnitPos;
    team.m_UnitMain[m_ActionNextUnitPos]->m_UnitSkill.GetSkillTargetUnitList(m_ActionNextSkillId,
                                                                             m_ActionNextActionType);
    team.SetActionActivate(m_ActionNextUnitPos, m_ActionNextSkillId, m_ActionNextSkillLevel, per);
}

void BtlCalcBattleMain::SetQteChargePer(int32_t per) {
    for (int32_t& place : m_QteChargeList)
        if (place < 0) {
            place = per;
            return;
        }
}

void BtlCalcBattleMain::SetHeatQteMovieSec(float sec) {
    m_ActionFreezeRestSec = m_ActionFreezeRestSec - HEAT_ACTION_ADD_TEMP + sec + HEAT_ACTION_SUB_SEC;
    m_ActionActivateRestSec = m_ActionActivateRestSec - HEAT_ACTION_ADD_TEMP + sec + HEAT_ACTION_SUB_SEC;
    m_QteCutinFg = true;
}

void BtlCalcBattleMain::SetBtlItemSkillFinish(int32_t type) {
    auto& team = *m_TeamMain[eTeamNo::PLAYER];
    team.m_BtlItemSkillFg = false;
    team.SetBtlItemSkillId(-1, 1, type, -1);
    m_ActionFreezeRestSec = 0.1f;
}

void BtlCalcBattleMain::SetBtlItemSkillCancel() { m_TeamMain[eTeamNo::PLAYER]->m_BtlItemSkillFg = false; }

int32_t BtlCalcBattleMain::GetCPUQteChargePer(int32_t skillId) const {
    if (m_BattleKind == eBattleKind::PvP) return m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_QTE_AUTO_PER);
    const auto* skill = m_CalcMain->m_Rules.m_Skill.Get(skillId);
    for (int32_t row = 0; row < BtlSkillRecord::EFF_ROW_NUM; row++)
        if (BtlCalcSkillData::GetEffItem(skill->GetEff(row, BtlSkillRecord::TYPE)) == BUFF_CONTRAINDICATION) return 100;
    return m_CalcMain->GetBtlOtherDataList(BtlOtherData::QTE_AUTO_PER);
}

void BtlCalcBattleMain::ContBattleActionActivate(float per) {
    if (m_ActionNextTeamNo >= 0 && m_ActionNextUnitPos >= 0)
        m_TeamMain[m_ActionNextTeamNo]->SetActionActivate(m_ActionNextUnitPos, m_ActionNextSkillId,
                                                          m_ActionNextSkillLevel, per);
}

void BtlCalcBattleMain::ContBattleActionRequestUpdate() {
    float dt = m_BattleSpeedSec;
    m_ActionFreezeFg = false;
    if (m_WaveAfterCutinWaitFg) return;
    if (m_ActionFreezeRestSec > 0) {
        m_ActionFreezeRestSec -= dt;
        m_ActionActivateRestSec -= dt;
        if (m_ActionFreezeRestSec > 0) m_SkipStartSec -= dt;
        if (m_ActionActivateRestSec <= 0 && !m_ActionActivateFg) {
            int32_t type = m_ActionNextActionType;
            BtlEvents::Tell({.kind = BtlEvent::eKind::ACTION,
                             .teamNo = m_ActionNextTeamNo,
                             .unitPos = m_ActionNextUnitPos,
                             .effect = type,
                             .fix = m_ActionNextSkillId});
            if (m_ActionQteType != eActionQteType::DIRECT) {
                int32_t roughly =
                    m_CalcMain->m_Rules.m_Skill.Get(m_ActionNextSkillId)->GetParam(BtlSkillRecord::ROUGHLY);
                if (type != Action::NORMAL && type != Action::ATTRIBUTE && !IsItem(type) && roughly >= 0 &&
                    roughly <= 2)
                    m_CalcMain->m_View.SetCameraShakeReq(ATTACK_CAM_SHAKE_SEC);
                ContBattleActionActivate(m_ActionQteType == eActionQteType::AFTER ? -100.0f : -1.0f);
            }
            if (m_ActionNextTeamNo == eTeamNo::ENEMY && type == Action::HEAT_ACTION)
                m_MissionMain.SetEnemyHeatActionNumAdd();
            m_ActionActivateFg = true;
            m_QteCutinFg = m_SkillAttackCutinFg = false;
            if (m_ActionNextTeamNo >= 0 && m_ActionNextUnitPos >= 0) {
                if (type != Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION) {
                    ContBuffFractureTrigger();
                    ContBuffDrunkTrigger();
                    ContProcDiseaseInfection();
                }
                m_TeamMain[m_ActionNextTeamNo]->m_LastActionUnitPos = m_ActionNextUnitPos;
                m_TeamMain[m_ActionNextTeamNo]->m_LastActionType = type;
            }
            if (IsItem(type))
                m_TeamMain[eTeamNo::PLAYER]->SetBtlItemFromFieldToStock();
            else
                m_ActionNextActionType = -1;
        }
        if (m_ActionFreezeRestSec > 0)
            m_ActionFreezeFg = true;
        else
            m_ActionFreezeRestSec = 0;
        return;
    }
    if (m_LimitBattleRestSec <= 0.3f) return;
    if (m_SkillAttackAfterSec > 0) {
        m_SkillAttackAfterSec -= dt;
        return;
    }
    const auto& enemies = m_TeamMain[eTeamNo::ENEMY]->m_UnitMain;
    if (std::none_of(enemies.begin(), enemies.end(), [](auto& unit) { return unit->m_UnitAliveFg; })) return;
    ActionRow row;
    if (GetActionList(row))
        SetActionStart(row);
    else
        AddCount(m_ActionRequestWaitCnt, 1);
}

void BtlCalcBattleMain::SetActionWindow(float freezeSec, float activateSec) {
    m_ActionFreezeRestSec = freezeSec;
    m_ActionActivateRestSec = activateSec;
}

// What the unit does now, with its motion and its voice.
BtlCalcBattleMain::ChosenSkill BtlCalcBattleMain::ChooseSkill(const ActionRow& row) {
    using Anime = BtlCalcUnitMain::eCharaAnimeItem;
    using Voice = BtlCalcCore::eVoiceType;
    const int32_t teamNo = row[Item::TEAM_NO], unitPos = row[Item::POS_NO], type = row[Item::ACTION_TYPE];
    auto& team = *m_TeamMain[teamNo];
    auto& unit = *team.m_UnitMain[unitPos];
    auto& data = *unit.m_UnitData;
    auto& view = m_CalcMain->m_View;
    const bool enemy = teamNo == eTeamNo::ENEMY;
    const int32_t attributeSkill = m_CalcMain->GetBtlOtherDataList(BtlOtherData::ATK_ATTRIBUTE_SKILL_ID);
    ChosenSkill chosen{.actionType = type, .slashSec = ATTACK_SLASH_EFF_SEC_ATTRIBUTE};
    auto attackWindow = [&] { SetActionWindow(ATTACK_FREEZE_SEC_ATTRIBUTE, ATTACK_ACTIVATE_SEC_ATTRIBUTE); };
    // No action, only a pause.
    auto restrained = [&] {
        if (enemy) unit.SetCharaAnimeReq(Anime::ATTACK);
        m_SkillAttackAfterSec = enemy ? RELEASE_RESTRANINT_TERM_EN : RELEASE_RESTRANINT_TERM_PL;
    };
    // Fascination and drunkenness leave a plain attack of the action.
    auto changedAttack = [&](int32_t newType) {
        unit.SetCharaAnimeReq(Anime::ATTACK);
        view.SetPlayVoice(teamNo, unitPos, Voice::BTL_ATTACK);
        team.SetSkillAttackNumAdd(1);
        attackWindow();
        chosen.actionType = newType;
        chosen.id = attributeSkill;
    };

    switch (type) {
        case Action::ATTRIBUTE:
            attackWindow();
            if (unit.CheckFearAndProc(type)) {
                unit.SetCharaAnimeReq(Anime::NONE);
                break;
            }
            chosen.id = attributeSkill;
            unit.SetCharaAnimeReq(Anime::ATTACK);
            view.SetPlayVoice(teamNo, unitPos, Voice::BTL_ATTACK);
            break;
        case Action::SKILL_ATTACK:
            if (unit.CheckFearAndProc(type)) {
                attackWindow();
                m_SkillAttackAfterSec = 0;
            } else if (unit.CheckRestranintAndProcForBattleSkill()) {
                restrained();
            } else if (unit.CheckFascinationAndProcForBattleSkill()) {
                changedAttack(Action::FASCINATION_SKILL_ATTACK);
            } else {
                chosen.id = data.GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true);
                chosen.level = data.GetParam(BtlCalcUnitData::SKILL_ATTACK_LEVEL, true);
                if (enemy) {
                    SetActionWindow(ATTACK_FREEZE_SEC_SKILL_ATTACK_EN, ATTACK_ACTIVATE_SEC_SKILL_ATTACK_EN);
                    chosen.slashSec = ATTACK_SLASH_EFF_SEC_SKILL_ATTACK_EN;
                } else {
                    SetActionWindow(ATTACK_FREEZE_SEC_SKILL_ATTACK, ATTACK_ACTIVATE_SEC_SKILL_ATTACK);
                    chosen.slashSec = ATTACK_SLASH_EFF_SEC_SKILL_ATTACK_PL;
                    m_SkillAttackAfterSec = ATTACK_AFTER_SEC_SKILL_ATTACK;
                }
                unit.SetCharaAnimeReq(Anime::SKILL_ATTACK);
                m_CalcMain->SetPlaySkillVoice(teamNo, unitPos, Voice::BTL_SKILL_ATK, chosen.id);
                team.SetSkillAttackNumAdd(1);
                m_SkillAttackCutinFg = true;
            }
            break;
        case Action::HEAT_ACTION: {
            bool sober = unit.m_AutoHeatReqByDrunk && !unit.ChkSpeciallEffStateCheck(eSpecialEffectType::DRUNK);
            if (sober) unit.m_AutoHeatReqByDrunk = false;
            if (sober || unit.m_UnitLastActionFg || team.m_HeatGaugeNow + team.m_HeatGaugeUseReq < 0) {
                team.SetHeatActionCancel(unitPos);
            } else if (unit.CheckFearAndProc(type)) {
                attackWindow();
            } else if (unit.CheckRestranintAndProcForHeatAction()) {
                restrained();
            } else if (unit.CheckFascinationAndProcForHeatAction()) {
                changedAttack(Action::FASCINATION_SKILL_ATTACK);
            } else if (unit.CheckDrunkAndProcForHeatAction()) {
                changedAttack(Action::DRUNK_HEAT_TO_NORMAL_ATTACK);
            } else {
                chosen.id = data.GetHeatActionSkillId2(unit.m_PowerUpHeatFg);
                chosen.level = data.GetHeatActionSkillLevel2(unit.m_PowerUpHeatFg);
                SetActionWindow(ATTACK_FREEZE_SEC_HEAT_ACTION, ATTACK_ACTIVATE_SEC_HEAT_ACTION);
                if (enemy) chosen.slashSec = ATTACK_SLASH_EFF_SEC_HEAT_ACTION_EN;
                team.m_CpuMain->AddHeatUseNum(unitPos, data.m_EnemyHeatActionType);
                m_CalcMain->SetPlaySkillVoice(teamNo, unitPos, Voice::BTL_HACT_ATK, chosen.id);
                team.SetHeatActionNumAdd(1);
            }
            break;
        }
        case Action::BTL_ITEM_SKILL:
        case Action::BTL_STOCK_ITEM_SKILL:
            SetActionWindow(ATTACK_FREEZE_SEC_ITEM_SKILL2, ATTACK_ACTIVATE_SEC_ITEM_SKILL2);
            team.GetBtlItemSkillId(chosen.id, chosen.level,
                                   type == Action::BTL_ITEM_SKILL ? BtlCalcTeamMain::eBtlItemType::FIELD
                                                                  : BtlCalcTeamMain::eBtlItemType::STOCK);
            break;
        case Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION:
        case Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION:
            chosen.id = row[Item::SKILL_ID_FOR_ACT_ABILITY];
            chosen.level = row[Item::SKILL_LV_FOR_ACT_ABILITY];
            team.SetSkillAttackNumAdd(1);
            if (type == Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION) {
                attackWindow();
                unit.SetCharaAnimeReq(Anime::ATTACK);
                m_CalcMain->SetPlaySkillVoice(teamNo, unitPos, Voice::BTL_SKILL_ATK, chosen.id);
            } else {
                SetActionWindow(0.1f, 0.1f);
            }
            break;
        case Action::COUNTER_ENEMY:
        case Action::COUNTER_ALLY:
        case Action::COUNTER_ENEMY_BY_DEF:
        case Action::COUNTER_ALLY_BY_DEF: {
            bool byDefence = type == Action::COUNTER_ENEMY_BY_DEF || type == Action::COUNTER_ALLY_BY_DEF;
            attackWindow();
            chosen.id = m_CalcMain->GetBtlOtherDataList(GetSkillIdFromAttackCount(row[Item::COUNTER_NUM], byDefence));
            unit.SetCharaAnimeReq(Anime::ATTACK);
            view.SetPlayVoice(teamNo, unitPos, Voice::BTL_SKILL_ATK);
            break;
        }
        default:
            break;
    }
    return chosen;
}

void BtlCalcBattleMain::SetActionStart(const ActionRow& row) {
    // Whatever the last window left must not activate again.
    m_ActionActivateFg = true;
    const auto [type, skillId, skillLevel, slashSec] = ChooseSkill(row);
    const int32_t teamNo = row[Item::TEAM_NO], unitPos = row[Item::POS_NO];
    const bool enemy = teamNo == eTeamNo::ENEMY;
    auto& team = *m_TeamMain[teamNo];
    auto& unit = *team.m_UnitMain[unitPos];
    auto& view = m_CalcMain->m_View;
    if (skillId < 0) {
        if (IsItem(type)) DropAction(row);  // it was touched as it went into the stock
        unit.m_CpuActionTypeReq = -1;
        return;
    }

    SetMvpPointActionAdd(teamNo, unitPos, type);
    int32_t targetPos = team.SetActionActivateReq(unitPos, type, row[Item::TARGET_POS_NO]);
    m_ActionNextTeamNo = teamNo;
    m_ActionNextUnitPos = unitPos;
    m_ActionNextTarUnitPos = targetPos;
    m_ActionNextActionType = type;
    m_ActionNextSkillId = skillId;
    m_ActionNextSkillLevel = skillLevel;
    m_ActionActivateFg = false;
    AddCount(m_ActionWaveNum, 1);
    m_QteChargePer2 = 0;

    const auto* skill = m_CalcMain->m_Rules.m_Skill.Get(skillId);
    bool skip = m_CalcMain->m_BattleSkipFg;
    if (skip || m_CalcMain->ChkBtlReplay() || team.m_AiLevel == eAiLevel::AUTO || team.m_AiLevel == eAiLevel::ENEMY ||
        (enemy && team.m_AiLevel == eAiLevel::NONE)) {
        m_QteChargePer2 = GetCPUQteChargePer(skillId);
        m_ActionQteType = eActionQteType::NONE;
    } else {
        m_ActionQteType = skill->GetSkillQteType();
        if (m_ActionQteType != eActionQteType::NONE && IsItem(type)) {
            float sec = BtlItemInputSecPlaySpeedRated() + DROP_ITEM_CUTIN_TITLE_SEC + 0.5f;
            SetActionWindow(sec, sec);
        } else if (m_ActionQteType != eActionQteType::NONE && type == Action::HEAT_ACTION) {
            float sec = m_ActionFreezeRestSec + HEAT_ACTION_ADD_TEMP;
            SetActionWindow(sec, sec);
        }
    }

    if (skip) {
        SetActionWindow(0.001f, 0.001f);
        m_ReplayCont.SetActivateSkill(skillId, teamNo, unitPos, targetPos, m_SkipStartSec, m_ActionWaveNum, type);
    }

    int32_t roughly = skillId >= 1 ? skill->GetParam(BtlSkillRecord::ROUGHLY) : 0;
    int32_t aim = skill->GetEff(0, BtlSkillRecord::TARGET_TYPE);
    if (roughly == eSkillRoughly::ATK_DAMAGE_RANGE) {
        m_ActionNextTarUnitPos = -2;
    } else if (roughly != 0 && BtlCalcSkillData::GetFromSkillTargetToTargetNum(aim) != 0) {
        if (BtlCalcSkillData::GetFromSkillTargetToTeamNo(aim) == 1) m_ActionNextTarUnitPos = -2;
        if (BtlCalcSkillData::GetFromSkillTargetToTeamNo(aim) == 0) m_ActionNextTarUnitPos = -3;
    }
    if (IsCounter(type))
        unit.m_UnitSkill.GetSkillTargetUnitListForCounter(type, row[Item::TARGET_POS_NO]);
    else
        unit.m_UnitSkill.GetSkillTargetUnitList(skillId, type);
    if (m_ActionQteType != eActionQteType::NONE)
        m_QteChargeList.fill(-1);
    else
        view.SetEffectAttackReq(teamNo, unitPos, type, skillId, m_ActionNextTarUnitPos, slashSec, 0);

    if (type == Action::ATTRIBUTE) m_CollectDataCont.RecordUnitNormalAttack(teamNo, unitPos);
    if (type == Action::SKILL_ATTACK) m_CollectDataCont.RecordUnitBattleSkillInvoke(teamNo, unitPos);
    if (type == Action::HEAT_ACTION) m_CollectDataCont.RecordUnitHeatActionInvoke(teamNo, unitPos);
}

namespace {
// Damage that acting does to the acting unit itself.
bool TakeActingDamage(BtlCalcBattleMain& battle, BtlCalcUnitMain& unit, int32_t damage, int32_t cutKind) {
    if (damage < 1 || unit.m_TeamMain->OpTeam().ChkTeamExtinctionPre()) return false;
    const auto& calc = *battle.m_CalcMain;
    int32_t cut = unit.GetBuffLevelOf(BUFF_CON_DAMAGE_CUT, 0) + unit.GetBuffLevelOf(BUFF_CON_DAMAGE_CUT, cutKind);
    if (cut > 999)
        damage = 0;
    else if (cut > 0)
        damage -= ToInt(static_cast<float>(cut) / 1000 * static_cast<float>(damage));
    if (battle.m_BattleKind == eBattleKind::PvP)
        damage = ToInt(static_cast<float>(calc.GetBtlOtherDataList(BtlOtherData::PVP_FRACTURE_DAMAGE_PER)) / 100 *
                       static_cast<float>(damage));
    damage = std::max(damage, 0);
    unit.SetDamageList({.damage = damage, .stat = BtlCalcDefine::eDamageStat::NORMAL});
    if (unit.m_TeamNo == eTeamNo::ENEMY) battle.m_Setting->SetAggregateWaveDamageAdd(damage);
    unit.m_ModelShakeFractureOrDrunkReq = true;
    return true;
}
}  // namespace

void BtlCalcBattleMain::ContBuffFractureTrigger() {
    auto& unit = Unit(m_ActionNextTeamNo, m_ActionNextUnitPos);
    int32_t damage = unit.GetBuffLevel(BUFF_FRACTURE);
    AddCount(damage, unit.GetBuffLevel(BUFF_FRACTURE2));
    if (TakeActingDamage(*this, unit, damage, 3)) m_CalcMain->m_View.SetPlaySe(BtlCalcCore::eSe::COND_BONE, 0);
}

void BtlCalcBattleMain::ContBuffDrunkTrigger() {
    auto& unit = Unit(m_ActionNextTeamNo, m_ActionNextUnitPos);
    TakeActingDamage(*this, unit, unit.GetBuffLevel(BUFF_DRUNK), 5);
}

void BtlCalcBattleMain::ContProcDiseaseInfection() {
    static constexpr std::array<int32_t, UNIT_NUM> lineUps[TEAM_NUM] = {{0, 1, 2, 3, 4}, {3, 1, 0, 2, 4}};
    const auto& lineUp = lineUps[m_ActionNextTeamNo];
    auto place = std::find(lineUp.begin(), lineUp.end(), m_ActionNextUnitPos) - lineUp.begin();
    auto& unit = Unit(m_ActionNextTeamNo, m_ActionNextUnitPos);
    int32_t interval = m_CalcMain->GetBtlOtherDataList(BtlOtherData::DISEASE_DAMAGE_INTERVAL);
    for (const auto* entry : unit.GetBuffEffectAllList(BUFF_DISEASE)) {
        int32_t rest = (*entry)[eBuffListItem::REST_SEC], fix = (*entry)[eBuffListItem::VALUE_FIX];
        for (auto side : {place - 1, place + 1}) {
            if (side < 0 || side >= UNIT_NUM) continue;
            auto& neighbour = Unit(m_ActionNextTeamNo, lineUp[side]);
            if (!neighbour.m_UnitData || !neighbour.m_UnitAliveFg || rest <= interval) continue;
            if (GetRandRangePeplayPercentage() >= fix) continue;
            float share = static_cast<float>(rest) / static_cast<float>((*entry)[eBuffListItem::REST_SEC_MAX]);
            neighbour.SetBuffEffectList(
                {.skillSys = eSkillSys::ACTIVE,
                 .effect = BUFF_DISEASE,
                 .restMilli = rest,
                 .valueFix = fix,
                 .valueLevel = ToInt(share * static_cast<float>((*entry)[eBuffListItem::VALUE_LEVEL])),
                 .teamNo = m_ActionNextTeamNo,
                 .unitPos = neighbour.m_SetPosNo,
                 .abilityId = (*entry)[eBuffListItem::BY_ABIRITY_ID],
                 .skillId = (*entry)[eBuffListItem::BY_SKILL_ID]});
        }
    }
}

void BtlCalcBattleMain::DeleteImpossibleSkillAttackInSpBattleStartBSActionList() {
    for (size_t i = 0; i < m_SpBattleStartBSActionList.size();) {
        auto row = m_SpBattleStartBSActionList[i];
        if (!row[StartItem::USE_FG]) break;
        auto& unit = Unit(row[StartItem::TEAM_NO], row[StartItem::POS_NO]);
        if (!unit.CheckImpossibleSkillAttackByEffect()) {
            i++;
            continue;
        }
        Remove(m_SpBattleStartBSActionList, i, 0);
        unit.m_SkillAttackFg = unit.m_SkillAttackCutinReq = false;
    }
}

void BtlCalcBattleMain::DeleteImpossibleSkillAttackInActionList() {
    for (size_t i = 0; i < m_ActionList.size();) {
        auto row = m_ActionList[i];
        if (row[Item::TEAM_NO] < 0) break;
        auto& unit = Unit(row[Item::TEAM_NO], row[Item::POS_NO]);
        if (row[Item::ACTION_TYPE] != Action::SKILL_ATTACK || !unit.CheckImpossibleSkillAttackByEffect()) {
            i++;
            continue;
        }
        Remove(m_ActionList, i, -1);
        unit.SetActionDropped(Action::SKILL_ATTACK);
    }
}
