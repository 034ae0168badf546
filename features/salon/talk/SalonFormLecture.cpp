/*
 * Runs the talk with a hostess as a set of small state machines, each a pointer to the member
 * function that is its current step. MainUpdate drives them once a frame: m_Update carries the
 * main story of the talk, while the others handle fades, hiding, mood, orders and dragging beside
 * it. A line goes from SetReserveText through SetTextData to SetTalkMessage, and ChangeTextCode
 * carries out the commands inside it. Taps and buttons mostly just set the next step, which the
 * next frame runs. The talk closes through TalkEndClose and FadeOutWait.
 */
#include "features/salon/talk/SalonFormLecture.h"

#include "assets/GameSound.h"
#include "data/player/GameUser.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/skeleton/SkelPlayer.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/entrance/SalonFormBg.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/AdvScreenColor.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr const char *PANEL = "sw_anim_m_guild_club_lec_talk_pnl_pnl",
                     *PLATE_PLAYER = "sw_set_m_guild_club_lec_talk_pnl_img_m_guild_club_lec_name_00",
                     *PLATE_HOSTESS = "sw_set_m_guild_club_lec_talk_pnl_img_m_guild_club_lec_name_01",
                     *LEAVE = "root_m_guild_club_lec_tl_con_btn_12";
constexpr const char *WHITE = "<color=#ffffff>", *BLACK = "<color=#000000>", *NO_NAME = "<no_name>";
constexpr float INTERLUDE_TIME = 1, CLOSE_TIME = 1, HIDE_SPEED = 5;
}  // namespace

// --- Tables

int32_t SalonFormLecture::SetParamInt(const BinaryDownloadFile& file, std::vector<int32_t>& table) {
    const Bytes& bytes = file.mBinaryData;
    table.assign(bytes.size() / 4, 0);
    if (table.empty()) return 0;
    std::memcpy(table.data(), bytes.data(), table.size() * 4);
    const int32_t rows = table.front();
    table.erase(table.begin());
    return rows;
}

void SalonFormLecture::SetParamString(const StringDownloadFile& file, std::vector<std::string>& table) {
    // The pair must be replaced before the single \r, or each Windows line end would become two.
    const std::string text = Replace(Replace(file.mStringData, "\r\n", "\n"), "\r", "\n");
    table.clear();
    // A backslash and n written inside a line become a real line break, after the text has been
    // split, so they do not start a new row.
    for (auto line : Lines(text)) table.push_back(Replace(line, "\\n", "\n"));
    // Two leading lines are dropped, fewer if the file is shorter. Lines a, b, c leave c, and the
    // blank row is added after it.
    table.erase(table.begin(), table.begin() + std::min<ptrdiff_t>(2, std::ssize(table)));
    table.emplace_back();  // the last line may be empty and have no end
}

// --- The frame

SalonFormLecture::SalonFormLecture() { JobAdd(&SalonFormLecture::JobExec); }
SalonFormLecture::~SalonFormLecture() = default;

void SalonFormLecture::Destroy() {
    SalonFwFormBase::Destroy();
    if (auto filter = std::exchange(m_ScrFil, nullptr)) filter->Destroy();
    m_BackKey.Clear();
    m_PresentBackKey.Clear();
    m_HeaderBack.Clear();
}

void SalonFormLecture::JobExec() {
    Exec(&SalonFormLecture::IsInit, &SalonFormLecture::MainUpdate);
    // Exec has just set IDLE when MainUpdate answered false, so this runs in the same pass.
    if (m_Mode == MODE::IDLE) Tarminate();
}

bool SalonFormLecture::InTutorial() {
    return GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG010);
}
// Takes the field and not its value, so the step to run is read now and may itself change the
// field for the next frame. A null step means that the machine rests.
void SalonFormLecture::Run(Action SalonFormLecture::*machine) {
    if (this->*machine) (this->*(this->*machine))();
}

