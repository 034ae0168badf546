#pragma once
#include "engine/base/Base.h"

// Plays cut-scenes by name.
class GameUiCutSceneMain : public Object {
public:
    static GameUiCutSceneMain* Create();
    static GameUiCutSceneMain* Instance() { return m_Instance; }
    void ContUpdate();  // once a frame

private:
    static inline Ptr<GameUiCutSceneMain> m_Instance;
};
