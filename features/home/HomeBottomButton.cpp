#include "features/home/HomeBottomButton.h"

HomeBottomButton::HomeBottomButton() { m_Instance = this; }
HomeBottomButton::~HomeBottomButton() {}
void HomeBottomButton::ReleaseLayout() { NotBuilt("HomeBottomButton::ReleaseLayout"); }
bool HomeBottomButton::Is_Ready() const {
    NotBuilt("HomeBottomButton::Is_Ready");
    return {};
}
bool HomeBottomButton::IsOpen() const {
    NotBuilt("HomeBottomButton::IsOpen");
    return {};
}
bool HomeBottomButton::IsOpenChat() const {
    NotBuilt("HomeBottomButton::IsOpenChat");
    return {};
}
bool HomeBottomButton::GetChatLayoutVisible() const {
    NotBuilt("HomeBottomButton::GetChatLayoutVisible");
    return {};
}
HomeBottomButton::eChatType HomeBottomButton::GetChatType() const {
    NotBuilt("HomeBottomButton::GetChatType");
    return {};
}
int64_t HomeBottomButton::GetForrowChatId() const {
    NotBuilt("HomeBottomButton::GetForrowChatId");
    return {};
}
void HomeBottomButton::SetOpen(bool, bool) {}
void HomeBottomButton::SetVisible(bool) {}
void HomeBottomButton::SetChatLayoutVisible(bool) { NotBuilt("HomeBottomButton::SetChatLayoutVisible"); }
void HomeBottomButton::SetBtnEnableTouch(bool) { NotBuilt("HomeBottomButton::SetBtnEnableTouch"); }
void HomeBottomButton::SetBtnForceEnableTouch(bool) { NotBuilt("HomeBottomButton::SetBtnForceEnableTouch"); }
void HomeBottomButton::SetBtnEnable(bool) { NotBuilt("HomeBottomButton::SetBtnEnable"); }
void HomeBottomButton::SetButtonActive(eUiBtnType, bool) { NotBuilt("HomeBottomButton::SetButtonActive"); }
void HomeBottomButton::EnableChatBtn(bool) { NotBuilt("HomeBottomButton::EnableChatBtn"); }
void HomeBottomButton::ChangeSetCanvas(GameUpdateTypes::eCanvasType) { NotBuilt("HomeBottomButton::ChangeSetCanvas"); }
void HomeBottomButton::SetLegionFlag(bool) { NotBuilt("HomeBottomButton::SetLegionFlag"); }
void HomeBottomButton::ResetBanner() { NotBuilt("HomeBottomButton::ResetBanner"); }
void HomeBottomButton::SetBanner(int32_t, const BannerList&) { NotBuilt("HomeBottomButton::SetBanner"); }
void HomeBottomButton::CheckChatNotice() { NotBuilt("HomeBottomButton::CheckChatNotice"); }
void HomeBottomButton::OpenChat(eChatType) { NotBuilt("HomeBottomButton::OpenChat"); }
bool HomeBottomButton::CloseChat(bool) {
    NotBuilt("HomeBottomButton::CloseChat");
    return {};
}
void HomeBottomButton::ResetChat(eChatType) { NotBuilt("HomeBottomButton::ResetChat"); }
void HomeBottomButton::UpdateChat() { NotBuilt("HomeBottomButton::UpdateChat"); }
void HomeBottomButton::ResetGuildChat() { NotBuilt("HomeBottomButton::ResetGuildChat"); }
void HomeBottomButton::SetRequestNoticeNum(eRequestType, int32_t) { NotBuilt("HomeBottomButton::SetRequestNoticeNum"); }
void HomeBottomButton::DimRequestNotice(eRequestType) { NotBuilt("HomeBottomButton::DimRequestNotice"); }
void HomeBottomButton::OpenFriendChat(int64_t, const std::string&, bool) {
    NotBuilt("HomeBottomButton::OpenFriendChat");
}
