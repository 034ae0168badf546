#include "features/deck/EquipChangeForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"

using Text = EquipChangeForm::eTableText;
using Button = EquipChangeForm::eEquipTableBtn;

const EquipChangeForm::Side EquipChangeForm::WORN{
    Text::EQUIPMENT_NAME,        Text::CONTEXT,       Text::EQU_ABILITY_LV,         Text::EQU_ABILITY_NAME,
    Text::EQU_POTENTIAL_ABILITY, Button::EQU_ABILITY, Button::EQU_POTENTIAL_ABILITY},
    EquipChangeForm::CHOSEN{
        Text::SELECT_NAME,           Text::CONTEXT_SELECT, Text::SEL_ABILITY_LV,         Text::SEL_ABILITY_NAME,
        Text::SEL_POTENTIAL_ABILITY, Button::SEL_ABILITY,  Button::SEL_POTENTIAL_ABILITY};

namespace {
constexpr size_t EQUIP_PLACES = 3;
const OwnerEquip* Owned(int64_t id) { return id > 0 ? GameUser::GetOwnerEquipFromDataIdOrNull(id) : nullptr; }
}  // namespace

// --- The layouts

void EquipChangeRes::ContLoad() {
    using Anchor = AnchorPosition;
    CreateParts({{"FR", "Layout/mw_list/root_mw_list_sell_equ_fr_layout_root", Anchor::RIGHT_TOP, true},
                 {"FR2", "Layout/mw_list/root_mw_list_sell_equ_fr2_layout_root", Anchor::RIGHT_TOP, true},
                 {"BC", "Layout/mw_list/root_mw_list_sell_equ_bc_layout_root", Anchor::CENTER_BOTTOM},
                 {"TR", "Layout/mw_list/root_mw_list_sell_equ_tr_layout_root", Anchor::RIGHT_TOP},
                 {"TL", "Layout/mw_list/root_mw_list_sell_equ_tl_layout_root", Anchor::LEFT_TOP}},
                "Layout/mw_list/sub_mw_list_table_equ_set_layout_root");
    m_cardI = New<CardILayout>();
    m_cardI->SetLayout(CreateUI(CardILayout::LAYOUT_PATH, eCanvasType::NONE, true));
    m_BaseEquip = CreateCard();
    m_ChangeEquip = CreateCard();
}
bool EquipChangeRes::IsResReady() {
    return EquipListRes::IsResReady() && m_cardI->GetIsReadyLayout() && m_BaseEquip->GetIsReadyLayout() &&
           m_ChangeEquip->GetIsReadyLayout();
}
void EquipChangeRes::Destroy() {
    for (auto* card : {&m_BaseEquip, &m_ChangeEquip}) UtilGame::SafeRelease(*card);
    UtilGame::SafeRelease(m_cardI);
    EquipListRes::Destroy();
}

// --- Setting up

OwnerChara* EquipChangeForm::Chara() const {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_CharaDbId);
    return card ? card->POwnerChara() : nullptr;
}
int64_t EquipChangeForm::WornId() const {
    auto* chara = Chara();
    const int64_t id = chara ? chara->m_userEquipIdList[static_cast<size_t>(m_EquipType)] : 0;
    return id > 0 ? id : -1;
}
int64_t EquipChangeForm::BaseEquip() const { return m_ResBase ? m_ResBase->m_BaseEquip->GetEquipId() : -1; }
std::vector<CardItemLayout*> EquipChangeForm::TouchCards() const {
    return {m_ResBase->m_BaseEquip, m_ResBase->m_ChangeEquip};
}

