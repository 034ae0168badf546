#pragma once
#include "data/player/MenuBaseFriendListTypes.h"
#include "net/commands/Friend.h"

// The lists of the friend screen. Whom the player follows is GameUser's own list; followers and blocked players come in
// pages.
class sFollowListData : public MenuBaseFriendListTypes {
public:
    template <class T>
    using Entries = std::vector<std::shared_ptr<T>>;
    struct sPaged {
        int32_t number = 0, pageMax = 1, page = 1;  // on the server, its pages, those that have come
    };

    void Set(const NetFriendGetFollowList::DecodeData& reply);  // after GameUser has taken it
    // The next page. False: somebody came or went meanwhile, and the pages must be fetched from the first one on.
    bool Add(const NetFriendGetFollowerPageList::DecodeData& reply);
    bool Add(const NetFriendGetBlockPageList::DecodeData& reply);
    void SetFound(const ReplyList<UserDataList>& users);

    // The player has followed somebody, or no longer does.
    void AddUserDataToFollowList(const sBaseFollowList& user);
    void DeletUserDataFromFollowList(int64_t userId);
    void DeletUserDataFromFollowerList(int64_t userId);
    void DeletUserDataFromBlockList(int64_t userId);

    template <class T>
    static T* Find(const Entries<T>& list, int64_t userId) {
        for (auto& entry : list)
            if (entry->userId == userId) return entry.get();
        return nullptr;
    }
    template <class T>
    static void Sort(Entries<T>& list, int32_t tab, int32_t order) {
        std::stable_sort(list.begin(), list.end(), [=](auto& a, auto& b) { return Before(*a, *b, tab, order); });
    }
    static bool Before(const sBaseFollowList& a, const sBaseFollowList& b, int32_t tab, int32_t order);

    Entries<sFollowerList> followerList;
    Entries<sBlockList> blockList;
    Entries<sSearchList> searchList;
    sPaged m_Follower, m_Block;
    DateTime checkDate;
};
