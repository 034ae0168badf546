#include "features/cards/MultiCorpListLayoutForm.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerTown.h"
#include "data/player/ScoutArenaGameUser.h"
#include "data/player/TowerBoost.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/dispatch/DispatchStack.h"
#include "features/pvp/PvPMgr.h"
#include "features/raid/NetRaidCache.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardRank.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"

using Tab = SceneHome::SceneTab;
using Use = MenuListStack::eUseTabType;
using UseType = MenuListStack::eUseType;
using Tuto = GameTuto::eTutoDef;
using Btn = eUiBtnType;

namespace {
bool IsForRaid(const MenuListStack::sListArgument& list) {
    return list.tab == Tab::SCENE_DECK_EDIT && list.count == 5 && NetRaidCache::raidEventList() != nullptr;
}
bool FromDispatch(Tab last) { return last == Tab::SCENE_DISPATCH || last == Tab::SCENE_SCOUT_ARENA_TOP; }

// The power that the store wants to which somebody is to be sent; 0: there is none.
int32_t WantedPower() {
    const int32_t store = DispatchStack::NowSelectTenant;
    if (DispatchStack::m_DispatchStep != DispatchStack::eDispatchStep::SELECT_TENANT || store < 1) return 0;
    return GameParam::GetTennantFromDataId(store)->GetParam(ParamTennant::STANDARD_POWER);
}
}  // namespace

// Where the members stand, by their number and by who asks.
struct MultiCorpListLayoutForm::Table {
    const char *view, *layer;
};
const MultiCorpListLayoutForm::Table& MultiCorpListLayoutForm::NowTable() const {
    static constexpr Table TABLES[] = {
        {"root_mw_list_sell_org_tc_mw_list_table_org_1", "sub_mw_list_table_org_1_set_mw_list_table_org_1"},
        {"root_mw_list_sell_org_tc_mw_list_table_org_2", "sub_mw_list_table_org_2_set_mw_list_table_org_2"},
        {"root_mw_list_sell_org_tc_mw_list_table_org_3", "sub_mw_list_table_org_3_set_mw_list_table_org_3"}};
    return TABLES[Argument().count == 4 ? 0 : FromDispatch(Argument().tab) ? 1 : 2];
}

// --- Setting up

void MultiCorpListLayoutForm::ContInitStart() {
    if (!MenuListStack::NowArgument()) return;
    if (Argument().tab == Tab::SCENE_GVG_ORG) m_DispNumRor_SMALL = 6;
    CardListLayoutForm::ContInitStart();
    if (!m_ListLayout) return;
    SetUpTable();
    SetUpMarks();
    SetUpFooter();
    ApplySelectMultiOrg();
    m_InitHeadderType = HomeResource::eModeType::ORG_UNIT_SELECT;
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008})) LockForTutorial();
}

void MultiCorpListLayoutForm::SetUpTable() {
    auto *table = m_ListLayout->TableLayout(), *title = Root("TC");
    if (!table || !title) return;
    title->SetAddView(table, NowTable().view);
    table->SetInOutLayer(NowTable().layer);
    table->SetInOutAnimReq("s_00", "e_00");
    ShowBand("");
    auto& icons = m_ListLayout->ILayout();
    for (size_t i = 0; i < icons.size(); ++i) {
        table->SetAddLayout("res_card_i_" + std::to_string(i + 1), icons[i]->RootLayout());
        if (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008})) continue;
        icons[i]->SetBtnAct([self = Ref<MultiCorpListLayoutForm>(this), i] {
            if (self) self->SetListLayoutBtnAct(static_cast<int32_t>(i));
        });
        icons[i]->SetTouchCharaStatusOpen(true);
        icons[i]->SetButtonSe(CardILayout::NO_SOUND);
        icons[i]->SetBoostIconDispFlg(true);
    }
    const auto click = Late(this, &MultiCorpListLayoutForm::CallbackConfirmentLayoutBtnAnimEnd);
    for (auto& button : table->ButtonList())
        if (button) button->SetCallbackAnimEnd(click);
}

