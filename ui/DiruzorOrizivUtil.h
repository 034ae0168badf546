#pragma once
#include "engine/canvas/EventTrigger.h"
#include "framework/screen/GameUpdateTypes.h"

class CanvasRect;
class CanvasText;
class CardILayout;
class CardItemLayout;
class GameUiObject;
class Texture;
class UiDLTexture;
struct BannerList;

// Small helpers of many screens: for lists of elements, for scene objects, and the measures of the batting centre.
// Entries and arguments may be missing.
class DiruzorOrizivUtil {
public:
    using eCanvasType = GameUpdateTypes::eCanvasType;
    using UiList = std::vector<Ptr<GameUiObject>>;
    using Names = std::vector<std::string>;

    // --- Lists of elements
    static UiList UiCreate(const Names& paths, eCanvasType canvas_type = eCanvasType::NONE);
    template <class F>
    static void UiForeach(const UiList& objs, F action) {
        for (size_t i = 0; i < objs.size(); ++i)
            if (objs[i]) action(static_cast<int32_t>(i), *objs[i]);
    }
    template <class F>
    static bool UiForeachAnd(const UiList& objs, F test) {
        for (size_t i = 0; i < objs.size(); ++i)
            if (objs[i] && !test(static_cast<int32_t>(i), *objs[i])) return false;
        return true;
    }
    static void UiSetInOutLayer(const UiList& objs, const Names& names);
    static void UiFadeIn(const UiList& objs, eCanvasType canvas_type);
    static void UiFadeOut(const UiList& objs);
    static void UiFadeIn_Go(const UiList& objs, eCanvasType canvas_type);
    static void UiFadeIn_Go(const UiList& objs);
    static void UiFadeOut_Go(const UiList& objs);
    static bool UiIsFadeEnd(const UiList& objs, const Names& names);

    static bool UiIsReady(const UiList& objs);
    static bool UiIsReady(const GameUiObject* obj);
    static bool UiIsReady(const CardItemLayout* cardItem);
    static bool UiIsReady(const std::vector<Ptr<CardItemLayout>>& cardItems);
    static bool UiIsReady(const CardILayout* cardIcon);
    static bool UiIsReady(const std::vector<Ptr<CardILayout>>& cardIcons);
    static bool UiIsReady(const UiDLTexture* texture);

    static void UiSetBgTexture(GameUiObject* obj, const UiDLTexture* texture);
    // Shows it there when it has come, if `ui` is still there by then.
    static Ptr<UiDLTexture> LoadBackground(GameUiObject& ui, const std::string& bundle);
    static Vec2 UiGetCellSize(GameUiObject* obj);
    static void UiSetGaugeAnim(GameUiObject* obj, const std::string& layer, const std::string& labelMin,
                               const std::string& labelMax, float rate);
    static CanvasRect* GetUguiAnchor(eCanvasType canvas_type);
    static CanvasRect* GetUiAnchorGame() { return GetUguiAnchor(eCanvasType::UI); }
    static CanvasRect* GetUIAnchorDebug();

    // --- Dialogs and banners
    static bool IsGameUiDialogReady();
    static bool OpenEventClosedDialog();  // goes home when it is closed
    static Names GetPlayTutorialImageList();
    static void OpenPlayTutorialWindow();
    static bool IsBannerValidTransition(const BannerList* banner);
    static std::string GetItemName(int32_t item_id);

    // --- Scene objects
    static void SafeSetActive(SceneObject* object, bool flag) {
        if (object) object->SetActive(flag);
    }
    static void SafeSetActive(Component* component, bool flag) {
        if (component) component->Owner()->SetActive(flag);
    }
    static void SafeSetText(CanvasText* text, const std::string& message);
    template <class T>
    static void SafeDestroy(Ref<T>& held) {  // an object, or the object of a component
        T* alive = std::exchange(held, nullptr).Get();
        if (!alive) return;
        if constexpr (std::is_same_v<T, SceneObject>)
            alive->Destroy();
        else
            alive->Owner()->Destroy();
    }
    static void SafeDestroyArray(std::vector<Ref<SceneObject>>& objects);
    static void SafeReleaseArray(std::vector<Ptr<CardItemLayout>>& cardItems);
    static void SafeRelease(Ptr<CardItemLayout>& cardItem);
    static SceneObject* FindSceneObject(SceneObject* root, const std::string& name);
    static SceneObject* FindSceneObject(SceneObject* root, const std::string& parentName, const std::string& name) {
        return FindSceneObject(FindSceneObject(root, parentName), name);
    }
    template <class T>
    static T* FindComponent(SceneObject* root, const std::string& name) {
        if (!root) return nullptr;
        if (T* found = root->Name() == name ? root->Get<T>() : nullptr) return found;
        for (auto& child : root->Children())
            if (T* found = FindComponent<T>(child, name)) return found;
        return nullptr;
    }
    template <class T>
    static T* FindComponent(SceneObject* root, const std::string& parentName, const std::string& name) {
        return FindComponent<T>(FindSceneObject(root, parentName), name);
    }
    static void SetLayerRecursive(SceneObject* object, int32_t layer) {
        if (object) object->SetLayerBelow(layer);
    }
    static EventTrigger* NeedEventTrigger(SceneObject* object);
    static void SetEventTriggerEntry(EventTrigger* trigger, ePointerEvent eventType, EventTrigger::Callback action) {
        if (trigger) trigger->Add(eventType, std::move(action));
    }

    // --- The strike zone: nine cells, numbered from 1 row by row from the upper left
    static Vec3 ConvertStrikeZoneIdx(int32_t n);
    static Vec3 ConvertStrikeZoneOfs(float x, float y);
    static Vec3 ConvertStrikeZonePos(float x, float y);
    static Vec3 ConvertStrikeZoneIdxToWorldPos(int32_t n);
    static float ConvSpeedKMHtoMS(float kmh) { return kmh * 1000 / 3600; }
    static float ConvSpeedMStoKMS(float ms) { return ms * 60 * 60 / 1000; }  // kilometres an hour
    // The real roots of a x^2 + b x + c = 0, the larger first; false when there are none.
    static bool QuadraticFormula(float& x0, float& x1, float a, float b, float c);
};
