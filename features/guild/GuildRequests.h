#pragma once
#include "net/CommonAccess.h"
#include "net/commands/Guild.h"

// Joining a guild: a stack without a screen sends each request, tells the player what was refused, and is popped by the
// callback.

// Why the server says no: what the player reads, also when he is not on the guild's screens, and which rooms of the
// chat are out of date.
struct GuildRefusal {
    enum eRooms { NONE, REQUESTS, ALL };
    int32_t code, message, elsewhere = 0;
    eRooms rooms = NONE;
};
template <class C>
std::span<const GuildRefusal> GuildRefusals();
bool ShowGuildRefusal(std::span<const GuildRefusal> refusals, int32_t code);  // whether it is one of them

template <class C>
class GuildRequestAccess : public Access<C> {
public:
    using Access<C>::Access;
    void ContError(int32_t& status) override {
        const int32_t code = this->GetErrorCode();
        const bool known = ShowGuildRefusal(GuildRefusals<C>(), code);
        if (known) status = GameNetStepBase::eAccessStat::ERROR;
        if (m_Refused) m_Refused(code, known);
    }
    std::function<void(int32_t code, bool known)> m_Refused;  // unknown ones lead to the error page
};

template <class C>
class GuildRequestCom : public CommonAccessCom {
public:
    typename C::Keys m_Param{};
    std::function<void(const typename C::DecodeData&)> ComEndFunc;
    std::function<void(int32_t code, bool known)> ComErrorFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        auto access = New<GuildRequestAccess<C>>(m_Param, [end = ComEndFunc](C& command) {
            if (end) end(command.data);
        });
        access->m_Refused = ComErrorFunc;
        return access;
    }
};

// Offers a player a place. Refused, it goes by itself when the message has been read.
class GuildScoutComStack : public MenuStackBase {
public:
    using End = std::function<void(const NetGuildApplyScout::DecodeData&)>;
    using Error = std::function<void(int32_t code)>;
    GuildScoutComStack(int64_t userId, std::string message, End end, Error error)
        : m_Param{userId, std::move(message)}, m_End(std::move(end)), m_Error(std::move(error)) {}
    void ComInsert() override;

private:
    void Refused(int32_t code, bool known);
    NetGuildApplyScout::Keys m_Param;
    End m_End;
    Error m_Error;
};

struct GuildAcceptStatus {
    ENUM(eStatus, PERMIT = 2, REJECT);
};
// Answers the offer of a guild.
class GuildScoutApprovalComStack : public MenuStackBase {
public:
    using End = std::function<void(bool success, int32_t code)>;
    GuildScoutApprovalComStack(int64_t applyId, int16_t acceptStatus, End end)
        : m_Param{applyId, acceptStatus}, m_End(std::move(end)) {}
    void ComInsert() override;

private:
    NetGuildAcceptScout::Keys m_Param;
    End m_End;
};
// Answers somebody who wants to join the player's guild.
class GuildJoinApprovalComStack : public MenuStackBase {
public:
    using End = std::function<void(const NetGuildAcceptGuild::DecodeData& reply, bool success, int32_t code)>;
    GuildJoinApprovalComStack(int64_t applyId, int16_t acceptStatus, End end)
        : m_Param{applyId, acceptStatus}, m_End(std::move(end)) {}
    void ComInsert() override;

private:
    NetGuildAcceptGuild::Keys m_Param;
    End m_End;
};
