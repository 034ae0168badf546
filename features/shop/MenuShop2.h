#pragma once
#include <array>

#include "engine/base/Math.h"
#include "features/shop/ShopLineups.h"
#include "features/shop/StonePurchase.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/MenuHomeBase.h"

class ShopLayoutForm;
class ShopLineupListAccessCom;
class ShopPanelBaseForm;
class ShopPanelRes;
class ShopTopLayoutRes;
class UiVariableSizeScrollList;
class WebPurchaseCare;

class MenuShopStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

// The shop: fetches what each counter sells, shows one of them, and sells.
class MenuShop2 : public MenuHomeBase, public MenuShop2Types {
public:
    static constexpr int32_t NORMAL_SIDE_LINE_UP = 2, SALE_SIDE_LINE_UP = 1, PANEL_CACHE_COUNT_MAX = 12,
                             SALE_CACHE_COUNT_MAX = 6, WAIT_INIT_CNT = 3;
    static constexpr const char *UI_STORE_PANEL_PATH = "Layout/m_store/sub_m_store_panel_other_layout_root",
                                *UI_CASH_PANEL_PATH = "Layout/m_store/sub_m_store_panel_dia_layout_root";
    ENUM(JOB_MODE, NONE, INIT, IDLE, SHOP_LIST_COM, LIST_RES_LOAD, LIST_FORM_LOAD, LIST_SIZE_SET, LIST_ADD,
         PRODUCT_BUY_COM, PRODUCT_DIALOG, PRODUCT_END, PRODUCT_END_COM, STONE_BUY_CONFIRMATION, PAYMENT_CHECK_COM,
         STONE_BUY_COM, PC_STONE_BUY_CARE, AGE, GO_VIP, STONE_BREAKDOWN, END_VOICE);
    ENUM(eComStep, SALE_LOAD_START, SALE_LOAD, CHARGE_LOAD_START, CHARGE_LOAD, ADVENT_LOAD_START, ADVENT_LOAD,
         EVENT_LOAD_START, EVENT_LOAD, EVENT_LOAD_END, SPARE_LOAD_START, SPARE_LOAD, ULTIMATE_LOAD_START, ULTIMATE_LOAD,
         ITEM_LOAD_START, ITEM_LOAD, GUILD_LOAD_START, GUILD_LOAD, VIP_LOAD_START, VIP_LOAD, LOAD_END, END);
    ENUM(eListStep, LOAD, SET_ITEM, IN_ANIM, END);
    using eBuyResult = StonePurchase::eResult;
    using Reply = NetShopGetShopLineupList::DecodeData;
    using RewardList = ReplyList<NetShopBuyShopLineup::sRewardList>;

    void ResInsert() override;
    void FormInsert() override;
    void SetActive(bool active) override;
    bool IsFinish() override;
    void ContMain() override;
    bool Stands() override { return m_ListStep >= eListStep::IN_ANIM; }
    void ContRelease() override;

    void SetJobMode(JOB_MODE mode);  // PC_STONE_BUY_CARE: the player goes to the payment page
    void TabChangeReq(eShopKind shopKind);
    void StoneBreakdownWindowOpen();
    void ShopProductBuyReq(int32_t listIndex);
    void ShopSaleBuyReq(int32_t listIndex);
    void ShopStoneBuyReq(int32_t listIndex);
    void ShopPurchaseSuccessCallback(const RewardList* rewardList);  // none: it was sold out

private:
    // The panels that the cells borrow.
    struct Panels {
        Ptr<ShopPanelRes> res;
        std::vector<Ptr<ShopPanelBaseForm>> forms;
    };
    struct Load;  // a step of the first fetch
    // The first fetch
    void ContCom();
    void Loaded(const Load& load, eShopKind kind);
    void AddTab(eShopKind kind);
    void LoadEnd();
    void Request(eShopKind kind, void (MenuShop2::*set)(const Reply&, eShopKind));
    void ShopDataSet(const Reply& data, eShopKind shopKind);
    void ShopDataSetAndScrollUpdate(const Reply& data, eShopKind shopKind);
    const ShopList& List(eShopKind kind) const;
    size_t Count() const;  // places in the list that is shown
    Panels& NowPanels() { return m_NowShopKind == eShopKind::CHARGE_STONE ? m_StonePanels : m_ItemPanels; }

    void SetNowKind(eShopKind shopKind);

    // The list
    void ScrollListInitialize();
    void CreatePanelForms();
    void SizeSet();
    void ListAdd();
    void SetItem();
    void BindList(bool resetScroll);
    void ShowHaveItems();
    bool ContInAnim();  // true when all have come in
    void SetScrollActive(bool active);
    void SetInput();

    void AskForVip();
    void GoVip(eUiBtnType answer);
    void StonePurchaseEnded(eBuyResult result);
    void Leave();

    JOB_MODE m_JobMode = JOB_MODE::NONE;
    eComStep m_ComStep = eComStep::SALE_LOAD_START;
    eListStep m_ListStep = eListStep::LOAD;
    std::array<std::shared_ptr<sShopData>, eShopKind::NUM> m_ShopDataList;  // none: never fetched
    ChargeList m_ChargeList;
    std::array<std::vector<Vec2>, eShopKind::NUM> m_SizeList;
    ShopLineups::Kinds m_EventShopKindList;
    size_t m_ChkIndex = 0, m_PanelSetIndex = 0, m_AnimIndex = 0;
    int32_t m_WaitCnt = 0;
    int64_t m_GuildId = 0;
    bool m_Active = true, m_Greeted = false;
    eBuyResult m_BuyResult = eBuyResult::NONE;
    eShopKind m_NowShopKind = eShopKind::CHARGE_STONE;
    Ptr<ShopTopLayoutRes> m_ShopLayoutRes;
    Panels m_ItemPanels, m_StonePanels;
    Ptr<ShopLayoutForm> m_ShopLayoutForm;
    Ptr<StonePurchase> m_Purchase;
    Ptr<WebPurchaseCare> m_WebPurchase;
    Ptr<ShopLineupListAccessCom> m_ShopDataCom;
    Ref<UiVariableSizeScrollList> m_UiScrollList;
};
