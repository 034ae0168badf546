#include "ui/GameUiObject.h"

#include "assets/ComAssetBundle.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/sys/CachedResourcesManager.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/NewShape.h"
#include "framework/util/UtilResource.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObjectPool.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiPasteMarking.h"

using System = SystemManager;

// The letters in a layout's name, alone or with a digit from 1 to 9 behind them, between two "_".
const GameUiObject::AutoAnchorParam GameUiObject::AUTO_ANCHOR_PARAM_ARRAY[] = {
    {"_cc", AnchorPosition::CENTER_CENTER, false}, {"_cr", AnchorPosition::RIGHT_CENTER, false},
    {"_cl", AnchorPosition::LEFT_CENTER, false},   {"_tc", AnchorPosition::CENTER_TOP, false},
    {"_bc", AnchorPosition::CENTER_BOTTOM, false}, {"_tr", AnchorPosition::RIGHT_TOP, false},
    {"_br", AnchorPosition::RIGHT_BOTTOM, false},  {"_bl", AnchorPosition::LEFT_BOTTOM, false},
    {"_tl", AnchorPosition::LEFT_TOP, false},      {"_fr", AnchorPosition::RIGHT_TOP, true},
    {"_fl", AnchorPosition::LEFT_TOP, true},
};

namespace {
bool HasCode(const std::string& name, const std::string& code) {
    for (size_t at = name.find(code); at != name.npos; at = name.find(code, at + 1)) {
        size_t end = at + code.size();
        if (end < name.size() && name[end] >= '1' && name[end] <= '9') ++end;
        if (end < name.size() && name[end] == '_') return true;
    }
    return false;
}

bool IsShrunk() { return System::safeHeight < System::ScreenSize.y; }
float SafeFactor() { return IsShrunk() ? 1 - (System::ScreenSize.y - System::safeHeight) / System::ScreenSize.y : 1; }

SceneObject* AnchorOf(GameUiObject::eCanvasType layer) {
    CanvasRect* anchor = GameUpdate::UguiAnchor(layer);
    return anchor ? anchor->Owner() : nullptr;
}
}  // namespace

// --- Making

Ptr<GameUiObject> GameUiObject::Create(const std::string& path, eCanvasType layer, bool raycast,
                                       AnchorPosition anchorPos, bool scrAdjustScaleFlg, bool scrAdjustScaleWidthFlg,
                                       PoolType poolType, bool useChache) {
    const Placing placing{layer, raycast, anchorPos, scrAdjustScaleFlg, scrAdjustScaleWidthFlg};
    if (auto parked = Reuse(path, poolType, placing)) return parked;
    SceneObject* root = GameUiObjectPool::PopRoot(path, poolType);
    if (!root) {
        auto* cache = useChache ? CachedResourcesManager::Instance() : nullptr;
        auto* found = cache ? cache->LoadSync(path).Template() : UtilResource::Load(path);
        if (!found) LogError("there is no layout \"" + path + "\"");
        root = found ? found->Clone() : nullptr;
    }
    auto element = New<GameUiObject>();
    element->m_path = poolType == PoolType::None ? "" : path;
    element->m_poolType = poolType;
    element->CommonConstructor(root, placing);
    return element;
}

Ptr<GameUiObject> GameUiObject::CreateNoChache(const std::string& path, eCanvasType layer, bool raycast,
                                               AnchorPosition anchorPos, bool scrAdjustScaleFlg,
                                               bool scrAdjustScaleWidthFlg, PoolType poolType) {
    return Create(path, layer, raycast, anchorPos, scrAdjustScaleFlg, scrAdjustScaleWidthFlg, poolType, false);
}

void GameUiObject::Create(std::function<void(Ptr<GameUiObject>)> setter, const std::string& abName, eCanvasType layer,
                          bool raycast, AnchorPosition anchorPos, bool scrAdjustScaleFlg, bool scrAdjustScaleWidthFlg,
                          PoolType poolType, bool) {
    if (auto parked = Reuse(abName, poolType, {layer, raycast, anchorPos, scrAdjustScaleFlg, scrAdjustScaleWidthFlg}))
        return setter(parked);
    ComAssetBundle::LoadOnce(abName, Replace(abName, "_set", ""), [=](const Asset& asset) {
        if (asset.Template())
            setter(Create(asset.Template(), layer, raycast, anchorPos, scrAdjustScaleFlg, scrAdjustScaleWidthFlg));
    });
}

Ptr<GameUiObject> GameUiObject::Create(SceneObject* templateObject, eCanvasType layer, bool raycast,
                                       AnchorPosition anchorPos, bool scrAdjustScaleFlg, bool scrAdjustScaleWidthFlg) {
    auto element = New<GameUiObject>();
    element->CommonConstructor(templateObject ? templateObject->Clone() : nullptr,
                               {layer, raycast, anchorPos, scrAdjustScaleFlg, scrAdjustScaleWidthFlg});
    return element;
}

void GameUiObject::Prepare(const std::string& path, PoolType poolType, int32_t num) {
    GameUiObjectPool::Prepare(path, poolType, num);
}

