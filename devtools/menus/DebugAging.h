#pragma once
#include "engine/scene/Component.h"
#include "ui/InputManager.h"

class SceneObject;

// A tester that operates the game for hours without a person. It chooses where to touch: a button of the header or of a
// dialog, a swipe, or anywhere.
class DebugAging {
public:
    struct AGING_SETTING {
        int32_t m_TouchFrame = 5;        // frames from one set of touches to the next
        int32_t m_MaxMultiTouchNum = 2;  // fingers that touch anywhere at once
        int32_t m_NetWorkErrorCount = 15;
        int32_t m_LongTouchCountMax = 0;  // frames of a long press, excluded; 0: none
    };
    ENUM(CIRCLING_EVENT_AGING_TYPE, NORMAL, NOT_USE_ITEM, ITEM_ONLY);

    void StartAging() { m_AgingFlg = true, m_frame = 0; }
    void StartCircleEventAging() { m_AgingFlg = m_isEventCircling = true, m_frame = 0; }
    void StopAging() { m_AgingFlg = false; }
    bool IsAging() const { return m_AgingFlg; }
    bool IsAgingTouch() { return m_AgingFlg && std::exchange(m_AgingTouchFlg, false); }  // since the last question
    void SetSetting(const AGING_SETTING& setting) { m_Setting = setting; }
    const AGING_SETTING& AgingSetting() const { return m_Setting; }
    void SetCirclingEventAgintType(CIRCLING_EVENT_AGING_TYPE type) { m_circlingEventAgingType = type; }
    void SetEventCirclingSwipeFlag(bool flag) { m_eventCirclingSwipeUse = flag; }
    const std::vector<Vec3>& TouchPosList() const { return m_TouchPosList; }
    PROPERTY(int32_t, TouchCount, m_TouchCount)
    PROPERTY(int32_t, LongTouchFrame, m_LongTouchFrame)
    PROPERTY(int32_t, LongTouchCount, m_LongTouchCount)
    bool IsSwipe() const { return m_SwipeFlg; }
    int64_t GetFrame() const { return m_frame; }

    // During an event with a board, touches stay within a rectangle.
    void SetRandomMaxMinCache(float minX, float minY, float maxX, float maxY);
    void ResetCache();

    void ContMain();  // once a frame: hands the touches that are there to the screen
    void TouchPos();  // the next set
    void UpDataSwipe();
    static bool IsPointerOverUIObject(Vec2 position);
    void AddNetWorkErrorCount() {}
    void ResetAgingNetWorkError() {}
    void TouchCheck() {}

private:
    using Point = std::optional<Vec3>;
    Point DialogButton();
    Point LongPress();
    Point Swipe();
    void TouchAnywhere(Vec2 from, Vec2 to);

    bool m_AgingFlg = false, m_AgingTouchFlg = false;
    int32_t m_TouchCount = 0, m_LongTouchFrame = 0, m_LongTouchCount = 0;
    Vec2 m_SwipeDir;
    bool m_SwipeFlg = false;
    AGING_SETTING m_Setting;
    int32_t m_DialogCount = 0;  // looks that saw the same dialog
    int64_t m_frame = 0;
    std::vector<Vec3> m_TouchPosList;
    bool m_isEventCircling = false, m_isEventCirclingNotTouch = false;
    CIRCLING_EVENT_AGING_TYPE m_circlingEventAgingType = CIRCLING_EVENT_AGING_TYPE::NORMAL;
    Vec2 m_cacheRandomMinPos, m_cacheRandomMaxPos;
    bool m_cachePosTouch = false;
    bool m_eventCirclingSwipeUse = false, m_canEventCirclingSwipe = false, m_gachaSwipe = false;
};

// Hands touches that only the input manager knows to the canvas, as fingers.
class AgingInputModule : public Component {
public:
    void Proces(int32_t id);  // a touch by its place
    void Release();           // all fingers go up

private:
    std::map<int32_t, Vec2> m_Down;
};

// Lets the tester work until it is destroyed.
class AgingDriver : public Component {
public:
    void Awake() override;
    void Update() override;
    DebugAging m_Aging;

private:
    int32_t m_Wait = 0;
};
