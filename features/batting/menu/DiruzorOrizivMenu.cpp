#include "features/batting/menu/DiruzorOrizivMenu.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/messages/GameTextData.h"
#include "engine/base/Clock.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/menu/DiruzorOrizivGameMenu.h"
#include "features/batting/menu/DiruzorOrizivResult.h"
#include "features/batting/menu/DiruzorOrizivTopMenu.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "net/ApplyReply.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/home/HeaderAndBar.h"

using Menu = DiruzorOrizivMenu;
using Res = DiruzorOrizivRes;
using Mgr = DiruzorOrizivMgr;
using Define = DiruzorOrizivDefine;
using Sound = DiruzorOrizivSound;

namespace {
constexpr float FADE = 0.15f;
}

// --- What it needs

void Res::CreateUI(const ReplyList<BannerList>& banners) {
    constexpr int32_t FLAGS[] = {Define::BANNER_DISPLAY_FLG_DiruzorOriziv1, Define::BANNER_DISPLAY_FLG_DiruzorOriziv2};
    Sound::Load();
    m_Handle = ComAssetBundle::Load("mdl_diruzororiziv", "mdl_diruzororiziv",
                                    Late(this, [this](const Asset& asset) { m_Asb = asset.Template(), m_IsAsbReady = true; }));
    for (auto& banner : banners)
        for (size_t i = 0; i < m_BannerInfoBuf.size(); ++i) {
            if (banner.displayFlg != FLAGS[i] || m_BannerInfoBuf[i]) continue;
            m_BannerInfoBuf[i] = New<DiruzorOrizivBannerInfo>(banner);
            m_BannerInfoBuf[i]->Load();
        }
}
void Res::CreateUI_PanelImage(int32_t imageId) {
    for (size_t i = 0; i < m_PanelImageBuf.size(); ++i) {
        m_PanelImageBuf[i] = New<DiruzorOrizivImageLoader>();
        m_PanelImageBuf[i]->Load("res_mtrl_batting_panel_hr_" + ToTextPadded(static_cast<int32_t>(i), 2) + "_" +
                                 ToTextPadded(imageId, 8) + ".png");
    }
}
bool Res::IsReady() {
    return m_IsAsbReady && Sound::IsLoaded() && DiruzorOrizivImageLoader::IsLoadedArray(m_BannerInfoBuf) &&
           DiruzorOrizivImageLoader::IsLoadedArray(m_PanelImageBuf);
}
void Res::Destroy() {
    for (auto& banner : m_BannerInfoBuf)
        if (auto loaded = std::exchange(banner, nullptr)) loaded->Destroy();
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
    Sound::Release();
}

// --- The way in

void DiruzorOrizivMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::BATTING);
    MenuCreate<Menu>();
}

void Menu::ComInsert() {
    ComCreate<DiruzorOrizivGetBattingInfoCom>()->onSucceeded = [this](auto& reply) { m_NetGetBattingInfoData = reply; };
    MenuHomeBase::ComInsert();
}
void Menu::ResInsert() {
    const auto& events = m_NetGetBattingInfoData.battingList;
    const int32_t image =
        events.empty() || events[0].battingInfoList.empty() ? 0 : events[0].battingInfoList[0].backImageId;
    m_Res = ResCreate<Res>();
    m_Res->CreateUI(m_NetGetBattingInfoData.bannerList);
    m_Res->CreateUI_PanelImage(image > 0 ? image : 1);
    MenuHomeBase::ResInsert();
}

void Menu::md_Init(int32_t act) {
    constexpr int32_t INTRO_DRAMA_TUTO_ID = 31;
    if (act != ActMode::ACT_EXEC || !HomeResource::IsExist() || !HomeBottomButton::IsExist()) return;
    HomeResource::Instance()->SetInOutAnime(false);
    m_ChatHidden.Set(true);
    const bool intro = !GameTuto::Instance()->ChkClear(INTRO_DRAMA_TUTO_ID) && GameDefine::BattingDramaId() > 0;
    Req(!IsOpenDiruzorOriziv() ? &Menu::md_CloseEvent : intro ? &Menu::md_IntroDrama : &Menu::md_CreateMgr);
}

// The first visit begins with a story.
void Menu::md_IntroDrama(int32_t act) {
    constexpr int32_t INTRO_DRAMA_TUTO_ID = 31;
    enum { DRAMA, REPORT };
    if (act == ActMode::ACT_INIT) {
        m_DramaMode.PlayReq("bt" + ToTextPadded(GameDefine::BattingDramaId(), 6));
        m_SubMode = DRAMA;
    } else if (act == ActMode::ACT_EXEC && m_SubMode == DRAMA) {
        m_DramaMode.Update();
        if (!m_DramaMode.IsFinished()) return;
        GameTuto::Instance()->SetClearAccessReq(INTRO_DRAMA_TUTO_ID, false);
        m_SubMode = REPORT;
    } else if (act == ActMode::ACT_EXEC && GameTuto::Instance()->ChkClearAccessComp()) {
        Sound::Load_Voice();  // the story had others
        Req(&Menu::md_CreateMgr);
    }
}

