/*
 * Takes a screen through its modes, at most one a pass: ContLoad sees to calls and loads, then the
 * menus are inserted, awaited and started. The stack loads ahead and halts in START_WAIT until
 * MenuMan lifts the wait. Own menus end with the stack, while shared ones only lose a reference in
 * MenuMan, so that a following stack can take them over.
 */
#include "framework/screen/MenuStackBase.h"

#include <algorithm>

#include "framework/screen/MenuMan.h"

MenuStackBase::MenuStackBase() { JobAdd(&MenuStackBase::BaseJob); }

void MenuStackBase::BaseJob() {
    switch (m_BaseMode) {
        case BASEMODE::MENU_INIT:
            MenuInsert();
            m_BaseMode = BASEMODE::MENU_WAIT;
            break;
        case BASEMODE::MENU_WAIT:
            if (IsMenuReady()) m_BaseMode = BASEMODE::START_WAIT;
            break;
        case BASEMODE::START_WAIT:
            if (!m_StartWait) m_BaseMode = BASEMODE::MENU_START;
            break;
        case BASEMODE::MENU_START:
            MenuStackInit();
            StartMenu();
            SetActive(true);
            // Set before the check below, which would otherwise find this stack unstarted if it
            // lies saved under another.
            m_BaseMode = BASEMODE::MENU_EXEC;
            // A question may start above a screen that still loads and will take the shared menus over.
            if (std::ranges::all_of(MenuMan::m_MenuStackTbl, [](auto& below) { return below->IsCreate(); }))
                MenuMan::MenuCmnRefresh();
            break;
        default:
            return ContLoad(m_BaseMode, BASEMODE::MENU_INIT);
    }
}

MenuBase* MenuStackBase::SharedMenu(MenuType type) {
    return type == MenuType::NONE ? nullptr : MenuMan::MenuCmnGet<MenuBase>(type).Get();
}
void MenuStackBase::ShareMenu(MenuType type, Ptr<MenuBase> menu) {
    if (type != MenuType::NONE) MenuMan::MenuCmnInsert(type, std::move(menu));
}

void MenuStackBase::MenuAdd(MenuType type, Ptr<MenuBase> menu, bool create) {
    m_MenuDataList.push_back({type, std::move(menu), create});
}

void MenuStackBase::MenuRemove(Ptr<MenuBase> menu) {
    auto found = std::ranges::find_if(m_MenuDataList, [&](auto& entry) { return entry.menu == menu; });
    if (found == m_MenuDataList.end()) return;
    MenuType type = found->menu_type;
    m_MenuDataList.erase(found);
    // An own menu ends here; a shared one goes back to MenuMan and ends once its last user has
    // removed it.
    if (type == MenuType::NONE) return menu->MenuDestroy();
    menu->CleanupMenu();
    MenuMan::MenuCmnRemove(type);
}

bool MenuStackBase::IsMenuReady() {
    // A menu taken over is not waited for, and an empty list is ready.
    return std::ranges::all_of(m_MenuDataList, [](auto& entry) { return !entry.create || entry.menu->IsReady(); });
}

void MenuStackBase::StartMenu() {
    // By copy, as a menu may add or remove entries while it starts.
    for (auto& entry : std::vector(m_MenuDataList)) {
        if (entry.create)
            entry.menu->StartMenu();
        else
            entry.menu->RestartMenu();
    }
}

void MenuStackBase::SetActive(bool active) {
    for (auto& entry : std::vector(m_MenuDataList)) entry.menu->SetActive(active);
}

// A reply that is under way still reaches the player's data.
bool MenuStackBase::IsFinish() {
    // The calls of a shared menu do not hold up the end, but its IsFinish still counts.
    return IsCreate() && IsComReady() && std::ranges::all_of(m_MenuDataList, [](auto& entry) {
               return (entry.menu_type != MenuType::NONE || entry.menu->IsComReady()) && entry.menu->IsFinish();
           });
}

bool MenuStackBase::Stands() {
    return IsCreate() && std::ranges::all_of(m_MenuDataList, [](auto& entry) {
               return entry.menu_type != MenuType::NONE || entry.menu->Stands();
           });
}

bool MenuStackBase::MayLeave() {
    if (!IsCreate()) return false;
    bool may = true;  // each is asked, since some play their way out then
    for (auto& entry : std::vector(m_MenuDataList)) may &= entry.menu->MayLeave();
    return may;
}

void MenuStackBase::MenuStackDestroy() {
    for (auto& entry : std::vector(m_MenuDataList)) {
        if (entry.menu_type == MenuType::NONE) {
            entry.menu->MenuDestroy();
        } else {
            entry.menu->CleanupMenu();
            // Lowers the count without ending the menu, even at zero. Each call does so, hence a
            // stack must be destroyed just once.
            MenuMan::MenuCmnSubRef(entry.menu_type, entry.menu);
        }
    }
    UnitDestroy();
}
