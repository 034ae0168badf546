#pragma once
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

// A layer over the whole screen that changes its colours or shows it in coarse squares. Whoever makes it moves its
// values and ends it.
class AdvScreenColor : public Object {
public:
    static constexpr int32_t MODE_MOSAIC = 3;  // any other one changes colours
    static constexpr float m_Default_0R = 0.257f, m_Default_0G = 0.504f, m_Default_0B = 0.098f, m_Default_1R = 1,
                           m_Default_1G = 1, m_Default_1B = 1;

    AdvScreenColor(SceneObject* parent, bool disp, int32_t mode);
    void Destroy();

    // Of a layer that changes colours.
    void SetColor0(float r, float g, float b, float a) { Set("_Color0", {r, g, b, a}); }
    void SetColor1(float r, float g, float b, float a) { Set("_Color1", {r, g, b, a}); }
    void SetColor0Rate(float rate);
    void SetMode(int32_t mode);
    void ColReset();

    Ref<SceneObject> m_Screen;
    MaterialPtr m_MatColChange, m_MatMosaic;

private:
    void Set(const char* name, const Color& color);
    void Changed();
};
