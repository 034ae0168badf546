#pragma once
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
