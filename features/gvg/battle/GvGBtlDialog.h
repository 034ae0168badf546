#pragma once
#include "features/gvg/battle/GvGBtlForm.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"

// A window over the battle screen. It closes by its buttons and the back key, but in a quest the tutorial may forbid
// that.
class GvGBtlDialog : public GvGBtlForm {
public:
    bool IsOpen() const { return m_IsOpen; }
    virtual void Close();
    virtual void Update();  // once a frame
    void SetActive(bool active) override;
    void Destroy() override;

protected:
    void Setup(ePart part, bool closesInQuest = true);
    void Show();
    GameUiObject& Window() const { return Ui(m_Part); }
    bool m_IsOpen = false;

private:
    ePart m_Part{};
    bool m_ClosesInQuest = true, m_IsClosing = false;
    BackKey m_BackKey;
};
