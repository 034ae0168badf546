#include "features/cards/ListPanelLayout.h"

#include "engine/base/Late.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "presentation/CardGageLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeUtil.h"

bool ListPanelLayout::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    if (!UiMenuBase::InitializeFromLayout(layout, uvMan)) return false;
    m_UvList = uvMan;
    m_SelectCursorImage = Find("img_mw_list_cur");
    m_One_SelectNoImage = Find("img_mw_list_no1");
    m_Two_SelectNoImage = Find("img_mw_list_no2");
    m_Multi_SelectNoImage = Find("img_mw_list_no_back");
    for (auto& button : m_ButtonList)
        if (button) button->SetCallbackAnimEnd(Late(this, &ListPanelLayout::CallbackItemPanelAnimEnd));
    return true;
}

ListPanelLayout::Images ListPanelLayout::Find(const std::string& name) const {
    Images found;
    for (auto& image : m_RawImageList)
        if (image && image->Owner()->Name().starts_with(name)) found.push_back(image);
    return found;
}
void ListPanelLayout::Show(const Images& images, bool shown) {
    for (auto& image : images)
        if (image) image->SetEnabled(shown);
}

// --- How it shows the choice

void ListPanelLayout::ShowNumber(int32_t no) {
    if (no >= 1)
        return HomeUtil::SetNumberImage(m_One_SelectNoImage, m_Two_SelectNoImage, no, "img_mw_list_fr_pk_num_{0:00}",
                                        m_UvList, false);
    Show(m_One_SelectNoImage, false);
    Show(m_Two_SelectNoImage, false);
}
void ListPanelLayout::SetSelectNo(int32_t no) {
    if (m_One_SelectNoImage.empty() || no == m_SelectNo) return;
    m_SelectNo = no;
    m_IsSelect = true;
    if (no >= 1) ShowNumber(no);
}
void ListPanelLayout::ContSelectStateUpdate() {
    if (m_SelectCursorImage.empty() || m_SelectNo < 1) return;
    Show(m_SelectCursorImage, m_IsSelect);
    Show(m_One_SelectNoImage, m_IsSelect && m_SelectNo < 10);
    Show(m_Two_SelectNoImage, m_IsSelect && m_SelectNo >= 10);
    Show(m_Multi_SelectNoImage, true);
}
bool ListPanelLayout::IsMarked() const {
    return m_IsSelect ||
           (!m_SelectCursorImage.empty() && m_SelectCursorImage[0] && m_SelectCursorImage[0]->IsEnabled());
}
void ListPanelLayout::SetSelectStateClear() {
    m_IsSelect = false;
    if (m_SelectCursorImage.empty()) return;
    for (auto* images : {&m_SelectCursorImage, &m_One_SelectNoImage, &m_Two_SelectNoImage, &m_Multi_SelectNoImage})
        Show(*images, false);
    m_SelectNo = -1;
}
void ListPanelLayout::Update() {
    UiMenuBase::Update();
    ContSelectStateUpdate();
}

// --- Its icon and touch

void ListPanelLayout::Nest(GameUiObject* icon, const char* place) {
    if (!icon) return;
    icon->ResetScale();
    LayoutUGUIUtility::AddLayout(icon->Root(), Owner(), std::string(place) + " (AbsoluteLayout)");
    icon->SetRaycastTargetTempOff();  // the panel is what is touched
}
void ListPanelLayout::Tint(GameUiObject* icon, const char* layer, float light) {
    if (icon) icon->SetLayerColor(layer, {light, light, light, 1});
}
void ListPanelLayout::SetGauge(int32_t rate) {
    if (auto* gage = Gage()) gage->SetGauge(rate);
}
void ListPanelLayout::SetTouchEnable(bool enable) {
    for (auto& button : m_ButtonList)
        if (button) button->SetEnableTouch(enable);
}
void ListPanelLayout::SetCallBackUpdateAction(const UiButtonHandler& update, int32_t id) {
    for (auto& button : m_ButtonList)
        if (button) button->SetCallbackUpdate(update, id);
}
