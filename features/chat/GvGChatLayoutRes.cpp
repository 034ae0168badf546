/*
 * Creates and releases the layouts of the guild battle chat and the one scroll list that its rooms
 * and its log share. The list sits in the ROOT panel, so it is made after the panels and released
 * before them. It starts with message cells and is initialized anew whenever the other cell class
 * is needed. Two chat buttons exist side by side, and the scene decides which of them is active.
 */
#include "features/chat/GvGChatLayoutRes.h"

#include "engine/base/Number.h"
#include "features/chat/ChatPanelGuildCell.h"
#include "features/chat/ChatPanelGvgLogCell.h"
#include "features/chat/MenuGvGChat.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

using Anchor = GameUiObjectTypes::AnchorPosition;

void GvGChatLayoutRes::ContLoad() {
    m_ChatLayout_GvG =
        CreateUI("Layout/home_btn/root_home_btn_chat_layout_root", eCanvasType::OVER, false, Anchor::LEFT_BOTTOM);
    m_ChatLayout_Battle =
        CreateUI("Layout/home_btn/root_home_btn_chat_btl_layout_root", eCanvasType::OVER, false, Anchor::LEFT_BOTTOM);
    m_InfoLayout = CreateUI("Layout/home_btn/sub_home_btn_chat_scr_layout_root", eCanvasType::OVER, true);
    const auto create = [&](eLayout which, const char* path, Anchor anchor, bool scr_adjust) {
        m_GvGChatLayout[which] = CreateUI(path, eCanvasType::OVER, true, anchor, scr_adjust);
    };
    create(eLayout::BG, "Layout/ms_chat/root_ms_chat_gvg_cl_layout_root", Anchor::LEFT_CENTER, true);
    create(eLayout::ROOT, "Layout/ms_chat/root_ms_chat_gvg_fl_layout_root", Anchor::LEFT_TOP, true);
    create(eLayout::BOTTOM, "Layout/ms_chat/root_ms_chat_gvg_bl_layout_root", Anchor::LEFT_BOTTOM, false);
    create(eLayout::TOP, "Layout/ms_chat/root_ms_chat_gvg_tl_layout_root", Anchor::LEFT_TOP, false);
    m_GvGTabLayout = CreateUI("Layout/ms_chat/sub_ms_chat_tab_02_layout_root", eCanvasType::NONE);
    m_GvGMenuLayout = CreateUI("Layout/ms_chat/sub_ms_chat_talk_menu_gvg_layout_root", eCanvasType::NONE);
    m_GvGLogLayout = CreateUI("Layout/ms_chat/sub_ms_chat_talk_menu_log_layout_root", eCanvasType::NONE);
    // Each tab has its own number badge, found by a padded index: the third tab, i = 2, uses
    // c_parts_notice_02.
    for (int32_t i = 0; i < GUILD_TAB_NUM; ++i)
        m_GvGTabNoticeLayout[size_t(i)] = UiNoticeLayout::Create(m_GvGTabLayout, "c_parts_notice_" + ToTextPadded(i, 2),
                                                                 UiNoticeLayout::eUseType::NUMBER);
    GameUiObject& root = *m_GvGChatLayout[eLayout::ROOT];
    m_GvGScrollList = UiVariableSizeScrollList::Create(root.UguiRuntime(), root.UiBase()->ScrollSp(),
                                                       UiVariableSizeScrollList::eDirection::V);
    SetGvGScrollList_Chat();
}

// The four panels must exist and be initialized, while a null m_GvGMenuLayout does not hold
// readiness back.
bool GvGChatLayoutRes::IsResReady() {
    for (auto& layout : m_GvGChatLayout)
        if (!layout || !layout->ChkInitLayout()) return false;
    return (!m_GvGMenuLayout || m_GvGMenuLayout->ChkInitLayout()) && ChatWritingRes::IsResReady();
}

// The list and the badges go first because they were built on the ROOT panel and the tab layout,
// which are dropped further down. Afterwards HasPanels() is false.
void GvGChatLayoutRes::Destroy() {
    if (m_GvGScrollList) m_GvGScrollList->ContReleaseMain();
    m_GvGScrollList = nullptr;
    for (auto& badge : m_GvGTabNoticeLayout) UtilGame::SafeRelease(badge);
    m_GvGChatLayout = {};
    ChatWritingRes::Destroy();
    m_ChatLayout_GvG = m_ChatLayout_Battle = m_InfoLayout = m_GvGTabLayout = m_GvGMenuLayout = m_GvGLogLayout = nullptr;
}

// Without a menu instance the button for outside the fight is returned.
GameUiObject* GvGChatLayoutRes::ChatLayout() const {
    auto* menu = MenuGvGChat::Instance();
    return menu && menu->BattleSceneFlag ? m_ChatLayout_Battle : m_ChatLayout_GvG;
}
void GvGChatLayoutRes::DispChatButtonChagnge(bool is_btl) {
    if (m_ChatLayout_Battle) m_ChatLayout_Battle->SetActive(is_btl);
    if (m_ChatLayout_GvG) m_ChatLayout_GvG->SetActive(!is_btl);
}

// The old cells are released before Initialize sets another cell class. The list then has to run
// through ContLoadMain again before it can take items, which is why SetChatType returns to the
// LOAD step.
void GvGChatLayoutRes::SetGvGScrollList_Chat() {
    if (!m_GvGScrollList) return;
    m_GvGScrollList->ContReleaseMain();
    m_GvGScrollList->Initialize<ChatPanelGuildCell>(CELL_CASH_MAX, 1, 0, 0, 0, 0, true);
}
void GvGChatLayoutRes::SetGvGScrollList_Log() {
    if (!m_GvGScrollList) return;
    m_GvGScrollList->ContReleaseMain();
    m_GvGScrollList->Initialize<ChatPanelGvgLogCell>(LOG_CASH_MAX, 1, 0, 0, 0, 0);
}
