/*
 * Turns an indented text that describes a screen into a tree of XML views and a set of animation
 * layers. ReadLines makes a tree of lines from the indentation, and the constructor hands each top
 * line to a Builder, which works down through the children and returns finished elements with
 * sizes and positions in whole numbers. Kinds that are not built in are shapes, replaced by their
 * body before they are built. Shapes and common animations lie in one store shared by all sources,
 * so ReadCommon has to run before a source that uses them. Errors are thrown as FormatError with
 * file and line.
 */
#include "framework/layout/LayoutSource.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "framework/layout/Layout.h"
#include "framework/layout/PictureAtlas.h"

namespace {
using Line = LayoutSource::Line;
using Words = std::vector<std::string>;

struct Common {
    std::map<std::string, Line> shapes, anims;
};
Common& Shared() {
    // Made on first use and never deleted, so it can still be used while other static objects are
    // being destroyed.
    static auto* common = new Common;
    return *common;
}

// The built-in kinds. Build looks here first and expands only what it does not find, so a shape
// with one of these names would never be used.
const std::map<std::string, const char*> KINDS = {
    {"group", Layout::AbsoluteLayoutTag}, {"hit", Layout::AbsoluteLayoutTag}, {"image", Layout::ImageViewTag},
    {"text", Layout::TextViewTag},        {"mask", Layout::MaskViewTag},      {"scroll", Layout::ScrollViewTag}};

struct Size {
    float w = -1, h = -1;  // -1 = not said
};

// The value of "key=value", with its quotes taken off.
bool Value(const std::string& word, std::string_view key, std::string& value) {
    // The "=" has to follow the key directly: "sizes=3" does not match "size". Only an opening
    // quote has to be removed, because ReadLines drops the closing one.
    if (word.size() <= key.size() || word.compare(0, key.size(), key) != 0 || word[key.size()] != '=') return false;
    value = word.substr(key.size() + 1);
    if (!value.empty() && value[0] == '"') value.erase(0, 1);
    return true;
}

// Builds the views of one source. It writes layers straight into the animation it was given, which
// has to outlive it, and finds an animation by name first in m_Anims, then in the shared store.
class Builder {
public:
    Builder(std::string_view file, LayoutAnimation& animation) : m_File(file), m_Animation(animation) {}

    std::map<std::string, Line> m_Anims;

    [[noreturn]] void Fail(const Line& line, const std::string& why) const {
        throw FormatError(m_File + ":" + ToText(line.number) + ": " + why);
    }

    // A shape's own words and children with the words of the line that uses it. "$text", "$1" (the first plain word
    // behind the name) and "$name:other" stand for what that line says, and for nothing when it does not.
    Line Expand(const Line& use, int depth) const {
        auto found = Shared().shapes.find(use.kind);
        if (found == Shared().shapes.end()) Fail(use, "there is no kind of part \"" + use.kind + "\"");
        // Build counts how often the kind of one line has been replaced. Two shapes that stand for
        // each other are stopped at the 17th step.
        if (depth > 16) Fail(use, "shape \"" + use.kind + "\" uses itself");
        std::map<std::string, std::string> values;
        int plain = 0;
        Words kept;
        // Sorts the words of the use into values for the body and words that are passed on. For:
        // button ok "Yes" 10,20 blue, the values are id=ok, text=Yes and 1=blue, while "ok" and
        // "10,20" are kept. A key=value word is both. The quote is tested before the "=", so a
        // text with "=" in it stays a text.
        for (size_t i = 0; i < use.words.size(); ++i) {
            auto& word = use.words[i];
            auto equals = word.find('=');
            if (i == 0)
                values["id"] = word, kept.push_back(word);
            else if (word[0] == '"')
                values["text"] = word.substr(1);
            else if (equals != std::string::npos)
                values[word.substr(0, equals)] = word.substr(equals + 1), kept.push_back(word);
            else if (IsPlace(word) || IsSize(word) || word == "fill")
                kept.push_back(word);
            else
                values[ToText(++plain)] = word;
        }
        // Only the first line below the shape is its body. It is there, as ReadCommon refuses a
        // shape without children.
        Line made = Fill(found->second.children.at(0), values);
        // Errors in the expanded line then point to where the shape is used.
        made.number = use.number;
        // The first word of a line is its id, so the body needs that slot for the name given by
        // the use. The other kept words go to the end, where they win over those of the body,
        // because Build lets the last word count.
        if (made.words.empty()) made.words.emplace_back();
        made.words[0] = kept.empty() ? std::string() : kept[0];
        made.words.insert(made.words.end(), kept.begin() + (kept.empty() ? 0 : 1), kept.end());
        made.children.insert(made.children.end(), use.children.begin(), use.children.end());
        return made;
    }

