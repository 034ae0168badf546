#include "framework/layout/LayoutUGUIUtility.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Texture.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/TextView.h"

bool LayoutUGUIUtility::SearchParentGameObject(const SceneObject* object,
                                               const std::function<bool(SceneObject*)>& callback) {
    for (auto* parent = object ? object->Parent() : nullptr; parent; parent = parent->Parent())
        if (callback(parent)) return true;
    return false;
}

void LayoutUGUIUtility::ShowSlice(RawImageEx* image, const TexUVListManager* atlases, const std::string& name) {
    Ptr<TexUVList> atlas;
    auto* slice = image && atlases ? atlases->GetTextureData(name, atlas) : nullptr;
    if (!slice) return;
    if (atlas->m_Texture) image->SetTexture(atlas->m_Texture);
    image->SetUvRect(MakeEngineUVRect(*slice));
}

namespace {
ViewBase* RootOf(SceneObject* object) {
    auto* runtime = object->Get<LayoutUGUIRuntime>();
    return runtime && runtime->m_layout ? runtime->m_layout->m_Root.Get() : nullptr;
}
void Detach(SceneObject* object) {
    object->SetParent(nullptr);
    object->SetLastSibling();
}
// The first object below with that name, whose parent and grandparent have the other names when those are given.
SceneObject* FindLayer(SceneObject& below, const std::string& id, const std::string& id2, const std::string& id3) {
    SceneObject* found = nullptr;
    below.ForAllBelow([&](SceneObject& object) {
        if (found || !object.GetRect() || object.Name() != id) return;
        auto* parent = object.Parent();
        if (!id2.empty()) {
            if (!parent || parent->Name() != id2) return;
            if (!id3.empty() && (!parent->Parent() || parent->Parent()->Name() != id3)) return;
        }
        found = &object;
    });
    return found;
}
}  // namespace

void LayoutUGUIUtility::AddView(SceneObject* parentObj, AbsoluteLayout* parentView, SceneObject* childObj,
                                bool anchorSetting) {
    if (!childObj) return;
    childObj->SetParent(parentObj);
    if (auto* root = RootOf(childObj); parentView && root) parentView->AddView(root);
    if (auto* rect = childObj->GetRect(); anchorSetting && rect) {
        rect->SetAnchors({0, 1});
        rect->SetPivot({0, 1});
    }
}

void LayoutUGUIUtility::RemoveView(SceneObject*, AbsoluteLayout* parentView, SceneObject* childObj,
                                   bool isTransSetParent) {
    if (!childObj) return;
    if (isTransSetParent) Detach(childObj);
    if (parentView) parentView->RemoveView(RootOf(childObj));
}

void LayoutUGUIUtility::RemoveView(SceneObject* childObj, bool isTransSetParent) {
    if (!childObj) return;
    if (isTransSetParent) Detach(childObj);
    auto* root = RootOf(childObj);
    if (root && root->Parent()) root->Parent()->RemoveView(root);
}

void LayoutUGUIUtility::AddLayout(SceneObject* childObj, SceneObject* parentObj, const std::string& layerId,
                                  const std::string& layerId2, const std::string& layerId3) {
    auto* layer = parentObj ? FindLayer(*parentObj, layerId, layerId2, layerId3) : nullptr;
    if (layer) return AddView(layer, nullptr, childObj, true);
    MissingParts::NotFound(parentObj, "object", layerId, layerId2, layerId3);
    MissingParts::Lost();
}

void LayoutUGUIUtility::RemoveLayout(SceneObject* childObj, SceneObject* parentObj, const std::string& layerId) {
    auto* layer = parentObj ? FindLayer(*parentObj, layerId, {}, {}) : nullptr;
    if (layer) RemoveView(layer, nullptr, childObj, true);
}

bool LayoutUGUIUtility::ApplyTextUGUI(const LayoutUGUIRuntime& runtime, const std::string& viewEXID) {
    return runtime.m_layout && ApplyTextUGUI(runtime, As<TextView>(runtime.m_layout->FindViewByExId(viewEXID)));
}
bool LayoutUGUIUtility::ApplyTextUGUI(const LayoutUGUIRuntime& runtime, TextView* textView) {
    auto* text = SearchComponent<CanvasText>(runtime, textView);
    if (text) text->SetText(textView->Text());
    return text != nullptr;
}

void LayoutUGUIUtility::SetImageRaycastTarget(SceneObject* object, bool enable) {
    for (auto* image : object->GetAllBelow<ImageBase>()) image->SetRaycastTarget(enable);
}
void LayoutUGUIUtility::SetTextRaycastTarget(SceneObject* object, bool enable) {
    for (auto* text : object->GetAllBelow<CanvasText>()) text->SetRaycastTarget(enable);
}

std::string LayoutUGUIUtility::GetViewIDFromUGUIName(const std::string& name) {
    size_t start = 0;
    while (name.compare(start, delimiter.size(), delimiter) == 0) start += delimiter.size();
    return name.substr(start, name.find(delimiter, start) - start);
}

Rect LayoutUGUIUtility::MakeEngineSpriteTextureRect(const Texture& texture, const TexUVData& uv) {
    Rect part = MakeEngineUVRect(uv);
    Vec2 size = texture.Size();
    return {part.x * size.x, part.y * size.y, part.width * size.x, part.height * size.y};
}
