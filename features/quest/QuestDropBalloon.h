#pragma once
#include "features/quest/MenuQuest2Types.h"

class AbsoluteLayout;
class CardItemLayoutForm;
class GameUiObject;

// The balloon on panels and bars with what may drop there. Several things take turns; all balloons sway in step, on a
// clock that the screen keeps.
class QuestDropBalloon {
public:
    ENUM(eSize, LARGE, SMALL);
    using Drops = std::vector<MenuQuest2Types::sDropItemData>;

    // The card is put into the balloon that lies in `layer` of that part.
    void Setup(GameUiObject* part, const std::string& layer, eSize size, Ptr<CardItemLayoutForm> card);
    static void Nest(GameUiObject& part, GameUiObject* card);
    static void SetShown(GameUiObject& part, const std::string& layer, eSize size, bool shown);

    void Show(bool shown, Drops drops, float clock);
    void Open(float clock);  // it pops up, and then sways
    void Hide();
    void Update();                                                                           // once a frame
    static bool Draw(CardItemLayoutForm& card, const MenuQuest2Types::sDropItemData& drop);  // false: there is nothing

private:
    AbsoluteLayout* Bubble() const;
    AbsoluteLayout* Icon() const;
    void Sway();
    void StartIcon(float clock);

    Ref<GameUiObject> m_Part;
    Ptr<CardItemLayoutForm> m_Card;
    std::string m_Layer;
    eSize m_Size = eSize::LARGE;
    Drops m_Drops;
    size_t m_DropItemIndex = 0;
    float m_Clock = 0;
    bool m_DropItemChangeFlg = false, m_Opening = false;
};
