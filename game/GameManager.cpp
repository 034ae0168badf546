#include "game/GameManager.h"

#include "assets/ComAssetBundle.h"
#include "assets/ComImageLoad.h"
#include "assets/CriDataMan.h"
#include "assets/CriInstall.h"
#include "assets/GameSoundMan.h"
#include "assets/SecretlyDownload.h"
#include "assets/UiDLTexture.h"
#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/Fade.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/FontManager.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/MessageManager.h"
#include "game/BackKey.h"
#include "game/GameUpdate.h"
#include "presentation/RenderTextureMan.h"
#include "presentation/SpineColorCorrection.h"
#include "presentation/SpineDispSetting.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameExitDialog.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"

namespace {
// One of its name for the whole run, in the system's group.
template <class T>
T* MakeService(const std::string& name) {
    if (auto* found = ScenePlayer::Find(name)) return found->Get<T>();
    auto* object = SceneObject::Create(name);
    object->KeepOverScenes();
    T* service = object->Add<T>();
    SystemManager::AddToSystemGroup(object);
    return service;
}
bool IsErrorPage() { return MenuMan::FindStackType<ErrorPageStackBase>(); }
bool IsDialog() { return GameUiDialogMain::Instance() && GameUiDialogMain::Instance()->GetDialogOpen(); }
}  // namespace

void GameManager::Create() {
    if (!m_Instance && !ScenePlayer::Find("GameManager")) SceneObject::Create("GameManager")->Add<GameManager>();
}

void GameManager::Release() {
    if (m_Instance) m_Instance->Owner()->Destroy();
}

void GameManager::Awake() {
    SetFrameRate(FRAME_RATE_LOW);
    Owner()->KeepOverScenes();
    m_Instance = this;
    AwakeSleepTask = AwakeNeglectTask = nullptr;
    BackKey::ForgetAll();
    m_LastFadeReq = -1;
    m_IsEnableAwakeTask = true;
    Initialize();
    m_GameExitDialog = New<::GameExitDialog>();
}

void GameManager::Initialize() {
    Screen::SetKeepAwake(false);
    MessageManager::Create();
    CreateUgui();
    m_FadeObject = MakeService<Fade>("Fade");
    if (auto* font = Owner()->FindChild("Font"))
        m_FontManager = font->Get<::FontManager>();
    else
        m_FontManager = SceneObject::Create("Font", Owner())->Add<::FontManager>();
    ComAssetBundle::Create();
    MakeService<UiDLTextureCache>("UiDLTextureCache");
    MakeService<GameSoundMan>("GameSoundMan");
    CriInstall::Create();
    MakeService<CriDataMan>("CriDataMan");
    MakeService<MenuMan>("MenuMan");
    MakeService<RenderTextureMan>("RenderTextureMan");
    MakeService<SpineDispSetting>("SpineDispSetting");
    SpineColorCorrectionManager::Create();
    MakeService<SecretlyDownload>("SecretlyDownload");
    try {
        GameOption::ContLoad();
    } catch (const std::exception& error) {
        LogError(std::string("the options cannot be read: ") + error.what());
        GameOption::SetInitFailedFg(true);
    }
    GameParam::InitAll();
    GameUser::InitAll();
    m_ComImageLoad = New<ComImageLoad>();
}

void GameManager::CreateUgui() {
    auto* object = SceneObject::CreateRect("Canvas-System", Owner());
    m_SysCanvasOver = object->Add<Canvas>([](Canvas& canvas) { canvas.m_SortingOrder = 100; });
}

void GameManager::Update() {
    m_ComImageLoad->Update();
    auto* input = ComInput::Instance();
    if (m_GameExitDialog->ChkDialogDisp()) {  // nothing below that question hears the key
        if (Input::IsBackPressed()) m_GameExitDialog->DialogClose();
        if (input) input->SetAndroidBackKeyStop();
    } else if (input && input->ChkAndroidBackKey()) {
        PressBackKey();
    }
    m_GameExitDialog->ContMainUpdate();
    if (GameParam::FailLoadCharaData() && !SceneHome::IsTransition()) {
        GameParam::SetFailLoadCharaData(false);
        StartTask(FailLoadChara());
    }
    // Nothing but a cover is seen. What a lesson still clears away is gone before the next screen comes.
    const auto* loading = GameUiLoadingMain::Instance();
    const auto* lesson = GameTuto::Instance();
    if ((HomeFade::IsDispFade() || (loading && loading->IsDispComp() && !loading->IsFinishing())) &&
        !(lesson && lesson->IsBusy()))
        GameLoop::Hurry();
}

// The server knows a character that our data lack: only newer data help.
Task GameManager::FailLoadChara() {
    co_await Seconds(0.5f);
    if (IsDialog()) {
        GameUiDialogMain::Instance()->ForceClose();
        co_await Seconds(0.5f);
    }
    GameSceneBase::SetErrorPage(-10, GameTextData::GetTextData(GameTextData::eTextNo::ERROR_PAGE_NEW_BINARY_001));
}

