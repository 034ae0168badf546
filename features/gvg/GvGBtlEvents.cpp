/*
 * Decides what the battle events do to the state, what they start on the screen and when they are
 * over. Most constructors only store lambdas: m_Apply runs at the push, writes the server's values
 * into the context and refreshes the menu, while m_Start runs when the event's turn comes.
 * OnUpdate, or the menu method in m_Poll, then tells when the queue may go on. Some events hold
 * values back until their presentation has ended, and some push a follow-up event. The server time
 * goes with the values into the context's setters.
 */
#include "features/gvg/GvGBtlEvents.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"

namespace {
using ID = EnEventID;
using Context = GvGBtlStateContext;
using Menu = MenuGvGBtl;
using Guild = GvG::sAttackResultGuild;
// Both serve as indexes into the guild lists, and 1 - guild is used for the opposite side, so they
// have to stay 0 and 1.
constexpr int32_t OWNER = Context::eGuild::OWNER, ENEMY = Context::eGuild::ENEMY;

bool IsUser(int64_t id) { return id == GameUser::UserId(); }

// Whose action it is decides how urgent its presentation is.
EnEventPriority PriorityOf(int32_t guild, int64_t player, EnEventPriority ofFriends) {
    // The player is checked before the guild. A friend's raid gets the ofFriends value, here
    // 味方のカチコミ, but the same raid by the player gets 自分の行動, which makes QueReset mark the waiting
    // actions of friends when it ends.
    return IsUser(player) ? EnEventPriority::自分の行動 : guild == ENEMY ? EnEventPriority::敵の攻撃 : ofFriends;
}

// Entries are matched by guild id, so their order in the list doesn't matter. An entry of a third
// guild is passed over, and a guild without an entry keeps its points.
void SetPoints(Context& context, const GvGPoints& points, int64_t time) {
    for (int32_t guild : {OWNER, ENEMY})
        for (auto& entry : points)
            if (entry.GUILD_ID == context.GuildInfoList[guild].GuildId)
                context.GuildBtlInfoList[guild].SetPoint(guild, entry.POINT, time);
}
void SetCounts(Context& context, int32_t guild, int32_t users, int32_t defenders, int64_t time) {
    // Any other value would index outside the two guilds, so nothing is written for it.
    if (guild != OWNER && guild != ENEMY) return;
    context.GuildBtlInfoList[guild].SetUserCount(guild, users, time);
    context.GuildBtlInfoList[guild].SetDefenseUnitCount(guild, defenders, time);
}

// The corps that a recovery's target means: 0 both, 1 the attackers, 2 the defenders.
std::vector<Context::UnitRecoveryInfo*> Recoveries(Context& context, int32_t target) {
    // The pointers lead into the context, so writing through them changes the state itself. Target
    // 0 gives two entries, 1 or 2 gives one, and anything else gives an empty list, on which the
    // callers' loops do nothing.
    std::vector<Context::UnitRecoveryInfo*> found;
    if (target == 0 || target == 1) found.push_back(&context.PlayerBtlInfoOwner.UnitRecoveryInfoAttack);
    if (target == 0 || target == 2) found.push_back(&context.PlayerBtlInfoOwner.UnitRecoveryInfoDefense);
    return found;
}
void EndRecoveries(Context& context, int32_t target) {
    // The end time is cleared together with the flag, so no old time is left beside a recovery
    // that is over.
    for (auto* recovery : Recoveries(context, target)) recovery->IsRecovery = false, recovery->RecoveryEndTime = 0;
}
void HideCostBubble(Context& context, int32_t bp, int32_t bpMax) {
    // The bubble goes only when the points are full: 9 of 10 leaves it, 10 of 10 or more hides it.
    if (bp < bpMax) return;
    // The chat may not exist at this moment; the comment state is reset in either case.
    if (auto* chat = MenuGvGChat::Instance()) chat->SetDispGvGCostHuki(false);
    context.UseRecoveryComment = 0;
}
// Takes over the points, both costs and the units of the given target. HG is not among them, so a
// caller that needs it sets it separately, as GvGBtlEventEndRecoveryOwner does.
void TakePlayer(Context& context, int32_t target, const GvG::sPlayerStatus& player, int64_t time) {
    auto& own = context.PlayerBtlInfoOwner;
    own.SetBP(OWNER, player.BP_NOW, time);
    own.SetAttackCost(OWNER, player.BP_COST, time);
    own.SetRecoveryCost(OWNER, player.BP_COST_RECOVERY, time);
    context.UpdateUnitStatus(target, player.UNIT_STATUS, time);
}
}  // namespace

