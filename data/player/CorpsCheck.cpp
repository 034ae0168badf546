#include "data/player/CorpsCheck.h"

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

bool CorpsCheck::CheckCharacterCoop(int64_t chara_dbid) const {
    for (auto& deck : Decks())
        if (deck.Has(chara_dbid)) return true;
    return false;
}

bool CorpsCheck::IsSameDeck(int64_t unitDbId1, int64_t unitDbId2) const {
    for (auto& deck : Decks())
        if (deck.Has(unitDbId1) && deck.Has(unitDbId2)) return true;
    return false;
}

bool CorpsCheck::CheckEnableSetSupportCharaInDeck(int64_t baseUnitDbId, int32_t charaId) const {
    for (auto& deck : Decks()) {
        if (!deck.Has(baseUnitDbId)) continue;
        for (int64_t id : deck) {
            const GameCardDataAdapter* card = id > 0 ? Card(id) : nullptr;
            if (!card) continue;
            if (CharaId(*card) == charaId) return true;
            for (auto& support : card->POwnerChara()->m_SupportCharaList)
                if (support.mCharaId == charaId) return true;
        }
    }
    return false;
}

bool CorpsCheck::SamePersonInDecks(int64_t chara_dbid) const {
    const GameCardDataAdapter* own = chara_dbid == 0 ? nullptr : Card(chara_dbid);
    if (!own || !own->POwnerChara()->GetMasterParam()) return false;
    const int32_t person = own->POwnerChara()->GetMasterParam(ParamChara::PERSONAL_ID);
    for (auto& deck : Decks())
        for (int64_t id : deck) {
            const GameCardDataAdapter* card = Card(id);
            if (card && card->POwnerChara()->GetMasterParam() &&
                card->POwnerChara()->GetMasterParam(ParamChara::PERSONAL_ID) == person)
                return true;
        }
    return false;
}

GameCardDataAdapter* CorpsCheck::Card(int64_t dbId) const { return GameUser::GetOwnerCharaFromDbIdOrNull(dbId); }
int32_t CorpsCheck::CharaId(const GameCardDataAdapter& card) const {
    return card.POwnerChara()->GetMasterParam(ParamChara::DATA_ID);
}

std::string DefaultCorpsName(int32_t deckNo) { return GameMessage::GetComMes(common_CorpsNumber, {deckNo + 1}); }