void EquipChangeForm::ContInitStart() {
    if (!m_ResBase || !m_ResBase->ScrollList()) return;
    m_EquipType = std::clamp(m_EquipType, 0, static_cast<int32_t>(EQUIP_PLACES) - 1);
    for (auto& equip : GameUser::m_OwnerEquip)
        if (equip.m_userEquipId != -1)
            m_EquipIdList.push_back({equip.m_userEquipId, equip.GetMasterParam()->GetParam(ParamEquip::STRENGH_TYPE) !=
                                                              ParamEquip::eSTRENGH_TYPE::STRENGH});
    SetUpParts("root_mw_list_sell_equ_tl_sub_mw_list_table_equ_set");

    GameUiObject& table = Table();
    table.SetText(Text::EQUIPMENT, GameMessage::GetComMes(common_Equipped));
    table.SetText(Text::SELECT_TEXT, GameMessage::GetComMes(common_Chosen));
    for (int32_t name : {Text::EQUIPMENT_NAME, Text::SELECT_NAME}) table.SetTextBestFit(name, true);
    for (int32_t name : {Text::EQU_ABILITY_NAME, Text::SEL_ABILITY_NAME}) table.SetTextBestFit(name, true, 22, 17);
    for (auto frame : {eUiBtnType::Btn01, eUiBtnType::Btn02}) table.SetButtonEnableTouch(frame, false);
    table.SetBtnText(eUiBtnType::Btn00, GameMessage::GetUiMes(ui_DialogDecide));
    table.SetAddView(m_ResBase->m_cardI->RootLayout(), "res_card_i");
    table.SetAddView(m_ResBase->m_BaseEquip->RootLayout(), "res_card_i_1");
    table.SetAddView(m_ResBase->m_ChangeEquip->RootLayout(), "res_card_i_2");
    table.SetImageDisp("img_mw_list_arrow_1", false);
    table.SetLayerDisp("sw_set_mw_list_table_equ_set_anim_mw_list_eq_arrow_1", true);
    table.SetLayerAnime("sw_anim_mw_list_eq_arrow_img_mw_list_arrow_2", "logo_act", "loen_act", true);

    m_ResBase->m_cardI->SetUnitDbid(m_CharaDbId);
    for (auto* card : TouchCards()) {
        card->SetEquipBtnFlg(false, true, false, true);
        card->SetTouchCharaStatusOpen(true);
    }
    for (int32_t i : {0, 1, 2})
        m_ResBase->Ui("TR").SetBtnText(static_cast<eUiBtnType>(eUiBtnType::Btn00 + i), GameMessage::GetUiMes(120 + i));
    m_ResBase->Ui("TR").SetText(1, std::string());

    Ref<EquipChangeForm> self = this;
    if (auto* window = MenuBaseUiStatusEquip::Instance()) {
        const auto changed = [self](int64_t id) {
            if (self) self->EquipFavorite_at_Status(id);
        };
        window->SetFacoriteCompleteAction(changed);
        window->SetReleasePotentialAbilityCompleteAction(changed);
    }
    if (auto* sort = SortEquipLayoutRoot::Instance())
        sort->SetSortCompleteAction([self] {
            if (!self) return;
            self->ShowSort();
            self->m_Step = Step::SET_ITEM;
        });
    ChangeEquip(m_EquipType);
    m_Step = Step::LOAD;
}

void EquipChangeForm::ChangeEquip(int32_t EquipIndex) {
    m_EquipType = EquipIndex;
    ShowTabs(EQUIP_PLACES, EquipIndex);
    for (const char* frame : {"con_btn_01", "con_btn_02"})
        for (const char* part : {"btn", "btn_ef"})
            Table().SetTextureSlice("layer", "btn_mw_list_eq_brank_" + ToText(EquipIndex + 1), part, frame);
    m_ResBase->m_BaseEquip->SetEquipId(WornId());
    m_ResBase->m_BaseEquip->SetIndexNo(EquipIndex);
    m_SelectEquip = -1;
    ApplySelectEquip(false);
    ShowSort();
}
void EquipChangeForm::ShowSort() {
    const int32_t window = m_EquipType + 1;
    SetSortText(SortEquipLayoutRoot::GetSortTypeText(SortEquipLayoutRoot::RememberedType(window)),
                SortEquipLayoutRoot::RememberedReverse(window));
}

// --- The list

