#include "features/home/HomeResource.h"

HomeResource::HomeResource() { m_Instance = this; }
HomeResource::~HomeResource() {}
void HomeResource::ComInsert() { NotBuilt("HomeResource::ComInsert"); }
void HomeResource::ResInsert() { NotBuilt("HomeResource::ResInsert"); }
void HomeResource::FormInsert() { NotBuilt("HomeResource::FormInsert"); }
void HomeResource::RestartMenu() { NotBuilt("HomeResource::RestartMenu"); }
void HomeResource::SetActive(bool) { NotBuilt("HomeResource::SetActive"); }
void HomeResource::ReleaseLayout() { NotBuilt("HomeResource::ReleaseLayout"); }
bool HomeResource::IsExist() {
    NotBuilt("HomeResource::IsExist");
    return {};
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
void HomeResource::SetSubLayoutMode(eModeType, bool) { NotBuilt("HomeResource::SetSubLayoutMode"); }
void HomeResource::SetPrevSubLayoutMode(bool) { NotBuilt("HomeResource::SetPrevSubLayoutMode"); }
void HomeResource::ChangeLayout(bool) { NotBuilt("HomeResource::ChangeLayout"); }
void HomeResource::SetInOutAnime(bool) { NotBuilt("HomeResource::SetInOutAnime"); }
void HomeResource::SetInOutAnimReq(const std::string&, const std::string&, bool) {
    NotBuilt("HomeResource::SetInOutAnimReq");
}
void HomeResource::CompleteTransition() { NotBuilt("HomeResource::CompleteTransition"); }
void HomeResource::SetButtonActive(bool, eUiBtnType) { NotBuilt("HomeResource::SetButtonActive"); }
void HomeResource::SetBtnEnable(bool) { NotBuilt("HomeResource::SetBtnEnable"); }
void HomeResource::SetBackBtnEnable(bool) { NotBuilt("HomeResource::SetBackBtnEnable"); }
void HomeResource::SetBtnEnableTouch(bool) { NotBuilt("HomeResource::SetBtnEnableTouch"); }
void HomeResource::SetBtnForceEnableTouch(bool) { NotBuilt("HomeResource::SetBtnForceEnableTouch"); }
void HomeResource::ForceActive() { NotBuilt("HomeResource::ForceActive"); }
void HomeResource::BackHomeEvent() { NotBuilt("HomeResource::BackHomeEvent"); }
void HomeResource::ActPrevBotton() { NotBuilt("HomeResource::ActPrevBotton"); }
void HomeResource::AddAndroidBackTask(std::function<bool()>) { NotBuilt("HomeResource::AddAndroidBackTask"); }
void HomeResource::SetVisible(bool) { NotBuilt("HomeResource::SetVisible"); }
void HomeResource::SetEnable(bool) { NotBuilt("HomeResource::SetEnable"); }
void HomeResource::SetArrowLayout(bool) { NotBuilt("HomeResource::SetArrowLayout"); }
void HomeResource::SetBottomLayoutVisible(bool) { NotBuilt("HomeResource::SetBottomLayoutVisible"); }
void HomeResource::SetCanvas(GameUpdateTypes::eCanvasType) { NotBuilt("HomeResource::SetCanvas"); }
void HomeResource::SetCanvasLast(GameUpdateTypes::eCanvasType) { NotBuilt("HomeResource::SetCanvasLast"); }
void HomeResource::SetDaimon(int32_t) { NotBuilt("HomeResource::SetDaimon"); }
void HomeResource::UpdateHomeList(Action) { NotBuilt("HomeResource::UpdateHomeList"); }
void HomeResource::UpdateCDataNum(Action) { NotBuilt("HomeResource::UpdateCDataNum"); }
