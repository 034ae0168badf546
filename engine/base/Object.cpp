/*
 * Handles the end of counted objects and the links through which Refs look at them. A count that
 * falls to zero only queues the object; FreeReleased deletes it later if nobody has taken it up
 * again. All Refs to an object share one ObjectLink, so clearing its pointer empties them
 * together, and the link itself stays until its last user is gone.
 */
#include "engine/base/Object.h"

#include <cstring>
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
        // The first reference is the object's own and is given back in its destructor, so
        // departing Refs can't free a link that m_Link still names.
        object->m_Link = new ObjectLink{object->m_Destroyed ? nullptr : object, 1};
    }
    return object->m_Link;
}

void ObjectCount::Released(Object* object) {
    // A count can reach zero several times before the queue is emptied; a second entry would lead
    // to a second delete.
    if (object->m_Queued) return;
    object->m_Queued = true;
    ReleasedObjects().push_back(object);
}

void ObjectCount::FreeReleased() {
    // Destructors release more objects; these go in the same call.
    auto& released = ReleasedObjects();
    // Goes by index and reads the size anew, since a delete may append to the list and move its
    // storage.
    for (size_t i = 0; i < released.size(); ++i) {
        Object* object = released[i];
        object->m_Queued = false;
        if (object->m_Count == 0) delete object;
    }
    released.clear();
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

RefCopies::RefCopies() : m_Outer(s_Running) { s_Running = this; }
RefCopies::~RefCopies() { s_Running = m_Outer; }
void RefCopies::Insert(void* ref) { s_Running->m_Refs.insert(ref); }
void RefCopies::Erase(void* ref) { s_Running->m_Refs.erase(ref); }

void RefCopies::Lead(const std::unordered_map<const Object*, Object*>& copies) {
    struct Fields {
        char* object;
        ObjectLink* link;
    } fields;
    static_assert(sizeof(Fields) == sizeof(Ref<Object>));
    for (void* ref : m_Refs) {
        std::memcpy(&fields, ref, sizeof fields);
        if (!fields.link || !fields.link->object) continue;
        auto found = copies.find(fields.link->object);
        if (found == copies.end()) continue;
        // The copy is of the same class, so what the Ref names lies at the same distance from its start.
        fields.object += reinterpret_cast<char*>(found->second) - reinterpret_cast<char*>(fields.link->object);
        ObjectCount::DropLink(fields.link);
        fields.link = ObjectCount::Link(found->second);
        // Link doesn't count its caller, so the Ref's share is added here.
        ++fields.link->refs;
        std::memcpy(ref, &fields, sizeof fields);
    }
}

std::shared_ptr<char> Scope::Alive() { return std::make_shared<char>(); }
