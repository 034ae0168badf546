#include "ui/GameUiMoviePlayer.h"

#include "assets/CriDataMan.h"
#include "data/player/GameOption.h"
#include "engine/base/File.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/sound/MovieImage.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"

GameUiMoviePlayer* GameUiMoviePlayer::Create(SceneObject* movieLayer) {
    if (m_Instance && m_CriMovieLayer) return m_Instance;
    m_Instance = New<GameUiMoviePlayer>();
    m_CriMovieLayer = movieLayer;
    movieLayer->SetParent(GameUpdate::UguiAnchor(eCanvasType::BOTTOM)->Owner());
    CanvasRect* rect = movieLayer->GetRect();
    rect->SetAnchors({0, 0.5f});
    rect->SetPivot({0, 0.5f});
    rect->SetSizeDelta(SystemManager::BaseScreenSize);
    auto* image = movieLayer->GetOrAdd<RawImageEx>();
    image->SetRaycastTarget(false);
    image->SetEnabled(false);
    m_MoviePlayer = movieLayer->GetOrAdd<MovieImage>();
    return m_Instance;
}

bool GameUiMoviePlayer::SetMoviePlayerDownload(const std::string& path) {
    auto* files = CriDataMan::Instance();
    if (!files) return false;
    if (!m_Downloads.contains(path)) m_Downloads[path] = files->CriFileDownload(path);
    return files->IsReady(m_Downloads[path]);
}

void GameUiMoviePlayer::SetMoviePlayerStart(const std::string& path, CuePointCallback callback) {
    m_MoviePathReq = path;
    m_CuePointCallBackReq = std::move(callback);
    m_MovieStartFg = false;
    SetMoviePlayerUpdate();
}

void GameUiMoviePlayer::SetMoviePlayerUpdate() {
    if (m_MoviePathReq.empty() || !m_MoviePlayer || !SetMoviePlayerDownload(m_MoviePathReq)) return;
    auto* files = CriDataMan::Instance();
    std::string path = std::exchange(m_MoviePathReq, {});
    int32_t id = m_Downloads[path];
    std::string file = files->GetInstallPath(id);
    m_Downloads.erase(path);
    files->ReleaseCriDownloadList(id);
    m_MoviePlayer->m_CuePoint.Clear();
    if (m_CuePointCallBackReq) m_MoviePlayer->m_CuePoint.Add(m_CuePointCallBackReq);
    m_MoviePlayer->m_Volume = static_cast<float>(GameOption::VolSe()) / 100;
    // A file that could not be installed, or is no movie, ends the request.
    if (file.empty()) LogWarning("there is no movie " + path);
    m_MovieStartFg = !file.empty() && m_MoviePlayer->Open(file);
    if (!m_MovieStartFg) {  // it is fetched anew the next time, instead of being black for good
        if (auto deleted = DeleteFile(file); !deleted) LogWarning(deleted.Error());
        return;
    }
    CoverCanvas();
    m_MoviePlayer->Play();
}

// Over the whole canvas; on other screens than the films are made for, what is too much hangs over its edges.
void GameUiMoviePlayer::CoverCanvas() {
    if (!m_CriMovieLayer) return;
    const CanvasRect* canvas = m_CriMovieLayer->Parent()->GetRect();
    CanvasRect* rect = m_CriMovieLayer->GetRect();
    const Vec2 room = canvas->Size(), film = SystemManager::BaseScreenSize;
    const Vec2 size = film * std::max(room.x / film.x, room.y / film.y);
    rect->SetSizeDelta(size);
    rect->SetAnchoredPosition({(room.x - size.x) / 2, 0});
}

void GameUiMoviePlayer::SetMoviePlayerStop() {
    m_MoviePathReq.clear();
    if (m_MoviePlayer) m_MoviePlayer->Stop();
}
void GameUiMoviePlayer::ForgetRequests() {
    SetMoviePlayerStop();
    for (auto& [path, id] : std::exchange(m_Downloads, {}))
        if (auto* files = CriDataMan::Instance()) files->ReleaseCriDownloadList(id);
}
void GameUiMoviePlayer::SetMoviePlayerPause() {
    if (m_MoviePlayer) m_MoviePlayer->Pause();
}
void GameUiMoviePlayer::SetMoviePlayerRestart() {
    if (m_MoviePlayer && m_MoviePlayer->IsPaused()) m_MoviePlayer->Play();
}
bool GameUiMoviePlayer::ChkMoviePlayerPlay() const {
    return !m_MoviePathReq.empty() || (m_MovieStartFg && m_MoviePlayer && m_MoviePlayer->IsPlaying());
}

void GameUiMoviePlayer::SetMovieCanvasLayer(eCanvasType type) {
    Canvas* canvas = type >= 0 && type < eCanvasType::NUM ? GameUpdate::UguiCanvas(type) : nullptr;
    if (m_CriMovieLayer && canvas) m_CriMovieLayer->SetParent(canvas->Owner());
}
void GameUiMoviePlayer::SetMoviePlayerScale(float scale) {
    if (m_CriMovieLayer) m_CriMovieLayer->SetLocalScale(scale);
}

// --- The letter box

GameUiLetterBoxMain::~GameUiLetterBoxMain() = default;
bool GameUiLetterBoxMain::ContLoadMain() {
    m_UiMainObject = GameUiObject::Create(LAYOUT_PATH_LETTER_BOX, GameUpdate::eCanvasType::SYSTEM);
    m_UiMainObject->SetActive(false);
    return true;
}
void GameUiLetterBoxMain::ContUpdate() {
    if (m_UiMainObject && SystemManager::iPhoneXFlg) m_UiMainObject->SetActive(false);
}
