#include "battle/panel/BtlUiSkillCutin.h"

#include "assets/LayoutCache.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/panel/BtlPanelMaterial.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/BtlUiHeatCutin.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/chat/MenuGvGChat.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiObject.h"

namespace {
using Step = BtlUiSkillCutin::eStepSkillAttackCutin;
using Heat = BtlUiSkillCutin::eStepHeatActionCutin;
using Action = BtlCalcDefine::eActionType;
using Layer = GameUiObject::eCanvasType;
using PosType = BtlResUiMain::eSkillAttackPosType;
constexpr const char *BRUSH = "root_btl_ef_skill_hude_0", *LIGHT = "sw_anim_btl_ef_skill_light2_2",
                     *BANNER = "root_btl_ef_skill_enemy_light", *FIGURE = "img_btl_ef_ch_dummy";
constexpr float SKILL_ATTACK_SEC = 1, ENEMY_SKILL_ATTACK_SEC = 1.2f;
constexpr const char* PLATE_LAYERS[] = {"root_btl_ef_skill_name_c_set_btl_ef_skill_type",
                                        "root_btl_ef_skill_name_l_set_btl_ef_skill_type",
                                        "root_btl_ef_skill_name_r_set_btl_ef_skill_type"};
constexpr const char *SLOT = "sub_btl_pl_skill_atk_", *PLATE_SLOT = "root_btl_pl_skill_name_sub_btl_pl_skill_atk_";
std::string Slot(const char* name, int32_t unitPos) { return std::string(name) + ToTextPadded(unitPos, 2); }
}  // namespace

void BtlUiSkillCutin::ContInitStart() {
    auto& res = Res();
    res.m_UiCutinSkillObject->SetActive(false);
    res.m_UiCutinSkillFontObject->SetActive(false);
    res.m_UiSkillAttackObject->SetSibilingLayerAnime(BRUSH, "s_00", "s_00", false);
    res.m_UiSkillAttackObject->SetActive(true);
    res.m_UiSkillAttackTextBaseObject->SetActive(false);
    res.m_UiEnemySkillAttackObject->SetActive(false);
    for (size_t i = 0; i < m_SkillAttackMask.size(); i++)
        if (!m_SkillAttackMask[i])
            m_SkillAttackMask[i] = LoadPanelMaterial(Slot("Layout/btl_ef/SkillAttackMask", static_cast<int32_t>(i)));
}
void BtlUiSkillCutin::ContInitNextQuestStart() {
    Res().m_UiCutinSkillObject->SetActive(false);
    Res().m_UiCutinSkillFontObject->SetActive(false);
    Res().m_UiSkillAttackObject->SetActive(true);
    Res().m_UiSkillAttackTextBaseObject->SetActive(false);
}
void BtlUiSkillCutin::ContInitWaveStart() {
    if (m_StepHeatActionCutin != Heat::NONE) SetFootersActive(true);  // its end will not come any more
    if (m_StepSkillAttackCutin != Step::NONE) SetSkillCutinClearAll();
    m_StepSkillAttackCutin = m_StepEnemySkillAttackCutin = Step::NONE;
    Res().m_UiEnemySkillAttackObject->SetActive(false);
    m_StepHeatActionCutin = Heat::NONE;
    m_CutinSkillDispFg = false;
}
GameUiObject& BtlUiSkillCutin::NamePlate() const { return *Res().m_UiSkillAttackTextSubObject[m_SkillAttackPosType]; }
void BtlUiSkillCutin::SetFootersActive(bool active) {
    Res().m_UiFooterBCObject->SetActive(active);
    Res().m_UiFooterBC2Object->SetActive(active);
}

void BtlUiSkillCutin::ChkSkillCutinStart() {
    const auto& battle = Battle();
    auto& film = *m_FormUiMain.m_HeatCutin;
    int32_t team = battle.m_ActionNextTeamNo, unit = battle.m_ActionNextUnitPos;
    switch (battle.m_ActionNextActionType) {
        case Action::BTL_ITEM_SKILL:
        case Action::BTL_STOCK_ITEM_SKILL:
            return m_FormUiMain.m_BtlItem->SetDropItemCutinStart();
        case Action::SKILL_ATTACK:
            (team == 0 ? m_StepSkillAttackCutin : m_StepEnemySkillAttackCutin) = Step::START;
            m_SkillAttackUnitPos = unit;
            return;
        case Action::HEAT_ACTION:
            if (team == 0 || battle.m_ActionQteType != BtlCalcBattleMain::eActionQteType::NONE)
                m_StepHeatActionCutin = Heat::START;
            else
                film.m_StepEasyCutin = BtlUiHeatCutin::eStepCutinEasy::START;
            m_HeatActionSkillId = battle.m_ActionNextSkillId;
            if (team == 0)
                film.InitHeatCutinStart(0, unit);
            else
                film.InitHeatCutinEasyStart(team, unit);
            return;
        default:
            return;
    }
}

