#pragma once
#include "features/status/StatusWindowMenu.h"

class SBUnitWindowForm;
class SBUnitWindowRes;

// Shows a character after a step on the soul board: its card, its level, and which stats have grown by how much. The
// board makes it hidden.
class MenuSBUnitWindow : public StatusWindow<SBUnitWindowRes, SBUnitWindowForm> {
public:
    // What it tells about. The last two abilities are shown as the first.
    ENUM(eUnlockSkillType, NONE, LEVEL_UP, LEVEL_MAX, LIMIT_BREAK, OUGI, ABILITY_1, ABILITY_2, ABILITY_3, ABILITY_4,
         ABILITY_5, LEVEL_BREAK);
    struct Step {
        int64_t unitDbId = 1;
        int32_t addLevel = 0, addAwake = 0, addLimit = 0;
        eUnlockSkillType type = eUnlockSkillType::NONE;
    };
    MenuSBUnitWindow();
    ~MenuSBUnitWindow() override;
    static MenuSBUnitWindow* Instance() { return m_Instance; }

    void Open(const Step& step, eCanvasType canvasType);
    bool IsClose() const { return CheckClose(); }

private:
    void OpenForm() override;

    static inline Ref<MenuSBUnitWindow> m_Instance;
    Step m_Shown;
    eCanvasType m_CanvasType = eCanvasType::NONE;
};