    // Makes the element of one line and, by recursion, of its children. The order matters: words
    // first, then children, then the size if it was left open, and the position last, since "c"
    // and "e" need the final size. cursor and row belong to the parent and are moved on for the
    // next sibling; depth is above 0 when the line came from a shape.
    Xml Build(Line line, const std::string& parentId, const std::string& parentExId, Size parent, Vec2& cursor,
              float& row, int depth = 0) {
        while (!KINDS.contains(line.kind)) line = Expand(line, ++depth);
        Xml xml;
        xml.name = KINDS.at(line.kind);
        std::string id = line.words.empty() ? line.kind : line.words[0];
        // The default is the id of the parent, not its full name, and the own id: "ok" in "box"
        // becomes "box_ok", however deep the box lies.
        std::string exid = parentId + "_" + id, place, value, paste = line.kind == "hit" ? "hit" : "";
        Words plain;
        Size size;
        bool fill = false, isText = line.kind == "text", isNamed = false;
        auto set = [&](const char* name, const std::string& text) {  // the last word wins
            std::erase_if(xml.attributes, [&](auto& each) { return each.name == name; });
            xml.attributes.push_back({name, text});
        };
        set("id", id);
        for (size_t i = 1; i < line.words.size(); ++i) {
            auto& word = line.words[i];
            if (word.empty()) continue;
            // Quoted words go first, so the text "fill" or "1,2" stays a text. Degrees become
            // radians, 90 giving about 1.5708, and "left-middle" becomes "left|middle". An unknown
            // key=value word is an error only on a line written directly and not on a group: a
            // shape's parameters are kept among the words of the expanded line, where they may
            // mean nothing to the view itself.
            if (word[0] == '"')
                set("text", word.substr(1));
            else if (word == "fill")
                fill = true;
            else if (word == "hidden")
                paste += paste.empty() ? "hidden" : " hidden";
            else if (IsPlace(word))
                place = word;
            else if (IsSize(word))
                size = ReadSize(word, parent);
            else if (Value(word, "exid", value))
                exid = value, isNamed = true;
            else if (Value(word, "paste", value))
                paste += (paste.empty() ? "" : " ") + value;
            else if (Value(word, "anim", value))
                set("anim_id", UseAnim(line, value));
            else if (Value(word, "color", value))
                set(isText ? "textColor" : "color", ReadColor(line, value));
            else if (Value(word, "rot", value))
                set("rot", ToText(ParseFloat(value, 0) * 3.1415927f / 180));
            else if (Value(word, "scale", value))
                set("scaleX", value), set("scaleY", value);
            else if (Value(word, "size", value))
                set("textSize", value);
            else if (Value(word, "line", value))
                set("lineSpacingExtra", value);
            else if (Value(word, "align", value))
                set("gravity", Replace(value, "-", "|"));
            else if (Value(word, "blend", value))
                set("blendType", value == "add" ? "1" : "0");
            else if (word.find('=') != std::string::npos && depth == 0 && line.kind != "group")
                Fail(line, "\"" + word + "\" means nothing here");
            else if (word.find('=') == std::string::npos)
                plain.push_back(word);
        }
        // Screens would ask in vain: they play groups only, and of one name they find the view that lies around.
        if (isNamed && xml.Find("anim_id") && (isText || line.kind == "image"))
            Fail(line, "only a group can be played by its name: put the " + line.kind + " into one");
        if (exid == parentExId) Fail(line, "the view around it is called \"" + exid + "\", too");
        // Wins over any size and place on the line, wherever the word stands.
        if (fill) size = parent, place = "0,0";
        // The first plain word names the picture. Without a size on the line the picture's natural
        // size is taken.
        if ((line.kind == "image" || line.kind == "mask") && !plain.empty()) {
            set("src", plain[0]);
            Vec2 natural = PictureAtlas::NaturalSize(plain[0]);
            if (size.w < 0) size = {natural.x, natural.y};
        }
        // The height chosen here also feeds the next line, which takes 60 percent of it as text
        // size, held between 12 and 28: a height of 100 gives 28, a height of 10 gives 12.
        if (isText && size.w < 0) size = {std::min(parent.w, 300.0f), 36};
        if (isText && !xml.Find("textSize")) set("textSize", ToText(std::clamp(ToInt(size.h * 0.6f), 12, 28)));
        if (!xml.Find("textColor") && isText) set("textColor", "ffeef2ff");
        if (isText && !xml.Find("gravity")) set("gravity", "left|middle");

        Vec2 inner{8, 8};
        float innerRow = 0;
        // With its own size still open, a part lets its children measure from the parent's size;
        // its own follows from them below.
        Size room = size.w < 0 ? Size{parent.w, parent.h} : size;
        if (line.kind == "scroll") {
            // What it shows comes at run time.
        } else {
            for (auto& child : line.children) {
                // An animation written below a view makes no child. It becomes a layer under the
                // view's full name, which is final by now.
                if (child.kind == "anim") {
                    set("anim_id", AddAnim(child, exid));
                    continue;
                }
                xml.children.push_back(Build(child, id, exid, room, inner, innerRow));
            }
        }
        // Has to come before the shift for masks below, because it reads the children's positions
        // relative to this part.
        if (size.w < 0) size = Extent(xml);
        // Only a part without a place moves the cursor; one with a place leaves the flow of its
        // siblings as it is.
        Vec2 at = place.empty() ? Flow(size, parent, cursor, row) : ReadPlace(place, size, parent);
        if (line.kind == "mask")  // what it shows is placed in the space of what the mask lies in, but for a mask in it
            for (auto& child : xml.children)
                for (auto& each : child.attributes) {
                    if (child.name == Layout::MaskViewTag) break;
                    // With the mask at 100,50 a child at 10,10 ends at 110,60.
                    if (each.name == "layout_x") each.value = ToText(ParseInt(each.value, 0) + ToInt(std::round(at.x)));
                    if (each.name == "layout_y") each.value = ToText(ParseInt(each.value, 0) + ToInt(std::round(at.y)));
                }
        set("exid", exid);
        set("layout_x", ToText(ToInt(std::round(at.x))));
        set("layout_y", ToText(ToInt(std::round(at.y))));
        set("layout_width", ToText(ToInt(std::round(size.w))));
        set("layout_height", ToText(ToInt(std::round(size.h))));
        // A scroll area gives room to its bars at the right and below.
        set("center_x", line.kind == "scroll" ? "0" : ToText(ToInt(size.w / 2)));
        set("center_y", line.kind == "scroll" ? "0" : ToText(ToInt(size.h / 2)));
        // The words are joined by spaces: a hit part with "hidden" and "paste=foo" gets "hit
        // hidden foo".
        if (!paste.empty()) set("label", paste);
        return xml;
    }

private:
    // "100,c-20": each part a distance from the left or upper edge, "c" the middle and what is added to it, "e20" a
    // distance from the far edge.
    static bool IsPlacePart(std::string_view part) {
        if (part.empty()) return false;
        // Has to be tested first, as the next line reads the character behind the "c".
        if (part == "c") return true;
        if (part[0] == 'c') return (part[1] == '+' || part[1] == '-') && ParseInt(part.substr(2));
        if (part[0] == 'e') return ParseInt(part.substr(1)).has_value();
        return ParseInt(part).has_value();
    }
    static bool IsPlace(const std::string& word) {
        auto comma = word.find(',');
        // Both sides have to read as positions, so that a plain word with a comma in it is not
        // taken for a place.
        return comma != std::string::npos && IsPlacePart(std::string_view(word).substr(0, comma)) &&
               IsPlacePart(std::string_view(word).substr(comma + 1));
    }
    // Expects a part that IsPlacePart has accepted. For a size of 200 in a parent of 1334, "c"
    // gives 567, "c-20" gives 547 and "e20" gives 1114.
    static float PlacePart(std::string_view part, float size, float parent) {
        if (part[0] == 'c') return (parent - size) / 2 + (part.size() > 1 ? float(ParseInt(part.substr(1), 0)) : 0);
        if (part[0] == 'e') return parent - size - float(ParseInt(part.substr(1), 0));
        return float(ParseInt(part, 0));
    }
    static Vec2 ReadPlace(std::string_view word, Size size, Size parent) {
        auto comma = word.find(',');
        return {PlacePart(word.substr(0, comma), size.w, parent.w),
                PlacePart(word.substr(comma + 1), size.h, parent.h)};
    }
    // "200x40"; a part that is 0 or less is measured from the parent's size.
    static bool IsSize(const std::string& word) {
        auto x = word.find('x');
        return x != std::string::npos && ParseInt(word.substr(0, x)) && ParseInt(word.substr(x + 1));
    }
    // In a parent of 300x100, "0x-20" gives 300x80: the full width, and 20 less than the height.
    static Size ReadSize(const std::string& word, Size parent) {
        auto x = word.find('x');
        float w = float(ParseInt(word.substr(0, x), 0)), h = float(ParseInt(word.substr(x + 1), 0));
        return {w > 0 ? w : parent.w + w, h > 0 ? h : parent.h + h};
    }

