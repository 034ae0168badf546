#pragma once
#include "data/Records.h"

class OwnerChara;

// Who may go into a dungeon. A limit names a property and how many members must have it, may have it, or that all must.
struct SallyLimits {
    ENUM(eLimitType, ATTRIBUTE, TYPE, GENDER, RARE, LEVEL, UNIT);
    ENUM(eRule, AT_LEAST, AT_MOST, ALL);
    struct Member {
        std::array<int32_t, eLimitType::LEVEL> values{};  // by property
        int32_t level = 0, charaId = 0;
        static Member Of(const OwnerChara& chara);
    };
    using Limits = ReplyList<ChalSallyLimitList>;

    static bool IsTarget(const Limits& limits, const Member& member);  // one of them names him
    // Whether he can go at all; how many such members go is tested when the choice is made.
    static bool IsAllowed(const Limits& limits, const Member& member);
    static int32_t CountTargetNum(const ChalSallyLimitList& limit, std::span<const Member> members);
    static std::string Errors(const Limits& limits, std::span<const Member> members);  // the names of those not met
};
