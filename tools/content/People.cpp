#include "tools/content/People.h"

#include <algorithm>

#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/scene/AssetBundle.h"
#include "tools/content/Content.h"

namespace {
constexpr char USUAL[] = "k";  // the key of a slot's only picture
constexpr char CLOSED_EYES[] = "00_clo";
constexpr float UNIT = 0.01f, LINE_WIDTH = 2.6f;

Json Numbers(std::initializer_list<double> values) {
    Json list = Json::MakeArray();
    for (double value : values) list.Add(std::round(value * 10000) / 10000);
    return list;
}
Vec2 PointOf(const std::string& word) {
    auto parts = Split(word, ',');
    return {ParseFloat(parts[0], 0.0f), parts.size() > 1 ? ParseFloat(parts[1], 0.0f) : 0.0f};
}
std::string RegionName(const std::string& slot, const std::string& key) { return slot + "/" + key; }

// A point, "x,y!" for a corner, "x,y~" without an outline up to the next, or an ellipse "o:x,y,rx,ry".
void AddPoints(std::vector<Drawing::Point>& points, const std::string& word) {
    if (!word.starts_with("o:")) {
        Vec2 p = PointOf(word.substr(0, word.find_first_of("!~")));
        points.push_back({p.x, p.y, Contains(word, "!"), Contains(word, "~")});
        return;
    }
    auto parts = Split(word.substr(2), ',');
    parts.resize(4, parts.back());
    float v[4];
    for (int i = 0; i < 4; ++i) v[i] = ParseFloat(parts[i], 0.0f);
    for (int i = 0; i < 12; ++i)
        points.push_back({v[0] + v[2] * std::cos(0.523599f * float(i)), v[1] + v[3] * std::sin(0.523599f * float(i))});
}

// Shadows are not black but cooler, light is warmer.
Color Shaded(Color c, float steps) {
    const Color shadow{0.42f, 0.30f, 0.52f, 1}, light{1, 0.98f, 0.92f, 1};
    Color to = steps < 0 ? c * shadow : light;
    return Lerp(c, to, std::min(std::abs(steps) * 0.2f, 1.0f)).WithAlpha(c.a);
}
}  // namespace

void People::Fail(const std::string& why) const { throw FormatError(m_Place + ": " + why); }

People::People(const std::string& folder) {
    for (auto& file : ListFiles(folder)) Read(file);
    if (m_People.empty() || m_Bones.empty()) throw FormatError(folder + ": nobody is described there");
    for (auto& [number, person] : m_People)
        for (auto& name : person.parts) {
            auto part = m_Parts.find(name);
            if (part == m_Parts.end()) throw FormatError(folder + ": there is no part " + name);
            for (auto& line : part->second) {
                m_Place = line.place;
                if (line.words[0] == "pose") {
                    if (line.words.size() != 3) Fail("a pose has a bone and degrees");
                    person.turns[line.words[1]] += ParseFloat(line.words[2], 0.0f);
                    continue;
                }
                Add(person.drawings[{line.slot, line.key}], line, person);
            }
        }
}

void People::Read(const std::string& file) {
    const std::string text = ReadSource(file);
    std::string part, slot, key;
    int32_t number = 0;
    for (auto source : Lines(text)) {
        m_Place = file + ":" + ToText(++number);
        auto words = Split(Trim(source), ' ');
        std::erase(words, "");
        if (words.empty() || words[0] == "#") continue;
        const std::string kind = words[0];
        auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
        if (kind == "bone") {
            m_Bones.push_back({word(1), words.size() > 3 ? word(2) : "", PointOf(words.back())});
        } else if (kind == "slot") {
            m_Slots.push_back({word(1), word(2), word(3) == "mirrors" ? word(4) : "", word(3) == "hidden"});
        } else if (kind == "face") {
            Face face{word(1), {}};
            for (size_t i = 2; i + 1 < words.size(); i += 2) face.keys[words[i]] = words[i + 1];
            m_Faces.push_back(face);
        } else if (kind == "clip") {
            m_Clips.push_back({{words.begin() + 2, words.end()}, ParseFloat(word(1), 0.0f), {}});
        } else if (kind == "turn" || kind == "move" || kind == "scale") {
            ReadClip(words);
        } else if (kind == "part") {
            m_Parts[part = word(1)];
        } else if (kind == "on") {
            slot = word(1), key = words.size() > 2 ? word(2) : USUAL;
        } else if (kind == "usual") {
            for (size_t i = 1; i + 1 < words.size(); i += 2) m_Usual[words[i]] = ColorOf(words[i + 1], {});
        } else if (kind == "person") {
            // person NUMBER skin COLOUR hair COLOUR ... : PARTS
            auto& person = m_People[ParseInt(word(1), 0)];
            person.colors = m_Usual;
            size_t i = 2;
            for (; i + 1 < words.size() && words[i] != ":"; i += 2)
                person.colors[words[i]] = ColorOf(words[i + 1], person);
            person.colors.try_emplace("c1", Color{});
            if (person.colors.contains("hair")) person.colors.try_emplace("brow", Shaded(person.colors["hair"], -2.5f));
            person.parts.assign(words.begin() + ptrdiff_t(std::min(i + 1, words.size())), words.end());
        } else if (part.empty() || (slot.empty() && kind != "pose")) {
            Fail("\"" + kind + "\" means nothing here");
        } else {
            m_Parts[part].push_back({slot, key, m_Place, words});
        }
    }
}