int32_t EquipChangeForm::SetItemList() {
    m_idList.clear();
    for (auto& value : m_EquipIdList)
        if (Owned(value.m_EquipId) && SortEquipLayoutRoot::IsFilterCheck(value.m_EquipId, m_EquipType))
            m_idList.push_back(value.m_EquipId);
    SortEquipLayoutRoot::SortId(m_idList, m_EquipType + 1);
    const auto item = [self = Ref<EquipChangeForm>(this)](int32_t index) -> ScrollValue {
        EquipCellBase::EquipValue value;
        if (!self) return value;
        value.userEquipid = self->m_idList[static_cast<size_t>(index)];
        value.m_Select = value.userEquipid == self->m_SelectEquip;
        auto found = std::ranges::find(self->m_EquipIdList, value.userEquipid, &EquipMaterialValue::m_EquipId);
        value.m_Enable = found == self->m_EquipIdList.end() || found->m_Enable;
        value.SelectAction2 = [self](int64_t id, bool select, bool playSe, bool) {
            return self && self->CallbackPanelTouch(id, select, playSe);
        };
        return value;
    };
    m_ResBase->ScrollList()->SetItemList(static_cast<int32_t>(m_idList.size()), item, true);
    return static_cast<int32_t>(m_idList.size());
}

bool EquipChangeForm::CallbackPanelTouch(int64_t dbid, bool select, bool playSe) {
    if (select) {
        ForCells([](EquipPanelCell& cell) { cell.SetSelectStateClear(); });
        m_SelectEquip = dbid;
    } else if (m_SelectEquip == dbid) {
        m_SelectEquip = -1;
    }
    if (playSe) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    ApplySelectEquip(false);
    return true;
}
void EquipChangeForm::EquipFavorite_at_Status(int64_t) {
    ForCells<EquipCellBase>([](EquipCellBase& cell) { cell.ChangeEquipId(cell.EquipId()); });
    ApplySelectEquip(true);
}

// --- The comparison

std::string EquipChangeForm::GetSelectText(const OwnerEquip& chosen, const OwnerEquip* worn) {
    constexpr int32_t ANY = eSkillEffType::NONE;
    std::string text;
    for (int32_t effect : {0, 1}) {
        const int32_t type = chosen.GetEquipEffectType(effect);
        int32_t before = 0;
        for (int32_t other : {0, 1})
            if (worn && type != ANY && before < 1) before = worn->GetEquipSkillParam(other, type);
        const auto difference = static_cast<float>(chosen.GetEquipSkillParam(effect, ANY) - before);
        text += chosen.GetEquipSkillParamString(effect, ANY, -1, DifferenceText(difference, type));
        if (effect == 0) text += "\n";
    }
    return text;
}

void EquipChangeForm::ShowPiece(const Side& side, const OwnerEquip* equip, const std::string& effects) {
    constexpr int32_t SHOWN_MAX = 9, CUT_TO = 8;
    GameUiObject& table = Table();
    table.SetText(side.context, effects);
    table.SetText(side.name, equip ? equip->GetMasterParam()->GetName() : std::string());
    auto* ability =
        equip ? GameParam::GetAbilityFromDataIdOrNull(equip->GetMasterParam()->GetParam(ParamEquip::ABILITY_ID))
              : nullptr;
    const int32_t level = equip ? equip->GetParam(OwnerEquip::ABILITY_LVL) : 0;
    const bool able = ability && level >= 1;
    std::string name = able ? ability->GetName() : GameMessage::GetComMes(common_NoneEquipAbility);
    if (able && Units(name) > SHOWN_MAX) name = CutUnits(name, CUT_TO) + "…";
    table.SetText(side.ability, name);
    table.SetText(side.level, able ? GetAbiltyLevelText(level, equip->GetAbilityMaxLevel()) : std::string());
    Enable(side.abilityButton, able);
    ShowPotential(equip, side.potential, side.potentialButton);
}
void EquipChangeForm::ResetSelectEquipStatus() { ShowPiece(CHOSEN, nullptr, {}); }

