#include "features/cards/MenuListStack.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "features/cards/MenuAllCardList2.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHomeTypes::SceneTab;

// --- The list that the newest argument asks for

void MenuListStack::MenuInsert() {
    SceneHome::UncoverWhenReady();  // whoever chooses a card has hidden his own screen
    const size_t skipped = m_SkipArgumentList && m_ArgumentList.size() >= 2 ? 2 : 1;
    if (m_ArgumentList.empty()) {  // to look at everything
        SetSceneStartParam(eUseTabType::UNIT_ITEM, 0, Tab::NONE);
        SetSceneStartOptionParam(-1, true, true, true, SceneHome::eUseListType::NONE);
    }
    NowArgument = m_ArgumentList[m_ArgumentList.size() - skipped];
    m_SkipArgumentList = m_AddListFlg = false;
    NowArgument->m_UseListType = GetNowListMode();
    NowArgument->m_UseType = UseTypeOf(*NowArgument);
    SceneHome::SetUseListType(SceneHome::eUseListType::NONE);

    MenuCreate<SortUnitLayoutRoot>()->SetUseType(NowArgument->m_UseType);
    MenuCreate<SortItemLayoutRoot>();
    MenuCreate<SortEquipLayoutRoot>();
    if (NowArgument->m_UseTabType != eUseTabType::LIMIT_BREAK) {  // which opens over a screen that has them
        MenuCreate<MenuUiStatusUnit>();
        MenuCreate<MenuUiStatusItem>();
        MenuCreate<MenuBaseUiStatusEquip>();
        MenuCreate<MenuUiResultEquipReleasePotentail>();
    }
    CreateHeaderAndBar(*this);
    menu = MenuCreate<MenuAllCardList2>();
}

MenuListStack::eUseListType MenuListStack::GetNowListMode() const {
    using Home = SceneHomeTypes::eUseListType;
    if (!NowArgument) return eUseListType::ALL_LIST;
    const sListArgument& argument = *NowArgument;
    const auto type = argument.m_UseTabType;
    const Tab next = argument.m_NextSceneTab;
    const bool unitOnly = type == eUseTabType::UNIT_ONLY;
    const auto before = argument.m_UseListType == eUseListType::CHANGE_AVATER ? eUseListType::CHANGE_AVATER
                                                                              : eUseListType::CHANGE_HELPER;
    const Home home = SceneHome::UseListType();
    const std::pair<bool, eUseListType> rules[] = {
        // the first that holds
        {type == eUseTabType::UNIT_ONLY_MULTI, eUseListType::MULTI_CORP},
        {home == Home::CHANGE_AVATAR, eUseListType::CHANGE_AVATER},
        {home == Home::CHANGE_HELPER, eUseListType::CHANGE_HELPER},
        {home == Home::TRAVEL_CORP, eUseListType::DISPATCH_CORP},
        {next == Tab::SCENE_GVG_ORG, eUseListType::GVG_CORP},
        {next == Tab::SCENE_RAID_ORG, eUseListType::RAID_CORP},
        {next == Tab::SCENE_DECK_EDIT, eUseListType::QUEST_CORP},
        {type == eUseTabType::LIMIT_BREAK, eUseListType::LIMIT_BREAK},
        {type == eUseTabType::UNIT_ONLY_EQUIP, eUseListType::EQUIP_UNIT},
        {type == eUseTabType::EQUIP_ONLY_EQUIP, eUseListType::EQUIP_SET},
        {unitOnly && next == Tab::NONE, before},
        {unitOnly && next == Tab::SCENE_UNIT_EDIT, eUseListType::STRANGE},
        {type == eUseTabType::SCOUT_ARENA_UNIT_ONLY_MULTI, eUseListType::SCOUTARENA_CORP},
        {type == eUseTabType::FAVORITE_CHARA, eUseListType::FAVORITE_CHARA}};
    auto rule = std::ranges::find(rules, true, [](auto& one) { return one.first; });
    return rule == std::end(rules) ? eUseListType::ALL_LIST : rule->second;
}

