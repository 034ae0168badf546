#pragma once
#include "engine/scene/Component.h"
#include "framework/screen/ComBase.h"
#include "framework/screen/MenuManTypes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/ResBase.h"

class MenuButton;

// Drives every screen once a frame, and keeps the current stack, the ones saved under it and the switch to the next
// one.
class MenuMan : public Component, public MenuManTypes {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::MENU;
    static constexpr int32_t MENU_STACK_MAX = 8;
    struct MenuData {
        int32_t RefCount;
        MenuType menu_type;
        Ptr<MenuBase> menu_base;
    };

    void Update() override;
    void OnDestroy() override;  // lets go of all screens

    // The saved stack keeps running its jobs.
    static void MenuStackPush(Ptr<MenuStackBase> stack);
    static void MenuStackPop();
    static void MenuStackPop(MenuStackBase* stack);
    // Replaces all stacks once the current one has finished and the scene is active (no name: the scene active now).
    static void MenuStackNext(Ptr<MenuStackBase> stack, const std::string& sceneName = {});
    // The scene ends now; what waits for the next one does not wait any longer for this one's menus to finish.
    static void LeaveScene();
    static void DestroyCurrentMenu();
    static void DestroyMenuStack();

    static void MenuCmnInsert(MenuType type, Ptr<MenuBase> menu);
    static void MenuCmnRemove(MenuType type);
    static void MenuCmnSubRef(MenuType type, MenuBase* menu);
    static void MenuCmnRefresh();
    template <class T>
    static Ptr<T> MenuCmnGet(MenuType type) {
        return As<T>(SharedMenu(type));
    }

    template <class T>
    static Ptr<T> FindStackType() {
        if (T* current = As<T>(m_MenuCurrent)) return current;
        for (auto saved = m_MenuStackTbl.rbegin(); saved != m_MenuStackTbl.rend(); ++saved)
            if (T* found = As<T>(*saved)) return found;
        return nullptr;
    }
    template <class T>
    static bool IsCurrentMenuType() {
        return As<T>(m_MenuCurrent);
    }
    // This menu's screen is to go: another one waits for its end.
    static bool IsToGo(const MenuBase* menu);
    static bool Stands();    // so do all that lie on each other, and no other screen follows
    static bool MayLeave();  // the player may go elsewhere
    static bool IsCurrentMenuReady();
    static bool IsExistEnableMenu();
    static bool CanSleepTask();
    static std::string GetCurrentSceneName();
    // Set while the next stack waits for its scene.
    static const std::string& GetNextSceneName() { return m_NextSceneName; }

    static Ptr<MenuButton> CreateMenuButton();
    static void DestroyMenuButton(MenuButton* registry);
    static bool IsAllInputEnable();
    static void SetAllInputEnable(bool enable);
    static bool IsInputDisableWait();

    static inline Ptr<MenuStackBase> m_MenuCurrent;
    static inline std::vector<Ptr<MenuStackBase>> m_MenuStackTbl;  // the saved ones, oldest first
    static inline Ptr<MenuStackBase> m_MenuNext;
    static inline std::string m_MenuNextSceneName;
    static inline std::string m_NextSceneName;

private:
    static std::vector<Ptr<MenuStackBase>> AllStacks();  // the current one first
    static bool IsFinish();
    static MenuBase* SharedMenu(MenuType type);
    static void MakeWay();
};
