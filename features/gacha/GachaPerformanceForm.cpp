#include "features/gacha/GachaPerformanceForm.h"

#include <algorithm>
#include <random>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/scene/ScenePlayer.h"
#include "features/gacha/GachaStage.h"
#include "framework/util/OfPlayer.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "ui/ComInput.h"
#include "ui/GameUiSpine.h"

using Part = GachaBasePerformanceRes::eAnchorPos;
using Kind = GachaPerformanceForm::eProductionKind;
using Btn = eUiBtnType_;

namespace {
// Seconds, as they are seen.
constexpr float LEVER_END_EFFECT_WAIT = 0.5f, CUTIN_TIME = 1.5f, TALOSK_SE_WAIT_TIME = 0.4f, SHOT_WAIT = 0.55f,
                SHOT_MIDST_2_WAIT_TIME = 0.4f, NOISE_TIME = 0.7f, CONFIRM_WAIT_TIME = 2.6f, GLASS_TIME = 0.7f;
constexpr size_t CRACKS = 3;
constexpr int32_t SHOCK_WAVE[] = {154, 155, 156, 193, 193}, CUTIN_01[] = {148, 149, 150, 191, 194},
                  CUTIN_02[] = {151, 152, 153, 192, 195}, GLASS = 157, GLASS_CRACK = 163;
const Vec2 SHOCK_WAVE_POS{667, 375};
const std::string ENTRY = "root_m_gacha_ef_cc_set_m_gacha", LEVER = "set_m_gacha_lever",
                  PROMPT = "root_m_gacha_ef_bc_set_m_gacha_ep", BUTTONS = "root_m_gacha_ef_bc2_set_m_gacha_btn";

std::mt19937& Dice() {
    static OfProgram<std::mt19937> dice{std::random_device{}()};
    return dice;
}
int32_t Random(int32_t end) { return static_cast<int32_t>(Dice()() % static_cast<uint32_t>(end)); }
}  // namespace

// --- The layouts

void GachaBasePerformanceRes::ContLoad() {
    static constexpr std::pair<const char*, AnchorPosition> LAYOUTS[] = {{"cc", AnchorPosition::CENTER_CENTER},
                                                                         {"bc", AnchorPosition::CENTER_BOTTOM},
                                                                         {"tr", AnchorPosition::RIGHT_TOP},
                                                                         {"bc2", AnchorPosition::CENTER_BOTTOM}};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = CreateUI("Layout/m_gacha/root_m_gacha_ef_" + std::string(LAYOUTS[i].first) + "_layout_root",
                                 i == Part::cc ? eCanvasType::UI : eCanvasType::TOP, false, LAYOUTS[i].second);
    for (size_t i = 0; i < m_Noise.size(); ++i)
        m_Noise[i] = CreateUI("Layout/m_gacha/root_m_gacha_ef_noise_" + ToText(int32_t(i)) + "_cc_layout_root",
                              eCanvasType::OVER);
    if (m_SpineFlg) {
        m_SpineObj = New<GameUiSpine>(SPINE_ID);
        const std::string number = ToTextPadded(CONFIRM_CHARA, 7);
        m_SpineObj->InitModelStartAssetbundle("spn" + number, "spn" + number + "_set");
    }
    ScenePlayer::LoadAdded(GachaStage::GACHA_PERFORMANCE_3D_SCENE_NAME);
    GameSound::Instance()->LoadVoice(GACHA_MORWICK_FILE_NAME, GACHA_MORWICK_VOICE);
}
bool GachaBasePerformanceRes::IsResReady() {
    if (m_SpineObj) m_SpineObj->ContMain(false);
    if (!m_Stage) m_Stage = ScenePlayer::FindFirst<GachaStage>();
    return m_Stage && (!m_SpineObj || m_SpineObj->IsReady()) && HomeResBase::IsResReady();
}
void GachaBasePerformanceRes::ContInit() {
    for (auto& noise : m_Noise) noise->SetActive(false);
    if (m_SpineObj) m_SpineObj->SetActiveFg(false);
}
void GachaBasePerformanceRes::SpineDestroy() { UtilGame::SafeRelease(m_SpineObj); }
void GachaBasePerformanceRes::Destroy() {
    HomeResBase::Destroy();
    SpineDestroy();
    ScenePlayer::Unload(GachaStage::GACHA_PERFORMANCE_3D_SCENE_NAME);
    GameSound::Instance()->UnloadVoiceFile(GACHA_MORWICK_VOICE);
}

