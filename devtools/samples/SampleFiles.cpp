/*
 * Makes the samples' data in memory: an animation, a message bank, films, picture sheets, glyph
 * pages and emoji sprites, drawn from short descriptions or written field by field. It goes out in
 * two ways. Install registers a source that looks a path up in Resources, runs its maker on the
 * first request and hands out the kept asset afterwards. Path and Address serve real files
 * instead: MakeFile builds the bytes, which are written once to the cache folder and then reused.
 * Install has to run before Picture and before MakeFile's PNG, as both load through ResourceStore.
 */
#include "devtools/samples/SampleFiles.h"

#include <filesystem>

#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/render/FontFace.h"
#include "engine/render/VectorPicture.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ResourceStore.h"
#include "engine/sound/FilmFile.h"
#include "framework/layout/UIEmojiText.h"

namespace {
// Each call appends to m_Bytes and returns the writer, so a record reads as one chain in the order
// of its bytes. Numbers keep the byte order of the machine.
class FileWriter {
public:
    FileWriter& Int(int32_t value) { return Raw(&value, sizeof(value)); }
    FileWriter& Short(int16_t value) { return Raw(&value, sizeof(value)); }
    template <class... F>
    FileWriter& Floats(F... values) {
        for (float value : {static_cast<float>(values)...}) Raw(&value, sizeof(value));
        return *this;
    }
    // A field of fixed width: a short text is filled up with zero bytes, a long one is cut.
    // "Label" at width 8 becomes five letters and three zeros.
    FileWriter& Text(std::string text, size_t width) {
        text.resize(width);
        return Raw(text.data(), width);
    }
    Bytes m_Bytes;

private:
    FileWriter& Raw(const void* data, size_t size) {
        auto* from = static_cast<const uint8_t*>(data);
        m_Bytes.insert(m_Bytes.end(), from, from + size);
        return *this;
    }
};

// A star that runs a round, in 30 frames.
Bytes StarAnimation() {
    // HEADER is the size of what the file begins with: two texts of 8 bytes and five numbers of 4,
    // 16 + 20 = 36. It must change along with that chain.
    constexpr int32_t FRAMES = 30, HEADER = 36;
    constexpr struct {
        int32_t frame;
        const char* name;
    } LABELS[] = {{0, "begin"}, {15, "end"}, {29, "home"}};
    FileWriter labels, slices, frames, file;
    labels.Text("Label", 8).Int(0).Int(std::size(LABELS));
    for (auto& label : LABELS) labels.Int(label.frame).Text(label.name, 28);
    slices.Text("Slice", 8).Int(1).Int(1).Text("SWF/g_ef_bill_pack", 128).Int(0);
    slices.Text("star", 32).Int(0).Short(128).Short(128).Floats(0, 0, 1, 1, 0.5f, 0.5f);
    frames.Text("Anim", 8).Int(1).Int(FRAMES);
    for (int32_t i = 0; i < FRAMES; ++i) frames.Int(i).Int(1);
    for (int32_t i = 0; i < FRAMES; ++i) {
        // One round on an ellipse about (800, 320): frame 0 lies at (1020, 320), frame 15 at (580,
        // 320), and frame 29 one step short of frame 0, so that a loop runs on evenly.
        const float turn = 6.2831853f * static_cast<float>(i) / FRAMES;
        frames.Int(0).Floats(1, 0, 0, 1, 800 + 220 * std::cos(turn), 320 + 160 * std::sin(turn)).Int(-1).Int(0).Int(0);
    }
    // Three labels of 32 bytes make the label part 16 + 96 = 112 bytes long, so the slices begin
    // at 36 + 112 = 148; they take 212, and the frames begin at 360.
    const auto at = static_cast<int32_t>(HEADER + labels.m_Bytes.size());
    const auto last = static_cast<int32_t>(at + slices.m_Bytes.size());
    file.Text("PvSwf", 8).Text("Head", 8).Int(0).Int(1).Int(HEADER).Int(at).Int(last);
    for (auto* part : {&labels, &slices, &frames})
        file.m_Bytes.insert(file.m_Bytes.end(), part->m_Bytes.begin(), part->m_Bytes.end());
    return file.m_Bytes;
}

// Rows "label, text" as the game's texts are stored.
Bytes MessageFile(const std::vector<std::pair<std::string, std::string>>& rows) {
    // A row of the index is two pairs of offset and length, the text's before the label's: four
    // numbers, 16 bytes.
    constexpr int32_t HEADER = 16, ROW = 16;
    FileWriter index, texts;
    const auto first = static_cast<int32_t>(HEADER + rows.size() * ROW);
    // Offsets count from the start of the file, lengths are in bytes, two per UTF-16 unit. With
    // three rows the first text begins at 16 + 3 * 16 = 64; the text of "greeting" has 13 units,
    // so its label follows at 64 + 26 = 90. The index entry must be written before the units,
    // while the size of texts is still where this one starts.
    const auto add = [&](const std::string& text) {
        const std::u16string units = ToUtf16(text);
        index.Int(first + static_cast<int32_t>(texts.m_Bytes.size())).Int(static_cast<int32_t>(units.size() * 2));
        for (char16_t unit : units) texts.Short(static_cast<int16_t>(unit));
    };
    for (auto& [label, text] : rows) add(text), add(label);
    FileWriter file;
    file.Int(static_cast<int32_t>(rows.size())).Int(1).Int(0).Int(0);
    for (auto* part : {&index, &texts})
        file.m_Bytes.insert(file.m_Bytes.end(), part->m_Bytes.begin(), part->m_Bytes.end());
    return file.m_Bytes;
}

// A second in which a number grows.
Bytes Film(char number) {
    constexpr int32_t FRAMES = 10;
    FilmFile film{.width = 480, .height = 270, .perSecond = FRAMES, .frames = FRAMES, .cues = {{0.5, "middle 5"}}};
    return film.Make([&](int32_t frame) {
        const std::string picture = "picture one 480 270\n  rect 0 0 480 270 fill #203050 #604070\n  text 240,135 " +
                                    std::string(1, number) + " size " + ToText(40 + 14 * frame) + " fill #ffe9a0";
        return VectorPicture::Read(picture, "film").at(0).Draw(1);
    });
}

// --- Pictures

struct Sheet {
    TexturePtr texture;
    std::string slices;  // a line each: name, place from the upper left corner, size
    std::vector<PictureSheet::Place> places;
};
Sheet DrawSheet(const std::string& pictures, const std::string& name, int32_t width) {
    auto sheet = PictureSheet::Draw(VectorPicture::Read(pictures, name), 1, width);
    Sheet made;
    // Read while the image is still here; it is moved into the texture below.
    const auto height = static_cast<float>(sheet.image.height);
    for (auto& place : sheet.places) {
        const Rect& r = place.pixels;
        made.slices += place.name;
        // Places are measured from the lower edge, slices from the upper one. In a sheet 128 high,
        // a picture at y 80 with height 40 gets 128 - 120 = 8.
        for (float value : {r.x, height - r.YMax(), r.width, r.height}) made.slices += "," + ToText(ToInt(value));
        made.slices += "\n";
    }
    made.places = std::move(sheet.places);
    made.texture = std::make_shared<Texture>(std::move(sheet.image), name);
    return made;
}

const Sheet& Faces() {
    static const Sheet sheet = [] {
        std::string pictures;
        int32_t number = 0;
        for (const char* color : {"#e88a7a", "#e8c06a", "#8acb7a", "#6aa8e0", "#b48ae0"})
            pictures += "picture img_ch_000" + ToText(number++) + " 76 76\n  circle 38 38 36 fill " + color +
                        "\n  circle 26 32 5 fill #202040\n  circle 50 32 5 fill #202040\n"
                        "  line 26,52 50,52 width 4 fill #202040\n";
        return DrawSheet(pictures, "test_dl_pack", 512);
    }();
    return sheet;
}

// A character's position in these strings names its picture in FontPage, and FontSlices turns it
// back into the character, so both must read the same strings.
constexpr const char* PAGES[] = {
    "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789abcdefghijklmnopqrstuvwxyz",
    "ＡＢＣＤＥＦＳＴＵＸＹＺあいうえお許篝嘘篩熙鼡萬",
};
// Two pages of glyphs; a picture's name is its character's place in the page.
const Sheet& FontPage(int32_t page) {
    static const auto draw = [](int32_t number) {
        std::string pictures;
        int32_t place = 0;
        for (char32_t letter : ToUtf32(PAGES[number])) {
            // U+FF21 - 0xfee0 = 0x41, the letter A. The kana and kanji of the second page lie
            // below this number and stay as they are.
            constexpr char32_t WIDE = 0xfee0;  // from a letter to its wide form, which the face lacks
            const char* size = number == 0 ? " 24 40\n  text 12," : " 36 40\n  text 18,";
            if (letter > WIDE) letter -= WIDE;
            const std::string text = FromUtf32(std::u32string(1, letter));
            const auto height = [](const std::string& letters) { return FontFace::DrawLetters(letters, 32).height; };
            int32_t middle = 20;
            if (letter < 0x80) {  // Latin letters stand on one line
                constexpr int32_t LINE = 32;
                // Text is placed by its middle, which is worked out from the line. What a letter
                // adds to the height of "l" is taken as its part below the line: one 21 high that
                // adds 6 gets 32 + 6 - 11 = 27, one 15 high that adds nothing gets 32 - 8 = 24.
                const int32_t below = height("l" + text) - height("l");
                middle = LINE + below - (height(text) + 1) / 2;
            }
            pictures += "picture " + ToText(place++) + size + ToText(middle) + " " + text + " size 32 fill #ffffff\n";
        }
        return DrawSheet(pictures, "FTG" + ToText(number), 512);
    };
    static const Sheet pages[] = {draw(0), draw(1)};
    return pages[page];
}
std::string FontSlices() {
    std::string all;
    for (int32_t page = 0; page < 2; ++page) {
        const std::u32string letters = ToUtf32(PAGES[page]);
        for (auto& line : Split(FontPage(page).slices, '\n')) {
            const size_t comma = line.find(',');
            if (comma == std::string::npos) continue;
            const auto letter = static_cast<size_t>(ParseInt(line.substr(0, comma), 0));
            // Puts the character back in place of its number and adds the page: "7,x,y,w,h" of
            // page 0 becomes "H,0,x,y,w,h".
            all += FromUtf32(std::u32string(1, letters.at(letter))) + "," + ToText(page) + line.substr(comma) + "\n";
        }
    }
    return all;
}

std::shared_ptr<UIEmojiTextData> Emojis() {
    const Sheet sheet = DrawSheet(
        "picture A 48 48\n  star 24 24 23 10 5 fill #ffd75e\n"
        "picture B 48 48\n  circle 24 24 21 fill #ffcf70 stroke 3 #a86a20\n  circle 17 20 3 fill #402010\n"
        "  circle 31 20 3 fill #402010\n  line 16,32 32,32 width 3 fill #402010\n"
        "picture C 48 48\n  poly 24,44 4,20 14,6 24,14 34,6 44,20 fill #ff6a8a\n"
        "picture D 48 48\n  rect 6 6 36 36 r 8 fill #6ab0ff\n"
        "picture E 48 48\n  poly 24,4 44,42 4,42 fill #80d080\n",
        "Emojis", 256);
    auto data = std::make_shared<UIEmojiTextData>();
    for (auto& place : sheet.places) {
        auto sprite = std::make_shared<Sprite>();
        sprite->m_Name = place.name;
        sprite->m_Texture = sheet.texture;
        sprite->m_Rect = place.pixels;
        data->list.push_back(
            {std::string(UIEmojiText::EMOJI_START_CODE) + place.name + std::string(UIEmojiText::EMOJI_END_CODE),
             sprite});
    }
    return data;
}

TexturePtr Draw(const std::string& shapes, const std::string& name) {
    return std::make_shared<Texture>(VectorPicture::Read("picture one " + shapes, name).at(0).Draw(1), name);
}
// Copies, as the view may lie over a string that ends with the caller's expression.
std::shared_ptr<Bytes> AsBytes(ByteView bytes) { return std::make_shared<Bytes>(bytes.Copy()); }

// Paths and the functions that make their assets. A maker captures nothing, so that it fits a
// plain function pointer, and runs only when Install's source is asked for its path.
const std::map<std::string, Asset (*)()>& Resources() {
    static const std::map<std::string, Asset (*)()> resources{
        {"SWF/g_ef_bill", [] { return Asset(std::make_shared<Bytes>(StarAnimation())); }},
        {"SWF/g_ef_bill_pack",
         [] { return Asset(Draw("128 128\n  star 64 64 60 26 5 fill #ffe070 #ff9a40", "g_ef_bill_pack")); }},
        {"Layout/m_scratch/over_image",
         [] {
             return Asset(
                 Draw("480 300\n  rect 0 0 480 300 fill #c8ccd8 #8a90a4\n  text 240,150 SCRATCH size 60 fill "
                      "#ffffff",
                      "over_image"));
         }},
        {"Sample/ImageFont/FontTexGen/FTG_UV", [] { return Asset(AsBytes(FontSlices())); }},
        {"Sample/ImageFont/FontTexGen/FTG0", [] { return Asset(FontPage(0).texture); }},
        {"Sample/ImageFont/FontTexGen/FTG1", [] { return Asset(FontPage(1).texture); }},
        {"Sample/Layout/testface/test_dl_pack_base", [] { return Asset(Faces().texture); }},
        {"Sample/Layout/testface/test_dl_pack_uvlist",
         [] {
             const Texture& texture = *Faces().texture;
             return Asset(AsBytes("test_dl_pack," + ToText(texture.Width()) + "," + ToText(texture.Height()) + "\n" +
                                  Faces().slices));
         }},
        {UIEmojiText::EMOJI_DATA_PATH, [] { return Asset(Emojis()); }},
        {"card_name_sample",
         [] {
             return Asset(
                 Draw("320 76\n  rect 0 8 320 60 r 20 fill #203060c0\n  text 160,38 SAMPLE size 40 fill "
                      "#ffe9a0",
                      "card_name_sample"));
         }},
        {"samples/numbers",
         [] {
             std::string shapes = "500 300\n  rect 0 0 500 300 fill #30406a #60305a";
             // Fifteen numbers in cells of 100, five to a row: 7 has its middle at (250, 150). The
             // mesh sprite sample cuts the picture by these cells.
             for (int32_t i = 0; i < 15; ++i)
                 shapes += "\n  circle " + ToText(50 + i % 5 * 100) + " " + ToText(50 + i / 5 * 100) +
                           " 44 fill #5a8ad0\n  text " + ToText(50 + i % 5 * 100) + "," + ToText(50 + i / 5 * 100) +
                           " " + ToText(i) + " size 50 fill #ffffff";
             return Asset(Draw(shapes, "numbers"));
         }},
        {"samples/ring",
         [] { return Asset(Draw("100 100\n  circle 50 50 40 fill #ff9a60 stroke 10 #ffe0a0", "ring")); }},
    };
    return resources;
}

// Gives empty bytes for a name it doesn't know, which Path takes as "no such file".
Bytes MakeFile(const std::string& name) {
    if (name == "SampleParam1.bytes") {
        Bytes counted(300);
        for (size_t i = 0; i < counted.size(); ++i) counted[i] = static_cast<uint8_t>(i);
        return counted;
    }
    if (name == "SampleParam2.bytes") return ByteView("sample,1\nvalues,2\n").Copy();
    if (name == "msg_common_jp.bytes")
        return MessageFile({{"greeting", "こんにちは、{%0}さん。"},
                            {"sum", "{%0}と{%1}で{%2}になります。"},
                            {"long", "この文章は、一文字ずつ画面に現れます。速さを変えて確かめてください。"}});
    if (name == "g_ef_bill.bytes") return StarAnimation();
    if (name == "g_ef_bill_pack.png") {
        auto texture = ResourceStore::Load("SWF/g_ef_bill_pack").As<Texture>();
        return EncodePng({texture->Width(), texture->Height(), texture->Pixels()});
    }
    if (name.ends_with(".assetbundle")) {
        const std::string layout =
            ReadTextFile(JoinPath(Folders().shipped, "layouts/home_btn/root_home_btn.layout")).ValueOr({});
        return AssetBundle::Pack({{"root_home_btn_layout_root.layout", ByteView(layout)}, {name + ".txt", "sample"}});
    }
    // The character after "movie_0" becomes the number in the film: "movie_03.usm" shows 3. The
    // two tests together make sure that there is such a character.
    if (name.starts_with("movie_0") && name.ends_with(".usm")) return Film(name[7]);
    return {};
}
}  // namespace

void SampleFiles::Install() {
    ResourceStore::AddSource([](const std::string& path) -> Asset {
        static std::map<std::string, Asset> made;
        auto found = Resources().find(path);
        if (found == Resources().end()) return nullptr;
        // An asset is made once and kept, so later loads of the path get the same one.
        Asset& asset = made[path];
        if (!asset) asset = found->second();
        return asset;
    });
}
TexturePtr SampleFiles::Picture(const std::string& name) { return ResourceStore::Load(name).As<Texture>(); }

std::string SampleFiles::Path(const std::string& name) {
    const std::string path = JoinPath(Folders().cache, "samples/" + name);
    // A file already in the cache is taken as it is. After a change in MakeFile the new content
    // appears only once the old file is gone.
    if (FileExists(path)) return path;
    const Bytes bytes = MakeFile(name);
    if (bytes.empty()) return {};
    auto written = WriteFile(path, bytes);
    if (!written) LogWarning(written.Error());
    return written ? path : std::string();
}
std::string SampleFiles::Address(const std::string& name) {
    const std::string path = Path(name);
    return path.empty() ? path : "file://" + std::filesystem::absolute(path).string();
}
