#pragma once
#include "features/gacha/GachaComs.h"
#include "features/gacha/GachaLineup.h"
#include "features/gacha/GachaPerformanceForm.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/ScreenCover.h"

class CardItemLayout;
class CardLLayoutForm;
class CardLLayoutRes;
class GachaOpenBallForm;
class MenuGachaPerformance;

// A draw: sends it and shows what came. The server may say that the offer has ended; then the player is told, and
// errFunc is called.
class MenuGachaPerformanceStack : public MenuStackBase, public MenuGachaPerformanceTypes {
public:
    using MenuSet = std::function<void(MenuGachaPerformance*)>;
    using Keys = NetGachaGacha::Keys;
    MenuGachaPerformanceStack(Keys keys, MenuSet menuSet, bool useSelectTicket, std::function<void()> errFunc)
        : m_Keys(keys),
          MenuSetFunc(std::move(menuSet)),
          m_UseSelectTicket(useSelectTicket),
          m_ErrFunc(std::move(errFunc)) {}
    MenuGachaPerformanceStack(Result drawn, MenuSet menuSet)  // shows it again
        : m_Keys(), MenuSetFunc(std::move(menuSet)), m_UseSelectTicket(false), m_GachaData(std::move(drawn)) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    void SetGachaComError(const std::string& message);
    void OfferEnded();
    const Keys m_Keys;
    const MenuSet MenuSetFunc;
    const bool m_UseSelectTicket;
    const std::function<void()> m_ErrFunc;
    Result m_GachaData;  // none: no reply, or a refusal
};

// The board on which the lanterns land, with one layout for each.
class GachaGetCardRes : public HomeResBase {
public:
    void ContLoad() override;
    size_t m_Count = 0;
    Ptr<GameUiObject> m_Board;
    std::vector<Ptr<GameUiObject>> m_UiObject;
};

// The show of a draw: the drum throws lanterns, the player opens them, and then comes what else the draw has brought.
// It may be skipped at any time; nothing that is missing for it holds it up.
class MenuGachaPerformance : public MenuHomeBase, public MenuGachaPerformanceTypes {
public:
    ENUM(JOB_MODE, NONE, NOW_LOAD, PERFORMANCE, ANIM_END_CHECK, IDLE, FOLLOW_UP, END, FINISH);
    // What comes after the last lantern, in this order.
    ENUM(eFollowUp, CARD_NEW_GET, NEW_QUEST_OPEN, OMAKE_WINDOW, BOX_RESET_WINDOW, DUPLICATION_WINDOW,
         SCOUT_GAGE_MAX_WINDOW, STORE_REVIEW, SCOUT_ARENA_AVAILABLE_CHARA_WINDOW, NUM);
    static constexpr size_t BALL_MAX = 10;

    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void Finish(bool scout);  // with OK, or to choose a character for the full gauge
    void Release();
    void SetOnceAgainSelectNo();  // the lobby asked, and he does not draw again

    // Every roll of the shows to come, 0 to 99, so that they can be repeated; below 0: real dice.
    static inline OfProgram<int32_t> s_Dice = -1;

    eRareType RareOf(const sRewardList& reward) const;
    bool CanDrawAgain() const;

    // The lobby's side.
    std::function<void()> StartFunc;  // the screen is covered: what lies below may go
    std::function<void(Result, bool scout)> PerformanceEndFunc;
    std::function<void()> OnceAgainFunc;
    std::shared_ptr<MenuGacha2Types::sGachaList> m_Lineup;
    int32_t m_UseItemId = 0, m_SelectValue = 0;
    bool ScoutGageMaxFlg = false;  // full before the draw

    Result m_ResultData;
    Ref<MenuStackBase> m_Stack;

private:
    struct Slot {
        sRewardList reward;
        eRareType rare;
    };
    void ContShake(float sec);
    void ShowBoard();
    bool TouchOpenBall();
    bool BreakGlass();  // if the dice want it, once
    void ConfirmEnd();
    void OpenAll();
    void ResultStart();
    void GoOn(int32_t from);
    bool Open(int32_t what, std::function<void()> next);
    void OnceAgain();
    void SetResultActive(bool active);

    JOB_MODE m_JobMode = JOB_MODE::NONE;
    bool m_IsStatusOpen = false;  // of one of the cards
    std::vector<Slot> m_Slots;    // in the order of the lanterns
    Ptr<GachaBasePerformanceRes> m_PerformanceRes;
    Ptr<GachaPerformanceForm> m_PerformanceForm;
    Ptr<GachaGetCardRes> m_GetCardRes;
    Ptr<CardLLayoutRes> m_CardLRes;
    std::vector<Ptr<CardLLayoutForm>> m_CardLForm;
    std::vector<Ptr<GachaOpenBallForm>> m_GachaBallOpenForm;
    BackKey m_BackKey;
    HeaderAndBarHidden m_BarsHidden;
    float m_ShakeSec = 0;
    Vec2 m_Shake;         // how far the board is from its place
    ScreenCover m_Cover;  // until it begins
    bool m_ByHand = true, m_PickUpGetFlag = false;
};