// The skill's short description, its name and its sign.
void BtlUiSkillCutin::SetTexts(GameUiObject& object, int32_t teamNo) {
    int32_t skillId = -1, level = 0;
    Unit(teamNo, m_SkillAttackUnitPos).GetActionTypeToSkillId(Action::SKILL_ATTACK, skillId, level);
    const auto* skill = GameParam::GetSkillFromDataIdOrNull(skillId);
    object.SetText(0, skill ? skill->m_ShortContent : std::string());
    object.SetText(1, skill ? skill->m_Name : std::string());
    object.SetTextBestFit(1, true, 36, 24);
    if (auto* icon = object.GetRawImageEx("res_item"); icon && skill)
        LayoutCache::GetIconSkill(skill->GetIconNo(), icon);
}

// --- The player's skill attack: a figure behind strokes of a brush, and the skill's name

void BtlUiSkillCutin::SetMask(size_t mask) {
    if (auto* image = Res().m_UiSkillAttackObject->GetRawImageEx(FIGURE)) {
        image->m_MaterialMul = m_SkillAttackMask[mask];
        image->SetMaterial(m_SkillAttackMask[mask]);
    }
}

void BtlUiSkillCutin::StartSkillAttack() {
    auto& res = Res();
    auto& cutin = *res.m_UiSkillAttackObject;
    if (m_SkillDispFg) {
        res.m_UiSkillAttackRootObject->SetCanvasType(Layer::NONE);
        res.m_UiSkillAttackTextBaseObject->SetCanvasType(Layer::NONE);
        NamePlate().SetActive(false);
    }
    res.m_UiSkillAttackRootObject->SetAddLayout(Slot(SLOT, m_SkillAttackUnitPos), &cutin);
    auto* image = cutin.GetRawImageEx(FIGURE);
    auto* menu = Calc().m_MenuMain;
    if (image && menu && menu->m_ResModelMain) {
        menu->m_ResModelMain->m_ModelCharaMain->SetSpineRenderTexture(
            image, BtlModelCharaMain::RENDER_CAMERA_SKILL_ATK_NO, true);
        SetPanelMaterials(*image, {m_SkillAttackMask[0].get(), m_SkillAttackMask[1].get(), m_SkillAttackMask[2].get()});
    }
    SetMask(0);
    m_SkillAttackPosType = m_SkillAttackUnitPos == 0   ? PosType::LEFT
                           : m_SkillAttackUnitPos == 4 ? PosType::RIGHT
                                                       : PosType::CENTER;
    auto& plate = NamePlate();
    res.m_UiSkillAttackTextBaseObject->SetAddLayout(Slot(SLOT, m_SkillAttackUnitPos), &plate);
    SetTexts(plate, 0);
    cutin.SetSibilingLayerAnime(BRUSH, "s_00", "s_00", false);
    cutin.SetSibilingLayerAnime(LIGHT, "s_00", "s_00", false);
    plate.SetSibilingLayerAnime(PLATE_LAYERS[m_SkillAttackPosType], "s_00", "s_00", false);
    res.m_UiSkillAttackTextBaseObject->SetSibilingLayerAnime(Slot(PLATE_SLOT, m_SkillAttackUnitPos), "s_00", "s_00",
                                                             false);
    cutin.SetActive(true);
    res.m_UiSkillAttackRootObject->SetActive(true);
    res.m_UiSkillAttackTextBaseObject->SetActive(true);
    plate.SetActive(true);
    m_SkillDispFg = true;
}

void BtlUiSkillCutin::ContSkillAttackCutinUpdate() {
    auto& res = Res();
    auto& cutin = *res.m_UiSkillAttackObject;
    if (m_StepSkillAttackCutin == Step::NONE) return cutin.SetActive(false);
    m_SecSkillAttackDir += BattleSec();
    auto brush = [&](const char* from, const char* to) { cutin.SetSibilingLayerAnime(BRUSH, from, to, false); };
    auto plate = [&](const char* from, const char* to) {
        NamePlate().SetSibilingLayerAnime(PLATE_LAYERS[m_SkillAttackPosType], from, to, false);
    };
    bool painting = m_StepSkillAttackCutin != Step::START && m_StepSkillAttackCutin != Step::ANIM0 &&
                    m_StepSkillAttackCutin != Step::WAIT && cutin.ChkLayerAnimePlayingSibling(BRUSH);
    if (painting) return;
    switch (m_StepSkillAttackCutin) {
        case Step::START:
            StartSkillAttack();
            break;
        case Step::ANIM0:
            res.m_UiSkillAttackRootObject->SetCanvasType(Layer::TOP);
            res.m_UiSkillAttackTextBaseObject->SetCanvasType(Layer::OVER);
            if (auto* chat = MenuGvGChat::Instance();
                chat && Calc().GetBattleKind() == eBattleKind::GVG && !GameBattle::m_IsAIBattle)
                chat->SetLayoutSiblingLast();
            brush("s_00", "s_02");
            cutin.SetSibilingLayerAnime(LIGHT, "s_00", "e_00", false);
            plate("s_00", "e_00");
            res.m_UiSkillAttackTextBaseObject->SetSibilingLayerAnime(Slot(PLATE_SLOT, m_SkillAttackUnitPos), "s_00",
                                                                     "e_00", false);
            Calc().m_Sound->SetPlaySe(eSeBattle::SKILL_START);
            m_SecSkillAttackDir = 0;
            break;
        case Step::ANIM1:
            SetMask(1);
            brush("s_02", "s_03");
            break;
        case Step::ANIM2:
            SetMask(2);
            brush("s_03", "e_00");
            break;
        case Step::WAIT:
            if (m_SecSkillAttackDir < SKILL_ATTACK_SEC) return;
            brush("e_00", "s_04");
            plate("s_01", "e_01");
            break;
        case Step::ANIM3:
            SetMask(1);
            brush("s_04", "s_05");
            break;
        case Step::ANIM4:
            SetMask(0);
            brush("s_05", "e_01");
            break;
        default:
            return SetSkillCutinClearAll();
    }
    m_StepSkillAttackCutin++;
}

