#pragma once
#include <unordered_map>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// A slice of an atlas, in fractions of it from its upper left corner.
class TexUVData : public Object {
public:
    std::string name;
    float u = 0, v = 0, width = 0, height = 0;
    TexUVData() = default;
    TexUVData(std::string name_, float u_, float v_, float width_, float height_)
        : name(std::move(name_)), u(u_), v(v_), width(width_), height(height_) {}
};

// One atlas: its name, its size and its named slices.
class TexUVList : public Object {
public:
    TexturePtr m_Texture;
    std::string m_name;
    int32_t m_width = 0, m_height = 0;
    float m_uScale = 0, m_vScale = 0;
    std::unordered_map<std::string, Ptr<TexUVData>> m_UVDataDictionary;
    bool m_IsCache = false;

    const TexturePtr& Tex() const { return m_Texture; }
    const std::string& name() const { return m_name; }
    int32_t width() const { return m_width; }
    int32_t height() const { return m_height; }

    // A line "name,width,height", then lines "slice,x,y,width,height" in pixels from the upper left corner. Anything
    // else raises a FormatError; the slices before it stay.
    void ReadUVList(ByteView bytes);
    void Initialize(ByteView bytes, TexturePtr texture = nullptr);
    void InitializeForCache(ByteView bytes, TexturePtr texture = nullptr);
    void InitOneTexture(TexturePtr texture, const std::string& sliceName);
    static void AttachFilterMode(const TexturePtr& texture, std::string_view path);
    void Clear();
    virtual TexUVData* GetUVData(const std::string& sliceName) const;  // null when missing
    virtual TexUVList* PageOf(const TexUVData&) { return this; }        // where a slice lies, of an atlas with pages
    int32_t GetUVDataCount() const { return static_cast<int32_t>(m_UVDataDictionary.size()); }
};

// The atlases of one layout or screen element; the first one that has a name wins.
class TexUVListManager : public Object {
public:
    std::vector<Ptr<TexUVList>> m_ListList;

    void Add(Ptr<TexUVList> list) { m_ListList.push_back(std::move(list)); }
    void Add(ByteView bytes, TexturePtr texture);
    void Initialize(ByteView bytes, TexturePtr texture) { Add(bytes, std::move(texture)); }
    TexUVData* GetUVData(const std::string& name) const;
    TexUVData* GetTextureData(const std::string& name, Ptr<TexUVList>& list) const;
    TexUVList* GetTexUVList(std::string_view texName) const;
    void Clear();
    bool IsClear() const;
    int32_t Count() const { return static_cast<int32_t>(m_ListList.size()); }
    TexUVList* Item(int32_t index) const { return m_ListList.at(index); }
};
