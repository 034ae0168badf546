#include "engine/render/TextLayout.h"

#include "engine/base/Text.h"
#include "engine/render/FontWork.h"

namespace {
struct Look {
    FontFace* face = nullptr;
    float size = 0;  // 0 = the text's own
    bool bold = false, thicken = false, italic = false, colored = false;
    Color color;
    bool operator==(const Look&) const = default;
};

// One glyph, or a character without one (a line feed).
struct Item {
    char32_t character;
    int32_t unit;
    uint32_t glyph;
    float advance;  // em
    Vec2 offset;
    uint32_t look;
};

struct Line {
    size_t first, end;
    float width;   // without blanks at its end
    float height;  // of its largest letters, for a size of its own
    float ascent;
};

// Yellow and red are softer than their names say, to be read on dark panels.
constexpr struct {
    std::string_view name;
    uint32_t rgb;
} COLORS[] = {{"aqua", 0x00ffff},   {"black", 0x000000},     {"blue", 0x0000ff},    {"brown", 0xa52a2a},
              {"cyan", 0x00ffff},   {"darkblue", 0x0000a0},  {"fuchsia", 0xff00ff}, {"green", 0x008000},
              {"grey", 0x808080},   {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},    {"magenta", 0xff00ff},
              {"maroon", 0x800000}, {"navy", 0x000080},      {"olive", 0x808000},   {"orange", 0xffa500},
              {"purple", 0x800080}, {"red", 0xff6b6b},       {"silver", 0xc0c0c0},  {"teal", 0x008080},
              {"white", 0xffffff},  {"yellow", 0xffd966}};

bool ReadColor(std::string_view text, Color& color) {
    if (text.starts_with('"') && text.ends_with('"') && text.size() > 1) text = text.substr(1, text.size() - 2);
    if (text.starts_with('#')) {
        uint32_t value = 0;
        for (char c : text.substr(1)) {
            int digit = c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
            if (digit < 0) return false;
            value = value << 4 | uint32_t(digit);
        }
        if (text.size() == 7)
            value = value << 8 | 255;
        else if (text.size() != 9)
            return false;
        color = Color32(uint8_t(value >> 24), uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value));
        return true;
    }
    for (auto& named : COLORS)
        if (named.name == text) {
            color = Color32(uint8_t(named.rgb >> 16), uint8_t(named.rgb >> 8), uint8_t(named.rgb));
            return true;
        }
    return false;
}

// Lines begin on whole units.
float Whole(float v) { return float(int32_t(v + (v < 0 ? -0.5f : 0.5f))); }

// Blanks where a line may be broken and that do not count at its end.
bool IsBreakingBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool IsWord(char32_t c) { return c < 0x2e80 && !IsBreakingBlank(c) && c != '-' && c != '\n'; }
// Letters that may not begin, or end, a line.
bool MayNotBegin(char32_t c) {
    return std::u32string_view(
               U"、。，．・：；？！」』）】〕》〉］｝ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々…‥〜～％,.!?)]}:;"
               U"\u00a0")
               .find(c) != std::u32string_view::npos;
}
bool MayNotEnd(char32_t c) {
    return std::u32string_view(U"「『（【〔《〈［｛([{\u00a0").find(c) != std::u32string_view::npos;
}
bool MayBreakBetween(char32_t a, char32_t b) {
    if (IsBreakingBlank(b)) return false;  // blanks hang over the end
    if (IsBreakingBlank(a) || a == '-') return b != 0xa0;
    return !(IsWord(a) && IsWord(b)) && !MayNotEnd(a) && !MayNotBegin(b);
}

class Composer {
public:
    Composer(std::string_view text, const TextStyle& style)
        : m_Style(style), m_Font(style.m_Font ? style.m_Font : FontFace::Standard()) {
        m_Looks.clear(), m_Items.clear();
        Parse(text);
    }

