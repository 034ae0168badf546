// The chat window's owner: what it asks of the server, and the counts of what is unread.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/chat/ChatAccess.h"
#include "features/chat/ChatLayoutForm.h"
#include "features/guild/GuildRequests.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeBottomButtonLayout.h"

namespace {
using Unread = UnreadCountList;
void Cap(Unread& counts, int32_t most) {
    const int32_t friends = counts.friend_;  // without a limit
    counts.each([most](auto, auto&... count) { ((count = std::min(count, most)), ...); });
    counts.friend_ = friends;
}
}  // namespace

// --- Requests

void HomeBottomButton::SetChatRequests() {
    const Ref<HomeBottomButton> self = this;
    ChatLayoutForm& window = *m_ChatLayoutForm;
    const auto take = [self](const ReplyList<Unread>& counts, bool capped) {
        if (counts.empty()) return;
        self->m_ChatUnreadParam = counts[0];
        if (capped) Cap(self->m_ChatUnreadParam, CHAT_MES_MAX);
    };
    window.GetChatList = [self, take](int16_t type, int16_t page, auto task) {
        if (!self) return;
        self->m_ChatLayoutForm->SetIsAccess(true);
        self->m_AccessFlag = true;
        self->ComCreate<MsgGetMsgListComAccess>()->SetSendData(
            type, page, [self, take, task](NetMsgGetMsgList::DecodeData& data) {
                if (!self) return;
                const auto oldestFirst = [](auto&... lists) { (std::ranges::reverse(lists), ...); };
                oldestFirst(data.infoList, data.guildList, data.noticeRaidList, data.friendList, data.legionNormalList,
                            data.legionLeaderList, data.legionGuildList);
                if (!data.noticeGvgList.empty()) oldestFirst(data.noticeGvgList[0].noticeList);
                ChatLayoutForm& form = *self->m_ChatLayoutForm;
                form.StopListMovement();
                form.m_RaidFlag = data.raidFlg == 1;
                if (task) task(data);
                for (auto& phrase : data.templateMsgList) form.SetPhrase(phrase.msgNo, phrase.msg, false);
                take(data.unreadCountList, true);
                self->ShowUnread();
                form.SetIsAccess(false);
                self->m_AccessFlag = false;
            });
    };
    window.GetFriendChatList = [self, take](int16_t type, int64_t user_id, int16_t page, auto task) {
        if (!self) return;
        self->m_ChatLayoutForm->SetIsAccess(true);
        self->ComCreate<MsgGetFriendMsgListComAccess>()->SetSendData(
            type, user_id, page, [self, take, task](NetMsgGetFriendMsg& command) {
                if (!self) return;
                self->m_ChatLayoutForm->SetIsAccess(false);
                self->m_ChatLayoutForm->StopListMovement();
                take(command.data.unreadCountList, false);
                self->ShowUnread();
                std::ranges::reverse(command.data.firiendMsgList);
                if (task) task(command.data);
            });
    };
    window.SendMessage = [self, take](int16_t type, int64_t friend_id, int32_t stamp_id, const std::string& msg) {
        if (!self) return;
        GameSound::Instance()->PlaySeSys(eSeSys::CHAT_MSG_STAMP_SEND);
        self->ComCreate<MsgSendMsgComAccess>()->SetSendData(
            type, friend_id, stamp_id, msg, [self, take, type](NetMsgSendMsg& command) {
                if (!self) return;
                auto& data = command.data;
                take(data.unreadCountList, true);
                for (auto [kind, count] :
                     {std::pair{8, &Unread::guildStrategy}, {2, &Unread::guildGvg}, {1, &Unread::guildNormal}})
                    if (type == kind) self->m_ChatUnreadParam.*count = 0;
                self->ShowUnread();
                const auto oldestFirst = [](auto&... lists) { (std::ranges::reverse(lists), ...); };
                oldestFirst(data.guildList, data.firiendMsgList, data.legionNormalList, data.legionGuildList);
                self->m_ChatLayoutForm->UpdateChat_SendMsg(data);
            });
    };
    window.ChangeEditChatAct = [self](int32_t index, const std::string& msg, bool reset) {
        if (self) self->ComCreate<MsgEditMsgListComAccess>()->SetSendData(index, msg, reset);
    };
    window.EditFavoriteStampAct = [self](std::vector<int32_t> ids, auto task) {
        if (self)
            self->ComCreate<StampEditFavoriteStampComAccess>()->SetSendData(
                std::move(ids), [task](auto& data) { task(data.stampList); });
    };

    // Who wants to join the guild, and which guilds want the player
    const auto ask = [self]<class Command>(typename Command::Keys keys, GuildRequestEnd<Command> end) {
        if (!self) return;
        self->m_ChatLayoutForm->SetIsAccess(true);
        auto com = self->ComCreate<GuildRequestCom<Command>>();
        com->m_Param = std::move(keys);
        com->ComEndFunc = [self, end](auto* reply, int32_t code) {
            if (!self) return;
            if (!reply) self->m_ChatLayoutForm->SetIsAccess(false);
            end(reply, code);
        };
    };
    window.GetGuildAcceptList = [self, ask](auto task) {
        ask.template operator()<NetGuildGetGuildAcceptList>({}, [self, task](auto* reply, int32_t) {
            if (!reply) return;
            self->SetRequestNoticeNum(eRequestType::ACCEPT, static_cast<int32_t>(reply->guildAcceptList.size()));
            task(reply->guildAcceptList);
        });
    };
    window.GetScoutAcceptList = [self, ask](auto task) {
        ask.template operator()<NetGuildGetScoutAcceptList>({}, [self, task](auto* reply, int32_t) {
            if (!reply) return;
            if (GameUser::m_GuildPost > 2) self->m_ChatUnreadParam.guildEntry = 0;
            self->SetRequestNoticeNum(eRequestType::SCOUT, static_cast<int32_t>(reply->scoutAcceptList.size()));
            task(reply->scoutAcceptList);
        });
    };
    const auto refuse = [self, ask]<class Command>(eRequestType type, Command*) {
        return [self, ask, type](std::vector<int64_t> ids, ChatLayoutForm::ErrorTask task) {
            const auto count = static_cast<int32_t>(ids.size());
            ask.template operator()<Command>({.applyId = std::move(ids)}, [=](auto* reply, int32_t code) {
                if (reply) self->SetRequestNoticeNum(type, self->RequestNum(type) - count);
                task(reply ? 0 : code);
            });
        };
    };
    window.CancelAcceptsAct = refuse(eRequestType::ACCEPT, static_cast<NetGuildApplyGuildReject*>(nullptr));
    window.CancelScoutsAct = refuse(eRequestType::SCOUT, static_cast<NetGuildApplyScoutReject*>(nullptr));
}

