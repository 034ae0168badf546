// The questions with their count-down, and the mood that the answers make.
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiPasteMarking.h"

namespace {
using Grade = SalonTalkRules::eGrade;
constexpr const char *CHOICE = "選択肢",  // in place of a line: the choice comes here
    *ANSWERS = "sw_anim_m_guild_club_lec_talk_con_btn_07", *TICK = "sw_anim_m_guild_club_time_num_c",
                     *TIME_OVER = "sw_anim_m_guild_club_lec_timeover_img_m_guild_club_lec_txt_timeover",
                     *GAUGE = "root_m_guild_club_lec_cl_anim_m_guild_club_gage_01",
                     *GAUGE_EFFECT = "m_guild_club_gage_eff_0";
constexpr float MOOD_EFFECT_WAIT = 1;
constexpr int32_t EXCELLENT_SHINE = 138;  // beside the grade's own effect
}  // namespace

// --- The question

void SalonFormLecture::StartSelectTalkInit() {
    m_Update = &SalonFormLecture::StartSelectBeforeTalk;
    SetTalkMessage({}, -1, {}, -1);
}
// The number of questions asked so far decides: when it has reached the number prepared, a pending
// special talk comes first, otherwise the talk ends.
bool SalonFormLecture::StartSelectBeforeTalk() {
    if (m_UseSelectDataList.size() >= m_SelectDataList.size())
        return m_StartSpTalk ? Next(std::exchange(m_StartSpTalk, nullptr)) : GoEndTalk();
    SetTouchArea(false);
    m_HostessInfo->SetTouchEnable(false);
    TalkPanel(true);
    return Next(&SalonFormLecture::UpdateSelectBeforeTalkInit);
}
bool SalonFormLecture::UpdateSelectBeforeTalkInit() {
    // The number already asked is also the index of the next one: after two questions, entry 2 is
    // the third. The caller must have made sure that one is left.
    const int32_t talkNo = m_SelectDataList[m_UseSelectDataList.size()].m_TalkNo;
    QueueLines(m_TalkBeforeDataList,
               [&](auto& line) { return line.m_TalkNo == talkNo && line.m_Talk.m_SelectNo == 0; });
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdateSelectBeforeTalkMain);
}
// True while a line was spoken before the choice; false once the queue is empty or CHOICE stands
// at its front, and then the caller goes on to the choice. The empty check has to come first,
// since front() needs an element. The talk before a present uses this too.
bool SalonFormLecture::SayBeforeChoice(Step wait) {
    return !m_SpTalkList.empty() && m_SpTalkList.front().m_Text != CHOICE && SayNext(wait);
}
bool SalonFormLecture::UpdateSelectBeforeTalkMain() {
    return SayBeforeChoice(&SalonFormLecture::UpdateSelectBeforeTalkWait) || Next(&SalonFormLecture::UpdateSelectInit);
}
bool SalonFormLecture::UpdateSelectBeforeTalkWait() { return WaitForTap(); }

bool SalonFormLecture::UpdateSelectInit() {
    // The index is taken before the list grows. From here on the question counts as asked, and it
    // is this copy that later receives the player's answer.
    m_UseSelectDataList.push_back(m_SelectDataList[m_UseSelectDataList.size()]);
    const SalonHostessSelectData question = Question();
    auto& line = question.m_Question;
    // The step that follows is handed over with the text, so this method ends without Next.
    SetReserveText(m_HostessInfo->m_Name, line.m_Skin, line.m_Motion, line.m_Text, line.m_Voice,
                   &SalonFormLecture::UpdateSelectBeforeWait);
    for (int32_t i = 0; i < 3; ++i) {
        SceneObject* root = Ui("BC1").Root();
        // The three buttons are numbered from 7: answer 0 belongs to con_btn_07, answer 2 to
        // con_btn_09. The answer list needs at least three entries.
        SceneObject* button =
            root ? root->FindBelow("con_btn_0" + std::to_string(7 + i) + " (AbsoluteLayout)") : nullptr;
        SceneObject* label = button ? button->FindBelow("con_txt_08 (TextView)") : nullptr;
        if (auto* text = label ? label->Get<CanvasText>() : nullptr) {
            text->SetText(ChangeTextCode(question.m_AnswerList[static_cast<size_t>(i)].m_Text));
            text->SetLineSpacing(0.5f);
        }
        Ui("BC1").SetButtonForceOff(static_cast<eUiBtnType>(eBTN::NML_SEL_1 + i), true);
    }
    NextIconLoop();
    // Outside the range that UpdateSelectWait accepts, so the previous question's answer cannot
    // pass for this one's.
    m_UserSelectNo = -1;
    return true;
}
bool SalonFormLecture::UpdateSelectBeforeWait() {
    // Set in each frame until the tap, so the count-down starts from the full limit however long
    // she is listened to.
    m_SelectTime = Question().m_TimeLimit;
    return WaitForTap();
}

