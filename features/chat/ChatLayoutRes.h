#pragma once
#include "features/chat/ChatWritingForm.h"

class UiNoticeLayout;
class UiVariableSizeScrollList;

// The layouts of the chat window: five over each other, with the choice of rooms, the tabs and the writing menu in
// them, and the two places for a list.
class ChatLayoutRes : public ChatWritingRes {
public:
    static constexpr int32_t CELL_CASH_MAX = 8, STAMP_CASH_MAX = 15, TAB_NUM = 3, CHAT_TAB_NUM = 6;
    ENUM(eLayout, ROOT, BOTTOM, SCR2, SCR, NO_MOJI, NUM);
    ENUM(eTabs, TWO, THREE, NUM);

    ChatLayoutRes() : ChatWritingRes(STAMP_CASH_MAX) {}
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    // For each kind of room the list with its rows.
    void SetScrollList_Guild();
    void SetScrollList_Official();
    void SetScrollList_Raid();
    void SetScrollList_GvG();
    void SetScrollList_Accept();
    void SetScrollList_LegionLeader();
    void SetScrollList_LegionRecruit();
    void SetScrollList_Friend();
    void SetScrollList_FriendMessage();
    void SetWriteMsgBtnActive(bool active, bool chat_flag, bool stamp_flag, bool phrase_flag);

    std::array<Ptr<GameUiObject>, eLayout::NUM> m_ChatLayout;
    std::array<Ptr<GameUiObject>, eTabs::NUM> m_TabLayout;
    Ptr<GameUiObject> m_TopLayout, m_MenuLayout;
    std::array<Ptr<UiNoticeLayout>, CHAT_TAB_NUM> m_NoticeLayout;
    std::array<Ptr<UiNoticeLayout>, TAB_NUM> m_NoticeTabNoticeLayout;
    Ref<UiVariableSizeScrollList> m_FitScrollList, m_MarginScrollList, m_ScrollList;  // the last: the one in use

private:
    template <class Cell>
    void Use(eLayout place);
};
