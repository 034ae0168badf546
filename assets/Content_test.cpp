#include <filesystem>

#include "assets/AssetsTest.h"
#include "assets/ComAssetBundle.h"
#include "assets/LayoutCache.h"
#include "assets/SecretlyDownload.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/player/GameOption.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/skeleton/SkelPlayer.h"
#include "framework/layout/LayoutTemplates.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"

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
    void CheckFiguresCardsAndEffects();
    bool isPacked = false;
    RawImageEx* image = nullptr;
};

void Content::CheckFiguresCardsAndEffects() {
    ASSERT_TRUE(Run([] { return EffectManager::InitEffectParamAll(); }));
    for (auto& effect : EffectManager::m_EffectParam)
        EXPECT_TRUE(effect.m_GachaFg || effect.m_EffectPrefab) << effect.m_EffId << " " << effect.m_PrefabPath;
    EXPECT_TRUE(EffectManager::GetFrameData("card").frame);
    ASSERT_GT(GameParam::m_ParamSpine.size(), 40u);
    for (auto& spine : GameParam::m_ParamSpine) {
        SCOPED_TRACE(spine.m_SpineId);
        std::string bundle, name;
        ParamChara::GetSpineNameFromSpineNo(bundle, name, spine.m_SpineId);
        std::optional<Asset> figure, card;
        ComAssetBundle::Load(bundle, name, [&](const Asset& loaded) { figure = loaded; });
        ParamChara::GetCardNameFromSpineNo(bundle, name, spine.m_SpineId);
        ComAssetBundle::Load(bundle, name, [&](const Asset& loaded) { card = loaded; });
        ASSERT_TRUE(Run([&] { return figure && card; }));
        ASSERT_TRUE(figure->Template() && card->As<BtlCardAsset>());
        auto& data = *figure->Template()->Get<SkelPlayer>()->m_Data;
        for (const char* clip :
             {"00_wait",   "01_wait_btl", "02_wait_trb", "10_atk",      "20_atk_pre", "20_prv",     "30_dmg",
              "30_spr",    "40_down",     "40_cig",      "41_wait_cig", "50_prv",     "01_wait_02", "10_joy",
              "11_joy_02", "20_srw",      "21_srw_02",   "30_tch",      "31_tch02",   "32_tch03"})
            EXPECT_TRUE(data.FindClip(clip)) << clip;
        for (const char* skin : {"00_nml", "01_nml_dmg", "10_sml", "11_sml_dmg", "20_ang", "21_ang_dmg", "30_spr",
                                 "31_spr_dmg", "40_srw", "41_srw_dmg", "11_sml_02", "21_ang_02", "31_spr_02",
                                 "41_srw_02", "50_joy", "01_nml_blu", "11_sml_blu", "60_ser"})
            EXPECT_GE(data.FindSkin(skin), 0) << skin;
        for (const char* slot : {"00_clo", "ef_mouth", "Neck_01"}) EXPECT_GE(data.FindSlot(slot), 0) << slot;
        for (auto& effect : spine.GetEffectData()) {
            EXPECT_TRUE(EffectManager::GetSpineEffectPrefab(effect.m_EffName)) << effect.m_EffName;
            EXPECT_GE(data.FindBone(effect.m_BoneName), 0) << effect.m_BoneName;
            EXPECT_TRUE(data.FindClip(effect.m_MotionName)) << effect.m_MotionName;
        }
    }
}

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

    auto check = [&](auto&& rows, auto name, auto lookUp, auto number) {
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
    const std::span skills(GameParam::m_ParamSkill);
    const auto pickedUp = static_cast<size_t>(GameParam::m_BtlItemSkillListMin);
    check(skills.first(pickedUp), &ParamSkill::m_Name, LayoutCache::GetIconSkill,
          [](auto& row) { return row.GetIconNo(); });
    check(skills.subspan(pickedUp), &ParamSkill::m_Name, LayoutCache::GetIconItem,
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
    CheckFiguresCardsAndEffects();
}
}  // namespace
