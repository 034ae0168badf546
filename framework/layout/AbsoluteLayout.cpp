#include "framework/layout/AbsoluteLayout.h"

#include <algorithm>

#include "framework/layout/ImageView.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/SwfView.h"
#include "framework/layout/TextView.h"

void AbsoluteLayout::AddView(Ptr<ViewBase> child) { Insert(static_cast<int32_t>(m_List.size()), std::move(child)); }
void AbsoluteLayout::InsertView(int32_t index, Ptr<ViewBase> child) { Insert(index, std::move(child)); }

void AbsoluteLayout::Insert(int32_t index, Ptr<ViewBase> child) {
    if (!child) return;
    for (ViewBase* above = this; above; above = above->m_Parent) VERIFY(above != child.Get());
    if (auto* former = child->m_Parent.Get()) former->RemoveView(child);  // else two containers would step it
    child->m_Parent = this;
    m_List.insert(m_List.begin() + std::clamp(index, 0, static_cast<int32_t>(m_List.size())), std::move(child));
    ClearFindExIdCache();
}

void AbsoluteLayout::AddViewCenter(Ptr<ViewBase> child) {
    ViewBase* view = child;
    AddView(std::move(child));
    if (!view) return;
    view->SetX(view->X() + (CenterX() - X()) - (view->CenterX() - view->X()));
    view->SetY(view->Y() + (CenterY() - Y()) - (view->CenterY() - view->Y()));
}

void AbsoluteLayout::RemoveView(ViewBase* child) {
    if (!child || child->m_Parent != this) return;
    child->m_Parent = nullptr;
    std::erase(m_List, child);
    ClearFindExIdCache();
}

void AbsoluteLayout::Clear() {
    for (auto& child : m_List) child->Clear();
    m_List.clear();
    ClearFindExIdCache();
}

void AbsoluteLayout::ClearFindExIdCache() {
    for (auto* container = this; container; container = container->m_Parent) container->m_FindExIdCache.clear();
}

ViewBase* AbsoluteLayout::Find(const std::string& id, const std::string* parent, std::string ViewBase::*name) {
    if (this->*name == id) return this;
    for (size_t i = m_List.size(); i-- > 0;)  // the last child of a name wins
        if (m_List[i]->*name == id) return m_List[i];
    for (auto& child : m_List) {
        auto* container = child->AsContainer();
        auto* found = container ? container->Find(id, parent, name) : nullptr;
        if (found && (!parent || (found->m_Parent && found->m_Parent.Get()->*name == *parent))) return found;
    }
    return nullptr;
}

ViewBase* AbsoluteLayout::FindViewById(const std::string& id, const std::string& parent) {
    return Find(id, parent.empty() ? nullptr : &parent, &ViewBase::m_ID);
}

ViewBase* AbsoluteLayout::FindViewByExIdCore(const std::string& exid, const std::string& parent_exid) {
    return Find(exid, parent_exid.empty() ? nullptr : &parent_exid, &ViewBase::m_EXID);
}

ViewBase* AbsoluteLayout::FindViewByExId(const std::string& exid, const std::string& parent_exid) {
    if (m_Parent) return FindViewByExIdCore(exid, parent_exid);
    auto key = parent_exid.empty() ? exid : exid + "_p_" + parent_exid;
    if (auto found = m_FindExIdCache.find(key); found != m_FindExIdCache.end()) return found->second;
    auto* view = FindViewByExIdCore(exid, parent_exid);
    m_FindExIdCache.emplace(std::move(key), view);
    return view;
}

void AbsoluteLayout::UpdateAllAnimation(float dt) {
    if (!enabled() || !UpdateAnim(dt)) return;
    for (auto& child : m_List) {
        if (auto* container = child->AsContainer())
            container->UpdateAllAnimation(dt);
        else
            child->UpdateAnim(dt);
    }
}

void AbsoluteLayout::RaiseAnimEnd(const AnimEndEvent& event, bool& before, bool (AbsoluteLayout::*isPlaying)() const) {
    bool playing = !event.empty() && (this->*isPlaying)();
    bool ended = !event.empty() && before && !playing;
    before = playing;
    if (!ended) return;
    for (auto& handler : AnimEndEvent(event)) handler(this);  // a handler may change the list
}