// Without a root it counts as initialised, so that nobody waits for it.
void GameUiObject::CommonConstructor(SceneObject* root, Placing placing) {
    if (!root) return;
    m_Root = root;
    m_UguiRuntime = m_Root->Get<LayoutUGUIRuntime>();
    m_UiBase = m_Root->Get<UiMenuBase>();
    if (m_UiBase && m_UiBase->m_HasCacheList) {
        m_RawImageList = m_UiBase->m_RawImageList;
        m_HitOnlyList = m_UiBase->m_HitOnlyList;
        m_HasImageList = m_HasHitOnlyList = true;
    }
    if (m_UiBase)
        for (auto* marker : m_UiBase->Owner()->GetAllBelow<UiPasteTextMarking>()) m_TextViewList.push_back(marker);
    CollectButtons();
    if (placing.anchorPos == AnchorPosition::AUTO) placing.scrAdjustScaleFlg = AutoAnchor().isScrAdjustScale;
    AdjustScrollAreas(Place(placing), placing.scrAdjustScaleFlg, placing.scrAdjustScaleWidthFlg);
}

float GameUiObject::Place(const Placing& placing) {
    m_Root->SetParent(placing.layer == eCanvasType::NONE ? nullptr : AnchorOf(placing.layer));
    m_Root->SetActive(true);
    SetButtonUseEventCueue(false);
    if (!placing.raycast) SetRaycastTargetOffOtherButton();
    AnchorPosSet(placing.anchorPos);
    const float factor = placing.layer == eCanvasType::NONE ? 1 : SafeFactor();
    if (factor != 1) m_Root->SetLocalScale(m_Root->LocalScale() * factor);
    return factor;
}

// What was collected still holds, and lists still fit the screen.
Ptr<GameUiObject> GameUiObject::Reuse(const std::string& key, PoolType poolType, const Placing& placing) {
    auto parked = GameUiObjectPool::PopGameUiObject(key, poolType);
    if (!parked) return nullptr;
    if (auto* rect = parked->m_Root->GetRect()) rect->SetAnchoredPosition({});
    parked->Place(placing);
    parked->ReInitialize();
    return parked;
}
void GameUiObject::ReInitialize() {
    m_NextAnimList.clear();
    for (auto& button : m_ButtonList)
        if (button) button->ForceOffIdle();  // touchable, and no click is left over from before
    m_ButtonTouchEnableTempFg = false;
    if (m_UiBase) m_UiBase->ReInitialize();
}

void GameUiObject::CollectButtons() {
    if (m_UiBase && m_UiBase->m_HasCacheList)
        m_ButtonList = m_UiBase->m_ButtonList;
    else
        for (auto* button : m_Root->GetAllBelow<UiButtonAnimeBase>()) m_ButtonList.push_back(button);
    for (auto& button : m_ButtonList) {
        if (!button) continue;
        std::string path;
        SceneObject* top = m_UiBase ? m_UiBase->Owner() : m_Root.Get();
        for (auto* object = button->Owner(); object && object != top; object = object->Parent()) {
            std::string name = object->Name();
            size_t bracket = name.ends_with(')') ? name.rfind('(') : std::string::npos;
            if (bracket != std::string::npos && bracket > 0) name = Trim(name.substr(0, bracket));
            path = "/" + name + path;
        }
        m_ButtonMap[path] = button;
    }
}

bool GameUiObject::ChkInitLayout() const {
    return (!m_UiBase || m_UiBase->ChkInitLayout()) &&
           std::ranges::all_of(m_ButtonList, [](auto& button) { return !button || button->ChkInitLayout(); });
}
void GameUiObject::SetLayout(Layout*) {}
void GameUiObject::GetSafeAreaEx(float& x, float& y, float& width, float& height) {
    System::GetAndroidSafeArea(x, y, width, height);
}

// --- Placing

const GameUiObject::AutoAnchorParam& GameUiObject::AutoAnchor() const {
    for (auto& entry : AUTO_ANCHOR_PARAM_ARRAY)
        if (m_Root && HasCode(m_Root->Name(), entry.pattern)) return entry;
    return AUTO_ANCHOR_PARAM_ARRAY[0];
}

void GameUiObject::AnchorPosSet(AnchorPosition anchorPos) {
    static constexpr Vec2 POINTS[] = {{0.5f, 0.5f}, {1, 0.5f}, {0, 0.5f}, {0.5f, 1}, {0.5f, 0},
                                      {1, 1},       {1, 0},    {0, 0},    {0, 1},    VECTOR2_CENTER};
    CanvasRect* rect = m_Root ? m_Root->GetRect() : nullptr;
    if (!rect) return;
    if (anchorPos == AnchorPosition::AUTO) anchorPos = AutoAnchor().anchorPosition;
    rect->SetAnchorMin({0, 0});
    rect->SetAnchorMax({1, 1});
    if (anchorPos < 0 || anchorPos >= AnchorPosition::AUTO) return;
    rect->SetAnchors(POINTS[anchorPos]);
    rect->SetPivot(POINTS[anchorPos]);
    if (anchorPos != AnchorPosition::FIT) return;
    Vec2 size = rect->SizeDelta(), scale = System::AdjustScale, screen = System::ScreenSize;
    if (scale.x <= scale.y)
        m_Root->SetLocalScale({1, size.x / screen.x * scale.y, 1});
    else
        m_Root->SetLocalScale({size.y / screen.y * scale.x, 1, 1});
}

