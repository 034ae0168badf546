#include "engine/render/FontFace.h"

#include <GLES3/gl3.h>
#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <filesystem>
#include <mutex>
#include <unordered_map>

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/render/FontWork.h"
#include "engine/render/Graphics.h"

namespace {
constexpr int32_t ATLAS_SIZE = 2048;

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) LogError("FreeType does not start");
        return made;
    }();
    return library;
}

// One byte a pixel; it reads as white with that alpha. Filled in rows of glyphs.
class GlyphAtlas : public Texture {
public:
    GlyphAtlas() : Texture(ATLAS_SIZE, ATLAS_SIZE) { m_Name = "Glyphs"; }

    void Empty() {
        m_Bytes = NoBytes();
        m_First = 0, m_End = RowsInUse();
        m_X = m_Y = m_RowHeight = 0;
    }
    bool Place(int32_t width, int32_t height, int32_t& x, int32_t& y) {
        if (m_X + width + 1 > ATLAS_SIZE) m_X = 0, m_Y += m_RowHeight + 1, m_RowHeight = 0;
        if (width + 1 > ATLAS_SIZE || m_Y + height + 1 > ATLAS_SIZE) return false;
        x = m_X, y = m_Y;
        m_X += width + 1;
        m_RowHeight = std::max(m_RowHeight, height);
        m_First = std::min(m_First, y), m_End = std::max(m_End, y + height);
        return true;
    }
    uint8_t* At(int32_t x, int32_t y) { return &m_Bytes[size_t(y) * ATLAS_SIZE + size_t(x)]; }

    std::vector<Color32> Pixels() const override {
        std::vector<Color32> pixels;
        for (uint8_t alpha : std::span(m_Bytes.get(), size_t(ATLAS_SIZE) * ATLAS_SIZE))
            pixels.emplace_back(255, 255, 255, alpha);
        return pixels;
    }
    uint32_t Upload() override {
        if (!Graphics::IsStarted()) return 0;
        bool isNew = !IsUploaded();
        if (!isNew && m_First >= m_End) return m_Gl;
        if (isNew) MakeGl();
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, m_Gl);
        if (isNew) {
            glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, ATLAS_SIZE, ATLAS_SIZE);
            for (GLenum channel :
                 {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
                glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
            m_First = 0, m_End = RowsInUse();
        }
        if (m_First < m_End)
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, m_First, ATLAS_SIZE, m_End - m_First, GL_RED, GL_UNSIGNED_BYTE,
                            At(0, m_First));
        m_First = ATLAS_SIZE, m_End = 0;
        return m_Gl;
    }

private:
    // The system gives the memory of a row only when something is written there.
    using Memory = std::unique_ptr<uint8_t[], decltype(&std::free)>;
    static Memory NoBytes() { return {static_cast<uint8_t*>(std::calloc(ATLAS_SIZE, ATLAS_SIZE)), &std::free}; }
    int32_t RowsInUse() const { return std::min(m_Y + m_RowHeight + 1, ATLAS_SIZE); }
    Memory m_Bytes = NoBytes();
    int32_t m_X = 0, m_Y = 0, m_RowHeight = 0;
    int32_t m_First = ATLAS_SIZE, m_End = 0;  // rows that the graphics processor does not have yet
};

const std::shared_ptr<GlyphAtlas>& TheAtlas() {
    static auto atlas = std::make_shared<GlyphAtlas>();
    return atlas;
}
uint32_t g_AtlasVersion = 1;
float g_PixelsPerUnit = 1;

const char* const STANDARD_FILES[] = {
    "/usr/share/fonts/opentype/mplus/Mplus1-Medium.otf", "/usr/share/fonts/truetype/mplus/Mplus1-Medium.ttf",
    "/usr/share/fonts/truetype/fonts-japanese-gothic.ttf", "/system/fonts/NotoSansCJK-Regular.ttc"};
}  // namespace

