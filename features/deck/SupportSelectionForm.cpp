#include <algorithm>
#include <map>

#include "assets/GameSound.h"
#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/deck/MenuBaseSupportSelection.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"

using Res = SupportSelectionRes;
using Card = Res::CardLayout;

namespace {
constexpr size_t USE = SortUnitTypes::eUseType::SUPPORT;
constexpr int32_t STATS[] = {ParamChara::HP, ParamChara::ATTACK, ParamChara::DEFENSE}, HIGH_RARITY = 5;
constexpr float HOLD_SECONDS = 0.7f;

const OwnerChara& OwnerOf(int64_t dbId) { return *GameUser::GetOwnerCharaFromDbId(dbId)->POwnerChara(); }
int32_t MasterOf(int64_t dbId, int32_t item) { return OwnerOf(dbId).GetMasterParam(item); }
int64_t SupportAdd(int64_t dbId, int32_t frame, int32_t stat) {
    const OwnerChara& support = OwnerOf(dbId);
    return support.GetSupportParamAddLv(frame, support.GetMasterParam(ParamChara::ATK_TYPE), stat, support.Level(),
                                        support.AwakeNum(), support.LimitBreakNum(), false);
}
Ptr<SortUnitLayoutRoot> SortMenu() { return MenuMan::MenuCmnGet<SortUnitLayoutRoot>(MenuMan::MenuType::SUPPORT); }
SupportCharacterCell& Cell(const Ptr<UiScrollCell>& cell) { return static_cast<SupportCharacterCell&>(*cell); }
}  // namespace

// --- Setting up

void SupportSelectionForm::SetActive(bool active) {
    if (!_res) return;
    const auto set = [active](auto& layouts) {
        for (auto& layout : layouts)
            if (layout) layout->SetRaycastTargetTemp(active);
    };
    set(_res->Roots());
    set(_res->Subs());
}

void SupportSelectionForm::SetBaseCard(int64_t unitDbId) {
    _baseId = unitDbId;
    if (_res) _res->CardLayouts(Card::Base).SetUnitDbid(unitDbId);
}

void SupportSelectionForm::ReadSupports() {
    auto& supports = OwnerOf(_baseId).m_SupportCharaList;
    for (size_t i = 0; i < _supportCardIds.size(); ++i)
        _supportCardIds[i] = i < supports.size() ? supports[i].userCharaId : 0;
}

void SupportSelectionForm::ContInitStart() {
    if (!_res || !_res->SupportList()) return;
    ReadSupports();
    for (auto& chara : GameUser::m_OwnerChara) {
        if (chara.DataID() == -1) continue;
        auto row = std::make_shared<Data>();
        row->Form = this;
        row->Id = chara.ListID();
        row->UnitDbId = chara.DbId();
        row->New = chara.AcquisitionDt() > GameUser::m_LastCharacterData;
        row->LearnSkillCharaDataId = chara.UseLearnSkill() ? chara.LearnSkillCharaDataId() : 0;
        _unitDataList.push_back(std::move(row));
    }
    SetUpCards();

    Ref<SupportSelectionForm> self = this;
    GameUiObject& pages = _res->RootLayouts(Res::RootLayout::TR);
    for (int32_t i = 0; i < 4; ++i) {
        const auto type = static_cast<eUiBtnType>(eUiBtnType::Btn00 + i);
        pages.SetBtnText(type, GameMessage::GetUiMes(524 + i));
        if (auto* button = pages.GetButton(type)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    pages.SetBtnText(eUiBtnType::Btn10, GameMessage::GetUiMes(ui_Sort));
    pages.AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (self) self->OnRootTRLayoutButtonClicked(args.BtnType());
    });
    _res->RootLayouts(Res::RootLayout::FR).SetText(0, GameMessage::GetComMes(common_NothingMatches));
    if (auto sort = SortMenu()) {
        sort->SetUseType(SortUnitTypes::eUseType::SUPPORT);
        sort->SetSortCompleteAction([self] {
            if (self) self->ChangeSort();
        });
        sort->SetChangeFilterCompleteAction([self] {
            if (self) self->ChangeFilter();
        });
    }
    SwitchTab(_tabIndex);
    ChangeSort();
    _step = Step::Initialized;
}

