#include "game/GameUpdate.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasInput.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/FullDisk.h"
#include "framework/util/GameSetting.h"
#include "game/GameManager.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "platform/AdjustManagerQeld.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameLocalNotification.h"
#include "scenes/GameWebView.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/GameObjectPool.h"
#include "ui/GameUiCutSceneMain.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiTouchEff.h"
#ifdef DEVTOOLS
#include "devtools/menus/UtilOnGui.h"
#endif

namespace {
using Layer = SystemConst::Layer;
using Mask = SystemConst::LayerMask;

struct CameraRow {
    const char* name;
    float x;
    eCameraClear clear;
    uint32_t mask;
    float depth;
};
enum { UGUI, TOP, BACK, OVER, FADE };
constexpr CameraRow CAMERAS[] = {
    {"UguiCamera", 0, eCameraClear::DEPTH, Mask::UserSprite, 10},
    {"UguiTopCamera", -300, eCameraClear::DEPTH, Mask::UserSprite, 20},
    {"BackCamera", -600, eCameraClear::COLOR, Mask::UserSprite, -10},
    {"UguiOverCamera", -900, eCameraClear::DEPTH, Mask::UserSprite, 30},
    {"UguiFadeCamera", -900, eCameraClear::DEPTH, Mask::UserFade, 120},
};

struct CanvasRow {
    const char* name;
    float planeDistance;
    int32_t sortingOrder;
    eSortingLayer sortingLayer;
    int32_t camera, layer;
};
constexpr CanvasRow CANVASES[] = {
    {"CanvasSystem", 10, 11, eSortingLayer::CANVAS_HIGH, OVER, Layer::UserSprite},
    {"CanvasOver", 40, 9, eSortingLayer::CANVAS_HIGH, OVER, Layer::UserSprite},
    {"CanvasTop", 80, 7, eSortingLayer::CANVAS_HIGH, TOP, Layer::UserSprite},
    {"CanvasUI", 120, 5, eSortingLayer::CANVAS_MIDDLE, UGUI, Layer::UserSprite},
    {"CanvasBottom", 160, 3, eSortingLayer::CANVAS_LOW, BACK, Layer::UserSprite},
    {"CanvasFade", 10, 11, eSortingLayer::CANVAS_HIGH, FADE, Layer::UserFade},
};
static_assert(std::size(CANVASES) == GameUpdate::eCanvasType::NUM);
}  // namespace

void GameUpdate::Create() {
    if (!m_Instance) SceneObject::Create("ObjGameUpdate")->Add<GameUpdate>();
    if (m_ObjPool) return;
    auto* pool = SceneObject::Create("ObjPool");
    pool->KeepOverScenes();
    m_ObjPool = pool->Add<GameObjectPool>();
}

void GameUpdate::Awake() {
    IsAccessRetry = false;
    Owner()->KeepOverScenes();
    m_Instance = this;
    m_Clock = New<GameClock>();
    m_WebView = New<GameWebView>(Owner());
    m_UiDialogMain = New<GameUiDialogMain>();
    m_UiLoadingMain = New<GameUiLoadingMain>();
    m_UiTouchEff = New<GameUiTouchEff>();
    m_LocalNotification = New<GameLocalNotification>();
    GameSound::Create();
    CreateUgui();
#ifdef DEVTOOLS
    UtilOnGui::Create();
#endif
    GameTuto::Create();
    GameVersion::InitApriVersion();
    m_InitCompFg = true;
}

void GameUpdate::Start() {
    m_UiLoadingMain->ContLoadMain();
    m_UiTouchEff->ContLoadMain();
    GameEventScriptMain::Create()->InitAll();
    GameUiCutSceneMain::Create();
    GameSound::Instance()->LoadAcb(GameSound::AcbType::SYS, GameSound::SoundCategory::SYSTEM, true);
    WebRequestManager::Instance()->SetRetryChkCallback(
        [self = Ref<GameUpdate>(this)] { return self ? self->ContAccessRetryCallback() : 2; });
}

void GameUpdate::CreateUgui() {
    Ref<Camera> cameras[std::size(CAMERAS)];
    for (size_t i = 0; i < std::size(CAMERAS); ++i) {
        const CameraRow& row = CAMERAS[i];
        auto* object = SceneObject::Create(row.name, Owner());
        object->SetLocalPosition({row.x, 0, 0});
        cameras[i] = object->Add<Camera>([&](Camera& camera) {
            camera.m_Clear = row.clear;
            camera.m_CullingMask = row.mask;
            camera.m_Depth = row.depth;
        });
    }
    for (int32_t i = 0; i < eCanvasType::NUM; ++i) {
        const CanvasRow& row = CANVASES[i];
        auto* object = SceneObject::CreateRect(row.name, Owner());
        object->SetLayer(row.layer);
        m_UguiCanvas[i] = object->Add<Canvas>([&](Canvas& canvas) {
            canvas.m_Camera = cameras[row.camera];
            canvas.m_PlaneDistance = row.planeDistance;
            canvas.m_SortingOrder = row.sortingOrder;
            canvas.m_SortingLayer = row.sortingLayer;
        });
        auto* anchor = SceneObject::CreateRect(UGUI_ANCHOR_NAME, object);
        anchor->SetLayer(row.layer);
        m_UguiAnchor[i] = anchor->GetRect();
        UpdateAnchorAdjust(i);
    }
    GameUiMoviePlayer::Create(SceneObject::CreateRect("MovieImageLayer"));
    CanvasInput::SetDragThreshold(ToInt(Screen::Dpi() / BASE_DPI * DRAG_THRESHOLD));
}

