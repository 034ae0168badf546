#pragma once
#include "assets/SoundTypes.h"
#include "engine/scene/Component.h"

// Loads cue sheets and music and drives their playbacks.
class GameSoundMan : public Component, public GameSoundManTypes {
public:
    static GameSoundMan* Instance() { return m_Instance; }
    void Awake() override { m_Instance = this; }
    void UnloadBgmAll();

private:
    static inline Ref<GameSoundMan> m_Instance;
};
