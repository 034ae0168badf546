#include "ui/WebViewLayoutMenu.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/GameWebView.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

namespace {
GameWebView& Page() { return *GameUpdate::Instance()->WebView(); }
}  // namespace

void WebViewLayoutMenu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_WebViewLayoutRes = ResCreate<WebViewLayoutRes>();
}
void WebViewLayoutMenu::FormInsert() {
    m_WebViewLayoutForm = CreateForm();
    m_WebViewLayoutForm->SetResBase(m_WebViewLayoutRes);
    m_WebViewLayoutForm->m_TitleText = m_TitleText;
    m_WebViewLayoutForm->m_HeaderText = m_HeaderText;
    m_WebViewLayoutForm->m_Url = m_Url;
}

void WebViewLayoutRes::ContLoad() {
    constexpr const char* PATHS[] = {INFO_CC_PATH, INFO_TC_PATH, INFO_TF_PATH};
    for (int32_t i = 0; i < NUM; ++i) m_RootLayout[i] = CreateUI(PATHS[i], eCanvasType::NONE, true);
}
void WebViewLayoutRes::Destroy() {
    m_RootLayout = {};
    HomeResBase::Destroy();
}

void WebViewLayoutForm::ContInitStart() {
    auto& title = *m_Res->m_RootLayout[WebViewLayoutRes::TITLE];
    if (m_HeaderText.empty()) m_HeaderText = ComMes(common_WebNews);
    title.SetText(0, m_TitleText);
    title.SetText(2, std::string());
    constexpr const char* LAYERS[] = {"root_ms_info_cc_img_c_win_scr_bk", "root_ms_info_tc_set_ms_info_win_hd",
                                      "root_ms_info_tf_set_ms_info_win_scroll"};
    for (int32_t i = 0; i < WebViewLayoutRes::NUM; ++i) m_Res->m_RootLayout[i]->SetInOutLayer(LAYERS[i]);

    const auto pressed = [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { OnButton(args.btnType); };
    title.AfterClick(Late(this, pressed));
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01}) title.SetButtonVisible(type, false);
    m_BackKey.Set(Late(this, &WebViewLayoutForm::CloseLayout));
    Page().SetOpenWebView(m_Url, PageRect(), {}, Late(this, &WebViewLayoutForm::WebViewError));
}

// Within the frame, below the title; pixels.
Rect WebViewLayoutForm::PageRect() const {
    auto& frame = *m_Res->m_RootLayout[WebViewLayoutRes::FRAME];
    float x, y, w, h;
    GameUiObject::GetSafeAreaEx(x, y, w, h);
    h += y / 2;
    Vec2 root = frame.Root()->GetRect()->Size(), screen = SystemManager::ScreenSize;
    float scale = std::min(w / root.x, h / root.y);
    if (y > 0 && screen.y > 0) scale /= 1 - (screen.y - h) / screen.y;
    auto* area = frame.Root()->GetBelow<ScrollArea>();
    Vec2 page = area ? area->Owner()->GetRect()->Size() : root;
    Vec2 size{scale * (page.x - x / 2), scale * page.y},
        centre = screen * (GameManager::HalfResolution() ? 1.0f : 0.5f);
    auto* bar = m_Res->m_RootLayout[WebViewLayoutRes::TITLE]->GetRawImageEx("img_ms_info_hd_01_base");
    float title = bar ? bar->Owner()->GetRect()->Height() * bar->Owner()->LocalScale().y : 0;
    return {centre.x - size.x / 2, centre.y - (size.y - scale * title) / 2, size.x, size.y};
}

void WebViewLayoutForm::ContWaitMain() {
    int32_t progress = Page().GetProgress();
    float seconds = GameUpdate::GetFrameSec();
    if (m_Step == eStep::INIT) {
        // 100 is still that of a page before.
        m_ProgressStopTime += seconds;
        if (progress == 100 && m_ProgressStopTime < INIT_WAIT_TIME) return;
        m_ProgressStopTime = 0;
        m_Step = eStep::LOAD;
    } else if (m_Step == eStep::LOAD && progress == 100) {
        for (auto& element : m_Res->m_RootLayout) {
            element->SetCanvasType(GameUiObject::eCanvasType::SYSTEM);
            element->SetInOutAnimInReq();
        }
        Page().SetDispWebView();
        m_Step = eStep::DISP;
    } else if (m_Step == eStep::LOAD) {
        if (SceneHome::IsTransition()) return CloseLayout();
        m_ProgressStopTime = progress == m_OldProgress ? m_ProgressStopTime + seconds : 0;
        m_OldProgress = progress;
        if (m_ProgressStopTime >= PROGRESS_WAIT_TIME) WebViewError();
    } else if (m_Step == eStep::ERROR && SceneHome::IsTransition()) {
        CloseLayout();
    }
}

void WebViewLayoutForm::CloseLayout() {
    if (m_Step == eStep::END) return;
    m_Step = eStep::END;
    m_BackKey.Clear();
    Page().SetCloseWebView();
    EndStack();
}
void WebViewLayoutForm::EndStack() { MenuMan::MenuStackPop(MenuMan::FindStackType<WebViewLayoutStack>()); }

void WebViewLayoutForm::WebViewError() {
    if (m_Step >= eStep::ERROR) return;
    m_Step = eStep::ERROR;
    Page().SetCloseWebView();
    Ask({.text = ComMes(common_PageNotOpened), .buttons = eAsk::OK}, this, &WebViewLayoutForm::CloseLayout);
}

void WebViewLayoutForm::ContRelease() {
    if (GameSceneBase::ChkErrorAccess()) Page().SetCloseWebView();
    HomeFormBase::ContRelease();
}
