/*
 * Fixes the numbers that a story script is made of: the commands, the slots of their arguments and
 * the names an argument can stand for. One macro list, EVENT_SCRIPT_COMMANDS, gives both the
 * eCommand enum here and the table of command names in the source, so the two stay in step. Each
 * argument enum gives a slot its index and ends in NUM, the number of slots. The field letters
 * decide how a slot's value is stored, so change an enum and its command's letters together.
 */
#pragma once
#include <span>

#include "engine/base/Base.h"

// The commands of story scripts, in the order of their numbers. Each field of a line goes to the next argument slot:
//   i whole number   d decimal, kept as thousandths   m d, but a negative one is whole   c character   t text
//   b a e o  a name of m_BgAnimType, m_CharaAnimType, m_EffectAnimType, m_SetSeSystemItem
//   *  the command reads its fields in a way of its own
#define EVENT_SCRIPT_COMMANDS(R)                                                                                       \
    R(START, "")                                                                                                       \
    R(END, "")                                                                                                         \
    R(FADE_IN, "d") R(FADE_OUT, "d") R(WAIT_SEC, "d") R(WAIT_TOUCH, "") R(SET_BGM, "i") R(STOP_BGM, "")                \
        R(STOP_BGM_FADEOUT, "d") R(SET_SE_SYSTEM, "o") R(SET_SE_OTHER, "i") R(SET_SE_AMB, "i") R(STOP_SE, "") R(       \
            SET_VOICE, "*") R(SET_VOICE_CABA, "*") R(SET_TEX_BG, "iii") R(SET_ANIM_BG, "ibd") R(SET_TEX_CHARA, "*")    \
            R(SET_ANIM_CHARA, "cad") R(ERASE_TEX_CHARA, "ca") R(TALK, "*") R(MESSAGE, "ii") R(MES_CLEAR, "") R(        \
                CENTER_MES, "ii") R(CENTER_MES_CLEAR, "") R(SKIP_NO_ALL, "") R(SKIP_NO_FIRST, "") R(SKIP_POS, "")      \
                R(MAIN_UI_OFF, "i") R(MAIN_UI_ON, "") R(BATTLE_BOSS_NAME, "c") R(CHARACTER_APPEAR, "c") R(             \
                    ALL_COLOR_MODE, "i") R(WHITE_IN, "d") R(WHITE_OUT, "d") R(FLASH_SCREEN, "dd")                      \
                    R(CHARA_COLOR_MODE, "i") R(ONE_CHARA_COLOR_MODE, "ic") R(BG_COLOR_MODE, "i") R(SET_TEX_ITEM, "i")  \
                        R(ERASE_TEX_ITEM, "") R(SET_EFFECT, "eiii") R(ERASE_EFFECT, "e") R(SET_SELECT, "iii")          \
                            R(JUMP_SELECT, "ii") R(FORCED_JUMP, "i") R(FORCED_JUMP_PLACE, "i")                         \
                                R(START_ALL_SHAKE, "dd") R(STOP_ALL_SHAKE, "") R(END_SELECT, "")                       \
                                    R(CAMERA, "iidd") R(SET_MODEL_CHARA, "*") R(ERASE_MODEL_CHARA, "ca")               \
                                        R(BG_SHUTTER, "i") R(SET_ACTION_CHARA, "*") R(SET_TITLE, "i")                  \
                                            R(SET_CUT_SCENE, "t") R(SET_LAYER_PRIORITY, "i") R(MOVE_CHARA_POS, "cid")  \
                                                R(START_MES_SHAKE, "ddm") R(STOP_MES_SHAKE, "") R(TALK_L, "*")         \
                                                    R(TALK_R, "*") R(LOAD_BTL_VOICE, "t") R(SECRETLY_DOWNLOAD, "t")    \
                                                        R(SET_CHARA_PRIORITY, "ct") R(SET_BG_PARAMETER, "iddd")        \
                                                            R(SET_BG_ZOOM, "idddd") R(SET_INSERT_IN, "*") R(           \
                                                                SET_INSERT_OUT, "") R(SET_INSERT_CHANGE, "*")          \
                                                                R(SET_INSERT_SHAKE, "dd") R(SET_INSERT_SHAKE_STOP, "") \
                                                                    R(SET_INSERT_MASK, "i") R(SPINE_MOTION_STOP, "")

