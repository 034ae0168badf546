#include "features/deck/MenuStackEquipChange.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/deck/EquipChangeForm.h"
#include "features/deck/EquipConfWindow.h"
#include "features/deck/EquipSlipOnEquipAccessCom.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"

namespace {
constexpr auto TAB = SceneHome::SceneTab::SCENE_EQUIP_CHANGE;
}

void MenuStackEquipChange::MenuInsert() {
    MenuCreate<SortEquipLayoutRoot>();
    MenuEquipBase::MenuInsert(*this, HomeResource::eModeType::EQUIP);
    auto menu = MenuCreate<MenuEquipChange>();
    if (auto* argument = As<sEquipChangeTransitionArgument>(SceneHome::NowSceneArgment())) {
        menu->m_CharaDbId = argument->value.m_CharaDbId;
        menu->m_SelectEquipType = argument->value.m_InitSelectEquipType;
    }
}

void MenuEquipChange::ResInsert() {
    m_ChangeRes = ResCreate<EquipChangeRes>();
    MenuEquipBase::ResInsert();
}
void MenuEquipChange::FormInsert() {
    m_ChangeForm = FormCreate<EquipChangeForm>();
    m_ChangeForm->SetResBase(m_ChangeRes);
    m_ChangeForm->m_CharaDbId = m_CharaDbId;
    m_ChangeForm->m_EquipType = m_SelectEquipType;
    m_StepMainReq = eStepMain::INIT_START;
    TakeHeader();
}
EquipListForm* MenuEquipChange::Form() const { return m_ChangeForm; }

void MenuEquipChange::ContStep() {
    if (m_StepMain == eStepMain::INIT_START && (IsLeft(TAB) || StartScreen())) m_StepMainReq = eStepMain::CONT_WAIT;
    if (m_StepMain == eStepMain::CONT_WAIT) ContWait();
}

void MenuEquipChange::ContWait() {
    EquipChangeForm& form = *m_ChangeForm;
    if (IsLeft(TAB)) m_StepMainReq = eStepMain::FINISH;
    if (form.m_EquipChangeAccessReq) {
        if (form.SelectEquip() == -1) {
            form.m_EquipChangeAccessReq = false;
            return;
        }
        auto* chosen = GameUser::GetOwnerEquipFromDataIdOrNull(form.SelectEquip());
        const int64_t wearer = chosen ? chosen->m_UserCharacterId : 0;
        wearer >= 1 && wearer != m_CharaDbId ? AskWearer(wearer) : Decide();
    }
    const auto worn = [&] { return GameUser::GetOwnerEquipFromDataIdOrNull(form.BaseEquip()); };
    const auto chosen = [&] { return GameUser::GetOwnerEquipFromDataIdOrNull(form.SelectEquip()); };
    if (std::exchange(form.m_EquipAbilityReq, false)) ShowAbility(worn());
    if (std::exchange(form.m_SelectEquipAbilityReq, false)) ShowAbility(chosen());
    if (std::exchange(form.m_EquipPotentialAbilityReq, false)) ShowPotentials(worn());
    if (std::exchange(form.m_SelectEquipPotentialAbilityReq, false)) ShowPotentials(chosen());
}

void MenuEquipChange::AskWearer(int64_t wearer) {
    m_StepMainReq = eStepMain::EQUIP_CHNAGE_CONF;
    auto window = New<MenuStackEquipmentCharaChangeConfWindow>();
    window->m_CharaDbid1 = m_CharaDbId;
    window->m_CharaDbid2 = wearer;
    window->RetrunFunc = [self = Ref<MenuEquipChange>(this)](bool isDecide) {
        if (self) isDecide ? self->Decide() : self->EndAccess();
    };
    MenuMan::MenuStackPush(window);
}

// What is worn, with the chosen piece in its place.
void MenuEquipChange::Decide() {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_CharaDbId);
    if (!card || !card->POwnerChara()) return EndAccess();
    EquipSlipOnEquipAccessCom::Equips ids;
    std::copy_n(card->POwnerChara()->m_userEquipIdList.begin(), ids.size(), ids.begin());
    if (m_ChangeForm->SelectEquip() >= 1)
        ids[static_cast<size_t>(m_ChangeForm->m_EquipType)] = m_ChangeForm->SelectEquip();
    EquipUpDataDecide(ids);
}
void MenuEquipChange::EquipUpDataDecide(const std::array<int64_t, 3>& ids) {
    m_StepMainReq = eStepMain::EQUIP_CHANGE_ACC;
    m_ChangeForm->m_EquipChangeAccessReq = false;
    Ref<MenuEquipChange> self = this;
    ComCreate<EquipSlipOnEquipAccessCom>()->SetSendData(
        m_CharaDbId, ids,
        [self] {
            if (!self) return;
            self->m_ChangeForm->UpdateAfterEquipAccess();
            constexpr auto EVENT = GameUpdateTypes::eAdjustType::CHANGE_EQUIP;
            if (!GameTuto::Instance()->ChkPlay() && !GameOption::GetAdjustFlg(EVENT)) {
                GameUpdate::SetAdjustRequest(EVENT);
                GameOption::SetAdjustFlg(EVENT);
            }
            self->EndAccess();
        },
        [self] {
            if (self) self->EndAccess();
        });
}
void MenuEquipChange::EndAccess() {
    m_ChangeForm->m_EquipChangeAccessReq = false;
    m_StepMainReq = eStepMain::CONT_WAIT;
}
