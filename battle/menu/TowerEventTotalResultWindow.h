#pragma once
#include "battle/menu/BtlScreen.h"
#include "framework/screen/MenuStackBase.h"

class TowerEventResultRes;

// Sums up a fight in the tower, and how far up the player has come. He goes back to the event or tries again.
class TowerEventTotalResultWindowStack : public MenuStackBase {
public:
    // finished: it has left the screen.
    TowerEventTotalResultWindowStack(Ptr<TowerEventResultRes> res, std::function<void()> finished)
        : m_ResultRes(std::move(res)), m_Finished(std::move(finished)) {}
    void MenuInsert() override;

private:
    const Ptr<TowerEventResultRes> m_ResultRes;
    const std::function<void()> m_Finished;
};

class TowerEventTotalResultWindowRes : public BtlScreenRes {
public:
    static constexpr float SCORE_ANIMATION_FRAMES = 40, RANK_HEIGHT = 109;
    static std::string GetRankString(int32_t rank);  // "g" to "s"; empty for no rank
    struct Step {
        int32_t rank;
        int64_t point;
    };
    // How high a score stands on the ladder, from the foot of `from`.
    static float HeightOf(const std::vector<Step>& ladder, int64_t score, int32_t from);

    void Destroy() override;
    GameUiObject& Result() const { return *m_Layout; }  // that of the fight's difficulty
    bool IsMoving() const;
    void StartTowerAnimation();
    bool IsTowerAnimationRunning() const;
    bool UpdateScoreAnimation();  // true while the marker rises
    void ShowMarks();

    Ptr<GameUiObject> m_Layout, m_TowerLayout, m_RankLayout, m_ScoreLayout;  // the last three of the hard fight

protected:
    void ContInitLayout() override;
    void ContInitLayoutAfter() override;

private:
    void SetScoreHeight(float height);
    std::string m_RankString, m_ScoreName;
    int32_t m_Rank = 0;
    float m_AnimationTime = 0, m_FootPosY = 0, m_StartPosY = 0, m_EndPosY = 0;
};

class TowerEventTotalResultWindowForm : public BtlScreenForm {
public:
    ENUM(eStep, INIT_START, START_ANIMATION, ENTER, WAIT, ENTER_ANIMATION, TOWER_ANIMATION, WAIT_TOWER_ANIMATION,
         CHECK_STAMINA, USE_STAMINA, WAIT_BUTTON, EXIT_ANIMATION, EXIT, FINISH);
    static constexpr float WAIT_SECONDS = 2;
    TowerEventTotalResultWindowForm(Ptr<TowerEventTotalResultWindowRes> res, Ptr<TowerEventResultRes> resultRes,
                                    std::function<void()> finished);
    void SetActive(bool active) override;

private:
    void ContInitStart() override;
    void ContForm() override;
    void OnButton(eUiBtnType type);
    void ShowSkip();
    void Repeat();  // the same fight once more, without asking
    void CheckStamina();
    void Finish();

    const Ptr<TowerEventTotalResultWindowRes> m_Res;
    const Ptr<TowerEventResultRes> m_ResultRes;
    const std::function<void()> m_Finished;
    bool m_ScoreAnimationSe = false, m_TmpRepeat = false;
};

class TowerEventTotalResultWindowMenu : public MenuBase {
public:
    void ResInsert() override { m_Res = ResCreate<TowerEventTotalResultWindowRes>(); }
    void FormInsert() override { FormCreate<TowerEventTotalResultWindowForm>(m_Res, m_ResultRes, m_Finished); }
    Ptr<TowerEventResultRes> m_ResultRes;
    std::function<void()> m_Finished;

private:
    Ptr<TowerEventTotalResultWindowRes> m_Res;
};
