#include "battle/hud/BtlUiHeader.h"

#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/panel/BtlUiTeam.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "features/events/NetTowerCache.h"
#include "game/GameUpdate.h"
#include "presentation/AdvScreenColor.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using Res = BtlResUiMain;
using Step = BtlCalcMain::eStepMain;
using Tuto = TutoDataList::eTutoDef;
constexpr int32_t WIN_FILTER_FADE_FRAME = 7;
constexpr float WIN_FILTER_SPEED = 0.5f;
constexpr const char* RULE_LAYER = "sw_anim_btl_logo_start_set_btl_logo_rule";
constexpr std::array<eUiBtnType, BtlUiHeader::eHeaderTLBtnType::NUM> TOP_LEFT_BUTTONS{
    eUiBtnType::Btn00, eUiBtnType::Btn02, eUiBtnType::Btn04, eUiBtnType::Btn05};

struct Logo {
    const char *m_Anime, *m_TopLayer;
};
constexpr Logo LOGOS[] = {
    {"sw_anim_btl_logo_start_img_btl_logo_start_00", "root_btl_logo_anim_btl_logo_start"},
    {"sw_anim_btl_logo_win_img_btl_logo_win1_00", "root_btl_logo_anim_btl_logo_win"},
    {"sw_anim_btl_logo_lose_img_btl_logo_lose", "root_btl_logo_anim_battle_end_lose"},
    {"sw_anim_btl_logo_wave_img_battle_wave_p", "root_btl_logo_anim_battle_wave"},
    {"sw_anim_btl_logo_timeup_img_btl_logo_timeup", "root_btl_logo_anim_battle_end_timeup"},
    {"sw_anim_btl_logo_def_img_btl_logo_def3_04", "root_btl_logo_anim_btl_logo_def"},
    {"sw_anim_btl_logo_name_img_btl_logo_wave", "root_btl_logo_anim_battle_name"},
};

// What slides in and out; what a battle does not have is passed over.
struct Header {
    Res::UiObject Res::*m_Object;
    const char* m_Layer;
};
constexpr Header RAID[] = {{&Res::m_UiRaidHeaderTCObject, "root_btl_hd_raid_tc_set_btl_hd_hd_raid"},
                           {&Res::m_UiRaidHeaderTLObject, "root_btl_hd_raid_tl_set_btl_hd_hd_raid"}};
constexpr Header GVG[] = {{&Res::m_UiGvgHeaderObject, "root_m_gvg_hd_tc_sw_set_m_gvg_hd"},
                          {&Res::m_UiGvgHeaderTLObject, "root_m_gvg_hd_tl_sub_m_gvg_btl_time"},
                          {&Res::m_UiGvgHeaderTRObject, "root_m_gvg_hd_tr_sub_m_gvg_btl_combo_02"}};
constexpr Header NORMAL[] = {{&Res::m_UiHeaderTCObject, "root_btl_hd_tc_set_btl_hd_hd"},
                             {&Res::m_UiHeaderTLObject, "root_btl_hd_tl_set_btl_hd_hd"},
                             {&Res::m_UiHeaderTRObject, "root_btl_hd_tr_set_btl_hd_hd"}};
constexpr Header BOSS_SKILL[] = {{&Res::m_UiPvPBossSkillObject, "root_btl_hd_boss_skill_tr_set_btl_hd_boss_skill_tc"}};
constexpr Header COMBO[] = {{&Res::m_UiGvgHeaderTRObject, "root_m_gvg_hd_tr_sub_m_gvg_btl_combo_02"}};

void Slide(Res& res, std::span<const Header> headers, bool in) {
    for (auto& header : headers)
        if (auto& object = res.*header.m_Object)
            object->SetSibilingLayerAnime(header.m_Layer, in ? "s_00" : "e_00", in ? "e_00" : "s_00", false);
}

std::string RestSeconds(float rest) { return ToText(ToInt(rest)); }
}  // namespace

BtlUiHeader::BtlUiHeader(BtlFormUiMain& form) : BtlUiPart(form) {}
BtlUiHeader::~BtlUiHeader() { DropScreenFilter(); }
void BtlUiHeader::Destroy() { DropScreenFilter(); }

