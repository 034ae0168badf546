#include "battle/qte/BtlUiBtlItem.h"

#include "assets/LayoutCache.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "presentation/EffectDefine.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Type = BtlCalcTeamMain::eBtlItemType;
using Item = BtlUiBtlItem;
constexpr float DROP_ITEM_DISP_SEC = 0.3f, BTL_ITEM_GET_EFF_SEC = 0.5f, FLIGHT_RISE = 60, LOOP_EFFECT_RISE = 60;
constexpr const char *CHEST = "root_btl_ef_drop_img_battle_icon_itembox_b01",
                     *SMOKE = "root_btl_ef_drop_img_battle_eff_smoke_02_3",
                     *SIGN = "sub_btl_ef_item_sign_anim_item_sign", *ICON = "res_item_0001",
                     *ITEM_NAME = "sw_anim_item_sw_anim_item_name";

const ParamSkill* Skill(int32_t id) { return id >= 1 ? GameParam::GetSkillFromDataIdOrNull(id) : nullptr; }
int32_t IconNo(int32_t skillId) {
    auto* skill = Skill(skillId);
    return skill ? skill->GetIconNo() : 0;
}
}  // namespace

void BtlUiBtlItem::ContInitStart() {
    auto& res = Res();
    auto& field = *res.m_UiEffectBtlItemDropObject;
    if (auto* button = field.GetButton(eUiBtnType::Btn00)) {
        button->SetCallbackAnimEnd(Late(this, &BtlUiBtlItem::CallbackBtlItemDropBtnAnimEnd));
        button->SetEnableTouch(true);
    }
    if (auto* screen = res.m_UiBgObject->GetButton(eUiBtnType::Scr))
        screen->SetCallbackDown([self = Ref(this)](auto&&...) {
            if (self) self->m_FormUiMain.m_PanelInput->m_DropItemInputFg = true;
        });
    field.SetLayerAnime("sw_anim_btn_btl_ef_item_get_ef_btn_btl_ef_item_base_get_2", "s_00", "e_00", true);
    field.SetLayerDisp("btn_btl_ef_item_base_get_set_anim_btn_btl_ef_item_get_ef", false);
    auto& sign = *res.m_UiItemDropSignObject;
    field.SetAddLayout("con_btn_00", &sign);
    sign.SetLayerAnime(SIGN, "go_in", "st_in", false);
    sign.SetLayerAnime("sw_anim_item_sign_0_ef", "s_00", "e_00", true);
    sign.SetInOutLayer(SIGN);
    field.SetAddLayout("con_btn_00", res.m_UiEffectBtlFieldItemUseObject);
    HideDrops();
    for (int32_t colour = 0; colour < 3; colour++) {
        m_DropItemDispNum[colour] = 0;
        SetDropItemList(colour);
    }
    m_BtlStockItemDispFg = m_BtlStockItemUseFg = m_BtlItemCutinAfter = false;
    m_SecBtlStockEffectRest = -1;
    m_BtlStockItemUseUnitPos = -1;
}
void BtlUiBtlItem::ContInitNextQuestStart() { HideDrops(); }

void BtlUiBtlItem::HideDrops() {
    auto& res = Res();
    for (auto& drop : res.m_UiEffectDropObject) drop->SetActive(false);
    for (auto* object : {&res.m_UiItemUseCCObject, &res.m_UiItemUseBCObject, &res.m_UiEffectBtlItemDropObject,
                         &res.m_UiEffectBtlFieldItemUseObject})
        (*object)->SetActive(false);
}

void BtlUiBtlItem::ContInitWaveStart() {
    if (m_StepDropItemCutin != eStepDropItemCutin::NONE) SetCutinEnd();  // its end will not come any more
    m_StepDropItemCutin = m_StepDropItemCutinReq = eStepDropItemCutin::NONE;
    m_EnemyDropItemDisp.fill(false);
    HideDrops();
    SetBtlItemEffectClear();
    m_BtlItemDispFg = m_BtlFieldItemEraseFg = false;
    m_BtlFieldItemUseUnitPos = m_BtlStockItemUnitPos = -1;
}

