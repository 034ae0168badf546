#include "features/batting/DiruzorOrizivMgr.h"

#include "assets/GameSound.h"
#include "engine/render/Camera.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/stage/BattingModels.h"
#include "framework/sys/SystemConst.h"

using Mgr = DiruzorOrizivMgr;

Mgr* Mgr::Create(const ReplyList<BattingList>& battingList, Textures panels) {
    if (m_Instance) return m_Instance;
    auto* mgr = SceneObject::Create("DiruzorOrizivRoot")->Add<Mgr>();
    mgr->m_PanelImageBuf = std::move(panels);
    mgr->UpdateBattingList(battingList);
    mgr->Owner()->Add<DiruzorOrizivParamMgr>();
    if (DiruzorOrizivParamMgr::SystemParam()->m_StrikeZoneSize > 0) mgr->InitStage();
    return mgr;
}
void Mgr::Delete() {
    if (auto* mgr = m_Instance.Get()) mgr->Owner()->Destroy();
}

void Mgr::InitStage() {
    constexpr float BEHIND_LAYOUTS = -1;
    BuildBattingScenery(Owner());
    auto* camera = SceneObject::Create("Camera", Owner())->Add<Camera>([](Camera& one) {
        one.m_CullingMask = SystemConst::LayerMask::UserModelLow;
        one.m_Depth = BEHIND_LAYOUTS;
        one.m_Near = 0.1f, one.m_Far = 200;
        one.m_BackgroundColor = {0.09f, 0.08f, 0.24f, 1};
    });
    m_GameMain = SceneObject::Create("DiruzorOrizivTestMain", Owner())->Add<DiruzorOrizivTestMain>();
    m_GameMain->SetCamera(camera);
}

void Mgr::UpdateBattingList(const ReplyList<BattingList>& battingList) {
    if (battingList.empty()) return;
    const BattingList before = std::exchange(m_BattingList, battingList[0]);
    for (auto& course : m_BattingList.battingInfoList)
        for (auto& old : before.battingInfoList)
            if (old.battingId == course.battingId && old.lockFlg != 0 && course.lockFlg == 0 && !HasNewOpen())
                m_NewOpenBattingId = course.battingId;
}
int32_t Mgr::GetBattingInfoListNum() {
    return m_Instance ? static_cast<int32_t>(m_Instance->m_BattingList.battingInfoList.size()) : 0;
}
const BattingInfoList* Mgr::GetBattingInfoListByIdx(int32_t index) {
    return index >= 0 && index < GetBattingInfoListNum()
               ? &m_Instance->m_BattingList.battingInfoList[static_cast<size_t>(index)]
               : nullptr;
}
const BattingInfoList* Mgr::GetBattingInfoList(int32_t battingId) {
    for (int32_t i = 0; i < GetBattingInfoListNum(); ++i)
        if (auto* course = GetBattingInfoListByIdx(i); course->battingId == battingId) return course;
    return nullptr;
}
const DiruzorOrizivCourseParam* Mgr::GetCourseParam(const BattingInfoList* course) {
    return course ? DiruzorOrizivParamMgr::GetCourseParam(course->ballId) : nullptr;
}
bool Mgr::IsOpen(const BattingInfoList* course) {
    return course && course->lockFlg == 0 && DiruzorOrizivParamMgr::IsWhole(GetCourseParam(course));
}
int32_t Mgr::GetPlayCourseLevel() const {
    for (int32_t i = 0; i < GetBattingInfoListNum(); ++i)
        if (GetBattingInfoListByIdx(i)->battingId == m_PlayBattingId) return i;
    return 0;
}

std::shared_ptr<Texture> Mgr::GetPanelTexture(size_t which) {
    return m_Instance && which < m_Instance->m_PanelImageBuf.size() ? m_Instance->m_PanelImageBuf[which] : nullptr;
}
void Mgr::PlaySe(const std::string& cue) {
    if (auto* sound = GameSound::Instance()) sound->PlaySe(GameSound::AcbType::EVENT, cue);
}
void Mgr::PlayVoice(const std::string& cue) {
    constexpr int32_t VOICE_ID = 3;
    if (auto* sound = GameSound::Instance()) sound->PlayVoice(cue, VOICE_ID);
}
