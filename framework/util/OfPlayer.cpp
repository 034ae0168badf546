#include "framework/util/OfPlayer.h"

#include <algorithm>

namespace {
std::vector<PlayerHook*>& Hooks() {
    static auto* hooks = new std::vector<PlayerHook*>;  // outlives every static holder
    return *hooks;
}
}  // namespace

PlayerHook::PlayerHook(std::function<void()> forget) : m_Forget(std::move(forget)) { Hooks().push_back(this); }
PlayerHook::~PlayerHook() { std::ranges::replace(Hooks(), this, nullptr); }

// Forgetting one may end others, or make new ones.
void ForgetPlayer() {
    for (size_t i = 0, count = Hooks().size(); i < count; ++i)
        if (PlayerHook* hook = Hooks()[i]) hook->m_Forget();
    std::erase(Hooks(), nullptr);
}