// --- Setting up

void GachaPerformanceForm::ContInitStart() {
    for (auto& part : m_Res->m_UiObject) part->AfterClick(Late(this, &GachaPerformanceForm::CallBackBtnDecideLayout));
    for (int32_t i = 0; i < 3; ++i)
        Ui(Part::cc).SetLayerDisp("root_m_gacha_ef_cc_mess_0" + ToText(i), i == m_Production.message);
    Ui(Part::bc).SetText(0, ComMes(common_TouchLantern));
    Ui(Part::tr).SetBtnText(Btn::Btn00, UiMes(ui_Skip));
    Ui(Part::bc2).SetBtnText(Btn::Btn02, UiMes(ui_OK));
    Ui(Part::bc2).SetBtnText(Btn::Btn03, UiMes(ui_DrawAgain));
    for (auto part : {Part::cc, Part::bc, Part::tr, Part::bc2}) Ui(part).SetActive(false);
}

void GachaPerformanceForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type == Btn::Btn00) Skip();
    if (type == Btn::Btn02 && m_Mode == MODE::IDLE) ResultEndFunc();
    if (type == Btn::Btn03 && m_Mode == MODE::IDLE) OnceAgainFunc();
}

// --- Step by step

void GachaPerformanceForm::SetMode(MODE mode) {
    auto& sound = *GameSound::Instance();
    m_Mode = mode;
    m_Sec = 0;
    switch (mode) {
        case MODE::ANIM_START:
            m_Res->m_Stage->Enter();
            Ui(Part::cc).SetActive(true);
            Ui(Part::cc).SetSibilingLayerAnime(ENTRY, "s_00", "e_00", false);
            break;
        case MODE::SWITCH_3D_WAIT:
            sound.PlaySeSys(eSeSys::GACHA_LEVER);
            PlayEffect(m_ShockWave, SHOCK_WAVE[m_Production.discharge]);
            m_Res->m_Stage->Charge(m_Production.discharge);
            Ui(Part::cc).SetSibilingLayerAnime(ENTRY, "s_02", "e_02", false);
            break;
        case MODE::CUTIN:
            StartCutin(CUTIN_01, m_Production.discharge, "talk_gacha1");
            break;
        case MODE::CUTIN_02:
            StartCutin(CUTIN_02, m_Production.cutin02, "talk_gacha2");
            break;
        case MODE::TALOSK_SE_WAIT:
            m_Res->m_Stage->Silence();
            break;
        case MODE::SHAKE:
            sound.PlaySeSys(eSeSys::GACHA_TALOSK);
            sound.PlaySeSys(eSeSys::GACHA_THUNDER);
            PlayEffect(m_ShockWave, SHOCK_WAVE[m_Production.discharge]);
            m_Res->m_Stage->Fire();
            break;
        default:
            break;
    }
}

// A moment at which something may come between.
void GachaPerformanceForm::Reach(Timing timing, MODE next) {
    const Kind kind = m_Production.kinds[size_t(timing)];
    m_Next = next;
    m_GlassFollows = kind == Kind::FROM_NOISE_TO_CONFIRM;
    if (kind == Kind::NONE)
        SetMode(next);
    else
        kind == Kind::CONFIRM ? StartConfirm() : StartNoise();
}