// --- The fight

GvGBtlEventAttack::GvGBtlEventAttack(int32_t attackerGuild, const Guild& attacker, const Guild& defender, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventAttack, SKIPPED,
                  attackerGuild == ENEMY ? EnEventPriority::敵の攻撃 : EnEventPriority::味方の攻撃),
      m_GuildAttacker(attackerGuild) {
    // Captured by value, because the lambda runs after the constructor's references may be gone.
    // The same holds for the other stored lambdas here.
    m_Apply = [=](Context& context, Menu& menu) {
        if (attackerGuild == OWNER || attackerGuild == ENEMY) {
            context.SetGuildStatus(attackerGuild, attacker, time);
            // The defender is the opposite side: attacker 0 gives 1, attacker 1 gives 0.
            context.SetGuildStatus(1 - attackerGuild, defender, time);
        }
        // The state has been written just above, so the defender count read here is the one after
        // the strike. This crowd effect starts at the push, ahead of the strike's own
        // presentation.
        if (attackerGuild == OWNER)
            menu.NotifyStartMobUpdateEffect(context.GuildBtlInfoEnemy().DefenseUnitCount());
        else if (context.GuildBtlInfoEnemy().DefeatedCount() >= 1)
            menu.NotifyStartMobAttack();
        menu.NotifyUpdateWarSituationAll();
    };
    m_Start = [=](Menu& menu) {
        // The last argument is the place where GvGBtlEventAttackToOwner passes isDefenseSuccess; a
        // strike of this kind passes false.
        menu.NotifyStartAttack(attackerGuild, attacker.PLAYER_STATE()->USER_ID, defender.PLAYER_STATE()->USER_ID,
                               attacker.CHAIN_COUNT, attacker.POINT_GET, attacker.DEFEATED_COUNT,
                               defender.DEFEATED_COUNT, false);
    };
}
bool GvGBtlEventAttack::OnUpdate(Context&, Menu& menu) {
    // Polled first and kept in a variable, so that the strike and the crowd effect both advance in
    // each frame. With the calls joined directly by &&, one would stand still until the other is
    // over.
    bool isOver = menu.NotifyUpdateAttack();
    return m_GuildAttacker == OWNER ? menu.NotifyUpdateMobUpdateEffect() && isOver : isOver;
}

// The state changes also while the screen is away.
GvGBtlEventAttackToOwner::GvGBtlEventAttackToOwner(const Guild& own, const Guild& enemy, int64_t targetID,
                                                   bool isDefenseSuccess, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventAttackToOwner, SKIPPED, EnEventPriority::敵の攻撃),
      m_Own(own),
      m_Enemy(enemy),
      m_IsDefenseSuccess(isDefenseSuccess),
      m_ServerTime(time) {
    // Written here and not in m_Apply, because the queue calls Apply only while a screen is set.
    // The state is thus up to date as soon as the event is made, even if it is never shown.
    auto& state = *Context::Instance();
    state.SetGuildStatus(OWNER, own, time);
    state.SetGuildStatus(ENEMY, enemy, time);
    state.UpdatePlayerStatus(OWNER, *own.PLAYER_STATE(), time);
    m_Apply = [=](Context&, Menu& menu) {
        // After a successful defence the display is not refreshed yet; GvGBtlEventUpdateGuildInfo
        // does that once the strike has been shown.
        if (!isDefenseSuccess) menu.NotifyUpdateWarSituationAll();
        menu.NotifyUpdateUnit();
    };
    // The two results are read through this, from the event's own copies; targetID and
    // isDefenseSuccess are copied into the lambda.
    m_Start = [=, this](Menu& menu) {
        menu.NotifyStartAttack(ENEMY, m_Enemy.PLAYER_STATE()->USER_ID, targetID, m_Enemy.CHAIN_COUNT, m_Enemy.POINT_GET,
                               m_Enemy.DEFEATED_COUNT, m_Own.DEFEATED_COUNT, isDefenseSuccess);
        menu.NotifyStartMobAttack();
    };
}
bool GvGBtlEventAttackToOwner::OnUpdate(Context&, Menu& menu) {
    if (!menu.NotifyUpdateAttack()) return false;
    // This event is still the current one, so the pushed one goes to the front of those waiting
    // and is the next to start, before anything else can be shown.
    if (m_IsDefenseSuccess)
        GvGBtlEventQueue::Instance()->PushFrontEvent(New<GvGBtlEventUpdateGuildInfo>(m_Own, m_Enemy, m_ServerTime));
    return true;
}
bool GvGBtlEventUpdateGuildInfo::OnUpdate(Context& context, Menu& menu) {
    // The constructor of GvGBtlEventAttackToOwner has already set these same values with the same
    // time. They are set again here, right before the display is refreshed from the state.
    context.SetGuildStatus(OWNER, m_Own, m_ServerTime);
    context.SetGuildStatus(ENEMY, m_Enemy, m_ServerTime);
    menu.NotifyUpdateWarSituationAll();
    return true;
}

