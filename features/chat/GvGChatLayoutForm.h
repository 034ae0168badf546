/*
 * Runs the chat window of a guild battle: one scroll list shows either of two message rooms or the
 * battle log, by the chosen tab. Choosing a tab sets the list up for its cell class and puts
 * m_ChatListStep back to LOAD; the list is filled once its cells are loaded and no request is
 * pending. Rooms and log keep their rows in containers of their own, so lines can arrive while
 * another tab is shown. Rooms are requested through GetChatList, which the owner has to set.
 */
#pragma once
#include "features/chat/ChatPanelGuildCell.h"
#include "features/chat/ChatPanelGvgLogCell.h"
#include "features/chat/ChatWritingForm.h"
#include "features/chat/GvGChatLayoutRes.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/home/ChatNotice.h"

struct UnreadCountList;

// A line of the battle's log with its side.
struct StLogInfo {
    std::string m_Message;
    int32_t m_GuildType = -1;  // GvGChatLayoutForm::eTeam
};

// The chat of a guild battle: the guild's two battle rooms and the battle's log under three tabs.
class GvGChatLayoutForm : public ChatWritingForm {
public:
    static constexpr int32_t NOTICE_CHAT_MSG_LENGTH = 24;
    // The values double as tab positions and, for the two rooms, as indices into the table of
    // message types, so their order matters.
    ENUM(eChatType, NONE = -1, GVG_CHAT, GVG_TACTICS, GVG_LOG);
    // ALLY and ENEMY index m_GvGDispLogType. A log line with NONE belongs to neither side and
    // passes the filter.
    ENUM(eTeam, NONE = -1, ALLY, ENEMY, NUM);
    using Message = NetMsgGetMsgList::sGuildList;
    using Newest = NetMsgGetUnreadCount::sNewmsgList;
    using Rows = ChatRows<ChatPanelGuildCell::sArgument>;

    // While this is unset, choosing a room requests nothing. The task expects guildList with the
    // oldest message first.
    std::function<void(int16_t msgType, int16_t page, std::function<void(NetMsgGetMsgList::DecodeData&)> task)>
        GetChatList;

    void Destroy() override;
    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_ResLayout = As<GvGChatLayoutRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;

    // --- The window
    void SetChatLayoutAnimInReq(int32_t type = eChatType::NONE);  // on that room, or the last one
    bool SetChatLayoutAnimOutReq(bool force_flg);
    bool IsOpenChat() const;
    void CloseEndChat();
    void SetInitChatType();
    int32_t GetChatType() const { return m_NowType; }
    void SetIsAccess(bool flag) { m_IsAccess = flag; }

    // --- New messages
    void SetNoticeNum(const UnreadCountList& list);
    void SetNewMessage(const Newest* msg);

    // --- Rooms and log
    void SetChatType(int32_t type);
    void ResetScrollList();
    void StopListMovement();
    // Null means not loaded, which differs from an empty room: the list waits, and live messages
    // for that room are passed over until rows exist.
    void ResetGuildChat() { m_GuildBattleMessageList = m_GuildTacticsMessageList = nullptr; }
    void AddChatMessageList(int32_t type, const std::vector<Message>& param);
    static void AddGuildCellList(Rows& list, const Message& data);  // with the header of a new day
    void AddGvGChatData(const Message& chat_data, bool is_tactice, bool no_SetList);
    void UpdateChat_SendMsg(const std::vector<Message>& guildList);
    void ResetGvGBattleLogData();
    void AddGvGBattleLogData(const std::vector<StLogInfo>& list);
    void AddGvGBattleLogData(const std::string& log, int32_t team) { AddGvGBattleLogData({{log, team}}); }
    ChatRows<ChatPanelGvgLogCell::sShowParam> GetDispGvGLogList() const;

protected:
    ChatWritingRes* WritingRes() const override { return m_ResLayout; }
    void Send(int32_t stamp_id, const std::string& msg) override;

private:
    using Panel = GvGChatLayoutRes::eLayout;
    GameUiObject* Layout(Panel which) const { return m_ResLayout->m_GvGChatLayout[which]; }
    template <class F>
    void ForPanels(F act) const;
    void SetWriteMsgBtnActive(bool active);
    void CloseAndroidBtn();
    void ContList();
    bool UpdateDispChatData(int32_t type);
    // Any type but GVG_TACTICS gives the battle room, even NONE and GVG_LOG, so callers check the
    // type first.
    Rows& RoomRows(int32_t type) {
        return type == eChatType::GVG_TACTICS ? m_GuildTacticsMessageList : m_GuildBattleMessageList;
    }
    void LoadRoom(int32_t type);
    template <class T>
    void ShowRows(ChatRows<T> rows);
    void ShowLog();
    void ShowFilters();
    void CallbackChatAnimEnd(int32_t type);
    void CallbackChatLayoutBtnAnimEnd(int32_t type);
    void CallbackInfoAnimEnd(int32_t type);
    void CallbackGvGTabBtnAnimEnd(int32_t type);
    void CallbackGvGLogLayoutBtnAnimEnd(int32_t type);

    static inline OfPlayer<bool> m_IsInitOpen = false;  // the window is open, also while the form is made anew
    Ref<GvGChatLayoutRes> m_ResLayout;
    Ptr<UiNoticeLayout> m_NoticeChatLayout;
    Rows m_GuildBattleMessageList, m_GuildTacticsMessageList;  // the oldest first; none before a room was loaded
    // Holds the lines of both sides; the filter is applied to a copy when they are shown.
    std::vector<ChatPanelGvgLogCell::sShowParam> m_GvGLogList;
    std::array<bool, eTeam::NUM> m_GvGDispLogType{true, true};
    int32_t m_NowType = eChatType::NONE, m_FirstMsgType = -1;
    eListStep m_ChatListStep = eListStep::LOAD;
    ChatNotice m_Notice;
    // m_IsAccess starts true, which holds the list back until a finished request lowers it.
    bool m_InitFlag = true, m_IsAccess = true;
    BackKey m_BackKey;
};
