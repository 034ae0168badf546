#pragma once
#include "data/UrlDefine.h"
#include "framework/screen/MenuStackBase.h"

// Shows a web page over the game, or hands its address to the device's browser.
class WebViewLayoutStack : public MenuStackBase {
public:
    WebViewLayoutStack(std::string title, std::string url, bool use_cid, bool is_browser)
        : m_TitleText(std::move(title)), m_Url(std::move(url)), m_UseCidFlg(use_cid), m_BrowserFlg(is_browser) {}
    WebViewLayoutStack(std::string title, UrlDefine::eUrlType url, bool use_cid);
    void SetHeaderText(std::string header) { m_HeaderText = std::move(header); }

    void ComInsert() override;
    void MenuInsert() override;

    std::string m_TitleText, m_HeaderText, m_Url;
    std::string m_Cid;               // the player's code, which stands for "[cid]" in the address
    bool m_UseCidFlg, m_BrowserFlg;  // fetch the code; open in the device's browser
};
