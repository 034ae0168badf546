#pragma once
#include <functional>
#include <span>

#include "engine/base/Base.h"
#include "engine/base/Math.h"

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

ENUM(eTextureFilter, POINT, BILINEAR);
ENUM(eTextureWrap, REPEAT, CLAMP, MIRROR);

// A picture in memory: rows from the bottom up, as UV coordinates count. Workers may make and pass these.
struct ImageData {
    int32_t width = 0, height = 0;
    std::vector<Color32> pixels;
    bool IsEmpty() const { return pixels.empty(); }
};
// PNG or JPEG; empty, with one log line that has the name, when the bytes are no picture.
ImageData DecodeImage(std::span<const uint8_t> bytes, std::string_view name = {});
std::vector<uint8_t> EncodePng(const ImageData& image);

// Shared by pointer: it lives while someone shows it. Reaches the graphics processor at its first drawing.
class Texture {
public:
    Texture(int32_t width, int32_t height);
    explicit Texture(ImageData image, std::string name = {});
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // None when the bytes are no PNG or JPEG.
    static TexturePtr FromBytes(std::span<const uint8_t> bytes, std::string name = {});
    static TexturePtr White();  // one white pixel
    // Stands for pictures that could not be had: 16 x 16, the same for all, named "ErrorTexture".
    static TexturePtr Error();

    TexturePtr Copy() const;
    std::string m_Name;
    int32_t Width() const { return m_Width; }
    int32_t Height() const { return m_Height; }
    Vec2 Size() const { return {float(m_Width), float(m_Height)}; }
    PROPERTY(eTextureFilter, Filter, m_Filter)
    PROPERTY(eTextureWrap, Wrap, m_Wrap)

    // Rows from the bottom up. Reading one that only the graphics processor has waits for it.
    virtual std::vector<Color32> Pixels() const;
    void SetPixels(std::vector<Color32> pixels);
    // The same for a worker, who may call it when the texture has gone.
    virtual std::function<std::vector<Color32>()> LaterPixels() const {
        return [pixels = Pixels()] { return pixels; };
    }

    // It will be shown soon: pixels that take a while to make are made beside the game.
    virtual void Prepare() {}
    // For the drawing code: the GL name, made or brought up to date; 0 where nothing can be drawn.
    virtual uint32_t Upload();

protected:
    void Unload();  // from the graphics processor
    // False for one that was made before the graphics were started anew.
    bool IsUploaded() const;
    uint32_t MakeGl();
    int32_t m_Width, m_Height;
    uint32_t m_Gl = 0;

private:
    eTextureFilter m_Filter = eTextureFilter::BILINEAR, m_GlFilter = m_Filter;
    eTextureWrap m_Wrap = eTextureWrap::CLAMP, m_GlWrap = m_Wrap;
    uint32_t m_GlStart = 0;
    std::vector<Color32> m_Pixels;  // of large ones only until they are on the graphics processor
    bool m_Dirty = true;
};

// Its Pixels() can be made at any time. Of those that nobody has shown for a while only some stay in memory.
class RemadeTexture : public Texture {
public:
    ~RemadeTexture() override;
    uint32_t Upload() override;
    static constexpr int64_t KEPT_BYTES = 16 << 20;
    static constexpr double KEPT_SECONDS = 5;
    static void ForgetOld();  // after each drawing

protected:
    using Texture::Texture;
    void Keep();  // it takes memory from now on
    virtual void Forget() { Unload(); }

private:
    double m_Shown = 0;  // by the game's seconds
};

class PaintedTexture : public RemadeTexture {
public:
    PaintedTexture(int32_t width, int32_t height, std::function<ImageData()> paint, std::string name)
        : RemadeTexture(width, height), m_Paint(std::move(paint)) {
        m_Name = std::move(name);
    }
    std::vector<Color32> Pixels() const override { return m_Paint().pixels; }

private:
    std::function<ImageData()> m_Paint;
};

// A part of a texture in pixels from its lower left corner; the pivot is a fraction of that rectangle.
struct Sprite {
    std::string m_Name;
    TexturePtr m_Texture;
    Rect m_Rect;
    Vec2 m_Pivot{0.5f, 0.5f};
    // As fractions of the texture.
    Rect Uv() const {
        if (!m_Texture) return {0, 0, 1, 1};
        Vec2 s = m_Texture->Size();
        return {m_Rect.x / s.x, m_Rect.y / s.y, m_Rect.width / s.x, m_Rect.height / s.y};
    }
};
using SpritePtr = std::shared_ptr<const Sprite>;
