#pragma once
#include <optional>

#include "features/guild/GuildScreen.h"

class BoostDtlRes;
class GuildTopLayoutForm;
class GuildTopLayoutRes;
class MenuGuildOrganizationChart;
class UiNoticeLayout;

// A guild: its first screen, when it is the player's own, or else only what its organisation chart needs to know. It
// has the guild's data and knows the way to every other screen of the guild.
class MenuGuild : public GuildScreen {
public:
    MenuGuild();
    ~MenuGuild() override;
    void ResInsert() override;
    void FormInsert() override;
    bool MayLeave() override;
    void ContMain() override;
    void ContRelease() override;

    void SetGuild(GuildData guild, eGuildKind kind) { m_GuildData = std::move(guild), m_GuildKind = kind; }
    // In MenuInsert of its stack: another guild has nothing but its chart to show.
    static Ptr<MenuGuildOrganizationChart> CreateWithChart(MenuStackBase& stack, GuildData guild, eGuildKind kind);
    GuildData* GetGuildData() override { return &m_GuildData; }
    eGuildKind GetGuildKind() override { return m_GuildKind; }
    void MenuTransition(MenuKind menuKind) override;
    void FormUpdate() override;
    void SetTopLayoutRender(bool shown) override;
    void MenuPrev() override;
    void OpenChart(MenuKind after) override;

    // Another guild over the screen that asks, which hears when the player asks there to join it.
    using Applied = std::function<void(const NetGuildApplyGuild::DecodeData& reply)>;
    static void OpenOther(GuildScreen* asker, int64_t guildId, Applied applied = {});

    // What the buttons of the first screen ask for.
    void PushMenuBtn();
    void PushJoinApplyBtn();  // to the shown guild; or he waits no longer
    void PushSupportBtn();
    void SendBossComment(const std::string& comment);
    // A newcomer looks for his guild. Whether he has one is known when he comes back.
    void OpenTutorialList();

    // Another guild lies over the screen of whoever opened it.
    std::function<void(bool shown)> GuildTopMenuRender;

private:
    bool IsTop() const { return m_GuildKind == eGuildKind::OURS_GUILD; }
    void SetBGM();
    void ShowPending();
    void TutorialUpdate();
    static void LockHome();
    static void LeadHome();
    void Go(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    bool RefusedByBattle();
    void TellBattle();
    void GoBattles();

    void AskProxyEntry();
    void SendProxyEntry();
    void AskWalkout();
    void SendWalkout();
    void AskBossShift();
    void AnswerBossShift(eUiBtnType answer);
    void AskAggregation();
    void SendAggregation(bool fromBattles);

    GuildData m_GuildData;
    eGuildKind m_GuildKind = eGuildKind::OURS_GUILD;
    Ptr<GuildTopLayoutRes> m_TopLayoutRes;
    Ptr<GuildTopLayoutForm> m_TopLayoutForm;
    std::array<Ptr<BoostDtlRes>, 2> m_BoostRes;
    Ptr<UiNoticeLayout> m_NewBadge, m_AchieveBadge;
    std::optional<MenuKind> m_AfterChart;
    bool m_Shown = false, m_HasCome = false, m_tutorialBtnFlg = false;
};

// Reads a guild and shows it: the player's own (id 0) on the guild's tab, another one's chart over any screen.
class MenuGuildStack : public MenuStackBase, public MenuGuildTypes {
public:
    using MenuSetFunc = std::function<void(Ptr<MenuGuild>)>;
    explicit MenuGuildStack(eGuildKind guildKind, int64_t guildId = 0, MenuSetFunc menuSet = {},
                            std::function<void()> error = {})
        : m_GuildKind(guildKind), m_GuildId(guildId), MenuSet(std::move(menuSet)), ComErrorPrevFunc(std::move(error)) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    void Lost();
    eGuildKind m_GuildKind;
    int64_t m_GuildId;
    std::optional<GuildData> m_GuildData;
    MenuSetFunc MenuSet;
    std::function<void()> ComErrorPrevFunc;
};