GvGBtlEventKachikomi::GvGBtlEventKachikomi(int32_t attackerGuild, int64_t playerID, const Guild& attacker,
                                           const Guild& defender, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventKachikomi, SKIPPED,
                  PriorityOf(attackerGuild, playerID, EnEventPriority::味方のカチコミ)),
      m_AttackerGuild(attackerGuild),
      m_IsOwner(IsUser(playerID)),
      m_Attacker(attacker),
      m_Defender(defender),
      m_ServerTime(time) {
    // Remembers the chance time in which the player's raid was made, so that OnUpdate can tell
    // whether another one has begun meanwhile. For other raiders the member stays unset and is not
    // read.
    if (m_IsOwner) m_ChanceLimitTime = Context::Instance()->GetChaceTimeLimit(OWNER);
    m_Apply = [this](Context&, Menu&) {
        // Without a crisis time in the attacker's result, the return info of the attacking guild
        // is asked for at the push, before the raid is shown.
        if (m_Attacker.CRISIS_LIMIT_TIME < 1)
            Menu::Send(NetWSCmd<GvG::GET_RETURN_INFO>([this](auto& send) { send.TYPE = m_AttackerGuild; }));
    };
    m_Start = [=, this](Menu& menu) {
        // The character is looked up when the raid's turn comes, not when the event is made.
        menu.NotifyStartKachikomi(m_AttackerGuild, playerID, Context::Instance()->GetCharaID(playerID),
                                  m_Attacker.POINT_GET, m_IsOwner);
        menu.NotifyStartMobAttack();
    };
}
bool GvGBtlEventKachikomi::OnUpdate(Context& context, Menu& menu) {
    if (!menu.NotifyUpdateKachikomi()) return false;
    // In a newer chance time what this one brought is old.
    if (m_IsOwner && context.GetChaceTimeLimit(OWNER) != m_ChanceLimitTime) return true;
    if (m_AttackerGuild == OWNER || m_AttackerGuild == ENEMY) {
        int32_t other = 1 - m_AttackerGuild;
        // The results wait until the raid has been shown, so the points on the screen don't run
        // ahead of it. The attacker's whole status is taken, but of the defender only the points.
        context.SetGuildStatus(m_AttackerGuild, m_Attacker, m_ServerTime);
        context.GuildBtlInfoList[other].SetPoint(other, m_Defender.POINT, m_ServerTime);
    }
    // Offline the player's points are left as they are, and PLAYER_STATE is not read.
    if (m_IsOwner && !Context::IsOffline())
        context.PlayerBtlInfoOwner.SetBP(OWNER, m_Attacker.PLAYER_STATE()->BP_NOW, m_ServerTime);
    menu.NotifyUpdateWarSituationAll();
    if (m_IsOwner) menu.NotifyUpdateUnit();
    return true;
}

GvGBtlEventKachikomiOugi::GvGBtlEventKachikomiOugi(int32_t guild, int64_t playerID, int32_t pointGet,
                                                   GvGPoints pointList, int64_t serverTime)
    : GvGBtlEvent(ID::GvGBtlEventKachikomiOugi, SKIPPED, PriorityOf(guild, playerID, EnEventPriority::味方のカチコミ)),
      m_PointList(std::move(pointList)),
      m_ServerTime(serverTime) {
    // Nothing is applied at the push: the point list is stored in the event and waits for the end
    // of the effect.
    m_Start = [=](Menu& menu) {
        menu.NotifyStartOugiAttackEffect(guild, playerID, Context::Instance()->GetCharaID(playerID), pointGet,
                                         IsUser(playerID));
    };
}
bool GvGBtlEventKachikomiOugi::OnUpdate(Context& context, Menu& menu) {
    if (!menu.NotifyUpdateOugiAttackEffect()) return false;
    // Unlike GvGBtlEventOugi, which sets the points when it is pushed, this one sets them only
    // after its effect.
    SetPoints(context, m_PointList, m_ServerTime);
    menu.NotifyUpdateWarSituationAll();
    return true;
}

