// The animations of an element's layers.
#include <algorithm>

#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/MissingParts.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

namespace {
ENUM(eScope, ALL, SIBLING);

bool Has(const ViewBase& view, const std::string& label) { return view.m_FrameAnimation->ChkSearchLabel(label); }
bool Has(const ViewBase& view, float) { return !view.m_FrameAnimation->FrameDataList().empty(); }

// Whether anything there moves when it is played from a label or second.
template <class T>
bool Moves(eScope scope, AbsoluteLayout& layer, const T& from) {
    bool moves = false;
    auto look = [&](ViewBase& view) { moves |= Has(view, from); };
    scope == eScope::ALL ? layer.ForAll(layer.m_List, look) : layer.StartSiblingAnim(look);
    return moves;
}
std::string NameOf(const std::string& label) { return label; }
std::string NameOf(float) { return {}; }

// From one label or second to another. Whatever ends once takes the place of the layer's earlier end callbacks.
template <class T>
void Play(SceneObject* root, eScope scope, AbsoluteLayout* layer, const T& from, const T& to, bool loop,
          GameUiObject::AnimEnd onEnd) {
    if (!layer) return MissingParts::Lost();
    if (!MissingParts::s_File.empty() && !Moves(scope, *layer, from)) {
        MissingParts::NotFound(root, "anim", layer->m_EXID, NameOf(from));
        MissingParts::Lost();
    }
    if (loop) return scope == eScope::ALL ? layer->StartAllAnimLoop(from, to) : layer->StartSiblingAnimLoop(from, to);
    AbsoluteLayout::AnimEndEvent end;
    if (onEnd) end.push_back([call = std::move(onEnd)](AbsoluteLayout*) { call(); });
    auto& event = scope == eScope::ALL ? layer->OnAllAnimEnd : layer->OnSiblingAnimEnd;
    layer->OnAllAnimEnd.clear();
    layer->OnSiblingAnimEnd.clear();
    event = std::move(end);
    if (scope == eScope::ALL)
        layer->StartAllAnimGoStop(from, to);
    else
        layer->StartSiblingAnimGoStop(from, to);
}
}  // namespace

#define PLAYING(Name_, Scope)                                                                                         \
    void GameUiObject::Name_(AbsoluteLayout* abs, Name label_start, Name label_end, bool loop, AnimEnd onEnd) {       \
        Play(m_Root, Scope, abs, label_start, label_end, loop, std::move(onEnd));                                     \
    }                                                                                                                 \
    void GameUiObject::Name_(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid,                \
                             AnimEnd onEnd) {                                                                         \
        Play(m_Root, Scope, GetAbsoluteLayer(exid, parent_exid), label_start, label_end, loop, std::move(onEnd));     \
    }                                                                                                                 \
    void GameUiObject::Name_(AbsoluteLayout* abs, float start_sec, float end_sec, bool loop, AnimEnd onEnd) {         \
        Play(m_Root, Scope, abs, start_sec, end_sec, loop, std::move(onEnd));                                         \
    }                                                                                                                 \
    void GameUiObject::Name_(Name exid, float start_sec, float end_sec, bool loop, Name parent_exid, AnimEnd onEnd) { \
        Play(m_Root, Scope, GetAbsoluteLayer(exid, parent_exid), start_sec, end_sec, loop, std::move(onEnd));         \
    }
PLAYING(SetLayerAnime, eScope::ALL)
PLAYING(SetSibilingLayerAnime, eScope::SIBLING)
#undef PLAYING

