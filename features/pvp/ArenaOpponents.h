#pragma once
#include "engine/base/Late.h"
#include "features/pvp/ArenaCardRow.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollList.h"

// Somebody whom the player can fight. The arena's first cell stands for whoever comes.
class ArenaOpponentCell : public UiScrollList::CellBase {
public:
    ENUM(eBattleState, NEW, WIN, LOSE, REMATCH);
    struct Option {
        eArena arena;
        std::shared_ptr<int32_t> count;  // cells made so far
    };
    ~ArenaOpponentCell() override;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SwitchSelectImage(bool flg);

    int32_t m_Index = 0;
    int64_t m_UserId = 0;
    std::vector<UserCharaList> m_UserCharaList;

private:
    bool IsRandom() const { return m_Arena == eArena::PVP && m_Index == 0; }
    Vec2 Margin() const;
    void ShowOpponent(const PvpOpList& opponent);
    eArena m_Arena = eArena::PVP;
    Ptr<ArenaCardRow> m_Cards;
};

// Those whom an arena offers, on one of its panels. One of them is chosen.
class ArenaOpponents : public Object {
public:
    using List = const ReplyList<PvpOpList>& (*)();
    ArenaOpponents(eArena arena, List list, GameUiObject& panel);
    bool Cont();   // once a frame; true in the one in which they are there
    void Reset();  // others are offered now
    void Release();
    bool IsFilled() const { return m_Filled; }
    void SetScroll(bool on) { m_ScrollList->SetEnableScrollV(on); }
    GameUiObject* First() const;  // where the arena offers other opponents

    std::function<void(const ArenaOpponentCell&)> OnChoose;
    std::function<void(eUiBtnType, const ArenaOpponentCell&)> OnPress;  // any other button of theirs

private:
    int32_t Count() const { return static_cast<int32_t>(m_List().size()) + (m_Arena == eArena::PVP ? 1 : 0); }
    void MakeCells();
    void Fill();
    void Press(eUiBtnType type, ArenaOpponentCell& cell);
    const eArena m_Arena;
    const List m_List;
    Ref<UiScrollList> m_ScrollList;
    Ref<ArenaOpponentCell> m_Chosen;
    bool m_Filled = false;
};
