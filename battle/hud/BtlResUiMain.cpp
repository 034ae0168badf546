/*
 * Loads what the panels of a battle need, one stage after another: the brush font, the layouts,
 * the backgrounds and captions, the heat movies and, in a raid, the boss banner. A job callback
 * drives the step machine; a stage starts its loads and a later call polls until they are done.
 * AllLayouts is the one table behind creation, waiting and release, so all three go over the same
 * rows. Creation is spread over frames, and layouts are put into each other only after the awaited
 * ones are ready. Backgrounds and captions can also be loaded again on their own, without the step
 * machine.
 */
#include "battle/hud/BtlResUiMain.h"

#include <span>

#include "assets/ComAssetBundle.h"
#include "assets/ComImageLoad.h"
#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "engine/base/Clock.h"
#include "engine/base/FrameRoom.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Texture.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/pvp/PvPMgr.h"
#include "framework/layout/ViewBase.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/RenderTextureMan.h"
#include "story/AdvBgEffectManager.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/UiPasteMarking.h"

namespace {
using Layer = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;
using Kinds = std::initializer_list<int32_t>;
// An empty list stands for every battle kind. Copies of an initializer_list share one array, so
// these lists stay at namespace scope: the rows of AllLayouts copy them and would otherwise point
// to an array that is gone.
constexpr Kinds ALL{}, GVG{eBattleKind::GVG}, RAID{eBattleKind::RAID}, PVP{eBattleKind::PvP},
    ARENAS{eBattleKind::PvP, eBattleKind::SCOUT_ARENA};
constexpr const char* FONT_HEAT_ACTION = "font_hot_ohige115std_h";
// BtlUiBg creates its effects under the same word, so ContLoadCharaTextureRelease destroys those
// as well. Both places have to keep the same spelling.
constexpr const char* BG_EFFECT_TAG = "Battle";
constexpr float FILMS_WAIT_SEC = 60;  // longer ones come while the fight runs already
// Each number here is at least 10000, so SetWaveBgDefault leaves its own results alone when it
// runs again.
constexpr std::array<int32_t, 3> BG_DEFAULT{102401, 100310, 100401};

// The number is padded to seven digits: "res_bg_" with 200 gives "res_bg_0000200_set".
std::string SetName(const std::string& prefix, int32_t number) { return prefix + ToTextPadded(number, 7) + "_set"; }

// Returns while the picture is still loading; ChkLoadCharaTextureComp asks for the end of it.
Ptr<UiDLTexture> LoadBg(int32_t number) {
    auto texture = New<UiDLTexture>();
    texture->LoadAsyncBG(SetName("res_bg_", number));
    return texture;
}
Ptr<UiDLTexture> LoadCaption(int32_t number) {
    auto texture = New<UiDLTexture>();
    texture->LoadAsync(SetName("res_name_b_", number));
    return texture;
}
}  // namespace

// Equal elements of one layout. Without a canvas they stand in other ones.
struct BtlResUiMain::Layouts {
    // A view of the members themselves, so what is made through a row lands in the member. Rows
    // must not outlive their BtlResUiMain.
    std::span<UiObject> m_Objects;
    // Without its common ends: "btl_bg/root_btl_bg" is loaded as
    // "Layout/btl_bg/root_btl_bg_layout_root".
    std::string m_Path;
    Layer m_Canvas = Layer::NONE;
    bool m_Raycast = false;
    Anchor m_Anchor = Anchor::CENTER_CENTER;
    // Battle kinds that get this row; in the others its objects stay null.
    Kinds m_Kinds = ALL;
    // False for layouts that the loading does not wait for; they may still be unfinished when
    // IsReady turns true.
    bool m_Awaited = true;

    bool IsOf(int32_t battleKind) const {
        return m_Kinds.size() == 0 || std::ranges::find(m_Kinds, battleKind) != m_Kinds.end();
    }
};

