#include "features/chat/ChatLayoutRes.h"

#include "engine/base/Number.h"
#include "features/chat/ChatListCells.h"
#include "features/chat/ChatNoticeCells.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

void ChatLayoutRes::ContLoad() {
    using Anchor = AnchorPosition;
    static constexpr struct {
        eLayout which;
        const char* path;
        Anchor anchor;
        bool adjust;
    } ROOTS[] = {{eLayout::NO_MOJI, "Layout/ms_chat/root_ms_chat_cc2_layout_root", Anchor::CENTER_CENTER, false},
                 {eLayout::SCR, "Layout/ms_chat/root_ms_chat_fc_layout_root", Anchor::CENTER_TOP, true},
                 {eLayout::SCR2, "Layout/ms_chat/root_ms_chat_fc2_layout_root", Anchor::CENTER_TOP, true},
                 {eLayout::BOTTOM, "Layout/ms_chat/root_ms_chat_bc_layout_root", Anchor::CENTER_BOTTOM, false},
                 {eLayout::ROOT, "Layout/ms_chat/root_ms_chat_tc_layout_root", Anchor::CENTER_TOP, false}};
    for (auto& root : ROOTS)
        m_ChatLayout[root.which] = CreateUI(root.path, eCanvasType::NONE, true, root.anchor, root.adjust);
    m_TopLayout = CreateUI("Layout/ms_chat/sub_ms_chat_top_layout_root", eCanvasType::NONE);
    m_TabLayout[eTabs::TWO] = CreateUI("Layout/ms_chat/sub_ms_chat_tab_2_layout_root", eCanvasType::NONE);
    m_TabLayout[eTabs::THREE] = CreateUI("Layout/ms_chat/sub_ms_chat_tab_layout_root", eCanvasType::NONE);
    m_MenuLayout = CreateUI("Layout/ms_chat/sub_ms_chat_talk_menu_layout_root", eCanvasType::NONE);

    static constexpr int32_t PARTS[CHAT_TAB_NUM] = {0, 1, 2, 3, 5, 6};
    for (size_t i = 0; i < CHAT_TAB_NUM; ++i)
        m_NoticeLayout[i] = UiNoticeLayout::Create(m_TopLayout, "c_parts_notice_" + ToTextPadded(PARTS[i], 2),
                                                   UiNoticeLayout::eUseType::NUMBER);
    for (auto& badge : m_NoticeTabNoticeLayout)
        badge = UiNoticeLayout::Create(static_cast<SceneObject*>(nullptr), UiNoticeLayout::eUseType::NUMBER);
    const auto list = [&](eLayout which) {
        GameUiObject& place = *m_ChatLayout[which];
        return UiVariableSizeScrollList::Create(place.UguiRuntime(), place.UiBase()->ScrollSp(),
                                                UiVariableSizeScrollList::eDirection::V);
    };
    m_MarginScrollList = list(eLayout::SCR), m_ScrollList = m_FitScrollList = list(eLayout::SCR2);
}

bool ChatLayoutRes::IsResReady() {
    for (auto& layout : m_ChatLayout)
        if (!layout || !layout->ChkInitLayout()) return false;
    return ChatWritingRes::IsResReady();
}

void ChatLayoutRes::Destroy() {
    for (auto* list : {&m_MarginScrollList, &m_FitScrollList})
        if (auto released = std::exchange(*list, nullptr)) released->ContReleaseMain();
    m_ScrollList = nullptr;
    m_ChatLayout = {}, m_TabLayout = {};
    m_TopLayout = m_MenuLayout = nullptr;
    for (auto& badge : m_NoticeLayout) UtilGame::SafeRelease(badge);
    for (auto& badge : m_NoticeTabNoticeLayout) UtilGame::SafeRelease(badge);
    ChatWritingRes::Destroy();
}

template <class Cell>
void ChatLayoutRes::Use(eLayout place) {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = place == eLayout::SCR ? m_MarginScrollList : m_FitScrollList;
    if (m_ScrollList) m_ScrollList->Initialize<Cell>(CELL_CASH_MAX, 1, 0, 0, 0, 0, false);
    for (eLayout each : {eLayout::SCR, eLayout::SCR2}) m_ChatLayout[each]->SetActive(each == place);
}
void ChatLayoutRes::SetScrollList_Guild() { Use<ChatPanelGuildCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_Official() { Use<ChatPanelOfficialCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_Raid() { Use<ChatPanelRaidCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_GvG() { Use<ChatPanelGvgCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_Accept() { Use<ChatPanelAcceptCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_LegionLeader() { Use<ChatPanelLegionLeaderCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_LegionRecruit() { Use<ChatPanelLegionRecruitCell>(eLayout::SCR2); }
void ChatLayoutRes::SetScrollList_Friend() { Use<ChatFriendPanelCell>(eLayout::SCR); }
void ChatLayoutRes::SetScrollList_FriendMessage() { Use<ChatPanelFriendMsgCell>(eLayout::SCR); }

void ChatLayoutRes::SetWriteMsgBtnActive(bool active, bool chat_flag, bool stamp_flag, bool phrase_flag) {
    m_MenuLayout->SetActive(active);
    if (!active) return;
    m_MenuLayout->SetLayerDisp("sub_ms_chat_talk_menu_con_btn_00", chat_flag);
    m_MenuLayout->SetLayerDisp("sub_ms_chat_talk_menu_con_btn_01", stamp_flag);
    m_MenuLayout->SetLayerDisp("sub_ms_chat_talk_menu_con_btn_08", phrase_flag);
}
