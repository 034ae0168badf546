#pragma once
#include "features/guild/MenuGuildTypes.h"
#include "net/commands/Guild.h"

class GameUiObject;

// A guild as its screens see it: the server's reply, which they change as they change the guild, and what the player is
// to it.
struct GuildData : NetGuildGetGuildInfo::DecodeData, MenuGuildTypes {
    using sSelfGuildData = NetGuildGetGuildInfo::sSelfGuildData;
    static constexpr int32_t SCOUT_MAX_NUM = 20;  // offers that may be open
    GuildData() = default;
    explicit GuildData(DecodeData reply);

    int32_t myPostType = ePostType::NONE;  // none: not his guild
    bool m_DisableGvG = false;             // no battle is scheduled
    bool m_TimesChosen = false;            // the next one may begin at another time than this says

    void SetMembers(const ReplyList<GuildMemberList>& members);
    void TakeMembers(const auto& reply) {  // to a request that has changed them
        SetMembers(reply.memberList);
        memberNum = static_cast<int32_t>(memberList.size());
        gvgEventType = reply.gvgEventType, gvgWinMarkTotal = reply.gvgWinMarkTotal;
    }
    const GuildMemberList* Member(int64_t userId) const;
    const GuildMemberList* FirstOf(int32_t post) const;
    std::string NameOf(int32_t post) const;  // of the first who holds it
    int32_t CountOf(int32_t post) const;
    int32_t PlacesOf(int32_t post) const;
    int32_t Capacity() const { return bossMax + underBossMax + deputyUnderBossMax + childMax; }
    sSelfGuildData& Self();  // the player's own membership

    bool IsTournament() const { return gvgEventType == 2; }
    bool IsLeader() const { return myPostType == ePostType::BOSS || myPostType == ePostType::UNDER_BOSS; }
    // Offers that went out, and for its leaders who wants to join.
    int32_t OpenRequests() const { return applyScoutcount + (IsLeader() ? applyEntryCount : 0); }
    // Why a battle that runs stands in the way.
    int32_t BattleMessage() const { return status == 2 ? 1262 : 1292; }
    int32_t EditBattleMessage() const { return status == 3 ? 1260 : BattleMessage(); }

    // What the reply about the player's own guild changes elsewhere.
    static void TellPlayer(const DecodeData& reply);
    static std::string PostName(int32_t post);
    static std::string BattleTime(bool night, int32_t type);  // as all guilds have it
    // How one joins a guild, whom it wants and how it plays: texts from that one on, each on its colour.
    static void ShowTerms(GameUiObject& ui, int32_t text, const auto& guild) {
        ShowTerm(ui, text, 1152, guild.requestStatus, guild.requestStatus - 1, "img_m_guild_con_00_a");
        ShowTerm(ui, text + 1, 1148, guild.wantedType, 3 - guild.wantedType, "img_m_guild_con_00_b");
        ShowTerm(ui, text + 2, 1144, guild.moodType, 3 - guild.moodType, "img_m_guild_con_00_c");
    }

private:
    static void ShowTerm(GameUiObject& ui, int32_t text, int32_t caption, int32_t value, int32_t colour,
                         const char* plate);
};
