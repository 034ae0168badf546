#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommonAccess.h"
#include "net/GameNetGeneral.h"
#include "scenes/GameSceneBase.h"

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

// A request that has nothing to fetch: it ends by itself.
class GuildUserProfileCom : public ComBase {
public:
    GuildUserProfileCom() { JobAdd(&GuildUserProfileCom::JobExec); }
    bool IsReady() override { return m_Mode == FINISH || GameSceneBase::ChkErrorAccess(); }
    std::function<void()> ComEndFunc;

private:
    enum { INIT, IDLE, FINISH } m_Mode = INIT;
    void JobExec() {
        if (m_Mode == INIT) {
            m_Mode = IDLE;
        } else if (m_Mode == IDLE) {
            m_Mode = FINISH;
            if (auto end = ComEndFunc) end();
        }
    }
};
class GuildUserProfileComStack : public MenuStackBase {
public:
    explicit GuildUserProfileComStack(std::function<void()> comEnd) : ComEndFunc(std::move(comEnd)) {}
    void ComInsert() override { ComCreate<GuildUserProfileCom>()->ComEndFunc = ComEndFunc; }
    void MenuInsert() override { MenuCreate<MenuBaseCom>(); }

private:
    std::function<void()> ComEndFunc;
};
