#pragma once
#include "features/gacha/GachaLineup.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "presentation/CardLLayoutForm.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

// The characters of which the player may choose one, or which he may only look at. Choosing one shows all about it
// first. `chosen` is called after the window has gone; none: nothing was chosen.
class MenuGachaSelectCardStack : public MenuStackBase {
public:
    using Kind = MenuGacha2Types::eCardSelectKind;
    using Card = MenuGacha2Types::sSelectCharaList;
    using Chosen = std::function<void(const Card* card)>;
    MenuGachaSelectCardStack(std::vector<Card> selectCardList, Kind selectStatus, Chosen chosen)
        : m_SelectCardList(std::move(selectCardList)), m_SelectStatus(selectStatus), m_Chosen(std::move(chosen)) {}
    static constexpr int32_t MAX_AWAKE_NUM = 4, MAX_TRANSCEND_NUM = 4;
    static bool IsFullyGrown(const Card& card) {
        return card.awaken == MAX_AWAKE_NUM && card.level == card.levelMax && card.transcends == MAX_TRANSCEND_NUM;
    }
    void MenuInsert() override;
    void End(const Card* card);

    const std::vector<Card> m_SelectCardList;
    const Kind m_SelectStatus;
    std::string m_Title, m_Line;  // instead of the usual ones
    bool m_GrownSkills = false;   // shown at their highest level
    // Asks about the card while it is still shown; `chosen` closes the window and goes on.
    std::function<void(const Card& card, std::function<void()> chosen)> m_Confirm;

private:
    Chosen m_Chosen;
};

class GachaSelectCardRes : public HomeResBase {
public:
    void ContLoad() override;
    Ptr<GameUiObject> m_UiObject;
    // At the guided first draw the cards are large and stand in one row.
    size_t m_LargeCards = 0;
    std::vector<Ptr<GameUiObject>> m_Places;
};

class GachaCardSelectListForm : public HomeForm<GachaSelectCardRes> {
public:
    static constexpr int32_t CARD_CREATE_NUM = 25, SIDE_LINE_UP = 5;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    Ref<MenuGachaSelectCardStack> m_Stack;
    std::vector<Ptr<CardLLayoutForm>> m_CardLForm;  // the large ones

private:
    using Card = MenuGachaSelectCardStack::Card;
    static constexpr int32_t WAIT_COUNT = 10;  // frames after a card was looked at
    void PushBtn(eUiBtnType type);
    void ShowTexts(bool guided);
    void LayLargeCards();
    void SelectChara(const Card& card);
    void PushOkBtn();
    void Leave(const MenuGachaSelectCardStack::Card* card);
    const MenuGachaSelectCardStack::Card* m_Shown = nullptr;
    Ref<UiScrollList> m_ScrollList;
    BackKey m_BackKey;
    bool m_Filled = false;
    int32_t m_WaitCount = 0;
};

class MenuGachaSelectCard : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    Ref<MenuGachaSelectCardStack> m_Stack;

private:
    Ptr<GachaSelectCardRes> m_Res;
    Ptr<CardLLayoutRes> m_CardLRes;
};
