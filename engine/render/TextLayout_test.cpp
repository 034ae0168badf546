#include "engine/render/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/base/Text.h"

namespace {
TextStyle Style(int32_t size) {
    TextStyle style;
    style.m_Size = size;
    return style;
}

TEST(TextLayout, GivesSixVerticesForEachVisibleGlyph) {
    const struct {
        const char* text;
        size_t glyphs;
    } cases[] = {{"あいう", 3},
                 {"あ い\nう", 3},
                 {"<color=#ff0000>赤</color>い<b>太<i>字</i></b>", 4},
                 {"<size=40>大</size>", 1},
                 {"a<3 <x>", 6},  // no tags
                 {"</color>あ", 1},
                 {"<color=nothing>", 15},
                 {"", 0}};
    for (auto& c : cases) {
        TextLayout layout;
        layout.Build(c.text, Style(24), {0, 0, 1000, 200});
        EXPECT_EQ(layout.Vertices().size(), c.glyphs * 6) << c.text;
    }
}

TEST(TextLayout, ColoursAndCountsInUnits) {
    TextLayout layout;
    layout.Build("𠮷<color=yellow>黄</color><color=#10203080>x</color>", Style(24), {0, 0, 1000, 200});
    ASSERT_EQ(layout.Vertices().size(), 18u);
    EXPECT_EQ(layout.Vertices()[0].color, Color32(255, 255, 255));
    EXPECT_EQ(layout.Vertices()[6].color, Color32(0xff, 0xd9, 0x66));
    EXPECT_EQ(layout.Vertices()[12].color, Color32(0x10, 0x20, 0x30, 0x80));
    EXPECT_EQ(layout.Characters()[1].position, 2 + Units("<color=yellow>"));
}

TEST(TextLayout, BreaksLinesAsJapaneseIsWritten) {
    const struct {
        const char* text;
        float width;
        int32_t lines;
        const char* secondStarts;
    } cases[] = {{"あいうえおかきく", 100, 2, "お"},
                 {"あいうえ。かき", 100, 2, "え"},    // a full stop begins no line
                 {"あいう「えおか", 100, 2, "「"},    // an opening bracket ends none
                 {"あい hello", 100, 2, "h"},         // a word stays whole
                 {"aaaaaaaaaaaaaaa", 150, 2, "a"},    // unless it is longer than a line
                 {"あいうえ　おかき", 100, 2, "お"},  // blanks hang over the end
                 {"あ\u00a0い\u00a0う\u00a0えお", 100, 2, "え"}};
    for (auto& c : cases) {
        TextLayout layout;
        layout.Build(c.text, Style(25), {0, 0, c.width, 200});
        EXPECT_EQ(layout.LineCount(), c.lines) << c.text;
        for (auto& character : layout.Characters())
            if (character.line == 1) {
                EXPECT_EQ(SubUnits(c.text, character.position, 1), c.secondStarts) << c.text;
                break;
            }
    }
}

TEST(TextLayout, StandsAtItsNineAnchors) {
    for (int32_t anchor = 0; anchor < 9; ++anchor) {
        TextStyle style = Style(20);
        style.m_Anchor = eTextAnchor(anchor);
        TextLayout layout;
        layout.Build("国", style, {-100, -50, 200, 100});
        ASSERT_EQ(layout.Characters().size(), 1u);
        Vec2 middle = layout.Characters()[0].box.Center();
        EXPECT_EQ(std::lround(middle.x / 80), anchor % 3 - 1) << anchor;
        EXPECT_EQ(std::lround(middle.y / 35), 1 - anchor / 3) << anchor;
    }
}

TEST(TextLayout, BestFitTakesTheLargestSizeThatFits) {
    TextStyle style = Style(99);
    style.m_BestFit = true, style.m_SizeMin = 10, style.m_SizeMax = 40;
    const struct {
        Rect room;
        int32_t size;
    } cases[] = {{{0, 0, 500, 200}, 40}, {{0, 0, 101, 37}, 25}, {{0, 0, 5, 5}, 10}};
    for (auto& c : cases) {
        TextLayout layout;
        layout.Build("四文字熟", style, c.room);
        EXPECT_EQ(layout.UsedSize(), c.size) << c.room.width;
    }
}

TEST(TextLayout, WhatHasRoomForOneLineShrinksIntoIt) {
    TextStyle style;
    style.m_Size = 20;
    const auto build = [&](const char* text, eTextAnchor anchor, float height) {
        style.m_Anchor = anchor;
        TextLayout layout;
        layout.Build(text, style, {0, 0, 88, height});
        return std::pair(layout.LineCount(), layout.Size().x <= 88.01f);
    };
    const std::pair one{1, true}, two{2, true};
    EXPECT_EQ(build("Lv.100/100", eTextAnchor::MIDDLE_CENTER, 26), one);
    EXPECT_EQ(build("<size=20>Lv.100/100</size>", eTextAnchor::MIDDLE_CENTER, 26), one);
    EXPECT_EQ(build("Lv.100/100", eTextAnchor::MIDDLE_CENTER, 60), two) << "there is room for a second line";
    EXPECT_EQ(build("Lv.100/100", eTextAnchor::UPPER_LEFT, 26), two) << "a text that goes on below";
}

TEST(TextLayout, TheShortWayGivesTheSameLine) {
    for (const char* text : {"Player 123", "日本語 と ABC  ", "", " "})
        for (int32_t anchor = 0; anchor < 9; ++anchor) {
            SCOPED_TRACE(std::string(text) + " " + std::to_string(anchor));
            TextStyle style = Style(19);
            style.m_Anchor = eTextAnchor(anchor), style.m_Italic = anchor % 2;
            TextLayout layout;
            layout.Build(text, style, {-100, -50, 201, 103});
            UnsetVector<CanvasQuad> line;
            Rect around;
            ASSERT_TRUE(TextLayout::BuildLine(text, style, {-100, -50, 201, 103}, line, around));
            ASSERT_EQ(line.size(), layout.Glyphs().size());
            for (size_t i = 0; i < line.size(); ++i) {
                const Rect &box = line[i].box, &same = layout.Glyphs()[i].box;
                EXPECT_NEAR(box.x, same.x, 0.001f);
                EXPECT_EQ(Rect(0, box.y, box.width, box.height), Rect(0, same.y, same.width, same.height));
                EXPECT_TRUE(box.x >= around.x && box.y >= around.y && box.XMax() <= around.XMax() + 0.001f &&
                            box.YMax() <= around.YMax() + 0.001f);
                EXPECT_EQ(line[i].uv, layout.Glyphs()[i].uv);
            }
        }
    UnsetVector<CanvasQuad> line;
    Rect around;
    for (const char* text : {"<b>太</b>", "二\n行", "か\u3099", "this is too long for the room that it has here"})
        EXPECT_FALSE(TextLayout::BuildLine(text, Style(19), {0, 0, 200, 100}, line, around)) << text;
    std::string blanks = "太 ";
    for (int i = 0; i < 100'000; ++i) blanks += "　";
    TextLayout().Build("太　太", Style(19), {0, 0, 200, 100});
    EXPECT_TRUE(TextLayout::BuildLine(blanks, Style(19), {0, 0, 200, 100}, line, around)) << "no stack holds so many";
    EXPECT_EQ(line.size(), 1u);
}

TEST(TextLayout, Measures) {
    TextStyle style = Style(20);
    EXPECT_FLOAT_EQ(TextLayout::Width("一二三\n四", style), 60);
    float one = TextLayout::Height("一", style, 1000);
    EXPECT_FLOAT_EQ(TextLayout::Height("一二三四五六", style, 65), one * 2);
    style.m_LineSpacing = 1.5f;
    EXPECT_FLOAT_EQ(TextLayout::Height("一\n二\n三", style, 1000), one * 4);
}
}  // namespace
