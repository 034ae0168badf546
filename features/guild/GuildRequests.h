#pragma once
#include <string_view>

#include "framework/screen/MenuMan.h"
#include "net/CommandCom.h"
#include "net/Refusal.h"
#include "net/commands/Dispute.h"
#include "net/commands/Guild.h"

// What a guild's screens ask of the server. A refusal is told to the player in words of its own, which a table has by
// the command; whatever it lacks leads to the error page.
//
//     GuildRequest<NetGuildApplyScout>({.userId = id, .applyMsg = text}, [self](auto* reply, int32_t code) { … });

class GuildRequestCore : public ComBase {
public:
    bool IsReady() override;
    void Destroy() override;

protected:
    enum eMode { INIT, IDLE, ERROR, FINISH };
    explicit GuildRequestCore(std::string_view url);
    virtual Ptr<LegionAccessBase> CreateAccess() = 0;
    virtual void Answer(int32_t code) = 0;  // SUCCESS or the refusal

private:
    void JobCom();
    void Refused(int32_t code, bool isClaimed);
    const std::string_view m_Url;
    Ptr<LegionAccessBase> m_Access;
    eMode m_Mode = INIT;
    int32_t m_ErrorCode = 0;
};

struct GuildRequestResult {
    static constexpr int32_t SUCCESS = -1;
    // The player's place in a guild, or the guild itself, is no longer what his screens show.
    static bool IsGuildChanged(int32_t code) {
        using R = eRefusal;
        return code == R::NO_GUILD || code == R::POST_CHANGED || code == R::GUILD_UNKNOWN || code == R::OTHER_GUILD ||
               code == R::GUILD_HAS_GROWN;
    }
};
// `reply`: none when it was refused.
template <class C>
using GuildRequestEnd = std::function<void(const typename C::DecodeData* reply, int32_t code)>;

// The job of one request, for screens that make it themselves.
template <class C>
class GuildRequestCom : public GuildRequestCore {
public:
    GuildRequestCom() : GuildRequestCore(C::URL) {}
    typename C::Keys m_Param{};
    GuildRequestEnd<C> ComEndFunc;

protected:
    Ptr<LegionAccessBase> CreateAccess() override {
        return New<Access<C>>(m_Param, [this](C& command) { m_Reply = command.data; });
    }
    void Answer(int32_t code) override {
        if (auto end = ComEndFunc) end(code == GuildRequestResult::SUCCESS ? &m_Reply : nullptr, code);
    }
    typename C::DecodeData m_Reply;
};

// Lies over the screen that asks, and is gone when that hears of the end.
template <class C>
class GuildRequestStack : public MenuStackBase {
public:
    GuildRequestStack(typename C::Keys keys, GuildRequestEnd<C> end)
        : m_Param(std::move(keys)), m_End(std::move(end)) {}
    void ComInsert() override {
        auto com = ComCreate<GuildRequestCom<C>>();
        com->m_Param = m_Param;
        com->ComEndFunc = [self = Ref<GuildRequestStack>(this)](auto* reply, int32_t code) {
            Ptr<GuildRequestStack> held = self.Get();
            if (!held) return;
            MenuMan::MenuStackPop(held);
            if (held->m_End) held->m_End(reply, code);
        };
    }

private:
    typename C::Keys m_Param;
    GuildRequestEnd<C> m_End;
};
template <class C>
void GuildRequest(typename C::Keys keys, GuildRequestEnd<C> end) {
    MenuMan::MenuStackPush(New<GuildRequestStack<C>>(std::move(keys), std::move(end)));
}

// What cheering for the guild brings: the player gets it and is told.
struct GuildSupport {
    static void TakeReward(const NetDisputeSetSupport::DecodeData& reply);
};

struct GuildAcceptStatus {
    ENUM(eStatus, PERMIT = 2, REJECT);
};