    // Breaks into lines at this font size.
    void Break(float size, float width) {
        m_Size = size;
        m_Shrunk = size / float(std::max(m_Style.m_BestFit ? m_Style.m_SizeMax : m_Style.m_Size, 1));
        m_Lines.clear();
        if (m_Looks.size() == 1 && m_Items[0].character != '\n') {  // most texts: one look, one line
            float ink = m_Ink * SizeOf(m_Items[0]);
            if (!m_Style.m_Wrap || ink <= width + 0.01f) return AddLine(0, m_Items.size(), ink);
        }
        size_t first = 0, breakAt = 0;
        float pen = 0, inked = 0, inkedAtBreak = 0, penAtBreak = 0;
        for (size_t i = 0; i < m_Items.size(); ++i) {
            const Item& item = m_Items[i];
            if (item.character == '\n') {
                AddLine(first, i + 1, inked);
                first = i + 1, breakAt = first, pen = inked = 0;
                continue;
            }
            if (i > first && MayBreakBetween(m_Items[i - 1].character, item.character))
                breakAt = i, inkedAtBreak = inked, penAtBreak = pen;
            float advance = item.advance * SizeOf(item);
            bool blank = IsBreakingBlank(item.character);
            if (m_Style.m_Wrap && !blank && i > first && pen + advance > width + 0.01f) {
                if (breakAt <= first)
                    breakAt = i, inkedAtBreak = inked, penAtBreak = pen;  // a word too long for a line
                AddLine(first, breakAt, inkedAtBreak);
                first = breakAt;
                pen -= penAtBreak;
                inked = pen;
            }
            pen += advance;
            if (!blank) inked = pen;
        }
        AddLine(first, m_Items.size(), inked);
    }
    // What stands in the middle of a box for one line does not break there, it shrinks: to half its size at most.
    bool IsTooLongForLine(std::string_view text, float room) const {
        return m_Lines.size() > 1 && m_Style.m_Anchor / 3 == 1 && Height(2) > room && text.find('\n') == text.npos;
    }
    // The largest size at which everything fits.
    float FindSize(Vec2 room) {
        int32_t low = std::max(1, std::min(m_Style.m_SizeMin, m_Style.m_SizeMax)),
                high = std::max(low, m_Style.m_SizeMax);
        while (low < high) {
            int32_t middle = (low + high + 1) / 2;
            Break(float(middle), room.x);
            if (Height() <= room.y + 0.01f && Width() <= room.x + 0.01f)
                low = middle;
            else
                high = middle - 1;
        }
        return float(low);
    }

    float Width() const {
        float width = 0;
        for (auto& line : m_Lines) width = std::max(width, line.width);
        return width;
    }
    float Height(size_t lines = SIZE_MAX) const {
        float height = 0;
        lines = std::min(lines, m_Lines.size());
        for (size_t i = 0; i < lines; ++i)
            height += i + 1 < lines ? m_Lines[i].height * m_Style.m_LineSpacing : m_Lines[i].height;
        return height;
    }

    float SizeOf(const Item& item) const {
        float own = m_Looks[item.look].size;
        return own > 0 ? own * std::min(m_Shrunk, 1.0f) : m_Size;
    }

    const TextStyle& m_Style;
    FontFacePtr m_Font;
    float m_Size = 0, m_Shrunk = 1;
    float m_End = 0, m_Ink = 0;  // width of everything on one line, in em, with and without the blanks at its end

    // One text is laid out at a time: they all use the same memory.
    static inline std::vector<Look> m_Looks;
    static inline UnsetVector<Item> m_Items;
    static inline std::vector<Line> m_Lines;

private:
    void AddLine(size_t first, size_t end, float width) {
        float size = first == end ? m_Size : SizeOf(m_Items[first]);
        if (m_Looks.size() > 1)
            for (size_t i = first; i < end; ++i) size = std::max(size, SizeOf(m_Items[i]));
        m_Lines.push_back({first, end, width, m_Font->LineHeight(size), m_Font->Ascent(size)});
    }

