#include "engine/skeleton/SkelData.h"

#include <simdjson.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>

#include "engine/base/Error.h"
#include "engine/base/Log.h"

namespace {
int64_t Place(int32_t slot, int32_t key) { return int64_t(slot) << 32 | uint32_t(key); }

template <class T>
int32_t IndexOf(const std::vector<T>& list, std::string_view name) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name) return int32_t(i);
    return -1;
}

// A value where it was parsed: a model has some 25,000, and to copy them took ten times as long as to read them.
class Value {
public:
    Value() = default;
    Value(simdjson::dom::element there) : m_There(there) {}
    explicit operator bool() const { return m_There.has_value(); }
    bool IsList() const { return m_There && m_There->is_array(); }
    bool IsNumber() const { return m_There && m_There->is_number(); }
    double AsReal() const { return As<double>(); }
    int64_t AsLong() const { return As<int64_t>(); }
    bool AsBool() const { return As<bool>(); }
    std::string AsText() const { return std::string(As<std::string_view>()); }
    simdjson::dom::array Items() const { return As<simdjson::dom::array>(); }  // of a list only
    size_t Count() const { return IsList() ? Items().size() : 0; }
    Value operator[](size_t index) const { return IsList() ? Found(Items().at(index)) : Value(); }
    Value operator[](std::string_view key) const { return m_There ? Found(m_There->at_key(key)) : Value(); }
    void ForMembers(const std::function<void(const std::string& name, Value value)>& call) const {
        simdjson::dom::object members;
        if (m_There && !m_There->get(members))
            for (auto [name, value] : members) call(std::string(name), Value(value));
    }

private:
    template <class T>
    T As() const {
        T value{};
        return m_There && !m_There->get(value) ? value : T{};
    }
    static Value Found(simdjson::simdjson_result<simdjson::dom::element> result) {
        return result.error() ? Value() : Value(result.value_unsafe());
    }
    std::optional<simdjson::dom::element> m_There;
};

class Reader {
public:
    Reader(SkelData& out, std::string file) : m_Out(out), m_File(std::move(file)) {}

    void Read(Value root) {
        const Value size = root["size"];
        m_Out.m_Width = Number(size[0], "size");
        m_Out.m_Height = Number(size[1], "size");
        for (const Value bone : Rows(root["bones"], "bones")) {
            BoneDef def{Name(bone, "bone"),       -1,
                        NumberOr(bone["x"], 0),   NumberOr(bone["y"], 0),
                        NumberOr(bone["rot"], 0), NumberOr(bone["sx"], 1),
                        NumberOr(bone["sy"], 1)};
            if (bone["parent"]) def.parent = Find(m_Out.m_Bones, bone["parent"].AsText(), "parent of " + def.name);
            m_Out.m_Bones.push_back(std::move(def));
        }
        if (m_Out.m_Bones.empty()) Fail("no bones");
        for (const Value slot : Rows(root["slots"], "slots")) {
            SlotDef def{Name(slot, "slot"), Find(m_Out.m_Bones, slot["bone"].AsText(), "bone of a slot"),
                        ReadColor(slot["color"]), slot["key"] ? Key(slot["key"].AsText()) : -1};
            m_Out.m_Slots.push_back(std::move(def));
        }
        ReadSkins(root["skins"], root["regions"]);
        root["clips"].ForMembers([this](const std::string& name, Value clip) { ReadClip(name, clip); });
    }

private:
    [[noreturn]] void Fail(const std::string& what) const { throw FormatError(m_File + ": " + what); }
    float Number(Value value, const char* what, const std::string& where = {}) const {
        if (!value.IsNumber()) Fail(what + where + " is no number");
        float number = float(value.AsReal());
        if (!std::isfinite(number)) Fail(what + where + " is too large");
        return number;
    }
    float NumberOr(Value value, float other) const { return value ? Number(value, "a value") : other; }
    simdjson::dom::array Rows(Value list, const char* what) const {
        if (!list.IsList()) Fail(std::string(what) + " is no list");
        if (list.Count() > 4096) Fail(std::string(what) + " is too long");
        return list.Items();
    }
    std::string Name(Value row, const char* what) const {
        std::string name = row["name"].AsText();
        if (name.empty()) Fail(std::string(what).append(" without a name"));
        return name;
    }
    template <class T>
    int32_t Find(const std::vector<T>& list, const std::string& name, const std::string& what) const {
        int32_t index = IndexOf(list, name);
        if (index < 0) Fail(what + " is unknown: " + name);
        return index;
    }
    int32_t Key(const std::string& name) { return m_Keys.emplace(name, int32_t(m_Keys.size())).first->second; }
    Color ReadColor(Value list) const {
        if (!list) return {};
        if (list.Count() != 4) Fail("a colour needs four numbers");
        return {Number(list[0], "colour"), Number(list[1], "colour"), Number(list[2], "colour"),
                Number(list[3], "colour")};
    }

