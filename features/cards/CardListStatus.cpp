// The windows about an entry of the card list, and what the list does when they report.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerItem.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/deck/EquipStackTypes.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"

using BtnTab = MenuListStack::eBtnTab;
using Use = MenuListStack::eUseTabType;
using Mode = CardListLayoutFormTypes::eUseListType;
using Tab = SceneHome::SceneTab;
using eCanvasType = GameUpdateTypes::eCanvasType;

// --- A touch that lasts

template <class Panel>
void CardListLayoutForm::Hold(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args, Panel* panel,
                              const Action& open) {
    using eState = UiButtonTypes::eState;
    constexpr float HOLD_SECONDS = 0.7f;
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!update || !panel) return;
    const eState state = update->Stat();
    if (state == eState::Down || state == eState::Off || state == eState::Exit) {
        m_UiCardLongPressTimer = HOLD_SECONDS;
        panel->SetGauge(0);
    }
    if (state != eState::DownIdle || IsListTutorial()) return;
    m_UiCardLongPressTimer -= GameUpdate::GetFrameSec();
    panel->SetGauge(ToInt(std::min((HOLD_SECONDS - m_UiCardLongPressTimer) / HOLD_SECONDS * 100, 100.0f)));
    if (m_UiCardLongPressTimer > 0 || !IsTouchable()) return;
    m_UiCardLongPressTimer = HOLD_SECONDS;
    if (sender) sender->ForceOffIdle();
    open();
    OpenStatus();
    panel->SetGauge(0);
}

void CardListLayoutForm::CallbackMaterialBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_ListLayout) return;
    auto& units = m_ListLayout->Unit01List();
    auto found = std::ranges::find(units, args.Id(), [](auto& unit) { return unit->id; });
    if (found == units.end() || (*found)->m_DbId <= 0) return;
    Hold(sender, args, PanelOf(**found), [this, dbid = (*found)->m_DbId] { OpenUnitStatusWindow(dbid); });
}
void CardListLayoutForm::CallbackItemBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_ListLayout) return;
    auto& items = m_ListLayout->ItemList();
    auto found = std::ranges::find(items, args.Id(), [](auto& item) { return item->id; });
    if (found == items.end() || !(*found)->root || (*found)->root->ID() != args.Id()) return;
    Hold(sender, args, (*found)->root.Get(), [this, id = args.Id()] { OpenItemStatusWindow(id); });
}
void CardListLayoutForm::CallbackEquipBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_ListLayout) return;
    auto& equips = m_ListLayout->EquipList();
    auto found = std::ranges::find(equips, args.Id(), [](auto& equip) { return equip->index; });
    if (found == equips.end() || (*found)->id < 1) return;
    Hold(sender, args, PanelOf(**found), [this, id = (*found)->id] { OpenEquipStatusWindow(id); });
}

// --- The windows

void CardListLayoutForm::OpenStatus() {
    m_UpdateStep = eUpdateStep::OPEN_STATUS;
    SetLayoutTouchEnable(false);
}

void CardListLayoutForm::OpenUnitStatusWindow(int64_t dbid) {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    const auto& list = Argument();
    // The own page has gone with the guild's members that led to it when another guild's took their place.
    const bool ofProfile =
        list.use == Mode::CHANGE_AVATER || list.use == Mode::CHANGE_HELPER || list.use == Mode::FAVORITE_CHARA;
    const auto* profile = MenuUiStatusPlayerBase::Instance();
    if (list.m_UseTabType == Use::LIMIT_BREAK || (ofProfile && (!profile || profile->IsByChat())))
        window->SetIsCloseUnitEditBtn(true);
    if (list.fromTower) window->SetIsTower(true);
    // In the arena it is marked here, and not on the rows; with those who may help others it is the other way round.
    window->SetDispEventIconFlg(list.use != Mode::CHANGE_HELPER &&
                                (list.marks.boosts || list.tab == Tab::SCENE_PVP_TOP));
    window->Open(dbid, eCanvasType::OVER);
}

