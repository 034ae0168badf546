#include "features/presents/MenuTextListDialog.h"

#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

void MenuTextListDialogStack::MenuInsert() {
    auto menu = MenuCreate<MenuTextListDialog>();
    menu->m_Stack = this;
    if (menuSetFunc) menuSetFunc(menu);
}

// --- The menu

void MenuTextListDialog::ResInsert() {
    m_WindowRes = ResCreate<TextListDialogRes>();
    m_WindowRes->Setup(Request().textDataList.size(), Request().isMultiple);
}
void MenuTextListDialog::FormInsert() {
    auto form = FormCreate<TextListDialogForm>();
    form->Setup(m_WindowRes, Request());
    Open(form, eSeSys::WINDOW_OPEN);
}

// --- Its layouts

TextListDialogRes::eWindowSize TextListDialogRes::SizeFor(size_t panelNum) {
    return panelNum <= WINDOW_S ? eWindowSize::S : panelNum <= WINDOW_M ? eWindowSize::M : eWindowSize::L;
}
void TextListDialogRes::Setup(size_t panelNum, bool isMultiple) {
    static constexpr int32_t PANELS[] = {WINDOW_S, WINDOW_M, WINDOW_L};
    const eWindowSize size = SizeFor(panelNum);
    CreateWindow(size);
    for (int32_t i = 0; i < PANELS[size]; ++i)
        m_Panel.push_back(CreatePart(isMultiple ? "Layout/c_win/sub_c_win_text02_layout_root"
                                                : "Layout/c_win/sub_c_win_text_layout_root"));
}
void TextListDialogRes::Destroy() {
    ListWindowRes::Destroy();
    m_Panel.clear();
}

// --- The form

void TextListDialogForm::Setup(Ptr<TextListDialogRes> res, const MenuTextListDialogStack& request) {
    m_WindowRes = m_Res = std::move(res);
    m_TextList = request.textDataList;
    m_TitleText = request.titleText;
    m_TitleTexSliceName = request.titleTexSliceName;
    m_MainTextAlignment = request.mainTextAnchor;
}

void TextListDialogForm::InitWindow(GameUiObject& window) {
    window.SetText(0, m_TitleText);
    window.SetText(2, GameUiContDialog::GetConvHeaderSliceToText(m_TitleTexSliceName));
    window.SetLayerDisp("img_titlebase_bkgrd", !m_TitleTexSliceName.empty(), false);
    CreateList<TextListDialogCell>(m_Res->Panel().size(), TextListDialogCell::TextGetArgument{this});
    for (auto& button : window.ButtonList())
        if (button && button->UiBtnType() != eUiBtnType::Close && button->UiBtnType() != eUiBtnType::Scr)
            button->SetVisible(false);
}

TextListDialogForm* TextListDialogForm::GetTextListDialogForm(int32_t& index) {
    const bool rest = m_SetIndex < static_cast<int32_t>(m_Res->Panel().size());
    index = rest ? m_SetIndex++ : -1;
    return rest ? this : nullptr;
}
void TextListDialogForm::ChangePanelData(const std::string& text, int32_t panelIndex) {
    GameUiObject& panel = *PanelObj(panelIndex);
    panel.SetText(0, text);
    if (auto* shown = panel.GetText(0)) shown->SetAnchor(m_MainTextAlignment);
}

// --- A panel

void TextListDialogCell::Create(const ScrollValue& option) {
    const auto* argument = option.Get<TextGetArgument>();
    m_TextListForm = argument && argument->form ? argument->form->GetTextListDialogForm(m_Index) : nullptr;
    m_UiObject = m_TextListForm ? m_TextListForm->PanelObj(m_Index) : nullptr;
}
void TextListDialogCell::Release() {
    m_TextListForm = nullptr;
    m_UiObject = nullptr;
}
void TextListDialogCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto* text = item.Get<int32_t>();
    if (!text || !m_TextListForm) return;
    m_TextListForm->ChangePanelData(m_TextListForm->Text(*text), m_Index);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