// In the order in which they lie over each other.
std::vector<BtlResUiMain::Layouts> BtlResUiMain::AllLayouts() {
    // A single member is seen as a span of length one, so that loops treat it like the arrays.
    auto one = [](UiObject& object) { return std::span(&object, 1); };
    auto* gvg = GvGBtlStateContext::Instance();
    // The scenery does not depend on the battle kind alone: a GvG context in PvE takes the GvG
    // background too. The choice changes only a path, never the number or order of rows, which
    // ContInitLayout relies on between frames.
    bool gvgBg = GvGBtlStateContext::IsPlayingGvG() || (gvg && gvg->IsPvE());
    const char* bg = gvgBg ? "m_gvg/root_res_bg_gvg" : "res_bg/root_res_bg_0000001";
    // A layout that is put into another needs its row below that of its parent, because Destroy
    // goes through the table backwards. A member may stand in two rows if their kinds exclude each
    // other, as m_UiGvgHeaderTRObject does for GVG and the arenas; otherwise the second row would
    // replace what the first one made.
    return {
        {one(m_UiBgObject), "btl_bg/root_btl_bg", Layer::BOTTOM},
        {one(m_UiPlayerDamageRootObject), "btl_pl/root_btl_pl_bc_dm", Layer::TOP, false, Anchor::CENTER_BOTTOM},
        {one(m_UiFooterBC3Object), "btl_pl/root_btl_pl_bc_3", Layer::UI, true, Anchor::CENTER_BOTTOM},
        {one(m_UiEnemyBaseObject), "btl_enemy/root_btl_enemy_bc", Layer::UI, true, Anchor::CENTER_BOTTOM},
        {one(m_UiEnemyKizunaObject), "btl_enemy/sub_btl_enemy_kizuna"},
        {one(m_UiEnemySkillAttackRootObject), "btl_enemy/root_btl_enemy_skill_bc", Layer::TOP, false,
         Anchor::CENTER_BOTTOM},
        {one(m_UiEnemySkillAttackObject), "btl_ef/root_btl_ef_skill_enemy"},
        {one(m_UiFooterBC2Object), "btl_pl/root_btl_pl_bc_2", Layer::UI, true, Anchor::CENTER_BOTTOM},
        {one(m_UiFooterBCObject), "btl_pl/root_btl_pl_bc", Layer::UI, true, Anchor::CENTER_BOTTOM},
        {one(m_UiLogoObject), "btl_logo/root_btl_logo", Layer::TOP},
        {one(m_UiCutinSkillObject), "btl_skill/root_btl_skill", Layer::TOP, true, Anchor::CENTER_BOTTOM},
        {one(m_UiCutinSkillFontObject), "btl_skill/root_btl_skill_hude", Layer::TOP, true, Anchor::CENTER_BOTTOM},
        {one(m_UiCutinEnemySkillObject), "btl_ef/root_btl_ef_skill_enemy_heat", Layer::TOP, true,
         Anchor::CENTER_BOTTOM},
        {one(m_UiSkillDetailObject), "btl_pl/root_btl_pl_skill_dtl", Layer::OVER},
        {one(m_UiSkillAttackRootObject), "btl_pl/root_btl_pl_skill", Layer::NONE, false, Anchor::CENTER_BOTTOM},
        {one(m_UiSkillAttackObject), "btl_ef/root_btl_ef_skill"},
        {one(m_UiSkillAttackTextBaseObject), "btl_pl/root_btl_pl_skill_name", Layer::NONE, false,
         Anchor::CENTER_BOTTOM},
        {one(m_UiItemUseCCObject), "btl_qte/root_btl_qte_item_obi_cc", Layer::OVER, false, Anchor::CENTER_TOP},
        {one(m_UiItemUseBCObject), "btl_qte/root_btl_qte_item_obi_bc", Layer::OVER, false, Anchor::CENTER_BOTTOM},
        {one(m_UiItemDropSignObject), "btl_ef/sub_btl_ef_item_sign"},
        {one(m_UiEffectBtlItemDropObject), "btl_ef/root_btl_ef_item_get", Layer::OVER},
        {one(m_UiEffectBtlItemStockObject), "btl_ef/root_btl_ef_item_get"},
        {one(m_UiEffectBtlItemGetObject), "btl_ef/sub_btl_ef_item_get", Layer::TOP},
        {one(m_UiEffectBtlFieldItemUseObject), "btl_ef/sub_btl_ef_item_get"},
        {m_UiBgSubObject, bg},
        {m_UiEnemyDamageRootObject, "btl_enemy/sub_btl_enemy_dm"},
        {one(m_UiHeaderTCObject), "btl_hd/root_btl_hd_tc", Layer::UI, true, Anchor::CENTER_TOP},
        {one(m_UiHeaderTLObject), "btl_hd/root_btl_hd_tl", Layer::UI, true, Anchor::LEFT_TOP},
        {one(m_UiHeaderTRObject), "btl_hd/root_btl_hd_tr", Layer::UI, true, Anchor::RIGHT_TOP},
        {one(m_UiHeaderRepeatBtnObject), "btl_hd/root_btl_hd_repeat_cc"},
        {one(m_UiGvgHeaderObject), "m_gvg/root_m_gvg_hd_tc", Layer::UI, true, Anchor::CENTER_TOP, GVG},
        {one(m_UiGvgHeaderTLObject), "m_gvg/root_m_gvg_hd_tl", Layer::TOP, true, Anchor::LEFT_TOP, GVG},
        {one(m_UiGvgHeaderTRObject), "m_gvg/root_m_gvg_hd_tr", Layer::TOP, true, Anchor::RIGHT_TOP, GVG},
        {one(m_UiGvgHeaderTimeObject), "m_gvg/sub_m_gvg_btl_time", Layer::NONE, false, Anchor::CENTER_CENTER, GVG},
        {one(m_UiGvgHeaderComboObject), "m_gvg/sub_m_gvg_btl_combo_02", Layer::NONE, false, Anchor::CENTER_CENTER, GVG},
        {one(m_UiGvgHeaderStatusObject), "m_gvg/root_m_gvg_hd_hg_status_tc", Layer::UI, false, Anchor::AUTO, GVG,
         false},
        {one(m_UiRaidHeaderTLObject), "btl_hd/root_btl_hd_raid_tl", Layer::TOP, true, Anchor::LEFT_TOP, RAID},
        {one(m_UiRaidHeaderTCObject), "btl_hd/root_btl_hd_raid_tc", Layer::TOP, true, Anchor::CENTER_TOP, RAID},
        {one(m_UiPvPBossSkillObject), "btl_hd/root_btl_hd_boss_skill_tr", Layer::TOP, false, Anchor::AUTO, ARENAS,
         false},
        {one(m_UiGvgHeaderTRObject), "m_gvg/root_m_gvg_hd_tr", Layer::TOP, false, Anchor::AUTO, ARENAS, false},
        {one(m_UiGvgHeaderComboObject), "m_gvg/sub_m_gvg_btl_combo_02", Layer::TOP, false, Anchor::AUTO, PVP, false},
        {one(m_UiSkillQteObject[eQteItem::HEAT_MAIN_CC]), "btl_qte/root_btl_qte_heat_cc"},
        {one(m_UiSkillQteObject[eQteItem::HEAT_MAIN_BR]), "btl_qte/root_btl_qte_heat_br", Layer::NONE, false,
         Anchor::RIGHT_BOTTOM},
        {one(m_UiSkillQteObject[eQteItem::HEAT_MAIN_BR2]), "btl_qte/root_btl_qte_heat_br_1", Layer::NONE, false,
         Anchor::RIGHT_BOTTOM},
        {one(m_UiSkillQteObject[eQteItem::HEAT_SUB]), "btl_qte/sub_btl_qte_heat_btn_ef"},
        {one(m_UiSkillQteObject[eQteItem::HEAT_TEXT]), "btl_qte/root_btl_qte_heat_moji", Layer::TOP, true,
         Anchor::CENTER_BOTTOM},
        {m_UiSkillQteBtnObject, "btl_qte/sub_btl_qte_heat_ring"},
        {m_UiSkillQteLogo1Object, "btl_qte/sub_btl_qte_moji_heat_1"},
        {m_UiSkillQteLogo2Object, "btl_qte/sub_btl_qte_moji_heat_2"},
        {m_UiSkillQteLogo3Object, "btl_qte/sub_btl_qte_moji_heat_3"},
        {m_UiEnemyPanelObject, "btl_enemy/sub_btl_enemy"},
        {m_UiPlayerPanelObject, "btl_pl/sub_btl_pl"},
        {m_UiPlayerFaceObject, "btl_pl/sub_btl_pl_ch_dummy"},
        {m_UiPlayerSubObject, "btl_pl/sub_btl_pl_2"},
        {m_UiPlayerAbilityObject, "btl_pl/sub_btl_pl_ability_dtl"},
        {m_UiPlayerDamageSubObject, "btl_pl/sub_btl_pl_dm"},
        {m_UiEffectDamageObject, "btl_ef/root_btl_ef_dm_n"},
        {m_UiEffectDamageWeakObject, "btl_ef/root_btl_ef_dm"},
        {m_UiEffectDamageResistObject, "btl_ef/root_btl_ef_dm_r"},
        {m_UiEffectCriticalObject, "btl_ef/root_btl_ef_crt"},
        {m_UiEffectRecoverHpObject, "btl_ef/root_btl_ef_dm_cure"},
        {m_UiEffectDropObject, "btl_ef/root_btl_ef_drop"},
        {m_UiEffectDeathAgony, "btl_ef/root_btl_ef_dan"},
        {m_UiProvoIconObject, "btl_ef/root_btl_ef_kakatte"},
        {m_UiTeamProtectIconObject, "btl_ef/root_btl_ef_kabau"},
        {m_UiEffectStatObject, "btl_ef/root_btl_ef_txt"},
        {one(m_UiSkillAttackTextSubObject[eSkillAttackPosType::CENTER]), "btl_ef/root_btl_ef_skill_name_c", Layer::NONE,
         false, Anchor::CENTER_BOTTOM},
        {one(m_UiSkillAttackTextSubObject[eSkillAttackPosType::LEFT]), "btl_ef/root_btl_ef_skill_name_l", Layer::NONE,
         false, Anchor::CENTER_BOTTOM},
        {one(m_UiSkillAttackTextSubObject[eSkillAttackPosType::RIGHT]), "btl_ef/root_btl_ef_skill_name_r", Layer::NONE,
         false, Anchor::CENTER_BOTTOM},
    };
}

