#include "features/missions/PanelMissionForm.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"

namespace {
using Place = PanelMissionRes::eLayoutAnchorPos;
constexpr const char *CLEAR = "sw_anim_m_panel_clear_clear_particle", *COMPLETE = "sw_anim_m_panel_base_dummy_08_eff";
constexpr std::pair<const char*, const char*> PARTS[] = {{"bc", "root_m_panel_bc_img_m_panel_grad"},
                                                         {"bl", "root_m_panel_bl_anim_m_panel_text_00"},
                                                         {"cl", "root_m_panel_cl_con_btn_00"},
                                                         {"cr", "root_m_panel_cr_set_m_panel_group"}};
}  // namespace

// --- The layouts

void PanelMissionRes::ContLoad() {
    static constexpr AnchorPosition ANCHORS[] = {AnchorPosition::CENTER_BOTTOM, AnchorPosition::LEFT_BOTTOM,
                                                 AnchorPosition::LEFT_CENTER, AnchorPosition::RIGHT_CENTER};
    m_BgObj = CreateBackground(eCanvasType::BOTTOM);
    for (size_t i = 0; i < m_LayoutObj.size(); ++i)
        m_LayoutObj[i] = CreateUI("Layout/m_panel/root_m_panel_" + std::string(PARTS[i].first) + "_layout_root",
                                  eCanvasType::UI, true, ANCHORS[i], true);
    for (size_t i = 0; i < PANEL_NUM; ++i) {
        m_PanelObj[i] = CreateUI(UI_PANEL_PATH, eCanvasType::NONE);
        m_ItemCard[i] = CreateUI(CardItemFace::LAYOUT_PATH, eCanvasType::NONE);
        m_CharaCard[i] = CreateUI(CardILayoutBase::LAYOUT_PATH, eCanvasType::NONE);
    }
}

bool PanelMissionRes::IsResReady() {
    if (m_mode == MODE::WAIT) return false;
    if (!std::exchange(m_SpineLoading, true)) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(m_SpineCharaId);
        m_Spine.Load(chara ? chara->GetSpineNo() : m_SpineCharaId, 2);
    }
    if (!m_Spine.IsReady("menu_panel")) return false;
    if (!std::exchange(m_Arranged, true)) {
        for (size_t i = 0; i < PANEL_NUM; ++i) {
            m_LayoutObj[Place::cr]->SetAddView(m_PanelObj[i],
                                               "set_m_panel_group_sub_m_panel_" + ToText(static_cast<int32_t>(i) + 1));
            for (auto& card : {m_ItemCard[i], m_CharaCard[i]})
                m_PanelObj[i]->SetAddView(card, "temp_res_card_item_res_card_item");
        }
        for (size_t i = 0; i < m_LayoutObj.size(); ++i) {
            m_LayoutObj[i]->SetInOutLayer(PARTS[i].second);
            m_LayoutObj[i]->SetInOutAnimReq("s_00", "s_00");
        }
    }
    return HomeResBase::IsResReady();
}
void PanelMissionRes::Destroy() {
    m_Spine.Release();
    HomeResBase::Destroy();
    m_LayoutObj = {}, m_PanelObj = {}, m_ItemCard = {}, m_CharaCard = {};
    m_BgObj = nullptr;
}

// --- The form

void PanelMissionForm::Setup(Ptr<PanelMissionRes> res, std::vector<Ptr<CardItemLayoutForm>> cardItem,
                             std::vector<Ptr<CardILayoutForm>> cardI) {
    m_MissionRes = std::move(res), m_CardItemForm = std::move(cardItem), m_CardIForm = std::move(cardI);
}
const PanelMissionForm::sAchieveCompleteList* PanelMissionForm::MissionOf(int32_t panel) const {
    const auto i = static_cast<size_t>(panel);
    return m_AchieveData && i < m_AchieveData->achieveCompleteList.size() ? &m_AchieveData->achieveCompleteList[i]
                                                                          : nullptr;
}

