#include "story/GameUiEventScriptSelect.h"

#include "story/GameUiEventScriptMain.h"

namespace {
// The answer that each button gives.
constexpr int32_t ANSWERS[GameUiEventScriptSelect::OBJ_SEL_MAX] = {0, 0, 1, 0, 1, 2};
constexpr int32_t SHOWN_MAX = 3;
const std::string TAP = "root_adv_cc_con_btn_00", LIMIT = "root_adv_sel_anim_adv_limit",
                  GAUGE = "sw_anim_adv_limit_gauge_cover";

void Host(GameUiObject* parent, const std::string& layer, GameUiObject* child) {
    parent->SetAddLayout(layer, child);
    child->SetRaycastTargetOffOtherButton();
    child->SetActive(false);
}
}  // namespace

void GameUiEventScriptSelect::Release() {
    if (auto base = std::exchange(m_UiSelBaseObject, nullptr)) base->SetRelease();
    for (auto& button : m_UiSelObject)
        if (auto held = std::exchange(button, nullptr)) held->SetRelease();
}

void GameUiEventScriptSelect::SelBaseInitLayout(GameUiObject* base) {
    m_UiSelBaseObject = base;
    if (auto* screen = m_Main.Cockpit("CC")) Host(screen, "adv_ef_2_02", base);
    for (int32_t slot = 0; slot < OBJ_SEL_MAX; ++slot)
        if (m_UiSelObject[slot]) SelInitLayout(m_UiSelObject[slot], slot);
}
void GameUiEventScriptSelect::SelInitLayout(GameUiObject* button, int32_t slot) {
    m_UiSelObject[slot] = button;
    button->OnClick([self = Ref<GameUiEventScriptMain>(&m_Main), slot](auto*, auto&) {
        if (self) self->m_Select.SelectTextBtn(slot);
    });
    if (m_UiSelBaseObject) Host(m_UiSelBaseObject, "adv_sel_0" + std::to_string(slot), button);
}
bool GameUiEventScriptSelect::IsLayout() const {
    return m_UiSelBaseObject && std::ranges::all_of(m_UiSelObject, [](auto& button) { return button != nullptr; });
}

void GameUiEventScriptSelect::SelectWindowOn(const GameEventScriptSelectInfo& info) {
    m_SelectId = -1;
    bool limited = info.Limit() > 0;
    auto texts = static_cast<int32_t>(info.Text().size());
    // The last answer of a limited choice is taken when time is up, and is not shown.
    int32_t shown = std::min(texts - (limited || texts > SHOWN_MAX ? 1 : 0), SHOWN_MAX);
    if (texts == 0) return SelectText(0);

    m_UiSelBaseObject->SetActive(true);
    int32_t first = shown * (shown - 1) / 2;
    for (int32_t slot = 0; slot < OBJ_SEL_MAX; ++slot) {
        bool on = slot >= first && slot < first + shown;
        if (on) m_UiSelObject[slot]->SetText(0, info.Text()[slot - first]);
        m_UiSelObject[slot]->SetActive(on);
    }
    Force_Btn00_Off();
    m_UiSelBaseObject->SetLayerDisp(LIMIT, limited);
}

bool GameUiEventScriptSelect::SelectLimitUpdate(GameEventScriptSelectInfo& info) {
    if (m_UiSelBaseObject)
        m_UiSelBaseObject->SetSibilingLayerAnimeLabelPer(GAUGE, "s_00", "e_00", info.m_Timer / info.Limit());
    return info.TimeUp();
}

void GameUiEventScriptSelect::Force_Btn00_Off() {
    GameUiObject* screen = m_Main.Cockpit("CC");
    if (screen && m_UiSelBaseObject && m_UiSelBaseObject->GetActive()) screen->SetLayerDisp(TAP, false);
}

void GameUiEventScriptSelect::SelectTextBtn(int32_t slot) { SelectText(ANSWERS[slot]); }

void GameUiEventScriptSelect::SelectText(int32_t answer) {
    if (m_UiSelBaseObject) m_UiSelBaseObject->SetActive(false);
    if (auto* screen = m_Main.Cockpit("CC")) screen->SetLayerDisp(TAP, true);
    m_SelectId = answer;
}
