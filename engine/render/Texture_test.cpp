#include "engine/render/Texture.h"

#include <GLES3/gl3.h>
#include <gtest/gtest.h>
// After it: the header needs FILE.
#include <jpeglib.h>

#include "engine/base/Clock.h"
#include "engine/render/Graphics.h"
#include "engine/render/RenderTexture.h"

namespace {
ImageData Sample() { return {2, 2, {{255, 0, 0}, {0, 255, 0, 128}, {0, 0, 255}, {9, 8, 7, 255}}}; }

TEST(Texture, PngKeepsItsPixelsInOrder) {
    ImageData back = DecodeImage(EncodePng(Sample()));
    EXPECT_EQ(back.width, 2);
    EXPECT_EQ(back.pixels, Sample().pixels);
}

std::vector<uint8_t> RedOverBlueJpeg() {
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = 16, jpeg.image_height = 32, jpeg.input_components = 3, jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    for (int y = 0; y < 32; ++y) {
        uint8_t row[16 * 3] = {};
        for (int x = 0; x < 16; ++x) row[x * 3 + (y < 16 ? 0 : 2)] = 255;
        JSAMPROW rows = row;
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    std::vector<uint8_t> result(bytes, bytes + size);
    free(bytes);
    return result;
}

TEST(Texture, JpegHasItsTopAtTheTop) {
    ImageData image = DecodeImage(RedOverBlueJpeg());
    ASSERT_EQ(image.pixels.size(), 512u);
    EXPECT_GT(image.pixels[511].r, 240);  // the last row is the upper one
    EXPECT_GT(image.pixels[0].b, 240);
    EXPECT_EQ(image.pixels[0].a, 255);
}

// The large ones are decoded by workers.
TEST(Texture, HasItsPixelsWhenTheyAreAskedFor) {
    for (int32_t side : {8, 300}) {
        ImageData image{side, side, std::vector<Color32>(size_t(side) * size_t(side), {1, 2, 3})};
        image.pixels[1] = {4, 5, 6, 7};
        const auto bytes = EncodePng(image);
        std::vector<TexturePtr> textures;
        for (int32_t i = 0; i < 20; ++i) textures.push_back(Texture::FromBytes(bytes));
        textures.erase(textures.begin() + 3);  // nobody waits for it any more
        for (auto& texture : textures) EXPECT_EQ(texture->Pixels(), image.pixels);
    }
}

TEST(Texture, PicturesThatNobodyShowsAreDecodedAgainLater) {
    if (!Graphics::StartOffScreen(8, 8)) GTEST_SKIP() << "no OpenGL ES here";
    {
        const ImageData image{1024, 512, std::vector<Color32>(1024 * 512, {1, 2, 3})};
        const auto bytes = EncodePng(image);
        std::vector<TexturePtr> textures;
        for (int64_t size = 0; size < 2 * RemadeTexture::KEPT_BYTES; size += 4 * 1024 * 512)
            textures.push_back(Texture::FromBytes(bytes));
        std::vector<uint32_t> names;
        for (auto& texture : textures) names.push_back(texture->Upload());
        for (int i = 0; i < 10; ++i) Clock::NextFrame(RemadeTexture::KEPT_SECONDS / 10), textures.back()->Upload();
        RemadeTexture::ForgetOld();
        EXPECT_TRUE(glIsTexture(names.back()));
        EXPECT_LE(std::ranges::count_if(names, glIsTexture), std::ssize(names) / 2 + 1);
        std::vector<Color32> shown(image.pixels.size());
        Graphics::ReadTexture(textures[0]->Upload(), 1024, 512, shown.data());
        EXPECT_EQ(shown, image.pixels);
    }
    Graphics::Stop();
    Clock::Reset();
}

TEST(Texture, OneThatTheGraphicsCardRefusesIsTold) {
    if (!Graphics::StartOffScreen(8, 8)) GTEST_SKIP() << "no OpenGL ES here";
    GLint most = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &most);
    LogCapture log;
    Texture fits(most, 1), large(most + 1, 1);
    fits.Upload();
    EXPECT_EQ(log.Count(), 0);
    large.Upload();
    EXPECT_TRUE(log.Has("has no room"));
    Graphics::Stop();
}

TEST(Texture, DamagedPicturesGiveNone) {
    auto whole = EncodePng({100, 64, std::vector<Color32>(100 * 64, {1, 2, 3})});
    for (size_t size : {size_t(0), size_t(3), size_t(20), whole.size() / 2}) {
        LogCapture log;
        EXPECT_EQ(Texture::FromBytes(std::span(whole).first(size), "half.png"), nullptr) << size;
        EXPECT_TRUE(log.Has("half.png"));
    }
    auto jpeg = RedOverBlueJpeg();
    LogCapture log;
    EXPECT_EQ(Texture::FromBytes(std::span(jpeg).first(30)), nullptr);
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
