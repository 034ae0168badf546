#include "devtools/authoring/CardSetting.h"

#include "devtools/DevScene.h"
#include "devtools/authoring/SpineSettingControl.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/DeveloperKey.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/skeleton/SkelPose.h"
#include "presentation/CardLEffect.h"
#include "ui/InputManager.h"

namespace {
using Look = CardSpineSetting;
constexpr Vec4 CARD_IN_VIEW{0.125f, 0, 1 / 0.75f, 1};

template <class T>
T* OnObject(const std::string& name) {
    auto* object = ScenePlayer::Find(name);
    return object ? object->Get<T>() : nullptr;
}
// The markers lie on the card's canvas, counted from its upper left corner.
void Mark(const std::string& name, Vec2 place) {
    if (auto* image = OnObject<RawImageEx>(name)) image->Owner()->GetRect()->SetAnchoredPosition(place);
}
void Line(const std::string& name, Vec2 from, Vec2 to) {
    auto* image = OnObject<RawImageEx>(name);
    if (!image) return;
    const Vec2 way = to - from;
    image->Owner()->GetRect()->SetAnchoredPosition(from);
    image->Owner()->GetRect()->SetSizeDelta({2, way.Length()});
    image->Owner()->SetLocalTurn(std::atan2(-way.x, way.y) * 180 / 3.14159f);
}
void Enable(const char* name, int32_t count, bool shown) {
    for (int32_t i = 0; i < count; ++i)
        if (auto* image = OnObject<RawImageEx>(name + ToText(i))) image->SetEnabled(shown);
}
Vec2 CardSize() {
    auto* canvas = ScenePlayer::Find("CanvasCard2");
    return canvas && canvas->GetRect() ? canvas->GetRect()->Size() : Vec2{};
}
}  // namespace

// --- CardRoot

CardRoot* CardRoot::Find() { return OnObject<CardRoot>("CardRoot"); }
int32_t CardRoot::GetDebugDispMaskMoveType() const {
    constexpr int32_t TYPES[] = {Look::MASK_TYPE::NONE, Look::MASK_TYPE::BLEND0, Look::MASK_TYPE::BLEND1,
                                 Look::MASK_TYPE::DISTORTION};
    return TYPES[debug_mask];
}
void CardRoot::EnableImage() {
    if (auto* image = OnObject<RawImageEx>("RenderTextureImage")) image->SetEnabled(!enable_card_image);
    if (auto* image = OnObject<RawImageEx>("CardImage")) image->SetEnabled(enable_card_image);
}
void CardRoot::LateUpdate() {
    const auto turn = [](int32_t& index, const std::vector<std::string>& names) {
        index = (index + 1) % static_cast<int32_t>(names.size());
    };
    if (PercentGUI::Button({30, 9, 20, 4}, enable_card_image ? "カードテクスチャ表示" : "レンダーテクスチャ表示")) {
        enable_card_image = !enable_card_image;
        EnableImage();
    }
    if (PercentGUI::Button({50, 9, 20, 4}, debug_disp_name[debug_disp])) turn(debug_disp, debug_disp_name);
    if (PercentGUI::Button({30, 13, 20, 4}, debug_mask_name[debug_mask])) turn(debug_mask, debug_mask_name);
    if (PercentGUI::Button({50, 13, 20, 4}, debug_mask_alpha ? "マスク半透明表示" : "マスクのみ表示"))
        debug_mask_alpha = !debug_mask_alpha;
    if (PercentGUI::Button({30, 17, 20, 4}, spine_off ? "Spine非表示" : "Spine表示")) spine_off = !spine_off;
    if (PercentGUI::Button({50, 17, 20, 4}, "SpineNode -> MaskUV")) reset_mask_uv = true;
    if (auto* eye = ScenePlayer::Find("SpineCamera")) eye->Get<Camera>()->SetEnabled(!spine_off);
}

// --- CardSetting

