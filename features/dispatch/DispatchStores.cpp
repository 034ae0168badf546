#include "features/dispatch/DispatchStores.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/dispatch/DispatchStack.h"
#include "features/dispatch/DispatchTown.h"
#include "features/dispatch/DispatchTutorial.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using Status = DispatchTown::Status;

namespace {
constexpr const char *MARK = "sub_m_travel_tenant_anim_m_travel_area_sel",
                     *ADD = "sw_anim_res_card_add_ef_img_res_card_fr_i_add";
const ParamTennant& Master(int32_t store) { return *GameParam::GetTennantFromDataId(store); }
std::string StoreTime(int32_t store) { return DispatchTown::TimeText(Master(store).GetParam(ParamTennant::NEED_TIME)); }
std::string PlaceView(int32_t reward, int32_t count) {
    const std::string place = ToTextPadded(DispatchTown::RewardPlace(reward, count), 2);
    return "sw_temp_res_card_item_" + place + "_res_card_item_" + place;
}
}  // namespace

DispatchStores::DispatchStores(DispatchRes& res, std::function<void(eAct)> act) : m_Res(res), m_Act(std::move(act)) {
    InitLeft();
    InitRight();
    for (int32_t store = 0; store < DispatchTown::STORES; ++store) {
        auto& panel = m_Res.Store(store);
        panel.SetLayerDisp(MARK, false);
        panel.AfterClick(Late(this, [this, store] {
            auto* area = DispatchTown::FindArea(m_Area);
            const auto stores = area ? DispatchTown::StoresOf(*area) : std::span<OwnerTennant>();
            if (static_cast<size_t>(store) < stores.size() &&
                DispatchTutorial::May({DispatchTutorial::Wait::STEP_T007_STORE_SELECT}))
                Choose(stores[static_cast<size_t>(store)].m_ID);
        }));
    }
}
DispatchStores::~DispatchStores() {
    UtilGame::SafeRelease(m_BuildingTexture);
    UtilGame::SafeRelease(m_ReturnBoost);
}

void DispatchStores::InitLeft() {
    Left().SetText(6, ComMes(common_RankRaisesReward));
    if (auto* button = Left().GetButton(Btn::Btn00)) button->SetOnClickSeReq(eSeSys::WINDOW_OPEN);
    Left().AfterClick(Late(this, [this](eUiBtnType type) { OnButton(true, type); }));
}
void DispatchStores::InitRight() {
    for (auto [text, message] : {std::pair{7, 1943}, {8, 1073}, {9, 1982}, {16, 1966}})
        Right().SetText(text, ComMes(message));
    for (auto [type, label] : {std::pair{Btn::Btn01, 167}, {Btn::Btn02, 168}, {Btn::Btn03, 169}, {Btn::Btn04, 170}})
        Right().SetBtnText(type, UiMes(label));
    Right().SetTextBestFit(6, true, 26, 24);
    Right().AfterClick(Late(this, [this](eUiBtnType type) { OnButton(false, type); }));
    m_ReturnBoost = UiBoostDtlLayout::Create(&Right(), "c_parts_boost_dtl");
    for (auto& card : m_Res.m_CardLayout) {
        card->RootLayout()->SetLayerAnime(ADD, "s_00", "e_00", true);
        card->SetTouchCharaStatusOpen(!DispatchTutorial::IsPlaying());
        card->SetBtnAct(Late(this, [this] { m_Act(eAct::MEMBERS); }));
    }
}
void DispatchStores::OnButton(bool left, eUiBtnType type) {
    if (left) {
        if (type == Btn::Btn00 || type == Btn::Btn01) m_Act(eAct::INVEST);
        if (type == Btn::Btn06) m_Act(eAct::MISSION);
    } else if (type >= Btn::Btn01 && type <= Btn::Btn05) {
        m_Act(static_cast<eAct>(eAct::GO + (type - Btn::Btn01)));
    }
}

// --- Coming and going

