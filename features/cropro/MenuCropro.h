#pragma once
#include "features/cropro/CroproCells.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class CroproRes : public PartsRes {
public:
    ENUM(eUi, BG, TC, CR, FR, TL, TR, BC, SIDE, SIDE_PANEL, INFO, BANNER, REGIST, NUM);
    static constexpr const char* TOP_PAGE_COMMON_PANEL_TEXTURE = "res_mtrl_cropro_top_00100001.png";
    CroproRes();
    void Load(const std::string& picture);  // it waits for that, too, but not for ever
    bool IsResReady() override;
    CroproPictures m_Pictures;
};

// The campaigns, and the page of each: missions in the other game with their rewards, or missions here once the player
// has registered his id from there.
class MenuCropro : public MenuHomeBase {
public:
    using eTabKind = CroproConfig::eTabKind;
    using Campaign = CroproConfig::Campaign;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    bool Stands() override { return !m_Creating && MenuHomeBase::Stands(); }
    void ContRelease() override;

private:
    using eUi = CroproRes::eUi;
    GameUiObject& Ui(eUi part) const { return (*m_Res)[part]; }
    Campaign* GetCurrentSelectCampaign();
    void SetUp();
    void SetUpButtons();

    // --- The pages
    void ChangeScreen(int32_t campaignId, eTabKind tab);
    void CreateScreen();
    void ShowTabs(const Campaign* campaign);
    void ShowPage(const Campaign& campaign);
    void ShowRegistration(const Campaign& campaign);
    void ContSidePicture();
    std::string SidePicture();
    void PrevMode();
    void GoBackHome();

    // --- What can be done
    void OpenDetail();
    void PressedInfo(eUiBtnType type);
    void PressedRegist(eUiBtnType type);
    void Register(eUiBtnType answer);
    void Registered(int32_t campaignId, const std::string& id);
    void OnClickRequestMissionPanel(const CroproConfig::ResponseMission& mission);
    void Leave(const CroproConfig::ResponseMission& mission);

    Ptr<CroproRes> m_Res;
    std::vector<Campaign> m_CampaignList;
    int32_t m_SelectCampaignId = 0;
    eTabKind m_TabKind = eTabKind::NONE;
    Ref<UiScrollList> m_UiScrollList;
    bool m_Started = false, m_Creating = false, m_SideLeaves = false;
    std::string m_InputRegisterId, m_SideShown;
    HeaderBack m_HeaderBack;
};

class MenuCroproStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
