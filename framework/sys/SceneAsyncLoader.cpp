/*
 * Loads a scene from a component: Create stores the name, and Start launches a task that waits a
 * frame, asks ScenePlayer for the scene and sets m_isLoaded once it is active.
 */
#include "framework/sys/SceneAsyncLoader.h"

#include "engine/scene/ScenePlayer.h"

SceneAsyncLoader* SceneAsyncLoader::Create(const std::string& sceneName) {
    return SceneObject::Create("SceneAsyncLoader")->Add<SceneAsyncLoader>([&](auto& loader) {
        loader.sceneName = sceneName;
    });
}

void SceneAsyncLoader::Start() { StartTask(Load()); }

Task SceneAsyncLoader::Load() {
    co_await NextFrame();
    ScenePlayer::Load(sceneName);
    co_await Until([this] { return ScenePlayer::ActiveScene() == sceneName; });
    m_isLoaded = true;
}
