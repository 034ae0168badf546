#include "features/presents/MenuTextListDialog.h"

#include "assets/GameSound.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

void MenuTextListDialogStack::MenuInsert() {
    auto menu = MenuCreate<MenuTextListDialog>();
    menu->m_Stack = this;
    if (menuSetFunc) menuSetFunc(menu);
}

// --- The menu

void MenuTextListDialog::ResInsert() {
    m_WindowRes = ResCreate<TextListDialogRes>();
    m_WindowRes->Setup(m_Stack->textDataList.size(), m_Stack->isMultiple);
}
void MenuTextListDialog::FormInsert() {
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    JobAdd(&MenuTextListDialog::JobExec);
    m_WindowForm = FormCreate<TextListDialogForm>();
    m_WindowForm->Setup(m_WindowRes, *m_Stack);
    m_BackKey.Set(Late(m_WindowForm.Get(), &TextListDialogForm::Close));
}
void MenuTextListDialog::JobExec() {
    if (!m_BackKey.IsSet() || !m_WindowForm->IsEnd()) return;
    m_BackKey.Clear();
    if (auto closed = MenuClose)
        closed();
    else
        Release();
}
void MenuTextListDialog::Release() {
    if (std::exchange(m_JobMode, JOB_MODE::FINISH) == JOB_MODE::FINISH) return;
    m_BackKey.Clear();
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
}
bool MenuTextListDialog::IsFinish() {
    if (GameSceneBase::ChkErrorAccess()) m_JobMode = JOB_MODE::FINISH;
    return m_JobMode == JOB_MODE::FINISH;
}

// --- Its layouts

TextListDialogRes::eWindowSize TextListDialogRes::SizeFor(size_t panelNum) {
    return panelNum <= WINDOW_S ? eWindowSize::S : panelNum <= WINDOW_M ? eWindowSize::M : eWindowSize::L;
}
void TextListDialogRes::Setup(size_t panelNum, bool isMultiple) {
    static constexpr std::pair<const char*, int32_t> WINDOW_PATH[] = {
        {"Layout/c_win/root_c_win_s_layout_root", WINDOW_S},
        {"Layout/c_win/root_c_win_m_layout_root", WINDOW_M},
        {"Layout/c_win/root_c_win_l_layout_root", WINDOW_L}};
    m_WindowSize = SizeFor(panelNum);
    m_Window = GameUiObject::Create(WINDOW_PATH[m_WindowSize].first, GameUiObject::eCanvasType::NONE, true);
    for (int32_t i = 0; i < WINDOW_PATH[m_WindowSize].second; ++i)
        m_Panel.push_back(GameUiObject::Create(
            isMultiple ? "Layout/c_win/sub_c_win_text02_layout_root" : "Layout/c_win/sub_c_win_text_layout_root",
            GameUiObject::eCanvasType::NONE));
}

void TextListDialogRes::ResExec() {
    if (m_mode == MODE::LOAD) {
        m_Window->SetActive(true);
        for (auto& panel : m_Panel) panel->SetActive(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && m_Window->ChkInitLayout() && AllReady(m_Panel)) {
        InitLayout();
        m_mode = MODE::ANIM_OUT;
    } else if (m_mode == MODE::ANIM_OUT && m_Window->ChkInOutAnimOutComp()) {
        m_Window->SetCanvasType(GameUiObject::eCanvasType::OVER);
        m_mode = MODE::END;
    }
}
void TextListDialogRes::InitLayout() {
    static constexpr const char* IN_OUT[] = {"root_c_win_s_set_c_win_s", "root_c_win_m_set_c_win_m",
                                             "root_c_win_l_set_c_win_l"};
    m_Window->SetInOutLayer(IN_OUT[m_WindowSize]);
    m_Window->SetInOutAnimOutReq();
}
void TextListDialogRes::Destroy() {
    ResBase::Destroy();
    for (auto& panel : std::exchange(m_Panel, {})) panel->SetRelease();
    UtilGame::SafeRelease(m_Window);
}

// --- The form

void TextListDialogForm::Setup(Ptr<TextListDialogRes> res, const MenuTextListDialogStack& request) {
    m_Res = std::move(res);
    m_TextList = request.textDataList;
    m_TitleText = request.titleText;
    m_TitleTexSliceName = request.titleTexSliceName;
    m_MainTextAlignment = request.mainTextAnchor;
}
void TextListDialogForm::SetActive(bool active) {
    if (auto* window = m_Res->Window()) window->SetRaycastTargetTemp(active);
}
void TextListDialogForm::Destroy() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    FormBase::Destroy();
}

void TextListDialogForm::JobExec() {
    if (!m_Res->Window()) return;
    GameUiObject& window = *m_Res->Window();
    switch (m_Mode) {
        case MODE::INIT:
            window.SetButtonCallbackAll(
                {},
                [self = Ref<TextListDialogForm>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                    using B = eUiBtnType_;
                    const eUiBtnType type = args.BtnType();
                    if (self && (type == B::Close || type == B::Ok || type == B::Scr)) self->Close();
                },
                {});
            m_Mode = MODE::LAYOUT_INIT;
            break;
        case MODE::LAYOUT_INIT:
            PanelInitLayout();
            m_Mode = MODE::LIST_ADD;
            break;
        case MODE::LIST_ADD:
            if (!m_UiScrollList->ContLoadMain()) break;
            m_UiScrollList->SetItemList(
                static_cast<int32_t>(m_TextList.size()), [](int32_t index) -> ScrollValue { return index; }, true);
            m_UiScrollList->SetEnableScrollH(false);
            window.SetInOutAnimInReq();
            m_Mode = MODE::IDLE;
            break;
        case MODE::CLOASE:
            if (window.ChkInOutAnimOutComp()) m_Mode = MODE::FINISH;
            break;
        default:
            break;
    }
}

void TextListDialogForm::PanelInitLayout() {
    GameUiObject& window = *m_Res->Window();
    window.SetText(0, m_TitleText);
    window.SetText(1, "");
    window.SetText(2, GameUiContDialog::GetConvHeaderSliceToText(m_TitleTexSliceName));
    window.SetLayerDisp("img_titlebase_bkgrd", !m_TitleTexSliceName.empty(), false);
    window.SetLayerDisp("rewards", true, false);  // holds the list of the small window
    m_SetIndex = 0;
    m_UiScrollList =
        UiScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<TextListDialogCell>(static_cast<int32_t>(m_Res->Panel().size()), 1, 0, 0, 0, 0,
                                                   TextListDialogCell::TextGetArgument{this});
    for (auto& button : window.ButtonList())
        if (button && button->UiBtnType() != eUiBtnType::Close && button->UiBtnType() != eUiBtnType::Scr)
            button->SetVisible(false);
}

void TextListDialogForm::Close() {
    if (m_Mode >= MODE::CLOASE) return;
    m_Res->Window()->SetRaycastTargetTempOff();
    m_Res->Window()->SetInOutAnimOutReq();
    m_Mode = MODE::CLOASE;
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
