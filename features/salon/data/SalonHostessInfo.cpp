#include "features/salon/data/SalonHostessInfo.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamFeature.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/scene/SceneObject.h"
#include "engine/skeleton/SkelPlayer.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/data/SalonBaseInfo.h"
#include "game/GameUpdate.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineColorCorrection.h"
#include "presentation/SpineDispSetting.h"
#include "ui/GameUiSpine.h"

namespace {
using Face = SalonHostessInfo::eFACE_PAT;
using Motion = SalonHostessInfo::eMOTION_PAT;
using Param = ParamSalonHostess::eParam;

constexpr const char* m_SpineFaceList[] = {"DEFAULT", "00_nml", "10_sml",     "50_joy",     "20_ang",
                                           "40_srw",  "30_spr", "01_nml_blu", "11_sml_blu", "60_ser"};
constexpr SalonHostessInfo::SpineAnimInfo m_SpineMotionList[] = {
    {"", true},
    {"00_wait", true},
    {"01_wait_02", false},
    {"10_joy", false},
    {"11_joy_02", false},
    {"20_srw", false},
    {"21_srw_02", false},
    {"30_tch", true},
    {"31_tch_02", true},
    {"32_tch_03", true},
    {"10_joy_start", false},
    {"10_joy_loop", true},
    {"10_joy_end", false},
    {"11_joy_02_start", false},
    {"11_joy_02_loop", true},
    {"11_joy_02_end", false},
    {"12_joy_03_start", false},
    {"12_joy_03_loop", true},
    {"12_joy_03_end", false},
    {"20_srw_start", false},
    {"20_srw_loop", true},
    {"20_srw_end", false},
    {"21_srw_02_start", false},
    {"21_srw_02_loop", true},
    {"21_srw_02_end", false},
    {"22_srw_03_start", false},
    {"22_srw_03_loop", true},
    {"22_srw_03_end", false},
};
static_assert(std::size(m_SpineMotionList) == Motion::NUM);

constexpr const char* WAIT = "00_wait";
constexpr int32_t MODEL_LAYER = 9;
constexpr float DEPTH = 10, BACK_SCALE = 0.8f, SCALE_SPEED = 1, SHADE_SEC = 0.5f;

bool Has(const std::string& text, std::string_view part) { return text.find(part) != std::string::npos; }
std::string Without(std::string text, std::string_view part) {
    if (const size_t at = text.find(part); at != std::string::npos) text.erase(at, part.size());
    return text;
}
// The family to which the parts of a motion belong.
std::string Family(const std::string& name) { return Without(Without(name, "_start"), "_loop"); }

int32_t MotionByName(std::string_view name) {
    for (int32_t i = 1; i < Motion::NUM; ++i)
        if (m_SpineMotionList[i].m_Name == name) return i;
    return Motion::NONE;
}
// Names of motions and looks begin with a number of two digits.
bool Lists(const std::vector<int32_t>& numbers, const std::string& name) {
    return std::ranges::find(numbers, ParseInt(name.substr(0, 2), -1)) != numbers.end();
}
int32_t WaitCount() { return RandomInt(2, 4); }
}  // namespace

const char* SalonHostessInfo::FaceName(int32_t face) {
    return face >= 0 && face < int32_t(std::size(m_SpineFaceList)) ? m_SpineFaceList[face] : nullptr;
}
const SalonHostessInfo::SpineAnimInfo& SalonHostessInfo::MotionInfo(int32_t motion) {
    return m_SpineMotionList[motion > 0 && motion < Motion::NUM ? motion : 0];
}

SalonHostessInfo::SalonHostessInfo(int32_t workIndex) {
    auto& entry = SalonNetData::WorkHostessList().at(static_cast<size_t>(workIndex));
    m_HostessId = entry.hostessId;
    m_Rank = entry.rank;
    m_Level = entry.level;
    m_Intimacy = entry.intimacy;
    m_TalkNo = entry.talkNo;
    m_Designate = entry.enable > 0;
    if (auto* hostess = GameParam::GetSalonHostess(m_HostessId)) {
        m_Name = hostess->GetName();
        m_Attribute = hostess->GetParam(Param::ATTRIBUTE_TYPE);
        m_SpineId = ToText(hostess->GetParam(Param::PICTURE_ID));
    }
}
SalonHostessInfo::~SalonHostessInfo() { SpineDelete(); }

void SalonHostessInfo::UpdateDesignate() {
    if (auto* entry = SalonNetData::GetWorkingHostessInfo(m_HostessId)) m_Designate = entry->enable > 0;
}

