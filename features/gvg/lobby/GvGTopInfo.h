#pragma once
#include "features/gvg/GvGBtlStateContext.h"
#include "net/CommandCom.h"
#include "net/commands/Dispute.h"

// Chooses which order the guild gives; a refusal (it fights already) is the asker's to tell.
class GvGTopGuildSetOrderTypeAccess : public Access<NetDisputeSetGorei> {
public:
    explicit GvGTopGuildSetOrderTypeAccess(int16_t gvgOrderType) : Access({gvgOrderType}) {}
};

// Asks for the day's guild battle. What the server says becomes the battle's state and the player's.
class GvGTopDisputeGetDisputeInfoAccess : public Access<NetDisputeGetDisputeInfo> {
public:
    GvGTopDisputeGetDisputeInfoAccess() : Access({}, [](auto& command) { Apply(command.data); }) {}
    static void Apply(const NetDisputeGetDisputeInfo::DecodeData& info);

    // When a guild may fight and what it has chosen, of this reply or of the guild's.
    template <class Info>
    static void TakeTimes(const Info& info) {
        auto& state = *GvGBtlStateContext::CreateInstance();
        state.DTType1st = static_cast<int16_t>(info.gvgDtType1),
        state.DTType2nd = static_cast<int16_t>(info.gvgDtType2);
        const auto take = [](auto& times, const auto& list) {
            times.clear();
            for (const auto& one : list) times.push_back({one.type, one.start, one.end});
        };
        take(state.GvGDt1List, info.gvgDt1List);
        take(state.GvGDt2List, info.gvgDt2List);
    }
};
