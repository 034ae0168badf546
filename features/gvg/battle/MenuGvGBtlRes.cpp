/*
 * Makes, readies, drives and frees what the battle screen shows. ContLoadPart is called until it
 * returns true: it makes one layout a call, then icons, units, cameras and pictures together in
 * the last one. IsResReady is polled until the loads begun there are finished, after which Update
 * runs once a frame and Destroy gives everything back. Play, Slide and Show work from the PARTS
 * table, which has the same order as ePart, so one index serves both the table and m_Parts.
 */
#include "features/gvg/battle/MenuGvGBtlRes.h"

#include <algorithm>

#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "engine/base/Number.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/battle/GvGBtlStage.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "game/UtilGame.h"
#include "story/AdvBgEffectManager.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/SpinePool.h"

namespace {
using Res = MenuGvGBtlRes;
using State = GvGBtlStateContext;
// The position in these arrays decides the slot in the texture lists, so the order matters, also
// where START_TEX does not ascend.
constexpr int32_t BG_TEX[] = {200001, 200002, 200003, 200004, 200005}, MOB_TEX[] = {200101, 200102, 200103, 200104},
                  START_TEX[] = {300007, 300009, 300008}, BLACK_BOARD = 9900001;
constexpr const char* RAID_MOVIE = "h_100_01_0.usm";

// Canvas and anchor are kept as plain numbers and cast back when the layout is made.
struct Part {
    const char* file;
    int32_t canvas, anchor, slide, flags;
};
// Inherits the types so that the bare words of the list, such as GOES or HUD | START, are found
// inside this struct.
struct Rows : MenuGvGBtlResTypes, GameUiObjectTypes {
#define GVG_BTL_PART(name, file, canvas, anchor, slide, flags) \
    {file, eCanvasType::canvas, AnchorPosition::anchor, slide, flags},
    static constexpr Part PARTS[] = {GVG_BTL_PARTS(GVG_BTL_PART)};
#undef GVG_BTL_PART
};
constexpr auto& PARTS = Rows::PARTS;

// Name of a part's topmost layer, its file name without the folder: "btl_bg/root_btl_bg" gives
// "root_btl_bg_layout_root". Without a slash the whole name is kept, as npos + 1 is 0.
std::string RootOf(const Part& part) {
    std::string file = part.file;
    return file.substr(file.rfind('/') + 1) + "_layout_root";
}
std::string PathOf(const std::string& file) { return "Layout/" + file + "_layout_root"; }

// Only starts the load; IsResReady waits for its end. The number is padded to seven digits, so
// 200001 loads "res_bg_0200001_set".
Ptr<UiDLTexture> LoadBg(int32_t number) {
    auto texture = New<UiDLTexture>();
    texture->LoadAsyncBG("res_bg_" + ToTextPadded(number, 7) + "_set");
    return texture;
}
}  // namespace

// One layout a call spreads the work. Once it has returned true, another call would make icons,
// units and cameras a second time.
bool Res::ContLoadPart() {
    if (const size_t i = m_MadeParts; i < PART_NUM) {
        // A part left out in a quest stays null, but the counter moves on, so the later parts keep
        // their index.
        if (!(PARTS[i].flags & ONLINE) || !State::IsPvE())
            m_Parts[i] = CreateUI(PathOf(PARTS[i].file), static_cast<eCanvasType>(PARTS[i].canvas), false,
                                  static_cast<AnchorPosition>(PARTS[i].anchor));
        ++m_MadeParts;
        return false;
    }
    auto make = [&](const char* file) { return CreateUI(PathOf(file), eCanvasType::NONE); };
    for (auto* icons : {&m_IconOwnerPT, &m_IconOwnerGuild, &m_IconEnemyGuild})
        for (auto& icon : *icons) icon = {make("m_gvg/sub_m_gvg_hg_icon_l"), make("m_gvg/sub_m_gvg_hg_icon_time")};
    for (auto* icons : {&m_IconGoreiOwner, &m_IconGoreiEnemy})
        for (int32_t i = 0; i < GameParam::GetGoureiCount(); i++) icons->push_back(make("m_gvg/sub_m_gvg_hg_icon_hd"));
    MakeUnits();
    MakeCameras();

    m_DlTexBlackBoard = LoadBg(BLACK_BOARD);
    // A quest shows the last stage's picture in all five slots, so code that picks by stage needs
    // no special case.
    for (size_t i = 0; i < m_BGTexList.size(); i++) m_BGTexList[i] = LoadBg(BG_TEX[State::IsPvE() ? STAGES - 1 : i]);
    // The crowd and opening pictures stay null in a quest, and IsResReady accepts that.
    if (State::IsPvE()) return true;
    for (size_t i = 0; i < m_MobTexList.size(); i++) m_MobTexList[i] = LoadBg(MOB_TEX[i]);
    for (size_t i = 0; i < m_StartTexList.size(); i++) m_StartTexList[i] = LoadBg(START_TEX[i]);
    return true;
}

