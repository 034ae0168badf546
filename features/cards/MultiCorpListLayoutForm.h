#pragma once
#include "features/cards/CardListLayoutForm.h"

class OwnerChara;

// Chooses all members of a deck, or the player's favourites, at once: they stand in a table above the list.
class MultiCorpListLayoutForm : public CardListLayoutForm {
public:
    void ContInitStart() override;
    bool CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool ForceSelect) override;
    void UpdateListByExSkill() override;
    void SetListLayoutBtnAct(int32_t index);  // takes one out
    void ApplySelectMultiOrg();

private:
    struct Table;
    const Table& NowTable() const;
    void SetUpTable();
    void SetUpMarks();
    void SetUpFooter();
    void CallbackConfirmentLayoutBtnAnimEnd(eUiBtnType type);
    void Decide();
    void Clear();
    void ShowTotals(int32_t power, int32_t cost, int32_t bonus);
    void LockForTutorial();
};