// Nothing is loaded here yet. The job waits until the battle calculation exists and its start has
// been answered.
BtlResUiMain::BtlResUiMain() { JobAdd(&BtlResUiMain::CallbackLayoutInitAll); }
BtlResUiMain::~BtlResUiMain() = default;

// True also in the error scene, so that whoever waits for this screen is not held by a load that
// will not end. The layouts can then be null.
bool BtlResUiMain::IsReady() {
    auto* update = GameUpdate::Instance();
    return m_StepInit == eStepInit::COMPLETE || (update && update->GetNowScene() == GameUpdate::SceneType::ERROR);
}

// The scope goes first, because the font and banner callbacks bound to it write into this object.
// After that come the pictures and the layouts they are shown in, and the base class goes last.
void BtlResUiMain::Destroy() {
    m_Scope.Reset();
    ContLoadCharaTextureRelease();
    auto layouts = AllLayouts();
    // The table lists every kind's rows, so this also meets objects that were never made and
    // members that stand in two rows.
    for (auto row = layouts.rbegin(); row != layouts.rend(); ++row)  // what stands in others first
        for (auto& object : row->m_Objects) UtilGame::SafeRelease(object);
    UtilGame::SafeReleaseArray(m_UiEnemyLearnSkillCard);
    m_FontHeatAction = nullptr;
    UtilGame::SafeRelease(m_FontHandle);
    m_Films.Release();
    using Type = RenderTextureMan::TYPE;
    // The last type is included, so the range depends on the order of the enum: whatever lies
    // between BATTLE_CARD0 and BATTLE_SKILL is switched off.
    if (auto* textures = RenderTextureMan::Instance())
        for (int32_t type = Type::BATTLE_CARD0; type <= Type::BATTLE_SKILL; type++)
            textures->DisableDrawRect(static_cast<Type>(type));
    ResBase::Destroy();
}