// Answering true keeps the form in UPDATE. After m_End it therefore stands still without being
// closed; false can come just from the step in m_Update.
bool SalonFormLecture::MainUpdate() {
    if (GameSceneBase::ChkErrorAccess()) m_End = true;
    if (m_End) return true;
    // Until the hostesses have changed places, nothing else moves, taps included as far as they
    // depend on a step.
    if (m_UpdateHostessFade) {
        Run(&SalonFormLecture::m_UpdateHostessFade);
        return true;
    }
    Run(&SalonFormLecture::m_UpdateRetire);
    if (m_HostessInfo->m_UpdateSpine) m_HostessInfo->m_UpdateSpine(*m_HostessInfo);
    Run(&SalonFormLecture::m_UpdateMood);
    UpdateMoodMeter();
    UpdateIntimacyMeter();
    Run(&SalonFormLecture::m_PresentDragUpdate);
    Run(&SalonFormLecture::m_UpdateOrder);
    bool goesOn = true;
    // A darkened screen holds back the talk and the hiding of the hostess, while the machines
    // above go on.
    if (m_UpdateScreenFade) {
        Run(&SalonFormLecture::m_UpdateScreenFade);
    } else {
        if (m_Update) goesOn = (this->*m_Update)();
        Run(&SalonFormLecture::m_UpdateHostessHide);
    }
    if (m_EffObj && !m_EffObj->ChkAlive()) m_EffObj = nullptr;
    return goesOn;
}

// A missing place or a layout that was not created gives one blank object, common to all such
// calls, so callers get a valid reference in either case.
GameUiObject& SalonFormLecture::Ui(const std::string& layout) const {
    static const Ptr<GameUiObject> nothing = New<GameUiObject>();
    auto found = m_LecResList.find(layout);
    return found != m_LecResList.end() && found->second->UiObject() ? *found->second->UiObject() : *nothing;
}
void SalonFormLecture::PlayIn(const std::string& layout, const std::string& view, const char* from, const char* to,
                              bool loop) {
    Ui(layout).SetSibilingLayerAnime(view, from, to, loop);
}
void SalonFormLecture::SeSys(eSeSys sound) const {
    if (auto* sounds = GameSound::Instance()) sounds->PlaySeSys(sound);
}

// --- Taps and buttons

void SalonFormLecture::SetTouchArea(bool on) {
    if (m_TextTouchAreaImage) m_TextTouchAreaImage->SetRaycastTarget(on);
}

void SalonFormLecture::CallbackTalkNext() {
    using Form = SalonFormLecture;
    // Pairs of a step that waits for a tap and the step that follows it. A new waiting step needs
    // a row here, or the tap does nothing but switch the touch area off.
    static constexpr std::pair<Step, Step> AFTER_TAP[] = {
        {&Form::UpdateSelectBeforeWait, &Form::UpdateFirstSelectIn},
        {&Form::UpdateSelectBeforeTalkWait, &Form::UpdateSelectBeforeTalkMain},
        {&Form::UpdateSelectAfterTalkWait, &Form::UpdateSelectAfterTalkMain},
        {&Form::UpdateFirstDesignateTalkWait, &Form::UpdateFirstDesignateTalkMain},
        {&Form::UpdatePresentBeforeTalkWait, &Form::UpdatePresentBeforeTalkMain},
        {&Form::UpdatePresentAfterTalkWait, &Form::UpdatePresentAfterTalkMain},
        {&Form::UpdateEndTalkWait, &Form::UpdateSupportTalkInit},
        {&Form::UpdateSpTalkWait, &Form::UpdateSpTalkMain},
        {&Form::UpdateIntimacyUpTalkWait, &Form::UpdateResultMain},
        {&Form::UpdateIntimacyNoUpTalkWait, &Form::UpdateResultMain},
    };
    // The tap is dropped before the touch area is switched off, so the player can tap again after
    // the fade.
    if (m_UpdateHostessHide || m_UpdateScreenFade) return;
    if (m_Update == &Form::UpdateRetireTalkWait) {
        TalkEndClose();
    } else if (m_Update == &Form::UpdateDesignateTalkWait) {
        SeSys(eSeSys::CABA_KAIWA_DEC);
        // A first designation has its own talk before the background changes; otherwise the change
        // starts at once.
        if (SalonNetData::m_NetDesignate && SalonNetData::m_NetDesignate->firstFlg > 0) {
            m_Update = &Form::UpdateFirstDesignateTalkInit;
        } else {
            BgChangeBefore();
            m_Update = &Form::UpdateChangeBgWait;
        }
    } else {
        for (auto& [wait, next] : AFTER_TAP) {
            if (m_Update != wait) continue;
            SeSys(eSeSys::CABA_KAIWA_DEC);
            m_Update = next;
            break;
        }
    }
    // One tap is taken per wait; the area must be switched on again for the next line.
    SetTouchArea(false);
}

