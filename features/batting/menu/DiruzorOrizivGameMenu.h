#pragma once
#include <array>

#include "assets/SoundTypes.h"
#include "features/batting/menu/DiruzorOrizivScreen.h"
#include "game/BackKey.h"
#include "ui/home/PartsRes.h"

// What lies over a game: balls and home runs, the judgements, and the pause button.
class DiruzorOrizivGameRes : public PartsRes {
public:
    ENUM(eUiObj, TR, TL, BL, CC, Max);
    ENUM(eUiMessage, Foul, Excellent, Good, Clear, Strike, Out, Speed, Max);
    static constexpr int32_t DISP_BALL_MAX = DiruzorOrizivDefine::GAME_BALL_MAX;
    DiruzorOrizivGameRes();
    void ContInit() override;
    void FadeIn();
    void SetRemainBallNum(int32_t ball_num);
    void SetHomeRunNum(int32_t homerun_num, int32_t clear_homerun_num);
    void PlayMessage(int32_t message_id, float wait_sec);
    void PlaySpeed(const std::string& speed_mes, float wait_sec);
    void SetPauseButtonEnable(bool flg);
    void Update();  // messages leave after their time

private:
    GameUiObject& Message(int32_t message_id) const { return (*this)[static_cast<size_t>(eUiObj::Max + message_id)]; }
    std::array<float, eUiMessage::Max> m_PlayMessageWaitSecBuf{};
    bool m_PauseButtonEnable = true;
};

class DiruzorOrizivGameMenu : public DiruzorOrizivScreen {
public:
    using ActionGameEnd = std::function<void(bool quit_flag, int32_t homerun_num, int32_t two_break_num)>;
    void ResInsert() override;
    void FormInsert() override { Req(&DiruzorOrizivGameMenu::md_Init); }
    void ContMain() override;
    void ContRelease() override;
    ActionGameEnd OnGameEnd;
    Ref<MenuStackBase> m_Stack;

private:
    void md_Init(int32_t act);
    void md_Play(int32_t act);
    void md_Pause(int32_t act);
    void md_PauseEnd(int32_t act);
    void BindGame();
    void ReqPause();
    bool onClick_PauseExit(int32_t btn_idx);
    void End(bool quit_flag, int32_t homerun_num, int32_t two_break_num);
    Ptr<DiruzorOrizivGameRes> m_Res;
    bool m_PauseInputFlag = false, m_ReqQuitGame = false;
    float m_FadeInWaitCnt = -1;  // seconds; below 0 nothing waits
    GameSoundManTypes::SePlay m_SePlayAmb;
    BackKey m_BackKey;
};

class DiruzorOrizivGameMenuStack : public MenuStackBase {
public:
    explicit DiruzorOrizivGameMenuStack(DiruzorOrizivGameMenu::ActionGameEnd onGameEnd)
        : m_OnGameEnd(std::move(onGameEnd)) {}
    void MenuInsert() override;

private:
    const DiruzorOrizivGameMenu::ActionGameEnd m_OnGameEnd;
};
