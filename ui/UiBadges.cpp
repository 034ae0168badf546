#include "ui/UiBadges.h"

#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/CanvasText.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

namespace {
std::string Slice(const char* sheet, int32_t type) {
    return std::string(sheet) + (type < 10 ? "_0" : "_") + ToText(type);
}
}  // namespace

// --- What they have in common

UiBadgeBase::~UiBadgeBase() = default;

void UiBadgeBase::Make(const char* path, const char* layer, Place place) {
    m_UiObject = GameUiObject::Create(path, GameUiObject::eCanvasType::NONE);
    m_UiObject->SetCallbackInitLayout(
        [self = Ref<UiBadgeBase>(this), layer, place = std::move(place)](UiMenuBase*, const UiMenuEventArgs&) {
            if (!self || !self->m_UiObject || self->IsSetUp()) return;
            self->m_UiObject->SetInOutLayer(layer);
            if (place) place(*self->m_UiObject);
            self->InitLayout();
        });
}

UiBadgeBase::Place UiBadgeBase::Under(SceneObject* parent, eSize size) {
    if (!parent) return {};
    return [parent = Ref<SceneObject>(parent), size](GameUiObject& part) {
        SceneObject* root = part.Root();
        if (!parent || !root) return;
        root->SetParent(parent);
        root->SetLocalPosition({});
        root->SetLocalScale(1);
        CanvasRect* rect = root->GetRect();
        rect->SetAnchoredPosition({});
        rect->SetSizeDelta(size == eSize::PARENT && parent->GetRect() ? parent->GetRect()->SizeDelta() : Vec2());
    };
}
UiBadgeBase::Place UiBadgeBase::Into(GameUiObject* parent, const std::string& layerName,
                                     const std::string& parentLayer) {
    return [parent = Ref<GameUiObject>(parent), layerName, parentLayer](GameUiObject& part) {
        if (parent) parent->SetAddLayout(layerName, &part, parentLayer);
    };
}
UiBadgeBase::Place UiBadgeBase::At(GameUiObject* parent, const std::string& exId, const std::string& parentExId) {
    return [parent = Ref<GameUiObject>(parent), exId, parentExId](GameUiObject& part) {
        if (parent) parent->SetAddView(&part, exId, parentExId);
    };
}

void UiBadgeBase::SetRelease() { UtilGame::SafeRelease(m_UiObject); }
bool UiBadgeBase::IsSetUp() const { return m_UiObject && m_UiObject->UiBase() && m_UiObject->UiBase()->AnimInOutAbs(); }
void UiBadgeBase::Loop() { m_UiObject->SetInOutAnime("s_00", "e_00", true); }
void UiBadgeBase::Paint(const std::string& sheet, const std::string& slice) {
    m_UiObject->SetTextureSlice("layer", slice, sheet);
}

// --- Boosts

Ptr<UiBoostDtlLayout> UiBoostDtlLayout::CreateAt(Place place) {
    auto badge = New<UiBoostDtlLayout>();
    badge->Make(LAYOUT_PATH, "sub_c_parts_boost_dtl_img_c_parts_boost_dtl_ef", std::move(place));
    return badge;
}
Ptr<UiBoostDtlLayout> UiBoostDtlLayout::Create(SceneObject* parent) { return CreateAt(Under(parent)); }
Ptr<UiBoostDtlLayout> UiBoostDtlLayout::Create(GameUiObject* parent, const std::string& layerName) {
    return CreateAt(Into(parent, layerName));
}

void UiBoostDtlLayout::InitLayout() {
    m_UiObject->SetCallbackUpdate(Late(this, &UiBoostDtlLayout::Update));
    if (m_BoostTypeList.empty())
        SetActive(false);
    else
        StartBoostAnime();
}

void UiBoostDtlLayout::AddBoostType(eBoostType inType) {
    SetActive(true);
    m_BoostTypeList.push_back(inType);
    StartBoostAnime();
}
void UiBoostDtlLayout::ClearBoostList() {
    SetActive(false);
    m_BoostTypeList.clear();
}

