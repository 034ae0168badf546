#pragma once
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/battle/GvGBtlForm.h"

// One of the player's units: who it is and how it stands. A place without a unit shows its frame only.
class MenuGvGBtlFormUnitAttack : public GvGBtlForm {
public:
    void Initialize(MenuGvGBtlRes* res, int32_t index, int32_t corpType);
    void NotifyUpdate();
    bool IsDiplayHPZero() const { return m_DisplayHP < 1; }  // as it is shown

private:
    void Init() override;
    MenuGvGBtlRes::UnitPanel& Panel() const;
    GvGBtlStateContext::UnitInfo* Unit() const;
    size_t m_Index = 0;
    int32_t m_CorpType = 0, m_DisplayHP = 0;
};
