#pragma once
#include "data/Records.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "framework/screen/ComBase.h"

// One page of a ranking of players or guilds, made from a reply and then only read. What a ranking lacks is 0.
struct RankingPage {
    ENUM(eRarity, NONE, R, SR, SSR, NUM);
    struct Row {
        int32_t Rank = 0;
        int64_t Id = 0, TotalPoint = 0;  // the player's, or the guild's
        std::string Name, BossName;
        int32_t CharaID = 0, PlateId = 0, VipOverlapNum = 0, EmblemID = 0, TournamentStatus = 0;
        int64_t EventWinCount = 0, EventLoseCount = 0;
        HonorInfo HonorData;
    };
    int32_t Find(int64_t id) const;  // -1: not on this page
    bool isEndEvent() const;

    DateTime StartDt, EndDt;
    int32_t TopNo = 1, MaxNo = 1;  // the rank with which it begins, and the highest with which one can
    int64_t myGuildId = 0, myPointRank = 0, myEventPoint = 0, NextRewardPoint = 0;
    int32_t gvgRank = 0, LeagueZone = 0, upStartRank = 0, upEndRank = 0, downStartRank = 0, downEndRank = 0;
    int32_t KillCount[eRarity::NUM] = {};  // raid bosses
    std::vector<Row> Ranking;
};
using RankingPagePtr = std::shared_ptr<const RankingPage>;

// Which page to ask for, of any ranking.
struct RankingQuery {
    using eRankingType = MenuStackRankingTypes::eRankingType;
    ENUM(eGetType, NUMBER, TOP, OWN, BORDER, GUILD_MEMBER);
    using Done = std::function<void(RankingPagePtr)>;  // none: the league takes no part, with the code -20507

    // The job of a screen that is being made, and the question of one that stands and rests until the answer is there.
    Ptr<ComBase> Com(Done done) const;
    void Ask(Done done) const;

    static int16_t EventKind(eRankingType kind);  // by which the server knows the event; 0: it has commands of its own

    eRankingType kind = eRankingType::GVG;
    eGetType type = eGetType::TOP;
    int32_t number = 0;  // of NUMBER: the rank with which it begins
    int32_t group = 0;   // guilds: their class or league, 0 for the own one; tower: NetTowerCache's RANKING_TYPE
    bool month = false;
};