GvGBtlEventOugi::GvGBtlEventOugi(int32_t guild, const GvG::USE_ABILITY::ParamaterRecv& used)
    : GvGBtlEvent(ID::GvGBtlEventOugi, SKIPPED, PriorityOf(guild, used.USER_ID, EnEventPriority::味方の奥義)),
      m_Guild(guild),
      m_OugiID(used.ABILITY_ID),
      m_Variation(used.VARIATION),
      m_IsOwner(IsUser(used.USER_ID)) {
    // Only the needed fields are copied out of the message. The point list is rebuilt as a
    // GvGPoints vector, the type that SetPoints takes.
    m_Apply = [=, users = used.USER_COUNT, defenders = used.DEFENSE_UNIT_COUNT, time = used.SERVER_TIME,
               points = GvGPoints(used.POINT_LIST.begin(), used.POINT_LIST.end())](Context& context, Menu& menu) {
        SetCounts(context, guild, users, defenders, time);
        SetPoints(context, points, time);
        menu.NotifyUpdateWarSituationAll();
    };
    // The id, the variation and m_IsOwner come from the event's members through this; the player
    // and the level are copies.
    m_Start = [=, this, player = used.USER_ID, level = used.ABILITY_LEVEL](Menu& menu) {
        menu.NotifyStartOugi(guild, player, Context::Instance()->GetCharaID(player), m_OugiID, level, m_IsOwner,
                             m_Variation);
    };
}
bool GvGBtlEventOugi::OnUpdate(Context&, Menu& menu) {
    if (!menu.NotifyUpdateOugi()) return false;
    // The follow-up effect is for the own guild only. If the player used it, the effect starts in
    // any case; if a friend did, only when IsAffectGuild says so for this id. The event ends in
    // the same frame and doesn't wait for the effect.
    if (m_Guild == OWNER && (m_IsOwner || GameParam::IsAffectGuild(m_OugiID))) menu.NotifyStartOugiEffect(m_OugiID);
    return true;
}

GvGBtlEventGoreiCount::GvGBtlEventGoreiCount(int32_t guild, int64_t userID, int32_t count)
    : GvGBtlEvent(ID::GvGBtlEventGoreiCount, KEPT) {
    m_Start = [=](Menu& menu) { menu.NotifyStartGoreiCount(guild, userID, count); };
    // With m_Poll set, the base class's OnUpdate asks this method in each frame, so no override is
    // needed. The short events below work in the same way.
    m_Poll = &Menu::NotifyUpdateGoreiCount;
}
GvGBtlEventEntry::GvGBtlEventEntry(int32_t guild, int64_t playerID, int32_t post)
    : GvGBtlEvent(ID::GvGBtlEventEntry, SKIPPED) {
    m_Start = [=](Menu& menu) {
        auto& state = *Context::Instance();
        // Offline the character comes from the own guild's info instead of a lookup by player id.
        menu.NotifyStartEntry(
            guild, playerID, Context::IsOffline() ? state.GuildInfoOwner().mCharaId : state.GetCharaID(playerID), post);
    };
    m_Poll = &Menu::NotifyUpdateEntry;
}

