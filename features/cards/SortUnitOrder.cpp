// The orders and filters of the player's characters.
#include <algorithm>
#include <set>

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerTown.h"
#include "data/player/ScoutArenaGameUser.h"
#include "features/cards/MenuListStack.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "story/GameTuto.h"

namespace {
using Root = SortUnitLayoutRoot;
using Sort = SortUnitTypes::eSortType;
using Shown = Root::eDispStatusType;
using Card = GameCardDataAdapter;
constexpr int32_t OUGI_ALL_ID = -1;  // "all" among the secret skills to choose by

// What one card is compared by.
struct UnitSortParam {
    int64_t id;
    int32_t rarity;
    int64_t get_order;
    int32_t level, total_btl_power, hp, atk, def, spd, corp, special, cost, attr, ougi_id, unit_id;
    std::string name;
    int32_t love;
};

template <auto Field>
int Compare(const UnitSortParam& a, const UnitSortParam& b) {
    return a.*Field < b.*Field ? -1 : b.*Field < a.*Field;
}
enum eDirection { DOWN, UP };
constexpr struct {
    int32_t type;
    int (*compare)(const UnitSortParam&, const UnitSortParam&);
    eDirection direction;
    bool reversible;
    int32_t caption;  // common message, -1 = none
    Shown status;
} ORDERS[] = {
    {Sort::RARITY, Compare<&UnitSortParam::rarity>, DOWN, true, 230, Shown::LEVEL},
    {Sort::GET, Compare<&UnitSortParam::get_order>, DOWN, true, 231, Shown::LEVEL},
    {Sort::LEVEL, Compare<&UnitSortParam::level>, DOWN, true, 232, Shown::LEVEL},
    {Sort::TOTAL, Compare<&UnitSortParam::total_btl_power>, DOWN, true, 233, Shown::TOTAL},
    {Sort::HP, Compare<&UnitSortParam::hp>, DOWN, true, 234, Shown::HP},
    {Sort::ATK, Compare<&UnitSortParam::atk>, DOWN, true, 235, Shown::ATK},
    {Sort::DEF, Compare<&UnitSortParam::def>, DOWN, true, 236, Shown::DEF},
    {Sort::SPD, Compare<&UnitSortParam::spd>, DOWN, true, 237, Shown::SPD},
    {Sort::CORP, Compare<&UnitSortParam::corp>, DOWN, false, 243, Shown::LEVEL},
    {Sort::COST, Compare<&UnitSortParam::cost>, DOWN, true, 244, Shown::COST},
    {Sort::ATTR, Compare<&UnitSortParam::attr>, UP, true, -1, Shown::LEVEL},
    {Sort::OUGI_ID, Compare<&UnitSortParam::ougi_id>, UP, false, -1, Shown::LEVEL},
    {Sort::UNIT_ID, Compare<&UnitSortParam::unit_id>, UP, true, -1, Shown::LEVEL},
    {Sort::SPECIAL, Compare<&UnitSortParam::special>, DOWN, false, -1, Shown::LEVEL},
    {Sort::LOVE, Compare<&UnitSortParam::love>, DOWN, true, 246, Shown::KIZUNA},
    {Sort::NAME, Compare<&UnitSortParam::name>, DOWN, true, 245, Shown::LEVEL},
};
// Decide where the order itself does not.
constexpr struct {
    int (*compare)(const UnitSortParam&, const UnitSortParam&);
    eDirection direction;
} TIES[] = {{Compare<&UnitSortParam::rarity>, DOWN},
            {Compare<&UnitSortParam::level>, DOWN},
            {Compare<&UnitSortParam::attr>, UP},
            {Compare<&UnitSortParam::unit_id>, UP},
            {Compare<&UnitSortParam::get_order>, DOWN}};

auto* OrderOf(int32_t type) {
    auto found = std::ranges::find(ORDERS, type, [](auto& order) { return order.type; });
    return found == std::end(ORDERS) ? nullptr : found;
}

bool IsFirstChoice() {  // the tutorial that has the first card strengthened
    auto* tutorial = GameTuto::Instance();
    return tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
}
bool IsScoutArena() {
    auto list = MenuListStack::NowArgument();
    return list && list->m_UseTabType == MenuListStack::eUseTabType::SCOUT_ARENA_UNIT_ONLY_MULTI;
}
int32_t OugiOf(const Card& card) { return card.GetCardSkillData(Card::SkillKind::OUGI, false).Id; }

UnitSortParam ParamOf(int64_t id) {
    const bool arena = IsScoutArena();
    const Card& card = arena ? *ScoutArenaGameUser::GetOwnerCharaFromDbId(id) : *GameUser::GetOwnerCharaFromDbId(id);
    const OwnerChara& owner = *card.POwnerChara();
    const ParamChara& chara = *owner.GetMasterParam();
    const auto stat = [&](int32_t item) {
        return owner.GetParamAddLevel(item, owner.Level(), owner.AwakeNum(), owner.LimitBreakNum(), true, true);
    };
    UnitSortParam param{};
    param.id = id;
    param.rarity = chara.GetParam(ParamChara::RARITY);
    param.get_order = owner.DbId();
    param.level = owner.Level();
    param.total_btl_power = owner.GetBattlePower(owner.Level(), true);
    param.hp = stat(ParamChara::HP);
    param.atk = stat(ParamChara::ATTACK);
    param.def = stat(ParamChara::DEFENSE);
    param.spd = stat(ParamChara::ACT_GAUGE_SPEED);
    param.cost = chara.GetParam(ParamChara::NEED_BP);
    param.attr = chara.GetParam(ParamChara::TYPE);
    param.unit_id = chara.GetParam(ParamChara::DATA_ID);
    if (auto* person = chara.GetPerson()) param.name = person->m_NameKana;
    if (auto* person = chara.GetPerson(true)) param.love = person->m_KizunaPointNow;
    if (arena) {
        param.special = ScoutArenaGameUser::ChkEventCharaId(param.unit_id);
        return param;
    }
    param.special = GameUser::ChkEventCharaId(param.unit_id);
    if (auto* ougi = GameParam::GetOugiFromDataIdOrNull(OugiOf(card)))
        param.ougi_id = ougi->GetParam(ParamOugi::eParam::NO);
    param.corp = GameUser::Corps().CheckCharacterCoop(id)      ? 3
                 : GameUser::GvGCorps().CheckCharacterCoop(id) ? 2
                 : GameUser::Town().CheckCharacterCoop(id)     ? 1
                                                               : 0;
    return param;
}

// Bits of which one has to fit; 0 and less: all do.
bool Passes(int32_t bits, int32_t bit) { return bits < 1 || (bits >> std::clamp(bit, 0, 31) & 1); }
bool PassesTypes(const OwnerChara& owner, size_t use) {
    return Passes(GameOption::m_UnitSortFilter[use], owner.GetMasterParam(ParamChara::TYPE) - 1) &&
           Passes(GameOption::m_UnitSortTypeFilter[use], owner.GetMasterParam(ParamChara::ATK_TYPE));
}
size_t UseOf(int32_t use_type) { return static_cast<size_t>(std::clamp(use_type, 0, GameOption::UNIT_LISTS - 1)); }
}  // namespace