void GameManager::SetFrameRate(int32_t rate) {
    m_LastFrameRate = rate;
    Application::SetFrameRate(rate);
    LayoutUGUIRuntime::SetBaseFrameRate(rate);
}
void GameManager::SetFrameRateSw() {
    SetFrameRate(m_LastFrameRate == FRAME_RATE_HIGH ? FRAME_RATE_LOW : FRAME_RATE_HIGH);
}

// --- The back key

void GameManager::PressBackKey() {
    auto* loading = GameUiLoadingMain::Instance();
    const auto* input = ComInput::Instance();
    const bool heard = input && input->ChkAndroidBackKey();
    if (auto* canvas = GameUpdate::GetCanvasUI(); canvas && !canvas->m_Raycast) return;  // as with touches
    if (SceneHome::IsTransition() || IsFadeAll() || HomeFade::IsDispFade() || (loading && loading->IsDispLayout()) ||
        !MenuMan::IsCurrentMenuReady() || !SceneHome::CheckDispatchStack() || !UiButtonNotifyBase::EndClick() ||
        SceneHome::IsTransition())  // that click has asked for another screen
        return;
    if (heard && !input->ChkAndroidBackKey()) return;  // or has closed the window for which the key was meant
    if (!BackKey::PressNewest() && HomeResource::Instance()) HomeResource::Instance()->ActPrevBotton();
}

// --- Pause, resume, quit

void GameManager::OnPause(bool paused) {
    double now = Clock::RealSeconds();
    if (paused) {
        GameBattle::m_BtlSleepFg = true;
        if (m_IsEnableAwakeTask && !IsDialog() && !IsErrorPage() && AwakeSleepTask) AwakeSleepTask();
    }
    if (m_IsEnableAwakeTask && !IsErrorPage()) {
        if (paused)
            m_CommonSleepTime = now;
        else if (AwakeNeglectTask && now - m_CommonSleepTime > 60)
            AwakeNeglectTask();
    }
    if (paused)
        m_GVGBattleEnterSleepTime = now;
    else if (AwakeSleepForGVGTask)
        AwakeSleepForGVGTask(static_cast<float>(now - m_GVGBattleEnterSleepTime));
}

bool GameManager::OnQuit() {
    if (m_GameExitDialog && GameUpdate::InitCompFg() && !m_GameExitDialog->m_QuitFg) {
        m_GameExitDialog->SetOnApplicationQuit();
        return false;
    }
    m_ComImageLoad->SetRelease();
    return true;
}

GameExitDialog* GameManager::GameExitDialog() { return m_Instance ? m_Instance->m_GameExitDialog.Get() : nullptr; }

// --- Fades

void GameManager::FadeIn(float sec, eFadeType type) {
    if (!m_FadeObject || m_LastFadeReq == 0) return;
    if (type == eFadeType::NON)
        m_FadeObject->Begin({0, 0, 0, 0}, sec);
    else if (type == eFadeType::WHITE)
        m_FadeObject->Begin({1, 1, 1, 1}, {1, 1, 1, 0}, sec);
    else
        m_FadeObject->Begin({0, 0, 0, 1}, {1, 1, 1, 0}, sec);
    m_LastFadeReq = 0;
}

void GameManager::FadeOut(float sec, eFadeType type) {
    if (!m_FadeObject || m_LastFadeReq == 1) return;
    float c = type == eFadeType::WHITE ? 1 : 0;
    m_FadeObject->Begin({c, c, c, 0}, {c, c, c, 1}, sec);
    m_LastFadeReq = 1;
}

void GameManager::FadeReset() {
    if (m_FadeObject) m_FadeObject->Reset({0, 0, 0, 0});
}
void GameManager::FadeReset(float r, float g, float b, float a) {
    if (!m_FadeObject) return;
    m_FadeObject->Reset({r, g, b, a});
    m_LastFadeReq = a > 0 ? 1 : 0;
}

bool GameManager::IsFading() { return m_FadeObject && m_FadeObject->IsExecuting(); }
bool GameManager::IsFadeAll() { return m_FadeObject && m_FadeObject->ChkFadeAll(); }
bool GameManager::IsFadeOut() { return m_FadeObject && m_FadeObject->ChkFadeOut(); }

// --- Vibration of the battle's result

void GameManager::InitVibration() {
    m_VStep = m_VCount = 0;
    m_VTimer = 0;
}
void GameManager::StartVibration() {
    if (GameOption::m_VibrationSettingMaster <= 0 || GameOption::m_VibrationSettingBE <= 0) return;
    m_VStep = m_VCount = 1;
    m_VTimer = 0;
}
void GameManager::Vibration() {
    if (m_VStep == 1) {
        Application::Vibrate();
        m_VTimer += Clock::FrameSeconds();
        m_VStep = 2;
        --m_VCount;
    } else if (m_VStep == 2) {
        if (m_VCount < 1) {
            m_VStep = 3;
        } else if ((m_VTimer += Clock::FrameSeconds()) >= 1) {
            m_VStep = 1;
            m_VTimer = 0;
        }
    }
}