void BtlUiHeader::ContInitStart() {
    ContHeaderInitStart();
    if (Res().m_UiGvgHeaderObject) ContInitStartGvGHeader();
    if (Res().m_UiRaidHeaderTCObject) ContInitStartRaidHeader();
    if (Calc().GetBattleKind() == eBattleKind::PvP) ContInitStartPvPHeader();
    if (Calc().GetBattleKind() == eBattleKind::SCOUT_ARENA) ContInitStartScoutArenaHeader();
    HideLogos();
}
void BtlUiHeader::ContInitNextQuestStart() { HideLogos(); }

// --- Logos

void BtlUiHeader::HideLogos() {
    for (auto& logo : LOGOS) Res().m_UiLogoObject->SetLayerDisp(logo.m_TopLayer, false);
}

UiDLTexture* BtlUiHeader::CaptionTexture() const {
    int32_t wave = Setting().m_WaveNo - 1;
    UiDLTexture* caption = wave >= 0 && wave < Res::TEXTURE_CAPTION_MAX ? Res().m_DlTexCaption[wave] : nullptr;
    return caption && caption->IsFound() ? caption : nullptr;
}

void BtlUiHeader::SetLogoStart(int32_t type) {
    if (type < 0 || type >= static_cast<int32_t>(std::size(LOGOS))) return;
    auto& object = *Res().m_UiLogoObject;
    if (type == eLogoType::START_WAVE) {
        object.SetTextureSlice("layer", "img_btl_logo_wave_" + ToText(Setting().m_WaveMax), "img_battle_wave_p");
        object.SetTextureSlice("layer", "img_btl_logo_wave_" + ToText(Setting().m_WaveNo), "img_battle_wave_c");
    }
    if (auto* caption = type == eLogoType::CAPTION ? CaptionTexture() : nullptr)
        for (const char* image : {"img_btl_logo_wave", "img_btl_logo_wave_1", "img_btl_logo_wave_2"})
            caption->GetTextureData(object.GetRawImageEx("layer", image, "anim_battle_name"), "");
    object.SetLayerAnime(LOGOS[type].m_Anime, "s_00", "e_00", false);
    object.SetLayerDisp(LOGOS[type].m_TopLayer, true);
    object.SetLayerDisp(RULE_LAYER, false);
    if (type != eLogoType::START_WAVE) return;
    using Terms = eBattleWaveWinTerms;
    static constexpr std::pair<int32_t, int32_t> texts[] = {{Terms::LIMIT_TIME, 860}, {Terms::SURVIVE, 861},
                                                            {Terms::BOSS, 862},       {Terms::GUARD_BOSS, 863},
                                                            {Terms::HORDE, 864},      {Terms::SIMULTANEOUS, 865}};
    auto* text = std::ranges::find(texts, Battle().m_WinTermsType, [](auto& row) { return row.first; });
    bool hasRule = text != std::end(texts);
    object.SetLayerDisp(RULE_LAYER, hasRule);
    object.SetText(0, hasRule ? GameMessage::GetComMes(text->second) : "");
}

// --- Numbers

void BtlUiHeader::SetWaveNumber() {
    auto& right = *Res().m_UiHeaderTRObject;
    right.SetTextureSlice("img_btl_hd_wv_num_1", "img_btl_hd_wv_num_" + ToText(Setting().m_WaveNo));
    right.SetTextureSlice("img_btl_hd_wv_num_0", "img_btl_hd_wv_num_" + ToText(Setting().m_WaveMax));
    const bool survive = Battle().m_WinTermsType == eBattleWaveWinTerms::SURVIVE;
    auto& left = *Res().m_UiHeaderTLObject;
    if (survive)
        left.SetText(0, GameMessage::GetComMes(common_SecondsToSurvive, {RestSeconds(Battle().m_LimitBattleRestSec)}));
    left.SetLayerDisp("root_btl_hd_tl_set_btl_hd_mission", survive);
}

void BtlUiHeader::ContBattleTimeDispUpdate() {
    auto& header = Res().m_UiGvgHeaderObject ? Res().m_UiGvgHeaderTimeObject : Res().m_UiHeaderTCObject;
    header->SetText(0, RestSeconds(Battle().m_LimitBattleRestSec));
}