// turn BONE TIME:VALUE ...; what lies between two keys eases in and out.
void People::ReadClip(std::vector<std::string> words) {
    if (m_Clips.empty() || words.size() < 3) Fail("a movement without a clip");
    Track track{words[1], words[0] == "turn" ? "rotate" : words[0], {}};
    for (size_t i = 2; i < words.size(); ++i) {
        auto parts = Split(words[i], ':');
        if (parts.size() != 2) Fail("\"" + words[i] + "\" is no key");
        Vec2 value = PointOf(parts[1]);
        std::array<float, 3> next{ParseFloat(parts[0], 0.0f), value.x, value.y};
        if (!track.keys.empty()) {
            const auto last = track.keys.back();
            for (float t : {0.2f, 0.4f, 0.6f, 0.8f}) {
                float eased = t * t * (3 - 2 * t);
                track.keys.push_back(
                    {Lerp(last[0], next[0], t), Lerp(last[1], next[1], eased), Lerp(last[2], next[2], eased)});
            }
        }
        track.keys.push_back(next);
    }
    m_Clips.back().tracks.push_back(track);
}

const People::Person& People::Find(int32_t number) const {
    auto found = m_People.find(number);
    return found != m_People.end() ? found->second : m_People.rbegin()->second;
}
const People::Bone& People::BoneOf(const std::string& name) const {
    auto found = std::ranges::find(m_Bones, name, &Bone::name);
    if (found == m_Bones.end()) throw FormatError("a slot hangs on the unknown bone " + name);
    return *found;
}

// "#rrggbb" or a colour of the person, with steps of light or shadow and a part in hundredths: "c1-2@50".
Color People::ColorOf(const std::string& word, const Person& person) const {
    std::string name = word.substr(0, word.find('@'));
    const float alpha = word.size() > name.size() ? ParseFloat(word.substr(name.size() + 1), 100.0f) / 100 : 1;
    if (name.starts_with("#")) {
        auto value = name.size() == 7 ? ParseHex(std::string_view(name).substr(1)) : std::nullopt;
        if (!value) Fail("\"" + word + "\" is no colour");
        return Color(Color32(uint8_t(*value >> 16), uint8_t(*value >> 8), uint8_t(*value))).WithAlpha(alpha);
    }
    const size_t sign = name.find_first_of("+-");
    auto found = person.colors.find(name.substr(0, sign));
    if (found == person.colors.end()) Fail("there is no colour " + word);
    float steps = sign == name.npos ? 0 : ParseFloat(name.substr(name[sign] == '+' ? sign + 1 : sign), 0.0f);
    return Shaded(found->second, steps).WithAlpha(alpha);
}

// [both] fill|flat|shade|line|pen COLOUR [COLOUR] [WIDTH] [soft N] : POINTS
void People::Add(Drawing& drawing, const Line& line, const Person& person) const {
    using Mark = Drawing::Mark;
    size_t at = 0;
    auto& words = line.words;
    auto next = [&]() -> const std::string& {
        if (at >= words.size()) Fail("something is missing at the end");
        return words[at++];
    };
    const bool both = words[0] == "both";
    if (both) ++at;
    const std::string kind = next();
    static const std::map<std::string, Mark::Kind> KINDS = {
        {"fill", Mark::FILL}, {"flat", Mark::FLAT}, {"shade", Mark::SHADE}, {"line", Mark::LINE}, {"pen", Mark::PEN}};
    if (!KINDS.contains(kind)) Fail("there is no mark \"" + kind + "\"");
    Mark mark;
    mark.kind = KINDS.at(kind);
    const std::string first = next();
    mark.top = mark.bottom = ColorOf(first, person);
    mark.width = mark.kind == Mark::FILL ? LINE_WIDTH : 3;
    mark.outline = Lerp(Shaded(mark.top, -5), Color{0.15f, 0.09f, 0.16f, 1}, 0.5f);
    bool graded = mark.kind != Mark::FILL;
    for (std::string word = next(); word != ":"; word = next()) {
        if (auto width = ParseFloat(word))
            mark.width = *width;
        else if (word == "soft")
            mark.soft = ParseFloat(next(), 0.0f);
        else
            mark.bottom = ColorOf(word, person), graded = true;
    }
    if (!graded) mark.top = Shaded(mark.top, 0.3f), mark.bottom = Shaded(mark.bottom, -0.9f);
    while (at < words.size()) AddPoints(mark.points, words[at++]);
    if (mark.points.size() < 2) Fail("too few points");
    drawing.marks.push_back(mark);
    if (!both) return;
    for (auto& point : mark.points) point.x = -point.x;
    mark.more = true;
    drawing.marks.push_back(mark);
}