void CardListLayoutForm::OpenItemStatusWindow(int32_t id) {
    auto* window = MenuUiStatusItem::Instance();
    if (!window) return;
    const int32_t kind = GameUser::GetOwnerItemFromDbId(id)->GetMasterParam()->GetParam(ParamItem::TYPE);
    window->SetInitUpdateAct(Late(this, &CardListLayoutForm::SetItemCallBack));
    window->Open(id, kind == eItemKind::QUEST_POINT || kind == eItemKind::POINT_MAX_UP, eCanvasType::OVER, false);
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
}
// The player's items have changed: all anew.
void CardListLayoutForm::SetItemCallBack() {
    if (!m_ListLayout) return;
    m_ListLayout->ItemList().clear();
    m_ListLayout->SetItemList();
    m_IsItemInitialized = false;
    if (MenuListStack::NowArgument() && Argument().page == BtnTab::ITEM_LIST) m_IsReady = false;
}

void CardListLayoutForm::OpenEquipStatusWindow(int64_t id) {
    auto* window = MenuBaseUiStatusEquip::Instance();
    if (!window) return;
    const auto to = [self = Ref<CardListLayoutForm>(this)](void (CardListLayoutForm::*act)(int64_t)) {
        return [self, act](int64_t dbid) {
            if (self) (self.Get()->*act)(dbid);
        };
    };
    auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(id);
    const bool worn = equip && equip->m_UserCharacterId > 0;
    const Use use = Argument().m_UseTabType;
    const bool byUnit = use == Use::UNIT_ONLY_EQUIP, buttons = byUnit || use == Use::UNIT_ITEM;
    const auto changed = to(byUnit ? &CardListLayoutForm::EquipFavorite_and_Remove_and_RlsPotenAbil_at_Status_EquipUnit
                                   : &CardListLayoutForm::EquipFavorite_and_Remove_at_Status);
    window->SetFacoriteCompleteAction(changed);
    window->SetRemoveCompleteAction(changed);
    window->SetReleasePotentialAbilityCompleteAction(byUnit ? changed
                                                            : to(&CardListLayoutForm::EquipReleasePotentialAbility));
    if (buttons) {
        window->SetStrenghtBtnAction(to(&CardListLayoutForm::StrenghtBtnAction));
        window->SetEquipBtnAction(
            to(byUnit ? &CardListLayoutForm::EquipBtnAction_EquipUnit : &CardListLayoutForm::EquipBtnAction));
    }
    window->Open(id, false, eCanvasType::OVER, buttons, buttons, buttons, buttons, buttons && worn, 1, 0);
}

void CardListLayoutForm::ContStatus() {
    const BtnTab tab = Argument().page;
    const bool opening = m_UpdateStep == eUpdateStep::OPEN_STATUS;
    const auto has = [opening](auto* window) {
        return !window || (opening ? window->IsActiveWindow() : window->CheckClose());
    };
    const bool items = tab == BtnTab::ITEM_LIST, equips = tab == BtnTab::EQUIP_LIST || tab == BtnTab::EQUIP_UNIT_LIST;
    auto* unit = MenuUiStatusUnit::Instance();
    const bool done = items    ? has(MenuUiStatusItem::Instance())
                      : equips ? has(MenuBaseUiStatusEquip::Instance())
                               : !unit || (opening ? unit->IsOpenComplete() : unit->IsClose());
    if (!done) return;
    if (!opening) {
        m_UpdateStep = eUpdateStep::CONT_MAIN;
        return;
    }
    m_UpdateStep = eUpdateStep::CHK_STATUS;
    SetLayoutTouchEnable(true);
    if (!items && !equips) RememberPlace();
}

// --- What they report

void CardListLayoutForm::UnitFavorite_at_Status(int64_t dbid) {
    auto* value = FindUnit(dbid);
    if (!value || !MenuListStack::NowArgument()) return;
    if (m_ListLayout->IsSale || Argument().m_UseTabType == Use::LIMIT_BREAK)
        SetEnable(*value, m_ListLayout->IsEnabled(dbid));
    if (auto* panel = PanelOf(*value)) panel->CardUpdate();
}

void CardListLayoutForm::EquipFavorite_and_Remove_at_Status(int64_t dbid) {
    auto* value = FindEquip(dbid);
    if (!value) return;
    auto* panel = PanelOf(*value);
    if (m_ListLayout->IsSale) {
        SetEnable(*value, GameUser::IsEnableSellEquip(dbid));
        auto slot = std::ranges::find(m_ReturnArry, dbid);
        if (slot != m_ReturnArry.end()) *slot = 0;
        if (panel && panel->IsSelect()) panel->SetSelectStateClear();
    }
    if (panel) panel->UpDateItem();
}
void CardListLayoutForm::EquipReleasePotentialAbility(int64_t dbid) {
    auto* value = FindEquip(dbid);
    if (auto* panel = value ? PanelOf(*value) : nullptr) panel->UpDateItem();
}

