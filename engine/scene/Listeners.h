#pragma once
#include <algorithm>
#include <array>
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
        if (m_List.size() > FEW) return CallEach(std::vector(m_List), arguments...);
        std::array<std::shared_ptr<One>, FEW> few;  // the usual case, without allocating
        std::copy(m_List.begin(), m_List.end(), few.begin());
        CallEach(few, arguments...);
    }

private:
    struct One {
        int32_t id;
        bool lasting;
        Function function;
        bool gone = false;
    };
    template <class L>
    static void CallEach(const L& list, A... arguments) {
        for (auto& one : list)
            if (one && !one->gone) one->function(arguments...);
    }
    static constexpr size_t FEW = 4;
    std::vector<std::shared_ptr<One>> m_List;
    int32_t m_Last = 0;
};
