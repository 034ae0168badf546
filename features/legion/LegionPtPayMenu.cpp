#include "features/legion/LegionPtPayMenu.h"

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"

using On = GameUiObject::eCanvasType;
using Kind = eLegionTalkKind_;
using Part = LegionPtPayRes::eUiObj;
using Tab = SceneHome::SceneTab;

namespace {
constexpr const char* TALK_WINDOW = "root_adv_bc_anim_adv_mes";
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000001", nullptr, On::BOTTOM},
    {"m_legion_pt_pay/root_m_legion_pt_pay_win_cr", "root_m_legion_pt_pay_win_cr_set_m_legion_pt_pay_win_cr"},
    {"m_legion_pt_pay/root_m_legion_pt_pay_point_cc", "root_m_legion_pt_pay_point_cc_img_m_legion_pt_pay_bg_obi_01"},
    {"m_legion_pt_pay/root_m_legion_pt_pay_classup_cc",
     "root_m_legion_pt_pay_classup_cc_img_m_legion_pt_pay_bg_obi_00"},
    {"adv/root_adv_cc", nullptr, On::TOP},
    {"adv/root_adv_bc", TALK_WINDOW, On::TOP},
    {"adv/root_adv_br2", "root_adv_br2_anim_adv_next", On::TOP, false, GameUiObject::AnchorPosition::RIGHT_BOTTOM}};
}  // namespace

LegionPtPayMenuStack::LegionPtPayMenuStack(int32_t talkKind) : m_DramaMode(talkKind) {}
LegionPtPayMenuStack::LegionPtPayMenuStack(const WasshoiRewardData* data)
    : m_RewardList(data->rewardDataList), m_ConvertList(data->convertDataList), m_DramaMode(Kind::AFTER_RUNKMOVE) {}
void LegionPtPayMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_PTPAY);
    auto menu = MenuCreate<LegionPtPayMenu>();
    menu->m_DramaMode = m_DramaMode;
    menu->m_RewardItemList = m_RewardList, menu->m_ConVertItemList = m_ConvertList;
}

// --- The layouts

LegionPtPayRes::LegionPtPayRes() : LegionRes(PARTS) {}
void LegionPtPayRes::ContLoad() {
    LegionRes::ContLoad();
    LoadPlace(LegionMgr::GetPtPayBgId(LegionMgr::LegionId()));
    LoadLeader(LegionMgr::LegionId(), m_Position);
}
void LegionPtPayRes::ContInit() {
    LegionRes::ContInit();
    const int32_t icon = GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, LegionMgr::POINT_ITEM);
    LayoutCache::GetIconItem(icon, (*this)[Part::WINDOW].GetRawImageEx("res_item_0100"));
    auto& talk = (*this)[Part::TALK_BC];
    talk.SetText(0, LegionMgr::GetLegionData().m_TalkName);
    for (int32_t text = 1; text <= 3; ++text) talk.SetText(text, "");
    for (auto part : {Part::WINDOW, Part::POINT, Part::CLASS_UP}) (*this)[part].SetActive(false);
}

void LegionPtPayRes::EntryUI() {
    for (auto part : {Part::TALK_CC, Part::TALK_BC, Part::TALK_BR2, Part::POINT, Part::CLASS_UP})
        (*this)[part].SetActive(false);
    (*this)[Part::WINDOW].SetActive(true);
    (*this)[Part::WINDOW].SetInOutAnimReq("s_00", "e_00");
    m_Leader.Stand(LegionMgr::GetTopSpineDispId(LegionMgr::eSpinePosId::PT_PAY));
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::PTPAY);
}
void LegionPtPayRes::EntryDramaUI() {
    for (auto part : {Part::TALK_CC, Part::TALK_BC, Part::TALK_BR2}) (*this)[part].SetActive(true);
    for (auto part : {Part::WINDOW, Part::POINT, Part::CLASS_UP}) (*this)[part].SetActive(false);
    (*this)[Part::TALK_BC].SetInOutAnimReq("s_00", "e_00");
    (*this)[Part::TALK_BR2].SetInOutAnimReq("s_00", "e_00", true);
    m_Leader.Stand(LegionMgr::GetTopSpineDispId(LegionMgr::eSpinePosId::TALK));
}

// --- The talk

void LegionPtPayMenu::InitDrama() {
    m_Talks = true;
    m_BarsHidden.Set(true);
    m_Res->EntryDramaUI();
    const auto line = LegionDramaMgr::Instance()->GetTalkData(m_DramaMode).value_or(LegionParamTalk{});
    m_MesDisp->InitDispStart(Replace(line.m_Text, "{0}", GameUser::m_UserName));
    if (!line.m_MotionId.empty()) m_Res->m_Leader.React(line.m_MotionId, line.m_SkinId);
    LegionLeaderVoice::PlayVoice(line.m_VoiceId);
}
void LegionPtPayMenu::ContDrama() { (*m_Res)[Part::TALK_BC].SetText(1, m_MesDisp->GetTextMessage(true)); }

void LegionPtPayMenu::OnClickDramaBg() {
    if (!m_Talks || !IsIdle()) return;
    if (!m_MesDisp->ChkTextFinish()) return m_MesDisp->SetDispAll();
    if (!m_RewardItemList.empty() || !m_ConVertItemList.empty()) return ShowRewardWindow();
    switch (m_DramaMode) {
        case Kind::ENTRY_PTPAY:
            return InitPtPay();
        case Kind::ENTRY_RUNKMOVE:
            return SceneHome::Transition(Tab::SCENE_LEGION_WASSHOI);
        case Kind::ENTRY_TOP:
            return;
        default:
            return SceneHome::Transition(Tab::SCENE_LEGION_TOP);
    }
}