void BtlUiHeader::SetRepeatButtonText() {
    Res().m_UiHeaderRepeatBtnObject->SetActive(true);
    auto& quest = GameBattle::GetQuestParam(false);
    std::string text;
    if (Calc().m_CirclingEvent) {
    } else if (Calc().GetBattleKind() == eBattleKind::TOWER) {
        if (auto* tower = NetTowerCache::HasInstance() ? NetTowerCache::Instance() : nullptr)
            text = ToText(tower->eventStamina()) + "/" + ToText(tower->eventStaminaMax());
    } else if (quest.m_QuestSallyType != 0) {
        text = ToText(GameUser::GetOwnerItemNumFromDbId(quest.m_QuestSallyItemId)) + "/" +
               ToText(GameOption::RepeatBtlMaxItem());
    } else {
        text = ToText(GameUser::m_Stamina) + "/" + ToText(GameUser::m_MaxStamina);
    }
    Res().m_UiHeaderRepeatBtnObject->SetText(0, text);
}

// --- In and out

void BtlUiHeader::SetHeaderInAnimeStart() {
    auto& res = Res();
    if (res.m_UiRaidHeaderTCObject) return Slide(res, RAID, true);
    if (res.m_UiGvgHeaderObject) return Slide(res, GVG, true);
    Slide(res, NORMAL, true);
    int32_t kind = Calc().GetBattleKind();
    if (kind != eBattleKind::PvP && kind != eBattleKind::SCOUT_ARENA) return;
    ContInitBossSkillHeader();
    Slide(res, BOSS_SKILL, true);
    if (kind == eBattleKind::PvP) Slide(res, COMBO, true);
}

void BtlUiHeader::SetHeaderOutAnimeStart() {
    auto& res = Res();
    if (res.m_UiRaidHeaderTCObject) return Slide(res, RAID, false);
    if (res.m_UiGvgHeaderObject) {
        Slide(res, GVG, false);
        res.m_UiGvgHeaderStatusObject->SetLayerAnime("root_m_gvg_hd_hg_status_tc_set_m_gvg_hd_hg_status", "go_out",
                                                     "st_out", false);
        return;
    }
    Slide(res, NORMAL, false);
    int32_t kind = Calc().GetBattleKind();
    if (kind != eBattleKind::PvP && kind != eBattleKind::SCOUT_ARENA) return;
    Slide(res, BOSS_SKILL, false);
    Slide(res, COMBO, false);
}

void BtlUiHeader::SetKindHeaderInAnimeStart() {
    auto& res = Res();
    Slide(res, RAID, true);
    if (res.m_UiGvgHeaderObject)
        res.m_UiGvgHeaderObject->SetSibilingLayerAnime("root_m_gvg_hd_set_m_gvg_name", "s_00", "e_00", false);
    if (res.m_UiGvgHeaderStatusObject)
        res.m_UiGvgHeaderStatusObject->SetLayerAnime("root_m_gvg_hd_hg_status_tc_set_m_gvg_hd_hg_status", "go_in",
                                                     "st_in", false);
}

// --- Buttons

void BtlUiHeader::BindTopLeftButtons(GameUiObject& header) {
    for (size_t i = 0; i < TOP_LEFT_BUTTONS.size(); i++) {
        m_UiHeaderTLButton[i] = header.GetButton(TOP_LEFT_BUTTONS[i]);
        if (!m_UiHeaderTLButton[i]) continue;
        m_UiHeaderTLButton[i]->SetCallbackAnimEnd(Late(this, &BtlUiHeader::CallbackHeaderTLBtnAnimEnd));
    }
}

void BtlUiHeader::ContHeaderInitStart() {
    auto& res = Res();
    if (res.m_UiGvgHeaderObject || res.m_UiRaidHeaderTCObject) {
        for (auto& header : NORMAL) (res.*header.m_Object)->SetActive(false);
        return;
    }
    BindTopLeftButtons(*res.m_UiHeaderTLObject);
    auto* tuto = GameTuto::Instance();
    if (tuto && (tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG001) || tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG002)))
        for (auto& button : m_UiHeaderTLButton)
            if (button) button->ForceOffNoEnable(false);
    InitStockItemButton();
    res.m_UiHeaderTLObject->SetLayerDisp("root_btl_hd_tl_set_btl_hd_mission", false);
    InitRepeatButton();
    if (auto& button = m_UiHeaderTLButton[eHeaderTLBtnType::CHANGE_TRAITICON]) button->SetVisible(false);
}

