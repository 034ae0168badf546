#pragma once
#include "features/guild/GuildScreen.h"

// A window with one choice: a rank, a term, a time, a band. It tells what the player has decided on, and nothing when
// he thinks better of it.
class GuildChoice : public GuildWindow {
public:
    struct Option {
        std::string label;
        int32_t value;
    };
    struct Choice {
        std::string title;
        std::vector<Option> options;
        int32_t value;
        bool closesBeside = true;  // when it is touched there
    };
    using Decided = std::function<void(int32_t value)>;
    GuildChoice() : GuildWindow("root_m_guild_select_01") {}
    void SetUp(Choice choice, Decided decided) { m_Choice = std::move(choice), m_Decided = std::move(decided); }
    // Over the screen that asks.
    static void Open(GuildScreen* asker, Choice choice, Decided decided);

    void Choose(int32_t value);
    void Decide();

    static Choice Rank(int32_t value);
    static Choice Application(int32_t value);
    static Choice Atmosphere(int32_t value);
    static Choice Experience(int32_t value);
    static Choice BattleTime(const GuildData& guild, bool night, int32_t value);  // of its time tables

protected:
    explicit GuildChoice(const char* name) : GuildWindow(name) {}
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;

private:
    void ShowChoice();
    Choice m_Choice;
    Decided m_Decided;
};

// How one joins the guild, whom it wants, how it plays, and whether it wants anybody: all four at once.
class MenuGuildSearchApplicationRequirements : public GuildWindow {
public:
    struct ApplicationRecInfo {
        int32_t m_App = 1, m_Atm = 1, m_Exp = 1, m_Rec = 1;
    };
    MenuGuildSearchApplicationRequirements() : GuildWindow("root_m_guild_prof_select") {}
    ApplicationRecInfo m_Info;
    std::function<void(const ApplicationRecInfo& info)> ApplicationInfoSet;

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;

private:
    void ShowChoice();
};
