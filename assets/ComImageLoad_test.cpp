#include "assets/ComImageLoad.h"
#include "assets/ComAssetBundle.h"

#include "assets/AssetsTest.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "assets/UiTexture.h"
#include "data/player/GameOption.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/LayoutTemplates.h"

namespace {
struct Images : AssetsTest {
    Images() { ComImageLoad::Reset(true); }
    ~Images() override {
        load->SetRelease();
        ComImageLoad::Reset(false);
    }
    void ServeImage(const std::string& path, int32_t size) {
        Serve(path, EncodePng({size, size, std::vector<Color32>(size_t(size) * size)}));
    }
    void Request(const std::string& name, int32_t id = -1) {
        ComImageLoad::SetRequest(
            name, [this, name](const TexturePtr& texture) { answers.push_back(name + " " + texture->m_Name); }, id);
    }
    bool Finish() {
        return Run([&] { return load->Update(), ComImageLoad::GetRequestNum() == 0; });
    }
    Ptr<ComImageLoad> load = New<ComImageLoad>();
    std::vector<std::string> answers;
};

TEST_F(Images, AreFetchedOnceAndFoundById) {
    ServeImage("Image/a.png", 8);
    ServeImage("SomeBanner.png", 8);
    Request("a.png"), Request("a.png"), Request("SomeBanner.png", 1), Request("gone.png", 2);
    EXPECT_EQ(ComImageLoad::GetRequestNum(), 4);
    EXPECT_EQ(ComImageLoad::GetRequest(1)->image_url, server->Url() + "/data/SomeBanner.png") << "without the version";
    EXPECT_TRUE(ComImageLoad::RemoveRequest(2));
    EXPECT_FALSE(ComImageLoad::RemoveRequest(2));
    ASSERT_TRUE(Finish());
    EXPECT_EQ(answers.size(), 3u);
    const int32_t asked = Asked("a.png");
    EXPECT_EQ(asked, 1);
    Request("a.png");
    EXPECT_EQ(answers.size(), 3u);
    load->Update();
    EXPECT_EQ(answers.size(), 4u);
    EXPECT_EQ(Asked("a.png"), asked);
}

TEST_F(Images, NobodyWaitsForOneThatDoesNotCome) {
    server->AddFault({"/data/1/Image/dead.png", "silent", 1});
    ServeImage("Image/a.png", 8);
    Request("dead.png"), Request("a.png");
    EXPECT_TRUE(ComImageLoad::IsAccess());
    for (int i = 0; i < 3; ++i) Frame(1);
    EXPECT_FALSE(ComImageLoad::IsAccess());
    EXPECT_TRUE(ComImageLoad::IsAccess(ComImageLoad::PATIENCE));
    for (int i = 0; i < 3; ++i) Frame(1);
    EXPECT_FALSE(ComImageLoad::IsAccess(ComImageLoad::PATIENCE));
    ASSERT_TRUE(Finish());
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(answers.back(), "dead.png ErrorTexture") << "the others do not wait for it, either";
    EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
}

TEST_F(Images, WhoTakesOneAtOnceHasItWhenItComes) {
    constexpr int32_t SIZE = 8;
    ServeImage("Image/a.png", SIZE);
    const auto late = ComImageLoad::Picture("a.png"), gone = ComImageLoad::Picture("gone.png");
    EXPECT_EQ(late->Pixels(), Texture::Error()->Pixels());
    (void)ComImageLoad::Picture("b.png");  // nobody shows it any more
    ASSERT_TRUE(Finish());
    EXPECT_EQ(late->Width(), SIZE);
    EXPECT_EQ(late->Pixels().size(), size_t{SIZE} * SIZE);
    EXPECT_EQ(gone->m_Name, "ErrorTexture");
}

TEST_F(Images, AMissingOneIsAskedForAgain) {
    Request("late.png");
    ASSERT_TRUE(Finish());
    EXPECT_EQ(answers.back(), "late.png ErrorTexture");
    ServeImage("Image/late.png", 8);
    Request("late.png");
    ASSERT_TRUE(Finish());
    EXPECT_NE(answers.back(), "late.png ErrorTexture");
}

TEST_F(Images, TheLeastUsedGoFirst) {
    for (char c : std::string("abcde")) {
        ServeImage(std::string("Image/") + c + ".png", 1024);
        Request(std::string(1, c) + ".png");
        ASSERT_TRUE(Finish());
    }
    Request("a.png");  // used again
    ASSERT_TRUE(Finish());
    ServeImage("Image/f.png", 8);
    Request("f.png");  // 5 x 1024 x 1024 are too many
    ASSERT_TRUE(Finish());
    for (auto [name, kept] : {std::pair{"a.png", true}, {"b.png", false}, {"c.png", true}, {"f.png", true}}) {
        auto data = ComImageLoad::SetRequest(name, nullptr);
        EXPECT_EQ(data->cache_texture != nullptr, kept) << name;
    }
    ASSERT_TRUE(Finish());
}

TEST_F(Images, CallbacksMayAskForMoreAndTheErrorPageEndsAll) {
    ServeImage("Image/a.png", 8);
    ComImageLoad::SetRequest("a.png", [&](const TexturePtr&) { Request("a.png"), Request("b.png", 7); });
    EXPECT_TRUE(Run([&] { return load->Update(), ComImageLoad::GetRequest(7) != nullptr; }));
    ComImageLoad::RemoveRequest(7);
    ASSERT_TRUE(Finish());
    EXPECT_EQ(answers.size(), 1u);
}

// --- Texture sets and icons

struct Icons : AssetsTest {
    Icons() {
        LayoutTemplates::Install();
        cache = SceneObject::Create("UiDLTextureCache")->Add<UiDLTextureCache>();
        image = SceneObject::CreateRect("image")->Add<RawImageEx>();
        LayoutCache::SetCachedClear();
    }
    ~Icons() override { GameOption::Reset(); }
    // A pack whose slices lie side by side, 16 pixels each; its texture is `height` high.
    void ServePack(const std::string& bundle, const std::string& asset, const std::vector<std::string>& slices,
                   int32_t height = 16) {
        int32_t width = 16 * std::max(int32_t(slices.size()), 1);
        std::string list = asset + "," + std::to_string(width) + "," + std::to_string(height) + "\n";
        for (size_t i = 0; i < slices.size(); ++i) list += slices[i] + "," + std::to_string(16 * i) + ",0,16,16\n";
        auto set =
            AssetBundle::Pack({{"base.png", EncodePng({width, height, std::vector<Color32>(size_t(width) * height)})},
                               {"slices.csv", list}});
        ServeBundle(bundle, {{asset + ".set", set}});
    }
    bool LoadAll() {
        LayoutCache::Load();
        return Run([&] { return LayoutCache::IsLoadedLayoutCacheProgress(now, max); });
    }
    UiDLTextureCache* cache;
    RawImageEx* image;
    int32_t now = 0, max = 0;
};

TEST_F(Icons, AreFoundInWhicheverPackHasThem) {
    for (auto& [name, light] : LayoutCache::PACKS) ServePack(name, name, {});
    ServePack("res_item_pack02_set", "res_item_pack02_set", {"res_item_0001", "res_item_0012"});
    ServePack("res_item_equ_legi_01_pack_set", "res_item_equ_legi_01_pack_set", {"res_item_equ_0005"}, 32);
    ServePack("res_card_i_01_pack_set", "res_card_i_01_pack_set", {"res_card_i_0001234", "res_card_i_12345678"});
    ServePack("res_emb_pack_01_set", "res_emb_pack_01_set", {"res_emb_0000", "res_emb_0001"});
    // Without a texture set, without the asset, and without a bundle that can be read: loaded, and empty.
    ServeBundle("res_ha_pack_set", {{"res_ha_pack_set.txt", "text"}});
    ServeBundle("res_ha_pack02_set", {});
    LayoutCache::GetIconItem(12, image);
    EXPECT_FALSE(image->Texture()) << "nothing is there yet";
    LayoutCache::Load();
    EXPECT_FALSE(LayoutCache::IsLoadedLayoutCacheProgress(now, max));
    EXPECT_EQ(max, 20);
    ASSERT_TRUE(LoadAll());
    EXPECT_EQ(now, 20);

    const Rect left{0, 0, 0.5f, 1}, right{0.5f, 0, 0.5f, 1}, whole{0, 0, 1, 1};
    using Show = std::function<void(RawImageEx*)>;
    const std::tuple<const char*, Show, const char*, Rect> cases[] = {
        {"an item", [](auto* i) { LayoutCache::GetIconItem(12, i); }, "res_item_pack02", right},
        {"an unknown item", [](auto* i) { LayoutCache::GetIconItem(99, i); }, "res_item_pack03", right},
        {"a character", [](auto* i) { LayoutCache::GetIconChara(1234, i); }, "res_card_i_01_pack", left},
        {"a long number", [](auto* i) { LayoutCache::GetIconChara(12345678, i); }, "res_card_i_01_pack", right},
        {"equipment",
         [](auto* i) { LayoutCache::GetIconEquip(5, i); },
         "res_item_equ_legi_01_pack",
         {0, 0.5f, 1, 0.5f}},
        {"an emblem", [](auto* i) { LayoutCache::GetIconEmblem(1, i); }, "res_emb_pack_01", right},
        {"an unknown emblem", [](auto* i) { LayoutCache::GetIconEmblem(9999, i); }, "res_emb_pack_01", left},
        {"a skill of an empty pack", [](auto* i) { LayoutCache::GetIconSkill(1, i); }, "res_emb_pack_01", left},
        {"an album's picture", [](auto* i) { LayoutCache::GetLegionCollectionAlbum("", i); },
         "res_collection_alb_01_pack", whole},
    };
    for (auto& [name, show, texture, uv] : cases) {
        show(image);
        ASSERT_TRUE(image->Texture()) << name;
        EXPECT_EQ(image->Texture()->m_Name, texture) << name;
        EXPECT_EQ(image->UvRect(), uv) << name;
    }
    EXPECT_EQ(LayoutCache::GetIconEmblemNum(), 2);

    // Once complete they stay; else the next visit to the title loads them anew.
    LayoutCache::SetCachedComp();
    int32_t asked = Asked("res_item_pack_set");
    LayoutCache::Load();
    EXPECT_TRUE(LayoutCache::IsLoadedLayoutCache());
    LayoutCache::SetCachedClear();
    ASSERT_TRUE(LoadAll());
    EXPECT_EQ(Asked("res_item_pack_set"), asked);
}

TEST_F(Icons, TheLightModeTakesSmallerBundles) {
    GameOption::SetLowModeFlg(true);
    ServePack("x_set_l", "x_set", {"slice", "other"});
    cache->LoadAsyncIcon("x_set");
    EXPECT_TRUE(cache->IsChacedIcon("x_set"));
    EXPECT_FALSE(cache->IsChaced("x_set"));
    ASSERT_TRUE(Run([&] { return cache->IsLoaded(); }));
    EXPECT_TRUE(cache->ChkTextureUVDataIcon("x_set", "other"));
    cache->UnloadIcon("x_set");
    EXPECT_TRUE(cache->IsLoaded());
    EXPECT_FALSE(cache->IsLoadedProgress(now, max)) << "while it is empty";

    // A set that is let go or exchanged while it loads calls nobody.
    ServePack("y_set", "y_set", {});
    ServePack("z_set", "z_set", {});
    auto set = New<UiDLTexture>();
    int32_t calls = 0;
    auto count = [&](UiDLTexture*) { ++calls; };
    set->LoadAsync("y_set", count);
    set->LoadAsyncBG("x_set", count);
    ASSERT_TRUE(Run([&] { return set->IsLoaded(); }));
    Frames(5);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(set->textureName(), "x");
    set->LoadAsync("z_set", count);
    set->Release();
    ASSERT_TRUE(Run([] { return !ComAssetBundle::IsLoading(); }));
    EXPECT_EQ(calls, 1);
}
}  // namespace
