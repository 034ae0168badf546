#include "data/player/CardPool.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/ParamChara.h"

GameCardDataAdapter* CardPool::FromDbId(int64_t id) {
    if (id < 0) return nullptr;
    if (m_Changes != OwnerChara::s_DbIdChanges) {
        m_Changes = OwnerChara::s_DbIdChanges;
        m_First.clear();
        for (size_t i = 0; i < m_Charas.size(); ++i)
            if (m_Charas[i].m_DbId >= 0) m_First.emplace(m_Charas[i].m_DbId, static_cast<int32_t>(i));
    }
    auto found = m_First.find(id);
    return found == m_First.end() ? nullptr : &m_Cards[found->second];
}

int32_t CardPool::HaveNum() const {
    return static_cast<int32_t>(
        std::count_if(m_Charas.begin(), m_Charas.end(), [](auto& chara) { return chara.DataID() > 0; }));
}

std::vector<GameCardDataAdapter*> CardPool::All() {
    std::vector<GameCardDataAdapter*> all;
    for (size_t i = 0; i < m_Charas.size(); ++i)
        if (m_Charas[i].DataID() != -1) all.push_back(&m_Cards[i]);
    return all;
}

std::vector<int64_t> CardPool::SameChara(int32_t charaId, int64_t without) const {
    std::vector<int64_t> ids;
    for (auto& chara : m_Charas)
        if (chara.m_DbId != -1 && chara.m_DbId != without && chara.GetMasterParam(ParamChara::DATA_ID) == charaId)
            ids.push_back(chara.m_DbId);
    return ids;
}

void CardPool::ClearAll() {
    for (auto& chara : m_Charas) chara.SetClear();
}

void CardPool::Fill(const ReplyList<UserCharaList>& list) {
    if (!list.IsPresent()) return;
    // A card for which the reply names no supports keeps those that it had, in whatever slot it comes to lie.
    std::unordered_map<int64_t, std::vector<UserSupportCharaList>> supports;
    if (std::any_of(list.begin(), list.end(), [](auto& reply) { return !reply.supportCharaList.IsPresent(); }))
        for (auto& chara : m_Charas)
            if (chara.m_DbId != -1) supports.emplace(chara.m_DbId, chara.m_SupportCharaList);
    ClearAll();
    if (list.size() > m_Cards.size())
        LogWarning("a reply has " + std::to_string(list.size()) + " characters, " + std::to_string(m_Cards.size()) +
                   " are kept");
    for (size_t i = 0; i < std::min(list.size(), m_Cards.size()); ++i) {
        auto reply = std::make_shared<UserCharaList>(list[i]);
        if (!reply->supportCharaList.IsPresent()) {
            auto kept = supports.find(reply->userCharaId);
            reply->supportCharaList = kept == supports.end() || kept->second.empty()
                                          ? ReplyList<UserSupportCharaList>(OwnerChara::SUPPORT_CHARA_MAX)
                                          : ReplyList<UserSupportCharaList>(kept->second);
        }
        m_Cards[i].SetParam(std::move(reply));
    }
}
