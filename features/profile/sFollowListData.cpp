#include "features/profile/sFollowListData.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameUser.h"
#include "features/profile/MenuFormFriendList.h"

namespace {
using Lists = sFollowListData;
using Order = MenuFormFriendSortMenu;

// False when somebody is there already.
template <class T>
bool Append(Lists::Entries<T>& list, const ReplyList<UserDataList>& users, DateTime checkDate) {
    bool whole = true;
    for (auto& user : users) {
        if (Lists::Find(list, user.userId)) {
            whole = false;
            continue;
        }
        auto entry = std::make_shared<T>();
        entry->Set(user);
        entry->SetNew(checkDate);
        if constexpr (requires { entry->blockFlag; }) {
            entry->blockFlag = static_cast<int16_t>(user.blockFlag);
            entry->eachOtherFlag = static_cast<int16_t>(user.eachOtherFlag);
        }
        list.push_back(std::move(entry));
    }
    return whole;
}
template <class T>
bool Erase(Lists::Entries<T>& list, int64_t userId) {
    return std::erase_if(list, [&](auto& entry) { return entry->userId == userId; }) > 0;
}
}  // namespace

void sFollowListData::Set(const NetFriendGetFollowList::DecodeData& reply) {
    checkDate = reply.checkDate;
    followerList.clear(), blockList.clear();
    Append(followerList, reply.followerList, checkDate);
    Append(blockList, reply.blockList, checkDate);
    for (auto& entry : *GameUser::m_FollowList) entry->SetNew(checkDate);
    m_Follower = {reply.numberFollower, reply.pageMaxFollower};
    m_Block = {reply.numberBlock, reply.pageMaxBlock};
}
bool sFollowListData::Add(const NetFriendGetFollowerPageList::DecodeData& reply) {
    const bool whole = Append(followerList, reply.followerList, checkDate);
    m_Follower.pageMax = reply.pageMaxFollower;
    return std::exchange(m_Follower.number, reply.numberFollower) == reply.numberFollower && whole;
}
bool sFollowListData::Add(const NetFriendGetBlockPageList::DecodeData& reply) {
    const bool whole = Append(blockList, reply.blockList, checkDate);
    m_Block.pageMax = reply.pageMaxBlock;
    return std::exchange(m_Block.number, reply.numberBlock) == reply.numberBlock && whole;
}
void sFollowListData::SetFound(const ReplyList<UserDataList>& users) {
    searchList.clear();
    Append(searchList, users, checkDate);
    for (auto& user : users) {
        auto* found = Find(searchList, user.userId);
        found->friendType = static_cast<eFriendType>(std::clamp(user.friendType, 0, 3));
        found->eachOtherFlag = 0, found->newFlg = false;
    }
}

// --- What the player does

void sFollowListData::AddUserDataToFollowList(const sBaseFollowList& user) {
    const int64_t userId = user.userId;
    auto* follower = Find(followerList, userId);
    auto* found = Find(searchList, userId);
    const bool each = follower || (found && (found->friendType & eFriendType::FOLLOWER));
    if (follower) follower->eachOtherFlag = 1;
    if (found) found->friendType = each ? eFriendType::EACH_OTHER : eFriendType::FOLLOW;
    auto* follow = Find(*GameUser::m_FollowList, userId);
    if (!follow) {
        auto entry = std::make_shared<sFollowList>(sFollowList{user});
        entry->newFlg = false;
        follow = entry.get();
        GameUser::m_FollowList->push_back(std::move(entry));
    }
    follow->eachOtherFlag = each;
}
void sFollowListData::DeletUserDataFromFollowList(int64_t userId) {
    Erase(*GameUser::m_FollowList, userId);
    if (auto* follower = Find(followerList, userId)) follower->eachOtherFlag = 0;
    if (auto* found = Find(searchList, userId))
        found->friendType = static_cast<eFriendType>(found->friendType & eFriendType::FOLLOWER);
}
void sFollowListData::DeletUserDataFromFollowerList(int64_t userId) {
    if (Erase(followerList, userId)) --m_Follower.number;
    if (auto* follow = Find(*GameUser::m_FollowList, userId)) follow->eachOtherFlag = 0;
}
void sFollowListData::DeletUserDataFromBlockList(int64_t userId) {
    if (Erase(blockList, userId)) --m_Block.number;
}

// --- Order

bool sFollowListData::Before(const sBaseFollowList& a, const sBaseFollowList& b, int32_t tab, int32_t order) {
    const auto rank = [tab](const sBaseFollowList& entry) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(entry.mCharaId);
        const auto of = [&](int32_t column) { return chara ? chara->GetParam(column) : 0; };
        const int64_t login = -entry.lastAccessDate.ticks;
        const int64_t key = tab == Order::eSortTab::SORT_LOGIN ? login
                            : tab == Order::eSortTab::SORT_LV  ? entry.level
                                                               : entry.playerLevel;
        return std::tuple(key, of(ParamChara::RARITY), entry.level, of(ParamChara::TYPE), entry.mCharaId, login);
    };
    return order == Order::eSortOrder::SORT_HIGH ? rank(a) < rank(b) : rank(b) < rank(a);
}
