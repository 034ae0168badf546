#include "features/cards/SortEquipLayoutRoot.h"

#include <algorithm>

#include "battle/core/BtlMasterEnums.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"

using Sort = SortEquipTypes::eSortType;
using Window = SortEquipTypes::eSortWindowType;

const std::vector<int32_t> SortEquipLayoutRoot::WeponSortType{Sort::RARITY, Sort::GET, Sort::LV, Sort::ATK},
    SortEquipLayoutRoot::ArmorSortType{Sort::RARITY, Sort::GET, Sort::LV, Sort::HP, Sort::DEF},
    SortEquipLayoutRoot::AccessrySortType{Sort::RARITY, Sort::GET, Sort::LV, Sort::HP, Sort::ATK, Sort::DEF};

namespace {
// By order: its name in the window and beside a list.
constexpr int32_t LABELS[] = {104, 105, 106, 108, 109, 110}, CAPTIONS[] = {230, 231, 232, 234, 235, 236};

struct Settings {
    int32_t* type;
    bool* reverse;
};
Settings SettingsOf(int32_t window) {
    using Option = GameOption;
    switch (window) {
        case Window::ALL:
            return {&Option::m_EquipSortType, &Option::m_EquipSortReverse};
        case Window::WEPON_SORT:
            return {&Option::m_EquipWeponSortType, &Option::m_EquipWeponSortReverse};
        case Window::ARMOR_SORT:
            return {&Option::m_EquipArmorSortType, &Option::m_EquipArmorSortReverse};
        case Window::ACCESSORY_SORT:
            return {&Option::m_EquipAccessrySortType, &Option::m_EquipAccessrySortReverse};
        default:
            return {};
    }
}
const std::vector<int32_t>& OrdersOf(int32_t window) {
    return window == Window::WEPON_SORT   ? SortEquipLayoutRoot::WeponSortType
           : window == Window::ARMOR_SORT ? SortEquipLayoutRoot::ArmorSortType
                                          : SortEquipLayoutRoot::AccessrySortType;
}
}  // namespace

// --- The layouts

void SortEquipLayoutRootRes::ContLoad() {
    SortWindowRes::ContLoad();
    m_Root2Layout = CreateUI(SORT_EQUIP_LAYOUT_2_PATH, eCanvasType::NONE, true);
}
void SortEquipLayoutRootRes::Destroy() {
    SortWindowRes::Destroy();
    m_Root2Layout = nullptr;
}

// --- The window

void SortEquipLayoutRootForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    SetUpSortWindow(Window::WEPON_SORT);
    SetUpSortWindow(Window::ALL);
}

void SortEquipLayoutRootForm::SetUpSortWindow(int32_t type) {
    static_cast<SortEquipLayoutRootRes&>(*m_SortLayout).SetType(type);
    GameUiObject& window = *m_SortLayout->RootLayout();
    window.SetInOutLayer("root_mw_sort_" + Name() + "_set_mw_sort_equ");
    SortWindowForm::ContInitStart();
    if (type == Window::ALL) return;
    window.SetText(1, GameMessage::GetComMes(common_SortUnitText003));
    window.SetText(2, GameMessage::GetComMes(common_SortUnitText001));
    const size_t count = OrdersOf(type).size();
    for (auto [button, from] : {std::pair{eUiBtnType::Btn15, size_t(5)}, {eUiBtnType::Btn16, size_t(6)}})
        window.SetButtonVisible(button, count >= from);
}

const std::vector<SortGroup>& SortEquipLayoutRootForm::Groups() const {
    using Group = SortGroup;
    static const auto orders = [](const std::vector<int32_t>& values) {
        Group group{&SortChoice::m_SortType, Group::ONE, 11, static_cast<int32_t>(values.size()), Group::TEXT, {}};
        group.values = values;
        for (int32_t value : values) group.labels.push_back(LABELS[value]);
        return group;
    };
    static const std::vector<Group> GROUPS[] = {
        {{&SortChoice::m_FilterFlag, Group::ONE, 1, eSortFilterType::NUM, Group::TEXT, {}, 119},
         orders(SortEquipLayoutRoot::AccessrySortType)},
        {orders(SortEquipLayoutRoot::WeponSortType)},
        {orders(SortEquipLayoutRoot::ArmorSortType)},
        {orders(SortEquipLayoutRoot::AccessrySortType)}};
    return GROUPS[std::clamp(Type(), 0, 3)];
}

SortChoice SortEquipLayoutRootForm::Remembered() const {
    return {.m_SortType = *SettingsOf(Type()).type, .m_FilterFlag = GameOption::m_EquipFilter};
}
void SortEquipLayoutRootForm::Remember(const SortChoice& choice) {
    *SettingsOf(Type()).type = choice.m_SortType;
    if (Type() == Window::ALL) GameOption::m_EquipFilter = choice.m_FilterFlag;
}
void SortEquipLayoutRootForm::Decide() {
    const bool changed = Type() == Window::ALL && m_FilterFlag != GameOption::m_EquipFilter;
    SortWindowForm::Decide();
    if (auto act = ChangeFilterCompleteAction; act && changed) act();
}

