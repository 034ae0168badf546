#pragma once
#include "ui/home/MenuHomeBase.h"

class MenuStackBase;

// A stack that has the header is a screen, any other a window over one. So header and bar follow from the stacks: they
// take touches while the uppermost one has them, or while something that fills the screen was opened in it. A screen
// only says what it wants besides, with one of the members below; they end with the screen, so whatever was taken comes
// back.
class HomeBar : public MenuHomeBase {
public:
    void ContMain() override { Follow(); }
    bool GetActive() const { return m_Active; }
    virtual bool Is_Ready() const = 0;  // with its layouts and forms
    void Follow();
    static void FollowAll();  // header and bar

private:
    virtual void ShowOrHide() = 0;
    void SetActive(bool active) final;  // by the stacks
    bool TakesTouches() const;
    bool m_Active = true, m_InTutorial = false;
    int32_t m_Hidden = 0;
};

// Header and bar take no touches while a screen has this set:
//     HeaderAndBarOff m_BarsOff;   m_BarsOff.Set(m_Step != eStep::IDLE);
class HeaderAndBarOff {
public:
    HeaderAndBarOff() = default;
    HeaderAndBarOff(const HeaderAndBarOff&) = delete;
    HeaderAndBarOff& operator=(const HeaderAndBarOff&) = delete;
    ~HeaderAndBarOff() { Set(false); }

    void Set(bool off);
    static bool IsAny() { return s_Count > 0; }

private:
    bool m_Off = false;
    static inline int32_t s_Count = 0;
};

// For what fills the screen without a stack of its own, as a profile does: while it is set, neither windows that were
// opened before nor the screen's figure are seen, and header and bar are its own.
class FillsScreen {
public:
    FillsScreen() = default;
    FillsScreen(const FillsScreen&) = delete;
    FillsScreen& operator=(const FillsScreen&) = delete;
    ~FillsScreen() { Set(false); }

    void Set(bool fills);
    bool IsCovered() const { return IsAny() && All().back() != this; }  // by a newer one; unset: by any
    static bool IsAny() { return !All().empty(); }
    static bool IsUppermost();

private:
    friend class WindowPlace;
    int32_t m_Order = 0;
    Ref<MenuStackBase> m_Stack;
    static std::vector<FillsScreen*>& All();
};

// Where a window lies: below what has covered it since it was opened. A screen that others lie over may have one, too.
//     if (m_Place.HasTurned(m_Stack)) Window().SetActive(!m_Place.IsCovered());
class WindowPlace {
public:
    void Open() { m_Order = Next(); }
    bool HasTurned(const MenuStackBase* stack);  // the window's: covered or seen again since the last call
    bool IsCovered() const { return m_Covered; }
    static int32_t Next() { return ++s_Last; }

private:
    bool LiesBelow(const MenuStackBase* stack) const;
    int32_t m_Order = 0;
    bool m_Covered = false;
    static inline int32_t s_Last = 0;
};

// Header and bar are not seen while a screen has this set, nor are the windows below; or only some parts are not:
//     HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
class HeaderAndBarHidden {
public:
    enum { HEADER = 1, BAR = 2, CHAT = 4, ALL = 7 };  // BAR: with the header's arrow that opens it
    explicit HeaderAndBarHidden(int32_t parts = ALL) : m_Parts(parts) {}
    HeaderAndBarHidden(const HeaderAndBarHidden&) = delete;
    HeaderAndBarHidden& operator=(const HeaderAndBarHidden&) = delete;
    ~HeaderAndBarHidden() { Set(false); }

    void Set(bool hidden);
    static int32_t Parts();

private:
    friend class WindowPlace;
    const int32_t m_Parts;
    int32_t m_Order = 0;
    static std::vector<HeaderAndBarHidden*>& All();
};
