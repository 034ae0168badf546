/*
 * Declares the events that the battle's queue plays, on top of a common base that turns three
 * stored hooks into the queue's virtual calls. A constructor fills the hooks it needs: one for the
 * push, one for the start and one that is polled for the end. Events that must remember something
 * between these moments hold it in members and override OnUpdate; the plain ones consist of a
 * constructor only. Received values are copied into the event, since it may wait a long time
 * before its turn.
 */
#pragma once
// Everything that can happen in a guild battle. An event changes the state when it is pushed and is shown when its turn
// comes; most show one thing of MenuGvGBtl.
#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/core/GvGCommands.h"

ENUM(EnGvGResult, 終了, 勝利, 敗北, 引き分け);
ENUM(EnBossAppearType, 至近, 出現, TypeMax);
// Counting starts at 1, so 全ユニット回復 is 3 and 全ての効果 is 5, the two values on which
// GvGBtlEventMissionComplete acts.
ENUM(EnMissionCompleteBonusType, なし = 1, コスト全回復, 全ユニット回復, 奥義ポイント回復, 全ての効果);

// Lets an event be described by data instead of overrides. Any hook may stay empty: an event with
// none changes nothing and ends in the Update that starts it.
class GvGBtlEvent : public GvGBtlEventBase {
public:
    using Context = GvGBtlStateContext;
    // KEPT protects a waiting event against ClearEvent only; AllClear and RemoveEvent drop it all
    // the same.
    enum eSkip { SKIPPED, KEPT };  // whether a skip may drop it
    GvGBtlEvent(EnEventID id, eSkip skip, EnEventPriority priority = EnEventPriority::システム) : m_Skip(skip) {
        EventID = id;
        EventPriority = priority;
    }
    bool IsSkippable() const override { return m_Skip == SKIPPED; }
    // The hook gets the menu but not the context; a lambda that needs the state at this point goes
    // through Context::Instance().
    void OnStart(Context&, MenuGvGBtl& menu) override {
        // Calling an empty std::function throws, so the check is needed for the events without a
        // start.
        if (m_Start) m_Start(menu);
    }
    // A subclass that overrides this no longer has m_Poll asked, unless it does so itself.
    bool OnUpdate(Context&, MenuGvGBtl& menu) override { return !m_Poll || (menu.*m_Poll)(); }
    void Apply(Context& context, MenuGvGBtl& menu) override {
        if (m_Apply) m_Apply(context, menu);
    }

protected:
    const eSkip m_Skip;
    // Runs once for each push that applies. Through PushFrontEventNoApply, or without a screen, it
    // doesn't run.
    std::function<void(Context&, MenuGvGBtl&)> m_Apply;
    std::function<void(MenuGvGBtl&)> m_Start;
    // Fits the menu's methods that take nothing and return true at the end.
    bool (MenuGvGBtl::*m_Poll)() = nullptr;  // none: over at once
};

// --- The fight

