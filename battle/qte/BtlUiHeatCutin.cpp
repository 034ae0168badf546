#include "battle/qte/BtlUiHeatCutin.h"

#include <algorithm>

#include "assets/GameSoundData.h"
#include "assets/LayoutCache.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamSkill.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "framework/screen/TakeStep.h"
#include "framework/util/Utility.h"
#include "presentation/EffectDefine.h"
#include "presentation/EffectManager.h"
#include "presentation/RenderTextureMan.h"
#include "story/GameTuto.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Film = BtlUiHeatCutin::eStepQteDisp;
using Easy = BtlUiHeatCutin::eStepCutinEasy;
using Timing = BtlUiHeatCutin::eQteTimingType;
using Qte = BtlResUiMain::eQteItem;
using Layer = GameUiObject::eCanvasType;
constexpr const char *RING = "sub_btl_qte_heat_ring_00", *PLATE = "root_btl_skill_set_btl_skill_dtl",
                     *LOADING = "root_btl_skill_anim_btl_skill_gage", *NAME = "root_btl_skill_hude_set_btl_skill",
                     *BANNER = "root_btl_ef_skill_enemy_heat_light";
constexpr int32_t CONTENT_LENGTH = 50, RING_MILLI = 1000;
constexpr float FILM_WAIT_SEC = 1;  // the fight does not wait longer
constexpr float FILM_LESS_SEC = 4.75f, RING_SEC[]{0.5f, 1.5f, 2.5f}, AUTO_ATTACK_SEC = 0.6f, AUTO_END_SEC = 0.2f;

// What a judgement brings: its word, by kind of words, sound and effect.
struct Grade {
    int32_t logo, se, effect;
};
constexpr Grade BAD{2, eSeBattle::QTE_FAILED, EffectDefine::EFF_BTL_HEAT_TAP_BAD},
    GOOD{1, eSeBattle::QTE_SUCCESS, EffectDefine::EFF_BTL_HEAT_TAP_GOOD},
    GREAT{0, eSeBattle::QTE_PERFECT, EffectDefine::EFF_BTL_HEAT_TAP_GREAT};
constexpr Grade GRADES[]{BAD, GOOD, GREAT, GOOD, BAD};

std::string LogoLayer(size_t kind) { return "sub_btl_qte_moji_heat_" + std::to_string(kind + 1) + "_moji_ef"; }
auto Logos(const BtlResUiMain& res) {
    return std::array{&res.m_UiSkillQteLogo1Object, &res.m_UiSkillQteLogo2Object, &res.m_UiSkillQteLogo3Object};
}
}  // namespace

// --- Rings

GameUiObject& BtlUiHeatQteButton::Ring() const { return *m_HeatCutin.Res().m_UiSkillQteBtnObject[m_ListId]; }

void BtlUiHeatQteButton::SetButtonClear() {
    m_QteNo = -1;
    Ring().SetActive(false);
}

void BtlUiHeatQteButton::SetButtonStart(int32_t qteNo, int32_t milli) {
    m_SecChargeMax = m_SecChargeNow = static_cast<float>(milli) * 0.001f * BtlUiHeatCutin::QTE_SLOW_RANGE_MAX;
    const bool powerUp = m_HeatCutin.m_PowerUpHeatFg;
    Ring().SetTextureSlice("img_btl_qte_heat_maru_1", powerUp ? "img_btl_qte_heat_maru_3" : "img_btl_qte_heat_maru_1",
                           "1");
    Ring().SetSibilingLayerAnime(RING, "s_00", "s_00", false);
    Ring().SetActive(true);
    m_QteNo = qteNo;
    m_CntStart = 0;
    m_SpineAtkMotFg = false;
}

