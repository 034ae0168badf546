#pragma once
#include "features/profile/StatusFrame.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class MenuUiStatusPlayerPlateListForm;

// The window of the player's own profile around MenuUiStatusPlayer. While it is open it has the header and the back
// key.
//     MenuUiStatusPlayerBase::Instance()->Initialize();
class MenuUiStatusPlayerBase : public StatusFrame {
public:
    static inline Ref<MenuUiStatusPlayerBase> m_Instance;
    static MenuUiStatusPlayerBase* Instance() { return m_Instance; }

    MenuUiStatusPlayerBase() { m_Instance = this; }
    void ContRelease() override;

    void Initialize();  // also while its stack lies below another
    bool IsOpen() const { return m_Form && m_IsOpen; }
    bool IsByChat() const { return m_IsByChat; }  // over screens that still need their cards
    void Close();
    void CloseRevertHdAction();
    void OpenPlatePage(bool isDirectEditMode);
    PROPERTY(bool, IsPlateChanged, m_IsPlateChanged)  // the second page has saved another favourite
    void UpdateFavoritePlateId();
    void SetForceSibling();

protected:
    void ContStep() override;
    void ShowMain(bool shown) override;
    void ShowFigure(bool shown) override;
    void OpenPlate() override;
    void OpenChara() override;
    void ContPage() override;

private:
    void CreatePages();
    void TakeHeader();
    void GoHome();
    MenuUiStatusPlayerPlateListForm* Plates() const;

    OwnHeader m_Header;
    BackKey m_BackKey;
    bool m_Init = true, m_IsPlateChanged = false, m_IsOpen = false, m_DirectPlateEditModeOpen = false,
         m_IsByChat = false;
};
