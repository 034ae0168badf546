#pragma once
#include "platform/WebView.h"

// The one web page over the game.
class GameWebView : public Object {
public:
    using Callback = WebViewObject::Callback;
    explicit GameWebView(SceneObject* parent);
    // The page loads hidden; errors go to the caller, links that its scripts send to the device's browser.
    void SetOpenWebView(const std::string& url, const Rect& rect, Callback callback = {}, Callback errCallback = {});
    void SetDispWebView();
    int32_t GetProgress() const { return m_WebViewObj ? m_WebViewObj->Progress() : 0; }
    void SetCloseWebView();
    void WebViewCallback(const std::string& msg);
    WebViewObject* Page() const { return m_WebViewObj; }

private:
    void CreateWebView();
    Ref<SceneObject> m_Carrier;
    Ptr<WebView> m_WebView;
    Ref<WebViewObject> m_WebViewObj;
    Callback m_WebViewCallback, m_WebViewErrCallback;
};