bool BtlUiHeatQteButton::ContButtonUpdate(eQteTimingType& timing, int32_t qteInputNo) {
    auto& film = m_HeatCutin;
    if (m_QteNo < 0) return false;
    if (m_CntStart++ == 0) film.Frame().SetAddLayout("sub_btl_qte_heat_ring_1", &Ring());
    m_SecChargeNow -= film.BattleSec();
    const float part = m_SecChargeMax > 0 ? std::min(1 - m_SecChargeNow / m_SecChargeMax, 1.0f) : 1;
    Ring().SetSibilingLayerAnimeLabelPer(RING, "s_00", "e_00", part);
    if (m_SecChargeNow <= BtlUiHeatCutin::SPINE_ATK_ANIME_REST_SEC && !std::exchange(m_SpineAtkMotFg, true))
        film.Calc().m_QteSpineAttackReq = true;
    if (part >= 0.15f) film.Calc().m_Tuto.m_HeatActionQteFg = true;

    if (qteInputNo == m_QteNo && std::exchange(film.m_QteBtnInputFg, false)) {
        m_ChargeResultPer = part * BtlUiHeatCutin::QTE_SLOW_RANGE_MAX;
        timing = film.GetTiming(m_ChargeResultPer);
    } else if (m_SecChargeNow <= 0) {
        timing = eQteTimingType::VERY_SLOW;
        film.Calc().m_Sound->SetPlaySe(eSeBattle::QTE_FAILED);
    } else {
        return false;
    }
    if (timing == eQteTimingType::VERY_SLOW) m_ChargeResultPer = 0;
    m_QteNo = -1;
    return true;
}

// --- Beginnings

BtlUiHeatCutin::BtlUiHeatCutin(BtlFormUiMain& form)
    : BtlUiPart(form), m_QteButton{{{*this, 0}, {*this, 1}, {*this, 2}, {*this, 3}, {*this, 4}}} {
    if (auto* movies = GameUiMoviePlayer::Instance()) movies->SetMovieCanvasLayer(Layer::BOTTOM);
}
BtlUiHeatCutin::~BtlUiHeatCutin() {
    if (m_StepQteDisp == Film::NONE) return;
    SetPlayerUnitRenderTexture(true);
    EffectManager::SetForcedDispClearAllReq(false);
}

void BtlUiHeatCutin::ContInitStart() {
    for (size_t i = 0; i < 4; i++)
        if (int32_t per = Calc().GetBtlOtherDataList(BtlOtherData::QTE_FAST_GREAT + static_cast<int32_t>(i)))
            m_HeatQteSuccessPer[i] = static_cast<float>(per) * 0.01f;
    for (size_t i = 0; i < m_HeatQteEffList.size(); i++)
        m_HeatQteEffList[i] = Calc().GetBtlOtherDataList(BtlOtherData::QTE_EFF_FAST + static_cast<int32_t>(i));
    SetQteClear();
    for (auto& object : Res().m_UiSkillQteObject) object->SetActive(false);
    if (auto* button = Res().m_UiSkillQteObject[Qte::HEAT_MAIN_CC]->GetButton(eUiBtnType::Btn00)) {
        button->SetCallbackDown([self = Ref(this)](auto&&...) {
            if (self) self->m_QteBtnInputFg = true;
        });
        button->SetOnClickSeReq(-1);
    }
    SetTapArea(false);
}
void BtlUiHeatCutin::ContInitWaveStart() {
    m_StepEasyCutin = Easy::NONE;
    SetQteClear();
}

GameUiObject& BtlUiHeatCutin::Frame() const {
    return *Res().m_UiSkillQteObject[m_PowerUpHeatFg ? Qte::HEAT_MAIN_BR2 : Qte::HEAT_MAIN_BR];
}
bool BtlUiHeatCutin::IsPlayed() const { return Battle().m_ActionQteType != BtlCalcBattleMain::eActionQteType::NONE; }
void BtlUiHeatCutin::SetTapArea(bool open) {
    if (auto* button = Res().m_UiSkillQteObject[Qte::HEAT_MAIN_CC]->GetButton(eUiBtnType::Btn00))
        button->SetEnableTouch(open);
}
void BtlUiHeatCutin::SetPlayerUnitRenderTexture(bool show) {
    if (auto* textures = RenderTextureMan::Instance()) textures->RenderTextureOff(!show);
}
int32_t BtlUiHeatCutin::GetEnemyHeatActionNo(int32_t teamNo, int32_t unitPos) const {
    return teamNo == 0 ? 0 : Unit(teamNo, unitPos).m_UnitData->m_EnemyHeatActionType;
}

