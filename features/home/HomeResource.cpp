#include "features/home/HomeResource.h"

#include "framework/screen/MenuMan.h"
#include "framework/shell/GameManager.h"
#include "net/CommonAccess.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"

HomeResource::HomeResource() { m_Instance = this; }
HomeResource::~HomeResource() {}
void HomeResource::ResInsert() {
    PushBackEvent = [this] { BackHomeEvent(); };
    MenuHomeBase::ResInsert();
}
void HomeResource::SetActive(bool active) {
    m_Active = active;
    MenuHomeBase::SetActive(active);
}
void HomeResource::ReleaseLayout() {
    Ptr<HomeResource> held = this;
    MenuDestroy();
    MenuMan::MenuCmnRemove(MenuManTypes::MenuType::HEADER);
    m_Instance = nullptr;
}
bool HomeResource::Is_Ready() const {
    NotBuilt("HomeResource::Is_Ready");
    return {};
}
bool HomeResource::IsMoveBackBtn() const {
    NotBuilt("HomeResource::IsMoveBackBtn");
    return {};
}
int32_t HomeResource::GetSibling() const {
    NotBuilt("HomeResource::GetSibling");
    return {};
}
void HomeResource::SetSubLayoutMode(eModeType type, bool no_anim) {
    if (m_NowType.size() == HISTORY_MAX) m_NowType.erase(m_NowType.begin());
    m_NowType.push_back(type);
    if (!no_anim) m_IsSubLayout = true;
}
void HomeResource::SetPrevSubLayoutMode(bool) { NotBuilt("HomeResource::SetPrevSubLayoutMode"); }
void HomeResource::ChangeLayout(bool to_sub_layout) { m_IsSubLayout = to_sub_layout; }
void HomeResource::SetInOutAnime(bool) { NotBuilt("HomeResource::SetInOutAnime"); }
void HomeResource::SetInOutAnimReq(const std::string&, const std::string&, bool) {
    NotBuilt("HomeResource::SetInOutAnimReq");
}
void HomeResource::CompleteTransition() {}
void HomeResource::SetButtonActive(bool enable, eUiBtnType target_btn) {
    if (target_btn == eUiBtnType::None) m_Active = enable;
}
void HomeResource::SetBtnEnable(bool) { NotBuilt("HomeResource::SetBtnEnable"); }
void HomeResource::SetBackBtnEnable(bool) { NotBuilt("HomeResource::SetBackBtnEnable"); }
void HomeResource::SetBtnEnableTouch(bool enable) { m_Active = enable; }
void HomeResource::SetBtnForceEnableTouch(bool) { NotBuilt("HomeResource::SetBtnForceEnableTouch"); }
void HomeResource::ForceActive() { NotBuilt("HomeResource::ForceActive"); }
void HomeResource::BackHomeEvent() { SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME); }
void HomeResource::ActPrevBotton() {
    if (auto unique = std::exchange(PushBackUniqueEvent, {})) return unique();
    if (auto event = PushBackEvent) event();
}
void HomeResource::AddAndroidBackTask(std::function<bool()> task) {
    if (GameManager::Instance()) GameManager::AddAndroidBackTask(std::move(task));
}
void HomeResource::SetVisible(bool) {}
void HomeResource::SetEnable(bool) {}
void HomeResource::SetArrowLayout(bool) { NotBuilt("HomeResource::SetArrowLayout"); }
void HomeResource::SetBottomLayoutVisible(bool) { NotBuilt("HomeResource::SetBottomLayoutVisible"); }
void HomeResource::SetCanvas(GameUpdateTypes::eCanvasType) { NotBuilt("HomeResource::SetCanvas"); }
void HomeResource::SetCanvasLast(GameUpdateTypes::eCanvasType) { NotBuilt("HomeResource::SetCanvasLast"); }
void HomeResource::SetDaimon(int32_t) { NotBuilt("HomeResource::SetDaimon"); }
void HomeResource::UpdateHomeList(Action task) {
    bool all = !GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
    ComCreate<GameCommonGetCommonListAccessCom>()->SetUp(all, all, true, all, true, true)->m_AfterTask =
        std::move(task);
}
void HomeResource::UpdateCDataNum(Action task) {
    if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004)) return;
    ComCreate<GetCDataNumAccessCom>()->m_AfterTask = std::move(task);
}
