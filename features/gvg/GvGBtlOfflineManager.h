#pragma once
#include "features/gvg/core/GuildWar.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Quest.h"

// A guild battle without a server: the quests against the computer and the tutorials.
class GvGBtlOfflineManager : public Object {
public:
    static GvGBtlOfflineManager* Instance() { return m_Instance; }
    static void CreateInstance() {
        if (!m_Instance) m_Instance = New<GvGBtlOfflineManager>();
    }
    // Both begin a new war and fill the battle's state from it. False: the reply lacks a side or somebody's units.
    bool SetupGuild(const NetQuestStartPveBattle::DecodeData& data);
    void SetupDefaultGuild(int32_t enemies = 20);
    GvG::GuildWar* War() { return m_War ? &*m_War : nullptr; }  // none before a set-up

private:
    void Begin(const GvG::WarPlan& plan, TimeSpan length);
    std::optional<GvG::GuildWar> m_War;
    static inline OfPlayer<Ptr<GvGBtlOfflineManager>> m_Instance;
};
