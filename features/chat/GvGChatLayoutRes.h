#pragma once
#include "features/chat/ChatWritingForm.h"

class UiNoticeLayout;
class UiVariableSizeScrollList;

// The layouts of the chat in guild battles: its button, the balloon of a new message, and the window in four parts.
class GvGChatLayoutRes : public ChatWritingRes {
public:
    static constexpr int32_t GUILD_TAB_NUM = 3, CELL_CASH_MAX = 8, LOG_CASH_MAX = 10, STAMP_CASH_MAX = 20;
    ENUM(eLayout, BG, ROOT, BOTTOM, TOP, NUM);

    GvGChatLayoutRes() : ChatWritingRes(STAMP_CASH_MAX) {}
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    GameUiObject* ChatLayout() const;  // the button of the scene in which the chat runs
    void DispChatButtonChagnge(bool is_btl);
    bool HasPanels() const { return m_GvGChatLayout[eLayout::TOP] != nullptr; }
    void SetGvGScrollList_Chat();
    void SetGvGScrollList_Log();

    Ptr<GameUiObject> m_ChatLayout_GvG, m_ChatLayout_Battle, m_InfoLayout, m_GvGTabLayout, m_GvGMenuLayout,
        m_GvGLogLayout;
    std::array<Ptr<GameUiObject>, eLayout::NUM> m_GvGChatLayout;
    std::array<Ptr<UiNoticeLayout>, GUILD_TAB_NUM> m_GvGTabNoticeLayout;
    Ref<UiVariableSizeScrollList> m_GvGScrollList;
};