    // Parts without a place follow each other in rows.
    static Vec2 Flow(Size size, Size parent, Vec2& cursor, float& row) {
        // Two parts of 150x40 in a width of 300: the first lies at 8,8 and moves x to 166; 166 +
        // 150 is too wide, so the second starts a row at 8,56. The test for x > 8 keeps a part
        // that is wider than the parent from leaving an empty row above it.
        if (cursor.x > 8 && cursor.x + size.w > parent.w) cursor = {8, cursor.y + row + 8}, row = 0;
        Vec2 at = cursor;
        cursor.x += size.w + 8;
        row = std::max(row, size.h);
        return at;
    }

    // The size that just holds the children, measured from the part's own corner: a child of
    // 150x40 at 8,8 gives 158x48. Without children, or when either side comes to nothing, it is
    // 100x40.
    static Size Extent(const Xml& xml) {
        Size size{0, 0};
        for (auto& child : xml.children) {
            auto part = [&](const char* name) { return float(ParseInt(child.Get(name), 0)); };
            size.w = std::max(size.w, part("layout_x") + part("layout_width"));
            size.h = std::max(size.h, part("layout_y") + part("layout_height"));
        }
        return size.w > 0 && size.h > 0 ? size : Size{100, 40};
    }

    std::string ReadColor(const Line& line, const std::string& text) const {  // #rrggbb[aa] to aarrggbb
        if (text.size() != 7 && text.size() != 9) Fail(line, "\"" + text + "\" is no colour");
        // The alpha moves to the front: "#ff000080" becomes "80ff0000", and without alpha
        // "#ff0000" becomes "ffff0000".
        return (text.size() == 9 ? text.substr(7) : "ff") + text.substr(1, 6);
    }

