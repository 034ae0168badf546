#pragma once
#include "features/profile/StatusFrame.h"
#include "ui/home/UniqueBack.h"

class MenuUiStatusPlayerPlateListForm;

// The window of the player's own profile around MenuUiStatusPlayer. While it is open it has the header and the back
// key.
//     MenuUiStatusPlayerBase::Instance()->Initialize();
class MenuUiStatusPlayerBase : public StatusFrame {
public:
    static constexpr int32_t ANDROID_TASK_ID = 500;
    static inline Ref<MenuUiStatusPlayerBase> m_Instance;
    static MenuUiStatusPlayerBase* Instance() { return m_Instance; }

    MenuUiStatusPlayerBase() { m_Instance = this; }
    void ContRelease() override;

    void Initialize();  // also while its stack lies below another
    void WakeUp();      // another stack has come over the one where the window was to open
    bool IsOpen() const { return m_Form && m_IsOpen; }
    bool IsOpening() const { return m_Step == eStep::INIT; }  // asked for in this frame
    void Close();
    void CloseRevertHdAction();
    void OpenPlatePage(bool isDirectEditMode);
    PROPERTY(bool, IsPlateChanged, m_IsPlateChanged)  // the second page has saved another favourite
    void UpdateFavoritePlateId();
    void SetForceSibling();

protected:
    void ContStep() override;
    void ShowMain(bool shown) override;
    void OpenPlate() override;
    void OpenChara() override;
    void ContPage() override;

private:
    using Action = std::function<void()>;
    // What the header was before.
    struct Header {
        bool m_PrevHdMode;  // the name of a screen
        Action m_PrevUniqueAction, m_PrevHomeAction, m_PrevShopAction;
    };
    void CreatePages();
    void TakeHeader();
    bool BackKey();
    MenuUiStatusPlayerPlateListForm* Plates() const;

    std::vector<Header> m_PrevHeader;
    UniqueBack m_UniqueBack;
    bool m_Init = true, m_IsPlateChanged = false, m_IsOpen = false, m_DirectPlateEditModeOpen = false;
};
