#pragma once
#include "engine/scene/Component.h"

// Loads a scene and ends with the one that it replaces.
class SceneAsyncLoader : public Component {
public:
    static SceneAsyncLoader* Create(const std::string& sceneName);
    bool isLoaded() const { return m_isLoaded; }
    void Start() override;
    std::string sceneName;

private:
    Task Load();
    bool m_isLoaded = false;
};
