#pragma once
#include <memory>
#include <typeinfo>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"
#include "engine/scene/SceneObject.h"

// Anything that is loaded by its name: Bytes (texts too), a Texture, a Material, a record, or an object template.
class Asset {
public:
    Asset() = default;
    Asset(std::nullptr_t) {}
    template <class T>
    Asset(const std::shared_ptr<T>& held)
        : m_Held(std::const_pointer_cast<std::remove_const_t<T>>(held)),
          m_Type(held ? &typeid(std::remove_const_t<T>) : nullptr) {}
    Asset(SceneObject* objectTemplate) : m_Template(objectTemplate) {}

    explicit operator bool() const { return m_Held || m_Template; }
    // None when it is of another kind.
    template <class T>
    std::shared_ptr<T> As() const {
        return m_Type && *m_Type == typeid(std::remove_const_t<T>) ? std::static_pointer_cast<T>(m_Held) : nullptr;
    }
    SceneObject* Template() const { return m_Template; }

private:
    std::shared_ptr<void> m_Held;
    const std::type_info* m_Type = nullptr;
    Ref<SceneObject> m_Template;
};
