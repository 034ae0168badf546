#include "features/deck/MenuStackEquipStrenghten.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/deck/EquipStrenghtenForm.h"
#include "features/deck/EquipStrengthEquipAccessCom.h"
#include "features/status/MenuUiStatusItem.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"

using Rules = EquipStrenghtenRules;

namespace {
constexpr auto TAB = SceneHome::SceneTab::SCENE_EQUIP_STRENGHTEN;
constexpr int32_t TUTORIAL_ID = GameTuto::eTutoDef::STEP_TUTO_FLAG101;
constexpr int32_t ABILITY_IS_MAX = 409, ABILITY_OVER_MAX = 410, RARE_MATERIAL = 381, PLAIN = 398;
GameTuto& Tuto() { return *GameTuto::Instance(); }
}  // namespace

void MenuStackEquipStrenghten::MenuInsert() {
    MenuCreate<SortEquipLayoutRoot>();
    MenuCreate<SortItemLayoutRoot>();
    MenuCreate<MenuUiStatusItem>();
    MenuEquipBase::MenuInsert(*this, HomeResource::eModeType::EQUIP_STRENG);
    auto menu = MenuCreate<MenuEquipStrenghten>();
    if (auto* argument = As<sEquipStrengthenTransitionArgument>(SceneHome::NowSceneArgment())) {
        menu->m_EquipDbId = argument->value.m_EquipDbId;
        menu->m_SelectEquipType = argument->value.m_InitSelectEquipType;
    }
}

void MenuEquipStrenghten::ResInsert() {
    m_StrenghtenRes = ResCreate<EquipStrenghtenRes>();
    MenuEquipBase::ResInsert();
}
void MenuEquipStrenghten::FormInsert() {
    m_StrenghtenForm = FormCreate<EquipStrenghtenForm>();
    m_StrenghtenForm->SetResBase(m_StrenghtenRes);
    m_StrenghtenForm->m_EquipDbId = m_EquipDbId;
    m_StrenghtenForm->m_EquipType = m_SelectEquipType;
    m_StepMainReq = eStepMain::INIT_START;
    TakeHeader();
    if (!Tuto().ChkClear(TUTORIAL_ID)) m_BarsOff.Set(true);
}
EquipListForm* MenuEquipStrenghten::Form() const { return m_StrenghtenForm; }

void MenuEquipStrenghten::ContStep() {
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            if (!IsLeft(TAB) && !StartScreen()) return;
            m_StepMainReq = eStepMain::CONT_WAIT;
            if (IsLeft(TAB) || Tuto().ChkClear(TUTORIAL_ID)) return;
            m_StrenghtenForm->SetActive(false);
            Tuto().SetStartReq(TUTORIAL_ID, -1, false);
            m_StepMainReq = eStepMain::TUTORIAL;
            return;
        case eStepMain::TUTORIAL:
            return ContTutorial();
        case eStepMain::CONT_WAIT:
            return ContWait();
        default:
            return;
    }
}

void MenuEquipStrenghten::ContWait() {
    EquipStrenghtenForm& form = *m_StrenghtenForm;
    if (IsLeft(TAB)) m_StepMainReq = eStepMain::FINISH;
    if (std::exchange(form.m_EquipStrenghtenAccessReq, false) && !form.m_SelectedMaterial.empty())
        return Confirm(GetWarning(m_EquipDbId, form.m_SelectedMaterial));
    auto* base = GameUser::GetOwnerEquipFromDataIdOrNull(m_EquipDbId);
    if (std::exchange(form.m_EquipAbilityReq, false)) ShowAbility(base, form.m_NextAbilityLevel);
    if (std::exchange(form.m_EquipPotentialAbilityReq, false)) ShowPotentials(base);
}

// --- Before the request

