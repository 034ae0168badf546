#pragma once
#include <array>

#include "data/GameDefine.h"
#include "features/missions/MenuMission2Types.h"
#include "framework/screen/FormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/SideModel.h"

// What stands around the list of missions, the panel above it, and the secretary.
class MissionLayoutRes : public HomeResBase {
public:
    // The claim-all button, the lower strip, the tabs, what an empty list says, the list.
    ENUM(eLayoutAnchorPos, br, bc, tr, cr, fr, NUM);
    static constexpr int32_t TITLE_PANEL_NUM = 2;

    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    std::array<Ptr<GameUiObject>, eLayoutAnchorPos::NUM> m_UiObject;
    Ptr<GameUiObject> m_BgObj, m_BgTcObj, m_CompPanel, m_EffectObj;
    std::array<Ptr<GameUiObject>, TITLE_PANEL_NUM> m_TitlePanel;
    Vec2 TitleSize;
    SideModel m_Chara;
    static constexpr int32_t m_SpineId = GameDefine::SPINE_ID_SECRETARY;

private:
    bool m_Arranged = false;
};

// How many missions of a tab are new.
class MissionNewBadgeRes : public HomeResBase {
public:
    Ptr<MissionNewBadgeRes> Setup(const std::string& path);
    Ptr<GameUiObject> m_UiObject;
};
class MissionNewBadgeForm : public FormBase {
public:
    void Setup(Ptr<MissionNewBadgeRes> res);
    void SetNewNum(int32_t num);  // 0: none is shown
    void SetActive(bool active) override;
    void Destroy() override;

private:
    Ptr<MissionNewBadgeRes> m_Res;
};

class MissionLayoutForm : public FormBase, public MissionLayoutFormTypes {
public:
    static constexpr float SECRETARY_WAIT_SECOND = 180, TOUCH_WAIT_SEC = 3;
    static constexpr int32_t TAB_NUM = 5, VOICE_ID = 5;
    static constexpr const char* SECRETARY_VOICE_FILE = "gv_ulwen";
    ENUM(MODE, INIT, BTN_INIT, IDLE, END);
    ENUM(eSecretaryBehavior, START_00, MESSAGE_00, WAIT_00, GET_REWARD_00, TOUTCH_00);
    using Missions = std::vector<MenuMission2Types::Mission>;

    MissionLayoutForm() { JobAdd(&MissionLayoutForm::JobExec); }
    void Setup(Ptr<MissionLayoutRes> res) { m_MissionRes = std::move(res); }
    void SetActive(bool active) override;
    void Destroy() override;

    void InitKbnList(const MenuMission2Types::Lists& lists);  // the tabs
    void TabSearchSet(eBtnTab btnTab);                        // opens there
    const KbnData* Tab() const;                               // the current one
    void SetMissionData(const Missions& rows);                // what can be claimed all together
    void SetScrollText(const std::string& text);
    void SetOutAnim();
    void SecretaryUpdate(eSecretaryBehavior behavior);
    void TabScrollRight() { SetTabScroll(m_TabScrollValue + TAB_NUM); }
    void TabScrollLeft() { SetTabScroll(m_TabScrollValue - TAB_NUM); }
    void NewBadgeAddLayout(GameUiObject* badge, int32_t num);  // on that tab

    // The list's panels one by one, for lists without cells.
    void BeginAddView();
    void AddPanel(GameUiObject& panel);
    void EndAddView();

    std::function<void()> PushAllGet, TabScrollUpdateFunc;
    std::function<void(int32_t tab)> TabChangeUpdate;
    std::vector<KbnData> KbnList;
    PROPERTY(int32_t, NowTab, m_NowTab)
    int32_t TabScrollValue() const { return m_TabScrollValue; }  // the first tab of the page

private:
    GameUiObject& Ui(MissionLayoutRes::eLayoutAnchorPos which) const { return *m_MissionRes->m_UiObject[which]; }
    void JobExec();
    void InitializeLayout();
    void TabTextureSet();
    void SetTabScroll(int32_t first);
    void CallBackBtnDecideTRLayout(eUiBtnType type);
    void Choose(int32_t place);
    void SecretaryWait();

    Ptr<MissionLayoutRes> m_MissionRes;
    int32_t m_NowTab = eBtnTab::DAILY, m_TabScrollValue = 0;
    float m_SpineWaitSec = 0;
    MODE m_Mode = MODE::INIT;
    bool m_Active = true;
};
