/*
 * Checks drawn pixels in two ways: against the cover worked out from each shape's own Distance,
 * and, for pictures packed into a sheet, against the same pictures drawn alone. Both tests build
 * their pictures as text from the shapes listed below and pass it through VectorPicture::Read, so
 * they need no files.
 */
#include "engine/render/VectorPicture.h"

#include <gtest/gtest.h>

namespace {
constexpr const char* SHAPES[] = {"rect 3 4 50 30 r 6",     "circle 32,32 27",
                                  "circle 32,32 20 blur 9", "poly 2,2 60,8 40,61 / 20,15 40,15 30,40",
                                  "star 32,32 30 12 5",     "line 5,5 50,20 12,58 width 7"};

// Blocks of pixels are drawn at once where that is the same.
TEST(VectorPicture, CoversEachPixelByItsDistance) {
    for (const char* shape : SHAPES) {
        auto pictures = VectorPicture::Read("picture p 64 64\n  " + std::string(shape) + " fill #ff0000", "test");
        const ImageData image = pictures.at(0).Draw(2);
        ASSERT_EQ(image.width, 128);
        auto& drawn = pictures[0].shapes.at(0);
        int32_t wrong = 0;
        for (int32_t y = 0; y < 128; ++y)
            for (int32_t x = 0; x < 128; ++x) {
                const float distance = drawn.Distance({(float(x) + 0.5f) / 2, (float(y) + 0.5f) / 2}) * 2;
                // The edge is a ramp centred on the outline, one pixel wide or, when blurred, blur
                // times the scale of 2. With blur 9 that is 18 pixels: t is 0.5 on the outline and
                // 0 from 9 pixels outside.
                const float wide = std::max(drawn.blur * 2, 1.0f), t = std::clamp(0.5f - distance / wide, 0.0f, 1.0f);
                const float alpha = 255 * (wide > 1 ? t * t * (3 - 2 * t) : t);
                // Shapes count y downwards but image rows run from the bottom up, so y 0 is row
                // 127.
                const Color32 pixel = image.pixels[size_t(127 - y) * 128 + size_t(x)];
                wrong += std::abs(float(pixel.a) - alpha) > 1 || (pixel.a > 0 && pixel.r != 255);
            }
        EXPECT_EQ(wrong, 0) << shape;
    }
}

TEST(VectorPicture, SheetsHoldEachPictureWhole) {
    std::string text;
    for (int32_t i = 0; i < 40; ++i)
        text += "picture p" + std::to_string(i) + " " + std::to_string(10 + i * 7 % 50) + " 33\n " + SHAPES[i % 6] +
                " fill #ff0000 stroke 2 #0000ff80\n";
    const auto pictures = VectorPicture::Read(text, "test");
    // Picture p7 is 10 + 49 = 59 units wide, about 88 pixels at this scale, so the sheet has to
    // become wider than the 64 asked for.
    const PictureSheet sheet = PictureSheet::Draw(pictures, 1.5f, 64);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const ImageData alone = pictures[i].Draw(1.5f);
        const Rect& place = sheet.places[i].pixels;
        ASSERT_EQ(place.Size(), (Vec2{float(alone.width), float(alone.height)}));
        ASSERT_LE(place.XMax(), sheet.image.width);
        for (int32_t y = 0; y < alone.height; ++y)
            ASSERT_TRUE(
                std::equal(&alone.pixels[size_t(y * alone.width)], &alone.pixels[size_t(y * alone.width)] + alone.width,
                           &sheet.image.pixels[size_t((int32_t(place.y) + y) * sheet.image.width + int32_t(place.x))]))
                << sheet.places[i].name;
    }
}
}  // namespace