// It has no id of its own, so GetEvent and RemoveEvent can't pick it out. As it is KEPT,
// ClearEvent leaves it in the queue while it waits.
GvGBtlEventStrikeBeginOwner::GvGBtlEventStrikeBeginOwner() : GvGBtlEvent(ID::None, KEPT, EnEventPriority::自分の行動) {
    // Raycasts are switched off from the push on, before the event's turn, and OnUpdate repeats
    // the request in each frame.
    m_Apply = [](Context&, Menu&) { GameUpdate::Instance()->SetCanvasRaycastOffReq(); };
    m_Start = [](Menu& menu) { menu.NotifyStartBattleEffect(); };
}
bool GvGBtlEventStrikeBeginOwner::OnUpdate(Context&, Menu& menu) {
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
    if (!menu.NotifyUpdateStartBattleEffect()) return false;
    // Two stages: first the start effect has to end, then the menu has to agree to leave. The
    // frame in which it agrees still returns false, so the battle is requested one frame later.
    // NotifyUpdateStartBattleEffect is asked again in that frame and has to be true once more.
    if (!m_MayLeave) {
        m_MayLeave = menu.WaitToBattleTransit();
        return false;
    }
    menu.RequestStartBattle();
    return true;
}
bool GvGBtlEventStrikeEnd::OnUpdate(Context& context, Menu&) {
    // The transition state is set before the scene change is requested, so it is already BTL when
    // the change begins.
    context.SetGvGTransitionState(Context::eGvGTransitionState::BTL);
    SceneHome::Transition(SceneHome::SceneTab::SCENE_GVG_BTL, nullptr, true);
    return true;
}
bool GvGBtlEventBattleResult::OnUpdate(Context&, Menu& menu) {
    constexpr float PAUSE_SEC = 0.5f;
    // Once the result has been started, the timer no longer counts and the menu alone decides the
    // end.
    if (m_IsShown) return menu.NotifyUpdateBattleResult();
    m_WaitTimer += Clock::FrameSeconds();
    // The pause has to be exceeded, not just reached. With frames of 0.2 s the sum is 0.2, 0.4 and
    // 0.6, so the result starts in the third frame and is first polled in the fourth.
    if (m_WaitTimer <= PAUSE_SEC) return false;
    menu.NotifyStartBattleResult();
    m_IsShown = true;
    return false;
}
GvGBtlEventBattleMobUpdate::GvGBtlEventBattleMobUpdate(int32_t mobCount)
    : GvGBtlEvent(ID::GvGBtlEventBattleMobUpdate, KEPT) {
    // The count is fixed when the event is made; later changes of the state don't reach it.
    m_Start = [=](Menu& menu) { menu.NotifyStartBattleMobUpdate(mobCount); };
    m_Poll = &Menu::NotifyUpdateBattleMobUpdate;
}
GvGBtlEventMobUpdate::GvGBtlEventMobUpdate(int32_t mobCount) : GvGBtlEvent(ID::GvGBtlEventMobUpdate, KEPT) {
    // The effect started here is also the one that GvGBtlEventAttack starts at its push, and both
    // poll it with the same method.
    m_Start = [=](Menu& menu) { menu.NotifyStartMobUpdateEffect(mobCount); };
    m_Poll = &Menu::NotifyUpdateMobUpdateEffect;
}
GvGBtlEventBossAppear::GvGBtlEventBossAppear(int32_t type) : GvGBtlEvent(ID::GvGBtlEventBossAppear, KEPT) {
    m_Start = [=](Menu& menu) { menu.NotifyStartBossAppear(type); };
    m_Poll = &Menu::NotifyUpdateBossAppear;
}
GvGBtlEventBossDisAppear::GvGBtlEventBossDisAppear() : GvGBtlEvent(ID::GvGBtlEventBossDisAppear, KEPT) {
    m_Start = [](Menu& menu) { menu.NotifyStartBossDisAppear(); };
    m_Poll = &Menu::NotifyUpdateBossDisAppear;
}

GvGBtlEventChanceEnd::GvGBtlEventChanceEnd(int32_t guild, const Guild& own, const Guild& enemy, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventChanceEnd, KEPT) {
    // Both guilds are set before anything is read back: the crowd's size below comes from the
    // enemy's state.
    m_Apply = [=](Context& context, Menu& menu) {
        context.SetGuildStatus(OWNER, own, time);
        context.UpdatePlayerStatus(OWNER, *own.PLAYER_STATE(), time);
        context.SetGuildStatus(ENEMY, enemy, time);
        menu.NotifyUpdateWarSituationAll();
        menu.NotifyUpdateUnit();
        // When the enemy's chance time ends, a recovery of the player's defending corps is over
        // too, both in the state and on the screen. The attackers' recovery is not touched.
        if (guild == EnGvGGuild::Enemy) {
            EndRecoveries(context, OwnerGvGCorps::eCorpType::DEFENCE);
            menu.NotifyResetRecovery(OwnerGvGCorps::eCorpType::DEFENCE);
        }
        // Pushed from inside Apply, when this event already stands in the queue. After a normal
        // PushEvent the crowd update therefore lands behind it.
        GvGBtlEventQueue::Instance()->PushEvent(
            New<GvGBtlEventMobUpdate>(context.GuildBtlInfoEnemy().DefenseUnitCount()));
        // Any guild value other than Enemy takes the owner's way out.
        guild == EnGvGGuild::Enemy ? menu.NotifyExitChanceTimeEnemy() : menu.NotifyExitChanceTimeOwner();
    };
}
GvGBtlEventChanceTimeStartWithNoBattle::GvGBtlEventChanceTimeStartWithNoBattle()
    : GvGBtlEvent(ID::GvGBtlEventChanceTimeStartWithNoBattle, SKIPPED) {
    // There is nothing to start or poll, so when its turn comes it ends in the same Update. Its
    // work is done at the push.
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdatePlayer(), menu.NotifyUpdateWarSituationAll(); };
}

