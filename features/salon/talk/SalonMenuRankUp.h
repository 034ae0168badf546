/*
 * Declares a menu and the form it watches: the menu creates the layout and the form, then polls
 * IsEnd, which is true while the form's mode is IDLE.
 */
#pragma once
#include "features/salon/framework/SalonFwBase.h"

// Shows over the talk that a hostess has risen in rank.
class SalonFormRankUp : public SalonFwFormBase {
public:
    // The job is registered at once, so Setup must supply the layout before it first runs.
    SalonFormRankUp() { JobAdd(&SalonFormRankUp::JobExec); }
    Ptr<SalonFormRankUp> Setup(Ptr<SalonFwResBase> loader);
    bool IsEnd() const { return m_Mode == MODE::IDLE; }

private:
    void JobExec();
    bool IsInit();
    bool MainUpdate();
};

class SalonMenuRankUp : public SalonFwMenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;

private:
    void JobExec();
    static constexpr const char* m_RankUpPath = "Layout/m_guild_club/root_m_guild_club_rankup_layout_root";
    Ptr<SalonFwResBase> m_Res;
    Ptr<SalonFormRankUp> m_Form;
};
