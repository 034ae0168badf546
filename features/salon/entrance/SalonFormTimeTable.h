#pragma once
#include <array>

#include "features/salon/framework/SalonFwBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/ZoveradClub.h"

class ParamSalonHostess;

// A hostess's row of the time table: on which of the next seven days she works.
class SalonTimeTablePanelInfo : public Object {
public:
    using Days = std::array<bool, SalonDefine::WEEK_DAY_NUM>;
    SalonTimeTablePanelInfo(Ptr<SalonFwResBase> panelRes, const ParamSalonHostess* hostessInfo)
        : m_PanelRes(std::move(panelRes)), m_HostessInfo(hostessInfo) {}
    SalonFwResBase* PanelRes() const { return m_PanelRes; }
    void SetData();
    // From today on. Two plans take turns, each for a week.
    static Days WorkDays(const NetZoveradClubGetZoveradClubInfo::DecodeData& info, int32_t hostessId);

private:
    Ptr<SalonFwResBase> m_PanelRes;
    const ParamSalonHostess* m_HostessInfo;
};

// The window with the hostesses' days. It is made once a visit and opened again.
class SalonFormTimeTable : public SalonFwFormBase {
public:
    using PanelList = std::vector<Ptr<SalonTimeTablePanelInfo>>;
    SalonFormTimeTable() { JobAdd(&SalonFormTimeTable::JobExec); }
    Ptr<SalonFormTimeTable> Setup(Ptr<SalonFwResBase> rootResource, PanelList panelList);
    void Open();
    bool IsActive() const { return m_Update != &SalonFormTimeTable::UpdateWait; }

private:
    void JobExec() { Exec(&SalonFormTimeTable::IsInit, &SalonFormTimeTable::MainUpdate); }
    bool IsInit();
    bool MainUpdate();
    void SetHeader();
    void UpdateOpen();
    void UpdateMain() {}
    void UpdateClose();
    void UpdateWait() {}
    void CallbackClose();

    PanelList m_PanelList;
    void (SalonFormTimeTable::*m_Update)() = &SalonFormTimeTable::UpdateWait;
    BackKey m_BackKey;
};