    void ReadSkins(Value skins, Value regions) {
        skins.ForMembers([&](const std::string& name, Value slots) {
            SkinDef skin{name, {}};
            slots.ForMembers([&](const std::string& slotName, Value images) {
                const int32_t slot = Find(m_Out.m_Slots, slotName, "slot of skin " + name);
                images.ForMembers([&](const std::string& key, Value image) {
                    skin.images.push_back({Place(slot, Key(key)), int32_t(m_Out.m_Images.size())});
                    m_Out.m_Images.push_back(ReadImage(image, regions, m_Out.m_Slots[slot].bone));
                });
            });
            std::sort(skin.images.begin(), skin.images.end());
            m_Out.m_Skins.push_back(std::move(skin));
        });
    }

    // A region is [x, y, width, height] in pixels from the picture's upper left corner.
    SkelImage ReadImage(Value row, Value regions, int32_t bone) const {
        const Value region = regions[row["image"].AsText()];
        if (region.Count() != 4) Fail("no picture named " + row["image"].AsText());
        Vec2 size = m_Out.m_Texture ? m_Out.m_Texture->Size() : Vec2{1, 1};
        float x = Number(region[0], "region"), y = Number(region[1], "region");
        float width = Number(region[2], "region"), height = Number(region[3], "region");
        auto uv = [&](float u, float v) { return Vec2{(x + u * width) / size.x, 1 - (y + v * height) / size.y}; };

        SkelImage image;
        image.color = ReadColor(row["color"]);
        auto add = [&](Vec2 place, Vec2 at) {
            image.vertices.push_back({int32_t(image.influences.size()), 1, at});
            image.influences.push_back({bone, place.x, place.y, 1});
        };
        const Value mesh = row["mesh"];
        if (!mesh) {
            float w = NumberOr(row["width"], width) / 2, h = NumberOr(row["height"], height) / 2;
            float turn = NumberOr(row["rot"], 0) * DEGREES_TO_RADIANS, c = std::cos(turn), s = std::sin(turn);
            Vec2 middle{NumberOr(row["x"], 0), NumberOr(row["y"], 0)};
            for (Vec2 corner : {Vec2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}) {
                Vec2 p = corner * Vec2{w, h};
                add(middle + Vec2{p.x * c - p.y * s, p.x * s + p.y * c}, uv((corner.x + 1) / 2, (1 - corner.y) / 2));
            }
            image.triangles = {0, 1, 2, 0, 2, 3};
            return image;
        }
        image.isMesh = true;
        // Each vertex: [u, v, x, y] on the slot's bone, or [u, v, bone, x, y, weight, bone, x, y, weight ...].
        for (const Value vertex : Rows(mesh["vertices"], "vertices")) {
            Vec2 at = uv(Number(vertex[0], "vertex"), Number(vertex[1], "vertex"));
            if (vertex.Count() == 4) {
                add({Number(vertex[2], "vertex"), Number(vertex[3], "vertex")}, at);
                continue;
            }
            if (vertex.Count() < 6 || vertex.Count() % 4 != 2) Fail("a vertex of the wrong length");
            image.vertices.push_back({int32_t(image.influences.size()), int32_t(vertex.Count() / 4), at});
            for (size_t i = 2; i < vertex.Count(); i += 4)
                image.influences.push_back({Find(m_Out.m_Bones, vertex[i].AsText(), "bone of a vertex"),
                                            Number(vertex[i + 1], "vertex"), Number(vertex[i + 2], "vertex"),
                                            Number(vertex[i + 3], "vertex")});
        }
        for (const Value index : Rows(mesh["triangles"], "triangles")) {
            if (index.AsLong() < 0 || index.AsLong() >= int64_t(image.vertices.size()))
                Fail("a triangle without vertex");
            image.triangles.push_back(uint16_t(index.AsLong()));
        }
        if (image.triangles.size() % 3) Fail("half a triangle");
        return image;
    }

