// Looking up the parts of an element and changing them.
#include "assets/UiTexture.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Material.h"
#include "framework/gfx/RenderManager.h"
#include "framework/layout/LayoutUGUIHitOnly.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/MissingParts.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"
#include "ui/LayoutScripts.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiPasteMarking.h"

namespace {
constexpr std::string_view IMAGE = " (ImageView)", GROUP = " (AbsoluteLayout)", TEXT = " (TextView)";

bool IsNamed(const SceneObject* object, const std::string& name, std::string_view type) {
    return object && object->Name().size() == name.size() + type.size() && object->Name().starts_with(name) &&
           object->Name().ends_with(type);
}
// The object's own name, then its parent's, its grandparent's ...; an empty one fits everything above.
bool Fits(const SceneObject* object, std::string_view type, std::initializer_list<const std::string*> names) {
    if (!IsNamed(object, **names.begin(), type)) return false;
    for (auto* name = names.begin() + 1; name != names.end(); ++name) {
        object = object ? object->Parent() : nullptr;
        if (!(*name)->empty() && !IsNamed(object, **name, GROUP)) return false;
    }
    return true;
}
std::string GroupName(const std::string& name) { return name.empty() ? name : name + std::string(GROUP); }
bool IsButtonFace(const Component& image) {
    auto* parent = image.Owner()->Parent();
    return parent && parent->Name() == UiButtonAnimeBase::BTN_DEF_RECT_BTN;
}
}  // namespace

// --- Pictures

const std::vector<Ref<RawImageEx>>& GameUiObject::Images() {
    if (m_Root && !std::exchange(m_HasImageList, true))
        for (auto* image : m_Root->GetAllBelow<RawImageEx>()) m_RawImageList.push_back(image);
    return m_RawImageList;
}

const std::vector<Ref<LayoutUGUIHitOnly>>& GameUiObject::HitAreas() {
    if (m_Root && !std::exchange(m_HasHitOnlyList, true))
        for (auto* area : m_Root->GetAllBelow<LayoutUGUIHitOnly>()) m_HitOnlyList.push_back(area);
    return m_HitOnlyList;
}

// Every image with these names, until `act` answers true.
template <class F>
void GameUiObject::ForImages(std::initializer_list<const std::string*> names, F act) {
    bool found = false;
    for (auto& image : Images()) {
        if (!image || !Fits(image->Owner(), IMAGE, names)) continue;
        found = true;
        if (act(*image.Get())) return;
    }
    auto at = names.begin();
    if (!found) MissingParts::NotFound(m_Root, "image", *at[0], *at[1], names.size() > 2 ? *at[2] : std::string());
}

RawImageEx* GameUiObject::GetRawImageEx(Name layer_name, Name parent_name, Name parent_name2) {
    return GetRawImageEx3(layer_name, parent_name, parent_name2, {});
}
RawImageEx* GameUiObject::GetRawImageEx3(Name layer_name, Name parent_name, Name parent_name2, Name parent_name3) {
    RawImageEx* found = nullptr;
    auto first = [&](RawImageEx& image) { return found = &image; };
    if (!parent_name3.empty()) {
        for (auto& image : Images())
            if (!found && image &&
                Fits(image->Owner(), IMAGE, {&layer_name, &parent_name, &parent_name2, &parent_name3}))
                found = image;
    }
    if (!found) ForImages({&layer_name, &parent_name, &parent_name2}, first);
    return found;
}
RawImageEx* GameUiObject::GetTexture(Name layer_name, Name parent_name) {
    return GetRawImageEx(layer_name, parent_name);
}

