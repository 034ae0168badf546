#include "ui/GameUiLoadingMain.h"

#include "assets/ComNetFile.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/GameUpdate.h"
#include "net/GameNetStepBase.h"
#include "story/AdvBgEffectManager.h"
#include "ui/GameUiObject.h"

namespace {
using Anchor = GameUiObject::AnchorPosition;
struct LayoutRow {
    const char* path;
    Anchor anchor;
    const char* layer;  // the one that is animated
};
// By eDispType. The texts of both screens are in the last one.
constexpr LayoutRow LAYOUTS[] = {
    {"Layout/c_load/root_c_load_04_layout_root", Anchor::RIGHT_BOTTOM, ""},
    {"Layout/c_load/root_c_load_02_cc_layout_root", Anchor::CENTER_CENTER, "root_c_load_02_cc_set_c_load_02"},
    {nullptr, Anchor::RIGHT_BOTTOM, ""},
    {"Layout/c_load/root_c_load_02_bl_layout_root", Anchor::LEFT_BOTTOM, "root_c_load_02_bl_set_c_load_06_br"},
    {"Layout/c_load/root_c_load_06_cc_layout_root", Anchor::CENTER_CENTER, ""},
    {nullptr, Anchor::RIGHT_BOTTOM, ""},
    {"Layout/c_load/root_c_load_01_bl_layout_root", Anchor::LEFT_BOTTOM, "root_c_load_01_bl_set_c_load_06_br"},
    {"Layout/c_load/root_c_load_07_br_layout_root", Anchor::RIGHT_BOTTOM, "root_c_load_07_br_set_c_load_07"},
};
static_assert(std::size(LAYOUTS) == GameUiLoadingMain::eDispType::NUM);

// The layer's own way in or out; what loops inside it does not count.
bool IsPlaying(GameUiObject& element, const char* layer) {
    auto* view = *layer ? element.GetAbsoluteLayer(layer) : nullptr;
    return view && view->IsPlaying();
}
}  // namespace

GameUiLoadingMain::GameUiLoadingMain() { m_Instance = this; }
GameUiLoadingMain::~GameUiLoadingMain() = default;

// --- Requests

void GameUiLoadingMain::Request(eDispType type, bool fadein) {
    VERIFY(type >= 0 && type < eDispType::NUM && LAYOUTS[type].path);
    m_DispTypeReq = type;
    m_DispFadeIn = fadein;
    SetDownloadText({}, {});
}
void GameUiLoadingMain::SetLoadingStart(eDispType type, bool fadein) { Request(type, fadein); }
void GameUiLoadingMain::SetLoadingBgStart(int32_t bg_no, bool fadein, bool) {
    Request(eDispType::TYPE_BG, fadein);
    m_DispBgNo = bg_no;
    if (auto old = std::exchange(m_BgEffect, nullptr)) old->DestroyAdvBgEffectMenu();
    m_UpdateBgEffect = GameParam::GetAdvBgEffectData(bg_no) ? &GameUiLoadingMain::UpdateBgEffectInit : nullptr;
}
bool GameUiLoadingMain::SetLoadingFinish() {
    if (!IsDispLayout()) return true;
    m_DispFinishReq = true;
    return false;
}
void GameUiLoadingMain::SetLoadingGaugeDisp(bool fg1, Ptr<ComNetFile> net) {
    if (!fg1) m_DispLoadingGauge = false, m_NetFile.clear();
    if (!fg1 || !net || net->GetProgress() >= 1) return;  // a complete one would keep a gauge that is just going
    m_DispLoadingGauge = true;
    m_NetFile.push_back(net);
    m_CntLoadingGauge = 1;
}

void GameNetStepBase::ShowWaiting() {
    if (auto* update = GameUpdate::Instance()) {
        update->SetCanvasRaycastOffReq();
        if (auto* loading = GameUiLoadingMain::Instance()) loading->SetAccessDispReq();
    }
}
void ComNetFile::ShowGauge() {
    if (auto* loading = GameUiLoadingMain::Instance()) loading->SetLoadingGaugeDisp(true, this);
}

bool GameUiLoadingMain::IsFading() const {
    if (m_DispTypeNow == eDispType::NONE) return m_DispTypeReq != eDispType::NONE;
    return IsPlaying(*m_UiObject[m_DispTypeNow], LAYOUTS[m_DispTypeNow].layer);
}
bool GameUiLoadingMain::IsDispComp() const {
    return m_DispTypeFade != eDispType::NONE || (m_DispTypeNow != eDispType::NONE && !m_TexBgLoadFg && !IsFading());
}

// --- Every frame

