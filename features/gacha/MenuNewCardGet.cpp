#include "features/gacha/MenuNewCardGet.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/render/Camera.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiSpine.h"
#include "ui/home/HeaderAndBar.h"

void MenuGachaNewCardGetStack::MenuInsert() {
    auto menu = MenuCreate<MenuNewCardGet>();
    menu->m_CharaIds = m_CharaIds;
    std::erase_if(menu->m_CharaIds, [](int32_t id) { return !GameParam::GetCharaFromDataIdOrNull(id); });
    menu->InitFunc = InitFunc, menu->PrevFunc = PrevFunc, menu->EndFunc = m_EndFunc;
    menu->m_Stack = this;
}

void MenuNewCardGet::ResInsert() {
    m_NewGetCardRes = ResCreate<GachaNewGetCardRes>();
    MenuHomeBase::ResInsert();
}
void MenuNewCardGet::FormInsert() {
    m_NewGetCardForm = FormCreate<GachaNewGetCardForm>();
    m_NewGetCardForm->SetResBase(m_NewGetCardRes);
    m_NewGetCardForm->MessageEndFunc = Late(this, &MenuNewCardGet::MessageEnd);
    m_NewGetCardForm->SkipFunc = Late(this, &MenuNewCardGet::Cover);
    m_Cover.Set(true);
    if (m_CharaIds.empty()) return Cover();
    LoadCharacter();
}

// --- One after another

// Two slots in turn, which no screen of the home scene has: the next voice loads while the last one still speaks.
int32_t MenuNewCardGet::VoiceSlot() const { return GameSound::VOICE_MAX - 1 - static_cast<int32_t>(m_ResultIndex % 2); }

void MenuNewCardGet::LoadCharacter() {
    constexpr int32_t SPINE_ID = 11;
    const ParamChara& chara = *GameParam::GetCharaFromDataId(m_CharaIds[m_ResultIndex]);
    UtilGame::SafeRelease(m_CharSpineObj);
    m_CharSpineObj = New<GameUiSpine>(SPINE_ID);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, chara.GetSpineNo());
    m_CharSpineObj->InitModelStartAssetbundle(model, asset);
    if (const ParamPerson* person = chara.GetPerson(); person && !person->GetVoiceFileName().empty())
        GameSound::Instance()->LoadVoice(person->GetVoiceFileName(), VoiceSlot());
    m_JobMode = JOB_MODE::LOAD;
}

void MenuNewCardGet::ShowCharacter() {
    const ParamChara& chara = *GameParam::GetCharaFromDataId(m_CharaIds[m_ResultIndex]);
    if (!std::exchange(m_Alone, true)) {
        ShowOthers(false);
        if (InitFunc) InitFunc();
        m_Cover.Set(false);
    }
    m_CharSpineObj->SetCameraEnabled(true);
    m_CharSpineObj->SetDispPos(chara.GetSpineNo(), "talk_scene_4");
    m_CharSpineObj->MoveSpineAnim({0, -0.4f, 0}, {}, 0.5f, true);
    m_LightSec = 0;
    m_NewGetCardForm->SetNewGetData(chara);
    GameSound::Instance()->PlaySeSys(eSeSys::NEW_CARD_APPEAR_01);
    GameSound::Instance()->PlayVoice(eVoice::TALK_INTRO, VoiceSlot());
    m_JobMode = JOB_MODE::IDLE;
}

void MenuNewCardGet::MessageEnd() {
    if (m_ResultIndex + 1 >= m_CharaIds.size()) return Cover();
    m_NewGetCardForm->StepBack();
    m_CharSpineObj->MoveSpineAnim({}, {-1, 0, 0}, 0.25f, false);
    GameSound::Instance()->StopVoice(VoiceSlot());
    m_JobMode = JOB_MODE::CHAR_RELOAD;
}

void MenuNewCardGet::Cover() {
    m_Cover.Set(true);
    m_JobMode = JOB_MODE::FADE_OUT;
}

void MenuNewCardGet::ContMain() {
    constexpr float SHADOW_SEC = 0.45f, LIGHT_SEC = 0.9f;  // first a shadow before the light
    if (m_CharSpineObj) m_CharSpineObj->ContMain(false);
    if (m_JobMode == JOB_MODE::LOAD) {
        if (m_CharSpineObj->IsReady() && m_NewGetCardForm->IsReady() && (m_Alone || m_Cover.IsClosed()))
            ShowCharacter();
    } else if (m_JobMode == JOB_MODE::IDLE) {
        m_LightSec += GameUpdate::GetFrameSec();
        const float lit = std::clamp((m_LightSec - SHADOW_SEC) / (LIGHT_SEC - SHADOW_SEC), 0.0f, 1.0f);
        m_CharSpineObj->SetColor(lit, lit, lit);
    } else if (m_JobMode == JOB_MODE::CHAR_RELOAD) {
        if (!m_NewGetCardForm->IsCharaAnimStop()) return;
        GameSound::Instance()->UnloadVoiceFile(VoiceSlot());
        ++m_ResultIndex;
        LoadCharacter();
    } else if (m_JobMode == JOB_MODE::FADE_OUT) {
        if (!m_Cover.IsClosed()) return;
        ContRelease();
        m_NewGetCardRes->Destroy();
        if (PrevFunc) PrevFunc();
        m_Cover.Set(false);
        m_JobMode = JOB_MODE::PREV;
    } else if (m_JobMode == JOB_MODE::PREV) {
        if (!SceneHome::IsSeen()) return;
        m_JobMode = JOB_MODE::FINISH;
        const auto ended = EndFunc;
        MenuMan::MenuStackPop(m_Stack);
        if (ended) ended();
    }
}

void MenuNewCardGet::ShowOthers(bool shown) {
    m_BarsHidden.Set(!shown);
    for (auto& camera : std::exchange(m_OtherFigures, {}))
        if (camera) camera->SetEnabled(true);
    if (shown) return;
    for (auto* camera : Camera::All())
        if (camera->m_CullingMask == 1u << GameUiSpine::SET_LAYER) {
            camera->SetEnabled(false);
            m_OtherFigures.push_back(camera);
        }
}

void MenuNewCardGet::ContRelease() {
    if (std::exchange(m_Alone, false)) ShowOthers(true);
    UtilGame::SafeRelease(m_CharSpineObj);
    for (int32_t slot : {1, 2}) {
        GameSound::Instance()->StopVoice(GameSound::VOICE_MAX - slot);
        GameSound::Instance()->UnloadVoiceFile(GameSound::VOICE_MAX - slot);
    }
}
