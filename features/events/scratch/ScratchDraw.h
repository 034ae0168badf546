#pragma once
#include "engine/base/Base.h"

struct UserQuestOpList;

// Draws scratch cards of an event, which then wait in NetScratchGameCache.
struct ScratchDraw {
    static constexpr int32_t NEEED_GOLD_TICKET_NUM = 1, NEEED_SILVER_TICKET_NUM = 5, SCRATCH_MAX_EXEC_NUM = 100;
    struct Price {
        int32_t item, count;
    };
    static Price PriceOf(const UserQuestOpList& event, bool gold);
    static bool CanPay(const UserQuestOpList& event, bool gold);
    // Asks how many, and draws them.
    static void Open(const UserQuestOpList& event, bool gold, std::function<void()> drawn, std::function<void()> closed);
};
