#include "framework/util/OfPlayer.h"

#include <algorithm>

namespace {
std::vector<PlayerHook*>& Hooks() {
    static auto* hooks = new std::vector<PlayerHook*>;  // outlives every static holder
    return *hooks;
}
}  // namespace

PlayerHook::PlayerHook(Act forget) : m_Forget(forget) { Hooks().push_back(this); }
PlayerHook::~PlayerHook() {
    auto& hooks = Hooks();
    if (hooks.back() == this)  // a copy that lived in a function
        hooks.pop_back();
    else
        std::ranges::replace(hooks, this, nullptr);
}

// Forgetting one may end others, or make new ones.
void ForgetPlayer() {
    for (size_t i = 0, count = Hooks().size(); i < std::min(count, Hooks().size()); ++i)
        if (PlayerHook* hook = Hooks()[i]) hook->m_Forget(*hook);
    std::erase(Hooks(), nullptr);
}
