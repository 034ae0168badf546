#pragma once
#include "framework/screen/MenuStackBase.h"

// Shows a web page over the game, or hands its address to the device's browser.
class WebViewLayoutStack : public MenuStackBase {
public:
    std::string m_TitleText, m_HeaderText, m_Url, m_Cid;
    bool m_UseCidFlg, m_BrowserFlg;  // append the player's code; open in the browser
    WebViewLayoutStack(std::string title, std::string url, bool use_cid, bool is_browser)
        : m_TitleText(std::move(title)), m_Url(std::move(url)), m_UseCidFlg(use_cid), m_BrowserFlg(is_browser) {}
    void MenuInsert() override;
};
