#pragma once
#include <array>

#include "assets/SoundTypes.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/Batting.h"
#include "presentation/RewardCard.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

// The layouts of the batting centre: its courses, and what lies over a game.
class DiruzorOrizivRes : public PartsRes {
public:
    ENUM(eUI, TOP_TR, TOP_TL, TOP_CC, PLAY_TR, PLAY_TL, PLAY_BL, PLAY_CC, PLAY_INPUT, NUM);
    explicit DiruzorOrizivRes(int32_t panelImage = 1) : PartsRes(ROWS), m_PanelImage(panelImage) {}
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    std::array<RewardCard, 2> m_Items;  // ticket and points
    DiruzorOrizivMgr::Textures m_PanelImageBuf;

private:
    static const std::array<PartRow, eUI::NUM> ROWS;
    const int32_t m_PanelImage;
    size_t m_Loading = 0;
};

// The batting centre. The player chooses a course, and plays it for practice or, for a ticket, for points and rewards.
class DiruzorOrizivMenu : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override { m_Step = eStep::INIT; }
    void ContMain() override;
    void ContRelease() override;

private:
    using eUI = DiruzorOrizivRes::eUI;
    ENUM(eStep, NONE, INIT, TOP, GAME, PAUSE, WAIT, CLOSED);
    GameUiObject& Ui(eUI part) const { return (*m_Res)[part]; }
    void Begin();
    void Show(bool game);
    void SetupTop();
    void BindButtons();
    void PressedTop(eUiBtnType type);
    void SelectCourse(int32_t index);
    void OpenBanner(int32_t displayFlg);
    void Arrive();

    // --- Tickets
    void AskChallenge();
    void StartChallenge();
    void EventClosed();

    // --- A game
    void StartGame(bool practice);
    void BindGame();
    void ContGame();
    void ShowMessage(int32_t part, float seconds);
    void SetRemainBallNum(int32_t balls);
    void SetPauseButtonEnable(bool on);
    void ReqPause();
    void OpenPause();
    bool PauseAnswered(int32_t button);
    void GameEnd(int32_t homeRuns, int32_t twoBreaks);
    void ShowResult(const NetBattingEndBatting::DecodeData* reply);
    void BackToTop();

    eStep m_Step = eStep::NONE;
    Ptr<DiruzorOrizivRes> m_Res;
    NetBattingGetBattingInfo::DecodeData m_Info;
    DiruzorOrizivMgr::ResultInfo m_Result;
    bool m_FirstVisit = false, m_PauseInput = false, m_QuitGame = false;
    std::array<float, 7> m_MessageSec{};
    GameSoundManTypes::SePlay m_SePlayAmb;
    BackKey m_BackKey;
};

class DiruzorOrizivMenuStack : public MenuStackBase {
public:
    void MenuInsert() override {
        CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::BATTING);
        MenuCreate<DiruzorOrizivMenu>();
    }
};