bool GameUiLoadingMain::ContLoadMain() {
    if (m_StepInit == eStepInit::START) {
        for (size_t i = 0; i < std::size(LAYOUTS); ++i)
            if (LAYOUTS[i].path)
                m_UiObject[i] =
                    GameUiObject::Create(LAYOUTS[i].path, GameUpdate::eCanvasType::SYSTEM, true, LAYOUTS[i].anchor);
        m_StepInit = eStepInit::WAIT;
    } else if (m_StepInit == eStepInit::WAIT) {
        bool all = true;
        for (auto& element : m_UiObject) {
            if (!element) continue;
            if (element->ChkInitLayout())
                element->SetActive(false);
            else
                all = false;
        }
        if (all) m_StepInit = eStepInit::COMPLETE;
    } else {
        return true;
    }
    return false;
}

void GameUiLoadingMain::ContMain() {
    if (!ContLoadMain()) return;
    ContAccessDispMain();
    if (m_SecDispStart >= 0) m_SecDispStart += GameUpdate::GetFrameSec();
    if (!ContScreenMain()) return;
    ContLoadingGauge();
    if (m_UpdateBgEffect) (this->*m_UpdateBgEffect)();
}

void GameUiLoadingMain::ContAccessDispMain() {
    auto& mark = *m_UiObject[eDispType::TYPE_ACCESS];
    if (m_AccessDispRest < 1) return mark.SetActive(false);
    if (!mark.GetActive())
        mark.SetSibilingLayerAnime("sw_anim_c_load_connect_img_c_load_connect", "s_00", "e_00", true);
    mark.SetActive(true);
    --m_AccessDispRest;
}

bool GameUiLoadingMain::ContScreenMain() {
    if (m_DispTypeFade != eDispType::NONE) {
        if (!IsPlaying(*m_UiObject[m_DispTypeFade], LAYOUTS[m_DispTypeFade].layer)) EndScreen();
        return true;
    }
    if (m_DispTypeNow == eDispType::NONE) {
        if (m_DispFinishReq) {
            m_DispTypeReq = eDispType::NONE;
            m_DispFinishReq = false;
        }
        if (m_DispTypeReq == eDispType::NONE) return true;
        StartScreen();
    } else if (m_DispFinishReq) {
        SetMainAnime(m_DispTypeNow, "e_00", "s_00", false);
        m_DispTypeFade = m_DispTypeNow;
        return true;
    }
    if (m_TexBgLoadFg) {
        if (!m_DlTexBg->IsLoaded()) return false;
        if (auto* picture = m_UiObject[eDispType::TYPE_BG]->GetRawImageEx("res_bg")) {
            m_DlTexBg->GetTextureData(picture);
            picture->SetUvRect({0, 0, 1, 1});
            picture->SetEnabled(
                !m_DlTexBg->textureName().empty());  // without it the layout has a background of its own
        }
        SetMainActive(m_DispTypeNow, true);
        m_TexBgLoadFg = false;
    }
    ShowDownloadGauge();
    if (m_DispTypeNow == eDispType::TYPE_SIMPLE)
        m_UiObject[eDispType::TYPE_SIMPLE_BR2]->SetActive(m_DispLoadingLogo &&
                                                          m_SecDispStart >= NOW_LOADING_DISP_START_SEC);
    return true;
}

void GameUiLoadingMain::StartScreen() {
    m_DispTypeNow = std::exchange(m_DispTypeReq, eDispType::NONE);
    m_DispFinishReq = m_TexBgLoadFg = m_DispLoadingGauge = false;
    m_CntLoadingGauge = 0;
    m_DispLoadingLogo = true;
    SetMainAnime(m_DispTypeNow, m_DispFadeIn ? "s_00" : "e_00", "e_00", false);
    if (auto* texts = Companion(m_DispTypeNow))
        texts->SetSibilingLayerAnime("sw_anim_c_load_txt2_txt01", "s_00", "e_00", true);
    if (m_DispTypeNow == eDispType::TYPE_ACCESS)
        m_UiObject[eDispType::TYPE_ACCESS]->SetSibilingLayerAnime("sw_anim_c_load_connect_eff", "s_00", "e_00", true);
    if (m_DispTypeNow == eDispType::TYPE_BG) StartBg();
    if (!m_TexBgLoadFg) SetMainActive(m_DispTypeNow, true);
    m_SecDispStart = 0;
}

void GameUiLoadingMain::StartBg() {
    char bundle[32];
    std::snprintf(bundle, sizeof(bundle), "res_bg_%07d_set", m_DispBgNo);
    m_DlTexBg = New<UiDLTexture>();
    m_DlTexBg->LoadAsyncBG(bundle);
    m_TexBgLoadFg = true;
    m_UiObject[eDispType::TYPE_BG]->SetLayerDisp("sw_set_c_load_06_res_bg_0000200", false);
}

