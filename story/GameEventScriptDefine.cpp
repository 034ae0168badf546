/*
 * Holds the words that story scripts may use and turns a word into its number. The tables are
 * arrays local to this source; the class's static members are views of them, and Find() searches
 * whichever view it is given. A word's number is its place in its table, so a word put in the
 * middle or taken out renumbers those behind it. Effects have two tables, their names and the
 * views they play, which go by the same number.
 */
#include "story/GameEventScriptDefine.h"

namespace {
#define EVENT_SCRIPT_TEXT(Name, Fields) #Name,
constexpr const char* COMMANDS[] = {EVENT_SCRIPT_COMMANDS(EVENT_SCRIPT_TEXT)};
#undef EVENT_SCRIPT_TEXT
// eCommand is built from the same list and starts at NONE = -1, so START is 0 and NUM equals the
// count of real commands. The build stops if one side gains an entry that the other lacks.
static_assert(std::size(COMMANDS) == GameEventScriptDefine::eCommand::NUM);
constexpr const char* SYSTEM_SOUNDS[] = {"DECIDE",     "IMPORTANT", "CANCEL",  "OPEN",     "CLOSE",        "MONEY_GET",
                                         "MONEY_LOSE", "EXP_GET",   "LEVELUP", "ITEM_GET", "CHAPTER_TITLE"};
// The first five agree with eBgAnimType. WHITE_IN and WHITE_OUT follow as 5 and 6, while
// eBgAnimType::NUM is 5, so take the size of this table from m_BgAnimType.size().
constexpr const char* BG_ANIMS[] = {"DISP_OFF", "DISP_ON", "FADE_IN", "FADE_OUT", "SHAKE", "WHITE_IN", "WHITE_OUT"};
// Places 0 to 16 agree with eCharaAnimType; DAMAGE is 17 and ATTACK 18. No check compares the two
// lists, so change the shared part in both.
constexpr const char* CHARA_ANIMS[] = {"DISP_OFF",
                                       "DISP_ON",
                                       "DISP_DARK",
                                       "DISP_BLACK",
                                       "DISP_FADE_IN",
                                       "DISP_FADE_OUT",
                                       "DISP_FADE_IN_LEFT",
                                       "DISP_FADE_OUT_LEFT",
                                       "DISP_FADE_IN_RIGHT",
                                       "DISP_FADE_OUT_RIGHT",
                                       "DISP_FADE_IN_LOWER",
                                       "DISP_FADE_OUT_LOWER",
                                       "DISP_FADE_IN_UPPER",
                                       "DISP_FADE_OUT_UPPER",
                                       "SHAKE",
                                       "SHAKE_V",
                                       "SHAKE_H",
                                       "DAMAGE",
                                       "ATTACK"};
// The places must match the rows of m_EffectAnimName below and of EFFECTS in
// GameEventScriptMenu.cpp: EF_RAIN_01 is 5 in all three.
constexpr const char* EFFECTS[] = {"BG_EF_LENZ_01_LOOP",
                                   "BG_EF_LENZ_DRT_LOOP",
                                   "EF_CONCENT",
                                   "EF_GLASS_01",
                                   "EF_GLASS_02",
                                   "EF_RAIN_01",
                                   "EF_RAIN_02",
                                   "EF_SNOW",
                                   "EF_SMOKE_01_LOOP_01",
                                   "EF_SMOKE_01_LOOP_02",
                                   "EF_SMOKE_01_LOOP_03",
                                   "EF_SPLASH_01",
                                   "EF_SPLASH_02",
                                   "EF_SPLASH_03",
                                   "EF_THUND_01",
                                   "EF_THUND_02",
                                   "EF_FOCUS"};
constexpr const char* VARIABLES[] = {"NONE", "USER_NAME", "USER_MONEY", "USER_LEVEL"};
// The order is not that of the spelling: FACE_11_SML_DMG is 4, but FACE_11_SML_02 is 11. Sorting
// the table would change the numbers that Find() yields.
constexpr const char* FACES[] = {"NONE",
                                 "FACE_00_NML",
                                 "FACE_01_NML_DMG",
                                 "FACE_10_SML",
                                 "FACE_11_SML_DMG",
                                 "FACE_20_ANG",
                                 "FACE_21_ANG_DMG",
                                 "FACE_30_SPR",
                                 "FACE_31_SPR_DMG",
                                 "FACE_40_SRW",
                                 "FACE_41_SRW_DMG",
                                 "FACE_11_SML_02",
                                 "FACE_21_ANG_02",
                                 "FACE_31_SPR_02",
                                 "FACE_41_SRW_02",
                                 "FACE_H50_NML",
                                 "FACE_H51_SML",
                                 "FACE_H52_JOY",
                                 "FACE_H53_ANG",
                                 "FACE_H54_SRW",
                                 "FACE_H55_SPR",
                                 "FACE_H01_NML_BLU",
                                 "FACE_H11_SML_BLU",
                                 "FACE_60_SER"};
// Names that differ by one underscore are separate entries: ACT_H11_JOY_02 is 16, ACT_H11_JOY2 is
// 22.
constexpr const char* ACTIONS[] = {
    "NONE",         "ACT_00_WAIT",    "ACT_01_WAIT_BTL", "ACT_10_ATK",      "ACT_20_ATK_PRE",
    "ACT_30_DMG",   "ACT_40_DOWN",    "ACT_50_PRV",      "ACT_02_WAIT_TRB", "ACT_20_PRV",
    "ACT_30_SPR",   "ACT_40_CIG",     "ACT_41_WAIT_CIG", "ACT_H00_WAIT",    "ACT_H01_WAIT_02",
    "ACT_H10_JOY",  "ACT_H11_JOY_02", "ACT_H20_SRW",     "ACT_H21_SRW_02",  "ACT_H30_TCH",
    "ACT_H31_TCH2", "ACT_H32_TCH3",   "ACT_H11_JOY2",    "ACT_H21_SRW2"};
}  // namespace

