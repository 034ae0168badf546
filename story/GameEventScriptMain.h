#pragma once
#include "engine/base/Base.h"

// Plays story scenes.
class GameEventScriptMain : public Object {
public:
    static GameEventScriptMain* Create();
    static GameEventScriptMain* Instance() { return m_Instance; }
    void InitAll();
    void ContUpdate();  // once a frame
    void ForceStop();

private:
    static inline Ptr<GameEventScriptMain> m_Instance;
};
