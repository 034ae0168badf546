// How the hostess looks and moves while she speaks.
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "game/GameUpdate.h"
#include "presentation/ModSpine.h"

namespace {
using Pattern = SalonHostessInfo::eMOTION_PAT;
using Face = SalonHostessInfo::eFACE_PAT;

// A motion, and its beginning on models whose motions have one.
struct Motion {
    int32_t id, plain, start;
    int32_t onlyHostess = 0;  // others just wait
    bool Fits(const SalonHostessInfo& hostess) const { return !onlyHostess || hostess.m_HostessId == onlyHostess; }
    int32_t On(const SalonHostessInfo& hostess) const { return hostess.MotTest() && Fits(hostess) ? start : plain; }
};
using Type = SalonFormLecture::eMotionType;
constexpr Motion MOTIONS[] = {
    {Type::_NON, Pattern::mot_00_wait, Pattern::mot_00_wait},
    {Type::_00_wait, Pattern::mot_00_wait, Pattern::mot_00_wait},
    {Type::_01_wait_02, Pattern::mot_01_wait_02, Pattern::mot_01_wait_02},
    {Type::_10_joy, Pattern::mot_10_joy, Pattern::mot_10_joy_start},
    {Type::_11_joy_02, Pattern::mot_11_joy02, Pattern::mot_11_joy02_start},
    {Type::_12_joy_03, Pattern::mot_00_wait, Pattern::mot_12_joy03_start, 2},
    {Type::_20_srw, Pattern::mot_20_srw, Pattern::mot_20_srw_start},
    {Type::_21_srw_02, Pattern::mot_21_srw02, Pattern::mot_21_srw02_start},
    {Type::_22_srw_03, Pattern::mot_00_wait, Pattern::mot_22_srw03_start, 3},
    {Type::_01_wait_02_chk, Pattern::mot_01_wait_02, Pattern::mot_01_wait_02},
};

// The older ids stand for a motion and a face at once.
struct Reaction {
    int32_t id;
    const Motion& motion;
    int32_t face;
    bool kept = true;                     // as the last motion
    int32_t tagFace = Face::Face_00_nml;  // of a motion that the text asks for
};
constexpr const Motion &WAIT = MOTIONS[1], &WAIT_2 = MOTIONS[2], &JOY = MOTIONS[3], &JOY_2 = MOTIONS[4],
                       &SORROW = MOTIONS[6], &SORROW_2 = MOTIONS[7];
constexpr Reaction REACTIONS[] = {
    {1, WAIT, 2, true, 2}, {2, WAIT, 3, true, 3}, {3, WAIT, 4, true, 4},    {4, WAIT, 5, true, 5},
    {5, WAIT, 6, true, 6}, {6, WAIT, 7, true, 7}, {7, WAIT, 8, true, 8},    {8, WAIT, 9, false, 9},
    {17, JOY, 2},          {18, JOY, 3},          {19, SORROW_2, 4},        {20, SORROW, 5},
    {21, JOY_2, 6},        {22, JOY, 8},          {23, SORROW_2, 9, false}, {24, JOY_2, 2, false},
    {25, JOY, 1, false},   {26, JOY, 6, false},   {27, JOY_2, 5, false},    {28, SORROW, 2, false},
    {29, JOY, 7, false},   {30, JOY_2, 7, false}, {31, SORROW_2, 2, false},
};
ENUM(eOldReaction, HIDE = 15, FADE = 16, WAIT_CHK = 99);
constexpr float HIDE_SPEED = 5, FADE_TIME = 0.5f, FADE_WAIT = 1, MOTION_WAIT_MAX = 3;
}  // namespace

std::string SalonFormLecture::SetSpineMotion(int32_t skin, int32_t motion, const std::string& talkText) {
    if (motion == eMotionType::OLD) return SetSpineMotionOld(skin, talkText);
    if (motion != eMotionType::_21_srw_02 && m_HostessHideWaitFlag) ShowHostess();
    if (motion == eMotionType::_hide) {
        m_HideMotion = motion;
        m_HostessHideTime = HIDE_SPEED;
        m_HostessInfo->SpineSkin(skin);
        HideHostess();
    } else if (motion == eMotionType::_fade) {
        m_HideMotion = motion;
        if (m_UpdateScreenFade) return {};
        m_HostessInfo->SpineSkin(skin);
        FadeScreen(FADE_TIME, FADE_WAIT);
    }
    auto found = std::ranges::find(MOTIONS, motion, &Motion::id);
    if (found == std::end(MOTIONS)) return {};
    m_HideMotion = motion;
    return m_HostessInfo->SpineMotion(found->On(*m_HostessInfo), skin);
}

std::string SalonFormLecture::SetSpineMotionOld(int32_t reactionId, const std::string& talkText) {
    if (m_HostessHideWaitFlag && m_HideMotion != eOldReaction::FADE) ShowHostess();
    std::string next;
    int32_t tagFace = Face::Face_00_nml;
    if (reactionId == eOldReaction::HIDE) {
        m_HostessHideTime = HIDE_SPEED;
        HideHostess();
    } else if (reactionId == eOldReaction::FADE) {
        if (!m_UpdateScreenFade) FadeScreen(FADE_TIME, FADE_WAIT);
    } else if (reactionId == eOldReaction::WAIT_CHK) {
        m_HideMotion = reactionId;
        next = m_HostessInfo->SpineMotion(WAIT_2.plain, m_HostessInfo->GetLastFace());
    } else if (auto found = std::ranges::find(REACTIONS, reactionId, &Reaction::id); found != std::end(REACTIONS)) {
        if (found->kept) m_HideMotion = reactionId;
        tagFace = found->tagFace;
        next = m_HostessInfo->SpineMotion(found->motion.On(*m_HostessInfo), found->face);
    } else {
        m_HideMotion = reactionId;
        next = m_HostessInfo->SpineMotion(Pattern::mot_00_wait, Face::Face_00_nml);
    }
    ChkMotionTag(talkText, tagFace);
    return next;
}

void SalonFormLecture::ChkMotionTag(const std::string& txt, int32_t face) {
    auto code = SalonTalkRules::FindCode(txt, "motion");
    if (!code || code.values.empty()) return;
    int32_t motion = ToInt(code.Value(0, 0));
    if (motion < 0) return;
    if (m_HostessInfo->MotTest() && motion >= Pattern::mot_00_wait && motion <= Pattern::mot_21_srw02)
        for (auto& one : MOTIONS)
            if (one.plain == motion && !one.onlyHostess) {
                motion = one.start;
                break;
            }
    m_HostessInfo->SpineMotion(motion, face);
}

// The line waits for its motion, though not for one that never comes.
bool SalonFormLecture::UpdateRetWaitMotion() {
    m_WaitMotionSec += GameUpdate::GetFrameSec();
    auto* model = m_HostessInfo->m_SpineModData.Get();
    if (!model || Contains(model->AnimNameNow(), m_WaitMotion) || m_WaitMotionSec > MOTION_WAIT_MAX) SetTextData();
    return true;
}

void SalonFormLecture::SetTextTouchArea() {
    auto* rect = m_TextTouchAreaImage ? m_TextTouchAreaImage->Owner()->GetRect() : nullptr;
    if (!rect) return;
    rect->SetAnchoredPosition({310.5f, 161});
    rect->SetSizeDelta(Canvas::ScreenSize() * 2);
}

void SalonFormLecture::CallbackHostessTouch() {
    if (m_UpdateRetire || m_SelectPresentId >= 0 || m_RetBtnOn) return;
    SeSys(eSeSys::CABA_DEC);
    StartSelectTalkInit();
}
