// The heads of guild battles, raids and the arenas.
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/gvg/GvGOugiBuf.h"
#include "features/gvg/core/GvGUnitData.h"
#include "features/pvp/PvPMgr.h"
#include "framework/layout/ViewBase.h"
#include "game/GameUpdate.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr int32_t BOSS_SKILL_TEXT_MAX = 60;
constexpr const char *GVG_HEADER = "sw_set_m_gvg_hd", *CROWN = "img_m_pvp_c_parts_crown_icon_s";

void Hold(GameUiObject& object, const char* layer, const char* label) {
    object.SetLayerAnime(layer, label, label, false);
}
float Ratio(int64_t value, int64_t max) {
    return max <= 0 ? 0 : static_cast<float>(static_cast<double>(value) / static_cast<double>(max));
}
// One decimal, never rounded up.
std::string Percent(int32_t value, int32_t max) {
    int64_t tenths = max <= 0 ? 0 : int64_t{value} * 1000 / max;
    return ToText(tenths / 10) + "." + ToText(tenths % 10) + "%";
}
void SetEnabled(GameUiObject& object, int32_t textNo, bool enable) {
    if (auto* text = object.GetText(textNo)) text->SetEnabled(enable);
}
}  // namespace

// --- Guild battles

void BtlUiHeader::ContInitStartGvGHeader() {
    using B = GameBattle;
    auto& res = Res();
    auto &head = *res.m_UiGvgHeaderObject, &left = *res.m_UiGvgHeaderTLObject, &right = *res.m_UiGvgHeaderTRObject,
         &status = *res.m_UiGvgHeaderStatusObject, &combo = *res.m_UiGvgHeaderComboObject;
    for (const char* image : {"img_m_gvg_pctbase", "img_m_gvg_pctbase_e"})
        head.SetImageDisp(image, !B::m_IsAIBattle, GVG_HEADER);
    for (int32_t text : {3, 4, 5, 6, 7, 12, 13, 14, 15, 18, 19}) SetEnabled(head, text, !B::m_IsAIBattle);
    for (const char* side : {"l", "r"}) {
        std::string picture = std::string("img_m_gvg_hd_") + side;
        head.SetTextureChange(picture + "_01", "m_gvg_04_pack", picture + "_02", GVG_HEADER);
    }
    Hold(head, "root_m_gvg_hd_tc_sw_set_m_gvg_hd", "s_00");
    Hold(left, "root_m_gvg_hd_tl_sub_m_gvg_btl_time", "s_00");
    Hold(right, "root_m_gvg_hd_tr_sub_m_gvg_btl_combo_02", "s_00");
    Hold(status, "root_m_gvg_hd_hg_status_tc_set_m_gvg_hd_hg_status", "go_in");

    const std::pair<int32_t, std::string> texts[] = {
        {6, B::m_GvGGuildNameOf},
        {7, B::m_GvGGuildNameDf},
        {16, GameMessage::GetComMes(common_TwoWords, {B::m_GvGDfPlayerPost, B::m_GvGDfPlayerName})},
        {4, GameMessage::GetComMes(common_GvGGTopRankingPoint, {ToTextGrouped(B::m_GvGGuildScoreOf)})},
        {5, GameMessage::GetComMes(common_GvGGTopRankingPoint, {ToTextGrouped(B::m_GvGGuildScoreDf)})},
        {18, Percent(B::m_GvGGuildScoreDf, B::m_GvGGuildScoreDfMax)},
        {19, Percent(B::m_GvGGuildScoreOf, B::m_GvGGuildScoreOfMax)},
        {13, GameMessage::GetComMes(common_HeaderPeople, {ToText(B::m_GvGGuildRestUnitOf)})},
        {15, GameMessage::GetComMes(common_HeaderPeople, {ToText(B::m_GvGGuildRestUnitDf)})},
        {12, GameMessage::GetComMes(common_Rest)},
        {14, GameMessage::GetComMes(common_Rest)},
    };
    for (auto& [number, text] : texts) head.SetText(number, text);
    LayoutCache::GetIconEmblem(B::m_GvGGuildEmblemIdOf, head.GetRawImageEx("res_emb_0001_01"));
    LayoutCache::GetIconEmblem(B::m_GvGGuildEmblemIdDf, head.GetRawImageEx("res_emb_0001_00"));
    head.SetSibilingLayerAnimeLabelPer("sw_anim_m_gvg_gauge_gvg_r_gage_m_gvg_hp_base", "s_00", "e_00_act",
                                       Ratio(B::m_GvGGuildScoreOf, B::m_GvGGuildScoreOfMax));
    head.SetSibilingLayerAnimeLabelPer("sw_anim_m_gvg_gauge_gvg_l_gage_m_gvg_hp_base", "s_00_act", "e_00_act",
                                       Ratio(B::m_GvGGuildScoreDf, B::m_GvGGuildScoreDfMax));
    auto bossIcon = [&](int32_t id, const char* image) {
        if (auto* chara = GameParam::GetCharaFromDataId(id))
            LayoutCache::GetIconChara(chara->GetParam(ParamChara::TEXTURE_NO), head.GetRawImageEx(image));
    };
    bossIcon(B::m_GvGBossCharaMasterIDDf, "res_card_i_0000000_l");
    bossIcon(B::m_GvGBossCharaMasterIDOf, "res_card_i_0000000_r");

    GvGOugiBuf of, df;
    if (B::m_GvGUnitData3 && B::m_GvGUnitData3->size() >= 2) {
        of.Add((*B::m_GvGUnitData3)[0].OUGI, true);
        df.Add((*B::m_GvGUnitData3)[1].OUGI, false);
    }
    const std::pair<int32_t, int32_t> bufs[] = {{25, of.m_AttackerOffence}, {26, of.m_AttackerDefence},
                                                {27, of.m_Chain},           {22, df.m_DefenderOffence},
                                                {23, df.m_DefenderDefence}, {24, df.m_Chain}};
    for (auto& [number, percent] : bufs) status.SetText(number, BtlUiDamage::GetBuffText(percent + 100));

    for (const char* layer :
         {"root_m_gvg_hd_img_m_gvg_round_rule", "root_m_gvg_hd_con_txt_06", "sw_set_m_gvg_hd_con_btn_03",
          "sw_set_m_gvg_hd_con_btn_04", "sw_set_m_gvg_hd_con_btn_02", "sw_anim_m_gvg_hd_dmg_e_set_m_gvg_hd_dmg_e"})
        head.SetLayerDisp(layer, false);
    left.SetLayerDisp("root_m_gvg_hd_tl_con_btn_05", false);
    right.SetLayerDisp("root_m_gvg_hd_tr_con_btn_02", false);
    res.m_UiEffectBtlItemGetObject->SetActive(false);

    right.SetAddLayout("sub_m_gvg_btl_combo_02", &combo);
    combo.SetText(0, "");
    combo.SetLayerDisp("sub_m_gvg_btl_combo_img_m_gvg_menu_chain_01", false);
    ContGvGComboUpdate();
    left.SetAddLayout("sub_m_gvg_btl_time", res.m_UiGvgHeaderTimeObject);

    int64_t scores = int64_t{B::m_GvGGuildScoreOf} + B::m_GvGGuildScoreDf;
    head.SetSibilingLayerAnimeLabelPer("sw_anim_m_gvg_gage_l_base", "s_00", "e_00",
                                       scores > 0 ? Ratio(B::m_GvGGuildScoreOf, scores) : 0.5f);
    head.SetLayerDisp("sw_set_m_gvg_hd_anim_m_gvg_gage_l_raid", false);
    for (const char* layer : {"sw_anim_m_gvg_gage_eff_gage_m_gvg_l_eff_00_00", "sw_anim_m_gvg_gage_eff_01_eff_01_b"})
        head.SetLayerAnime(layer, "lo_go", "lo_en", true);

    constexpr std::pair<eUiBtnType, int32_t> buttons[] = {
        {eUiBtnType::Btn00, 0}, {eUiBtnType::Btn01, 1}, {eUiBtnType::Btn05, 5}, {eUiBtnType::Btn06, 6}};
    for (auto [type, id] : buttons) {
        auto* button = head.GetButton(type);
        if (!button) continue;
        button->SetCallbackAnimEnd(
            [self = Ref(this)](auto*, auto& args) {
                if (self) self->CallbackGvGHeaderBtnAnimEnd(args.id);
            },
            id);
        if (id == 6) button->SetVisible(B::m_GvGAIBattle);
    }
}

