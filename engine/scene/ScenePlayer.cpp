#include "engine/scene/ScenePlayer.h"

#include <algorithm>
#include <map>

#include "engine/render/PictureWorkers.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/TemplateStore.h"

namespace {
std::map<std::string, std::function<void()>>& Builders() {
    static std::map<std::string, std::function<void()>> builders;
    return builders;
}
struct Wish {
    std::string name;
    bool added;
};
std::vector<Wish> g_Wishes;

void Make(const std::string& name, bool added) {
    auto& world = SceneWorld::Get();
    if (!added) {
        for (size_t i = world.scenes.size(); i-- > 0;)
            while (!world.scenes[i]->roots.empty()) Ptr<SceneObject>(world.scenes[i]->roots.front())->Destroy();
        world.scenes.clear();
    }
    SceneRoots* scene = world.scenes.emplace_back(std::make_unique<SceneRoots>()).get();
    scene->name = name;
    if (!added) world.active = scene;
    world.making = scene;
    try {
        Builders()[name]();
    } catch (const std::exception& error) {
        LogError("scene \"" + name + "\" failed while it was made: " + error.what());
    }
    world.making = nullptr;
}
}  // namespace

void ScenePlayer::Register(const std::string& name, std::function<void()> build) {
    Builders()[name] = std::move(build);
}
bool ScenePlayer::IsRegistered(const std::string& name) { return Builders().contains(name); }

void ScenePlayer::Load(const std::string& name) {
    if (!IsRegistered(name)) return LogError("there is no scene \"" + name + "\"");
    g_Wishes.assign(1, {name, false});  // what was to come beside the old scene goes with it
}

void ScenePlayer::LoadAdded(const std::string& name) {
    if (!IsRegistered(name)) return LogError("there is no scene \"" + name + "\"");
    g_Wishes.push_back({name, true});
}

bool ScenePlayer::IsLoaded(const std::string& name) {
    for (auto& scene : SceneWorld::Get().scenes)
        if (scene->name == name) return true;
    return false;
}

void ScenePlayer::Unload(const std::string& name) {
    auto& world = SceneWorld::Get();
    for (size_t i = 0; i < world.scenes.size(); ++i) {
        SceneRoots* scene = world.scenes[i].get();
        if (scene->name != name || scene == world.active) continue;
        while (!scene->roots.empty()) Ptr<SceneObject>(scene->roots.front())->Destroy();
        std::erase_if(world.scenes, [&](auto& one) { return one.get() == scene; });
        return;
    }
    auto wish = std::ranges::find_if(g_Wishes, [&](auto& one) { return one.added && one.name == name; });
    if (wish != g_Wishes.end()) g_Wishes.erase(wish);
}

const std::string& ScenePlayer::ActiveScene() { return SceneWorld::Get().active->name; }

std::vector<SceneObject*> ScenePlayer::TopLevel() {
    std::vector<SceneObject*> all;
    auto& world = SceneWorld::Get();
    for (auto& scene : world.scenes) all.insert(all.end(), scene->roots.begin(), scene->roots.end());
    all.insert(all.end(), world.kept.roots.begin(), world.kept.roots.end());
    return all;
}

namespace {
SceneObject* FindActive(SceneObject& object, std::string_view path) {
    if (!object.ActiveInHierarchy()) return nullptr;
    if (object.Name() == path) return &object;
    size_t slash = path.find('/');
    if (slash != path.npos && object.Name() == path.substr(0, slash)) {
        SceneObject* found = object.FindChild(path.substr(slash + 1));
        if (found && found->ActiveInHierarchy()) return found;
    }
    for (auto& child : object.Children())
        if (SceneObject* found = FindActive(*child, path)) return found;
    return nullptr;
}
}  // namespace

SceneObject* ScenePlayer::Find(std::string_view nameOrPath) {
    if (nameOrPath.starts_with('/')) nameOrPath.remove_prefix(1);
    for (auto* object : TopLevel())
        if (SceneObject* found = FindActive(*object, nameOrPath)) return found;
    return nullptr;
}

namespace {
float g_FrameSeconds = 0;
}
float ScenePlayer::FrameSeconds() { return g_FrameSeconds; }

void ScenePlayer::Frame(float frameSeconds) {
    g_FrameSeconds = frameSeconds;
    auto wishes = std::move(g_Wishes);
    g_Wishes.clear();
    for (auto& wish : wishes) Make(wish.name, wish.added);
    SceneWorld::Get().RunSteps(frameSeconds);
}

void ScenePlayer::Pause(bool paused) {
    for (auto* component : FindAll<Component>())
        if (component->IsRunning()) SceneWorld::Guard(*component, "OnPause", [&] { component->OnPause(paused); });
}

bool ScenePlayer::AskQuit() {
    bool may = true;
    for (auto* component : FindAll<Component>())
        if (component->IsRunning()) SceneWorld::Guard(*component, "OnQuit", [&] { may &= component->OnQuit(); });
    return may;
}

void ScenePlayer::Shutdown() {
    auto& world = SceneWorld::Get();
    world.shutDown = true;
    g_Wishes.clear();
    world.Clear();
    TemplateStore::ForgetAll();
    FreeReleasedObjects();
    PictureWorkers::Wait();
}
bool ScenePlayer::IsShutDown() { return SceneWorld::Get().shutDown; }
void ScenePlayer::Reset() {
    Shutdown();
    SceneWorld::Get().shutDown = false;
}