GvGBtlEventFrontEndResult::GvGBtlEventFrontEndResult() : GvGBtlEvent(ID::GvGBtlEventFrontEndResult, KEPT) {
    using Result = EnGvGResult;
    // The result is settled when the event is made. Points that change before its turn no longer
    // alter what is shown.
    auto& state = *Context::Instance();
    int32_t own = state.GuildBtlInfoOwner().Point(), enemy = state.GuildBtlInfoEnemy().Point();
    // The first match counts. With no time left it is 終了 whatever the points are. Otherwise 0 to 0
    // gives 引き分け, 120 to 0 gives 勝利, 0 to 80 gives 敗北, and 50 to 30, where both still have points,
    // falls through to 終了.
    m_Result = state.RestTime().TotalSeconds() <= 0 ? Result::終了
               : own == 0 && enemy == 0             ? Result::引き分け
               : own >= 1 && enemy <= 0             ? Result::勝利
               : own <= 0 && enemy >= 1             ? Result::敗北
                                                    : Result::終了;
}
bool GvGBtlEventFrontEndResult::OnUpdate(Context&, Menu& menu) {
    // While a scene change runs, the menu's method is not called at all, so the result can't
    // advance or end during it.
    return !SceneHome::IsTransition() && menu.NotifyUpdateFrontEndResult();
}
GvGBtlEventUpdateOpening::GvGBtlEventUpdateOpening() : GvGBtlEvent(ID::GvGBtlEventUpdateOpening, SKIPPED) {
    // The opening starts at the push and not when the turn comes; in the queue the event only
    // holds back the others until the opening is over.
    m_Apply = [](Context&, Menu& menu) { menu.NotifyStartOpening(); };
    m_Poll = &Menu::NotifyUpdateOpening;
}

// --- Recovery, points, what the screen shows

GvGBtlEventStartRecoveryOwner::GvGBtlEventStartRecoveryOwner(int32_t target, int64_t end, int32_t users,
                                                             int32_t defenders, int64_t time)
    : GvGBtlEvent(ID::None, SKIPPED) {
    m_Apply = [=](Context& context, Menu& menu) {
        // The end time is stored as the server gave it. With target 0 both corps get the same one.
        for (auto* recovery : Recoveries(context, target)) recovery->IsRecovery = true, recovery->RecoveryEndTime = end;
        SetCounts(context, OWNER, users, defenders, time);
        menu.NotifyUpdateWarSituationAll();
    };
}
GvGBtlEventEndRecoveryOwner::GvGBtlEventEndRecoveryOwner(int32_t target, const GvG::sPlayerStatus& player,
                                                         int32_t users, int32_t defenders, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventEndRecoveryOwner, KEPT) {
    m_Apply = [=](Context& context, Menu& menu) {
        // The recovery is ended before the units are updated, and the display is refreshed only
        // after all the values are in.
        EndRecoveries(context, target);
        context.PlayerBtlInfoOwner.SetHG(OWNER, player.HG_NOW, time);
        TakePlayer(context, target, player, time);
        SetCounts(context, OWNER, users, defenders, time);
        menu.NotifyUpdateWarSituationAll();
        menu.NotifyUpdateUnit();
        menu.NotifyResetRecovery(target);
        // The maximum is read from the state, while the current points are those just received.
        HideCostBubble(context, player.BP_NOW, context.PlayerBtlInfoOwner.BPMax());
    };
}
GvGBtlEventEndRecoveryOwnerWithBP::GvGBtlEventEndRecoveryOwnerWithBP(int32_t target, const GvG::sPlayerStatus& player,
                                                                     int32_t users, int32_t defenders, int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventEndRecoveryOwnerWithBP, SKIPPED) {
    m_Apply = [=](Context& context, Menu& menu) {
        EndRecoveries(context, target);
        // One sound for each corps that recovered: two for target 0, one for target 1 or 2. The
        // list is built anew only for its size, which ending the recoveries doesn't change.
        for (size_t i = 0; i < Recoveries(context, target).size(); i++)
            GameSound::Instance()->PlaySeSys(eSeSys::ITEM_USE);
        TakePlayer(context, target, player, time);
        SetCounts(context, OWNER, users, defenders, time);
        menu.NotifyUpdateWarSituationAll();
        menu.NotifyUpdateUnit();
        menu.NotifyResetRecovery(target);
    };
}
GvGBtlEventCancelRecoveryOwner::GvGBtlEventCancelRecoveryOwner(int32_t target, int32_t users, int32_t defenders,
                                                               int64_t time)
    : GvGBtlEvent(ID::GvGBtlEventCancelRecoveryOwner, KEPT) {
    // A stopped recovery brings no new player status: only the flags and the guild's counts
    // change.
    m_Apply = [=](Context& context, Menu& menu) {
        EndRecoveries(context, target);
        SetCounts(context, OWNER, users, defenders, time);
        menu.NotifyUpdateWarSituationAll();
        menu.NotifyResetRecovery(target);
    };
}
GvGBtlEventOtherRecovery::GvGBtlEventOtherRecovery(ID id, eSkip skip, int32_t guild, int32_t users, int32_t defenders,
                                                   int64_t time)
    : GvGBtlEvent(id, skip) {
    m_Apply = [=](Context& context, Menu& menu) {
        SetCounts(context, guild, users, defenders, time);
        menu.NotifyUpdateWarSituationAll();
    };
    m_Start = [=](Menu&) {
        // Pushed when this event starts, so the crowd changes right after it and not behind
        // everything that waits. For the own guild no crowd update follows.
        if (guild == ENEMY) GvGBtlEventQueue::Instance()->PushFrontEvent(New<GvGBtlEventMobUpdate>(defenders));
    };
}

