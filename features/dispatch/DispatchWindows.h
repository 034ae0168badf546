#pragma once
#include "features/dispatch/DispatchTown.h"
#include "ui/home/OpenWindow.h"

class CardItemLayout;
class UiScrollList;

// --- The party leaves: where to, and whether it looks for trouble

class DispatchReadyForm : public HomeWindowForm {
public:
    DispatchReadyForm(int32_t area, int32_t store, std::function<void(bool ticket)> go);
    void ContRelease() override;

protected:
    int32_t OpeningSound() const override;
    void Fill() override;
    void PushBtn(eUiBtnType type) override;

private:
    void ShowTicket();
    const int32_t m_Area, m_Store;
    const std::function<void(bool)> m_Go;
    Ptr<CardItemLayout> m_Item;
    bool m_IsUseTroubleTicket = false;
};

// --- It is called back, for stones or with a thing

class DispatchReturnForm : public HomeWindowForm {
public:
    ENUM(eKind, STONES = 1, ITEM, TUTORIAL);
    DispatchReturnForm(std::optional<int32_t> price, std::function<void(eKind kind)> call);

protected:
    void Fill() override;
    void PushBtn(eUiBtnType type) override;

private:
    const std::optional<int32_t> m_Price;
    const std::function<void(eKind)> m_Call;
};

// --- The area gets a higher rank

class AreaInvestmentForm : public HomeWindowForm {
public:
    static constexpr int32_t FUNDS = 5;  // instead of an item's id
    AreaInvestmentForm(int32_t area, std::function<void(AreaInvestmentForm& window, int64_t cost)> rankUp);
    void ContRelease() override;
    void RankedUp();  // the town has the new rank

protected:
    void Fill() override;
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    void ShowRank();
    void ShowCost(int64_t need);
    int64_t Held() const;
    const int32_t m_AreaId;
    const std::function<void(AreaInvestmentForm&, int64_t)> m_RankUp;
    int32_t m_InvestItemId = 0;  // 0: nothing, the dispatches count
    int64_t m_RemainingPrice = 0;
    std::vector<Ptr<CardItemLayout>> m_Items;
    Ref<UiScrollList> m_List;
};

// What the next ranks bring: better rewards, or more of them.
class AreaInvestEffectCell : public UiScrollCell {
public:
    ENUM(eEffectType, REWARD_RANK_UP, REWARD_SLOT_UP, NUM);
    struct sParam {
        int32_t area_id, effect_type;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;

private:
    int32_t m_AreaId = 0;
};

void ShowAreaRewards(int32_t area);