// m_RetBtnOn marks the leave button as held down and blocks the other buttons meanwhile. Dragging
// the finger off it lifts the block.
void SalonFormLecture::CallbackBtnDown(int32_t type) {
    if (type == eBTN::RETIRE) m_RetBtnOn = true;
}
void SalonFormLecture::CallbackBtnDrag(UiButtonAnimeBase* sender, int32_t type) {
    if (type == eBTN::RETIRE) m_RetBtnOn = sender->IsPushFlag();
}

void SalonFormLecture::CallbackBtnAnimEnd(int32_t type) {
    const bool free = m_IsPresentPhase && !m_PresentDragUpdate && !m_RetBtnOn;
    switch (type) {
        case eBTN::NML_SEL_1:
        case eBTN::NML_SEL_2:
        case eBTN::NML_SEL_3:
            // A negative number means no answer yet, so the first answer counts and a second tap
            // is ignored.
            if (m_UserSelectNo >= 0 || m_RetBtnOn) return;
            SeSys(eSeSys::CABA_DEC);
            // Answers count from 1, which needs consecutive button types: the second button gives
            // 2.
            m_UserSelectNo = type - eBTN::NML_SEL_1 + 1;
            LectureOrderBtnEnable(false);
            return LectureSelBtnEnable(false);
        case eBTN::TALK:
            if (m_UpdateRetire || m_RetBtnOn) return;
            SeSys(eSeSys::CABA_DEC);
            return StartSelectTalkInit();
        case eBTN::RETIRE:
            if (m_PresentDragUpdate || m_Update == &SalonFormLecture::UpdatePresentInit ||
                m_Update == &SalonFormLecture::UpdatePresentInitWait) {
                // The refused tap must still lift the block, or the other buttons would stay dead.
                m_RetBtnOn = false;
                return;
            }
            SeSys(eSeSys::CABA_DEC);
            return BtnCallbackClose();
        case eBTN::PRE_R_AROW:
        case eBTN::PRE_L_AROW:
            if (!free) return;
            SeSys(eSeSys::CABA_DEC);
            // This just notes the direction; the scrolling is done by the step stored here.
            m_BtnScollUpdate = type == eBTN::PRE_R_AROW ? &SalonFormLecture::RightButtonScrollInit
                                                        : &SalonFormLecture::LeftButtonScrollInit;
            return;
        case eBTN::PRE_CANCEL:
            if (!free) return;
            SeSys(eSeSys::CANCEL);
            return PresentClose();
        default:
            return;
    }
}

void SalonFormLecture::RetireButtonEnable(bool enable, bool draw) {
    Ui("TL").SetLayerDisp(LEAVE, draw);
    Ui("TL").SetButtonForceOff(static_cast<eUiBtnType>(eBTN::RETIRE), enable);
}
void SalonFormLecture::LectureSelBtnEnable(bool enable) {
    for (int32_t type = eBTN::NML_SEL_1; type <= eBTN::NML_SEL_3; ++type)
        Ui("BC1").SetButtonEnableTouch(static_cast<eUiBtnType>(type), enable);
}

