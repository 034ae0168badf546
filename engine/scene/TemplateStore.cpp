#include "engine/scene/TemplateStore.h"

#include <map>

#include "engine/scene/SceneWorld.h"

namespace {
using Source = std::function<bool(const std::string&, SceneObject&)>;
struct Store {
    std::map<std::string, TemplateStore::Build> builds;
    std::vector<Source> sources;
    std::map<std::string, Ref<SceneObject>> trees;
    int building = 0;
};
Store& Templates() {
    static auto* store = new Store;
    return *store;
}
std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }
}  // namespace

void TemplateStore::Register(const std::string& path, Build build) {
    Forget(path);
    Templates().builds[path] = std::move(build);
}
void TemplateStore::AddSource(Source source) { Templates().sources.push_back(std::move(source)); }

SceneObject* TemplateStore::Make(const std::string& name, const Build& build) {
    auto& world = SceneWorld::Get();
    SceneRoots* outer = std::exchange(world.making, &world.templates);
    ++Templates().building;
    Ref<SceneObject> root = SceneObject::Create(name);
    try {
        build(*root);
    } catch (const std::exception& error) {
        LogError("template \"" + name + "\" failed while it was made: " + error.what());
        if (root) root->Destroy();
    }
    --Templates().building;
    world.making = outer;
    return root;
}
bool TemplateStore::IsBuilding() { return Templates().building > 0; }

namespace {
// Makes the tree on first use; none when there is no such template.
SceneObject* Look(const std::string& path) {
    auto& store = Templates();
    if (auto found = store.trees.find(path); found != store.trees.end() && found->second) return found->second;
    SceneObject* tree = nullptr;
    if (auto found = store.builds.find(path); found != store.builds.end()) {
        tree = TemplateStore::Make(LastPart(path), found->second);
    } else {
        bool made = false;
        tree = store.sources.empty() ? nullptr : TemplateStore::Make(LastPart(path), [&](SceneObject& root) {
            for (size_t i = 0; i < store.sources.size() && !made; ++i) made = store.sources[i](path, root);
        });
        if (tree && !made) {
            tree->Destroy();
            tree = nullptr;
        }
    }
    if (tree) store.trees[path] = tree;
    return tree;
}
}  // namespace

SceneObject* TemplateStore::Find(const std::string& path) {
    auto* tree = Look(path);
    if (!tree) LogWarning("there is no template \"" + path + "\"");
    return tree;
}

bool TemplateStore::Exists(const std::string& path) {
    auto& store = Templates();
    if (store.builds.contains(path)) return true;
    if (auto found = store.trees.find(path); found != store.trees.end() && found->second) return true;
    return !store.sources.empty() && Look(path);
}

SceneObject* TemplateStore::Create(const std::string& path, SceneObject* parent,
                                   const std::function<void(SceneObject&)>& before) {
    SceneObject* tree = Find(path);
    return tree ? tree->Clone(parent, before) : nullptr;
}

void TemplateStore::Forget(const std::string& path) {
    auto found = Templates().trees.find(path);
    if (found == Templates().trees.end()) return;
    if (found->second) found->second->Destroy();
    Templates().trees.erase(found);
}
void TemplateStore::ForgetAll() {
    while (!Templates().trees.empty()) Forget(std::string(Templates().trees.begin()->first));
}
