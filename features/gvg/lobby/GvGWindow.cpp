#include "features/gvg/lobby/GvGWindow.h"

#include "assets/GameSound.h"
#include "engine/base/Late.h"
#include "framework/screen/MenuButton.h"
#include "framework/util/AllReady.h"
#include "presentation/CardILayout.h"
#include "ui/UiMenuBase.h"

void GvGWindow::ResInsert() {
    m_Res = ResCreate<GuildLayoutRes>()->Setup("Layout/" + std::string(m_File) + "_layout_root", true);
    MenuHomeBase::ResInsert();
}
void GvGWindow::FormInsert() {
    auto& ui = Ui();
    ui.SetInOutLayer(m_Way);
    m_MenuButton->AddButton(&ui, {}, Late(this, &GvGWindow::OnButton), {});
    InitLayout();
    ui.SetCanvasType(GameUiObject::eCanvasType::OVER);
    m_State = OPEN;
    ui.SetInOutAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    m_BackKey.Set(Late(this, &GvGWindow::Back));
}

void GvGWindow::CreateListOn(GameUiObject& ui) {
    m_List = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_List->SetEnableScrollH(false);
}
void GvGWindow::SetItems(int32_t count, UiScrollList::GetItemDelegate item) {
    m_Fill = [this, count, item = std::move(item)] {
        m_List->SetItemList(count, item, true);
        if (count == 0) m_List->ForceHideCells();
    };
}

void GvGWindow::ContMain() {
    if (m_List && m_Fill && m_List->ContLoadMain()) std::exchange(m_Fill, {})();
    if (m_State == OPEN) ContWindow();
    if (m_State != CLOSE || !Ui().ChkInOutAnimOutComp()) return;
    m_State = CLOSED;
    Ptr<GvGWindow> held = this;
    MenuMan::MenuStackPop(m_Stack);
    Closed();
}
void GvGWindow::ContRelease() {
    m_BackKey.Clear();
    if (m_List) std::exchange(m_List, nullptr)->ContReleaseMain();
}
void GvGWindow::SetActive(bool active) {
    if (m_Res && m_Res->UiObject()) Ui().SetRaycastTargetTemp(active);
    MenuHomeBase::SetActive(active);
}

void GvGWindow::Close() {
    if (m_State != OPEN) return;
    m_State = CLOSE;
    m_BackKey.Clear();
    Ui().SetInOutAnimOutReq();
}
void GvGWindow::OnButton(eUiBtnType type) {
    if (m_State != OPEN) return;
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr || type == eUiBtnType::Cancel) return Back();
    Pressed(type);
}

// --- A row

GameUiObject* GvGCell::Add(const std::string& file) {
    m_Parts.push_back(CreateUi("Layout/" + file + "_layout_root"));
    if (!m_UiObject) m_UiObject = m_Parts[0];
    return m_Parts.back();
}
CardILayout* GvGCell::AddCard() {
    m_Cards.push_back(New<CardILayout>());
    m_Cards.back()->SetLayout();
    return m_Cards.back();
}
bool GvGCell::IsReady() {
    if (m_IsReady) return true;
    m_IsReady = AllReady(m_Parts) && AllReady(m_Cards);
    if (!m_IsReady) return false;
    m_UiObject->SetImageDisp("col", false);  // it only tells how large a row is
    Ready();
    return true;
}
void GvGCell::Release() {
    for (auto& card : std::exchange(m_Cards, {})) card->ReleaseLayout();
    for (auto& part : std::exchange(m_Parts, {}))
        if (part != m_UiObject) part->SetRelease();
    UiScrollCell::Release();
}
