#include "features/dispatch/DispatchAreas.h"

#include "data/GameClock.h"
#include "data/master/ParamArea.h"
#include "data/messages/GameMessage.h"
#include "data/player/VipUtils.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/dispatch/DispatchTown.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"

using Btn = eUiBtnType_;
using Boost = UiBoostDtlLayout::eBoostType_;
using Status = DispatchTown::Status;

namespace {
constexpr const char* STATES[] = {"sub_m_travel_area_set_m_travel_status_03",
                                  "sub_m_travel_area_set_m_travel_status_01",
                                  "sub_m_travel_area_set_m_travel_status_02"};  // at home, away, back
constexpr const char* EVENT = "sub_m_travel_area_anim_m_travel_event_balloon";
std::string Sized(const std::string& name) {
    const size_t letters = ToUtf32(name).size();
    return "<size=" + std::string(letters < 7 ? "28" : letters < 9 ? "24" : "22") + ">" + name + "</size>";
}
}  // namespace

DispatchAreas::DispatchAreas(DispatchRes& res, std::function<void(int32_t)> choose, std::function<void()> explain)
    : m_Res(res), m_Choose(std::move(choose)), m_BoostDtlLayout(res.m_AreaPanel.size()) {
    m_Res.m_AreaSelectLayout->SetText(0, ComMes(common_ChooseArea));
    m_Res.m_AreaSelectLayout->SetInOutAnimReq("s_00", "s_00");
    if (auto* button = m_Res.m_AreaEventInfoLayout.Get()) button->OnClick(Late(this, [explain] { explain(); }));
    for (size_t panel = 0; panel < m_Res.m_AreaPanel.size(); ++panel) InitPanel(panel);
}
DispatchAreas::~DispatchAreas() {
    UtilGame::SafeReleaseArray(m_AreaPanelTexture);
    for (auto& badge : m_BoostDtlLayout) UtilGame::SafeRelease(badge);
}

void DispatchAreas::InitPanel(size_t index) {
    auto& panel = *m_Res.m_AreaPanel[index];
    auto& area = DispatchTown::Areas()[index];
    const auto& master = *area.GetMasterParam();
    const bool open = DispatchTown::IsOpen(area);
    panel.SetText(0, Sized(area.m_AreaName));
    for (int32_t text = 1; text <= 3; ++text) panel.SetText(text, "");
    panel.SetLayerDisp("sub_m_travel_area_set_m_travel_status_05", false);
    panel.SetImageDisp("img_m_travel_sticker", false);
    panel.SetButtonEnableTouch(Btn::Btn00, open);
    panel.AfterClick(Late(this, [this, id = area.m_DataId] { m_Choose(id); }));
    if (open) {
        m_BoostDtlLayout[index] = UiBoostDtlLayout::Create(&panel, "c_parts_boost_dtl");
        panel.SetInOutLayer("sw_anim_m_travel_area_fr_ef_07");
    } else {
        if (!area.IsUnlock()) panel.SetText(3, master.m_AreaUnlockConten);  // else closed only while the guide speaks
        for (const char* state : STATES) panel.SetLayerDisp(state, false);
        panel.SetLayerColor("sub_m_travel_area", Color(0.5f, 0.5f, 0.5f, 1));
    }
    panel.SetLayerDisp(EVENT, area.m_EventFlag);
    if (area.m_EventFlag) {
        panel.SetTextureSlice("layer", "img_m_travel_tenant_bg_03_ev", "btn", "con_btn_00");
        panel.SetTextureSlice("img_m_travel_tenant_bg_03", "img_m_travel_tenant_bg_03_ev");
        panel.SetLayerAnime("sw_anim_m_travel_event_balloon_img_m_travel_event_balloon", "logo_act", "loen_act", true);
    }
    m_AreaPanelTexture.push_back(ShowBuilding(panel, area.m_DataId, false));
}