bool GvGBtlEventWait::OnUpdate(Context&, Menu&) {
    constexpr float AGAIN_SEC = 1;
    // The timer runs only while the event is the current one, so the second begins with its turn,
    // and nothing else plays during it.
    m_WaitTimer += Clock::FrameSeconds();
    if (m_WaitTimer <= AGAIN_SEC) return false;
    // Asks once and ends without waiting for the answer; another try needs a new event. With
    // frames of 0.5 s this is the third frame, since exactly 1 is not enough.
    m_Ask();
    return true;
}
// The target is copied into both lambdas, because the request is built only when the wait is over.
GvGBtlEventWaitRecoveryOwner::GvGBtlEventWaitRecoveryOwner(int32_t target)
    : GvGBtlEventWait(
          [=] { Menu::Send(NetWSCmd<GvG::GET_COMPLETE_RECOVERY>([=](auto& send) { send.TARGET = target; })); }) {}
GvGBtlEventWaitGetReturnInfo::GvGBtlEventWaitGetReturnInfo(int32_t guild)
    : GvGBtlEventWait([=] { Menu::Send(NetWSCmd<GvG::GET_RETURN_INFO>([=](auto& send) { send.TYPE = guild; })); }) {}
bool GvGBtlEventWaitGetReturnInfo::OnUpdate(Context& context, Menu& menu) {
    // Offline it ends at once, and nothing is sent.
    return Context::IsOffline() || GvGBtlEventWait::OnUpdate(context, menu);
}

