#pragma once
#include "net/commands/Dispute.h"

// How a day of guild battles has ended for the player's guild.
struct GvGResult {
    struct Guild {
        int64_t ID = 0;
        std::string Name;
        int32_t EmblemID = 1, mCharaId = 0;
        int64_t Point = 0, MaxPoint = 0;
        int32_t ChainNum = 0, Defeat = 0, GuildRank = 0;
        HonorInfo HonorData{0, 1970, 1};
        int32_t PointRank = 0;
        int64_t WinCount = 0, LoseCount = 0;
    };
    struct Reward {
        ENUM(eTrigger, NONE, JOIN, WIN, SP, PERSONAL, MVP, ROOKIE, JOIN_SP, RANDOM);
        int32_t Trigger = 0, Kind = 0, Value = 0, Count = 0, LevelMax = 0, Level = 0, Awaken = 0, Transcendens = 0;
        int32_t PostRewardCount = 0, winAddRewardCount = 0, greatAddRewardCount = 0, entryAddRewardCount = 0;
    };
    struct PersonalRecord {
        struct Score {
            int32_t Point = 0, Attack = 0, Kachikomi = 0, Defeat = 0, Counter = 0, DamageMax = 0, combo = 0,
                    defeatUserCounter = 0, countDefenseAlive = 0;
        };
        struct MVP {
            ENUM(eItem, POINT, ATTACK, DEFEAT, COUNTER, COMBO, DEFEATUSER, INTERCEPTOR, NUM);
            int32_t m_item = 0;
            int64_t UserID = 0;
            std::string UserName;
            int32_t Value = 0, CharaID = 1, CharaLevel = 0, exSkillStatus = 0;
        };
        PersonalRecord();
        Score SocreOwner;
        std::array<MVP, MVP::eItem::NUM> MVPList;
        ReplyList<RewardList> rewardList;
    };
    struct RankingInGuildData {
        struct Score {
            int64_t UserID = 0;  // below 1: nobody
            std::string UserName;
            int32_t CharaID = 0, CharaLevel = 0, Point = 0, Attack = 0, Defeat = 0, Counter = 0, combo = 0,
                    defeatUserCounter = 0, countDefenseAlive = 0;
        };
        int32_t Rank = 0;
        Score ScoreOwner, ScoreEnemy;
    };

    void InitializeFormInfo(const NetDisputeGetDisputeInfo::DecodeData& info);
    void InitializeFormResult(int32_t ymd, int32_t round, const NetDisputeGetDisputeResult::DecodeData& result);
    void SetupTutorialData();  // a day that the tutorials show
    // Win marks that the guild has earned in all.
    int64_t OwnMarks() const { return int64_t(allyMemberCount) * (allyWinMark + allyLeagueBonus); }
    static constexpr int32_t WAR = 2;  // the event in which guilds fight for marks
    bool IsWar() const { return gvgEventType == WAR; }

    int32_t YMD = 0, Round = 0, Result = 0;  // eGvGBtlResult
    Guild GuildOwner, GuildEnemy;
    std::vector<Reward> RewardList;
    PersonalRecord Record;
    std::vector<RankingInGuildData> RankingInGuild;
    bool BoostFlg = false, AllBoostFlg = false;
    int32_t JoinBoostFlg = 0, WinBoostFlg = 0;
    int32_t gvgEventType = 1, gvgBackImageId = 0;
    int64_t allyWinMarkTotal = 0;
    int32_t allyWinMark = 0, allyLeagueBonus = 0, allyMemberCount = 0;
    int64_t enemyWinMarkTotal = 0, enemyWinMark = 0, myWinMark = 0;

private:
    template <class Reply>
    void Take(const Reply& reply);
};

// The guild's last battles.
struct GvGHistory {
    struct History : reply::GvgRecord {
        int32_t YMD = 0;
    };
    void Initialize(const NetDisputeGetDisputeInfo::DecodeData& info);
    std::vector<History> HistoryList;
    bool IsExistYDay1stLog = false, IsExistYDay2ndLog = false;  // of yesterday's battles
};
