/*
 * Ends forms together with their loaders, and keeps the list of registered forms that FormAdd
 * fills and FormRemove shortens.
 */
#include "framework/screen/FormBase.h"

#include <algorithm>

#include "framework/screen/MenuButton.h"

namespace {
std::vector<Ptr<FormBase>>& Forms() {
    static auto* m_FormList = new std::vector<Ptr<FormBase>>;
    return *m_FormList;
}
}  // namespace

void FormBase::Destroy() {
    // Walks a copy, because a loader that ends may take itself out of m_AsNeededList.
    for (auto& loader : std::vector(m_AsNeededList)) loader->AsNeededDestroy();
    JobDestroy();
    MarkDestroyed();  // what comes late must not look for layouts that are gone
}
void FormBase::SetMenuButton(Ptr<MenuButton> registry) { m_MenuButton = std::move(registry); }

void FormMan::FormAdd(Ptr<FormBase> form) { Forms().push_back(std::move(form)); }
void FormMan::FormRemove(Ptr<FormBase> form) {
    form->Destroy();
    std::erase(Forms(), form);
}
