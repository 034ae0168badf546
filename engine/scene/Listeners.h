#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/TemplateStore.h"

// An event that others listen to. Listeners may be added and removed while it is called; new ones hear the next call.
// A copied component takes over only the listeners that its template was made with.
template <class... A>
class Listeners {
public:
    using Function = std::function<void(A...)>;
    Listeners() = default;
    Listeners(const Listeners& other) {
        for (auto& one : other.m_List)
            if (one->lasting && one->function) m_List.push_back(std::make_shared<One>(*one));
    }
    Listeners& operator=(Listeners other) {
        m_List.swap(other.m_List);
        return *this;
    }

    int32_t Add(Function function) {
        m_List.push_back(std::make_shared<One>(One{++m_Last, TemplateStore::IsBuilding(), std::move(function)}));
        return m_Last;
    }
    void Remove(int32_t id) {
        std::erase_if(m_List, [&](auto& one) { return one->id == id && (one->gone = true); });
    }
    void Clear() {
        for (auto& one : m_List) one->gone = true;
        m_List.clear();
    }
    bool IsEmpty() const { return m_List.empty(); }
    void Call(A... arguments) const {
        if (m_List.empty()) return;
        auto list = m_List;
        for (auto& one : list)
            if (!one->gone) one->function(arguments...);
    }

private:
    struct One {
        int32_t id;
        bool lasting;
        Function function;
        bool gone = false;
    };
    std::vector<std::shared_ptr<One>> m_List;
    int32_t m_Last = 0;
};
