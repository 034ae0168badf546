#pragma once
#include "assets/ComImageLoad.h"
#include "features/events/board/MenuEventCirclingTypes.h"
#include "presentation/RewardCard.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/PartsRes.h"

class GameUiSpine;
struct CircleGoalRewardList;

// A window that belongs to the board's screen: it is there from the beginning, opens over it and is taken away again.
class EventCirclingWindow : public HomeForm<PartsRes> {
public:
    std::function<void()> CloseFunc;
    void SetActive(bool active) override;
    void ContWaitMain() override;
    void Close();
    void SetDispActive(bool on);
    bool IsOpen() const { return m_Open; }

protected:
    GameUiObject& Window() const { return (*m_Res)[0]; }
    void Open();
    bool m_Open = false, m_Closing = false;
};

#define WINDOW_RES(Name)           \
    class Name : public PartsRes { \
    public:                        \
        Name();                    \
    }
WINDOW_RES(EventCirclingStartDialogRes);
WINDOW_RES(EventCirclingRewardWindowRes);
WINDOW_RES(EventCirclingGoalDialogRes);
WINDOW_RES(EventCirclingItemDiscoveryEffRes);
WINDOW_RES(EventCirclingRouletteRes);
WINDOW_RES(EventCirclingAreaClearWindowRes);
#undef WINDOW_RES

// A lap begins. It goes by itself.
class EventCirclingStartDialogForm : public EventCirclingWindow {
public:
    void SetStartData(int32_t circlCount);
    void ContWaitMain() override;
};

// What a square has brought.
class EventCirclingRewardWindowForm : public EventCirclingWindow {
public:
    struct Found {
        std::string title, text, picture;
        int32_t kind = 0, id = 0, count = 0;
        bool bonusTime = false;  // the window is dressed for it
        bool boost = false;      // there was more of it than usual
    };
    void ContInitStart() override;
    void ContRelease() override;
    void WindowOpen(const Found& found);
    std::function<void()> EventRewardWindowOpenFunc, PushFunc;

private:
    RewardCard m_Card;
};

// A lap is done.
class EventCirclingGoalDialogForm : public EventCirclingWindow {
public:
    void ContInitStart() override;
    void ContRelease() override;
    void SetGoalData(const std::vector<CircleGoalRewardList>& rewards, int32_t remainingCount, int32_t circlCount);

private:
    RewardCard m_Card;
};

// Something was found on the way.
class EventCirclingItemDiscoveryEffForm : public EventCirclingWindow {
public:
    void StartAnim(std::function<void()> closeFunc, int32_t rewardKind, int32_t itemId);
    void ContWaitMain() override;
};

// A wheel that stops at what the server has drawn.
class EventCirclingRouletteForm : public EventCirclingWindow {
public:
    static constexpr int32_t ROULETTE_PANEL_NUM = 8;
    static constexpr float ROULETTE_ROTATE_ANGLE = 45;
    ENUM(eLotteryResult, TALOSK_STONE, MONEY, CONFIRM_DICE, BONUS_POINT, DOUBLE_DICE, FRIEND_POINT, SUGOROKU_POINT,
         BATTLE);
    ENUM(eRouletteKind, Normal, Bonus);
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void RouletteStart(eLotteryResult result, eRouletteKind kind);
    static eLotteryResult ResultOf(int32_t rewardKind, int32_t itemId);  // by the panel that shows such a reward

private:
    ENUM(MODE, IDLE, IN_ANIM, ROULETTE_ANIM, CONFIRM_ANIM);
    void StopSound();
    MODE m_Mode = MODE::IDLE;
    int32_t m_RouletteSe = -1;
};

// Somebody on the way talks to the player.
class EventCirclingAreaClearWindowForm : public EventCirclingWindow {
public:
    static constexpr int32_t TOUCH_COUNT = 30, FIGURE_WAIT = 90;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void Open(int32_t eventId, int32_t circlingCount, int32_t squareId, std::function<void()> closeFunc);
    void Next();

private:
    void ShowPage(const std::string& text, bool first);
    void LoadFigure(int32_t figure);
    void PlaceFigure();
    void Pose();
    Ptr<GameUiSpine> m_SpineObj;
    std::string m_SpineSkin, m_VoiceCue;
    int32_t m_EventId = 0, m_CirclingCount = 0, m_SquareId = 0, m_MessagePageNo = 1, m_Figure = 0, m_TouchCount = 0;
    int32_t m_FigureWait = 0;  // frames left in which the window waits for it
    bool m_Placed = false;
};
