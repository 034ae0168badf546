#pragma once
#include "framework/screen/AsNeededBase.h"

class MenuButton;

// Owns the layouts and buttons of a part of a screen.
class FormBase : public JobBase {
public:
    virtual void Destroy();  // may run twice
    // Told when its menu becomes active or inactive.
    virtual void SetActive(bool /*active*/) {}
    virtual bool Stands() { return true; }  // all that it shows first is there

    template <class T>
    Ptr<T> AsNeededCreate() {
        Ptr<T> loader = New<T>();
        AsNeededAdd(loader);
        return loader;
    }
    void AsNeededAdd(Ptr<AsNeededBase> loader) { m_AsNeededList.push_back(std::move(loader)); }
    void AsNeededRemove(Ptr<AsNeededBase> loader) { std::erase(m_AsNeededList, loader); }
    void SetMenuButton(Ptr<MenuButton> registry);

    std::vector<Ptr<AsNeededBase>> m_AsNeededList;
    Ptr<MenuButton> m_MenuButton;  // the menu's
};

class FormMan {
public:
    static FormMan Create() { return {}; }
    static void FormAdd(Ptr<FormBase> form);
    static void FormRemove(Ptr<FormBase> form);
};
