#include <algorithm>
#include <filesystem>
#include <future>

#include "assets/LayoutCache.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/VectorPicture.h"
#include "engine/scene/AssetBundle.h"
#include "tools/content/Content.h"
#include "tools/content/People.h"
#include "tools/content/Stamps.h"

namespace {
using Shape = VectorPicture::Shape;

struct Colour {
    const char* name;
    Color32 light, dark;
};
constexpr Colour COLOURS[] = {
    {"red", {232, 120, 128}, {126, 36, 60}},  {"orange", {240, 160, 96}, {142, 66, 30}},
    {"gold", {240, 206, 120}, {140, 92, 28}}, {"green", {134, 206, 140}, {38, 98, 66}},
    {"blue", {126, 172, 238}, {38, 62, 130}}, {"violet", {180, 146, 232}, {72, 42, 124}},
    {"brown", {200, 164, 128}, {92, 62, 42}}, {"grey", {164, 174, 198}, {64, 74, 100}},
};

Shape Box(float x, float y, float width, float height, float radius, ::Color top, ::Color bottom) {
    return {Shape::RECT, {{x, y}, {width, height}}, radius, top, bottom};
}
Shape Disc(float x, float y, float radius, ::Color top, ::Color bottom) {
    return {Shape::CIRCLE, {{x, y}}, radius, top, bottom};
}

// Puts shapes drawn for 64 x 64 into a square of another size.
void Place(std::vector<Shape>& to, std::vector<Shape> shapes, Vec2 corner, float scale) {
    for (auto& shape : shapes) {
        for (size_t i = 0; i < shape.points.size(); ++i)
            shape.points[i] = shape.points[i] * scale + (shape.kind == Shape::RECT && i == 1 ? Vec2{} : corner);
        shape.radius *= scale, shape.strokeWidth *= scale, shape.blur *= scale;
        to.push_back(std::move(shape));
    }
}

struct Pack {
    std::string name, prefix, shape;
    int32_t digits = 4;
    bool light = false;
    std::vector<VectorPicture> pictures;
    std::map<std::string, int32_t> portraits;  // those with the face of a character
};

struct IconReader {
    std::map<std::string, std::vector<Shape>> signs;
    std::string place;

    [[noreturn]] void Fail(const std::string& why) const { throw FormatError(place + ": " + why); }

    VectorPicture Draw(const Pack& pack, uint32_t number, const std::string& sign, const std::string& colour) const {
        auto named = std::ranges::find(COLOURS, colour, &Colour::name);
        if (colour != "*" && named == std::end(COLOURS)) Fail("there is no colour \"" + colour + "\"");
        auto& [name, light, dark] = colour == "*" ? COLOURS[number % 7] : *named;
        VectorPicture picture;
        picture.name = pack.prefix + ToTextPadded(number, pack.digits);
        picture.height = pack.shape == "poster" ? 96 : 64;
        picture.width = pack.shape == "plate" ? 160 : picture.height;
        auto ground = pack.shape == "disc" ? Disc(32, 32, 29, light, dark)
                                           : Box(2, 2, picture.width - 4, picture.height - 4, 10, light, dark);
        ground.strokeWidth = 2.5f;
        ground.stroke = Color32(244, 246, 255);
        if (pack.shape != "none") picture.shapes.push_back(ground);
        float scale = pack.shape == "none" ? 1 : 0.72f;
        Vec2 corner{(picture.width - 64 * scale) / 2, 32 - 32 * scale};
        if (sign.starts_with("face")) return picture;
        auto found = signs.find(sign);
        if (found == signs.end()) Fail("there is no picture \"" + sign + "\"");
        Place(picture.shapes, found->second, corner, scale);
        return picture;
    }

