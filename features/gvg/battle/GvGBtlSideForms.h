#pragma once
// What slides in from a side to tell what somebody has done.
#include "features/gvg/battle/GvGBtlForm.h"

// A member's strike: who, how many defenders fell, how many points it brought. If it was aimed at the player, his
// defenders react.
class MenuGvGBtlFormAttackEffect : public GvGBtlForm {
public:
    void StartAttack(int32_t attackerGuild, int64_t attackerID, int64_t defenderID, int32_t ptGetAttacker,
                     int32_t defeatNumAttacker, bool isDefenseSuccess);
    bool UpdateAttack();
    void Skip();

private:
    // One reaction of a defender: the wait before it, and whether he falls.
    struct DefenseAction {
        ENUM(EnAnimType, StartDefence, Damage, Lose);
        int32_t m_AnimType;
        float m_WaitTimer = 0;
        bool m_IsHit = false;
        bool Exec();  // true when it is over
    };
    void StartLoseExplosionAction();
    bool ExecuteDefenseAction();
    GvGSidePanel m_Panel;
    std::vector<DefenseAction> m_DefenseActionList;
};

// A member joins the battle.
class MenuGvGBtlFormEntryEffect : public GvGBtlForm {
public:
    void StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t post);
    bool UpdateEffect() { return m_Panel.Update(); }
    void Skip() { m_Panel.Skip(); }

private:
    GvGSidePanel m_Panel;
};

// A guild has earned an order.
class MenuGvGBtlFormFrontGoreiCount : public GvGBtlForm {
public:
    void Start(int32_t guild, int64_t userID, int32_t count);
    bool Update() { return m_Panel.Update(); }
    void Skip() { m_Panel.Skip(); }

private:
    GvGSidePanel m_Panel;
};

// A special move, an order or a mission that is done: the player's own over the whole screen, others' from the side.
class MenuGvGBtlFormOugiEffect : public GvGBtlForm {
public:
    void StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t ougiID, int32_t ougiLevel, bool isOwner,
                     int32_t variation);
    bool UpdateEffect();
    void Skip();

private:
    void Init() override;
    void StartMission(int32_t guild, const std::string& effect);
    enum { SIDE, OWN_LOAD, OWN_PLAY, OWN_STAY, BANNER, DONE } m_State = DONE;
    ePart m_Banner = GameUiMissionComplete;
    float m_WaitTimer = 0;
    GvGSidePanel m_Panel;
};