void BtlUiHeatCutin::SetCutinStart(int32_t teamNo, int32_t unitPos, bool easy) {
    Calc().SetSkillCutinStart(teamNo, unitPos, easy, GetEnemyHeatActionNo(teamNo, unitPos));
    Calc().m_Sound->SetPlaySe(eSeBattle::QTE_GAUGE);
    if (m_FormUiMain.m_BtlItem->m_BtlItemDispFg) m_FormUiMain.m_BtlItem->SetFieldItemDisp(false);
    m_FormUiMain.m_SkillCutin->m_CutinSkillDispFg = true;
}

void BtlUiHeatCutin::InitHeatCutinStart(int32_t teamNo, int32_t unitPos) {
    const auto& unit = Unit(teamNo, unitPos);
    const auto& data = *unit.m_UnitData;
    m_PowerUpHeatFg = unit.m_PowerUpHeatFg;
    auto &plate = *Res().m_UiCutinSkillObject, &name = *Res().m_UiCutinSkillFontObject;
    const auto* skill = GameParam::GetSkillFromDataIdOrNull(data.GetHeatActionSkillId(m_PowerUpHeatFg));
    std::string content =
        skill ? ParamAbility::GetContentTextwithLengthCut(
                    skill->GetContentText(data.GetHeatActionSkillLevel(m_PowerUpHeatFg)), CONTENT_LENGTH)
              : std::string();
    if (content.ends_with('\n')) content.pop_back();  // else one line would not stand in the middle
    plate.SetText(0, content);
    plate.SetText(1, content);
    plate.SetTextBestFit(0, true, 29, 25);
    name.SetText(2, skill ? skill->m_Name : std::string());
    name.SetTextBestFit(2, true);
    plate.SetSibilingLayerAnime(PLATE, "s_00", teamNo == 0 ? "e_00" : "s_00", false);
    name.SetSibilingLayerAnime(NAME, "s_00", teamNo == 0 ? "e_00" : "s_00", false);
    plate.SetActive(true);
    name.SetActive(true);

    const auto* film = skill ? GameParam::GetHeatMovie(std::max(skill->m_Param[ParamSkill::TEXTURE_NO], 1)) : nullptr;
    m_HeatMovieName.clear();
    if (film) {
        const std::string& file = data.GetMasterParam(BtlCharaRecord::GENDER) ? film->m_MovieNameF : film->m_MovieNameM;
        if (!file.empty() && file != "0") m_HeatMovieName = file + ".usm";
    }
    plate.SetLayerDisp(LOADING, !m_HeatMovieName.empty());
    if (!m_HeatMovieName.empty()) plate.SetSibilingLayerAnime("sw_anim_btl_skill_gage_cover", "s_00", "s_00", true);
    using Ai = BtlCalcDefine::eAiLevel;
    const int32_t actor = Battle().m_ActionNextTeamNo, ai = actor >= 0 ? Team(actor).m_AiLevel : +Ai::NONE;
    SetCutinStart(teamNo, unitPos, ai == Ai::ENEMY || (actor == 1 && (ai == Ai::AUTO || ai == Ai::NONE)));
}