bool SalonFormLecture::UpdateFirstSelectIn() {
    m_UpdateOrder = &SalonFormLecture::UpdateOrderMenuInit;
    PlayIn("BC1", ANSWERS, "go_in", "st_in");
    NextIconEnable(false);
    // The question has been added already, so a size of 1 means the first. Its clock stands still
    // in the tutorial, and the player can take any time.
    if (InTutorial() && m_UseSelectDataList.size() <= 1) m_TimeStop = true;
    SetTalkMessage(Question().m_Question.m_Text, -1, {}, -1);
    return Next(&SalonFormLecture::UpdateSelectWait);
}

bool SalonFormLecture::UpdateSelectWait() {
    TimeCount();
    // Answers start at 1 and TIMEUP is the highest valid number; -1 means that nothing has been
    // chosen. TimeCount runs before this, so a time-up is noticed in the same frame.
    if (m_UserSelectNo < 1 || m_UserSelectNo > SalonHostessSelectData::TIMEUP) return true;
    // Stored before GradeOf below, which judges the question by it; the mood points are looked up
    // with it later as well.
    Question().m_UserSelectNo = m_UserSelectNo;
    CloseTalkSelect();
    CloseOrderMenu();
    NextIconLoop();
    m_ReserveEffect = SalonTalkRules::GradeOf(Question());
    TimeEnable(false);
    // A time-up is graded like an answer, but its caption has to play out before she reacts.
    if (m_UserSelectNo != SalonHostessSelectData::TIMEUP) return Next(&SalonFormLecture::StartSelectAfterTalk);
    ShowTimeOver();
    return Next(&SalonFormLecture::WaitTimeoverAnim);
}
void SalonFormLecture::CloseTalkSelect() { PlayIn("BC1", ANSWERS, "go_out", "st_out"); }
void SalonFormLecture::ShowTimeOver() { PlayIn("BC1", TIME_OVER, "s_00", "e_00"); }
bool SalonFormLecture::WaitTimeoverAnim() {
    return Ui("BC1").ChkLayerAnimePlayingSibling(TIME_OVER) || Next(&SalonFormLecture::StartSelectAfterTalk);
}

// --- Her answer

bool SalonFormLecture::StartSelectAfterTalk() {
    SetTouchArea(false);
    m_HostessInfo->SetTouchEnable(false);
    return Next(&SalonFormLecture::UpdateSelectAfterTalkInit);
}
bool SalonFormLecture::UpdateSelectAfterTalkInit() {
    QueueLines(m_TalkBeforeDataList, [this](auto& line) {
        // m_UserSelectNo also holds TIMEUP when no answer came, so her reaction to silence is
        // found the same way as one to an answer.
        return line.m_TalkNo == Question().m_TalkNo && line.m_Talk.m_SelectNo == m_UserSelectNo;
    });
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdateSelectAfterTalkMain);
}
bool SalonFormLecture::UpdateSelectAfterTalkMain() {
    return SayNext(&SalonFormLecture::UpdateSelectAfterTalkWait, true) ||
           Next(&SalonFormLecture::UpdateAfterTalkEndCheck);
}
bool SalonFormLecture::UpdateSelectAfterTalkWait() { return WaitForTap(); }

// Settled means that the points have been added and the gauge stands still. The steps at the end
// of her reaction wait for it, after an answer as well as after a present.
bool SalonFormLecture::IsMoodSettled() {
    if (m_UpdateRetire) return false;  // he is being asked whether he leaves
    const bool settled = !m_UpdateMood && !m_Mood.IsMoving();
    if (!settled) NextIconEnable(false);
    return settled;
}
// The order matters: a mood of 0 breaks the talk off before anything else. The chance for a
// present comes next, so one may follow even the last question. Only then does the number of
// questions decide.
bool SalonFormLecture::UpdateAfterTalkEndCheck() {
    if (!IsMoodSettled()) return true;
    if (m_Mood.m_MoodCurrent == 0) {
        m_RetUpdate = nullptr;
        return Next(&SalonFormLecture::UpdateRetire);
    }
    if (ChkPresentChance()) return Next(&SalonFormLecture::UpdatePresentTalkDataLoadInit);
    if (m_UseSelectDataList.size() >= m_SelectDataList.size()) return Next(&SalonFormLecture::UpdateNetConnect);
    SetTouchArea(false);
    m_HostessInfo->SetTouchEnable(false);
    // Goes past StartSelectBeforeTalk, since the check for a remaining question has just been
    // made.
    return Next(&SalonFormLecture::UpdateSelectBeforeTalkInit);
}

