#include "battle/calc/BtlSceneView.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "data/master/ParamChara.h"
#include "data/player/GameOption.h"
#include "story/GameTuto.h"

void BtlSceneView::SetCameraShakeReq(float sec) { m_CalcMain->m_Shake.SetShakeReq(sec); }

void BtlSceneView::SetPlaySe(int32_t seNo, float delay) {
    if (auto* sound = GameSound::Instance()) sound->PlaySeBattle(static_cast<eSeBattle>(seNo), false, 1, 1, delay);
}
int32_t BtlSceneView::SetPlaySeLoop(int32_t seNo, float delay) {
    auto* sound = GameSound::Instance();
    return sound ? sound->PlaySeBattle(static_cast<eSeBattle>(seNo), true, 1, 1, delay) : 0;
}
void BtlSceneView::SetStopSeLoop(int32_t bufNo) {
    if (auto* sound = GameSound::Instance()) sound->StopLoopSeBattle(bufNo);
}
void BtlSceneView::SetBgmFadeout(float sec) {
    if (auto* sound = GameSound::Instance()) sound->StopBgmFadeout(sec);
}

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
