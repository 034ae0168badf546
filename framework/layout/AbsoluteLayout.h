/*
 * Keeps child views in an ordered list and spreads operations such as animation over the tree
 * below. The macros generate thin template wrappers: the subtree kind passes a lambda to ForAll,
 * which recurses through nested containers, and the sibling kind passes one to StartSiblingAnim. A
 * second list, m_xml_children, lets the same walk start from another set of views. The whole tree
 * and the siblings each have their own playing test, remembered flag and end event.
 */
#pragma once
#include <unordered_map>

#include "framework/layout/ViewBase.h"

class LayoutAnimation;
class SwfManager;
class TexUVListManager;

// The animation operations of one view, again for a container with everything below it (All), for the views that came
// from the layout's file (InXml) and for the container with its siblings, each view alone (Sibling).
#define ANIM_SUBTREE(Name, Single)                                \
    template <class... A>                                         \
    void Name(const ViewList& list, const A&... a) {              \
        ForAll(list, [&](ViewBase& view) { view.Single(a...); }); \
    }                                                             \
    template <class... A>                                         \
    void Name(const A&... a) {                                    \
        Name(m_List, a...);                                       \
    }                                                             \
    template <class... A>                                         \
    void Name##InXml(const A&... a) {                             \
        Name(m_xml_children, a...);                               \
    }
// The lambda captures the arguments by reference, so StartSiblingAnim has to finish with the
// callback before it returns; a stored copy would refer to arguments that are gone.
#define ANIM_SIBLING(Name, Single)                                    \
    template <class... A>                                             \
    void Name(const A&... a) {                                        \
        StartSiblingAnim([&](ViewBase& view) { view.Single(a...); }); \
    }

// The container of a layout's tree.
class AbsoluteLayout : public ViewBase {
public:
    using ViewList = std::vector<Ptr<ViewBase>>;
    using CallbackSetAnim = std::function<void(ViewBase&)>;
    using CallbackFindView = std::function<bool(const std::vector<ViewBase*>&)>;
    using AnimEndEvent = std::vector<std::function<void(AbsoluteLayout*)>>;

    ViewList m_List;  // in the order of update and drawing
    // Called in the first update pass after the last animation of the scope has ended.
    AnimEndEvent OnAllAnimEnd, OnSiblingAnimEnd;
    std::unordered_map<std::string, Ref<ViewBase>> m_FindExIdCache;  // of a root only
    bool m_prevIsPlayAllAnimation = false, m_prevIsPlaySiblingAnimation = false;
    ViewList m_xml_children;

    virtual void AddView(Ptr<ViewBase> child);
    virtual void AddViewCenter(Ptr<ViewBase> child);
    virtual void InsertView(int32_t index, Ptr<ViewBase> child);
    virtual void SettingTexture(TexUVListManager& texManager);
    virtual void UpdateAll(const Matrix23& parentMat, const Color& parentCol);
    virtual void SetDrawLayer(int32_t layer);
    // Only this two-argument form is virtual. A subclass that overrides it hides the shorter
    // overloads by name unless it adds a using declaration.
    virtual void SetViewMaskEx(ViewBase* maskView, ViewBase* view);

    void RemoveView(ViewBase* child);
    void ClearFindExIdCache();
    // An index past the end throws std::out_of_range, and so does a negative one, since it turns
    // into a huge unsigned value.
    ViewBase* Item(int32_t index) const { return m_List.at(index); }
    int32_t viewCount() const { return static_cast<int32_t>(m_List.size()); }
    // Appends to m_xml_children alone. A view that should also be reached by the plain All
    // operations has to be in m_List as well, through AddView or InsertView.
    void AddXmlChildView(Ptr<ViewBase> child) { m_xml_children.push_back(std::move(child)); }

    // The container itself, a direct child, or the first below whose parent has the given id.
    ViewBase* FindViewById(const std::string& id, const std::string& parent = {});
    ViewBase* FindViewByExId(const std::string& exid, const std::string& parent_exid = {});
    ViewBase* FindViewByExIdCore(const std::string& exid, const std::string& parent_exid = {});

    void UpdateAllAnimation(float dt);
    void SettingSwf(SwfManager& swfMan);
    void SettingAnimation(const LayoutAnimation& anim);

