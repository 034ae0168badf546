/*
 * Runs calls, loads, jobs and buttons once a frame, then moves a waiting switch forward. A request
 * from MenuStackNext lies in m_MenuNext until the stacks report their end; MakeWay then destroys
 * them and fills m_NextSceneName, and once that scene is active the new stack is pushed. Menus of
 * a shared type live in a counted map apart from the stacks, so that one stack can hand them to
 * the next.
 */
#include "framework/screen/MenuMan.h"

#include <algorithm>

#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuButton.h"

namespace {
std::map<MenuManTypes::MenuType, MenuMan::MenuData>& Shared() {
    static auto* m_MenuCmn = new std::map<MenuManTypes::MenuType, MenuMan::MenuData>;
    return *m_MenuCmn;
}
MenuButtonMan& Buttons() {
    static auto* m_MenuButtonMan = new MenuButtonMan;
    return *m_MenuButtonMan;
}
}  // namespace

void MenuMan::OnDestroy() {
    m_MenuCurrent = m_MenuNext = nullptr;
    m_MenuStackTbl.clear();
    m_NextSceneName.clear();
    Shared().clear();
}

void MenuMan::Update() {
    ComMan::ExecCom();
    ResMan::ExecRes();
    JobMan::ExecJob();
    Buttons().ExecMenuButton();

    if (!m_MenuNext) return;
    std::string scene = GetCurrentSceneName();
    // An empty name means the old stacks still stand, so their end is awaited; once it is filled,
    // only the scene counts.
    if (m_NextSceneName.empty()) {
        if (!IsFinish()) return;
        MakeWay();
    }
    if (m_NextSceneName != scene) return;
    m_NextSceneName.clear();
    MenuStackPush(std::exchange(m_MenuNext, nullptr));
}

std::vector<Ptr<MenuStackBase>> MenuMan::AllStacks() {
    std::vector<Ptr<MenuStackBase>> stacks(m_MenuStackTbl.rbegin(), m_MenuStackTbl.rend());
    if (m_MenuCurrent) stacks.insert(stacks.begin(), m_MenuCurrent);
    return stacks;
}

bool MenuMan::IsFinish() {
    bool finished = true;
    // A stack that throws leaves the flag as it was, so it counts as finished and cannot block the
    // switch. With no stack the answer is true.
    for (auto& stack : AllStacks()) stack->Guard([&] { finished &= stack->IsFinish(); });
    return finished;
}

void MenuMan::MakeWay() {
    DestroyCurrentMenu();
    DestroyMenuStack();
    m_NextSceneName = m_MenuNextSceneName;
}

void MenuMan::LeaveScene() {
    if (m_MenuNext && m_NextSceneName.empty() && m_MenuNextSceneName != GetCurrentSceneName()) MakeWay();
}

void MenuMan::MenuStackPush(Ptr<MenuStackBase> stack) {
    if (m_MenuCurrent) {
        m_MenuCurrent->SetActive(false);
        m_MenuStackTbl.push_back(m_MenuCurrent);
        // Saving the ninth stack logs the warning, but the stack is kept.
        if (m_MenuStackTbl.size() > MENU_STACK_MAX) LogWarning("more screens lie on each other than are meant to");
    }
    m_MenuCurrent = stack;
    stack->SetStartWait(false);
}

void MenuMan::MenuStackPop() {
    DestroyCurrentMenu();
    if (m_MenuStackTbl.empty()) return;
    m_MenuCurrent = std::move(m_MenuStackTbl.back());
    m_MenuStackTbl.pop_back();
    m_MenuCurrent->SetActive(true);
}

void MenuMan::MenuStackPop(MenuStackBase* stack) {
    // The null test matters: a null stack would equal an empty m_MenuCurrent and bring a saved one
    // back.
    if (stack && stack == m_MenuCurrent) return MenuStackPop();
    auto found = std::ranges::find(m_MenuStackTbl, stack, [](auto& saved) { return saved.Get(); });
    if (found == m_MenuStackTbl.end()) return;
    // Holds the stack past the erase, which comes first so that it is out of the table while it
    // ends.
    Ptr<MenuStackBase> held = *found;
    m_MenuStackTbl.erase(found);
    held->MenuStackDestroy();
}