    // "bones": {name: {"rotate": [[time, degrees], ...], "move": [[time, x, y], ...], "scale": ...}}
    // "slots": {name: {"color": [[time, r, g, b, a], ...], "image": [[time, "key"], ...]}}; a last true = stepped.
    void ReadClip(const std::string& name, Value row) {
        Clip clip{name, Number(row["length"], "length of ", name), {}};
        if (clip.length < 0) Fail("length of " + name);
        for (auto [group, kinds] :
             {std::pair{"bones",
                        std::vector<std::pair<const char*, Clip::Kind>>{
                            {"rotate", Clip::ROTATE}, {"move", Clip::MOVE}, {"scale", Clip::SCALE}}},
              {"slots", {{"color", Clip::COLOR}, {"image", Clip::IMAGE}}}}) {
            const bool isBone = group[0] == 'b';
            row[group].ForMembers([&](const std::string& targetName, Value tracks) {
                int32_t target = isBone ? Find(m_Out.m_Bones, targetName, "bone in " + name)
                                        : Find(m_Out.m_Slots, targetName, "slot in " + name);
                for (auto [key, kind] : kinds)
                    if (const Value keys = tracks[key]) clip.tracks.push_back(ReadTrack(kind, target, keys, name));
            });
        }
        m_Out.m_Clips.push_back(std::move(clip));
    }

    Clip::Track ReadTrack(Clip::Kind kind, int32_t target, Value keys, const std::string& clip) {
        static constexpr size_t COUNT[] = {1, 2, 2, 4, 1};
        Clip::Track track{kind, target, {}};
        for (const Value row : Rows(keys, "keys")) {
            SkelKey key;
            key.time = Number(row[0], "time in ", clip);
            if (row.Count() <= COUNT[kind]) Fail("a key that is too short in " + clip);
            if (!track.keys.empty() && key.time < track.keys.back().time) Fail("keys out of order in " + clip);
            for (size_t i = 0; i < COUNT[kind]; ++i)
                key.value[i] = kind == Clip::IMAGE ? (row[1].AsText().empty() ? -1 : float(Key(row[1].AsText())))
                                                   : Number(row[i + 1], "key in ", clip);
            key.stepped = kind == Clip::IMAGE || row[COUNT[kind] + 1].AsBool();
            track.keys.push_back(key);
        }
        if (track.keys.empty()) Fail("no keys in " + clip);
        return track;
    }

    SkelData& m_Out;
    std::string m_File;
    std::map<std::string, int32_t> m_Keys;
};
}  // namespace

int32_t SkinDef::Find(int32_t slot, int32_t key) const {
    auto at = std::lower_bound(images.begin(), images.end(), std::pair{Place(slot, key), INT32_MIN});
    return at != images.end() && at->first == Place(slot, key) ? at->second : -1;
}

const Clip* SkelData::FindClip(std::string_view name) const {
    int32_t index = IndexOf(m_Clips, name);
    return index < 0 ? nullptr : &m_Clips[index];
}
int32_t SkelData::FindSkin(std::string_view name) const { return IndexOf(m_Skins, name); }
int32_t SkelData::FindBone(std::string_view name) const { return IndexOf(m_Bones, name); }
int32_t SkelData::FindSlot(std::string_view name) const { return IndexOf(m_Slots, name); }

SkelDataPtr SkelData::Read(std::string_view json, TexturePtr texture, const std::string& name) {
    auto data = std::make_shared<SkelData>();
    data->m_Name = name;
    data->m_Texture = std::move(texture);
    // Its buffers are kept: they take ten times the text's memory.
    thread_local simdjson::dom::parser parser;
    try {
        simdjson::dom::element root;
        if (auto error = parser.parse(json.data(), json.size()).get(root))
            throw FormatError(name + ": " + simdjson::error_message(error));
        Reader(*data, name).Read(root);
    } catch (const FormatError& e) {
        LogError(e.what());
        return nullptr;
    }
    return data;
}
