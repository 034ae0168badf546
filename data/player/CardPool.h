#pragma once
#include <unordered_map>

#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "engine/base/ReplyList.h"

// The owned characters of one store with their views; view i wraps character i.
class CardPool {
public:
    CardPool(std::vector<OwnerChara>& charas, std::vector<GameCardDataAdapter>& cards)
        : m_Charas(charas), m_Cards(cards) {}

    GameCardDataAdapter* AtOrNull(int32_t index) {
        return index >= 0 && index < static_cast<int32_t>(m_Cards.size()) ? &m_Cards[index] : nullptr;
    }
    GameCardDataAdapter* OrFirst(GameCardDataAdapter* card) { return card ? card : &m_Cards.front(); }
    GameCardDataAdapter* FromDbId(int64_t id);
    int32_t HaveNum() const;
    std::vector<GameCardDataAdapter*> All();
    // The db ids of the cards of a character, without one of them.
    std::vector<int64_t> SameChara(int32_t charaId, int64_t without) const;
    void ClearAll();
    void Fill(const ReplyList<UserCharaList>& list);

private:
    std::vector<OwnerChara>& m_Charas;
    std::vector<GameCardDataAdapter>& m_Cards;
    std::unordered_map<int64_t, int32_t> m_First;
    uint32_t m_Changes = UINT32_MAX;
};

template <class T>
std::vector<T> MakePool(int32_t size) {
    std::vector<T> pool;
    pool.reserve(size);
    for (int32_t i = 0; i < size; ++i) pool.emplace_back(i);
    return pool;
}
inline std::vector<GameCardDataAdapter> MakeCards(std::vector<OwnerChara>& charas) {
    std::vector<GameCardDataAdapter> cards;
    cards.reserve(charas.size());
    for (auto& chara : charas) cards.emplace_back(&chara);
    return cards;
}