// --- What fallen enemies leave

void BtlUiBtlItem::ContDropItemUpdate() {
    auto& team = Team(0);
    int32_t wave = Setting().m_WaveNo, id = -1, level = 1;
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
        auto& enemy = Unit(1, pos);
        if (m_EnemyDropItemDisp[pos] || enemy.m_UnitStat != BtlCalcDefine::eUnitStat::DEAD ||
            enemy.m_SecUnitStat <= DROP_ITEM_DISP_SEC)
            continue;
        m_EnemyDropItemDisp[pos] = true;
        int32_t colour = Setting().ChkWaveDropItem(wave, pos), skillId = Setting().ChkWaveBtlItem(wave, pos, level);
        if (colour >= 0) {
            SetDropItemReq(pos, colour, 0, -1);
        } else if (skillId >= 0) {
            team.GetBtlItemSkillId(id, level, Type::STOCK);
            SetDropItemReq(pos, id < 0 ? eDropKind::TO_STOCK : eDropKind::ON_FIELD, IconNo(skillId), skillId);
        }
    }
    // An item in use holds the stock's place until its last strike.
    if (m_BtlStockItemUnitPos >= 0 && m_StepDropItemCutin == eStepDropItemCutin::NONE) {
        auto& drop = *Res().m_UiEffectDropObject[m_BtlStockItemUnitPos];
        if (!drop.ChkLayerAnimePlayingSibling(SMOKE)) {
            team.SetBtlItemFromFieldToStock();
            drop.SetActive(false);
            m_BtlStockItemUnitPos = -1;
        }
    }
    ContFieldItemErase();
    ContFieldItemUseCancel();
}

void BtlUiBtlItem::SetDropItemReq(int32_t unitPos, int32_t kind, int32_t iconNo, int32_t skillId) {
    static constexpr const char* chests[] = {"img_btl_ef_icon_itembox_b03", "img_btl_ef_icon_itembox_b02",
                                             "img_btl_ef_icon_itembox_b01", "img_btl_ef_icon_itembox_b01"};
    Calc().m_Sound->SetPlaySe(eSeBattle::ITEM_DROP);
    if (kind == eDropKind::ON_FIELD) {
        auto& field = *Res().m_UiEffectBtlItemDropObject;
        LayoutCache::GetIconItem(iconNo, field.GetRawImageEx(ICON));
        field.SetSibilingLayerAnime(SMOKE, "s_00", "e_00", false);
        m_FormUiMain.m_PanelEnemy[unitPos]->SetBtlItemAdd(&field);
        field.SetActive(true);
        m_BtlItemDispFg = true;
        SetSign(true);
        return SetBtlItemEffect(unitPos, skillId, false);
    }
    auto& drop = *Res().m_UiEffectDropObject[unitPos];
    drop.SetTextureSlice("layer", chests[kind], "img_battle_icon_itembox_b01");
    drop.SetSibilingLayerAnime(SMOKE, "s_00", kind == eDropKind::TO_STOCK ? "s_01" : "e_00", false);
    drop.SetActive(true);
    auto [x, y] = BtlUiUnitPanel::LayerAppPos(drop, CHEST);
    Calc().SetEffectReq(EffectDefine::EFF_BTL_GET_ITEM, x, y);
    if (kind == eDropKind::TO_STOCK) {
        m_BtlStockItemUnitPos = unitPos;
        return;
    }
    m_DropItemDispNum[kind]++;
    SetDropItemList(kind);
}