void BtlUiHeatCutin::InitHeatCutinEasyStart(int32_t teamNo, int32_t unitPos) {
    const auto& unit = Unit(teamNo, unitPos);
    const auto& data = *unit.m_UnitData;
    auto& banner = *Res().m_UiCutinEnemySkillObject;
    if (const auto* skill = GameParam::GetSkillFromDataIdOrNull(data.GetHeatActionSkillId2(unit.m_PowerUpHeatFg))) {
        banner.SetText(0, skill->GetContentText(data.GetHeatActionSkillLevel2(unit.m_PowerUpHeatFg)));
        banner.SetText(1, skill->m_Name);
        if (auto* icon = banner.GetRawImageEx("res_item")) LayoutCache::GetIconSkill(skill->GetIconNo(), icon);
    }
    banner.SetTextBestFit(0, true, 22, 16);
    banner.SetTextBestFit(1, true);
    Res().m_UiEnemySkillAttackRootObject->SetAddView(
        &banner, "root_btl_enemy_skill_bc_btl_ef_skill_enemy_heat_0" + ToText(unitPos));
    banner.SetActive(true);
    SetCutinStart(teamNo, unitPos, true);
}

void BtlUiHeatCutin::ContHeatActionCutinEasyUpdate() {
    auto& banner = *Res().m_UiCutinEnemySkillObject;
    m_SecStepEasyCutin += BattleSec();
    switch (m_StepEasyCutin) {
        case Easy::NONE:
            return;
        case Easy::START:
            m_SecStepEasyCutin = 0;
            break;
        case Easy::DIR_START:
            banner.SetSibilingLayerAnime(BANNER, "s_00", "e_00", false);
            break;
        case Easy::DIR_WAIT:
            if (m_SecStepEasyCutin <= EASY_CUTIN_ERASE_START_SEC) return;
            banner.SetSibilingLayerAnime(BANNER, "s_01", "e_01", false);
            break;
        case Easy::DIR_FINISH_WAIT:
            if (banner.ChkLayerAnimePlayingSibling(BANNER)) return;
            break;
        default:
            m_StepEasyCutin = Easy::NONE;
            return;
    }
    m_StepEasyCutin++;
}

// --- The film and its game

void BtlUiHeatCutin::SetHeatQteStartReq(int32_t skillId) {
    SetQteClear();
    m_QteSkillId = skillId;
    m_StepQteDisp = m_StepQteDispReq = Film::INIT;
    m_CntQteStep = -1;
    m_SecQteStep = m_SecQteStart = m_MovieSec = m_SecFilm = 0;
    m_QteBtnInputFg = false;
}

bool BtlUiHeatCutin::SetHeatQteMain() {
    if (m_StepQteDisp == Film::NONE) return true;  // the fight has gone on
    TakeStep(m_StepQteDisp, m_StepQteDispReq, m_CntQteStep);
    if (m_CntQteStep == 0) m_SecQteStep = 0;
    m_SecQteStep += BattleSec();
    m_SecQteStart += BattleSec();
    Calc().m_StepQteDisp = m_StepQteDisp;
    Calc().m_CntStepQteDisp = m_CntQteStep;
    auto* tutorial = GameTuto::Instance();
    const bool closed =
        tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001) && Calc().m_Tuto.m_StepScript <= 15;
    if (m_SecQteStart > QTE_START_INPUT_BLANK_SEC && !closed) SetTapArea(true);
    if (m_StepQteDisp == Film::FINISH) {
        SetQteFinish();
        return true;
    }
    m_StepQteDispReq = ContQteStep(m_CntQteStep == 0);
    for (auto& ring : m_QteButton) {
        Timing timing = Timing::VERY_FAST;
        if (!ring.ContButtonUpdate(timing, m_QteInputNo)) continue;
        SetQteResult(timing);
        SetQteLogoStart(timing);
        m_QteInputNo++;
    }
    ContQteLogoUpdate();
    return false;
}

