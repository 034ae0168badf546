#pragma once
#include <optional>

#include "features/chat/ChatLayoutFormTypes.h"
#include "features/chat/ChatLayoutRes.h"
#include "features/chat/ChatListCells.h"
#include "features/chat/ChatWritingForm.h"
#include "game/BackKey.h"

// The chat window: groups of rooms, each room with its list, its tab and what can be written there. It asks nothing of
// the server itself: the menu bar, which owns it, fills the requests.
class ChatLayoutForm : public ChatWritingForm, public ChatLayoutFormTypes {
public:
    static constexpr int32_t ROOM_MAX = 100, BADGE_MAX = 100;
    using ListData = NetMsgGetMsgList::DecodeData;
    using FriendData = NetMsgGetFriendMsg::DecodeData;
    using AcceptList = ReplyList<GuildAcceptList>;
    using ErrorTask = std::function<void(int32_t errorCode)>;

    std::function<void(int16_t msgType, int16_t page, std::function<void(ListData&)>)> GetChatList;
    std::function<void(int16_t msgType, int64_t userId, int16_t page, std::function<void(FriendData&)>)>
        GetFriendChatList;
    std::function<void(std::function<void(const AcceptList&)>)> GetGuildAcceptList, GetScoutAcceptList;
    std::function<void(std::vector<int64_t> applyId, ErrorTask)> CancelAcceptsAct, CancelScoutsAct;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_ResLayout = As<ChatLayoutRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void Destroy() override;

    // --- The window
    void SetChatLayoutAnimInReq();
    bool SetChatLayoutAnimOutReq(bool force_flg);  // false: it still moves, and stays
    bool IsOpenChat() const;
    void ResetChat();  // back to the choice of rooms
    void StopListMovement();

    // --- Rooms
    void OpenChatTab(int32_t chat_type);
    void SetChatType(int32_t type);
    void ResetScrollList();
    void ResetGuildChat();
    void UpdateChat_SendMsg(NetMsgSendMsg::DecodeData& data);
    void SetNoticeNum(const UnreadCountList& list);
    void SetNoticeNum(int32_t type, int32_t num);
    int32_t GetChatType() const { return m_NowType; }
    int64_t GetSelectUserId() const { return m_SelectUserId; }
    void SetIsAccess(bool flag) { m_IsAccess = flag; }

    // --- Talks with one partner. `func` hears whether there are too many already.
    void CheckFollowRoomNum(int64_t user_id, std::function<void(bool)> func) {
        CheckRoomNum(eChatType::FOLLOW_SELECT, user_id, std::move(func));
    }
    void CheckFollowerRoomNum(int64_t user_id, std::function<void(bool)> func) {
        CheckRoomNum(eChatType::FOLLOWER_SELECT, user_id, std::move(func));
    }
    void SetDirectChatName(const std::string& name, bool is_follow);
    void CallbackChatFollowCellBtnAnimEnd(int64_t user_id) { OpenTalk(eChatType::FOLLOW_CHAT, user_id); }
    void CallbackChatFollowerCellBtnAnimEnd(int64_t user_id) { OpenTalk(eChatType::FOLLOWER_CHAT, user_id); }

    bool m_RaidFlag = false;

protected:
    ChatWritingRes* WritingRes() const override { return m_ResLayout; }
    void Send(int32_t stamp_id, const std::string& msg) override;

private:
    using Panel = ChatLayoutRes::eLayout;
    using Partners = ChatRows<NetMsgGetMsgList::sFriendList>;
    struct Rows {
        int32_t count = 0;
        UiScrollListBase::GetItemDelegate item;
    };
    template <class T>
    static Rows RowsOf(ChatRows<T> rows) {
        const auto count = static_cast<int32_t>(rows->size());
        return {count, ChatItems(std::move(rows))};
    }
    GameUiObject* Layout(Panel which) const { return m_ResLayout->m_ChatLayout[which]; }
    bool HasLayouts() const { return m_ResLayout && m_ResLayout->m_ChatLayout[Panel::ROOT]; }
    GameUiObject* Tabs() const;
    void CloseAndroidBtn();
    void ResetPrevAction();
    void ContList();

    void SetChatTab(int32_t group);
    void SetChatTabActive(int32_t index);
    void SetWriting(int32_t room);
    void LoadRoom(int32_t type);
    void TakeReply(int32_t type, ListData& data);
    Rows FriendRows(int32_t type);
    Rows CheckRows(int32_t type);
    bool UpdateDispChatData(int32_t type);
    void ShowRows(const Rows& rows, bool fromEnd);
    void ShowChecks();

    Partners& PartnersOf(int32_t type) {
        return type == eChatType::FOLLOW_SELECT || type == eChatType::FOLLOW_CHAT ? m_FollowList : m_FollowerList;
    }
    std::optional<FriendData>& TalkOf(int32_t type) {
        return type == eChatType::FOLLOW_CHAT ? m_FollowMessageList : m_FollowerMessageList;
    }
    void CheckRoomNum(int32_t list, int64_t user_id, std::function<void(bool)> func);
    void OpenTalk(int32_t type, int64_t user_id);
    void LoadTalk(int32_t type, std::function<void()> done);
    void CallbackChatAcceptCellBtnAnimEnd(int32_t index);
    void RefuseChecked();
    void Refused(int32_t errorCode, bool scouts);

    void CallbackTopBtnAnimEnd(int32_t type);
    void CallbackTabBtnAnimEnd(int32_t type);
    void CallbackChatLayoutBtnAnimEnd(int32_t type);

    Ref<ChatLayoutRes> m_ResLayout;
    std::array<Rows, eChatType::ALL_GUILD> m_Rooms;
    Partners m_FollowList, m_FollowerList;
    std::optional<FriendData> m_FollowMessageList, m_FollowerMessageList;
    std::shared_ptr<AcceptList> m_SubscriptionList, m_ScoutList;
    ChatRows<ChatPanelAcceptCell::sArgment> m_CheckList;
    std::array<int32_t, eChatType::NOTICE_NUM> m_NoticeList{};
    std::array<int32_t, TAB_MAX> m_Tabs{-1, -1, -1};  // the rooms of the tabs
    std::function<void()> m_PrevAction;
    std::string m_SelectDirectUserName;
    int64_t m_SelectUserId = -1;
    int32_t m_NowType = eChatType::NONE;
    eListStep m_ChatListStep = eListStep::LOAD;
    bool m_IsAccess = true;
    BackKey m_BackKey;
};