bool SortUnitLayoutRootForm::ChkNeedReverse(int32_t type) {
    auto* order = OrderOf(type);
    return !order || order->reversible;
}

void SortUnitLayoutRootForm::SortId(std::vector<int64_t>& id_list, int32_t type) {
    auto* order = OrderOf(type);
    std::vector<UnitSortParam> list;
    for (int64_t id : id_list) list.push_back(ParamOf(id));
    std::ranges::stable_sort(list, [&](auto& a, auto& b) {
        const auto decide = [&](auto& by) { return by.direction == DOWN ? -by.compare(a, b) : by.compare(a, b); };
        int result = order ? decide(*order) : 0;
        for (auto& tie : TIES)
            if (result == 0) result = decide(tie);
        return result < 0;
    });
    std::ranges::transform(list, id_list.begin(), &UnitSortParam::id);
}

void SortUnitLayoutRoot::SortId(std::vector<int64_t>& id_list, int32_t use_type, int64_t first_id,
                                bool is_ougi_select) {
    const size_t use = UseOf(use_type);
    const bool tutorial = IsFirstChoice();
    const int32_t type = tutorial ? Sort::GET : is_ougi_select ? Sort::OUGI_ID : GameOption::m_UnitSortType[use];
    const bool reverse =
        SortUnitLayoutRootForm::ChkNeedReverse(type) && (tutorial || GameOption::m_UnitSortReverse[use]);

    std::vector<int64_t> special, others;
    for (int64_t id : id_list) {
        const bool arena = use_type == eUseType::SCOUTARENA_CORP;
        const auto master = [](const Card* card) { return card->POwnerChara()->DataID(); };
        const bool first =
            GameOption::m_UnitSortSpecial[use] &&
            (arena ? ScoutArenaGameUser::ChkEventCharaId(master(ScoutArenaGameUser::GetOwnerCharaFromDbId(id)))
                   : GameUser::ChkEventCharaId(master(GameUser::GetOwnerCharaFromDbId(id))));
        (first ? special : others).push_back(id);
    }
    SortUnitLayoutRootForm::SortId(special, Sort::SPECIAL);
    SortUnitLayoutRootForm::SortId(others, type);
    if (reverse) std::ranges::reverse(others);
    id_list = std::move(special);
    id_list.insert(id_list.end(), others.begin(), others.end());

    auto found = first_id < 0 ? id_list.end() : std::ranges::find(id_list, first_id);
    if (found != id_list.end()) std::rotate(id_list.begin(), found, found + 1);
}