void BtlUiHeader::InitStockItemButton() {
    auto& res = Res();
    auto& stock = *res.m_UiEffectBtlItemStockObject;
    stock.SetActive(false);
    if (auto* button = stock.GetButton(eUiBtnType::Btn00))
        button->SetCallbackAnimEnd(Late(this, &BtlUiHeader::CallbackHeaderTRBtnAnimEnd));
    stock.SetLayerDisp("btn_btl_ef_item_base_get_set_anim_btn_btl_ef_item_get_ef", false);
    res.m_UiHeaderTRObject->SetLayerDisp("sw_anim_item_set_btl_hd_item_fr", false);
    res.m_UiHeaderTRObject->SetAddView(&stock, "sw_set_btl_ef_item_get_root_btl_ef_item_get");
    res.m_UiEffectBtlItemGetObject->SetActive(false);
    res.m_UiEffectBtlItemGetObject->SetLayerAnime("sw_anim_item_get_s_l_2", "s_00", "e_00", true);
    res.m_UiEffectBtlItemGetObject->SetInitObjectLocalPos();
}

void BtlUiHeader::InitRepeatButton() {
    auto& repeat = *Res().m_UiHeaderRepeatBtnObject;
    if (GameBattle::m_BtlAutoRepeatFg) {
        repeat.SetCanvasType(GameUiObject::eCanvasType::SYSTEM);
        repeat.SetLayerAnime("root_btl_hd_repeat_cc_anim_btl_hd_repeat_ef", "s_01", "e_01", true);
        repeat.SetLayerAnime("sw_anim_btl_hd_repeat_ef_btn_btl_hd_repeat_ef", "lo_00", "loen_00", true);
        repeat.SetRaycastTarget("layer", true, "img_c_win_scr_bk");
        if (auto* button = repeat.GetButton(eUiBtnType::Btn00))
            button->SetCallbackAnimEnd(Late(this, &BtlUiHeader::CallbackBtnRepeatAnimEnd));
    }
    repeat.SetActive(false);
}

void BtlUiHeader::CallbackHeaderTLBtnAnimEnd(eUiBtnType type) {
    switch (std::ranges::find(TOP_LEFT_BUTTONS, type) - TOP_LEFT_BUTTONS.begin()) {
        case eHeaderTLBtnType::PAUSE:
            return SetPauseReserve();
        case eHeaderTLBtnType::SPEED:
            return SetSpeedNext();
        case eHeaderTLBtnType::AUTO:
            return SetAutoNext();
        case eHeaderTLBtnType::CHANGE_TRAITICON:
            return SetTraitIconNext();
        default:
            return;
    }
}

void BtlUiHeader::OpenPause() {
    if (!UiButtonNotifyBase::EndClick()) return;  // its own button would ask for another pause after this one
    Calc().SetPauseReq();
    if (Calc().m_StepMainReq != Step::CONT_PAUSE_MAIN) return;  // the fight changes its step just now
    m_FormUiMain.m_PauseReserveFg = GameBattle::m_BtlSleepFg = false;
    Res().m_UiHeaderRepeatBtnObject->SetActive(false);  // it lies above the pause's window
}
void BtlUiHeader::SetPauseReserve() {
    if (Calc().m_StepMain != Step::CONT_PAUSE_MAIN) m_FormUiMain.m_PauseReserveFg = true;
}
void BtlUiHeader::SetSpeedNext() {
    Setting().SetGameSpeedNext();
    Calc().m_BtlWaveStartGameSpeed = Setting().m_GameSpeed;
    SetGameSpeed();
}
void BtlUiHeader::SetAutoNext() {
    Team(0).SetPlayerAiLevelChange();
    SetAutoButton();
}
void BtlUiHeader::SetTraitIconNext() {
    Setting().enableTraitIcon = !Setting().enableTraitIcon;
    m_FormUiMain.m_Team->SetTraitIconChangeButton();
}

