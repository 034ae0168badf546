#include "features/status/MenuBaseUiStatusEquip.h"

#include <algorithm>

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "features/deck/EquipSlipOnEquipAccessCom.h"
#include "features/status/MenuFormUiStatusEquip.h"

MenuBaseUiStatusEquip::MenuBaseUiStatusEquip() { m_Living.Add(this); }
MenuBaseUiStatusEquip::~MenuBaseUiStatusEquip() = default;

void MenuBaseUiStatusEquip::Open(int64_t dataID, bool isParamDbid, eCanvasType canvasType, bool isSellBtn,
                                 bool isStrBtn, bool isEquBtn, bool isRlsPotenBtn, bool isChangetextrue,
                                 int32_t equipLv, int32_t equipAbiLv) {
    m_EquipId = dataID, m_IsParamDbid = isParamDbid, m_CanvasType = canvasType;
    m_SellBtn = isSellBtn, m_StrenghtBtn = isStrBtn, m_EquipBtn = isEquBtn, m_ReleasePotentialBtn = isRlsPotenBtn;
    m_ChangeTextrue = isChangetextrue, m_EquipLevel = equipLv, m_EquipAbilityLevel = equipAbiLv;
    RequestOpen();
}

void MenuBaseUiStatusEquip::Release() {
    ContRelease();
    if (auto res = std::exchange(m_Res, nullptr)) res->Destroy();
    m_Form = nullptr;
}
void MenuBaseUiStatusEquip::ContRelease() {
    m_Living.Remove(this);
    StatusWindowMenu::ContRelease();
}

void MenuBaseUiStatusEquip::OpenForm() {
    m_Form->m_StrBtnAct = m_StrBtnAct, m_Form->m_EquBtnAct = m_EquBtnAct;
    m_Form->Open(m_EquipId, m_IsParamDbid, m_CanvasType, m_SellBtn, m_StrenghtBtn, m_EquipBtn, m_ReleasePotentialBtn,
                 m_ChangeTextrue, m_EquipLevel, m_EquipAbilityLevel);
}

void MenuBaseUiStatusEquip::CreateForm() {
    StatusWindow::CreateForm();
    auto& form = *m_Form;
    Ref<MenuBaseUiStatusEquip> self = this;
    // First the window, then whoever wants to know.
    const auto then = [self](std::function<void()> task, EquipAction MenuBaseUiStatusEquip::*told, int64_t id) {
        return [self, task, told, id] {
            if (task) task();
            if (self && self->*told) (self->*told)(id);
        };
    };
    form.SetFavoriteAccess = [self, then](int64_t id, int16_t favorite, std::function<void()> task) {
        if (!self) return;
        auto com = self->ComCreate<NetUserEquipSetEquipFavoriteComAccess>();
        com->m_Keys = {.userEquipId = {id}, .favorite = favorite};
        com->onSucceeded = [done = then(std::move(task), &MenuBaseUiStatusEquip::m_FavoriteCompleteAction, id)](auto&) {
            done();
        };
    };
    form.RemoveAccess = [self, then](int64_t id, std::function<void()> task) {
        auto* equip = self ? GameUser::GetOwnerEquipFromDataIdOrNull(id) : nullptr;
        auto* card = equip && equip->m_UserCharacterId > 0
                         ? GameUser::GetOwnerCharaFromDbIdOrNull(equip->m_UserCharacterId)
                         : nullptr;
        if (!card || !card->POwnerChara()) return false;
        EquipSlipOnEquipAccessCom::Equips worn;
        std::copy_n(card->POwnerChara()->m_userEquipIdList.begin(), worn.size(), worn.begin());
        std::ranges::replace(worn, id, int64_t(0));
        self->ComCreate<EquipSlipOnEquipAccessCom>()->SetSendData(
            equip->m_UserCharacterId, worn, then(std::move(task), &MenuBaseUiStatusEquip::m_RemoveCompleteAction, id),
            [self] {
                if (self && self->m_Form) self->m_Form->EndAccess();
            });
        return true;
    };
    form.ReleasePotentialAbilityAccess = [self](int64_t id) {
        if (self && self->m_ReleasePotentialAbilityCompleteAction) self->m_ReleasePotentialAbilityCompleteAction(id);
    };
}
