#include "features/gvg/battle/MenuGvGBtlFormMission.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "ui/GameUiObject.h"

namespace {
using Form = MenuGvGBtlFormMission;
using State = GvGBtlStateContext;
using Step = Form::EnMissionStep;
State& TheState() { return *State::Instance(); }
int64_t Now() { return State::GetNowUnixTime() * 1000; }
bool Exists(const State::MissionInfo& mission) { return mission.MissionParam; }
bool IsDone(const State::MissionInfo& mission) {
    return std::max(mission.OwnerProgress, mission.EnemyProgress) >= mission.MissionTargetValue;
}
template <class Test>
int32_t Find(const Form::Missions& missions, Test test) {
    auto found = std::ranges::find_if(missions, [&](auto& mission) { return Exists(mission) && test(mission); });
    return found == missions.end() ? -1 : static_cast<int32_t>(found - missions.begin());
}
constexpr const char* RESULTS[] = {"img_m_gvg_mission_pnl_box", "img_m_gvg_mission_pnl_box_e",
                                   "img_m_gvg_top_odai_success", "img_m_gvg_top_odai_success_e"};
}  // namespace

// --- The schedule

int32_t Form::FindRunning(const Missions& missions, int64_t now) {
    return Find(missions, [&](auto& m) { return !IsDone(m) && m.BeginTime < now && now <= m.EndTime; });
}
int32_t Form::FindNext(const Missions& missions, int64_t now, int64_t within) {
    return Find(missions, [&](auto& m) { return !IsDone(m) && m.BeginTime >= now && m.BeginTime - now <= within; });
}
int32_t Form::GetLastCompleteMissionNo(const Missions& missions, int64_t now) {
    int32_t last = -1;
    for (int32_t i = 0; i < std::ssize(missions); i++) {
        const auto& mission = missions[static_cast<size_t>(i)];
        if (Exists(mission) && (IsDone(mission) || mission.EndTime < now)) last = i;
    }
    return last;
}
bool Form::IsMissionInterval(const Missions& missions, int64_t now) {
    const State::MissionInfo* before = nullptr;
    for (const auto& mission : missions) {
        if (!Exists(mission)) continue;
        if (before && now < mission.BeginTime && (IsDone(*before) || before->EndTime < now)) return true;
        before = &mission;
    }
    return before && (now > before->EndTime || (now > before->BeginTime && IsDone(*before)));
}

// --- The panels

void Form::Init() {
    auto& fail = Ui(GameUiMissionFail);
    fail.SetImageDisp("img_m_gvg_rec_bg_01_g_b", false);
    for (int32_t text : {0, 1}) fail.SetText(text, "");
    fail.SetActive(false);
    for (int32_t text : {11, 12}) Ui(GameUiMissionNotate).SetText(text, ComMes(common_GvGBtlMissionAt));
    ClearTimer();
    JobAdd(&Form::JobExec);
}

void Form::ClearTimer() {
    auto& timer = Ui(GameUiMissionTimer);
    for (int32_t text : {3, 4, 9, 10, 11, 12, 15, 16}) timer.SetText(text, "");
    for (const char* image : RESULTS) timer.SetImageDisp(image, false);
}
void Form::SlideTimer(bool in) {
    if (std::exchange(m_TimerIsIn, in) != in)
        m_Res->Play(GameUiMissionTimer, in ? "s_00" : "s_02", in ? "s_01" : "e_02");
}
void Form::SlideNotate(bool in) {
    if (std::exchange(m_NotateIsIn, in) != in)
        m_Res->Play(GameUiMissionNotate, in ? "s_00" : "s_02", in ? "s_01" : "e_02");
}
void Form::MenuExit() {
    SlideTimer(false);
    SlideNotate(false);
}

State::MissionInfo* Form::Current() const {
    auto& state = TheState();
    auto at = static_cast<size_t>(state.CurrentMissionIndex);
    return at < state.MissionInfoList.size() ? &state.MissionInfoList[at] : nullptr;
}

// --- Each frame

