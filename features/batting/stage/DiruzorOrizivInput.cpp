/*
 * Turns touches into states the game can poll, and draws the cursor that tells when to swing.
 * DiruzorOrizivUIGame copies the touch areas below the UI anchor; DiruzorOrizivInput hangs its
 * handlers on them in Start, so the areas must exist by then. Triggers are cleared in LateUpdate
 * and have to be read before it. The cursor is driven from outside through UpdateCursor, with the
 * ball's clock or a fixed swing time.
 */
#include "features/batting/stage/DiruzorOrizivInput.h"

#include <algorithm>

#include "engine/canvas/CanvasRect.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/DiruzorOrizivBall.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"
#include "ui/DiruzorOrizivUtil.h"

using Util = DiruzorOrizivUtil;
using Models = DiruzorOrizivModelResource;

// --- The areas

void DiruzorOrizivUIGame::OnSingletonAwake() {
    auto* anchor = Util::GetUiAnchorGame();
    auto* models = DiruzorOrizivMgr::ModelResource();
    // Without an anchor or models the areas stay null, and Start then attaches no handlers.
    if (!anchor || !models) return;
    m_UIGameInputRoot = models->m_UIGameInputTemplate->Clone(anchor->Owner());
    // The copy sleeps until SetGameInputActive wakes it.
    m_UIGameInputRoot->SetActive(false);
    m_InputLowArea = m_UIGameInputRoot->FindBelow("Image_InpLow");
    m_InputTargetArea = m_UIGameInputRoot->FindBelow("Image_InpTarget");
}
void DiruzorOrizivUIGame::OnSingletonDestroy() { Util::SafeDestroy(m_UIGameInputRoot); }
void DiruzorOrizivUIGame::SetGameInputActive(bool flag) {
    if (Instance()) Util::SafeSetActive(Instance()->m_UIGameInputRoot.Get(), flag);
}

// --- Touches

void DiruzorOrizivInput::Start() {
    using Event = ePointerEvent;
    if (auto* area = DiruzorOrizivUIGame::InputLowArea()) {
        auto* trigger = Util::NeedEventTrigger(area);
        // Letting go ends the hold but not the trigger, so a tap that begins and ends within one
        // frame still counts.
        Util::SetEventTriggerEntry(trigger, Event::DOWN, Bind([this](auto&) { m_TrigBatting = m_HoldBatting = true; }));
        Util::SetEventTriggerEntry(trigger, Event::UP, Bind([this](auto&) { m_HoldBatting = false; }));
    }
    if (auto* area = DiruzorOrizivUIGame::InputTargetArea())
        for (auto event : {Event::DOWN, Event::UP, Event::EXIT, Event::ENTER, Event::DRAG})
            Util::SetEventTriggerEntry(Util::NeedEventTrigger(area), event,
                                       Bind([this, event](const PointerData& data) { OnTarget(event, data); }));
}
void DiruzorOrizivInput::OnTarget(ePointerEvent event, const PointerData& data) {
    if (event == ePointerEvent::UP) m_TrigTargetAreaUp = true;
    if (event == ePointerEvent::ENTER || event == ePointerEvent::EXIT) m_TargetAreaEnterFlag = event == ePointerEvent::ENTER;
    // A press counts by itself, a drag only while the pointer is inside. The position outlasts the
    // trigger and keeps the last place touched.
    if (event == ePointerEvent::DOWN || (event == ePointerEvent::DRAG && m_TargetAreaEnterFlag))
        m_TrigTargetArea = true, m_TargetAreaPos = data.m_Position;
}
// The hold and the inside flag are left alone, as they describe states that last longer than a
// frame.
void DiruzorOrizivInput::LateUpdate() { m_TrigBatting = m_TrigTargetArea = m_TrigTargetAreaUp = false; }
void DiruzorOrizivInput::SetBattingAreaEnable(bool flg) {
    Util::SafeSetActive(DiruzorOrizivUIGame::InputLowArea(), flg);
}
void DiruzorOrizivInput::SetTargetAreaEnable(bool flg) {
    Util::SafeSetActive(DiruzorOrizivUIGame::InputTargetArea(), flg);
}

// --- The cursor