    struct Tag {
        std::string_view name;
        Look before;
    };
    // Reads a tag at the start of the text; 0 when there is none that is known.
    size_t ReadTag(std::string_view text, Look& look, std::vector<Tag>& open) {
        size_t end = text.find('>');
        if (end == std::string_view::npos || end > 64) return 0;
        std::string_view tag = text.substr(1, end - 1);
        bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        std::string_view name = tag.substr(0, tag.find_first_of("= ")), value;
        if (name.size() < tag.size() && tag[name.size()] == '=') value = tag.substr(name.size() + 1);
        static constexpr std::string_view KNOWN[] = {"color", "b", "i", "size", "material", "quad"};
        auto known = std::find(std::begin(KNOWN), std::end(KNOWN), name);
        if (known == std::end(KNOWN)) return 0;
        if (closes) {
            for (size_t i = open.size(); i-- > 0;)
                if (open[i].name == name) {
                    look = open[i].before;
                    open.resize(i);
                    return end + 1;
                }
            return end + 1;
        }
        Look before = look;
        if (name == "b")
            look.bold = true;
        else if (name == "i")
            look.italic = true;
        else if (name == "color") {
            if (!ReadColor(value, look.color)) return 0;
            look.colored = true;
        } else if (name == "size") {
            int32_t size = 0;
            for (char c : value) {
                if (c < '0' || c > '9') return 0;
                size = std::min(size * 10 + c - '0', 1000);
            }
            if (size <= 0) return 0;
            look.size = float(size);
        }
        if (name != "quad") open.push_back({*known, before});
        return end + 1;
    }

    void Parse(std::string_view text) {
        Look look;
        look.bold = m_Style.m_Bold, look.italic = m_Style.m_Italic;
        std::vector<Tag> open;
        int32_t unit = 0;
        const FontCharacter* page = nullptr;
        uint32_t pageNow = UINT32_MAX;
        // Letters that have no say in each other's shape are placed at once; a run with others is shaped as a whole.
        size_t first = 0;
        bool joined = false;
        auto flush = [&] {
            if (first == m_Items.size()) return;
            if (joined) {
                ShapeAgain(first, *look.face);
                m_End = 0;
                for (const Item& item : m_Items)
                    if (m_End += item.advance; !IsBreakingBlank(item.character)) m_Ink = m_End;
            }
            m_Looks.push_back(look);
            first = m_Items.size(), joined = false;
        };
        for (size_t at = 0; at < text.size();) {
            if (text[at] == '<' && m_Style.m_RichText) {
                Look next = look;
                if (size_t length = ReadTag(text.substr(at), next, open)) {
                    flush();
                    look = next;
                    unit += int32_t(length);
                    at += length;
                    continue;
                }
            }
            char32_t c = uint8_t(text[at]) < 0x80 ? char32_t(text[at++]) : NextCharacter(text, at);
            int32_t here = unit;
            unit += c > 0xffff ? 2 : 1;
            if (c == '\r') continue;
            if (c == PLAIN_LESS) c = '<';
            if (c == '\n') {
                flush();
                m_Items.push_back({c, here, 0, 0, {}, uint32_t(m_Looks.size())});
                flush();
                continue;
            }
            FontFace* face = m_Font.get();
            if (c >> 8 != pageNow) page = FontWork::Page(*face, c), pageNow = c >> 8;
            FontCharacter one = page[c & 255];
            if (!one.glyph || look.bold) {
                face = FontWork::FaceFor(*face, c);
                FontFace* bold = look.bold ? FontWork::BoldOf(*face) : nullptr;
                if (bold) face = bold;
                look.thicken = look.bold && !bold;
                one = FontWork::Character(*face, c);
            }
            if (face != look.face) flush(), look.face = face;
            joined |= !one.plain;
            Item& item = m_Items.emplace_back();  // written in place: a copy would wait for these small stores
            item.character = c, item.unit = here, item.glyph = one.glyph, item.advance = one.advance;
            item.offset = {}, item.look = uint32_t(m_Looks.size());
            m_End += one.advance;
            if (!IsBreakingBlank(c)) m_Ink = m_End;
        }
        flush();
    }

    void ShapeAgain(size_t first, FontFace& face) {
        static std::u32string run;
        static std::vector<Item> items;
        static std::vector<FontGlyph> glyphs;
        run.clear(), glyphs.clear();
        items.assign(m_Items.begin() + ptrdiff_t(first), m_Items.end());
        for (const Item& item : items) run += item.character;
        FontWork::Shape(face, run, glyphs);
        m_Items.resize(first);
        for (const FontGlyph& glyph : glyphs) {
            Item item = items[glyph.cluster];
            item.glyph = glyph.id, item.advance = glyph.advance, item.offset = glyph.offset;
            m_Items.push_back(item);
        }
    }
};
}  // namespace

