#pragma once
#include "framework/screen/MenuStackBase.h"
#include "ui/WebViewLayoutMenu.h"

// The game's notices, a page over the current screen. The player can say that today's are read.
class MenuInfoStack : public MenuStackBase {
public:
    // The stack to show; none where pages have a window of their own, which opens.
    static Ptr<MenuInfoStack> Open();
    explicit MenuInfoStack(bool dialog, std::string url = {});  // none: the notices
    ~MenuInfoStack() override { m_EndFlag = true; }
    void MenuInsert() override;

    bool m_DispDialog;
    std::string m_Url;
    static inline bool m_EndFlag = true;  // the window has ended
};

class InfoMainWindowForm : public WebViewLayoutForm {
public:
    void ContInitStart() override;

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
};