// --- The count-down: one play of its animation is one tick

void SalonFormLecture::TimeEnable(bool show) {
    Ui("CL").SetLayerDisp("root_m_guild_club_lec_cl_anim_m_guild_club_time", show);
}
// Draws the number, then starts a tick when the last one has ended. With a limit of 3, three ticks
// play out; the start of the fourth takes the time to -1, and the next frame sets TIMEUP.
void SalonFormLecture::TimeCount() {
    TimeEnable(true);
    ChangeTimeTexture();
    auto& clock = Ui("CL");
    if (m_TimeStop) return clock.SetSibilingLayerAnimeLabelPer(TICK, "s_00", "e_00", 0);
    // While the player is asked about leaving, the animation stands still. The tick then does not
    // end, and no time is lost.
    clock.SetAnimeSpeed(m_UpdateRetire ? 0.0f : 1.0f);
    if (m_SelectTime < 0) {
        m_UserSelectNo = SalonHostessSelectData::TIMEUP;
    } else if (!clock.ChkLayerAnimePlayingSibling(TICK)) {
        PlayIn("CL", TICK, "s_00", "e_00");
        --m_SelectTime;
    }
}
void SalonFormLecture::ChangeTimeTexture() {
    CountEnable(m_SelectTime);
    auto* runtime = Ui("CL").UguiRuntime();
    const auto show = [&](size_t image, int32_t digit) {
        if (runtime)
            LayoutUGUIUtility::ShowSlice(m_CountImage[image], runtime->m_uvMan,
                                         "img_m_guild_club_time_num_" + std::to_string(digit));
    };
    // 42 shows 4 and 2. The tens stop at 9, so 125 shows 9 and 5. Below 10 a single image is used,
    // and -1 still shows 0.
    if (m_SelectTime > 9) {
        show(2, std::min(m_SelectTime / 10, 9));
        show(1, m_SelectTime % 10);
    } else {
        show(0, std::max(m_SelectTime, 0));
    }
}
void SalonFormLecture::CountEnable(int32_t count) {
    // Place a is for one digit, b and c for two: the comparison shows a below 10 and the other two
    // from 10 on.
    for (char place : {'a', 'b', 'c'})
        Ui("CL").SetLayerDisp(std::string("sw_anim_m_guild_club_time_num_") + place, (count < 10) == (place == 'a'));
}

// --- Mood

void SalonFormLecture::OnSelectResultEffect() {
    static constexpr struct {
        Grade grade;
        const char* caption;
        eSeSys sound;
    } GRADES[] = {
        {Grade::GOOD, "sw_anim_m_guild_club_lec_good_img_m_guild_club_lec_txt_good", eSeSys::CABA_JINGLE_OK},
        {Grade::EXCELLENT, "sw_anim_m_guild_club_lec_excellent_img_m_guild_club_lec_txt_excellent_eff",
         eSeSys::CABA_JINGLE_GOOD},
        {Grade::BAD, "sw_anim_m_guild_club_lec_bad_img_m_guild_club_lec_txt_bad", eSeSys::CABA_JINGLE_BAD},
    };
    // Set whatever the grade is, so the points are added even when no caption or effect is shown.
    m_UpdateMood = &SalonFormLecture::UpdateSelectResultAddMoodInit;
    for (auto& [grade, caption, sound] : GRADES) {
        if (m_ReserveEffect != grade) continue;
        // Kept so that UpdateSelectAddMoodValueWait can wait for its end. The extra shine for
        // EXCELLENT is not kept, and nothing waits for it.
        m_EffObj = EffectManager::SetEffectReq(grade, {0, 0, 4}, {}, 1, true);
        if (grade == Grade::EXCELLENT) EffectManager::SetEffectReq(EXCELLENT_SHINE, {0, 0, 0});
        PlayIn("BC1", caption, "s_00", "e_00");
        SeSys(sound);
    }
    EffectManager::SetEffectSpeed(1);
    // Used up, so a later call does not play the same grade again.
    m_ReserveEffect = Grade::NONE;
}

