#pragma once
#include <span>

#include "engine/base/Task.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/util/OfPlayer.h"

class MenuGvGBtlFormOugiDialog;
class MenuGvGBtlFormRecoveryDialog;
class MenuGvGBtlFormRoot;

// The three led quests that teach the guild battle. It goes on with the tutorial's script as the player does what the
// script waits for, lets him press nothing else, and sees to it that the simulated battle takes the course that is
// told. It lives on while a strike is fought, and gets the new forms afterwards.
class MenuPvEBtlTutorial : public Object {
public:
    struct Step {
        int32_t need = 0;   // the input for which the script waits; 0: that it plays at all, -1: whatever it does
        int32_t state = 0;  // how far the battle screen is (EnGvGBtlFState); 0: wherever it is
        void (*act)(MenuPvEBtlTutorial&);
    };
    static inline OfPlayer<Ptr<MenuPvEBtlTutorial>> Instance;  // none in other quests
    static void CreateInstance();                    // for the quest that GameBattle names

    void SetForm(MenuGvGBtlFormRoot* root, MenuGvGBtlFormOugiDialog* ougi, MenuGvGBtlFormRecoveryDialog* recovery);
    void AllButtonDisable();
    void StartTutorial();
    void Update();  // once a frame
    bool IsEnd() const { return m_Step >= m_Steps.size(); }

    Ref<MenuGvGBtlFormRoot> m_FormRoot;
    Ref<MenuGvGBtlFormOugiDialog> m_FormOugiDialog;
    Ref<MenuGvGBtlFormRecoveryDialog> m_FormRecoveryDialog;

private:
    std::span<const Step> m_Steps;
    size_t m_Step = 0;
    bool m_Exec = false;
};
