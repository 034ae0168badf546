#pragma once
#include <new>
#include <type_traits>
#include <typeinfo>
#include <utility>

// What a screen hands to the cells of its lists: a number, a pointer, a Ptr, a shared_ptr or a small record, held by
// value. Making and copying one allocates nothing; the cell reads it with value.Get<T>(), none when it is another type.
class ScrollValue {
public:
    static constexpr size_t ROOM = 48;

    ScrollValue() = default;
    template <class T>
    requires(!std::is_same_v<std::remove_cvref_t<T>, ScrollValue>) ScrollValue(T&& value) {
        using V = std::decay_t<T>;
        static_assert(sizeof(V) <= ROOM && alignof(V) <= alignof(std::max_align_t), "hand over a pointer to it");
        new (m_Room) V(std::forward<T>(value));
        m_Type = &TYPE<V>;
    }
    ScrollValue(const ScrollValue& other) : m_Type(other.m_Type) {
        if (m_Type) m_Type->copy(m_Room, other.m_Room);
    }
    ScrollValue& operator=(const ScrollValue& other) {
        if (this == &other) return *this;
        Reset();
        if (other.m_Type) other.m_Type->copy(m_Room, other.m_Room);
        m_Type = other.m_Type;
        return *this;
    }
    ~ScrollValue() { Reset(); }

    template <class T>
    const T* Get() const {
        return m_Type && *m_Type->type == typeid(T) ? std::launder(reinterpret_cast<const T*>(m_Room)) : nullptr;
    }

private:
    struct Type {
        const std::type_info* type;
        void (*copy)(void* to, const void* from);
        void (*end)(void* value);
    };
    template <class V>
    static inline const Type TYPE{&typeid(V),
                                  [](void* to, const void* from) { new (to) V(*static_cast<const V*>(from)); },
                                  [](void* value) { static_cast<V*>(value)->~V(); }};
    void Reset() {
        if (m_Type) m_Type->end(m_Room);
        m_Type = nullptr;
    }
    alignas(std::max_align_t) unsigned char m_Room[ROOM];
    const Type* m_Type = nullptr;
};
