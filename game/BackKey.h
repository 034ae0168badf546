#pragma once
#include "engine/base/Base.h"

// What the back key does while a window is open. It belongs to the window, goes with it, and nobody else can take it
// away:
//
//   BackKey m_BackKey;
//   m_BackKey.Set(Late(this, &Window::Close));   …   m_BackKey.Clear();
//
// The key of a window that opens while a tutorial plays waits for the tutorial's end.
class BackKey {
public:
    BackKey() = default;
    BackKey(const BackKey&) {}  // a copy of the window sets its own
    BackKey& operator=(const BackKey&) = delete;
    ~BackKey() { Clear(); }

    void Set(std::function<void()> task);            // from now on the newest
    void SetInTutorial(std::function<void()> task);  // for the tutorial's own windows
    void Block() {
        Set([] {});
    }  // the key does nothing
    void Clear();
    bool IsSet() const { return m_Entry != nullptr; }

    static bool PressNewest();  // false: no window has the key
    static void ForgetAll();    // of a scene that ends

private:
    struct Entry;
    static std::shared_ptr<Entry> Newest();
    void Set(std::function<void()> task, bool ofTutorial);

    // Never destroyed: windows that are open when the program ends take their keys away.
    static inline auto& m_Entries = *new std::vector<std::shared_ptr<Entry>>;
    std::shared_ptr<Entry> m_Entry;
};
