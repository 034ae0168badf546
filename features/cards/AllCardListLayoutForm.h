#pragma once
#include "features/cards/CardListLayoutForm.h"
#include "game/BackKey.h"

class CardItemLayout;
class ViewBase;

// All that the player owns, to look at and to sell: a page each for characters, equipment and items.
class AllCardListLayoutForm : public CardListLayoutForm {
public:
    ENUM(eSellStep, NONE, FREE_SELL, SELL_RARITY_CHECK);  // what is asked before a sale
    ENUM(eAutoSellRare, ALL, N, R, SR, SSR, VEZ);
    ENUM(eAutoSellLV, ALL, ONE);
    static constexpr int32_t MEDAL_ITEM = 24;

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SelectAction(int32_t select_max, UnitValue& obj) override;
    void UnitFavorite_at_Status(int64_t dbid) override;
    void UpdateListByExSkill() override;
    void EquipFavorite_and_Remove_at_Status(int64_t dbid) override;
    bool CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool ForceSelect) override;
    void UnitSell_at_Status(int64_t dbid);

    void ChangeItem(eBtnTab tab);
    void ChangeSaleMode(bool is_sale);
    void UpdateSellTableText();
    void AfterUpdateListAct();
    void SetSelectCount(int32_t select_max);
    void UnitSellDecide();
    const Ids& SellArry() const { return m_SellArry; }

private:
    // --- Pages
    void SetUpPages();
    void CallbackPage(eBtnTab tab);
    void ShowPage(eBtnTab tab);
    void InitHaveItem();
    void SetInOutAnim(bool is_in);

    // --- Selling
    struct Totals {
        int64_t money = 0, medals = 0;
        std::vector<std::pair<int32_t, int32_t>> items;  // others, by their first appearance
    };
    void SetUpSale();
    void SetUpAutoSell();
    Totals Worth() const;
    int32_t RarityOf(int64_t id) const;
    bool IsEquips() const;
    bool IsSellable(int64_t id) const;
    void EnterSale();
    void LeaveSale();
    void ClearSelection();
    void CallbackSellTableLayoutBtnAnimEnd(eUiBtnType type);
    void AskSale();
    void OpenRewardLayout();
    void CallbackSellListLayoutClick(eUiBtnType type);
    void CloseRewardLayout();
    void Sold(const Ids& sold);
    void UnlockAfterNotice();
    void OpenAutoSell();
    void CloseAutoSelLChkLayout();
    void CallbackAllSellBtnClick(eUiBtnType type);
    void ShowAutoSell();
    void SelectAutomatically();

    OwnHeader m_Header;  // in the sale
    BackKey m_RewardBackKey, m_SaleBackKey, m_AutoSellBackKey;
    Ptr<CardItemLayout> m_ItemLayout;  // in the medal box
    std::array<Ref<ViewBase>, 10> m_AutoSellCurAnim;
    eSellStep m_Step = eSellStep::NONE;
    int32_t m_AutoRare = eAutoSellRare::N;  // its button, counted from the first
    eAutoSellLV m_AutoLv = eAutoSellLV::ONE;
    bool m_ResetFooterFlg = true, m_IsItemLayoutReady = false, m_IsSellScrollListReady = false,
         m_IsOpenAutoSell = false;
};
