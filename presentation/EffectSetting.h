#pragma once
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"

class AssetBundle;

// Templates of effects by name.
struct EffectSetting {
    struct EffectData {
        std::string effect_name;
        Ref<SceneObject> effect;
    };
    std::vector<EffectData> effect_data_list;
};

// Those that skeletal models use, and the frames of battle cards with their marks.
struct SpineEffectSetting : EffectSetting {
    struct FrameData {
        std::string frame_name;
        Ref<SceneObject> frame, at_eff, sl_eff, impossible_sl_eff;
        std::vector<TexturePtr> attribute_texture;  // by type
    };
    std::vector<FrameData> frame_data_list;
};

// The picture of a battle card, and the name of its frame.
struct BtlCardAsset {
    TexturePtr btl_card_tex;
    std::string frame_mdl, version;
};

// Assets that are bundles in the bundle (docs/effects.md): ".effects", ".prefab" (one object template) and ".card".
struct PresentationAssets {
    static void AddMakers();
    // "NAME.txt" of the parts as a template, with the parts' pictures; none when it is missing or wrong.
    static SceneObject* MakeTemplate(AssetBundle& parts, const std::string& name);
};