GameUiObject& BtlUiHeader::HeaderInUse() const {
    auto& res = Res();
    return res.m_UiGvgHeaderObject      ? *res.m_UiGvgHeaderObject
           : res.m_UiRaidHeaderTLObject ? *res.m_UiRaidHeaderTLObject
                                        : *res.m_UiHeaderTLObject;
}

void BtlUiHeader::SetGameSpeed() {
    static constexpr const char* guild[] = {"btn_m_gvg_hd_1", "btn_m_gvg_hd_2", "btn_m_gvg_hd_3", "btn_m_gvg_hd_2"};
    static constexpr const char* usual[] = {"btn_btl_hd_menu_02", "btn_btl_hd_menu_02_1", "btn_btl_hd_menu_02_2",
                                            "btn_btl_hd_menu_02_3"};
    auto& res = Res();
    int32_t speed = std::clamp(Setting().m_GameSpeed, 0, 3);
    for (const char* face : {"btn", "btn_ef"})
        HeaderInUse().SetTextureSlice("layer", res.m_UiGvgHeaderObject ? guild[speed] : usual[speed], face,
                                      res.m_UiGvgHeaderObject ? "con_btn_01" : "con_btn_02");
}

void BtlUiHeader::SetAutoButton() {
    const char* slice = Team(0).m_AiLevel == 1 ? "btn_btl_hd_menu_03_1" : "btn_btl_hd_menu_03_3";
    for (const char* face : {"btn", "btn_ef"})
        HeaderInUse().SetTextureSlice("btn_btl_hd_menu_03_1", slice, face,
                                      Res().m_UiGvgHeaderObject ? "con_btn_00" : "con_btn_04");
}

// --- The kept battle item

void BtlUiHeader::InitHeaderWaveStart() {
    auto& item = *m_FormUiMain.m_BtlItem;
    item.m_UseBtlItemType = item.m_UseBtlItemSkillId = item.m_UseBtlItemSkillLevel = item.m_BtlStockItemUseUnitPos = -1;
    item.m_BtlStockItemUseFg = false;
    auto& stock = *Res().m_UiEffectBtlItemStockObject;
    stock.SetButtonEnableTouchAndGray(eUiBtnType::Btn00, true);
    stock.SetLayerAnime("sw_anim_btn_btl_ef_item_get_btn_ef", "st_wait", "st_wait", false);
}
void BtlUiHeader::ContHeaderWaveAfterIntervalStart() {
    InitHeaderWaveStart();
    Res().m_UiEffectBtlItemStockObject->SetButtonEnableTouchAndGray(eUiBtnType::Btn00, false);
}

void BtlUiHeader::CallbackHeaderTRBtnAnimEnd() {
    int32_t unitPos = Team(0).SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_STOCK_ITEM_SKILL);
    if (unitPos < 0) return;
    auto& item = *m_FormUiMain.m_BtlItem;
    item.m_UseBtlItemType = BtlCalcTeamMain::eBtlItemType::STOCK;
    item.m_BtlStockItemUseFg = true;
    item.m_UseBtlItemSkillId = item.m_BtlStockItemSkillId;
    item.m_UseBtlItemSkillLevel = item.m_BtlStockItemSkillLevel;
    item.m_BtlStockItemUseUnitPos = unitPos;
    Res().m_UiEffectBtlItemStockObject->SetButtonEnableTouch(eUiBtnType::Btn00, false);
}

void BtlUiHeader::ContHeaderUpdate() {
    auto& item = *m_FormUiMain.m_BtlItem;
    Res().m_UiHeaderTRObject->SetLayerDisp("sw_anim_item_set_btl_hd_item_fr", item.m_BtlStockItemUseFg);
    int32_t user = item.m_BtlStockItemUseUnitPos;
    if (!item.m_BtlStockItemUseFg || user < 0 || Unit(0, user).m_UnitAliveFg) return;
    Battle().SetBtlItemSkillCancel();
    item.SetBtlStockItemUseFgClear();
}

void BtlUiHeader::CallbackBtnRepeatAnimEnd() {
    Res().m_UiHeaderRepeatBtnObject->SetActive(false);
    GameBattle::m_BtlAutoRepeatFg = false;
}

// --- Every frame