bool TextLayout::BuildLine(std::string_view text, const TextStyle& style, const Rect& rect,
                           UnsetVector<CanvasQuad>& glyphs, Rect& around) {
    if (style.m_Bold || style.m_BestFit || style.m_Size <= 0) return false;
    while (text.ends_with(' ') || text.ends_with("　"))  // at the end blanks take no room
        text.remove_suffix(text.back() == ' ' ? 1 : 3);
    FontFace& face = style.m_Font ? *style.m_Font : *FontFace::Standard();
    const auto size = float(style.m_Size);
    const GlyphPictures& pictures = FontWork::Pictures(face, size, false);
    const float ascent = face.Ascent(size), height = ascent + face.Descent(size);
    const float top = rect.YMax() - float(style.m_Anchor / 3) / 2 * (rect.height - height);
    const float base = Whole(top - ascent), left = Whole(rect.x), lean = style.m_Italic ? 0.2f : 0;
    const Color32 color = style.m_Color;
    const bool leans = style.m_Italic, marks = style.m_RichText;
    glyphs.resize(text.size());
    CanvasQuad* out = glyphs.data();
    const Float4 scale{size, size, size, size};
    Float4 pen{left, base, 0, 0};
    Float4 ems{};
    const int32_t* places = pictures.places.data();
    const GlyphPicture* list = pictures.list.data();
    const FontCharacter* page = nullptr;
    uint32_t pageNow = UINT32_MAX;
    for (size_t at = 0; at < text.size();) {
        char32_t c = uint8_t(text[at]);
        if (c >= 0x80) {
            size_t next = at;  // `at` itself stays in a register
            c = NextCharacter(text, next), at = next;
        } else {
            ++at;
        }
        if (c == '<' && marks) return false;
        if (c >> 8 != pageNow) [[unlikely]]
            page = FontWork::Page(face, c), pageNow = c >> 8;
        const FontCharacter& one = page[c & 255];
        const int32_t drawn = one.plain ? places[one.glyph] : 0;
        if (!drawn) return false;
        const GlyphPicture& picture = list[drawn - 1];
        const Float4 box = Load4(&picture.box) * scale, advance{one.advance, 0, 0, 0};
        Float4 place = pen;
        if (leans) [[unlikely]]
            place[0] += box[1] * lean;
        Store4(&out->box, box + place);
        Store4(&out->uv, Load4(&picture.uv));
        out->lean = lean, out->color = color;
        out += picture.uv.width > 0;  // blanks leave nothing
        pen += advance * scale, ems += advance;
    }
    const float end = ems[0];
    if (style.m_Wrap && end * size > rect.width + 0.01f) return false;
    glyphs.resize(size_t(out - glyphs.data()));
    const Rect& most = pictures.around;
    around = {left + (most.x + most.y * lean) * size, base + most.y * size,
              pen[0] - left + (most.width + most.height * lean) * size, most.height * size};
    if (int32_t column = style.m_Anchor % 3) {
        const float move = Whole(rect.x + float(column) / 2 * (rect.width - end * size)) - left;
        for (CanvasQuad& glyph : glyphs) glyph.box.x += move;
        around.x += move;
    }
    return true;
}

void TextLayout::Build(std::string_view text, const TextStyle& style, const Rect& rect) {
    // A full atlas is emptied, and the glyphs placed before that are gone: then once more from the start.
    for (int attempt = 0; attempt < 2; ++attempt) {
        m_AtlasVersion = FontFace::AtlasVersion();
        BuildOnce(text, style, rect);
        if (!IsStale()) return;
    }
}

