#pragma once
#include "features/gacha/GachaLineup.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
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

private:
    Chosen m_Chosen;
};

class GachaSelectCardRes : public HomeResBase {
public:
    void ContLoad() override { m_UiObject = CreateUI("Layout/m_pop/root_m_pop_list_layout_root", eCanvasType::TOP); }
    Ptr<GameUiObject> m_UiObject;
};

class GachaCardSelectListForm : public HomeForm<GachaSelectCardRes> {
public:
    static constexpr int32_t CARD_CREATE_NUM = 25, SIDE_LINE_UP = 5;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    Ref<MenuGachaSelectCardStack> m_Stack;

private:
    void PushBtn(eUiBtnType type);
    void SelectChara(const ScrollValue& chara);
    void PushOkBtn();
    void Leave(const MenuGachaSelectCardStack::Card* card);
    const MenuGachaSelectCardStack::Card* m_Shown = nullptr;
    Ref<UiScrollList> m_ScrollList;
    BackKey m_BackKey;
    bool m_Filled = false;
};

class MenuGachaSelectCard : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    Ref<MenuGachaSelectCardStack> m_Stack;

private:
    Ptr<GachaSelectCardRes> m_Res;
};
