#include <algorithm>
#include <future>

#include "assets/LayoutCache.h"
#include "assets/UtilAssetBundle.h"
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

namespace {
using Shape = VectorPicture::Shape;

std::string Read(const std::string& file) {
    auto text = ReadTextFile(file);
    if (!text) throw FormatError(text.Error());
    return *text;
}
void Write(const std::string& file, ByteView bytes) {
    if (FileExists(file) && ReadFile(file).ValueOr({}) == bytes.Copy()) return;
    if (auto done = WriteFile(file, bytes); !done) throw FormatError(done.Error());
}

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
        picture.width = pack.shape == "plate" ? 160 : 64;
        picture.height = 64;
        auto ground =
            pack.shape == "disc" ? Disc(32, 32, 29, light, dark) : Box(2, 2, picture.width - 4, 60, 10, light, dark);
        ground.strokeWidth = 2.5f;
        ground.stroke = Color32(244, 246, 255);
        if (pack.shape != "none") picture.shapes.push_back(ground);
        float scale = sign == "face" ? 0.86f : pack.shape == "none" ? 1 : 0.72f;
        Vec2 corner{(picture.width - 64 * scale) / 2, (sign == "face" ? 60 : 32 + 32 * scale) - 64 * scale};
        if (sign == "face") return Place(picture.shapes, People::Face(number), corner, scale), picture;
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
                packs.push_back({words[1], words[2], words[4], *ParseInt(words[3]), words.size() > 5});
                continue;
            }
            auto range = Split(words[0], '-');
            auto first = ParseInt(range[0]), last = ParseInt(range.back());
            if (packs.empty() || words.size() != 3 || !first || !last || *last - *first > 1000)
                Fail("this is no line of a pack");
            for (int32_t number = *first; number <= *last; ++number)
                packs.back().pictures.push_back(Draw(packs.back(), uint32_t(number), words[1], words[2]));
        }
        return packs;
    }
};

// One texture with many pictures, and their places by name.
Bytes DrawSheet(const std::string& name, const std::vector<VectorPicture>& pictures, float scale) {
    auto sheet = PictureSheet::Draw(pictures, scale, 1024);
    std::string slices = name + "," + ToText(sheet.image.width) + "," + ToText(sheet.image.height) + "\n";
    for (auto& [picture, pixels, border] : sheet.places)
        slices += Join({picture, ToText(pixels.x), ToText(float(sheet.image.height) - pixels.YMax()),
                        ToText(pixels.width), ToText(pixels.height)},
                       ",") +
                  "\n";
    return AssetBundle::Pack({{"base.png", EncodePng(sheet.image)}, {"slices.csv", slices}});
}
Bytes PackIcons(const Pack& pack, float scale) {
    const Bytes set = DrawSheet(pack.name, pack.pictures, scale);
    return AssetBundle::Pack({{pack.name + ".set", set}});
}

// "name.set.txt" and "name.spots.txt" describe the pictures of a "name.set" and a "name.spots". A set is one picture named
// "base", or several that are asked for by their names.
Bytes DrawPictures(const std::string& file, float scale) {
    std::vector<Bytes> contents;
    std::vector<AssetBundle::Entry> pictures;
    const auto described = VectorPicture::Read(Read(file), file);
    if (file.ends_with(".set.txt") && (described.empty() || described[0].name != "base"))
        return DrawSheet(std::string(FileName(file)), described, scale);
    for (auto& picture : described) {
        contents.push_back(EncodePng(picture.Draw(scale)));
        pictures.push_back({picture.name + ".png", {}});
    }
    for (size_t i = 0; i < pictures.size(); ++i) pictures[i].bytes = contents[i];
    return AssetBundle::Pack(pictures);
}