void HomeBottomButton::CheckChatNotice() {
    m_AccessFlag = true;
    GameUpdate::Instance()->SetCanvasRaycastOffReq();  // from now on, not only when the request has begun
    ComCreate<MsgGetUnreadCountComAccess>()->SetSendData(0, [self = Ref<HomeBottomButton>(this)](auto& reply) {
        if (!self) return;
        if (!reply.unreadCountList.empty()) self->m_ChatUnreadParam = reply.unreadCountList[0];
        if (self->m_HomeBtnLayoutForm)
            self->m_HomeBtnLayoutForm->SetNoticeChat(self->m_ChatUnreadParam,
                                                     reply.newMsgList.empty() ? nullptr : &reply.newMsgList[0],
                                                     reply.raidRescueFlg == 1);
        if (self->m_ChatLayoutForm) {
            self->m_ChatLayoutForm->SetNoticeNum(self->m_ChatUnreadParam);
            self->m_ChatLayoutForm->m_RaidFlag = reply.raidFlg == 1;
        }
        self->m_AccessFlag = false;
    });
}

// --- The window

bool HomeBottomButton::IsOpenChat() const { return m_ChatLayoutForm && m_ChatLayoutForm->IsOpenChat(); }
HomeBottomButton::eChatType HomeBottomButton::GetChatType() const {
    return m_ChatLayoutForm ? static_cast<eChatType>(m_ChatLayoutForm->GetChatType()) : eChatType::NONE;
}
int64_t HomeBottomButton::GetForrowChatId() const {
    return GetChatType() == eChatType::FOLLOW_CHAT ? m_ChatLayoutForm->GetSelectUserId() : -1;
}

