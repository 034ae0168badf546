/*
 * Gives the salon's code its common numbers and two enumerations as compile-time constants, so no
 * object of the struct is needed and nothing in it changes at run time. eMenuStack is what travels
 * between screens: a form keeps it in m_RetMenu, a menu and its stack in m_MenuRet, and
 * SalonMenuStackBase picks the menu to build by it. The voice ids go into the sound calls of the
 * lecture form.
 */
#pragma once
#include "engine/base/Base.h"

// Sizes, times and limits of the salon. Times are seconds, sizes and positions layout units.
struct SalonDefine {
    // NONE is the starting value of m_RetMenu and m_MenuRet, so it reads as no wish for another
    // screen.
    ENUM(eMenuStack, NONE, SALON_TOP, LECTURE, SALON_OUT, HOSTESS_RANKUP, NUM);
    ENUM(eOrderEffect, DECREASE, EXTENSION, ANSWER, HINT, UP_MOOD, UP_RATIO, NUM);  // what a drink does

    static constexpr float GUI_BTN_SX = 0, GUI_BTN_SY = 120, GUI_BTN_W = 100, GUI_BTN_H = 50;
    static constexpr float LECTURE_TEXT_TIME = 2;
    static constexpr int32_t DUMMY_LECTURE_EXP = 20;

    static constexpr int32_t LADY_LIST_SIDE_NUM = 2, RANKING_MAX = 10;
    static constexpr float LADY_LIST_X_OFFSET = 260, LADY_LIST_INTERVAL = 42;
    static constexpr float HOSTESS_TOP_X_OFFSET = 400, HOSTESS_TOP_Y_OFFSET = 170;

    // Mood starts at its lower bound; whoever moves a bound must keep the first value between the
    // two.
    static constexpr float MOOD_FIRST_VALUE = 0, MOOD_MAX_VALUE = 100, MOOD_MIN_VALUE = 0;
    static constexpr int32_t INTIMATE_LVUP_NEED_POINT = 100, INTIMATE_MAX_LV = 5;
    static constexpr int32_t INTIMATE_RNKUP_NEED_POINT = 500, INTIMATE_MAX_RNK = 7;
    static constexpr float INTIMATE_RATIO_MIN = -100;
    static constexpr float TALK_INTERLUDE_TIME_SHORT = 0.3f, TALK_INTERLUDE_TIME_LONG = 1,
                           TALK_INTERLUDE_TIME_LONG2 = 1.5f;
    static constexpr int32_t PRESENT_DISP_MAX = 5, PRESENT_FRAME_MAX = 25;
    static constexpr float PRESENT_DRAG_Y = 40, SELECT_TIME = 5;

    static constexpr float MOOD_GAUGE_HEIGHT = 168, MOOD_MASK_OFFSET_Y = 14, MOOD_MASK_WIDTH = 202;
    static constexpr float MOOD_MASK_POS_X = 38, MOOD_MASK_POS_Y = -216, BAR_A_WIDTH = 202, BAR_A_HEIGHT = 190;
    static constexpr float MOOD_THRESHOLD_X = 695, MOOD_THRESHOLD_Y = -154, MOOD_THRESHOLD_OFFSET = 406,
                           MOOD_THRESHOLD_Y_TOP = 238;

    static constexpr int32_t DATE_QUEST_PART_ID = 23;
    static constexpr float PRE_ICON_WIDTH = 234, PRE_ICON_Y_OFFSET = 140, SCROLL_RATIO = 4;
    static constexpr float TIME_TABLE_PANEL_INTERVAL = 90, REWARD_PANEL_INTERVAL = 70;
    static constexpr int32_t TUTO_ORDER_FIRST_STEP = 78, ORDER_MAX = 3;
    static constexpr float COMMAND_FADE_TIME = 1;
    // SetTalkMessage passes the hostess id for her own lines and the other id for any other named
    // speaker, the player included.
    static constexpr int32_t VOICE_ID_MORWICK = 1, VOICE_ID_HOSTESS = 2;
    static constexpr int32_t SUPPORT_SCROLL_NUM = 5;
    static constexpr int32_t FIRST_DESIGNATE_TALK_NO_OFFSET = 10000;  // from here on: talks of a first designation
    static constexpr int32_t WEEK_DAY_NUM = 7, TIME_SHIFT_PATTERN_NUM = 2;
    // Both are negative and differ, so neither can be mistaken for zero or a positive number.
    static constexpr int32_t SELECT_PRESENT_TIMEUP = -1, SELECT_PRESENT_CANCEL = -2;
    static constexpr float SHOSTESS_FADE_TIME = 5;
};