void MultiCorpListLayoutForm::SetUpMarks() {
    auto* table = m_ListLayout->TableLayout();
    if (!table) return;
    const auto& list = Argument();
    if (list.count == 4) {
        const bool pvp = list.tab == Tab::SCENE_PVP_TOP;
        ShowImages(*table, {"mw_list_numbase_1", "mw_list_numbase_2"}, pvp);
        for (auto [text, value] : {std::pair{10, ComMes(common_PvPDeckEditTotalCost)},
                                   {11, std::string("0")},
                                   {12, ComMes(common_PvPDeckBonus)},
                                   {13, std::string("0")}})
            table->SetText(text, pvp ? value : "");
    } else {
        if (!FromDispatch(list.tab)) {
            ShowImages(*table, {"img_mw_list_gvg_atk", "img_mw_list_obi_atk"}, list.side == 1);
            ShowImages(*table, {"img_mw_list_gvg_def", "img_mw_list_obi_def"}, list.side == 2);
        }
        const bool cost = list.m_UseType != UseType::QUEST_CORP || IsForRaid(list);
        ShowImage(*table, "img_mw_list_unit_pow_box_s", cost);
        table->SetText(0, cost ? ComMes(common_GvGOrgPraramName_Cost) : "");
    }
}

void MultiCorpListLayoutForm::SetUpFooter() {
    const auto click = Late(this, &MultiCorpListLayoutForm::CallbackConfirmentLayoutBtnAnimEnd);
    if (auto* footer = Root("BR")) {
        for (auto& button : footer->ButtonList())
            if (button) button->SetCallbackAnimEnd(click);
        for (auto [type, sound, text] :
             {std::tuple{Btn::Btn00, eSeSys::IMPORTANT, 130}, {Btn::Btn01, eSeSys::CANCEL, 131}}) {
            if (auto* button = footer->GetButton(type)) button->SetOnClickSeReq(sound);
            footer->SetBtnText(type, UiMes(text));
        }
    }
    if (auto* order = Root("TL"); order && m_ougiLayoutForm) order->SetBtnText(Btn::Btn16, UiMes(ui_OugiSelect));
}

void MultiCorpListLayoutForm::LockForTutorial() {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(false);
    for (Btn type : {Btn::Btn00, Btn::Btn01}) SetFooterButtonEnable(type, false);
}

// --- The members

bool MultiCorpListLayoutForm::CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool ForceSelect) {
    const bool taken = CardListLayoutForm::CallbackPanelTouch(dbid, select, playSe, ForceSelect);
    ApplySelectMultiOrg();
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008})) LockForTutorial();
    return taken;
}
// Who was chosen here may have been given away for the skill.
void MultiCorpListLayoutForm::UpdateListByExSkill() {
    if (Argument().m_UseType != UseType::SCOUTARENA_CORP)
        for (int64_t& id : m_ReturnArry)
            if (!GameUser::GetOwnerCharaFromDbIdOrNull(id)) id = 0;
    CardListLayoutForm::UpdateListByExSkill();
    ApplySelectMultiOrg();
}
void MultiCorpListLayoutForm::SetListLayoutBtnAct(int32_t index) {
    if (index >= 0 && index < static_cast<int32_t>(m_ReturnArry.size()))
        CallbackPanelTouch(m_ReturnArry[static_cast<size_t>(index)], false, true, false);
}

void MultiCorpListLayoutForm::ApplySelectMultiOrg() {
    using Leader = CardILayout::eDispLeaderType;
    if (!m_ListLayout) return;
    const auto& list = Argument();
    const Tab next = list.tab;
    const bool arena = list.m_UseType == UseType::SCOUTARENA_CORP, pvp = list.tab == Tab::SCENE_PVP_TOP;
    const Leader leader = next == Tab::SCENE_GVG_ORG        ? Leader::GVG
                          : list.tab == Tab::SCENE_DISPATCH ? Leader::DISPATCH
                          : next == Tab::SCENE_PVP_TOP      ? Leader::NONE
                                                            : Leader::QUEST;
    int32_t power = 0, cost = 0, bonus = 0;
    auto& icons = m_ListLayout->ILayout();
    for (size_t i = 0; i < icons.size(); ++i) {
        const int64_t dbid = i < m_ReturnArry.size() ? m_ReturnArry[i] : 0;
        CardILayout& icon = *icons[i];
        icon.SetBoostIconDispFlg(list.marks.boosts);
        icon.RootLayout()->SetActive(dbid > 0);
        if (dbid <= 0) continue;
        arena ? icon.SetScoutArenaUnitDbid(dbid, leader) : icon.SetUnitDbid(dbid, leader);
        auto* card =
            arena ? ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(dbid) : GameUser::GetOwnerCharaFromDbIdOrNull(dbid);
        if (!card) continue;
        OwnerChara& chara = *card->POwnerChara();
        {
            TowerBoost boost(list.fromTower, card);
            power += chara.GetBattlePower(chara.Level(), true);
        }
        cost += chara.GetCharaCost();
        if (!pvp) continue;
        bonus += PvPMgr::Instance()->GetCorpBonus(chara.DataID());
        icon.SetPvPBonusIcon(PvPMgr::Instance()->GetCorpBonusData(chara.DataID()));
    }
    if (!icons.empty())
        ShowImage(*icons[0]->RootLayout(), "img_res_card_icon_leader", list.use != eUseListType::FAVORITE_CHARA);
    ShowTotals(power, cost, bonus);
}