// --- Making and ending the model

bool SalonHostessInfo::InitSpine(SceneObject* modelTemplate) {
    if (m_SpineModData) return true;
    auto* model = ModSpine::Create(modelTemplate, {}, {}, false, nullptr, ModSpine::eCategory::Scene);
    if (!model) return false;
    m_SpineModData = model;
    model->Owner()->SetName(modelTemplate->Name() + "(Clone)" + ToTextPadded(m_HostessId, 2));
    m_TestSpineCCAnim = SpineColorCorrectionAnimator::Create(model->Owner());
    m_addedComponentList.push_back(m_TestSpineCCAnim);
    m_TestDotAnimFlag = false;
    model->SetLayer(MODEL_LAYER);
    m_SpineSkeletonAnim = model->SkAnime();
    if (auto* player = m_SpineSkeletonAnim.Get()) {
        if (player->Pose()) player->Pose()->m_Color.a = 0;
        m_Listeners[ANIM_END] = player->m_Finished.Add(Late(this, &SalonHostessInfo::CallbackAnimEnd));
        GameSpineUtility::SetDefaultSpineAnimBrend(ParseInt(m_SpineId, 0), player, false);
        player->m_DefaultBlend = 1;
    }
    m_WaitMotCount = WaitCount();
    m_MotTest = HasClip("10_joy_start");
    for (auto* image : model->Owner()->GetAllBelow<ImageBase>()) {
        auto* trigger = image->Owner()->Add<EventTrigger>();
        trigger->Add(ePointerEvent::CLICK, [self = Ref<SalonHostessInfo>(this), image](auto&) {
            if (self && self->m_TouchHit.empty()) self->m_TouchHit = image->ObjectName();
        });
        m_addedComponentList.push_back(trigger);
        m_TouchImageList.push_back(image);
    }
    SetTouchEnable(false);
    m_TouchHit.clear();
    model->SetActive(true);
    SpineSkin(Face::Face_00_nml);
    return true;
}

void SalonHostessInfo::SetTouchEnable(bool enable) {
    for (auto& image : m_TouchImageList)
        if (image) image->SetRaycastTarget(enable);
}

bool SalonHostessInfo::InitSpineWait() {
    if (!m_SpineModData) return false;
    Play(WAIT, true);
    return true;
}

void SalonHostessInfo::StopListening(eListener which) {
    const int32_t id = std::exchange(m_Listeners[which], 0);
    if (!id || !m_SpineSkeletonAnim) return;
    if (which == ANIM_END)
        m_SpineSkeletonAnim->m_Finished.Remove(id);
    else
        m_SpineSkeletonAnim->m_Posed.Remove(id);
}

void SalonHostessInfo::SpineDelete() {
    if (!m_SpineModData) return;
    for (int32_t i = 0; i < LISTENER_NUM; ++i) StopListening(static_cast<eListener>(i));
    for (auto& added : std::exchange(m_addedComponentList, {}))
        if (added) added->Destroy();
    m_TouchImageList.clear();
    m_SpineSkeletonAnim = nullptr;
    CharactorDrawBase::Delete(m_SpineModData);
}

// --- Place

void SalonHostessInfo::Place(const std::string& place, float scale, float x) {
    constexpr float PER_PIXEL = 10.0f / 750;
    const float off = SpineDispSetting::GetDispInfo({"", GameSpineSetting::ANCHOR::CC, x * PER_PIXEL, 0, 1}).x;
    GameUiSpine::GetDispPos(ParseInt(m_SpineId, 0), place, m_SpineModData, SalonMenuBase::Info()->m_SpineCamera, DEPTH,
                            scale, off);
}

void SalonHostessInfo::InitToqSceneSpineTransform() {
    if (!m_SpineModData) return;
    const bool glad = m_Mood == SalonNetData::eMood::GOOD || m_Mood == SalonNetData::eMood::BEST;
    Play(m_Mood == SalonNetData::eMood::BEST ? "11_joy_02" : glad ? "10_joy" : WAIT, true, glad ? "50_joy" : nullptr);
    m_SpineModData->SetEnabled(true);
    if (auto* player = m_SpineSkeletonAnim.Get()) {
        const auto listen = [&](eListener which, void (SalonHostessInfo::*act)()) {
            if (!m_Listeners[which])
                m_Listeners[which] = player->m_Posed.Add([self = Ref<SalonHostessInfo>(this), act] {
                    if (self) (self->*act)();
                });
        };
        player->SetEnabled(true);
        if (player->Pose()) player->Pose()->m_Color.a = 0;
        listen(UPDATE_BONES, &SalonHostessInfo::OnUpdateBones);
        listen(FIRST_IN, &SalonHostessInfo::FirstInUpdate);
    }
    m_BlinkTime = BlinkSeconds();
}