void SupportSelectionForm::SetUpCards() {
    GameUiObject& set = _res->SubLayouts(Res::SubLayout::Set);
    for (auto [text, message] : {std::pair{16, 530}, {18, 530}, {5, 528}, {6, 529}})
        set.SetText(text, GameMessage::GetUiMes(message));
    set.SetBtnText(eUiBtnType::Btn00, GameMessage::GetUiMes(ui_SupportDecide));
    for (int32_t name : {13, 14}) set.SetTextBestFit(name, true, 22, 14);
    if (auto* decide = set.GetButton(eUiBtnType::Btn00))
        decide->SetCallbackOnClick(
            [self = Ref<SupportSelectionForm>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
                if (self && self->_decideAction && self->_selectedSupportId > 0)
                    self->_decideAction(self->_baseId, self->_selectedSupportId, self->_tabIndex + 1);
            });
    _res->RootLayouts(Res::RootLayout::TL).SetAddView(&set, "root_mw_list_sell_equ_tl_sub_mw_list_table_equ_enh");
    set.SetLayerAnime("sub_mw_list_table_support_set_set_mw_list_table_equ_set", "go_in", "st_in", false);
    for (auto [card, place] : {std::pair{Res::SubLayout::BaseCard, "sw_set_res_card_i_res_card_i"},
                               {Res::SubLayout::EquippedCard, "sw_set_res_card_i_1_res_card_i_1"},
                               {Res::SubLayout::SelectedCard, "sw_set_res_card_i_2_res_card_i_2"}})
        set.SetAddView(&_res->SubLayouts(card), place);
}

// --- Each frame

void SupportSelectionForm::ContWaitMain() {
    if (!_res || !_res->SupportList()) return;
    if (_step == Step::Initialized) {
        if (_dispCount > 0 && !Cell(_res->SupportList()->Cells()[0]).Initialized) return;
        if (SceneHome::IsSeen()) _step = Step::SupportListAnimIn;
    } else if (_step == Step::SupportListAnimIn && StepInAnimation()) {
        _step = Step::None;
    }
}

// The panels come one after the other, as far as there are cards.
bool SupportSelectionForm::StepInAnimation() {
    auto& cells = _res->SupportList()->Cells();
    const auto count = static_cast<int32_t>(cells.size());
    const auto showAll = [&] {
        for (auto& cell : cells) Cell(cell).StartInAnimation(true);
        return true;
    };
    if (_dispCount == 0) return showAll();
    if (_supportListAnimationIndex < std::min(count, _dispCount)) {
        SupportCharacterCell& cell = Cell(cells[static_cast<size_t>(_supportListAnimationIndex)]);
        // What the list has no room to show yet comes by itself.
        if (cell.Initialized) cell.StartInAnimation(false);
        ++_supportListAnimationIndex;
        return false;
    }
    for (int32_t i = 0; i < std::min(count, _dispCount); ++i)
        if (Cell(cells[static_cast<size_t>(i)]).IsAnimating()) return false;
    return showAll();
}

// --- Pages, order and list

void SupportSelectionForm::SwitchTab(int32_t tab) {
    _tabIndex = std::clamp(tab, 0, static_cast<int32_t>(_supportCardIds.size()) - 1);
    GameUiObject& pages = _res->RootLayouts(Res::RootLayout::TR);
    for (int32_t i = 0; i < 4; ++i) {
        const bool chosen = i == _tabIndex;
        for (const char* part : {"btn", "btn_ef"})
            pages.SetTextureSlice("layer", chosen ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", part,
                                  "con_btn_0" + ToText(i));
        pages.SetButtonEnableTouch(static_cast<eUiBtnType>(eUiBtnType::Btn00 + i), !chosen);
    }
    SetEquippedSupportCard(_supportCardIds[static_cast<size_t>(_tabIndex)]);
    ResetSelection();
    SetSelectedSupportCard(-1);
    UpdateStatus(-1);
    UpdateSupportList();
}

void SupportSelectionForm::OnRootTRLayoutButtonClicked(eUiBtnType type) {
    if (type >= eUiBtnType::Btn00 && type <= eUiBtnType::Btn03) {
        SwitchTab(type - eUiBtnType::Btn00);
    } else if (type == eUiBtnType::Btn10) {
        if (auto sort = SortMenu()) sort->SetAnimInReq();
    } else if (type == eUiBtnType::Btn11) {
        GameOption::m_UnitSortReverse[USE] = !GameOption::m_UnitSortReverse[USE];
        GameOption::ContSave();
        ChangeSort();
    }
}

