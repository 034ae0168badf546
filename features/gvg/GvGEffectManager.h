#pragma once
// Short effects of a guild battle that belong to no form: each asks for one effect and ends with it.
#include "engine/base/Math.h"
#include "framework/screen/FormBase.h"
#include "framework/util/OfPlayer.h"

class EffectObject;
class GameUiObject;

class GvGEffectObjBase : public Object {
public:
    virtual void SetEnd();  // at once
    virtual void Update();
    bool End() const { return m_End; }
    int32_t EffectID() const { return m_EffectID; }

protected:
    ENUM(EnStep, Idle, Start, Execute, End);
    void Begin(int32_t id) { m_EffectID = id, m_Step = EnStep::Start; }
    virtual bool IsReady() { return true; }
    virtual Ptr<EffectObject> Request() = 0;

    int32_t m_EffectID = -1, m_Step = EnStep::Idle;
    Ptr<EffectObject> m_EffectObj;
    bool m_End = false;
};

class GvGEffectOnCanvObj : public GvGEffectObjBase {
public:
    void Set(int32_t id, Vec2 pos, float scale) { m_Pos = pos, m_Scale = scale, Begin(id); }

private:
    Ptr<EffectObject> Request() override;
    Vec2 m_Pos;
    float m_Scale = 1;
};

class GvGEffectObj : public GvGEffectObjBase {
public:
    void Set(int32_t id, Vec3 pos, Vec3 cameraBasePos, float scale) {
        m_Pos = pos + cameraBasePos, m_Scale = scale, Begin(id);
    }

private:
    Ptr<EffectObject> Request() override;
    Vec3 m_Pos;
    float m_Scale = 1;
};

// On the bar of a guild's gauge. It waits until the bar has its new length.
class GvGEffectGaugeExplosionObj : public GvGEffectObjBase {
public:
    void Set(int32_t id, float scale, GameUiObject* header, int32_t type);  // the guild: 0 own, 1 enemy

private:
    bool IsReady() override { return --m_SetupDelay < 0; }
    Ptr<EffectObject> Request() override;
    Ref<GameUiObject> m_GameUiHeader_TC;
    float m_Scale = 1;
    int32_t m_Type = 0, m_SetupDelay = 3;
};

// Over the card of a unit of the player's that recovers.
class GvGRecoveryEffectObj : public GvGEffectObjBase {
public:
    void Set(int32_t no, int32_t type, int32_t before);  // its place in its corps, the corps, its hit points so far

private:
    Ptr<EffectObject> Request() override;
    int32_t m_No = 0, m_CorpType = 0, m_HPBefore = 0;
};

// What surrounds the enemy's boss, over and over until it is ended.
class GvGBossEffectObj : public GvGEffectObjBase {
public:
    void Start(float delay) { m_Timer = delay, m_Step = EnStep::Execute; }
    void Update() override;

private:
    Ptr<EffectObject> Request() override;
    float m_Timer = 0;
};

class GvGEffectManager : public Object {
public:
    static GvGEffectManager* Instance() { return m_Instance; }
    static void CreateInstance(bool isBtl);  // for a strike's fight, or for the battle screen
    static void DestroyInstance();
    void Initialize() { m_EffectObjList.clear(); }
    void Add(Ptr<GvGEffectObjBase> obj) { m_EffectObjList.push_back(std::move(obj)); }
    void Update();
    void EndObject(int32_t effectID);

    bool isUseBtl = false;

private:
    std::vector<Ptr<GvGEffectObjBase>> m_EffectObjList;
    static inline OfPlayer<Ptr<GvGEffectManager>> m_Instance;
};

// Lets the effects go on, and starts those that the battle screen and a strike's header have in common.
class MenuGvGBtlFormRooEffect : public FormBase {
public:
    void Initialize(GameUiObject* header);
    void StartGaugeDamage(int32_t guild);
    void StartGaugeDamageOwner() { StartGaugeDamage(0); }
    void StartGaugeDamageEnemy() { StartGaugeDamage(1); }
    void StartBPRecoveryEffect();
    void StartHGRecoveryEffect();
    void StartHeatAttackEffect();
    void EndHeatAttackEffect();
    void StartOugiEffect(int32_t ougiId);  // marks on the cards of the units that it serves

private:
    void JobExec();
    Ref<GameUiObject> m_GameUiHeader_TC;
};
