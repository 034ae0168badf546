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

constexpr struct {
    std::string_view name;
    uint32_t rgb;
} COLORS[] = {{"aqua", 0x00ffff},   {"black", 0x000000},     {"blue", 0x0000ff},    {"brown", 0xa52a2a},
              {"cyan", 0x00ffff},   {"darkblue", 0x0000a0},  {"fuchsia", 0xff00ff}, {"green", 0x008000},
              {"grey", 0x808080},   {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},    {"magenta", 0xff00ff},
              {"maroon", 0x800000}, {"navy", 0x000080},      {"olive", 0x808000},   {"orange", 0xffa500},
              {"purple", 0x800080}, {"red", 0xff0000},       {"silver", 0xc0c0c0},  {"teal", 0x008080},
              {"white", 0xffffff},  {"yellow", 0xffff00}};

bool ReadColor(std::string_view text, Color& color) {
    if (text.starts_with('"') && text.ends_with('"') && text.size() > 1) text = text.substr(1, text.size() - 2);
    if (text.starts_with('#')) {
        uint32_t value = 0;
        for (char c : text.substr(1)) {
            int digit = c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
            if (digit < 0) return false;
            value = value << 4 | uint32_t(digit);
        }
        if (text.size() == 7) value = value << 8 | 255;
        else if (text.size() != 9) return false;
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

// Blanks where a line may be broken and that do not count at its end.
bool IsBreakingBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool IsWord(char32_t c) { return c < 0x2e80 && !IsBreakingBlank(c) && c != '-' && c != '\n'; }
// Letters that may not begin, or end, a line.
bool MayNotBegin(char32_t c) {
    return std::u32string_view(U"、。，．・：；？！」』）】〕》〉］｝ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々…‥〜～％,.!?)]}:;\u00a0")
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
        m_Lines.clear();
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
                if (breakAt <= first) breakAt = i, inkedAtBreak = inked, penAtBreak = pen;  // a word too long for a line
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
    // The largest size at which everything fits.
    float FindSize(Vec2 room) {
        int32_t low = std::max(1, std::min(m_Style.m_SizeMin, m_Style.m_SizeMax)), high = std::max(low, m_Style.m_SizeMax);
        while (low < high) {
            int32_t middle = (low + high + 1) / 2;
            Break(float(middle), room.x);
            if (Height() <= room.y + 0.01f && Width() <= room.x + 0.01f) low = middle;
            else high = middle - 1;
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
        for (size_t i = 0; i < lines; ++i) height += i + 1 < lines ? m_Lines[i].height * m_Style.m_LineSpacing : m_Lines[i].height;
        return height;
    }

    float SizeOf(const Item& item) const {
        float own = m_Looks[item.look].size;
        return own > 0 ? own : m_Size;
    }

    const TextStyle& m_Style;
    FontFacePtr m_Font;
    float m_Size = 0;

    // One text is laid out at a time: they all use the same memory.
    static inline std::vector<Look> m_Looks;
    static inline std::vector<Item> m_Items;
    static inline std::vector<Line> m_Lines;

private:
    void AddLine(size_t first, size_t end, float width) {
        float size = m_Size;
        bool any = false;
        for (size_t i = first; i < end; ++i) {
            float own = SizeOf(m_Items[i]);
            size = any ? std::max(size, own) : own;
            any = true;
        }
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
        if (name == "b") look.bold = true;
        else if (name == "i") look.italic = true;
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
        static std::u32string run;
        static std::vector<int32_t> units;
        run.clear(), units.clear();
        int32_t unit = 0;
        auto flush = [&] {
            if (run.empty()) return;
            m_Looks.push_back(look);
            m_Glyphs.clear();
            FontWork::Shape(*look.face, run, m_Glyphs);
            for (auto& glyph : m_Glyphs)
                m_Items.push_back({run[glyph.cluster], units[glyph.cluster], glyph.id, glyph.advance, glyph.offset,
                                   uint32_t(m_Looks.size() - 1)});
            run.clear(), units.clear();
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
            char32_t c = NextCharacter(text, at);
            int32_t here = unit;
            unit += c > 0xffff ? 2 : 1;
            if (c == '\r') continue;
            if (c == '\n') {
                flush();
                m_Looks.push_back(look);
                m_Items.push_back({c, here, 0, 0, {}, uint32_t(m_Looks.size() - 1)});
                continue;
            }
            FontFace* face = FontWork::FaceFor(*m_Font, c);
            FontFace* bold = look.bold ? FontWork::BoldOf(*face) : nullptr;
            if (bold) face = bold;
            if (face != look.face) flush(), look.face = face;
            look.thicken = look.bold && !bold;
            run += c, units.push_back(here);
        }
        flush();
    }
    static inline std::vector<FontGlyph> m_Glyphs;
};
}  // namespace

void TextLayout::Build(std::string_view text, const TextStyle& style, const Rect& rect) {
    // A full atlas is emptied, and the glyphs placed before that are gone: then once more from the start.
    for (int attempt = 0; attempt < 2; ++attempt) {
        m_AtlasVersion = FontFace::AtlasVersion();
        BuildOnce(text, style, rect);
        if (!IsStale()) return;
    }
}

void TextLayout::BuildOnce(std::string_view text, const TextStyle& style, const Rect& rect) {
    m_Vertices.clear(), m_Characters.clear();
    m_LineCount = 0, m_UsedSize = style.m_Size, m_Size = {};
    if (text.empty() || style.m_Size <= 0) return;
    Composer composer(text, style);
    float size = style.m_BestFit ? composer.FindSize(rect.Size()) : float(style.m_Size);
    composer.Break(size, rect.width);
    m_UsedSize = ToInt(size);

    size_t lines = composer.m_Lines.size();
    if (!style.m_Overflow)
        while (lines > 1 && composer.Height(lines) > rect.height + 0.01f) --lines;
    m_LineCount = int32_t(lines);
    m_Size = {composer.Width(), composer.Height(lines)};
    int32_t column = style.m_Anchor % 3, row = style.m_Anchor / 3;
    float top = rect.YMax() - float(row) / 2 * (rect.height - m_Size.y);
    m_Vertices.reserve(composer.m_Items.size() * 6);
    m_Characters.reserve(composer.m_Items.size());
    for (size_t l = 0; l < lines; ++l) {
        const Line& line = composer.m_Lines[l];
        float pen = std::round(rect.x + float(column) / 2 * (rect.width - line.width));
        float base = std::round(top - line.ascent);
        for (size_t i = line.first; i < line.end; ++i) {
            const Item& item = composer.m_Items[i];
            const Look& look = composer.m_Looks[item.look];
            float own = composer.SizeOf(item), advance = item.advance * own;
            TextCharacter place{item.unit, int32_t(l), {pen, top - line.height, advance, line.height}, false};
            const GlyphPicture* picture =
                item.character == '\n' ? nullptr : &FontWork::Picture(*look.face, item.glyph, own, look.thicken);
            if (picture && picture->uv.width > 0) {
                Color color = look.colored ? look.color.WithAlpha(look.color.a * style.m_Color.a) : style.m_Color;
                Rect box{pen + (picture->box.x + item.offset.x) * own, base + (picture->box.y + item.offset.y) * own,
                         picture->box.width * own, picture->box.height * own};
                const Rect& uv = picture->uv;
                float lean = look.italic ? 0.2f : 0;
                auto corner = [&](float x, float y, float u, float v) {
                    return MeshVertex{{x + (y - base) * lean, y}, color, {u, v}, {}};
                };
                MeshVertex corners[] = {corner(box.x, box.YMax(), uv.x, uv.YMax()),
                                        corner(box.XMax(), box.YMax(), uv.XMax(), uv.YMax()),
                                        corner(box.XMax(), box.y, uv.XMax(), uv.y), corner(box.x, box.y, uv.x, uv.y)};
                for (int c : {0, 1, 2, 2, 3, 0}) m_Vertices.push_back(corners[c]);
                place.visible = true;
            }
            m_Characters.push_back(place);
            pen += advance;
        }
        top -= line.height * style.m_LineSpacing;
    }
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
