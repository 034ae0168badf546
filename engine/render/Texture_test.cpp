#include "engine/render/Texture.h"

#include <gtest/gtest.h>

#include "engine/render/Graphics.h"
#include "engine/render/RenderTexture.h"

namespace {
ImageData Sample() { return {2, 2, {{255, 0, 0}, {0, 255, 0, 128}, {0, 0, 255}, {9, 8, 7, 255}}}; }

TEST(Texture, PngKeepsItsPixelsInOrder) {
    ImageData back = DecodeImage(EncodePng(Sample()));
    EXPECT_EQ(back.width, 2);
    EXPECT_EQ(back.pixels, Sample().pixels);
}

TEST(Texture, DamagedPicturesGiveNone) {
    auto whole = EncodePng({64, 64, std::vector<Color32>(64 * 64, {1, 2, 3})});
    for (size_t size : {size_t(0), size_t(3), size_t(20), whole.size() / 2}) {
        LogCapture log;
        EXPECT_EQ(Texture::FromBytes(std::span(whole).first(size), "half.png"), nullptr) << size;
        EXPECT_TRUE(log.Has("half.png"));
    }
    const uint8_t jpeg[] = {0xff, 0xd8, 0xff, 0xe0, 0, 16, 'J', 'F', 'I', 'F'};
    LogCapture log;
    EXPECT_EQ(Texture::FromBytes(jpeg), nullptr);
}

TEST(Texture, PixelsComeBackFromTheGraphicsProcessor) {
    if (!Graphics::StartOffScreen(8, 8)) GTEST_SKIP() << "no OpenGL ES here";
    {
        Texture texture(Sample());
        texture.Upload();
        EXPECT_EQ(texture.Pixels(), Sample().pixels);
        EXPECT_EQ(texture.Copy()->Pixels(), Sample().pixels);
        texture.SetPixels(std::vector<Color32>(4, {1, 1, 1}));
        texture.Upload();
        EXPECT_EQ(texture.Pixels()[3], Color32(1, 1, 1));
        RenderTexture target(4, 4);
        EXPECT_NE(target.Framebuffer(), 0u);
        EXPECT_EQ(target.Pixels().size(), 16u);
    }
    Graphics::Stop();
}
}  // namespace
