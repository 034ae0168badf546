#pragma once
#include "features/legion/LegionDramaMgr.h"
#include "features/legion/LegionLeaderVoice.h"
#include "features/legion/LegionPtPayGauge.h"
#include "features/legion/LegionScreen.h"
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/ComMesDisp.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeFormBase.h"

// The audience with the leader: he speaks, takes the member's points, and thanks him with rewards.
class LegionPtPayMenuStack : public MenuStackBase {
public:
    using WasshoiRewardData = LegionWasshoiMenuTypes::WasshoiRewardData;
    LegionPtPayMenuStack() = default;                              // the member gives at once
    explicit LegionPtPayMenuStack(int32_t talkKind);               // the leader begins
    explicit LegionPtPayMenuStack(const WasshoiRewardData* data);  // after the festival
    void MenuInsert() override;

private:
    std::vector<LegionRewardList> m_RewardList, m_ConvertList;
    int32_t m_DramaMode = -1;  // eLegionTalkKind, or none
};

class LegionPtPayRes : public LegionRes {
public:
    ENUM(eUiObj, BG, WINDOW, POINT, CLASS_UP, TALK_CC, TALK_BC, TALK_BR2);
    LegionPtPayRes();
    void ContLoad() override;
    void ContInit() override;
    void EntryUI();
    void EntryDramaUI();
    LegionMgr::eSpinePosId m_Position = LegionMgr::eSpinePosId::TALK;
};

// The window in which a member gives his points, with the bar that they fill.
class LegionPtPayLayoutForm : public HomeForm<LegionPtPayRes> {
public:
    ENUM(ePayBtn, PAY_BTN_IDLE, PAY_BTN_NOW, PAY_BTN_END);  // END: the rest fills at once
    void ContInitStart() override;
    void ContRelease() override;

    void SetLegionAudience();
    void SetLegionPoint();
    void SetLegionPointPayment(int64_t wPt);
    int64_t SetPtPayGauge(int64_t payExp);
    void SetWindowOut() { (*m_Res)[LegionPtPayRes::eUiObj::WINDOW].SetInOutAnimReq("s_02", "e_02"); }
    bool IsPlaying(LegionPtPayRes::eUiObj part) const { return (*m_Res)[part].ChkInOutAnimPlayingAll(); }

    std::function<void()> OnClickPointPayment, OnClickDramaBg;

private:
    void CallBackPaymentBtnOnClick(eUiBtnType type);
    void ShowGauge();
    void SetLegionClassUp();
    LegionPtPayGauge m_Gauge;
    ePayBtn m_payBtnMode = ePayBtn::PAY_BTN_IDLE;
    HeaderAndBarHidden m_BarHidden{HeaderAndBarHidden::BAR | HeaderAndBarHidden::CHAT};  // since he pays
};

class LegionPtPayMenu : public WholeScreen {
public:
    ENUM(JOB_MODE, IDLE, POINT_PAYMENT_COM_WAIT, POINT_PAYMENT_BAR_WAIT, ALL_AFTER_PAYMENT);
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;
    std::vector<LegionRewardList> m_RewardItemList, m_ConVertItemList;  // that he has not seen yet
    int32_t m_DramaMode = -1;

protected:
    void Shown() override;
    void Cont() override;

private:
    using Reply = NetLegionTransferLegionPoint::DecodeData;
    void InitDrama();
    void InitPtPay();
    void ContDrama();
    void ContPtPay();
    void OnClickDramaBg();
    void ShowRewardWindow();
    void SetPointPayment();
    void Paid(Reply& reply);
    void LegionDataUpdate();

    Ptr<LegionPtPayRes> m_Res;
    Ptr<LegionPtPayLayoutForm> m_PtForm;
    Ptr<ComMesDisp> m_MesDisp;
    LegionLeaderVoice m_LeaderVoice;
    HeaderAndBarHidden m_BarsHidden;
    BackKey m_BackKey;
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    bool m_Talks = true, tPointFlg = false, m_Promoted = false;
    int32_t m_gageSe = -1;
    float m_AfterWaitTime = 0;
    int64_t m_remainExp = 0;
};