void SupportSelectionForm::ChangeSort() {
    GameUiObject& pages = _res->RootLayouts(Res::RootLayout::TR);
    pages.SetBtnText(eUiBtnType::Btn11, GameMessage::GetUiMes(GameOption::m_UnitSortReverse[USE] ? ui_AscendingOrder
                                                                                                 : ui_DescendingOrder));
    pages.SetText(0, SortUnitLayoutRoot::GetSortTypeText(USE));
    UpdateSupportList();
}

void SupportSelectionForm::UpdateSupportList() {
    std::vector<int64_t> ids;
    const auto shown = SortUnitLayoutRoot::GetDispStatusType(GameOption::m_UnitSortType[USE]);
    for (auto& row : _unitDataList) {
        row->DispStatusType = shown;
        if (SortUnitLayoutRoot::IsFilterDbId(row->UnitDbId, USE, false)) ids.push_back(row->UnitDbId);
    }
    _dispCount = static_cast<int32_t>(ids.size());
    SortUnitLayoutRoot::SortId(ids, USE, -1, false);
    std::map<int64_t, size_t> places;
    for (size_t i = 0; i < ids.size(); ++i) places[ids[i]] = i;
    std::ranges::stable_sort(_unitDataList, {}, [&](auto& row) {
        auto found = places.find(row->UnitDbId);
        return found == places.end() ? ids.size() : found->second;
    });
    if (auto* none = _res->RootLayouts(Res::RootLayout::FR).GetText(0)) none->SetEnabled(_unitDataList.empty());
    auto* list = _res->SupportList();
    list->SetItemList(
        _dispCount,
        [self = Ref<SupportSelectionForm>(this)](int32_t index) -> ScrollValue {
            return self ? self->_unitDataList[static_cast<size_t>(index)] : SupportCharacterCell::Row();
        },
        true);
}

// Why a card cannot support this one is nowhere told; its panel is dim.
bool SupportSelectionForm::OnCheckCardEnabled(int64_t unitDbId) const {
    const int32_t chara = MasterOf(unitDbId, ParamChara::DATA_ID);
    if (chara == MasterOf(_baseId, ParamChara::DATA_ID) || CharacterUtils::IsSameDeck(_baseId, unitDbId) ||
        GameUser::IsInCorpUnit(unitDbId) || CharacterUtils::IsSetSupportDeck(unitDbId) ||
        CharacterUtils::IsHaveSupportChara(unitDbId) ||
        CharacterUtils::CheckEnableSetSupportCharaInDeck(_baseId, chara))
        return false;
    for (int32_t i = 0; i < static_cast<int32_t>(_supportCardIds.size()); ++i) {
        const int64_t set = _supportCardIds[static_cast<size_t>(i)];
        if (set <= 0) continue;
        const bool same = i == _tabIndex ? set == unitDbId : MasterOf(set, ParamChara::DATA_ID) == chara;
        if (same || CharacterUtils::IsSameDeck(unitDbId, set)) return false;
    }
    return MasterOf(_baseId, ParamChara::RARITY) >= HIGH_RARITY || MasterOf(unitDbId, ParamChara::RARITY) < HIGH_RARITY;
}

// --- Choosing

void SupportSelectionForm::Select(int64_t dbId) {
    _selectedSupportId = dbId;
    for (auto& row : _unitDataList) row->Selected = dbId > 0 && row->UnitDbId == dbId;
    for (auto& cell : _res->SupportList()->Cells()) Cell(cell).SetSelected(dbId > 0 && Cell(cell).CardId == dbId);
}

void SupportSelectionForm::OnCardSelected(const Data& data) {
    Select(data.UnitDbId == _selectedSupportId ? 0 : data.UnitDbId);
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    SetSelectedSupportCard(_selectedSupportId);
    UpdateStatus(_selectedSupportId > 0 ? _selectedSupportId : -1);
}