void MenuMan::MenuStackNext(Ptr<MenuStackBase> stack, const std::string& sceneName) {
    stack->SetStartWait(true);
    Ptr<MenuStackBase> replaced = std::exchange(m_MenuNext, stack);
    m_MenuNextSceneName = sceneName.empty() ? GetCurrentSceneName() : sceneName;
    // The old stacks are gone already, so the wait is just turned to the new scene.
    if (!m_NextSceneName.empty()) m_NextSceneName = m_MenuNextSceneName;
    if (replaced && replaced != stack) replaced->MenuStackDestroy();
}

void MenuMan::DestroyCurrentMenu() {
    if (auto current = std::exchange(m_MenuCurrent, nullptr)) current->MenuStackDestroy();
}

void MenuMan::DestroyMenuStack() {
    for (auto& saved : std::exchange(m_MenuStackTbl, {})) saved->MenuStackDestroy();
}

void MenuMan::MenuCmnInsert(MenuType type, Ptr<MenuBase> menu) {
    // The first stack sets the count to 1, and a second one that takes the menu over makes it 2.
    auto [entry, created] = Shared().try_emplace(type, MenuData{1, type, std::move(menu)});
    if (!created) ++entry->second.RefCount;
}

void MenuMan::MenuCmnRemove(MenuType type) {
    auto found = Shared().find(type);
    if (found == Shared().end() || --found->second.RefCount > 0) return;
    Ptr<MenuBase> menu = found->second.menu_base;
    Shared().erase(found);
    menu->MenuDestroy();
}

// Leaves an entry at zero in the map, where the next stack can still take it over; MenuCmnRefresh
// ends what nobody took.
void MenuMan::MenuCmnSubRef(MenuType type, MenuBase*) {
    auto found = Shared().find(type);
    if (found != Shared().end()) --found->second.RefCount;
}

void MenuMan::MenuCmnRefresh() {
    std::vector<Ptr<MenuBase>> unused;
    // MenuDestroy runs after the erase, since a menu that reached the map during it would disturb
    // the iteration.
    std::erase_if(Shared(), [&](auto& entry) {
        if (entry.second.RefCount > 0) return false;
        unused.push_back(entry.second.menu_base);
        return true;
    });
    for (auto& menu : unused) menu->MenuDestroy();
}

MenuBase* MenuMan::SharedMenu(MenuType type) {
    auto found = Shared().find(type);
    return found == Shared().end() ? nullptr : found->second.menu_base.Get();
}

bool MenuMan::IsToGo(const MenuBase* menu) {
    // Before the next stack has run MenuInsert its list is empty, so each menu counts as one to
    // go.
    return m_MenuNext &&
           std::ranges::none_of(m_MenuNext->m_MenuDataList, [&](auto& entry) { return entry.menu == menu; });
}
bool MenuMan::Stands() {
    return !m_MenuNext && std::ranges::all_of(AllStacks(), [](auto& stack) { return stack->Stands(); });
}
bool MenuMan::MayLeave() {
    bool may = true;
    for (auto& stack : AllStacks()) stack->Guard([&] { may &= stack->MayLeave(); });
    return may;
}

bool MenuMan::IsCurrentMenuReady() { return !m_MenuCurrent || m_MenuCurrent->IsCreate(); }

bool MenuMan::IsExistEnableMenu() {
    return m_MenuCurrent || !m_MenuStackTbl.empty() || (m_MenuNext && m_MenuNextSceneName == GetCurrentSceneName());
}

bool MenuMan::CanSleepTask() {
    // A next stack with the default IsFinish is not idle before MENU_EXEC, because that demands
    // IsCreate. Saved stacks are not asked.
    auto idle = [](MenuStackBase* stack) { return !stack || (stack->IsComReady() && stack->IsFinish()); };
    return idle(m_MenuCurrent) && idle(m_MenuNext);
}

Ptr<MenuButton> MenuMan::CreateMenuButton() { return Buttons().CreateMenuButton(); }
void MenuMan::DestroyMenuButton(MenuButton* registry) { Buttons().DestroyMenuButton(registry); }
bool MenuMan::IsAllInputEnable() { return Buttons().IsAllInputEnable(); }
void MenuMan::SetAllInputEnable(bool enable) { Buttons().SetAllInputEnable(enable); }
bool MenuMan::IsInputDisableWait() { return Buttons().IsInputDisableWait(); }
std::string MenuMan::GetCurrentSceneName() { return ScenePlayer::ActiveScene(); }