// --- A line on the screen

void SalonFormLecture::TalkPanel(bool in) {
    PlayIn("BC", PANEL, in ? "go_in_01" : "go_out_01", in ? "st_in_01" : "st_out_01");
}
void SalonFormLecture::NextIconEnable(bool show) {
    Ui("BC").SetLayerDisp("sw_anim_m_guild_club_lec_talk_pnl_anim_guild_club_lec_next", show);
}
void SalonFormLecture::NextIconLoop() {
    NextIconEnable(true);
    PlayIn("BC", "sw_anim_m_guild_club_lec_next_img_m_guild_club_lec_next_eff_02", "lo_go", "lo_en", true);
}

// Resets the name and the text colour, so it has to come before SetTalkMessage, which uses that
// colour and writes the name.
void SalonFormLecture::SetMessageFrame(int32_t type) {
    auto& panel = Ui("BC");
    panel.SetLayerDisp(PLATE_PLAYER, type == eMESSAGE_FRAME::PLAYER);
    panel.SetLayerDisp(PLATE_HOSTESS, type == eMESSAGE_FRAME::HOSTESS);
    panel.SetLayerDisp("sw_set_m_guild_club_lec_talk_pnl_img_m_guild_club_lec_talk_pnl_b", true);
    m_TalkTextColor = WHITE;
    panel.SetText(eTEXT::TALK_NAME, "");
}

// The line is stored first because it may have to wait: if SetSpineMotion returns the name of a
// motion, UpdateRetWaitMotion becomes the step and the text comes later. Otherwise it is shown at
// once. nextFunc takes over once the text stands.
void SalonFormLecture::SetReserveText(std::string name, int32_t skin, int32_t motion, const std::string& text,
                                      int32_t voice, Step nextFunc, int32_t effect) {
    m_ReserveText = {std::move(name), skin, motion, text, voice, nextFunc, effect};
    m_WaitMotion = SetSpineMotion(skin, motion, text);
    m_WaitMotionSec = 0;
    if (m_WaitMotion.empty())
        SetTextData();
    else
        m_Update = &SalonFormLecture::UpdateRetWaitMotion;
}

void SalonFormLecture::SetTextData() {
    const std::string name = ChangeTextCode(m_ReserveText.m_Name);
    // An empty name means the hostess. A line without a speaker gets the player's plate here, and
    // SetTalkMessage then hides both plates.
    SetMessageFrame(name.empty() || name == m_HostessInfo->m_Name ? eMESSAGE_FRAME::HOSTESS : eMESSAGE_FRAME::PLAYER);
    SetTalkMessage(m_ReserveText.m_Text, m_ReserveText.m_Voice, name, m_ReserveText.m_Effect);
    // The follow-up step is set after the text is shown, so it replaces whatever step led here.
    m_Update = m_ReserveText.m_Func;
}

void SalonFormLecture::SetTalkMessage(const std::string& mainText, int32_t voice, const std::string& talkName,
                                      int32_t effect) {
    const std::string message = ChangeTextCode(mainText);
    const std::string speaker = talkName.empty() ? m_HostessInfo->m_Name : talkName;
    const bool nobody = speaker == NO_NAME, hostess = speaker == m_HostessInfo->m_Name;
    auto& panel = Ui("BC");
    panel.SetLayerDisp(PLATE_PLAYER, !nobody && !hostess);
    panel.SetLayerDisp(PLATE_HOSTESS, hostess);
    // A negative voice number means a silent line, and a line without a speaker is silent too.
    if (auto* sounds = GameSound::Instance(); sounds && !nobody && voice >= 0) {
        if (hostess)
            sounds->PlayVoiceZoverad(static_cast<eVoice>(voice), SalonDefine::VOICE_ID_HOSTESS);
        else
            sounds->PlayVoice(static_cast<eVoice>(voice), SalonDefine::VOICE_ID_MORWICK);
    }
    panel.SetText(eTEXT::TALK_NAME, (hostess ? BLACK : WHITE) + (nobody ? "" : speaker) + "</color>");
    panel.SetText(eTEXT::TALK_MESSAGE, m_TalkTextColor + message + "</color>");
    if (effect > 0) OnSelectResultEffect();
}

