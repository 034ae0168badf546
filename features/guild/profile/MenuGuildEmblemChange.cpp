#include "features/guild/profile/MenuGuildEmblemChange.h"

#include "assets/LayoutCache.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Window = MenuGuildEmblemChange;

void GuildEmblemListCell::Create(const ScrollValue& option) {
    if (auto* window = option.Get<Ref<Window>>()) m_Window = *window;
    m_UiObject = CreateUi("Layout/m_guild/sub_res_emb_0000_layout_root");
    if (auto* button = m_UiObject->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    m_UiObject->AfterClick(Late(this, [this] {
        if (m_Window) m_Window->SetSelectEmblemId(m_EmblemId);
    }));
}
void GuildEmblemListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_EmblemId = *item.Get<int32_t>();
    LayoutCache::GetIconEmblem(m_EmblemId, m_UiObject->GetRawImageEx("res_emb_0000"));
    ShowChoice();
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void GuildEmblemListCell::ShowChoice() {
    const bool chosen = m_Window && m_Window->GetSelectEmblemId() == m_EmblemId;
    m_UiObject->SetSibilingLayerAnime("sw_btn_res_emb_0000_btn_eff_01", chosen ? "st_bot_decide" : "st_wait",
                                      chosen ? "st_bot_decide" : "st_wait", chosen);
    m_UiObject->SetButtonEnableTouch(eUiBtnType::Btn00, !chosen);
}

std::vector<int32_t> Window::EmblemIds() {
    constexpr int32_t LAST = 9998;
    std::vector<int32_t> ids;
    const int32_t count = LayoutCache::GetIconEmblemNum() - 1;  // without the one that stands in for others
    for (int32_t id = 1; id <= LAST && std::ssize(ids) < count; ++id)
        if (LayoutCache::IsIconEmblem(id)) ids.push_back(id);
    return ids;
}

void Window::InitLayout() {
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_ChooseEmblem));
    ui.SetBtnText(eUiBtnType::Decide, UiMes(ui_DialogDecide));
    ui.SetBtnText(eUiBtnType::Cancel, UiMes(ui_DialogCancel));
    ui.SetButtonEnableTouch(eUiBtnType::Scr, false);
    m_UiScrollList = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<GuildEmblemListCell>(CELL_CACHE_COUNT, SIDE_LINE_UP, 10, 10, 0, 0, Ref<Window>(this));
}
void Window::ContWindow() {
    if (m_Filled || !m_UiScrollList->ContLoadMain()) return;
    m_Filled = true;
    auto ids = EmblemIds();
    const auto count = static_cast<int32_t>(ids.size());
    m_UiScrollList->SetItemList(
        count, [ids = std::move(ids)](int32_t i) -> ScrollValue { return ids[size_t(i)]; }, true);
}
void Window::ContRelease() {
    if (m_UiScrollList) std::exchange(m_UiScrollList, nullptr)->ContReleaseMain();
}

void Window::SetSelectEmblemId(int32_t id) {
    m_SelectEmblemId = id;
    if (!m_Filled) return;
    for (auto& cell : m_UiScrollList->Cells()) static_cast<GuildEmblemListCell&>(*cell).ShowChoice();
}
void Window::Pressed(eUiBtnType type) {
    if (type != eUiBtnType::Decide) return;
    if (auto decided = PushDecideFunc) decided(m_SelectEmblemId);
    Close();
}