// The character that wears the piece, and the place: none when nobody does.
std::pair<AllEquipUnitListCell::Value, int32_t> CardListLayoutForm::WearerOf(int64_t equipId) const {
    if (m_ListLayout)
        for (auto& value : m_ListLayout->EquipUnitList())
            for (size_t place = 0; place < value->m_panelItemValueList.size(); ++place)
                if (value->m_panelItemValueList[place]->id == equipId) return {value, static_cast<int32_t>(place)};
    return {nullptr, -1};
}
void CardListLayoutForm::EquipFavorite_and_Remove_and_RlsPotenAbil_at_Status_EquipUnit(int64_t dbid) {
    auto [wearer, place] = WearerOf(dbid);
    if (!wearer) return;
    auto& value = *wearer->m_panelItemValueList[static_cast<size_t>(place)];
    auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(dbid);
    if (equip && equip->m_UserCharacterId > 0) {
        if (auto* panel = PanelOf(value)) panel->UpDateItem();
        return;
    }
    value.id = 0;
    ScrollList()->ForceUpdateCells();
}

// --- Where their buttons lead

void CardListLayoutForm::StrenghtBtnAction(int64_t dbid) {
    using Types = MenuStackEquipStrenghtenTypes;
    const int32_t type = GameUser::GetOwnerEquipFromDataId(dbid)->GetMasterParam()->GetParam(ParamEquip::EQUIP_TYPE);
    SceneHome::Transition(Tab::SCENE_EQUIP_STRENGHTEN,
                          New<Types::sEquipStrengthenTransitionArgument>(Types::EquipStrenghtenValue{dbid, type - 1}));
    SetRootLayoutInOutAnim(false, true);
}
void CardListLayoutForm::GoToEquipChange(int64_t charaDbid, int32_t place) {
    using Types = MenuStackEquipChangeTypes;
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    SceneHome::Transition(Tab::SCENE_EQUIP_CHANGE,
                          New<Types::sEquipChangeTransitionArgument>(Types::EquipChangeValue{charaDbid, place}));
    SetRootLayoutInOutAnim(false, true);
}
void CardListLayoutForm::EquipBtnAction_EquipUnit(int64_t dbid) {
    auto [wearer, place] = WearerOf(dbid);
    if (wearer) GoToEquipChange(wearer->m_panelUnitValue->m_DbId, place);
}

// Who is to wear it is chosen from another list.
void CardListLayoutForm::EquipBtnAction(int64_t dbid) {
    SetRootLayoutInOutAnim(false, true);
    SceneHome::Transition(Tab::SCENE_ALL_LIST,
                          New<MenuListStack::sListArgument>(CardList{.use = Mode::EQUIP_UNIT, .chosen = {dbid}}));
}

void CardListLayoutForm::EquipUpDataDecide(int64_t charaDbid, const Ids& array) {
    if (array.empty() || !EquipAccess) return;
    EquipAccess(charaDbid, array, [self = Ref<CardListLayoutForm>(this)] {
        if (!self || !self->m_ListLayout || !MenuListStack::NowArgument()) return;
        auto& list = *MenuListStack::NowArgument();
        if (list.page == BtnTab::EQUIP_LIST) self->m_ListLayout->SetEquipList();
        if (list.page == BtnTab::EQUIP_UNIT_LIST) self->m_ListLayout->SetEquipUnitList();
        self->UpdateList(false);
        if (list.m_UseTabType == Use::EQUIP_ONLY_EQUIP && !list.chosen.empty() && !self->m_ReturnArry.empty()) {
            list.chosen[0] = self->m_ReturnArry[0];
            self->ChkEnableEquipList(false);
        }
        constexpr auto EVENT = GameUpdateTypes::eAdjustType::CHANGE_EQUIP;
        if ((GameTuto::Instance() && GameTuto::Instance()->ChkPlay()) || GameOption::GetAdjustFlg(EVENT)) return;
        GameUpdate::SetAdjustRequest(EVENT);
        GameOption::SetAdjustFlg(EVENT);
    });
}