namespace {
// Letters that stand side by side in the order of the text. Not so marks that join the letter before them, scripts that
// join or turn round, and what steers the order.
bool IsPlain(char32_t c) {
    static constexpr struct {
        char32_t first, last;
    } RANGES[] = {{0x20, 0x2ff},    {0x370, 0x482},   {0x48a, 0x58f},   {0x1e00, 0x200a},  {0x2010, 0x2029},
                  {0x202f, 0x205f}, {0x20a0, 0x20cf}, {0x2100, 0x3029}, {0x3030, 0x3098},  {0x309b, 0xa4cf},
                  {0xac00, 0xd7a3}, {0xf900, 0xfaff}, {0xff00, 0xffef}, {0x20000, 0x3ffff}};
    for (auto& range : RANGES)
        if (c <= range.last) return c >= range.first;
    return false;
}
uint32_t PixelSize(float size) { return uint32_t(std::clamp(ToInt(size * g_PixelsPerUnit + 0.5f), 1, 512)); }
}  // namespace

struct FontFace::Data {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    std::string path;
    float unitsPerEm = 1000;
    float ascent = 1, descent = 0;  // em
    FontFacePtr bold;               // the family's own bold face, when there is one
    bool boldSought = false;
    std::unordered_map<uint32_t, std::unique_ptr<std::array<FontCharacter, 256>>> characters;  // by their upper bits
    std::array<FontCharacter, 256>* lastCharacters = nullptr;
    uint32_t lastPage = 0;
    std::vector<std::unique_ptr<GlyphPictures>> sizes;
    uint32_t sizesVersion = 0;

    ~Data() {
        if (shaper) hb_font_destroy(shaper);
        if (face) FT_Done_Face(face);
    }
    const FontCharacter* Page(char32_t character) {
        uint32_t page = character >> 8;
        if (lastCharacters && page == lastPage) return lastCharacters->data();
        auto& found = characters[page];
        if (!found) {
            found = std::make_unique<std::array<FontCharacter, 256>>();
            for (uint32_t i = 0; i < 256 && face; ++i) {
                FontCharacter& one = (*found)[i];
                const char32_t drawn = (page << 8 | i) == PLAIN_LESS ? U'<' : page << 8 | i;
                one.glyph = FT_Get_Char_Index(face, drawn);
                one.plain = one.glyph && IsPlain(drawn);
                one.advance = float(hb_font_get_glyph_h_advance(shaper, one.glyph)) / unitsPerEm;
            }
        }
        lastCharacters = found.get(), lastPage = page;
        return found->data();
    }
    // The glyphs drawn at a size, or none.
    GlyphPictures& OfSize(float size, bool thicken) {
        uint32_t key = PixelSize(size) << 1 | uint32_t(thicken);
        if (sizesVersion != g_AtlasVersion) sizes.clear(), sizesVersion = g_AtlasVersion;
        for (size_t i = 0; i < sizes.size(); ++i)
            if (sizes[i]->key == key) {
                if (i) std::swap(sizes[i], sizes[i - 1]);  // those in use come first
                return *sizes[i ? i - 1 : 0];
            }
        sizes.push_back(std::make_unique<GlyphPictures>(
            GlyphPictures{key, std::vector<int32_t>(size_t(face ? face->num_glyphs : 0) + 1), {}, {}}));
        return *sizes.back();
    }
    FontFacePtr Bold() {
        if (!boldSought) {
            boldSought = true;
            size_t at = path.rfind("Medium");
            if (at == std::string::npos) at = path.rfind("Regular");
            if (at != std::string::npos) {
                std::string other = path.substr(0, at) + "Bold" + std::string(Extension(path));
                if (FileExists(other)) bold = Load(other);
            }
        }
        return bold;
    }
};

FontFace::FontFace() : m_Data(std::make_unique<Data>()) {}
FontFace::~FontFace() = default;

FontFacePtr FontFace::Load(const std::string& path, std::string name) {
    FontFacePtr font(new FontFace);
    Data& data = *font->m_Data;
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(path.c_str());
    if (!blob || FT_New_Face(Library(), path.c_str(), 0, &data.face)) {
        if (blob) hb_blob_destroy(blob);
        LogError("the font " + path + " cannot be read");
        return nullptr;
    }
    hb_face_t* face = hb_face_create(blob, 0);
    data.shaper = hb_font_create(face);
    data.unitsPerEm = float(hb_face_get_upem(face));
    data.ascent = float(data.face->ascender) / data.unitsPerEm;
    data.descent = -float(data.face->descender) / data.unitsPerEm;
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    data.path = path;
    font->m_Name = name.empty() ? std::string(WithoutExtension(FileName(path))) : std::move(name);
    return font;
}