// The commands act each time a text that holds them is shown.
std::string SalonFormLecture::ChangeTextCode(const std::string& orgText) {
    std::string text = orgText;
    if (auto fade = SalonTalkRules::FindCode(text, "fade")) {
        // Numbers left out fall back to the fields: the seconds of the last fade, and the wait,
        // which UpdateScreenFadeWait sets back to 1.
        FadeScreen(fade.Value(0, m_CommandFadeTime), fade.Value(1, m_CommandFadeWaitTime));
        text = Replace(text, fade.text, "");
    }
    if (auto hide = SalonTalkRules::FindCode(text, "hide")) {
        m_HostessHideTime = hide.Value(0, HIDE_SPEED);
        HideHostess();
        text = Replace(text, hide.text, "");
    }
    // The motion command is just cut out of the text here; no motion starts from this place.
    if (auto motion = SalonTalkRules::FindCode(text, "motion")) text = Replace(text, motion.text, "");
    // A text of 0 stands for an empty one, also when it is what remains after the commands are cut
    // out.
    if (text == "0") text.clear();
    text = Replace(text, "<hostess_name>", m_HostessInfo->m_Name);
    text = Replace(text, "<user_name>", GameUser::m_UserName);
    // The form of address depends on the hostess's current rank; a rank without an entry falls
    // back to the player's name.
    auto called = std::ranges::find(m_CallNameList, m_HostessInfo->m_Rank, &SalonCallnameData::rank);
    return Replace(text, "<morwick_name>", called != m_CallNameList.end() ? called->callname : GameUser::m_UserName);
}

// --- Start and background

bool SalonFormLecture::UpdateFadeInit() {
    m_TouchLogList.clear();
    GameManager::FadeIn(SceneHome::GetNowScene(), 1);
    m_HostessInfo->SetTouchEnable(false);
    return Next(&SalonFormLecture::UpdateFadeWait);
}
bool SalonFormLecture::UpdateFadeWait() {
    // While the fade runs, the short circuit skips Next and the step stays as it is.
    return GameManager::IsFading() || Next(&SalonFormLecture::UpdateDesignateTalk);
}

void SalonFormLecture::BgChangeBefore() {
    if (auto& bg = SalonMenuBase::Info()->m_FormBg) bg->Change(SalonFormBg::eBG::TALK);
    SetMessageFrame(eMESSAGE_FRAME::HOSTESS);
    TalkPanel(false);
    PlayIn("CL", "sw_anim_m_guild_club_lec_gage_eff_gage_m_guild_club_lec_eff_01", "lo_go", "lo_en", true);
}
void SalonFormLecture::BgChangeAfter() {
    if (auto& bg = SalonMenuBase::Info()->m_FormBg) bg->Change(SalonFormBg::eBG::TOP);
}
bool SalonFormLecture::UpdateChangeBgWait() {
    // Without a background there is nothing to wait for, and the talk starts at once.
    if (auto& bg = SalonMenuBase::Info()->m_FormBg; bg && bg->CheckChange()) return true;
    MoodEnable(true, true);
    SetSpineMotion(SalonHostessInfo::eFACE_PAT::Face_00_nml, eMotionType::_00_wait, {});
    PlayIn("CL", "sw_anim_m_guild_club_gage_eff_01_img_m_guild_club_rank_eff_01_b", "logo_act", "loen_act", true);
    StartSelectTalkInit();
    return true;
}

