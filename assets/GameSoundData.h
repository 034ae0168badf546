/*
 * Holds the fixed tables that turn the program's sound numbers into cue ids and file names, and
 * the lists of cues in the common sheets. Two kinds of number meet here and must not be mixed: the
 * position in a table, which belongs to an enum such as eSeSys, and the cue id stored there, which
 * belongs to a sheet. The cue lists are written once as macros and expanded twice, into named
 * constants and into arrays of name and id, so the two cannot drift apart. Everything is constant
 * at compile time, and static assertions stop the build when a checked table and its enum differ
 * in length.
 */
#pragma once
#include "assets/SoundTypes.h"

// The tables read best as they are.
// clang-format off

// What the numbers of sounds mean.
struct GameVolumeData {
    int32_t m_DataNo;  // cue id in the bank's sheet
    // Stays empty in rows that give just an id, so test for that before using it as a name.
    std::string_view m_Cuename = {};
    // No row below sets it, so each sound in these tables stands at 100. A row that needs another
    // level has to write out the cue name too, even an empty one, because the values are filled in
    // order.
    int32_t m_Volume = 100;  // percent
};

// The position of a row is the sound's number, so a new row goes where its enum value stands, and
// moving one gives its number another sound. NUM is the count and has no row. Static constexpr
// members are implicitly inline, so the header can be included in many places without clashing
// definitions.
struct GameSoundData {
    // Not sorted by cue id, and not to be sorted. Row 5 holds cue 9, which is 010_ERROR in
    // SysSeCmn, and row 6 holds cue 5, which is 006_MONEY_GET. Ids may repeat: rows 18 to 20 and
    // rows 22 to 24 both give 18, 19 and 20, so a sound's number cannot be found back from its cue
    // id.
    static constexpr GameVolumeData m_SeSysData[] = {
        {0}, {1}, {2}, {3}, {4}, {9}, {5}, {6}, {11}, {12}, {7}, {8}, {13}, {10}, {14}, {15}, {16}, {17}, {18}, {19},
        {20}, {21}, {18}, {19}, {20}, {22}, {23}, {24}, {25}, {27}, {28}, {29}, {30}, {33}, {35}, {36}, {37}, {38},
        {42}, {43}, {44}, {45}, {46}, {47}, {54}, {55}, {56}, {57}, {65}, {66}, {67}, {68}, {70}, {72}, {74}, {75},
        {76}, {77}, {78}, {79}, {80}, {81}, {82}, {83}, {84}, {85}, {86}, {87}, {88}, {89}, {90}, {91}, {59}, {60},
        {61}, {62}, {58}, {92}, {93}, {94}, {95}, {96}, {97}, {31}, {98}, {99}, {100}, {101}, {102}, {103}, {104},
        {105}, {106}, {107}, {108}, {109}, {110}, {111}, {112}, {113}, {114}, {115}, {116}, {117}, {118}, {119},
        {120}, {121}, {122}, {123}, {124}, {125}, {126}, {127}, {128}, {129}, {130}, {131}, {132}, {133}, {134},
        {135}, {136}, {137}, {138}, {139}, {140}, {141}, {142}, {143}, {144}, {145}, {146}, {175}};
    // Positions and ids part at the first gap: row 10 is cue 10, but row 11 is cue 13. Rows 40 to
    // 47 also carry a name; row 40 is cue 49 with "064_skill_atk_gun_shot". These names follow
    // BtlSeCmn letter for letter apart from case, including the spelling "skiil", so a corrected
    // spelling would no longer agree with it. Some cues there, such as 41, 43 to 46 and 73 to 89,
    // have no row and thus no number in this table.
    static constexpr GameVolumeData m_SeBtlData[] = {
        {0}, {1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {13}, {14}, {15}, {16}, {17}, {18}, {19}, {20}, {21},
        {22}, {23}, {24}, {25}, {26}, {27}, {28}, {29}, {30}, {31}, {32}, {33}, {34}, {35}, {36}, {37}, {38}, {39},
        {47}, {48}, {49, "064_skill_atk_gun_shot"}, {50, "065_skill_atk_gun_silencer"}, {51, "066_skill_atk_gun_air"},
        {52, "067_skill_atk_gun_hammer"}, {53, "068_skiil_atk_stungun"}, {54, "069_skill_atk_dosu"},
        {55, "070_skiil_atk_heart"}, {56, "071_skill_atk_camera_shutter"}, {57}, {58}, {59}, {60}, {61}, {62}, {63},
        {64}, {65}, {66}, {67}, {68}, {69}, {70}, {71}, {72}, {90}, {91}, {92}, {120}, {121}, {124}, {128}, {129},
        {133}, {134}, {137}, {138}, {139}, {140}, {141}, {142}, {143}, {144}, {145}};
    // Cue ids start at 1 here while rows start at 0, so row n holds cue n + 1: the first row is
    // 001_MNG_BATTING_BAT_SWING, the last, row 28, is cue 29.
    static constexpr GameVolumeData m_SeEventData[] = {
        {1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}, {9}, {10}, {11}, {12}, {13}, {14}, {15}, {16}, {17}, {18}, {19}, {20},
        {21}, {22}, {23}, {24}, {25}, {26}, {27}, {28}, {29}};
    // Of the sounds of talks; the later ones were made too quiet.
    static constexpr std::array<float, 47> m_MasterVolumeSeEvent = [] {
        // The elements have no value until fill sets them. C++20 allows this in a constant
        // expression as long as none is read before; the finished array is then built into the
        // program. To change the level of one sound, assign its element between fill and the
        // return.
        std::array<float, 47> volumes;
        volumes.fill(1);
        return volumes;
    }();
    // Gives the factor for a talk sound, despite its name. Numbers inside the table get their
    // entry and those past its end get 2.0, so 46 gives 1 and 47 gives 2. Lengthening the table
    // therefore also halves the level of the numbers it newly covers, unless they are entered as
    // 2. se_no must be 0 or more.
    static constexpr float MasterVolumeSeEvent(int32_t se_no) {
        // The size is cast to a signed type so that both sides of the comparison are signed; the
        // index is cast back only once the number is known to lie below the end.
        return se_no < int32_t(m_MasterVolumeSeEvent.size()) ? m_MasterVolumeSeEvent[size_t(se_no)] : 2.0f;
    }
};
// Catches a row added without its enum value, or the reverse. It compares lengths only: two rows
// swapped by mistake still pass, and every number between them would play the wrong sound without
// any message.
static_assert(std::size(GameSoundData::m_SeSysData) == eSeSys::NUM && std::size(GameSoundData::m_SeBtlData) == eSeBattle::NUM &&
              std::size(GameSoundData::m_SeEventData) == eSeEvent::NUM);

// Plain file or cue names, found by position like the rows above. They are string literals, so the
// pointers stay valid for the whole run and nobody has to free them.
struct CriSoundData {
    // Music, without extension.
    static constexpr const char* m_BgmList1[] = {
        "bgm_arena_match", "bgm_arena_menu", "bgm_arena_result", "bgm_btl_boss", "bgm_btl_event",
        "bgm_btl_gvg_cmmon_v2", "bgm_btl_normal", "bgm_btl_result", "bgm_citydevelop_trouble", "bgm_conf_caba_manage",
        "bgm_conf_top", "bgm_gacha_seq", "bgm_gacha_top", "bgm_kaiwa_01_serious", "bgm_kaiwa_02_urgency",
        "bgm_kaiwa_03_comical", "bgm_kaiwa_04_sadness", "bgm_kaiwa_05_daily", "bgm_kaiwa_06_emotionnal",
        "bgm_raid_btl_boss", "bgm_raid_top", "bgm_shopping", "bgm_sys_home", "bgm_sys_popularity_poll",
        "bgm_sys_title", "bgm_unit_awake", "bgm_unit_enhance", "bgm_unit_enhance_max", "bgm_keybgm",
        "bgm_btl_vs_pelmar", "bgm_btl_finalstory", "bgm_kaiwa_01_serious_2", "bgm_kaiwa_01_serious_3",
        "bgm_kaiwa_01_serious_4", "bgm_kaiwa_01_serious_5", "bgm_kaiwa_01_serious_6", "bgm_kaiwa_01_serious_7",
        "bgm_kaiwa_02_urgency_2", "bgm_kaiwa_02_urgency_3", "bgm_kaiwa_02_urgency_4", "bgm_kaiwa_02_urgency_5",
        "bgm_kaiwa_02_urgency_6", "bgm_kaiwa_03_comical_2", "bgm_kaiwa_03_comical_3", "bgm_kaiwa_05_daily_2",
        "bgm_kaiwa_05_daily_3", "bgm_kaiwa_05_daily_4", "bgm_kaiwa_06_emotionnal_2", "bgm_kaiwa_04_sadness_2",
        "bgm_kaiwa_04_sadness_3", "bgm_event_gvg_top", "bgm_event_itemcol_top", "bgm_event_lvup_top",
        "bgm_event_scratch_game", "bgm_event_scratch_top", "bgm_event_newyear_top", "bgm_event_sugoroku_top",
        "bgm_event_sugoroku_boost", "bgm_legacy_btl_boss", "bgm_legacy_btl_normal", "bgm_kourin_tavrenne",
        "bgm_ult_btl_final_wave", "bgm_ult_btl_def", "bgm_ult_btl_hesket", "bgm_event_scratch2_top",
        "bgm_event_scratch3_top", "bgm_batting_def", "bgm_event_sugoroku2_top", "bgm_legacy_btl_hollard",
        "bgm_event_rescue_top_quarn", "bgm_event_scratch4_top", "bgm_btl_gvg_touitsu", "bgm_btl_gvg_touitsu_wait",
        "bgm_legacy_btl_tervane", "bgm_event_scratch5_top", "bgm_event_scratch6_top", "bgm_legacy_story_c06",
        "bgm_event_sugoroku3_top", "bgm_raid2_btl_quillam", "bgm_raid2_kaiwa", "bgm_raid2_top",
        "bgm_ult_btl_huge_zinnoppe", "bgm_ult_btl_ostrevale", "bgm_event_scratch7_top", "bgm_raid3_btl_edo",
        "bgm_raid3_top", "bgm_legacy_story_c07_1", "bgm_legacy_story_c07_2", "bgm_legacy_story_c07_3",
        "bgm_event_sugoroku4_top", "bgm_btl_falvin", "bgm_btl_vs_brendish", "bgm_story_c23_10", "bgm_story_c23_20"};
    // Shares the range of eBgm with the first list: the assertion below adds up both lengths, so a
    // piece added to either needs one more enum value. Moving a name from one list to the other
    // keeps the sum and is not noticed there.
    static constexpr const char* m_BgmList2[] = {
        "bgm002", "bgm003"};
    // Single effects that ship with the program, and installed ones.
    static constexpr const char* m_SeList1[] = {
        "se001", "se002", "se003", "se004", "se005", "se021", "se022", "se023", "se024", "se025", "se012_01"};
    // All four names are in the first list as well, so a bare name such as "se002" does not tell
    // which of the two is meant; the list it came from has to be kept with it.
    static constexpr const char* m_SeList2[] = {
        "se002", "se003", "se004", "se005"};
    // What a character says; in the salon; what the secretary says.
    static constexpr const char* m_VoiceList1[] = {
        "talk_nod_casual_low", "talk_nod_casual_nrm", "talk_nod_casual_high", "talk_nod_polite_low",
        "talk_nod_polite_nrm", "talk_nod_polite_high", "talk_negat_casual_low", "talk_negat_casual_nrm",
        "talk_negat_polite_low", "talk_negat_polite_nrm", "talk_call_casual", "talk_call_polite", "talk_wonder",
        "talk_disappointed", "talk_question", "talk_angry", "talk_notice", "talk_laugh", "talk_cry", "talk_hang_up",
        "talk_request", "talk_yoroke_s", "talk_yoroke_m", "talk_yoroke_l", "talk_say_thank", "talk_say_sorry",
        "talk_intro", "talk_haken_suc", "talk_haken_nml", "talk_haken_bad", "talk_haken_st", "talk_haken_ev",
        "talk_home_low", "talk_home_mid", "talk_home_high", "talk_kakusei", "talk_genkai", "talk_kizuna1",
        "talk_kizuna2", "talk_titlecall", "btl_provoke_st", "btl_provoke", "btl_attack", "btl_skill_atk",
        "btl_skill_sup", "btl_hact_atk", "btl_hact_sup", "btl_pas_atk", "btl_pas_sup", "btl_accume", "btl_damage_s",
        "btl_damage_l", "btl_dead", "btl_result", "btl_taiman", "btl_taimanwin", "btl_kachikomi", "btl_ougi",
        "btl_continue", "btl_defeated", "btl_item_atk", "btl_item_sup", "btl_item_use_s", "btl_item_use_l",
        "btl_item_use_ed", "btl_hact_cheer", "btl_result_01", "btl_result_02", "btl_result_03"};
    // Unlike the voices above, this list is not compared with an enum, so a change in its length
    // or order goes unnoticed by the build and its users have to be checked by hand.
    static constexpr const char* m_CabaVoiceList1[] = {
        "caba_st", "caba_ed", "caba_nml", "caba_smile", "caba_joy", "caba_anger", "caba_sad", "caba_surprise",
        "caba_wonder1", "caba_wonder2", "caba_shy", "caba_serious", "caba_think", "caba_impatient", "caba_fawn",
        "caba_swell", "caba_love"};
    // Also without a check of its length. Insert at the end where possible, since a name put in
    // the middle shifts the position of each one after it.
    static constexpr const char* m_SysVoiceList1[] = {
        "sys_login", "sys_info", "sys_gvg_top_nml", "sys_gvg_top_btl", "sys_gvg_tlk", "sys_haken_area_unlock",
        "sys_haken_area_invest", "sys_haken_area_lvup", "sys_gvg_rankup", "sys_gvg_rankkeep", "sys_gvg_rankdown"};
};
// The effect lists and the last two voice lists are left out of this check. As with the tables
// above, it proves equal counts and not equal order.
static_assert(std::size(CriSoundData::m_BgmList1) + std::size(CriSoundData::m_BgmList2) == eBgm::NUM &&
              std::size(CriSoundData::m_VoiceList1) == eVoice::NUM);

// The cues of the common sheets: their names (in small letters there) and ids.
#define SYS_SE_CMN(R) \
    R(001_DEC, 0) R(002_DEC_L, 1) R(003_CANCEL, 2) R(004_LAUNCHER_OPEN, 3) R(005_LAUNCHER_CLOSE, 4) \
    R(006_MONEY_GET, 5) R(007_MONEY_USE, 6) R(008_ITEM_GET, 7) R(009_ITEM_USE, 8) R(010_ERROR, 9) \
    R(011_GAGE_UP, 10) R(012_LEVEL_UP, 11) R(013_RANK_DOWN, 12) R(014_UNLOCK_NEWS, 13) R(016_TITLE_LOGO, 14) \
    R(018_TOP_UI_SLIDE, 15) R(019_CHAT_MSG_NEW, 16) R(020_CHAT_MSG_IMPORTANT, 17) R(022_CITY_SETUP, 18) \
    R(023_CITY_STORAGE, 19) R(024_CITY_MOVE, 20) R(025_CITY_ROTATE, 21) R(027_CHARA_SKILL_UP, 18) \
    R(029_CHARA_GENKAI, 19) R(031_CHARA_KAKUSEI, 20) R(032_ABILITY_EQUIP, 22) R(033_ABILITY_CREATE, 23) \
    R(039_QUEST_CLEAR, 24) R(041_SHOP_BUY_REGISTER, 25) R(045_CABA_RAISE_SUCEED, 27) R(046_LOGIN_BONUS, 28) \
    R(047_STAMINA_HEAL, 29) R(048_TITLE_START, 30) R(049_REWARD_GET, 31) R(051_PENDAR_HAKEN_GO, 33) \
    R(053_MONEY_INVEST, 35) R(054_PENDAR_HAKEN_EXCELLENT, 36) R(055_PENDAR_HAKEN_GOOD, 37) \
    R(057_PENDAR_WARNING, 38) R(061_CHECKBOX_CHECK, 42) R(062_CHECKBOX_CHECK_DEL, 43) R(063_BANNER_SLIDE, 44) \
    R(064_WORD, 45) R(065_WINDOW_OPEN, 46) R(066_WINDOW_CHANGE, 47) R(074_CHAT_MSG_STAMP_SEND, 54) \
    R(075_CHAT_WINDOW_OPEN, 55) R(076_CHAT_WINDOW_CLOSE, 56) R(077_CHAT_CURSOR, 57) R(089_CABA_JINGLE_GOOD, 65) \
    R(090_CABA_JINGLE_BAD, 66) R(091_CABA_HEART_GAGE, 67) R(092_CABA_LEVEL_UP, 68) R(094_CABA_QUEST_OPEN, 70) \
    R(096_CABA_CHOOSE, 72) R(098_CABA_KAIWA_DEC, 74) R(099_CABA_DEC, 75) R(100_CABA_JINGLE_OK, 76) \
    R(101_CHAPTER, 77) R(102_KAIWA_DEC, 78) R(103_TAB_SELECT, 79) R(104_GACHA_LEVER, 80) \
    R(105_GACHA_EFX_FIRE, 81) R(106_GACHA_BALL_SHOOT_1, 82) R(107_GACHA_BALL_SHOOT_10, 83) \
    R(108_GACHA_BALL_SET, 84) R(109_GACHA_BALL_DEC, 85) R(110_GACHA_GET_SSR, 86) R(111_LVUP_GAGE, 87) \
    R(112_SCRATCH_CAPTION, 88) R(113_SCRATCHING, 89) R(114_SCRATCH_WIN_HIGH, 90) R(115_SCRATCH_WIN_LOW, 91) \
    R(116_STORY_UI_SLIDE, 92) R(117_GVG_HEAL, 93) R(118_GVG_TIE, 94) R(119_GVG_CHEER, 95) R(120_GVG_CUT_IN, 96) \
    R(121_GVG_KACHIKOMI_CHANCE, 97) R(122_LVUP_WINDOW, 98) R(123_RAID_PHONE_CALL, 99) R(104B_GACHA_TALOSK, 100) \
    R(124_GACHA_CUT_IN, 101) R(125_RESULT_GET, 102) R(126_GVG_START, 103) R(127_GVG_WINDOW_SIDE, 104) \
    R(128_EVENT_CHANCE_TIME, 58) R(129_SCRATCH_HIT, 59) R(130_SCRATCH_MISS, 60) R(131_SCRATCH_CONTINUE, 61) \
    R(132_SCRATCH_REACH, 62) R(133_GVG_TOP_WIN, 105) R(134_GVG_TOP_LOSE, 106) R(135_GVG_TOP_TIE, 107) \
    R(136_GVG_RESULT_WIN, 108) R(137_GVG_RESULT_LOSE, 109) R(138_GVG_RESULT_TIE, 110) R(139_GVG_COUNTDOWN, 111) \
    R(140_GVG_MISSION_SUCCEED, 112) R(141_GVG_MISSION_FAILED, 113) R(142_GACHA_EFX_THUNDER, 114) \
    R(143_GACHA_EFX_NOISE, 115) R(144_GACHA_EFX_GLASS, 116) R(145_RAID_BOSS_APPEAR, 117) \
    R(146_BOMB_QUEST_KEY_OPEN, 118) R(147_CABA_PRESENT_CHANCE_TIME, 119) R(148_SCRATCH_LOSE, 120) \
    R(149_NEW_CARD_APPEAR01, 121) R(150_NEW_CARD_APPEAR02, 122) R(151_GVG_START_LEADER, 123) \
    R(152_GACHA_BALL_RAISE_LIGHT, 124) R(153_GACHA_EFX_GLASS_CRACK, 125) R(154_GACHA_BALL_RAISE_02, 126) \
    R(155_SUGO_DICE_ROLL1, 127) R(156_SUGO_DICE_ROLL2, 128) R(157_SUGO_DICE_ROLLED1, 129) \
    R(158_SUGO_DICE_ROLLED2, 130) R(159_SUGO_UI_BONUS, 131) R(160_SUGO_DIALOGUE_APPEAR, 132) \
    R(161_SUGO_BOOST_ITEM, 133) R(162_SUGO_START, 134) R(163_SUGO_GOAL, 135) R(164_SUGO_FORCED_STOP, 136) \
    R(165_SUGO_MOVING, 137) R(166_SUGO_HATENA_IDENTIFIED, 138) R(167_SUGO_STAGE_CHANGE, 139) \
    R(168_SUGO_MASU_MONEY, 140) R(169_SUGO_MASU_ITEM, 141) R(170_SUGO_MASU_PT, 142) \
    R(171_SUGO_HATENA_RANDOM, 143) R(172_SKILL_INHERIT_EFX, 144) R(173_SKILL_INHERIT_SUCCESS, 145) \
    R(174_SKILL_INHERIT_MISS, 146) R(175_GACHA_SHRINE_BELL, 175)
// Sorted by id, with gaps: 11, 12, 40 and 42 are not used, for instance. The number at the front
// of a name is not the id: 022_DROPITEM_APPEAR is 13 and 107_ANKI_FALLING is 92. From 120_PREVENT
// on the two agree, which makes it easy to take one for the other in the earlier entries.
#define BTL_SE_CMN(R) \
    R(001_STYLE_CHANGE, 0) R(002_ATTACK_S, 1) R(003_ATTACK_M, 2) R(004_ATTACK_L, 3) R(005_ATTACK_FINISH_BLOW, 4) \
    R(006_ATK_HIT_POSITIVE, 5) R(007_ATK_HIT_NEGATIVE, 6) R(008_UI_BATTLE_START, 7) R(009_UI_WAVE, 8) \
    R(010_BTL_WIN, 9) R(011_BTL_LOSE, 10) R(022_DROPITEM_APPEAR, 13) R(023_PARTY_DEAD, 14) R(024_ENEMY_DEAD, 15) \
    R(025_CORSAN_CAPTION, 16) R(031_GVG_CLOSEUP, 17) R(032_GVG_WIN, 18) R(033_GVG_LOSE, 19) \
    R(034_ATK_HIT_GIRL, 20) R(035_ATTACK_S_GIRL, 21) R(036_SKILL_TRIGGER, 22) R(037_QTE_GAGE, 23) \
    R(038_QTE_SUC_L, 24) R(039_QTE_SUC, 25) R(040_QTE_MISS, 26) R(041_BTL_ITEM_GET, 27) R(042_BTL_ITEM_USE, 28) \
    R(043_BTL_SIGN, 29) R(044_COND_PARA, 30) R(045_COND_PIYO, 31) R(046_BUFF, 32) R(047_DEBUFF, 33) \
    R(048_ITEM_DROP, 34) R(049_HACT_CHARGE_MAX, 35) R(050_UI_NEXT_WAVE, 36) R(051_ENEMY_APPEAR, 37) \
    R(052_TARGET_SEL, 38) R(053_CONTINUE, 39) R(056_GVG_HEAL, 41) R(058_GVG_TIE, 43) R(059_GVG_CHEER, 44) \
    R(060_GVG_CUT_IN, 45) R(061_GVG_KACHIKOMI_CHANCE, 46) R(062_GVG_GACHA_LEVER, 47) R(063_RESULT_GET, 48) \
    R(064_SKILL_ATK_GUN_SHOT, 49) R(065_SKILL_ATK_GUN_SILENCER, 50) R(066_SKILL_ATK_GUN_AIR, 51) \
    R(067_SKILL_ATK_GUN_HAMMER, 52) R(068_SKIIL_ATK_STUNGUN, 53) R(069_SKILL_ATK_DOSU, 54) \
    R(070_SKIIL_ATK_HEART, 55) R(071_SKILL_ATK_CAMERA_SHUTTER, 56) R(072_SKILL_ATK_SLASH, 57) \
    R(073_COND_DEAD, 58) R(074_COND_BLEED, 59) R(075_COND_CONFUSE, 60) R(076_COND_BRUISE, 61) \
    R(077_COND_SEAL, 62) R(078_COND_NO_HEAL, 63) R(079_COND_COWARD, 64) R(080_COND_PROVOKE, 65) \
    R(081_COND_TABOO, 66) R(082_COND_COUNTER, 67) R(083_COND_RELEASE, 68) R(084_HEAL, 69) R(085_REVIVE, 70) \
    R(086_FINISH_BLOW, 71) R(087_BUKI_GOLF_SWING, 72) R(088_BUKI_BYC_THROW, 73) R(089_BUKI_BYC_HIT_CRUSH, 74) \
    R(090_BUKI_SHOTGUN, 75) R(091_BUKI_BOARD_THROW, 76) R(092_BUKI_SWORD_SWING, 77) \
    R(093_BUKI_MACHINE_GUNSHOT, 78) R(094_BUKI_GARBAGE_HIT, 79) R(095_BUKI_GARBAGE_BREAK, 80) \
    R(096_BUKI_SALT, 81) R(097_BUKI_IRON, 82) R(098_BUKI_START, 83) R(099_MACHINGUN_LOOP, 84) \
    R(100_MACHINGUN_55FR, 85) R(101_MACHINGUN_10FR, 86) R(102_GLASS_CHEER, 87) R(103_SKILL_EFX_GUNSHOT_GAS, 88) \
    R(104_DRAWN_KATANA, 89) R(105_SWORD_SHORT_SHEATH, 90) R(106_SWORD_SHORT_SWISH, 91) R(107_ANKI_FALLING, 92) \
    R(120_PREVENT, 120) R(121_COND_BONE, 121) R(124_HACT_GAUGE_DOWN, 124) R(128_HELI_FLYING_LOOP, 128) \
    R(129_HELI_DOWN, 129) R(130_HELI_MACHINEGUN_DEF, 130) R(131_HELI_MACHINEGUN_L, 131) \
    R(132_HELI_PROVOKE_FLASH, 132) R(133_COND_REFLECT, 133) R(134_HELI_DAMAGE, 134) R(137_COND_RESTRANINT, 137) \
    R(138_RELEASE_RESTRANINT, 138) R(139_COND_FASCINATION, 139) R(140_SPECIAL_INHIBITION, 140) \
    R(141_SPECIAL_SLEEP, 141) R(142_SPECIAL_DARKNESS, 142) R(143_SPECIAL_DISEASE, 143) R(144_SPECIAL_FEAR, 144) \
    R(145_SPECIAL_DRUNK, 145)
// The ids run from 0 to 81 without a gap and in order, so here an entry's position equals its id,
// which holds for none of the other three lists. The names are not quite in order: 039_HIT came in
// as 43, between 051_AMB_KONBINI and 052_DOOR_KICK_IN. The three 038_GUNSHOT entries share a front
// number but have the ids 28 to 30.
#define TALK_SE_CMN(R) \
    R(007_AMB_VELMOR, 0) R(010_AMB_VELMOR_BACKSTREET, 1) R(011_AMB_OFFICE_SILENT, 2) R(012_RAIN, 3) \
    R(013_THUNDER, 4) R(014_STEP_WALK_MAN_CON, 5) R(015_STEP_WALK_WOMAN_CON, 6) R(016_STEP_RUN_MAN_CON, 7) \
    R(017_STEP_RUN_WOMAN_CON, 8) R(018_STEP_WALK_MAN_CON_RAIN, 9) R(019_STEP_WALK_WOMAN_CON_RAIN, 10) \
    R(020_STEP_RUN_MAN_CON_RAIN, 11) R(021_STEP_RUN_WOMAN_CON_RAIN, 12) R(022_CAR_DRIVING, 13) \
    R(023_CAR_START, 14) R(024_CAR_STOP, 15) R(025_CAR_STOP_BREAK, 16) R(026_CAR_DOOR_OPEN, 17) \
    R(027_CAR_DOOR_CLOSE, 18) R(028_SIREN_POLICE, 19) R(029_SIREN_FIRE, 20) R(030_SIREN_AMBULANCE, 21) \
    R(031_AUTODOOR_OPEN_CLOSE, 22) R(033_KONBINI_CHIME, 23) R(034_DOOR_OPEN, 24) R(035_DOOR_CLOSE, 25) \
    R(036_SLIDEDOOR_OPEN, 26) R(037_SLIDEDOOR_CLOSE, 27) R(038_GUNSHOT_A, 28) R(038_GUNSHOT_B, 29) \
    R(038_GUNSHOT_C, 30) R(040_DOWN_S, 31) R(041_DOWN_L, 32) R(042_STAB_HUMAN, 33) R(043_MOBILE_PHONE, 34) \
    R(044_MOBILE_MAIL, 35) R(045_MOBILE_CURSOR, 36) R(046_PC_ON, 37) R(047_PC_OFF, 38) R(048_CORSAN_CAPTION, 39) \
    R(049_GLASS_BREAK, 40) R(050_CATCH, 41) R(051_AMB_KONBINI, 42) R(039_HIT, 43) R(052_DOOR_KICK_IN, 44) \
    R(053_PHONE_CALLING, 45) R(054_HUNGRY, 46) R(055_CAMERA_SHUTTER, 47) R(056_METAL_DRAG, 48) R(057_SWISH, 49) \
    R(058_SWISH_S, 50) R(059_STEEL_BREAK, 51) R(060_GUN_KAMAE, 52) R(061_MODEL_GUN_SHOT, 53) \
    R(062_MODEL_GUN_SHOT_AUTO, 54) R(063_POWER_DISTR_SHORT, 55) R(064_MACHINE_DOOR_LOCK_OPEN, 56) \
    R(065_DOOR_RATTLE, 57) R(066_SIREN_BUILDING, 58) R(067_E_DEVICE_BREAK, 59) R(068_ELEV_START, 60) \
    R(069_ELEV_DOOR_OPEN, 61) R(070_LIQUID_SMASH, 62) R(071_GAYA_SURPRISE, 63) R(072_GAYA_APPLAUSE, 64) \
    R(073_NEZUMI_HANABI_FIRE, 65) R(074_DROP, 66) R(075_KNIFE_THROW_DROP, 67) R(076_THROW_SPLASH, 68) \
    R(077_MJ_PAI_IN_HAND, 69) R(078_HANABI_SOLO, 70) R(079_CLAP_SOLO, 71) R(080_LIGHTER_ON, 72) \
    R(081_GRENADE_EXPLODE, 73) R(082_MOBILE_CURSOR02, 74) R(083_MOBILE_CALL_END, 75) R(084_EXPLOSION_FAR, 76) \
    R(085_EXPLOSION_NEAR, 77) R(086_CAT_MEOW, 78) R(087_WIRE_CUT, 79) R(088_CASTLE_RUMBLE, 80) \
    R(089_PHONE_OLD_CURSOR, 81)
// Front number and id agree throughout, from 1 to 29. There is no cue 0, so an entry's position is
// one less than its id.
#define EVENT_SE_CMN(R) \
    R(001_MNG_BATTING_BAT_SWING, 1) R(002_MNG_BATTING_BAT_HIT_S, 2) R(003_MNG_BATTING_BAT_HIT_M, 3) \
    R(004_MNG_BATTING_BAT_HIT_L, 4) R(005_MNG_BATTING_BAT_HIT_HOMERUN, 5) R(006_MNG_BATTING_BALL_BOUND, 6) \
    R(007_MNG_BATTING_BALL_MATO, 7) R(008_MNG_BATTING_PITCHING, 8) R(009_MNG_BATTING_DEC, 9) \
    R(010_MNG_BATTING_CURSOR, 10) R(011_MNG_BATTING_UI_CLEAR, 11) R(012_MNG_BATTING_UI_BATTER_OUT, 12) \
    R(013_MNG_BATTING_UI_FOUL, 13) R(014_MNG_BATTING_UI_GOOD, 14) R(015_MNG_BATTING_UI_EXCELLENT, 15) \
    R(016_MNG_BATTING_UI_STRIKE, 16) R(017_MNG_BATTING_AMB, 17) R(018_SUGO_ROULETTE_SPIN_LOOP, 18) \
    R(019_SUGO_ROULETTE_STOP, 19) R(020_SUGO_DIALOGUE_APPEAR_HIT, 20) R(021_SUGO_DICE_ROLLING_LOOP, 21) \
    R(022_SUGO_DICE_ROLL_OPEN01, 22) R(023_SUGO_DICE_ROLL_OPEN02, 23) R(024_MNG_BATTING_KAMAE_EFX, 24) \
    R(025_MNG_BATTING_PANEL_SWAY, 25) R(026_ALART_POWERFUL_ENEMY, 26) R(027_WASSHOI_TRUNK_OPEN, 27) \
    R(028_WASSHOI_UI_SUCCESS, 28) R(029_WASSHOI_VO_GAYA, 29)

// Pairs a cue's name with its id. The name is in capitals because it comes from the macro's
// argument, so it has to be lowered before it is compared with a name in the sheet.
struct SoundCue {
    const char* name;
    int32_t id;
};
// Turns an entry into an initializer: R(001_DEC, 0) becomes {"001_DEC", 0}. A name that begins
// with a digit is no identifier, but the preprocessor takes it as a single number token, which is
// why it can be passed on and quoted here.
#define SOUND_CUE(Name, Id) {#Name, Id},
// Pasting a prefix in front makes a valid identifier of a name that begins with a digit:
// R(001_DEC, 0) becomes CRI_SE_SYS_CMN_001_DEC = 0. The comma at the end of the last one is
// allowed in an enum.
#define SYS_CUE(Name, Id) CRI_SE_SYS_CMN_##Name = Id,
#define BTL_CUE(Name, Id) CRI_SE_BTL_CMN_##Name = Id,
#define TALK_CUE(Name, Id) CRI_SE_TALK_CMN_##Name = Id,
#define EVENT_CUE(Name, Id) CRI_SE_EVENT_CMN_##Name = Id,
// Some cues share an id: 022_CITY_SETUP and 027_CHARA_SKILL_UP are both 18, and 19 and 20 are
// doubled likewise. An enum permits that, but a switch cannot list both names, and a search by id
// in CUES finds whichever comes first.
struct SysSeCmn {
    // Unscoped with a fixed type, so a constant goes straight into an int32_t parameter such as
    // the se_no of PlayAcbSe without a cast. The struct around it keeps the names out of the
    // global scope.
    enum : int32_t { SYS_SE_CMN(SYS_CUE) };
    // In the order of the macro and not of the ids: 128_EVENT_CHANCE_TIME, id 58, follows
    // 127_GVG_WINDOW_SIDE, id 104. Search it by comparing; neither indexing by id nor a binary
    // search works.
    static constexpr SoundCue CUES[] = {SYS_SE_CMN(SOUND_CUE)};
};
// These ids are what m_DataNo holds in m_SeBtlData, not the values of eSeBattle. Sound number 11
// there is cue 13, 022_DROPITEM_APPEAR.
struct BtlSeCmn {
    enum : int32_t { BTL_SE_CMN(BTL_CUE) };
    // Ascending by id but with gaps, so the id is not an index: cue 13 stands at position 11.
    static constexpr SoundCue CUES[] = {BTL_SE_CMN(SOUND_CUE)};
};
// The one sheet here without a table in GameSoundData. Its ids reach past the 47 entries of
// m_MasterVolumeSeEvent: taken as se_no, 054_HUNGRY, 46, is the last inside, and
// 055_CAMERA_SHUTTER, 47, the first to get the factor 2.
struct TalkSeCmn {
    enum : int32_t { TALK_SE_CMN(TALK_CUE) };
    static constexpr SoundCue CUES[] = {TALK_SE_CMN(SOUND_CUE)};
};
// A new cue needs an entry in the macro and, to be reached by an eSeEvent number, a row in
// m_SeEventData and an enum value as well. The build compares only the last two with each other.
struct EventSeCmn {
    enum : int32_t { EVENT_SE_CMN(EVENT_CUE) };
    static constexpr SoundCue CUES[] = {EVENT_SE_CMN(SOUND_CUE)};
};
#undef SOUND_CUE
#undef SYS_CUE
#undef BTL_CUE
#undef TALK_CUE
#undef EVENT_CUE
#undef SYS_SE_CMN
#undef BTL_SE_CMN
#undef TALK_SE_CMN
#undef EVENT_SE_CMN
