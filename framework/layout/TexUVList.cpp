/*
 * Reads atlas descriptions and answers which part of which texture a slice name stands for. A list
 * turns pixel rectangles into fractions of the atlas, and a manager searches its lists in the
 * order they were added. Lists marked as cached ignore Clear, so a manager can drop them without
 * emptying them for other holders.
 */
#include "framework/layout/TexUVList.h"

#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"

void TexUVList::ReadUVList(ByteView bytes) {
    m_UVDataDictionary.clear();
    auto text = Decode(bytes, Encoding::Ascii);
    int32_t number = 0;
    for (auto& line : Split(text, '\n')) {
        ++number;
        // Empty lines are skipped but counted, so error messages give the real line number. A line
        // with just a carriage return isn't empty and fails below.
        if (line.empty()) continue;
        auto fields = Split(line, ',');
        auto fail = [&](const std::string& why) {
            throw FormatError("UV list " + m_name + ", line " + ToText(number) + ": " + why);
        };
        // These are minimums; further fields are ignored.
        if (fields.size() < (number == 1 ? 3 : 5)) fail("too few fields");
        if (number == 1) {
            auto width = ParseInt(fields[1]), height = ParseInt(fields[2]);
            if (!width || !height || *width <= 0 || *height <= 0) fail("no size");
            m_name = fields[0];
            m_width = *width;
            m_height = *height;
            m_uScale = m_vScale = 1;
            continue;
        }
        // Reached without a size when the first line was empty, and prevents a division by zero.
        if (m_width <= 0 || m_height <= 0) fail("a slice without the atlas's size before it");
        float value[4];
        for (int i = 0; i < 4; ++i) {
            auto parsed = ParseFloat(fields[i + 1]);
            if (!parsed) fail("\"" + fields[i + 1] + "\" is no number");
            // Even positions are x and width, odd ones y and height. In an atlas of 256 by 128, x
            // = 128 becomes 0.5 and y = 32 becomes 0.25.
            value[i] = *parsed * (i % 2 ? m_vScale : m_uScale) / static_cast<float>(i % 2 ? m_height : m_width);
        }
        auto slice = New<TexUVData>(fields[0], value[0], value[1], value[2], value[3]);
        if (!m_UVDataDictionary.emplace(fields[0], slice).second) fail("a second slice \"" + fields[0] + "\"");
    }
}

void TexUVList::Initialize(ByteView bytes, TexturePtr texture) {
    m_Texture = std::move(texture);
    ReadUVList(bytes);
}

void TexUVList::InitializeForCache(ByteView bytes, TexturePtr texture) {
    Initialize(bytes, std::move(texture));
    // Set after reading, so a list whose text was refused isn't marked as cached.
    m_IsCache = true;
}

// Makes the whole texture a single slice, from 0, 0 with width and height 1. A null texture gives
// a size of 0.
void TexUVList::InitOneTexture(TexturePtr texture, const std::string& sliceName) {
    m_UVDataDictionary.clear();
    m_name = sliceName;
    m_width = texture ? texture->Width() : 0;
    m_height = texture ? texture->Height() : 0;
    m_Texture = std::move(texture);
    m_UVDataDictionary.emplace(sliceName, New<TexUVData>(sliceName, 0.0f, 0.0f, 1.0f, 1.0f));
}

void TexUVList::AttachFilterMode(const TexturePtr& texture, std::string_view path) {
    if (texture && Contains(path, "scroll_pack")) texture->SetFilter(eTextureFilter::POINT);
}

void TexUVList::Clear() {
    if (m_IsCache) return;
    m_UVDataDictionary.clear();
    m_Texture = nullptr;
}

TexUVData* TexUVList::GetUVData(const std::string& sliceName) const {
    auto found = m_UVDataDictionary.find(sliceName);
    return found == m_UVDataDictionary.end() ? nullptr : found->second.Get();
}

void TexUVListManager::Add(ByteView bytes, TexturePtr texture) {
    auto list = New<TexUVList>();
    // Damaged text throws here, before the list is added.
    list->Initialize(bytes, std::move(texture));
    Add(list);
}

TexUVData* TexUVListManager::GetTextureData(const std::string& name, Ptr<TexUVList>& list) const {
    list = nullptr;
    for (auto& atlas : m_ListList)
        if (auto* slice = atlas->GetUVData(name)) {
            // The page may be another object than the atlas that was searched, so callers should
            // take the texture from list.
            list = atlas->PageOf(*slice);
            return slice;
        }
    return nullptr;
}
TexUVData* TexUVListManager::GetUVData(const std::string& name) const {
    Ptr<TexUVList> list;
    return GetTextureData(name, list);
}

TexUVList* TexUVListManager::GetTexUVList(std::string_view texName) const {
    for (auto& atlas : m_ListList)
        if (atlas->m_name == texName) return atlas;
    return nullptr;
}

void TexUVListManager::Clear() {
    for (auto& atlas : m_ListList) atlas->Clear();
    m_ListList.clear();
}

// One atlas without a texture is enough for true, as is having no atlas.
bool TexUVListManager::IsClear() const {
    for (auto& atlas : m_ListList)
        if (!atlas->m_Texture) return true;
    return m_ListList.empty();
}