void HomeBottomButton::OpenChat(int32_t type) {
    ComCreate<StampGetStampComAccess>()->SetSendData([self = Ref<HomeBottomButton>(this), type](auto& reply) {
        if (!self || !self->m_ChatLayoutForm) return;
        ChatWritingForm::SetStampInfoList(reply.stampList);
        self->m_ChatLayoutForm->SetNoticeNum(m_ChatUnreadParam);
        if (type != eChatType::NONE) self->m_ChatLayoutForm->OpenChatTab(type);
        self->m_ChatLayoutForm->SetChatLayoutAnimInReq();
    });
}
bool HomeBottomButton::CloseChat(bool force_flg) {
    return !m_ChatLayoutForm || m_ChatLayoutForm->SetChatLayoutAnimOutReq(force_flg);
}
void HomeBottomButton::ResetChat(int32_t type) {
    if (!m_ChatLayoutForm) return;
    const int32_t open = GetChatType();
    const bool guild = open == eChatType::GUILD_TALK || open == eChatType::GUILD_BATTLE ||
                       open == eChatType::GUILD_TACTICS || open == eChatType::GvG_NOTICE;
    if (type == -1 || type == open || (type == eChatType::ALL_GUILD && guild)) m_ChatLayoutForm->ResetChat();
}
void HomeBottomButton::UpdateChat() {
    if (m_ChatLayoutForm) m_ChatLayoutForm->ResetScrollList();
}

// A talk with one player, from elsewhere. Where there are too many of them already, the player is asked first.
void HomeBottomButton::OpenFriendChat(int64_t user_id, const std::string& user_name, bool is_follow) {
    if (!m_ChatLayoutForm) return;
    m_DirectChatUserId = user_id, m_DirectChatUserName = user_name, m_IsFollow = is_follow;
    auto answer = Late(this, [this](bool full) {
        if (!full) return OpenDirectChat();
        Ask({.text = ComMes(common_ChatNewRoomMes)}, this, [this](eUiBtnType pressed) {
            if (pressed == eUiBtnType::Yes) return OpenDirectChat();
            if (auto* profile = MenuUiStatusFriend::Instance()) profile->ForceStepReset();  // it waits for the talk
        });
    });
    is_follow ? m_ChatLayoutForm->CheckFollowRoomNum(user_id, answer)
              : m_ChatLayoutForm->CheckFollowerRoomNum(user_id, answer);
}
void HomeBottomButton::OpenDirectChat() {
    if (!m_ChatLayoutForm) return;
    m_ChatLayoutForm->ResetChat();
    m_ChatLayoutForm->SetDirectChatName(m_DirectChatUserName, m_IsFollow);
    m_IsFollow ? m_ChatLayoutForm->CallbackChatFollowCellBtnAnimEnd(m_DirectChatUserId)
               : m_ChatLayoutForm->CallbackChatFollowerCellBtnAnimEnd(m_DirectChatUserId);
}

// --- What is unread

void HomeBottomButton::ShowUnread() {
    if (m_HomeBtnLayoutForm) m_HomeBtnLayoutForm->SetNoticeChat(m_ChatUnreadParam, nullptr);
    if (m_ChatLayoutForm) m_ChatLayoutForm->SetNoticeNum(m_ChatUnreadParam);
}
void HomeBottomButton::ResetGuildChat() {
    if (m_ChatLayoutForm) m_ChatLayoutForm->ResetGuildChat();
    m_ChatUnreadParam.guildNormal = m_ChatUnreadParam.guildGvg = m_ChatUnreadParam.guildStrategy = 0;
    ShowUnread();
}
int32_t& HomeBottomButton::RequestNum(eRequestType type) {
    return type == eRequestType::ACCEPT ? m_ChatUnreadParam.guildEntry : m_ChatUnreadParam.guildScout;
}
void HomeBottomButton::SetRequestNoticeNum(eRequestType type, int32_t num) {
    RequestNum(type) = num;
    ShowUnread();
}
void HomeBottomButton::DimRequestNotice(eRequestType type) { SetRequestNoticeNum(type, RequestNum(type) - 1); }
