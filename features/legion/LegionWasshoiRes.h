#pragma once
#include "features/legion/LegionLeaderVoice.h"
#include "features/legion/LegionScreen.h"

// What the festival is played with: its layouts, the panels that fall, the leader, and the characters of the best.

// A member far behind the best: his panel falls across the screen.
class LegionWasshoiRankingPanel {
public:
    explicit LegionWasshoiRankingPanel(Ptr<GameUiObject> ui) : uiObj(std::move(ui)) {}
    void InitUI(int32_t index, const FeverRankingList* entry, bool isMine);
    void Update(float frameSeconds);
    bool IsAnimeEnd() const { return m_IsAnimeEnd; }

    static constexpr float SIDE_SPACE = 200, MOVE_SPEED = 340, OFFSET_START_POS_Y = 130, MOVE_SPEED_RAND_RATIO = 1.3f;
    static float StartDelay(int32_t index);  // seconds

private:
    void UpdatePos();
    Ptr<GameUiObject> uiObj;
    Vec2 uiPos;  // from the upper left
    float moveSpeed = 0, dispWait = 0;
    bool m_IsAnimeEnd = false;
};

// Shows characters one after the other: each strikes, and slides away.
class LegionWasshoiSpineCutin {
public:
    void SetLoadData(int32_t charaId);
    void UpdateLoad();
    void ResetIndex() { spindIdx = 0; }
    void IncIndex();
    void ShowLast();
    bool AppearCutin(float frameSeconds);  // false once he has gone
    int32_t Step() const { return m_Step; }
    void Destroy();

private:
    struct Model {
        int32_t spineId;
        Ptr<GameUiSpine> spine;
    };
    void SetMovePos01();
    std::vector<Model> modObjList;
    size_t spindIdx = 0;
    int32_t m_Step = 0;
    float m_WaitTimer = 0, m_Alpha = 1, m_X = 0;
};

class LegionWasshoiRes : public LegionRes {
public:
    ENUM(eUiObj, BG_LAYOUT, BOARD_BR, CASE_BC, LIST_B_BR, SK_TR, WORD_BC, SUB_CASE, SUB_TOUCH);
    static constexpr int32_t RANKING_PANEL_NUM = 25;
    LegionWasshoiRes();
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    void SetupCutinPanel(const FeverRankingList& entry, bool isMine);

    std::vector<LegionWasshoiRankingPanel> rankingPanelList;
    LegionWasshoiSpineCutin spineCutin;
    LegionLeaderVoice leaderVoice;
};