void GameUiObject::SetTextureSlice(Name layer_name, Name slice_name, Name parent_name, Name parent_name2) {
    bool found = false;
    ForImages({&layer_name, &parent_name, &parent_name2}, [&](RawImageEx& image) {
        found = true;
        if (m_UguiRuntime) LayoutUGUIUtility::ShowSlice(&image, m_UguiRuntime->m_uvMan, slice_name);
        return false;
    });
    if (!found && !slice_name.empty()) MissingParts::Lost();
}
void GameUiObject::SetTextureChange(Name layer_name, std::shared_ptr<Texture> picture, Name parent_name,
                                    Name parent_name2) {
    bool found = false;
    ForImages({&layer_name, &parent_name, &parent_name2}, [&](RawImageEx& image) {
        found = true;
        image.SetAlphaTexture(nullptr);
        image.m_MaterialMul = nullptr;
        image.m_MaterialAdd = std::make_shared<Material>("PlainAdd");  // for a view that its layout adds
        image.SetMaterial(nullptr);
        image.SetTexture(picture);
        image.SetUvRect({0, 0, 1, 1});
        return false;
    });
    if (!found && picture) MissingParts::Lost();
}
void GameUiObject::SetTextureChange(Name layer_name, UiTexture* tex, Name slice_name, Name parent_name) {
    bool found = false;
    ForImages({&layer_name, &parent_name}, [&](RawImageEx& image) {
        found = true;
        if (tex) tex->GetTextureData(&image, slice_name);
        return false;
    });
    if (!found && tex) MissingParts::Lost();
}
void GameUiObject::SetTextureChange(Name layer_name, Name texture_name, Name slice_name, Name parent_name,
                                    Name parent_name2) {
    auto* image = GetRawImageEx(layer_name, parent_name, parent_name2);
    auto* slice = m_UguiRuntime && m_UguiRuntime->m_uvMan ? m_UguiRuntime->m_uvMan->GetUVData(slice_name) : nullptr;
    auto* set = m_UiBase ? m_UiBase->GetTextureSet(texture_name) : nullptr;
    if (!image) MissingParts::Lost();
    if (!image || !slice || !set) return;
    image->SetTexture(set->Texture());
    image->SetAlphaTexture(set->AlphaTexture());
    image->m_MaterialMul = set->MaterialMul();
    image->m_MaterialAdd = set->MaterialAdd();
    image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
}
void GameUiObject::SetRaycastTarget(Name layer_name, bool fg1, Name parent_name1, Name parent_name2) {
    ForImages({&layer_name, &parent_name1, &parent_name2}, [&](RawImageEx& image) {
        image.SetRaycastTarget(fg1);
        return false;
    });
}
void GameUiObject::SetImageDisp(Name layer_name, bool disp, Name parent_name, Name parent_name2) {
    auto* image = GetRawImageEx(layer_name, parent_name, parent_name2);
    if (!image && disp) MissingParts::Lost();
    if (!image) return;
    image->SetEnabled(disp);
    auto* view = disp && m_UguiRuntime ? m_UguiRuntime->FindViewBase(image->Owner()->GetRect()) : nullptr;
    if (view) view->SetEnabled(true);  // its layout may have begun with it hidden
}
Vec3 GameUiObject::GetImageWorldPos(Name layer_name, Name parent_name, Name parent_name2) {
    auto* image = GetRawImageEx(layer_name, parent_name, parent_name2);
    return image ? image->Owner()->GetRect()->WorldCenter() : Vec3();
}

// --- Views

ViewBase* GameUiObject::FindView(Name id, bool use_exid, Name parent_exid) {
    Layout* layout = m_UiBase ? m_UiBase->LayoutData() : nullptr;
    if (!layout) return MissingParts::NotFound("", "", ""), nullptr;  // what was missed before is not what is lost here
    return use_exid ? layout->FindViewByExId(id, parent_exid) : layout->FindViewById(id, parent_exid);
}
ViewBase* GameUiObject::GetViewbase(Name exid, Name parent_exid) { return FindView(exid, true, parent_exid); }
AbsoluteLayout* GameUiObject::GetAbsoluteLayer(Name exid, Name parent_exid) {
    auto* view = GetViewbase(exid, parent_exid);
    auto* group = As<AbsoluteLayout>(view);
    if (view && !group) MissingParts::NotFound(m_Root, "group", exid, parent_exid);
    return group;
}
void GameUiObject::SetLayerDisp(Name exid, bool disp, bool use_exid, Name parent_exid) {
    if (auto* view = FindView(exid, use_exid, parent_exid))
        view->SetEnabled(disp);
    else if (disp)
        MissingParts::Lost();
}
bool GameUiObject::GetLayerDisp(Name exid, bool use_exid, Name parent_exid) {
    auto* view = FindView(exid, use_exid, parent_exid);
    return view && view->enabled();
}
void GameUiObject::SetLayerColor(Name exid, const Color& col, Name parent_exid) {
    if (auto* view = GetViewbase(exid, parent_exid)) view->SetColor(col.r, col.g, col.b, col.a);
}
void GameUiObject::GetLayerPos(float& x, float& y, Name exid, Name parent_exid) {
    auto* view = GetViewbase(exid, parent_exid);
    x = view ? view->X() + view->MoveX() : 0;
    y = view ? view->Y() + view->MoveY() : 0;
}
void GameUiObject::GetLayerCenterPos(float& x, float& y, Name exid, Name parent_exid) {
    auto* view = GetViewbase(exid, parent_exid);
    x = view ? view->CenterX() : 0;
    y = view ? view->CenterY() : 0;
}
Vec3 GameUiObject::GetLayerWorldPos(Name exid, Name parent_exid) {
    auto* rect = m_UguiRuntime ? m_UguiRuntime->FindRectTransform(GetViewbase(exid, parent_exid)) : nullptr;
    return rect ? rect->WorldCenter() : Vec3();
}
Vec2 GameUiObject::GetLayerAppPos(Name exid) {
    Vec3 world = GetLayerWorldPos(exid);
    if (auto* canvas = GameUpdate::GetCanvasUI()) world = canvas->Owner()->ToLocal(world);
    return RenderManager::EngineToAppPosition(Canvas::ToScreen(world.XY())).XY();
}