void BtlUiHeader::CallbackGvGHeaderBtnAnimEnd(int32_t id) {
    switch (id) {
        case 0:
            return SetAutoNext();
        case 1:
            return SetSpeedNext();
        case 5:
            return SetTraitIconNext();
        case 6:
            return SetPauseReserve();
        default:
            return;
    }
}

void BtlUiHeader::ContGvGSkipUpdate() {
    auto& head = Res().m_UiGvgHeaderObject;
    if (!head || !Calc().ChkBtlReplay()) return;
    if (auto* input = ComInput::Instance(); input && input->ChkAndroidBackKey()) m_GvGSkipBtnFg = true;
    if (!m_GvGSkipBtnFg) return;
    for (eUiBtnType type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) head->SetButtonEnableTouch(type, false);
    if (!std::exchange(m_GvGSkipCompFg, true)) Calc().SetGvGSkip();
}

void BtlUiHeader::SetGvGRestTime() {
    auto& head = Res().m_UiGvgHeaderObject;
    if (!head) return;
    int64_t elapsed = 0;
    if (GameBattle::m_IsPvE) {
        m_SecPveTimer += GameUpdate::GetFrameSec();
        elapsed = ToInt(m_SecPveTimer);
    } else {
        elapsed = (DateTime::Now() - GameBattle::m_GvGSetDateTime).TotalSeconds();
    }
    int64_t rest = std::max<int64_t>(0, GameBattle::m_GvGRestTime - elapsed) % 3600;  // hours are not shown
    head->SetText(3, GameMessage::GetComMes(common_GvGTopBattleRestTime,
                                            {ToTextPadded(rest / 60, 2), ToTextPadded(rest % 60, 2)}));
}