GvGBtlEventUseBPRecoveryItem::GvGBtlEventUseBPRecoveryItem(int32_t bp, int32_t bpMax, int64_t time)
    : GvGBtlEvent(ID::None, KEPT) {
    // Points and maximum are both set before the display is refreshed, and the bubble is judged by
    // the same two new values.
    m_Apply = [=](Context& context, Menu& menu) {
        context.PlayerBtlInfoOwner.SetBP(OWNER, bp, time);
        context.PlayerBtlInfoOwner.SetBPMax(OWNER, bpMax, time);
        menu.NotifyUpdateWarSituationAll();
        HideCostBubble(context, bp, bpMax);
    };
}
GvGBtlEventUseBPRecoveryStone::GvGBtlEventUseBPRecoveryStone(const GvG::USE_BP_RECOVERY_STONE::ParamaterRecv& used)
    : GvGBtlEvent(ID::None, SKIPPED) {
    // Looked up once when the event is made, so m_Apply and m_Start work with the same guild.
    int32_t guild = Context::Instance()->GetGuild(used.USER_ID);
    m_Apply = [=](Context& context, Menu& menu) {
        // Anyone's stone arrives here. The points change only if the player used it, but the
        // counts are those of the user's guild in either case.
        if (IsUser(used.USER_ID)) {
            context.PlayerBtlInfoOwner.SetBP(OWNER, used.BP_NOW, used.SERVER_TIME);
            context.PlayerBtlInfoOwner.SetBPMax(OWNER, used.BP_MAX, used.SERVER_TIME);
        }
        SetCounts(context, guild, used.USER_COUNT, used.DEFENSE_UNIT_COUNT, used.SERVER_TIME);
        menu.NotifyUpdateWarSituationAll();
    };
    // Takes only the guild and the count, as the rest of the message isn't needed for the crowd.
    m_Start = [guild, count = used.DEFENSE_UNIT_COUNT](Menu&) {
        if (guild == ENEMY) GvGBtlEventQueue::Instance()->PushFrontEvent(New<GvGBtlEventMobUpdate>(count));
    };
}
GvGBtlEventRecoveryHG::GvGBtlEventRecoveryHG(int32_t hg, int32_t hgMax, int64_t time) : GvGBtlEvent(ID::None, KEPT) {
    // The display is refreshed last, so it shows the new value together with its new maximum.
    m_Apply = [=](Context& context, Menu& menu) {
        context.PlayerBtlInfoOwner.SetHG(OWNER, hg, time);
        context.PlayerBtlInfoOwner.SetHGMax(OWNER, hgMax, time);
        menu.NotifyUpdateWarSituationAll();
    };
}
GvGBtlEventUpdateOwnerInfo::GvGBtlEventUpdateOwnerInfo(const GvG::sPlayerStatus& player, int64_t time)
    : GvGBtlEvent(ID::None, KEPT) {
    m_Apply = [=](Context& context, Menu& menu) {
        // The whole player status goes through one call here, whereas TakePlayer sets chosen
        // values one by one.
        context.UpdatePlayerStatus(OWNER, player, time);
        menu.NotifyUpdateWarSituationAll();
    };
}
GvGBtlEventUpdateDisp::GvGBtlEventUpdateDisp() : GvGBtlEvent(ID::None, KEPT) {
    // Changes no state; it redraws from what the context already holds.
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateWarSituationAll(), menu.NotifyUpdatePlayer(); };
}
GvGBtlEventUpdateGuildDisp::GvGBtlEventUpdateGuildDisp() : GvGBtlEvent(ID::None, SKIPPED) {
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateWarSituationAll(); };
}
GvGBtlEventUpdateOugiIcon::GvGBtlEventUpdateOugiIcon() : GvGBtlEvent(ID::None, SKIPPED) {
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateOugiIcon(); };
}
GvGBtlEventOpenOugiDialog::GvGBtlEventOpenOugiDialog() : GvGBtlEvent(ID::GvGBtlEventOpenOugiDialog, SKIPPED) {
    // The icon is brought up to date before the dialog opens.
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateOugiIcon(), menu.NotifyOpenOugiDialog(); };
}
GvGBtlEventMissionComplete::GvGBtlEventMissionComplete(int32_t bonus)
    : GvGBtlEvent(ID::GvGBtlEventMissionComplete, KEPT) {
    m_Apply = [=](Context&, Menu& menu) {
        // Only the two bonuses that include the units do something here. With コスト全回復 or 奥義ポイント回復
        // the event passes without effect.
        if (bonus == EnMissionCompleteBonusType::全ユニット回復 || bonus == EnMissionCompleteBonusType::全ての効果)
            menu.ResetRecovery();
    };
}

GvGBtlEventUpdateOugiCache::GvGBtlEventUpdateOugiCache() : GvGBtlEvent(ID::None, SKIPPED) {
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateOugiIcon(), menu.NotifyUpdateWarSituationAll(); };
}
GvGBtlEventStartRound::GvGBtlEventStartRound() : GvGBtlEvent(ID::None, SKIPPED) {
    m_Apply = [](Context&, Menu& menu) { menu.NotifyUpdateUnit(); };
}
bool GvGBtlEventStaffEffStart::OnUpdate(Context& context, Menu&) {
    const auto& own = context.PlayerBtlInfoOwner;
    // Without a first join, or with HG below 1, it ends at once and m_Trigger stays false.
    if (!own.m_FirstJoin || own.HG() < 1) return true;
    m_WaitTimer += Clock::FrameSeconds();
    // True only in the frame in which the event ends: with frames of 0.5 s the sums 0.5 and 1.0
    // keep waiting, and 1.5 sets it.
    m_Trigger = m_WaitTimer > 1;
    return m_Trigger;
}
