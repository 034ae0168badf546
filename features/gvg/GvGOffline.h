#pragma once
#include "features/gvg/core/GvGCommands.h"

// What a command does without a server: the simulated war answers, at once or through the queue of answers.
namespace GvGOffline {
inline void Send(const GvG::ParamaterSendCommon&) {}  // most do nothing
void Send(const GvG::STRIKE_BEGIN::ParamaterSend& send);
void Send(const GvG::STRIKE_END::ParamaterSend& send);
void Send(const GvG::BEGIN_ATTACK_CRISIS::ParamaterSend& send);
void Send(const GvG::USE_ABILITY::ParamaterSend& send);
void Send(const GvG::GET_ABILITY_INFO::ParamaterSend& send);
void Send(const GvG::GET_INFO::ParamaterSend& send);
void Send(const GvG::GET_INFO_SMALL::ParamaterSend& send);
void Send(const GvG::GET_RETURN_INFO::ParamaterSend& send);
void Send(const GvG::RUN_RECOVERY::ParamaterSend& send);
void Send(const GvG::GET_COMPLETE_RECOVERY::ParamaterSend& send);
void Send(const GvG::GET_STOP_RECOVERY::ParamaterSend& send);
void Send(const GvG::RUN_REVIVAL_WITH_BP::ParamaterSend& send);
void Send(const GvG::GET_LOG::ParamaterSend& send);
void Send(const GvG::GET_SENKYOU::ParamaterSend& send);
}  // namespace GvGOffline
