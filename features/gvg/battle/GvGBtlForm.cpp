#include "features/gvg/battle/GvGBtlForm.h"

#include "assets/GameSound.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "framework/sys/DebugGui.h"
#include "ui/GameUiObject.h"

#ifdef DEVTOOLS
void GvGBtlForm::ShowDebugButtons(float left, DebugButtons buttons) {
    float top = 16;
    for (auto& [caption, act] : buttons) {
        if (ImmediateGui::Button(GUIUtil::PercentageRect(left, top, 14, 6), caption)) act();
        top += 7;
    }
}
#endif

void SetDigits(GameUiObject& ui, const GvGDigits& digits, int64_t value, const char* slice) {
    int64_t rest = std::max<int64_t>(value, 0);
    for (const char* letter = digits.letters; *letter; ++letter, rest /= 10) {
        std::string image = digits.image + std::string(1, *letter);
        bool isShown = rest > 0 || letter == digits.letters;
        ui.SetImageDisp(image, isShown, digits.parent);
        if (isShown) ui.SetTextureSlice(image, (slice ? slice : digits.slice) + ToText(rest % 10), digits.parent);
    }
}

void GvGSidePanel::Start(MenuGvGBtlRes* res, MenuGvGBtlResTypes::ePart part, bool isOrder) {
    if (m_State != DONE) Skip();
    m_Res = res, m_Part = part, m_IsOrder = isOrder, m_Timer = 0;
    m_OnIn = m_OnStands = m_OnStayed = m_OnOut = nullptr;
    m_State = LOAD;
    (*res)[part]->SetActive(false);
}

bool GvGSidePanel::Update() {
    if (m_State == DONE || !m_Res) return true;
    auto call = [](const std::function<void()>& hook) {
        if (hook) hook();
    };
    switch (m_State) {
        case LOAD:
            if (!m_Res->m_ImageCutin1->IsReady()) break;
            (*m_Res)[m_Part]->SetActive(true);
            m_Res->Play(m_Part, "go_in_00", "st_in_00");
            if (!m_IsOrder) GameSound::Instance()->PlaySeSys(eSeSys::GVG_WINODW_SIDE);
            m_State = m_IsOrder ? STAY : IN;
            call(m_OnIn);
            break;
        case IN:
            if (m_Res->IsPlaying(m_Part)) break;
            m_State = STAY;
            call(m_OnStands);
            break;
        case STAY:
            m_Timer += Clock::FrameSeconds();
            if (m_Timer <= (m_IsOrder ? 2 : 1)) break;
            m_Res->Play(m_Part, "go_out_00", "st_out_00");
            m_State = OUT;
            call(m_OnStayed);
            break;
        case OUT:
            if (m_Res->IsPlaying(m_Part)) break;
            (*m_Res)[m_Part]->SetActive(false);
            m_State = DONE;
            call(m_OnOut);
            break;
        default:
            break;
    }
    return m_State == DONE;
}

void GvGSidePanel::Skip() {
    if (m_State == DONE || !m_Res) return;
    m_Res->Hold(m_Part, "st_out_00");
    (*m_Res)[m_Part]->SetActive(false);
    m_State = DONE;
}
