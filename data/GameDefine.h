/*
 * Holds the game's fixed limits and the parameters sent by the server as static members, so the
 * whole program shares one set and needs no object. SERVER_PARAM and GVG_TIME each generate a
 * field, a getter and a setter per name; the GVG_TIME setter also converts the time zone.
 * SetSystemParamAccess fills most of them from one record, and until then the getters return the
 * defaults. Both macros are undefined again after use, so they do not reach the files that include
 * this one.
 */
#pragma once
#include "engine/base/Base.h"

// Declaring the name is enough, as only a reference is taken here; the record's definition is
// needed just where its fields are read.
struct SystemParam;

// Build setting: by this the server knows the client.
#ifndef CLIENT_TOKEN
#define CLIENT_TOKEN "7c1f0b52-9d2e-4a67-8c35-e4b0a61d9f28"
#endif

// A value that the server sends with the home list; until then its default.
#define SERVER_PARAM(Type, Name, Setter, Default) \
    static inline Type m_##Name = Default;        \
    static Type Name() { return m_##Name; }       \
    static void Setter(Type value) { m_##Name = std::move(value); }

// The game's fixed limits, and the parameters that the server sends.
class GameDefine {
public:
    // Unscoped with a fixed type, so the constants serve as array sizes and compare with int32_t
    // without a cast. Every value has to fit in 32 bits.
    enum : int32_t {
        AREA_MAX = 9,
        UNIT_SELL_MAX = 99,
        ITEM_SELL_MAX = 999,
        ITEM_NUM_SHOW_MAX = 999,
        // Fixed at build time and separate from MaxMagicStone, which the server can change.
        STONE_HAVE_MAX = 999999,
        TOKU_HAVE_MAX = 999999,
        EQUIP_THRESHOLD_MAX = 99,
        DECK_UNIT_MAX = 4,
        DECK_RAID_UNIT_MAX = 5,
        DECK_DISPATCH_UNIT_MAX = 5,
        DECK_GVG_UNIT_MAX = 10,
        DECK_EXTENSION_COUNT = 5,
        DECK_NAME_MAX_LENGTH = 10,
        DECK_TOWER_UNIT_MAX = 5,
        // Two sides of 5 make the 10 of DECK_GVG_UNIT_MAX. Nothing in the code ties the two
        // numbers, so a change to one needs the other checked.
        DECK_GVG_UNIT_ONE_SIDE_MAX = 5,
        GUILD_NAME_MAX_LENGTH = 10,
        GUILD_COMMENT_MAX_LENGTH = 100,
        GUILD_SUB_MEMBER_MAX = 20,
        BTL_WAVE_MAX = 10,
        BTL_UNIT_MAX = 5,
        BTL_PLAYER_UNIT_MAX = 5,
        BTL_ENEMY_UNIT_MAX = 5,
        BTL_BOSS_MAX = 1,
        BTL_COMP_MISSION_MAX = 3,
        // Stays 10 whatever the server sends; the cost that arrives with the record goes to
        // RetryNeedMagicStone and GameOption instead.
        BTL_CONTINUE_COST = 10,
        // One fewer than the 5 of BTL_UNIT_MAX, so the two cannot stand in for each other as sizes
        // or loop bounds.
        BTL_PVP_UNIT_MAX = 4,
        BTL_SCOUT_ARENA_UNIT_MAX = 5,
        BATTLE_START_SKILL_GAGUE = 200,
        CHARA_EQUIPMENT = 3,
        POTENTIAL_ABILITY_COUNT = 3,
        MAX_LIMIT_BREAKING = 4,
        MAX_AWAKE_NUM = 4,
        CHARA_ABILITY_MAX = 5,
        CHARA_INCLUDD_EXABILITY_MAX = 10,
        CHARA_INCLUDD_EXSKILL_MAX = 18,
        PVP_BOSS_SKILL_MAX = 3,
        LEDAER_SKILL_MAX = 3,
        RESULT_MVP_VOICE_MAX = 3,
        KIZUNA_LEVEL_MAX = 3,
        BTL_ITEM_SKILL_ID_LOW = 10000,
        BTL_ITEM_SKILL_ID_HIGH = 19999,
        INPUT_CHARA_MAX_PLAYER_NAME = 10,
        // Independent of DECK_NAME_MAX_LENGTH, though both are 10; the same holds for the guild
        // name below and GUILD_NAME_MAX_LENGTH. Raising one of a pair leaves the other at its old
        // length.
        INPUT_CHARA_MAX_DECK_NAME = 10,
        INPUT_CHARA_MAX_GUILD_NAME = 10,
        INPUT_CHARA_MAX_FRIEND_ID = 8,
        INPUT_CHARA_MAX_SCOUT = 100,
        INPUT_CHARA_MAX_DISP = 20,
        C_WIN_INPUT_MAX_LENGHT = 20,
        OFFICIAL_UNIT_ID = 279,
        SPINE_ID_SHOP = 1400001,
        SPINE_ID_GACHA = 1400002,
        SPINE_ID_SECRETARY = 1400004,
        SPINE_ID_CABA_OWNER = 1400006,
        SPINE_ID_CABA_BOY = 1110300,
        SPINE_ID_MORWICK = 1100000,
    };
    // Stands outside the enum because it exceeds 2147483647, the largest int32_t. It counts single
    // units, while SetSystemParamAccess stores MaxFunds in units of 10000: this limit would be
    // 999999 there, so convert before comparing the two.
    static constexpr int64_t MONEY_HAVE_MAX = 9999999999;
    static constexpr float BTN_LONG_PRESS_TIME = 0.7f;
    // Used both to read and to write, so a converted time has the same form as the one received,
    // leading zeros included: "09:05".
    static constexpr std::string_view GVG_TIME_FORMAT = "HH:mm";

    static constexpr const char* Token = CLIENT_TOKEN;  // sent with the file-version request; never logged
    // Empty until a reply has been stored, so read it through AesIv(), which falls back on the
    // build's setting.
    static inline std::string _aesIv;                   // from the file-version reply
    static std::string AesIv();                         // Base64 of 16 bytes; until then that of the build's settings
    // Takes effect from the next call of AesIv(); texts handed out earlier are copies and keep the
    // old value.
    static void SetAesIv(std::string value) { _aesIv = std::move(value); }

    // Getters return copies, so a caller that keeps one does not see later updates. A 0 may mean
    // "not sent yet" as well as a real 0, and the getter does not tell which.
    // RecoverQPNeedMagicStone is the exception among the numbers: it starts at 20.
    SERVER_PARAM(float, CharacterLevelUpCorrection, SetCharacterLevelUpCorrection, 0)
    static inline int32_t m_RetryNeedMagicStone = 0;
    // Written out instead of using SERVER_PARAM, whose setter would only store the value. This one
    // also has to inform GameOption, and defining it in the .cpp keeps that class out of this
    // header.
    static int32_t RetryNeedMagicStone() { return m_RetryNeedMagicStone; }
    static void SetRetryNeedMagicStone(int32_t value);  // also the options' cost of a continue
    SERVER_PARAM(int32_t, CharacterNeedMagicStone, SetCharacterNeedMagicStone, 0)
    SERVER_PARAM(int32_t, CharacterCountMax, SetCharacterCountMax, 0)
    SERVER_PARAM(int32_t, CharacterChargeCount, SetCharacterChargeCount, 0)
    SERVER_PARAM(int32_t, equipNeedMagicStone, SetEquipNeedMagicStone, 0)
    SERVER_PARAM(int32_t, equipCountMax, SetEquipCountMax, 0)
    SERVER_PARAM(int32_t, equipChargeCount, SetEquipChargeCount, 0)
    SERVER_PARAM(int32_t, MaxMagicStone, SetMaxMagicStone, 0)
    SERVER_PARAM(int64_t, MaxFunds, SetMaxFunds, 0)
    SERVER_PARAM(int32_t, MaxVirtues, SetMaxVirtues, 0)
    SERVER_PARAM(int32_t, MaxItemCount, SetMaxItemCount, 0)
    SERVER_PARAM(int32_t, MaxPresentCount, SetMaxPresentCount, 0)
    SERVER_PARAM(int32_t, PresentValidTerm, SetPresentValidTerm, 0)
    SERVER_PARAM(int32_t, MaxSallyPoint, SetMaxSallyPoint, 0)
    SERVER_PARAM(int32_t, MaxFollowCount, SetMaxFollowCount, 0)
    SERVER_PARAM(int32_t, MaxFollowerCount, SetMaxFollowerCount, 0)
    SERVER_PARAM(int32_t, MaxBlockCount, SetMaxBlockCount, 0)
    SERVER_PARAM(int32_t, AbilityRankCostRate, SetAbilityRankCostRate, 0)
    SERVER_PARAM(int32_t, GvGRecoverMagicStone, SetGvGRecoverMagicStone, 0)
    SERVER_PARAM(int32_t, RecoverQPNeedMagicStone, SetRecoverQPNeedMagicStone, 20)
    SERVER_PARAM(int32_t, HostessLectureCountMax, SetHostessLectureCountMax, 0)
    SERVER_PARAM(int32_t, DispatchReturnUseMinute, SetDispatchReturnUseMinute, 0)
    SERVER_PARAM(int16_t, MaxGvgSupportPoint, SetMaxGvgSupportPoint, 0)
    SERVER_PARAM(int16_t, MaxBoostFundsSubRate, SetMaxBoostFundsSubRate, 0)
    SERVER_PARAM(int16_t, MaxBoostReturnUseSubRate, SetMaxBoostReturnUseSubRate, 0)
    SERVER_PARAM(int32_t, GvgReMatchTime, SetGvgReMatchTime, 0)
    SERVER_PARAM(int32_t, GvgRankingDisp, SetGvgRankingDisp, 0)
    SERVER_PARAM(int32_t, CouponRemainCount, SetCouponRemainCount, 0)
    SERVER_PARAM(int32_t, QuestPointRecoverySec, SetQuestPointRecoverySec, 0)
    SERVER_PARAM(int32_t, RaidRankingDisp, SetRaidRankingDisp, 0)
    SERVER_PARAM(int32_t, RaidRecoverMagicStone, SetRaidRecoverMagicStone, 0)
    SERVER_PARAM(int32_t, raidPointRecoverySec, SetRaidPointRecoverySec, 0)
    SERVER_PARAM(int32_t, tough, SetTough, 0)
    SERVER_PARAM(int32_t, LegionRankingDisp, SetLegionRankingdisp, 0)
    SERVER_PARAM(int32_t, TowerStaminaRecoverySec, SetTowerEventStaminaRecoverySec, 0)
    SERVER_PARAM(int32_t, ScoutArenaStaminaRecoverySec, SetScoutArenaEventStaminaRecoverySec, 0)
    SERVER_PARAM(int32_t, EventCirclingBonusPointMax, SetEventCirclingBonusPointMax, 0)
    SERVER_PARAM(int32_t, EventCirclingBonusTime, SetEventCirclingBonusTime, 0)
    SERVER_PARAM(int32_t, BattingDramaId, SetBattingDramaId, 0)
    SERVER_PARAM(int32_t, PvPRecoverySec, SetPvPRecoverySec, 0)
    SERVER_PARAM(int32_t, PvPDefLogListNum, SetPvPDefLogListNum, 0)
    SERVER_PARAM(int32_t, GvgBackgroundDisconnectSec, SetGvgBackgroundDisconnectSec, 0)
    SERVER_PARAM(int32_t, VipPointRate, SetVipPointRate, 0)
    SERVER_PARAM(int32_t, VipEffectPeriodMax, SetVipEffectPeriodMax, 0)
    SERVER_PARAM(int32_t, ShopCouponDiapass, SetShopCouponDiapass, 0)
    SERVER_PARAM(int32_t, ShopCouponLimitedDiapass, SetShopCouponLimitedDiapass, 0)
    SERVER_PARAM(int32_t, OldShopCouponDiapass, SetOldShopCouponDiapass, 0)
    SERVER_PARAM(int32_t, TowerRecoverMagicStone, SetTowerRecoverMagicStone, 0)
    SERVER_PARAM(int32_t, ScoutArenaStaminaMagicStone, SetScoutArenaStaminaMagicStone, 0)
    SERVER_PARAM(int32_t, ScoutArenaGuildBuffMagicStone, SetScoutArenaGuildBuffMagicStone, 0)
    SERVER_PARAM(int32_t, ScoutArenaGuildBuffUseItemId1, SetScoutArenaGuildBuffUseItemId1, 0)
    SERVER_PARAM(std::string, VipInformationUrl, SetVipInformationUrl, {})

    // "HH:mm" in the device's zone; the setters take the server's. A text of another form changes nothing.
#define GVG_TIME(Name)                             \
    static inline std::string m_##Name;            \
    static std::string Name() { return m_##Name; } \
    static void Set##Name(std::string_view value) { m_##Name = GetClientGvGTime(value).value_or(m_##Name); }
    GVG_TIME(GvgNoonTime1)
    GVG_TIME(GvgNoonTime2)
    GVG_TIME(GvgNoonTime3)
    GVG_TIME(GvgNightTime1)
    GVG_TIME(GvgNightTime2)
    GVG_TIME(GvgNightTime3)
#undef GVG_TIME
    static std::optional<std::string> GetClientGvGTime(std::string_view text);

    // Overwrites every parameter it covers, so a value stored earlier through a single setter is
    // lost. CharacterLevelUpCorrection, AbilityRankCostRate and HostessLectureCountMax are not
    // covered and keep what they have. A parameter added above needs its own line in the
    // definition, or it stays at its default after the record arrives.
    static void SetSystemParamAccess(const SystemParam& record);
};
#undef SERVER_PARAM