// The vocabulary of story scripts.
struct GameEventScriptDefine {
// Keeps the name and drops the field letters. The comma at the end is what lets NUM follow the
// last command.
#define EVENT_SCRIPT_NAME(Name, Fields) Name,
    // START is 0, END 1, FADE_IN 2 and so on down the list; a command put in the middle shifts the
    // ones after it. NONE is -1, the value that Find() gives for an unknown word.
    ENUM(eCommand, NONE = -1, EVENT_SCRIPT_COMMANDS(EVENT_SCRIPT_NAME) NUM);
#undef EVENT_SCRIPT_NAME
    ENUM(eLayoutType, NORMAL, BATTLE, NUM);
    // Has to keep the order of m_BgAnimType, because an argument holds a place in that table. NUM
    // counts the names here, not those of the table.
    ENUM(eBgAnimType, DISP_OFF, DISP_ON, FADE_IN, FADE_OUT, SHAKE, NUM);
    // The same rule holds with m_CharaAnimType: DISP_FADE_IN is 4 in both, SHAKE_H 16.
    ENUM(eCharaAnimType, DISP_OFF, DISP_ON, DISP_DARK, DISP_BLACK, DISP_FADE_IN, DISP_FADE_OUT, DISP_FADE_IN_LEFT,
         DISP_FADE_OUT_LEFT, DISP_FADE_IN_RIGHT, DISP_FADE_OUT_RIGHT, DISP_FADE_IN_LOWER, DISP_FADE_OUT_LOWER,
         DISP_FADE_IN_UPPER, DISP_FADE_OUT_UPPER, SHAKE, SHAKE_V, SHAKE_H, NUM);
    ENUM(eColorShader, NON, MONOCHRO, SEPIA, BLACK, NUM);

    // Argument slots.
    ENUM(eComFadeIn, SEC, NUM);
    // Fields with the letter d are held in thousandths, so a fade of 1.5 seconds puts 1500 in SEC.
    ENUM(eComFadeOut, SEC, NUM);
    ENUM(eComWaitSec, SEC, NUM);
    ENUM(eComSetBgm, DATA_NO, NUM);
    ENUM(eComStopBgmFadeout, SEC, NUM);
    // SET_SE_SYSTEM, SET_SE_OTHER and SET_SE_AMB have one field each. For the first it is a name,
    // held as its place in m_SetSeSystemItem, so MONEY_GET is 5; for the other two it is a plain
    // number.
    ENUM(eComSetSe, DATA_NO, NUM);
    ENUM(eComStopSe, NUM);
    ENUM(eComSetVoice, CHARA_NO, VOICE_NO, NUM);
    ENUM(eComSetTexBg, WORK_NO, BG_DATA_NO, SIZE, NUM);
    // With the letters ibd, the fields 1, FADE_IN and 0.5 leave 1, 2 and 500 in the three slots.
    ENUM(eComSetAnimBg, WORK_NO, ANIM, SPEED, NUM);
    ENUM(eComSetSpineChara, CHARA_CODE_NO, CHARA_DATA_NO, CHARA_FULL_NO, DISP_POS, MOT_INIT, IN_ANIME, SCALE, NUM);
    ENUM(eComSetAnimChara, CHARA_DATA_NO, ANIME, SCALE, NUM);
    ENUM(eComEraseTexChara, CHARA_DATA_NO, OUT_ANIME, NUM);
    ENUM(eComTalk, PERSON_ID, TEXT_SPEED, CHARA_DATA_NO_1, CHARA_DATA_NO_2, CHARA_DATA_NO_3, SIZE, OPTION, LINE, NUM);
    ENUM(eComMessage, TEXT_SPEED, LINE, NUM);
    ENUM(eComCenterMes, TEXT_SPEED, LINE, NUM);
    ENUM(eComBattleBossName, CHARA_DATA_NO, NUM);
    ENUM(eComCharacterAppear, CHARA_DATA_NO, NUM);
    // ALL_COLOR_MODE, CHARA_COLOR_MODE and BG_COLOR_MODE have a field for TYPE alone.
    // ONE_CHARA_COLOR_MODE fills CHARA_DATA_NO as well.
    ENUM(eColorMode, TYPE, CHARA_DATA_NO, NUM);
    ENUM(eComScreenFlash, SEC, SPEED, NUM);
    // TYPE is a place in m_EffectAnimType. Depth and position are whole numbers, not thousandths.
    ENUM(eComSetEffect, TYPE, DEPTH, POS_X, POS_Y, NUM);
    ENUM(eComEraseEffect, TYPE, NUM);
    ENUM(eComSetTexItem, ITEM_DATA_NO, NUM);
    ENUM(eComSetSelect, ID, TIME, LINE, NUM);
    ENUM(eComJumpSelect, ID, SELECT_ID, NUM);
    ENUM(eComForcedJump, ID, NUM);
    ENUM(eComForcedJumpPlace, ID, NUM);
    // Both fields are d, so COUNT too is in thousandths: 3 is held as 3000.
    ENUM(eComStartAllShake, SPEED, COUNT, NUM);
    ENUM(eComStopAllShake, NUM);
    ENUM(eComCamera, START, END, SPEED_RATIO, DERAY, NUM);
    ENUM(eBgShutter, ENABLE, NUM);
    ENUM(eCharaAction, CHARA_DATA_NO, FACE, MOTION, NEXT_MOTION, NUM);
    ENUM(eComMainUiOff, SKIP_LEAVE, NUM);
    ENUM(eComSetTitle, ID, NUM);
    ENUM(eComSetCutScene, ID, NUM);
    ENUM(eComSetLayerPropaty, VALUE, NUM);
    ENUM(eComMoveCharaPos, CHARA_DATA_NO, TARGET, COUNT, NUM);
    // DELAY has the letter m: 0.5 is held as 500, but -1 stays -1, so look at the sign before
    // dividing by 1000.
    ENUM(eComStartMesShake, SPEED, COUNT, DELAY, NUM);
    // PRIORITY is a text field, not a number.
    ENUM(eComSetCharaPriority, CHARA_DATA_NO, PRIORITY, NUM);
    ENUM(eComSetBgParameter, WORK_NO, SCALE, POS_X, POS_Y, NUM);
    // The first four slots have the same indices as in eComSetBgParameter; SPEED comes behind
    // them.
    ENUM(eComSetBgZoom, WORK_NO, SCALE, POS_X, POS_Y, SPEED, NUM);
    ENUM(eComBgInsertIn, BG_DATA_NO, NUM);
    ENUM(eComBgInsertChange, BG_DATA_NO, NUM);
    ENUM(eComBgInsertShake, SPEED, TIME, NUM);
    ENUM(eComBgInsertMask, STATE, NUM);