// A strike that is not aimed at the player. The attacker's result comes first.
class GvGBtlEventAttack : public GvGBtlEvent {
public:
    GvGBtlEventAttack(int32_t attackerGuild, const GvG::sAttackResultGuild& attacker,
                      const GvG::sAttackResultGuild& defender, int64_t serverTime);
    bool OnUpdate(Context&, MenuGvGBtl& menu) override;

private:
    // Kept for OnUpdate, which waits for the crowd effect as well when the own guild has struck.
    const int32_t m_GuildAttacker;
};
// Here the results come by side, own and then enemy, not by attacker and defender. Making the
// event already changes the state, so it must not be made on trial.
class GvGBtlEventAttackToOwner : public GvGBtlEvent {
public:
    GvGBtlEventAttackToOwner(const GvG::sAttackResultGuild& own, const GvG::sAttackResultGuild& enemy, int64_t targetID,
                             bool isDefenseSuccess, int64_t serverTime);
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;

private:
    // Copies, because after a successful defence they are handed on to a
    // GvGBtlEventUpdateGuildInfo.
    const GvG::sAttackResultGuild m_Own, m_Enemy;
    const bool m_IsDefenseSuccess;
    const int64_t m_ServerTime;
};
// Has no Apply, so it changes the state only at its turn. That lets it follow a strike that has to
// be seen first.
class GvGBtlEventUpdateGuildInfo : public GvGBtlEvent {
public:
    GvGBtlEventUpdateGuildInfo(const GvG::sAttackResultGuild& own, const GvG::sAttackResultGuild& enemy,
                               int64_t serverTime)
        : GvGBtlEvent(EnEventID::None, SKIPPED), m_Own(own), m_Enemy(enemy), m_ServerTime(serverTime) {}
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;

private:
    const GvG::sAttackResultGuild m_Own, m_Enemy;
    const int64_t m_ServerTime;
};
// A raid on a boss during a chance time.
class GvGBtlEventKachikomi : public GvGBtlEvent {
public:
    GvGBtlEventKachikomi(int32_t attackerGuild, int64_t playerID, const GvG::sAttackResultGuild& attacker,
                         const GvG::sAttackResultGuild& defender, int64_t serverTime);
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;

private:
    const int32_t m_AttackerGuild;
    const bool m_IsOwner;
    const GvG::sAttackResultGuild m_Attacker, m_Defender;
    // Set only if m_IsOwner is true; read it only under that condition.
    DateTime m_ChanceLimitTime;
    const int64_t m_ServerTime;
};
using GvGPoints = std::vector<GvG::sGuildPointInfo>;
class GvGBtlEventKachikomiOugi : public GvGBtlEvent {
public:
    GvGBtlEventKachikomiOugi(int32_t guild, int64_t playerID, int32_t pointGet, GvGPoints pointList,
                             int64_t serverTime);
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;

private:
    // Held back until the effect is over, then written with the server time below.
    const GvGPoints m_PointList;
    const int64_t m_ServerTime;
};
class GvGBtlEventOugi : public GvGBtlEvent {
public:
    GvGBtlEventOugi(int32_t guild, const GvG::USE_ABILITY::ParamaterRecv& used);
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;
    // Can be read while the event waits or plays, after finding it with GetEvent.
    int32_t Variation() const { return m_Variation; }

private:
    // The guild and the id decide at the end whether the lasting effect is started.
    const int32_t m_Guild, m_OugiID, m_Variation;
    const bool m_IsOwner;
};
struct GvGBtlEventGoreiCount : GvGBtlEvent {
    GvGBtlEventGoreiCount(int32_t guild, int64_t userID, int32_t count);
};
struct GvGBtlEventEntry : GvGBtlEvent {
    GvGBtlEventEntry(int32_t guild, int64_t playerID, int32_t post);
};
// The player's own strike is granted.
class GvGBtlEventStrikeBeginOwner : public GvGBtlEvent {
public:
    GvGBtlEventStrikeBeginOwner();
    bool OnUpdate(Context&, MenuGvGBtl& menu) override;

private:
    // Once true it stays true, so WaitToBattleTransit isn't asked again after it has agreed.
    bool m_MayLeave = false;
};
// Counts as the player's own action, so friends' actions still waiting at its end get RequestSkip.
struct GvGBtlEventStrikeEnd : GvGBtlEvent {
    GvGBtlEventStrikeEnd() : GvGBtlEvent(EnEventID::None, SKIPPED, EnEventPriority::自分の行動) {}
    bool OnUpdate(Context& context, MenuGvGBtl&) override;
};
class GvGBtlEventBattleResult : public GvGBtlEvent {
public:
    GvGBtlEventBattleResult() : GvGBtlEvent(EnEventID::GvGBtlEventBattleResult, SKIPPED) {}
    bool OnUpdate(Context&, MenuGvGBtl& menu) override;

private:
    // Counts the pause before the result. It grows only while this event plays.
    float m_WaitTimer = 0;
    bool m_IsShown = false;
};
struct GvGBtlEventBattleMobUpdate : GvGBtlEvent {
    explicit GvGBtlEventBattleMobUpdate(int32_t mobCount);
};
// Also pushed by other events as a follow-up, whenever the enemy's number of defenders has to be
// shown anew.
struct GvGBtlEventMobUpdate : GvGBtlEvent {
    explicit GvGBtlEventMobUpdate(int32_t mobCount);
};
struct GvGBtlEventBossAppear : GvGBtlEvent {
    explicit GvGBtlEventBossAppear(int32_t type);
};
struct GvGBtlEventBossDisAppear : GvGBtlEvent {
    GvGBtlEventBossDisAppear();
};
// Both sides' results are needed whichever guild had the chance time, because both states are set;
// chanceTimeGuild only selects how the screen leaves it.
struct GvGBtlEventChanceEnd : GvGBtlEvent {
    GvGBtlEventChanceEnd(int32_t chanceTimeGuild, const GvG::sAttackResultGuild& own,
                         const GvG::sAttackResultGuild& enemy, int64_t serverTime);
};
struct GvGBtlEventChanceTimeStartWithNoBattle : GvGBtlEvent {
    GvGBtlEventChanceTimeStartWithNoBattle();
};
class GvGBtlEventFrontEndResult : public GvGBtlEvent {
public:
    GvGBtlEventFrontEndResult();
    // Overrides the start directly, so an m_Start set for this event would not run.
    void OnStart(Context&, MenuGvGBtl& menu) override { menu.NotifyStartFrontEndResult(m_Result); }
    bool OnUpdate(Context&, MenuGvGBtl& menu) override;
    // Chosen in the constructor from the time left and both guilds' points.
    int32_t m_Result;  // EnGvGResult
};
struct GvGBtlEventUpdateOpening : GvGBtlEvent {
    GvGBtlEventUpdateOpening();
};