// Takes at most one step per call and leaves the rest to the next one. While the object is
// disabled or there is no calculation the step stands still, and the stages below can therefore
// use CalcMain without asking again.
void BtlResUiMain::CallbackLayoutInitAll() {
    auto* calc = SceneBtl::CalcMain();
    if (!is_enable || !calc) return;
    switch (m_StepInit) {
        case eStepInit::START:
            if (!calc->m_BtlStartAccessFg) return;
            // A battle that failed to start has nothing to show, so all stages are skipped.
            // IsReady is then true although no layout was made.
            if (calc->m_BtlStartFailedType != BtlCalcMain::eBtlStartFailedType::NONE) {
                m_StepInit = eStepInit::COMPLETE;
                return;
            }
            ContLoadAsset();
            m_StepInit = eStepInit::WAIT_LOAD_ASSET;
            return;
        case eStepInit::WAIT_LOAD_ASSET:
            // The font is waited for before the layouts because ContInitLayoutAfter sets it just
            // once; a later one would not reach the text.
            if (m_FontLoadedFg) m_StepInit = eStepInit::INIT_LAYOUT;
            return;
        case eStepInit::INIT_LAYOUT:
            if (ContInitLayout()) m_StepInit = eStepInit::WAIT;
            return;
        case eStepInit::WAIT:
            if (!ChkInitLayout()) return;
            // Nesting comes before the pictures: in GVG their loading already creates an effect
            // inside m_UiBgSubObject[0], which has to be a finished layout by then.
            ContInitLayoutAfter();
            ContLoadCharaTextureStart();
            m_StepInit = eStepInit::WAIT_LOAD_CHARA;
            return;
        case eStepInit::WAIT_LOAD_CHARA:
            if (!ChkLoadCharaTextureComp()) return;
            ContLoadCriData();
            m_StepInit = eStepInit::WAIT_LOAD_CRI;
            return;
        case eStepInit::WAIT_LOAD_CRI:
            if (ChkLoadCriData())
                m_StepInit = m_UiRaidHeaderTCObject ? eStepInit::INIT_BOSS_BANNER : eStepInit::COMPLETE;
            return;
        case eStepInit::INIT_BOSS_BANNER:
            m_StepInit = eStepInit::WAIT_BOSS_BANNER;
            ContLoadRaidBossBanner();
            return;
        case eStepInit::WAIT_BOSS_BANNER:
            // Waits for the request to end, not for its success; without a banner the battle goes
            // on as well.
            if (!ComImageLoad::IsAccess(ComImageLoad::PATIENCE)) m_StepInit = eStepInit::COMPLETE;
            return;
        default:
            return;
    }
}