DiruzorOrizivMeetCursor* DiruzorOrizivMeetCursor::Create(SceneObject* parent, Vec3 start_pos, Vec3 end_pos) {
    auto* cursor = SceneObject::Create("DiruzorOrizivMeetCursor", parent)->Add<DiruzorOrizivMeetCursor>();
    cursor->Init(start_pos, end_pos);
    return cursor;
}
void DiruzorOrizivMeetCursor::Init(Vec3 start_pos, Vec3 end_pos) {
    const Color yellow{1, 1, 0, 1};
    // Half the width of one of three cells: a zone of 0.6 gives 0.1. The parts made below are
    // scaled by it, so it has to be set first.
    m_BallScale = DiruzorOrizivParamMgr::SystemParam()->m_StrikeZoneSize * 0.5f / 3;
    Owner()->SetPosition(start_pos);
    Owner()->SetLocalEuler({0, 90, 0});
    m_StartPos = start_pos, m_EndPos = end_pos;
    const auto make = [&](const Ref<SceneObject>& model, float scale) {
        auto* part = Models::Make(model, Owner());
        part->SetLocalScale(m_BallScale * scale);
        return part;
    };
    const auto& models = *DiruzorOrizivMgr::ModelResource();
    m_Ball = make(models.m_MeetCursorBallTemplate, 1);
    // Area and frame start at the same scale. The area keeps it, while SetDistRate shrinks the
    // frame down to the ball's scale.
    m_Area = make(models.m_MeetCursorAreaTemplate, START_SCALE);
    m_Frame = make(models.m_MeetCursorFrameTemplate, START_SCALE);
    m_AreaMat = m_Area->GetBelow<Renderer>()->FirstMaterial();
    m_FrameMat = m_Frame->GetBelow<Renderer>()->FirstMaterial();
    m_Ball->GetBelow<Renderer>()->FirstMaterial()->SetColor(yellow);
    SetColor(yellow);
}
void DiruzorOrizivMeetCursor::SetColor(const Color& col) {
    for (auto& material : {m_AreaMat, m_FrameMat})
        if (material) material->SetColor(col);
}

void DiruzorOrizivMeetCursor::UpdateCursor(const DiruzorOrizivBall* ball) {
    constexpr float RESTS = 0.3f;
    if (!ball) return;
    // A swing freezes the clock at its own time. The moment to strike lies SWING_IMPACT_SEC before
    // the ball's just time, since the bat needs that long to arrive. The cursor rests for the
    // first three tenths: with strike at 0.5 s it leaves at 0.15 and is half way at 0.325.
    const float time = m_SwingFlag ? m_SwingTime : ball->GetTime(),
                strike = ball->GetJustTime() - DiruzorOrizivDefine::SWING_IMPACT_SEC, moves = RESTS * strike;
    Owner()->SetPosition(Lerp(m_StartPos, m_EndPos, time < moves ? 0 : (time - moves) / (strike - moves)));
    SetDistRate(time / strike);
}
// Yellow to red until the moment to strike; then blue, and green when it is far too late.
void DiruzorOrizivMeetCursor::SetDistRate(float dist_rr) {
    const Color yellow{1, 1, 0, 1}, red{1, 0, 0, 1}, blue{0, 0, 1, 1}, cyan{0, 1, 1, 1}, green{0, 1, 0, 1};
    // The ring mirrors around the moment to strike, while the colour runs on at double speed after
    // it. A rate of 1.25 gives closed 0.75 and late 1.5, which is half way from blue to cyan;
    // green is reached at a rate of 2.
    const float closed = dist_rr < 1 ? dist_rr : 2 - dist_rr, late = dist_rr < 1 ? dist_rr : (dist_rr - 1) * 2 + 1;
    SetColor(late <= 1   ? Lerp(yellow, red, late)
             : late <= 2 ? Lerp(blue, cyan, late - 1)
                         : Lerp(cyan, green, late - 2));
    // The factor goes from 5 at closed 0 to 1 at closed 1, so 0.75 gives 2. Past a rate of 2
    // closed is negative, and the ring stays at its full size.
    m_Frame->SetLocalScale(m_BallScale *
                           (closed < 0 ? START_SCALE : START_SCALE - (START_SCALE - 1) * std::min(closed, 1.0f)));
}
