#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Friend.h"

// The requests about the player's relations to others. One that changes a relation, or fetches a page, comes as a stack
// without a screen, so that a menu can start it at any moment:
//     MenuMan::MenuStackPush(New<FriendFollowUserComStack>(userId, [](bool success) { … pops it … }));
struct FriendComTypes {
    ENUM(eRequest, FOLLOW, UNFOLLOW, UNFOLLOWER, BLOCK, UNBLOCK);
    using EndFunc = std::function<void(bool success)>;
};

// Follow, unfollow, remove a follower, block or unblock. What refuses a follow is told to the player here; a relation
// that had ended already counts as success.
class FriendUserAccess : public LegionAccessBase, public FriendComTypes {
public:
    FriendUserAccess(eRequest request, int64_t userId, EndFunc m_ComEndFunc);
    Ptr<GameNetPostBase> CreateNetPostBase() override;
    int32_t ContCompleted() override;
    void ContError(int32_t& status) override;

private:
    void End(bool success);
    eRequest m_Request;
    int64_t m_UserId;
    EndFunc m_ComEndFunc;
};

class FriendUserCom : public CommonAccessCom, public FriendComTypes {
public:
    eRequest m_Request = eRequest::FOLLOW;
    int64_t m_UserId = 0;
    EndFunc SetComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<FriendUserAccess>(m_Request, m_UserId, SetComEndFunc); }
};

template <FriendComTypes::eRequest REQUEST>
class FriendUserComStack : public MenuStackBase {
public:
    FriendUserComStack(int64_t userId, FriendComTypes::EndFunc end) : m_UserId(userId), SetEndFunc(std::move(end)) {}
    void ComInsert() override {
        auto com = ComCreate<FriendUserCom>();
        com->m_Request = REQUEST, com->m_UserId = m_UserId, com->SetComEndFunc = SetEndFunc;
    }
    int64_t m_UserId;
    FriendComTypes::EndFunc SetEndFunc;
};
using FriendFollowUserComStack = FriendUserComStack<FriendComTypes::eRequest::FOLLOW>;
using FriendUnFollowUserComStack = FriendUserComStack<FriendComTypes::eRequest::UNFOLLOW>;
using FriendUnfollowerUserComStack = FriendUserComStack<FriendComTypes::eRequest::UNFOLLOWER>;
using FriendBlockUserComStack = FriendUserComStack<FriendComTypes::eRequest::BLOCK>;
using FriendUnBlockUserComStack = FriendUserComStack<FriendComTypes::eRequest::UNBLOCK>;

// Fetches a list or a record; every failure leads to the error page.
template <class C>
class FriendGetCom : public CommonAccessCom {
public:
    using Func = std::function<void(const typename C::DecodeData&)>;
    typename C::Keys m_ComData{};
    Func SetFunc;

protected:
    virtual void Apply(const typename C::DecodeData&) {}  // before the caller hears of it
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<Access<C>>(m_ComData, [this, tell = SetFunc](C& command) {
            Apply(command.data);
            if (tell) tell(command.data);
        });
    }
};

template <class C>
class FriendGetComStack : public MenuStackBase {  // pages count from 1
public:
    FriendGetComStack(int32_t page, typename FriendGetCom<C>::Func end) : m_Page(page), SetEndFunc(std::move(end)) {}
    void ComInsert() override {
        auto com = ComCreate<FriendGetCom<C>>();
        com->m_ComData = {static_cast<int16_t>(m_Page)}, com->SetFunc = SetEndFunc;
    }
    int32_t m_Page;
    typename FriendGetCom<C>::Func SetEndFunc;
};
using FriendGetFollowerPageListComStack = FriendGetComStack<NetFriendGetFollowerPageList>;
using FriendGetBlockPageListComStack = FriendGetComStack<NetFriendGetBlockPageList>;

class FriendGetFollowListCom : public FriendGetCom<NetFriendGetFollowList> {
protected:
    void Apply(const NetFriendGetFollowList::DecodeData& data) override;
};
// The player's own name and level.
class UserGetMyDataCom : public FriendGetCom<NetUserGetUserData> {
public:
    UserGetMyDataCom();

protected:
    void Apply(const NetUserGetUserData::DecodeData& data) override;
};

// Finds players by the whole id or a part of the name. What the server says about a refusal is shown.
using FriendSearchFriendCom = CommandCom<NetUserSearchFriend>;