    // Puts the values into the words of a body and of all its children. The kinds stay as written,
    // so a shape cannot choose by a value what it is made of.
    Line Fill(const Line& body, const std::map<std::string, std::string>& values) const {
        Line made = body;
        made.words.clear();
        for (auto& word : body.words) {
            std::string text = word;
            for (size_t at = text.find('$'); at != std::string::npos; at = text.find('$', at)) {
                size_t end = at + 1;
                while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_'))
                    ++end;
                auto name = text.substr(at + 1, end - at - 1);
                std::string other;
                // The fallback runs to the end of the word: "$w:200x40" gives "200x40" when there
                // is no w. When there is one, the whole rest is replaced by it.
                if (end < text.size() && text[end] == ':') other = text.substr(end + 1), end = text.size();
                auto found = values.find(name);
                auto& value = found == values.end() ? other : found->second;
                text.replace(at, end - at, value);
                // Goes on behind the inserted value, so a "$" inside it stays as text and cannot
                // be replaced again without end.
                at += value.size();
            }
            // Drops what was left without a value: "color=$color" shrinks to "color=" and
            // vanishes, so the default of the view applies instead of an empty colour.
            if (!text.empty() && text != "\"" && text.back() != '=') made.words.push_back(text);
        }
        for (auto& child : made.children) child = Fill(child, values);
        return made;
    }

