#pragma once
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "features/gvg/core/GvGCommands.h"
#include "features/gvg/core/WarPlan.h"

namespace GvG {
// What master data say of a secret art.
struct WarOugi {
    int32_t effectType = 0, needPoint = 0;
    int32_t order = 0;  // which of the guild's orders it is; 0 for none
    bool isRaid = false;
    std::array<int32_t, 10> values = {};  // by level; of a raid the points that it takes
    bool isForAll = true;                 // else only for who uses it
};

// What a war needs to know of the world around it.
struct WarRules {
    std::function<int32_t(int32_t chara, int32_t level)> Hp;
    std::function<int32_t(int32_t chara)> NeedBp;
    std::function<std::optional<WarOugi>(int32_t ability)> Ougi;
    std::function<int32_t(int32_t order)> OrderOugi;  // the art of an order; 0 when there is none
    std::function<int32_t(int32_t count)> Random;     // 0 to count - 1
    std::function<int64_t()> Now;                     // the battle's clock; milliseconds since 1970 (UTC), as all here
    std::function<int64_t()> ServerTime;              // the stamp of an answer
    int32_t goreiCountUp = 750;                       // hits for one more order
    int32_t revivalPercent = 100;                     // of what the attackers cost
    int32_t missionOugi = 97;                         // what a guild gets for a mission
    float recoveryRate = 0.2f;                        // share of the BP that comes back with recovered attackers
    std::vector<std::pair<int32_t, int32_t>> chainRates =
        {};                                // hits from which on a guild's points count so many percent
    int32_t strikeHeat = 0, raidHeat = 0;  // special points that come back to the player
};

// A strike of a member other than the player, as the server has decided it.
struct WarStrike {
    size_t who = 0, target = 0;  // of each side's players
    int32_t defeats = 0, hits = 0, points = 0;
    bool isBeaten = false;  // the defenders win
};
// What the player gets when his guild has done a mission.
ENUM(eWarBonus, NONE = 1, COST, UNITS, HEAT, EVERYTHING);

// What a member other than the player does in quests and tutorials.
ENUM(eWarAction, ENEMY_STRIKES_USER, ENEMY_STRIKES_FRIEND, ENEMY_RAIDS, ENEMY_USES_OUGI, FRIEND_STRIKES, FRIEND_RAIDS,
     FRIEND_USES_OUGI);

// A war between two guilds without screen or server. Commands change its state at once and give the answer that a
// server would send. Who plays may write its figures: the led quests decide so how a strike ends.
class GuildWar {
public:
    static constexpr int32_t OWN = 0, ENEMY = 1, NOBODY = -1;
    static constexpr int32_t MOST_BP = 999;  // with items and rests, in a battle between guilds
    using Answer = std::shared_ptr<ParamaterRecvCommon>;
    struct Side {
        sGuildStatus status;
        int64_t guildId = 0;
        std::vector<sPlayerStatus> players;  // of the own side the first is the player
        size_t current = 0;                  // whose state the next answer tells
        std::vector<sOugiDuring> ougi;       // in effect
        std::array<int32_t, eWarLoss::NUM> worth;
        sPlayerStatus& Current() { return players[current]; }
    };

    GuildWar(WarRules rules, const WarPlan& plan);

    Answer Receive(const STRIKE_BEGIN::ParamaterSend& send);  // no fight when no enemy defends
    Answer Receive(const STRIKE_END::ParamaterSend& send);
    Answer Receive(const BEGIN_ATTACK_CRISIS::ParamaterSend& send);
    Answer Receive(const USE_ABILITY::ParamaterSend& send);
    Answer Receive(const GET_UNIT_INFO::ParamaterSend& send);
    Answer Receive(const GET_ABILITY_INFO::ParamaterSend& send);
    Answer Receive(const GET_INFO::ParamaterSend& send);
    Answer Receive(const GET_LOG::ParamaterSend& send);
    Answer Receive(const GET_SENKYOU::ParamaterSend& send);
    Answer Receive(const GET_RETURN_INFO::ParamaterSend& send);
    Answer Receive(const RUN_RECOVERY::ParamaterSend& send);
    Answer Receive(const GET_COMPLETE_RECOVERY::ParamaterSend& send);
    Answer Receive(const GET_STOP_RECOVERY::ParamaterSend& send);
    Answer Receive(const RUN_REVIVAL_WITH_BP::ParamaterSend& send);