void SalonHostessInfo::InitLectureSceneSpineTransform() {
    if (m_SpineModData) Place("caba_talk", 1);
}

void SalonHostessInfo::SetDrawPosition(int32_t frontHostessId, float rowX) {
    if (!m_SpineModData) return;
    const bool front = m_HostessId == frontHostessId;
    const float step = SCALE_SPEED * GameUpdate::GetFrameSec();
    m_PositionScale = front ? std::min(m_PositionScale + step, 1.0f) : std::max(m_PositionScale - step, BACK_SCALE);
    if (m_TestDotAnimFlag == front && m_TestSpineCCAnim) {
        m_TestDotAnimFlag = !front;
        m_TestSpineCCAnim->SetColor(front ? SpineColorCorrectionAnimator::eCorrection::Default
                                          : SpineColorCorrectionAnimator::eCorrection::DepthNightWarm,
                                    SHADE_SEC);
    }
    Place("caba_top_" + ToText(m_TopDrawNo), m_PositionScale, rowX);
    m_SpineModData->SetOrderInLayer(m_PositionScale > 0.9f ? 1 : 0);
}

// --- Look

void SalonHostessInfo::SpineSkin(int32_t face) {
    if (face == Face::un_used_00) face = Face::Hide;
    if (face == Face::un_used_01) face = Face::Fade;
    m_LastFace = face;
    if (const char* skin = FaceName(face); skin && m_SpineModData) m_SpineModData->SetSkin(skin);
}

bool SalonHostessInfo::Fade(float target) {
    constexpr float SPEED = 6;
    if (!m_SpineSkeletonAnim || !m_SpineSkeletonAnim->Pose()) return true;
    float& alpha = m_SpineSkeletonAnim->Pose()->m_Color.a;
    const float step = SPEED * GameUpdate::GetFrameSec();
    alpha = std::clamp(alpha + (target > 0 ? step : -step), 0.0f, 1.0f);
    return alpha == target;
}
bool SalonHostessInfo::FadeIn() { return Fade(1); }
bool SalonHostessInfo::FadeOut() {
    if (m_SpineModData && m_SpineModData->AnimNameNow() != WAIT) AnimReset();
    return Fade(0);
}

// Each time the top screen is prepared she comes in anew.
void SalonHostessInfo::FirstInUpdate() {
    constexpr float SPEED = 4;
    float& alpha = m_SpineSkeletonAnim->Pose()->m_Color.a;
    alpha += SPEED * GameUpdate::GetFrameSec();
    if (alpha < 1) return;
    alpha = 1;
    StopListening(FIRST_IN);
}

float SalonHostessInfo::BlinkSeconds() const {
    auto* hostess = GameParam::GetSalonHostess(m_HostessId);
    if (!hostess) return 2;
    return RandomFloat(static_cast<float>(hostess->GetParam(Param::BLINK_SHORT)) / 1000,
                       static_cast<float>(hostess->GetParam(Param::BLINK_LONG)) / 1000);
}

void SalonHostessInfo::OnUpdateBones() {
    auto* hostess = GameParam::GetSalonHostess(m_HostessId);
    auto* closedEyes = m_SpineModData ? m_SpineModData->GetSlot("00_clo") : nullptr;
    if (!hostess || !closedEyes || Lists(hostess->GetNoBlinkAnimIdArray(), m_SpineModData->AnimNameNow())) return;
    const std::string skin = m_SpineModData->SkinNow();
    if (!skin.empty() && Lists(hostess->GetNoBlinkSkinIdArray(), skin)) {
        closedEyes->color.a = 0;
        return;
    }
    const float seconds = GameUpdate::GetFrameSec();
    if (m_BlinkTime > 0) {
        if ((m_BlinkTime -= seconds) <= 0) {
            m_BlinkTime = 0;
            m_BlinkCloseTime = static_cast<float>(hostess->GetParam(Param::BLINK_DATA)) / 1000;
        }
        closedEyes->color.a = 0;
    } else if (m_BlinkCloseTime > 0) {
        if ((m_BlinkCloseTime -= seconds) <= 0) {
            m_BlinkCloseTime = 0;
            m_BlinkTime = BlinkSeconds();
        }
        closedEyes->color.a = 1;
    } else {
        m_BlinkTime = BlinkSeconds();  // a hostess without times for it would never blink again
        closedEyes->color.a = 0;
    }
}

