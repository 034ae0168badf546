#pragma once
#include "ui/ComKeyboard.h"
#include "ui/GameUiDialogMain.h"

class CardItemLayout;
class GameUiObject;
class LayoutUGUIRuntime;
class LayoutUGUIScrollSupport;
class UiButtonAnimeBase;
class UiScrollList;

// The windows of the dialog service, one a size, made once and filled anew for every dialog.
class GameUiContDialog : public GameUiDialogMainTypes {
public:
    ENUM(eStepInit, START, WAIT, COMPLETE);
    ENUM(eStepItemInit, START, SCROLL, BEFORE, WAIT, COMPLETE);
    static constexpr const char* SUB_RES_CARD_ITEM_LAYOUT = "Layout/res_card/Resources/sub_res_card_item_layout_root";

    // Loading, a step a call until it answers true: the windows, then what shows items and rewards.
    static bool ContLayoutInitAll();
    static bool GetInitAllFg() { return m_StepInit == eStepInit::COMPLETE; }
    static bool ContInitItemLayout();
    static void SetReleaseLayout();

    static void ContInitStart();  // shows the present request
    static void ContUpdate();
    static bool ChkDialogClose();
    static void CloseReq();  // without a button
    static void ForceClose();
    // Again, after text entry. The dialog itself ended with the touch on the text, so its window now answers alone:
    // ContAlone steps it, and is true as long as it shows.
    static void OpenReq();
    static bool ContAlone();
    static bool IsAlone() { return m_AloneFg; }
    static bool IsTextEntry(eUiBtnType type) {
        return m_DialogSize == eDialogSize::INPUT_2 && (type == eUiBtnType::Btn00 || type == eUiBtnType::Btn01);
    }

    static eUiBtnType GetPushBtnType();  // the answer, once
    static void SetPushBtnType(eUiBtnType btn_type) { m_BtnTypePushOver = btn_type; }
    static void SetTextMain(const std::string& body);
    static void SetTextTitle(const std::string& title);
    // A header image stands for a text.
    static std::string GetConvHeaderSliceToText(const std::string& name);

    static const std::string& GetInputString() { return m_inputString; }
    static void SetInputDialogText(ComKeyboard::eHeaderType type, const std::string& info, const std::string& head);

    // For what a screen puts into a window itself.
    static LayoutUGUIRuntime* GetLayoutUGUIRuntime(eDialogSize size);
    static LayoutUGUIScrollSupport* GetDialogScroll(eDialogSize size);
    static GameUiObject* Window(int32_t size);

    static void CallbackDialogBtnAnimEnd(eUiBtnType type);
    static void CallbackKeyboardEvent(const ComKeyboardEventArgs& e);

private:
    struct State;
    static State& Data();
    static GameUiObject* Shown() { return Window(m_DialogSize); }
    static void MakeWindow(int32_t size);
    static void SetUpWindow(int32_t size);
    static void FillTexts(GameUiObject& window);
    static void FillHeader(GameUiObject& window);
    static void FillButtons(GameUiObject& window);
    static void FillPicture(GameUiObject& window);
    static void FillRewards();
    static void FillSounds();
    static void EmptyRewards();
    static void CloseWith(eUiBtnType type);
    static void SetButtonsTouch(bool enable);
    static void Appear(GameUiObject& window);

    static inline int32_t m_DialogSize = -1;
    static inline eStepInit m_StepInit = eStepInit::START;
    static inline eStepItemInit m_StepItemInit = eStepItemInit::START;
    static inline std::array<eUiBtnType, eDialogSize::NUM> m_BtnTypeDialog{};
    static inline eUiBtnType m_BtnTypePushOver = eUiBtnType::None;
    static inline bool m_AloneFg = false;
    static inline float m_SecDialogStart = 0, m_SecAutoClose = -1;
    static inline std::string m_inputString, m_InputDialogHeadText, m_InputDialogInfoText;
    static inline ComKeyboard::eHeaderType m_InputDialogHeader{};
};
