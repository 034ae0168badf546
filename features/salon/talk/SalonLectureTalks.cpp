// The talks that are always the same: greeting, introduction, special talk, farewell; and leaving before the end.
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "engine/canvas/Canvas.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/AdvScreenColor.h"
#include "ui/Ask.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr const char* LEAVE = "root_m_guild_club_lec_tl_con_btn_12";
constexpr int32_t ASK_TO_LEAVE = 1581;  // of the common texts
constexpr float FILTER_DELAY = 0.5f;
}  // namespace

// --- Lines

const SalonHostessReaction* SalonFormLecture::FindFixed(FixedLine line) const {
    // line is a pointer to member, so one search serves greeting, farewell and early leave alike.
    // The result points into m_TalkDataList and holds only until that list is filled anew; null
    // means the rank has no row.
    auto found = std::ranges::find(m_TalkDataList, m_IntimacyMeter->m_IntimateRank, &SalonHostessTalkData::m_Rank);
    return found == m_TalkDataList.end() ? nullptr : &((*found).*line);
}
// The argument brings its own closing の: rank 3 with 退店時の reads ランク3の退店時の会話が見つかりません。
std::string SalonFormLecture::NoTalk(const char* what) const {
    return "ランク" + std::to_string(m_IntimacyMeter->m_IntimateRank) + "の" + what + "会話が見つかりません。";
}

// At once, whatever she is doing.
void SalonFormLecture::SayResult(FixedLine line, const std::string& missing) {
    // Leaves m_Update alone, unlike SayLast, so the caller picks the next step. Without a line
    // only the error text appears and her motion is not touched.
    if (auto* fixed = FindFixed(line)) {
        SetTalkMessage(fixed->m_Text, fixed->m_Voice, {}, -1);
        SetSpineMotion(fixed->m_Skin, fixed->m_Motion, fixed->m_Text);
    } else {
        SetTalkMessage(missing, -1, {}, -1);
    }
    NextIconEnable(true);
}

// The last words of a talk.
bool SalonFormLecture::SayLast(FixedLine line, const std::string& missing, Step wait) {
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    TalkPanel(true);
    // A line that is found takes the wait step along into SetReserveText. The error text is shown
    // directly, so m_Update has to be set here, or this step would run again and again.
    if (auto* fixed = FindFixed(line)) {
        SetReserveText(m_HostessInfo->m_Name, fixed->m_Skin, fixed->m_Motion, fixed->m_Text, fixed->m_Voice, wait);
    } else {
        SetTalkMessage(missing, -1, {}, -1);
        m_Update = wait;
    }
    NextIconEnable(true);
    return true;
}

// Takes the next line off the queue, or returns false when none is left, which tells the caller to
// move on. The line is copied first, because a reference to the front would not survive the erase.
// Only a graded line passes on its effect timing.
bool SalonFormLecture::SayNext(Step wait, bool graded) {
    if (m_SpTalkList.empty()) return false;
    const SalonHostessReaction line = m_SpTalkList.front();
    m_SpTalkList.erase(m_SpTalkList.begin());
    SetReserveText(line.m_TalkCastName, line.m_Skin, line.m_Motion, line.m_Text, line.m_Voice, wait,
                   graded ? line.m_EffectTiming : -1);
    return true;
}
// Keeps the touch area open and stays in the same step; the tap itself arrives through
// CallbackTalkNext, which InitTouchArea hung on that area.
bool SalonFormLecture::WaitForTap() {
    SetTouchArea(true);
    return true;
}

// --- Greeting and introduction

bool SalonFormLecture::UpdateDesignateTalk() {
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    TalkPanel(true);
    PlayIn("TL", LEAVE, "s_00", "s_01");
    SayResult(&SalonHostessTalkData::m_In, "入店時挨拶メッセージエラー\nRANK" +
                                               std::to_string(m_IntimacyMeter->m_IntimateRank) +
                                               "のデータが見つかりません。");
    NextIconLoop();
    return Next(&SalonFormLecture::UpdateDesignateTalkWait);
}
bool SalonFormLecture::UpdateDesignateTalkWait() { return WaitForTap(); }

bool SalonFormLecture::UpdateFirstDesignateTalkInit() {
    SetTouchArea(false);
    // Level 0 marks the introduction. UpdateSpTalkInit never asks below level 1, so both can share
    // this table without mixing.
    QueueLines(m_TalkSpDataList, [](auto& line) { return line.m_Level == 0; });
    TalkPanel(true);
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdateFirstDesignateTalkMain);
}
bool SalonFormLecture::UpdateFirstDesignateTalkMain() {
    if (SayNext(&SalonFormLecture::UpdateFirstDesignateTalkWait)) return true;
    BgChangeBefore();
    return Next(&SalonFormLecture::UpdateChangeBgWait);
}
bool SalonFormLecture::UpdateFirstDesignateTalkWait() { return WaitForTap(); }

// --- The special talk after a level-up

