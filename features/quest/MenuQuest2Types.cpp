#include "features/quest/MenuQuest2Types.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "features/status/CardDataUtil.h"
#include "net/commands/Quest.h"

using Quest = MenuQuest2Types::sUserQuestList;
using Helper = MenuQuest2Types::sReserveUnitList;

namespace {
template <class To, class From>
void Copy(To& to, const From& from) {
    to = static_cast<To>(from);
}
}  // namespace

// --- Quests

template <class Reply>
void Quest::Take(const Reply& quest) {
#define X(Name) Copy(Name, quest.Name)
    X(questName);
    X(homeQuestName);
    X(endDt);
    X(sallyType);
    X(sallyItemId);
    X(sallyKind);
    X(sallyVal1);
    X(sallyVal2);
    X(sallyVal3);
    X(sallyVal4);
    X(cost);
    X(clRewardKind);
    X(clRewardValue);
    X(clRewardCount);
    X(readStatus);
    X(sallyLimit);
    X(sallyCount);
    X(clearCount);
    X(compFlg);
    X(attainFlg1);
    X(attainFlg2);
    X(attainFlg3);
    X(attainKind1);
    X(attainKind2);
    X(attainKind3);
    X(attainVal1);
    X(attainVal2);
    X(attainVal3);
    X(battleFlg);
    X(beforeDramaId);
    X(afterDramaId);
    X(recommendForce);
    X(cKind1);
    X(cId1);
    X(cVal1);
    X(cKind2);
    X(cId2);
    X(cVal2);
    X(cKind3);
    X(cId3);
    X(cVal3);
    X(enemyTrend1);
    X(enemyTrend2);
    X(enemyTrend3);
    X(enemyTrend4);
    X(enemyTrend5);
    X(mCharacterId);
    X(level);
    X(sallyFlg);
    X(compRewardKind);
    X(compRewardValue);
    X(compRewardCount);
    X(continueCount);
    X(waveCount);
    X(acquireFunds);
    X(backImgId);
    X(charaImgId);
    X(bossFlg);
    X(unlockFlg);
    X(unlockItemId);
    if constexpr (requires { quest.reserveUnitUseFlg; }) noSupportFlg = quest.reserveUnitUseFlg == 1;
}
template void Quest::Take(const NetQuestGetQuest::DecodeData&);
template void Quest::Take(const NetQuestSelectCirclSquare::DecodeData&);

Quest::sUserQuestList(const UQstList& quest) {
    Take(quest);
    X(userQuestId);
    X(mQuestId);
    X(corpsUseType);
    X(questType);
#undef X
    clearHistoryFlg = quest.showClearParty == 1;
    noSallyRepetFlg = quest.repeatQuestLimit == 1;
    for (auto& unit : quest.pveFixCrpList) pveFixedCorpsList.push_back({unit.unitNo, unit.mCharaId, unit.level});
    if (mCharacterId >= 1) supportCharaList.push_back({mCharacterId, level});
}

// --- Helpers

Helper::sReserveUnitList() = default;
Helper::sReserveUnitList(const sReserveUnitList&) = default;
Helper::sReserveUnitList(sReserveUnitList&&) noexcept = default;
Helper& Helper::operator=(const sReserveUnitList&) = default;
Helper& Helper::operator=(sReserveUnitList&&) noexcept = default;
Helper::~sReserveUnitList() = default;

