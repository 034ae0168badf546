/*
 * Takes one layout from its files to the screen as a small state machine. LoadLayout asks the
 * loader for the files, Step waits for them, creates the view tree, binds its views to scene
 * objects and lets the pasted scripts initialise; from then on Update advances animations and
 * colours once per frame. Run enters a state and steps it at once, so stages that need no waiting
 * follow each other within one call. A layout hung in another one is bound here but updated by the
 * outer runtime.
 */
#include "framework/layout/LayoutUGUIRuntime.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutLoader.h"
#include "framework/layout/LayoutUGUIScriptBase.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/UguiInfo.h"
#include "framework/sys/CachedResourcesManager.h"
#include "framework/sys/FontManager.h"

namespace {
// Walks both trees in step and pairs views by position, so the target must have the same shape as
// the source, as a fresh deep clone has. BindByIndex finds a view's object by these indexes.
void CopyIndexes(const AbsoluteLayout& from, AbsoluteLayout& to) {
    for (size_t i = 0; i < from.m_List.size(); ++i) {
        to.m_List[i]->RTIndex = from.m_List[i]->RTIndex;
        if (auto* inner = from.m_List[i]->AsContainer()) CopyIndexes(*inner, *to.m_List[i]->AsContainer());
    }
}
}  // namespace

LayoutUGUIRuntime::LayoutUGUIRuntime() : m_layoutLoader(New<LayoutLoader>()) {}
// A template that holds its layout gives each copy one of its own, so that there is nothing to load.
LayoutUGUIRuntime::LayoutUGUIRuntime(const LayoutUGUIRuntime& other)
    : Component(other), LayoutUGUISettings(other), m_layoutLoader(New<LayoutLoader>()) {
    // Without a layout the copy takes over just the settings and loads its files itself. In both
    // cases the binding list, script count and state keep their initial values, so the copy goes
    // through binding and script start anew.
    if (!other.m_layout) return;
    m_layout = other.m_layout->DeepClone();
    CopyIndexes(*other.m_layout->m_Root, *m_layout->m_Root);
    m_uvMan = New<TexUVListManager>();
    if (other.m_uvMan) m_uvMan->m_ListList = other.m_uvMan->m_ListList;
}
LayoutUGUIRuntime::~LayoutUGUIRuntime() = default;

void LayoutUGUIRuntime::Start() {
    if (!m_isLayoutAutoLoad) return;
    LoadLayout();
    m_Started = true;
}

void LayoutUGUIRuntime::OnDestroy() {
    m_layoutLoader->Destroy();
    if (!m_layout) return;
    // A layout that hung in another one leaves it with its objects.
    if (auto* parent = m_layout->m_Root->Parent()) parent->RemoveView(m_layout->m_Root);
}

void LayoutUGUIRuntime::LoadLayout() {
    // A layout that is already there, as in a copy of a template, needs binding but no files. An
    // empty path comes here too and gets an empty layout from ConnectUguiInfo.
    if (m_layout || m_layoutPath.empty()) {
        ConnectUguiInfo();
        return Run(eUpdater::PreStart);
    }
    // The path is changed in the field itself, because CreateLayout later asks the loader for the
    // layout under the name loaded here. Layout/f/plain becomes Layout/f/plain.pxl.
    m_layoutPath += ".pxl";
    std::vector<std::string> paths{m_layoutPath};
    paths.insert(paths.end(), m_uvlistPathList.begin(), m_uvlistPathList.end());
    if (!m_animListPath.empty()) {
        m_animListPath = Replace(m_animListPath, "_animlist", ".pxa");
        paths.push_back(m_animListPath);
    }
    if (m_BundleLoad) {
        // The bundle is named after the object without its copy suffix: menu(Clone) gives
        // menu_set. A name without the suffix is taken whole, since find then returns npos.
        auto& name = ObjectName();
        m_layoutLoader->Load(nullptr, name.substr(0, name.find("(Clone)")) + "_set", paths);
    } else if (auto* loader = CachedResourcesManager::Instance()) {
        m_layoutLoader->Load(loader, paths);
    }
    Run(eUpdater::Load);
}

void LayoutUGUIRuntime::Run(eUpdater updater) {
    m_updater = updater;
    Step();
}

void LayoutUGUIRuntime::Update() {
    if (!std::exchange(m_Started, false)) Step();  // the first frame's step was done in Start
}

