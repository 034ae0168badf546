#include "scenes/GameWebView.h"

#include "engine/device/Device.h"

namespace {
// Pages hand a link to the browser with AtomBridge.call(address).
constexpr const char* BRIDGE = "window.AtomBridge = {call: function(msg) { window.location = 'qeldbridge:' + msg; }};";
}  // namespace

GameWebView::GameWebView(SceneObject* parent) : m_Carrier(SceneObject::Create("WebViewObj", parent)) {}

void GameWebView::CreateWebView() {
    if (m_WebView || !m_Carrier) return;
    m_WebViewObj = m_Carrier->Add<WebViewObject>();
    m_WebView = New<WebView>();
    Ref<GameWebView> self = this;
    m_WebView->Initialize(m_WebViewObj, [self](const std::string& msg) {
        if (self) self->WebViewCallback(msg);
    });
    m_WebViewObj->Init({.message = [](const std::string& address) { Application::OpenUrl(address); },
                        .error =
                            [self](const std::string& text) {
                                if (!self) return;
                                if (auto callback = self->m_WebViewErrCallback) callback(text);
                            },
                        .loaded =
                            [self](const std::string&) {
                                if (self && self->m_WebViewObj) self->m_WebViewObj->EvaluateJS(BRIDGE);
                            }});
}

void GameWebView::SetOpenWebView(const std::string& url, const Rect& rect, Callback callback, Callback errCallback) {
    CreateWebView();
    if (!m_WebView || m_WebView->visible()) return;
    m_WebViewCallback = std::move(callback);
    m_WebViewErrCallback = std::move(errCallback);
    m_WebView->SetScreenRect(ToInt(rect.x), ToInt(rect.y), ToInt(rect.width), ToInt(rect.height));
    m_WebViewObj->LoadURL(url);
}
void GameWebView::SetDispWebView() {
    if (m_WebViewObj) m_WebViewObj->SetVisibility(true);
}
void GameWebView::SetCloseWebView() {
    m_WebViewCallback = {};
    if (auto view = std::exchange(m_WebView, nullptr)) view->Destroy();
    m_WebViewObj = nullptr;
}
void GameWebView::WebViewCallback(const std::string& msg) {
    if (auto callback = m_WebViewCallback) callback(msg);
}