    void EnableTouchCheck(bool flag) { EnableTouchCheck(m_List, flag); }
    void EnableTouchCheck(const ViewList& list, bool flag);
    void EnableTouchCheckInXml(bool flag) { EnableTouchCheck(m_xml_children, flag); }
    void SetViewMask() { SetViewMask(this); }
    void SetViewMask(ViewBase* maskView);
    void SetViewMask(ViewBase* maskView, ViewBase* view);
    void SetViewMaskEx() { SetViewMaskEx(this); }
    void SetViewMaskEx(ViewBase* maskView);
    void TextFadeIn();
    void TextFadeIn(float time, const Color& colour);
    void TextFadeOut();
    void TextFadeOut(float time, const Color& colour);
    void InitAllAnimation();
    // Expands to SetAllInterpolationType(list, args), SetAllInterpolationType(args) for m_List and
    // SetAllInterpolationTypeInXml(args). The two overloads share a name, and a call that starts
    // with a ViewList picks the first because it is the more specialized template; that is what
    // keeps the second from calling itself.
    ANIM_SUBTREE(SetAllInterpolationType, SetInterpolationType)
    ANIM_SUBTREE(StartAllAnimation, StartAnim)
    void SetAllAnimationFromLayout(Layout& layout);

    bool IsPlayingAll() const { return IsPlayingAll(m_List); }
    bool IsPlayingAll(const ViewList& list) const;
    bool CheckAnimation() const { return IsPlayingAll(); }
    bool IsPlayingAllInXml() const { return IsPlayingAll(m_xml_children); }
    bool CheckAnimationInXml() const { return IsPlayingAllInXml(); }
    bool IsPlayingSibling() const;
    bool CheckSiblingAnimation() const { return IsPlayingSibling(); }

    // Forwards to StartAnim just as StartAllAnimation does, so the two names have the same effect.
    ANIM_SUBTREE(StartAllAnim, StartAnim)
    ANIM_SUBTREE(StartAllAnimGoStop, StartAnimGoStop)
    ANIM_SUBTREE(StartAllAnimLoop, StartAnimLoop)
    ANIM_SUBTREE(StartAllAnimInverseGoStop, StartAnimInverseGoStop)
    ANIM_SUBTREE(StopAllAnim, StopAnim)
    ANIM_SUBTREE(StartAllAnimDefault, StartAnimDefault)
    ANIM_SUBTREE(StartAllAnimDecoLoop, StartAnimDecoLoop)
    ANIM_SUBTREE(StartAllAnimDecoOnce, StartAnimDecoOnce)
    ANIM_SUBTREE(StartAllAnimIn, StartAnimIn)
    ANIM_SUBTREE(StartAllAnimOut, StartAnimOut)

    void StartSiblingAnim(const CallbackSetAnim& callback);
    ANIM_SIBLING(StartSiblingAnimGoStop, StartAnimGoStop)
    ANIM_SIBLING(StartSiblingAnimLoop, StartAnimLoop)
    ANIM_SIBLING(SetSiblingAnimCount, SetAnimCount)
    ANIM_SIBLING(StartSiblingAnimDefault, StartAnimDefault)
    ANIM_SIBLING(StartSiblingAnimDecoLoop, StartAnimDecoLoop)
    ANIM_SIBLING(StartSiblingAnimDecoOnce, StartAnimDecoOnce)
    ANIM_SIBLING(StartSiblingAnimIn, StartAnimIn)
    ANIM_SIBLING(StartSiblingAnimOut, StartAnimOut)

    std::vector<std::string> GetAllAnimLabel() const;
    void SearchView(const CallbackFindView& callback);

    void Clear() override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
    void StartGameObject() override;
    void RemoveGameObject() override;
    void SetActiveGameObject(bool flag) override;
    AbsoluteLayout* AsContainer() override { return this; }
    virtual bool IsMaskView() const { return false; }

    // This container, then every view of the list with all below it.
    template <class F>
    void ForAll(const ViewList& list, const F& act) {
        // The container itself is acted on whichever list is passed, so the InXml operations also
        // change this view and not only the views from the file.
        act(static_cast<ViewBase&>(*this));
        // Reading the size and the element anew at each step lets act append to the list: the new
        // views are visited too, and a reallocation does no harm to the loop.
        for (size_t i = 0; i < list.size(); ++i) {
            // The nested call acts on the inner container first, so it must not be acted on here
            // as well. Below the first level the walk follows m_List, even when it started from
            // m_xml_children. With a leaf b and a container C that holds d, the order is this, b,
            // C, d.
            if (auto* inner = list[i]->AsContainer())
                inner->ForAll(inner->m_List, act);
            else
                act(*list[i]);
        }
    }

private:
    void Insert(int32_t index, Ptr<ViewBase> child);
    ViewBase* Find(const std::string& id, const std::string* parent, std::string ViewBase::*name);
    // Serves both scopes: the caller passes the event list, the remembered flag by reference so
    // that it can be updated, and the member function that tells whether that scope still plays.
    void RaiseAnimEnd(const AnimEndEvent& event, bool& before, bool (AbsoluteLayout::*isPlaying)() const);
    static void MarkMasked(ViewBase& view);
    template <class F>
    void ForTexts(F act);
    void Search(std::vector<ViewBase*>& path, const CallbackFindView& callback);
};
#undef ANIM_SUBTREE
#undef ANIM_SIBLING
