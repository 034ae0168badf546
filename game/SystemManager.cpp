#include "framework/sys/SystemManager.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/scene/ScenePlayer.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/events/NetScratchGameCache.h"
#include "features/events/NetTowerCache.h"
#include "features/legion/LegionMgr.h"
#include "features/raid/NetRaidCache.h"
#include "features/ranking/NetRankingCache.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/gfx/RenderManager.h"
#include "framework/sys/CachedResourcesManager.h"
#include "framework/sys/DebugLog.h"
#include "framework/sys/ResourcesManager.h"
#include "framework/util/GameSetting.h"
#include "framework/util/NewShape.h"
#include "framework/util/OfPlayer.h"
#include "net/web/FileLoader.h"
#include "net/web/WebRequestManager.h"
#include "platform/Platform.h"
#include "ui/GameUiObjectPool.h"
#include "ui/InputManager.h"
#include "ui/SpinePool.h"

namespace {
template <class T>
void MakeAnew() {
    if (!T::HasInstance()) return;
    T::Instance()->Owner()->Destroy();
    T::Create();
}
}  // namespace

void SystemManager::Create() {
    if (mInstance) return;
    for (auto* group : SystemConst::DebugGroup::All) DebugLog::AddGroup(group);
    SceneObject::Create("SystemManager")->Add<SystemManager>();
    BinaryEncryptFg = true;
}

void SystemManager::Awake() {
    Owner()->KeepOverScenes();
    mInstance = this;
    Platform::Create();
    Application::SetFrameRate(100);
    mSystemGroupObject = SceneObject::Create("WyxSys");
    mSystemGroupObject->KeepOverScenes();
    AddToSystemGroup(Owner());
    ResetGcMemoryProfile();
    DoUpdate = nullptr;
    SetIPhoneX(false);
    SetAndroidSafeArea(DeviceInfo::Name());

    // Later ones may use earlier ones while they are made.
    AddToSystemGroup(InputManager::Create());
    AddToSystemGroup(PostRenderManager::Create());
    AddToSystemGroup(UrlRequestManager::Create());
    AddToSystemGroup(WebRequestManager::Create());
    AddToSystemGroup(PoolMan::Create());
    FileLoader::Create();
    RenderManager::Create("RenderManager");
    ResourcesManager::Instance()->Initialize();
    CachedResourcesManager::Instance()->Initialize();
    NetRaidCache::Create();
    NetRankingCache::Create();
    NetTowerCache::Create();
    NetScoutArenaCache::Create();
    NetScratchGameCache::Create();
    static const PlayerHook forget([](PlayerHook&) {
        MakeAnew<NetRaidCache>(), MakeAnew<NetRankingCache>(), MakeAnew<NetTowerCache>();
        MakeAnew<NetScoutArenaCache>(), MakeAnew<NetScratchGameCache>();
    });
    GameUiObjectPool::Create();
    SpinePool::Create();
    LegionMgr::Create();
}

void SystemManager::Update() {
    gcCheckTime += Clock::FrameSeconds();
    if (gcCheckTime > 3) ResetGcMemoryProfile();
    int64_t used = Application::AllocatedMemory();
    gcMaxUseMemorySize = std::max(gcMaxUseMemorySize, used);
    gcMinUseMemorySize = std::min(gcMinUseMemorySize, used);
    UpdateScreenSize();
    if (auto* loader = FileLoader::Instance()) loader->Update();
    if (DoUpdate) DoUpdate();
}

void SystemManager::AddToSystemGroup(SceneObject* object) {
    if (object && mSystemGroupObject) object->SetParent(mSystemGroupObject);
}
bool SystemManager::IsExistGameObject(const std::string& name) { return ScenePlayer::Find("WyxSys/" + name); }

void SystemManager::GetAndroidSafeArea(float& x, float& y, float& width, float& height) {
    x = safeX, y = safeY, width = safeWidth, height = safeHeight;
}

void SystemManager::SetIPhoneX(bool flag) {
    iPhoneXFlg = flag;
    BaseScreenSize = {1334, 750};
    UpdateScreenSize();
}

void SystemManager::ResetGcMemoryProfile() {
    gcCheckTime = 0;
    gcMinUseMemorySize = 9999999999;
    gcMaxUseMemorySize = 0;
}

void SystemManager::UpdateScreenSize() {
    Vec2 screen(Screen::Width(), Screen::Height());
    if (screen.x <= 0 || screen.y <= 0) return;  // minimised: the last figures stay
    auto aspect = [](Vec2 size) { return std::nearbyint(size.x / size.y * 100) / 100; };
    BaseScreenHalfSize = BaseScreenSize * 0.5f;
    BaseAspect = aspect(BaseScreenSize);
    const bool changed = std::exchange(ScreenSize, screen) != screen;
    ScreenHalfSize = ScreenSize * 0.5f;
    ScreenAspect = aspect(ScreenSize);
    AdjustScale = {ScreenSize.x / BaseScreenSize.x, ScreenSize.y / BaseScreenSize.y};
    AdjustInvScale = {1 / AdjustScale.x, 1 / AdjustScale.y};
    bool wider = BaseAspect < ScreenAspect;
    AppEnv::letterBoxDirection = wider ? AppEnv::LetterBoxDirection::LeftRight : AppEnv::LetterBoxDirection::TopBottom;
    AdjustScaleValue = wider ? AdjustScale.x : AdjustScale.y;
    AdjustScaleInvValue = 1 / AdjustScaleValue;
    if (!changed) return;
    SetAndroidSafeArea(DeviceInfo::Name());
    RenderManager::UpdateParameter();
    NewShape::Tell();
}

void SystemManager::SetAndroidSafeArea(const std::string& deviceName) {
    struct DeviceSafeArea {
        const char *device_name, *exclusion_name;
        int32_t InsetLeft, InsetRight, InsetTop, InsetBottom;
    };
    static constexpr DeviceSafeArea devices[] = {
        {"test", "exclusion", 0, 0, 0, 0},        {"Pixel 3 XL", "exclusion", 60, 60, 0, 0},
        {"Pixel 3", "exclusion", 50, 50, 0, 0},   {"Pixel 4 XL", "exclusion", 100, 100, 0, 0},
        {"Pixel 4", "exclusion", 100, 100, 0, 0},
    };
    Rect area = Screen::SafeArea();
    float width = Screen::Width(), height = Screen::Height();
    safeX = area.x, safeWidth = area.width;
    safeY = height - area.YMax(), safeHeight = area.height;
    auto has = [&](const char* part) { return deviceName.find(part) != std::string::npos; };
    for (auto& device : devices) {
        if (!has(device.device_name) || has(device.exclusion_name)) continue;
        safeX = device.InsetLeft;
        safeWidth = width - device.InsetRight - device.InsetLeft;
        safeY = device.InsetTop;
        safeHeight = height - device.InsetBottom - device.InsetTop;
        return;
    }
}

SceneObject* PoolMan::Create() {
    if (auto* found = ScenePlayer::Find("PoolMan")) return found;
    auto* object = SceneObject::Create("PoolMan");
    object->Add<PoolMan>();
    return object;
}
