#pragma once
#include "engine/scene/Component.h"

// A web page over the game. Devices without one of their own get a sheet with the page's address.
class WebViewObject : public Component {
public:
    void SetScreenRect(const Rect& rect) { m_Rect = rect; }  // pixels from the upper left
    void LoadURL(const std::string& url);                    // hidden
    void SetVisibility(bool visible);
    int32_t Progress() const { return m_Progress; }  // of the load, up to 100
    const std::string& Url() const { return m_Url; }
    void Update() override;

private:
    static constexpr float LOAD_SECONDS = 0.3f;
    Rect m_Rect;
    std::string m_Url;
    int32_t m_Progress = 0;
    float m_Seconds = 0;
    Ref<SceneObject> m_Sheet;
};

// The one web page over the game.
class GameWebView : public Object {
public:
    using Callback = std::function<void(const std::string&)>;
    explicit GameWebView(SceneObject* parent);
    // The page loads hidden; the callbacks get its messages and what went wrong.
    void SetOpenWebView(const std::string& url, const Rect& rect, Callback callback = {}, Callback errCallback = {});
    void SetDispWebView();
    int32_t GetProgress() const { return m_WebViewObj ? m_WebViewObj->Progress() : 0; }
    void SetCloseWebView();
    void WebViewCallback(const std::string& msg);
    WebViewObject* Page() const { return m_WebViewObj; }

private:
    Ref<SceneObject> m_Carrier;
    Ref<WebViewObject> m_WebViewObj;
    Callback m_WebViewCallback, m_WebViewErrCallback;
};
