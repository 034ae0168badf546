#include "presentation/EffectSetting.h"

#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/ObjectFile.h"
#include "engine/render/Shader.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/TemplateStore.h"

namespace {
std::string TextOf(AssetBundle& parts, const std::string& file) {
    auto bytes = parts.Load(file).As<Bytes>();
    return bytes ? std::string(ByteView(*bytes).Text()) : std::string();
}
TexturePtr PictureOf(AssetBundle& parts, const std::string& name) { return parts.Load(name + ".png").As<Texture>(); }

void ReadFrames(AssetBundle& parts, SpineEffectSetting& setting) {
    auto find = [&](const std::string& name) -> SceneObject* {
        for (auto& [known, effect] : setting.effect_data_list)
            if (known == name) return effect;
        LogWarning("a battle card's frame names " + name + ", which is not there");
        return nullptr;
    };
    const std::string text = TextOf(parts, "frames.csv");
    for (auto line : Lines(text)) {
        auto cells = Split(Trim(line), ',');
        if (cells.size() < 5) continue;
        auto& frame = setting.frame_data_list.emplace_back(SpineEffectSetting::FrameData{
            cells[0], find(cells[1]), find(cells[2]), find(cells[3]), find(cells[4]), {}});
        for (size_t i = 5; i < cells.size(); ++i) frame.attribute_texture.push_back(PictureOf(parts, cells[i]));
    }
}

Asset MakeEffects(const std::string& name, ByteView bytes) {
    auto parts = AssetBundle::Over(bytes, name);
    if (!parts) return nullptr;
    auto setting = std::make_shared<SpineEffectSetting>();
    for (auto& part : parts->Names())
        if (auto* effect = parts->Load(part + ".txt") ? PresentationAssets::MakeTemplate(*parts, part) : nullptr)
            setting->effect_data_list.push_back({part, effect});
    ReadFrames(*parts, *setting);
    if (setting->frame_data_list.empty()) return std::make_shared<EffectSetting>(*setting);
    return setting;
}

Asset MakePrefab(const std::string& name, ByteView bytes) {
    auto parts = AssetBundle::Over(bytes, name);
    return parts ? Asset(PresentationAssets::MakeTemplate(*parts, "object")) : nullptr;
}

Asset MakeCard(const std::string& name, ByteView bytes) {
    auto parts = AssetBundle::Over(bytes, name);
    auto picture = parts ? PictureOf(*parts, "card") : nullptr;
    if (!picture) return nullptr;
    return std::make_shared<BtlCardAsset>(BtlCardAsset{picture, Trim(TextOf(*parts, "frame.txt")), {}});
}
}  // namespace

void PresentationAssets::AddMakers() {
    static bool added = false;
    if (std::exchange(added, true)) return;
    Shader card;
    card.m_Name = "Card";
    card.m_Fragment = "uniform vec4 _ColorMask;\nvec4 Shade() { return Picture() * color * _ColorMask; }";
    if (!Shader::Find(card.m_Name)) Shader::Add(card);
    ResourceStore::AddMaker(".effects", &MakeEffects);
    ResourceStore::AddMaker(".prefab", &MakePrefab);
    ResourceStore::AddMaker(".card", &MakeCard);
}

SceneObject* PresentationAssets::MakeTemplate(AssetBundle& parts, const std::string& name) {
    const std::string json = TextOf(parts, name + ".txt");
    if (json.empty()) return nullptr;
    return TemplateStore::Make(name, [&](SceneObject& root) {
        ObjectFile::Build(ObjectFile::Read(json, name), root,
                          [&](const std::string& picture) { return PictureOf(parts, picture); });
    });
}
