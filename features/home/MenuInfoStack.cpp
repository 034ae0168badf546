#include "features/home/MenuInfoStack.h"

#include "data/GameClock.h"
#include "data/UrlDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/GameSetting.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/home/HomeResource.h"
#include "ui/home/SleepTask.h"

void MenuInfoStack::MenuInsert() {
    if (m_Url.empty()) m_Url = UrlDefine::GetUrl(UrlDefine::eUrlType::GAME_ANNOUNCE);
    if (!GameSetting::ChkPhone()) {
        ComUpdate::SetOpenBrowser(m_Url);
        return MenuMan::MenuStackPop(this);
    }
    GameManager::AwakeSleepTask = {};
    auto menu = MenuCreate<MenuInfo2>();
    menu->m_TitleText = ComMes(common_News);
    menu->m_Url = m_Url;
}

void MenuInfo2::ResInsert() {
    m_BarsOff.Set(true);
    WebViewLayoutMenu::ResInsert();
}

void InfoMainWindowForm::ContInitStart() {
    WebViewLayoutForm::ContInitStart();
    SetNoticeFlg(GameOption::m_InfoCheckDay.Date() == GameClock::ServerNow().Date());
}
void InfoMainWindowForm::SetNoticeFlg(bool read) {
    m_NoticeFlg = read;
    Title().SetButtonVisible(eUiBtnType::Btn00, read);
    Title().SetButtonVisible(eUiBtnType::Btn01, !read);
}
void InfoMainWindowForm::OnButton(int32_t type) {
    if (type == eUiBtnType::Btn00 || type == eUiBtnType::Btn01)
        SetNoticeFlg(type == eUiBtnType::Btn01);
    else if (type == eUiBtnType::Close || type == eUiBtnType::Scr)
        for (auto& part : m_Res->m_RootLayout) part->SetInOutAnimOutReq();
}
void InfoMainWindowForm::ContWaitMain() {
    Title().ChkInOutAnimOutComp() ? CloseLayout() : WebViewLayoutForm::ContWaitMain();
}

void InfoMainWindowForm::EndStack() {
    GameOption::m_InfoCheckDay = m_NoticeFlg ? GameClock::ServerNow() : DateTime();
    GameOption::ContSave();
    GameUser::SetEndInfoCheckFlg();
    UpdateListsAfterSleep();
    MenuMan::MenuStackPop(MenuMan::FindStackType<MenuInfoStack>());
}
