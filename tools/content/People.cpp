#include "tools/content/People.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/scene/AssetBundle.h"

namespace {
using Shape = VectorPicture::Shape;
using Shapes = People::Shapes;

Color Mix(Color a, Color b, float part) { return Lerp(a, b, part); }
Color Darker(Color c, float part) { return Mix(c, {0, 0, 0, 1}, part); }
Shape Box(float x, float y, float width, float height, float radius, Color top, Color bottom) {
    return {Shape::RECT, {{x, y}, {width, height}}, radius, top, bottom};
}
Shape Disc(float x, float y, float radius, Color top, Color bottom) {
    return {Shape::CIRCLE, {{x, y}}, radius, top, bottom};
}
Shape Poly(std::vector<Vec2> points, float round, Color top, Color bottom) {
    return {Shape::POLY, std::move(points), round, top, bottom};
}
Shape Line(std::vector<Vec2> points, float width, Color c) { return {Shape::LINE, std::move(points), width / 2, c, c}; }
void Add(Shapes& to, Shapes more) { to.insert(to.end(), more.begin(), more.end()); }

const Color LINE = Color32(48, 40, 56), LIPS = Color32(168, 74, 70), WHITE{1, 1, 1, 1};

// Places count as in the portrait: 64 wide, the chin at 47; the figure goes on below it to 122.
struct Look {
    explicit Look(uint32_t number) {
        constexpr Color32 HAIR[] = {{52, 44, 60},  {96, 60, 44},    {168, 108, 56}, {70, 84, 130},
                                    {150, 60, 70}, {206, 200, 214}, {60, 104, 92}};
        constexpr Color32 SKIN[] = {{255, 226, 200}, {246, 206, 176}, {226, 178, 140}};
        constexpr Color32 CLOTHES[] = {{232, 120, 128}, {240, 160, 96},  {240, 206, 120}, {134, 206, 140},
                                       {126, 172, 238}, {180, 146, 232}, {200, 164, 128}};
        uint32_t mix = number * 2654435761u;
        auto pick = [&](uint32_t count) { return mix = mix * 1664525u + 1013904223u, (mix >> 16) % count; };
        hair = HAIR[pick(std::size(HAIR))];
        skin = SKIN[pick(std::size(SKIN))];
        clothes = CLOTHES[pick(std::size(CLOTHES))];
        style = pick(5);
        parting = pick(2) ? 26 : 34;
        smiles = pick(2);
        sash = CLOTHES[pick(std::size(CLOTHES))];
        skirt = pick(2);
        shade = Darker(hair, 0.35f);
        dark = Darker(clothes, 0.4f);
    }
    Shapes HairBehind(float length) const {
        if (style == 1) return {Box(13, 12, 38, length, 16, hair, shade)};
        if (style == 2) return {Disc(32, 8, 8, hair, shade)};
        if (style == 3) return {Disc(12, 32, 8, hair, shade), Disc(52, 32, 8, hair, shade)};
        return {};
    }
    Shapes Head() const {
        Shape front = style == 4 ? Poly({{16, 26},
                                         {12, 10},
                                         {24, 13},
                                         {30, 4},
                                         {38, 12},
                                         {50, 8},
                                         {48, 26},
                                         {40, 20},
                                         {30, 24},
                                         {24, 19}},
                                        0, hair, shade)
                                 : Poly({{17, 28}, {18, 12}, {32, 7}, {46, 12}, {47, 28}, {40, 18}, {parting, 23}}, 2,
                                        hair, shade);
        return {Disc(32, 25, 17, hair, shade), Box(19, 16, 26, 31, 13, skin, Mix(skin, {0.8f, 0.45f, 0.35f, 1}, 0.2f)),
                front};
    }
    Color hair, skin, clothes, sash, shade, dark;
    uint32_t style;
    float parting;
    bool smiles, skirt;
};

// What a face shows; brows: how far their inner ends hang.
enum Mouth { STRAIGHT, SMILE, LAUGH, SHOUT, ROUND, SAD };
Shapes Expression(float brows, bool shut, Mouth mouth, bool blush) {
    Shapes shapes;
    for (float side : {-1.0f, 1.0f}) {
        float x = 32 + side * 6;
        if (shut) {
            shapes.push_back(Line({{x - 2.6f, 32}, {x, 30}, {x + 2.6f, 32}}, 1.3f, LINE));
        } else {
            float tall = mouth == ROUND ? 7.5f : 6;
            shapes.push_back(Box(x - 2, 34 - tall, 4, tall, 2, LINE, LINE));
            shapes.push_back(Disc(x + 0.8f, 35.5f - tall, 0.9f, WHITE, WHITE));
        }
        if (brows != 0) shapes.push_back(Line({{x - side * 3, 25 + brows}, {x + side * 3, 25 - brows}}, 1.2f, LINE));
        if (blush) shapes.push_back(Disc(x + side * 2.5f, 37, 2.6f, {1, 0.45f, 0.45f, 0.5f}, {1, 0.45f, 0.45f, 0.4f}));
    }
    const Color inside = Color32(128, 44, 52);
    switch (mouth) {
        case STRAIGHT:
            shapes.push_back(Line({{29, 40}, {35, 40}}, 1.6f, LIPS));
            break;
        case SMILE:
            shapes.push_back(Line({{29, 40}, {32, 41.5f}, {35, 40}}, 1.6f, LIPS));
            break;
        case LAUGH:
            shapes.push_back(Poly({{28, 39}, {36, 39}, {34, 43}, {30, 43}}, 0.8f, inside, LIPS));
            break;
        case SHOUT:
            shapes.push_back(Poly({{29, 39}, {35, 39}, {36, 43.5f}, {28, 43.5f}}, 0.6f, inside, inside));
            break;
        case ROUND:
            shapes.push_back(Disc(32, 41, 2, inside, inside));
            break;
        case SAD:
            shapes.push_back(Line({{29, 41.5f}, {32, 40}, {35, 41.5f}}, 1.6f, LIPS));
            break;
    }
    return shapes;
}

// --- The figure

constexpr float UNIT = 0.075f, FLOOR = 122;  // a portrait's unit in the world; the feet
struct Bone {
    const char *name, *parent;
    float x, y;
};
constexpr Bone BONES[] = {
    {"root", "", 32, FLOOR},      {"hip", "root", 32, 84},     {"chest", "hip", 32, 64},
    {"Neck_01", "chest", 32, 50}, {"head", "Neck_01", 32, 46}, {"arm_l", "chest", 21, 55},
    {"arm_r", "chest", 43, 55},   {"leg_l", "hip", 27, 87},    {"leg_r", "hip", 37, 87},
};
const Bone& BoneOf(std::string_view name) {
    return *std::ranges::find(BONES, name, [](auto& bone) { return std::string_view(bone.name); });
}

Json Numbers(std::initializer_list<double> values) {
    Json list = Json::MakeArray();
    for (double value : values) list.Add(std::round(value * 10000) / 10000);
    return list;
}

struct Figure {
    std::vector<VectorPicture> pictures;
    std::map<std::string, Vec2> corners;  // of each picture, in the portrait's units

