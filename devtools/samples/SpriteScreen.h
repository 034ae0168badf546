#pragma once
#include "framework/gfx/PostRenderManager.h"

// Draws a scene's sprites over its ground, and ends with the scene.
class SpriteScreen {
public:
    SpriteScreen();
    ~SpriteScreen();
    SpriteScreen(const SpriteScreen&) = delete;
    void Add(IRenderElement* element) {  // for one drawing
        if (m_Renderer) m_Renderer->AddElement(element);
    }
    void NextFrame() {  // what an undrawn frame left
        if (m_Renderer) m_Renderer->ClearSpriteList();
    }

private:
    Ref<OnPostRenderer> m_Renderer;
};
