#include "ui/GlowingRow.h"

#include "framework/layout/AbsoluteLayout.h"
#include "framework/util/AllReady.h"
#include "ui/GameUiObject.h"

namespace {
constexpr const char *GLOW_LAYOUT = "Layout/c_win/sub_c_win_btn_ef_s_layout_root", *GLOW = "sub_c_win_btn_ef_s_u_4";
}

void GlowingRowsRes::Setup(const std::string& path, int32_t num) {
    for (int32_t i = 0; i < num; ++i) {
        m_UiObject.push_back(GameUiObject::Create(path, GameUiObject::eCanvasType::NONE));
        m_EffectObj.push_back(GameUiObject::Create(GLOW_LAYOUT, GameUiObject::eCanvasType::NONE));
    }
}
void GlowingRowsRes::ResExec() {
    if (m_mode == MODE::LOAD) m_mode = MODE::WAIT;
    if (m_mode == MODE::WAIT && AllReady(m_UiObject) && AllReady(m_EffectObj)) m_mode = MODE::END;
}
void GlowingRowsRes::Destroy() {
    ResBase::Destroy();
    for (auto* parts : {&m_EffectObj, &m_UiObject})
        for (auto& part : std::exchange(*parts, {})) part->SetRelease();
}

// --- A row

void GlowingRow::SetParts(Ptr<GameUiObject> row, Ptr<GameUiObject> effect, const std::string& inOut) {
    m_UiObject = std::move(row), m_EffectObject = std::move(effect);
    m_UiObject->SetInOutLayer(inOut);
    m_UiObject->SetInOutAnimReq("st_wait", "st_wait");
}

void GlowingRow::JobExec() {
    if (!m_UiObject || !m_UiObject->Root()) return;
    switch (m_Mode) {
        case MODE::INIT:
            InitButtons();
            m_Mode = MODE::BTN_INIT;
            break;
        case MODE::BTN_INIT:
            m_BtnAnimAbs = m_EffectObject->GetAbsoluteLayer(GLOW);
            m_Mode = MODE::IDLE;
            break;
        case MODE::IDLE:
            if (std::exchange(m_LoopAnimSetFlg, false)) m_Mode = MODE::LOOP;
            break;
        case MODE::LOOP:
            if (m_BtnAnimAbs && m_BtnAnimAbs->IsPlayingAll()) break;
            Loop();
            m_Mode = MODE::IDLE;
            break;
    }
}

void GlowingRow::Loop() {
    if (m_EffectObject) m_EffectObject->SetSibilingLayerAnime(GLOW, "s_00", "e_00", true);
}
float GlowingRow::BtnAnimTime() const { return m_EffectObject ? m_EffectObject->GetAnimeCount(GLOW) : 0; }
void GlowingRow::BtnAnimLoopSet(float time) {
    if (!m_BtnAnimAbs) return;
    m_EffectObject->SetSibilingLayerAnime(m_BtnAnimAbs.Get(), time, m_EffectObject->GetAnimeLabelKeyFrame(GLOW, "e_00"),
                                          false);
    m_LoopAnimSetFlg = true;
}

bool GlowingRow::IsShown() const { return m_UiObject->GetActive(); }
void GlowingRow::SetActive(bool active) {
    if (m_UiObject && m_UiObject->Root()) m_UiObject->SetRaycastTargetTemp(active);
}
void GlowingRow::Play(const char* from, const char* to) { m_UiObject->SetInOutAnimReq(from, to); }
