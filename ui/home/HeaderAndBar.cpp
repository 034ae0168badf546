#include "ui/home/HeaderAndBar.h"

#include <algorithm>

HeaderBefore HeaderBefore::Of(const HomeResource& header) {
    return {header.IsSubLayout(), header.PushBackHomeEvent, header.PushShopPlusUniqueEvent};
}
void HeaderBefore::Restore() const {
    auto* header = HomeResource::Instance();
    if (!header) return;
    header->ChangeLayout(m_IsSubLayout);
    header->PushBackHomeEvent = m_Home, header->PushShopPlusUniqueEvent = m_Shop;
}

std::vector<std::shared_ptr<HeaderBack::Action>>& HeaderBack::All() {
    static auto* actions = new std::vector<std::shared_ptr<Action>>;
    return *actions;
}
void HeaderBack::Set(Action action) {
    Clear();
    m_Action = All().emplace_back(std::make_shared<Action>(std::move(action)));
}
void HeaderBack::Clear() {
    if (auto action = std::exchange(m_Action, nullptr)) std::erase(All(), action);
}
bool HeaderBack::Pass() const {
    const auto own = std::ranges::find(All(), m_Action);
    const Action before = own == All().begin() ? Action() : **std::prev(own);
    if (before) before();
    return before != nullptr;
}
HeaderBack::Action HeaderBack::Newest() { return All().empty() ? Action() : *All().back(); }