    std::vector<Pack> Read(const std::string& text, const std::string& file) {
        std::vector<Pack> packs;
        int32_t line = 0;
        for (auto source : Lines(text)) {
            place = file + ":" + ToText(++line);
            auto words = Split(Trim(source), ' ');
            std::erase(words, "");
            if (words.empty() || words[0][0] == '#') continue;
            if (words[0] == "pack") {
                if (words.size() < 5 || !ParseInt(words[3])) Fail("a pack has a bundle, a prefix, digits and a shape");
                packs.push_back({words[1], words[2], words[4], *ParseInt(words[3]), words.size() > 5, {}, {}});
                continue;
            }
            auto range = Split(words[0], '-');
            auto first = ParseInt(range[0]), last = ParseInt(range.back());
            if (packs.empty() || words.size() != 3 || !first || !last || *last - *first > 1000)
                Fail("this is no line of a pack");
            for (int32_t number = *first; number <= *last; ++number) {
                auto& pictures = packs.back().pictures;
                auto picture = Draw(packs.back(), uint32_t(number), words[1], words[2]);
                if (std::ranges::find(pictures, picture.name, &VectorPicture::name) != pictures.end())
                    Fail("the pack has two pictures \"" + picture.name + "\"");
                pictures.push_back(std::move(picture));
                if (words[1].starts_with("face"))  // "face+1000000": of the character with so much higher a number
                    packs.back().portraits[pictures.back().name] =
                        number + ParseInt(std::string_view(words[1]).substr(std::min<size_t>(5, words[1].size())), 0);
            }
        }
        return packs;
    }
};

// A character's face on the ground that is drawn there, inside its frame.
void DrawPortrait(ImageData& image, const Rect& place, const ImageData& face) {
    const float size = place.height, edge = size * 0.06f, round = size * 0.13f;
    for (int y = 0; y < face.height; ++y)
        for (int x = 0; x < face.width; ++x) {
            const float half = size / 2 - edge;
            Vec2 from{std::abs(float(x) + 0.5f - size / 2) - half + round,
                      std::abs(float(y) + 0.5f - size / 2) - half + round};
            float inside = Vec2{std::max(from.x, 0.0f), std::max(from.y, 0.0f)}.Length() - round;
            const Color over = face.pixels[size_t(y) * face.width + x];
            Color32& pixel =
                image.pixels[(size_t(place.y) + y) * image.width + size_t(place.x + (place.width - size) / 2) + x];
            const float part = over.a * std::clamp(0.5f - inside, 0.0f, 1.0f);
            pixel = Lerp(pixel, over.WithAlpha(1), part);
        }
}

// One texture with many pictures, and their places by name.
using Faces = std::map<std::string, int32_t>;
Bytes DrawSheet(const std::string& name, const std::vector<VectorPicture>& pictures, float scale,
                const Faces& portraits = {}, const People* people = nullptr) {
    auto sheet = PictureSheet::Draw(pictures, scale, 1024);
    std::string slices = name + "," + ToText(sheet.image.width) + "," + ToText(sheet.image.height) + "\n";
    for (auto& [picture, pixels, border, own] : sheet.places) {
        if (auto face = portraits.find(picture); face != portraits.end())
            DrawPortrait(sheet.image, pixels, people->Portrait(face->second, ToInt(pixels.height)));
        slices += Join({picture, ToText(pixels.x), ToText(float(sheet.image.height) - pixels.YMax()),
                        ToText(pixels.width), ToText(pixels.height)},
                       ",") +
                  "\n";
    }
    return AssetBundle::Pack({{"base.png", EncodePng(sheet.image)}, {"slices.csv", slices}});
}
Bytes PackIcons(const Pack& pack, float scale, const People& people) {
    const Bytes set = DrawSheet(pack.name, pack.pictures, scale, pack.portraits, &people);
    return AssetBundle::Pack({{pack.name + ".set", set}});
}

// "name.set.txt" and "name.spots.txt" describe the pictures of a "name.set" and a "name.spots". A set is one picture
// named "base", or several that are asked for by their names.
Bytes DrawPictures(const std::string& file, float scale, const People& people) {
    std::vector<Bytes> contents;
    std::vector<AssetBundle::Entry> pictures;
    const auto described = VectorPicture::Read(people.Drawn(ReadSource(file), file), file);
    if (file.ends_with(".set.txt") && (described.empty() || described[0].name != "base"))
        return DrawSheet(std::string(FileName(file)), described, scale);
    for (auto& picture : described) {
        contents.push_back(EncodePng(picture.Draw(scale)));
        pictures.push_back({picture.name + ".png", {}});
    }
    for (size_t i = 0; i < pictures.size(); ++i) pictures[i].bytes = contents[i];
    return AssetBundle::Pack(pictures);
}

// A folder in it that is named like a file ("NAME.effects") is such an asset: a bundle in the bundle. There
// "pictures.txt" describes the pictures that the others use.
Bytes PackFolder(const std::string& folder, float scale, const People& people) {
    std::map<std::string, Bytes> contents;
    for (auto& file : ListFiles(folder)) {
        auto entry = file.substr(folder.size() + 1);
        const auto inner = entry.substr(0, entry.find('/'));
        if (inner.size() < entry.size() && !Extension(inner).empty()) {
            if (!contents.contains(inner)) contents[inner] = PackFolder(JoinPath(folder, inner), scale, people);
        } else if (entry == "pictures.txt") {
            for (auto& picture : VectorPicture::Read(ReadSource(file), file))
                contents[picture.name + ".png"] = EncodePng(picture.Draw(scale));
        } else if (entry.ends_with(".set.txt") || entry.ends_with(".spots.txt")) {
            contents[entry.substr(0, entry.size() - 4)] = DrawPictures(file, scale, people);
        } else {
            contents[entry] = ByteView(ReadSource(file)).Copy();
        }
    }
    std::vector<AssetBundle::Entry> entries;
    for (auto& [name, bytes] : contents) entries.push_back({name, bytes});
    return AssetBundle::Pack(entries);
}

std::vector<std::string> SubFolders(const std::string& folder) {
    std::set<std::string> names;
    for (auto& file : ListFiles(folder)) {
        auto name = file.substr(folder.size() + 1);
        if (auto slash = name.find('/'); slash != name.npos) names.insert(name.substr(0, slash));
    }
    return {names.begin(), names.end()};
}

// "name,hash,size" of every file below a folder, as clients ask for it.
std::string ListOf(const std::string& folder, const std::string& leaveOut = ".csv") {
    std::string text;
    for (auto& file : Results()) {
        if (!file.starts_with(folder + "/") || file.ends_with(leaveOut)) continue;
        auto bytes = ReadFile(file);
        if (!bytes) throw FormatError(bytes.Error());
        text += file.substr(folder.size() + 1) + "," + ToHex(Md5(*bytes)) + "," + ToText(int64_t(bytes->size())) + "\n";
    }
    return text;
}
}  // namespace

