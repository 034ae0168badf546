/*
 * Makes an engine object from a template, hidden until SetActive turns it on, and skips the object
 * calls when none was made.
 */
#include "framework/layout/ViewGameObject.h"

#include "engine/scene/TemplateStore.h"

void ViewGameObject::Start(const std::string& path) {
    m_Object = TemplateStore::Create(path);
    if (m_Object) m_Object->SetActive(false);
}

void ViewGameObject::Remove() {
    if (m_Object) m_Object->Destroy();
}

void ViewGameObject::SetActive(bool flag) {
    m_Active = flag;
    if (m_Object) m_Object->SetActive(flag);
}
