// The effects of the setting tool's figure, and the marks on its bones and slots.
#include "devtools/authoring/SpineSettingControl.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/scene/ScenePlayer.h"
#include "presentation/SpineEffectEraser.h"

namespace {
// The file's columns: texts, and switches by the word that turns them on and the other one.
struct Column {
    // One of text and flag is set in each column and the other stays null; the loops that read and
    // write test text and otherwise use flag without a check.
    std::string SpineEffectData::*text = nullptr;
    bool SpineEffectData::*flag = nullptr;
    // Used by switches only. Reading compares with the on word alone, so a misspelt or empty field
    // counts as off.
    const char *on = "", *off = "";
};
using Data = SpineEffectData;
// The order here is the file format: InsertEffect and SaveEffects both pair fields with columns by
// position. A column put in the middle would shift the fields of files already written, while one
// added at the end leaves them readable.
constexpr Column COLUMNS[] = {{&Data::effect_name},
                              {&Data::node_name},
                              {&Data::situation},
                              {&Data::mot_name},
                              {nullptr, &Data::use_slot, "slot", "bone"},
                              {&Data::time},
                              {&Data::posx},
                              {&Data::posy},
                              {nullptr, &Data::loop, "loop", "oneshot"},
                              {&Data::scl},
                              {&Data::rot_z},
                              {nullptr, &Data::compliance, "compliance", "situ"},
                              {&Data::time_scl},
                              {&Data::rot_x},
                              {&Data::rot_y},
                              {nullptr, &Data::spine_rot, "spine_rot", "normal"},
                              {nullptr, &Data::spine_scl, "spine_scl", "normal"},
                              {&Data::sound},
                              {&Data::not_delete},
                              {&Data::not_create},
                              {&Data::loop_time},
                              {&Data::condition}};
}  // namespace

// A missing file counts as success with no lines, so a figure without one is no error. Fields are
// cut at each comma with no quoting, so a text cannot hold a comma.
bool SpineSettingControl::load_csv(const std::string& file_path, const CsvInsertLine& func) {
    if (!FileExists(file_path)) return true;
    const auto text = ReadTextFile(file_path);
    if (!text) return false;
    auto lines = Split(*text, '\n');
    if (!lines.empty() && lines.back().empty()) lines.pop_back();  // behind the last line's end
    for (auto& line : lines) {
        if (line.ends_with('\r')) line.pop_back();
        func(Split(line, ','));
    }
    return true;
}

// Short lines are allowed: with five fields, time stays "0" and scl stays "1". A field that is
// there but empty does replace the default, and fields beyond the last column are ignored.
void SpineSettingControl::InsertEffect(const std::vector<std::string>& fields) {
    SpineEffectData& data = effect_data_list.emplace_back();
    for (size_t i = 0; i < fields.size() && i < std::size(COLUMNS); ++i)
        if (COLUMNS[i].text)
            data.*COLUMNS[i].text = fields[i];
        else
            data.*COLUMNS[i].flag = fields[i] == COLUMNS[i].on;
}

bool SpineSettingControl::SaveEffects() {
    std::string text;
    for (auto& data : effect_data_list)
        for (auto& column : COLUMNS) {
            text += column.text ? data.*column.text : data.*column.flag ? column.on : column.off;
            // Comparing addresses finds the last column, which works only because column is a
            // reference into the table and not a copy.
            text += &column == std::end(COLUMNS) - 1 ? '\n' : ',';
        }
    return Write("_eff.csv", text);
}

// A marker without a template stays null, so later uses check for it. The condition "none"
// switches off the filter in UpdateEffects.
void SpineSettingControl::StartEffects() {
    const auto place = [&](Ref<SceneObject>& prefab) { return prefab ? prefab->Clone(Owner()) : nullptr; };
    m_BoneMarker = place(SpineNodeAxis);
    m_SlotMarker = place(SpineSlotAxis);
    m_NodeParent = SceneObject::Create("NodeParent", Owner());
    m_NodeParent->Add<CardSpineParent>();
    condition_type = "none";
}

void SpineSettingControl::SetupEffects(int32_t layer) {
    for (auto& object : {m_BoneMarker, m_SlotMarker, m_NodeParent})
        if (object) object->SetLayerBelow(layer);
    ClearEffect("");
}

void SpineSettingControl::ClearEffect(const std::string& next_motion) {
    if (!m_NodeParent) return;
    // Goes through a copy of the child list, so that destroying a node cannot upset the loop.
    std::vector<Ref<SceneObject>> nodes(m_NodeParent->Children().begin(), m_NodeParent->Children().end());
    for (auto& node : nodes) {
        auto* eraser = node->Get<SpineEffectEraser>();
        // A node without an eraser always goes; otherwise its eraser decides by the next motion.
        if (!eraser || eraser->IsDelete(next_motion)) node->Destroy();
    }
    // Entries whose node was kept are reset too and can start again; not_create can hold that
    // back. The broken mark stays.
    for (auto& data : effect_data_list) data.play = false;
}

SceneObject* SpineSettingControl::GetEffectPrefab(const std::string& effect_name) const {
    if (spine_effect_setting)
        for (auto& data : spine_effect_setting->effect_data_list)
            if (data.effect_name == effect_name) return data.effect;
    return nullptr;
}
// Names are separated by dots and must match whole: "idle.walk" blocks after "walk" but not after
// "wal". With no previous motion nothing is blocked.
bool SpineSettingControl::IsEnableCreate(const std::string& not_create, const std::string& prev_motion) {
    const auto names = Split(not_create, '.');
    return prev_motion.empty() || std::ranges::find(names, prev_motion) == names.end();
}