void EquipChangeForm::ApplySelectEquip(bool isNowEquipUpDate) {
    if (isNowEquipUpDate && WornId() > 0) m_ResBase->m_BaseEquip->SetEquipId(WornId());
    const OwnerEquip* chosen = Owned(m_SelectEquip);
    if (!chosen) m_SelectEquip = -1;
    m_ResBase->m_ChangeEquip->SetEquipId(m_SelectEquip);
    if (chosen)
        ShowPiece(CHOSEN, chosen, GetSelectText(*chosen, Owned(WornId())));
    else
        ResetSelectEquipStatus();
    Enable(Button::DECIDE, chosen);
    SetEquipCharaStatusText();
}

void EquipChangeForm::SetEquipCharaStatusText() {
    auto* chara = Chara();
    if (!chara) return;
    constexpr int32_t STATS[] = {ParamChara::HP, ParamChara::ATTACK, ParamChara::DEFENSE, ParamChara::ACT_GAUGE_SPEED};
    const auto values = [chara, &STATS] {
        std::vector<int32_t> all;
        for (int32_t stat : STATS) all.push_back(chara->GetParamAddLevel(stat, -1, -1, -1, true, true));
        all.push_back(chara->GetBattlePower(-1, true));
        return all;
    };
    const auto now = values();
    auto next = now;
    if (m_SelectEquip > 0) {
        int64_t& place = chara->m_userEquipIdList[static_cast<size_t>(m_EquipType)];
        const int64_t worn = std::exchange(place, m_SelectEquip);
        next = values();
        place = worn;
    }
    for (size_t i = 0; i < now.size(); ++i) {
        const auto text = static_cast<int32_t>(i);
        const std::string shown = text == Text::TOTAL ? UtilGame::GetNumberMsgComma(next[i]) : ToText(next[i]);
        const int32_t colour = next[i] > now[i] ? 281 : next[i] < now[i] ? 283 : text == Text::TOTAL ? 282 : 0;
        Table().SetText(text, colour ? GameMessage::GetComMes(colour, {shown}) : shown);
    }
    Table().SetTextBestFit(Text::TOTAL, true);

    const OwnerEquip* worn = Owned(WornId());
    ShowPiece(WORN, worn, worn ? worn->GetMasterParam()->GetEffectText(worn->GetParam(OwnerEquip::LEVEL)) : "");
}

void EquipChangeForm::UpdateAfterEquipAccess() {
    ForCells([](EquipPanelCell& cell) { cell.SetSelectStateClear(); });
    m_SelectEquip = -1;
    m_ResBase->m_BaseEquip->SetEquipId(WornId());
    ApplySelectEquip(false);
    m_Step = Step::SET_ITEM;
}

// --- Buttons

void EquipChangeForm::CallbackListLayoutBtnAnimEnd(int32_t type) {
    const int32_t window = m_EquipType + 1;
    if (type >= eEquipBtn::WEPON_TAB && type <= eEquipBtn::ACCESSORY_TAB) {
        ChangeEquip(type - eEquipBtn::WEPON_TAB);
        ResetScrollItem<EquipChangeCell>();
    } else if (type == eEquipBtn::SORT) {
        auto* sort = SortEquipLayoutRoot::Instance();
        if (!sort) return;
        sort->SetSortWindowType(window);
        sort->SetAnimInReq();
    } else if (type == eEquipBtn::REVERSE) {
        bool& reverse = SortEquipLayoutRoot::RememberedReverse(window);
        ReverseSort(reverse, !reverse);
        ShowSort();
    }
}

void EquipChangeForm::CallbackConfirmentLayoutBtnAnimEnd(int32_t type) {
    if (type == Button::DECIDE) {
        m_EquipChangeAccessReq = true;
        return;
    }
    const struct {
        Button button;
        int64_t equip;
        bool& request;
    } rows[] = {{Button::EQU_ABILITY, BaseEquip(), m_EquipAbilityReq},
                {Button::SEL_ABILITY, m_SelectEquip, m_SelectEquipAbilityReq},
                {Button::EQU_POTENTIAL_ABILITY, BaseEquip(), m_EquipPotentialAbilityReq},
                {Button::SEL_POTENTIAL_ABILITY, m_SelectEquip, m_SelectEquipPotentialAbilityReq}};
    for (auto& row : rows)
        if (type == row.button && Owned(row.equip)) {
            SetScreenActive(false);
            row.request = true;
        }
}