    // Its layer has a name that no view can have: one that is only called like it would move as well.
    std::string UseAnim(const Line& line, const std::string& name) {
        const std::string layer = "=" + name;
        // The first use makes the layer, and later ones share it by its name.
        if (m_Animation.m_AnimLayers.contains(layer)) return layer;
        auto own = m_Anims.find(name);
        auto common = Shared().anims.find(name);
        if (own == m_Anims.end() && common == Shared().anims.end())
            Fail(line, "there is no animation \"" + name + "\"");
        // An animation of this file goes before a common one of the same name.
        return AddAnim(own != m_Anims.end() ? own->second : common->second, layer);
    }

    // "12 st_in alpha=1 scale=1.2 x=10 y=-4 rot=90 stop": the frame, its label, the values that it ends on.
    std::string AddAnim(const Line& anim, const std::string& name) {
        auto layer = New<ViewFrameAnimation>();
        // All channels start switched off, and a word below switches its own on, so the layer is
        // marked as moving only what its lines name.
        layer->m_IsPosAnim = layer->m_IsMoveAnim = layer->m_IsSizeAnim = layer->m_IsScaleAnim = layer->m_IsRotAnim =
            layer->m_IsColAnim = layer->m_IsAlphaAnim = layer->m_IsCenterAnim = false;
        // Lives across the lines, so values carry over: after "0 x=10 alpha=0" the line "12
        // alpha=1" still has x at 10. Only label and action are reset for each line.
        ViewFrameAnimation::FrameData key;
        for (auto& line : anim.children) {
            auto frame = ParseInt(line.kind);
            // A smaller frame than the one before is refused; the same one again is let through.
            if (!frame || *frame < key.m_frameIdx)
                Fail(line, "an animation line begins with its frame, in rising order");
            key.m_frameIdx = *frame;
            key.m_time = float(*frame) * layer->m_FrameSec;
            key.m_lable.clear();
            key.m_Action = ViewFrameAnimation::FrameAction::none;
            auto& data = key.m_TransformData;
            for (auto& word : line.words) {
                auto equals = word.find('=');
                // A word without "=" is a label. The dictionary refuses a name that the layer
                // already has, and the list keeps the labels in the order of the text.
                if (equals == std::string::npos) {
                    key.m_lable = word;
                    ViewFrameAnimation::LabelData label{word, *frame, key.m_time, true};
                    if (!layer->LabelDic().emplace(word, label).second) Fail(line, "a second label \"" + word + "\"");
                    layer->LabelList().push_back(word);
                    continue;
                }
                auto channel = word.substr(0, equals);
                auto value = ParseFloat(word.substr(equals + 1));
                if (!value) Fail(line, "\"" + word + "\" is no number");
                // Angles are written in degrees and kept in radians. "scale" sets both axes, and
                // "light" sets red, green and blue alike but leaves alpha as it was.
                if (channel == "x")
                    data.m_Move.x = *value, layer->m_IsMoveAnim = true;
                else if (channel == "y")
                    data.m_Move.y = *value, layer->m_IsMoveAnim = true;
                else if (channel == "scale")
                    data.m_Scale = {*value, *value}, layer->m_IsScaleAnim = true;
                else if (channel == "scaleX")
                    data.m_Scale.x = *value, layer->m_IsScaleAnim = true;
                else if (channel == "scaleY")
                    data.m_Scale.y = *value, layer->m_IsScaleAnim = true;
                else if (channel == "rot")
                    data.m_Rot = *value * 3.1415927f / 180, layer->m_IsRotAnim = true;
                else if (channel == "alpha")
                    data.m_Color.a = *value, layer->m_IsAlphaAnim = true;
                else if (channel == "light")
                    data.m_Color = {*value, *value, *value, data.m_Color.a}, layer->m_IsColAnim = true;
                else
                    Fail(line, "nothing of a view is called \"" + channel + "\"");
            }
            layer->AddFrameData(key);
        }
        // Frames count from 0, so a last line at frame 12 makes 13 frames.
        layer->m_FrameNum = key.m_frameIdx + 1;
        m_Animation.AddLayer(name, layer);
        return name;
    }