void BtlUiBtlItem::SetDropItemList(int32_t colour) {
    static constexpr const char* pictures[] = {"img_btl_hd_trunk_02", "img_btl_hd_trunk_01", "img_btl_hd_trunk_00"};
    static constexpr const char* layers[] = {"anim_btl_hd_trunk_3", "anim_btl_hd_trunk_2", "anim_btl_hd_trunk_1"};
    auto& header = *Res().m_UiHeaderTRObject;
    int32_t count = m_DropItemDispNum[colour];
    std::string layer = layers[colour], holder = "sw_set_btl_hd_trunk_" + layer;
    if (count == 0) header.SetTextureSlice("layer", pictures[colour], "img_btl_hd_trunk", layer);
    header.SetSibilingLayerAnime("sw_anim_battle_trunk_img_btl_hd_trunk",
                                 count == 0   ? "e_00"
                                 : count < 10 ? "s_00"
                                              : "s_01",
                                 count < 10 ? "e_00" : "e_01", false, holder);
    for (int32_t place : {0, 1})
        header.SetTextureSlice("layer", BtlUiUnitPanel::DigitSlice("img_btl_hd_wv_num_", count, place),
                               place == 0 ? "img_btl_wv_num_1" : "img_btl_wv_num_2", layer);
    header.SetLayerDisp("sw_anim_battle_trunk_img_btl_wv_num_1", true, true, holder);
    header.SetLayerDisp("sw_anim_battle_trunk_img_btl_wv_num_2", count >= 10, true, holder);
}

void BtlUiBtlItem::SetSign(bool in) {
    auto& sign = *Res().m_UiItemDropSignObject;
    if (in)
        sign.SetLayerAnime(SIGN, "go_in", "st_in", false);
    else
        sign.SetInOutAnimOutReq();
}

void BtlUiBtlItem::SetBtlItemEffect(int32_t unitPos, int32_t skillId, bool loopOnly) {
    auto [x, y] = BtlUiUnitPanel::LayerAppPos(*Res().m_UiEffectDropObject[unitPos], CHEST);
    y -= LOOP_EFFECT_RISE;
    if (!loopOnly) Calc().SetEffectReq(EffectDefine::EFF_BTL_ITEM_GET, x, y, 0, 0.15f, true);
    auto* skill = Skill(skillId);
    int32_t roughly = skill ? skill->GetParam(ParamSkill::ROUGHLY) : -1;
    int32_t effect = roughly >= 0 && roughly <= 2   ? EffectDefine::EFF_BTL_ITEM_LOOP2
                     : roughly >= 3 && roughly <= 6 ? EffectDefine::EFF_BTL_ITEM_LOOP3
                                                    : EffectDefine::EFF_BTL_ITEM_LOOP1;
    m_BtlItemLoopEffectId = Calc().SetEffectReq(effect, x, y, 0, 1.5f, true);
    m_BtlItemEffBackupUnitPos = unitPos;
    m_BtlItemEffBackupSkillId = skillId;
}
void BtlUiBtlItem::SetBtlItemEffectClear() {
    if (m_BtlItemLoopEffectId >= 0) Calc().SetKillEffectFromEffNo(m_BtlItemLoopEffectId);
    m_BtlItemLoopEffectId = -1;
}

void BtlUiBtlItem::SetFieldItemDisp(bool show) {
    Res().m_UiEffectBtlItemDropObject->SetActive(show);
    SetBtlItemEffectClear();
    if (!show || m_BtlItemEffBackupUnitPos < 0) return;
    SetSign(true);
    SetBtlItemEffect(m_BtlItemEffBackupUnitPos, m_BtlItemEffBackupSkillId, true);
}

void BtlUiBtlItem::ContFieldItemErase() {
    if (!m_BtlItemDispFg) return;
    int32_t id = -1, level = 1;
    Team(0).GetBtlItemSkillId(id, level, Type::FIELD);
    if (id < 0 && !m_BtlFieldItemEraseFg) {
        SetSign(false);
        m_BtlFieldItemEraseFg = true;
    }
    if (!m_BtlFieldItemEraseFg || !Res().m_UiItemDropSignObject->ChkInOutAnimOutComp()) return;
    Res().m_UiEffectBtlItemDropObject->SetActive(false);
    SetBtlItemEffectClear();
    m_BtlItemDispFg = m_BtlFieldItemEraseFg = false;
}