int32_t BtlUiHeatCutin::ContQteStep(bool first) {
    auto* movies = GameUiMoviePlayer::Instance();
    switch (m_StepQteDisp) {
        case Film::INIT:
            Calc().m_EffectMain->SetRagEffectClearAll();
            Calc().m_EffectMain->SetEffectKillLoopOther();
            if (IsPlayed()) Battle().m_QteChargePer2 = m_HeatQteEffList[Timing::VERY_SLOW];
            SetPlayerUnitRenderTexture(false);
            SetTapArea(false);
            Battle().m_QteCutinFg = true;
            [[fallthrough]];
        case Film::DOWNLOAD:
            if (m_HeatMovieName.empty() || (movies && movies->SetMoviePlayerDownload(m_HeatMovieName)))
                return Film::BEFORE;
            if (m_SecQteStart > FILM_WAIT_SEC) m_HeatMovieName.clear();
            return Film::DOWNLOAD;
        case Film::BEFORE:
            return ContBefore(first);
        case Film::START:
            SetQteStart();
            return Film::DISP;
        default:
            if (first) {
                Res().m_UiSkillQteObject[Qte::HEAT_MAIN_CC]->SetCanvasType(Layer::TOP);
                Frame().SetCanvasType(Layer::TOP);
            }
            if (!ContFilm()) return Film::FINISH;
            if (m_QteBtnNo >= m_QteBtnReqNo) return Film::DISP;
            m_QteBtnNo = m_QteBtnReqNo;
            auto free = std::ranges::find(m_QteButton, -1, &BtlUiHeatQteButton::m_QteNo);
            if (free != m_QteButton.end()) free->SetButtonStart(m_QteBtnReqNo, m_QteNextSec);
            return Film::DISP;
    }
}

// Flames before and behind the figure, over the film.
int32_t BtlUiHeatCutin::ContBefore(bool first) {
    auto* movies = GameUiMoviePlayer::Instance();
    if (first) {
        using Depth = BtlEffectMain::eLayerType;
        using Effect = EffectDefine;
        EffectManager::SetForcedDispClearAllReq(true);
        auto& effects = *Calc().m_EffectMain;
        m_QteEffectNo = {
            effects.SetEffect3dReq(m_PowerUpHeatFg ? Effect::EFF_BTL_HEAT_QTE1_TYPE2 : Effect::EFF_BTL_HEAT_QTE1, 1,
                                   0.5f, 20, Depth::SPINE, {}),
            effects.SetEffect3dReq(Effect::EFF_BTL_HEAT_QTE4, 0, 0, 25, Depth::SPINE, {}),
            effects.SetEffectCanvasReq(Effect::EFF_BTL_HEAT_QTE2, 667, 375, Depth::UNDER_CANVAS_UI, {})};
        if (!m_HeatMovieName.empty() && movies)
            movies->SetMoviePlayerStart(m_HeatMovieName, Late(this, &BtlUiHeatCutin::CallbackMovieQuePoint));
        SetHudDisp(false);
    }
    const bool plays = !m_HeatMovieName.empty() && movies && movies->ChkMoviePlayerPlay();
    if (plays && m_MovieSec <= 0 && m_SecQteStep <= FILM_WAIT_SEC) return Film::BEFORE;
    if (!plays || m_MovieSec <= 0) SetFilmLess();
    if (IsPlayed()) Battle().SetHeatQteMovieSec(m_MovieSec);
    m_QteBtnNo = m_QteBtnReqNo = m_QteInputNo = m_QteChargeTotalPer = m_QteChargeResultPer = 0;
    return Film::START;
}

// As long as the fight waits; when nobody plays, that is only a moment.
void BtlUiHeatCutin::SetFilmLess() {
    if (auto* movies = GameUiMoviePlayer::Instance(); movies && !m_HeatMovieName.empty()) movies->SetMoviePlayerStop();
    m_HeatMovieName.clear();
    m_QteEffectNo[3] = Calc().m_EffectMain->SetEffect3dReq(EffectDefine::EFF_BTL_HEAT_WITHOUT_FILM, 0, 0, 26,
                                                           BtlEffectMain::eLayerType::SPINE, {});
    m_MovieSec =
        IsPlayed() ? FILM_LESS_SEC : std::clamp(Battle().m_ActionActivateRestSec - AUTO_END_SEC, 0.5f, FILM_LESS_SEC);
}

