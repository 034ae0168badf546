#pragma once
#include "features/status/StatusWindowMenu.h"

class MenuFormUiResultEquipReleasePotentail;
class MenuResUiResultEquipReleasePotentail;

// Shows a piece of equipment with the potential abilities that were released just now. Every stack that offers the
// window about equipment makes it hidden.
class MenuUiResultEquipReleasePotentail
    : public StatusWindow<MenuResUiResultEquipReleasePotentail, MenuFormUiResultEquipReleasePotentail> {
public:
    MenuUiResultEquipReleasePotentail();
    ~MenuUiResultEquipReleasePotentail() override;
    static MenuUiResultEquipReleasePotentail* Instance() { return m_Living.Newest(); }

    void Open(int64_t dataID, eCanvasType canvasType, int32_t equipLv, int32_t equipAbiLv);  // the player's piece
    void Release();
    void ContRelease() override;

private:
    void OpenForm() override;

    static inline LivingMenus<MenuUiResultEquipReleasePotentail> m_Living;
    int64_t m_EquipId = -1;
    int32_t m_EquipLevel = 1, m_EquipAbilityLevel = 1;
    eCanvasType m_CanvasType = eCanvasType::NONE;
};