void SupportSelectionForm::ShowSupport(Card card, int64_t dbId) {
    GameUiObject& set = _res->SubLayouts(Res::SubLayout::Set);
    CardILayout& icon = _res->CardLayouts(card);
    const bool selected = card == Card::Selected, any = dbId > 0;
    const int32_t empty = selected ? 18 : 16, stats = selected ? 8 : 7, name = selected ? 14 : 13;
    if (auto* text = set.GetText(empty)) text->SetEnabled(!any);
    icon.SetSupportUnitDbId(dbId, _baseId);
    icon.SetTouchCharaStatusOpen(any);
    if (any) {
        int64_t add[3];
        for (size_t i = 0; i < 3; ++i) add[i] = SupportAdd(dbId, _tabIndex, STATS[i]);
        set.SetText(stats, GameMessage::GetComMes(common_SupportParamsFormat, {add[0], add[1], add[2]}));
        set.SetText(name, OwnerOf(dbId).GetMasterParam()->GetCardName());
    } else {
        set.SetText(stats, std::string());
        set.SetText(name, std::string());
    }
    if (!selected) return;
    icon.SetSupportIndexForSelection(any ? _tabIndex : -1);
    set.SetButtonForceOff(eUiBtnType::Btn00, any);
}

void SupportSelectionForm::UpdateStatus(int64_t selectedUnitDbId) {
    const OwnerChara& base = OwnerOf(_baseId);
    GameUiObject& set = _res->SubLayouts(Res::SubLayout::Set);
    const auto own = [&](int32_t item) {
        return base.GetParamAddLevel(item, base.Level(), base.AwakeNum(), base.LimitBreakNum(), true, false);
    };
    int64_t now[eStat::NUM] = {}, next[eStat::NUM] = {};
    for (size_t i = 0; i < std::size(STATS); ++i) {
        now[i] = next[i] = own(STATS[i]);
        for (int32_t frame = 0; frame < 4; ++frame) {
            const int64_t support = _supportCardIds[static_cast<size_t>(frame)];
            const int64_t changed = frame == _tabIndex && selectedUnitDbId >= 0 ? selectedUnitDbId : support;
            if (support > 0) now[i] += SupportAdd(support, frame, STATS[i]);
            if (changed > 0) next[i] += SupportAdd(changed, frame, STATS[i]);
        }
    }
    if (auto& record = base.CharaList()) {
        now[eStat::POWER] = base.GetMasterParam()->GetBattlePower(*record, true);
        next[eStat::POWER] = base.GetMasterParam()->GetBattlePower(*record, _tabIndex, selectedUnitDbId, true);
    }
    set.SetText(3, own(ParamChara::ACT_GAUGE_SPEED));
    for (auto [text, stat] : {std::pair{0, eStat::HP}, {1, eStat::ATTACK}, {2, eStat::DEFENSE}, {4, eStat::POWER}}) {
        const std::string number = ToText(next[stat]);
        set.SetText(text, next[stat] == now[stat]  ? number
                          : next[stat] < now[stat] ? "<color=red>" + number + "</color>"
                                                   : "<color=yellow>" + number + "</color>");
    }
    set.SetTextBestFit(4, true);
}

void SupportSelectionForm::OnPressCard(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    using eState = UiButtonTypes::eState;
    using Tuto = GameTuto::eTutoDef;
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!update) return;
    auto found = std::ranges::find(_unitDataList, args.Id(), [](auto& row) { return row->Id; });
    ListPanelUnit01Layout* panel = found == _unitDataList.end() ? nullptr : (*found)->UnitLayout.Get();
    const auto rest = [&] {
        _buttonPressTime = HOLD_SECONDS;
        if (panel) panel->SetGauge(0);
    };
    const eState state = update->Stat();
    if (state == eState::Down || state == eState::Off || state == eState::Exit) return rest();
    if (state != eState::DownIdle || !panel) return;
    for (int32_t step : {Tuto::STEP_TUTO_FLAG004, Tuto::STEP_TUTO_FLAG008, Tuto::STEP_TUTO_FLAG051})
        if (GameTuto::Instance()->ChkPlayId(step)) return;
    _buttonPressTime -= GameUpdate::GetFrameSec();
    panel->SetGauge(ToInt(std::min((HOLD_SECONDS - _buttonPressTime) / HOLD_SECONDS * 100, 100.0f)));
    if (_buttonPressTime > 0) return;
    rest();
    if (sender) sender->ForceOffIdle();
    const int64_t candidate = (*found)->UnitDbId;
    auto frame = std::ranges::find(_supportCardIds, candidate);
    const bool isSet = frame != _supportCardIds.end();
    if (_longPressAction)
        _longPressAction(_baseId, candidate, isSet ? static_cast<int32_t>(frame - _supportCardIds.begin()) : _tabIndex,
                         isSet);
}

void SupportSelectionForm::Refresh() {
    if (!_res || !_res->SupportList()) return;
    ReadSupports();
    SwitchTab(_tabIndex);
}