Helper Helper::Plain(const RsvUnitList& unit) {
    Helper to;
    const auto& card = unit.charaList;
    const auto &normal = card.normalSkillList, &extra = card.extraSkillList;
#define X(From, Name) Copy(to.Name, From.Name)
    X(unit, userId);
    X(unit, unitType);
    X(unit, playerName);
    X(unit, playerLevel);
    X(unit, lastAccessDate);
    X(unit, rewardKind);
    X(unit, rewardValue);
    X(unit, rewardCount);
    X(card, mCharaId);
    X(card, awaken);
    X(card, transcends);
    X(card, levelMax);
    X(card, level);
    X(normal, heatActionSkillLv);
    X(normal, heatActionSkill2Lv);
    X(normal, skillAttackLv);
    X(normal, leaderAbilityLv);
    X(normal, abilityALv);
    X(normal, abilityBLv);
    X(normal, abilityCLv);
    X(normal, abilityDLv);
    X(normal, abilityELv);
    X(card, learnSkillAttackId);
    X(card, learnMCharacterId);
    X(card, learnSkillExtraFlg);
    X(card, learnSkillEnableFlg);
#undef X
#define X(Name, From) Copy(to.Name, extra.From)
    X(ExHeatActionSkillLv, heatActionSkillLv);
    X(ExHeatActionSkill2Lv, heatActionSkill2Lv);
    X(ExSkillAttackLv, skillAttackLv);
    X(ExLeaderAbilityLv, leaderAbilityLv);
    X(ExAbilityALv, abilityALv);
    X(ExAbilityBLv, abilityBLv);
    X(ExAbilityCLv, abilityCLv);
    X(ExOugiLv, secretSkillLv);
    X(learnSkillExLv, learnSkillAttackLv);
#undef X
    to.learnSkillLv = normal.learnSkillAttackLv;
#define X(No)                                             \
    to.mEquipId##No = card.equipId##No.mEquipId;          \
    Copy(to.equipLevel##No, card.equipId##No.equipLevel); \
    to.equipAbilityLevel##No = card.equipId##No.equipAbilityLevel
    X(1);
    X(2);
    X(3);
#undef X
    return to;
}

Helper::sReserveUnitList(const RsvUnitList& unit) : sReserveUnitList(Plain(unit)) {
    const UserCharaEquipList* worn[] = {&unit.charaList.equipId1, &unit.charaList.equipId2, &unit.charaList.equipId3};
    std::array<int32_t, 3>* abilities[] = {&equipPotenAbility1, &equipPotenAbility2, &equipPotenAbility3};
    for (size_t slot = 0; slot < std::size(worn); ++slot) {
        auto& list = worn[slot]->potentialAbilityList;
        for (size_t i = 0; i < std::min<size_t>(list.size(), 3); ++i) (*abilities[slot])[i] = list[i].mAbilityId;
    }
    Recompute();
    if (!unit.charaList.supportCharaList.IsPresent()) {
        LogError("MenuQuest2::charaData.supportCharaList is null!");
        return;
    }
    constexpr size_t PLACES = 4;
    supportCharaList = unit.charaList.supportCharaList;
    if (supportCharaList.empty()) supportCharaList.resize(PLACES);
}

Helper::sReserveUnitList(const sSupportCharaList& lent) {
    constexpr int32_t TOKU = 5;
    mCharaId = static_cast<int16_t>(lent.supportCharaId);
    playerLevel = level = static_cast<int16_t>(lent.supportLv);
    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(mCharaId); chara && chara->GetPerson())
        playerName = chara->GetPerson()->GetFullName();
    for (auto* skill : {&heatActionSkillLv, &heatActionSkill2Lv, &skillAttackLv, &leaderAbilityLv, &abilityALv,
                        &abilityBLv, &abilityCLv, &abilityDLv, &abilityELv})
        *skill = 1;
    rewardKind = TOKU;
    supportCharaFlg = true;
    battlePower = GetBattlePower(false);
}

int32_t Helper::GetBattlePower(bool withSupport) const {
    auto* chara = GameParam::GetCharaFromDataIdOrNull(mCharaId);
    return !chara ? 0
                  : chara->GetBattlePower(level, awaken, transcends, heatActionSkillLv, skillAttackLv, abilityALv,
                                          abilityBLv, abilityCLv, abilityDLv, abilityELv, mEquipId1, equipLevel1,
                                          mEquipId2, equipLevel2, mEquipId3, equipLevel3, ExHeatActionSkillLv,
                                          ExSkillAttackLv, ExAbilityALv, ExAbilityBLv, ExAbilityCLv, ExOugiLv,
                                          ExLeaderAbilityLv, withSupport ? &supportCharaList : nullptr);
}

UserCharaList Helper::ToUserChara() const {
    auto adapter = CardDataUtil::GetReserveUnit2CardDataAdapter(*this);
    UserCharaList unit = *adapter->POwnerChara()->CharaList();
    unit.learnSkillAttackId = learnSkillAttackId, unit.learnMCharacterId = learnMCharacterId;
    unit.learnSkillExtraFlg = learnSkillExtraFlg, unit.learnSkillEnableFlg = learnSkillEnableFlg;
    unit.normalSkillList.learnSkillAttackLv = learnSkillLv, unit.extraSkillList.learnSkillAttackLv = learnSkillExLv;
    for (auto [equip, abilities] : {std::pair{&unit.equipId1, &equipPotenAbility1},
                                    {&unit.equipId2, &equipPotenAbility2},
                                    {&unit.equipId3, &equipPotenAbility3}})
        for (int32_t id : *abilities)
            if (id > 0) equip->potentialAbilityList.push_back({id});
    return unit;
}

void Helper::Recompute() {
    battlePower = GetBattlePower(false);
    auto* chara = GameParam::GetCharaFromDataIdOrNull(mCharaId);
    if (!chara) return;
    rare = chara->GetParam(ParamChara::RARITY);
    const auto base = [&](int32_t item) { return chara->GetParamAddLevel(item, level, awaken, transcends); };
    const int32_t stats[] = {base(ParamChara::HP), base(ParamChara::ATTACK), base(ParamChara::DEFENSE),
                             base(ParamChara::ACT_GAUGE_SPEED)};
    hp = stats[0], atk = stats[1], def = stats[2], spd = stats[3];
    for (auto [id, itsLevel] :
         {std::pair{mEquipId1, equipLevel1}, {mEquipId2, equipLevel2}, {mEquipId3, equipLevel3}}) {
        auto* equip = id >= 1 ? GameParam::GetEquipFromDataIdOrNull(id) : nullptr;
        if (!equip) continue;
        int32_t more[4] = {};
        equip->GetEffectAddParam(more[0], more[1], more[2], more[3], itsLevel, stats[0], stats[1], stats[2], stats[3],
                                 -1);
        hp += more[0], atk += more[1], def += more[2], spd += more[3];
    }
}
