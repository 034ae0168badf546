/*
 * Builds the batting stage and keeps what its screens share: the event with its courses, the
 * chosen course, the last result and the loaded pictures. Create puts a root object into the
 * scene, with the models, the manager, the parameters and then the stage below it; Delete destroys
 * that root. Callers reach the manager through Instance(): while there is none, setters do nothing
 * and getters of its data give a fallback such as null or 0. Replies from the server pass through
 * UpdateBattingList, which also notes newly opened courses. Questions about panels go on to the
 * game's main component.
 */
#include "features/batting/DiruzorOrizivMgr.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/stage/DiruzorOrizivCameraMgr.h"
#include "features/batting/stage/DiruzorOrizivInput.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"
#include "features/batting/stage/DiruzorOrizivPitcher.h"
#include "features/batting/stage/DiruzorOrizivPlayer.h"
#include "features/batting/stage/DiruzorOrizivTargetMgr.h"
#include "framework/sys/SystemConst.h"
#include "ui/DiruzorOrizivUtil.h"

using Mgr = DiruzorOrizivMgr;
using Define = DiruzorOrizivDefine;
using Models = DiruzorOrizivModelResource;

void DiruzorOrizivImageLoader::Load(const std::string& fileName) {
    // A picture already held stays, even if another name is given; Destroy has to come first to
    // load a different one.
    if (!fileName.empty() && !m_Texture) m_Texture = ComImageLoad::Picture(fileName);
}
bool DiruzorOrizivImageLoader::IsLoaded() const {
    // Without a picture there is nothing to wait for, so an empty name or a destroyed loader
    // cannot hold up a screen.
    return !m_Texture || !ComImageLoad::IsAccess(ComImageLoad::PATIENCE);
}

// --- Its life

void Mgr::Create(const GetInfo& info, SceneObject* stage, const Banners& banners, const PanelImages& panels) {
    // A second call while a stage stands changes nothing, and its banners and panels are ignored.
    if (Instance() || !stage) return;
    auto* root = SceneObject::Create("DiruzorOrizivRoot");
    // The stage is copied below the root, so the original is left alone and the copy goes when the
    // root does.
    auto* models = Models::Find(*stage->Clone(root));
    if (!models) return root->Destroy();
    auto* mgr = SceneObject::Create("DiruzorOrizivMgr", root)->Add<Mgr>();
    mgr->m_ModelResource = models;
    mgr->m_BannerInfoBuf = banners, mgr->m_PanelImageBuf = panels;
    mgr->UpdateBattingList(info.battingList);
    // The parameters must exist before InitStage, which takes positions, angles and sizes from
    // them.
    mgr->InitStageComponent<DiruzorOrizivParamMgr>();
    // A strike zone without size means there are no usable parameters; what was made so far is
    // then removed again.
    DiruzorOrizivParamMgr::SystemParam()->m_StrikeZoneSize > 0 ? mgr->InitStage() : Delete();
}
void Mgr::Delete() {
    if (auto* root = StageRoot()) root->Destroy();
}
const Models* Mgr::ModelResource() { return Instance() ? Instance()->m_ModelResource.Get() : nullptr; }

// Each component gets an object of its own below the root, named after its type, so it can be
// placed alone and is destroyed with the stage.
template <class T>
T* Mgr::InitStageComponent() {
    return SceneObject::Create(ComponentType::Of<T>().name, StageRoot())->template Add<T>();
}

// The order matters at the end: the player and the target marker are made before the main
// component, which is given both.
void Mgr::InitStage() {
    constexpr float BEHIND_LAYOUTS = -1;
    const auto& system = *DiruzorOrizivParamMgr::SystemParam();
    auto* root = StageRoot();
    // What stands in the scene besides is on other layers.
    auto* camera = SceneObject::Create("Camera", root)->Add<Camera>([&](Camera& one) {
        one.m_CullingMask = SystemConst::LayerMask::UserModelLow;
        // The negative depth draws this camera before those with a higher one, so layouts appear
        // on top of the stage.
        one.m_Depth = BEHIND_LAYOUTS;
        one.m_Near = 0.1f, one.m_Far = 200;
        one.m_FieldOfView = system.m_GameCameraFovy;
    });
    camera->Owner()->SetPosition(system.m_GameCameraPosition);
    camera->Owner()->SetLocalEuler(system.m_GameCameraAngle);
    InitStageComponent<DiruzorOrizivCameraMgr>();
    DiruzorOrizivCameraMgr::SetGameCamera(camera);

    auto* ground = SceneObject::Create("bg_root", root);
    ground->SetPosition({16.6f, 0, -10.52f});
    auto* cage = Models::Make(m_ModelResource->m_BgStageTemplate, ground);
    for (const char* part : {"double_net3", "bat_door"})
        DiruzorOrizivUtil::SafeSetActive(DiruzorOrizivUtil::FindSceneObject(cage, part), false);
    Models::Make(m_ModelResource->m_BgEnkeiTemplate, ground);
    Models::Make(m_ModelResource->m_BgSkyTemplate, ground);

    InitStageComponent<DiruzorOrizivUIGame>();
    InitStageComponent<DiruzorOrizivInput>();
    auto* player = InitStageComponent<DiruzorOrizivPlayer>();
    player->Owner()->SetPosition(system.m_PlayerPosition);
    player->Owner()->SetLocalEuler({0, -90, 0});
    m_StrikeZoneObject = Models::Make(m_ModelResource->m_StrikeZoneFrameTemplate, root);
    m_StrikeZoneObject->SetPosition(system.m_StrikeZonePos);
    m_StrikeZoneObject->SetLocalEuler({0, 90, 0});
    // Width and height follow the parameter while the depth stays 1. Create has made sure that the
    // size is above 0.
    m_StrikeZoneObject->SetLocalScale({system.m_StrikeZoneSize, system.m_StrikeZoneSize, 1});
    InitStageComponent<DiruzorOrizivTargetMgr>();
    auto* marker = Models::Make(m_ModelResource->m_TargetMarkerTemplate, root);
    marker->SetPosition({Define::PANEL_POS_X, Define::PANEL_POS_Y, 0});
    auto* pitcher = InitStageComponent<DiruzorOrizivPitcher>();
    // The drawing hangs below the pitcher's object and moves with it; the part named Pitcher is
    // the one the component gets to draw.
    auto* drawing = Models::Make(m_ModelResource->m_PitcherTemplate, pitcher->Owner());
    pitcher->m_Pitcher = DiruzorOrizivUtil::FindComponent<Renderer>(drawing, "Pitcher");
    m_GameMain = InitStageComponent<DiruzorOrizivTestMain>();
    m_GameMain->m_Player = player, m_GameMain->m_TargetMarkObj = marker;
}