void People::ForSeen(int32_t number, const std::function<void(const Drawing&, bool)>& act) const {
    const auto& drawings = Find(number).drawings;
    for (auto& slot : m_Slots) {
        if (slot.hidden || slot.name == CLOSED_EYES) continue;
        const std::string& shown = slot.mirrors.empty() ? slot.name : slot.mirrors;
        auto usual = m_Faces.front().keys.find(shown);
        auto found = drawings.find({shown, usual != m_Faces.front().keys.end() ? usual->second : USUAL});
        if (found != drawings.end()) act(found->second, !slot.mirrors.empty());
    }
}

ImageData People::Still(int32_t number, const Rect& part, float pixels) const {
    ImageData image{ToInt(part.width * pixels), ToInt(part.height * pixels), {}};
    image.pixels.assign(size_t(image.width) * image.height, Color32(0, 0, 0, 0));
    ForSeen(number, [&](const Drawing& drawing, bool mirrored) {
        auto [picture, corner] = drawing.Draw(pixels);
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                float place = float(x) + corner.x * pixels + 0.5f;
                int toX = int(std::floor((mirrored ? -place : place) - part.x * pixels)),
                    toY = int(std::floor(float(y) + 0.5f + (corner.y - part.y) * pixels));
                if (toX < 0 || toY < 0 || toX >= image.width || toY >= image.height) continue;
                const Color over = picture.pixels[size_t(y) * picture.width + x];
                Color32& pixel = image.pixels[size_t(toY) * image.width + toX];
                const Color below = pixel;
                const float sum = over.a + below.a * (1 - over.a);
                if (sum > 0) pixel = Lerp(below, over, over.a / sum).WithAlpha(sum);
            }
    });
    return image;
}

std::string People::Shapes(int32_t number, Vec2 feet, float scale, float lowest) const {
    constexpr float PIECE = 3.5f;  // units, so that a curve still looks like one
    const auto hex = [](Color color) {
        const Color32 c = color;
        char text[10];
        std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", c.r, c.g, c.b, c.a);
        return std::string(text);
    };
    const auto number1 = [](float value) { return ToText(std::round(value * 10) / 10); };
    std::string shapes;
    ForSeen(number, [&](const Drawing& drawing, bool mirrored) {
        for (auto& mark : drawing.marks) {
            if (mark.kind == Drawing::Mark::SHADE) continue;
            std::string line = "  poly";
            float top = lowest;
            for (Vec2 p : Drawing::Edge(mark, PIECE / scale)) {
                const float y = std::min(feet.y - p.y * scale, lowest);
                top = std::min(top, y);
                line += " " + number1(feet.x + (mirrored ? -p.x : p.x) * scale) + "," + number1(y);
            }
            if (top >= lowest) continue;
            line += " fill " + hex(mark.top) + " " + hex(mark.bottom);
            if (mark.kind == Drawing::Mark::FILL && mark.width > 0)
                line += " stroke " + ToText(2 * mark.width * scale) + " " + hex(mark.outline);
            shapes += line + (mark.soft > 0 ? " blur " + ToText(mark.soft * scale / 2) : "") + "\n";
        }
    });
    return shapes;
}

std::string People::Drawn(const std::string& pictures, const std::string& file) const {
    std::string drawn;
    for (auto line : Lines(pictures)) {
        auto words = Split(Trim(line), ' ');
        if (words[0] != "person") {
            drawn += std::string(line) + "\n";
            continue;
        }
        const auto number = words.size() > 3 ? ParseInt(words[1]) : std::nullopt;
        const float scale = number ? ParseFloat(words[3], 0.0f) : 0;
        if (scale <= 0) throw FormatError(file + ": \"" + std::string(line) + "\" places nobody");
        drawn += Shapes(*number, PointOf(words[2]), scale, words.size() > 4 ? ParseFloat(words[4], 0.0f) : 1e6f);
    }
    return drawn;
}