void LayoutUGUIRuntime::Step() {
    switch (m_updater) {
        case eUpdater::Idle:
            break;
        case eUpdater::Load:
            if (m_layoutLoader->IsLoading()) break;
            if (!m_layout) CreateLayout();
            ConnectUguiInfo();
            Run(eUpdater::PreStart);
            break;
        case eUpdater::PreStart:
            PreStart();
            break;
        case eUpdater::Update:
            if (!m_layout || m_layout->m_Root->Parent()) break;  // the outer layout's runtime does it
            m_layout->UpdateAllAnimation(Clock::FrameSeconds() * m_timeScale * s_CommonTimeScale);
            m_layout->UpdateAll(OuterColor());
            for (auto& bar : m_Scrollbars) bar->UpdateColor();
            break;
    }
}

// One that was put into another layout's objects fades with them.
Color LayoutUGUIRuntime::OuterColor() {
    auto* holder = Owner()->Parent();
    // The view is searched for only after the parent object has changed, as the climb below goes
    // through m_uguiList at each level.
    if (m_Holder.Get() != holder) {
        auto* outer = LayoutUGUIUtility::GetParentRuntime(Owner());
        // Returning before m_Holder is recorded makes the next frame try again, when the outer
        // layout may be ready.
        if (outer && !outer->IsReady()) return m_testColor;
        m_Holder = holder;
        m_HolderView = nullptr;
        for (auto* at = holder; outer && !m_HolderView && at != outer->Owner(); at = at->Parent())
            m_HolderView = outer->FindViewBase(at->GetRect());
    }
    // Only alpha is taken over: 0.8 here and 0.5 in the holder's view give 0.4. Without such a
    // view the colour passes unchanged.
    return m_HolderView ? m_testColor.WithAlpha(m_testColor.a * m_HolderView->currentCol().a) : m_testColor;
}

void LayoutUGUIRuntime::CreateLayout() {
    auto font = std::make_shared<FontInfo>();
    font->font = m_font;
    font->size = 1;
    // Animations need the view tree, so they are set only if it could be created. Where m_layout
    // is still null afterwards, ConnectUguiInfo puts in an empty one.
    if (m_layoutLoader->CreateLayout(m_layoutPath, m_uvlistPathList, font, m_layout, m_uvMan))
        m_layoutLoader->SettingAnimation(*m_layout, m_animListPath);
    m_layoutLoader->Clear();
}

void LayoutUGUIRuntime::ConnectUguiInfo() {
    if (!m_layout) m_layout = New<::Layout>();
    if (!m_uvMan) m_uvMan = New<TexUVListManager>();
    // Binding is done once: ResetUguiInfo clears the flag to bind again, and SetUguiInfoList sets
    // it to keep the list it was given. The animations below restart on every call.
    if (!m_IsConnected) {
        m_IsConnected = true;
        if (!m_RectTransforms.empty())
            BindByIndex(*m_layout->m_Root);
        else
            BindByName(*Owner(), *m_layout->m_Root);
    }
    m_layout->StartAllAnimDefault();
    m_layout->StartAllAnimDecoLoop();
}

void LayoutUGUIRuntime::BindByIndex(AbsoluteLayout& container) {
    auto rectAt = [this](int32_t index) {
        // A negative or too large index means that the view has no object; its children are still
        // visited.
        return index >= 0 && index < static_cast<int32_t>(m_RectTransforms.size()) ? m_RectTransforms[index].Get()
                                                                                   : nullptr;
    };
    for (auto& view : container.m_List) {
        auto* inner = view->AsContainer();
        if (auto* rect = rectAt(view->RTIndex)) {
            if (inner && inner->IsMaskView())
                m_uguiList.push_back(New<UguiInfoMask>(view, rect));
            else
                m_uguiList.push_back(New<UguiInfo>(view, rect));
        }
        if (!inner) continue;
        if (auto* scroll = As<ScrollView>(inner)) {
            // The bars come from the scroll view's own indexes, where 0 counts as unset although
            // it is valid for a view. In that case the bars of the scroll area on the bound object
            // are used.
            auto* area = scroll->UguiInfo() ? scroll->UguiInfo()->RectTrans()->Get<ScrollArea>() : nullptr;
            for (auto [index, own] : {std::pair{scroll->RTIndexBarH, area ? area->m_HorizontalBar.Get() : nullptr},
                                      {scroll->RTIndexBarV, area ? area->m_VerticalBar.Get() : nullptr}})
                if (auto* bar = index > 0 ? rectAt(index) : own ? own->Owner()->GetRect() : nullptr)
                    BindScrollbar(*view, *bar);
        }
        BindByIndex(*inner);
    }
}