void Form::JobExec() {
#ifdef DEVTOOLS
    if (m_Res && m_ShowsDebugButtons) ShowDebugButton();
#endif
    if (!m_Res || State::IsPvE() || State::GvGBattleFrontState != State::eGvGBattleFrontState::バトルフロントイン)
        return;
    // How the battle ends is told in the same place.
    if (GvGBtlEventQueue::Instance()->IsExist(EnEventID::GvGBtlEventFrontEndResult))
        return Ui(GameUiMissionFail).SetActive(false);
    const auto* mission = Current();
    if (m_Step < Step::DispResultStart && m_Step != Step::PreAnnounseStart) {
        if (!mission) {
            m_Step = Step::PreAnnounseStart;
        } else if (IsDone(*mission)) {
            MenuExit();
            Ui(GameUiMissionFail).SetActive(false);
            m_Step = Step::DispResultStart;
        }
    }
    switch (m_Step) {
        case Step::PreAnnounseStart:
            if (!GvGBtlEventQueue::Instance()->IsExist(EnEventID::GvGBtlEventUpdateOpening)) PreAnnounse();
            break;
        case Step::InAnnounse:
            InAnnounse();
            break;
        case Step::StartMissionWait:
            UpdateMission();
            if (!m_Res->IsPlaying(GameUiMissionNotate)) m_Step = Step::InMission;
            break;
        case Step::InMission:
            UpdateMission();
            if (mission->EndTime >= Now()) break;
            Ui(GameUiMissionFail).SetText(0, ComMes(common_GvGBtlMissionTimeOut));
            SlideNotate(false);
            m_Step = Step::TimeOutWait;
            break;
        case Step::TimeOutWait:
            if (m_Res->IsPlaying(GameUiMissionNotate)) break;
            Ui(GameUiMissionFail).SetActive(true);
            m_Res->Play(GameUiMissionFail, "s_00", "e_00");
            GameSound::Instance()->PlaySeSys(eSeSys::GVG_MISSION_FAILED);
            m_Step = Step::TimeOutShown;
            break;
        case Step::TimeOutShown:
            if (m_Res->IsPlaying(GameUiMissionFail)) break;
            Ui(GameUiMissionFail).SetActive(false);
            m_Step = Step::DispResultStart;
            break;
        case Step::DispResultStart:
            ShowResult();
            break;
        case Step::DispResult:
            // Or one has begun while the game lay in the background.
            if (const auto& missions = TheState().MissionInfoList;
                FindNext(missions, Now(), RESULT_EXIT_MS) < 0 && FindRunning(missions, Now()) < 0)
                break;
            SlideTimer(false);
            m_WaitTimer = 1;
            m_Step = Step::DispResultExit;
            break;
        case Step::DispResultExit:
            if ((m_WaitTimer -= Clock::FrameSeconds()) > 0) break;
            m_DispResultEnd = true;
            m_Step = Step::PreAnnounseStart;
            break;
        default:
            break;
    }
}

void Form::PreAnnounse() {
    auto& state = TheState();
    const auto& missions = state.MissionInfoList;
    if (state.CurrentMissionIndex = FindRunning(missions, Now()); state.CurrentMissionIndex >= 0) {
        StartMission();
    } else if (state.CurrentMissionIndex = FindNext(missions, Now(), ANNOUNCE_MS); state.CurrentMissionIndex >= 0) {
        ClearTimer();
        Ui(GameUiMissionTimer).SetText(6, ComMes(common_GvGBtlMissionNext));
        SlideTimer(true);
        m_Countdown = 0;
        m_Step = Step::InAnnounse;
    } else if (IsMissionInterval(missions, Now()) && !m_DispResultEnd) {
        m_Step = Step::DispResultStart;
    }
}

void Form::InAnnounse() {
    const auto rest = static_cast<int32_t>((Current()->BeginTime - Now()) / 1000);
    if (rest <= 0) {
        SlideTimer(false);
        StartMission();
        if (const auto& mission = *Current(); mission.EndTime >= Now()) {
            GameSound::Instance()->PlaySeSys(eSeSys::ITEM_GET);
            NetWSCmdLogManager::CreateMissionStartLog(mission.BeginTime / 1000, -1,
                                                      TheState().GetMissionBody(TheState().CurrentMissionIndex),
                                                      EnNetWSCmdLogType::バッファに追加);
        }
        return;
    }
    if (std::exchange(m_Countdown, rest) == rest) return;
    Ui(GameUiMissionTimer).SetText(2, rest);
    GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
}

void Form::StartMission() {
    Ui(GameUiMissionNotate).SetText(6, TheState().GetMissionBody(TheState().CurrentMissionIndex));
    SlideNotate(true);
    UpdateMission();
    m_DispResultEnd = false;
    m_Step = Step::StartMissionWait;
}

