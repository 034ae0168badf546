#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Object.h"

// The menus of one kind that are there. Screens reach the newest one; with its end the one of the screen below is reached
// again.
template <class Menu>
class LivingMenus {
public:
    void Add(Menu* menu) { m_Menus.push_back(menu); }
    void Remove(Menu* menu) { std::erase(m_Menus, menu); }
    Menu* Newest() {
        std::erase_if(m_Menus, [](auto& one) { return !one; });
        return m_Menus.empty() ? nullptr : m_Menus.back().Get();
    }

private:
    std::vector<Ref<Menu>> m_Menus;
};