void PackBundles(const std::string& from, const std::string& to) {
    const std::string target = JoinPath(FolderOf(to), "data/Assets/And");
    IconReader reader;
    const std::string signs[] = {JoinPath(FolderOf(from), "pictures/icons.txt"), JoinPath(from, "signs.txt")};
    const std::string icons = JoinPath(from, "icons.txt");
    for (auto& file : signs)
        for (auto& picture : VectorPicture::Read(ReadSource(file), file)) reader.signs[picture.name] = picture.shapes;
    const auto packs = reader.Read(ReadSource(icons), icons);
    const std::string peopleFolder = JoinPath(FolderOf(from), "people");
    const People people(peopleFolder);

    // All are drawn side by side.
    std::map<std::string, std::future<Bytes>> bundles;
    Stamps stamps(JoinPath(FolderOf(to), "bundles.stamps"), JoinPath(FolderOf(FolderOf(from)), "tools/content"));
    auto add = [&](const std::string& name, const std::string& sources, auto make) {
        if (stamps.IsNew(name, sources) || !FileExists(JoinPath(target, name)))
            bundles[name] = std::async(std::launch::async, make);
        else
            KeepResult(JoinPath(target, name));
    };
    const std::string looks = Stamps::Sources(peopleFolder),
                      drawn = looks + ReadSource(signs[0]) + ReadSource(signs[1]) + ReadSource(icons);
    for (auto& pack : packs) {
        add(pack.name, drawn, [&] { return PackIcons(pack, 2, people); });
        if (pack.light) add(pack.name + "_l", drawn, [&] { return PackIcons(pack, 1, people); });
    }
    for (auto& [name, light] : LayoutCache::PACKS)
        if (!stamps.Has(name) || stamps.Has(std::string(name) + "_l") != light)
            throw FormatError(icons + ": the game asks for the pack " + name +
                              (light ? " and for its light form" : ""));
    // Every folder is a bundle; backgrounds, too, have a smaller one for the light mode.
    for (auto& name : SubFolders(from)) {
        const std::string folder = JoinPath(from, name);
        std::string sources = Stamps::Sources(folder);
        if (Contains(sources, " person ")) sources += looks;
        add(name, sources, [&people, folder] { return PackFolder(folder, 2, people); });
        if (name.starts_with("res_bg") || name.starts_with("adv_ef_bg"))
            add(name + "_l", sources, [&people, folder] { return PackFolder(folder, 1, people); });
    }
    // A figure for every model that the master data name.
    const std::string models = ReadSource(JoinPath(FolderOf(from), "master/tables/models.csv"));
    for (auto line : Lines(models))
        if (auto number = ParseInt(Split(line, ',')[0])) {
            const std::string name = "spn" + ToTextPadded(*number, 7);
            auto model = [&people, name, number](float pixels) {
                return AssetBundle::Pack({{name + ".model", people.Model(*number, pixels)}});
            };
            add(name + "_set", looks, [model] { return model(1); });
            add(name + "_set_l", looks, [model] { return model(0.5f); });
            const std::string card = "crd" + ToTextPadded(*number, 7);
            add(card, looks, [&people, card, number] {
                const Bytes picture = EncodePng(people.Card(*number, 240));
                const Bytes parts = AssetBundle::Pack({{"card.png", picture}, {"frame.txt", ByteView("card")}});
                return AssetBundle::Pack({{card + ".card", parts}});
            });
        }
    for (auto& [name, bytes] : bundles) WriteResult(JoinPath(target, name), bytes.get());
    stamps.Keep();
    for (auto& file : ListFiles(from))
        if (file.ends_with(".csv") && FolderOf(file) == from)
            WriteResult(JoinPath(target, std::string(FileName(file))), ReadSource(file));
}

void WriteLists(const std::string& target) {
    const std::string data = JoinPath(target, "data/Assets"), shipped = JoinPath(target, "StreamingAssets");
    WriteResult(JoinPath(data, "And/asset_list.csv"), ListOf(JoinPath(data, "And")));
    WriteResult(JoinPath(data, "cri/cri_list.csv"), ListOf(JoinPath(data, "cri")));
    WriteResult(JoinPath(target, "InAppAssetList/in_app_asset_list.csv"), ListOf(JoinPath(shipped, "InApp/And")));
    WriteResult(JoinPath(target, "InAppAssetList/in_app_cri_list.csv"), ListOf(JoinPath(shipped, "InApp/cri")));
    WriteResult(JoinPath(target, "StreamingAssetCriList/streaming_asset_cri_list.csv"),
                ListOf(JoinPath(shipped, "cri")));
}
