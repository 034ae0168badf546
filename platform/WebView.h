#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// A web page over the game. Devices without one of their own get a sheet with the page's address.
class WebViewObject : public Component {
public:
    using Callback = std::function<void(const std::string&)>;
    struct Callbacks {
        Callback message, error, loaded;  // from the page's scripts; what went wrong; the address, after each load
    };
    void Init(Callbacks callbacks) { m_Callbacks = std::move(callbacks); }
    void LoadURL(const std::string& url);
    void SetVisibility(bool visible);
    void SetMargins(int32_t left, int32_t top, int32_t right, int32_t bottom);  // pixels left free at each side
    void EvaluateJS(const std::string&) {}                                      // a sheet has no scripts
    int32_t Progress() const { return m_Progress; }                             // of the load, up to 100
    const std::string& Url() const { return m_Url; }
    void SendMessage(const std::string& text) const {
        if (m_Callbacks.message) m_Callbacks.message(text);
    }
    void Fail(const std::string& why) {  // the page cannot be shown
        m_Url.clear();
        if (m_Callbacks.error) m_Callbacks.error(why);
    }
    void Update() override;

private:
    static constexpr float LOAD_SECONDS = 0.3f;
    Callbacks m_Callbacks;
    Rect m_Rect;  // from the upper left
    std::string m_Url;
    int32_t m_Progress = 0;
    float m_Seconds = 0;
    Ref<SceneObject> m_Sheet;
};

// The framework's hold on such a page; without one it does nothing.
class WebView : public Object {
public:
    void Initialize(WebViewObject* webViewObject, WebViewObject::Callback userCallback);
    void LoadURL(const std::string& url);  // and shows it
    void SetVisibility(bool visible);
    void SetScreenRect(int32_t x, int32_t y, int32_t w, int32_t h);  // pixels from the upper left
    void SetBaseScreenRect(float bx, float by, float bw, float bh);  // in the area of 1334 x 750
    void Destroy();

    bool isInitialized() const { return mWebViewObject; }
    bool visible() const { return m_Visible; }

private:
    Ref<WebViewObject> mWebViewObject;
    bool m_Visible = false;
};
