#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommonAccess.h"

// Fetches what everybody may know of a player. A failure leads to the error page.
struct NetGuildGetUserDataAccess : Access<NetUserGetUserData> {
    using Done = std::function<void(const NetUserGetUserData::DecodeData&)>;
    NetGuildGetUserDataAccess(Done setDataFunc, int64_t userId)
        : Access({userId}, [setDataFunc](auto& command) {
              if (setDataFunc) setDataFunc(command.data);
          }) {}
};
class GuildOtherUserDataGetCom : public CommonAccessCom {
public:
    void SetUserId(int64_t userId) { m_UserId = userId; }
    NetGuildGetUserDataAccess::Done ComEndFunc;
    int64_t m_UserId = 0;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetGuildGetUserDataAccess>(ComEndFunc, m_UserId); }
};
// The same over a screen; it goes with the answer.
class GuildOtherUserDataGetComStack : public MenuStackBase {
public:
    GuildOtherUserDataGetComStack(NetGuildGetUserDataAccess::Done comEnd, int64_t userId)
        : ComEndFunc(std::move(comEnd)), m_UserId(userId) {}
    void ComInsert() override {
        auto com = ComCreate<GuildOtherUserDataGetCom>();
        com->SetUserId(m_UserId);
        com->ComEndFunc = ComEndFunc;
    }

private:
    NetGuildGetUserDataAccess::Done ComEndFunc;
    int64_t m_UserId;
};