void DispatchStores::Open(int32_t id) {
    m_Area = id;
    auto* area = DispatchTown::FindArea(id);
    if (!area) return;
    const int32_t picture = area->GetMasterParam()->GetParam(ParamArea::PICTURE_ID);
    Left().SetTextureSlice("layer", "img_m_travel_area_bg_" + ToTextPadded(picture, 2), "img_m_travel_area_bg");
    Left().SetTextureSlice("img_m_travel_area_rw_01", "img_m_travel_area_rw_" + ToTextPadded(id, 2));
    UtilGame::SafeRelease(m_BuildingTexture);
    m_BuildingTexture = ShowBuilding(Left(), id, true);
    m_ReturnBoost->ClearBoostList();
    m_ReturnBoost->AddBoostType(area->m_ReturnUseDownFlg ? UiBoostDtlLayout::eBoostType::RETURN_DISPATCH_SALE
                                                         : UiBoostDtlLayout::eBoostType::NONE);
    m_ReturnBoost->StartBoostAnime();
    Left().SetLayerDisp("sw_set_m_travel_sel_tenant_l_set_m_travel_sel_tenant_event", area->m_EventFlag);
    if (area->m_EventFlag) {
        Left().SetText(5, ComMes(common_NowAndMax, {area->m_MissionNow, area->m_MissionMax}));
        Left().SetText(7, ComMes(common_Until, {area->m_EndDt.ToText("MM/dd HH:mm")}));
    }
    const bool invests = area->m_InvestType != OwnerArea::eInvestType::DISPATCH;
    Left().SetButtonVisible(Btn::Btn00, invests);
    Left().SetButtonVisible(Btn::Btn01, !invests);
    Show();
    m_Res.MoveIn();
}
void DispatchStores::Close() {
    m_Area = -1;
    for (int32_t store = 0; store < DispatchTown::STORES; ++store) m_Res.Store(store).SetLayerDisp(MARK, false);
    m_Res.MoveOut();
}

// --- What it shows

void DispatchStores::Show() {
    auto* area = DispatchTown::FindArea(m_Area);
    const auto party = GameUser::Town().GetDispatchCorp(m_Area);
    if (!area || !party) return;
    ShowArea(*area);
    ShowRewards(*area);
    ShowStores(*area);
    ShowParty(*party);
    const int32_t store = DispatchStack::NowSelectTenant;
    Choose(DispatchTown::FindStore(*area, store) ? store : 0);
}

void DispatchStores::ShowArea(OwnerArea& area) {
    constexpr const char* HINT = "sw_set_m_travel_sel_tenant_l_anim_m_travel_inv_huki";
    const auto& master = *area.GetMasterParam();
    const int32_t rank = area.m_AreaRank;
    const bool next = rank < DispatchTown::RankMax(master);
    Left().SetText(3, ComMes(common_StoreRank, {area.m_AreaName, rank}));
    Left().SetLayerDisp(HINT, next);
    if (!next) return;
    const auto more = [&](int32_t column) {
        return master.GetLvUpParam(rank + 1, column) - master.GetLvUpParam(rank, column);
    };
    const int32_t slots = more(ParamArea::LVUP_REWARD_SLOT);
    Left().SetText(
        4, more(ParamArea::LVUP_REWARD_GRADE) > 0
               ? ComMes(common_StoreRewardRisesTo,
                        {slots, DispatchTown::GradeName(master.GetLvUpParam(rank + 1, ParamArea::LVUP_REWARD_GRADE))})
               : ComMes(common_StoreRewardRises, {slots}));
    Left().SetLayerAnime("sw_anim_m_travel_inv_huki_set_m_travel_inv_huki", "logo_act", "loen_act", true);
}

void DispatchStores::HideRewards() {
    for (int32_t i = 0; i < m_TenantItemNum; ++i)
        Right().SetRemoveView(m_Res.m_TenantItem[static_cast<size_t>(i)]->RootLayout(), PlaceView(i, m_TenantItemNum));
    m_TenantItemNum = 0;
}
void DispatchStores::ShowRewards(const OwnerArea& area) {
    HideRewards();
    const auto& master = *area.GetMasterParam();
    for (int32_t i = 0; i < DispatchRes::TENANT_ITEM_NUM; ++i) {
        const int32_t kind = master.GetParam(ParamArea::DISP_ITEM_KIND_1 + 2 * i),
                      id = master.GetParam(ParamArea::DISP_ITEM_ID_1 + 2 * i);
        if (kind != eRewardKind::MAG_STONE && kind != eRewardKind::MONEY && kind != eRewardKind::TOKU && id < 1)
            continue;
        m_Res.m_TenantItem[static_cast<size_t>(m_TenantItemNum++)]->SetRewardItem(kind, id);
    }
    for (int32_t i = 0; i < m_TenantItemNum; ++i)
        Right().SetAddView(m_Res.m_TenantItem[static_cast<size_t>(i)]->RootLayout(), PlaceView(i, m_TenantItemNum));
}

void DispatchStores::ShowStores(OwnerArea& area) {
    const auto party = GameUser::Town().GetDispatchCorp(area.m_DataId);
    const bool home = DispatchTown::IsHome(party);
    const auto stores = DispatchTown::StoresOf(area);
    std::string closed;
    for (size_t i = 0; i < DispatchTown::STORES; ++i) {
        auto& panel = m_Res.Store(static_cast<int32_t>(i));
        panel.SetActive(i < stores.size());
        Right().SetText(10 + static_cast<int32_t>(i), "");
        if (i >= stores.size()) continue;
        const auto& store = stores[i];
        const bool open = store.GetUnlockFlag(), light = home ? open : store.m_ID == party->storeId;
        if (!open) closed = ComMes(common_FromRank, {store.m_UnlockAreaLevel});
        panel.SetText(2, open ? "" : closed);
        panel.SetButtonEnableTouch(Btn::Btn00, open && home);
        panel.SetLayerColor("sub_m_travel_tenant", light ? Color(1, 1, 1, 1) : Color(0.5f, 0.5f, 0.5f, 1));
        if (home)
            Right().SetText(10 + static_cast<int32_t>(i),
                            ToTextGrouped(Master(store.m_ID).GetParam(ParamTennant::STANDARD_POWER)));
    }
    Right().SetText(17, closed);
}

