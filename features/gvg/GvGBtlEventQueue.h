#pragma once
// What happens in a guild battle changes the state at once and is shown one after the other.
#include <deque>

#include "engine/base/Base.h"

class GvGBtlStateContext;
class MenuGvGBtl;

ENUM(EnEventPriority, システム, 自分の行動, 自軍の組長若頭ダウン, 敵の攻撃, 味方の奥義, 味方のカチコミ, 味方の攻撃,
     その他);
ENUM(EnEventID, None, GvGBtlEventAttackToOwner, GvGBtlEventAttack, GvGBtlEventBattleMobUpdate, GvGBtlEventBattleResult,
     GvGBtlEventBossAppear, GvGBtlEventBossDisAppear, GvGBtlEventCancelRecoveryOther, GvGBtlEventCancelRecoveryOwner,
     GvGBtlEventChanceEnd, GvGBtlEventChanceResult, GvGBtlEventChanceTimeStart, GvGBtlEventChanceTimeStartWithNoBattle,
     GvGBtlEventCrisisBeginOwner, GvGBtlEventDefenseUnitDown, GvGBtlEventEndRecoveryOther, GvGBtlEventEndRecoveryOwner,
     GvGBtlEventEndRecoveryOwnerWithBP, GvGBtlEventEntry, GvGBtlEventFrontEndResult, GvGBtlEventGoreiCount,
     GvGBtlEventKachikomi, GvGBtlEventKachikomiOugi, GvGBtlEventMissionComplete, GvGBtlEventMobUpdate,
     GvGBtlEventOpenOugiDialog, GvGBtlEventOugi, GvGBtlEventProceedBG, GvGBtlEventUpdateOpening);

class GvGBtlEventBase : public Object {
public:
    virtual bool IsSkippable() const { return true; }
    virtual void OnStart(GvGBtlStateContext&, MenuGvGBtl&) {}
    virtual bool OnUpdate(GvGBtlStateContext&, MenuGvGBtl&) { return true; }  // every frame until true
    virtual void Apply(GvGBtlStateContext&, MenuGvGBtl&) {}                   // when it is pushed
    static bool IsEnableStart();                                              // not while a model loads

    EnEventID EventID = EnEventID::None;
    EnEventPriority EventPriority = EnEventPriority::システム;
    bool RequestSkip = false;  // the player's own action has been shown meanwhile; it still plays
};

class GvGBtlEventQueue : public Object {
public:
    using Event = Ptr<GvGBtlEventBase>;
    static GvGBtlEventQueue* Instance();

    void Initialize(GvGBtlStateContext* context, MenuGvGBtl* menu);
    void Uninitialize() { Initialize(nullptr, nullptr); }
    void PushEvent(Event e);
    void PushFrontEvent(Event e);  // after the one that plays
    void PushFrontEventNoApply(Event e) { m_Queue.push_front(std::move(e)); }
    void Update();
    void ClearEvent();  // all but those that may not be skipped
    void AllClear();
    void RemoveEvent(EnEventID id);
    bool IsExist(EnEventID id) const { return !GetEvent(id).empty(); }
    std::vector<Event> GetEvent(EnEventID id) const;  // the one that plays first
    bool IsProcessQueue() const { return m_CurrentEvent || !m_Queue.empty(); }
    void SkipEvent();  // what plays, when it may be skipped
    bool IsSkippableCurrent() const { return !m_CurrentEvent || m_CurrentEvent->IsSkippable(); }

private:
    void QueReset();  // after an event has ended
    bool IsInitialized() const { return m_Context && m_Menu; }
    std::deque<Event> m_Queue;
    Event m_CurrentEvent;
    GvGBtlStateContext* m_Context = nullptr;  // set and taken back by the battle screen
    MenuGvGBtl* m_Menu = nullptr;
};