void BtlUiSkillCutin::SetSkillCutinClearAll() {
    auto& res = Res();
    res.m_UiSkillAttackRootObject->SetCanvasType(Layer::NONE);
    res.m_UiSkillAttackTextBaseObject->SetCanvasType(Layer::NONE);
    for (auto* object : {res.m_UiSkillAttackObject.Get(), res.m_UiSkillAttackTextBaseObject.Get(), &NamePlate()})
        object->SetActive(false);
    m_StepSkillAttackCutin = Step::NONE;
    Calc().m_TutoSkillAttackFg = true;
    m_SkillDispFg = false;
}

// --- An enemy's skill attack: a banner

void BtlUiSkillCutin::ContEnemySkillAttackCutinUpdate() {
    if (m_StepEnemySkillAttackCutin == Step::NONE) return;
    auto& banner = *Res().m_UiEnemySkillAttackObject;
    m_SecSkillAttackDir += BattleSec();
    switch (m_StepEnemySkillAttackCutin) {
        case Step::START:
            Res().m_UiEnemySkillAttackRootObject->SetAddLayout(Slot("btl_ef_skill_enemy_", m_SkillAttackUnitPos),
                                                               &banner);
            SetTexts(banner, 1);
            if (auto* text = banner.GetText(0)) banner.SetTextBestFit(0, true, text->FontSize(), 0);
            banner.SetActive(true);
            banner.SetSibilingLayerAnime(BANNER, "s_00", "e_00", false);
            Calc().m_Sound->SetPlaySe(eSeBattle::SKILL_START);
            m_SecSkillAttackDir = 0;
            m_StepEnemySkillAttackCutin = Step::WAIT;
            return;
        case Step::WAIT:
            if (m_SecSkillAttackDir < ENEMY_SKILL_ATTACK_SEC) return;
            banner.SetSibilingLayerAnime(BANNER, "s_01", "e_01", false);
            m_StepEnemySkillAttackCutin = Step::ERASE;
            return;
        default:
            if (banner.ChkLayerAnimePlayingSibling(BANNER)) return;
            banner.SetActive(false);
            m_StepEnemySkillAttackCutin = Step::NONE;
    }
}

// --- A heat action's film

void BtlUiSkillCutin::ContHeatActionCutinUpdate() {
    auto& film = *m_FormUiMain.m_HeatCutin;
    switch (m_StepHeatActionCutin) {
        case Heat::NONE:
            return;
        case Heat::QTE_BEFORE:
            SetFootersActive(false);
            break;
        case Heat::QTE_START:
            film.SetHeatQteStartReq(m_HeatActionSkillId);
            break;
        case Heat::QTE_WAIT:
            if (!film.SetHeatQteMain()) return;
            break;
        case Heat::QTE_FINISH:
            SetFootersActive(true);
            SetSkillCutinFinish();
            break;
        case Heat::FINISH:
            m_StepHeatActionCutin = Heat::NONE;
            return;
        default:
            break;
    }
    m_StepHeatActionCutin++;
}

void BtlUiSkillCutin::SetSkillCutinFinish() {
    auto& res = Res();
    res.m_UiCutinSkillObject->SetActive(false);
    res.m_UiCutinSkillFontObject->SetActive(false);
    Calc().SetSkillCutinFinish();
    if (auto* movies = GameUiMoviePlayer::Instance()) movies->SetMoviePlayerStop();
    if (m_FormUiMain.m_BtlItem->m_BtlItemDispFg) m_FormUiMain.m_BtlItem->SetFieldItemDisp(true);
    res.m_UiBgObject->SetActive(true);
    m_CutinSkillDispFg = false;
}