const FontFacePtr& FontFace::Standard() {
    static FontFacePtr standard = [] {
        for (const char* file : STANDARD_FILES)
            if (FileExists(file))
                if (FontFacePtr font = Load(file)) return font;
        // Any face with Japanese letters, else any at all.
        FontFacePtr some;
        for (auto& file : ListFiles("/usr/share/fonts")) {
            auto kind = Extension(file);
            if (kind != ".otf" && kind != ".ttf" && kind != ".ttc") continue;
            FontFacePtr font = Load(file);
            if (font && FontWork::Has(*font, U'あ')) return font;
            if (!some) some = font;
        }
        LogError("no font with Japanese letters is installed (the package fonts-mplus has one)");
        if (!some) some = FontFacePtr(new FontFace);
        return some;
    }();
    return standard;
}

float FontFace::Ascent(float size) const { return size * m_Data->ascent; }
float FontFace::Descent(float size) const { return size * m_Data->descent; }
float FontFace::LineHeight(float size) const { return Ascent(size) + Descent(size); }

LetterImage FontFace::DrawLetters(std::string_view text, float pixels) {
    static std::mutex mutex;
    std::lock_guard lock(mutex);
    static const FT_Face face = [] {  // the shared ones belong to the main thread
        FontFacePtr bold = Standard()->m_Data->Bold();
        FT_Library library = nullptr;
        FT_Face made = nullptr;
        if (!FT_Init_FreeType(&library))
            FT_New_Face(library, (bold ? bold : Standard())->m_Data->path.c_str(), 0, &made);
        return made;
    }();
    LetterImage image;
    if (!face) return image;
    FT_Set_Pixel_Sizes(face, 0, uint32_t(std::clamp(ToInt(pixels + 0.5f), 1, 512)));
    struct Glyph {
        int32_t x, top, width, height;
        std::vector<uint8_t> rows;
    };
    std::vector<Glyph> glyphs;
    int32_t pen = 0, top = 0, bottom = 0, left = 0, right = 0;
    for (size_t at = 0; at < text.size();) {
        if (FT_Load_Char(face, NextCharacter(text, at), FT_LOAD_RENDER | FT_LOAD_NO_HINTING)) continue;
        const FT_GlyphSlot slot = face->glyph;
        const FT_Bitmap& bitmap = slot->bitmap;
        Glyph glyph{pen + slot->bitmap_left, slot->bitmap_top, int32_t(bitmap.width), int32_t(bitmap.rows), {}};
        for (int32_t row = 0; row < glyph.height; ++row)
            glyph.rows.insert(glyph.rows.end(), bitmap.buffer + ptrdiff_t(row) * bitmap.pitch,
                              bitmap.buffer + ptrdiff_t(row) * bitmap.pitch + glyph.width);
        pen += int32_t(slot->advance.x / 64);
        if (glyph.width && glyph.height) {
            const bool first = glyphs.empty();
            top = first ? glyph.top : std::max(top, glyph.top);
            bottom = first ? glyph.top - glyph.height : std::min(bottom, glyph.top - glyph.height);
            left = first ? glyph.x : std::min(left, glyph.x), right = std::max(right, glyph.x + glyph.width);
            glyphs.push_back(std::move(glyph));
        }
    }
    image.width = right - left, image.height = top - bottom;
    image.coverage.resize(size_t(image.width) * size_t(image.height));
    for (const Glyph& glyph : glyphs)
        for (int32_t row = 0; row < glyph.height; ++row)
            for (int32_t x = 0; x < glyph.width; ++x) {
                uint8_t& pixel =
                    image.coverage[size_t(top - glyph.top + row) * size_t(image.width) + size_t(glyph.x - left + x)];
                pixel = std::max(pixel, glyph.rows[size_t(row) * size_t(glyph.width) + size_t(x)]);
            }
    return image;
}

const TexturePtr& FontFace::Atlas() {
    static const TexturePtr atlas = TheAtlas();
    return atlas;
}
uint32_t FontFace::AtlasVersion() { return g_AtlasVersion; }

void FontFace::SetPixelsPerUnit(float pixels) {
    pixels = std::clamp(pixels, 0.25f, 4.0f);
    if (std::abs(pixels - g_PixelsPerUnit) < 0.001f) return;
    g_PixelsPerUnit = pixels;
    TheAtlas()->Empty();
    ++g_AtlasVersion;
}

const FontCharacter* FontWork::Page(FontFace& face, char32_t character) { return face.Work().Page(character); }
bool FontWork::Has(FontFace& face, char32_t character) { return Character(face, character).glyph != 0; }