void GameUpdate::UpdateAnchorAdjust(int32_t type) {
    if (type < 0 || type >= eCanvasType::NUM || !m_UguiAnchor[type]) return;
    float x, y, width, height;
    SystemManager::GetAndroidSafeArea(x, y, width, height);
    if (width <= 0 || height <= 0) return;
    CanvasRect* rect = m_UguiAnchor[type];
    rect->SetAnchorMin({x / width, y / height});
    rect->SetAnchorMax({1 - x / width, 1});
    rect->SetSizeDelta({});
    rect->SetAnchoredPosition({});
}

void GameUpdate::Update() {
    if (::Clock::TimeScale() != m_GameSpeed) ::Clock::SetTimeScale(m_GameSpeed);
    if (m_GameSpeed != m_GameSpeedDef && ++m_CntGameSpeed > 4) {
        m_GameSpeed = m_GameSpeedDef;
        m_CntGameSpeed = -1;
    }
    m_Clock->ContUpdate();
    m_UiDialogMain->ContMain();
    m_UiLoadingMain->ContMain();
    m_UiTouchEff->ContMain();
    GameTuto::Instance()->ContUpdate();
    GameEventScriptMain::Instance()->ContUpdate();
    GameUiCutSceneMain::Instance()->ContUpdate();
    if (auto* movie = GameUiMoviePlayer::Instance()) movie->SetMoviePlayerUpdate();
    GameSound::Instance()->ContUpdate();
    ContCanvasUpdate();
    m_LocalNotification->ContWaitMain();
}

void GameUpdate::OnPause(bool paused) {
    m_LocalNotification->SetOnApplicationPause(paused);
    if (!paused) m_Clock->UpdateClientTimeZoneOffset();
}

void GameUpdate::OnDestroy() {
    m_BinLoadType = eBinLoadType::ENCRYPT_DOWNLOAD_AND_STORAGE;
    auto* sound = GameSound::Instance();
    sound->UnloadAcb(GameSound::AcbType::SYS);
    sound->UnloadSeDataTalk();
    sound->SetRelease();
}

void GameUpdate::SetGameSpeed(float speed) {
    m_GameSpeed = speed;
    m_CntGameSpeed = speed == m_GameSpeedDef ? -1 : 0;
}
float GameUpdate::GetFrameSec() { return ::Clock::FrameSeconds(); }

GameClock* GameUpdate::Clock() const { return m_Clock; }
GameWebView* GameUpdate::WebView() const { return m_WebView; }
GameLocalNotification* GameUpdate::LocalNotification() const { return m_LocalNotification; }

// --- Touch blocking

namespace {
void SetRaycasts(bool enable) {
    for (int32_t i = 0; i < GameUpdate::eCanvasType::NUM; ++i)
        if (Canvas* canvas = GameUpdate::UguiCanvas(static_cast<GameUpdate::eCanvasType>(i)))
            canvas->m_Raycast = enable || i == GameUpdate::eCanvasType::FADE;
}
}  // namespace

void GameUpdate::SetCanvasRaycastOffReq() {
    if (!m_CntCanvasRaycastOffEnable) return;
    m_CntCanvasRaycastOff = CANVAS_RAYCAST_OFF_FRM;
    if (!IsAccessRetry) SetRaycasts(false);  // at once: the back key is heard in this frame, too
}
void GameUpdate::SetCanvasRaycastOffEnable(bool enable) {
    m_CntCanvasRaycastOffEnable = enable;
    if (enable) return;
    m_CntCanvasRaycastOff = 0;
    SetRaycasts(true);
}
bool GameUpdate::IsCanvasRaycastEnable() {
    return std::ranges::any_of(m_UguiCanvas, [](auto& canvas) { return canvas && canvas->m_Raycast; });
}

void GameUpdate::ContCanvasUpdate() {
    // A window that does not stand yet covers nothing: a second touch of its button would open another one.
    if (!MenuMan::IsCurrentMenuReady()) SetCanvasRaycastOffReq();
    SetRaycasts(IsAccessRetry || !(GameManager::IsFadeAll() || m_CntCanvasRaycastOff > 0));
    if (m_CntCanvasRaycastOff > 0) --m_CntCanvasRaycastOff;
}

// --- The question whether a failed request is sent again

