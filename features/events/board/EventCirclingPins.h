#pragma once
#include "assets/ComImageLoad.h"
#include "features/events/board/MenuEventCirclingTypes.h"
#include "features/events/board/TapWatch.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CanvasRect;
class EffectObject;
class LayoutUGUIScrollSupport;

// What stands on the board: a pin for each square, the marks of those that may be chosen, and the player's piece.
class EventCirclingMapPinLayoutRes : public HomeResBase {
public:
    static constexpr int32_t SELECT_PIN_NUM = 4;
    void Setup(size_t squarePinNum, int32_t playerTexId) { m_SquarePinNum = squarePinNum, m_PlayerTexId = playerTexId; }
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override { return HomeResBase::IsResReady() && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE); }
    void Destroy() override;

    std::vector<Ptr<GameUiObject>> m_MapSquarePinArray, m_SelectPinArray;
    Ptr<GameUiObject> m_PlayerPin;

private:
    size_t m_SquarePinNum = 0;
    int32_t m_PlayerTexId = 0;
};

// A square: the colour of its frame or its roads, and its sign.
class EventCirclingMapPinLayoutForm : public Object, public MenuEventCirclingTypes {
public:
    static constexpr Color NONE_ACTIVE{0.3f, 0.3f, 0.3f, 1};
    ENUM(eTextureBack, GRAY, RED, BLUE, YELLOW, LIGHT_BLUE, ORANGE, GREEN, STRIPE, PURPLE, VORTEX, RAINBOW, NUM);
    EventCirclingMapPinLayoutForm(Ptr<GameUiObject> pin, sMapData* square);
    ~EventCirclingMapPinLayoutForm() override;
    void TextureSet(bool bonusTime);        // as it is now
    void TextureImageSet(int32_t imageId);  // frame x 1,000,000 + sign
    void SetBlankSquare(bool blank, bool bonusTime);
    void SetPanelEnable(bool active);
    void SetEnableTouch(bool active);
    GameUiObject* UiObj() const { return m_UiObj; }

private:
    Ptr<GameUiObject> m_UiObj;
    sMapData* m_MapData;  // the map's
    int32_t m_Sign = 0;
};

// The player's piece: hops from square to square, and shows what it finds.
class EventCirclingCharaPinLayoutForm : public JobBase, public MenuEventCirclingTypes {
public:
    ENUM(eDirection, RIGHT, LEFT);
    ENUM(eEffectName, NONE = -1, BOOST, PT, ITEM, MONEY, UNKNOWN, GO_ITEM, NUM);
    static constexpr float TIME_REQUIRED = 0.35f, TIME_START = 0.1f;  // of a hop; until it jumps
    struct Goal {
        int32_t index;
        Vec2 pos;
    };

    EventCirclingCharaPinLayoutForm(Ptr<GameUiObject> pin, Vec2 pos);
    void Destroy();
    void SetPosition(Vec2 pos);
    Vec2 PinPos() const { return m_PinPos; }
    Vec2 Middle() const;
    void SetDirection(eDirection direction);
    void SetViewArrow(int32_t arrowKind, bool shown);
    void SetArrowBtnView(int32_t arrowKind, bool shown);
    void SetGoalPositions(std::vector<Goal> goals, bool forcedStop);
    size_t RestOfWay() const { return m_Goals.size() - m_GoalIndex; }
    bool IsMoving() const { return m_GoalIndex < m_Goals.size(); }
    void SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }

    void SetBoostEffect(bool on);
    void StartEffect(eEffectName effect);
    bool ChkPlayingEffect() const;
    void SetForcedDispClearReq(bool hidden);

    std::function<void(int32_t index, int32_t before)> MoveFunc;  // -1: where it set out
    std::function<void()> MoveEndFunc;

private:
    void ContMain();
    void Hop();
    void LoopFigure(const char* from, const char* to, bool loop);
    Vec2 ScreenPos() const;

    Ptr<GameUiObject> m_UiObj;
    Vec2 m_PinPos;
    std::vector<Goal> m_Goals;
    size_t m_GoalIndex = 0;
    float m_MoveRestSec = 0;
    bool m_MoveAnimFg = false, m_ForcedStopFg = false, m_Ended = false;
    eDirection m_Direction = eDirection::RIGHT;
    Ptr<EffectObject> m_Boost, m_Found;
    TapWatch m_Tap;
};