void DispatchAreas::Open() {
    const auto* vip = GameUser::VipList();
    const bool hasPass = vip && VipUtils::HasDispatchVipEffect(vip->effect);
    m_Res.m_AreaSelectLayout->SetActive(true);
    m_Res.m_AreaSelectLayout->SetInOutAnimReq("s_00", "e_00");
    if (m_Res.m_AreaEventInfoLayout) m_Res.m_AreaEventInfoLayout->SetInOutAnimInReq();
    for (size_t i = 0; i < m_Res.m_AreaPanel.size(); ++i) {
        auto& area = DispatchTown::Areas()[i];
        if (!m_BoostDtlLayout[i]) continue;
        auto& badge = *m_BoostDtlLayout[i];
        badge.ClearBoostList();
        if (area.m_RewardRateUpFlg) badge.AddBoostType(Boost::REWARD_RATE_UP);
        if (area.m_RewardCountUpFlg) badge.AddBoostType(Boost::REWARD_NUM_UP);
        if (area.m_ReturnUseDownFlg) badge.AddBoostType(Boost::RETURN_DISPATCH_SALE);
        badge.StartBoostAnime();
        m_Res._boostVipRes[i]->SetActive(hasPass);
        if (!hasPass) continue;
        const bool boosted = area.m_ReturnUseDownFlg || area.m_RewardCountUpFlg || area.m_RewardRateUpFlg;
        m_Res.m_AreaPanel[i]->SetAddLayout(boosted ? "c_parts_boost_vip" : "c_parts_boost_vip_2",
                                           m_Res._boostVipRes[i]);
        m_Res._boostVipRes[i]->SetLayerAnime("sub_c_parts_boost_vip", "s_00", "e_00", true);
    }
    ShowRanks();
}
void DispatchAreas::Close() {
    m_Res.m_AreaSelectLayout->SetInOutAnimReq("s_01", "e_01");
    if (m_Res.m_AreaEventInfoLayout) m_Res.m_AreaEventInfoLayout->SetInOutAnimOutReq();
}

void DispatchAreas::ShowRanks() {
    for (size_t i = 0; i < m_Res.m_AreaPanel.size(); ++i) {
        auto& area = DispatchTown::Areas()[i];
        if (!DispatchTown::IsOpen(area)) continue;
        const bool home = DispatchTown::IsHome(GameUser::Town().GetDispatchCorp(area.m_DataId));
        m_Res.m_AreaPanel[i]->SetText(1, ComMes(common_AreaRank, {area.m_AreaRank}));
        m_Res.m_AreaPanel[i]->SetInOutAnimReq(home ? "logo_act" : "st_wait", home ? "loen_act" : "st_wait", home);
    }
    Update();
}
void DispatchAreas::Update() {
    for (size_t i = 0; i < m_Res.m_AreaPanel.size() && i < DispatchTown::Areas().size(); ++i) ShowState(i);
}
void DispatchAreas::ShowState(size_t index) {
    auto& area = DispatchTown::Areas()[index];
    auto& panel = *m_Res.m_AreaPanel[index];
    const auto party = GameUser::Town().GetDispatchCorp(area.m_DataId);
    const DateTime now = GameClock::ServerNow();
    if (!DispatchTown::IsOpen(area)) return;
    const bool over = DispatchTown::IsOver(area, now);
    if (over) panel.SetLayerDisp(EVENT, false);
    panel.SetImageDisp("img_m_travel_sticker", party && party->itemUseFlg == 1);
    if (!party || (over && DispatchTown::IsHome(party))) {  // an event's area to which no other party goes
        for (const char* state : STATES) panel.SetLayerDisp(state, false);
        return panel.SetText(2, "");
    }
    DispatchTown::Arrives(*party, now);
    const size_t state = DispatchTown::IsBack(party) ? 2 : static_cast<size_t>(party->status);
    for (size_t s = 0; s < std::size(STATES); ++s) panel.SetLayerDisp(STATES[s], s == state);
    panel.SetText(
        2, party->status == Status::DISPATCH ? DispatchTown::Countdown(party->endDt - now) : ToText(area.m_AreaRank));
}