Bytes PackFolder(const std::string& folder, float scale) {
    std::vector<Bytes> contents;
    std::vector<AssetBundle::Entry> entries;
    for (auto& file : ListFiles(folder)) {
        auto entry = file.substr(folder.size() + 1);
        bool drawn = entry.ends_with(".set.txt") || entry.ends_with(".spots.txt");
        contents.push_back(drawn ? DrawPictures(file, scale) : ByteView(Read(file)).Copy());
        if (drawn) entry.resize(entry.size() - 4);
        entries.push_back({entry, {}});
    }
    for (size_t i = 0; i < entries.size(); ++i) entries[i].bytes = contents[i];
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
    for (auto& file : ListFiles(folder)) {
        if (file.ends_with(leaveOut)) continue;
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
        for (auto& picture : VectorPicture::Read(Read(file), file)) reader.signs[picture.name] = picture.shapes;
    const auto packs = reader.Read(Read(icons), icons);

    // All are drawn side by side.
    std::map<std::string, std::future<Bytes>> bundles;
    auto add = [&](const std::string& name, auto make) { bundles[name] = std::async(std::launch::async, make); };
    for (auto& pack : packs) {
        add(pack.name, [&pack] { return PackIcons(pack, 2); });
        if (pack.light) add(pack.name + "_l", [&pack] { return PackIcons(pack, 1); });
    }
    for (auto& [name, light] : LayoutCache::PACKS)
        if (!bundles.contains(name) || bundles.contains(std::string(name) + "_l") != light)
            throw FormatError(icons + ": the game asks for the pack " + name +
                              (light ? " and for its light form" : ""));
    // Every folder is a bundle; backgrounds, too, have a smaller one for the light mode.
    for (auto& name : SubFolders(from)) {
        const std::string folder = JoinPath(from, name);
        add(name, [folder] { return PackFolder(folder, 2); });
        if (name.starts_with("res_bg") || name.starts_with("adv_ef_bg"))
            add(name + "_l", [folder] { return PackFolder(folder, 1); });
    }
    // A figure for every model that the master data name.
    const std::string models = Read(JoinPath(FolderOf(from), "master/tables/models.csv"));
    for (auto line : Lines(models))
        if (auto number = ParseInt(Split(line, ',')[0])) {
            const std::string name = "spn" + ToTextPadded(*number, 7);
            auto model = [name, number](float scale) {
                return AssetBundle::Pack({{name + ".model", People::Model(uint32_t(*number), scale)}});
            };
            add(name + "_set", [model] { return model(5); });
            add(name + "_set_l", [model] { return model(2.5f); });
        }
    std::set<std::string> written;
    auto write = [&](const std::string& name, ByteView bytes) {
        written.insert(name);
        Write(JoinPath(target, name), bytes);
    };
    for (auto& [name, bytes] : bundles) write(name, bytes.get());
    for (auto& file : ListFiles(from))
        if (file.ends_with(".csv") && FolderOf(file) == from) write(std::string(FileName(file)), Read(file));
    written.insert(UtilAssetBundle::ASSET_LIST_NAME);
    for (auto& file : ListFiles(target))
        if (!written.contains(file.substr(target.size() + 1))) (void)static_cast<bool>(DeleteFile(file));
}

void WriteLists(const std::string& target) {
    const std::string data = JoinPath(target, "data/Assets"), shipped = JoinPath(target, "StreamingAssets");
    Write(JoinPath(data, "And/asset_list.csv"), ListOf(JoinPath(data, "And")));
    Write(JoinPath(data, "cri/cri_list.csv"), ListOf(JoinPath(data, "cri")));
    Write(JoinPath(target, "InAppAssetList/in_app_asset_list.csv"), ListOf(JoinPath(shipped, "InApp/And")));
    Write(JoinPath(target, "InAppAssetList/in_app_cri_list.csv"), ListOf(JoinPath(shipped, "InApp/cri")));
    Write(JoinPath(target, "StreamingAssetCriList/streaming_asset_cri_list.csv"), ListOf(JoinPath(shipped, "cri")));
}