// Lists use the room that a screen of another shape than the layouts' has to spare.
namespace {
struct Room {
    Vec2 area, bars;
    float left = 0;
};
struct FittedLists {
    Ref<GameUiObject> owner;
    std::vector<Ref<ScrollArea>> areas;
    float factor;
    bool height, width;
    Room room;
};
std::vector<FittedLists> g_FittedLists;

Room RoomToSpare(GameUiObject& owner, float factor, bool height, bool width) {
    const Vec2 scale = System::AdjustScale, screen = System::ScreenSize, base = System::BaseScreenSize;
    if (height && scale.x < scale.y) {
        const float rest = (screen.y - factor * base.y * scale.x) / (factor * scale.x);
        auto* rect = owner.Root()->GetRect();
        const Vec2 grow{0, rest - rest * (rect->AnchorMax().y - rect->AnchorMin().y)};
        return {grow, grow};
    }
    if (!width || scale.y >= scale.x) return {};
    const float rest = 1 / factor * (screen.x - base.x * scale.y) / scale.y;
    if (height) {
        const float left = System::safeX * scale.x;
        return {{rest + left, System::safeY + 10}, {rest + left, System::safeY + 10}, left};
    }
    const Vec2 grow{rest - (screen.x - (System::safeX + System::safeWidth)), 0};
    return {grow, grow};
}

void Fit(FittedLists& lists) {
    GameUiObject& owner = *lists.owner;
    const Room room = RoomToSpare(owner, lists.factor, lists.height, lists.width),
               before = std::exchange(lists.room, room);
    const Vec2 area = room.area - before.area, bars = room.bars - before.bars;
    if (area == Vec2() && bars == Vec2()) return;
    for (auto& one : lists.areas) {
        if (!one) continue;
        const Vec3 at = one->Owner()->LocalPosition();
        if (room.left != before.left) one->Owner()->SetLocalPosition({at.x - room.left + before.left, at.y, 0});
        const auto stretch = [](Component* part, Vec2 by) {
            if (part) part->Owner()->GetRect()->SetSizeDelta(part->Owner()->GetRect()->SizeDelta() + by);
        };
        stretch(one.Get(), area);
        stretch(one->m_VerticalBar, {0, bars.y});
        stretch(one->m_HorizontalBar, {bars.x, 0});
        if (auto* support = one->Get<LayoutUGUIScrollSupport>()) {
            support->m_range = support->m_range + area;
            support->EndAddView();
        }
    }
}
}  // namespace

void GameUiObject::AdjustScrollAreas(float factor, bool height, bool width) {
    if (!height && !width) return;
    auto areas = m_Root->GetAllBelow<ScrollArea>(eSearch::ACTIVE);
    if (areas.empty() && m_UiBase && m_UiBase->ScrollSp()) areas = m_UiBase->ScrollSp()->Owner()->GetAll<ScrollArea>();
    if (areas.empty()) return;
    static const NewShape again([] {
        std::erase_if(g_FittedLists, [](auto& lists) { return !lists.owner || !lists.owner->Root(); });
        for (auto& lists : g_FittedLists) Fit(lists);
    });
    Fit(g_FittedLists.emplace_back(FittedLists{this, {areas.begin(), areas.end()}, factor, height, width, {}}));
}

void GameUiObject::ResetScale() {
    if (m_Root && IsShrunk()) m_Root->SetLocalScale(1);
}

void GameUiObject::SetCanvasType(eCanvasType layer) {
    if (!m_Root) return;
    if (layer == eCanvasType::NONE) {
        ResetScale();
        m_Root->SetParent(nullptr);
        return;
    }
    bool onLayer = false;
    for (int32_t i = 0; i < eCanvasType::NUM; ++i)
        onLayer |= m_Root->Parent() && m_Root->Parent() == AnchorOf(static_cast<eCanvasType>(i));
    if (IsShrunk() && !onLayer) m_Root->SetLocalScale(SafeFactor());
    m_Root->SetParent(AnchorOf(layer));
}

// --- The end

void GameUiObject::SetRelease() {
    if (m_poolType == PoolType::None) return ForceRelease();
    SetRaycastTargetTempRecover();  // windows close with their touches off
    ResetScale();
    LayoutUGUIUtility::RemoveView(m_Root, false);  // it may still hang in another element's view
    GameUiObjectPool::PushGameUiObject(this);
}

void GameUiObject::ForceRelease() {
    if (!m_Root) return;
    for (auto& image : Images()) {
        if (!image) continue;
        image->SetAlphaTexture(nullptr);
        image->m_MaterialMul = image->m_MaterialAdd = nullptr;
        image->SetTexture(nullptr);
        image->SetMaterial(nullptr);
    }
    m_Root->Destroy();
}