// --- Texts

void GameUiObject::SetText(int32_t textno, Name textdata) {
    if (m_UiBase) m_UiBase->SetText(textno, textdata);
}
void GameUiObject::SetText(int32_t textno, int32_t intdata) { SetText(textno, ToText(intdata)); }
CanvasText* GameUiObject::GetText(int32_t textno) { return m_UiBase ? m_UiBase->GetText(textno) : nullptr; }
int32_t GameUiObject::GetTextCount() { return m_UiBase ? m_UiBase->GetTextCount() : 0; }
void GameUiObject::SetTextBestFit(int32_t textno, bool fit, int32_t size_max, int32_t size_min) {
    if (m_UiBase) m_UiBase->SetTextBestFit(textno, fit, size_max, size_min);
}
void GameUiObject::SetBtnText(eUiBtnType btn, Name textdata) {
    if (m_UiBase) m_UiBase->SetBtnText(btn, textdata);
}
void GameUiObject::SetBtnText2(eUiBtnType btn, Name textdata) {
    if (m_UiBase) m_UiBase->SetBtnText2(btn, textdata);
}
CanvasText* GameUiObject::GetBtnText(eUiBtnType btn) { return m_UiBase ? m_UiBase->GetBtnText(btn) : nullptr; }

UiPasteTextMarking* GameUiObject::GetTextView(Name layer_name, Name parent_name) {
    for (auto& marker : m_TextViewList)
        if (marker && Fits(marker->Owner(), TEXT, {&layer_name, &parent_name})) return marker;
    MissingParts::NotFound(m_Root, "object", layer_name + std::string(TEXT), GroupName(parent_name));
    return nullptr;
}

namespace {
TextOutline* OutlineOf(SceneObject& object) {
    if (auto* outline = object.Get<TextOutline>()) return outline;
    return object.Add<TextOutline>([](TextOutline& made) { made.SetDistance({4, 4}); });
}
}  // namespace

void GameUiObject::SetGradientColor(bool enable, Name layer_name, Name parent_name) {
    auto* marker = GetTextView(layer_name, parent_name);
    if (!marker) return;
    SceneObject& object = *marker->Owner();
    auto* gradient = object.Get<TextGradient>();
    if (!gradient)
        gradient = object.Add<TextGradient>([](TextGradient& made) {
            made.SetColors({239 / 255.0f, 191 / 255.0f, 0, 1}, {1, 1, 1, 1});  // gold to white
        });
    auto* bevel = object.GetOrAdd<TextInnerBevel>();
    auto* outline = OutlineOf(object);
    if (auto* text = object.Get<CanvasText>()) {
        text->SetBold(false);
        text->SetItalic(enable);
    }
    for (Component* effect : std::initializer_list<Component*>{gradient, bevel, outline}) effect->SetEnabled(enable);
    object.Get<TextShadow>()->SetEnabled(!enable);  // the outline too, where there is no shadow before it
}
void GameUiObject::SetOutline(bool enable, Name layer_name, Name parent_name) {
    auto* marker = GetTextView(layer_name, parent_name);
    if (!marker) return;
    marker->Owner()->GetOrAdd<TextInnerBevel>()->SetEnabled(enable);
    OutlineOf(*marker->Owner())->SetEnabled(enable);
}

