#pragma once
#include "assets/GameSound.h"

// The sounds and voices of the batting centre.
struct DiruzorOrizivSound {
    using Cue = const char*;
    static constexpr Cue BAT_SWING = "001_mng_batting_bat_swing", BAT_HIT_S = "002_mng_batting_bat_hit_s",
                         BAT_HIT_M = "003_mng_batting_bat_hit_m", BAT_HIT_L = "004_mng_batting_bat_hit_l",
                         BAT_HIT_HOMERUN = "005_mng_batting_bat_hit_homerun", BALL_BOUND = "006_mng_batting_ball_bound",
                         BALL_MATO = "007_mng_batting_ball_mato", PITCHING = "008_mng_batting_pitching",
                         DEC = "009_mng_batting_dec", CURSOR = "010_mng_batting_cursor",
                         UI_CLEAR = "011_mng_batting_ui_clear", UI_BATTER_OUT = "012_mng_batting_ui_batter_out",
                         UI_FOUL = "013_mng_batting_ui_foul", UI_GOOD = "014_mng_batting_ui_good",
                         UI_EXCELLENT = "015_mng_batting_ui_excellent", UI_STRIKE = "016_mng_batting_ui_strike",
                         AMB = "017_mng_batting_amb", KAMAE_EFX = "024_mng_batting_kamae_efx",
                         PANEL_SWAY = "025_mng_batting_panel_sway";
    static constexpr Cue VOICE_START01 = "mng_batting_start01", VOICE_SWING = "mng_batting_swing",
                         VOICE_HIT = "mng_batting_hit", VOICE_HIT_MANY = "mng_batting_hit_many",
                         VOICE_FOUL = "mng_batting_foul", VOICE_GOOD = "mng_batting_good",
                         VOICE_EXCELLENT = "mng_batting_excellent", VOICE_BAD = "mng_batting_bad",
                         VOICE_AWFUL_BAD = "mng_batting_awful_bad";
    static constexpr int32_t VOICE_ID = 3;  // of the slot for the batter's voice

    static void PlaySe(const std::string& cuename, float vol = 1);
    static void PlayVoice(const std::string& cuename);
    static GameSound::SePlay PlaySeLoop(const std::string& cuename, float vol = 1);
    static void StopSeLoop(GameSound::SePlay seplay);
    static void PlayBgm(eBgm bgm_id, float vol = 1);
    static void SetBgmDuckingRate(float rate);
    static void Load();
    static void Load_Voice();
    static bool IsLoaded();
    static void Release();
};
