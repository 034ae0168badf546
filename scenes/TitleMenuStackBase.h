#pragma once
#include "scenes/PlainStack.h"

// The title's screens.
class TitleMenuStackBase : public PlainStack {
public:
    TitleMenuStackBase();
};