void MultiCorpListLayoutForm::ShowTotals(int32_t power, int32_t cost, int32_t bonus) {
    const auto& list = Argument();
    const bool any = std::ranges::any_of(m_ReturnArry, [](int64_t id) { return id > 0; });
    const bool raid = IsForRaid(list);
    if (auto* footer = Root("BR")) {
        if (auto* clear = footer->GetButton(Btn::Btn01)) {
            if (!any)
                clear->ForceOffNoEnable(false);
            else if (!IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008}))
                clear->ForceOffIdle();
        }
        const int32_t wanted = WantedPower();
        std::string limit;
        if (list.tab == Tab::SCENE_GVG_ORG || raid)
            limit = ComMes(common_TextSizeMsg, {24, ComMes(common_MaxBp)}) + " " +
                    std::to_string(raid ? NetRaidCache::Instance()->m_Stamina.max : GameUser::m_MaxBP);
        else if (wanted > 0)
            limit = ComMes(common_DispatchCorpMsg001,
                           {ComMes(common_WarningTextColor2, {UtilGame::GetNumberMsgComma(wanted)})});
        footer->SetText(1, limit);
        ShowImage(*footer, "img_m_gvg_top_unit_pow_box", !limit.empty());

        const bool favorites = list.use == eUseListType::FAVORITE_CHARA;
        const std::string text = UtilGame::GetNumberMsgComma(power);
        ShowImage(*footer, "img_mw_list_unit_pow_box_s", !favorites);
        footer->SetText(0, favorites
                               ? ""
                               : ComMes(common_TextSizeMsg, {24, ComMes(common_ComprehensionFightingPower)}) + " " +
                                     ComMes(power < wanted ? common_ErrorTextColor : common_WarningTextColor2,
                                            {ComMes(common_TextSizeMsg, {text.size() < 9 ? 32 : 28, text})}));
        auto* special = favorites && Root("TL") ? Root("TL")->GetButton(Btn::Btn16) : nullptr;
        if (special) special->SetVisible(false);
    }
    auto* table = m_ListLayout->TableLayout();
    if (!table) return;
    if (list.count == 5) table->SetText(1, list.m_UseType != UseType::QUEST_CORP || raid ? std::to_string(cost) : "");
    if (list.tab != Tab::SCENE_PVP_TOP) return;
    table->SetText(11, cost);
    table->SetText(13, bonus);
}

// --- The end

void MultiCorpListLayoutForm::CallbackConfirmentLayoutBtnAnimEnd(eUiBtnType type) {
    if (!IsTouchable()) return;
    if (type == Btn::Btn00) Decide();
    if (type == Btn::Btn01) Clear();
}

void MultiCorpListLayoutForm::Decide() {
    const auto& list = Argument();
    if (list.page == eBtnTab::EQUIP_LIST || list.page == eBtnTab::ITEM_LIST) return;
    const auto filled = [this](size_t count) {
        for (size_t i = 0; i < count; ++i)
            if (i >= m_ReturnArry.size() || m_ReturnArry[i] < 1) return false;
        return true;
    };
    const Tab last = list.tab;
    const bool mayBeEmpty = last == Tab::SCENE_DISPATCH || list.use == eUseListType::FAVORITE_CHARA;
    const int32_t refusal = mayBeEmpty                                         ? 0
                            : last == Tab::SCENE_PVP_TOP && !filled(4)         ? 2503
                            : last == Tab::SCENE_SCOUT_ARENA_TOP && !filled(5) ? 2504
                            : !filled(1)                                       ? 420
                                                                               : 0;
    if (refusal) return Tell(ComMes(refusal));
    Ptr<MultiCorpListLayoutForm> self = this;  // the choice may end the screen
    SetRootLayoutInOutAnim(false, true);
    EndStep();
    if (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008})) GameTuto::Instance()->SetStepScriptNext();
    if (auto decide = DecideAction) decide();
}

void MultiCorpListLayoutForm::Clear() {
    std::ranges::fill(m_ReturnArry, 0);
    for (auto& value : m_ListLayout->Unit01List())
        if (auto* panel = PanelOf(*value)) panel->SetSelectStateClear();
    ApplySelectMultiOrg();
    if (CheckSelectable && ScrollList()) ScrollList()->ForceUpdateCells();
}