// --- Motions

bool SalonHostessInfo::HasClip(const std::string& name) const {
    return m_SpineSkeletonAnim && m_SpineSkeletonAnim->m_Data && m_SpineSkeletonAnim->m_Data->FindClip(name);
}

void SalonHostessInfo::Play(const char* name, bool loop, const char* skin) {
    if (m_SpineModData) m_SpineModData->SetAnimation(name, loop, skin ? skin : "");
}

void SalonHostessInfo::AnimReset() {
    Play(WAIT, true, FaceName(Face::Face_00_nml));
    m_ActionReqList.clear();
    m_LastFace = Face::Face_00_nml;
}

std::string SalonHostessInfo::SpineMotion(int32_t motion, int32_t face) {
    if (face == Face::DEFAULT) face = Face::Face_00_nml;
    if (!m_ActionReqList.empty() && m_ActionReqList.front().mot == motion) return {};
    const auto queue = [&](int32_t next) { m_ActionReqList.push_back({next, face}); };
    if (!m_MotTest) {
        queue(motion);
        return {};
    }
    const std::string now = m_SpineModData ? m_SpineModData->AnimNameNow() : "", asked = MotionInfo(motion).m_Name;
    if (now == WAIT) {
        if (asked == WAIT) {
            SpineSkin(face);
            return {};
        }
        queue(motion);
        return asked;
    }
    if (Has(asked, "_loop")) {
        Play(asked.c_str(), true);
        return {};
    }
    const std::string before = Family(now), next = Family(asked);
    if (before == next) {
        SpineSkin(face);
        return {};
    }
    for (auto& rule : GameParam::m_SpineAnimBrendList) {
        if (rule.m_SpineId != m_SpineId || rule.m_NameBefore != before + "_loop" || rule.m_NameNext != next + "_loop")
            continue;
        const int32_t loop = MotionByName(rule.m_NameNext);
        if (!Has(now, "_start"))
            queue(loop);
        else if (std::ranges::find(m_LoopAnimChange, loop) == m_LoopAnimChange.end())
            m_LoopAnimChange.push_back(loop);
        return rule.m_NameNext;
    }
    // What has no end of its own plays to its end, as an end does.
    if (HasClip(before + "_end")) Play((before + "_end").c_str(), false);
    queue(motion);
    return asked;
}

void SalonHostessInfo::UpdateMotionChange() {
    if (!m_SpineModData) return;
    const auto start = [&](int32_t motion) {
        const SpineAnimInfo& info = MotionInfo(motion);
        Play(info.m_Name, info.m_Loop, FaceName(m_LastFace));
    };
    if (!m_LoopAnimChange.empty() && Has(m_SpineModData->AnimNameNow(), "loop") &&
        m_SpineModData->MotionKeyTime() >= 0.01f) {
        const int32_t motion = m_LoopAnimChange.front();
        m_LoopAnimChange.erase(m_LoopAnimChange.begin());
        start(motion);
    }
    if (!m_ActionReqList.empty()) {
        const MOTION_REQ next = m_ActionReqList.front();
        // Back to waiting only after the present motion, and nothing cuts an end short.
        const bool waits = next.mot == Motion::mot_00_wait || Has(m_SpineModData->AnimNameNow(), "_end");
        if (!waits || m_AnimLoopEnd) {
            m_ActionReqList.erase(m_ActionReqList.begin());
            m_LastFace = next.face;
            start(next.mot);
        }
    }
    m_AnimLoopEnd = false;
}

void SalonHostessInfo::CallbackAnimEnd(const SkelPlaying& played) {
    const std::string now = m_SpineModData ? m_SpineModData->AnimNameNow() : "";
    if (m_WaitChange) {
        if (now != WAIT) {
            if (!played.loop) SpineMotion(Motion::mot_00_wait, m_LastFace);
        } else if (m_WaitMotCount != 0) {
            --m_WaitMotCount;
        } else {
            SpineMotion(Motion::mot_01_wait_02, m_LastFace);
            m_WaitMotCount = WaitCount();
        }
    } else if (m_MotTest) {
        if (Has(now, "01_wait_02"))
            SpineMotion(Motion::mot_00_wait, m_LastFace);
        else if (Has(now, "start"))
            SpineMotion(MotionByName(Without(now, "_start") + "_loop"), m_LastFace);
    } else if (!Has(now, "wait")) {
        SpineMotion(Motion::mot_00_wait, m_LastFace);
    }
    m_AnimLoopEnd = true;
}