// --- The event and its courses

void Mgr::SetNetGetBattingInfoData(const GetInfo& info) {
    // A list that arrives while no stage stands is dropped; Create takes its own from the info it
    // is given.
    if (Instance()) Instance()->UpdateBattingList(info.battingList);
}
void Mgr::SetNetEndBattingData(const EndInfo& info) {
    if (!Instance()) return;
    // The reply is copied and stays until the next game's end replaces it. Its list may unlock
    // courses, so it goes through the same update as any other.
    Instance()->m_NetEndBattingData = info;
    Instance()->UpdateBattingList(info.battingList);
}
const Mgr::EndInfo* Mgr::NetEndBattingData() {
    // Null until a game has ended. The pointer leads into the manager and must not be kept beyond
    // its life.
    return Instance() && Instance()->m_NetEndBattingData ? &*Instance()->m_NetEndBattingData : nullptr;
}

void Mgr::UpdateBattingList(const ReplyList<BattingList>& battingList) {
    // An empty reply keeps the courses and marks as they are; of a longer one the first entry
    // counts.
    if (battingList.empty()) return;
    // The old list and the old marks are moved aside, as both are compared with the new courses
    // below.
    const BattingList before = std::exchange(m_BattingList, battingList[0]);
    const auto marked = std::exchange(m_OptionInfoList, {});
    for (auto& course : m_BattingList.battingInfoList) {
        const auto old = std::ranges::find(before.battingInfoList, course.battingId, &BattingInfoList::battingId);
        // A course is new if the list before had it locked and this one does not. One that was not
        // in the list before, as with the very first list, is not marked.
        const bool opens = old != before.battingInfoList.end() && old->lockFlg != 0,
                   untold = std::ranges::any_of(
                       marked, [&](auto& one) { return one.battingId == course.battingId && one.newOpenFlag; });
        // A mark lasts over further updates until it is cleared. If course 3 goes from locked to
        // open it is marked; the next list, open again, keeps the mark through untold; a list that
        // locks it drops the mark.
        m_OptionInfoList.push_back({course.battingId, course.lockFlg == 0 && (opens || untold)});
    }
}
// Gives the first marked course in list order and leaves the mark, so the same one is returned
// until ClearNewOpen is called for it.
bool Mgr::CheckNewOpenBattingId(int32_t& battingId) {
    battingId = 0;
    if (!Instance()) return false;
    const auto found = std::ranges::find(Instance()->m_OptionInfoList, true, &BattingOptionInfo::newOpenFlag);
    if (found == Instance()->m_OptionInfoList.end()) return false;
    battingId = found->battingId;
    return true;
}
void Mgr::ClearNewOpen(int32_t battingId) {
    if (!Instance()) return;
    for (auto& option : Instance()->m_OptionInfoList)
        if (option.battingId == battingId) option.newOpenFlag = false;
}

