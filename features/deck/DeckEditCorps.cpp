#include "features/deck/DeckEditCorps.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/TowerBoost.h"
#include "framework/util/OfPlayer.h"

DeckEditCorps::DeckEditCorps(DeckEditType type, int32_t no) : m_Type(type) {
    const auto at = static_cast<size_t>(no >= 0 && no < CORPS_LIST_MAX ? no : 0);
    const auto take = [this](auto& deck) { m_CharaDbId = &deck.m_CharaDbId, m_CorpsName = &deck.m_CorpsName; };
    const auto count = [this](auto& deck) { m_TotalPower = &deck.m_TotalPower, m_LeaderPos = deck.m_LeaderPos; };
    switch (type) {
        case DeckEditType::STORY:
            take(GameUser::Corps().m_CorpsList[at]), count(GameUser::Corps().m_CorpsList[at]);
            break;
        case DeckEditType::RAID:
            take(GameUser::RaidCorps().m_CorpsList[at]);
            break;
        case DeckEditType::TOWER:
            take(GameUser::TowerCorps().m_CorpsList[at]), count(GameUser::TowerCorps().m_CorpsList[at]);
            break;
        default:
            break;
    }
}

GameCardDataAdapter* DeckEditCorps::Card(int32_t place) const {
    return Id(place) > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(Id(place)) : nullptr;
}

int32_t DeckEditCorps::CountPower() const {
    int32_t power = 0;
    for (int32_t place = 0; place < 5; ++place) {
        auto* card = Card(place);
        if (!card) continue;
        TowerBoost boost(m_Type == DeckEditType::TOWER, card);
        power += card->POwnerChara()->GetBattlePower(-1, true);
    }
    return power;
}
int32_t DeckEditCorps::TotalPower() const { return m_TotalPower ? *m_TotalPower : CountPower(); }
int32_t DeckEditCorps::Cost() const {
    int32_t cost = 0;
    for (int32_t place = 0; place < 5; ++place)
        if (auto* card = Card(place)) cost += card->POwnerChara()->GetCharaCost();
    return cost;
}
int32_t DeckEditCorps::Recount() {
    if (!m_CharaDbId) return 0;
    for (int64_t& id : *m_CharaDbId) id = std::max<int64_t>(id, 0);
    const int32_t power = CountPower();
    if (m_TotalPower) *m_TotalPower = power;
    return power;
}

HomeResource::eModeType DeckEditCorps::Header(DeckEditType type) {
    using Mode = HomeResource::eModeType;
    return type == DeckEditType::STORY   ? Mode::ORG
           : type == DeckEditType::RAID  ? Mode::RAID_ORG
           : type == DeckEditType::TOWER ? Mode::TOWER_ORG
                                         : Mode::NONE;
}
int32_t& DeckEditCorps::SelectNo(DeckEditType type) {
    static OfProgram<int32_t> none;
    return type == DeckEditType::STORY   ? GameUser::m_SelectCorpsNo
           : type == DeckEditType::RAID  ? GameUser::m_SelectRaidCorpsNo
           : type == DeckEditType::TOWER ? GameUser::m_SelectTowerCorpsNo
                                         : none = 0;
}
int32_t& DeckEditCorps::ActiveNo(DeckEditType type) {
    return type == DeckEditType::STORY   ? GameUser::Corps().m_ActiveDataNo
           : type == DeckEditType::TOWER ? GameUser::TowerCorps().m_ActiveDataNo
                                         : SelectNo(type);
}
