#include "features/cards/SortUnitLayoutRoot.h"

#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "story/GameTuto.h"

using Types = SortUnitTypes;

std::string SortUnitLayoutRootRes::GetPath() {
    using Use = Types::eUseType;
    switch (auto* menu = SortUnitLayoutRoot::Instance(); menu ? menu->UseType() : Use::NONE) {
        case Use::STRENGTHEN:
        case Use::SKILLLEARN:
            m_UseType = 0;
            break;
        case Use::QUEST_CORP:
        case Use::DISPATCH_CORP:
        case Use::HELPER:
        case Use::SCOUTARENA_CORP:
            m_UseType = 1;
            break;
        case Use::AVATAR:
            m_UseType = 2;
            break;
        default:
            m_UseType = 4;
    }
    return Replace(SORT_LAYOUT_PATH, "{0}", ToText(m_UseType));
}

// --- The window

std::string SortUnitLayoutRootForm::Name() const {
    return "set_" + ToText(static_cast<const SortUnitLayoutRootRes&>(*m_SortLayout).GetUseType());
}

void SortUnitLayoutRootForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    m_SortLayout->RootLayout()->SetInOutLayer("root_mw_sort_" + Name() + "_set_mw_sort_" + Name());
    SortWindowForm::ContInitStart();
}

const std::vector<SortGroup>& SortUnitLayoutRootForm::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::BITS, 0, FILTER_NUM + 1, Group::STYLE, {0, 1, 2, 3, 4, 5}},
        {&SortChoice::m_FilterTypeFlag, Group::BITS, 23, FILTER_TYPE_NUM + 1, Group::TYPE, {-1, 1, 2, 3, 4}},
        {&SortChoice::m_OugiSort, Group::ONE, 6, eSortOugiType::NUM, Group::TEXT, {33, 34, 35}, 116},
        {&SortChoice::m_FilterEquipFlag, Group::BITS, 28, FILTER_EQUIP_NUM + 1, Group::TEXT, {33, 41, 42, 43}, 119},
        {&SortChoice::m_SortType,
         Group::ONE,
         11,
         12,
         Group::TEXT,
         {},
         104,
         {eSortType::RARITY, eSortType::GET, eSortType::LEVEL, eSortType::TOTAL, eSortType::HP, eSortType::ATK,
          eSortType::DEF, eSortType::SPD, eSortType::CORP, eSortType::COST, eSortType::NAME, eSortType::LOVE}}};
    return GROUPS;
}

namespace {
int32_t UseNow() {
    auto* menu = SortUnitLayoutRoot::Instance();
    const int32_t use = menu ? menu->UseType() : 0;
    return use >= 0 && use < GameOption::UNIT_LISTS ? use : 0;
}
}  // namespace

SortChoice SortUnitLayoutRootForm::Remembered() const {
    const auto use = static_cast<size_t>(UseNow());
    return {GameOption::m_UnitSortType[use], GameOption::m_UnitOugiSort[use], GameOption::m_UnitSortFilter[use],
            GameOption::m_UnitSortTypeFilter[use], GameOption::m_UnitEquipSort[use]};
}
void SortUnitLayoutRootForm::Remember(const SortChoice& choice) {
    const auto use = static_cast<size_t>(UseNow());
    GameOption::m_UnitSortType[use] = choice.m_SortType;
    GameOption::m_UnitOugiSort[use] = choice.m_OugiSort;
    GameOption::m_UnitSortFilter[use] = choice.m_FilterFlag;
    GameOption::m_UnitSortTypeFilter[use] = choice.m_FilterTypeFlag;
    GameOption::m_UnitEquipSort[use] = choice.m_FilterEquipFlag;
}

void SortUnitLayoutRootForm::Opened() {
    if (!GameTuto::Instance() || !GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004)) return;
    m_SortType = eSortType::GET;
    m_FilterFlag = m_FilterTypeFlag = 0;
}

void SortUnitLayoutRootForm::Decide() {
    const auto filters = [](const SortChoice& choice) {
        return std::tuple(choice.m_FilterFlag, choice.m_FilterTypeFlag, choice.m_OugiSort, choice.m_FilterEquipFlag);
    };
    const bool changed = filters(*this) != filters(Remembered());
    SortWindowForm::Decide();
    if (auto act = ChangeFilterCompleteAction; act && changed) act();
}

// --- The menu

SortUnitLayoutRoot::SortUnitLayoutRoot() { m_Living.Add(this); }
void SortUnitLayoutRoot::ResInsert() {
    m_SortLayoutRes = ResCreate<SortUnitLayoutRootRes>();
    MenuHomeBase::ResInsert();
}
void SortUnitLayoutRoot::FormInsert() {
    m_SortLayoutForm = FormCreate<SortUnitLayoutRootForm>();
    m_SortLayoutForm->SetResBase(m_SortLayoutRes);
}
void SortUnitLayoutRoot::ContRelease() { m_Living.Remove(this); }
void SortUnitLayoutRoot::SetSortCompleteAction(std::function<void()> act) {
    if (m_SortLayoutForm) m_SortLayoutForm->DecideAction = std::move(act);
}
void SortUnitLayoutRoot::SetChangeFilterCompleteAction(std::function<void()> act) {
    if (m_SortLayoutForm) m_SortLayoutForm->ChangeFilterCompleteAction = std::move(act);
}
void SortUnitLayoutRoot::SetAnimInReq() {
    if (m_SortLayoutForm) m_SortLayoutForm->SetAnimInReq();
}