int32_t MenuEquipStrenghten::GetWarning(int64_t equipId, const Materials& materials) {
    const OwnerEquip* base = equipId > 0 ? GameUser::GetOwnerEquipFromDataIdOrNull(equipId) : nullptr;
    const int32_t group = base ? base->GetMasterParam()->GetParam(ParamEquip::ABILITY_GROUP_ID) : -1,
                  most = base ? base->GetAbilityMaxLevel() : 0,
                  level = base ? base->GetParam(OwnerEquip::ABILITY_LVL) : 0;
    int32_t gained = 0;
    bool rare = false;
    for (auto& material : materials) {
        auto* piece = material.m_Type == Rules::eMaterialTab::EQUIP && material.m_Id >= 1
                          ? GameUser::GetOwnerEquipFromDataIdOrNull(material.m_Id)
                          : nullptr;
        if (!piece) continue;
        const ParamEquip& master = *piece->GetMasterParam();
        if (base && piece->GetParam(OwnerEquip::ABILITY_LVL) >= 1 &&
            master.GetParam(ParamEquip::ABILITY_GROUP_ID) == group) {
            if (most >= 1 && level >= most) return ABILITY_IS_MAX;
            if (level + ++gained > most) return ABILITY_OVER_MAX;
        }
        rare |= master.GetParam(ParamEquip::RARITY) > 1;
    }
    return rare ? RARE_MATERIAL : PLAIN;
}

void MenuEquipStrenghten::Confirm(int32_t message) {
    const bool ability = message == ABILITY_IS_MAX || message == ABILITY_OVER_MAX;
    m_StepMainReq = ability ? eStepMain::EQUIP_STRENGHTEN_ABILITY_MAX_CONF : eStepMain::EQUIP_STRENGHTEN_CONF;
    Ask({.size = message == PLAIN ? eDialogSize::SIZE_S : eDialogSize::SIZE_M,
         .text = ComMes(message),
         .header = "img_c_win_hd_01"},
        this, [this, ability](eUiBtnType answer) {
            const Materials& materials = m_StrenghtenForm->m_SelectedMaterial;
            if (answer != eUiBtnType::Yes)
                m_StepMainReq = eStepMain::CONT_WAIT;
            else if (ability && GetWarning(-1, materials) == RARE_MATERIAL)
                Confirm(RARE_MATERIAL);  // which are still to be asked about
            else
                EquipStrenghtDecide(materials);
        });
}

void MenuEquipStrenghten::EquipStrenghtDecide(const Materials& materials) {
    if (materials.empty()) return;
    m_StrenghtenForm->SetScreenActive(false);
    std::vector<int64_t> equips, items, counts;
    for (auto& material : materials) {
        const bool item = material.m_Type == Rules::eMaterialTab::ITEM;
        (item ? items : equips).push_back(material.m_Id);
        if (item) counts.push_back(material.m_Count);
    }
    ComCreate<EquipStrengthEquipAccessCom>()->SetSendData(m_EquipDbId, equips, items, counts,
                                                          [self = Ref<MenuEquipStrenghten>(this)] {
                                                              if (!self) return;
                                                              self->m_StrenghtenForm->StartLvUpGaugeAnim(true);
                                                              self->m_StepMainReq = eStepMain::CONT_WAIT;
                                                          });
    m_StepMainReq = eStepMain::EQUIP_STRENGHTEN_ACC;
}

// --- The first visit

void MenuEquipStrenghten::ContTutorial() {
    constexpr int32_t START_FRAMES = 10;
    // One that could not play ends the same way.
    const bool gone = m_CntStepMain > START_FRAMES && !Tuto().ChkPlayId(TUTORIAL_ID);
    if (m_TutorialReported ||
        (!gone && Tuto().GetStepScriptNeedInput() != TutoCommandStepList::eTutoCommandStepDef::STEP_GUILD_TUTORIAL_END))
        return;
    m_TutorialReported = true;
    if (Tuto().SetClearAccessReq(TUTORIAL_ID, false)) {
        Tuto().ComAccessFunc = Late(this, &MenuEquipStrenghten::EndTutorial);
    } else {
        Tuto().SetClearFg(TUTORIAL_ID, GameTuto::eClearFg::CLEAR);
        EndTutorial();
    }
}
void MenuEquipStrenghten::EndTutorial() {
    if (Tuto().ChkPlayId(TUTORIAL_ID)) Tuto().SetStepScriptNext();
    SetActive(true);
    m_BarsOff.Set(false);
    m_StepMainReq = eStepMain::CONT_WAIT;
}