// --- Buttons and touch

UiButtonAnimeBase* GameUiObject::GetButton(eUiBtnType btn) {
    for (auto& button : m_ButtonList)
        if (button && button->UiBtnType() == btn) return button;
    MissingParts::NotFound(m_Root, "button", ButtonTypeName(btn));
    return nullptr;
}
UiButtonAnimeBase* GameUiObject::GetButton(Name path) {
    auto found = m_ButtonMap.find(path);
    return found == m_ButtonMap.end() ? nullptr : found->second.Get();
}
void GameUiObject::SetButtonCallbackAll(UiButtonHandler onInitLayout, UiButtonHandler onAnimEnd,
                                        UiButtonHandler onClick, int32_t id) {
    // The one that was pressed before may also close the screen a little later.
    if (onAnimEnd && !onClick) {
        auto touchable = std::make_shared<bool>(false);
        auto open = [self = Ref(this)] {
            return !self || !(self->m_RaycastTargetTempFg || self->m_ButtonTouchEnableTempFg);
        };
        onClick = [open, touchable](auto&&...) { *touchable = open(); };
        onAnimEnd = [open, touchable, act = std::move(onAnimEnd)](auto* button, auto& args) {
            if (!*touchable || open()) act(button, args);
        };
    }
    for (auto& button : m_ButtonList) {
        if (!button) continue;
        button->SetCallbackInitLayout(onInitLayout, id);
        button->SetCallbackAnimEnd(onAnimEnd, id);
        button->SetCallbackOnClick(onClick, id);
    }
}
void GameUiObject::ResetButtonCallback() {
    for (auto& button : m_ButtonList)
        if (button) button->ResetCallback();
}
void GameUiObject::SetButtonEnableTouch(eUiBtnType btn, bool enable) {
    if (auto* button = GetButton(btn)) button->SetEnableTouch(enable);
}
void GameUiObject::SetButtonEnableTouchAndGray(eUiBtnType btn, bool enable) {
    if (auto* button = GetButton(btn)) button->ForceOffNoEnable(enable);
}
void GameUiObject::SetButtonForceOff(eUiBtnType btn, bool enable) {
    if (auto* button = GetButton(btn)) button->ForceOff(enable);
}
void GameUiObject::SetButtonVisible(eUiBtnType btn, bool visible) {
    if (auto* button = GetButton(btn))
        button->SetVisible(visible);
    else if (visible)
        MissingParts::Lost();
}
void GameUiObject::SetButtonUseEventCueue(bool use_event_cueue) {
    for (auto& button : m_ButtonList)
        if (button) button->SetUseEventCueue(use_event_cueue);
}
void GameUiObject::SetBtnRaycastTarget(Name btn_name, bool fg1) {
    static const std::string FACE = "layer", BUTTON = "btn";
    ForImages({&FACE, &BUTTON, &btn_name}, [&](RawImageEx& image) {
        image.SetRaycastTarget(fg1);
        return false;
    });
    for (auto& area : HitAreas())
        if (area && area->Owner()->Parent() && area->Owner()->Parent()->Name() == GroupName(btn_name))
            area->SetRaycastTarget(fg1);
}
void GameUiObject::SetRaycastTargetOffOtherButton() {
    for (auto& image : Images())
        if (image) image->SetRaycastTarget(IsButtonFace(*image));
}