void Res::MakeUnits() {
    using Corps = OwnerGvGCorps::eCorpType;
    auto* state = State::Instance();
    // This counter runs on through both corps, so no two figures share a render texture. With five
    // defenders the first attacker gets the sixth place.
    int32_t place = RenderTextureMan::TYPE::GVG_BTL_FRONT_CARD_AT0;
    auto make = [&](std::vector<UnitPanel>& panels, int32_t corps, size_t atLeast, GameUiSpine::eCategory category) {
        auto units = state->Units(corps);
        panels.resize(std::max(units.size(), atLeast));
        for (size_t i = 0; i < panels.size(); i++) {
            auto& panel = panels[i];
            panel = {CreateUI(PathOf("btl_pl/sub_btl_pl"), eCanvasType::NONE),
                     CreateUI(PathOf("btl_pl/sub_btl_pl_2"), eCanvasType::NONE),
                     CreateUI(PathOf("btl_pl/sub_btl_pl_ch_dummy"), eCanvasType::NONE)};
            // Places without a unit, and units left over when the render textures are used up,
            // keep their layouts but get no figure.
            if (i >= units.size() || place > RenderTextureMan::TYPE::GVG_BTL_FRONT_CARD_DF4) continue;
            panel.place = static_cast<RenderTextureMan::TYPE>(place++);
            panel.spine = New<GameUiSpine>(panel.place, category);
            panel.spine->InitModelStartAssetbundle(units[i]->m_UnitPrefabName, units[i]->m_UnitAssetName);
        }
    };
    // The defence comes first and so has first claim on the render textures. It gets at least five
    // panels, so that empty places can show their frame; the attack gets one for each unit.
    make(m_UnitDefense, Corps::DEFENCE, UNITS_MAX, GameUiSpine::eCategory::None);
    make(m_UnitAttack, Corps::ATTACK, 0, GameUiSpine::eCategory::GvG);
}

void Res::MakeCameras() {
    using Param = MenuGvGBtlParam;
    // Puts each object into m_Objects as well, which is how Destroy finds the cameras.
    auto make = [&](const char* name, Vec3 at, uint32_t mask, float depth, bool flat) -> Camera* {
        auto* object = SceneObject::Create(name);
        object->SetLocalPosition(at);
        m_Objects.push_back(object);
        return object->Add<Camera>([&](Camera& camera) {
            camera.m_Clear = eCameraClear::DEPTH;
            camera.m_CullingMask = mask;
            camera.m_Depth = depth;
            camera.m_Orthographic = flat;
            camera.m_Near = 0;
        });
    };
    // Culling masks with one bit for each layer; FIGURES is the effects' layer plus layer 0.
    constexpr uint32_t EFFECTS = 1u << GvGBtlStage::LAYER, FIGURES = EFFECTS | 1u, CUTIN = 1u << ModSpineObject::LAYER;
    auto* stage = make("StageCamera", Param::GetStageCameraBaseOffset() + Param::m_StageCameraPos, FIGURES, 0, true);
    m_ModSpineCutinCamera = make("ModSpineCutinCamera", Param::m_ModSpineCutinCameraBasePos, CUTIN, 18, true);
    m_EffectCameraHigh = make("EffectCameraHight", Param::m_EffectCameraBasePosHigh, EFFECTS, EFFECT_DEPTH_HIGH, true);
    m_BossCamera = make("BossCamera", Param::m_BossCameraBasePos, FIGURES, 5, true);
    m_BossEffectCamera = make("BossEffectCamera", {0, 0, -10}, EFFECTS, 0, true);
    // The one camera with perspective, which cannot work with a near plane at 0, hence 0.3.
    make("EffectCameraChanceTime", Param::m_EffectCameraBasePosChanceTime, EFFECTS, 9, false)->m_Near = 0.3f;
    auto* object = SceneObject::Create("GvGBtlStage");
    m_Objects.push_back(object);
    m_Stage = object->Add<GvGBtlStage>();
    m_Stage->Initialize(stage);
}