void Menu::md_CreateMgr(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    Mgr::Create(m_NetGetBattingInfoData, m_Res->m_Asb, m_Res->m_BannerInfoBuf, m_Res->m_PanelImageBuf);
    if (!Mgr::GameMain())
        return GameSceneBase::SetErrorPage(
            -5, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_DIALOG_ERROR_DATALOAD));
    Sound::PlayBgm(eBgm::BATTING_DEF);
    OpenTop();
}
void Menu::OpenTop() {
    m_ChatHidden.Set(false);
    MenuMan::MenuStackPush(New<DiruzorOrizivTopMenuStack>(Late(this, &Menu::OnTopMenuExit)));
    Wait();
}

void Menu::md_CloseEvent(int32_t act) {
    if (act == ActMode::ACT_INIT) m_SubMode = 0;
    if (act == ActMode::ACT_EXEC && m_SubMode == 0 && SceneHome::IsSeen() &&
        DiruzorOrizivUtil::OpenEventClosedDialog())
        m_SubMode = 1;
}

void Menu::ContRelease() {
    Clock::SetTimeScale(1);
    Mgr::Delete();
}

// --- To a game, and from it to the result

void Menu::OnTopMenuExit(int32_t battingId) {
    if (!m_WaitModeFlag || !Mgr::GetBattingInfoList(battingId)) return;
    m_SelectBattingId = battingId;
    m_ChatHidden.Set(true);
    Req(&Menu::md_Game);
}

void Menu::md_Game(int32_t act) {
    constexpr float DARK = 0.25f, LIGHT = 1;
    enum { FADING, WAIT };
    if (act == ActMode::ACT_INIT) {
        m_SubMode = FADING;
        GameManager::FadeOut(FADE);
    } else if (act == ActMode::ACT_EXEC && m_SubMode == FADING) {
        if (GameManager::IsFadeOut()) m_SubMode = WAIT, m_Cnt00 = 0;
    } else if (act == ActMode::ACT_EXEC) {
        if ((m_Cnt00 += Clock::UnscaledFrameSeconds()) < DARK) return;
        GameManager::FadeIn(LIGHT);
        Mgr::SetPlayBattingId(m_SelectBattingId);
        Mgr::GameMain()->ReqInitGame();
        MenuMan::MenuStackPush(New<DiruzorOrizivGameMenuStack>(Late(this, &Menu::OnGameEnd)));
        Wait();
    }
}
void Menu::OnGameEnd(bool quit, int32_t homeRunNum, int32_t twoBreakNum) {
    if (!m_WaitModeFlag) return;
    if (quit) return Req(&Menu::md_Quit);
    m_ResultInfo = {homeRunNum, twoBreakNum};
    Req(Mgr::IsPracticeMode() ? &Menu::md_ResultWait : &Menu::md_ComEndBatting);
}
void Menu::md_ComEndBatting(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    auto com = ComCreate<DiruzorOrizivEndBattingCom>();
    com->m_Keys = {.battingId = Mgr::PlayBattingId(),
                   .hrNum = m_ResultInfo.m_HomeRunNum,
                   .twoBreak = m_ResultInfo.m_TwoBreakNum};
    com->onSucceeded = Late(this, [this](Mgr::EndInfo& reply) {
        ApplyReply(reply);
        Mgr::SetNetEndBattingData(reply);
        Req(&Menu::md_ResultWait);
    });
}
void Menu::md_ResultWait(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    Mgr::SetPlayResultInfo(m_ResultInfo);
    MenuMan::MenuStackPush(New<DiruzorOrizivResultMenuStack>(Late(this, &Menu::OnResultExit)));
}
void Menu::OnResultExit(int32_t exitId) {
    Req(exitId == DiruzorOrizivResultMenuStack::EXIT_Retry ? &Menu::md_Game : &Menu::md_Quit);
}

// Back to the courses, as they are now.
void Menu::md_Quit(int32_t act) {
    enum { FADING, WAIT };
    if (act == ActMode::ACT_INIT) {
        ComCreate<DiruzorOrizivGetBattingInfoCom>()->onSucceeded = Late(this, [this](Mgr::GetInfo& reply) {
            m_NetGetBattingInfoData = reply;
            Mgr::SetNetGetBattingInfoData(reply);
        });
        GameManager::FadeOut(FADE);
        m_SubMode = FADING;
    } else if (act == ActMode::ACT_EXEC && m_SubMode == FADING) {
        if (!GameManager::IsFadeOut()) return;
        Mgr::GameMain()->ReqEndGame();
        m_SubMode = WAIT;
    } else if (act == ActMode::ACT_EXEC && IsComReady()) {
        SceneHome::UncoverWhenReady();
        IsOpenDiruzorOriziv() ? OpenTop() : Req(&Menu::md_CloseEvent);
    }
}