void BtlUiHeader::ContGvGComboUpdate() {
    if (auto& combo = Res().m_UiGvgHeaderComboObject) combo->SetText(1, ToTextGrouped(Team(0).ChainNum()));
}

// --- Raids

void BtlUiHeader::ContInitStartRaidHeader() {
    auto& res = Res();
    auto &center = *res.m_UiRaidHeaderTCObject, &left = *res.m_UiRaidHeaderTLObject;
    Hold(center, "root_btl_hd_raid_tc_set_btl_hd_hd_raid", "s_00");
    Hold(left, "root_btl_hd_raid_tl_set_btl_hd_hd", "s_00");
    BindTopLeftButtons(left);
    res.m_UiEffectBtlItemGetObject->SetActive(false);
    auto& enemies = Team(1).m_UnitData;
    auto* boss =
        enemies.empty() ? nullptr : enemies[0][static_cast<size_t>(std::max(Calc().m_RaidBossUnitPos, 0))].get();
    int32_t type = boss ? boss->GetMasterParam(ParamChara::TYPE) : 0;
    center.SetTextureSlice("img_c_parts_ico_style",
                           "img_c_parts_ico_style_0" + ToText(type >= 1 && type <= 5 ? type : 1));
    left.SetLayerDisp("sw_set_btl_hd_hd_raid_tl_img_btl_hd_gra_01", false);
    ContRaidHeaderUpdate();
}

void BtlUiHeader::ContRaidHeaderUpdate() {
    auto& center = Res().m_UiRaidHeaderTCObject;
    int32_t unitPos = Calc().m_RaidBossUnitPos;
    if (!center || unitPos < 0) return;
    auto& boss = Unit(1, unitPos);
    if (boss.m_UnitData) {
        center->SetText(6, GameMessage::GetComMes(common_RaidHeaderText, {boss.m_UnitData->m_CharaName}));
        center->SetText(9, GameMessage::GetComMes(common_RaidHeaderLevel, {ToText(GameBattle::m_RaidLevel)}));
    }
    center->SetSibilingLayerAnimeLabelPer("sw_anim_m_gvg_gauge_raid_base", "s_00_act", "e_00_act",
                                          Ratio(boss.HpNow(), boss.HpMax()));
    center->SetText(7, GameMessage::GetComMes(common_RaidRest, {boss.HpNow(), boss.HpMax()}));
    center->SetText(8, ToText(std::max(0, ToInt(Battle().m_LimitBattleRestSec))));
}