std::string SortEquipLayoutRootForm::GetSortSliceName(int32_t type) {
    return type >= 0 && type < Sort::NUM ? GameMessage::GetUiMes(LABELS[type]) : "";
}
std::string SortEquipLayoutRootForm::GetSortFilterSliceName(int32_t type) {
    return type >= 0 && type < eSortFilterType::NUM ? GameMessage::GetUiMes(119 + type) : "";
}

void SortEquipLayoutRoot::SetAnimInReq() {
    if (!m_SortLayoutForm || !m_SortLayoutRes->RootLayout() || m_SortLayoutForm->IsOpen()) return;
    m_SortLayoutForm->SetUpSortWindow(std::clamp(m_SortWindowType, 0, 3));
    m_SortLayoutForm->SetAnimInReq();
}

// --- Orders and filters

namespace {
struct EquipSortParam {
    int64_t id, get_order;
    int32_t equip_id, equip_type, rarity, level, hp, atk, def;
};

// What both effects add to a stat: the first kind that the piece has.
int32_t Bonus(const OwnerEquip& equip, std::initializer_list<int32_t> kinds) {
    int32_t sum = 0;
    for (int32_t effect : {0, 1})
        for (int32_t kind : kinds)
            if (const int32_t value = equip.GetEquipSkillParam(effect, kind)) {
                sum += value;
                break;
            }
    return sum;
}

EquipSortParam ParamOf(int64_t id) {
    using Effect = eSkillEffType;
    const OwnerEquip& equip = *GameUser::GetOwnerEquipFromDataId(id);
    const ParamEquip& master = *equip.GetMasterParam();
    return {id,
            equip.m_userEquipId,
            master.GetParam(ParamEquip::EQUIP_NO),
            master.GetParam(ParamEquip::EQUIP_TYPE),
            master.GetParam(ParamEquip::RARITY),
            equip.GetParam(OwnerEquip::LEVEL),
            Bonus(equip, {Effect::PARAM_HP_ADD}),
            Bonus(equip, {Effect::PARAM_ATTACK_ADD, Effect::PRM_ATTACK_DEFENSE, Effect::PRM_ALL}),
            Bonus(equip, {Effect::PARAM_DEFENSE_ADD, Effect::PRM_ATTACK_DEFENSE, Effect::PRM_ALL})};
}

int64_t Key(const EquipSortParam& one, int32_t type) {  // the smallest comes first
    switch (type) {
        case Sort::RARITY:
            return -one.rarity;
        case Sort::GET:
            return -one.get_order;
        case Sort::LV:
            return -one.level;
        case Sort::HP:
            return -one.hp;
        case Sort::ATK:
            return -one.atk;
        case Sort::DEF:
            return -one.def;
        case Sort::CATEGORY:
            return one.equip_id;
        case Sort::EQUIP:
            return one.equip_type;
        default:
            return 0;
    }
}
}  // namespace

void SortEquipLayoutRootForm::SortId(std::vector<int64_t>& id_list, int32_t type) {
    std::vector<EquipSortParam> list;
    for (int64_t id : id_list) list.push_back(ParamOf(id));
    std::ranges::stable_sort(list, {},
                             [type](auto& one) { return std::tuple(Key(one, type), one.equip_type, one.equip_id); });
    std::ranges::transform(list, id_list.begin(), &EquipSortParam::id);
}

void SortEquipLayoutRoot::SortId(std::vector<int64_t>& id_list, int32_t inType) {
    const Settings settings = SettingsOf(inType);
    SortEquipLayoutRootForm::SortId(id_list, settings.type ? *settings.type : int32_t(Sort::RARITY));
    if (settings.reverse && *settings.reverse) std::ranges::reverse(id_list);
}
void SortEquipLayoutRoot::SortId(std::vector<int64_t>& id_list, int32_t type, bool isReverse) {
    for (int32_t order : {int32_t(Sort::CATEGORY), int32_t(Sort::EQUIP), type})
        SortEquipLayoutRootForm::SortId(id_list, order);
    if (isReverse) std::ranges::reverse(id_list);
}

bool SortEquipLayoutRoot::IsFilterCheck(int64_t dbid, int32_t equipIndex) {
    const int32_t type = GameUser::GetOwnerEquipFromDataId(dbid)->GetMasterParam()->GetParam(ParamEquip::EQUIP_TYPE);
    const int32_t wanted = equipIndex == -1 ? GameOption::m_EquipFilter : equipIndex + 1;
    return wanted < eSortFilterType::WEAPON || wanted > eSortFilterType::ACCESSORY || type == wanted;
}

std::string SortEquipLayoutRoot::GetSortTypeText(int32_t type) {
    return type >= 0 && type < Sort::NUM ? GameMessage::GetComMes(CAPTIONS[type]) : "";
}
int32_t SortEquipLayoutRoot::RememberedType(int32_t inType) {
    const Settings settings = SettingsOf(inType);
    return *(settings.type ? settings.type : &GameOption::m_EquipSortType);
}
bool& SortEquipLayoutRoot::RememberedReverse(int32_t inType) {
    const Settings settings = SettingsOf(inType);
    return *(settings.reverse ? settings.reverse : &GameOption::m_EquipSortReverse);
}
