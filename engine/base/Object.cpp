#include "engine/base/Object.h"

#include <vector>

namespace {
std::vector<Object*>& ReleasedObjects() {
    static auto* list = new std::vector<Object*>;  // outlives every static holder
    return *list;
}
int32_t g_Live = 0;
}  // namespace

ObjectLink* ObjectCount::Link(Object* object) {
    if (!object->m_Link) {
        object->m_Link = new ObjectLink{object->m_Destroyed ? nullptr : object, 1};
    }
    return object->m_Link;
}

void ObjectCount::Released(Object* object) {
    if (object->m_Queued) return;
    object->m_Queued = true;
    ReleasedObjects().push_back(object);
}

void ObjectCount::FreeReleased() {
    // Destructors release more objects; these go in the same call.
    auto& released = ReleasedObjects();
    while (!released.empty()) {
        std::vector<Object*> now;
        now.swap(released);
        for (Object* object : now) {
            object->m_Queued = false;
            if (object->m_Count == 0) delete object;
        }
    }
}

int32_t LiveObjects() { return g_Live; }

Object::Object() { ++g_Live; }

void Object::MarkDestroyed() {
    m_Destroyed = true;
    if (m_Link) m_Link->object = nullptr;
}

Object::~Object() {
    if (m_Link) {
        m_Link->object = nullptr;
        ObjectCount::DropLink(m_Link);
    }
    --g_Live;
}
