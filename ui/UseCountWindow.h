#pragma once
#include "assets/SoundTypes.h"
#include "engine/base/Base.h"
#include "framework/screen/UiButtonTypes.h"

class CardItemLayout;
class GameUiObject;

// The window in which the player chooses how many of an item to use: by minus and plus, which go on while they are
// held, or by the lever. Several screens fill it.
class UseCountWindow : public Object {
public:
    static constexpr const char* PATH = "Layout/c_win/root_c_win_use_layout_root";
    static constexpr int32_t SLIDE_LIMIT_LEFT = 466, SLIDE_LIMIT_RIGHT = 874;  // units of the layouts
    ENUM(eLook, NORMAL, SIMPLE);  // SIMPLE: one is used, so there is nothing to choose
    ENUM(UseLayoutTextId, TITLE, ITEM_NAME, TEXT_ID_2, TEXT_ID_3, TEXT_ID_5 = 5, TEXT_ID_6, TEXT_ID_8 = 8,
         TEXT_ID_10 = 10, TEXT_ID_11, TITLE_FOR_SIMPLE, ITEM_NAME_FOR_SIMPLE, TEXT_ID_14_FOR_SIMPLE,
         TEXT_ID_15_FOR_SIMPLE, TEXT_ID_16_FOR_SIMPLE, TEXT_ID_17_FOR_SIMPLE);

    // changed: the texts are to say what the new number does. decided, cancelled: the end of the button's press.
    void SetUp(GameUiObject* window, CardItemLayout* card, eLook look, std::function<void()> changed,
               std::function<void()> decided, std::function<void()> cancelled);
    // Only the number, in a window of another kind: its buttons Btn02 and Btn03 and the lever below `frame`. Btn00
    // decides.
    void SetUpCount(GameUiObject* window, const std::string& frame, std::function<void()> changed);
    void SetItem(int32_t kind, int32_t id);  // eRewardKind
    void Start(int32_t haveMaxNum);          // from one on
    void Open(int32_t se = eSeSys::OPEN);
    void Close();

    void Step(int32_t id);  // -1 minus, +1 plus
    void Hold(UiButtonTypes::eState state, int32_t id);
    void SlideGauge(float x);                                                   // units of the layouts, from the left
    int32_t UseNum() const { return m_UseNum; }
    // The number that the player has decided on; it changes no more.
    int32_t Decide() { return m_IsOpen = false, m_UseNum; }
    int32_t HaveMaxNum() const { return m_HaveMaxNum; }
    bool IsOpen() const { return m_IsOpen; }

private:
    void SetUseNum(int32_t num);
    void Enable(eUiBtnType type, bool enable);

    Ref<GameUiObject> m_Window;
    Ref<CardItemLayout> m_Card;
    std::function<void()> m_Changed;
    float m_TapTime = 0;
    int32_t m_UseNum = 1, m_HaveMaxNum = 0;
    eLook m_Look = eLook::NORMAL;
    bool m_IsOpen = false;
};
