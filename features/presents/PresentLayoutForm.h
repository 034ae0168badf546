#pragma once
#include "data/GameDefine.h"
#include "features/presents/MenuPresent2Types.h"
#include "framework/screen/FormBase.h"
#include "net/commands/Home.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/SideModel.h"

class UiNoticeLayout;

// What stands around the box's list, and its secretary.
class PresentLayoutRes : public HomeResBase {
public:
    static constexpr const char* BG_LAYOUT_TC = "Layout/ms_present/root_ms_present_bg_tc_layout_root";
    // Lower strip, buttons, list, what an empty list says, tabs.
    ENUM(eLayoutAnchorPos, bc, br, fc, cr, tr, NUM);

    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    std::array<Ptr<GameUiObject>, eLayoutAnchorPos::NUM> m_UiObject;
    SideModel m_Chara;
    Ptr<GameUiObject> m_BgObj, m_BgTcObj;
    static constexpr int32_t m_SpineId = GameDefine::SPINE_ID_SECRETARY;

private:
    bool m_Arranged = false;
};

class PresentLayoutForm : public FormBase, public MenuPresent2Types {
public:
    static constexpr float SECRETARY_WAIT_SECOND = 180, TOUCH_WAIT_SEC = 3;
    static constexpr int32_t VOICE_ID = 5;
    static constexpr const char* SECRETARY_VOICE_FILE = "gv_ulwen";
    ENUM(MODE, INIT, BTN_INIT, IDLE);
    ENUM(eSecretaryBehavior, START_00, MESSAGE_00, WAIT_00, GET_REWARD_00, TOUTCH_00);
    using SaleRecords = ReplyList<NetHomeSalePresent::sPresentList>;

    PresentLayoutForm() { JobAdd(&PresentLayoutForm::JobExec); }
    void Setup(Ptr<PresentLayoutRes> res);
    void SetActive(bool active) override;
    void Destroy() override;

    void PresentCount(int32_t unacquiredCount);  // the badge
    void PanelSortAndFilterEnd(int32_t notReceivedNum, int32_t itemNum);
    void SetSelectGetBtnActive(bool active);
    void SetScrollText(const std::string& text);
    void SetOutAnim();
    void SetBtnEnableTouch(bool enable);
    void SecretaryUpdate(eSecretaryBehavior behavior);
    bool IsActive() const { return m_Active; }

    std::function<void()> SelectGet, AllGet, ItemAllGet, OpenSortWindowFunc, ChangeSort;
    std::function<void(const SaleRecords&)> PresentSaleAct;
    std::function<void(eTabType)> TabChangeFunc;
    PresentList m_PresentList;  // what is shown
    eTabType m_TabType = eTabType::NO_GET;

private:
    GameUiObject& Ui(PresentLayoutRes::eLayoutAnchorPos which) const { return *m_Res->m_UiObject[which]; }
    void JobExec();
    void PanelInitLayout();
    void BtnInitLayout();
    void CallBackBtnDecideLayout(eUiBtnType type);
    void ChangeTab(eTabType tab);
    void ShowTab();
    void Enable(eUiBtnType type, bool enable);
    void SecretaryWait();

    Ptr<PresentLayoutRes> m_Res;
    Ptr<UiNoticeLayout> m_PresenntBadge;
    MODE m_Mode = MODE::INIT;
    float m_SpineWaitSec = 0;
    int32_t m_UnacquiredCount = 0, m_SellRarityBackup = 3;
    bool m_Active = true;
};