// --- The hostesses give way to the one of the talk

void SalonFormLecture::UpdateHostessFadeOut() {
    bool done = true;
    // FadeOut stands before done so that it is called for each hostess in every frame. The other
    // way round, the first unfinished one would stop the rest from fading.
    for (auto& hostess : SalonMenuBase::Info()->m_AllHostessList) done = hostess->FadeOut() && done;
    if (!done) return;
    // She is moved to her place for the talk after everyone has faded out, so the jump is not
    // seen.
    m_HostessInfo->InitLectureSceneSpineTransform();
    m_UpdateHostessFade = &SalonFormLecture::UpdateHostessFadeIn;
}
void SalonFormLecture::UpdateHostessFadeIn() {
    if (m_HostessInfo->FadeIn()) m_UpdateHostessFade = nullptr;
}

// --- A line darkens the screen for a while

void SalonFormLecture::FadeScreen(float seconds, float wait) {
    m_CommandFadeTime = seconds;
    m_CommandFadeWaitTime = wait;
    m_UpdateScreenFade = &SalonFormLecture::UpdateScreenFadeInit;
}
void SalonFormLecture::UpdateScreenFadeInit() {
    GameManager::FadeOut(SceneHome::GetNowScene(), m_CommandFadeTime);
    m_UpdateScreenFade = &SalonFormLecture::UpdateScreenFadeOut;
}
void SalonFormLecture::UpdateScreenFadeOut() {
    if (!GameManager::IsFading()) m_UpdateScreenFade = &SalonFormLecture::UpdateScreenFadeWait;
}
void SalonFormLecture::UpdateScreenFadeWait() {
    // A wait of zero or less is over in the first frame.
    m_CommandFadeWaitTime -= GameUpdate::GetFrameSec();
    if (m_CommandFadeWaitTime > 0) return;
    // This is the wait for a later fade command that names none.
    m_CommandFadeWaitTime = 1;
    GameManager::FadeIn(SceneHome::GetNowScene(), m_CommandFadeTime);
    m_UpdateScreenFade = &SalonFormLecture::UpdateScreenFadeIn;
}
void SalonFormLecture::UpdateScreenFadeIn() {
    if (!GameManager::IsFading()) m_UpdateScreenFade = &SalonFormLecture::UpdateScreenFadeEnd;
}
void SalonFormLecture::UpdateScreenFadeEnd() { m_UpdateScreenFade = nullptr; }

// --- A line hides her; the next motion shows her again

void SalonFormLecture::HideHostess() { m_UpdateHostessHide = &SalonFormLecture::UpdateHostessFadeOutCommand; }
void SalonFormLecture::ShowHostess() { m_UpdateHostessHide = &SalonFormLecture::UpdateHostessFadeInCommand; }

bool SalonFormLecture::FadeHostess(float target) {
    auto* player = m_HostessInfo->m_SpineSkeletonAnim.Get();
    // Without a skeleton to fade, the answer is done, or the machine would never come to rest.
    if (!player || !player->Pose()) return true;
    float& alpha = player->Pose()->m_Color.a;
    // m_HostessHideTime is used as a speed, in alpha per second: 5 fades her fully in 0.2 s, a
    // command with 2 in 0.5 s.
    const float step = GameUpdate::GetFrameSec() * m_HostessHideTime;
    // The clamp makes alpha land on 0 or 1 exactly, however long the frame was, so the test below
    // is met.
    alpha = std::clamp(alpha + (target > 0 ? step : -step), 0.0f, 1.0f);
    return IsNearly(alpha, target);
}
void SalonFormLecture::UpdateHostessFadeOutCommand() {
    if (!FadeHostess(0)) return;
    m_UpdateHostessHide = nullptr;
    // Set once she is fully gone, and lowered again when she is fully back.
    m_HostessHideWaitFlag = true;
}
void SalonFormLecture::UpdateHostessFadeInCommand() {
    if (!FadeHostess(1)) return;
    m_UpdateHostessHide = nullptr;
    // The speed is reset after she is back, so she returns as fast as she went, and the next
    // hiding starts from the default.
    m_HostessHideTime = HIDE_SPEED;
    m_HostessHideWaitFlag = false;
}

