#pragma once
#include "engine/render/TextLayout.h"
#include "features/presents/ListWindow.h"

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

class MenuTextListDialog : public ListWindowMenu {
public:
    void ResInsert() override;
    void FormInsert() override;

private:
    const MenuTextListDialogStack& Request() const { return static_cast<MenuTextListDialogStack&>(*m_Stack); }
    Ptr<TextListDialogRes> m_WindowRes;
};

class TextListDialogRes : public ListWindowRes {
public:
    static constexpr int32_t WINDOW_S = 5, WINDOW_M = 10, WINDOW_L = 15;  // panels
    void Setup(size_t panelNum, bool isMultiple);                         // the number of texts
    static eWindowSize SizeFor(size_t panelNum);
    void Destroy() override;
    const std::vector<Ptr<GameUiObject>>& Panel() const { return m_Panel; }

private:
    std::vector<Ptr<GameUiObject>> m_Panel;
};

class TextListDialogForm : public ListWindowForm {
public:
    void Setup(Ptr<TextListDialogRes> res, const MenuTextListDialogStack& request);
    const std::string& Text(int32_t index) const { return m_TextList[static_cast<size_t>(index)]; }
    void ChangePanelData(const std::string& text, int32_t panelIndex);
    TextListDialogForm* GetTextListDialogForm(int32_t& index);  // for the next cell
    GameUiObject* PanelObj(int32_t index) const { return m_Res->Panel()[static_cast<size_t>(index)]; }

private:
    void InitWindow(GameUiObject& window) override;
    int32_t Count() const override { return static_cast<int32_t>(m_TextList.size()); }
    ScrollValue Item(int32_t index) const override { return index; }

    Ptr<TextListDialogRes> m_Res;
    std::vector<std::string> m_TextList;
    std::string m_TitleText, m_TitleTexSliceName;
    eTextAnchor m_MainTextAlignment = eTextAnchor::MIDDLE_CENTER;
    int32_t m_SetIndex = 0;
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
