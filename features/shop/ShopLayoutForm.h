#pragma once
#include "features/shop/MenuShop2Types.h"
#include "features/shop/ShopLayoutRes.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/commands/Shop.h"
#include "ui/home/HomeBar.h"

// The shop's tabs, what the player has of its currencies, the clerk, and what was bought.
class ShopLayoutForm : public FormBase, public ShopLayoutFormTypes {
public:
    static constexpr float CLERK_WAIT_SECOND = 180, TOUCH_WAIT_SEC = 3;
    static constexpr int32_t HAVE_ITEM_DISP_NUM = 3, MAX_TAB_NUM = 5, VOICE_ID = 1;
    static constexpr const char* CV_FILENAME = "gv_shop";
    ENUM(MODE, INIT, BTN_INIT, IDLE, NEW_CARD, NEW_QUEST);
    ENUM(eClerkBehavior, START_00, MESSAGE_00, WAIT_00, BUY_IETM_00, TOUTCH_00, END_00, SELECT_ITEM_00, NO_MONEY_00,
         NUM);
    ENUM(eTabStatus, NORMAL, DISABLED, HIDDEN);
    struct sTabState {
        eShopKind ShopKind;
        int32_t Status;
        eSaleType Sale;
    };
    using RewardList = ReplyList<NetShopBuyShopLineup::sRewardList>;

    ShopLayoutForm() { JobAdd(&ShopLayoutForm::JobExec); }
    void Setup(Ptr<ShopTopLayoutRes> res);
    void Destroy() override;
    void SetActive(bool active) override;
    void SetTapEnable(bool enable) { m_TapEnable = enable; }
    void SetInOutAnim(bool in);

    void SetShopKind(eShopKind kind, eSaleType sale, int32_t status = eTabStatus::NORMAL);  // one more tab
    void InitLayout();
    void InitTabLayout();
    void ShopChangeKind(eShopKind kind);
    const std::vector<sTabState>& Tabs() const { return m_ShopKindList; }

    void SetScrollText(const std::string& text);  // in place of a list
    void InitHaveItem(int32_t slot, int32_t kind, int32_t id);
    void ClearHaveItem();
    void UpdateHaveItemNum();
    void ClerkUpdate(int32_t behaviour);
    void DispRewardList(const RewardList& rewardList);
    void DispDialog(const std::string& message, std::function<void(eUiBtnType)> onClose);
    bool IsDispNewCard() const { return m_Mode >= MODE::NEW_CARD; }
    bool IsReady() const { return m_Mode >= MODE::IDLE; }
    bool IsActive() const { return m_Active; }
    GameUiObject& Ui(ShopTopLayoutRes::eRootLayout which) const { return *m_Res->m_UiObject[which]; }

    std::function<void(eShopKind)> TabChangeReqFunc;
    std::function<void()> StoneBreakdownWindowOpen;
    eShopKind m_NowShopKind = eShopKind::CHARGE_STONE;

private:
    void JobExec();
    void ShowNewCards();
    void OpenQuestUnlock();
    void PanelInitLayout();
    void ClerkWait();
    void CallBackBtnOnClick(eUiBtnType type);
    void CallBackBtnDecideLayout(eUiBtnType type);
    sTabState* TabAt(int32_t slot);
    int32_t TabIndexOf(eShopKind kind) const;
    void TabOnOff(eShopKind kind, bool on);
    void TabChange(eUiBtnType button);
    void TabChangeOnClick(eUiBtnType button);
    void TabSlide(bool forward);
    void SetShopTab(int32_t slot, int32_t status);
    void SetSaleType(int32_t slot, eSaleType sale);
    void ShowHaveItemNum(int32_t slot);
    template <class F>
    void ForLayouts(F act) {
        if (m_Res)
            for (auto& part : m_Res->m_UiObject)
                if (part) act(*part);
    }

    WindowPlace m_Place;
    Ptr<ShopTopLayoutRes> m_Res;
    std::array<Ptr<CardItemLayout>, HAVE_ITEM_DISP_NUM> m_ItemLayout;
    std::array<int32_t, HAVE_ITEM_DISP_NUM> m_HaveItemKind{}, m_HaveItemValue{-1, -1, -1};
    std::vector<sTabState> m_ShopKindList;
    std::vector<int32_t> m_NewList;         // characters who were bought and introduce themselves
    std::vector<int32_t> m_UnlockUnitList;  // whose quests have opened with that
    MODE m_Mode = MODE::INIT;
    int32_t m_TabIndex = 0, m_PrevStoneNum = 0;
    float m_SpineWaitSec = 0;
    bool m_Active = true, m_TapEnable = false;
};
