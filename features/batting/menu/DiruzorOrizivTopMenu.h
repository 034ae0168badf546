#pragma once
#include "features/batting/menu/DiruzorOrizivScreen.h"
#include "presentation/RewardCard.h"
#include "ui/home/PartsRes.h"

// The batting centre's courses, and what the player has for them.
class DiruzorOrizivTopRes : public PartsRes {
public:
    ENUM(eUiObj, TR, TL, CC, Max);
    DiruzorOrizivTopRes();
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    void SetupAll();

private:
    void InitCourseButton(int32_t idx);
    void InitItemCount();
    void InitBanner();
    void InitAchieveButton();
    std::array<RewardCard, 3> m_CardItemBuf;
};

class DiruzorOrizivTopMenu : public DiruzorOrizivScreen {
public:
    DiruzorOrizivTopMenu() { DiruzorOrizivMgr::SetPracticeMode(false); }
    void ResInsert() override;
    void FormInsert() override;
    void SetActive(bool active) override;
    std::function<void(int32_t battingId)> OnExit;
    Ref<MenuStackBase> m_Stack;

private:
    using eUiObj = DiruzorOrizivTopRes::eUiObj;
    void md_Init(int32_t act);
    void md_NewOpen(int32_t act);
    void md_EventInfoWindow(int32_t act);
    void md_GuildLock(int32_t act);
    void md_Confirm(int32_t) {}  // the window above answers
    void md_FadeOut(int32_t act);
    void md_Exit(int32_t) {}  // to another place
    void OnButton(eUiObj part, eUiBtnType type);
    void OnCourseSelect(int32_t idx);
    void OnBanner(int32_t idx);
    Ptr<DiruzorOrizivTopRes> m_Res;
    int32_t m_SelectBattingId = -1, m_NewOpenBattingId = 0;
    bool m_OpenPlayTutorialFlag = false;
};

class DiruzorOrizivTopMenuStack : public MenuStackBase {
public:
    explicit DiruzorOrizivTopMenuStack(std::function<void(int32_t battingId)> onExit) : m_OnExit(std::move(onExit)) {}
    void MenuInsert() override;

private:
    const std::function<void(int32_t battingId)> m_OnExit;
};
