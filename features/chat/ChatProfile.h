#pragma once
#include <cstdint>

// Opens another player's profile from a row of the chat, which closes for it.
struct ChatProfile {
    enum class eOpenOne { KEEP, CLOSE };  // what becomes of a profile that is open
    static void Open(int64_t userId, eOpenOne openOne);
    // Of a guild's applicant or scout, with the application when it can be answered there (else -1).
    static void OpenApplicant(int64_t userId, int64_t applyId, bool isScout);
};