FontFace* FontWork::FaceFor(FontFace& face, char32_t character) {
    if (Has(face, character)) return &face;
    static std::vector<FontFacePtr> others = [] {
        std::vector<FontFacePtr> all;
        for (const char* file :
             {"/usr/share/fonts/truetype/fonts-japanese-gothic.ttf", "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"})
            if (FileExists(file))
                if (FontFacePtr font = FontFace::Load(file)) all.push_back(font);
        return all;
    }();
    for (auto& other : others)
        if (Has(*other, character)) return other.get();
    return &face;
}

void FontWork::Shape(FontFace& face, std::u32string_view run, std::vector<FontGlyph>& glyphs) {
    FontFace::Data& data = face.Work();
    if (!data.shaper) return;
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(run.data()), int(run.size()), 0, int(run.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    // Each letter keeps its glyph and width, also in Latin: places in a text are counted on its glyphs.
    static const hb_feature_t OFF[] = {{HB_TAG('k', 'e', 'r', 'n'), 0, 0, HB_FEATURE_GLOBAL_END},
                                       {HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},
                                       {HB_TAG('c', 'l', 'i', 'g'), 0, 0, HB_FEATURE_GLOBAL_END},
                                       {HB_TAG('c', 'a', 'l', 't'), 0, 0, HB_FEATURE_GLOBAL_END}};
    hb_shape(data.shaper, buffer, OFF, std::size(OFF));
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i)
        glyphs.push_back({infos[i].codepoint,
                          infos[i].cluster,
                          float(places[i].x_advance) / data.unitsPerEm,
                          {float(places[i].x_offset) / data.unitsPerEm, float(places[i].y_offset) / data.unitsPerEm}});
}

FontFace* FontWork::BoldOf(FontFace& face) { return face.Work().Bold().get(); }

const GlyphPictures& FontWork::Pictures(FontFace& face, float size, bool thicken) {
    return face.Work().OfSize(size, thicken);
}

const GlyphPicture& FontWork::Picture(FontFace& face, uint32_t glyph, float size, bool thicken) {
    static const GlyphPicture none;
    FontFace::Data* data = &face.Work();
    if (!data->face) return none;
    uint32_t pixels = PixelSize(size);
    GlyphPictures& known = data->OfSize(size, thicken);
    if (glyph >= known.places.size()) return none;
    int32_t& index = known.places[glyph];
    if (index) return known.list[size_t(index - 1)];
    known.list.emplace_back();
    index = int32_t(known.list.size());
    GlyphPicture& picture = known.list.back();

    FT_Set_Pixel_Sizes(data->face, 0, pixels);
    if (FT_Load_Glyph(data->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return picture;
    FT_GlyphSlot slot = data->face->glyph;
    if (thicken) FT_Outline_Embolden(&slot->outline, FT_Pos(pixels) * 64 / 24);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return picture;
    const FT_Bitmap& bitmap = slot->bitmap;
    auto width = int32_t(bitmap.width), height = int32_t(bitmap.rows), x = 0, y = 0;
    if (!width || !height) return picture;
    // A pixel of nothing around each glyph keeps its edges soft.
    if (!TheAtlas()->Place(width + 2, height + 2, x, y)) {
        TheAtlas()->Empty();
        ++g_AtlasVersion;
        if (!TheAtlas()->Place(width + 2, height + 2, x, y)) return none;
        return Picture(face, glyph, size, thicken);
    }
    for (int32_t row = 0; row < height; ++row)
        std::memcpy(TheAtlas()->At(x + 1, y + height - row), bitmap.buffer + ptrdiff_t(row) * bitmap.pitch,
                    size_t(width));
    float em = 1.0f / float(pixels), texel = 1.0f / ATLAS_SIZE;
    picture.box = {float(slot->bitmap_left - 1) * em, float(slot->bitmap_top - height - 1) * em, float(width + 2) * em,
                   float(height + 2) * em};
    const float left = std::min(known.around.x, picture.box.x), low = std::min(known.around.y, picture.box.y);
    known.around = {left, low, std::max(known.around.XMax(), picture.box.XMax()) - left,
                    std::max(known.around.YMax(), picture.box.YMax()) - low};
    picture.uv = {float(x) * texel, float(y) * texel, float(width + 2) * texel, float(height + 2) * texel};
    return picture;
}
