// The voices on the profile page of the character window.
#include "assets/GameSound.h"
#include "assets/GameSoundMan.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Form = MenuUiStatusUnitForm;
using Category = Form::eVoiceCategory;

// What can be heard, in the order of the buttons.
constexpr struct {
    Category category;
    const char* label;
    eVoice cue;
} VOICES[] = {{Category::ADV, "talk_intro", eVoice::TALK_INTRO},
              {Category::ADV, "talk_haken_suc", eVoice::TALK_HAKEN_SUC},
              {Category::ADV, "talk_haken_nml", eVoice::TALK_HAKEN_NML},
              {Category::ADV, "talk_haken_st", eVoice::TALK_HAKEN_ST},
              {Category::ADV, "talk_home_low", eVoice::TALK_HOME_LOW},
              {Category::ADV, "talk_home_mid", eVoice::TALK_HOME_MID},
              {Category::ADV, "talk_home_high", eVoice::TALK_HOME_HIGH},
              {Category::ADV, "talk_kakusei", eVoice::TALK_KAKUSEI},
              {Category::ADV, "talk_genkai", eVoice::TALK_GENKAI},
              {Category::ADV, "talk_kizuna1", eVoice::TALK_KIZUNA1},
              {Category::ADV, "talk_kizuna2", eVoice::TALK_KIZUNA2},
              {Category::BTL, "btl_provoke_st", eVoice::BTL_PROVOKE_ST},
              {Category::BTL, "btl_provoke", eVoice::BTL_PROVOKE},
              {Category::BTL, "btl_skill_atk", eVoice::BTL_SKILL_ATK},
              {Category::BTL, "btl_skill_sup", eVoice::BTL_SKILL_SUP},
              {Category::BTL, "btl_hact_atk", eVoice::BTL_HACT_ATK},
              {Category::BTL, "btl_hact_sup", eVoice::BTL_HACT_SUP},
              {Category::BTL, "btl_dead", eVoice::BTL_DEAD},
              {Category::BTL, "btl_result", eVoice::BTL_RESULT_00},
              {Category::BTL, "btl_ougi", eVoice::BTL_OUGI},
              {Category::BTL, "btl_continue", eVoice::BTL_CONTINUE},
              {Category::BTL, "btl_defeated", eVoice::BTL_DEFEATED}};
constexpr size_t BUTTONS_IN_ROW = 3;
}  // namespace

std::vector<UnitProfileCell::Row> MenuUiStatusUnitForm::VoiceRows() const {
    std::vector<std::vector<UnitProfileCell::sVoiceParam>> rows;
    int32_t category = -1;
    for (auto& voice : VOICES) {
        const bool first = std::exchange(category, voice.category) != voice.category;
        if (first || rows.back().size() == BUTTONS_IN_ROW) rows.emplace_back();
        rows.back().push_back({voice.category, voice.label,
                               first ? m_StatusUnitRes->m_VoiceCategory[static_cast<size_t>(category)] : nullptr});
    }
    std::vector<UnitProfileCell::Row> shared;
    for (auto& row : rows)
        shared.push_back(std::make_shared<const std::vector<UnitProfileCell::sVoiceParam>>(std::move(row)));
    return shared;
}

void MenuUiStatusUnitForm::LoadVoice() {
    auto* person = m_UnitParam ? m_UnitParam->GetPerson() : nullptr;
    if (!person || person->GetVoiceFileName().empty()) return GameSound::Instance()->UnloadVoiceFile(PROFILE_VOICE);
    GameSound::Instance()->LoadVoice(person->GetVoiceFileName(), PROFILE_VOICE);
    m_LoadFlg = true;
}
void MenuUiStatusUnitForm::ConfKizuna() {
    auto* person = m_UnitParam ? m_UnitParam->GetPerson(true) : nullptr;
    m_love = person ? person->m_KizunaLevelNow : 0;
    m_voice_button = nullptr;
}

// --- What the rows ask for

