#pragma once
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/framework/SalonFwBase.h"
#include "features/salon/net/SalonAccess.h"
#include "net/commands/Debug.h"

// The salon's request jobs. Whoever makes one fills it in the same frame.

class SalonComTop : public SalonFwComBase {
protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetSalonGetSalonInfoAccess>(); }
};

// The result of a talk: the questions asked, in their order, and the answers.
class SalonComTalkSelect : public SalonFwComBase {
public:
    void TalkData(std::vector<int16_t> talkNo, std::vector<int16_t> selNo) {
        m_TalkNoArray = std::move(talkNo);
        m_SelNoArray = std::move(selNo);
    }
    int32_t m_HostessId = 0, m_AddIntimacy = 0;
    std::vector<int16_t> m_TalkNoArray, m_SelNoArray;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<NetSalonTalkSelectAccess>(m_HostessId, m_AddIntimacy, m_TalkNoArray, m_SelNoArray);
    }
};

class SalonComOrder : public SalonFwComBase {
public:
    int32_t m_HostessId = 0, m_No = 0;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetSalonOrderAccess>(m_HostessId, m_No); }
};

class SalonComPresent : public SalonFwComBase {
public:
    int32_t m_HostessId = 0, m_ItemId = 0;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetSalonPresentAccess>(m_HostessId, m_ItemId); }
};

// For developers: cards with which a hostess is designated.
class SalonComAddCard : public CommandCom<NetDebugRegistUserHostess> {
public:
    explicit SalonComAddCard(const SalonHostessInfo& hostess, int32_t num = 100)
        : CommandCom({.hostessId = hostess.m_HostessId, .count = num}) {}
};
