#include "story/GameUiEventScriptBg.h"

#include <algorithm>
#include <limits>

#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "engine/canvas/CanvasImage.h"
#include "game/GameUpdate.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameUiEventScriptMain.h"

namespace {
struct Labels {
    const char *start, *end;
    bool loop;
};
// By eBgAnim.
constexpr Labels m_BgAnimLabelList[] = {{"e_02", "e_02", false}, {"st_wait", "st_wait", false}, {"s_01", "e_01", false},
                                        {"s_02", "e_02", false}, {"s_03", "e_03", true},        {"s_05", "e_05", false},
                                        {"s_04", "e_04", false}};
static_assert(std::size(m_BgAnimLabelList) == GameUiEventScriptBg::eBgAnim::NUM);

const std::string WORK = "sub_adv_bg_img_adv_bg_dummy", NORMAL_PICTURE = "sw_set_res_bg_0000001_res_bg",
                  LARGE_PICTURE = "img_adv_bg_dummy_temp_res_bg_l", SHUTTER = "root_adv_bg_img_adv_scr_bk",
                  BATTLE_SHADE = "sw_anim_adv_scr_shade_img_adv_scr_bk";
constexpr float SCROLL_MARGIN = 0.0288f;  // of the large picture, never shown

bool AlmostEqual(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}
CanvasRect* RectOf(GameUiObject* object) { return object && object->Root() ? object->Root()->GetRect() : nullptr; }
}  // namespace

// During a battle the first two are the frames of those who speak, which no command of backgrounds moves.
CanvasRect* GameUiEventScriptBg::RectOfWork(int32_t work) const {
    return m_Main.IsNormal() ? RectOf(GetUiBgObject(work)) : nullptr;
}

// --- Works and their pictures

void GameUiEventScriptBg::SetUiBgObject(int32_t work, GameUiObject* object, GameUiObject* picture) {
    m_UiBgObject.at(static_cast<size_t>(work)) = object;
    m_UiBgObjectCom.at(static_cast<size_t>(work)) = picture;
}
GameUiObject* GameUiEventScriptBg::GetUiBgObject(int32_t work) const {
    return work >= 0 && work < TEX_BG_MAX ? m_UiBgObject[work].Get() : nullptr;
}
GameUiObject* GameUiEventScriptBg::GetUiBgObjectCom(int32_t work) const {
    return work >= 0 && work < TEX_BG_MAX ? m_UiBgObjectCom[work].Get() : nullptr;
}

void GameUiEventScriptBg::WorkInit() {
    for (auto& [id, texture] : std::exchange(m_UiDlTexBgList, {})) texture->Release();
    m_LoadBgList.clear();
    EffectRelease();
}
void GameUiEventScriptBg::InitStartFinal() {
    m_BgAnimWorkNo = -1;
    m_UpdateBgScroll = false;
    m_LoadBgList.clear();
}
void GameUiEventScriptBg::Release() {
    EffectRelease();
    for (auto& work : m_UiBgObject)
        if (auto gone = std::exchange(work, nullptr)) gone->SetRelease();
    m_UiBgObjectCom = {};
    m_BgZoomWork = -1;
    ResetShake();
    InitStartFinal();
}

void GameUiEventScriptBg::ContBgTextureLoad(int32_t bgId) {
    auto& texture = m_UiDlTexBgList[bgId];
    if (texture) return;
    texture = New<UiDLTexture>();
    char bundle[40];
    bool large = bgId >= LARGE_SIZE_BG_CODE;
    std::snprintf(bundle, sizeof(bundle), "res_bg_%s%07d_set", large ? "l_" : "",
                  bgId - (large ? LARGE_SIZE_BG_CODE : 0));
    texture->LoadAsyncBG(bundle);
}

void GameUiEventScriptBg::SetBgTexture(int32_t work, int32_t bgId, int32_t size) {
    auto* object = GetUiBgObject(work);
    auto* picture = GetUiBgObjectCom(work);
    if (!m_Main.IsNormal() || !object || !picture) return;
    ContBgTextureLoad(bgId);
    std::erase_if(m_LoadBgList, [&](auto& info) { return info.m_WorkNo == work; });
    m_LoadBgList.push_back({work, m_UiDlTexBgList[bgId], size != 0});
    object->SetLayerDisp(LARGE_PICTURE, false);
    BgEnable(work, false, false);

    if (auto old = m_BgEffList.extract(work)) old.mapped()->DestroyAdvBgEffectMenu();
    if (!GameParam::GetAdvBgEffectData(bgId)) return;
    if (auto effect = AdvBgEffectManager::Create(bgId, picture, "sw_temp_adv_ef_bg_adv_ef_bg", ""))
        m_BgEffList[work] = effect;
}