SpineSettingControl* CardSetting::Tool() { return OnObject<SpineSettingControl>(SpineSettingControl::NAME); }
bool CardSetting::IsEnable() const { return Tool() && Tool()->GetCurrentSetting() == ObjectName(); }
const SpineParentBase* CardSetting::Skeleton() const { return OnObject<CardSpineParent>("EffectTmp"); }
const SkelPose* CardSetting::Pose() const { return Tool() ? Tool()->GetSpineSkeleton() : nullptr; }
const Camera* CardSetting::Eye() const {
    auto* eye = ScenePlayer::Find("SpineCamera");
    return eye ? eye->Get<Camera>() : nullptr;
}
TexturePtr CardSetting::FindTexture(const std::string& name) const {
    return CardLEffect::TextureIn(m_BundleName, name);
}

void CardSetting::Update() {
    if (!IsEnable()) return;
    m_CardSetting = card_setting;
    const float motion = Tool()->GetSpineMotionPlayTime();
    draw_mask_debug = draw_move_debug = false;
    if (mat_card && mat_card_src) *mat_card = *mat_card_src;
    if (mat_bg && mat_bg_src) *mat_bg = *mat_bg_src;
    if (mat_card && mat_card->ShaderName() == CARD_SHADER) {
        m_Working = Look::MAT_TYPE::CARD;
        mat_card->SetVector("_UVScale", {CARD_IN_VIEW.x, CARD_IN_VIEW.y, 1 / CARD_IN_VIEW.z, 1 / CARD_IN_VIEW.w});
        UpdateCard(*mat_card, motion, CARD_IN_VIEW);
        Overlay(*mat_card, m_Working);
    }
    if (mat_bg && mat_bg->ShaderName() == BG_SHADER) {
        m_Working = Look::MAT_TYPE::BG;
        UpdateBg(*mat_bg, motion, CARD_IN_VIEW);
        Overlay(*mat_bg, m_Working);
    }
    for (const char* name : {"CardImage", "CardBg"})
        if (auto* image = OnObject<RawImageEx>(name)) image->MarkDirty();
    shader_time += Clock::FrameSeconds();
    for (const char* name : {"SpineNodeRawImage", "MaskUVRawImage"}) Enable(name, 3, draw_mask_debug);
    Enable("LineRawImage", 4, draw_mask_debug);
    Enable("SpineMoveRawImage", 1, draw_move_debug);
    Drag();
}

void CardSetting::Overlay(Material& mat, int32_t type) const {
    auto* root = CardRoot::Find();
    const int32_t mask = root && root->GetMatType() == type ? root->GetDebugMaskType() : 0;
    if (mask == 0) return mat.DisableKeyword("MASK_ON");
    const auto is = [&](int32_t number) { return mask == number ? 1.0f : 0.0f; };
    mat.SetVector("_MaskParam0", {is(1), is(2), is(3), root->GetDebugMaskAlpha() ? 0.5f : 1.0f});
    mat.EnableKeyword("MASK_ON");
}

void CardSetting::MaskUsed(const Look::SpineMaskSetting& used, Vec3 center, Vec3 pos0, Vec3 pos1) const {
    auto* root = CardRoot::Find();
    if (!root || root->GetMatType() != m_Working) return;
    const int32_t shown = root->GetDebugDispMaskMoveType();
    if (used.form_type == Look::FORM_TYPE::CARD ? shown == Look::MASK_TYPE::NONE : used.form_type != shown) return;
    const_cast<CardSetting*>(this)->EditMask(card_setting->mask_setting[&used - card_setting->mask_setting.data()],
                                             {center, pos0, pos1});
}
void CardSetting::EditMask(Look::SpineMaskSetting& mask, const Vec3 (&points)[3]) {
    struct {
        Look::SpineNodeUV& node;
        char key;
    } const parts[] = {{mask.center, 'r'}, {mask.pos0, 'b'}, {mask.pos1, 'g'}};
    const Vec2 size = CardSize();
    Vec2 nodes[3], uvs[3];
    for (int32_t i = 0; i < 3; ++i) {
        nodes[i] = {points[i].x * size.x, (points[i].y - 1) * size.y};
        uvs[i] = {parts[i].node.mask_uv.x * size.x, -parts[i].node.mask_uv.y * size.y};
        Mark("SpineNodeRawImage" + ToText(i), nodes[i]);
        Mark("MaskUVRawImage" + ToText(i), uvs[i]);
    }
    for (int32_t i = 0; i < 2; ++i) {
        Line("LineRawImage" + ToText(i), nodes[0], nodes[i + 1]);
        Line("LineRawImage" + ToText(i + 2), uvs[0], uvs[i + 1]);
    }
    for (auto& [node, key] : parts) {
        if (!DeveloperKey::IsHeld(key)) continue;
        if (!DeveloperKey::IsHeld(' '))
            node.node_pos = move_position(node.node_pos, Skeleton()->GetNode(node.node_name)->worldRot, 3, -3);
        else if (m_mouse_move)
            node.mask_uv = {node.mask_uv.x + 0.1f * mouse_move.x, node.mask_uv.y + 0.1f * mouse_move.y};
    }
    if (auto* root = CardRoot::Find(); root->GetResetMaskUV()) {
        for (int32_t i = 0; i < 3; ++i) parts[i].node.mask_uv = {points[i].x, 1 - points[i].y};
        root->ClearResetMaskUV();
    }
    draw_mask_debug = true;
}

