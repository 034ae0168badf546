#include "features/gvg/lobby/GvGFront.h"

#include <algorithm>

#include "assets/UiDLTexture.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/gvg/lobby/GvGSides.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "scenes/SceneHome.h"
#include "ui/WebViewLayoutStack.h"

// --- Its layouts

void GvGFrontRes::ContLoad() {
    PartsRes::ContLoad();
    for (auto& title : m_TitlePanel) {
        title = New<RankingTitleLayout>();
        title->Create();
    }
}
void GvGFrontRes::LoadPlace(int32_t eventType, int32_t imageId) {
    m_TextureBG = LoadGvGBackground(eventType, imageId, (*this)[0]);
}
bool GvGFrontRes::IsResReady() {
    return std::ranges::all_of(m_TitlePanel,
                               [](auto& title) { return title && title->TitlePanel()->ChkInitLayout(); }) &&
           PartsRes::IsResReady() && m_Leaders.ContLoad();
}
void GvGFrontRes::Destroy() {
    PartsRes::Destroy();
    UtilGame::SafeReleaseArray(m_TitlePanel);
    m_Leaders.Release();
    m_TextureBG = nullptr;
}

// --- The form

void GvGFrontForm::ContWaitMain() {
    m_Res->m_Leaders.Update();
    if (!m_Shown && SceneHome::IsSeen()) {
        m_Shown = true;
        StartAnime(true);
    }
    if (m_Shown) ContShown();
}
void GvGFrontForm::ContRelease() {
    if (m_Res) EffectManager::SetEffectDeleteAll();
    m_HeaderBack.Clear();
    HomeForm::ContRelease();
    m_Res = nullptr;
}
void GvGFrontForm::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void GvGFrontForm::StartAnime(bool in) {
    if (!m_Res || m_OutAnim == !in) return;
    m_OutAnim = !in;
    m_Res->Move(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    m_Res->m_Leaders.Slide(in);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(in);
}
void GvGFrontForm::ShowTitle(int32_t side, int32_t honor, GameUiObject& part, const std::string& view) {
    auto& title = *m_Res->m_TitlePanel[size_t(side)];
    title.SetConnectView(&part, view + (side == 0 ? "sub_c_parts_league_reward_02" : "sub_c_parts_league_reward_01"));
    title.SetTitle(honor, 0, 0);
}

// --- The ways

void GvGFrontForm::TakeHeader() {
    m_HeaderBack.Set(Late(this, [this] { Leave(m_Back); }));
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Late(this, [this] { StartAnime(false); });
}
void GvGFrontForm::Leave(Tab tab) {
    if (SceneHome::IsTransition()) return;
    StartAnime(false);
    SceneHome::ResetPrevList();
    SceneHome::Transition(tab, {}, true);
}
void GvGFrontForm::OpenGuide() {
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", UrlDefine::eUrlType::HELP_GVGGUIDE, true));
}

void GvGFrontForm::MenuPrev() { SetRenderFlg(true); }
void GvGFrontForm::SetRenderFlg(bool shown) {
    if (!m_Res || !m_Res->IsThere()) return;
    for (size_t part : m_Parts) (*m_Res)[part].SetActive(shown);
    m_Res->m_Leaders.SetActive(shown);
}
