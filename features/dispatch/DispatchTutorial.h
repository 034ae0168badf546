#pragma once
#include <initializer_list>

#include "engine/base/Base.h"
#include "story/TutoCommandStepList.h"

// The two tutorials of the dispatch: one leads to a first store, the other sends a party there and calls it back.
struct DispatchTutorial {
    using Wait = TutoCommandStepList::eTutoCommandStepDef_;
    static bool IsPlaying();
    static bool IsSending();  // the second one
    // Whether the player may do this now. A tutorial lets him only while it waits for it, and then goes on.
    static bool May(std::initializer_list<int32_t> waits);
    static void GoOn();
    static bool Enter();                      // the screen stands; false: he knows all this, and it is over
    static void Cont(Object* screen);         // once a frame
    static void Succeed();                    // the party has brought something
    static constexpr int32_t FIRST_AREA = 1;  // the only one that is open meanwhile

private:
    static void Skip();
};