    Answer Act(int32_t action);  // eWarAction; none when nobody is able to
    // The same in a battle whose server decides. Members are told by their place among the side's players.
    Answer Join(int32_t side, size_t who);
    Answer Strike(int32_t side, const WarStrike& strike);
    Answer Raid(int32_t side, size_t who, int32_t points);
    Answer UseOugi(int32_t side, size_t who, int32_t ability, int32_t level, bool isMission = false);
    Answer Recover(int32_t side, size_t who);  // his defenders stand again
    Answer CompleteMission(int32_t side, size_t who, int32_t bonus = eWarBonus::NONE);
    bool CanDefend(int32_t side, size_t who) const;
    bool IsProxy(int64_t userId) const;

    void ForceFinish() { m_Sides[0].status.POINT = m_Sides[1].status.POINT = 0; }
    int32_t CalcAttackCost() const;               // of those who stand
    int32_t CalcCost(bool isAttacker) const;      // of all the player's attackers or defenders
    int32_t GetOugiLevel(int32_t ability) const;  // 1 for one that the player does not have
    bool IsOugiDuring(int32_t ability) const;     // whether its effect lasts
    std::vector<sOugiDuring> OugiFor(int32_t side, const sPlayerStatus& player) const;  // in effect for him
    int32_t GetActiveDefenseUnitCount(int32_t side) const;
    static int32_t GetActiveDefenseUnitCount(const sPlayerStatus& player);
    int32_t GetPlayerUnitHp(int32_t no) const;  // of the player's unit; 0 when there is none
    void SetPlayerUnitHp(int32_t no, int32_t hp);
    int32_t GetSide(int64_t userId) const;  // -1 for nobody here
    int32_t GetPost(int64_t userId) const;

    Side m_Sides[2];
    std::vector<sOugi> m_OugiList;  // that the player may use
    int32_t m_AttackDamageToEnemy, m_AttackDamageToBoss;
    std::vector<GET_LOG::LOG_DATA> m_Log;
    std::optional<size_t> m_Rival;  // of the enemies, whom the player fights just now; his friends strike others

private:
    template <class Command>
    std::shared_ptr<typename Command::ParamaterRecv> Make(bool hasAchieve = true);
    void AddPlayer(int32_t side, int64_t userId, const std::vector<WarUnit>& units, float hpShare);
    void CreateOugiList();
    const sOugi* FindOugi(int32_t ability) const;  // of the player's
    int32_t CharaOf(const sUnitStatus& unit) const;
    sPlayerStatus PlayerState(int32_t side);
    AttackResults Guilds(int32_t first);
    ReplyList<sOugiDuringGuildList> OugiInEffect(int32_t first);
    sRepairInfo Repair() const;
    void DropEndedOugi();
    void TakePoints(int32_t attacker, int32_t points, eWarLoss how);  // for its current player
    GET_LOG::LOG_DATA& AddLog(int32_t type, int32_t side);
    void LogAttack(int32_t type, int32_t attacker);
    void CountHits(int32_t side, int32_t hits);
    void SplitPoints(int32_t side, int32_t hits);
    void StartChanceTime(int32_t side);
    void HealDefenders(int32_t side);
    void SetChance(int32_t count);
    int64_t RestedAt() const;
    int32_t Damage(int32_t points) const;
    // In quests and tutorials the enemy earns no orders.
    bool EarnsOrders(int32_t side) const { return side == OWN || m_Kind == eWarKind::BATTLE; }
    Answer Strike(int32_t side, size_t who, size_t target, int32_t damage, int32_t points, int32_t hits);
    Answer EndOthersStrike(int32_t side, int32_t points, int32_t hits, int32_t defeated);
    Answer EndStrike(int32_t side, int32_t points, int32_t hits, int32_t defeated);
    Answer TellRecovered(int32_t side, int32_t target);
    enum eTask { ATTACKS, DEFENDS };
    std::optional<size_t> Draw(int32_t side, eTask task);

    WarRules m_Rules;
    eWarKind m_Kind;
    int32_t m_Raids;
    int64_t m_LastServerTime = 0;
    std::vector<std::pair<int64_t, int32_t>> m_CharaOfCard;
    std::map<int64_t, int32_t> m_Posts;  // of whom the plan tells them
    std::vector<int64_t> m_Proxies;      // whom their guild has entered
};
}  // namespace GvG