    void Draw(const std::string& name, const Shapes& shapes) {
        Rect all = shapes.front().Bounds();
        for (auto& shape : shapes) {
            Rect one = shape.Bounds();
            Vec2 low{std::min(all.x, one.x), std::min(all.y, one.y)},
                high{std::max(all.XMax(), one.XMax()), std::max(all.YMax(), one.YMax())};
            all = {low.x, low.y, high.x - low.x, high.y - low.y};
        }
        VectorPicture picture{name, std::ceil(all.width), std::ceil(all.height), 0, shapes};
        for (auto& shape : picture.shapes)
            for (size_t i = 0; i < shape.points.size(); ++i)
                if (shape.kind != Shape::RECT || i == 0) shape.points[i] = shape.points[i] - Vec2{all.x, all.y};
        corners[name] = {all.x, all.y};
        pictures.push_back(picture);
    }
    // A picture where it was drawn, seen from a bone.
    Json ImageOn(const std::string& name, const char* bone) const {
        auto& picture = *std::ranges::find(pictures, name, &VectorPicture::name);
        Vec2 middle = corners.at(name) + Vec2{picture.width, picture.height} * 0.5f;
        Json image = Json::MakeObject();
        image.Set("image", name);
        for (auto [key, value] : {std::pair{"x", middle.x - BoneOf(bone).x},
                                  {"y", BoneOf(bone).y - middle.y},
                                  {"width", picture.width},
                                  {"height", picture.height}})
            image.Set(key, std::round(double(value) * UNIT * 10000) / 10000);
        return image;
    }
};

struct Skin {
    const char *name, *face;
};
constexpr Skin SKINS[] = {
    {"00_nml", "nml"},     {"01_nml_dmg", "srw"}, {"01_nml_blu", "blu"}, {"10_sml", "sml"}, {"11_sml_dmg", "sml"},
    {"11_sml_blu", "joy"}, {"20_ang", "ang"},     {"21_ang_dmg", "ang"}, {"30_spr", "spr"}, {"31_spr_dmg", "spr"},
    {"40_srw", "srw"},     {"41_srw_dmg", "srw"}, {"50_prv", "ang"},     {"60_ser", "ser"},
};

// Motions as keys of time and value; several names share one.
struct Motion {
    std::vector<const char*> names;
    double length;
    const char* tracks;
};
const Motion MOTIONS[] = {
    {{"00_wait", "01_wait_02", "02_wait_trb", "02_wait_srw", "10_atk_dummy", "50_prv_dummy", "40_cig", "41_wait_cig"},
     3.2,
     R"({"chest": {"move": [[0, 0, 0], [1.6, 0, 0.05], [3.2, 0, 0]]}, "head": {"rotate": [[0, 0], [1.6, 1.5], [3.2, 0]]},
         "arm_l": {"rotate": [[0, 0], [1.6, -3], [3.2, 0]]}, "arm_r": {"rotate": [[0, 0], [1.6, 3], [3.2, 0]]}})"},
    {{"01_wait_btl", "20_atk_pre"},
     1.2,
     R"({"hip": {"move": [[0, 0, -0.15], [0.6, 0, -0.25], [1.2, 0, -0.15]]}, "chest": {"rotate": [[0, -6], [0.6, -8], [1.2, -6]]},
         "arm_l": {"rotate": [[0, -50], [0.6, -56], [1.2, -50]]}, "arm_r": {"rotate": [[0, 62], [0.6, 70], [1.2, 62]]},
         "leg_l": {"rotate": [[0, -12]]}, "leg_r": {"rotate": [[0, 12]]}})"},
    {{"10_atk", "11_atk_02", "12_atk_03", "13_atk_04", "90_atk_gacha"},
     0.7,
     R"({"root": {"move": [[0, 0, 0], [0.16, -0.3, 0], [0.3, 1.4, 0], [0.7, 0, 0]]}, "chest": {"rotate": [[0, 0], [0.16, 14], [0.3, -20], [0.7, 0]]},
         "arm_r": {"rotate": [[0, 0], [0.16, 150], [0.3, 40], [0.7, 0]]}, "arm_l": {"rotate": [[0, 0], [0.3, -60], [0.7, 0]]}})"},
    {{"30_dmg"},
     0.6,
     R"({"root": {"move": [[0, 0, 0], [0.1, -0.6, 0.1], [0.6, 0, 0]]}, "chest": {"rotate": [[0, 0], [0.1, 18], [0.6, 0]]}, "head": {"rotate": [[0, 0], [0.14, 16], [0.6, 0]]}})"},
    {{"40_down"},
     0.8,
     R"({"root": {"rotate": [[0, 0], [0.35, 50], [0.6, 88]], "move": [[0, 0, 0], [0.6, 1.2, 0.7]]}, "head": {"rotate": [[0, 0], [0.6, 8]]}})"},
    {{"50_prv", "20_prv"},
     1,
     R"({"arm_r": {"rotate": [[0, 0], [0.25, 120], [0.45, 100], [0.65, 120], [1, 0]]}, "head": {"rotate": [[0, 0], [0.3, -8], [1, 0]]}})"},
    {{"10_joy", "50_joy", "01_wait_joy", "10_joy_start", "10_joy_loop", "10_joy_end", "11_joy_02", "11_joy_02_start",
      "11_joy_02_loop", "11_joy_02_end", "12_joy_03_start", "12_joy_03_loop", "12_joy_03_end"},
     1,
     R"({"root": {"move": [[0, 0, 0], [0.25, 0, 0.4], [0.5, 0, 0], [0.75, 0, 0.3], [1, 0, 0]]}, "arm_l": {"rotate": [[0, 0], [0.25, -140], [0.75, -130], [1, 0]]},
         "arm_r": {"rotate": [[0, 0], [0.25, 140], [0.75, 130], [1, 0]]}})"},
    {{"20_srw", "21_srw_02", "41_srw_02", "20_srw_start", "20_srw_loop", "20_srw_end", "21_srw_02_start",
      "21_srw_02_loop", "21_srw_02_end", "22_srw_03_start", "22_srw_03_loop", "22_srw_03_end"},
     2,
     R"({"chest": {"rotate": [[0, 0], [0.5, -5], [1.5, -5], [2, 0]]}, "head": {"rotate": [[0, 0], [0.5, -14], [1.5, -14], [2, 0]]}})"},
    {{"30_tch", "31_tch_02", "31_tch02", "32_tch_03", "32_tch03", "31_spr_02", "21_ang_02"},
     0.8,
     R"({"root": {"move": [[0, 0, 0], [0.15, 0, 0.35], [0.35, 0, 0], [0.8, 0, 0]]}, "head": {"rotate": [[0, 0], [0.2, 7], [0.8, 0]]}})"},
};
}  // namespace