void GachaPerformanceForm::ContWaitMain() {
    if (m_Res->m_SpineObj) m_Res->m_SpineObj->ContMain(false);
    m_Sec += GameUpdate::GetFrameSec();
    const auto after = [this](float sec) { return m_Sec >= sec; };
    switch (m_Mode) {
        case MODE::ANIM_START:
            if (!Ui(Part::cc).ChkLayerAnimePlayingSibling(ENTRY)) SetMode(MODE::ANIM_LEVER_SWITCH);
            break;
        case MODE::ANIM_LEVER_SWITCH:
            TouchLever();
            break;
        case MODE::ANIM_LEVER_SWITCH_RETURN:
            SetGachaBar(m_BarAnimSetRate - GameUpdate::GetFrameSec() * 4);
            if (m_BarAnimSetRate <= 0) SetMode(MODE::ANIM_LEVER_SWITCH);
            break;
        case MODE::SWITCH_3D_WAIT:
            if (after(LEVER_END_EFFECT_WAIT)) Reach(Timing::LEVER_DOWN_THUNDER, MODE::SWITCH_3D);
            break;
        case MODE::SWITCH_3D:
            if (after(LEVER_END_EFFECT_WAIT)) SetMode(m_Production.cutin ? MODE::CUTIN : MODE::TALOSK_SE_WAIT);
            break;
        case MODE::CUTIN:
            if (after(CUTIN_TIME))
                Reach(Timing::CUTIN,
                      m_Production.cutin02 == eEffectColor::NONE ? MODE::TALOSK_SE_WAIT : MODE::CUTIN_02);
            break;
        case MODE::CUTIN_02:
            if (after(CUTIN_TIME)) Reach(Timing::CUTIN_2, MODE::TALOSK_SE_WAIT);
            break;
        case MODE::TALOSK_SE_WAIT:
            if (after(TALOSK_SE_WAIT_TIME)) Reach(Timing::BEFORE_SHOT, MODE::SHAKE);
            break;
        case MODE::SHAKE:
            if (after(SHOT_WAIT)) Reach(Timing::SHOT_MIDST, MODE::SHOT_MIDST_2_WAIT);
            break;
        case MODE::SHOT_MIDST_2_WAIT:
            if (after(SHOT_MIDST_2_WAIT_TIME)) Reach(Timing::SHOT_MIDST_2, MODE::ANIM_CONFIRM);
            break;
        case MODE::ANIM_CONFIRM:
            if (!m_Res->m_Stage->IsOver()) break;
            SetMode(MODE::RESULT);
            BoardFunc();
            break;
        case MODE::NOISE:
            if (after(NOISE_TIME)) EndNoise();
            break;
        case MODE::CONFIRM_GLASS_CRACK:
            if (after(m_GlassCrackWaitTime)) m_GlassCrack.size() < CRACKS ? GlassCrack() : Confirm();
            break;
        case MODE::CONFIRM:
            if (after(CONFIRM_WAIT_TIME)) EndConfirm();
            break;
        default:
            break;
    }
}

// --- The rope

void GachaPerformanceForm::SetGachaBar(float pull) {
    m_BarAnimSetRate = std::clamp(pull, 0.0f, 1.0f);
    Ui(Part::cc).SetSibilingLayerAnimeLabelPer(LEVER, "s_01", "e_01", m_BarAnimSetRate);
}

void GachaPerformanceForm::TouchLever() {
    constexpr int32_t TOUCH_RECEPTION_FRAME = 1;
    constexpr float WIDTH = 260, HEIGHT = 430, m_BarHeight = 150;
    int32_t x = 0, y = 0;
    const int32_t frames = ComInput::Instance()->GetTouchPos(x, y);
    if (m_IsTouch && frames >= TOUCH_RECEPTION_FRAME)
        return SetGachaBar(static_cast<float>(y - m_TouchLebarY) / m_BarHeight);
    if (std::exchange(m_IsTouch, false)) {
        if (m_BarAnimSetRate >= BAR_ANIM_END_RATE) {
            SetGachaBar(1);
            Ui(Part::tr).SetActive(true);
            return Reach(Timing::LEVER_DOWN, MODE::SWITCH_3D_WAIT);
        }
        if (m_BarAnimSetRate > 0) return SetMode(MODE::ANIM_LEVER_SWITCH_RETURN);
    }
    const Vec2 at = Ui(Part::cc).GetLayerAppPos(LEVER);
    m_IsTouch = frames == TOUCH_RECEPTION_FRAME && std::abs(static_cast<float>(x) - at.x) <= WIDTH / 2 &&
                std::abs(static_cast<float>(y) - at.y) <= HEIGHT / 2;
    m_TouchLebarY = y;
}

