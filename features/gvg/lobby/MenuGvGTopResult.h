#pragma once
#include "features/gvg/MenuGvGTopResultStackTypes.h"
#include "features/gvg/lobby/GvGFront.h"
#include "features/gvg/lobby/GvGMarkTally.h"
#include "features/gvg/lobby/GvGResult.h"
#include "features/gvg/lobby/GvGWarStarObject.h"
#include "framework/screen/MenuStackBase.h"
#include "presentation/RewardCard.h"
#include "ui/BoostForms.h"
#include "ui/home/MenuHomeBase.h"

// The result of one of the guild's earlier battles.
class MenuGvGTopResultStack : public MenuStackBase, public MenuGvGTopResultStackTypes {
public:
    explicit MenuGvGTopResultStack(const TransitionArg* of);  // none: the tutorial's
    void ComInsert() override;
    void MenuInsert() override;

private:
    int32_t m_YMD, m_Round;
    std::optional<GvGResult> m_GvGResult;
};

class MenuGvGTopResultRes : public GvGFrontRes {
public:
    enum ePart { BG, BC1, BC2, CC1, CC2, CC3, TR, TL, STAR_P, STAR_E, RWD };
    static constexpr int32_t REWARD_ICON_MAX = 6, STAR_MAX = 12;
    MenuGvGTopResultRes();
    void SetGvG(const GvGResult* result) { m_Result = result; }
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    std::array<std::vector<Ptr<GvGWarStarObject>>, 2> m_Stars;  // by eGvGSide
    std::array<RewardCard, REWARD_ICON_MAX> RewardIconList;

private:
    const GvGResult* m_Result = nullptr;
};

// Who has won, what the player gets, and the ways to the day's rankings, records and log. The first time that a day of
// the war's event is shown, its win marks are counted.
class MenuGvGTopResultFormRoot : public GvGFrontForm {
public:
    MenuGvGTopResultFormRoot();
    void SetGvG(const GvGResult* result, bool first) { m_Result = result, m_First = first; }
    void ContInitStart() override;
    void SetActive(bool active) override;
    Ref<BoostDtlForm> m_Boost;

private:
    using ePart = MenuGvGTopResultRes::ePart;
    using Reward = GvGResult::Reward;
    ENUM(eStepMain, NONE, GVG_WAR_STAR_DISP, GVG_WAR_STAR_ANIME_WAIT, GVG_WAR_RESULT_WAIT, WAIT);
    GameUiObject& Ui(ePart part) const { return (*m_Res)[part]; }
    MenuGvGTopResultRes& Own() const { return static_cast<MenuGvGTopResultRes&>(*m_Res); }
    void ContShown() override;
    void ShowGuilds();
    void ShowRecords();
    void ShowRewards();
    void ShowReward(const Reward& reward);
    void ShowMarks();
    void ChangeGvGResultLayout();
    void ContTally();
    void ContTutorial();
    void Pressed(eUiBtnType type);

    const GvGResult* m_Result = nullptr;
    GvGMarkTally m_Tally;
    HeaderAndBarOff m_BarsOff;
    eStepMain m_Step = eStepMain::WAIT;
    int32_t m_CntStepMain = 0, m_TotalRewardNum = 0;
    float m_MoveCount = 0, m_WaitSeTimer = 0, m_WaitTimer = 0;
    bool m_First = false, m_TriggerSe = false, m_PrevTouch = false;
};

class MenuGvGTopResult : public MenuHomeBase {
public:
    void SetGvG(GvGResult result, bool first) { m_GvGResult = std::move(result), m_First = first; }
    void ResInsert() override;
    void FormInsert() override;

private:
    GvGResult m_GvGResult;
    Ptr<MenuGvGTopResultRes> m_Res;
    Ptr<BoostDtlRes> m_BoostRes;
    bool m_First = false;
};