// --- Recovery, points, what the screen shows

// Of a corps of the player's (OwnerGvGCorps::eCorpType, 0 for both) or of another member.
struct GvGBtlEventStartRecoveryOwner : GvGBtlEvent {
    GvGBtlEventStartRecoveryOwner(int32_t target, int64_t recoveryEndTime, int32_t userCount, int32_t defenseUnitCount,
                                  int64_t serverTime);
};
// Takes HG from the player's status as well, and may hide the cost bubble.
struct GvGBtlEventEndRecoveryOwner : GvGBtlEvent {
    GvGBtlEventEndRecoveryOwner(int32_t target, const GvG::sPlayerStatus& player, int32_t userCount,
                                int32_t defenseUnitCount, int64_t serverTime);
};
// Differs from the event above in that it leaves HG and the bubble alone and plays the item sound.
// It is also SKIPPED, so ClearEvent may drop it.
struct GvGBtlEventEndRecoveryOwnerWithBP : GvGBtlEvent {
    GvGBtlEventEndRecoveryOwnerWithBP(int32_t target, const GvG::sPlayerStatus& player, int32_t userCount,
                                      int32_t defenseUnitCount, int64_t serverTime);
};
// Needs no player status, since stopping a recovery changes no points here.
struct GvGBtlEventCancelRecoveryOwner : GvGBtlEvent {
    GvGBtlEventCancelRecoveryOwner(int32_t target, int32_t userCount, int32_t defenseUnitCount, int64_t serverTime);
};
// Another member's recovery began, ended or was stopped: his guild's counts change, and with the enemy's the crowd.
struct GvGBtlEventOtherRecovery : GvGBtlEvent {
    GvGBtlEventOtherRecovery(EnEventID id, eSkip skip, int32_t guild, int32_t userCount, int32_t defenseUnitCount,
                             int64_t serverTime);
};
// The three types below share one behaviour and differ only in name, id and skip. The id lets
// GetEvent and RemoveEvent tell them apart.
#define GVG_OTHER_RECOVERY(Name, id, skip)                                                          \
    struct Name : GvGBtlEventOtherRecovery {                                                        \
        Name(int32_t guild, int32_t userCount, int32_t defenseUnitCount, int64_t serverTime)        \
            : GvGBtlEventOtherRecovery(id, skip, guild, userCount, defenseUnitCount, serverTime) {} \
    }
GVG_OTHER_RECOVERY(GvGBtlEventStartRecoveryOther, EnEventID::None, SKIPPED);
// The only one of the three that ClearEvent leaves waiting, so its crowd update can still follow.
GVG_OTHER_RECOVERY(GvGBtlEventEndRecoveryOther, EnEventID::GvGBtlEventEndRecoveryOther, KEPT);
GVG_OTHER_RECOVERY(GvGBtlEventCancelRecoveryOther, EnEventID::GvGBtlEventCancelRecoveryOther, SKIPPED);
#undef GVG_OTHER_RECOVERY

