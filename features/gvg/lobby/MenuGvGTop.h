#pragma once
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/lobby/GvGFront.h"
#include "features/gvg/lobby/GvGResult.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/BoostForms.h"
#include "ui/home/MenuHomeBase.h"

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

class MenuGvGTopRes : public GvGFrontRes {
public:
    enum ePart { BG, BC, CC, TR, TL, STAR_P, STAR_E, EFFECT, TOTALING = EFFECT };  // the last one not while all wait
    MenuGvGTopRes();
    void ContLoad() override;
    void ContInit() override;
};

// Both guilds face to face, and the ways from there.
class MenuGvGTopFormRoot : public GvGFrontForm {
public:
    void SetGvGHistory(GvGHistory history) { m_GvGHistory = std::move(history); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void MenuPrev() override;
    void SetRenderFlg(bool shown) override;

protected:
    using State = GvGBtlStateContext;
    using ePart = MenuGvGTopRes::ePart;
    // `ways`: the button of the rankings; the guild's history and the guide follow.
    explicit MenuGvGTopFormRoot(int32_t ways)
        : GvGFrontForm(Tab::SCENE_GUILD, {ePart::BG, ePart::BC, ePart::CC, ePart::TR, ePart::TL}), m_Ways(ways) {}
    static State& Day() { return *State::Instance(); }
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    virtual void SetUp() = 0;
    virtual void ContDay() = 0;  // once a frame while nothing else is open
    virtual void Pressed(eUiBtnType type);
    void ShowSides(const struct GvGSideLook& look);
    void ShowRecords();
    void ShowRankEffects();
    void Go(Tab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});
    void EnterAgain();  // what the day is now like

private:
    void ContShown() override;
    void GoRanking();
    void OpenEnemyGuild();
    void ShowTutorialWindow();
    const int32_t m_Ways;
    GvGHistory m_GvGHistory;
    float m_Age = 0;  // seconds
    bool m_Left = false, m_EnemyGuild = false;
};

// Before a battle, and while the server counts what it has brought.
class MenuGvGTopWaitFormRoot : public MenuGvGTopFormRoot {
public:
    MenuGvGTopWaitFormRoot();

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
    MenuGvGTopBattleFormRoot();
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
