#pragma once
#include "assets/UiDLTexture.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/lobby/GuildLeaders.h"
#include "features/gvg/lobby/GvGResult.h"
#include "framework/screen/MenuStackBase.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/BoostForms.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class RankingTitleLayout;

// The lobby of the guild's battles: what it shows depends on how far the day is. A day that is over opens with its
// result.
class MenuGvGTopStack : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;

private:
    void InfoArrived(const NetDisputeGetDisputeInfo::DecodeData& info);
    void Ready();
    GvGHistory m_GvGHistory;
    std::optional<GvGResult> m_GvGResult;
    bool m_isSucces = false;
};

class MenuGvGTopRes : public PartsRes {
public:
    enum ePart { BG, BC, CC, TR, TL, STAR_P, STAR_E, EFFECT, TOTALING = EFFECT };  // the last one not while all wait
    MenuGvGTopRes();
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    GuildLeaders m_Leaders;
    std::array<Ptr<RankingTitleLayout>, 2> m_TitlePanel;  // of the player's guild and its enemy

private:
    Ptr<UiDLTexture> m_TextureBG;
};

// Both guilds face to face, and the ways from there.
class MenuGvGTopFormRoot : public HomeForm<MenuGvGTopRes> {
public:
    void SetGvGHistory(GvGHistory history) { m_GvGHistory = std::move(history); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void StartAnime(bool in);

    // Another guild's page over this one.
    void MenuPrev();
    void SetRenderFlg(bool shown);

protected:
    using State = GvGBtlStateContext;
    using ePart = MenuGvGTopRes::ePart;
    using Tab = SceneHomeTypes::SceneTab;
    static State& Day() { return *State::Instance(); }
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    virtual void SetUp() = 0;
    virtual void ContDay() = 0;  // once a frame while nothing else is open
    virtual void Pressed(eUiBtnType type) = 0;
    void ShowSides(const struct GvGSideLook& look);
    void ShowRecords();
    void ShowRankEffects();
    void Go(Tab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    void GoRanking();
    void OpenHistory();
    void OpenGuide();
    void OpenEnemyGuild();
    void ShowTutorialWindow();
    void EnterAgain();  // what the day is now like
    void TakeHeader();

private:
    GvGHistory m_GvGHistory;
    float m_Age = 0;  // seconds
    bool m_Shown = false, m_OutAnim = true, m_Left = false, m_EnemyGuild = false;
};

// Before a battle, and while the server counts what it has brought.
class MenuGvGTopWaitFormRoot : public MenuGvGTopFormRoot {
protected:
    void SetUp() override;
    void ContDay() override;
    void Pressed(eUiBtnType type) override;

private:
    void SetUpWaiting();
    void SetUpTotaling();
    void SendProxyEntry();
    float m_WaitSeTimer = 0;
    bool m_TriggerSe = false;
};

// While both guilds fight.
class MenuGvGTopBattleFormRoot : public MenuGvGTopFormRoot {
public:
    Ref<BoostDtlForm> m_Boost;

protected:
    void SetUp() override;
    void ContDay() override;
    void Pressed(eUiBtnType type) override;

private:
    void EnterBattle();
    void GoBattle();
    bool m_SpineAnimeFlg = false;
};

class MenuGvGTop : public MenuHomeBase {
public:
    void SetGvGHistory(GvGHistory history) { m_GvGHistory = std::move(history); }
    void ResInsert() override;
    void FormInsert() override;

private:
    GvGHistory m_GvGHistory;
    Ptr<MenuGvGTopRes> m_Res;
    Ptr<BoostDtlRes> m_BoostRes;
    Ptr<MenuGvGTopFormRoot> m_FormRoot;
};
