#pragma once
#include "assets/ComAssetBundle.h"
#include "features/batting/menu/DiruzorOrizivScreen.h"
#include "features/events/EventDramas.h"
#include "net/CommandCom.h"

using DiruzorOrizivGetBattingInfoCom = CommandCom<NetBattingGetBattingInfo>;
using DiruzorOrizivEndBattingCom = CommandCom<NetBattingEndBatting>;

// What the batting centre needs, loaded at once: the stage, its sounds, and the pictures of the event.
class DiruzorOrizivRes : public ResBase {
public:
    void CreateUI(const ReplyList<BannerList>& banners);
    void CreateUI_PanelImage(int32_t imageId);
    bool IsReady() override;
    void Destroy() override;
    DiruzorOrizivMgr::Banners m_BannerInfoBuf;
    DiruzorOrizivMgr::PanelImages m_PanelImageBuf;
    Ref<SceneObject> m_Asb;  // none also when it could not be had

private:
    Ptr<ComAssetBundle::Handle> m_Handle;
    bool m_IsAsbReady = false;
};

// The batting centre itself, below all its screens: it brings a chosen course to its game, and the game to its result.
class DiruzorOrizivMenu : public DiruzorOrizivScreen {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override { Req(&DiruzorOrizivMenu::md_Init); }
    void ContRelease() override;
    bool Stands() override { return m_WaitModeFlag || !IsOpenDiruzorOriziv(); }

private:
    void md_Init(int32_t act);
    void md_IntroDrama(int32_t act);
    void md_CreateMgr(int32_t act);
    void md_CloseEvent(int32_t act);
    void md_Game(int32_t act);
    void md_ComEndBatting(int32_t act);
    void md_ResultWait(int32_t act);
    void md_Quit(int32_t act);
    void OpenTop();
    void OnTopMenuExit(int32_t battingId);
    void OnGameEnd(bool quit, int32_t homeRunNum, int32_t twoBreakNum);
    void OnResultExit(int32_t exitId);
    bool IsOpenDiruzorOriziv() const { return !m_NetGetBattingInfoData.battingList.empty(); }

    DiruzorOrizivMgr::GetInfo m_NetGetBattingInfoData;
    Ptr<DiruzorOrizivRes> m_Res;
    int32_t m_SubMode = 0, m_SelectBattingId = -1;
    float m_Cnt00 = 0;
    DiruzorOrizivMgr::ResultInfo m_ResultInfo;
    EventDramaOnlyMode m_DramaMode;
};

class DiruzorOrizivMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
