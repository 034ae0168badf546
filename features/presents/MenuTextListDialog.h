#pragma once
#include "engine/render/TextLayout.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"

class MenuTextListDialog;
class TextListDialogForm;
class TextListDialogRes;

// A window with a list of texts, one a panel. Push it over any screen:
//     MenuMan::MenuStackPush(New<MenuTextListDialogStack>(texts, [this](auto menu) { menu->MenuClose = …; }, title));
// Whoever sets MenuClose has to call Release there.
class MenuTextListDialogStack : public MenuStackBase {
public:
    using MenuSetFunc = std::function<void(Ptr<MenuTextListDialog>)>;
    MenuTextListDialogStack(std::vector<std::string> text, MenuSetFunc menuSet, std::string setTitleText = {},
                            std::string setTitleTexSliceName = {}, eTextAnchor anchor = eTextAnchor::MIDDLE_CENTER,
                            bool multiple = false)
        : textDataList(std::move(text)),
          menuSetFunc(std::move(menuSet)),
          titleText(std::move(setTitleText)),
          titleTexSliceName(std::move(setTitleTexSliceName)),
          mainTextAnchor(anchor),
          isMultiple(multiple) {}
    void MenuInsert() override;

    std::vector<std::string> textDataList;
    MenuSetFunc menuSetFunc;
    std::string titleText, titleTexSliceName;  // above the list; the window's header
    eTextAnchor mainTextAnchor;
    bool isMultiple;  // panels of several lines
};

class MenuTextListDialog : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, FINISH);
    void ResInsert() override;
    void FormInsert() override;
    bool IsFinish() override;
    void Release();
    JOB_MODE JobMode() const { return m_JobMode; }

    std::function<void()> MenuClose;
    Ref<MenuTextListDialogStack> m_Stack;  // has the texts

private:
    void JobExec();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    Ptr<TextListDialogRes> m_WindowRes;
    Ptr<TextListDialogForm> m_WindowForm;
    BackKey m_BackKey;  // until it has closed
};

// As many panels as fit into a window of that size; longer lists use them again.
class TextListDialogRes : public ResBase {
public:
    ENUM(eWindowSize, S, M, L);
    ENUM(MODE, LOAD, WAIT, ANIM_OUT, END);
    static constexpr int32_t WINDOW_S = 5, WINDOW_M = 10, WINDOW_L = 15;
    TextListDialogRes() { JobAdd(&TextListDialogRes::ResExec); }
    void Setup(size_t panelNum, bool isMultiple);  // the number of texts
    static eWindowSize SizeFor(size_t panelNum);
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    GameUiObject* Window() const { return m_Window; }
    const std::vector<Ptr<GameUiObject>>& Panel() const { return m_Panel; }

private:
    void ResExec();
    void InitLayout();
    MODE m_mode = MODE::LOAD;
    Ptr<GameUiObject> m_Window;
    std::vector<Ptr<GameUiObject>> m_Panel;
    eWindowSize m_WindowSize = eWindowSize::S;
};

class TextListDialogForm : public FormBase {
public:
    ENUM(MODE, INIT, LAYOUT_INIT, LIST_ADD, IDLE, CLOASE, FINISH);
    TextListDialogForm() { JobAdd(&TextListDialogForm::JobExec); }
    void Setup(Ptr<TextListDialogRes> res, const MenuTextListDialogStack& request);
    void SetActive(bool active) override;
    void Destroy() override;
    bool IsEnd() const { return m_Mode == MODE::FINISH; }
    void Close();
    const std::string& Text(int32_t index) const { return m_TextList[static_cast<size_t>(index)]; }
    void ChangePanelData(const std::string& text, int32_t panelIndex);
    TextListDialogForm* GetTextListDialogForm(int32_t& index);  // for the next cell
    GameUiObject* PanelObj(int32_t index) const { return m_Res->Panel()[static_cast<size_t>(index)]; }

private:
    void JobExec();
    void PanelInitLayout();
    Ptr<TextListDialogRes> m_Res;
    MODE m_Mode = MODE::INIT;
    std::vector<std::string> m_TextList;
    std::string m_TitleText, m_TitleTexSliceName;
    eTextAnchor m_MainTextAlignment = eTextAnchor::MIDDLE_CENTER;
    int32_t m_SetIndex = 0;
    Ref<UiScrollList> m_UiScrollList;
};

class TextListDialogCell : public UiScrollCell {
public:
    struct TextGetArgument {
        Ref<TextListDialogForm> form;
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<TextListDialogForm> m_TextListForm;
    int32_t m_Index = -1;
};
