#include "data/player/TowerBoost.h"

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

TowerBoost::TowerBoost(bool inTower, GameCardDataAdapter* card) {
    using Kind = GameCardDataAdapter::SkillKind;
    const OwnerChara* owner = card ? card->POwnerChara() : nullptr;
    if (!inTower || !owner || !owner->CharaList() ||
        !GameUser::ChkEventCharaId(owner->GetMasterParam(ParamChara::DATA_ID)))
        return;
    m_Card = card;
    m_Marked = card->m_IsBoostedStatus;
    const std::shared_ptr<UserCharaList> record = owner->CharaList();
    m_Before = std::make_unique<UserCharaList>(*record);
    const auto raise = [&](int32_t& value, int32_t least) {
        if (value < least) value = least, card->m_IsBoostedStatus = true;
    };
    raise(record->level, OwnerChara::TOWER_BOOSTED_LEVEL);
    raise(record->awaken, OwnerChara::TOWER_BOOSTED_AWAKEN);
    raise(record->transcends, OwnerChara::TOWER_BOOSTED_TRANSCENDS);
    auto& skills = record->normalSkillList;
    for (auto [level, kind] : {std::pair{&skills.skillAttackLv, Kind::SKILLATTACK},
                               {&skills.heatActionSkillLv, Kind::HEATACTION},
                               {&skills.heatActionSkill2Lv, Kind::HEATACTIONB},
                               {&skills.abilityALv, Kind::ABILITYA},
                               {&skills.abilityBLv, Kind::ABILITYB},
                               {&skills.abilityCLv, Kind::ABILITYC}})
        *level = std::max(*level, card->GetCardNormalSkillData(kind).MaxLevel);
    card->SetParam(record);
}
TowerBoost::~TowerBoost() {
    if (!m_Card) return;
    const std::shared_ptr<UserCharaList> record = m_Card->POwnerChara()->CharaList();
    *record = *m_Before;
    m_Card->SetParam(record);
    m_Card->m_IsBoostedStatus = m_Marked;
}
