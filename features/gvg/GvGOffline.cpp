#include "features/gvg/GvGOffline.h"

#include "battle/GameBattle.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GameNetWSCmdManager.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"

namespace {
void Push(const auto& send) {
    auto* offline = GvGBtlOfflineManager::Instance();
    if (!offline || !offline->War()) return;
    GvGBtlOfflineCmdManager::CreateInstance();
    GvGBtlOfflineCmdManager::Instance()->Push(offline->War()->Receive(send));
}
void AnswerAtOnce(const auto& send) {
    auto* offline = GvGBtlOfflineManager::Instance();
    if (!offline || !offline->War()) return;
    auto answer = offline->War()->Receive(send);
    if (auto* receiver = NetWSCmdReceiverList::GetReceiver(answer->command)) receiver->RecvOffline(answer);
}
}  // namespace

void GvGBtlOfflineCmdManager::Update() {
    if (m_RecvCmdList.empty()) return;
    Answer answer = std::move(m_RecvCmdList.front());
    m_RecvCmdList.pop_front();
    if (auto* receiver = NetWSCmdReceiverList::GetReceiver(answer->command)) receiver->RecvOffline(answer);
}

namespace GvGOffline {
void Send(const GvG::STRIKE_BEGIN::ParamaterSend& send) { Push(send); }
void Send(const GvG::BEGIN_ATTACK_CRISIS::ParamaterSend& send) { Push(send); }
void Send(const GvG::GET_RETURN_INFO::ParamaterSend& send) { Push(send); }
void Send(const GvG::RUN_RECOVERY::ParamaterSend& send) { Push(send); }
void Send(const GvG::GET_COMPLETE_RECOVERY::ParamaterSend& send) { Push(send); }
void Send(const GvG::GET_STOP_RECOVERY::ParamaterSend& send) { Push(send); }
void Send(const GvG::RUN_REVIVAL_WITH_BP::ParamaterSend& send) { Push(send); }
void Send(const GvG::STRIKE_END::ParamaterSend& send) {
    Push(send);
    GameBattle::m_GvGPointInfo.emplace();
}
void Send(const GvG::USE_ABILITY::ParamaterSend& send) {
    Push(send);
    Push(GvG::GET_UNIT_INFO::ParamaterSend());
}
void Send(const GvG::GET_ABILITY_INFO::ParamaterSend& send) { AnswerAtOnce(send); }
void Send(const GvG::GET_LOG::ParamaterSend& send) { AnswerAtOnce(send); }
void Send(const GvG::GET_SENKYOU::ParamaterSend& send) { AnswerAtOnce(send); }
void Send(const GvG::GET_INFO::ParamaterSend&) {
    if (auto* state = GvGBtlStateContext::Instance())
        state->SetGvGGetInfoState(GvGBtlStateContext::eGvGGetInfoState::BTL_INFO_INITIALIZED);
}
void Send(const GvG::GET_INFO_SMALL::ParamaterSend&) { GvGBtlStateContext::m_IsLoading = false; }
}  // namespace GvGOffline
