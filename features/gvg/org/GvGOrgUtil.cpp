#include "features/gvg/org/GvGOrgUtil.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"

using Type = GvGOrgUtil::eRecommendType;
using Card = const OwnerChara*;
using Kind = GameCardDataAdapter::SkillKind;

namespace {
int32_t Power(Card card) { return card->GetBattlePower(card->Level(), true); }
int32_t Stat(Card card, int32_t item) { return card->GetParamAddLevel(item, -1, -1, -1, true, true); }
int32_t Attack(Card card) { return Stat(card, ParamChara::ATTACK); }
int32_t Defence(Card card) { return Stat(card, ParamChara::DEFENSE); }
template <int32_t type>
int32_t Is(Card card) {
    return card->GetMasterParam(ParamChara::ATK_TYPE) == type;
}

// Whether his special move is of the kind that the deck is for.
bool HasPriorityOugi(Card card, int32_t type) {
    const auto* owned = GameUser::GetOwnerCharaFromDbIdOrNull(card->DbId());
    const int32_t id = !owned                  ? 0
                       : card->UseOugi2Skill() ? owned->GetCardSkillData(Kind::OUGI2, false).Id
                                               : card->GetCurrentSkillId(Kind::OUGI);
    const auto* ougi = GameParam::GetOugiFromDataIdOrNull(id);
    return ougi && ougi->GetParam(ParamOugi::eParam::POLIVY_TYPE) == type + 1;
}

// The best first: by whether their special move suits, then by each key in turn.
using Keys = std::vector<int32_t (*)(Card)>;
struct Order {
    Keys suited, others;  // the second for cards whose move does not suit; empty: the same
};
void Sort(std::vector<Card>& cards, int32_t type, const Order& order) {
    std::map<Card, std::vector<int32_t>> worth;
    for (Card card : cards) {
        auto& values = worth[card];
        const bool suits = type != Type::RECOMMEND && HasPriorityOugi(card, type);
        values.push_back(suits);
        for (auto key : suits || order.others.empty() ? order.suited : order.others) values.push_back(key(card));
    }
    std::ranges::stable_sort(cards, [&](Card a, Card b) { return worth[a] > worth[b]; });
}

// One special move helps five times at most: then somebody with another one comes first.
class OugiQuantityChecker {
public:
    bool CheckOugiQuantity(int32_t id) {
        constexpr int32_t OUGI_LEVEL_MAX = 5;
        int32_t& count = m_Counts[id];
        return count >= OUGI_LEVEL_MAX || (++count, false);
    }

private:
    std::map<int32_t, int32_t> m_Counts;
};
void Fill(std::vector<int64_t>& side, std::vector<Card>& cards, OugiQuantityChecker& ougis, bool leavesOne) {
    const auto ougi = [](Card card) { return card->GetCurrentSkillId(Kind::OUGI); };
    for (int32_t pick = 0; pick < OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE; ++pick) {
        if (cards.empty() || (leavesOne && cards.size() == 1)) return;
        auto taken = cards.begin();
        if (const int32_t head = ougi(*taken); ougis.CheckOugiQuantity(head)) {
            taken = std::ranges::find_if(cards, [&](Card card) { return ougi(card) != head; });
            if (taken == cards.end()) taken = cards.begin();
        }
        side.push_back((*taken)->DbId());
        cards.erase(taken);
    }
}
}  // namespace

std::vector<Card> GvGOrgUtil::Candidates() {
    std::vector<Card> pool, taken;
    for (int32_t i = 0; i < GameUser::OWNER_CHARA_MAX; ++i) {
        auto* card = GameUser::GetOwnerCharaOrNull(i);
        Card chara = card ? card->POwnerChara() : nullptr;
        if (chara && chara->DbId() >= 1 && chara->GetMasterParam(ParamChara::CARD_TYPE) == 0 &&
            !CharacterUtils::IsSetSupportDeck(chara->DbId()))
            pool.push_back(chara);
    }
    std::ranges::stable_sort(pool, std::greater(), &Power);
    std::set<int32_t> used;
    for (Card card : pool) {
        if (std::ssize(taken) == OwnerGvGCorps::CORPS_UNIT_MAX_FOR_AUTO_SELECT) break;
        const int32_t learned = card->UseLearnSkill() ? card->LearnSkillCharaDataId() : 0;
        if (used.contains(card->DataID()) || (learned >= 1 && used.contains(learned)) ||
            std::ranges::any_of(taken, [&](Card other) {
                return CharacterUtils::IsHaveSameSupportChara(other->DbId(), card->DbId()) ||
                       CharacterUtils::isSameChara_SupportCharac(other->DataID(), card->DataID(),
                                                                 other->m_SupportCharaList, card->m_SupportCharaList);
            }))
            continue;
        taken.push_back(card);
        used.insert(card->DataID());
        if (learned >= 1) used.insert(learned);
    }
    return taken;
}

GvGOrgUtil::Sides GvGOrgUtil::GetAtkDefDbIdList(eRecommendType type, std::vector<Card> cards) {
    using Atk = CharacterUtils::eAttackType;
    struct Plan {
        bool defenceFirst;
        Order first, second;
    };
    static const Plan PLANS[] = {
        {false, {{&Attack}, {}}, {{&Power}, {&Attack}}},
        {true, {{&Defence}, {}}, {{&Power}, {}}},
        {false, {{&Is<Atk::ASSISTANCE>, &Is<Atk::DEFFENSE>, &Is<Atk::RECOVER>, &Power}, {}}, {{&Power}, {}}},
        {false, {{&Attack}, {}}, {{&Power}, {}}},
        {false, {{&Attack}, {}}, {{&Power}, {}}}};
    const int32_t kind = type >= Type::ANNIHILATION && type < Type::RECOMMEND ? type : Type::RECOMMEND;
    const Plan& plan = PLANS[kind];
    Sides sides;
    OugiQuantityChecker ougis;
    Sort(cards, kind, plan.first);
    Fill(plan.defenceFirst ? sides.defence : sides.attack, cards, ougis, true);
    Sort(cards, kind, plan.second);
    Fill(plan.defenceFirst ? sides.attack : sides.defence, cards, ougis, false);
    return sides;
}