void TextLayout::BuildOnce(std::string_view text, const TextStyle& style, const Rect& rect) {
    m_Glyphs.clear(), m_Vertices.clear(), m_Characters.clear();
    m_LineCount = 0, m_UsedSize = style.m_Size, m_Size = {};
    if (text.empty() || style.m_Size <= 0) return;
    Composer composer(text, style);
    float size = style.m_BestFit ? composer.FindSize(rect.Size()) : float(style.m_Size);
    composer.Break(size, rect.width);
    for (const float least = size / 2; size > least && composer.IsTooLongForLine(text, rect.height);)
        composer.Break(--size, rect.width);
    m_UsedSize = ToInt(size);

    size_t lines = composer.m_Lines.size();
    if (!style.m_Overflow)
        while (lines > 1 && composer.Height(lines) > rect.height + 0.01f) --lines;
    m_LineCount = int32_t(lines);
    m_Size = {composer.Width(), composer.Height(lines)};
    int32_t column = style.m_Anchor % 3, row = style.m_Anchor / 3;
    float top = rect.YMax() - float(row) / 2 * (rect.height - m_Size.y);
    const Item* items = composer.m_Items.data();
    m_Glyphs.resize(composer.m_Items.size());
    m_Characters.resize(composer.m_Items.size());
    CanvasQuad* glyph = m_Glyphs.data();
    TextCharacter* character = m_Characters.data();
    Color32 color;
    uint32_t lookNow = UINT32_MAX;
    float own = 0, lean = 0;
    const GlyphPictures* pictures = nullptr;
    for (size_t l = 0; l < lines; ++l) {
        const Line& line = composer.m_Lines[l];
        float pen = Whole(rect.x + float(column) / 2 * (rect.width - line.width));
        const float base = Whole(top - line.ascent), bottom = top - line.height, height = line.height;
        for (const Item *item = items + line.first, *end = items + line.end; item != end; ++item) {
            if (item->look != lookNow) {
                lookNow = item->look;
                const Look& look = composer.m_Looks[lookNow];
                color = look.colored ? look.color.WithAlpha(look.color.a * style.m_Color.a) : style.m_Color;
                own = composer.SizeOf(*item), lean = look.italic ? 0.2f : 0;
                pictures = item->character != '\n' ? &FontWork::Pictures(*look.face, own, look.thicken) : nullptr;
            }
            const float advance = item->advance * own;
            const GlyphPicture* picture = pictures ? pictures->Find(item->glyph) : nullptr;
            if (!picture && pictures) {
                const Look& look = composer.m_Looks[lookNow];
                picture = &FontWork::Picture(*look.face, item->glyph, own, look.thicken);
                if (IsStale()) return;  // and `pictures` is gone
            }
            *character++ = {item->unit, int32_t(l), {pen, bottom, advance, height}, picture && picture->uv.width > 0};
            if (picture && picture->uv.width > 0) {
                const float low = (picture->box.y + item->offset.y) * own;
                glyph->box = {pen + (picture->box.x + item->offset.x) * own + low * lean, base + low,
                              picture->box.width * own, picture->box.height * own};
                glyph->uv = picture->uv, glyph->lean = lean, glyph->color = color;
                ++glyph;
            }
            pen += advance;
        }
        top -= line.height * style.m_LineSpacing;
    }
    m_Glyphs.resize(size_t(glyph - m_Glyphs.data()));
    m_Characters.resize(size_t(character - m_Characters.data()));
}

const std::vector<MeshVertex>& TextLayout::Vertices() const {
    if (!m_Vertices.empty()) return m_Vertices;
    m_Vertices.reserve(m_Glyphs.size() * 6);
    for (const CanvasQuad& g : m_Glyphs) {
        auto corner = [&](float right, float up) {
            float x = g.box.x + right * g.box.width + up * g.lean * g.box.height;
            return MeshVertex{{x, g.box.y + up * g.box.height},
                              g.color,
                              {g.uv.x + right * g.uv.width, g.uv.y + up * g.uv.height},
                              {}};
        };
        const MeshVertex corners[] = {corner(0, 1), corner(1, 1), corner(1, 0), corner(0, 0)};
        for (int c : {0, 1, 2, 2, 3, 0}) m_Vertices.push_back(corners[c]);
    }
    return m_Vertices;
}

float TextLayout::Width(std::string_view text, const TextStyle& style) {
    if (text.empty()) return 0;
    TextStyle single = style;
    single.m_Wrap = false;
    Composer composer(text, single);
    composer.Break(float(style.m_Size), 0);
    return composer.Width();
}

float TextLayout::Height(std::string_view text, const TextStyle& style, float width) {
    if (text.empty()) return 0;
    Composer composer(text, style);
    composer.Break(float(style.m_Size), width);
    return composer.Height();
}