void BtlUiBtlItem::CallbackBtlItemDropBtnAnimEnd() {
    int32_t unitPos = Team(0).SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_ITEM_SKILL);
    if (unitPos < 0) return;
    m_UseBtlItemSkillId = m_BtlDropItemSkillId;
    m_UseBtlItemSkillLevel = m_BtlDropItemSkillLevel;
    m_UseBtlItemType = Type::FIELD;
    SetBtlItemEffectClear();
    Calc().m_Tuto.m_DropItemInputFg = true;
    SetSign(false);
    auto& burst = *Res().m_UiEffectBtlFieldItemUseObject;
    burst.SetLayerAnime("sub_btl_ef_item_get_ef_star_ef", "go_out", "st_out", false);
    burst.SetActive(true);
    m_BtlFieldItemEraseFg = true;
    m_BtlFieldItemUseUnitPos = unitPos;
}

// Who was to use it has fallen: the item lies there again.
void BtlUiBtlItem::ContFieldItemUseCancel() {
    int32_t id = -1, level = 1;
    Team(0).GetBtlItemSkillId(id, level, Type::FIELD);
    if (m_BtlFieldItemUseUnitPos < 0 || id < 0 || Unit(0, m_BtlFieldItemUseUnitPos).m_UnitAliveFg) return;
    auto& field = *Res().m_UiEffectBtlItemDropObject;
    SetSign(true);
    field.SetSibilingLayerAnime(SMOKE, "s_00", "e_00", false);
    field.SetActive(true);
    if (m_BtlItemLoopEffectId < 0 && m_BtlItemEffBackupUnitPos >= 0)
        SetBtlItemEffect(m_BtlItemEffBackupUnitPos, m_BtlItemEffBackupSkillId, true);
    Battle().SetBtlItemSkillCancel();
    m_BtlFieldItemUseUnitPos = -1;
    m_BtlItemDispFg = true;
    m_BtlFieldItemEraseFg = false;
}

// --- The kept item

void BtlUiBtlItem::ContDropItemSkillButtonUpdate() {
    ContBtlStockItemSkillButtonUpdate();
    if (m_StepDropItemCutin != eStepDropItemCutin::NONE) return;
    Team(0).GetBtlItemSkillId(m_BtlDropItemSkillId, m_BtlDropItemSkillLevel, Type::FIELD);
}

void BtlUiBtlItem::ContBtlStockItemSkillButtonUpdate() {
    auto& header = *Res().m_UiHeaderTRObject;
    auto& button = *Res().m_UiEffectBtlItemStockObject;
    if (m_BtlStockItemEffPosEd[0] == 0 && Calc().m_StepMain == BtlCalcMain::eStepMain::CONT_BATTLE_MAIN &&
        !header.ChkLayerAnimePlayingSibling("root_btl_hd_tr_set_btl_hd_hd"))
        m_BtlStockItemEffPosEd = BtlUiUnitPanel::LayerAppPos(header, "sw_set_btl_ef_item_get_root_btl_ef_item_get");
    ContBtlItemGetEffectUpdate();
    bool cutin = m_StepDropItemCutin != eStepDropItemCutin::NONE;
    if (cutin) {
        if (m_StepDropItemCutin == eStepDropItemCutin::START)
            LayoutCache::GetIconItem(IconNo(m_UseBtlItemSkillId), button.GetRawImageEx(ICON));
    } else {
        int32_t id = -1, level = 1, fromUnitPos = Team(0).GetBtlItemSkillId(id, level, Type::STOCK);
        if (id < 1) {
            SetBtlStockItemButtonDisp(false);
            m_BtlStockItemDispFg = m_BtlStockItemUseFg = false;
            m_BtlStockItemUseUnitPos = -1;
        } else if (!m_BtlStockItemDispFg || id != m_BtlStockItemSkillId || m_BtlItemCutinAfter) {
            LayoutCache::GetIconItem(IconNo(id), button.GetRawImageEx(ICON));
            if (Calc().m_StepMain == BtlCalcMain::eStepMain::INIT_WAVE_START && Setting().m_WaveNo == 1) {
                SetBtlStockItemButtonDisp(true);
            } else if (fromUnitPos < 0) {
                SetStockButtonReady();
            } else {
                SetBtlStockItemButtonDisp(false);
                auto [x, y] = m_BtlStockItemEffPosEd;
                if (x != 0) Calc().SetEffectOverCanvasUiReq(EffectDefine::EFF_BTL_ITEMGET2, x, y, 0, 0);
                SetBtlItemGetEffectStart(fromUnitPos);
                Team(0).SetBtlItemSkillIdUnitPosClear(Type::STOCK);
            }
            m_BtlStockItemDispFg = true;
        }
        m_BtlStockItemSkillId = id;
        m_BtlStockItemSkillLevel = level;
    }
    m_BtlItemCutinAfter = cutin;
}

