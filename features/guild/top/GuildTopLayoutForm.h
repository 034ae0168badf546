#pragma once
#include "assets/UiDLTexture.h"
#include "features/guild/GuildScreen.h"
#include "features/guild/top/GuildTopClock.h"
#include "features/guild/top/GuildTopLayoutRes.h"
#include "features/home/HomeBanner.h"
#include "ui/TurningPanels.h"
#include "ui/home/HomeFormBase.h"

class BoostDtlForm;
class ComKeyboard;
class MenuGuild;
struct ComKeyboardEventArgs;

// The guild's first screen: its figures, the next battle, banners, the members of the day, and the boss with his
// comment. What the player wants goes to the menu.
class GuildTopLayoutForm : public HomeForm<GuildTopLayoutRes> {
public:
    ENUM(LayoutAnimeKind, IN, WAIT, OUT);
    using Corner = GuildTopLayoutRes::eCorner;
    static constexpr int32_t BOSS_MESSAGE_MAX_LENGHT = 40;

    void SetMenu(MenuGuild* menu) { m_Menu = menu; }
    void ContInitStart() override;
    void ContWaitMain() override;
    void SetActive(bool active) override;
    void SetRender(bool shown);
    bool IsSetUp() const { return m_StepMain == eStepMain::CONT_WAIT; }
    void StartAnime(LayoutAnimeKind kind);
    void InfoUpdate();    // from the guild's data
    void SupportGiven();  // the player has cheered
    void ShowTutorialWindow();
    GameUiObject& Ui(Corner corner) const { return m_Res->Corner(corner); }
    std::array<Ref<BoostDtlForm>, 2> m_BoostDtlForm;  // beside the battle, and beside that of a league

private:
    struct Banner {
        BannerList data;
        HomeBanner picture;
    };
    GuildData& Guild() const;
    void Pressed(Corner corner, eUiBtnType type);
    void PressedTournament(eUiBtnType type);
    void Go(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    void GoRanking(int32_t type);
    void TextSetting();
    void TextureSetting();
    void ShowItems();
    void ShowPlayers();
    void ButtonSetting();
    void ShowGauge();
    void LoadBackground();
    void SetUpBanners();
    void TapBanner();
    void SetUpMvps();
    void ShowMvp(int32_t panel, int32_t index);
    void StartSpine();
    void EnterComment();
    void CommentEntered(ComKeyboard* panel, const ComKeyboardEventArgs& entry);
    void ShowStars();

    Ref<MenuGuild> m_Menu;
    GuildTopClock m_Clock;
    TurningPanels m_Banners, m_Mvps;
    std::vector<Banner> m_BannerList;  // whose pictures have come
    Ptr<UiDLTexture> m_BgTexture;
    float m_Lock = 0;  // seconds in which no button answers
    bool m_Out = false, m_SpinePlaced = false, m_CanCheer = false, m_Shown = true;
};
