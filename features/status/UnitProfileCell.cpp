#include "features/status/UnitProfileCell.h"

#include "assets/GameSound.h"
#include "assets/GameSoundMan.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "framework/layout/AbsoluteLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char* BUTTON_LAYOUT_PATH = "sw_btn_mw_status_voice_btn_anim_01";
constexpr const char* SPEAKER[] = {"sw_anim_mw_status_speaker_img_mw_status_speaker",
                                   "sw_anim_mw_status_speaker_img_mw_status_speaker_ef",
                                   "sw_anim_mw_status_speaker_btn_mw_status_sort_00_r"};
constexpr size_t EFFECT = 1;

std::string ButtonPath(size_t no1) { return "sw_set_mw_status_unit_07_con_btn_0" + ToText(static_cast<int32_t>(no1)); }

// Their names are the messages from 575 on. `love`: the bond that a voice needs.
const struct {
    const char* label;
    int32_t love = 0;
} VOICES[] = {{"talk_intro"},    {"talk_haken_suc"},   {"talk_haken_nml"},   {"talk_haken_bad"},    {"talk_haken_st"},
              {"talk_haken_ev"}, {"talk_home_low", 1}, {"talk_home_mid", 2}, {"talk_home_high", 3}, {"talk_kakusei"},
              {"talk_genkai"},   {"talk_kizuna1", 2},  {"talk_kizuna2", 3},  {"talk_titlecall"},    {"btl_provoke_st"},
              {"btl_provoke"},   {"btl_skill_atk"},    {"btl_skill_sup"},    {"btl_hact_atk"},      {"btl_hact_sup"},
              {"btl_pas_atk"},   {"btl_pas_sup"},      {"btl_dead"},         {"btl_result"},        {"btl_kachikomi"},
              {"btl_ougi"},      {"btl_continue"},     {"btl_defeated"}};
constexpr int32_t FIRST_NAME = 575, LOVE_ALL = 3;

const auto* Find(const std::string& label) {
    auto found = std::ranges::find_if(VOICES, [&](auto& voice) { return label == voice.label; });
    return found == std::end(VOICES) ? nullptr : found;
}
}  // namespace

void UnitProfileCell::Create(const ScrollValue& option) {
    m_UiObject = CreateUi("Layout/mw_status/sub_mw_status_unit_07_layout_root");
    if (auto* form = option.Get<MenuUiStatusUnitForm*>()) m_MenuUiStatusUnitForm = *form;
}
bool UnitProfileCell::IsReady() {
    if (!UiScrollCell::IsReady()) return false;
    m_UiObject->SetInOutLayer("sub_mw_status_unit_07_sw_set_mw_status_unit_07");
    return true;
}
void UnitProfileCell::StartInAnim() { m_UiObject->SetInOutAnime("s_00", "e_00"); }

void UnitProfileCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = item.Get<Row>();
    if (!row || !*row || (*row)->empty()) return;
    m_param = *row;
    const sVoiceParam& first = m_param->front();
    const float y = static_cast<float>(first.Category) * CATEGORY_HEIGHT + offsetY;
    if (first.TextObj) {
        first.TextObj->SetText(0, GameMessage::GetComMes(first.Category == MenuUiStatusUnitForm::eVoiceCategory::ADV
                                                             ? common_VoicesUsual
                                                             : common_VoicesBattle));
        first.TextObj->SetActive(true);
        UpdateOffset(scrollRect, first.TextObj->Root(), offsetX, y);
    }
    for (size_t i = 0; i < 3; ++i) {
        const bool there = i < m_param->size();
        m_UiObject->SetLayerDisp(ButtonPath(i), there);
        if (!there) continue;
        const std::string& label = (*m_param)[i].Name;
        const auto* voice = Find(label);
        m_UiObject->SetBtnText(
            static_cast<eUiBtnType>(eUiBtnType::Btn00 + i),
            voice ? GameMessage::GetComMes(FIRST_NAME + static_cast<int32_t>(voice - VOICES)) : label);
        ShowSpeaker(i, m_MenuUiStatusUnitForm && m_MenuUiStatusUnitForm->VoiceButton() &&
                           m_MenuUiStatusUnitForm->VoiceName() == label);
        ConfBtn(static_cast<int32_t>(i));
    }
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, y + CATEGORY_HEIGHT);
}

void UnitProfileCell::ShowSpeaker(size_t no1, bool shown) {
    auto* layer = m_UiObject->GetAbsoluteLayer(BUTTON_LAYOUT_PATH, ButtonPath(no1));
    for (const char* part : SPEAKER)
        if (auto* view = layer ? layer->FindViewByExIdCore(part) : nullptr) {
            view->SetEnabled(shown);
            if (shown && part == SPEAKER[EFFECT]) view->StartAnimLoop("lo_go", "lo_en");
        }
}

void UnitProfileCell::ConfBtn(int32_t no1) {
    auto* voices = GameSound::Instance() ? GameSound::Instance()->GetVoice(PROFILE_VOICE) : nullptr;
    const size_t at = static_cast<size_t>(no1);
    if (!voices || !m_param || at >= m_param->size()) return;
    auto* button = m_UiObject->GetButton(static_cast<eUiBtnType>(eUiBtnType::Btn00 + no1));
    if (!button) return;
    const std::string& label = (*m_param)[at].Name;
    const auto* voice = Find(label);
    const bool there = GameSoundMan::Instance()->IsExistCue(voices->m_SePack, label);
    const int32_t needed = voice ? voice->love : 0;
    const bool locked = there && m_MenuUiStatusUnitForm &&
                        needed > (ScoutArenaMgr::IsCardFromArena() ? LOVE_ALL : m_MenuUiStatusUnitForm->IsLove());
    m_UiObject->SetLayerDisp("sw_btn_mw_status_voice_btn_image_02", locked, true, ButtonPath(at));
    button->ForceOffNoEnable(there);
    const float light = locked ? 0.5f : 1;
    if (there) m_UiObject->SetLayerColor(BUTTON_LAYOUT_PATH, Color(light, light, light, 1), ButtonPath(at));
    button->SetCallbackAnimEnd(
        [self = Ref(this), at, there, locked, needed](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
            if (!there || !self || !self->m_MenuUiStatusUnitForm) return;
            if (locked)
                self->m_MenuUiStatusUnitForm->SetCallbackVoiceLock(needed);
            else
                self->SetCallbackVoicePlay(at);
        });
}

void UnitProfileCell::SetCallbackVoicePlay(size_t no1) {
    auto& form = *m_MenuUiStatusUnitForm;
    auto* button = m_UiObject->GetButton(static_cast<eUiBtnType>(eUiBtnType::Btn00 + no1));
    if (form.VoiceButton() == button && form.VoiceName() == (*m_param)[no1].Name) return;  // it is heard already
    form.SetCallbackVoicePlay((*m_param)[no1].Name);
    ShowSpeaker(no1, true);
    form.SetBeforeVoiceButton(form.VoiceButton());
    form.SetVoiceButton(button);
}
