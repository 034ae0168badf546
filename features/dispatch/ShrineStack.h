#pragma once
#include "features/dispatch/DispatchStack.h"
#include "scenes/StackInWork.h"

// The shrine above the town.
class ShrineStack : public StackInWork {
public:
    ShrineStack() : StackInWork("神社") { m_Left = &DispatchStack::BackToHome; }
};
