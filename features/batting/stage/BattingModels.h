#pragma once
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"

// Plain shapes put together; their colours hold the light.
class SolidMesh {
public:
    void Box(Vec3 middle, Vec3 size, const Color& color);
    void Tube(Vec3 from, Vec3 to, float radius, float endRadius, const Color& color);
    void Ball(Vec3 middle, float radius, const Color& color);
    // Has no light: for skies and lamps.
    void Sheet(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Color& low, const Color& high);
    SceneObject* Make(const char* name, SceneObject* parent) const;

private:
    void Corner(Vec3 at, Vec3 normal, const Color& color);
    void Square(uint16_t a, uint16_t b, uint16_t c, uint16_t d);
    MeshPtr m_Mesh = std::make_shared<Mesh>();
};

// A picture of content/pictures, 1 x 1, which the batter can read; without a name a white one.
SceneObject* MakePicture(const std::string& name, SceneObject* parent);
void SetPicture(SceneObject& object, const std::string& name);

void BuildBattingScenery(SceneObject* parent);

class DiruzorOrizivEffectMgr {
public:
    ENUM(eEffect, Hit_Normal, Hit_Just, Panel_Hit, ChargeLost, ChargeBat);
    static SceneObject* CreateEffect(eEffect effect, Vec3 at, SceneObject* parent);
    static void CreateEffectOneShot(eEffect effect, Vec3 at, SceneObject* parent);  // goes by itself
    static void CloseEffectAndNull(Ref<SceneObject>& effect);                       // what lives plays out
};
