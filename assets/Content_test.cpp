#include <filesystem>

#include "assets/AssetsTest.h"
#include "assets/LayoutCache.h"
#include "assets/SecretlyDownload.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/player/GameOption.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/layout/LayoutTemplates.h"
#include "framework/shell/GameUpdate.h"

namespace {
// The sample content as the local server has it.
struct Content : AssetsTest {
    Content() {
        auto content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
        if (!FileExists(content / "version")) return;
        isPacked = true;
        Folders().shipped = content;
        server = std::make_unique<GameServer>(GameServer::Options{content});
        GameAddress::SetAutoSelectUrl("", server->Url() + "/data/", "", "");
        GameVersion::m_FileVerName = ReadTextFile(content / "version").ValueOr("").substr(0, 8);
        LayoutTemplates::Install();
        GameOption::Reset();
        GameParam::Reset();
        SceneObject::Create("CriDataMan")->Add<CriDataMan>();
        SceneObject::Create("SecretlyDownload")->Add<SecretlyDownload>();
        SceneObject::Create("UiDLTextureCache")->Add<UiDLTextureCache>();
        image = SceneObject::CreateRect("image")->Add<RawImageEx>();
        GameParamLoad::SetResetAll();
    }
    ~Content() override {
        GameParamLoad::SetResetAll();
        GameParam::Reset();
        GameOption::Reset();
    }
    bool isPacked = false;
    RawImageEx* image = nullptr;
};

TEST_F(Content, CarriesTheWayFromTheTitle) {
    if (!isPacked) GTEST_SKIP() << "run contenttool pack first";
    ASSERT_TRUE(Run([] { return GameParamLoad::ContLoadFileAll(); }));
    SecretlyDownload::Instance()->DownloadStart("dl_title");
    ASSERT_TRUE(Run([] { return SecretlyDownload::Instance()->IsDownloadIdle(); }));
    LayoutCache::SetCachedClear();
    LayoutCache::Load();
    int32_t now = 0, max = 0;
    ASSERT_TRUE(Run([&] { return LayoutCache::IsLoadedLayoutCacheProgress(now, max); }));
    EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
    for (auto& [name, light] : LayoutCache::PACKS)
        EXPECT_GT(UiDLTextureCache::Instance()->GetSliceNum(name), 0) << name;

    auto check = [&](auto& rows, auto name, auto lookUp, auto number) {
        for (auto& row : rows) {
            if ((row.*name).empty()) continue;
            image->SetUvRect({});
            lookUp(number(row), image);
            EXPECT_NE(image->UvRect(), Rect{}) << row.*name << " has no picture";
        }
    };
    check(GameParam::m_ParamItem, &ParamItem::m_Name, LayoutCache::GetIconItem,
          [](auto& row) { return row.m_Param[ParamItem::PICTURE_ID]; });
    check(GameParam::m_ParamEquip, &ParamEquip::m_Name, LayoutCache::GetIconEquip,
          [](auto& row) { return row.m_Param[ParamEquip::ICON_NO]; });
    check(GameParam::m_ParamSkill, &ParamSkill::m_Name, LayoutCache::GetIconSkill,
          [](auto& row) { return row.GetIconNo(); });
    check(GameParam::m_ParamOugi, &ParamOugi::m_Name, LayoutCache::GetIconOugi,
          [](auto& row) { return row.GetParam(ParamOugi::eParam::ICON_NO); });
    check(GameParam::m_ParamChara, &ParamChara::m_CardName, LayoutCache::GetIconChara,
          [](auto& row) { return row.GetSpineNo(); });

    for (auto& chara : GameParam::m_ParamChara) {
        std::string bundle, model;
        chara.GetSpineName(bundle, model);
        EXPECT_TRUE(ComAssetBundle::ChkAssetBundleHash(bundle)) << chara.m_CardName << " has no figure " << bundle;
    }
    Asset figure;
    ComAssetBundle::Load("spn1300001_set", "spn1300001", [&](const Asset& loaded) { figure = loaded; });
    ASSERT_TRUE(Run([&] { return bool(figure); }));
    auto& data = *figure.Template()->Get<SkelPlayer>()->m_Data;
    for (const char* clip : {"00_wait", "01_wait_btl", "10_atk", "20_atk_pre", "30_dmg", "40_down"})
        EXPECT_TRUE(data.FindClip(clip)) << clip;
    for (const char* skin : {"00_nml", "10_sml", "20_ang", "30_spr", "40_srw"})
        EXPECT_GE(data.FindSkin(skin), 0) << skin;
}
}  // namespace