void UiBoostDtlLayout::StartBoostAnime() {
    if (!IsSetUp() || m_NowBoostAnimeIndex >= static_cast<int32_t>(m_BoostTypeList.size())) return;
    m_StopAnimeFlg = false;
    eBoostType type = m_BoostTypeList[m_NowBoostAnimeIndex];
    if (type == eBoostType::NONE) {
        SetActive(false);
    } else {
        Paint("img_c_parts_boost_dtl", Slice("img_c_parts_boost_dtl", type));
        Paint("img_c_parts_boost_dtl_ef", Slice("img_c_parts_boost_dtl", type));
    }
    m_UiObject->SetSibilingLayerAnime("sub_c_parts_boost_dtl_img_c_parts_boost_dtl", "s_00", "e_00",
                                      m_BoostTypeList.size() == 1);
}
void UiBoostDtlLayout::StopBoostAnime() {
    m_StopAnimeFlg = true;
    if (m_UiObject)
        m_UiObject->SetSibilingLayerAnime("sub_c_parts_boost_dtl_img_c_parts_boost_dtl", "s_00", "s_00", false);
}
void UiBoostDtlLayout::Update() {
    if (m_StopAnimeFlg || m_UiObject->ChkLayerAnimePlayingSibling("sub_c_parts_boost_dtl_img_c_parts_boost_dtl"))
        return;
    if (++m_NowBoostAnimeIndex >= static_cast<int32_t>(m_BoostTypeList.size())) m_NowBoostAnimeIndex = 0;
    StartBoostAnime();
}
void UiBoostDtlLayout::SetActive(bool active) {
    if (m_UiObject) m_UiObject->SetActive(active);
}

Ptr<UiBoostSLayout> UiBoostSLayout::CreateAt(Place place) {
    auto badge = New<UiBoostSLayout>();
    badge->Make(LAYOUT_PATH, "sub_c_parts_boost_s_img_c_parts_boost_s_ef", std::move(place));
    return badge;
}
Ptr<UiBoostSLayout> UiBoostSLayout::Create(SceneObject* parent) { return CreateAt(Under(parent, eSize::PARENT)); }
Ptr<UiBoostSLayout> UiBoostSLayout::Create(GameUiObject* parent, const std::string& layerName,
                                           const std::string& parentLayer) {
    return CreateAt(Into(parent, layerName, parentLayer));
}
Ptr<UiBoostSLayout> UiBoostSLayout::Create(const std::string& exId, GameUiObject* parent,
                                           const std::string& parentExId) {
    return CreateAt(At(parent, exId, parentExId));
}
void UiBoostSLayout::InitLayout() {
    Loop();
    SetType(m_Type);
}
void UiBoostSLayout::SetType(eBoostSType type) {
    m_Type = type;
    if (!IsSetUp()) return;
    Paint("img_c_parts_boost_s", Slice("img_c_parts_boost_s", type));
    Paint("img_c_parts_boost_s_ef", Slice("img_c_parts_boost_s", type));
}
void UiBoostSLayout::SetActive(bool active) {
    if (m_UiObject) m_UiObject->SetActive(active);
}

// --- Event boosts and new things

Ptr<UiEventBoostLayout> UiEventBoostLayout::CreateAt(Place place, eKind kind) {
    auto badge = New<UiEventBoostLayout>();
    if (kind == eKind::LARGE)
        badge->Make(LAYOUT_L_PATH, "sub_c_parts_boost_event_l_img_c_parts_boost_s_04_ef", std::move(place));
    else
        badge->Make(LAYOUT_PATH, "sub_c_parts_boost_event_img_c_parts_boost_s_04_ef", std::move(place));
    return badge;
}
Ptr<UiEventBoostLayout> UiEventBoostLayout::Create(SceneObject* parent) { return CreateAt(Under(parent)); }
Ptr<UiEventBoostLayout> UiEventBoostLayout::Create(GameUiObject* parent, const std::string& exid,
                                                   const std::string& parentExId, eKind kind) {
    return CreateAt(At(parent, exid, parentExId), kind);
}
Ptr<UiEventBoostLayout> UiEventBoostLayout::Create() { return CreateAt({}); }

