#pragma once
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

// The header and the menu bar, which stay from one screen of the home scene to the next. In MenuInsert:
//     CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::FRIEND);
inline Ptr<HomeResource> CreateHeaderAndBar(MenuStackBase& stack) {
    auto header = stack.MenuCreate<HomeResource>(MenuManTypes::MenuType::HEADER);
    stack.MenuCreate<HomeBottomButton>(MenuManTypes::MenuType::LAUNCHER);
    return header;
}

// What the header was before a window that takes it, to be given back when that closes.
struct HeaderBefore {
    static HeaderBefore Of(const HomeResource& header);
    void Restore() const;

    bool m_IsSubLayout = false;
    HomeResource::Action m_Home, m_Shop;
};

// What the header's back button does while a window is open. Like a BackKey it belongs to the window and goes with it;
// then the button does again what it did before.
class HeaderBack {
public:
    using Action = std::function<void()>;
    HeaderBack() = default;
    HeaderBack(const HeaderBack&) = delete;
    HeaderBack& operator=(const HeaderBack&) = delete;
    ~HeaderBack() { Clear(); }

    void Set(Action action);  // from now on the newest
    void Clear();
    bool Pass() const;       // does what the button did before this; false: that is the screen's
    static Action Newest();  // none: the button is the screen's

private:
    std::shared_ptr<Action> m_Action;
    static std::vector<std::shared_ptr<Action>>& All();
};
