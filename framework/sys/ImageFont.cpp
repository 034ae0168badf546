/*
 * Turns descriptions of glyphs into textured quads and draws texts with them. A font first gets
 * its pages, then a description whose pixel rectangles become texture coordinates, stored by
 * character. A writer queues texts; between Begin and End, Render looks up the characters and
 * gathers their quads in one mesh. The mesh is drawn when the page changes, when it nears the
 * reach of 16-bit indices, and at End.
 */
#include "framework/sys/ImageFont.h"

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "engine/render/Graphics.h"
#include "framework/layout/WyxSprite.h"

namespace {
float Number(const std::string* text, const std::string& where) {
    auto number = text ? ParseFloat(*text) : std::nullopt;
    if (!number) throw FormatError("image font: " + where + " is missing or no number");
    return *number;
}
}  // namespace

ImageFontCharacter::ImageFontCharacter(char32_t aCharacter, int32_t aPage, float u0, float v0, float u1, float v1,
                                       float offsetX, float offsetY, float aAdvance, float width, float height)
    : page(aPage),
      offset{offsetX, offsetY},
      texcoord{Vec2{u0, v0}, Vec2{u1, v0}, Vec2{u1, v1}, Vec2{u0, v1}},
      size{width, height},
      xAdvance(aAdvance),
      character(aCharacter) {}

void ImageFontResource::AddTexture(TexturePtr tex, const std::string& shaderName) {
    // The sprite serves only to get a material for the shader. A page's number is its place in the
    // list, so textures must be added in the order of the page numbers.
    MaterialPtr material = New<WyxSprite>(shaderName)->material();
    material->SetMainTexture(tex);
    mTextureList.push_back({std::move(tex), std::move(material)});
}

const ImageFontCharacter* ImageFontResource::Get(char32_t chr) const {
    auto found = mCharaList.find(chr);
    return found == mCharaList.end() ? nullptr : &found->second;
}

void ImageFontResource::Dispose() {
    mCharaList.clear();
    mTextureList.clear();
    m_IsRead = false;
}

// Pixels count down from the top but v counts up from the bottom, hence the 1 - y. On a page of
// 100 x 50, the rectangle 10,20,30,10 gives u from 0.1 to 0.4 and v from 0.6 at its top to 0.4 at
// its bottom.
ImageFontCharacter ImageFontResource::Make(char32_t character, int32_t page, const Rect& pixels, Vec2 offset,
                                           float xAdvance) const {
    if (page < 0 || page >= std::ssize(mTextureList) || !GetTexture(page).texture)
        throw FormatError("image font: there is no page " + ToText(page));
    Vec2 size = GetTexture(page).texture->Size();
    return {character,
            page,
            pixels.x / size.x,
            1 - pixels.y / size.y,
            pixels.XMax() / size.x,
            1 - pixels.YMax() / size.y,
            offset.x,
            offset.y,
            xAdvance,
            pixels.width,
            pixels.height};
}

void BMFontResource::ReadSliceData(std::string_view xml) {
    mCharaList.clear();
    // Cleared first and set again only at the end, so a description that raises midway leaves the
    // font unready.
    m_IsRead = false;
    Xml root = Xml::Parse(xml, "image font");
    const Xml* chars = root.First("chars");
    if (!chars) throw FormatError("image font: there is no element \"chars\"");
    for (auto& element : chars->children) {
        if (element.kind != Xml::Element) continue;
        auto value = [&](const char* name) {
            return Number(element.Find(name), std::string(name) + " of a character");
        };
        auto id = static_cast<char32_t>(ToInt(value("id")));
        Rect pixels{value("x"), value("y"), value("width"), value("height")};
        Vec2 offset{value("xoffset"), value("yoffset")};
        float advance = value("xadvance");
        int32_t page = ToInt(value("page"));
        // Comes after the attributes are read, so a damaged one still raises, but before Make, so
        // the page is not checked. A negative id has become a huge char32_t and is skipped too.
        if (id > 119154) continue;
        if (!mCharaList.try_emplace(id, Make(id, page, pixels, offset, advance)).second)
            throw FormatError("image font: character " + ToText(static_cast<uint32_t>(id)) + " is there twice");
    }
    m_IsRead = true;
}

