#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommonAccess.h"
#include "net/commands/Login.h"
#include "net/commands/SpecialFavor.h"

// The requests of the options, each in a stack without a screen of its own. Whoever pushes one pops it.

// Gives this device's account up. Every failure goes to the error page.
struct NetLoginAuthResetAccess : Access<NetLoginAuthReset> {
    explicit NetLoginAuthResetAccess(std::function<void()> comEndFunc)
        : Access({}, [comEndFunc](auto&) { comEndFunc(); }) {}
};
class LoginAuthResetCom : public CommonAccessCom {
public:
    std::function<void()> ComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetLoginAuthResetAccess>(ComEndFunc); }
};
class LoginAuthResetComStack : public MenuStackBase {
public:
    explicit LoginAuthResetComStack(std::function<void()> comEnd) : ComEndFunc(std::move(comEnd)) {}
    void ComInsert() override { ComCreate<LoginAuthResetCom>()->ComEndFunc = ComEndFunc; }
    std::function<void()> ComEndFunc;
};

// Redeems an item code, which only the server can judge.
class NetSpecialFavorRegistSerialCodeAccess : public GameNetStepBase {
public:
    using RewardList = decltype(NetSpecialFavorRegistSerialCode::DecodeData::rewardList);
    using ComEnd = std::function<void(const RewardList&)>;
    NetSpecialFavorRegistSerialCodeAccess(ComEnd comEndFunc, std::string serialCode)
        : ComEndFunc(std::move(comEndFunc)), m_SerialCode(std::move(serialCode)) {}
    void InitStart() override;
    int32_t ContCompleted() override;
    void ContError(int32_t& status) override;
    static int32_t StatusOf(int32_t code);  // 3 to 7 for a refused code, otherwise 0

private:
    ComEnd ComEndFunc;
    std::string m_SerialCode;
};
class SpecialFavorRegistSerialCodeCom : public ComBase {
public:
    ENUM(MODE, INIT, IDLE, FINISH, CONT_WAIT_WARNING);
    SpecialFavorRegistSerialCodeCom() { JobAdd(&SpecialFavorRegistSerialCodeCom::JobCom); }
    void SetSerialCode(std::string code) { m_SerialCode = std::move(code); }
    bool IsReady() override;
    void Destroy() override;

    NetSpecialFavorRegistSerialCodeAccess::ComEnd ComEndFunc;
    std::function<void()> ComErrorFunc;  // after the player has read why

private:
    void JobCom();
    void Finish();
    MODE m_Mode = MODE::INIT;
    Ptr<NetSpecialFavorRegistSerialCodeAccess> m_Access;
    std::string m_SerialCode;
};
class SpecialFavorRegistSerialCodeComStack : public MenuStackBase {
public:
    SpecialFavorRegistSerialCodeComStack(NetSpecialFavorRegistSerialCodeAccess::ComEnd comEnd,
                                         std::function<void()> comError, std::string serialCode)
        : ComEndFunc(std::move(comEnd)), ComErrorFunc(std::move(comError)), m_SerialCode(std::move(serialCode)) {}
    void ComInsert() override;

private:
    NetSpecialFavorRegistSerialCodeAccess::ComEnd ComEndFunc;
    std::function<void()> ComErrorFunc;
    std::string m_SerialCode;
};