void SalonFormLecture::UpdateSelectResultAddMoodInit() {
    m_MoodEffectWaitTime = MOOD_EFFECT_WAIT;
    m_UpdateMood = &SalonFormLecture::UpdateSelectAddMoodEffectWait;
}
void SalonFormLecture::UpdateSelectAddMoodEffectWait() {
    m_MoodEffectWaitTime -= GameUpdate::GetFrameSec();
    if (m_MoodEffectWaitTime > 0) return;
    m_MoodEffectWaitTime = 0;
    // A present's points win whenever there are any, 0 included. Answers count from 1 and the list
    // from 0, so answer 1 reads entry 0; a time-up needs an entry of its own at TIMEUP - 1.
    const int32_t points = m_PresentChanceMood
                               ? *m_PresentChanceMood
                               : Question().m_AnswerList[static_cast<size_t>(Question().m_UserSelectNo - 1)].m_Point;
    AddMoodPoint(static_cast<float>(points), 0);
    m_UpdateMood = &SalonFormLecture::UpdateSelectAddMoodValueWait;
}
// Null is what IsMoodSettled looks for, so the talk stays held until both the gauge and the effect
// have finished.
void SalonFormLecture::UpdateSelectAddMoodValueWait() {
    if (!m_Mood.IsMoving() && !m_EffObj) m_UpdateMood = nullptr;
}

// Searches from one level above hers down to 0 and adds the points once, at the first level that
// has a row. The row's content is not used; with no row at all, nothing is added.
void SalonFormLecture::AddMoodPoint(float point, float bonus) {
    for (int32_t level = m_HostessInfo->m_Level + 1; level >= 0; --level)
        if (SalonNetData::GetLevelData_from_Level(level)) return m_Mood.AddMoodPoint(point, bonus);
}

// Below her threshold the mood counts as nothing: with a threshold of 50, 49 gives 0 and 50 gives
// 50. Without a row the threshold is 0.
float SalonFormLecture::MoodResult() const {
    auto* row = GameParam::GetSalonHostess(m_HostessInfo->m_HostessId);
    const int32_t least = row ? row->GetParam(ParamSalonHostess::eParam::MOOD_THRESHOLD) : 0;
    return m_Mood.m_MoodResult >= static_cast<float>(least) ? m_Mood.m_MoodResult : 0;
}

void SalonFormLecture::MoodEnable(bool show, bool animated) {
    // When the gauge leaves with an animation the layer stays on, or the way out could not be
    // seen. When it comes in, the layer has to be on first.
    if (show || !animated) Ui("CL").SetLayerDisp(GAUGE, show);
    if (m_ThresholdRes->UiObject()) m_ThresholdRes->UiObject()->SetActive(show);
    if (animated)
        PlayIn("CL", "sw_anim_m_guild_club_gage_inout_sw_anim_m_guild_club_gage_01", show ? "go_in" : "go_out",
               show ? "st_in" : "st_out");
}

void SalonFormLecture::UpdateMoodMeter() {
    // The gauge stands still while the connection is under way.
    if (m_NetConnect) return;
    m_Mood.Move(GameUpdate::GetFrameSec());
    const float shown = m_Mood.m_MoodCurrent;
    // GaugeEffect writes the new state into m_MoodMax, which ChkPresentChance reads, so this call
    // does more than draw.
    GaugeEffect(m_MoodMax, IsNearly(shown, 1), "3", "img_m_guide_club_lec_eff_11");
    // A negative value means that there is no threshold to mark.
    if (m_MoodThresholdPer >= 0)
        GaugeEffect(m_MoodAchieve, shown >= m_MoodThresholdPer, "2", "gage_m_guild_club_lec_cover_eff");
    Ui("CL").SetSibilingLayerAnimeLabelPer("sw_anim_m_guild_club_gage_01_cover", "s_00", "e_00", shown);
}
// Comes and goes with what it marks.
void SalonFormLecture::GaugeEffect(bool& shown, bool show, const std::string& effect, const std::string& loop) {
    // Called in each frame, but acts only on a change; otherwise the animations would start again
    // and again and never play through.
    if (shown == show) return;
    shown = show;
    const std::string name = GAUGE_EFFECT + effect, inout = "sw_anim_" + name + "_inout_anim_" + name;
    PlayIn("CL", inout, show ? "go_in" : "go_out", show ? "st_in" : "st_out");
    // Leaving needs only the way out. The layer and its loop are started when the effect comes in.
    if (!show) return;
    Ui("CL").SetLayerDisp("root_m_guild_club_lec_cl_anim_" + name, true);
    PlayIn("CL", "sw_anim_" + name + "_" + loop, "logo_act", "loen_act", true);
}
