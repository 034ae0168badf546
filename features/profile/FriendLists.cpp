#include "features/profile/FriendLists.h"

#include <algorithm>
#include <set>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameUser.h"

namespace {
using Lists = FriendLists;

template <class T>
void Append(Lists::Entries<T>& list, const ReplyList<UserDataList>& users, DateTime checkDate) {
    for (auto& user : users) {
        auto entry = std::make_shared<T>();
        entry->Set(user);
        entry->SetNew(checkDate);
        if constexpr (requires { entry->blockFlag; }) {
            entry->blockFlag = static_cast<int16_t>(user.blockFlag);
            entry->eachOtherFlag = static_cast<int16_t>(user.eachOtherFlag);
        }
        list.push_back(std::move(entry));
    }
}
template <class T>
bool IsWhole(const Lists::Entries<T>& list, int32_t before, int32_t now) {
    std::set<int64_t> ids;
    return before == now && std::ranges::all_of(list, [&](auto& entry) { return ids.insert(entry->userId).second; });
}
template <class T>
bool Erase(Lists::Entries<T>& list, int64_t userId) {
    return std::erase_if(list, [&](auto& entry) { return entry->userId == userId; }) > 0;
}
}  // namespace

void FriendLists::Set(const NetFriendGetFollowList::DecodeData& reply) {
    checkDate = reply.checkDate;
    followerList.clear(), blockList.clear();
    Append(followerList, reply.followerList, checkDate);
    Append(blockList, reply.blockList, checkDate);
    for (auto& entry : *GameUser::m_FollowList) entry->SetNew(checkDate);
    m_Follower = {reply.numberFollower, reply.pageMaxFollower};
    m_Block = {reply.numberBlock, reply.pageMaxBlock};
}
bool FriendLists::Add(const NetFriendGetFollowerPageList::DecodeData& reply) {
    Append(followerList, reply.followerList, checkDate);
    m_Follower.pageMax = reply.pageMaxFollower;
    return IsWhole(followerList, std::exchange(m_Follower.number, reply.numberFollower), reply.numberFollower);
}
bool FriendLists::Add(const NetFriendGetBlockPageList::DecodeData& reply) {
    Append(blockList, reply.blockList, checkDate);
    m_Block.pageMax = reply.pageMaxBlock;
    return IsWhole(blockList, std::exchange(m_Block.number, reply.numberBlock), reply.numberBlock);
}
void FriendLists::SetFound(const ReplyList<UserDataList>& users) {
    searchList.clear();
    Append(searchList, users, checkDate);
    for (size_t i = 0; i < searchList.size(); ++i) {
        searchList[i]->friendType = static_cast<eFriendType>(std::clamp(users[i].friendType, 0, 3));
        searchList[i]->eachOtherFlag = 0, searchList[i]->newFlg = false;
    }
}

// --- What the player does

void FriendLists::Follow(const sBaseFollowList& user) {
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
void FriendLists::Unfollow(int64_t userId) {
    Erase(*GameUser::m_FollowList, userId);
    if (auto* follower = Find(followerList, userId)) follower->eachOtherFlag = 0;
    if (auto* found = Find(searchList, userId))
        found->friendType = static_cast<eFriendType>(found->friendType & eFriendType::FOLLOWER);
}
void FriendLists::RemoveFollower(int64_t userId) {
    if (Erase(followerList, userId)) --m_Follower.number;
    if (auto* follow = Find(*GameUser::m_FollowList, userId)) follow->eachOtherFlag = 0;
}
void FriendLists::Unblock(int64_t userId) {
    if (Erase(blockList, userId)) --m_Block.number;
}

// --- Order

bool FriendLists::Before(const sBaseFollowList& a, const sBaseFollowList& b, int32_t tab, int32_t order) {
    const auto rank = [tab](const sBaseFollowList& entry) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(entry.mCharaId);
        const auto of = [&](int32_t column) { return chara ? chara->GetParam(column) : 0; };
        const int64_t login = -entry.lastAccessDate.ticks;
        const int64_t key = tab == eSortTab::SORT_LOGIN ? login
                            : tab == eSortTab::SORT_LV  ? entry.level
                                                        : entry.playerLevel;
        return std::tuple(key, of(ParamChara::RARITY), entry.level, of(ParamChara::TYPE), entry.mCharaId, login);
    };
    return order == eSortOrder::SORT_HIGH ? rank(a) < rank(b) : rank(b) < rank(a);
}