void BtlUiHeader::ContGameSpeedUpdate() {
    auto& res = Res();
    float rate = Setting().m_PlaySpeedRate;
    res.m_UiLogoObject->SetAnimeSpeed(rate);
    for (auto* objects : {&res.m_UiSkillQteObject, &res.m_UiEnemyPanelObject, &res.m_UiPlayerPanelObject})
        for (auto& object : *objects) object->SetAnimeSpeed(rate);
}

void BtlUiHeader::ContButtonUseUpdate() {
    auto& res = Res();
    auto& form = m_FormUiMain;
    int32_t step = Calc().m_StepMain;
    bool itemCutin = form.m_BtlItem->m_StepDropItemCutin != BtlUiBtlItem::eStepDropItemCutin::NONE;
    bool fights = step == Step::CONT_BATTLE_OPENING_MAIN || step == Step::CONT_WAVE_START_MAIN ||
                  step == Step::CONT_BATTLE_MAIN || step == Step::WAVE_AFTER_INTERVAL;
    bool heatCutin = form.m_SkillCutin->m_StepHeatActionCutin != BtlUiSkillCutin::eStepHeatActionCutin::NONE;
    bool open = fights && !itemCutin && !heatCutin && !Battle().m_BreakFeverFg && !form.m_PauseReserveFg;
    auto* tuto = GameTuto::Instance();
    if (tuto && (tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG001) || tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG002) ||
                 tuto->ChkPlayId(Tuto::STEP_TUTO_FLAG006)))
        open = false;
    SetHeaderButtonInputPosi(open);
    const bool replay = Calc().ChkBtlReplay();
    if (open && !replay && !GameBattle::m_IsPvE && Calc().GetBattleKind() != eBattleKind::GVG && ComInput::Instance() &&
        ComInput::Instance()->ChkAndroidBackKey())
        OpenPause();
    open = open && !replay;  // nobody leads a logged fight

    auto touch = [](GameUiObject& object, bool on) {
        if (on)
            object.SetRaycastTargetTempRecover();
        else
            object.SetRaycastTargetTempOff();
    };
    for (auto& panel : res.m_UiPlayerPanelObject) touch(*panel, open);
    for (auto& panel : res.m_UiEnemyPanelObject) touch(*panel, open || itemCutin);
    touch(*res.m_UiBgObject, open || itemCutin);
    form.m_BtnInputFg = open;
}

void BtlUiHeader::SetHeaderButtonInputPosi(bool enable) {
    auto& res = Res();
    for (auto* header : {&res.m_UiHeaderTLObject, &res.m_UiGvgHeaderObject, &res.m_UiRaidHeaderTLObject}) {
        if (!*header) continue;
        if (enable)
            (*header)->SetRaycastTargetTempRecover();
        else
            (*header)->SetRaycastTargetTempOff();
    }
    if (enable == m_FormUiMain.m_BtnInputFg) return;
    for (eUiBtnType type : TOP_LEFT_BUTTONS) res.m_UiHeaderTLObject->SetButtonEnableTouchAndGray(type, enable);
}

void BtlUiHeader::DropScreenFilter() {
    if (auto filter = std::exchange(m_ScreenFilter, nullptr)) filter->Destroy();
}

// The field turns white with the last blow and comes back while it is shown slowly.
void BtlUiHeader::ContWinDirUpdate() {
    int32_t frames = Battle().m_CntWinSlowMotion;
    if (frames < 0) return DropScreenFilter();
    auto* canvas = GameUpdate::GetCanvasUI();
    if (frames == 0) {
        if (m_ScreenFilter || !canvas) return;
        m_ScreenFilter = New<AdvScreenColor>(canvas->Owner(), true, 2);
        m_ScreenFilter->SetColor0(1, 1, 1, 1);
        m_ScreenFilter->SetColor1(1, 1, 1, 1);
        m_ScreenFilter->SetMode(2);
        m_ColorRate = 1;
        return;
    }
    int32_t next = Calc().m_StepMainReq;
    if (next != Step::CONT_BATTLE_MAIN && next != Step::CONT_RESULT_MAIN) return DropScreenFilter();
    if (frames < WIN_FILTER_FADE_FRAME || !m_ScreenFilter) return;
    m_ColorRate = std::max(0.0f, m_ColorRate - WIN_FILTER_SPEED * GameUpdate::GetFrameSec());
    m_ScreenFilter->SetColor0Rate(m_ColorRate);
}
