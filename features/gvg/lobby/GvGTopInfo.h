#pragma once
#include "net/LegionComBase.h"
#include "net/commands/Dispute.h"

// Asks for the day's guild battle. What the server says becomes the battle's state and the player's.
class GvGTopDisputeGetDisputeInfoAccess : public Access<NetDisputeGetDisputeInfo> {
public:
    GvGTopDisputeGetDisputeInfoAccess() : Access({}, [](auto& command) { Apply(command.data); }) {}
    static void Apply(const NetDisputeGetDisputeInfo::DecodeData& info);
};
