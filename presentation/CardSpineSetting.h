/*
 * Holds the description of a large card's moving look as plain data: two materials, optional
 * glitter, a spine figure, and the skeleton points that moves and masks follow. Each struct offers
 * its fields to a visitor through each, which passes one string of names and then the fields
 * themselves, so nested structs can be walked in the same way. Nothing is checked here; a field
 * that is not filled keeps the default written beside it.
 */
#pragma once
#include <optional>

#include "engine/render/Material.h"

// What an asset says about a material: its shader and values. Textures are assets of the same bundle.
struct CardMaterial {
    struct Value {
        std::string name;
        float x = 0, y = 0, z = 0, w = 0;
        // Names and fields are matched by position, so a new field must be added at the same place
        // in both lists.
        void each(auto&& f) { f("name, x, y, z, w", name, x, y, z, w); }
    };
    struct Picture {
        std::string name, texture;
        void each(auto&& f) { f("name, texture", name, texture); }
    };
    using FindTexture = std::function<TexturePtr(const std::string& name)>;
    std::string shader;
    std::vector<Value> values;
    std::vector<Picture> textures;
    void each(auto&& f) { f("shader, values, textures", shader, values, textures); }
    MaterialPtr Make(const FindTexture& find) const;
};

// How a large card glitters.
struct CardKiraParam {
    struct Four {
        float x = 1, y = 1, z = 1, w = 1;
        void each(auto&& f) { f("x, y, z, w", x, y, z, w); }
        operator Vec4() const { return {x, y, z, w}; }
    };
    Four TableOffsetRatio, PhaseU{1, 0, 1, 0}, PhaseV{1, 0, 1, 0};
    std::string KiraTex;
    // As PCTaperTime divides, an asset must not set it to zero.
    float TimeLoop = 2, PCTimeLoop = 10, PCTaperTime = 1;  // seconds, seconds, a divisor
    void each(auto&& f) {
        f("TableOffsetRatio, PhaseU, PhaseV", TableOffsetRatio, PhaseU, PhaseV);
        f("KiraTex, TimeLoop, PCTimeLoop, PCTaperTime", KiraTex, TimeLoop, PCTimeLoop, PCTaperTime);
    }
};

// The moving look of one large card: an asset "<name>.cardlook", which is JSON.
struct CardSpineSetting {
    ENUM(MAT_TYPE, BG, CARD);
    ENUM(MASK_TYPE, NONE, DISTORTION, BLEND0, BLEND1);
    // The first four values agree with MASK_TYPE; CARD comes on top as 4.
    ENUM(FORM_TYPE, NONE, DISTORTION, BLEND0, BLEND1, CARD);
    // After NONE come five targets with three kinds of motion each, in a fixed order. BLEND10_ROT
    // is 8: (8 - 1) / 3 = 2 is the third target and (8 - 1) % 3 = 1 is ROT. The settings keep such
    // values as bare numbers, so a new one in the middle would change the meaning of those already
    // stored.
    ENUM(MOVE_TYPE, NONE, DISTORTION_TRANS, DISTORTION_ROT, DISTORTION_POLAR, BLEND0_TRANS, BLEND0_ROT, BLEND0_POLAR,
         BLEND10_TRANS, BLEND10_ROT, BLEND10_POLAR, BLEND11_TRANS, BLEND11_ROT, BLEND11_POLAR, TEXTURE_TRANS,
         TEXTURE_ROT, TEXTURE_POLAR);
    ENUM(CARD_MASK_TYPE, NONE, TRANS_ROTATE);
    ENUM(CARD_EFFECT_TYPE, NONE, TRANS, ROTATE, POLAR);
    ENUM(CARD_BLEND_MODE, ALPHA, MUL, ADD, SUB);
    ENUM(CARD_TIME_TYPE, TIME, TIME_SIN, MOTION_TIME, NOISE, TIME_NOISE, RARE, ONE_SHOT);
    ENUM(CARD_COL_TIME_TYPE, TIME_SIN, MOTION_TIME_SIN, NOISE, RARE, ONE_SHOT);

    // A point of the card's skeleton: an offset from a bone, or from the middle of what a slot shows.
    struct Point {
        float x = 0, y = 0;
        void each(auto&& f) { f("x, y", x, y); }
    };
    // node_name is the name of a slot if use_slot is set and of a bone otherwise.
    struct SpineNode {
        std::string node_name;
        Point node_pos;
        bool use_slot = false;
        void each(auto&& f) { f("node_name, node_pos, use_slot", node_name, node_pos, use_slot); }
    };
    struct SpineNodeUV {
        std::string node_name;
        Point node_pos, mask_uv;  // the second: in the mask's picture
        void each(auto&& f) { f("node_name, node_pos, mask_uv", node_name, node_pos, mask_uv); }
    };
    struct SpineMoveSetting {
        int32_t mat_type = MAT_TYPE::BG, move_type = MOVE_TYPE::NONE;
        SpineNode pos;
        void each(auto&& f) { f("mat_type, move_type, pos", mat_type, move_type, pos); }
    };
    // Three pairs of a skeleton point and a picture point are enough to fix the place, size, turn
    // and slant of a mask. The three must not lie on one line, or they span no area.
    struct SpineMaskSetting {
        int32_t form_type = FORM_TYPE::NONE;
        SpineNodeUV center, pos0, pos1;
        void each(auto&& f) { f("form_type, center, pos0, pos1", form_type, center, pos0, pos1); }
    };

    CardMaterial material_bg, material_card;
    // Left empty, it tells a card without glitter from one that glitters with the default values.
    std::optional<CardKiraParam> card_kira_param;
    std::string spine_path, spine_skin, spine_anim, version = "0";
    std::vector<SpineMoveSetting> move_setting;
    std::vector<SpineMaskSetting> mask_setting;
    void each(auto&& f) {
        f("material_bg, material_card, card_kira_param", material_bg, material_card, card_kira_param);
        f("spine_path, spine_skin, spine_anim, version", spine_path, spine_skin, spine_anim, version);
        f("move_setting, mask_setting", move_setting, mask_setting);
    }
};