ImageData People::Portrait(int32_t number, int32_t size) const {
    return Still(number, {-200, 522, 400, 400}, float(size) / 400);
}

ImageData People::Card(int32_t number, int32_t width) const {
    ImageData image = Still(number, {-210, 350, 420, 600}, static_cast<float>(width) / 420);
    const Color ground = Find(number).colors.at("c1");
    const Color top = Shaded(ground, 3), bottom = Shaded(ground, -2.5f);
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            Color32& pixel = image.pixels[size_t(y) * image.width + x];
            const Color over = pixel;
            const float round = float(width) * 0.07f, w = float(image.width) / 2, h = float(image.height) / 2;
            const Vec2 out{std::max(std::abs(float(x) + 0.5f - w) - w + round, 0.0f),
                           std::max(std::abs(float(y) + 0.5f - h) - h + round, 0.0f)};
            pixel = Lerp(Lerp(bottom, top, float(y) / float(image.height)), over.WithAlpha(1), over.a)
                        .WithAlpha(std::clamp(round - out.Length() + 0.5f, 0.0f, 1.0f));
        }
    return image;
}

Bytes People::Model(int32_t number, float pixels) const {
    const Figure figure = Draw(number, pixels);
    return AssetBundle::Pack({{"model.txt", figure.model}, {"texture.png", figure.picture}});
}