    std::string m_File;
    LayoutAnimation& m_Animation;
};
}  // namespace

std::vector<Line> LayoutSource::ReadLines(std::string_view text, std::string_view file) {
    std::vector<Line> top;
    // The pointers stay valid because a list only grows while it is the last one here: by the time
    // a push moves its lines, the lists of their children have been taken off.
    std::vector<std::pair<size_t, std::vector<Line>*>> open{{0, &top}};  // indentation and the list at that depth
    int32_t number = 0;
    for (auto source : Lines(text)) {
        // Counted before blank lines and comments are skipped, so that messages give the true line
        // of the file.
        ++number;
        auto fail = [&](const char* why) { throw FormatError(std::string(file) + ":" + ToText(number) + ": " + why); };
        size_t indent = source.find_first_not_of(' ');
        if (indent == std::string_view::npos || source[indent] == '#') continue;
        Line line;
        line.number = number;
        Words words;
        for (size_t at = indent; at < source.size();) {
            if (source[at] == ' ') {
                ++at;
                continue;
            }
            // A quoted part may hold spaces and may begin inside a word. Its opening quote stays
            // in the word as a mark and the closing one goes: text="a b" becomes text="a b without
            // the last quote. Behind a backslash, "n" makes a line break and any other character
            // stands for itself, but only inside quotes.
            std::string word;
            bool quoted = false;
            for (; at < source.size() && (quoted || source[at] != ' '); ++at) {
                if (source[at] == '"') {
                    if (!quoted) word += '"';
                    quoted = !quoted;
                } else if (quoted && source[at] == '\\' && at + 1 < source.size()) {
                    word += source[++at] == 'n' ? '\n' : source[at];
                } else {
                    word += source[at];
                }
            }
            if (quoted) fail("a text does not end");
            words.push_back(std::move(word));
        }
        // There is at least one word, as the line has a character that is no space.
        line.kind = words[0];
        line.words.assign(words.begin() + 1, words.end());
        while (open.size() > 1 && indent < open.back().first) open.pop_back();
        // Deeper than the line before means a child of that line. The list can be empty only at
        // the very top, when the first line of the text is indented.
        if (indent > open.back().first) {
            if (open.back().second->empty()) fail("indented below nothing");
            open.emplace_back(indent, &open.back().second->back().children);
        } else if (indent != open.back().first) {
            fail("the indentation fits no line above");
        }
        open.back().second->push_back(std::move(line));
    }
    return top;
}

void LayoutSource::ReadCommon(std::string_view text, std::string_view file) {
    for (auto& line : ReadLines(text, file)) {
        if ((line.kind != "shape" && line.kind != "anim") || line.words.empty() || line.children.empty())
            throw FormatError(std::string(file) + ":" + ToText(line.number) + ": expected a shape or an anim");
        (line.kind == "shape" ? Shared().shapes : Shared().anims)[line.words[0]] = line;
    }
}
// Sources that are already built keep what they took, since shapes and animations were copied into
// their own tree and layers.
void LayoutSource::ClearCommon() { Shared() = {}; }

LayoutSource::LayoutSource(std::string_view text, const std::string& name, std::string_view file) {
    Builder builder(file, *m_Animation);
    // The screen that all top parts are measured against; the root below repeats it, with its
    // centre at half of each side, 667 and 375.
    Size size{1334, 750};
    m_Root.name = "AbsoluteLayout";
    Vec2 cursor{8, 8};
    float row = 0;
    auto lines = ReadLines(text, file);
    // Animations are gathered in a pass of their own, so a view may use one that is written
    // further down.
    for (auto& line : lines)
        if (line.kind == "anim" && !line.words.empty()) builder.m_Anims[line.words[0]] = line;
    // The top parts share one cursor, so those without a place flow in rows across the whole
    // screen in the order of the file.
    for (auto& line : lines)
        if (line.kind == "lacks")
            m_Lacks.insert(m_Lacks.end(), line.words.begin(), line.words.end());
        else if (line.kind != "anim")
            m_Root.children.push_back(builder.Build(line, name, name, size, cursor, row));
    m_Root.attributes = {{"id", name},        {"exid", name},     {"layout_width", "1334"}, {"layout_height", "750"},
                         {"center_x", "667"}, {"center_y", "375"}};
}
