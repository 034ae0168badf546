#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommandCom.h"
#include "net/commands/Home.h"
#include "ui/WebViewLayoutMenu.h"
#include "ui/home/HeaderAndBar.h"

// The game's notices, a page over the current screen; where pages have a window of their own, that opens. The player
// can say that today's are read.
class MenuInfoStack : public MenuStackBase {
public:
    explicit MenuInfoStack(std::string url = {}) : m_Url(std::move(url)) {}  // none: the notices
    void MenuInsert() override;

    std::string m_Url;
};

// Asks for the banners anew, without a screen of its own; whoever pushed it pops it.
class InfoGetBannerListComStack : public MenuStackBase {
public:
    using Reply = NetHomeGetBannerList::DecodeData;
    explicit InfoGetBannerListComStack(std::function<void(Reply&)> comEnd) : ComEndFunc(std::move(comEnd)) {}
    void ComInsert() override { ComCreate<CommandCom<NetHomeGetBannerList>>()->onSucceeded = ComEndFunc; }
    std::function<void(Reply&)> ComEndFunc;
};

class InfoMainWindowForm : public WebViewLayoutForm {
public:
    void ContInitStart() override;
    void ContWaitMain() override;

protected:
    void OnButton(int32_t type) override;
    void EndStack() override;

private:
    void SetNoticeFlg(bool read);
    bool m_NoticeFlg = false;
};

class MenuInfo2 : public WebViewLayoutMenu {
public:
    void ResInsert() override;

protected:
    Ptr<WebViewLayoutForm> CreateForm() override { return FormCreate<InfoMainWindowForm>(); }

private:
    HeaderAndBarOff m_BarsOff;
};
