#include "engine/device/GameLoop.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasInput.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Input.h"
#include "engine/device/MainWindow.h"
#include "engine/device/Services.h"
#include "engine/render/FontFace.h"
#include "engine/render/Graphics.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"

namespace {
std::vector<std::function<void()>>& Steps() {
    static std::vector<std::function<void()>> steps;
    return steps;
}
// On a full disk now and then is enough.
void SavePreferences() {
    constexpr double AGAIN_SECONDS = 20;
    static double failed = -AGAIN_SECONDS;
    if (!AppPreferences().IsChanged() || Clock::RealSeconds() < failed + AGAIN_SECONDS) return;
    auto saved = AppPreferences().Save();
    if (saved) return;
    LogError("the settings cannot be saved: " + saved.Error());
    failed = Clock::RealSeconds();
}
bool g_Hurries = false;
int32_t g_Hurried = 0;  // frames
}  // namespace

void GameLoop::Hurry() { g_Hurries = true; }
void GameLoop::Answered() { g_Hurried = 0; }

double GameLoop::Pace() {
    constexpr int32_t MOST = 500;  // what takes longer waits for a server: the processor may rest
    g_Hurried = std::exchange(g_Hurries, false) ? std::min(g_Hurried + 1, MOST) : 0;
    return g_Hurried > 0 && g_Hurried < MOST ? QUICK : 1.0 / Application::FrameRate();
}

void GameLoop::AddStep(std::function<void()> step) { Steps().push_back(std::move(step)); }

void GameLoop::Frame(double elapsedSeconds, eDrawing drawing) {
    Clock::NextFrame(elapsedSeconds);
    MainWindow::ReadEvents();
    Input::BeginFrame();
    DeviceWork::UpdateApplication();
    Canvas::SetScreenSize({float(Screen::Width()), float(Screen::Height())});
    FontFace::SetPixelsPerUnit(Canvas::ScaleFactor());
    Store::Update();
    BillingManager::Update();
    LocalNotifier::Update();
    for (size_t i = 0; i < Steps().size(); ++i) Steps()[i]();
    CanvasInput::Frame();
    ScenePlayer::Frame(Clock::FrameSeconds());
    SoundMixer::SetAllPaused(Application::IsPaused());
    SoundMixer::Frame(elapsedSeconds);
    if (drawing == eDrawing::DRAW) Graphics::DrawFrame();
    SavePreferences();
    FreeReleasedObjects();
}

void GameLoop::Shutdown() {
    (void)AppPreferences().Save();
    ScenePlayer::Shutdown();
    FreeReleasedObjects();
    Steps().clear();
    SoundMixer::End();
    MainWindow::Close();
}