// --- Effects

void GachaPerformanceForm::PlayEffect(Ptr<EffectObject>& place, int32_t number) {
    if (place) place->SetEraseReq();
    place = EffectManager::SetEffectReqOnCanvas(number, SHOCK_WAVE_POS.x, SHOCK_WAVE_POS.y);
}
void GachaPerformanceForm::StartCutin(const int32_t (&effects)[eEffectColor::NUM], int32_t color, const char* voice) {
    PlayEffect(m_Cutin, effects[color]);
    GameSound::Instance()->PlaySeSys(eSeSys::GACHA_CUT_IN);
    GameSound::Instance()->PlayVoice(std::string(voice), GachaBasePerformanceRes::GACHA_MORWICK_VOICE);
}

// A false start: everything stops and flickers, then goes on as if nothing had been.
void GachaPerformanceForm::StartNoise() {
    SetMode(MODE::NOISE);
    m_Res->m_Stage->Hold(true);
    for (auto& effect : {m_ShockWave, m_Cutin})
        if (effect) effect->SetPlaySpeed(0);
    m_NoiseBufferNo = GameSound::Instance()->PlaySeSysLoop(eSeSys::GACHA_NOISE);
    auto& noise = *m_Res->m_Noise[size_t(m_NoiseCount)];
    noise.SetActive(true);
    noise.SetLayerAnime("root_m_gacha_ef_noise_" + ToText(m_NoiseCount) + "_cc_set_m_gacha_noise", "s_00", "e_00",
                        true);
}
void GachaPerformanceForm::EndNoise() {
    if (m_NoiseBufferNo >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_NoiseBufferNo, -1));
    for (auto& noise : m_Res->m_Noise) noise->SetActive(false);
    m_NoiseCount = std::min(m_NoiseCount + 1, GachaProduction::NOISE_MAX_COUNT - 1);
    if (std::exchange(m_GlassFollows, false)) return StartConfirm();
    m_Res->m_Stage->Hold(false);
    for (auto& effect : {m_ShockWave, m_Cutin})
        if (effect) effect->SetPlaySpeed(1);
    SetMode(m_Next);
}

// The picture cracks in three places, bursts, and behind it stands somebody with a sword.
void GachaPerformanceForm::StartConfirm() {
    m_ConfirmEffectCheckFlg = true;
    m_Res->m_Stage->Hold(true);
    std::ranges::shuffle(m_CrackPlaces, Dice());
    GlassCrack();
}
void GachaPerformanceForm::GlassCrack() {
    static constexpr Vec2 PLACES[] = {{333, 190}, {1000, 375}, {533, 560}};
    SetMode(MODE::CONFIRM_GLASS_CRACK);
    const size_t count = m_GlassCrack.size();
    const Vec2 at = PLACES[m_CrackPlaces[count]];
    m_GlassCrack.push_back(EffectManager::SetEffectReqOnCanvas(GLASS_CRACK, at.x + float(Random(100) - 50),
                                                               at.y + float(Random(100) - 50), float(Random(360)),
                                                               (count == 0 ? 1.5f : 0.7f) + float(Random(10)) / 10));
    if (count == 0) GameSound::Instance()->PlaySeSys(eSeSys::GACHA_EFX_GLASS_CRACK);
    m_Res->m_Stage->Shake(0.3f, 0.1f);
    m_GlassCrackWaitTime = (count == 0 ? 0.75f : count + 1 == CRACKS ? 1.0f : 0.2f) + float(Random(15)) / 200;
}
void GachaPerformanceForm::Confirm() {
    SetMode(MODE::CONFIRM);
    ClearEffects();
    PlayEffect(m_Cutin, GLASS);
    GameSound::Instance()->PlaySeSys(eSeSys::GACHA_GLASS);
    GameSound::Instance()->PlayVoice(std::string("talk_gacha3"), GachaBasePerformanceRes::GACHA_MORWICK_VOICE);
    m_Res->m_Stage->Silence();
    Ui(Part::cc).SetActive(false);
    if (!m_Res->m_SpineObj) return;
    m_Res->m_SpineObj->SetActiveFg(true);
    m_Res->m_SpineObj->SetDispPos(GachaBasePerformanceRes::CONFIRM_CHARA, "gacha_confirm_effect");
    m_Res->m_SpineObj->SetAnimeName("90_atk_gacha", false, GameUiSpine::eSpineAnimType::MENU, "21_ang_02");
}
void GachaPerformanceForm::EndConfirm() {
    m_Res->SpineDestroy();
    const bool overBoard = m_OverBoard;
    SetMode(MODE::RESULT);
    overBoard ? ConfirmEndFunc() : BoardFunc();
}

