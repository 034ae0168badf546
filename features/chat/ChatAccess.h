#pragma once
#include "net/CommandCom.h"
#include "net/commands/Msg.h"
#include "net/commands/Stamp.h"

// The chats' requests, each a job that is made with ComCreate and gets its data in the same frame.

// What a chat itself says about a refused request; all other failures lead to the error page.
struct ChatRefusal {
    int32_t code, status, message;
};
struct MsgGetFriendMsgListAccessTypes {
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, FOLLOW_REMOVE, NOT_FOLLOW, NONE);
};
struct MsgSendMsgAccessTypes {
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, FAILED, BLOCKED, BLOCK_TO, NOT_FOLLOW, FOLLOW_REMOVE, NOT_LEGION_CHAT,
         NONE);
};
template <class C>
std::span<const ChatRefusal> ChatRefusals() {
    return {};
}
template <>
std::span<const ChatRefusal> ChatRefusals<NetMsgGetFriendMsg>();
template <>
std::span<const ChatRefusal> ChatRefusals<NetMsgSendMsg>();
// The refusal's status, with its message on the screen; 0 for another code.
ENUM(eChatRequest, TALK, OTHER);  // a talk may be asked for from a profile, which then begins anew
int32_t ShowChatRefusal(std::span<const ChatRefusal> refusals, int32_t code, eChatRequest request);

template <class C>
class ChatAccess : public Access<C> {
public:
    using Access<C>::Access;
    void HandleOwnError(int32_t& status) override {
        status = ShowChatRefusal(ChatRefusals<C>(), this->GetErrorCode(),
                                 std::is_same_v<C, NetMsgGetFriendMsg> ? eChatRequest::TALK : eChatRequest::OTHER);
    }
};

// The job's part that does not depend on the command.
class ChatComCore : public LegionComCore {
public:
    bool IsReady() override;  // also when the error page comes

protected:
    void OnSucceeded() override {}
};

template <class C>
class ChatComAccess : public ChatComCore {
public:
    using CommandTask = std::function<void(C& command)>;
    using DataTask = std::function<void(typename C::DecodeData& data)>;
    Ptr<LegionAccessBase> CreateAccessBase() override {
        auto access = New<ChatAccess<C>>(m_Keys, m_Task);
        access->m_EnableCommonErrorDialogFlag = false;
        return access;
    }

    typename C::Keys m_Keys;
    CommandTask m_Task;

protected:
    void Set(typename C::Keys keys, CommandTask task) { m_Keys = std::move(keys), m_Task = std::move(task); }
    static CommandTask OfData(DataTask task) {
        if (!task) return {};
        return [task = std::move(task)](C& command) { task(command.data); };
    }
};

class MsgGetUnreadCountComAccess : public ChatComAccess<NetMsgGetUnreadCount> {
public:
    void SetSendData(int16_t gvg_flag, DataTask task) { Set({.gvgFlg = gvg_flag}, OfData(std::move(task))); }
};
class MsgGetMsgListComAccess : public ChatComAccess<NetMsgGetMsgList> {
public:
    void SetSendData(int16_t type, int16_t page, DataTask task) {
        Set({.msgType = type, .page = page}, OfData(std::move(task)));
    }
};
class MsgGetFriendMsgListComAccess : public ChatComAccess<NetMsgGetFriendMsg> {
public:
    void SetSendData(int16_t type, int64_t user_id, int16_t page, CommandTask task) {
        Set({.msgType = type, .userId = user_id, .page = page}, std::move(task));
    }
};
class MsgSendMsgComAccess : public ChatComAccess<NetMsgSendMsg> {
public:
    // A stamp goes with an empty text, a text with stamp 0.
    void SetSendData(int16_t type, int64_t user_id, int32_t stamp_id, const std::string& msg, CommandTask task) {
        Set({.msgType = type, .userId = user_id, .stampId = stamp_id, .msg = msg}, std::move(task));
    }
};
class MsgEditMsgListComAccess : public ChatComAccess<NetMsgEditMsg> {
public:
    // One phrase, or all of them back to what they were at first.
    void SetSendData(int32_t index, const std::string& msg, bool is_reset) {
        if (is_reset)
            Set({.resetFlag = 1}, {});
        else
            Set({.msgNo = {index}, .msg = {msg}}, {});
    }
};
class StampGetStampComAccess : public ChatComAccess<NetEventPlateGetStampList> {
public:
    void SetSendData(DataTask task) { Set({}, OfData(std::move(task))); }
};
class StampEditFavoriteStampComAccess : public ChatComAccess<NetStampEditFavoriteStampList> {
public:
    void SetSendData(std::vector<int32_t> stampItemId, DataTask task) {
        Set({.stampItemId = std::move(stampItemId)}, OfData(std::move(task)));
    }
};
