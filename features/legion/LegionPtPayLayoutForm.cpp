#include "assets/GameSound.h"
#include "features/legion/LegionPtPayMenu.h"
#include "framework/screen/MenuButton.h"
#include "framework/sys/SystemManager.h"
#include "presentation/EffectManager.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Part = LegionPtPayRes::eUiObj;

namespace {
constexpr Vec2 BAR_MAX_POS{1074.5f, 317}, UP_EFFECT_POS{1070, 200};
constexpr Vec3 BAR_MAX_SCALE{1.6f, 1.6f, 1.6f}, UP_EFFECT_SCALE{1.5f, 1.5f, 1.5f};

void StartEffect(int32_t number, Vec2 at, Vec3 scale = {}, std::initializer_list<const char*> parts = {}) {
    auto effect = EffectManager::SetEffectReqCanvas(number, at.x, at.y, EffectManager::eEffectLayer::CANVAS_UI_OVER);
    if (!effect || !effect->m_ObjEffect) return;
    for (const char* part : parts)
        if (auto* object = effect->m_ObjEffect->FindChild(part)) object->SetLocalScale(scale);
}
}  // namespace

void LegionPtPayLayoutForm::ContInitStart() {
    m_MenuButton->AddButton(&(*m_Res)[Part::TALK_CC], {}, Late(this, [this] { OnClickDramaBg(); }), {});
    m_MenuButton->AddButton(&(*m_Res)[Part::WINDOW], {}, {},
                            Late(this, &LegionPtPayLayoutForm::CallBackPaymentBtnOnClick));
    SetLegionAudience();
    SetLegionPoint();
}
void LegionPtPayLayoutForm::ContRelease() {
    EffectManager::SetEffectDeleteAll();
    HomeForm::ContRelease();
}

void LegionPtPayLayoutForm::SetLegionAudience() {
    m_payBtnMode = ePayBtn::PAY_BTN_IDLE;
    (*m_Res)[Part::WINDOW].SetText(0, LegionMes(legion_Legion_PtPayPosition));
    (*m_Res)[Part::WINDOW].SetText(1, LegionMes(legion_Legion_PtPayContribution));
    m_Gauge.Start(LegionMgr::LoveLevel(), LegionMgr::LoveExp());
    ShowGauge();
}
void LegionPtPayLayoutForm::ShowGauge() {
    auto& window = (*m_Res)[Part::WINDOW];
    window.SetText(3,
                   LegionMes(legion_Legion_PtPayRemainPt, {m_Gauge.IsTop() ? "-" : LegionNumber(m_Gauge.NeedExp())}));
    window.SetText(6, LegionMgr::GetPositionName(m_Gauge.Level()));
    window.SetSibilingLayerAnimeLabelPer("sw_anim_gauge_unit_exp_img_m_legion_pt_pay_bar_00", "s_00", "e_00",
                                         m_Gauge.GaugeRate());
}
void LegionPtPayLayoutForm::SetLegionPoint() {
    const int64_t points = LegionMgr::LegionFeverPoint();
    (*m_Res)[Part::WINDOW].SetText(4, LegionMes(legion_Legion_PtPayOwnerPt));
    (*m_Res)[Part::WINDOW].SetText(5, LegionMes(legion_Legion_PtPayPt, {LegionNumber(points)}));
    (*m_Res)[Part::WINDOW].SetButtonForceOff(Btn::Btn00, points > 0 && !m_Gauge.IsTop());
}

void LegionPtPayLayoutForm::CallBackPaymentBtnOnClick(eUiBtnType type) {
    if (type != Btn::Btn00) return;
    if (m_payBtnMode == ePayBtn::PAY_BTN_NOW) m_payBtnMode = ePayBtn::PAY_BTN_END;
    if (m_payBtnMode != ePayBtn::PAY_BTN_IDLE) return;
    m_payBtnMode = ePayBtn::PAY_BTN_NOW;
    if (auto* header = HomeResource::Instance()) header->SetBtnEnable(false);
    m_BarHidden.Set(true);
    GameSound::Instance()->PlaySeSys(eSeSys::MONEY_INVEST);
    OnClickPointPayment();
    const Vec2 half = SystemManager::BaseScreenHalfSize;
    StartEffect(184, {half.x * 1.6f, half.y * 1.5f});
}
void LegionPtPayLayoutForm::SetLegionPointPayment(int64_t wPt) {
    auto& banner = (*m_Res)[Part::POINT];
    banner.SetText(0, LegionMes(legion_Legion_PtPayPointPayment, {LegionNumber(wPt)}));
    banner.SetActive(true);
    banner.SetInOutAnimReq("s_00", "e_00");
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
}

int64_t LegionPtPayLayoutForm::SetPtPayGauge(int64_t payExp) {
    payExp = m_Gauge.Fill(payExp, m_payBtnMode == ePayBtn::PAY_BTN_END);
    ShowGauge();
    (*m_Res)[Part::WINDOW].SetText(5, LegionMes(legion_Legion_PtPayPt, {LegionNumber(payExp)}));
    if (m_Gauge.IsReached()) {
        StartEffect(185, BAR_MAX_POS, BAR_MAX_SCALE, {"root/ringAdd", "root/Particle_bar00"});
        SetLegionClassUp();
    }
    if (payExp < 1) {
        (*m_Res)[Part::WINDOW].SetButtonForceOff(Btn::Btn00, false);
        m_payBtnMode = ePayBtn::PAY_BTN_IDLE;
    }
    return payExp;
}
void LegionPtPayLayoutForm::SetLegionClassUp() {
    auto& banner = (*m_Res)[Part::CLASS_UP];
    banner.SetActive(true);
    banner.SetInOutAnimReq("s_00", "e_00");
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
    StartEffect(186, UP_EFFECT_POS, UP_EFFECT_SCALE,
                {"root/ringAdd (1)", "root/ringAdd (2)", "root/ringAdd (3)", "root/ringAdd (4)"});
}
