#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"

class BtlUiHeatCutin;
class GameUiObject;

struct BtlUiHeatCutinTypes {
    ENUM(eStepQteDisp, NONE = -1, INIT, DOWNLOAD, BEFORE, START, DISP, EFFECT, WAIT_ERASE, FINISH, NUM, ERASE);
    ENUM(eStepCutinEasy, NONE = -1, START, DIR_START, DIR_WAIT, DIR_FINISH_WAIT, FINISH, NUM);
    ENUM(eQteTimingType, VERY_FAST = -1, FAST, GREAT_FAST, EXCELLENT, GREAT_SLOW, SLOW, VERY_SLOW, NUM);
};

// A ring that closes on its mark; a touch counts by how near it comes to that moment.
class BtlUiHeatQteButton : public BtlUiHeatCutinTypes {
public:
    BtlUiHeatQteButton(BtlUiHeatCutin& parent, int32_t id) : m_HeatCutin(parent), m_ListId(id) {}
    void SetButtonClear();
    void SetButtonStart(int32_t qteNo, int32_t milli);                  // until the perfect moment
    bool ContButtonUpdate(eQteTimingType& timing, int32_t qteInputNo);  // true when it has been judged

    BtlUiHeatCutin& m_HeatCutin;
    const int32_t m_ListId;
    int32_t m_QteNo = -1;  // from 1 on; -1: free
    float m_SecChargeMax = 0, m_SecChargeNow = 0;
    float m_ChargeResultPer = 0;  // when it was touched, 1 at the perfect moment

private:
    GameUiObject& Ring() const;
    int32_t m_CntStart = -1;
    bool m_SpineAtkMotFg = false;
};

// A heat action: its film with a game of timing, or the figure before flames alone where there is no film; and the
// banner of an enemy's.
class BtlUiHeatCutin : public BtlUiPart, public BtlUiHeatCutinTypes {
public:
    static constexpr float QTE_SLOW_RANGE_MAX = 1.2f, SPINE_ATK_ANIME_REST_SEC = 0.5f, QTE_START_INPUT_BLANK_SEC = 0.5f,
                           EASY_CUTIN_ERASE_START_SEC = 1.5f;
    static constexpr int32_t QTE_BTN_MAX = 5, QTE_LOGO_MAX = 3;

    explicit BtlUiHeatCutin(BtlFormUiMain& form);
    ~BtlUiHeatCutin() override;
    void ContInitStart() override;
    void ContInitNextQuestStart() override { SetQteClear(); }
    void ContInitWaveStart() override;

    void InitHeatCutinStart(int32_t teamNo, int32_t unitPos);
    void InitHeatCutinEasyStart(int32_t teamNo, int32_t unitPos);
    void SetHeatQteStartReq(int32_t skillId);
    bool SetHeatQteMain();  // true once it is over
    void ContHeatActionCutinEasyUpdate();
    void CallbackMovieQuePoint(const std::string& point);  // "NAME PARAMETER"

    eQteTimingType GetTiming(float ratio) const;  // 1: the perfect moment

    int32_t m_StepQteDisp = eStepQteDisp::NONE, m_StepQteDispReq = eStepQteDisp::NONE;
    int32_t m_StepEasyCutin = eStepCutinEasy::NONE;
    int32_t m_QteSkillId = -1, m_QteInputNo = -1;
    int32_t m_QteChargeTotalPer = 0, m_QteChargeResultPer = 0;  // of all rings so far, and their average
    bool m_QteBtnInputFg = false;                               // a touch waits to be judged
    bool m_PowerUpHeatFg = false;
    std::array<BtlUiHeatQteButton, QTE_BTN_MAX> m_QteButton;

private:
    friend BtlUiHeatQteButton;
    int32_t GetEnemyHeatActionNo(int32_t teamNo, int32_t unitPos) const;
    void SetCutinStart(int32_t teamNo, int32_t unitPos, bool easy);
    int32_t ContQteStep(bool first);  // the next one
    int32_t ContBefore(bool first);
    void SetFilmLess();
    void SetQteStart();
    bool ContFilm();  // false once it has ended
    void SetQteFinish();
    void SetQteClear();  // also when the fight has left it behind
    void SetHudDisp(bool show);
    void SetQteResult(eQteTimingType timing);
    void SetQteLogoStart(eQteTimingType timing);
    void ContQteLogoUpdate();
    void SetTapArea(bool open);
    bool IsPlayed() const;  // by the player's touches
    GameUiObject& Frame() const;
    static void SetPlayerUnitRenderTexture(bool show);

    std::array<float, eQteTimingType::VERY_SLOW> m_HeatQteSuccessPer{0.95f, 0.98f, 1.02f, 1.05f, 9.99f};
    std::array<int32_t, eQteTimingType::NUM> m_HeatQteEffList{};
    std::string m_HeatMovieName;  // empty: without a film
    int32_t m_CntQteStep = -1;
    float m_SecQteStep = 0, m_SecQteStart = 0, m_SecFilm = 0, m_MovieSec = 0, m_SecStepEasyCutin = 0;
    int32_t m_QteNextSec = 0;                   // milliseconds until the next ring's moment
    int32_t m_QteBtnNo = 0, m_QteBtnReqNo = 0;  // rings that have begun, and that were asked for
    std::array<int32_t, 4> m_QteEffectNo{-1, -1, -1, -1};
    std::vector<GameUiObject*> m_HiddenObject;  // to be shown again
};
