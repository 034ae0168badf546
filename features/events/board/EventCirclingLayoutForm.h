/*
 * Declares the form that runs the layouts around the event board: the display mode, the dice, and
 * the displays of bonus time, boost and chance time. The views belong to EventCirclingLayoutRes
 * and are reached by their eUI index through Ui(), so the form itself holds state and the
 * callbacks that its user sets. Bonus and boost each have a cut-in layout, CC7 and CC8, and share
 * the code that ends one.
 */
#pragma once
#include "features/events/board/EventCirclingLayoutRes.h"
#include "features/events/board/MenuEventCirclingTypes.h"
#include "features/events/board/TapWatch.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

// Named here only; code that uses their members has to include the full types.
class EffectObject;
class UiNoticeLayout;

// What lies around the board: the event's top page with its host (INFO), or what the player needs while he plays
// (EXPLORE); the dice; and what shows the bonus time, the boost and the chance time.
class EventCirclingLayoutForm : public HomeForm<EventCirclingLayoutRes>, public MenuEventCirclingTypes {
public:
    using eUI = EventCirclingLayoutRes::eUI;
    using Action = std::function<void()>;
    ENUM(MODE, UPDATE, DICE_THROW, WAIT_BONUS_ANIME, WAIT_BOOST_ANIME, CHANGE_LAYOUT);
    ENUM(DISP_MODE, INFO, EXPLORE);
    ENUM(eQuestStartType, NORMAL, STRONG_ENEMY);
    ENUM(eSpineAnim, ATACK, PROVOCATE, NUM);
    static constexpr int32_t SPINE_DEPTH = 10, VOICE_ID = 0, BONUS_ICON_TEXTURE_ID = 185;
    static constexpr float MOVE_SPINE_VALUE = 5, MOVE_SPINE_TIME = 0.2f;

    EventCirclingLayoutForm();
    ~EventCirclingLayoutForm() override;
    void Setup(MenuEventBase::Event_t& event, int32_t dispMode, bool closed);
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void SetControls(bool on);  // what the player may press between two throws
    // A query in spite of its name: it starts nothing and is false until the form has set
    // m_InitEnd.
    bool InitForm() const { return m_InitEnd; }
    int32_t DispMode() const { return m_DispMode; }

    // These start empty, and calling an empty std::function throws, so a call needs either a check
    // or a user who has set them.
    Action DiceResultEndFunc, BonusTimeEndFunc, BoostTimeEndFunc;
    bool m_SpineVoicePlayFlg = true;  // the host answers when he is touched

    void ChangeDispMode(int32_t mode);
    void AnimIn() { Move(eMove::IN); }
    void AnimOut() { Move(eMove::OUT); }
    void AnimTemporalIn();
    void AnimTemporalOut();
    void SetDispActive(bool on);

    void UpDateAchieveText(int32_t clear, int32_t reward, int32_t max);
    void UpDateEventItemHaveText();
    void UpdateRankingText();
    void DiceBtnTextUpdate();
    void BranchSelectTextLayoutInOut(bool in);

    void StartBattleWarningAnime(eQuestStartType type);
    void StopBattleWarningAnime();
    bool IsPlayingBattleWarningAnime() const;

    // --- The dice
    void DiceThrow(int32_t diceNumber, int32_t diceNumber2, bool item);
    void UpdateRemainMoveOnNum(int32_t num);
    // Both play on TR1 and differ only in the span of labels, so the two labels of a pair have to
    // be changed together.
    void RemainMoveOnNumInAnim() { Ui(eUI::TR1).SetInOutAnimReq("s_00", "e_00"); }
    void RemainMoveOnNumOutAnim() { Ui(eUI::TR1).SetInOutAnimReq("s_02", "e_02"); }

    // --- Bonus time, boost, chance time
    bool UpdateBonusPoint(int32_t point, DateTime time);  // true: a bonus time begins
    void StartBonusAnime() { StartCutIn(eUI::CC7); }
    void NextBonusAnim() { EndCutIn(eUI::CC7); }
    // Reads a flag and not the layout, so the cut-in code has to keep m_BonusAnime up to date.
    bool IsPlayingBonusAnime() const { return m_BonusAnime; }
    void UpDateBoostTime(DateTime endTime);
    void NextBoostAnim() { EndCutIn(eUI::CC8); }
    void SetGachaChance(bool chance, DateTime time);
    static bool IsRunning(DateTime end);  // by the server's clock

private:
    ENUM(eMove, IN, OUT, TEMPORAL_OUT, TEMPORAL_IN);
    // Dereferences m_Res without a check, so the resources must exist before a caller comes here.
    GameUiObject& Ui(eUI part) const { return (*m_Res)[part]; }
    bool IsInfo() const { return m_DispMode == DISP_MODE::INFO; }
    void Move(eMove move);
    void ApplyTouch();
    void ShowExplore(bool shown);
    void ChangeLayout();
    void UpdateCriclingNum();
    void UpdateStaminaBalloon();
    void ShowItem(int32_t itemId, const char* image, int32_t text);
    void TouchHost();
    const char* WarningLayer() const;

    // The incomplete type is enough here, since m_Dice holds pointers only.
    struct Die;
    void AddDice();
    void ContDice();

    void StartBonusDisplay();
    void SetGauge();
    float GaugeAt(int32_t point) const;
    void StartCutIn(eUI part);
    void EndCutIn(eUI part);
    void ContBonusTime();
    void ContBoost();
    void ContChance();
    void UpdateBoost();
    void UpdateChance();
    void StopGaugeSound();

    MenuEventBase::Event_t* m_questOpData = nullptr;  // the menu's
    // One flag for each layout, indexed by eUI; the braces start them at false.
    std::array<bool, eUI::NUM> m_TouchOn{};
    bool m_Active = true, m_ControlsOn = true;
    bool m_IsClose = false, m_InitEnd = false, m_OutUiObjectFlg = false;
    bool m_BonusAnime = false;
    MODE m_Mode = MODE::UPDATE;
    int32_t m_DispMode = DISP_MODE::INFO, m_NextPlayAnim = eSpineAnim::ATACK, m_StaminaStringSetFlg = 0;
    eQuestStartType m_QuestStartType = eQuestStartType::NORMAL;
    TapWatch m_Tap;
    bool m_Touched = false;
    Ptr<UiNoticeLayout> m_UiNoticeLayout;

    // The vector does not own the dice, so they must outlive their entries in it.
    std::vector<const Die*> m_Dice;  // those that roll
    int32_t m_DiceLoopSeNo = -1;

    int32_t m_CircleBonusPoint = 0, m_CircleBonusPointBak = 0, m_GaugeUpSeID = -1;
    DateTime m_CircleBonusTime, m_CircleBoostTime;
    bool m_CircleBoost = false, m_BonusTimeFlg = false;
    Ptr<EffectObject> m_ScreenEffectObj;
    HeaderAndBarOff m_BarsOff;
};
