#pragma once
#include "features/gvg/battle/GvGBtlForm.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"

// A window over the battle screen. It closes by its buttons, and some by the back key.
class GvGBtlDialog : public GvGBtlForm {
public:
    bool IsOpen() const { return m_IsOpen; }
    virtual void Close();
    virtual void Update();  // once a frame
    void SetActive(bool active) override;
    void Destroy() override;

protected:
    // It closes the window, in quests not, where a lesson may need it; or whatever lies below hears it.
    enum eBackKey { CLOSES, CLOSES_IN_BATTLES, GOES_BELOW };
    void Setup(ePart part, eBackKey backKey = CLOSES);
    void Show();
    GameUiObject& Window() const { return Ui(m_Part); }
    bool m_IsOpen = false;

private:
    ePart m_Part{};
    bool m_IsClosing = false;
    eBackKey m_BackKeyUse = CLOSES;
    BackKey m_BackKey;
};
