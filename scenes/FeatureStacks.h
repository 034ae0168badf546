#pragma once
#include "scenes/StackInWork.h"

// The features' stacks that the home scene opens and that do not exist yet. Whoever builds one removes its line here
// and includes its header in SceneHomeTabs.cpp, where the arguments stand that it is given.
#define STACK_IN_WORK(Name, Title)                         \
    class Name : public StackInWork {                      \
    public:                                                \
        template <class... A>                              \
        explicit Name(const A&...) : StackInWork(Title) {} \
    };

STACK_IN_WORK(MenuCroproStack, "紹介キャンペーン")
#undef STACK_IN_WORK
