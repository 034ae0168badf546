#pragma once
#include "features/gacha/MenuGachaPerformanceTypes.h"
#include "ui/GameUiObject.h"

class CardItemLayout;
class CardLLayoutForm;

// One reward on the board: the lantern in which it comes, which may first flare up in better colours, then its card.
class GachaOpenBallForm : public Object, public MenuGachaPerformanceTypes {
public:
    ENUM(MODE, NONE, ADMISSION, IDLE, CHANGE, OPEN_WAIT, OPEN_ANIM, OPEN_END);
    static constexpr const char* GACHA_GET_CARD_PATH = "Layout/m_gacha/sub_m_gacha_list_card_layout_root";

    // What a lantern shows next on its way to what it is.
    static eRareType NextRare(int32_t shown, int32_t real);

    GachaOpenBallForm(Ptr<GameUiObject> layout, const sRewardList& reward, eRareType rare, eRareType first);
    void SetCard(Ptr<CardLLayoutForm> card);
    void SetCard(Ptr<CardItemLayout> card);
    void ContMain(float sec);

    void Admission(float after);  // falls onto the board
    void StartAnim();             // opens, whatever it shows
    void OpenEndState();          // is open, at once
    void OriginalAppearance();    // shows what it is
    void BallRender(bool shown);
    void SetMultipleView(bool shown) { SetMark("overlap", shown); }
    void SetSelectImageView(bool shown) { SetMark("select", shown); }
    void SetStatusOpen(bool possible);  // a long press on the card
    void SetRender(bool shown);
    void Release();

    bool IsLanded() const { return m_Mode >= MODE::IDLE; }
    bool IsOpen() const { return m_Mode >= MODE::OPEN_WAIT; }
    bool IsOpenEnd() const { return m_Mode == MODE::OPEN_END; }
    eRareType Rare() const { return m_Rare; }

    std::function<bool()> PushBallFunc;  // whether it may react
    std::function<void()> ShakeFunc;     // the card of a rare one appears

private:
    void Touched();
    void SetLook();
    void ShowCard(bool animated);
    void SetMark(const std::string& mark, bool shown);

    Ptr<GameUiObject> m_Layout;
    Ptr<CardLLayoutForm> m_CardL;
    Ptr<CardItemLayout> m_CardItem;
    const sRewardList m_Reward;
    const eRareType m_Rare;
    eRareType m_NowRenderRare;
    MODE m_Mode = MODE::NONE;
    float m_Wait = 0;
};