void MenuUiStatusUnitForm::SetCallbackVoicePlay(const std::string& name) {
    m_VoiceName = name;
    m_IsVoicePlay = true;
    for (auto& voice : VOICES)
        if (voice.label == name) m_cueNum = voice.cue;
}
void MenuUiStatusUnitForm::SetCallbackVoiceLock(int32_t level) {
    auto* person = m_UnitParam ? m_UnitParam->GetPerson(true) : nullptr;
    ShowQuestion({.text = ComMes(common_ProfileVoiceKizunaDialog, {person ? person->GetFullName() : "", level}),
                  .buttons = eAsk::CLOSE,
                  .header = ComMes(common_ProfileVoiceKizunaDialogTitle)});
}

// --- Once a frame

void MenuUiStatusUnitForm::PlayChkAndShowVoiceButton() {
    auto& sound = *GameSound::Instance();
    auto& files = *GameSoundMan::Instance();
    const bool plays = sound.ChkVoicePlay(static_cast<eVoice>(m_cueNum), PROFILE_VOICE, -1);
    auto* bar = HomeBottomButton::Instance();
    if (!plays) {
        HideSpeaker();
    } else if (MenuMan::FindStackType<MenuUseItemStack>() || (bar && (bar->IsOpen() || bar->IsOpenChat())) ||
               !GameUiDialogMain::Instance()->GetDialogCloseComp()) {
        StopVoice();
        m_VoiceName.clear();
        HideSpeaker();
    }
    auto* voice = sound.GetVoice(PROFILE_VOICE);
    if (!voice) {
        m_IsVoicePlay = false;
        return;
    }
    if (m_LoadFlg) {
        const bool ready = files.IsReadySound(voice->m_SePack), before = std::exchange(m_ChkLoadFlg, ready);
        if (!ready) return;
        if (before) {
            if (auto* list = m_StatusUnitRes->ProfileScrollList.Get())
                for (auto& cell : list->Cells())
                    for (int32_t i = 0; i < static_cast<int32_t>(BUTTONS_IN_ROW); ++i)
                        As<UnitProfileCell>(cell)->ConfBtn(i);
            m_LoadFlg = false;
        }
    }
    if (!m_IsVoicePlay) return;
    if (plays) StopVoice();
    if (files.IsExistCue(voice->m_SePack, m_VoiceName)) {
        HideBeforeSpeaker();
        m_IsVoicePlay = false;
        sound.PlayVoice(static_cast<eVoice>(m_cueNum), PROFILE_VOICE, 1, -1);
        sound.BgmPause(true);
    } else {
        m_IsVoicePlay = false;
        HideSpeaker();
    }
}

void MenuUiStatusUnitForm::StopVoice() {
    GameSound::Instance()->StopVoice(PROFILE_VOICE);
    GameSound::Instance()->BgmPause(false);
}

// --- The mark on the button whose voice is heard

UiButtonAnimeBase* MenuUiStatusUnitForm::VoiceButton() const { return m_voice_button; }
void MenuUiStatusUnitForm::SetVoiceButton(UiButtonAnimeBase* button) { m_voice_button = button; }
void MenuUiStatusUnitForm::SetBeforeVoiceButton(UiButtonAnimeBase* button) { m_before_voice_button = button; }

void MenuUiStatusUnitForm::RemoveSpeaker(UiButtonAnimeBase* button) {
    auto* list = m_StatusUnitRes ? m_StatusUnitRes->ProfileScrollList.Get() : nullptr;
    if (!list || !button) return;
    for (auto& cell : list->Cells())
        if (cell->m_UiObject && cell->m_UiObject->GetButton(button->UiBtnType()) == button)
            As<UnitProfileCell>(cell)->ShowSpeaker(static_cast<size_t>(button->UiBtnType() - eUiBtnType::Btn00), false);
}
void MenuUiStatusUnitForm::HideSpeaker() {
    if (m_IsVoicePlay || !m_voice_button) return;
    RemoveSpeaker(m_voice_button);
    m_voice_button = nullptr;
    GameSound::Instance()->BgmPause(false);
}
void MenuUiStatusUnitForm::HideBeforeSpeaker() {
    if (m_IsVoicePlay && m_voice_button && m_before_voice_button != m_voice_button)
        RemoveSpeaker(m_before_voice_button);
}