void DispatchStores::ShowParty(const DispatchList& party) {
    const bool home = party.status == Status::WAIT, away = party.status == Status::DISPATCH;
    const auto members = GameUser::Town().GetDispatchCorpDbIdList_fromAreaId(m_Area);
    for (size_t i = 0; i < m_Res.m_CardLayout.size(); ++i) {
        auto& card = *m_Res.m_CardLayout[i];
        const bool any = members[i] > 0;
        card.SetUnitDbid(any ? members[i] : 0);
        card.SetPicture();
        card.ClearDispType();
        if (any) card.SetDispType(CardILayout::eDispStatusType::LEVEL);
        card.SetNewImage(false);
        card.RootLayout()->SetLayerDisp(ADD, !any);
        if (!any) card.RootLayout()->SetTextureSlice("img_res_card_fr_i", "img_res_card_fr_i_add");
        card.RootLayout()->SetImageDisp("img_res_card_icon_leader", i == 0 && any);
        card.SetRaycastTarget(home);
    }
    const bool whole = GameUser::Town().IsAllCorp(m_Area);
    Right().SetText(5, whole ? "" : ComMes(common_DispatchNeedsFive));
    Right().SetLayerAnime("sw_anim_m_travel_caution_org_set_m_travel_caution_org", whole ? "st_wait" : "logo_act",
                          whole ? "st_wait" : "loen_act", true);
    Right().SetImageDisp("img_m_travel_sticker", party.itemUseFlg == 1);
    Right().SetImageDisp("img_m_travel_bg_obi_b", !home);
    Right().SetImageDisp("img_m_travel_status_01", !home);
    if (!home)
        Right().SetTextureSlice("img_m_travel_status_01", away ? "img_m_travel_status_01" : "img_m_travel_status_02");
    Right().SetText(14, "");
    Right().SetText(15, away ? ComMes(common_DispatchOfHours, {StoreTime(party.storeId)}) : std::string());
    Right().SetLayerDisp("sw_set_m_travel_sel_tenant_r_set_m_travel_unit_02_a", home);
    Right().SetLayerDisp("sw_set_m_travel_sel_tenant_r_set_m_travel_unit_02_b", away);
    Right().SetButtonVisible(Btn::Btn01, home);
    Right().SetButtonVisible(Btn::Btn02, away);
    Right().SetButtonVisible(Btn::Btn03, away);
    Right().SetButtonVisible(Btn::Btn04, !home && !away);
}

// The store where the party is to go; red power: it wants a stronger one.
void DispatchStores::Choose(int32_t chosen) {
    auto* area = DispatchTown::FindArea(m_Area);
    if (!area) return;
    DispatchStack::NowSelectTenant = chosen;
    const auto stores = DispatchTown::StoresOf(*area);
    for (size_t i = 0; i < stores.size(); ++i) {
        auto& panel = m_Res.Store(static_cast<int32_t>(i));
        const bool own = stores[i].m_ID == chosen;
        const char* base = own ? "btn_m_travel_time_base_on" : "btn_m_travel_time_base_off";
        panel.SetTextureSlice("layer", base, "btn", "con_btn_00");
        panel.SetTextureSlice("btn_m_travel_time_base", base);
        panel.SetText(0, own ? "" : StoreTime(stores[i].m_ID));
        panel.SetText(1, own ? StoreTime(stores[i].m_ID) : "");
        panel.SetLayerDisp(MARK, own);
    }
    const auto& town = GameUser::Town();
    const int32_t power = town.GetCorpTotalPower(town.GetAreaCorpIndex(m_Area));
    const bool weak = chosen > 0 && power < Master(chosen).GetParam(ParamTennant::STANDARD_POWER);
    const std::string text = ToTextGrouped(power);
    Right().SetText(6, weak ? ComMes(common_ErrorTextColor, {text}) : "<color=#FFF883>" + text + "</color>");
    Right().SetButtonForceOff(Btn::Btn01, chosen > 0 && town.IsAllCorp(m_Area));
}

void DispatchStores::Update() {
    const auto party = GameUser::Town().GetDispatchCorp(m_Area);
    if (!party || party->status != Status::DISPATCH) return;
    const DateTime now = GameClock::ServerNow();
    Right().SetText(14, DispatchTown::Countdown(party->endDt - now));
    if (DispatchTown::Arrives(*party, now)) Show();
}
