#include "engine/render/ObjectFile.h"

#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/render/BoxCollider.h"
#include "engine/render/SolidMesh.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/TemplateStore.h"

namespace {
using MakeExtra = std::function<void(SceneObject&, const std::string&)>;

void MakeTrail(SceneObject& object, const std::string& value) {
    const auto words = Split(value, ' ');
    if (words.size() != 3) throw FormatError("a trail is SECONDS WIDTH #colour: " + value);
    object.Add<TrailRenderer>([&](TrailRenderer& trail) {
        trail.m_Time = ParseFloat(words[0], 0), trail.m_WidthStart = ParseFloat(words[1], 0);
        trail.m_ColorStart = ReadHexColor(words[2]).WithAlpha(0.8f);
        trail.m_ColorEnd = trail.m_ColorStart.WithAlpha(0);
        trail.m_SharedMaterials = {std::make_shared<Material>("PlainAdd")};
    });
}
// Over all of what it lies in, and so much further on each side.
void MakeArea(SceneObject& object, const std::string& margin) {
    const float more = 2 * ParseFloat(margin, 0);
    object.GetOrAdd<CanvasRect>()->Fill();
    object.GetRect()->SetSizeDelta({more, more});
}

std::map<std::string, MakeExtra>& Extras() {
    static std::map<std::string, MakeExtra> extras{
        {"solid",
         [](SceneObject& object, const std::string& shapes) {
             SolidMesh solid;
             solid.Read(shapes);
             solid.AddTo(object);
         }},
        {"box", [](SceneObject& object, const std::string&) { object.Add<BoxCollider>(); }},
        {"trail", &MakeTrail},
        {"area", &MakeArea},
        {"touch", [](SceneObject& object, const std::string& margin) {
             MakeArea(object, margin);
             object.Add<HitArea>();
         }}};
    return extras;
}

void SetLook(Renderer& renderer, const ObjectPart::Look& look, const ObjectFile::FindTexture& find) {
    auto material = std::make_shared<Material>(look.shader);
    if (!look.texture.empty()) {
        TexturePtr texture = find(look.texture);
        material->SetMainTexture(texture ? texture : Texture::Error());
    }
    material->SetColor({look.r, look.g, look.b, look.a});
    renderer.m_SharedMaterials = {material};
    renderer.m_SortingOrder = look.order;
}
}  // namespace

ObjectPart ObjectFile::Read(std::string_view json, std::string_view file) {
    ObjectPart part;
    ReadJson(json, part, file);
    return part;
}

void ObjectFile::AddExtra(const std::string& type, MakeExtra make) { Extras()[type] = std::move(make); }

void ObjectFile::Build(const ObjectPart& part, SceneObject& object, const FindTexture& find) {
    if (!part.name.empty()) object.SetName(part.name);
    object.SetLocalPosition({part.x, part.y, part.z});
    object.SetLocalEuler({0, part.yaw, part.turn});
    object.SetLocalScale(part.scale);
    object.SetLayer(part.layer);
    object.SetActive(part.active);
    if (part.picture)
        object.Add<MeshRenderer>([&](MeshRenderer& renderer) {
            renderer.m_Mesh = std::make_shared<Mesh>();
            float width = part.picture->width, height = part.picture->height;
            renderer.m_Mesh->AddQuad({-width / 2, -height / 2, width, height});
            SetLook(renderer, *part.picture, find);
        });
    if (part.particles)
        object.Add<ParticleSystem>([&](ParticleSystem& particles) {
            particles.m_Data = std::make_shared<ParticleData>(part.particles->system);
            SetLook(particles, *part.particles, find);
        });
    for (auto& extra : part.extras) {
        auto known = Extras().find(extra.type);
        if (known == Extras().end()) throw FormatError("there is no part of the kind " + extra.type);
        known->second(object, extra.value);
    }
    for (auto& child : part.children) Build(child, *SceneObject::Create(child.name, &object), find);
    if (part.animator)
        object.Add<Animator>([&](Animator& one) { one.m_Data = std::make_shared<AnimatorData>(*part.animator); });
}

void ObjectFile::ReadShippedTemplates() {
    TemplateStore::AddSource([](const std::string& path, SceneObject& root) {
        auto file = SafePath(JoinPath(Folders().shipped, "resources"), path);
        if (!file || !FileExists(*file + ".object")) return false;
        auto json = ReadTextFile(*file + ".object");
        if (!json) throw FormatError(json.Error());
        Build(Read(*json, path + ".object"), root, [](const std::string& name) {
            Asset asset = ResourceStore::Load(name);
            return asset.As<Texture>();
        });
        return true;
    });
}