Ptr<UiEventBoostLLayout> UiEventBoostLLayout::CreateAt(Place place) {
    auto badge = New<UiEventBoostLLayout>();
    badge->Make(LAYOUT_PATH, "sub_c_parts_boost_event_l_img_c_parts_boost_s_04", std::move(place));
    return badge;
}
Ptr<UiEventBoostLLayout> UiEventBoostLLayout::Create(SceneObject* parent) { return CreateAt(Under(parent)); }
Ptr<UiEventBoostLLayout> UiEventBoostLLayout::Create(GameUiObject* parent, const std::string& exid) {
    return CreateAt(At(parent, exid, {}));
}
Ptr<UiEventBoostLLayout> UiEventBoostLLayout::Create() { return CreateAt({}); }

Ptr<UiNew02Layout> UiNew02Layout::CreateAt(Place place) {
    auto badge = New<UiNew02Layout>();
    badge->Make(LAYOUT_PATH_NEW, "sub_c_parts_new_02_img_c_parts_new_02", std::move(place));
    return badge;
}
Ptr<UiNew02Layout> UiNew02Layout::Create(SceneObject* parent) { return CreateAt(Under(parent)); }
Ptr<UiNew02Layout> UiNew02Layout::Create(GameUiObject* parent, const std::string& layerName) {
    return CreateAt(Into(parent, layerName));
}
Ptr<UiNew02Layout> UiNew02Layout::Create() { return CreateAt({}); }

// --- Notices

Ptr<UiNoticeLayout> UiNoticeLayout::CreateAt(Place place, eUseType use_type) {
    auto badge = New<UiNoticeLayout>();
    badge->m_UseType = use_type;
    if (use_type == eUseType::NUMBER)
        badge->Make(LAYOUT_PATH_NEW, "sub_c_parts_notice_set_c_parts_notice_txt", std::move(place));
    else
        badge->Make(LAYOUT_PATH_ICON, "sub_c_parts_notice_icon_img_c_parts_notice_ef_02", std::move(place));
    return badge;
}
Ptr<UiNoticeLayout> UiNoticeLayout::Create(SceneObject* parent, eUseType use_type) {
    return CreateAt(Under(parent, eSize::PARENT), use_type);
}
Ptr<UiNoticeLayout> UiNoticeLayout::Create(GameUiObject* parent, const std::string& layerName, eUseType use_type,
                                           const std::string& parentName) {
    return CreateAt(Into(parent, layerName, parentName), use_type);
}
Ptr<UiNoticeLayout> UiNoticeLayout::Create(const std::string& exId, GameUiObject* parent, eUseType use_type) {
    return CreateAt(At(parent, exId, {}), use_type);
}

void UiNoticeLayout::InitLayout() {
    if (m_Another) ChangeColor(true);
    Loop();
    if (m_UseType == eUseType::NUMBER) SetValue(m_Num);
}
void UiNoticeLayout::SetValue(int32_t num) {
    m_Num = num;
    SetMark(num >= 1);
    if (num < 1 || !m_UiObject) return;
    m_UiObject->SetText(0, num >= 100 ? "99+" : ToText(num));
    if (auto* text = m_UiObject->GetText(0)) text->SetFontSize(num < 10 ? TEXT_BASE_SIZE : TEXT_S_SIZE);
}
void UiNoticeLayout::SetMark(bool active) {
    if (m_UiObject) m_UiObject->SetActive(active);
}
void UiNoticeLayout::ChangeColor(bool is_another) {
    m_Another = is_another;
    if (IsSetUp())
        Paint("img_c_parts_notice_icon", is_another ? "img_c_parts_notice_icon_b2" : "img_c_parts_notice_icon_b");
}
void UiNoticeLayout::SetAddLayout(GameUiObject* parent, const std::string& layerName, const std::string& parentName) {
    if (m_UiObject) Into(parent, layerName, parentName)(*m_UiObject);
}
bool UiNoticeLayout::IsActive() const { return m_UiObject && m_UiObject->GetActive(); }