void SpineSettingControl::UpdateEffects() {
    if (anim_name != effect_anim_name) {
        // Going from "idle" to "run" leaves "idle" as previous and "run" as current. This must
        // come before the loop, which checks not_create against the previous motion.
        prev_effect_anim_name = std::exchange(effect_anim_name, anim_name);
        ClearEffect(anim_name);
    }
    const float now = GetSpineMotionPlayTime();
    for (auto& data : effect_data_list) {
        if (data.mot_name != anim_name || data.play || data.broken) continue;
        // An entry without a condition passes whatever the type. The type is searched as part of
        // the text, so "rain" also matches "rainy".
        if (condition_type != "none" && !data.condition.empty() &&
            data.condition.find(condition_type) == std::string::npos)
            continue;
        SceneObject* prefab = GetEffectPrefab(data.effect_name);
        // A time that is no number counts as 0 here, so the entry gets to CreateEffect, which
        // reports it and marks it broken. A missing prefab leaves play unset, and the entry is
        // looked at again next time.
        if (!prefab || ParseFloat(data.time).value_or(0) > now) continue;
        // Set even if not_create then holds the effect back, so that it is decided once per start
        // of the motion.
        data.play = true;
        if (IsEnableCreate(data.not_create, prev_effect_anim_name)) CreateEffect(data, prefab);
    }
}

// All values but loop_time are checked before anything is created, so a bad entry leaves no
// half-built node. Marking it broken keeps UpdateEffects from trying it, and warning, again.
void SpineSettingControl::CreateEffect(SpineEffectData& data, SceneObject* prefab) {
    float values[7];
    const std::string* texts[] = {&data.time, &data.posx, &data.posy, &data.rot_x, &data.rot_y, &data.rot_z, &data.scl};
    const auto speed = ParseFloat(data.time_scl);
    for (size_t i = 0; i < std::size(texts); ++i) {
        const auto value = ParseFloat(*texts[i]);
        if (!value || !speed) {
            data.broken = true;
            errorText = "the effect " + data.effect_name + " of " + data.mot_name + " has a value that is no number";
            return LogWarning(errorText);
        }
        values[i] = *value;
    }
    // The names must follow the order of texts above. The time is parsed only to check it, since
    // UpdateEffects has already waited for it.
    const auto [time, x, y, turnX, turnY, turnZ, scale] = values;
    (void)time;
    const int32_t layer = Situation().draw_layer;
    auto* node = SceneObject::Create(data.use_slot ? "Spine Node" : "Spine Mesh", m_NodeParent);
    node->SetLayer(layer);
    if (data.use_slot)
        node->Add<SpineNodeMesh>([&](SpineNodeMesh& follower) {
            // For a slot, bone_name takes the slot's name. The spine_rot and spine_scl switches
            // are used only in the bone case below.
            follower.bone_name = data.node_name;
            follower.compliance = data.compliance;
        });
    else
        node->Add<CardSpineNode>([&](CardSpineNode& follower) {
            follower.bone_name = data.node_name;
            follower.compliance = data.compliance;
            follower.enable_spine_rotate = data.spine_rot, follower.enable_spine_scale = data.spine_scl;
        });
    // The entry's own shift and turn sit on a child, relative to the followed node. Its scale is
    // handed to the eraser instead.
    auto* offset = SceneObject::Create("Spine Offset", node);
    offset->SetLocalPosition({x, y, 0});
    offset->SetLocalRotation(Quat::Euler({turnX, turnY, turnZ}));
    offset->SetLayer(layer);
    // The eraser has to sit on the node itself, since ClearEffect looks for it on the direct
    // children of m_NodeParent. An unreadable loop_time falls back to 0 and does not mark the
    // entry broken.
    node->Add<SpineEffectEraser>()->SetParam(node, offset, prefab, layer, data.loop, scale, *speed,
                                             ParseFloat(data.loop_time).value_or(0), data.sound, data.not_delete);
}

// An empty name hides its marker, so DispBone or DispSlot with "" switches it off.
void SpineSettingControl::UpdateMarkers() {
    if (m_BoneMarker) {
        m_BoneMarker->SetActive(!disp_bone_name.empty());
        if (auto* node = m_BoneMarker->GetBelow<CardSpineNode>(eSearch::ALL)) node->bone_name = disp_bone_name;
    }
    if (m_SlotMarker) {
        m_SlotMarker->SetActive(!disp_slot_name.empty());
        if (auto* node = m_SlotMarker->GetBelow<SpineNodeMesh>(eSearch::ALL)) node->bone_name = disp_slot_name;
    }
}

// --- CardSpineParent

SpineSettingControl* CardSpineParent::Tool() {
    auto* object = ScenePlayer::Find(SpineSettingControl::NAME);
    return object ? object->Get<SpineSettingControl>() : nullptr;
}
void CardSpineParent::Update() {
    auto* tool = Tool();
    auto* figure = tool ? tool->GetSpineObject() : nullptr;
    if (!figure) return;
    // Local values are copied, which puts both in the same place only under parents that stand
    // alike. Without a figure the last placement stays.
    Owner()->SetLocalPosition(figure->LocalPosition());
    Owner()->SetLocalRotation(figure->LocalRotation());
    Owner()->SetLocalScale(figure->LocalScale());
}
SkelBone* CardSpineParent::GetNode(const std::string& node_name) const {
    return Tool() ? Tool()->GetSpineBone(node_name) : nullptr;
}
SkelSlot* CardSpineParent::GetSlot(const std::string& slot_name) const {
    return Tool() ? Tool()->GetSpineSlot(slot_name) : nullptr;
}