// What the server has not finished yet is asked for again a second later.
class GvGBtlEventWait : public GvGBtlEvent {
public:
    // The request is called at most once, after the wait. It has to be set, as OnUpdate calls it
    // without a check.
    explicit GvGBtlEventWait(std::function<void()> ask) : GvGBtlEvent(EnEventID::None, KEPT), m_Ask(std::move(ask)) {}
    bool OnUpdate(Context&, MenuGvGBtl&) override;

private:
    std::function<void()> m_Ask;
    float m_WaitTimer = 0;
};
struct GvGBtlEventWaitRecoveryOwner : GvGBtlEventWait {
    explicit GvGBtlEventWaitRecoveryOwner(int32_t target);
};
struct GvGBtlEventWaitGetReturnInfo : GvGBtlEventWait {
    explicit GvGBtlEventWaitGetReturnInfo(int32_t chanceTimeGuild);
    // Needed for the offline case, which skips the wait; otherwise the base class's wait applies.
    bool OnUpdate(Context& context, MenuGvGBtl& menu) override;
};
struct GvGBtlEventUseBPRecoveryItem : GvGBtlEvent {
    GvGBtlEventUseBPRecoveryItem(int32_t bp, int32_t bpMax, int64_t serverTime);
};
struct GvGBtlEventUseBPRecoveryStone : GvGBtlEvent {
    // Takes the whole message, because the user can be the player, a friend or an enemy.
    explicit GvGBtlEventUseBPRecoveryStone(const GvG::USE_BP_RECOVERY_STONE::ParamaterRecv& used);
};
struct GvGBtlEventRecoveryHG : GvGBtlEvent {
    GvGBtlEventRecoveryHG(int32_t hg, int32_t hgMax, int64_t serverTime);
};
struct GvGBtlEventUpdateOwnerInfo : GvGBtlEvent {
    GvGBtlEventUpdateOwnerInfo(const GvG::sPlayerStatus& playerState, int64_t serverTime);
};
struct GvGBtlEventUpdateDisp : GvGBtlEvent {
    GvGBtlEventUpdateDisp();
};
struct GvGBtlEventUpdateGuildDisp : GvGBtlEvent {
    GvGBtlEventUpdateGuildDisp();
};
struct GvGBtlEventUpdateOugiIcon : GvGBtlEvent {
    GvGBtlEventUpdateOugiIcon();
};
struct GvGBtlEventOpenOugiDialog : GvGBtlEvent {
    GvGBtlEventOpenOugiDialog();
};
struct GvGBtlEventMissionComplete : GvGBtlEvent {
    explicit GvGBtlEventMissionComplete(int32_t bonusType);
};

// Nothing leads to these.
struct GvGBtlEventUpdateOugiCache : GvGBtlEvent {
    GvGBtlEventUpdateOugiCache();
};
struct GvGBtlEventStartRound : GvGBtlEvent {
    GvGBtlEventStartRound();
};
class GvGBtlEventStaffEffStart : public GvGBtlEvent {
public:
    GvGBtlEventStaffEffStart() : GvGBtlEvent(EnEventID::None, SKIPPED) {}
    bool OnUpdate(Context& context, MenuGvGBtl&) override;
    // Public, so that it can be read from outside; false again means the event ended without its
    // wait or is still waiting.
    bool m_Trigger = false;

private:
    float m_WaitTimer = 0;
};
// Has no hooks, so it does nothing by itself; what it offers is an id that IsExist can find while
// it waits.
struct GvGBtlEventChanceResult : GvGBtlEvent {
    GvGBtlEventChanceResult() : GvGBtlEvent(EnEventID::GvGBtlEventChanceResult, KEPT) {}
};
struct GvGBtlEventChanceTimeStart : GvGBtlEvent {
    GvGBtlEventChanceTimeStart() : GvGBtlEvent(EnEventID::GvGBtlEventChanceTimeStart, KEPT) {}
};