bool BtlUiHeatCutin::ContFilm() {
    const float before = m_SecFilm;
    m_SecFilm += BattleSec();
    auto passes = [&](float sec) { return before < sec && m_SecFilm >= sec; };
    if (!IsPlayed() && passes(AUTO_ATTACK_SEC)) Calc().m_QteSpineAttackReq = true;  // no ring asks for it
    if (!m_HeatMovieName.empty()) {
        auto* movies = GameUiMoviePlayer::Instance();
        return m_SecFilm < m_MovieSec && movies && movies->ChkMoviePlayerPlay();
    }
    for (float sec : RING_SEC)
        if (passes(sec)) CallbackMovieQuePoint("qte_1 A" + ToText(RING_MILLI));
    return m_SecFilm < m_MovieSec;
}

void BtlUiHeatCutin::CallbackMovieQuePoint(const std::string& point) {
    const size_t space = std::min(point.find(' '), point.size());
    const std::string name = point.substr(0, space),
                      parameter = space < point.size() ? point.substr(space + 1) : std::string();
    if (name == "setting") {
        auto kind = ParseInt(parameter.substr(0, 1)),
             milli = ParseInt(parameter.size() > 2 ? parameter.substr(2) : std::string());
        if (kind && milli) m_MovieSec = static_cast<float>(*milli) * 0.001f;
    } else if (name.starts_with("voi") && name.size() > 6) {
        const auto& cues = CriSoundData::m_VoiceList1;
        const auto* cue = std::ranges::find(cues, name.substr(6), [](const char* each) { return std::string(each); });
        if (cue != std::end(cues))
            Calc().SetPlayVoice(Calc().m_SkillCutinTeamNo, Calc().m_SkillCutinUnitPos,
                                static_cast<int32_t>(cue - std::begin(cues)));
    } else if (name.starts_with("qte_") && ParseInt(name.substr(4)) && IsPlayed() && !parameter.empty() &&
               parameter[0] >= 'A') {
        auto milli = ParseInt(parameter.substr(1));
        if (!milli || *milli < 0) return;
        m_QteNextSec = *milli;
        m_QteBtnReqNo = m_QteBtnNo + 1;
    }
}

void BtlUiHeatCutin::SetQteStart() {
    auto& res = Res();
    auto& frame = Frame();
    auto& glow = *res.m_UiSkillQteObject[Qte::HEAT_SUB];
    const std::string number = m_PowerUpHeatFg ? "_1" : "";
    frame.SetSibilingLayerAnime("root_btl_qte_heat_br" + number + "_set_btl_qte_heat_btn", "go_in", "st_in", false);
    for (const std::string& fire : {"sw_anim_btl_qte_heat_maru_ef" + number + "_anim_btl_qte_heat_maru_ef_fire",
                                    std::string("sw_anim_btl_qte_heat_maru_ef_fire_ef_2_02_r")})
        frame.SetSibilingLayerAnime(fire, "s_00", "e_00", true);
    for (auto* object : {&glow, res.m_UiSkillQteObject[Qte::HEAT_MAIN_CC].Get()}) object->SetActive(true);
    frame.SetActive(IsPlayed());
    frame.SetAddLayout("sub_btl_qte_heat_btn", &glow);
    for (auto* kind : Logos(res))
        for (auto& logo : *kind) {
            frame.SetAddLayout("sub_btl_qte_moji_heat_1", logo);
            logo->SetActive(false);
        }
    for (auto& ring : m_QteButton) ring.SetButtonClear();
    m_QteInputNo = 1;
}

void BtlUiHeatCutin::SetQteFinish() {
    SetQteClear();
    Res().m_UiCutinSkillObject->SetActive(false);
    Res().m_UiCutinSkillFontObject->SetActive(false);
    Calc().SetSkillCutinFinish();
}