void PanelMissionForm::JobExec() {
    if (!m_MissionRes || !m_MissionRes->m_BgObj) return;
    m_MissionRes->m_Spine.SpineMoveUpdate();
    auto* window = MenuUiStatusUnit::Instance();
    switch (m_Mode) {
        case MODE::INIT:
            for (auto& part : m_MissionRes->m_LayoutObj)
                part->AfterClick(Late(this, &PanelMissionForm::CallBackBtnDecideLayout));
            for (int32_t i = 0; i < PANEL_NUM; ++i)
                m_MissionRes->m_PanelObj[static_cast<size_t>(i)]->AfterClick([self = Ref(this), i](auto*, auto& args) {
                    auto* mission = self && args.BtnType() == eUiBtnType::Btn00 ? self->MissionOf(i) : nullptr;
                    if (mission) self->TransitionFunc(mission->tranType);
                });
            m_Mode = MODE::BTN_INIT;
            return;
        case MODE::BTN_INIT:
            m_Mode = MODE::IDLE;
            return;
        case MODE::CHARA_INFO_OPEN_WAIT: {
            for (auto& part : m_MissionRes->m_LayoutObj)
                if (part->ChkInOutAnimPlayingAll()) return;
            auto& reward = m_AchieveData->rewardCompleteList[0];
            window->Open(reward.value, reward.level, MenuUiStatusUnit::eCanvasType::OVER, 0, 0, false, false);
            m_Mode = MODE::CHARA_INFO_OPEN;
            return;
        }
        case MODE::CHARA_INFO_OPEN:
            if (window->IsOpenComplete()) m_Mode = MODE::CHARA_INFO;
            return;
        case MODE::CHARA_INFO:
            if (!window->IsClose()) return;
            if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
            SetActive(true);
            SetInAnim();
            m_Mode = MODE::IDLE;
            return;
        default:
            return;
    }
}

void PanelMissionForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const bool hasReward = m_AchieveData && !m_AchieveData->rewardCompleteList.empty() && MenuUiStatusUnit::Instance();
    if (type != eUiBtnType::Btn00 || m_Mode != MODE::IDLE || !hasReward) return;
    SetActive(false);
    SetOutAnim();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_Mode = MODE::CHARA_INFO_OPEN_WAIT;
}

void PanelMissionForm::InitializeLayout() {
    m_MissionRes->m_LayoutObj[Place::bl]->SetLayerAnime("sw_anim_m_panel_text_00_eff_00_08", "lo_go", "lo_en", true);
    for (int32_t i = 0; i < PANEL_NUM; ++i) ShowPanel(i);
    SetInAnim();
}
void PanelMissionForm::ShowPanel(int32_t panel) {
    const auto i = static_cast<size_t>(panel);
    auto& part = *m_MissionRes->m_PanelObj[i];
    auto* mission = MissionOf(panel);
    part.SetActive(mission);
    if (!mission) return;
    const std::string number = ToText(panel + 1);
    part.SetTextureSlice("img_m_panel_m", "img_m_panel_m_" + number);
    part.SetTextureSlice("img_m_panel_wakaba_num_1", "img_m_panel_wakaba_num_" + number);
    part.SetText(0, (mission->kind == eRewardKind::MONEY ? "" : "<size=20>×</size>") +
                        UtilGame::GetNumberMsgComma(mission->count));
    part.SetText(1, ToText(mission->qualityCount) + "/" + ToText(mission->targetCount));
    const bool isChara = mission->kind == eRewardKind::CHARA;
    m_CardIForm[i]->RootLayout()->SetActive(isChara);
    m_CardItemForm[i]->RootLayout()->SetActive(!isChara);
    isChara ? m_CardIForm[i]->SetUnitId(mission->value)
            : m_CardItemForm[i]->SetRewardItem(mission->kind, mission->value);
    const bool seen = mission->rewardFlg == 1 && mission->presentFlg == 0;
    part.SetSibilingLayerAnime(CLEAR, seen ? "e_00" : "sw_wait", seen ? "e_00" : "sw_wait", false);
    if (seen) HideCover(panel);
}

bool PanelMissionForm::IsClearing(int32_t panel) const {
    return m_MissionRes->m_PanelObj[static_cast<size_t>(panel)]->ChkLayerAnimePlayingSibling(CLEAR);
}
void PanelMissionForm::PlayClear(int32_t panel) {
    m_MissionRes->m_PanelObj[static_cast<size_t>(panel)]->SetSibilingLayerAnime(CLEAR, "s_00", "e_00", false);
}
void PanelMissionForm::HideCover(int32_t panel) {
    m_MissionRes->m_PanelObj[static_cast<size_t>(panel)]->SetLayerDisp("sub_m_panel_anim_m_panel_clear", false);
}
void PanelMissionForm::Comp() {
    m_MissionRes->m_LayoutObj[Place::cr]->SetSibilingLayerAnime(COMPLETE, "s_00", "e_00", false);
}
bool PanelMissionForm::IsStopCompAnim() const {
    return !m_MissionRes->m_LayoutObj[Place::cr]->ChkLayerAnimePlayingSibling(COMPLETE);
}

void PanelMissionForm::Slide(const char* from, const char* to) {
    for (auto& part : m_MissionRes->m_LayoutObj) part->SetInOutAnimReq(from, to);
}
void PanelMissionForm::SetActive(bool active) {
    if (!m_MissionRes) return;
    const auto set = [&](auto& parts) {
        for (auto& part : parts)
            if (part) part->SetRaycastTargetTemp(active);
    };
    set(m_MissionRes->m_LayoutObj);
    set(m_MissionRes->m_PanelObj);
}
void PanelMissionForm::Destroy() {
    m_Mode = MODE::END;
    m_MissionRes = nullptr;
    FormBase::Destroy();
}