bool SalonFormLecture::StartSpTalk() {
    SetTouchArea(false);
    return Next(&SalonFormLecture::UpdateSpTalkInit);
}
bool SalonFormLecture::UpdateSpTalkInit() {
    // Plays the lines of the level before the present one: at level 5 those of level 4. Level 1 is
    // held at 1, since 0 would bring up the introduction.
    const int32_t level = std::max(m_HostessInfo->m_Level - 1, 1);
    QueueLines(m_TalkSpDataList, [&](auto& line) { return line.m_Level == level; });
    TalkPanel(true);
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdateSpTalkMain);
}
bool SalonFormLecture::UpdateSpTalkMain() {
    if (SayNext(&SalonFormLecture::UpdateSpTalkWait)) return true;
    // The exchange clears the flag as it reads it, so one unlock opens the window once; without an
    // unlock the farewell follows.
    return std::exchange(m_QuestUnlockWindowInit, false) ? Next(&SalonFormLecture::QuestUnlockWindowInit) : GoEndTalk();
}
bool SalonFormLecture::UpdateSpTalkWait() { return WaitForTap(); }

// --- Farewell

void SalonFormLecture::SetEndFace() {
    BgChangeAfter();
    SetSpineMotion(SalonHostessInfo::eFACE_PAT::DEFAULT, eMotionType::_NON, {});
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    PlayIn("BC", "sw_anim_m_guild_club_lec_talk_pnl_pnl", "st_out_01", "st_out_01");
}
bool SalonFormLecture::UpdateEndTalkInit() {
    return SayLast(&SalonHostessTalkData::m_Out, NoTalk("退店時の"), &SalonFormLecture::UpdateEndTalkWait);
}
bool SalonFormLecture::UpdateEndTalkWait() { return WaitForTap(); }

bool SalonFormLecture::UpdateRetire() {
    SetEndFace();
    return Next(&SalonFormLecture::UpdateRetireTalkInit);
}
bool SalonFormLecture::UpdateRetireTalkInit() {
    return SayLast(&SalonHostessTalkData::m_Retire, NoTalk("途中退出挨拶の"), &SalonFormLecture::UpdateRetireTalkWait);
}
bool SalonFormLecture::UpdateRetireTalkWait() { return WaitForTap(); }

// --- The player wants to leave. The talk stands behind the question and goes on after a no.

void SalonFormLecture::CallbackBackButton_Retire() {
    if (!m_IsPresentPhase) BtnCallbackClose();
}

// A set m_UpdateRetire means the question is open or the leaving is under way, so a second press
// is ignored; so is one during the fade-out.
void SalonFormLecture::BtnCallbackClose() {
    if (m_UpdateRetire || m_Update == &SalonFormLecture::FadeOutWait) return;
    RetireButtonEnable(false, true);
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogYesNo(eDialogSize::SIZE_S, ComMes(ASK_TO_LEAVE), {},
                                      GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM));
            dialog.SetYesSe(eSeSys::CABA_DEC);
        },
        this, &SalonFormLecture::MidStreamAnswered);
    m_WindowOpenWaitCount = FILTER_DELAY;
    m_UpdateRetire = &SalonFormLecture::UpdateWindowOpenWait;
}
// The filter comes FILTER_DELAY after the question was asked: half a second, or some 30 passes at
// 60 frames a second.
void SalonFormLecture::UpdateWindowOpenWait() {
    m_WindowOpenWaitCount -= GameUpdate::GetFrameSec();
    if (m_WindowOpenWaitCount > 0) return;
    if (!m_ScrFil) {
        m_ScrFil = New<AdvScreenColor>(GameUpdate::GetCanvasSystem()->Owner(), true, AdvScreenColor::MODE_MOSAIC);
        if (m_ScrFil->m_Screen) m_ScrFil->m_Screen->SetFirstSibling();
    }
    m_UpdateRetire = &SalonFormLecture::UpdateMidStream;
}
// Either answer removes the filter and empties m_ScrFil, so the next question can make a new one.
// An answer within the first half second replaces UpdateWindowOpenWait before a filter exists.
// After a no, m_UpdateRetire must be null again, or BtnCallbackClose would refuse later presses.
void SalonFormLecture::MidStreamAnswered(eUiBtnType answer) {
    if (auto filter = std::exchange(m_ScrFil, nullptr)) filter->Destroy();
    m_RetBtnOn = false;
    if (answer == eUiBtnType::Yes) {
        PlayIn("TL", LEAVE, "s_02", "e_02");
        m_UpdateRetire = &SalonFormLecture::UpdateMidStreamQuestUnlockChk;
        return;
    }
    RetireButtonEnable(true, true);
    m_UpdateRetire = nullptr;
}
void SalonFormLecture::UpdateMidStreamQuestUnlockChk() {
    const bool unlocked = TakeQuestUnlock();
    m_UpdateRetire = unlocked ? &SalonFormLecture::UpdateMidStream : &SalonFormLecture::UpdateMidStreamSupportItemChk;
    if (unlocked) m_Update = &SalonFormLecture::QuestUnlockWindowInit;
}
// Here the talk itself is given up: m_Update turns to the support talk, whatever step it was in.
// m_UpdateRetire is emptied one step later.
void SalonFormLecture::UpdateMidStreamSupportItemChk() {
    m_Update = &SalonFormLecture::UpdateSupportTalkInit;
    m_UpdateRetire = &SalonFormLecture::UpdateMidStreamSupportItemWait;
}
void SalonFormLecture::UpdateMidStreamSupportItemWait() { m_UpdateRetire = nullptr; }
