/*
 * Runs a hostess talk as a state machine: JobExec calls the step that m_Update points to,
 * beginning with UpdateMain, and moving on means storing another step there. The steps take no
 * arguments, so whatever must outlast one of them lives in the fields.
 */
#pragma once
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/framework/SalonFwBase.h"

class BoostDtlForm;
struct BoostDtlRes;
class SalonFormLecture;

// The talk with the hostess whom the player has designated: loads its layouts, and asks the server what the form wants
// of it.
class SalonMenuLecture : public SalonFwMenuBase {
public:
    SalonMenuLecture();
    ~SalonMenuLecture() override;
    void SetLadyInfo(Ptr<SalonHostessInfo> hostess) { m_HostessInfo = std::move(hostess); }
    void ResInsert() override;
    void FormInsert() override;

private:
    using Step = void (SalonMenuLecture::*)();
    using Loader = Ptr<SalonFwResBase>;
    Loader Load(const char* path, SalonFwResBase::eCanvasType canvas = SalonFwResBase::eCanvasType::NONE);
    template <class T>
    Ptr<T> Ask(Step wait);
    void TakeHostessState();

    // Calls through m_Update unchecked, so it must hold a step at all times; its initializer
    // covers the time before the first change.
    void JobExec() { (this->*m_Update)(); }
    void UpdateMain();
    void UpdateNetSendInitTalkSelect();
    void UpdateNetSendWaitSolicit();
    void UpdateNetSendInitOrder();
    void UpdateNetSendWaitOrder();
    void UpdateNetSendInitPresent();
    void UpdateNetSendWaitPresent();
    // Once m_Update points here, JobExec does nothing until another step is stored.
    void UpdateNetError() {}  // the error page takes over
    void UpdateCreateBoostResourceInit();
    void UpdateCreateBoostResourceWait();

    Ptr<SalonFormLecture> m_Form;
    Loader m_LvupRes, m_LecLineRes;
    std::vector<Loader> m_PreIconResList, m_OrderMenuResList;
    std::vector<Ptr<BoostDtlForm>> m_BoostFormList;
    std::vector<Ptr<BoostDtlRes>> m_BoostResList;
    Ptr<SalonHostessInfo> m_HostessInfo;
    Step m_Update = &SalonMenuLecture::UpdateMain;
};
