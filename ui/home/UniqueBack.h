#pragma once
#include <utility>

#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeResource.h"

// For a window that sets the header's PushBackUniqueEvent: while it is open, the back button does what that says, also
// over a screen that has the button by a HeaderBack.
class UniqueBack {
public:
    void Take() {
        m_Back.Set([] {
            auto* header = HomeResource::Instance();
            if (auto event = header ? std::exchange(header->PushBackUniqueEvent, {}) : nullptr) event();
        });
    }
    void Clear() { m_Back.Clear(); }

private:
    HeaderBack m_Back;
};