bool SortUnitLayoutRoot::IsFilterDbId(int64_t dbid, int32_t use_type, bool is_ougi_id_filter) {
    if (IsFirstChoice()) return true;
    const Card& card = *GameUser::GetOwnerCharaFromDbId(dbid);
    const OwnerChara& owner = *card.POwnerChara();
    if (is_ougi_id_filter) {
        auto& chosen = GameOption::m_UnitOugiIdFilterTable;
        const auto is = [&](int32_t id) { return chosen.contains(id) && chosen.at(id); };
        return is(OUGI_ALL_ID) || is(OugiOf(card));
    }
    const size_t use = UseOf(use_type);
    if (const int32_t places = GameOption::m_UnitEquipSort[use]; places >= 1) {
        bool wears = false;
        for (int32_t place = 0; place < SortUnitLayoutRootForm::FILTER_EQUIP_NUM; ++place)
            wears |= (places >> place & 1) && owner.GetEquipParam(place);
        if (!wears) return false;
    }
    const int32_t ougi = GameOption::m_UnitOugiSort[use];
    if (ougi != eSortOugiType::ALL && (ougi == eSortOugiType::HAVE) != (OugiOf(card) > 0)) return false;
    return PassesTypes(owner, use);
}

bool SortUnitLayoutRoot::IsFilterScoutArenaDbId(int64_t dbid, int32_t use_type) {
    return IsFirstChoice() ||
           PassesTypes(*ScoutArenaGameUser::GetOwnerCharaFromDbId(dbid)->POwnerChara(), UseOf(use_type));
}

std::string SortUnitLayoutRoot::GetSortTypeText(int32_t use_type) {
    auto* order = OrderOf(IsFirstChoice() ? Sort::GET : GameOption::m_UnitSortType[UseOf(use_type)]);
    return order && order->caption >= 0 ? GameMessage::GetComMes(order->caption) : "";
}
SortUnitLayoutRoot::eDispStatusType SortUnitLayoutRoot::GetDispStatusType(int32_t sortType) {
    auto* order = OrderOf(sortType);
    return order ? order->status : Shown::LEVEL;
}