void GameUiEventScriptBg::BgEnable(int32_t work, bool normal, bool large) {
    auto* object = GetUiBgObject(work);
    auto* image = object ? object->GetRawImageEx("res_bg_l") : nullptr;
    if (image) image->SetEnabled(large);
    if (auto* picture = GetUiBgObjectCom(work)) picture->SetActive(normal);
}

bool GameUiEventScriptBg::Show(const LoadBgInfo& info) {
    if (!info.m_Texture->IsLoaded()) return false;
    auto* object = GetUiBgObject(info.m_WorkNo);
    auto* picture = GetUiBgObjectCom(info.m_WorkNo);
    if (!object || !picture || info.m_Texture->textureName().empty()) return true;  // there is no such picture
    info.m_Texture->GetTextureData(info.m_Large ? object->GetRawImageEx("res_bg_l") : picture->GetRawImageEx("res_bg"),
                                   "");
    picture->SetLayerDisp(NORMAL_PICTURE, !info.m_Large);
    object->SetLayerDisp(LARGE_PICTURE, info.m_Large);
    BgEnable(info.m_WorkNo, !info.m_Large, info.m_Large);
    m_Main.m_Color.ChangeColorType(m_Main.m_Color.m_ColorType, m_Main.m_Color.m_ColorTarget, -1);
    return true;
}
void GameUiEventScriptBg::UpdatePicture() {
    std::erase_if(m_LoadBgList, [&](auto& info) { return Show(info); });
    CheckBgFadeInAnimEnd();
}

// --- Animations

void GameUiEventScriptBg::SetBgAnime(int32_t work, int32_t anim, float speed, bool firstFade) {
    auto* base = m_Main.Base();
    if (!m_Main.IsNormal()) {
        if (!base) return;
        base->SetActive(true);
        return base->SetSibilingLayerAnime(BATTLE_SHADE, "s_00", "e_00", false);
    }
    auto* object = GetUiBgObject(work);
    if (!object || anim < 0 || anim >= eBgAnim::NUM) return;
    object->SetTextureSlice("layer", "img_adv_scr_wh");
    if (auto* plate = object->Root()->FindBelow("layer (ImageView)"))
        plate->SetActive(anim == eBgAnim::WHITEIN || anim == eBgAnim::WHITEOUT);
    const Labels& row = m_BgAnimLabelList[anim];
    object->SetSibilingLayerAnime(WORK, row.start, row.end, row.loop);
    object->SetAnimeSpeed((speed > 0 ? speed : 1) * m_Main.m_Controls.Ratio());
    object->SetActive(true);
    if (base) base->SetActive(true);
    m_BgAnimWorkNo = firstFade ? work : -1;
    if (anim == eBgAnim::OFF || anim == eBgAnim::FADEOUT || anim == eBgAnim::WHITEOUT) EffectRelease();
}

void GameUiEventScriptBg::CheckBgFadeInAnimEnd() {
    auto* object = GetUiBgObject(m_BgAnimWorkNo);
    if (!object || object->ChkLayerAnimePlayingSibling(WORK)) return;
    SetBgShutter(true);
    m_BgAnimWorkNo = -1;
}
void GameUiEventScriptBg::SetBgShutter(bool on) {
    if (m_Main.IsNormal() && m_Main.Base()) m_Main.Base()->SetLayerDisp(SHUTTER, on);
}

void GameUiEventScriptBg::PlayAll(eBgAnim anim, float speed) {
    const Labels& row = m_BgAnimLabelList[anim];
    for (auto& object : m_UiBgObject) {
        if (!object || !m_Main.IsNormal()) continue;
        object->SetSibilingLayerAnime(WORK, row.start, row.end, row.loop);
        object->SetAnimeSpeed(speed);
    }
}
void GameUiEventScriptBg::SetAllShake(float speed, float seconds) {
    PlayAll(eBgAnim::SHAKE, speed);
    m_BgShakeCount = std::max(seconds, 0.0f);
}
void GameUiEventScriptBg::StopAllShake() { PlayAll(eBgAnim::ON, 1); }
void GameUiEventScriptBg::UpdateBgShake() {
    if (m_BgShakeCount <= 0) return;
    m_BgShakeCount -= GameUpdate::GetFrameSec() * m_Main.m_Controls.Ratio();
    if (m_BgShakeCount > 0) return;
    m_BgShakeCount = 0;
    StopAllShake();
}

