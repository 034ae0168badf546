#pragma once
#include <array>
#include <map>

#include "features/options/ConfigLayoutFormTypes.h"
#include "features/options/MenuConfig2Types.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class ConfigContentsRes;
class ConfigDownLoadContentsForm;
class ConfigGaugeForm;
class ConfigGaugeRes;
class ConfigInheritanceForm;
class ConfigInheritanceRes;
class ConfigLayoutForm;
class ConfigLayoutListRes;
class ConfigLayoutRes;
class ConfigOtherContentsForm;
class ConfigPageForm;
class ConfigPushContentsForm;
class ConfigStaffPanelForm;
class ConfigVolumeContentsForm;
class TitleComCustomerPwdAccess;
class TitleComInterlockAccess;
class UiScrollList;
struct ComKeyboardEventArgs;

// The options. The pages only show and report; here the settings are applied and saved, and everything runs that goes
// on beyond a page: the requests, the download, the windows and the way back to the title.
class MenuConfig2 : public MenuBase, public MenuConfig2Types {
public:
    ENUM(JOB_MODE, IDLE, ADD_STAFF_SCROLL, RESET_COM, DATA_DL, DATA_INHERITANCE);
    using eTabKind = ConfigLayoutFormTypes::eTabKind;
    static constexpr int32_t STAFF_CELL_CACHE_COUNT = 25, CODE_INPUT_MAX = 15;

    MenuConfig2();
    ~MenuConfig2() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    void TabChange(eTabKind tab);

    // What a line of the staff's texts is, and its text without the mark.
    static eStaffRollTextType TextTypeJudgment(const std::string& text, std::string& convText);
    static std::vector<sStaffRollData> MakeStaffRoll(const std::string& title, const std::vector<std::string>& lines);
    static std::vector<std::string> SplitLicense(std::string text);
    static std::vector<std::string> MakeExclusionAssetList();  // pictures of characters whom nobody can have yet

private:
    void JobExec();
    void CreatePages();
    template <class T>
    Ptr<T> CreatePage(eTabKind tab);
    void CreateGauges();
    ConfigPageForm* Page(eTabKind tab) const;  // none: the staff roll
    void HidePanel(eTabKind tab);
    void GoBackHome();
    bool IsGageTouch() const;
    void ReturnToTitle();

    std::array<int32_t, eGauge::NUM> Volumes(bool effective) const;
    void SetVolume();
    void SetVolumeSave();
    void SetMute();
    void PushVolumeReset();
    void SetScout(bool accepts);
    void ShowScout();
    void SetPushNotice();

    void InitStaffRollData();
    void OpenStaffRoll();
    void CloseStaffRoll();
    void AddStaffScroll();
    Ptr<ConfigStaffPanelForm> GetStaffPanelForm();

    void LicenseNotation();
    void DataResetComStart();
    void ResetConfirmed(eUiBtnType answer);
    void LoginAuthResetComEnd();
    void DataDLStart(bool voice);
    void DataDLConfirmed(eUiBtnType answer);
    void DataDLEnd();
    void DataInheritance();
    void UpdateInheritance();
    void ContPasswardAccess();
    void ContAccountConnectAccess();
    void OpenCodeInput();
    void CallbackKeyboardCodeEvent(const ComKeyboardEventArgs& args);
    void SerialCodeComEnd();
    void EndSerialCode();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    std::vector<sStaffRollData> m_StaffRollData;
    size_t m_SetStaffRollIndex = 0;

    Ptr<ConfigLayoutRes> m_LayoutRes;
    std::map<eTabKind, Ptr<ConfigContentsRes>> m_PageRes;
    Ptr<ConfigLayoutListRes> m_StaffPanelRes;
    Ptr<ConfigGaugeRes> m_GageRes;

    Ptr<ConfigLayoutForm> m_LayoutForm;
    std::map<eTabKind, Ptr<ConfigPageForm>> m_Pages;
    Ptr<ConfigVolumeContentsForm> m_VolumeForm;
    Ptr<ConfigPushContentsForm> m_PushForm;
    Ptr<ConfigDownLoadContentsForm> m_DownLoadForm;
    std::vector<Ptr<ConfigStaffPanelForm>> m_StaffPanelForm;
    Ptr<ConfigOtherContentsForm> m_OtherForm;
    std::array<Ptr<ConfigGaugeForm>, eGauge::NUM> m_GageForm;

    BackKey m_BackKey;  // while everything is downloaded
    HeaderAndBarOff m_BarsOff;
    Ref<UiScrollList> m_StaffScrollList;
    Ptr<MenuStackBase> m_ComStack;  // with the request that runs
    Ptr<ConfigInheritanceRes> m_InheritanceRes;
    Ptr<ConfigInheritanceForm> m_InheritanceForm;
    Ptr<TitleComCustomerPwdAccess> m_ComCustomerPwdAccess;
    Ptr<TitleComInterlockAccess> m_ComInterlockAccess;
};

class MenuConfigStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
