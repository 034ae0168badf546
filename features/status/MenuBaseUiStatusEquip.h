#pragma once
#include "features/status/StatusWindowMenu.h"

class MenuFormUiStatusEquip;
class MenuResUiStatusEquip;

// The window about a piece of equipment: the player's own, named by the server's id, or one of the master data.
class MenuBaseUiStatusEquip : public StatusWindow<MenuResUiStatusEquip, MenuFormUiStatusEquip> {
public:
    using EquipAction = std::function<void(int64_t userEquipId)>;
    MenuBaseUiStatusEquip();
    ~MenuBaseUiStatusEquip() override;
    static MenuBaseUiStatusEquip* Instance() { return m_Living.Newest(); }

    // isSellBtn: the button that takes the piece off its wearer. equipLv, equipAbiLv: of a piece of the master data.
    void Open(int64_t dataID, bool isParamDbid, eCanvasType canvasType, bool isSellBtn, bool isStrBtn, bool isEquBtn,
              bool isRlsPotenBtn, bool isChangetextrue, int32_t equipLv, int32_t equipAbiLv);

    // They stay for the life of the window. The first three run after the server's answer; the last two take the place
    // of the button's way to another screen.
    void SetRemoveCompleteAction(EquipAction task) { m_RemoveCompleteAction = std::move(task); }
    void SetFacoriteCompleteAction(EquipAction task) { m_FavoriteCompleteAction = std::move(task); }
    void SetReleasePotentialAbilityCompleteAction(EquipAction task) {
        m_ReleasePotentialAbilityCompleteAction = std::move(task);
    }
    void SetChangedAction(const EquipAction& task) {  // the first three
        m_RemoveCompleteAction = m_FavoriteCompleteAction = m_ReleasePotentialAbilityCompleteAction = task;
    }
    void SetStrenghtBtnAction(EquipAction task) { m_StrBtnAct = std::move(task); }
    void SetEquipBtnAction(EquipAction task) { m_EquBtnAct = std::move(task); }

    void Release();  // for screens that end it before they go
    void ContRelease() override;

private:
    void CreateForm() override;
    void OpenForm() override;

    static inline LivingMenus<MenuBaseUiStatusEquip> m_Living;
    EquipAction m_RemoveCompleteAction, m_FavoriteCompleteAction, m_ReleasePotentialAbilityCompleteAction, m_StrBtnAct,
        m_EquBtnAct;
    int64_t m_EquipId = -1;
    int32_t m_EquipLevel = 1, m_EquipAbilityLevel = 1;
    eCanvasType m_CanvasType = eCanvasType::NONE;
    bool m_IsParamDbid = false, m_EquipBtn = true, m_StrenghtBtn = true, m_SellBtn = true, m_ReleasePotentialBtn = true,
         m_ChangeTextrue = false;
};