    static constexpr int32_t CHARA_TEX_MAX = 25, ITEM_TEX_MAX = 5, APPEAR_SE_NO = 39, LARGE_SIZE_BG_CODE = 10000000,
                             SCENARIO_NEXT_SE = 58, SPINE_DIRECT_REF_CODE = 10000;
    static constexpr float AUTO_MESSAGE_WAIT = 3, BATTLE_BOSS_NAME_WAIT = 3.5f, CHARACTER_APPEAR_WAIT = 3,
                           APPEAR_WAIT_COUNT = 6.2f, TITLE_JINGLE_DELAY = 2, FAST_FOWARD_RATIO = 2,
                           FAST_FOWARD_TEXT = 2, BTL_TYPE_BGM_DUCKING = 0.4f, ZAKO_Y_OFFSET = -13,
                           LISENNE_Y_OFFSET = -8, SPINE_CAMERA_X = 0, SPINE_CAMERA_Y = 0, SPINE_CAMERA_Z = -5,
                           SPINE_X_OFFSET = 0, SPINE_Y_OFFSET = 0, SPINE_Z_OFFSET_16x9 = 0, SPINE_Z_OFFSET_4x3 = 2,
                           SPINE_SCALE_OFFSET = 1, SPINE_FADE_RATIO = 8, SPINE_X_INTERVAL = 1.25f,
                           BG_EFFECT_OFFSET_X = -84, BG_EFFECT_OFFSET_Y = 45.5f;

    // Tables of names; a name's place is the number that an argument holds.
    using Names = std::span<const char* const>;
    // Defined in the source, next to the arrays they view. A view knows its size, so a number can
    // be checked against it before it is used as a place.
    static const Names m_CommandList, m_SetSeSystemItem, m_BgAnimType, m_CharaAnimType, m_EffectAnimType,
        m_VariableType, m_CharaFaceType, m_CharaActionType;
    // The views that a screen effect plays.
    static const std::vector<std::vector<std::string>> m_EffectAnimName;
    // Test for -1 before using the result as an index; turned into an unsigned size it would lie
    // far beyond the table.
    static int32_t Find(Names names, std::string_view name);  // -1: not in the table
};
