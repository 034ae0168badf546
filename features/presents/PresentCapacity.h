#pragma once
#include "engine/base/Base.h"

// The offer of more room for characters: what the box and its list ask about it. Each question is a dialog; whoever
// asked waits for the answer.
struct PresentCapacity {
    static constexpr int32_t PLACES = 5;  // that one extension adds
    ENUM(eClose, OK, TOUCH);
    ENUM(ePay, CONFIRM, SHOP);

    static bool CanExtend();
    static void AskExtension();
    static void TellFull(eClose close);  // there is no more to be had
    static ePay AskPay();                // to spend stones, or to buy some
    static void ShowLegalNotice();       // and then the question again
    static void Charge();
    static void GoToShop();
};
// A short message with the box's header.
void TellPresent(int32_t message);
