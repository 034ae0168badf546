#include "features/gvg/battle/MenuGvGBtlCom.h"

#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/commands/Dispute.h"
#include "scenes/GameSceneBase.h"

namespace {
using State = GvGBtlStateContext;
using Info = State::eGvGGetInfoState;
using Transition = State::eGvGTransitionState;
State& TheState() { return *State::Instance(); }
}  // namespace

MenuGvGBtlCom::MenuGvGBtlCom() {
    if (TheState().GvGTransitionState() != Transition::FIRST) m_State = STATE::BTL_INFO_REINIT;
    if (State::IsPvE() && std::exchange(State::m_PvENetReq, false)) {
        m_State = STATE::INIT_WEB_SOCKET;
        TheState().SetGvGGetInfoState(Info::BTL_INFO_INITIALIZING);
    }
    JobAdd(&MenuGvGBtlCom::JobExec);
}

void MenuGvGBtlCom::Initialize() {
    if (!s_WSCmdMan) s_WSCmdMan = New<GameNetWSCmdManager>(State::IsOffline());
}

void MenuGvGBtlCom::Destroy() {
    ComBase::Destroy();
    if (!s_WSCmdMan) return;
    if (TheState().GvGTransitionState() == Transition::BTL) {
        s_WSCmdMan->SetBlock(true);
        return;
    }
    s_WSCmdMan->Uninitialize();
    s_WSCmdMan = nullptr;
}

void MenuGvGBtlCom::TimeOut() {
    TheState().SetGvGGetInfoState(Info::ERROR_TIMEOUT);
    MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle({"NONE", -1, GameMessage::GetComMes(common_ConnectionFailed)});
}
bool MenuGvGBtlCom::IsLate(float limit) {
    m_TimeOutTimer += Clock::FrameSeconds();
    return m_TimeOutTimer >= limit;
}

void MenuGvGBtlCom::JobExec() {
    if (!s_WSCmdMan) return;
    auto& state = TheState();
    if (m_StartPveNetAccess && m_StartPveNetAccess->ContMain() != GameNetStepBase::eAccessStat::WAIT)
        m_StartPveNetAccess = nullptr;
    switch (m_State) {
        case STATE::INIT_WEB_SOCKET:
            m_TimeOutTimer = 0;
            s_WSCmdMan->Initialize(GameUser::UserId(), state.GuildInfoOwner().GuildId);
            m_State = STATE::WAIT_WEB_SOCKET;
            break;
        case STATE::WAIT_WEB_SOCKET:
            // What was told while the connection was being made counts, also when that has been closed behind it.
            if (s_WSCmdMan->IsInitialized() || state.GvGGetInfoState() >= Info::BTL_INFO_INITIALIZED) {
                if (State::IsPvE())
                    StartQuest();
                else if (State::IsOffline())
                    state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZED);
                else if (state.GvGGetInfoState() < Info::BTL_INFO_INITIALIZING)
                    state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZING);
                m_TimeOutTimer = 0;
                m_State = STATE::BTL_INFO_INITIALIZING;
            } else if (s_WSCmdMan->IsFaildInitialize()) {
                state.SetGvGGetInfoState(Info::ERROR_OTHER);
                m_State = STATE::DONE;
            } else if (IsLate(CONNECT_TIME_OUT)) {
                TimeOut();
                m_State = STATE::DONE;
            }
            break;
        case STATE::BTL_INFO_REINIT:
            if (!s_WSCmdMan->IsInitialized()) {
                state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZING);
                m_State = STATE::INIT_WEB_SOCKET;
                break;
            }
            s_WSCmdMan->SetBlock(false);
            if (!State::IsOffline()) {
                state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZING);
                NetWSCmd<GvG::GET_INFO> ask;
                s_WSCmdMan->Send(ask);
            }
            m_TimeOutTimer = 0;
            m_State = STATE::BTL_INFO_INITIALIZING;
            break;
        case STATE::BTL_INFO_INITIALIZING:
            if (state.GvGGetInfoState() < Info::BTL_INFO_INITIALIZED && IsLate(RES_TIME_OUT)) TimeOut();
            if (state.GvGGetInfoState() >= Info::BTL_INFO_INITIALIZED) m_State = STATE::DONE;
            break;
        default:
            break;
    }
}

void MenuGvGBtlCom::StartQuest() {
    using Battle = GameBattle;
    m_StartPveNetAccess = New<Access<NetQuestStartPveBattle>>(
        NetQuestStartPveBattle::Keys{.userQuestId = Battle::m_PvEUserQuestId,
                                     .corpsNo = Battle::m_PvECorpsNo,
                                     .skipFlg = Battle::m_PvEEventSkip,
                                     .cost = Battle::m_PvECost},
        [](NetQuestStartPveBattle& command) {
            const auto& data = command.data;
            Battle::SetPvEStartInfo(data.folderName, data.questName, data.corpsUseType, data.attainKind1,
                                    data.attainVal1, data.attainKind2, data.attainVal2, data.attainKind3,
                                    data.attainVal3, data.attainFlg1, data.attainFlg2, data.attainFlg3);
            GvGBtlOfflineManager::CreateInstance();
            if (!GvGBtlOfflineManager::Instance()->SetupGuild(data))
                return GameSceneBase::SetErrorPage(GameNetErrorCode::ERR_DATA_LESS, "");
            TheState().SetGvGGetInfoState(Info::BTL_INFO_INITIALIZED);
        });
}

void UseGvGResource(int32_t itemID, std::function<void()> onComplete) {
    enum { RESOURCE = 1, ITEM };
    struct Asker : Object {};  // any number of them at once
    auto holder = New<Asker>();
    AskServer<NetDisputeUseDisputeUserResource>(
        {.kind = static_cast<int16_t>(itemID ? ITEM : RESOURCE), .itemId = static_cast<int16_t>(itemID)}, holder.Get(),
        [holder, onComplete](const NetDisputeUseDisputeUserResource::DecodeData& reply) {
            ApplyReply(reply);
            onComplete();
        });
}