// --- Interlude: something changes while the screen is dark

bool SalonFormLecture::UpdateInterludeInit(Step func, Action sub) {
    m_InterludeAfterUpdate = func;
    m_InterludeSubFunc = sub;
    GameManager::FadeOut(INTERLUDE_TIME, GameManager::eFadeType::NON);
    return Next(&SalonFormLecture::UpdateInterludeWait1);
}
bool SalonFormLecture::UpdateInterludeWait1() {
    if (GameManager::IsFading()) return true;
    GameManager::FadeIn(INTERLUDE_TIME, GameManager::eFadeType::NON);
    Ui("BC").SetText(eTEXT::TALK_MESSAGE, "");
    m_HostessInfo->AnimReset();
    // The change happens in the same call that starts the fade-in, before the screen has had time
    // to brighten.
    Run(&SalonFormLecture::m_InterludeSubFunc);
    // Cleared so that it is not run again by a later interlude.
    m_InterludeSubFunc = nullptr;
    return Next(&SalonFormLecture::UpdateInterludeWait2);
}
bool SalonFormLecture::UpdateInterludeWait2() { return GameManager::IsFading() || Next(m_InterludeAfterUpdate); }
bool SalonFormLecture::GoEndTalk() {
    return UpdateInterludeInit(&SalonFormLecture::UpdateEndTalkInit, &SalonFormLecture::SetEndFace);
}

// --- The end

bool SalonFormLecture::UpdateNetConnect() {
    m_BackKey.Block();
    PlayIn("TL", LEAVE, "s_02", "e_02");
    PlayIn("CL", "sw_anim_m_guild_club_gage_eff_03_inout_anim_m_guild_club_gage_eff_03", "go_out", "st_out");
    PlayIn("CL", "sw_anim_m_guild_club_gage_eff_02_inout_anim_m_guild_club_gage_eff_02", "go_out", "st_out");
    m_NetConnect = true;
    return Next(&SalonFormLecture::UpdateNetWait);
}
bool SalonFormLecture::UpdateNetWait() {
    if (m_NetConnect) return true;
    MoodEnable(false, true);
    return Next(&SalonFormLecture::UpdateResultIntimacy);
}

// Sets the step directly, so it can be called from a tap as well as from a step. From here the
// talk just waits for the dark screen.
void SalonFormLecture::TalkEndClose() {
    SetTouchArea(false);
    m_IsPresentPhase = false;
    m_PresentBackKey.Clear();
    m_BackKey.Block();  // nobody comes back from here
    m_HeaderBack.Clear();
    GameManager::FadeOut(CLOSE_TIME, GameManager::eFadeType::NON);
    m_Update = &SalonFormLecture::FadeOutWait;
}
// The effects and captions are cleared behind the dark screen. The false at the end is what lets
// Exec destroy the job and rest the form, so m_RetMenu has to be set before it.
bool SalonFormLecture::FadeOutWait() {
    if (GameManager::IsFading()) return true;
    EffectManager::SetEffectDeleteAll();
    for (auto* caption : {"sw_anim_m_guild_club_lec_bad_img_m_guild_club_lec_txt_bad",
                          "sw_anim_m_guild_club_lec_good_img_m_guild_club_lec_txt_good",
                          "sw_anim_m_guild_club_lec_excellent_img_m_guild_club_lec_txt_excellent_eff"})
        PlayIn("BC1", caption, "st_wait", "st_wait");
    m_HostessInfo->AnimReset();
    m_RetMenu = eMenuStack::SALON_TOP;
    m_BackKey.Clear();
    return false;
}