void BtlUiHeatCutin::SetQteClear() {
    if (m_StepQteDisp == Film::NONE) return;
    m_StepQteDisp = m_StepQteDispReq = Film::NONE;
    auto& res = Res();
    for (auto* kind : Logos(res))
        for (auto& logo : *kind) logo->SetActive(false);
    for (int32_t& effect : m_QteEffectNo) Calc().m_EffectMain->SetKillEffectFromEffNo(std::exchange(effect, -1));
    for (int32_t item : {Qte::HEAT_MAIN_CC, Qte::HEAT_MAIN_BR, Qte::HEAT_MAIN_BR2, Qte::HEAT_SUB})
        res.m_UiSkillQteObject[item]->SetActive(false);
    for (int32_t item : {Qte::HEAT_MAIN_CC, Qte::HEAT_MAIN_BR, Qte::HEAT_MAIN_BR2})
        res.m_UiSkillQteObject[item]->SetCanvasType(Layer::NONE);
    for (auto& ring : m_QteButton) ring.SetButtonClear();
    SetPlayerUnitRenderTexture(true);
    EffectManager::SetForcedDispClearAllReq(false);
    SetHudDisp(true);
}

void BtlUiHeatCutin::SetHudDisp(bool show) {
    auto& res = Res();
    if (auto* menu = Calc().m_MenuMain; menu && menu->m_ResModelMain)
        menu->m_ResModelMain->m_ModelCharaMain->SetMainCameraActive(show);
    if (show) {
        for (auto* object : std::exchange(m_HiddenObject, {})) object->SetActive(true);
        return;
    }
    for (auto& object : {res.m_UiBgObject, res.m_UiFooterBC3Object, res.m_UiEnemySkillAttackRootObject,
                         res.m_UiPlayerDamageRootObject, res.m_UiEnemyBaseObject, res.m_UiSkillAttackTextSubObject[0],
                         res.m_UiSkillAttackTextSubObject[1], res.m_UiSkillAttackTextSubObject[2]}) {
        if (!object->GetActive()) continue;
        object->SetActive(false);
        m_HiddenObject.push_back(object);
    }
}

// --- Judgements

Timing BtlUiHeatCutin::GetTiming(float ratio) const {
    int32_t timing = Timing::FAST;
    while (timing < Timing::VERY_SLOW && ratio >= m_HeatQteSuccessPer[timing]) timing++;
    return static_cast<Timing>(timing);
}

void BtlUiHeatCutin::SetQteResult(Timing timing) {
    m_QteChargeTotalPer += m_HeatQteEffList[timing];
    Battle().SetQteChargePer(m_HeatQteEffList[timing]);
    Battle().m_QteChargePer2 = m_QteChargeResultPer = m_QteChargeTotalPer / std::max(m_QteInputNo, 1);
}

void BtlUiHeatCutin::SetQteLogoStart(Timing timing) {
    if (timing < Timing::FAST || timing > Timing::SLOW) return;
    const Grade& grade = GRADES[timing];
    auto& logos = *Logos(Res())[grade.logo];
    auto free = std::ranges::find_if(logos, [](auto& logo) { return !logo->GetActive(); });
    if (free == logos.end()) return;
    (*free)->SetActive(true);
    (*free)->SetSibilingLayerAnime(LogoLayer(grade.logo), "s_00", "e_00", false);
    Calc().m_Sound->SetPlaySe(grade.se);
    Calc().m_EffectMain->SetEffect3dReq(grade.effect, 8.5f, -2.5f, 0, BtlEffectMain::eLayerType::ON_3D, {});
}

void BtlUiHeatCutin::ContQteLogoUpdate() {
    size_t kind = 0;
    for (auto* logos : Logos(Res())) {
        const std::string layer = LogoLayer(kind++);
        for (auto& logo : *logos)
            if (logo->GetActive() && !logo->ChkLayerAnimePlayingSibling(layer)) logo->SetActive(false);
    }
}