void FontTexGenResource::ReadSliceData(std::string_view sliceData) {
    mCharaList.clear();
    m_IsRead = false;
    int32_t number = 0;
    for (std::string_view line : Lines(sliceData)) {
        std::string where = "line " + ToText(++number);
        auto fields = Split(line, ',');
        std::u32string character = ToUtf32(fields[0]);
        // The size counts code points, so 漢 passes with its three bytes of UTF-8 while "ab"
        // raises.
        if (fields.size() < 6 || character.size() != 1)
            throw FormatError("image font: " + where + " is not \"character,page,x,y,width,height\"");
        auto value = [&](size_t field) {
            return Number(&fields[field], where + ", field " + ToText(uint64_t(field + 1)));
        };
        Rect pixels{value(2), value(3), value(4), value(5)};
        // The first line for a character wins, yet Make runs for repeated ones too, so their page
        // must exist as well. The advance is the plain width.
        mCharaList.try_emplace(character[0], Make(character[0], ToInt(value(1)), pixels, {}, pixels.width));
    }
    m_IsRead = true;
}

void ImageFontWriter::SetResource(Ptr<ImageFontResource> res) {
    if (res && res->isReady()) resource = std::move(res);
}

void ImageFontRenderElementWriter::Begin() { m_Batch.Clear(); }

void ImageFontRenderElementWriter::End() {
    // An empty batch skips the draw, so a writer without a font can end without touching resource.
    if (!m_Batch.m_Indices.empty())
        Graphics::DrawMesh(m_Batch, PostRenderManager::s_PixelMatrix, {resource->GetTexture(mCurrentPage).material});
    m_Batch.Clear();
}

bool ImageFontRenderElementWriter::Render() {
    for (auto& info : std::exchange(mStringList, {})) RenderString(info);
    return true;
}

void ImageFontRenderElementWriter::RenderString(const StringInfo& info) {
    if (!resource) return;
    Vec2 pen{info.x, info.y};
    // NextCharacter moves the position on. A character that the font lacks is skipped and takes no
    // width.
    for (size_t at = 0; at < info.text.size();) {
        const ImageFontCharacter* glyph = resource->Get(NextCharacter(info.text, at));
        if (!glyph) continue;
        if (glyph->page != mCurrentPage) {
            // End draws with mCurrentPage, so the old quads must go out before the page changes.
            End();
            mCurrentPage = glyph->page;
        }
        Vec2 from = pen + glyph->offset;
        const Vec2 corners[] = {from, from + Vec2{glyph->size.x, 0}, from + glyph->size, from + Vec2{0, glyph->size.y}};
        auto first = static_cast<uint16_t>(m_Batch.m_Vertices.size());
        for (size_t i = 0; i < 4; ++i) m_Batch.m_Vertices.push_back({corners[i], Color32(), glyph->texcoord[i], {}});
        for (int corner : {0, 1, 2, 0, 2, 3}) m_Batch.m_Indices.push_back(static_cast<uint16_t>(first + corner));
        // Each glyph adds four vertices, so the batch goes out at 65004 at the latest; its highest
        // index is then 65003, within the 65535 of uint16_t.
        if (m_Batch.m_Vertices.size() > 65000) End();
        pen.x += glyph->xAdvance;
    }
}

void ImageFontManager::AddWriter(Ptr<ImageFontWriter> writer) {
    if (!mWriterList.try_emplace(writer->name, writer).second)
        throw std::runtime_error("ImageFontManager: the name [" + writer->name + "] is taken");
}

void ImageFontManager::Clear() {
    // Fonts are emptied even if someone else still holds them; Remove only drops the writer.
    for (auto& [name, writer] : mWriterList)
        if (writer->resource) writer->resource->Dispose();
    mWriterList.clear();
}
