#include "platform/WebView.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Device.h"
#include "framework/gfx/RenderManager.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/PictureAtlas.h"

// --- The page

void WebViewObject::LoadURL(const std::string& url) {
    SetVisibility(false);
    m_Url = url;
    m_Progress = 0;
    m_Seconds = 0;
}
void WebViewObject::SetMargins(int32_t left, int32_t top, int32_t right, int32_t bottom) {
    m_Rect = {static_cast<float>(left), static_cast<float>(top), static_cast<float>(Screen::Width() - left - right),
              static_cast<float>(Screen::Height() - top - bottom)};
}
void WebViewObject::Update() {
    if (m_Progress >= 100 || m_Url.empty()) return;
    m_Seconds += Clock::FrameSeconds();
    m_Progress = std::min(ToInt(m_Seconds / LOAD_SECONDS * 100), 100);
    if (m_Progress == 100 && m_Callbacks.loaded) m_Callbacks.loaded(m_Url);
}

void WebViewObject::SetVisibility(bool visible) {
    if (m_Sheet) m_Sheet->Destroy();
    if (!visible) return;
    m_Sheet = SceneObject::CreateRect("WebPage", Owner());
    m_Sheet->Add<Canvas>([](Canvas& canvas) { canvas.m_SortingOrder = 95; });
    auto* sheet = SceneObject::CreateRect("Sheet", m_Sheet);
    float scale = Canvas::ScaleFactor(), height = static_cast<float>(Screen::Height());
    sheet->GetRect()->SetAnchoredPosition(
        Canvas::ToCanvas({m_Rect.x + m_Rect.width / 2, height - m_Rect.y - m_Rect.height / 2}));
    sheet->GetRect()->SetSizeDelta(m_Rect.Size() * (1 / scale));
    auto* image = sheet->Add<PictureImage>();
    PictureAtlas::Show(*image, "panel_light");
    auto* object = SceneObject::CreateRect("Address", sheet);
    object->GetRect()->Fill();
    auto* text = object->Add<CanvasText>();
    text->SetColor({0.15f, 0.2f, 0.35f, 1});
    text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    text->SetText(m_Url.substr(0, m_Url.find('?')));  // behind it may stand what identifies the player
}

// --- The framework's hold on it

void WebView::Initialize(WebViewObject* webViewObject, WebViewObject::Callback userCallback) {
    if (!webViewObject || !userCallback) return;
    mWebViewObject = webViewObject;
    m_Visible = false;
    webViewObject->Init({.message = std::move(userCallback), .error = {}, .loaded = {}});
}
void WebView::LoadURL(const std::string& url) {
    if (!mWebViewObject) return;
    mWebViewObject->LoadURL(url);
    mWebViewObject->SetVisibility(true);
}
void WebView::SetVisibility(bool visible) {
    if (!mWebViewObject) return;
    m_Visible = visible;
    mWebViewObject->SetVisibility(visible);
}
void WebView::SetScreenRect(int32_t x, int32_t y, int32_t w, int32_t h) {
    if (mWebViewObject) mWebViewObject->SetMargins(x, y, Screen::Width() - x - w, Screen::Height() - y - h);
}
void WebView::SetBaseScreenRect(float bx, float by, float bw, float bh) {
    Rect rect = RenderManager::MakeScreenRect(bx, by, bw, bh);
    SetScreenRect(ToInt(rect.x), ToInt(rect.y), ToInt(rect.width), ToInt(rect.height));
}
void WebView::Destroy() {
    if (!mWebViewObject) return;
    mWebViewObject->SetVisibility(false);
    mWebViewObject->Destroy();
    mWebViewObject = nullptr;
}
