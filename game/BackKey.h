#pragma once
#include "engine/base/Base.h"

// What the back key does while a window is open. It belongs to the window, goes with it, and nobody else can take it
// away:
//
//   BackKey m_BackKey;
//   m_BackKey.Set(Late(this, &Window::Close));   …   m_BackKey.Clear();
class BackKey {
public:
    BackKey() = default;
    BackKey(const BackKey&) = delete;
    BackKey& operator=(const BackKey&) = delete;
    ~BackKey() { Clear(); }

    void Set(std::function<void()> task);  // from now on the newest
    void Block() {
        Set([] {});
    }  // the key does nothing
    void Clear();
    bool IsSet() const { return m_Task != nullptr; }

private:
    std::shared_ptr<void> m_Task;
};