People::Figure People::Draw(int32_t number, float pixels) const {
    // All pictures in one, in rows of falling height.
    constexpr int GAP = 2, WIDTH = 1024;
    struct Placed {
        std::pair<std::string, std::string> name;
        Drawing::Picture picture;
        int x = 0, y = 0;
    };
    std::vector<Placed> pictures;
    const Person& person = Find(number);
    for (auto& [name, drawing] : person.drawings)
        if (auto picture = drawing.Draw(pixels); !picture.image.IsEmpty())
            pictures.push_back({name, std::move(picture)});
    std::ranges::stable_sort(pictures, std::greater(), [](auto& one) { return one.picture.image.height; });
    int x = GAP, y = GAP, tall = 0, used = 0;
    const int width = pixels > 0.6f ? WIDTH : WIDTH / 2;
    for (auto& one : pictures) {
        auto& image = one.picture.image;
        if (x + image.width + GAP > width) x = GAP, y += tall + GAP, tall = 0;
        one.x = x, one.y = y;
        tall = std::max(tall, image.height);
        x += image.width + GAP;
        used = std::max(used, x);
    }
    ImageData sheet{(used + 3) / 4 * 4, (y + tall + GAP + 3) / 4 * 4, {}};
    sheet.pixels.assign(size_t(sheet.width) * sheet.height, Color32(0, 0, 0, 0));
    Json model = Json::MakeObject(), bones = Json::MakeArray(), regions = Json::MakeObject(), slots = Json::MakeArray();
    std::map<std::pair<std::string, std::string>, const Placed*> byName;
    for (auto& one : pictures) {
        auto& image = one.picture.image;
        byName[one.name] = &one;
        for (int line = 0; line < image.height; ++line)
            std::copy_n(image.pixels.begin() + ptrdiff_t(line) * image.width, image.width,
                        sheet.pixels.begin() + ptrdiff_t(one.y + line) * sheet.width + one.x);
        regions.Set(RegionName(one.name.first, one.name.second),
                    Numbers({double(one.x), double(sheet.height - one.y - image.height), double(image.width),
                             double(image.height)}));
    }

    model.Set("size", Numbers({3.4, 9}));
    for (auto& bone : m_Bones) {
        Json row = Json::MakeObject();
        row.Set("name", bone.name);
        Vec2 from;
        if (!bone.parent.empty()) {
            row.Set("parent", bone.parent);
            from = BoneOf(bone.parent).place;
        }
        row.Set("x", double((bone.place.x - from.x) * UNIT));
        row.Set("y", double((bone.place.y - from.y) * UNIT));
        if (auto turn = person.turns.find(bone.name); turn != person.turns.end()) row.Set("rot", double(turn->second));
        bones.Add(row);
    }
    // A picture where it was drawn, seen from its slot's bone.
    auto image = [&](const Slot& slot, const std::string& key) {
        Json made = Json::MakeObject();
        auto found = byName.find({slot.mirrors.empty() ? slot.name : slot.mirrors, key});
        if (found == byName.end()) return made;
        auto& [pixelsOf, corner] = found->second->picture;
        const Vec2 size = Vec2{float(pixelsOf.width), float(pixelsOf.height)} / pixels, bone = BoneOf(slot.bone).place;
        Vec2 middle = corner + size * 0.5f;
        const float side = slot.mirrors.empty() ? 1 : -1;
        middle.x *= side;
        made.Set("image", RegionName(found->first.first, key));
        if (!slot.hidden) {
            for (auto [name, value] : {std::pair{"x", middle.x - bone.x},
                                       {"y", middle.y - bone.y},
                                       {"width", size.x * side},
                                       {"height", size.y}})
                made.Set(name, std::round(double(value * UNIT) * 10000) / 10000);
            return made;
        }
        Json mesh = Json::MakeObject(), vertices = Json::MakeArray();  // a place that effects follow
        for (auto [u, v] : {std::pair{0.0, 0.0}, {1.0, 0.0}, {1.0, 1.0}, {0.0, 1.0}})
            vertices.Add(Numbers({u, v, (middle.x - bone.x + (u - 0.5) * size.x) * UNIT,
                                  (middle.y - bone.y + (0.5 - v) * size.y) * UNIT}));
        mesh.Set("vertices", vertices);
        mesh.Set("triangles", Numbers({0, 1, 2, 0, 2, 3}));
        made.Set("mesh", mesh);
        return made;
    };
    Json worn = Json::MakeObject(), skins = Json::MakeObject(), clips = Json::MakeObject();
    for (auto& slot : m_Slots) {
        Json row = Json::MakeObject();
        row.Set("name", slot.name);
        row.Set("bone", slot.bone);
        row.Set("key", USUAL);
        if (slot.hidden || slot.name == CLOSED_EYES) row.Set("color", Numbers({1, 1, 1, 0}));
        slots.Add(row);
        Json images = Json::MakeObject();
        if (Json one = image(slot, USUAL); one.Count()) images.Set(USUAL, one), worn.Set(slot.name, images);
    }
    skins.Set("default", worn);
    for (auto& face : m_Faces) {
        Json skin = Json::MakeObject();
        for (auto& slot : m_Slots) {
            auto key = face.keys.find(slot.name);
            if (key == face.keys.end()) continue;
            Json images = Json::MakeObject();
            if (Json one = image(slot, key->second); one.Count()) images.Set(USUAL, one), skin.Set(slot.name, images);
        }
        skins.Set(face.name, skin);
    }
    for (auto& clip : m_Clips) {
        Json moved = Json::MakeObject();
        for (auto& track : clip.tracks) {
            Json keys = Json::MakeArray(), bone = moved[track.bone] ? moved[track.bone] : Json::MakeObject();
            const float unit = track.kind == "move" ? UNIT : 1;
            for (auto& [time, a, b] : track.keys)
                keys.Add(track.kind == "rotate" ? Numbers({time, a}) : Numbers({time, a * unit, b * unit}));
            bone.Set(track.kind, keys);
            moved.Set(track.bone, bone);
        }
        Json made = Json::MakeObject();
        made.Set("length", double(clip.length));
        made.Set("bones", moved);
        for (auto& name : clip.names) clips.Set(name, made);
    }
    for (auto& [name, value] :
         {std::pair{"bones", bones}, {"slots", slots}, {"regions", regions}, {"skins", skins}, {"clips", clips}})
        model.Set(name, value);
    return {model.ToText(), EncodePng(sheet)};
}

// Everybody is drawn into the bundles. One figure also lies there as files for the developers' tool, with places at
// which the sample figures stand well, and its effects.
void PackPeople(const std::string& from, const std::string& to) {
    constexpr int32_t SAMPLE = 1300001;
    const std::string stem = JoinPath(to, std::to_string(SAMPLE));
    const People::Figure figure = People(from).Draw(SAMPLE, 1);
    WriteResult(stem + ".png", figure.picture);
    WriteResult(stem + ".json", figure.model);
    WriteResult(stem + ".csv", ByteView(ReadSource(JoinPath(FolderOf(from), "resources/FigurePlaces.csv"))));
    std::string effects;
    const std::string start = "\"" + std::to_string(SAMPLE) + ",";
    for (auto& line : Split(ReadSource(JoinPath(FolderOf(from), "master/tables/model_effects.csv")), '\n'))
        if (line.starts_with(start)) effects += line.substr(start.size(), line.rfind('"') - start.size()) + "\n";
    WriteResult(stem + "_eff.csv", effects);
}
