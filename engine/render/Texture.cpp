#include "engine/render/Texture.h"

#include <GLES3/gl3.h>

#include <mutex>

#include "engine/base/Clock.h"
#include "engine/render/Graphics.h"
#include "engine/render/PictureWorkers.h"

namespace {
// Pictures lie premultiplied in graphics memory: edges stay clean when they are scaled.
std::vector<Color32> Premultiplied(std::vector<Color32> pixels) {
    for (Color32& p : pixels) {
        if (p.a == 255) continue;
        auto times = [a = p.a](uint8_t c) { return uint8_t((c * a + 127) / 255); };
        p.r = times(p.r), p.g = times(p.g), p.b = times(p.b);
    }
    return pixels;
}
}  // namespace

Texture::Texture(int32_t width, int32_t height) : m_Width(std::max(width, 1)), m_Height(std::max(height, 1)) {}

Texture::Texture(ImageData image, std::string name)
    : m_Name(std::move(name)), m_Width(image.width), m_Height(image.height), m_Pixels(std::move(image.pixels)) {
    VERIFY(m_Width > 0 && m_Height > 0 && m_Pixels.size() == size_t(m_Width) * m_Height);
}

Texture::~Texture() { Unload(); }

void Texture::Unload() {
    if (IsUploaded()) glDeleteTextures(1, &m_Gl);
    m_Gl = 0;
}

bool Texture::IsUploaded() const { return m_Gl && Graphics::IsStarted() && m_GlStart == Graphics::StartCount(); }

uint32_t Texture::MakeGl() {
    glGenTextures(1, &m_Gl);
    m_GlStart = Graphics::StartCount();
    return m_Gl;
}

TexturePtr Texture::FromBytes(std::span<const uint8_t> bytes, std::string name) {
    if (auto coming = PictureWorkers::Decode(bytes, name)) return coming;
    ImageData image = DecodeImage(bytes, name);
    return image.IsEmpty() ? nullptr : std::make_shared<Texture>(std::move(image), std::move(name));
}

TexturePtr Texture::White() {
    static TexturePtr white = std::make_shared<Texture>(ImageData{1, 1, {{255, 255, 255}}}, "White");
    return white;
}

TexturePtr Texture::Error() {
    static TexturePtr error = [] {
        ImageData image{16, 16, std::vector<Color32>(256)};
        // A plain evening sky: players see it wherever a server's picture is missing.
        for (int32_t i = 0; i < 256; ++i) {
            const int32_t down = 15 - i / 16;
            image.pixels[i] = Color32(uint8_t(52 + 5 * down), uint8_t(52 + 2 * down), uint8_t(92 + down));
        }
        return std::make_shared<Texture>(std::move(image), "ErrorTexture");
    }();
    return error;
}

TexturePtr Texture::Copy() const {
    auto copy = std::make_shared<Texture>(ImageData{m_Width, m_Height, Pixels()}, m_Name);
    copy->m_Filter = m_Filter, copy->m_Wrap = m_Wrap;
    return copy;
}

void Texture::SetPixels(std::vector<Color32> pixels) {
    VERIFY(pixels.size() == size_t(m_Width) * m_Height);
    m_Pixels = std::move(pixels);
    m_Dirty = true;
}

std::vector<Color32> Texture::Pixels() const {
    size_t count = size_t(m_Width) * m_Height;
    if (!m_Pixels.empty()) return m_Pixels;
    std::vector<Color32> pixels(count, Color32(0, 0, 0, 0));
    if (IsUploaded()) Graphics::ReadTexture(m_Gl, m_Width, m_Height, pixels.data());
    return pixels;
}

uint32_t Texture::Upload() {
    if (!Graphics::IsStarted()) return 0;
    bool isNew = !IsUploaded();
    if (!isNew && !m_Dirty && m_GlFilter == m_Filter && m_GlWrap == m_Wrap) return m_Gl;
    if (isNew) MakeGl();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, m_Gl);
    if (m_Dirty || isNew) {
        constexpr size_t KEPT = 4096;  // larger ones are from now on in one place only
        std::vector<Color32> pixels = m_Pixels.size() > KEPT ? std::exchange(m_Pixels, {}) : m_Pixels;
        if (pixels.empty()) pixels.assign(size_t(m_Width) * m_Height, Color32(0, 0, 0, 0));
        pixels = Premultiplied(std::move(pixels));
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, m_Width, m_Height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        if (glGetError() != GL_NO_ERROR)
            LogError("the graphics card has no room for the picture " + m_Name + " of " + std::to_string(m_Width) +
                     " x " + std::to_string(m_Height));
        m_Dirty = false;
    }
    GLint filter = m_Filter == eTextureFilter::POINT ? GL_NEAREST : GL_LINEAR;
    GLint wrap = m_Wrap == eTextureWrap::REPEAT   ? GL_REPEAT
                 : m_Wrap == eTextureWrap::MIRROR ? GL_MIRRORED_REPEAT
                                                  : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    m_GlFilter = m_Filter, m_GlWrap = m_Wrap;
    return m_Gl;
}

namespace {
// Tools make pictures on several threads.
struct KeptTextures {
    std::mutex lock;
    std::vector<RemadeTexture*> list;
    static KeptTextures& Get() {
        static auto* all = new KeptTextures;
        return *all;
    }
};
}  // namespace

RemadeTexture::~RemadeTexture() {
    std::lock_guard lock(KeptTextures::Get().lock);
    std::erase(KeptTextures::Get().list, this);
}

void RemadeTexture::Keep() {
    m_Shown = Clock::GameSeconds();
    {
        std::lock_guard lock(KeptTextures::Get().lock);
        auto& kept = KeptTextures::Get().list;
        std::erase(kept, this);
        kept.push_back(this);
    }
    ForgetOld();
}

void RemadeTexture::ForgetOld() {
    const double now = Clock::GameSeconds();
    std::lock_guard lock(KeptTextures::Get().lock);
    auto& kept = KeptTextures::Get().list;
    int64_t bytes = 0;
    for (auto* other : kept) bytes += int64_t(other->m_Width) * other->m_Height * 4;
    if (bytes <= KEPT_BYTES) return;
    std::ranges::stable_sort(kept, {}, &RemadeTexture::m_Shown);
    std::erase_if(kept, [&](auto* other) {
        if (bytes <= KEPT_BYTES || other->m_Shown + KEPT_SECONDS > now) return false;
        bytes -= int64_t(other->m_Width) * other->m_Height * 4;
        other->Forget();
        return true;
    });
}

uint32_t RemadeTexture::Upload() {
    m_Shown = Clock::GameSeconds();
    if (Graphics::IsStarted() && !IsUploaded()) {
        Keep();
        SetPixels(Pixels());
    }
    return Texture::Upload();
}
