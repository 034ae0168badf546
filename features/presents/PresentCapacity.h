#pragma once
#include "engine/base/Object.h"

// The offer of more room for characters, question by question: for the box and its list.
struct PresentCapacity {
    static constexpr int32_t PLACES = 5;  // that one extension adds
    ENUM(eClose, OK, TOUCH);
    // Whether it is being bought now. Only `asker` hears it.
    using Ended = std::function<void(bool bought)>;

    static bool CanExtend();
    static void Offer(Object* asker, Ended ended);
    static void Offer(Object* asker, Ended ended, int32_t received);  // of those who had no room
    static void TellFull(eClose close);                               // there is no more to be had
};
// A short message with the box's header.
void TellPresent(int32_t message);
