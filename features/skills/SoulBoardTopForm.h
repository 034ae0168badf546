#pragma once
#include "features/home/HomeFormBase.h"

// The form of the soul board, as far as the windows that open over it call it.
class SoulBoardTopForm : public HomeFormBase {
public:
    ENUM(eAnim, IN, OUT);
    void SetRootLayout(ResBase*) override { NotBuilt("SoulBoardTopForm"); }
    void SetDispActive(bool) { NotBuilt("SoulBoardTopForm::SetDispActive"); }
    void SetForceActive(bool) { NotBuilt("SoulBoardTopForm::SetForceActive"); }
    void UpDataCurrentUnit() { NotBuilt("SoulBoardTopForm::UpDataCurrentUnit"); }
    void UpDataCurrendUnitToCell() { NotBuilt("SoulBoardTopForm::UpDataCurrendUnitToCell"); }
    void SetUnit(bool) { NotBuilt("SoulBoardTopForm::SetUnit"); }
    void StartAnim(eAnim) { NotBuilt("SoulBoardTopForm::StartAnim"); }
};