void BtlResUiMain::ContLoadAsset() {
    // The flag is set even when the asset came without a template. The text then keeps the font of
    // its layout, and the steps do not hang on a missing one.
    m_FontHandle = ComAssetBundle::Load(FONT_HEAT_ACTION, m_Scope.Bind([this](const Asset& asset) {
        if (asset.Template()) m_FontHeatAction = asset.Template()->Get<GameUiFontData>();
        m_FontLoadedFg = true;
    }));
}

bool BtlResUiMain::ContInitLayout() {
    int32_t kind = SceneBtl::CalcMain()->GetBattleKind();
    // The table is built anew with each call, while m_MadeLayouts remembers the row to go on with.
    // If the frame is full at row 20, rows 0 to 19 are done and the next call begins with 20. A
    // row is made whole, so the fifteen damage numbers of one kind share a frame.
    for (const auto layouts = AllLayouts(); m_MadeLayouts < layouts.size(); ++m_MadeLayouts) {
        if (IsFrameFull()) return false;
        auto& row = layouts[m_MadeLayouts];
        // A skipped row still counts as made, since the loop moves the index on.
        if (!row.IsOf(kind)) continue;
        for (auto& object : row.m_Objects)
            object = GameUiObject::Create("Layout/" + row.m_Path + "_layout_root", row.m_Canvas, row.m_Raycast,
                                          row.m_Anchor);
    }
    // Reached once, after the last row, because the caller leaves this step as soon as true comes
    // back.
    for (auto& card : m_UiEnemyLearnSkillCard) {
        card = New<CardILayout>();
        card->SetLayout();
    }
    if (auto* chat = MenuGvGChat::Instance(); chat && kind == eBattleKind::GVG) chat->SetLayoutSiblingLast();
    return true;
}

// Polled each frame until everything is ready. The dialog's item layouts have their turn only
// after all others, and their answer is the final one.
bool BtlResUiMain::ChkInitLayout() {
    int32_t kind = SceneBtl::CalcMain()->GetBattleKind();
    for (auto& row : AllLayouts())
        for (auto& object : row.m_Objects)
            if (row.m_Awaited && row.IsOf(kind) && !object->ChkInitLayout()) return false;
    for (auto& card : m_UiEnemyLearnSkillCard)
        if (!card->GetIsReadyLayout()) return false;
    return GameUiContDialog::ContInitItemLayout();
}