void BtlUiBtlItem::SetBtlStockItemButtonDisp(bool show) {
    Res().m_UiEffectBtlItemStockObject->SetActive(show);
    Res().m_UiHeaderTRObject->SetLayerDisp("sw_anim_item_btn_btl_pl_item_base", show);
}
void BtlUiBtlItem::SetStockButtonReady() {
    SetBtlStockItemButtonDisp(true);
    Res().m_UiHeaderTRObject->SetLayerAnime(ITEM_NAME, "s_00", "s_00", false);
    // Between waves it stays grey: with its touch alone back, the next wave would leave it so.
    if (Calc().m_StepMain != BtlCalcMain::eStepMain::WAVE_AFTER_INTERVAL &&
        Calc().m_StepMain != BtlCalcMain::eStepMain::CONT_WAVE_CUTIN_MAIN)
        Res().m_UiEffectBtlItemStockObject->SetButtonEnableTouch(eUiBtnType::Btn00, true);
}
void BtlUiBtlItem::SetBtlStockItemUseFgClear() {
    m_BtlStockItemUseFg = false;
    m_BtlStockItemUseUnitPos = -1;
    Res().m_UiEffectBtlItemStockObject->SetButtonEnableTouchAndGray(eUiBtnType::Btn00, true);
    Res().m_UiHeaderTRObject->SetLayerDisp("sw_anim_item_set_btl_hd_item_fr", false);
}

// From the fallen enemy in a curve to the header.
void BtlUiBtlItem::SetBtlItemGetEffectStart(int32_t unitPos) {
    auto from =
        BtlUiUnitPanel::LayerAppPos(*Res().m_UiEnemyDamageRootObject[unitPos], "sw_set_btl_enemy_drop_btl_ef_drop");
    auto& to = m_BtlStockItemEffPosEd;
    if (to[0] == 0) to = BtlUiUnitPanel::LayerAppPos(*Res().m_UiHeaderTRObject, "sw_anim_item_anim_btl_hd_item_fr");
    auto between = [&](int32_t axis) { return from[axis] + 0.2f * (to[axis] - from[axis]); };
    m_Spline1.Init({from[0], between(0), to[0]}, 3);
    m_Spline2.Init({from[1], between(1) + FLIGHT_RISE, to[1]}, 3);
    m_BtlStockEffectObjId = Calc().SetEffectOverCanvasUiReq(EffectDefine::EFF_BTL_ITEMGET, from[0], from[1], 0, 0);
    m_SecBtlStockEffectRest = BTL_ITEM_GET_EFF_SEC;
}

void BtlUiBtlItem::ContBtlItemGetEffectUpdate() {
    if (m_SecBtlStockEffectRest < 0) return;
    m_SecBtlStockEffectRest -= BattleSec();
    if (m_SecBtlStockEffectRest > 0) {
        float at = 2 * (1 - m_SecBtlStockEffectRest / BTL_ITEM_GET_EFF_SEC);
        Calc().m_EffectMain->SetEffectPosOnCanvasFromEffNo(m_BtlStockEffectObjId, m_Spline1.GetPoint(at),
                                                           m_Spline2.GetPoint(at));
        return;
    }
    Res().m_UiEffectBtlItemGetObject->SetActive(false);
    Calc().SetKillEffectFromEffNo(m_BtlStockEffectObjId);
    SetStockButtonReady();
    m_SecBtlStockEffectRest = -1;
}
