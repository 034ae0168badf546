#include "scenes/GameWebView.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Device.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/PictureAtlas.h"

// --- The page

void WebViewObject::LoadURL(const std::string& url) {
    SetVisibility(false);
    m_Url = url;
    m_Progress = 0;
    m_Seconds = 0;
}
void WebViewObject::Update() {
    if (m_Progress >= 100 || m_Url.empty()) return;
    m_Seconds += Clock::FrameSeconds();
    m_Progress = std::min(ToInt(m_Seconds / LOAD_SECONDS * 100), 100);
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
    image->SetTexture(PictureAtlas::Get()->m_Texture);
    image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(PictureAtlas::Get()->GetUVData("panel_light")));
    auto* object = SceneObject::CreateRect("Address", sheet);
    object->GetRect()->Fill();
    auto* text = object->Add<CanvasText>();
    text->SetColor({0.15f, 0.2f, 0.35f, 1});
    text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    text->SetText(m_Url.substr(0, m_Url.find('?')));  // behind it may stand what identifies the player
}

// --- The service

GameWebView::GameWebView(SceneObject* parent) : m_Carrier(SceneObject::Create("WebViewObj", parent)) {}

void GameWebView::SetOpenWebView(const std::string& url, const Rect& rect, Callback callback, Callback errCallback) {
    if (!m_Carrier) return;
    if (!m_WebViewObj) m_WebViewObj = m_Carrier->Add<WebViewObject>();
    m_WebViewCallback = std::move(callback);
    m_WebViewErrCallback = std::move(errCallback);
    auto whole = [](float value) { return static_cast<float>(ToInt(value)); };
    m_WebViewObj->SetScreenRect({whole(rect.x), whole(rect.y), whole(rect.width), whole(rect.height)});
    m_WebViewObj->LoadURL(url);
}
void GameWebView::SetDispWebView() {
    if (m_WebViewObj) m_WebViewObj->SetVisibility(true);
}
void GameWebView::SetCloseWebView() {
    m_WebViewCallback = {};
    if (!m_WebViewObj) return;
    m_WebViewObj->SetVisibility(false);
    m_WebViewObj->Destroy();
}
void GameWebView::WebViewCallback(const std::string& msg) {
    if (auto callback = m_WebViewCallback) callback(msg);
}
