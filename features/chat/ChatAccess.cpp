#include "features/chat/ChatAccess.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "net/Refusal.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"
#include "ui/home/HomeBottomButton.h"

template <>
std::span<const ChatRefusal> ChatRefusals<NetMsgGetFriendMsg>() {
    using Status = MsgGetFriendMsgListAccessTypes::eAccessStat;
    static constexpr ChatRefusal REFUSALS[] = {{eRefusal::NOT_FOLLOWED, Status::FOLLOW_REMOVE, 985},
                                               {eRefusal::NOT_FOLLOWING, Status::NOT_FOLLOW, 986}};
    return REFUSALS;
}
template <>
std::span<const ChatRefusal> ChatRefusals<NetMsgSendMsg>() {
    using Status = MsgSendMsgAccessTypes::eAccessStat;
    static constexpr ChatRefusal REFUSALS[] = {{eRefusal::BLOCKED_BY_OTHER, Status::BLOCKED, 989},
                                               {eRefusal::BLOCKED, Status::BLOCK_TO, 988},
                                               {eRefusal::NOT_FOLLOWING, Status::NOT_FOLLOW, 986},
                                               {eRefusal::NOT_FOLLOWED, Status::FOLLOW_REMOVE, 985},
                                               {-21802, Status::NOT_LEGION_CHAT, 2481}};
    return REFUSALS;
}

int32_t ShowChatRefusal(std::span<const ChatRefusal> refusals, int32_t code, eChatRequest request) {
    auto found = std::ranges::find(refusals, code, &ChatRefusal::code);
    if (found == refusals.end()) return 0;
    if (auto* profile = MenuUiStatusFriend::Instance(); profile && request == eChatRequest::TALK)
        profile->ForceStepReset();
    Tell(ComMes(found->message));
    if (auto* bar = HomeBottomButton::Instance()) bar->ResetChat();
    return found->status;
}

bool ChatComCore::IsReady() { return LegionComCore::IsReady() || GameSceneBase::ChkErrorAccess(); }
