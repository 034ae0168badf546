#pragma once
#include "framework/sys/Singleton.h"
#include "framework/util/OfPlayer.h"
#include "game/Stamina.h"
#include "net/commands/Raid.h"

struct NetRaid {
    ENUM(eRewardType, INVALID, DISCOVERER, RESCUER, PARTICIPANT, FINAL_BLOW, BOB_TICKET, SLAYER);
    ENUM(eBossRarity, INVALID, R, SR, SSR);
    ENUM(eChestKind, INVALID, BRONZE, SILVER, GOLD);
    struct CallBossItem {
        eBossRarity rarity;
        int32_t itemId, itemTexId;
        std::string itemName;
    };
    // A boss, whatever replies do to its record.
    struct BossId {
        int64_t userRaidDtlId = 0, findUserId = 0;
        bool operator==(const BossId&) const = default;
    };
};

// What the server has said last about the raid. The screens read it and keep nothing of it but a boss's id.
class NetRaidCache : public SingletonBehaviour<NetRaidCache> {
public:
    using RankRewards = ReplyList<NetRaidGetRaidEventList::sRankingRewardList>;
    using KillRewards = ReplyList<NetRaidGetRaidEventList::sKillRewardList>;
    static void Create();
    void Update() override;
    void OnPause(bool paused) override;

    void Renew(const NetRaidGetRaidEventList::DecodeData& reply);
    void Renew(const NetRaidStartRaid::DecodeData& reply);
    void Renew(const NetRaidEscapeRaid::DecodeData& reply) { RenewEventList(reply.raidEventList); }
    void Renew(const NetRaidSendRaidRescue::DecodeData& reply) { RenewEventList(reply.raidEventList); }
    void Renew(const NetRaidRecoveryRaid::DecodeData& reply) { RenewEventList(reply.raidEventList); }
    void Renew(const NetRaidGetRaidCombatLog::DecodeData& reply);
    void Renew(const NetRaidGetRaidBattleLog::DecodeData& reply) { m_battleLogList = reply.battleLogList; }
    void Renew(const NetRaidEndAttackRaid::DecodeData& reply) { m_raidResultListList = reply.raidResultList; }
    void Renew(const NetRaidGetRaidResultList::DecodeData& reply);
    void Renew(const NetRaidBossLevelClear::DecodeData& reply) { m_bossLevelList = reply.bossLevelList; }
    void Renew(const NetRaidBossLevelUp::DecodeData& reply);

    // --- The event; none when there is none
    static inline OfPlayer<std::shared_ptr<RaidEventList>> m_raidEvent;
    static const RaidEventList* raidEventList() { return m_raidEvent.get(); }
    static bool raidEventList_IsClose();
    static int32_t currentPoint();  // the raid's points that the player has
    static int32_t GetBossImageId2(int32_t imageId);
    int32_t bossLevel() const;
    int32_t boosItemCount() const;  // with how many he can call a boss
    std::vector<NetRaid::CallBossItem> callBossItemList() const;
    Stamina m_Stamina;
    std::string eventCostRecoverRestTimeStr() const { return m_Stamina.RestText(); }

    // --- Bosses: first the player's own, then those against which others ask for help
    const std::vector<RaidBossList>& reliefRaidBossListList() const { return m_reliefRaidBossListList; }
    const RaidBossList* raidUserBossList() const;  // his own
    const RaidBossList* raidBossList() const { return Find(m_Selected); }
    const RaidBossList* Find(NetRaid::BossId id) const;
    void Select(NetRaid::BossId id) { m_Selected = id; }  // each answer with the event selects the first
    static NetRaid::BossId IdOf(const RaidBossList& boss) { return {boss.userRaidDtlId, boss.findUserId}; }

    // --- The last fight
    const RaidResultList* raidResultList() const {
        return m_raidResultListList.empty() ? nullptr : &m_raidResultListList[0];
    }
    void RaidResultList_Clear() { m_raidResultListList.clear(); }

    ReplyList<RaidResultList> m_raidResultListList;
    ReplyList<NetRaidBossLevelUp::sBossLevelList> m_bossLevelList;
    RankRewards m_rankingRewardList;
    ReplyList<RaidArrivalRewardsList> m_arrivalRewardList;
    KillRewards m_killRewardList;
    ReplyList<NetRaidGetRaidEventList::sDramaIdList> m_dramaIdList;
    ReplyList<RsvUnitList> m_reserveUnitList;
    ReplyList<NetRaidGetRaidCombatLog::sCombatLogList> m_combatLogList;  // the newest first
    ReplyList<NetRaidGetRaidBattleLog::sBattleLogList> m_battleLogList;
    int32_t m_bossMaxLevel = 0;
    bool m_raidEpiloguePlayedFlg = false;

private:
    void RenewEventList(const ReplyList<RaidEventList>& events);
    std::vector<RaidBossList> m_reliefRaidBossListList;
    NetRaid::BossId m_Selected;
};