Shapes People::Face(uint32_t number) {
    Look look(number);
    Shapes shapes = look.HairBehind(44);
    shapes.push_back(Poly({{20, 50}, {44, 50}, {53, 57}, {54, 61}, {10, 61}, {11, 57}}, 2.5f, look.clothes, look.dark));
    shapes.push_back(Poly({{24, 46}, {40, 46}, {32, 58}}, 1, look.skin, look.skin));
    Add(shapes, look.Head());
    Add(shapes, Expression(0, false, look.smiles ? SMILE : STRAIGHT, false));
    return shapes;
}

Bytes People::Model(uint32_t number, float scale) {
    Look look(number);
    Figure figure;
    auto mirrored = [](Shapes shapes) {
        for (auto& shape : shapes)
            for (size_t i = 0; i < shape.points.size(); ++i) {
                if (shape.kind != Shape::RECT)
                    shape.points[i].x = 64 - shape.points[i].x;
                else if (i == 0)
                    shape.points[0].x = 64 - shape.points[0].x - shape.points[1].x;
            }
        return shapes;
    };
    const Color cloth = look.skirt ? look.skin : Darker(look.sash, 0.45f), shoe = Darker(look.sash, 0.65f);
    const Shapes leg = {Box(22.5f, 82, 9, 34, 4, cloth, Darker(cloth, 0.15f)),
                        Box(20.5f, 112, 11.5f, 9, 4, Mix(shoe, WHITE, 0.12f), shoe)};
    const Shapes arm = {Disc(15, 83, 3.7f, look.skin, Darker(look.skin, 0.1f)),
                        Poly({{19, 54}, {25, 54}, {25, 62}, {22.5f, 79}, {10, 78}, {13, 64}}, 2, look.clothes,
                             Mix(look.clothes, look.dark, 0.7f)),
                        Line({{10, 77}, {22, 78.5f}}, 1.6f, Mix(look.sash, WHITE, 0.4f))};
    Shapes body = {
        Poly({{22, 52}, {42, 52}, {46, 62}, {44, 84}, {20, 84}, {18, 62}}, 2, look.clothes,
             Mix(look.clothes, look.dark, 0.5f)),
        look.skirt ? Poly({{20, 80}, {44, 80}, {51, 99}, {13, 99}}, 2, Mix(look.clothes, look.dark, 0.5f), look.dark)
                   : Poly({{20, 80}, {44, 80}, {46, 93}, {18, 93}}, 2, Mix(look.clothes, look.dark, 0.5f), look.dark),
        Poly({{26, 48}, {38, 48}, {32, 61}}, 1, look.skin, Darker(look.skin, 0.08f)),
        Line({{26, 50}, {33, 65}}, 2, Mix(look.sash, WHITE, 0.6f)),
        Line({{38, 50}, {31, 65}}, 2, Mix(look.sash, WHITE, 0.6f)),
        Box(18.5f, 72, 27, 8, 2, look.sash, Darker(look.sash, 0.25f)),
        Line({{18.5f, 76}, {45.5f, 76}}, 1.2f, Mix(look.sash, WHITE, 0.55f))};
    figure.Draw("leg", leg);
    figure.Draw("leg2", mirrored(leg));
    figure.Draw("arm", arm);
    figure.Draw("arm2", mirrored(arm));
    figure.Draw("body", body);
    figure.Draw("head", look.Head());
    if (Shapes behind = look.HairBehind(58); !behind.empty()) figure.Draw("hair", behind);
    Shapes closed = Expression(0, true, STRAIGHT, false);
    closed.pop_back();  // the eyes alone
    closed.insert(closed.begin(), Box(22.5f, 26, 19, 9, 3, look.skin, look.skin));
    figure.Draw("closed", closed);
    const Mouth usual = look.smiles ? SMILE : STRAIGHT;
    for (auto& [name, shapes] : {std::pair<const char*, Shapes>{"nml", Expression(0, false, usual, false)},
                                 {"blu", Expression(0, false, usual, true)},
                                 {"sml", Expression(0, false, LAUGH, false)},
                                 {"joy", Expression(0, true, LAUGH, true)},
                                 {"ang", Expression(1.6f, false, SHOUT, false)},
                                 {"spr", Expression(-0.8f, false, ROUND, false)},
                                 {"srw", Expression(-1.6f, false, SAD, false)},
                                 {"ser", Expression(1, false, STRAIGHT, false)}})
        figure.Draw(name, shapes);

    auto sheet = PictureSheet::Draw(figure.pictures, scale, 512);
    Json model = Json::MakeObject(), bones = Json::MakeArray(), regions = Json::MakeObject();
    model.Set("size", Numbers({64 * UNIT, FLOOR * UNIT}));
    for (auto& [name, parent, x, y] : BONES) {
        Json bone = Json::MakeObject();
        bone.Set("name", name);
        if (*parent) {
            bone.Set("parent", parent);
            bone.Set("x", double((x - BoneOf(parent).x) * UNIT));
            bone.Set("y", double((BoneOf(parent).y - y) * UNIT));
        }
        bones.Add(bone);
    }
    for (auto& [name, pixels, border] : sheet.places)
        regions.Set(name, Numbers({pixels.x, double(sheet.image.height) - pixels.YMax(), pixels.width, pixels.height}));

    Json slots = Json::MakeArray(), worn = Json::MakeObject(), skins = Json::MakeObject();
    const std::pair<const char*, const char*> parts[] = {{"hair", "head"},  {"arm2", "arm_r"}, {"leg", "leg_l"},
                                                         {"leg2", "leg_r"}, {"body", "chest"}, {"arm", "arm_l"},
                                                         {"head", "head"},  {"face", "head"},  {"00_clo", "head"}};
    for (auto& [name, bone] : parts) {
        const std::string picture = std::string_view(name) == "00_clo" ? "closed"
                                    : std::string_view(name) == "face" ? "nml"
                                                                       : name;
        if (!figure.corners.contains(picture)) continue;  // no hair behind the head
        Json slot = Json::MakeObject(), images = Json::MakeObject();
        slot.Set("name", name);
        slot.Set("bone", bone);
        slot.Set("key", "k");
        if (picture == "closed") slot.Set("color", Numbers({1, 1, 1, 0}));
        slots.Add(slot);
        images.Set("k", figure.ImageOn(picture, bone));
        worn.Set(name, images);
    }
    skins.Set("default", worn);
    for (auto& [name, face] : SKINS) {
        Json images = Json::MakeObject(), skin = Json::MakeObject();
        images.Set("k", figure.ImageOn(face, "head"));
        skin.Set("face", images);
        skins.Set(name, skin);
    }
    Json clips = Json::MakeObject();
    for (auto& motion : MOTIONS)
        for (auto* name : motion.names) {
            Json clip = Json::MakeObject();
            clip.Set("length", motion.length);
            clip.Set("bones", Json::Parse(motion.tracks, name));
            clips.Set(name, clip);
        }
    for (auto& [name, value] :
         {std::pair{"bones", bones}, {"slots", slots}, {"regions", regions}, {"skins", skins}, {"clips", clips}})
        model.Set(name, value);
    return AssetBundle::Pack({{"model.txt", model.ToText()}, {"texture.png", EncodePng(sheet.image)}});
}