// --- Arenas

void BtlUiHeader::ContInitStartPvPHeader() {
    if (const auto& battle = GameBattle::PvPBattleData) {
        if (battle->isAIMode && battle->aiBtlData)
            SetOpponentName(battle->aiBtlData->userName);
        else if (battle->data)
            SetOpponentName(battle->data->enemyUserName);
        SetCrown();
    }
    InitArenaRightHeader();
    auto& res = Res();
    res.m_UiGvgHeaderTRObject->SetAddLayout("sub_m_gvg_btl_combo_02", res.m_UiGvgHeaderComboObject);
    res.m_UiGvgHeaderComboObject->SetText(0, "");
    ContGvGComboUpdate();
}
void BtlUiHeader::ContInitStartScoutArenaHeader() {
    if (const auto& battle = GameBattle::ScoutArenaBattleData; battle && battle->data)
        SetOpponentName(battle->data->enemyUserName);
    InitArenaRightHeader();
}

void BtlUiHeader::SetOpponentName(const std::string& userName) {
    auto& center = *Res().m_UiHeaderTCObject;
    if (auto* name = center.GetViewbase("sw_set_btl_hd_hd_tc_set_btl_hd_name")) name->SetEnabled(true);
    if (auto* crown = center.GetRawImageEx(CROWN)) crown->SetEnabled(false);
    center.SetText(2, userName);
}

void BtlUiHeader::SetCrown() {
    auto* image = Res().m_UiHeaderTCObject->GetRawImageEx(CROWN);
    const auto& reply = GameBattle::PvPBattleData->data;
    int32_t imageId = reply ? reply->prevSeasonPvpRankData.prevSeasonPvpRankImageId : 0;
    if (!image || imageId <= 0) return;
    image->SetEnabled(true);
    m_Texture = New<UiDLTexture>();
    m_Texture->LoadAsync("m_pvp_c_parts_pack_set", [image = Ref(image), imageId](UiDLTexture* pack) {
        if (image) pack->GetTextureData(image, PvPMgr::GetCrownImageName(imageId, false));
    });
}

void BtlUiHeader::InitArenaRightHeader() {
    auto& res = Res();
    res.m_UiHeaderTRObject->SetActive(false);
    res.m_UiGvgHeaderTRObject->SetLayerDisp("root_m_gvg_hd_tr_con_btn_02", false);
    if (auto& button = m_UiHeaderTLButton[eHeaderTLBtnType::CHANGE_TRAITICON]) button->SetVisible(true);
    res.m_UiEffectBtlItemGetObject->SetActive(false);
    Hold(*res.m_UiGvgHeaderTRObject, "root_m_gvg_hd_tr_sub_m_gvg_btl_combo_02", "s_00");
    Hold(*res.m_UiPvPBossSkillObject, "root_btl_hd_boss_skill_tr_set_btl_hd_boss_skill_tc", "s_00");
}

void BtlUiHeader::ContInitBossSkillHeader() {
    auto& header = *Res().m_UiPvPBossSkillObject;
    for (auto& unit : Team(1).m_UnitMain) {
        if (!unit->m_UnitData || !unit->m_BossFg || !unit->m_UnitData->HaveBossSkill()) continue;
        auto* boss =
            GameParam::GetPvPBossCharaFromCharaIdOrNull(unit->m_UnitData->GetParam(BtlCalcUnitData::DATA_ID, true));
        if (!boss) break;
        header.SetText(4, CharacterUtils::GetShortText(boss->GetSkillContentText(), BOSS_SKILL_TEXT_MAX));
        return;
    }
    header.SetActive(false);
}