void GameUiLoadingMain::ShowDownloadGauge() {
    auto& shown = *m_UiObject[m_DispTypeNow];
    for (auto* layer : {"sw_set_c_load_01_anim_c_load_gauge", "sw_set_c_load_02_anim_c_load_gauge"})
        if (shown.GetLayerDisp(layer) != (m_DownloadPer >= 0)) shown.SetLayerDisp(layer, m_DownloadPer >= 0);
    if (m_DownloadPer < 0) return;
    shown.SetSibilingLayerAnimeLabelPer("sw_anim_c_load_gauge_cover", "s_00", "e_00",
                                        static_cast<float>(m_DownloadPer) / 100);
    shown.SetText(1, m_MesGaugeNum);
    shown.SetText(0, m_MesGaugeMax);
}

void GameUiLoadingMain::EndScreen() {
    SetMainActive(m_DispTypeNow, false);
    m_DispTypeFade = m_DispTypeReq = m_DispTypeNow = eDispType::NONE;
    m_DispFinishReq = false;
    if (auto effect = std::exchange(m_BgEffect, nullptr)) effect->DestroyAdvBgEffectMenu();
    m_UpdateBgEffect = nullptr;
    m_SecDispStart = -1;
    if (auto picture = std::exchange(m_DlTexBg, nullptr)) {
        if (auto* image = m_UiObject[eDispType::TYPE_BG]->GetRawImageEx("res_bg")) image->SetTexture(nullptr);
        picture->Release();
    }
}

void GameUiLoadingMain::ContLoadingGauge() {
    bool title = GameUpdate::Instance()->GetNowScene() == GameUpdate::SceneType::TITLE;
    eDispType used = title ? eDispType::TYPE_SIMPLE_BL2 : eDispType::TYPE_SIMPLE_BL;
    m_UiObject[title ? eDispType::TYPE_SIMPLE_BL : eDispType::TYPE_SIMPLE_BL2]->SetActive(false);
    auto& gauge = *m_UiObject[used];
    if (m_CntLoadingGauge < 1) return gauge.SetActive(false);
    if (!gauge.GetActive()) {
        gauge.SetLayerAnime(LAYOUTS[used].layer, "s_00", "e_00", false);
        gauge.SetActive(true);
    }
    float progress = m_NetFile.empty() ? 1 : m_NetFile.front()->GetProgress();
    if (!m_NetFile.empty() && (progress >= 1 || m_NetFile.front()->IsGivenUp())) {
        m_NetFile.pop_front();
        m_DispLoadingGauge = !m_NetFile.empty();
        progress = 1;
    }
    if (m_CntLoadingGauge == 1) {
        m_CntLoadingGauge = 2;
        if (progress >= 1) progress = 0.2f;
    } else if (m_DispLoadingGauge) {
        ++m_CntLoadingGauge;
    } else {
        m_CntLoadingGauge = 0;
        progress = 1;
    }
    gauge.SetSibilingLayerAnimeLabelPer("sw_anim_c_load_gauge_s_cover", "s_00", "e_00", progress);
}

// --- A screen and its texts

GameUiObject* GameUiLoadingMain::Companion(eDispType type) const {
    bool has = type == eDispType::TYPE_SIMPLE || type == eDispType::TYPE_BG;
    return has ? m_UiObject[eDispType::TYPE_SIMPLE_BR2].Get() : nullptr;
}

void GameUiLoadingMain::SetMainActive(eDispType type, bool on) {
    auto* texts = Companion(type);
    if (texts) texts->SetLayerDisp(LAYOUTS[eDispType::TYPE_SIMPLE_BR2].layer, on);
    for (auto* element : {m_UiObject[type].Get(), texts}) {
        if (!element) continue;
        element->SetActive(on);
        if (on)
            element->SetRaycastTargetTempRecover();
        else
            element->SetRaycastTargetTempOff();
    }
}

void GameUiLoadingMain::SetMainAnime(eDispType type, const char* label_start, const char* label_end, bool loop) {
    if (*LAYOUTS[type].layer) m_UiObject[type]->SetLayerAnime(LAYOUTS[type].layer, label_start, label_end, loop);
    if (auto* texts = Companion(type))
        texts->SetLayerAnime(LAYOUTS[eDispType::TYPE_SIMPLE_BR2].layer, label_start, label_end, loop);
}

// --- What moves over the background

bool GameUiLoadingMain::BgEffectReady() const { return !m_BgEffect || m_BgEffect->IsReady(); }
void GameUiLoadingMain::UpdateBgEffectInit() {
    m_BgEffect =
        AdvBgEffectManager::Create(m_DispBgNo, m_UiObject[eDispType::TYPE_BG], "sw_temp_adv_ef_bg_adv_ef_bg", "");
    m_UpdateBgEffect = &GameUiLoadingMain::UpdateBgEffectInitWait;
}
void GameUiLoadingMain::UpdateBgEffectInitWait() {
    if (!BgEffectReady()) return;
    if (m_BgEffect) m_BgEffect->m_Active = true;
    m_UpdateBgEffect = nullptr;
}
