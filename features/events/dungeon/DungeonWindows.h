#pragma once
#include "data/Records.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeWindow.h"

class CardILayout;
class CardItemLayout;
class GameUiSpine;

// A member of the corps that goes into a dungeon, with the life that is left to him.
class DungeonDetailCorpCell : public UiScrollCell {
public:
    ~DungeonDetailCorpCell() override;
    void Create(const ScrollValue& option) override;  // true: who has no life left cannot be chosen
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent event) override { m_Click = std::move(event); }

private:
    Ptr<CardILayout> m_PanelLayout;
    ClickEvent m_Click;
    bool m_ChkHpFlg = false;
};

// A dungeon before the player goes in: its enemies, its limits and his corps.
class DungeonSallyForm : public HomeWindowForm {
public:
    ENUM(ePress, GO, CORPS);
    explicit DungeonSallyForm(UChalList dungeon);
    std::function<void(ePress)> Chosen;  // after the window has gone

protected:
    void Fill() override;
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    const UChalList m_SelectEvent;
    Ref<UiScrollList> m_CorpList;
};

// When the free tries are used up, one costs an item or stones.
class DungeonTryItemForm : public HomeWindowForm {
public:
    explicit DungeonTryItemForm(UChalList dungeon);
    std::function<void(eUiBtnType)> Chosen;  // Btn00: the item, Btn01: stones

protected:
    void Fill() override;
    void PushBtn(eUiBtnType type) override;

private:
    const UChalList m_SelectEvent;
};

// The next fight in a dungeon: whom the player meets, and whom of his corps he sends.
class BattleDungeonForm_Detail : public HomeWindowForm {
public:
    static constexpr size_t PLACES = 5;
    explicit BattleDungeonForm_Detail(ChalTryList challenge);
    ~BattleDungeonForm_Detail() override;
    void ContRelease() override;
    std::function<void(const std::vector<int64_t>& corp)> GotoBattle;

protected:
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;
    void Cont() override;
    void SeenAgain() override { UpdateCorp(); }
    void PushBtn(eUiBtnType type) override;

private:
    void ShowHeat();
    void UpdateCorp();
    void Touch(int64_t dbid);
    const ChalTryList m_ChallangeTryData;
    ChalBattleList m_BattleData;
    std::array<int64_t, PLACES> m_BtlCorp{};  // 0: an empty place; the first one leads
    std::array<Ptr<CardILayout>, PLACES> m_CardLayout;
    Ptr<GameUiSpine> m_DetailSpine;
    Ref<UiScrollList> m_Corps;
    bool m_EnemyStands = false;
};
