#pragma once
#include <map>

#include "engine/base/Late.h"
#include "features/cards/CardListLayoutFormTypes.h"
#include "features/cards/SortUnitTypes.h"
#include "framework/screen/LivingMenus.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HiddenScreens.h"

class MenuAllCardList2;

// What is marked on cards, besides.
struct CardMarks {
    bool boosts = true;   // who is stronger in an event that runs
    int32_t person = -1;  // whom the quest asks for
};

// What a card list is for. Only `use` is always given; without it the player looks at all that he has.
struct CardList {
    using eUseListType = CardListLayoutFormTypes::eUseListType;
    using eBtnTab = CardListLayoutFormTypes::eBtnTab;
    using SceneTab = SceneHomeTypes::SceneTab;
    using Ids = std::vector<int64_t>;

    eUseListType use = eUseListType::ALL_LIST;
    SceneTab tab = SceneTab::NONE;                                      // of the screen whose corps is made up
    int32_t count = 1;                                                  // so many cards are chosen
    Ids chosen = {};                                                    // from the beginning; 0: an empty place
    std::function<int32_t(int64_t dbid)> limits = {};                   // bits of eLimitType: why a card is marked
    std::function<bool(const Ids& chosen, int64_t dbid)> mayJoin = {};  // when several are chosen
    bool mayRemove = false;                                             // the place may become empty
    int64_t replaced = -1;                                              // who stands there now
    Ids offered = {};                                                   // LIMIT_BREAK: all that can be chosen
    int32_t side = 0;                                                   // of a guild's deck: 1 attacks, 2 defends
    bool byOugi = false;                                                // begins with the secret skills
    bool fromTower = false;                                             // whose event makes cards stronger
    CardMarks marks = {};
    eBtnTab page = eBtnTab::UNIT_SIMPLE;
    std::function<void(bool shown)> showBelow = {};  // for what would be seen over the list
};

// The stack of the card lists: a screen of its own,
//     SceneHome::Transition(Tab::SCENE_ALL_LIST, New<MenuListStack::sListArgument>(CardList{…}));
// to which the way back leads, too; or over the screen that asks, see AskCards.
class MenuListStack : public MenuStackBase {
public:
    using SceneTab = SceneHomeTypes::SceneTab;
    using eUseListType = CardListLayoutFormTypes::eUseListType;
    using eUseTabType = CardListLayoutFormTypes::eUseTabType;
    using eBtnTab = CardListLayoutFormTypes::eBtnTab;
    using eUseType = SortUnitTypes::eUseType;
    using Ids = CardList::Ids;
    using Answer = std::function<void(const Ids& chosen)>;

    // One opening of the list, and how the player left it when he went on from there.
    struct sListArgument : SceneHomeTypes::sSceneTransitionArgument, CardList {
        explicit sListArgument(CardList list = {});
        const eUseTabType m_UseTabType;
        const eUseType m_UseType;  // how it is ordered and filtered
        bool m_IsReloadAfterSell = false;
        std::map<int32_t, float> m_scrollAmount;

        void SetScrollAmount(eBtnTab on, float amount) { m_scrollAmount[on] = amount; }
        float GetScrollAmount(eBtnTab on) const;  // 1 = the top
    };

    MenuListStack() = default;
    MenuListStack(CardList list, Answer answer);
    ~MenuListStack() override;
    void ComInsert() override;
    void MenuInsert() override;
    bool IsOver() const { return m_Answer != nullptr; }  // over the screen that asks
    void Choose(const Ids& chosen);                      // nobody: he has gone back
    void UpdateScrollListByExSkill();

    static sListArgument* NowArgument() { return m_Lists.Newest(); }  // of the list that is there
    static inline LivingMenus<sListArgument> m_Lists;

private:
    void ShowBelow(bool shown);
    void ContClose();

    Ptr<sListArgument> m_List;
    Answer m_Answer;
    std::optional<Ids> m_Chosen;
    std::string m_Music;
    HiddenScreens m_Below;
    bool m_Hides = false;
    Ref<MenuAllCardList2> menu;
};

// Lets the player choose among his cards, in a list over the asker's screen. Only the asker hears the answer, once,
// when his screen is there again but still covered. Nobody: the player has gone back.
//
//   AskCards({.use = Use::QUEST_CORP, .limits = Late(this, &Screen::LimitOf)}, this, &Screen::Chosen);
//   void Screen::Chosen(const std::vector<int64_t>& cards) { … }
template <class T, class F>
void AskCards(CardList list, T* asker, F answered) {
    MenuMan::MenuStackPush(New<MenuListStack>(std::move(list), Late(asker, std::move(answered))));
}