void AbsoluteLayout::UpdateAll(const Matrix23& parentMat, const Color& parentCol) {
    Update(parentMat, parentCol);
    RaiseAnimEnd(OnAllAnimEnd, m_prevIsPlayAllAnimation, &AbsoluteLayout::IsPlayingAll);
    RaiseAnimEnd(OnSiblingAnimEnd, m_prevIsPlaySiblingAnimation, &AbsoluteLayout::IsPlayingSibling);
    if (!IsVisible()) return;
    for (size_t i = 0; i < m_List.size(); ++i) {  // a handler below may change the list
        ViewBase* child = m_List[i];
        if (m_BlendType != EBlendType::mul) child->m_BlendType = m_BlendType;
        if (auto* container = child->AsContainer())
            container->UpdateAll(parentMat, m_CurrentColor);
        else
            child->Update(parentMat, m_CurrentColor);
    }
}

void AbsoluteLayout::SettingTexture(TexUVListManager& texManager) {
    for (auto& child : m_List) {
        Ptr<TexUVList> atlas;
        if (auto* image = As<ImageView>(child)) {
            auto* slice = texManager.GetTextureData(image->m_ImageName, atlas);
            if (slice) image->SetTexture(atlas, slice);
            if (auto* button = As<ImageButton>(child)) {
                auto* pushed = texManager.GetTextureData(image->m_ImageName + ImageButton::PushTexStr, atlas);
                if (pushed) button->SetPushTexture(atlas, pushed);
                button->SetState(ImageButton::State::untouch);
            }
        } else if (auto* container = child->AsContainer()) {
            if (auto* mask = As<MaskView>(child))
                if (auto* slice = texManager.GetTextureData(mask->m_ImageName, atlas)) mask->SetTexture(atlas, slice);
            container->SettingTexture(texManager);
        }
    }
}

void AbsoluteLayout::SettingSwf(SwfManager& swfMan) {
    for (auto& child : m_List) {
        if (auto* swf = As<SwfView>(child))
            swf->SetSwfFormSwfId(&swfMan);
        else if (auto* container = child->AsContainer())
            container->SettingSwf(swfMan);
    }
}

void AbsoluteLayout::SettingAnimation(const LayoutAnimation& anim) {
    ForAll(m_List, [&](ViewBase& view) {
        auto& layers = anim.m_AnimLayers;
        auto found = view.m_AnimID.empty() ? layers.end() : layers.find(view.m_AnimID);
        if (found == layers.end() && !view.m_EXID.empty()) found = layers.find(view.m_EXID);
        if (found == layers.end()) found = layers.find(view.m_ID);
        if (found != layers.end() && found->second) view.SetFrameAnimation(*found->second);
    });
}

void AbsoluteLayout::SetDrawLayer(int32_t layer) {
    m_DrawLayer = layer;
    for (auto& child : m_List) {
        if (auto* container = child->AsContainer())
            container->SetDrawLayer(layer);
        else
            child->m_DrawLayer = layer;
    }
}

void AbsoluteLayout::EnableTouchCheck(const ViewList& list, bool flag) {
    ForAll(list, [flag](ViewBase& view) { view.m_IsTouchCheck = flag; });
}

void AbsoluteLayout::SetViewMask(ViewBase* maskView) {
    for (auto& child : m_List) SetViewMask(maskView, child);
}
void AbsoluteLayout::SetViewMask(ViewBase* maskView, ViewBase* view) {
    if (!view) return;
    if (auto* container = view->AsContainer()) return container->SetViewMask(maskView);
    MarkMasked(*view);
    auto* text = As<TextView>(view);
    auto* scroll = As<ScrollView>(maskView);
    if (text && scroll) scroll->AddChildGameObject(text->GetTextGameObject());
}
void AbsoluteLayout::SetViewMaskEx(ViewBase* maskView) {
    for (auto& child : m_List) SetViewMaskEx(maskView, child);
}
void AbsoluteLayout::SetViewMaskEx(ViewBase* maskView, ViewBase* view) {
    if (!view) return;
    if (auto* container = view->AsContainer())
        container->SetViewMaskEx(maskView);
    else
        MarkMasked(*view);
}
void AbsoluteLayout::MarkMasked(ViewBase& view) {
    if (auto* text = As<TextView>(&view))
        text->m_IsMask = true;
    else if (auto* image = As<ImageView>(&view))
        image->m_IsMask = true;
    else if (auto* swf = As<SwfView>(&view))
        swf->m_IsMask = true;
}

