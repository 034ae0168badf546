#pragma once
#include <optional>

#include "features/guild/GuildScreen.h"

class ComKeyboard;
class GuildListLayoutRes;
struct ComKeyboardEventArgs;

// What a guild tells of itself. Its boss changes it here, and every change is sent at once.
class MenuGuildProfile : public GuildWindow {
public:
    static constexpr int32_t GUILDLINE_NUMBER = 4;  // how one joins, whom and how it plays, whether it wants anybody
    // What can be changed; the server gets all of it each time.
    using Info = NetGuildSetProfile::Keys;

    MenuGuildProfile() : GuildWindow("root_m_guild_prof") {}
    void ResInsert() override;
    void SetEditBtnActive(bool active) { m_EditBtnActive = active; }  // false: only to look at
    // Another guild than the player's, of which no more is known than this.
    void ShowOther(const GuildStandardInfo& guild);
    GuildData* GetGuildData() override { return m_Other ? &*m_Other : GuildWindow::GetGuildData(); }
    const Info& GetInfo() const { return m_Info; }

    // As the boss has typed them.
    void SetName(const std::string& name);
    void SetComment(const std::string& comment);

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    static Info InfoOf(const GuildData& guild);
    void ProfileInfoUpdate();
    void ShowChoice(int32_t panel, int32_t value);
    void EnterName();
    void EnterComment();
    void ChooseEmblem();
    void ChooseConditions();
    void ChooseTimes();
    void Change(const Info& info);
    void Saved();

    Info m_Info{};
    std::optional<GuildData> m_Other;
    Ptr<GuildListLayoutRes> m_Choices;
    bool m_EditBtnActive = true, m_OpensChart = false;
};