void GameUpdate::AskAccessRetry() {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogYesNo(eDialogSize::SIZE_S,
                                      OrFullDisk("通信に失敗しました。") +
                                          "\nリトライしますか？\n（いいえを選択した場合はタイトルに戻ります。）\n");
            dialog.SetCanvasChange(eCanvasType::FADE);  // above a fade, where it can be answered
        },
        this,
        [this](eUiBtnType answer) {
            // Others closed the question unanswered: it is asked again, but not over the error page.
            if (answer == eUiBtnType::None && !GameSceneBase::ChkErrorAccess() &&
                !MenuMan::FindStackType<ErrorPageStackBase>())
                return AskAccessRetry();
            m_RetryAnswer = answer == eUiBtnType::Yes ? eRetry::AGAIN : eRetry::GIVE_UP;
        });
}

int32_t GameUpdate::ContAccessRetryCallback() {
    if (!IsAccessRetry) {
        if (m_RetryCount == RETRY_MAX_COUNT) {
            m_RetryCount = 0;
            return eRetry::GIVE_UP;
        }
        ++m_RetryCount;
        m_RetryAnswer = eRetry::WAIT;
        IsAccessRetry = true;
        AskAccessRetry();
    }
    if (m_RetryAnswer == eRetry::WAIT) return eRetry::WAIT;
    if (m_RetryAnswer == eRetry::GIVE_UP) m_RetryCount = 0;
    IsAccessRetry = false;
    return m_RetryAnswer;
}

// --- Analytics

void GameUpdate::SetAdjustRequest(eAdjustType type, int32_t sub) {
    using A = AdjustManagerQeld;
    switch (type) {
        case eAdjustType::PAYMENT:
            return A::EventPayment(sub);
        case eAdjustType::TUTORIAL:
            return A::EventClearTutorial();
        case eAdjustType::JOIN_GUILD:
            return A::EventJoinGuild();
        case eAdjustType::GVG_BATTLE:
            return A::EventPlayGvGBattle();
        case eAdjustType::CLEAR_STORY:
            return A::EventClearStoryChapter(sub);
        case eAdjustType::AGREE_TO_TERMS:
            return A::EventAgreeToTermsOfUse();
        case eAdjustType::CHANGE_EQUIP:
            return A::EventChangeEquip();
        case eAdjustType::EDIT_PARTY:
            return A::EventEditStoryParty();
        case eAdjustType::CHARA_LEVEL_UP:
            return A::EventCharacterLevelUp();
        case eAdjustType::CHARA_LIMIT_BREAK:
            return A::EventCharacterLimitBreak();
        case eAdjustType::START_DOWNLOAD:
            return A::EventStartFirstDownload();
        case eAdjustType::COMP_DOWNLOAD:
            return A::EventCompleteFirstDownload();
        default:
            return;
    }
}
void GameUpdate::SetAdjustRequestUserLogin(eAdjustType type, const std::string& userId) {
    if (type == eAdjustType::LOGIN) AdjustManagerQeld::EventLogin(userId);
    if (type == eAdjustType::USER_REGIST) AdjustManagerQeld::EventUserRegist(userId);
}

// --- Downloaded files

void GameUpdate::DeleteFiles(const std::string& folder, std::initializer_list<const char*> endings, eDepth depth) {
    for (auto& path : ListFiles(folder)) {
        if (depth == eDepth::TOP && FolderOf(path) != folder) continue;
        if (endings.size() && std::ranges::none_of(endings, [&](auto* ending) { return path.ends_with(ending); }))
            continue;
        if (auto deleted = DeleteFile(path); !deleted) SetFileDeleteError(deleted.Error());
    }
}

namespace {
std::string StorageFolder() {
    std::string path = GameAddress::GetStoragePath();
    if (path.starts_with("file://")) path.erase(0, 7);
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}
}  // namespace

void GameUpdate::ContCleanCacheAll() {
    m_FileIoErrorFlg = false;
    ComAssetBundle::SetAssetBundleCleanCacheAll();
    DeleteFiles(CriDataMan::m_InstallFolder, {".acb", ".awb", ".usm", ".hca"}, eDepth::TOP);
    CriDataMan::DownloadAllBreak();
    DeleteFiles(StorageFolder(), {}, eDepth::ALL);
}
void GameUpdate::ContCleanCacheBinary() { DeleteFiles(StorageFolder(), {"bytes"}, eDepth::ALL); }
void GameUpdate::SetFileDeleteError(const std::string& error) {
    m_FileIoErrorFlg = true;
    m_FileIoError = error;
}

// --- ComUpdate

void ComUpdate::Create() {
    if (!m_Instance) SceneObject::Create("ObjComUpdate")->Add<ComUpdate>();
}
void ComUpdate::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
    ComInput::Create()->InitStart();
}
void ComUpdate::Update() {
    ComInput::Instance()->ContUpdate();
    auto* dialog = GameUiDialogMain::Instance();
    if (dialog && dialog->GetDialogCloseComp() && Application::TakePageFailure())
        Tell("ページを開けませんでした。\nブラウザーがあるかご確認ください。");
}
void ComUpdate::SetOpenBrowser(const std::string& address) { Application::OpenUrl(address); }
