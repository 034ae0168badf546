/*
 * Tests reading atlas text, refusing damaged text and sharing lists through the layout cache. The
 * cache test counts holders: each load needs its own unload before the entry disappears.
 */
#include "framework/layout/TexUVList.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "framework/layout/LayoutCaches.h"

TEST(TexUVList, ReadsSlices) {
    TexUVList list;
    list.ReadUVList("atlas,256,128\r\nstar,128,0,128,64\r\nmoon,0,32,64,32.5\r\n");
    ASSERT_EQ(list.GetUVDataCount(), 2);
    auto* star = list.GetUVData("star");
    // From pixels 128, 0, 128, 64 in an atlas of 256 by 128.
    EXPECT_EQ((Rect{star->u, star->v, star->width, star->height}), (Rect{0.5f, 0, 0.5f, 0.5f}));
    // Slice names are case-sensitive.
    EXPECT_FALSE(list.GetUVData("Star"));
    EXPECT_EQ(list.m_name, "atlas");
}

TEST(TexUVList, RefusesDamagedText) {
    // Covers missing fields, a bad or zero size, a slice before any size, a bad number, a repeated
    // name and a line with only a carriage return.
    for (const char* text :
         {"atlas,256\n", "atlas,x,128\n", "atlas,0,128\nstar,0,0,1,1\n", "\nstar,0,0,1,1\n", "atlas,8,8\nstar,0,0,1\n",
          "atlas,8,8\nstar,0,0,1,x\n", "atlas,8,8\na,0,0,1,1\na,0,0,1,1\n", "atlas,8,8\r\n\r\n"}) {
        TexUVList list;
        EXPECT_THROW(list.ReadUVList(text), FormatError) << text;
    }
}

TEST(TexUVList, IsSharedWhileSomeoneHoldsIt) {
    auto first = LayoutTexUVListManager::LoadTexUVList("a/list", "atlas,8,8\nstar,0,0,4,4\n");
    // The key is already cached, so the damaged text is never parsed.
    EXPECT_EQ(LayoutTexUVListManager::LoadTexUVList("a/list", "damaged"), first);
    TexUVListManager manager;
    manager.Add(first);
    manager.Add("other,8,8\nstar,4,4,4,4\n", nullptr);
    EXPECT_EQ(manager.GetUVData("star"), first->GetUVData("star")) << "the first atlas wins";
    manager.Clear();
    EXPECT_TRUE(first->GetUVData("star")) << "a cached list stays whole";
    LayoutTexUVListManager::UnloadTexUVList("a/list");
    // Two loads, one unload: still held.
    EXPECT_TRUE(LayoutTexUVListManager::s_Cache.Find("a/list"));
    LayoutTexUVListManager::UnloadTexUVList("a/list");
    EXPECT_FALSE(LayoutTexUVListManager::s_Cache.Find("a/list"));
    EXPECT_THROW(LayoutTexUVListManager::LoadTexUVList("a/list", "damaged"), FormatError);
    EXPECT_FALSE(LayoutTexUVListManager::s_Cache.Find("a/list")) << "a failed read leaves nothing";
}