void GameUiEventScriptBg::EffectRelease() {
    for (auto& [work, effect] : std::exchange(m_BgEffList, {})) effect->DestroyAdvBgEffectMenu();
}
void GameUiEventScriptBg::EffectStop(bool stop) {
    for (auto& [work, effect] : m_BgEffList) effect->SetSpeed(stop ? 0 : 1);
}

// --- Camera

void GameUiEventScriptBg::InitBgScroll(int32_t start, int32_t end, float speed, float delay) {
    m_ScrollSpeed = speed;
    m_ScrollDeray = delay;
    auto* image = RectOfWork(0) ? GetUiBgObject(0)->GetRawImageEx("res_bg_l") : nullptr;
    auto* base = RectOf(m_Main.Base());
    if (!image || !base) return;
    Vec3 scale = image->Owner()->LocalScale();
    Vec2 large = image->Owner()->GetRect()->Size() * Vec2(scale.x, scale.y);
    Vec2 room = (large - base->Size()) / 2 - large * SCROLL_MARGIN;
    auto place = [&](int32_t key, Vec2& at) {
        switch (key) {
            case 2:
                at = {0, room.y};
                break;
            case 4:
                at = {room.x, 0};
                break;
            case 5:
                at = {0, 0};
                break;
            case 6:
                at = {-room.x, 0};
                break;
            case 8:
                at = {0, -room.y};
                break;
            default:
                break;
        }
    };
    place(start, m_ScrollStart);
    place(end, m_ScrollTarget);
    base->SetAnchoredPosition(m_ScrollStart);
    m_UpdateBgScroll = true;
}

void GameUiEventScriptBg::UpdateBgScroll() {
    auto* base = RectOf(m_Main.Base());
    if (!m_UpdateBgScroll || !base) return;
    float seconds = GameUpdate::GetFrameSec() * m_Main.m_Controls.Ratio();
    if (m_ScrollDeray > 0) {
        m_ScrollDeray = std::max(m_ScrollDeray - seconds, 0.0f);
        return;
    }
    Vec2 way = m_ScrollTarget - m_ScrollStart;
    Vec2 at = base->AnchoredPosition() + way * (m_ScrollSpeed * seconds);
    auto passed = [](float now, float target, float along) {
        return along > 0 ? now >= target : along < 0 && now <= target;
    };
    if (way.y != 0 ? passed(at.y, m_ScrollTarget.y, way.y) : passed(at.x, m_ScrollTarget.x, way.x)) {
        at = m_ScrollTarget;
        m_UpdateBgScroll = false;
    }
    base->SetAnchoredPosition(at);
}

void GameUiEventScriptBg::SetBgParam(int32_t work, float scale, float x, float y) {
    auto* rect = RectOfWork(work);
    if (!rect) return;
    rect->SetAnchoredPosition({x, y});
    rect->Owner()->SetLocalScale({scale, scale, 1});
}
void GameUiEventScriptBg::ResetZoom(int32_t work) { SetBgParam(work, 1, 0, 0); }

void GameUiEventScriptBg::BgZoom(int32_t work, float scale, float x, float y, float seconds) {
    auto* rect = RectOfWork(work);
    if (!rect) return;
    m_BgMoveStart = m_BgMoveCurrent = rect->AnchoredPosition();
    m_BgScaleStart = m_BgScaleCurrent = rect->Owner()->LocalScale().x;
    m_BgMoveFinish = {x, y};
    m_BgScaleFinish = scale;
    m_BgZoomSpeed = seconds;
    m_BgZoomWork = work;
}
void GameUiEventScriptBg::BgZoomMain() {
    if (m_BgZoomWork < 0) return;
    float part = m_BgZoomSpeed > 0 ? GameUpdate::GetFrameSec() / m_BgZoomSpeed : 1;
    auto move = [&](float& now, float start, float finish) {
        float step = part * std::abs(finish - start);
        now = std::abs(finish - now) <= step ? finish : now + std::copysign(step, finish - now);
    };
    move(m_BgScaleCurrent, m_BgScaleStart, m_BgScaleFinish);
    move(m_BgMoveCurrent.x, m_BgMoveStart.x, m_BgMoveFinish.x);
    move(m_BgMoveCurrent.y, m_BgMoveStart.y, m_BgMoveFinish.y);
    SetBgParam(m_BgZoomWork, m_BgScaleCurrent, m_BgMoveCurrent.x, m_BgMoveCurrent.y);
    if (AlmostEqual(m_BgScaleCurrent, m_BgScaleFinish)) m_BgZoomWork = -1;
}
void GameUiEventScriptBg::Update() {
    BgZoomMain();
    UpdateBgShake();
}
