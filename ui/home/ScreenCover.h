#pragma once

// The loading screen over the home scene while its owner changes what is seen there. It goes with its owner, and the
// scene shows what then stands.
//
//     ScreenCover m_Cover;
//     m_Cover.Set(true);   …   if (m_Cover.IsClosed()) Change(), m_Cover.Set(false);
class ScreenCover {
public:
    ScreenCover() = default;
    ScreenCover(const ScreenCover&) = delete;
    ScreenCover& operator=(const ScreenCover&) = delete;
    ~ScreenCover() { Set(false); }

    void Set(bool on);
    bool IsClosed();  // nothing is seen any more; asked every frame
    static bool IsAny() { return s_Count > 0; }

private:
    bool m_On = false;
    static inline int s_Count = 0;
};
