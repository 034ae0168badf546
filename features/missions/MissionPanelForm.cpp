#include "features/missions/MissionPanelForm.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/missions/MissionRules.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/RewardCard.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Tran = SceneHomeTypes::eSceneTranType;
constexpr const char* STAMP = "sw_anim_ms_mission_clear_img_ms_mission_clear_ef";
constexpr eUiBtnType BUTTON = eUiBtnType::Btn00;
}  // namespace

// --- What every panel has

void MissionPanelBase::Setup(Ptr<GameUiObject> obj, Ptr<GameUiObject> effect, Ptr<CardItemLayoutForm> item,
                             Ptr<CardILayoutForm> chara) {
    constexpr const char* CARD = "sw_temp_res_card_item_01_res_card_item_01";
    const std::string name = m_Part.substr(sizeof("sw_set_") - 1);
    SetParts(std::move(obj), std::move(effect), "sub_" + name + "_set_" + name);
    m_UiObject->SetAddView(m_EffectObject, m_Part + "_sub_c_win_btn_ef_s");
    m_CardItemForm = std::move(item), m_CardI = std::move(chara);
    m_UiObject->SetAddView(m_CardItemForm->RootLayout(), CARD);
    m_UiObject->SetAddView(m_CardI->RootLayout(), CARD);
    PanelSize = UiScrollCell::SizeOf(m_UiObject);
}

void MissionPanelBase::InitButtons() {
    m_UiObject->AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == BUTTON) CallBackBtnDecideLayout();
    }));
    for (int32_t text : {CONTENT, CLAIMED}) m_UiObject->SetTextBestFit(text, true);
    m_UiObject->SetTextBestFit(PROGRESS, true, 20, 18);
}

void MissionPanelBase::SetBtnEnableTouch(bool enable) { m_UiObject->SetButtonEnableTouch(BUTTON, enable); }
void MissionPanelBase::SetUiObjectActive(bool active) { m_UiObject->SetActive(active); }
void MissionPanelBase::SetTextureSlice(const std::string& layer, const std::string& slice) {
    m_UiObject->SetTextureSlice(layer, slice);
}
void MissionPanelBase::SetGauge(float value) {
    m_UiObject->SetSibilingLayerAnimeLabelPer("sw_anim_ms_mission_gauge_gauge_cover", "s_00", "e_00",
                                              std::clamp(value, 0.0f, 100.0f) / 100);
}

void MissionPanelBase::ShowState() {
    const auto& mission = *m_MissionData;
    const bool claimable = mission.IsClaimable();
    m_UiObject->SetLayerDisp(m_Part + "_anim_ms_mission_clear", claimable);
    m_EffectObject->SetActive(claimable);
    if (claimable) {
        m_UiObject->SetLayerAnime(STAMP, "s_00", "e_00", true);
        Loop();
    }
    const Color shade = mission.rewardFlg ? Color(0.5f, 0.5f, 0.5f, 1) : Color(1, 1, 1, 1);
    m_UiObject->SetLayerColor(m_Part, shade);
    m_UiObject->SetText(CLAIMED, mission.rewardFlg ? ComMes(common_RewardReceived) : "");
    const bool leads = !mission.achieveFlg && mission.transitionType != Tran::NONE;
    m_UiObject->SetBtnText(BUTTON, mission.rewardFlg ? "" : UiMes(leads ? ui_MissionToTargetDisp : ui_Receive));
    CallBackBtnLayout();
}
void MissionPanelBase::ShowCard(eRewardKind kind) {
    m_CardI->RootLayout()->SetActive(kind == eRewardKind::CHARA);
    m_CardItemForm->RootLayout()->SetActive(kind == eRewardKind::ITEM);
    const auto& mission = *m_MissionData;
    const std::string count = RewardCount(mission.rewardKind, mission.rewardNum);
    if (kind == eRewardKind::CHARA) {
        m_CardI->SetUnitId(mission.rewardId);
        m_CardI->SetNumTxt(count);
    } else if (kind == eRewardKind::ITEM) {
        m_CardItemForm->SetRewardItem(mission.rewardKind, mission.rewardId);
        m_CardItemForm->SetItemNumTxt(count);
    }
}
void MissionPanelBase::ShowColour(const char* suffix) {
    const int32_t colour = MissionRules::PanelColour(m_MissionData->achieveKbn);
    if (colour > 0)
        m_UiObject->SetTextureSlice("img_ms_mission_panel",
                                    "img_ms_mission_panel_" + ToText(colour) + (colour > 1 ? suffix : ""));
}

bool MissionPanelBase::IsOpen(const sMissionData& mission, bool rows) {
    switch (mission.transitionType) {
        case Tran::SCENE_GUILD:
        case Tran::SCENE_GVG:
            return GameUser::m_GuildFlag;
        case Tran::SCENE_SALON:
            return GameUser::m_SalonFlag;
        case Tran::SCENE_DISPATCH:
            return GameUser::m_DispatchFlag;
        case Tran::SCENE_BATTING_CAGE:
            return GameUser::m_SalonFlag || !rows;
        case Tran::SCENE_QUEST_SUB:
            return GameUser::m_SubQuestFlg || !rows;
        case Tran::SCENE_VELMOR:
            return GameUser::m_SalonFlag || !rows || mission.achieveKind != SALON_OR_BATTING;
        default:
            return true;
    }
}

void MissionPanelBase::CallBackBtnDecideLayout() {
    if (!m_MissionData || m_MissionData->rewardFlg) return;
    const auto mission = *m_MissionData;
    if (mission.achieveFlg) return RewardGet({{{mission.id}, mission.achieveKbn}}, 0);
    const bool shut = mission.transitionType == Tran::SCENE_VELMOR && !IsOpen(mission, true);
    SceneTransition(mission.transitionType, shut ? NOT_TRAN_SALON_AND_BATTHING_TRANID : mission.tranId);
}

