#include "features/quest/QuestPvEDetailsForm.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using Type = OwnerGvGCorps::eCorpType;

namespace {
enum : int32_t { PVE_SKILL_LENGTH = 25, CORPS_UNITS = 5 };
bool InCorps(int32_t unitNo, bool defence) { return defence ? unitNo > CORPS_UNITS : unitNo <= CORPS_UNITS; }
}  // namespace

const GvGCorps* QuestPvEDetailsForm::Corps() const {
    return m_SelectCorpsNo < int32_t(GameUser::Corps().m_CorpsList.size())
               ? GameUser::GvGCorps().GetCorps(m_SelectCorpsNo)
               : nullptr;
}

// --- Setting up

void QuestPvEDetailsForm::PanelInitLayout() {
    QuestDetailsForm::PanelInitLayout();
    m_UiObj->SetLayerDisp("sw_set_m_quest_start_set_m_quest_unit", false);
    m_UiObj->SetLayerDisp("sw_set_m_quest_start_anim_m_quest_lock_huki", false);
    m_UiObj->SetLayerDisp("sw_set_m_quest_start_set_m_quest_unit_pve", true);
}

void QuestPvEDetailsForm::BtnInitLayout(eUiBtnType type) {
    if (type == Btn::Btn05 || type == Btn::Btn08 || type == Btn::Btn10)
        m_UiObj->SetButtonVisible(type, false);
    else if (type == Btn::Btn07)
        m_UiObj->SetBtnText(type, IsFixed() ? "<color=#909090>" + UiMes(ui_QuestTransitionUnitEdit) + "</color>"
                                            : UiMes(ui_QuestTransitionUnitEdit));
    else
        QuestDetailsForm::BtnInitLayout(type);
}

void QuestPvEDetailsForm::UpdateStartButtons() {
    QuestDetailsForm::UpdateStartButtons();
    if (!IsFixed()) return;
    for (auto type : {Btn::Btn03, Btn::Btn04, Btn::Btn06, Btn::Btn07})
        if (auto* button = m_UiObj->GetButton(type)) button->ForceOffNoEnable(false);
}

void QuestPvEDetailsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    type == Btn::Btn07 ? SceneTransitionFunc(Tab::SCENE_GVG_ORG) : QuestDetailsForm::CallBackBtnDecideLayout(type);
}

// --- The corps

int32_t QuestPvEDetailsForm::Cost(bool defence) const {
    if (!IsFixed()) return Corps() ? Corps()->GetTotalCost(defence ? Type::DEFENCE : Type::ATTACK) : 0;
    int32_t cost = 0;
    for (auto& unit : m_QuestData->pveFixedCorpsList)
        if (auto* chara = unit.mCharaId > 0 ? GameParam::GetCharaFromDataIdOrNull(unit.mCharaId) : nullptr;
            chara && InCorps(unit.unitNo, defence))
            cost += chara->GetParam(ParamChara::NEED_BP);
    return cost;
}

std::string QuestPvEDetailsForm::LeaderAbility(bool defence) const {
    if (!IsFixed()) {
        const int64_t id = Corps() ? Corps()->m_CharaDbId[defence ? CORPS_UNITS : 0] : 0;
        auto* leader = id > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(id) : nullptr;
        return leader ? leader->GetLeaderAbilityContentTextCut(PVE_SKILL_LENGTH) : "";
    }
    auto& units = m_QuestData->pveFixedCorpsList;
    auto leader = std::ranges::find_if(units, [&](auto& unit) { return InCorps(unit.unitNo, defence); });
    auto* chara = leader != units.end() ? GameParam::GetCharaFromDataIdOrNull(leader->mCharaId) : nullptr;
    auto* ability =
        chara ? GameParam::GetLeaderAbilityFromDataIdOrNull(chara->GetParam(ParamChara::LEADER_SKILL_ID)) : nullptr;
    return ability ? ability->GetContentTextwithLengthCut(1, PVE_SKILL_LENGTH) : "";
}

void QuestPvEDetailsForm::FightingPowerTextUpdate() {
    int32_t power = 0;
    if (!IsFixed()) {
        if (auto* corps = Corps())
            power = corps->GetTotalBattlePower(Type::ATTACK) + corps->GetTotalBattlePower(Type::DEFENCE);
    } else {
        for (auto& unit : m_QuestData->pveFixedCorpsList)
            if (auto* chara = unit.mCharaId > 0 ? GameParam::GetCharaFromDataIdOrNull(unit.mCharaId) : nullptr)
                power += chara->GetBattlePower(unit.level);
    }
    m_UiObj->SetText(23, FightingPowerTextGet(power));
}

void QuestPvEDetailsForm::UnitUpdate() {
    auto& window = *m_UiObj;
    window.SetText(22, IsFixed() || !Corps() ? "" : Corps()->m_CorpsName);
    window.SetText(25, Cost(false));
    window.SetText(26, Cost(true));
    window.SetText(27, LeaderAbility(false));
    window.SetText(28, LeaderAbility(true));
    FightingPowerTextUpdate();
    if (ChangeUnitTextureFunc) ChangeUnitTextureFunc(m_SelectCorpsNo);
}

// --- Texts and pictures

void QuestPvEDetailsForm::TextInit() {
    QuestDetailsForm::TextInit();
    auto& window = *m_UiObj;
    for (int32_t number : {2, 3, 13, 18, 19, 33}) window.SetText(number, "");
    window.SetText(24, GameUser::m_MaxBP);
    for (int32_t number : {29, 30})
        window.SetText(number, IsFixed() ? GameMessage::GetComMes(common_QuestPveFixedCorpsInfo) : "");
}

void QuestPvEDetailsForm::SetTextureInit() {
    QuestDetailsForm::SetTextureInit();
    auto& window = *m_UiObj;
    m_CardItemObj[QuestDetailsRes::eItemKind::CONSUME_RES]->SetActiveFlg(false);
    for (auto* image : {"img_m_quest_detail_11", "img_m_quest_detail_02_b", "img_m_quest_detail_00_b"})
        ShowImage(window, image, false);
    for (auto* image : {"img_mw_list_hd_a", "img_mw_list_hd_b"}) ShowImage(window, image, IsFixed());
    for (auto* layer : {"a_01", "b_01", "a_02", "b_02", "a_03", "b_03"})
        window.SetLayerDisp(std::string("sw_set_m_quest_list_info_detail_set_m_quest_enemybox_") + layer, false);
    for (auto* label : {"m_quest_waves_label", "m_quest_cost_label", "m_quest_enemies_label"})
        window.SetLayerDisp(label, false);
}
