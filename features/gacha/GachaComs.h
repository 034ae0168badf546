#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Gacha.h"

// What the lottery asks the server. Each job sends its command once; the reply is taken into the player's state, then
// its opener gets it. What fails leads to the error page, save that an offer has ended meanwhile.

// Also the deepened bonds that the reply tells, which have to be known before the bonds themselves.
void ApplyGachaReply(const NetGachaGacha::DecodeData& reply);
void ApplyGachaReply(const NetGachaGetSelectGacha::DecodeData& reply);
void ApplyGachaReply(const NetGachaGetScout::DecodeData& reply);

template <class C>
class GachaCom : public CommonAccessCom {
public:
    using Reply = typename C::DecodeData;
    typename C::Keys m_Keys;
    std::function<void(const Reply&)> ComEndFunc;
    // A command with a code of its own: the server's code and message.
    std::function<void(int32_t code, const std::string& message)> ComErrorFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        auto access = New<Access<C>>(m_Keys, [end = ComEndFunc](C& command) {
            if constexpr (requires { ApplyGachaReply(command.data); }) ApplyGachaReply(command.data);
            if (end) end(command.data);
        });
        m_Running = access;
        return access;
    }
    void Ended(int32_t status) override {
        const Ptr<Access<C>> access = std::exchange(m_Running, nullptr);
        if (status == GameNetStepBase::eAccessStat::ERROR && ComErrorFunc)
            ComErrorFunc(access->GetErrorCode(), access->GetErrorMessage());
    }

private:
    Ptr<Access<C>> m_Running;
};

using GachaTopCom = GachaCom<NetGachaGetGachaList>;
using GachaGetRateCom = GachaCom<NetGachaGetRate>;
using GachaGetSelectGachaCom = GachaCom<NetGachaGetSelectGacha>;
using GachaScoutCom = GachaCom<NetGachaGetScout>;
using GachaResetBoxGachaCom = GachaCom<NetResetBoxGacha>;
using GachaGachaCom = GachaCom<NetGachaGacha>;

class GachaGetGachaLogCom : public GachaCom<NetGachaGetGachaLog> {
public:
    // No date: the latest draws, of whatever month.
    void SetArgment(std::optional<DateTime> date, int32_t page, std::function<void(const Reply&)> func);
};

// Sends one of them from any screen; whoever gets the reply pops the stack.
template <class Com>
class GachaComStack : public MenuStackBase {
public:
    using ComEnd = std::function<void(const typename Com::Reply&)>;
    explicit GachaComStack(ComEnd comEnd, decltype(Com::m_Keys) keys = {})
        : m_Keys(std::move(keys)), ComEndFunc(std::move(comEnd)) {}
    void ComInsert() override {
        auto com = ComCreate<Com>();
        com->m_Keys = m_Keys;
        com->ComEndFunc = ComEndFunc;
    }
    const decltype(Com::m_Keys) m_Keys;
    const ComEnd ComEndFunc;
};
using GachaTopComStack = GachaComStack<GachaTopCom>;
using GachaScoutComStack = GachaComStack<GachaScoutCom>;
using GachaResetBoxComStack = GachaComStack<GachaResetBoxGachaCom>;
class GachaGetGachaLogComStack : public GachaComStack<GachaGetGachaLogCom> {
public:
    explicit GachaGetGachaLogComStack(ComEnd comEnd) : GachaComStack(std::move(comEnd), {.ym = {}, .page = 1}) {}
};