template <class F>
void AbsoluteLayout::ForTexts(F act) {
    ForAll(m_List, [&](ViewBase& view) {
        if (auto* text = As<TextView>(&view)) act(*text);
    });
}
void AbsoluteLayout::TextFadeIn() { TextFadeIn(TextView::FADE_DEF_TIME, TextView::FADE_DEF_COLOR); }
void AbsoluteLayout::TextFadeIn(float time, const Color& colour) {
    ForTexts([&](TextView& text) { text.FadeIn(time, colour); });
}
void AbsoluteLayout::TextFadeOut() { TextFadeOut(TextView::FADE_DEF_TIME, TextView::FADE_DEF_COLOR); }
void AbsoluteLayout::TextFadeOut(float time, const Color& colour) {
    ForTexts([&](TextView& text) { text.FadeOut(time, colour); });
}

void AbsoluteLayout::InitAllAnimation() {
    ForAll(m_List, [this](ViewBase& view) {
        if (&view != this) view.InitAnimation();
    });
}

void AbsoluteLayout::SetAllAnimationFromLayout(Layout& layout) {
    ForAll(m_List, [&](ViewBase& view) { view.SetAnimationFromLayout(layout); });
}

namespace {
// What breathes by itself down there never ends, nor does what stands still since its parent is not shown
// (UpdateAllAnimation): nobody waits for that.
bool IsPlayingBelow(const AbsoluteLayout& parent, const AbsoluteLayout::ViewList& list) {
    if (!parent.enabled() || parent.Col().a <= 0) return false;
    return std::any_of(list.begin(), list.end(), [](auto& child) {
        const bool loops = child->m_AnimType == ViewBase::EAnimType::frameAnim
                               ? child->m_FrameAnimation->m_Action == ViewFrameAnimation::AnimAction::loop
                               : child->m_Animation.m_LoopType != ViewAnimation::LoopType::none;
        auto* container = child->AsContainer();
        return (child->IsPlaying() && !loops) || (container && IsPlayingBelow(*container, container->m_List));
    });
}
}  // namespace
bool AbsoluteLayout::IsPlayingAll(const ViewList& list) const { return IsPlaying() || IsPlayingBelow(*this, list); }

bool AbsoluteLayout::IsPlayingSibling() const {
    if (!m_Parent) return IsPlaying();
    auto& siblings = m_Parent->m_List;
    return std::any_of(siblings.begin(), siblings.end(),
                       [](auto& sibling) { return sibling->enabled() && sibling->IsPlaying(); });
}

void AbsoluteLayout::StartSiblingAnim(const CallbackSetAnim& callback) {
    if (m_Parent)
        for (auto& sibling : m_Parent->m_List) callback(*sibling);
}

std::vector<std::string> AbsoluteLayout::GetAllAnimLabel() const {
    std::vector<std::string> labels;
    auto add = [&](const std::string& label) {
        if (std::find(labels.begin(), labels.end(), label) == labels.end()) labels.push_back(label);
    };
    for (auto& child : m_List) {
        if (auto* container = child->AsContainer())
            for (auto& label : container->GetAllAnimLabel()) add(label);
        for (auto& [label, data] : child->m_FrameAnimation->LabelDic()) add(label);
    }
    return labels;
}

void AbsoluteLayout::SearchView(const CallbackFindView& callback) {
    std::vector<ViewBase*> path;
    path.reserve(128);
    Search(path, callback);
}
void AbsoluteLayout::Search(std::vector<ViewBase*>& path, const CallbackFindView& callback) {
    path.push_back(this);
    if (!callback(path)) return;
    for (auto& child : m_List) {
        if (auto* container = child->AsContainer()) {
            container->Search(path, callback);
            continue;
        }
        path.push_back(child);
        if (!callback(path)) return;
        path.pop_back();
    }
    path.pop_back();
}

void AbsoluteLayout::CopyTo(ViewBase& view) const {
    ViewBase::CopyTo(view);
    auto& target = static_cast<AbsoluteLayout&>(view);
    while (!target.m_List.empty()) target.RemoveView(target.m_List.back());
    target.m_List.reserve(m_List.size());
    for (auto& child : m_List) target.AddView(child->DeepClone());
}
Ptr<ViewBase> AbsoluteLayout::DeepClone() const { return CloneOf(*this); }

void AbsoluteLayout::StartGameObject() {
    for (auto& child : m_List) child->StartGameObject();
}
void AbsoluteLayout::RemoveGameObject() {
    for (auto& child : m_List) child->RemoveGameObject();
}
void AbsoluteLayout::SetActiveGameObject(bool flag) {
    for (auto& child : m_List) child->SetActiveGameObject(flag);
}