void GachaPerformanceForm::ClearEffects() {
    if (m_NoiseBufferNo >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_NoiseBufferNo, -1));
    for (auto& noise : m_Res->m_Noise)
        if (noise) noise->SetActive(false);
    for (auto* effect : {&m_ShockWave, &m_Cutin})
        if (auto gone = std::exchange(*effect, nullptr)) gone->SetEraseReq();
    for (auto& crack : std::exchange(m_GlassCrack, {}))
        if (crack) crack->SetEraseReq();
}

// --- Skipping, and the result

bool GachaPerformanceForm::IsGlassToCome() const {
    const Kind kind = m_Production.kinds[Timing::RESULT];
    return !m_ConfirmEffectCheckFlg && (kind == Kind::CONFIRM || kind == Kind::FROM_NOISE_TO_CONFIRM);
}
bool GachaPerformanceForm::CheckResultConfirmEffectStart() {
    const bool comes = IsGlassToCome();
    m_ConfirmEffectCheckFlg = true;
    if (!comes) return false;
    m_OverBoard = true;
    ShowPrompt(false);
    StartConfirm();
    return true;
}

void GachaPerformanceForm::Skip() {
    if (m_Mode == MODE::IDLE || m_Mode <= MODE::ANIM_LEVER_SWITCH_RETURN) return;
    if (m_Mode == MODE::RESULT && BeforeOpenFunc()) return;
    const bool board = m_Mode == MODE::RESULT || m_OverBoard;
    ClearEffects();
    Ui(Part::cc).SetActive(false);
    if (!IsGlassToCome()) m_Res->SpineDestroy();
    SetMode(MODE::RESULT);
    board ? PerformanceEndFunc() : BoardFunc();
}

void GachaPerformanceForm::ShowPrompt(bool shown) {
    Ui(Part::bc).SetActive(shown);
    if (shown) Ui(Part::bc).SetSibilingLayerAnime(PROMPT, "logo_act", "loen_act", true);
}

void GachaPerformanceForm::PerformanceEnd(bool again, bool againPossible) {
    ClearEffects();
    m_Mode = MODE::IDLE;
    ShowPrompt(false);
    Ui(Part::cc).SetActive(false);
    Ui(Part::tr).SetActive(false);
    auto& buttons = Ui(Part::bc2);
    buttons.SetActive(true);
    buttons.SetButtonVisible(Btn::Btn03, again);
    buttons.SetButtonForceOff(Btn::Btn03, againPossible);
    buttons.SetSibilingLayerAnime(BUTTONS, "go_in", "st_in", false);
}
void GachaPerformanceForm::SetButtonsActive(bool active) { Ui(Part::bc2).SetRaycastTargetTemp(active); }

void GachaPerformanceForm::ContRelease() {
    if (m_Res) ClearEffects();
    HomeForm::ContRelease();
}
