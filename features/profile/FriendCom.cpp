#include "features/profile/FriendCom.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "ui/Ask.h"
#include "ui/home/HomeBottomButton.h"

namespace {
using Request = FriendComTypes::eRequest;
struct Refusal {
    Request request;
    int32_t code, status, message;  // without a message: the relation had ended before
};
constexpr Refusal REFUSALS[] = {{Request::FOLLOW, NetFriendFollowUser::ERR_20827, 3, 809},
                                {Request::FOLLOW, NetFriendFollowUser::ERR_20824, 4, 807},
                                {Request::FOLLOW, NetFriendFollowUser::ERR_20825, 5, 808},
                                {Request::FOLLOW, NetFriendFollowUser::ERR_20831, 6, 806},
                                {Request::UNFOLLOW, NetFriendUnfollowUser::ERR_20828, 3, 0},
                                {Request::UNFOLLOWER, NetFriendUnfollowerUser::ERR_20829, 3, 0}};
}  // namespace

FriendUserAccess::FriendUserAccess(eRequest request, int64_t userId, EndFunc comEndFunc)
    : m_Request(request), m_UserId(userId), m_ComEndFunc(std::move(comEndFunc)) {}

Ptr<GameNetPostBase> FriendUserAccess::CreateNetPostBase() {
    switch (m_Request) {
        case eRequest::FOLLOW:
            return New<NetFriendFollowUser>(NetFriendFollowUser::Keys{m_UserId});
        case eRequest::UNFOLLOW:
            return New<NetFriendUnfollowUser>(NetFriendUnfollowUser::Keys{m_UserId});
        case eRequest::UNFOLLOWER:
            return New<NetFriendUnfollowerUser>(NetFriendUnfollowerUser::Keys{m_UserId});
        case eRequest::BLOCK:
            return New<NetFriendBlockUser>(NetFriendBlockUser::Keys{m_UserId});
        case eRequest::UNBLOCK:
            return New<NetFriendUnblockUser>(NetFriendUnblockUser::Keys{m_UserId});
    }
    return nullptr;
}

void FriendUserAccess::End(bool success) {
    if (m_ComEndFunc) m_ComEndFunc(success);
}

int32_t FriendUserAccess::ContCompleted() {
    End(true);
    // A talk with somebody who is no longer followed ends.
    auto* bar = HomeBottomButton::IsExist() ? HomeBottomButton::Instance() : nullptr;
    if (m_Request == eRequest::UNFOLLOW && bar && bar->GetForrowChatId() == m_UserId) bar->ResetChat(-1);
    return LegionAccessBase::ContCompleted();
}

void FriendUserAccess::ContError(int32_t& status) {
    bool gone = false;
    for (auto& refusal : REFUSALS) {
        if (refusal.request != m_Request || refusal.code != GetErrorCode()) continue;
        status = refusal.status;
        gone = !refusal.message;
        if (gone) break;
        ShowQuestion({.text = ComMes(refusal.message),
                      .buttons = refusal.code == NetFriendFollowUser::ERR_20831 ? eAsk::CLOSE : eAsk::OK});
    }
    End(gone);
}

void FriendGetFollowListCom::Apply(const NetFriendGetFollowList::DecodeData& data) {
    GameUser::SetFollowListAccess(data.followList);
}

UserGetMyDataCom::UserGetMyDataCom() { m_ComData = {GameUser::m_UserId}; }
void UserGetMyDataCom::Apply(const NetUserGetUserData::DecodeData& data) {
    GameUser::m_UserName = data.userName;
    GameUser::m_UserExp = data.playerExpPoint;
    GameUser::m_UserLevel = data.playerLevel;
}