void Form::UpdateMission() {
    constexpr int32_t MANY = 1000;
    const auto& mission = *Current();
    auto& notate = Ui(GameUiMissionNotate);
    if (int64_t rest = (mission.EndTime - Now()) / 1000; rest >= 0)
        notate.SetText(2, ToTextPadded(rest / 60, 2) + "：" + ToTextPadded(rest % 60, 2));
    const bool isPoints = mission.MissionParam->m_Param[ParamGvGRoundEffect::eParam::EFFECT_KIND] ==
                          ParamGvGRoundEffect::OdaiKind::ポイントを獲得する;
    const bool isLong = isPoints || mission.MissionTargetValue >= MANY;
    for (auto [progress, brief, full] : {std::tuple{mission.EnemyProgress, 3, 9}, {mission.OwnerProgress, 4, 10}}) {
        std::string rest = ToText(mission.MissionTargetValue - progress) + (isPoints ? "Pt" : "");
        notate.SetText(brief, isLong ? "" : rest);
        notate.SetText(full, isLong ? rest : "");
    }
}

void Form::ShowResult() {
    auto rewards = GvGBtlEventQueue::Instance()->GetEvent(EnEventID::GvGBtlEventOugi);
    if (std::ranges::any_of(rewards, [](auto& event) {
            auto* ougi = As<GvGBtlEventOugi>(event);
            return ougi && ougi->Variation() == MenuGvGBtl::eOugiVariation::お題達成;
        }))
        return;
    const auto& missions = TheState().MissionInfoList;
    auto& timer = Ui(GameUiMissionTimer);
    ClearTimer();
    timer.SetText(6, ComMes(common_GvGBtlMissionResultCaption));
    int32_t last = GetLastCompleteMissionNo(missions, Now());
    if (last >= 0) {
        const auto& mission = missions[static_cast<size_t>(last)];
        bool own = mission.OwnerProgress >= mission.MissionTargetValue,
             enemy = !own && mission.EnemyProgress >= mission.MissionTargetValue;
        timer.SetText(2, TheState().GetMissionBody(last));
        timer.SetTextureSlice(RESULTS[2], own ? RESULTS[2] : "img_m_gvg_top_odai_miss");
        timer.SetTextureSlice(RESULTS[3], enemy ? RESULTS[3] : "img_m_gvg_top_odai_miss_e");
    }
    for (const char* image : RESULTS) timer.SetImageDisp(image, last >= 0);
    if (last < 0 || missions[static_cast<size_t>(last)].MissionNo != 1) SlideTimer(true);
    m_DispResultEnd = false;
    m_Step = Step::DispResult;
}

#ifdef DEVTOOLS
void Form::ShowDebugButton() {
    constexpr int32_t OWN = GvG::GuildWar::OWN, ENEMY = GvG::GuildWar::ENEMY;
    const auto complete = [this](int32_t side, size_t who) {
        auto* offline = GvGBtlOfflineManager::Instance();
        auto* mission = Current();
        if (!mission || !offline || !offline->War()) return;
        (side == OWN ? mission->OwnerProgress : mission->EnemyProgress) = mission->MissionTargetValue;
        GvGBtlOfflineCmdManager::CreateInstance();
        GvGBtlOfflineCmdManager::Instance()->Push(offline->War()->CompleteMission(side, who));
    };
    ShowDebugButtons(84, {{"Missions",
                           [] {
                               constexpr int64_t BEGINS[] = {30000, 120000, 210000}, LENGTH = 30000;
                               for (int32_t i = 0; i < State::MISSION_NUM; ++i) {
                                   auto& mission = TheState().MissionInfoList[static_cast<size_t>(i)];
                                   mission = {.MissionNo = i + 1, .BeginTime = Now() + BEGINS[i]};
                                   mission.EndTime = mission.BeginTime + LENGTH;
                                   mission.MissionParam = GameParam::GetGvGRoundEffectArrayIndex(i);
                                   mission.MissionTargetValue = 10;
                               }
                           }},
                          {"Done: player", [&] { complete(OWN, 0); }},
                          {"Done: friend", [&] { complete(OWN, 1); }},
                          {"Done: enemy", [&] { complete(ENEMY, 0); }}});
}
#endif