MenuListStack::eUseType MenuListStack::UseTypeOf(const sListArgument& argument) {
    switch (argument.m_UseListType) {
        case eUseListType::STRANGE:
            return eUseType::STRENGTHEN;
        case eUseListType::GVG_CORP:
            return eUseType::GVG_CORP;
        case eUseListType::RAID_CORP:
            return eUseType::RAID_CORP;
        case eUseListType::QUEST_CORP:
            return eUseType::QUEST_CORP;
        case eUseListType::DISPATCH_CORP:
            return eUseType::DISPATCH_CORP;
        case eUseListType::MULTI_CORP:
            return argument.m_NextSceneTab == Tab::SCENE_GVG_ORG ? eUseType::GVG_CORP : eUseType::QUEST_CORP;
        case eUseListType::LIMIT_BREAK:
            return eUseType::LIMIT_BREAK;
        case eUseListType::CHANGE_AVATER:
            return eUseType::AVATAR;
        case eUseListType::CHANGE_HELPER:
            return eUseType::HELPER;
        case eUseListType::EQUIP_UNIT:
            return eUseType::EQUIP;
        case eUseListType::SCOUTARENA_CORP:
            return eUseType::SCOUTARENA_CORP;
        default:
            return eUseType::ALL_CARD;
    }
}

void MenuListStack::UpdateScrollListByExSkill() {
    if (menu) menu->UpdateListByExSkill();
}

// --- Arguments

float MenuListStack::sListArgument::GetScrollAmount(eBtnTab tab) const {
    auto found = m_scrollAmount.find(tab);
    return found == m_scrollAmount.end() ? 1 : found->second;
}

void MenuListStack::SetSceneStartParam(eUseTabType type, int32_t selectmax, SceneTab lastscene, SelectCheck callback,
                                       std::vector<int64_t> list, bool enable_not_select, eBtnTab default_tab,
                                       const std::string& uniqueId) {
    auto argument = New<sListArgument>();
    argument->UniqueID =
        uniqueId.empty() ? "uniqueId_" + ToText(static_cast<int32_t>(m_ArgumentList.size())) : uniqueId;
    argument->m_UseTabType = type;
    argument->m_SelectMax = selectmax;
    argument->m_LastSceneTab = lastscene;
    argument->m_IsEnableRemove = selectmax == 1;
    argument->m_SelectCheckFunc = std::move(callback);
    argument->m_StartSelectDbid = std::move(list);
    argument->m_IsEnableNotSelect = enable_not_select;
    argument->m_NowTab = default_tab == eBtnTab::NONE ? eBtnTab::UNIT_SIMPLE : default_tab;
    m_ArgumentList.push_back(argument);
    m_SkipArgumentList = false;
    m_AddListFlg = true;
}

void MenuListStack::SetSceneStartOptionParam(int64_t unit_prev_dbid, bool hide_remove_panel, bool add_margine,
                                             bool use_sell_btn, SceneHomeTypes::eUseListType use_type) {
    if (auto argument = LastArgument()) {
        argument->m_ComparisonUnitDb = unit_prev_dbid;
        argument->m_IsEnableSellBtn = use_sell_btn;
        if (hide_remove_panel) argument->m_IsEnableRemove = false;
        argument->m_IsNeedmargine = add_margine;
    }
    SceneHome::SetUseListType(use_type);
}

void MenuListStack::SetNextScene(SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    if (auto last = LastArgument()) last->m_NextSceneTab = tab, last->m_TransitionArgument = std::move(argument);
}

void MenuListStack::SetSceneHistory() {
    if (!m_ArgumentList.empty()) m_ArgumentList.pop_back();
    NowArgument = LastArgument();
    m_SkipArgumentList = m_AddListFlg = false;
}

void MenuListStack::SetEquipOptionParam(int32_t UnitDbID, int32_t FilterIndex, Decide action) {
    auto argument = LastArgument();
    if (!argument) return;
    argument->m_EquipUnitDbid = UnitDbID;
    argument->m_EquipFilterIndex = FilterIndex;
    argument->m_EquipUpDateFunc = std::move(action);
}
void MenuListStack::SetDecideFunc(Decide act) {
    if (auto argument = LastArgument()) argument->DecideFunc = std::move(act);
}
void MenuListStack::SetSelectFunc(Select act) {
    if (auto argument = LastArgument()) argument->SelectFunc = std::move(act);
}
void MenuListStack::SetRetrunFunc(Decide act) {
    if (auto argument = LastArgument()) argument->m_RetrunFunc = std::move(act);
}

void MenuListStack::SetSkipArgumentList(bool skip) {
    if (!skip || !m_AddListFlg) m_SkipArgumentList = skip;
}
void MenuListStack::RemoveArgumentFromUniqueId(const std::string& uniqueID) {
    auto found = std::ranges::find(m_ArgumentList, uniqueID, [](auto& argument) { return argument->UniqueID; });
    if (found != m_ArgumentList.end()) m_ArgumentList.erase(found);
}

MenuListStack::SceneTab MenuListStack::GetSceneAfterSelectUnitDbid(std::vector<int64_t>& list) {
    list.clear();
    if (!NowArgument) return Tab::NONE;
    list = m_SelectDbid;
    return NowArgument->m_LastSceneTab;
}