void BtlResUiMain::ContInitLayoutAfter() {
    // Child i goes into the layer with its number: "btl_enemy_" and 3 give "btl_enemy_03". The
    // single "0" before the index is enough for the five children that the parameter type allows.
    auto nest = [](UiObject& parent, const std::string& layer, UiObjects<5>& children) {
        for (size_t i = 0; i < children.size(); i++) parent->SetAddLayout(layer + "0" + ToText(i), children[i]);
    };
    nest(m_UiEnemyBaseObject, "btl_enemy_", m_UiEnemyPanelObject);
    m_UiEnemyBaseObject->SetAddLayout("sub_btl_enemy_kizuna", m_UiEnemyKizunaObject);
    nest(m_UiFooterBC2Object, "sub_btl_pl_", m_UiPlayerPanelObject);
    // Each face goes into its own panel, not into the footer.
    for (size_t i = 0; i < m_UiPlayerPanelObject.size(); i++)
        m_UiPlayerPanelObject[i]->SetAddLayout("sub_btl_pl_ch_dummy", m_UiPlayerFaceObject[i]);
    nest(m_UiFooterBCObject, "sub_btl_pl_2_", m_UiPlayerSubObject);
    nest(m_UiFooterBCObject, "sub_btl_pl_ability_dtl_", m_UiPlayerAbilityObject);
    nest(m_UiPlayerDamageRootObject, "sub_btl_pl_dm_", m_UiPlayerDamageSubObject);
    // These are made ahead so that a hit need not load anything; until one is used it stays
    // hidden.
    for (auto* numbers : {&m_UiEffectDamageObject, &m_UiEffectDamageWeakObject, &m_UiEffectDamageResistObject,
                          &m_UiEffectCriticalObject, &m_UiEffectRecoverHpObject})
        for (auto& number : *numbers) number->SetActive(false);
    // Drop effect i belongs to the damage root of enemy i. Both arrays have five places and must
    // stay equally long.
    for (size_t i = 0; i < m_UiEffectDropObject.size(); i++) {
        m_UiEffectDropObject[i]->SetActive(false);
        m_UiEnemyDamageRootObject[i]->SetAddLayout("btl_ef_drop", m_UiEffectDropObject[i]);
    }
    // The font is set only if both the text and a loaded font are there; otherwise the text stays
    // as its layout has it.
    auto* brush = m_UiCutinSkillFontObject->GetText(2);
    if (brush && m_FontHeatAction && m_FontHeatAction->m_Font) brush->SetFont(m_FontHeatAction->m_Font);
    if (auto* name = m_UiHeaderTCObject->GetViewbase("sw_set_btl_hd_hd_tc_set_btl_hd_name")) name->SetEnabled(false);
}

void BtlResUiMain::ContLoadCharaTextureRelease() {
    UtilGame::SafeReleaseArray(m_DlTexBg);
    UtilGame::SafeRelease(m_DlTexGvGGaya);
    UtilGame::SafeReleaseArray(m_DlTexCaption);
    AdvBgEffectManager::Destroy(BG_EFFECT_TAG);
}

// Releases the former pictures first, so a battle with fewer waves keeps none of the old ones. It
// only starts the loads; the caller has to poll ChkLoadCharaTextureComp before showing them.
void BtlResUiMain::ContLoadCharaTextureStart() {
    ContLoadCharaTextureRelease();
    auto& calc = *SceneBtl::CalcMain();
    // Fills the two slots that BtlUiBg shows at first, the present place and the next, with the
    // same picture.
    auto both = [this](int32_t number) {
        for (int32_t i : {0, 1}) m_DlTexBg[i] = LoadBg(number);
    };
    switch (calc.GetBattleKind()) {
        case eBattleKind::GVG:
            both(GameBattle::m_BgNo);
            m_DlTexGvGGaya = LoadBg(200);
            AdvBgEffectManager::Create(GameBattle::m_BgNo, m_UiBgSubObject[0], "sw_temp_adv_ef_bg_adv_ef_bg",
                                       BG_EFFECT_TAG);
            break;
        case eBattleKind::PvP:
            // PvP level 1 has an entry of its own for the background; all other levels share one.
            both(calc.GetBtlOtherDataList(PvPMgr::Instance()->GetPvpLevel() == 1 ? BtlOtherData::PVP_BTL_BG_ID_TESSARO
                                                                                 : BtlOtherData::PVP_BTL_BG_ID));
            m_DlTexCaption[0] = LoadCaption(216);
            // Leaves before the loop over the wave captions, which would replace the caption just
            // set in slot 0.
            return;
        case eBattleKind::SCOUT_ARENA:
            both(calc.GetBtlOtherDataList(BtlOtherData::SCOUT_ARENA_BTL_BG_ID));
            m_DlTexCaption[0] = LoadCaption(286);
            return;
        default: {
            // The count is also used as an index below, so WAVE_NUM has to stay under
            // TEXTURE_BG_MAX.
            int32_t waves = std::clamp(calc.m_BattleMain->m_Setting->m_WaveMax, 0, BtlCalcMain::WAVE_NUM);
            SetWaveBgDefault();
            for (int32_t i = 0; i < waves; i++) m_DlTexBg[i] = LoadBg(calc.m_WaveBgTexNo[i]);
            // The last wave's picture is loaded once more behind it, since BtlUiBg shows each slot
            // along with its follower. With 3 waves, slots 0 to 2 hold theirs and slot 3 repeats
            // that of slot 2.
            if (waves > 0) m_DlTexBg[waves] = LoadBg(calc.m_WaveBgTexNo[waves - 1]);
        }
    }
    // Fills all ten slots, however many waves there are; a wave without a caption number gets
    // number 20.
    for (int32_t i = 0; i < TEXTURE_CAPTION_MAX; i++) {
        int32_t number = calc.m_WaveCaptionNo[i];
        m_DlTexCaption[i] = LoadCaption(number < 1 ? 20 : number);
    }
}