// First what he got, then what took the place of things that he could not carry.
void LegionPtPayMenu::ShowRewardWindow() {
    const bool rewards = !m_RewardItemList.empty();
    if (!rewards && m_ConVertItemList.empty()) return;
    Ask(
        [&](auto&) {
            if (rewards) return ShowLegionRewards(m_RewardItemList, "", LegionMes(legion_LegionTalkRewardHeader));
            ShowLegionRewards(m_ConVertItemList, LegionMes(legion_LegionTalkRewardText),
                              LegionMes(legion_LegionTalkRewardHeader));
        },
        this, &LegionPtPayMenu::ShowRewardWindow);
}

// --- The donation

void LegionPtPayMenu::InitPtPay() {
    m_Talks = false;
    m_JobMode = JOB_MODE::IDLE;
    m_Res->EntryUI();
    m_BarsHidden.Set(false);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
}

void LegionPtPayMenu::SetPointPayment() {
    tPointFlg = false;
    m_remainExp = LegionMgr::LegionFeverPoint();
    m_AfterWaitTime = 0.2f;
    m_PtForm->SetLegionPointPayment(m_remainExp);
    m_JobMode = JOB_MODE::POINT_PAYMENT_COM_WAIT;
    m_BackKey.Block();  // his thanks are still to come
    auto com = ComCreate<CommandCom<NetLegionTransferLegionPoint>>();
    com->onSucceeded = Late(this, &LegionPtPayMenu::Paid);
}
void LegionPtPayMenu::Paid(Reply& reply) {
    LegionDramaMgr::Instance()->m_PayPt = m_remainExp;
    m_Promoted = reply.loveLevel > LegionMgr::LoveLevel();
    if (m_Promoted) LegionDramaMgr::Release();  // a higher position brings other lines
    m_RewardItemList.assign(reply.rewardList.begin(), reply.rewardList.end());
    m_ConVertItemList.assign(reply.convertList.begin(), reply.convertList.end());
    ApplyReply(reply);
    LegionLeaderVoice::LegionPtPayVoice();
    m_Res->m_Leader.React("10_atk", "10_sml");
    tPointFlg = true;
}
void LegionPtPayMenu::LegionDataUpdate() {
    ComCreate<LegionGetLegionInfoCom>()->onSucceeded = Late(this, [this](auto& info) {
        LegionMgr::SetNetGetLegionInfo(info);
        m_PtForm->SetLegionAudience();
        m_PtForm->SetLegionPoint();
    });
}

void LegionPtPayMenu::ContPtPay() {
    constexpr int32_t FRIENDLY = 12;  // the position from which he likes a touch
    switch (m_JobMode) {
        case JOB_MODE::IDLE:
            if (!IsIdle() || !m_Res->m_Leader.IsTouched()) return;
            LegionLeaderVoice::LegionPtPayClickVooice();
            return m_Res->m_Leader.React("10_atk", LegionMgr::PlayerPosition() < FRIENDLY ? "20_ang" : "10_sml");
        case JOB_MODE::POINT_PAYMENT_COM_WAIT:
            if (m_PtForm->IsPlaying(Part::POINT) || !tPointFlg) return;
            m_gageSe = GameSound::Instance()->PlaySeSysLoop(eSeSys::LVUP_GAGE);
            m_JobMode = JOB_MODE::POINT_PAYMENT_BAR_WAIT;
            return;
        case JOB_MODE::POINT_PAYMENT_BAR_WAIT:
            if (m_remainExp > 0) m_remainExp = m_PtForm->SetPtPayGauge(m_remainExp);
            if (m_remainExp > 0 || m_PtForm->IsPlaying(Part::CLASS_UP)) return;
            GameSound::Instance()->StopSeSysLoop(std::exchange(m_gageSe, -1));
            LegionDataUpdate();
            m_DramaMode = m_Promoted ? Kind::RANK_UP : Kind::AFTER_PTPAY;
            m_PtForm->SetWindowOut();
            m_JobMode = JOB_MODE::ALL_AFTER_PAYMENT;
            return;
        default:
            if (m_PtForm->IsPlaying(Part::WINDOW)) return;
            m_AfterWaitTime -= GameUpdate::GetFrameSec();
            if (m_AfterWaitTime > 0) return;
            m_JobMode = JOB_MODE::IDLE;
            if (auto* header = HomeResource::Instance()) header->SetBtnEnable(true);
            m_BackKey.Clear();
            InitDrama();
    }
}

// --- The menu

void LegionPtPayMenu::ResInsert() {
    m_MesDisp = New<ComMesDisp>();
    m_Res = ResCreate<LegionPtPayRes>();
    if (m_DramaMode < 0) m_Res->m_Position = LegionMgr::eSpinePosId::PT_PAY;
    WholeScreen::ResInsert();
}
void LegionPtPayMenu::FormInsert() {
    WholeScreen::FormInsert();
    m_PtForm = FormCreate<LegionPtPayLayoutForm>();
    m_PtForm->SetResBase(m_Res);
    m_PtForm->OnClickPointPayment = Late(this, &LegionPtPayMenu::SetPointPayment);
    m_PtForm->OnClickDramaBg = Late(this, &LegionPtPayMenu::OnClickDramaBg);
    m_BarsHidden.Set(true);
}
void LegionPtPayMenu::Shown() { m_DramaMode < 0 ? InitPtPay() : InitDrama(); }
void LegionPtPayMenu::Cont() {
    m_Res->m_Leader.SpineMoveUpdate();
    m_Talks ? ContDrama() : ContPtPay();
}
void LegionPtPayMenu::ContRelease() {
    if (m_gageSe >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_gageSe, -1));
    m_BarsHidden.Set(false);
    if (auto* header = HomeResource::Instance()) header->SetBtnEnable(true);
}