void GameUiObject::SetRaycastTargetTempOff() {
    if (std::exchange(m_RaycastTargetTempFg, true)) return;
    m_RaycastTargetTemp1.assign(Images().size(), false);
    for (size_t i = 0; i < m_RawImageList.size(); ++i) {
        if (!m_RawImageList[i]) continue;
        m_RaycastTargetTemp1[i] = m_RawImageList[i]->RaycastTarget();
        m_RawImageList[i]->SetRaycastTarget(false);
    }
    m_RaycastTargetTemp2.assign(HitAreas().size(), false);
    for (size_t i = 0; i < m_HitOnlyList.size(); ++i) {
        if (!m_HitOnlyList[i]) continue;
        m_RaycastTargetTemp2[i] = m_HitOnlyList[i]->IsEnabled();
        m_HitOnlyList[i]->SetRaycastTarget(false);
    }
}
void GameUiObject::SetRaycastTargetTempRecover() {
    if (!std::exchange(m_RaycastTargetTempFg, false)) return;
    auto recover = [](auto& list, const std::vector<bool>& saved) {
        for (size_t i = 0; i < saved.size(); ++i)
            if (list[i]) list[i]->SetRaycastTarget(saved[i]);
    };
    recover(m_RawImageList, m_RaycastTargetTemp1);
    recover(m_HitOnlyList, m_RaycastTargetTemp2);
}
void GameUiObject::SetButtonTouchEnableTempOff() {
    if (std::exchange(m_ButtonTouchEnableTempFg, true)) return;
    m_ButtonTouchEnableTemp.assign(m_ButtonList.size(), false);
    for (size_t i = 0; i < m_ButtonList.size(); ++i) {
        if (!m_ButtonList[i]) continue;
        m_ButtonTouchEnableTemp[i] = m_ButtonList[i]->IsEnableTouch();
        m_ButtonList[i]->SetEnableTouch(false);
    }
}
void GameUiObject::SetButtonTouchEnableTempRecover() {
    if (!std::exchange(m_ButtonTouchEnableTempFg, false)) return;
    for (size_t i = 0; i < m_ButtonTouchEnableTemp.size(); ++i)
        if (m_ButtonList[i] && m_ButtonTouchEnableTemp[i]) m_ButtonList[i]->SetEnableTouch(true);
}

// --- Other elements inside this one

void GameUiObject::SetAddLayout(Name layer_name, GameUiObject* child, Name parent_name, Name parent_parent_name) {
    if (!child) return;
    child->ResetScale();
    LayoutUGUIUtility::AddLayout(child->Root(), m_Root, GroupName(layer_name), GroupName(parent_name),
                                 GroupName(parent_parent_name));
}
void GameUiObject::RemoveLayout(Name layer_name, GameUiObject* child, Name) {
    if (!child) return;
    child->ResetScale();
    LayoutUGUIUtility::RemoveLayout(child->Root(), m_Root, GroupName(layer_name));
}
void GameUiObject::SetAddView(GameUiObject* child, Name exid, Name parent_exid) {
    if (!child) return;
    child->ResetScale();
    auto* view = GetAbsoluteLayer(exid, parent_exid);
    if (!view) return MissingParts::Lost();
    view->SetColor(1, 1, 1, 1);
    if (auto* rect = m_UguiRuntime->FindRectTransform(view))
        LayoutUGUIUtility::AddView(rect->Owner(), view, child->Root(), true);
}
void GameUiObject::SetRemoveView(GameUiObject* child, Name exid, Name parent_exid) {
    auto* view = GetAbsoluteLayer(exid, parent_exid);
    auto* rect = view ? m_UguiRuntime->FindRectTransform(view) : nullptr;
    if (child && rect) LayoutUGUIUtility::RemoveView(rect->Owner(), view, child->Root(), true);
}

// --- The element as a whole

void GameUiObject::SetActive(bool active) {
    if (m_Root) m_Root->SetActive(active);
}
bool GameUiObject::GetActive() const { return m_Root && m_Root->ActiveSelf(); }
void GameUiObject::SetObjectLocalPos(float x1, float y1) {
    if (!m_Root) return;
    m_Root->SetLastSibling();
    float scale = SystemManager::AdjustScaleInvValue;
    Vec2 half = SystemManager::BaseScreenHalfSize;
    m_Root->SetLocalPosition({x1 * scale - half.x, -(y1 * scale - half.y), 0});
}
void GameUiObject::SetInitObjectLocalPos() {
    if (m_Root && m_Root->GetRect()) m_Root->GetRect()->SetSizeDelta({});
}
void GameUiObject::SetCallbackInitLayout(UiMenuHandler callback, int32_t id) {
    if (m_UiBase) m_UiBase->SetCallbackInitLayout(std::move(callback), id);
}
void GameUiObject::SetCallbackUpdate(UiMenuHandler callback) {
    if (m_UiBase) m_UiBase->SetCallbackUpdate(std::move(callback));
}