// Numbers under 10000 are replaced in the calculation's own list, by position: index 4 gives 4 % 3
// = 1 and so 100310. It must run before anyone reads the list for pictures or effects. The three
// kinds left out do not take their pictures from it.
void BtlResUiMain::SetWaveBgDefault() {
    auto& calc = *SceneBtl::CalcMain();
    if (calc.IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA})) return;
    for (size_t i = 0; i < calc.m_WaveBgTexNo.size(); i++)
        if (calc.m_WaveBgTexNo[i] < 10000) calc.m_WaveBgTexNo[i] = BG_DEFAULT[i % BG_DEFAULT.size()];
}

// An empty slot counts as loaded, because most battles fill only some of them; PvP has two
// backgrounds and one caption.
bool BtlResUiMain::ChkLoadCharaTextureComp() const {
    auto loaded = [](auto& texture) { return !texture || texture->IsLoaded(); };
    return std::ranges::all_of(m_DlTexBg, loaded) && std::ranges::all_of(m_DlTexCaption, loaded) &&
           loaded(m_DlTexGvGGaya);
}

// Looks only at the first row of the first team. For each unit both the plain and the powered-up
// heat action are asked, since either may come up in the fight; a missing skill, number or film is
// passed over.
void BtlResUiMain::ContLoadCriData() {
    auto& rows = SceneBtl::CalcMain()->m_BattleMain->m_TeamMain[0]->m_UnitData;
    if (rows.empty()) return;
    for (auto& unit : rows[0]) {
        if (!unit) continue;
        for (bool powerUp : {false, true}) {
            int32_t skillId = unit->GetHeatActionSkillId(powerUp);
            auto* skill = skillId > 0 ? GameParam::GetSkillFromDataIdOrNull(skillId) : nullptr;
            int32_t number = skill ? skill->GetParam(ParamSkill::TEXTURE_NO) : 0;
            auto* film = number > 0 ? GameParam::GetHeatMovie(number) : nullptr;
            if (!film) continue;
            // The same heat action has one film for each gender, and only the one that fits the
            // unit is fetched.
            bool woman = unit->GetMasterParam(ParamChara::GENDER) != 0;
            m_Films.Fetch((woman ? film->m_MovieNameF : film->m_MovieNameM) + ".usm");
        }
    }
}

// Any state but LOADING ends the wait, a failed one too. The time is unscaled, so a changed game
// speed does not stretch the limit, and it adds up once per call: calling this twice in a frame
// would halve the wait.
bool BtlResUiMain::ChkLoadCriData() {
    m_CriWaitSec += Clock::UnscaledFrameSeconds();
    return m_CriWaitSec > FILMS_WAIT_SEC || m_Films.State() != CriFiles::eState::LOADING;
}

void BtlResUiMain::ContLoadRaidBossBanner() {
    // Bound to the scope because the answer may come after Destroy, when the header is gone.
    ComImageLoad::SetRequest(GameBattle::m_RaidBackImageName, m_Scope.Bind([this](const TexturePtr& texture) {
        if (texture != Texture::Error())  // else the header shows one of its own
            m_UiRaidHeaderTCObject->SetTextureChange("res_mtrl_raid_boss_hd", texture);
    }));
}
