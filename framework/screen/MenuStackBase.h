#pragma once
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuManTypes.h"

// A whole screen: one or more menus. It prepares itself from its making on and starts once it may.
class MenuStackBase : public UnitBase {
public:
    ENUM(BASEMODE, NONE, INIT, COM_INIT, COM_WAIT, RES_INIT, RES_WAIT, MENU_INIT, MENU_WAIT, START_WAIT, MENU_START,
         MENU_EXEC);
    using MenuType = MenuManTypes::MenuType;
    struct MenuData {
        MenuType menu_type;
        Ptr<MenuBase> menu;
        bool create;  // made here, not taken over from another stack
    };

    MenuStackBase();

    virtual void MenuInsert() {}
    virtual void MenuStackInit() {}
    virtual void SetActive(bool active);
    virtual bool IsFinish();
    bool Stands();
    bool MayLeave();

    // Called from MenuInsert. A menu of a shared type is taken over when one is alive.
    template <class T>
    Ptr<T> MenuCreate(MenuType type = MenuType::NONE) {
        Ptr<T> menu = As<T>(SharedMenu(type));
        bool create = !menu;
        if (create) menu = New<T>();
        MenuAdd(type, menu, create);
        ShareMenu(type, menu);
        return menu;
    }
    void MenuAdd(MenuType type, Ptr<MenuBase> menu, bool create);
    void MenuRemove(Ptr<MenuBase> menu);
    template <class T>
    Ptr<T> MenuFind() {
        for (auto& entry : m_MenuDataList)
            if (T* menu = As<T>(entry.menu)) return menu;
        return nullptr;
    }

    bool IsMenuReady();
    void StartMenu();
    bool IsCreate() const { return m_BaseMode == BASEMODE::MENU_EXEC; }
    void SetStartWait(bool wait) { m_StartWait = wait; }
    void MenuStackDestroy();

    std::vector<MenuData> m_MenuDataList;
    bool m_StartWait = true;
    BASEMODE m_BaseMode = BASEMODE::INIT;

private:
    void BaseJob();
    static MenuBase* SharedMenu(MenuType type);
    static void ShareMenu(MenuType type, Ptr<MenuBase> menu);
};
