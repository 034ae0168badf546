/*
 * Checks both description formats on a font with one page of 100 x 50 pixels, and that a
 * description that raises leaves the font unready and a writer without it.
 */
#include "framework/sys/ImageFont.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"

namespace {
template <class T>
Ptr<T> Font() {
    auto font = New<T>();
    font->AddTexture(std::make_shared<Texture>(100, 50));
    return font;
}

TEST(ImageFont, ReadsBothDescriptions) {
    auto lines = Font<FontTexGenResource>();
    EXPECT_FALSE(lines->isReady());
    // The first glyph covers the whole page, so its corners lie at 0 and 1. The seventh field and
    // the second line for "a" are ignored.
    lines->ReadSliceData("漢,0,0,0,100,50\r\na,0,10,20,30,10,ignored\na,0,0,0,1,1");
    EXPECT_TRUE(lines->isReady());
    const ImageFontCharacter* whole = lines->Get(U'漢');
    EXPECT_EQ(whole->texcoord[0], (Vec2{0, 1}));
    EXPECT_EQ(whole->texcoord[2], (Vec2{1, 0}));
    EXPECT_EQ(lines->Get('a')->xAdvance, 30);  // the first one counts
    EXPECT_EQ(lines->Get('b'), nullptr);

    auto xml = Font<BMFontResource>();
    xml->ReadSliceData(R"(<font><chars count="2">
        <char id="97" x="0" y="0" width="10" height="10" xoffset="1" yoffset="-2" xadvance="11" page="0"/>
        <char id="119155" x="0" y="0" width="1" height="1" xoffset="0" yoffset="0" xadvance="1" page="0"/></chars></font>)");
    EXPECT_EQ(xml->Get('a')->offset, (Vec2{1, -2}));
    EXPECT_EQ(xml->Get(119155), nullptr);
}

TEST(ImageFont, DamagedDescriptionsLeaveItUnready) {
    // In turn: two characters, five fields, page 1 where only page 0 exists, a negative page, and
    // a field that is no number.
    for (auto text : {"ab,0,0,0,1,1", "a,0,0,0,1", "a,1,0,0,1,1", "a,-1,0,0,1,1", "a,0,x,0,1,1"}) {
        auto font = Font<FontTexGenResource>();
        EXPECT_THROW(font->ReadSliceData(text), FormatError) << text;
        EXPECT_FALSE(font->isReady());
        auto writer = New<ImageFontRenderElementWriter>();
        writer->SetResource(font);
        EXPECT_FALSE(writer->resource);
        // Without a font the text is dropped and nothing is drawn, but the calls still succeed.
        writer->AddText(0, 0, "a");
        writer->Begin();
        EXPECT_TRUE(writer->Render());
        writer->End();
    }
    EXPECT_THROW(Font<BMFontResource>()->ReadSliceData("<font/>"), FormatError);
}
}  // namespace
