#pragma once
#include <array>
#include <unordered_map>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/sys/Singleton.h"

// Texts drawn from pictures of glyphs, after a camera has drawn.
struct ImageFontCharacter {
    int32_t page = 0;              // which glyph texture
    Vec2 offset;                   // from the pen
    std::array<Vec2, 4> texcoord;  // upper left, upper right, lower right, lower left
    Vec2 size;
    float xAdvance = 0;
    char32_t character = 0;
    ImageFontCharacter() = default;
    ImageFontCharacter(char32_t character, int32_t page, float u0, float v0, float u1, float v1, float offsetX,
                       float offsetY, float xAdvance, float width, float height);
};

struct ImageFontTexture {
    TexturePtr texture;
    MaterialPtr material;
};

// The glyphs of one font. Add the pages first, then read where the glyphs lie on them.
class ImageFontResource : public Object {
public:
    void AddTexture(TexturePtr tex, const std::string& shaderName = "WyxLib/SpriteShader");
    const ImageFontTexture& GetTexture(int32_t page) const { return mTextureList.at(static_cast<size_t>(page)); }
    const ImageFontCharacter* Get(char32_t chr) const;  // none: the font lacks it
    virtual bool isReady() const { return m_IsRead && !mTextureList.empty() && mTextureList[0].texture; }
    virtual void ReadSliceData(std::string_view text) = 0;  // raises FormatError; what came before it stays
    void Dispose();

protected:
    // Glyph at a rectangle of its page, in pixels from the page's upper left corner.
    ImageFontCharacter Make(char32_t character, int32_t page, const Rect& pixels, Vec2 offset, float xAdvance) const;
    std::unordered_map<char32_t, ImageFontCharacter> mCharaList;
    std::vector<ImageFontTexture> mTextureList;
    bool m_IsRead = false;
};

class BMFontResource : public ImageFontResource {  // the XML descriptor of bitmap fonts
public:
    void ReadSliceData(std::string_view xml) override;
};
class FontTexGenResource : public ImageFontResource {  // a glyph a line: character,page,x,y,width,height
public:
    void ReadSliceData(std::string_view sliceData) override;
};

class ImageFontWriter : public Object {
public:
    struct StringInfo {
        float x, y;
        std::string text;
    };
    std::string name;
    Ptr<ImageFontResource> resource;
    explicit ImageFontWriter(std::string writerName = {}) : name(std::move(writerName)) {}
    void SetResource(Ptr<ImageFontResource> res);  // ignored until it is ready
    void AddText(float x, float y, std::string text) { mStringList.push_back({x, y, std::move(text)}); }
    void ClearText() { mStringList.clear(); }  // what nobody has drawn

protected:
    std::vector<StringInfo> mStringList;
};

// Draws its texts once; they are added again every frame.
class ImageFontRenderElementWriter : public ImageFontWriter, public IRenderElement {
public:
    using ImageFontWriter::ImageFontWriter;
    int32_t renderElementType() const override { return 1; }
    void Begin() override;
    bool Render() override;
    void End() override;
    bool IsChange(const IRenderElement&) const override { return true; }
    void RenderString(const StringInfo& info);

private:
    int32_t mCurrentPage = 0;
    Mesh m_Batch;
};

class ImageFontManager : public Object, public Singleton<ImageFontManager> {
public:
    void AddWriter(Ptr<ImageFontWriter> writer);  // raises std::runtime_error for a name that is taken
    bool Remove(const std::string& name) { return mWriterList.erase(name) > 0; }
    void Clear();
    void Dispose() { Clear(); }

private:
    std::unordered_map<std::string, Ptr<ImageFontWriter>> mWriterList;
};