std::vector<int32_t> Mgr::EventImageIdList() {
    std::vector<int32_t> ids;
    if (!Instance()) return ids;
    const auto& event = Instance()->m_BattingList;
    // Slots below 1 are left out, so an id's place in the result may differ from its number in the
    // event.
    for (int32_t id : {event.imageId1, event.imageId2, event.imageId3, event.imageId4, event.imageId5})
        if (id >= 1) ids.push_back(id);
    return ids;
}
void Mgr::GetEventAchieveCount(int32_t& clearNum, int32_t& maxNum) {
    const BattingList none, &event = Instance() ? Instance()->m_BattingList : none;
    // Courses cleared and courses whose reward was taken are counted apart by the server's record,
    // so both are added.
    clearNum = event.achieveClearCount + event.achieveRewardCount;
    maxNum = event.achieveCount;
}
int32_t Mgr::GetBattingInfoListNum() {
    return Instance() ? static_cast<int32_t>(Instance()->m_BattingList.battingInfoList.size()) : 0;
}
// The pointer leads into the current list and is invalid after the next update replaces it; any
// index outside gives null.
const BattingInfoList* Mgr::GetBattingInfoListByIdx(int32_t idx) {
    return idx >= 0 && idx < GetBattingInfoListNum()
               ? &Instance()->m_BattingList.battingInfoList[static_cast<size_t>(idx)]
               : nullptr;
}
const BattingInfoList* Mgr::GetBattingInfoList(int32_t battingId) {
    for (int32_t i = 0; i < GetBattingInfoListNum(); ++i)
        if (auto* course = GetBattingInfoListByIdx(i); course->battingId == battingId) return course;
    return nullptr;
}
int32_t Mgr::GetBattingInfoListIdxByBattingId(int32_t battingId) {
    for (int32_t i = 0; i < GetBattingInfoListNum(); ++i)
        if (GetBattingInfoListByIdx(i)->battingId == battingId) return i;
    // An unknown id gives the first index, not a sign of failure. With an empty list even that
    // index yields null.
    return 0;
}
const DiruzorOrizivCourseParam* Mgr::GetCourseParam(int32_t course_id) {
    return DiruzorOrizivParamMgr::GetCourseParam(course_id);
}
const DiruzorOrizivCourseParam* Mgr::GetCourseParam(const BattingInfoList* course) {
    // Parameters are found by ballId, not by battingId; the two must not be mixed up.
    return course ? GetCourseParam(course->ballId) : nullptr;
}
const DiruzorOrizivCourseParam* Mgr::GetCourseParamByBattingId(int32_t battingId) {
    return GetCourseParam(GetBattingInfoList(battingId));
}
int32_t Mgr::GetCourseIdByBattingId(int32_t battingId) {
    auto* course = GetBattingInfoList(battingId);
    // Falls back to course 1 for an unknown id, where the lookups above return null.
    return course ? course->ballId : 1;
}
std::string Mgr::GetCourseName(const BattingInfoList* course) {
    auto* param = GetCourseParam(course);
    // The name in the parameters goes before the one from the server, which serves when the course
    // has no parameters.
    return param ? param->m_CourseName : course ? course->battingName : "";
}
bool Mgr::IsOpen(const BattingInfoList* course) {
    // Unlocked by the server is not enough: a course whose parameters are not whole stays closed,
    // as it could not be played.
    return course && course->lockFlg == 0 && DiruzorOrizivParamMgr::IsWhole(GetCourseParam(course));
}
DiruzorOrizivBannerInfo* Mgr::GetBannerInfo(int32_t idx) {
    return Instance() && idx >= 0 && idx < eBannerId::Max ? Instance()->m_BannerInfoBuf[static_cast<size_t>(idx)].Get()
                                                          : nullptr;
}

// --- What is played

void Mgr::SetPlayBattingId(int32_t battingId) {
    // Both ids are set together so that they fit each other. The course id is looked up now, so a
    // later list does not change it.
    if (Instance())
        Instance()->m_PlayBattingId = battingId, Instance()->m_PlayCourseId = GetCourseIdByBattingId(battingId);
}
void Mgr::SetPracticeMode(bool on) {
    if (Instance()) Instance()->m_IsPracticeMode = on;
}
void Mgr::SetPlayResultInfo(ResultInfo result) {
    if (Instance()) Instance()->m_PlayResultInfo = result;
}

// --- The stage

void Mgr::SetStrikeZoneVisible(bool flag) {
    if (Instance()) DiruzorOrizivUtil::SafeSetActive(Instance()->m_StrikeZoneObject.Get(), flag);
}
std::shared_ptr<Texture> Mgr::GetPanelTexture(int32_t idx) {
    // Null stands for an index outside, an empty slot and a picture that was not loaded alike, so
    // callers need one check.
    if (!Instance() || idx < 0 || static_cast<size_t>(idx) >= Instance()->m_PanelImageBuf.size()) return nullptr;
    auto& loader = Instance()->m_PanelImageBuf[static_cast<size_t>(idx)];
    return loader ? loader->texture() : nullptr;
}
// The panels belong to the main component, which is made last in InitStage; until it exists these
// answer false and no hit mark is made.
bool Mgr::IsPanelCollider(const BoxCollider* collider) { return GameMain() && GameMain()->IsPanelCollider(collider); }
bool Mgr::CheckAttackPanel(const BoxCollider* collider) { return GameMain() && GameMain()->CheckAttackPanel(collider); }
bool Mgr::AttackPanel(const BoxCollider* collider) { return GameMain() && GameMain()->AttackPanel(collider); }
void Mgr::CreatePanelHitMark(Vec3 pos) {
    if (GameMain()) GameMain()->CreatePanelHitMark(pos);
}
