/*
 * Fills GameDefine's static values from one SystemParam record and holds the few accessors that
 * need other classes. Most fields are copied as they are; funds change their unit, the GvG times
 * change their zone, and the retry cost is also passed on to GameOption. The GvG times are
 * converted once, on being stored, so the zone offsets of GameClock must be set before the record
 * is applied.
 */
#include "data/GameDefine.h"

#include "data/DataKeys.h"
#include "data/GameClock.h"
#include "data/Records.h"
#include "data/player/GameOption.h"
#include "engine/base/DateTime.h"

// The build's setting serves while nothing is stored; storing an empty text brings it back.
std::string GameDefine::AesIv() { return _aesIv.empty() ? DATA_AES_IV : _aesIv; }

// Writing m_RetryNeedMagicStone directly would leave GameOption with the old cost.
void GameDefine::SetRetryNeedMagicStone(int32_t value) {
    m_RetryNeedMagicStone = value;
    GameOption::SetContinueCost(value);
}

std::optional<std::string> GameDefine::GetClientGvGTime(std::string_view text) {
    auto time = DateTime::Parse(text, GVG_TIME_FORMAT);
    if (!time) return std::nullopt;
    // The text has only a time of day, so today's date is lent to it for the zone shift and
    // dropped again on output. From a server at UTC+9 to a device at UTC, "08:00" becomes 23:00 of
    // the day before and is returned as "23:00".
    return GameClock::ToClientTime(DateTime::Today() + time->TimeOfDay()).ToText(GVG_TIME_FORMAT);
}

void GameDefine::SetSystemParamAccess(const SystemParam& record) {
    SetRetryNeedMagicStone(record.retryNeedMagicStone);
    m_CharacterNeedMagicStone = record.characterNeedMagicStone;
    m_CharacterCountMax = record.characterCountMax;
    m_CharacterChargeCount = record.characterChargeCount;
    m_equipNeedMagicStone = record.equipNeedMagicStone;
    m_equipCountMax = record.equipCountMax;
    m_equipChargeCount = record.equipChargeCount;
    m_MaxMagicStone = record.maxMagicStone;
    m_MaxVirtues = record.maxVirtues;
    m_MaxItemCount = record.maxItemCount;
    m_MaxPresentCount = record.maxPresentCount;
    m_PresentValidTerm = record.presentValidTerm;
    m_MaxSallyPoint = record.maxSallyPoint;
    m_MaxFollowCount = record.maxFollowCount;
    m_MaxFollowerCount = record.maxFollowerCount;
    m_MaxBlockCount = record.maxBlockCount;
    m_GvGRecoverMagicStone = record.gvgRecoverMagicStone;
    m_RecoverQPNeedMagicStone = record.recoverQPNeedMagicStone;
    m_DispatchReturnUseMinute = record.dispatchReturnUseMinute;
    // These three fields are 16 bits wide, so the record's values have to stay within 32767.
    m_MaxGvgSupportPoint = static_cast<int16_t>(record.maxGvgSupportPoint);
    m_MaxBoostFundsSubRate = static_cast<int16_t>(record.maxBoostFundsSubRate);
    m_MaxBoostReturnUseSubRate = static_cast<int16_t>(record.maxBoostReturnUseSubRate);
    m_GvgReMatchTime = record.gvgReMatchTime;
    m_GvgRankingDisp = record.gvgRankingDisp;
    m_CouponRemainCount = record.couponRemainCount;
    m_QuestPointRecoverySec = record.questPointRecoverySec;
    m_RaidRankingDisp = record.raidRankingDisp;
    m_RaidRecoverMagicStone = record.raidRecoverMagicStone;
    m_raidPointRecoverySec = record.raidPointRecoverySec;
    m_TowerStaminaRecoverySec = record.towerEventPointRecoverySec;
    m_tough = record.tough;
    m_ScoutArenaStaminaRecoverySec = record.scoutArenaPointRecoverySec;
    m_EventCirclingBonusPointMax = record.maxCircleBonusPoint;
    m_EventCirclingBonusTime = record.circleBonusTime;
    m_BattingDramaId = record.battingDramaId;
    m_LegionRankingDisp = record.legionFeverRankingDisp;
    m_PvPRecoverySec = record.pvpPointRecoverySec;
    m_GvgBackgroundDisconnectSec = record.gvgBackgroundDisconnectSec;
    m_VipPointRate = record.vipPointRate;
    m_VipEffectPeriodMax = record.vipEffectPeriodMax;
    m_VipInformationUrl = record.vipInformationUrl;
    m_ShopCouponDiapass = record.shopCouponDiapass;
    m_ShopCouponLimitedDiapass = record.shopCouponLimitedDiapass;
    m_OldShopCouponDiapass = record.oldShopCouponDiapass;
    m_TowerRecoverMagicStone = record.towerEventPointUseMagicStone;
    m_ScoutArenaStaminaMagicStone = record.scoutArenaPointUseMagicStone;
    m_ScoutArenaGuildBuffMagicStone = record.scoutArenaGuildBuffUseMagicStone;
    m_ScoutArenaGuildBuffUseItemId1 = record.scoutArenaGuildBuffUseItemId1;
    // Kept in units of 10000 with the remainder cut off: 25000 becomes 2. SetMaxFunds does not
    // divide, so it has to be given the reduced number.
    m_MaxFunds = record.maxFunds / 10000;
    // Not part of the record: each call puts back 10, whatever SetPvPDefLogListNum stored before.
    m_PvPDefLogListNum = 10;
    // These go through the setters because the texts need converting to the device's zone. One
    // that does not parse keeps the earlier time.
    SetGvgNoonTime1(record.gvgNoonTime1);
    SetGvgNoonTime2(record.gvgNoonTime2);
    SetGvgNoonTime3(record.gvgNoonTime3);
    SetGvgNightTime1(record.gvgNightTime1);
    SetGvgNightTime2(record.gvgNightTime2);
    SetGvgNightTime3(record.gvgNightTime3);
}