void CardSetting::MoveUsed(const Look::SpineMoveSetting& used, Vec3 point) const {
    auto* root = CardRoot::Find();
    if (!root || root->GetMatType() != m_Working || used.move_type != root->GetDebugDispMoveType()) return;
    const_cast<CardSetting*>(this)->EditMove(card_setting->move_setting[&used - card_setting->move_setting.data()],
                                             point);
}
void CardSetting::EditMove(Look::SpineMoveSetting& move, Vec3 point) {
    const Vec2 size = CardSize();
    Mark("SpineMoveRawImage0", {point.x * size.x, (point.y - 1) * size.y});
    if (DeveloperKey::IsHeld('y') && !DeveloperKey::IsHeld(' ')) {
        Point& at = move.pos.node_pos;
        if (!move.pos.use_slot)
            at = move_position(at, Skeleton()->GetNode(move.pos.node_name)->worldRot, 1, -1);
        else if (m_mouse_move)
            at = {at.x + mouse_move.x, at.y - mouse_move.y};
    }
    draw_move_debug = true;
}

CardSetting::Point CardSetting::move_position(Point at, float angle, float scale_x, float scale_y) const {
    if (!m_mouse_move) return at;
    const float radian = angle * 3.14159265f / 180, c = std::cos(radian), s = std::sin(radian);
    const auto [mx, my] = mouse_move;
    return {at.x + c * mx * scale_x + s * my * scale_y, at.y + c * my * scale_y - s * mx * scale_x};
}

void CardSetting::Drag() {
    constexpr float PACE = 0.01f;
    const auto* finger = InputManager::touchCount() == 1 ? InputManager::Instance()->GetTouchInfo(0) : nullptr;
    if (!finger) m_mouse_move = false;
    if (!finger || !finger->isMoved()) return;
    if (m_mouse_move) mouse_move = {(finger->x() - prev_x) * PACE, (finger->y() - prev_y) * PACE};
    prev_x = finger->x(), prev_y = finger->y();
    m_mouse_move = true;
}

Vec2 CardSetting::GlitterAt(Vec2 now) const {
    if (kira_time_edit) now.x = kira_time_user;
    if (kira_rad_edit) now.y = kira_rad_user;
    auto* self = const_cast<CardSetting*>(this);
    self->kira_time = now.x * 3 - 1, self->kira_rad = now.y * 3 - 1;
    return now;
}

void CardSetting::LateUpdate() {
    if (!IsEnable()) return;
    const auto edit = [](float y, const char* name, bool& byHand, float& wanted, float now) {
        byHand = PercentGUI::Toggle({70, y, 10, 2}, byHand, name);
        if (byHand)
            wanted = PercentGUI::HorizontalSlider({70, y + 4, 8, 2}, wanted, 0, 1);
        else
            PercentGUI::Label({70, y + 4, 8, 4}, ToText(now));
    };
    edit(70, "時間", kira_time_edit, kira_time_user, kira_time);
    edit(80, "角度", kira_rad_edit, kira_rad_user, kira_rad);
    if (PercentGUI::Button({70, 88, 8, 4}, "Time Reset")) TimeReset();
}
