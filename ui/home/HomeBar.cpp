#include "ui/home/HomeBar.h"

#include <algorithm>

#include "framework/screen/MenuMan.h"
#include "story/GameTuto.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
bool IsInTutorial() { return GameTuto::Instance() && GameTuto::Instance()->m_TutoPlayFg; }
bool Has(const MenuStackBase& stack, const MenuBase* menu) {
    return stack.m_BaseMode >= MenuStackBase::BASEMODE::MENU_START &&
           std::ranges::any_of(stack.m_MenuDataList, [menu](auto& entry) { return entry.menu == menu; });
}
}  // namespace

// --- Header and bar

bool HomeBar::TakesTouches() const {
    const auto& uppermost = MenuMan::m_MenuCurrent;
    return uppermost && !MenuMan::m_MenuNext && !HeaderAndBarOff::IsAny() &&
           (Has(*uppermost, this) || FillsScreen::IsUppermost());
}

void HomeBar::SetActive(bool active) {
    m_Active = active && TakesTouches();
    const bool changes = std::exchange(m_InTutorial, IsInTutorial()) != m_InTutorial;
    if (m_Active && changes) MenuHomeBase::SetActive(false);  // a tutorial leaves some parts so
    MenuHomeBase::SetActive(m_Active);
}

void HomeBar::Follow() {
    if (!Is_Ready()) return;
    if (m_Active != TakesTouches() || m_InTutorial != IsInTutorial()) SetActive(true);
    if (std::exchange(m_Hidden, HeaderAndBarHidden::Parts()) != m_Hidden) ShowOrHide();
}
void HomeBar::FollowAll() {
    if (auto* header = HomeResource::Instance()) header->Follow();
    if (auto* bar = HomeBottomButton::Instance()) bar->Follow();
}

// --- What screens want of them

void HeaderAndBarOff::Set(bool off) {
    if (std::exchange(m_Off, off) == off) return;
    s_Count += off ? 1 : -1;
    HomeBar::FollowAll();
}

template <class T>
std::vector<T*>& AllOf() {
    static auto* all = new std::vector<T*>;
    return *all;
}
std::vector<HeaderAndBarHidden*>& HeaderAndBarHidden::All() { return AllOf<HeaderAndBarHidden>(); }
std::vector<FillsScreen*>& FillsScreen::All() { return AllOf<FillsScreen>(); }

void HeaderAndBarHidden::Set(bool hidden) {
    if (hidden == (m_Order > 0)) return;
    m_Order = hidden ? WindowPlace::Next() : 0;
    hidden ? All().push_back(this) : void(std::erase(All(), this));
    HomeBar::FollowAll();
}
int32_t HeaderAndBarHidden::Parts() {
    int32_t parts = 0;
    for (auto* one : All()) parts |= one->m_Parts;
    return parts;
}

void FillsScreen::Set(bool fills) {
    if (fills == (m_Order > 0)) return;
    m_Order = fills ? WindowPlace::Next() : 0;
    m_Stack = MenuMan::m_MenuCurrent;
    fills ? All().push_back(this) : void(std::erase(All(), this));
    HomeBar::FollowAll();
}
bool FillsScreen::IsUppermost() {
    return std::ranges::any_of(All(), [](FillsScreen* one) {
        if (!one->m_Stack) one->m_Stack = MenuMan::m_MenuCurrent;  // it was opened over a request
        return one->m_Stack == MenuMan::m_MenuCurrent;
    });
}

// --- Windows

bool WindowPlace::HasTurned(const MenuStackBase* stack) {
    const bool covered = LiesBelow(stack);
    return std::exchange(m_Covered, covered) != covered;
}
bool WindowPlace::LiesBelow(const MenuStackBase* stack) const {
    const auto later = [this](auto* one) { return one->m_Order > m_Order; };
    if (std::ranges::any_of(FillsScreen::All(), later)) return true;
    if (std::ranges::any_of(HeaderAndBarHidden::All(),
                            [&](auto* one) { return one->m_Parts == HeaderAndBarHidden::ALL && later(one); }))
        return true;
    const MenuBase* header = HomeResource::Instance();
    const auto& saved = MenuMan::m_MenuStackTbl;
    const auto own = std::ranges::find(saved, stack, [](auto& one) { return one.Get(); });
    return own != saved.end() &&
           (Has(*MenuMan::m_MenuCurrent, header) ||
            std::any_of(std::next(own), saved.end(), [header](auto& above) { return Has(*above, header); }));
}