// --- A row

void MissionPanelForm::SetData(Mission mission) {
    m_MissionData = std::move(mission);
    if (!m_MissionData) return;
    const auto& data = *m_MissionData;
    m_UiObject->SetText(CONTENT, data.achieveContent);
    m_UiObject->SetText(PROGRESS, ToText(data.countNum) + "/" + ToText(data.targetNum));
    const bool isChara = data.rewardKind == eRewardKind::CHARA;
    ShowCard(isChara ? eRewardKind::CHARA : eRewardKind::ITEM);
    auto* chara = isChara ? GameParam::GetCharaFromDataIdOrNull(data.rewardId) : nullptr;
    std::string name =
        chara ? chara->GetFullName() : GameParam::GetRewardNameFromRewardKind(data.rewardKind, data.rewardId, false);
    if (!chara && Units(name) > 13) name = CutUnits(name, 12) + "…";
    m_UiObject->SetText(REWARD, name);
    ShowState();
    ShowColour("");
}

void MissionPanelForm::CallBackBtnLayout() {
    auto* button = m_UiObject->GetButton(BUTTON);
    if (!button) return;
    const auto& mission = *m_MissionData;
    const bool leads = mission.transitionType != Tran::NONE;
    if (mission.rewardFlg || (!mission.achieveFlg && !leads)) return button->ForceOffNoEnable(false);
    button->SetVisible(true);
    button->ForceOffIdle();
    if (!mission.achieveFlg && !IsOpen(mission, true)) m_UiObject->SetBtnText(BUTTON, UiMes(ui_NotOpenYet));
}

// --- The panel above the list

void MissionCompPanelForm::SetData(Mission mission, int32_t nowTab) {
    m_MissionData = std::move(mission);
    if (!m_MissionData) return;
    const auto& data = *m_MissionData;
    const std::string time =
        nowTab == MissionLayoutFormTypes::eBtnTab::PERMANENT ? "" : "<size=20>(" + data.time + ")</size>";
    m_UiObject->SetText(CONTENT, data.achieveContent);
    m_UiObject->SetText(PROGRESS, time + "  " + ToText(data.countNum) + "/" + ToText(data.targetNum));
    std::string name = GameParam::GetRewardNameFromRewardKind(data.rewardKind, data.rewardId, false);
    if (data.rewardNum > 1) name += ComMes(common_ItemNum, {data.rewardNum});
    if (Units(name) > 13) m_UiObject->SetTextBestFit(REWARD, true, 17, 10);
    m_UiObject->SetText(REWARD, name);
    ShowState();
    ShowPicture();
    ShowColour("b");
}

void MissionCompPanelForm::ShowPicture() {
    constexpr const char *PICTURE = "res_mtrl_mission", *BACK = "img_ms_mission_bg";
    const auto& data = *m_MissionData;
    const bool hasCard = data.imageId == COMP_NO_REWARD_IMAGE_ID &&
                         (data.rewardKind == eRewardKind::ITEM || data.rewardKind == eRewardKind::CHARA);
    ShowCard(hasCard ? static_cast<eRewardKind>(data.rewardKind) : eRewardKind::NONE);
    if (hasCard && data.rewardKind == eRewardKind::CHARA) m_CardI->SetTouchCharaStatusOpen(true);
    if (auto* back = m_UiObject->GetTexture(BACK)) back->SetEnabled(hasCard);
    if (auto* picture = m_UiObject->GetTexture(PICTURE)) picture->SetEnabled(false);  // until it has come
    ComImageLoad::RemoveRequest(COMP_REWARD_REQ_ID);
    if (hasCard) return;
    ComImageLoad::SetRequest(
        "res_mtrl_mission_" + data.imageId + ".png",
        [self = Ref(this)](const TexturePtr& image) {
            auto* place = self && self->m_UiObject && image ? self->m_UiObject->GetTexture(PICTURE) : nullptr;
            if (!place) return;
            self->m_UiObject->SetTextureChange(PICTURE, image);
            place->SetEnabled(true);
        },
        COMP_REWARD_REQ_ID);
}

void MissionCompPanelForm::CallBackBtnLayout() {
    auto* button = m_UiObject->GetButton(BUTTON);
    if (!button) return;
    const auto& mission = *m_MissionData;
    const bool leads = mission.transitionType != Tran::NONE && IsOpen(mission, false);
    if (!mission.rewardFlg && (mission.achieveFlg || leads)) return button->ForceOffIdle();
    button->ForceOffNoEnable(false);
    if (!mission.rewardFlg) m_UiObject->SetBtnText(BUTTON, UiMes(ui_Receive));
}

// --- Its place in the list

void MissionPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<MissionArgument>();
    m_MissionPanelForm = argument ? argument->GetFormFunc() : nullptr;
    if (!m_MissionPanelForm) return;
    m_UiObject = m_MissionPanelForm->UiObject();
    m_PanelSize = m_MissionPanelForm->PanelSize;
}
void MissionPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (!m_MissionPanelForm) return;
    auto* value = item.Get<MenuMission2Types::Mission>();
    const auto mission = value ? *value : nullptr;  // none: room for a title
    m_PanelSize = mission ? m_MissionPanelForm->PanelSize : m_MissionPanelForm->TitleSize;
    m_MissionPanelForm->SetData(mission);
    m_MissionPanelForm->SetUiObjectActive(mission != nullptr);
    m_MissionPanelForm->LoopAnimStartKeySyncFunc();
    UpdateOffset(scrollRect, offsetX, offsetY);
}