using Define = GameEventScriptDefine;
// Each view takes its length from its array, so a new word needs no count changed here. The arrays
// last as long as the program, which keeps the views valid.
const Define::Names Define::m_CommandList = COMMANDS, Define::m_SetSeSystemItem = SYSTEM_SOUNDS,
                    Define::m_BgAnimType = BG_ANIMS, Define::m_CharaAnimType = CHARA_ANIMS,
                    Define::m_EffectAnimType = EFFECTS, Define::m_VariableType = VARIABLES,
                    Define::m_CharaFaceType = FACES, Define::m_CharaActionType = ACTIONS;

// One row for each effect number; the views of a row play together, four in row 5 and three in row
// 6. Row 2 has to stay, or the glass effects and those after them move up by one. Unlike the name
// tables, these strings are built at run time, so the constructor of a static object in another
// source can't count on them.
const std::vector<std::vector<std::string>> Define::m_EffectAnimName = {
    {"sw_anim_adv_bg_ef_lenz_01_loop_img_adv_bg_ef_renz_01_01"},
    {"sw_anim_adv_bg_ef_lenz_drt_loop_img_adv_ef_lenz_drt_01_1"},
    {""},
    {"sw_anim_adv_ef_glass_01_img_adv_scr_wh"},
    {"sw_anim_adv_ef_glass_02_img_adv_scr_wh"},
    {"sw_anim_adv_ef_rain_03_loop_01_post_ef_snow_01_set_3", "sw_anim_adv_ef_rain_02_loop_01_post_ef_snow_01_set_2",
     "sw_anim_adv_ef_rain_01_loop_01_post_ef_snow_01_set_1", "sw_anim_adv_ef_rain_05_loop_02_post_ef_snow_01_set_5"},
    {"sw_anim_adv_ef_rain_03_loop_01_post_ef_snow_01_set_3", "sw_anim_adv_ef_rain_02_loop_01_post_ef_snow_01_set_2",
     "sw_anim_adv_ef_rain_05_loop_02_post_ef_snow_01_set_5"},
    {"sw_anim_adv_ef_snow_02_loop_01_post_ef_snow_01_set_3", "sw_anim_adv_ef_snow_03_loop_01_post_ef_snow_01_set_3",
     "sw_anim_adv_ef_snow_01_loop_02_post_ef_snow_01_c_4_out", "sw_anim_adv_ef_snow_01_loop_01_post_ef_snow_01_set_1"},
    {"sw_anim_adv_ef_somoke_01_img_adv_ef_smoke_01"},
    {"sw_anim_adv_ef_somoke_02_sw_anim_adv_ef_smoke_01_loop_03_1"},
    {"sw_anim_adv_ef_somoke_03_sw_anim_adv_ef_smoke_01_loop_03_1"},
    {"sw_anim_adv_ef_splash_01_img_adv_ef_splash_02_2"},
    {"sw_anim_adv_ef_splash_02_img_adv_ef_splash_03_1"},
    {"sw_anim_adv_ef_splash_03_img_adv_ef_splash_02_1"},
    {"sw_anim_adv_ef_thund_01_img_adv_ef_thund"},
    {"sw_anim_adv_ef_thund_02_img_adv_ef_thund"},
    {"sw_anim_adv_focus_ef_loop_img_adv_fourcus_ef_02_1"}};

// Gives the place of the first exact match; upper and lower case differ. In m_BgAnimType, SHAKE
// gives 4 and shake gives -1.
int32_t Define::Find(Names names, std::string_view name) {
    // As name is a string_view, entries are compared by their text. Between two const char* the
    // addresses would be compared and equal words missed.
    auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : static_cast<int32_t>(found - names.begin());
}
