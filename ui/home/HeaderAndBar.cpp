#include "ui/home/HeaderAndBar.h"

#include <algorithm>

#include "scenes/SceneHome.h"

namespace {
// Goes with its stack. Over the shop the plus leads back there.
struct HeaderOfStack : MenuBase {
    HeaderOfStack() {
        m_BaseMode = BASEMODE::START_WAIT;  // nobody waits for it
        m_Header.Set({.shop = [] { SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP, {}, true); }});
    }
    void Destroy() override { m_Header.Clear(); }
    OwnHeader m_Header;
};
}  // namespace
Ptr<HomeResource> CreateHeaderAndBar(MenuStackBase& stack) {
    auto header = stack.MenuCreate<HomeResource>(MenuManTypes::MenuType::HEADER);
    stack.MenuCreate<HomeBottomButton>(MenuManTypes::MenuType::LAUNCHER);
    stack.MenuCreate<HeaderOfStack>();
    return header;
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

std::vector<OwnHeader*>& OwnHeader::All() {
    static auto* all = new std::vector<OwnHeader*>;
    return *all;
}
void OwnHeader::Set(Look look) {
    auto* header = HomeResource::Instance();
    if (!header) return;
    if (All().empty() || All().back() != this) {
        Clear();
        m_Before = *header;
        All().push_back(this);
        if (look.name != HomeResource::eModeType::NONE) header->SetSubLayoutMode(look.name);
    }
    if (look.back) m_Back.Set(std::move(look.back));
    if (look.home) header->PushBackHomeEvent = std::move(look.home);
    if (look.shop) header->PushShopPlusUniqueEvent = std::move(look.shop);
}
void OwnHeader::Clear() {
    m_Back.Clear();
    const auto own = std::ranges::find(All(), this);
    if (own == All().end()) return;
    const auto above = All().erase(own);
    if (above != All().end())
        (*above)->m_Before = std::move(m_Before);
    else if (auto* header = HomeResource::Instance())
        header->SetUse(std::move(m_Before));
}