// Not a mere question: figures that are not ready move on only because this calls ContMain, so it
// has to be polled. m_Stage is tested before m_DlTexBlackBoard, and both are made in the same call
// of ContLoadPart, so an earlier poll answers false without touching a null texture.
bool Res::IsResReady() {
    auto loaded = [](const auto& textures) {
        return std::ranges::all_of(textures, [](auto& texture) { return !texture || texture->IsLoaded(); });
    };
    bool isReady = HomeResBase::IsResReady();
    for (auto* panels : {&m_UnitAttack, &m_UnitDefense})
        for (auto& panel : *panels)
            if (panel.spine && !panel.spine->IsReady()) {
                panel.spine->ContMain(true);
                isReady = false;
            }
    // Asked again on each poll until it succeeds, then no more.
    if (!m_IsMovieDownLoad) m_IsMovieDownLoad = GameUiMoviePlayer::Instance()->SetMoviePlayerDownload(RAID_MOVIE);
    return isReady && m_IsMovieDownLoad && m_Stage && m_Stage->IsLoaded() && m_DlTexBlackBoard->IsLoaded() &&
           loaded(m_BGTexList) && loaded(m_MobTexList) && loaded(m_StartTexList);
}

// Also carries on the loading of m_ModSpineCutin, so cut-ins depend on this being called.
void Res::Update() {
    m_ImageCutin1->Update();
    m_ImageCutin2->Update();
    m_ModSpineCutin->UpdateLoad();
    for (auto* panels : {&m_UnitAttack, &m_UnitDefense})
        for (auto& panel : *panels)
            if (panel.spine) panel.spine->ContMain(true);
}

void Res::Destroy() {
    HomeResBase::Destroy();
    m_Parts = {};
    // The exchange empties the member first and loops over the old contents, so no released figure
    // can be reached through the member.
    for (auto* panels : {&m_UnitAttack, &m_UnitDefense})
        for (auto& panel : std::exchange(*panels, {}))
            if (panel.spine) panel.spine->SetRelease();
    SpinePool::Prefab::Regulate();
    // An object may already be gone, hence the test before it is destroyed.
    for (auto& object : std::exchange(m_Objects, {}))
        if (object) object->Destroy();
    auto release = [](auto& textures) {
        for (auto& texture : textures) UtilGame::SafeRelease(texture);
    };
    release(m_BGTexList);
    release(m_MobTexList);
    release(m_StartTexList);
    UtilGame::SafeRelease(m_DlTexBlackBoard);
    m_ImageCutin1->Release();
    m_ImageCutin2->Release();
    m_ModSpineCutin->Release();
    AdvBgEffectManager::Destroy("GVGTOP");
}

void Res::Play(ePart part, const char* from, const char* to, bool loop) const {
    if (auto* ui = (*this)[part]) ui->SetSibilingLayerAnime(RootOf(PARTS[part]), from, to, loop);
}
// False for a part this battle lacks, so waiting for its end is over at once.
bool Res::IsPlaying(ePart part) const {
    auto* ui = (*this)[part];
    return ui && ui->ChkLayerAnimePlayingSibling(RootOf(PARTS[part]));
}
void Res::Slide(bool in) const {
    for (int32_t i = 0; i < PART_NUM; i++) {
        auto part = static_cast<ePart>(i);
        switch (PARTS[i].slide) {
            case GOES:
                in ? Play(part, "go_in", "st_in") : Play(part, "go_out", "st_out");
                break;
            // These have one stretch of animation and run it backwards to leave, whereas GOES and
            // UNITS have a separate one for each direction.
            case SHOWS:
                in ? Play(part, "s_00", "e_00") : Play(part, "e_00", "s_00");
                break;
            case UNITS:
                in ? Play(part, "s_02", "e_02") : Play(part, "s_03", "e_03");
                break;
            default:
                break;
        }
    }
}
// A part with two flags follows both: after HUD is switched off, switching START on brings back
// those parts that carry START too.
void Res::Show(eFlag which, bool on) const {
    for (int32_t i = 0; i < PART_NUM; i++)
        if (auto* ui = m_Parts[static_cast<size_t>(i)].Get(); ui && PARTS[i].flags & which) ui->SetActive(on);
}
void Res::HideAll() {
    if (m_Stage) m_Stage->Enable(false);
    for (auto& part : m_Parts)
        if (part) part->SetActive(false);
}
