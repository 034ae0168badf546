#pragma once
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

// The header and the menu bar, which stay from one screen of the home scene to the next. In MenuInsert:
//     CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::FRIEND);
// When the stack goes, the one below has the header as it was.
Ptr<HomeResource> CreateHeaderAndBar(MenuStackBase& stack);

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

// The header while a window is open: what it is called, and what its buttons do. It belongs to the window and goes with
// it, wherever that lies by then; then the header is what it was before.
//     m_Header.Set({.name = HomeResource::eModeType::FRIEND_STATUS, .back = Late(this, &Window::Close)});
class OwnHeader {
public:
    using Action = HomeResource::Action;
    struct Look {  // what is left out stays
        HomeResource::eModeType name = HomeResource::eModeType::NONE;
        Action back = {}, home = {}, shop = {};
    };
    OwnHeader() = default;
    OwnHeader(const OwnHeader&) = delete;
    OwnHeader& operator=(const OwnHeader&) = delete;
    ~OwnHeader() { Clear(); }

    void Set(Look look);  // from now on the newest
    void Clear();
    static void ForgetAll() { All().clear(); }  // of screens that end

private:
    HeaderUse m_Before;
    HeaderBack m_Back;
    static std::vector<OwnHeader*>& All();
};
