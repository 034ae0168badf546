#pragma once
#include "engine/canvas/CanvasRect.h"
#include "framework/layout/LayoutUGUIRuntime.h"

class RawImageEx;
class AbsoluteLayout;
class TextView;
using IAlphaTexture = ImageBase;

// Hangs layouts into layouts: their canvas objects and their view trees together. "None" for objects that are given as
// optional is nullptr.
class LayoutUGUIUtility {
public:
    static constexpr std::string_view delimiter = " (";  // between a view's id and its type in object names

    template <class T>
    static T* GetParentComponent(const SceneObject* object) {  // of the nearest ancestor, the object itself left out
        auto* parent = object ? object->Parent() : nullptr;
        return parent ? parent->GetAbove<T>() : nullptr;
    }
    static LayoutUGUIRuntime* GetParentRuntime(const SceneObject* object) {
        return GetParentComponent<LayoutUGUIRuntime>(object);
    }
    static bool SearchParentGameObject(const SceneObject* object, const std::function<bool(SceneObject*)>& callback);

    static void AddView(SceneObject* parentObj, AbsoluteLayout* parentView, SceneObject* childObj, bool anchorSetting);
    static void RemoveView(SceneObject* parentObj, AbsoluteLayout* parentView, SceneObject* childObj,
                           bool isTransSetParent);
    static void RemoveView(SceneObject* childObj, bool isTransSetParent = true);
    static void AddLayout(SceneObject* childObj, SceneObject* parentObj, const std::string& layerId,
                          const std::string& layerId2 = {}, const std::string& layerId3 = {});
    static void RemoveLayout(SceneObject* childObj, SceneObject* parentObj, const std::string& layerId);

    static bool ApplyTextUGUI(const LayoutUGUIRuntime& runtime, const std::string& viewEXID);
    static bool ApplyTextUGUI(const LayoutUGUIRuntime& runtime, TextView* textView);

    template <class T>
    static T* SearchComponent(const LayoutUGUIRuntime& runtime, const ViewBase* view) {
        auto* rect = runtime.FindRectTransform(view);
        return rect ? rect->Get<T>() : nullptr;
    }
    template <class T>
    static std::vector<T*> SearchComponentsInChildren(const LayoutUGUIRuntime& runtime, const ViewBase* view) {
        auto* rect = runtime.FindRectTransform(view);
        return rect ? rect->Owner()->template GetAllBelow<T>() : std::vector<T*>();
    }

    static void SetImageRaycastTarget(SceneObject* object, bool enable);
    static void SetTextRaycastTarget(SceneObject* object, bool enable);
    static std::string GetViewIDFromUGUIName(const std::string& name);

    // A slice counts from the texture's upper left corner, the engine from the lower left one.
    static Rect MakeEngineUVRect(const TexUVData& uv) { return {uv.u, 1 - uv.v - uv.height, uv.width, uv.height}; }
    static Rect MakeEngineUVRect(const TexUVData* uv) { return uv ? MakeEngineUVRect(*uv) : Rect{0, 0, 1, 1}; }
    // Shows another picture of the layout's atlases; what they lack changes nothing.
    static void ShowSlice(RawImageEx* image, const TexUVListManager* atlases, const std::string& name);
    static Rect MakeEngineSpriteTextureRect(const Texture& texture, const TexUVData& uv);  // pixels
};
