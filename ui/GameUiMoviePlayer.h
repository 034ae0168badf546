#pragma once
#include "engine/scene/Component.h"

// The one movie player of the screens.
class GameUiMoviePlayer : public Object {
public:
    static GameUiMoviePlayer* Create(SceneObject* movieLayer);
    static GameUiMoviePlayer* Instance() { return m_Instance; }
    void SetMoviePlayerUpdate();  // once a frame

private:
    static inline Ptr<GameUiMoviePlayer> m_Instance;
};