void GameUiObject::SetSibilingLayerAnimeLabelPer(Name exid, Name label_start, Name label_end, float per,
                                                 Name parent_exid, AnimEnd on_sibling_anim_end) {
    float from = std::max(GetAnimeLabelKeyFrame(exid, label_start, parent_exid), 0.0f);
    float to = std::max(GetAnimeLabelKeyFrame(exid, label_end, parent_exid), 0.0f);
    float at = from + std::clamp(per, 0.0f, 1.0f) * (to - from);
    SetSibilingLayerAnime(exid, at, at, false, parent_exid, std::move(on_sibling_anim_end));
}
void GameUiObject::SetSibilingLayerAnimCount(Name exid, Name label, Name parent_exid) {
    if (auto* layer = GetAbsoluteLayer(exid, parent_exid)) layer->SetSiblingAnimCount(label);
}
void GameUiObject::SetAnimeSpeed(float speed) {
    if (m_UguiRuntime) m_UguiRuntime->SetTimeScale(speed);
}
bool GameUiObject::ChkLayerAnimePlaying(Name exid, Name parent_exid) {
    auto* layer = GetAbsoluteLayer(exid, parent_exid);
    return layer && layer->IsPlayingAll();
}
bool GameUiObject::ChkLayerAnimePlayingSibling(Name exid, Name parent_exid) {
    auto* layer = GetAbsoluteLayer(exid, parent_exid);
    return layer && layer->IsPlayingSibling();
}
float GameUiObject::GetAnimeCount(Name exid, Name parent_exid) {
    auto* layer = GetAbsoluteLayer(exid, parent_exid);
    return layer ? layer->GetAnimCount() : 0;
}
float GameUiObject::GetAnimeLabelKeyFrame(Name exid, Name label, Name parent_exid) {
    auto* layer = GetAbsoluteLayer(exid, parent_exid);
    return layer ? layer->SearchLabelTime(label) : 0;
}

// --- The queue

void GameUiObject::AddNextAnim(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid,
                               bool sibiling) {
    if (auto* layer = GetAbsoluteLayer(exid, parent_exid))
        m_NextAnimList.push_back({layer, label_start, label_end, loop, sibiling});
}
void GameUiObject::SetLayerNextAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid) {
    AddNextAnim(exid, label_start, label_end, loop, parent_exid, false);
}
void GameUiObject::SetSibilingLayerNextAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid) {
    AddNextAnim(exid, label_start, label_end, loop, parent_exid, true);
}
void GameUiObject::ContTaskUpdate() {
    // The one that moves up into the place of a started one waits for the next step.
    for (size_t i = 0; i < m_NextAnimList.size(); ++i) {
        NextAnim next = m_NextAnimList[i];
        if (next.m_AbLayout && next.m_AbLayout->IsPlaying()) continue;
        m_NextAnimList.erase(m_NextAnimList.begin() + static_cast<int32_t>(i));
        Play(m_Root, next.m_SibilingFg ? eScope::SIBLING : eScope::ALL, next.m_AbLayout.Get(), next.m_LabelStart,
             next.m_LabelEnd, next.m_LoopFg, {});
    }
}
void GameUiObject::SetNextAnimeClearAll() { m_NextAnimList.clear(); }

// --- In and out

void GameUiObject::SetInOutLayer(Name exid, Name parent_exid) {
    if (m_UiBase) m_UiBase->SetAnimInOutAbs(GetAbsoluteLayer(exid, parent_exid));
}
void GameUiObject::SetInOutAnime(Name label_start, Name label_end, bool loop) {
    SetInOutAnimReq(label_start, label_end, loop);
}
void GameUiObject::SetInOutAnimWaitReq() {
    if (m_UiBase) m_UiBase->SetAnimWaitReq();
}
void GameUiObject::SetInOutAnimInReq() {
    if (!m_UiBase) return;
    m_UiBase->SetAnimInReq();
    if (auto* update = GameUpdate::Instance()) update->SetCanvasRaycastOffReq();  // until it can be seen
}
void GameUiObject::SetInOutAnimOutReq() {
    if (m_UiBase) m_UiBase->SetAnimOutReq();
}
void GameUiObject::SetInOutAnimReq(Name label_start, Name label_end, bool loop) {
    if (!m_UiBase) return;
    if (loop)
        m_UiBase->SetAnimLoopReq(label_start, label_end);
    else
        m_UiBase->SetAnimReq(label_start, label_end);
}
bool GameUiObject::ChkInOutAnimPlayingAll() { return m_UiBase && m_UiBase->IsAnimPlayingAll(); }
bool GameUiObject::ChkInOutAnimOutComp() { return m_UiBase && m_UiBase->IsAnimOutEnd(); }
