#include "battle/calc/BtlSceneView.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelPlayer.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "story/GameTuto.h"

BtlFormUiMain* BtlSceneView::Form() const {
    return m_CalcMain->m_MenuMain ? m_CalcMain->m_MenuMain->m_FormUiMain : nullptr;
}

void BtlSceneView::SetEffectAttackReq(int32_t teamNo, int32_t unitPos, int32_t actionType, int32_t skillId, int32_t,
                                      float addDelay, float) {
    m_CalcMain->m_EffectMain->SetEffectAttackReq(teamNo, unitPos, actionType, skillId, addDelay);
}
void BtlSceneView::SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix,
                                         int32_t valueLevel, bool failed) {
    m_CalcMain->m_EffectMain->SetEffectBuffStartReq(teamNo, unitPos, effect, valueFix, valueLevel, failed);
}
void BtlSceneView::SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size, int32_t hp) {
    m_CalcMain->m_EffectMain->SetEffectRecoverStartReq(teamNo, unitPos, size);
    if (auto* form = Form()) form->m_Damage->SetRecoverEffectReq(teamNo, unitPos, hp);
}
#define TO_EFFECTS(Name) \
    void BtlSceneView::Name(int32_t teamNo, int32_t unitPos) { m_CalcMain->m_EffectMain->Name(teamNo, unitPos); }
TO_EFFECTS(SetEffectRevivalStartReq)
TO_EFFECTS(SetEffectReleaseRestranintReq)
TO_EFFECTS(SetEffectDeadReq)
TO_EFFECTS(SetEffectEnemyBreakReq)
TO_EFFECTS(SetEffectAbnormalStateProtectStartReq)
TO_EFFECTS(SetEffectMinusEffectProtectStartReq)
TO_EFFECTS(SetEffectSpecialEffectProtectStartReq)
#undef TO_EFFECTS
void BtlSceneView::SetEffectInhibitionStartReq(int32_t teamNo, int32_t unitPos, int32_t kind) {
    m_CalcMain->m_EffectMain->SetEffectInhibitionStartReq(teamNo, unitPos, kind);
}
void BtlSceneView::SetUnitPanelEffectReq(int32_t teamNo, int32_t unitPos, int32_t effectNo) {
    m_CalcMain->m_EffectMain->SetUnitPanelEffectReq(effectNo, teamNo, unitPos);
}
void BtlSceneView::SetCameraShakeReq(float sec) { m_CalcMain->m_Shake.SetShakeReq(sec); }

void BtlSceneView::SetPlayerPanelAbilityReq(int32_t unitPos, int32_t abilityNo, int32_t equipNo, int32_t level,
                                            bool equipFg) {
    if (auto* form = Form()) form->m_PanelPlayer[unitPos]->SetPlayerPanelAbilityReq(abilityNo, equipNo, level, equipFg);
}
void BtlSceneView::SetAbilityPanelBuffImmortalityReq(int32_t unitPos) {
    if (auto* form = Form())
        form->m_PanelPlayer[unitPos]->SetPlayerPanelAbilityReq(GameMessage::GetComMes(common_Unyielding));
}
void BtlSceneView::SetStatEffectReq(int32_t teamNo, int32_t unitPos, int32_t statEffType) {
    if (auto* form = Form()) form->m_Damage->SetStatEffectReq(teamNo, unitPos, statEffType);
}

void BtlSceneView::SetPlaySe(int32_t seNo, float delay) { m_CalcMain->m_Sound->SetPlaySe(seNo, delay); }
int32_t BtlSceneView::SetPlaySeLoop(int32_t seNo, float delay) {
    return m_CalcMain->m_Sound->SetPlaySeLoop(seNo, delay);
}
void BtlSceneView::SetStopSeLoop(int32_t bufNo) { m_CalcMain->m_Sound->SetStopSeLoop(bufNo); }
void BtlSceneView::SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType) {
    m_CalcMain->SetPlayVoice(teamNo, unitPos, voiceType);
}
void BtlSceneView::SetBgmFadeout(float sec) { m_CalcMain->m_Sound->SetBgmFadeout(sec); }

// Chooses which of the unit's texts it says; without a usable one the choice stays as it is.
void BtlSceneView::SetMvpUnitPos(int32_t unitPos) {
    const auto* data = unitPos >= 0 ? m_CalcMain->m_BattleMain->Unit(eTeamNo::PLAYER, unitPos).m_UnitData : nullptr;
    const auto* person = data && data->Chara() ? data->Chara()->GetPerson(true) : nullptr;
    if (!person) return;
    std::vector<int32_t> usable;
    for (int32_t i = 0; i < 3; i++)
        if (const auto& text = person->GetMvpText(i); !text.empty() && text != "0\n" && text != "none\n")
            usable.push_back(i);
    if (!usable.empty())
        m_CalcMain->m_MvpVoiceRand = usable[m_CalcMain->CalcMvpVoiceRand(static_cast<int32_t>(usable.size()))];
}

void BtlSceneView::SetResultData(int32_t result) {
    GameBattle::m_ResultData = std::make_shared<BtlCalcResultData>(m_CalcMain->m_ResultData);
    auto value = static_cast<eBattleResult>(result);
    if (m_CalcMain->GetBattleKind() == eBattleKind::PvP) GameBattle::SetParamAfterPvPBattle(value);
    if (m_CalcMain->GetBattleKind() == eBattleKind::SCOUT_ARENA) GameBattle::SetParamAfterScoutArenaBattle(value);
    if (m_CalcMain->GetBattleKind() == eBattleKind::GVG) GameBattle::SetParamAfterAIGvGBattle();
}

void BtlSceneView::SetParamAfterBattle(int32_t result, int32_t areaUnlock) {
    auto value = static_cast<eBattleResult>(result);
    GameBattle::SetParamAfterBattle(value, areaUnlock, false, false, "");
    if (m_CalcMain->GetBattleKind() == eBattleKind::RAID) GameBattle::SetParamAfterRaidBattle(value);
}

void BtlSceneView::SetOptionBtlSpeed(int32_t speed) {
    switch (m_CalcMain->GetBattleKind()) {
        case eBattleKind::GVG:
            return GameOption::SetBtlSpeedGvG(speed);
        case eBattleKind::RAID:
            return GameOption::SetBtlSpeedRaid(speed);
        case eBattleKind::PvP:
        case eBattleKind::SCOUT_ARENA:
            return GameOption::SetBtlSpeedPvP(speed);
        default:
            return GameOption::SetBtlSpeed(speed);
    }
}
void BtlSceneView::SetOptionBtlAuto(int32_t aiLevel) { GameOption::SetBtlAuto(aiLevel); }

bool BtlSceneView::ChkTutoPlay() { return m_CalcMain->m_Tuto.m_TutoPlayFg; }
bool BtlSceneView::ChkPlayId(int32_t tutoId) { return GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(tutoId); }
int32_t BtlSceneView::GetTutoForced() { return m_CalcMain->m_Tuto.ChkTutoForced(); }