void LayoutUGUIRuntime::BindScrollbar(ViewBase& view, CanvasRect& rect) {
    auto bar = New<UguiInfoScrollbar>(&view, &rect);
    m_Scrollbars.push_back(bar);
    m_uguiList.push_back(bar);
}

void LayoutUGUIRuntime::BindByName(SceneObject& parent, AbsoluteLayout& container) {
    for (auto& object : parent.Children()) {
        auto& name = object->Name();
        // The id is the part of the object's name before the delimiter: one (AbsoluteLayout)
        // belongs to the view one. Of several views with the same id the first is taken.
        auto id = std::string_view(name).substr(0, name.find(LayoutUGUIUtility::delimiter));
        auto& views = container.m_List;
        auto found = std::find_if(views.begin(), views.end(), [&](auto& view) { return view->m_ID == id; });
        auto* rect = object->GetRect();
        // An object without a matching view or a rect is passed over with everything below it.
        if (found == views.end() || !rect) continue;
        ViewBase* view = *found;
        SceneObject* holder = object;
        if (Contains(name, "ScrollbarH") || Contains(name, "ScrollbarV")) {
            BindScrollbar(*view, *rect);
        } else if (Contains(name, "MaskView")) {
            m_uguiList.push_back(New<UguiInfoMask>(view, rect));
            // The content of a mask hangs below the mask's first child, so the search goes on
            // there.
            holder = object->Child(0);
        } else {
            m_uguiList.push_back(New<UguiInfo>(view, rect));
        }
        auto* inner = view->AsContainer();
        if (inner && holder) BindByName(*holder, *inner);
    }
}

void LayoutUGUIRuntime::GatherPasted() {
    m_PastedComponents.clear();
    for (auto* component : Owner()->GetAllBelow<Component>())
        if (As<ILayoutUGUIPaste>(component)) m_PastedComponents.push_back(component);
}

void LayoutUGUIRuntime::PreStart() {
    if (m_PastedComponents.empty()) GatherPasted();
    while (m_initFromLayoutCount < m_PastedComponents.size()) {
        // Counted before it runs: one that raises an error does not keep the others waiting.
        auto* script = As<ILayoutUGUIPaste>(m_PastedComponents[m_initFromLayoutCount++]);
        if (!script || script->InitializeFromLayout(m_layout, m_uvMan)) continue;
        // The refusing script is counted back and asked again next frame, while those before it
        // are not. With the answers true, false the count goes 1, 2, 1.
        --m_initFromLayoutCount;
        return;
    }
    m_IsReady = true;
    Run(m_isAutoStart ? eUpdater::Update : eUpdater::Idle);
}

CanvasRect* LayoutUGUIRuntime::FindRectTransform(const ViewBase* view) const {
    return view && view->UguiInfo() ? view->UguiInfo()->RectTrans() : nullptr;
}

ViewBase* LayoutUGUIRuntime::FindViewBase(const CanvasRect* rect) const {
    for (auto& info : m_uguiList)
        if (rect && info->m_rectTrans.Get() == rect) return info->m_view;
    return nullptr;
}

void LayoutUGUIRuntime::ResetUguiInfo() {
    // m_Scrollbars refers to entries of m_uguiList, so both are emptied together. Scripts are not
    // asked again, but the default animations restart.
    m_uguiList.clear();
    m_Scrollbars.clear();
    m_IsConnected = false;
    ConnectUguiInfo();
}

void LayoutUGUIRuntime::SetActiveChildren(bool active) { Owner()->SetActiveChildren(active); }

void LayoutUGUIRuntime::PasteTexture(const std::vector<TextureSet>& sets) {
    for (auto* image : Owner()->GetAllBelow<ImageBase>()) {
        // With split textures the set's main texture is matched with a suffix: atlas looks for
        // atlas_base. Images without a match keep what they have.
        auto name = image->m_TextureName + (m_isTextureSplit ? "_base" : "");
        auto found = std::find_if(sets.begin(), sets.end(),
                                  [&](auto& set) { return set.Texture && set.Texture->m_Name == name; });
        if (found != sets.end()) Paste(*image, *found);
    }
}
void LayoutUGUIRuntime::DeleteTexture() {
    for (auto* image : Owner()->GetAllBelow<ImageBase>()) Paste(*image, {});
}
void LayoutUGUIRuntime::Paste(ImageBase& image, const TextureSet& set) {
    image.SetTexture(set.Texture);
    image.SetAlphaTexture(set.AlphaTexture);
    image.m_MaterialMul = set.MaterialMul;
    image.m_MaterialAdd = set.MaterialAdd;
    image.SetMaterial(set.MaterialMul);
}
