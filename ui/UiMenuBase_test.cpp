/*
 * Checks how a menu hands texture sets to its images, which bundle name it picks for a background,
 * and how a texture set comes out of a packed bundle. The fixture builds the menu, its sets and
 * its images as scene objects; the first test passes the sets to PasteTexture and reads back the
 * names of the textures shown. The scene player is reset after each test.
 */
#include "ui/UiMenuBase.h"

#include <gtest/gtest.h>

#include "assets/UiTexture.h"
#include "data/player/GameOption.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutTemplates.h"

namespace {
struct Menu : UiMenuBase {
    using UiMenuBase::BundleOf;
    using UiMenuBase::PasteTexture;
    TextureSetList sets;
};

struct MenuTextures : testing::Test {
    Menu* menu = SceneObject::CreateRect("menu")->Add<Menu>();
    // Sets are numbered in the order of these calls, and m_PasteTexIndices refers to those
    // numbers.
    void Set(const char* texture, bool split) {
        menu->sets.push_back(SceneObject::Create("set")->Add<UiTextureSet>([&](UiTextureSet& set) {
            set.m_Texture = std::make_shared<Texture>(2, 2);
            set.m_Texture->m_Name = texture;
            if (split) set.m_AlphaTexture = std::make_shared<Texture>(2, 2);
        }));
    }
    RawImageEx* Image(const char* wanted) {
        auto* image = SceneObject::CreateRect("image")->Add<RawImageEx>();
        image->m_TextureName = wanted;
        menu->m_PasteImageList.push_back(image);
        return image;
    }
    static std::string Shown(const RawImageEx* image) { return image->Texture() ? image->Texture()->m_Name : ""; }
    void TearDown() override { ScenePlayer::Reset(); }
};
}  // namespace

TEST_F(MenuTextures, AreGivenByIndexOrByName) {
    Set("sky_base", true), Set("sea_base", false);
    auto *a = Image("sky"), *b = Image("sea_base"), *c = Image("sky");
    c->SetTexture(Texture::White());
    menu->m_PasteTexIndices = {1, 0};  // one too few: names decide
    menu->PasteTexture(menu->sets);
    // The set "sky_base" also serves an image that wants "sky"; b finds its set by the full name.
    EXPECT_EQ(Shown(a), "sky_base");
    EXPECT_TRUE(a->IsUseAlphaTexture());
    EXPECT_EQ(Shown(b), "sea_base");
    EXPECT_EQ(c->Texture(), Texture::White()) << "it had a texture already";
    LogCapture log;
    // With one index per image the indices win, even over the texture that c already had. 7 is
    // past the two sets, so b keeps what it shows and one log entry is expected.
    menu->m_PasteTexIndices = {1, 7, 0};
    menu->PasteTexture(menu->sets);
    EXPECT_EQ(Shown(a), "sea_base");
    EXPECT_EQ(Shown(b), "sea_base");
    EXPECT_EQ(Shown(c), "sky_base");
    EXPECT_EQ(log.Count("menu"), 1);
}

TEST_F(MenuTextures, BackgroundsHaveASmallBundle) {
    // false comes last, so that the low mode is off again when the test ends.
    for (bool low : {true, false}) {
        GameOption::SetLowModeFlg(low);
        EXPECT_EQ(Menu::BundleOf("res_bg_0000001_set"), low ? "res_bg_0000001_set_l" : "res_bg_0000001_set");
        EXPECT_EQ(Menu::BundleOf("adv_ef_bg_set"), low ? "adv_ef_bg_set_l" : "adv_ef_bg_set");
        // The name contains "res_bg" but does not begin with it, so it stays the same in both
        // modes.
        EXPECT_EQ(Menu::BundleOf("my_res_bg_set"), "my_res_bg_set");
    }
}

TEST_F(MenuTextures, ComeOutOfBundles) {
    LayoutTemplates::Install();
    auto png = EncodePng({1, 1, {Color32(1, 2, 3)}});
    auto bundle =
        AssetBundle::FromBytes(AssetBundle::Pack({{"sky_set.set", Bytes(png.begin(), png.end())}}), "sky_set");
    auto* made = bundle->Load("sky_set").Template();
    ASSERT_TRUE(made);
    auto* set = made->Get<UiTextureSet>();
    // The entry "sky_set.set" is loaded as "sky_set", and its texture loses the "_set".
    EXPECT_EQ(set->Texture()->m_Name, "sky");
    EXPECT_FALSE(set->IsSplitTexture() || set->HasUVList());
    bundle->Unload(true);
}
