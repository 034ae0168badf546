#include "features/options/OptionComs.h"

#include "data/messages/GameMessage.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"

namespace {
// A refusal's status, and its message.
constexpr int32_t FIRST_REFUSAL = 3, LAST_REFUSAL = 7, FIRST_MESSAGE = 676;
}  // namespace

void NetSpecialFavorRegistSerialCodeAccess::InitStart() {
    m_NetAccess = Send<NetSpecialFavorRegistSerialCode>({.serialCode = m_SerialCode});
}
int32_t NetSpecialFavorRegistSerialCodeAccess::ContCompleted() {
    if (ComEndFunc) ComEndFunc(static_cast<NetSpecialFavorRegistSerialCode&>(*m_NetAccess).data.rewardList);
    return m_AccessStat = eAccessStat::COMPLETE;
}
int32_t NetSpecialFavorRegistSerialCodeAccess::StatusOf(int32_t code) {
    const int32_t status = -21698 - code;
    return status >= FIRST_REFUSAL && status <= LAST_REFUSAL ? status : 0;
}
void NetSpecialFavorRegistSerialCodeAccess::ContError(int32_t& status) {
    if (int32_t refusal = StatusOf(m_NetAccess->ResultCode())) status = refusal;
}

void SpecialFavorRegistSerialCodeCom::JobCom() {
    switch (m_Mode) {
        case MODE::INIT:
            m_Access = New<NetSpecialFavorRegistSerialCodeAccess>(ComEndFunc, m_SerialCode);
            m_Mode = MODE::IDLE;
            break;
        case MODE::IDLE:
            if (const int32_t status = m_Access->ContMain(); status == GameNetStepBase::eAccessStat::COMPLETE) {
                Finish();
            } else if (status >= FIRST_REFUSAL && status <= LAST_REFUSAL) {
                Ask({.text = ComMes(FIRST_MESSAGE + status - FIRST_REFUSAL), .buttons = eAsk::OK}, this, [this] {
                    Finish();
                    if (ComErrorFunc) ComErrorFunc();
                });
                m_Mode = MODE::CONT_WAIT_WARNING;
            }
            break;
        default:
            break;
    }
}
void SpecialFavorRegistSerialCodeCom::Finish() {
    m_Mode = MODE::FINISH;
    m_Access = nullptr;
}
bool SpecialFavorRegistSerialCodeCom::IsReady() { return GameSceneBase::ChkErrorAccess() || m_Mode == MODE::FINISH; }
void SpecialFavorRegistSerialCodeCom::Destroy() {
    ComBase::Destroy();
    Finish();
}

void SpecialFavorRegistSerialCodeComStack::ComInsert() {
    auto com = ComCreate<SpecialFavorRegistSerialCodeCom>();
    com->ComEndFunc = ComEndFunc;
    com->ComErrorFunc = ComErrorFunc;
    com->SetSerialCode(m_SerialCode);
}
