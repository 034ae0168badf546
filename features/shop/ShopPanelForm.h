#pragma once
#include "assets/ComImageLoad.h"
#include "engine/base/Math.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiVariableSizeScrollList.h"

class CardILayout;
class CardItemLayout;

struct ShopPanelBaseFormTypes {
    // What the corner of a panel says.
    ENUM(eSalesWord, NONE = -1, SALE, SOLD_OUT, PERIOD, FIRST, ONE_DAY, ONE_MONTH, ONE_WEEK, VIP, CAMEBACK,
         AlREADY_POSSESSING);
};

// One thing on sale: the list's cells borrow it and fill it anew.
class ShopPanelBaseForm : public FormBase, public ShopPanelBaseFormTypes, public MenuShop2Types {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE);
    using ShopProductBuyReq = std::function<void(int32_t listIndex)>;

    ShopPanelBaseForm() { JobAdd(&ShopPanelBaseForm::JobExec); }
    virtual void Setup(Ptr<GameUiObject> obj, Ptr<CardItemLayout> item, Ptr<CardILayout> unit);
    virtual bool IsReady();
    virtual void SetButtonEnableTouch(bool enable);
    void SetActive(bool active) override;
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObj; }
    Vec2 PanelSize() const { return m_PanelSize; }

    virtual bool SetItem(const ScrollValue& item) = 0;        // false: an empty place
    virtual GameUiObject* Banner() const { return nullptr; }  // as wide as two panels
    virtual bool ShowsBanner() const = 0;                     // in place of the panel
    virtual const char* Back() const = 0;

    static void SetSaleLabel(GameUiObject* obj, int32_t word);
    static void SetSoldOut(GameUiObject& panel, bool soldOut);
    // "pick", "set", "charge", or "" for the pictures on panels. Calls back with none when the server lacks it.
    static void RequestPicture(const std::string& kind, int32_t iconId, ComImageLoad::CallBack set);

    ShopProductBuyReq ShopProductBuyReqFunc;

protected:
    virtual void JobExec();
    virtual void PanelInitLayout() = 0;
    virtual void BtnInitLayout(eUiBtnType /*type*/) {}
    virtual void CallBackBtnDecideLayout(eUiBtnType /*type*/) {}

    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;
    Vec2 m_PanelSize;
    Ptr<CardItemLayout> m_ItemLayout;
    Ptr<CardILayout> m_UnitLayout;
};

// One that costs stones, money, items or virtue.
class ShopNormalPanelForm : public ShopPanelBaseForm {
public:
    ShopNormalPanelForm();
    bool IsReady() override;
    void Destroy() override;
    bool SetItem(const ScrollValue& item) override;
    void CreateVipBanner();
    GameUiObject* Banner() const override { return _vipBanner; }
    bool ShowsBanner() const override { return m_ProductData->vipGoodsType == eVipGoods::BANNER; }
    const char* Back() const override {
        return m_ProductData->vipGoodsType != eVipGoods::NONE ? "img_m_store_panel_dia_4" : "img_m_store_panel";
    }

    // The rules of what is written.
    static std::optional<int32_t> SalesWord(const sShopList& product);  // none: as it was
    static bool ShowsPeriod(const sShopList& product);
    static std::string Name(const sShopList& product);
    static void ShowReward(const sShopList& product, CardILayout& unit, CardItemLayout& item);

    ShopProductBuyReq ShopVipBannerCallback;

protected:
    void PanelInitLayout() override;
    void BtnInitLayout(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;

private:
    void TextSetting();
    void TextureSetting();
    void BuyBtnUpdate();
    void SetVipBanner();
    void SetSaleLabel(GameUiObject* obj);
    void Held(UiButtonAnimeBase* button, UiButtonTypes::eState state);
    void OpenDetails();

    std::shared_ptr<sShopList> m_ProductData;
    Ptr<CardItemLayout> m_PayItemIcon;
    float m_UiCardLongPressTimer = 0.7f;
    Ptr<GameUiObject> _vipBanner;
};

// The places in the lists.
class ShopPanelCell : public UiVariableSizeScrollList::CellBase {
public:
    struct ShopArgument {
        std::function<ShopPanelBaseForm*()> GetFormFunc;  // the next free panel
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override { m_PanelForm = nullptr, m_UiObject = nullptr; }
    Vec2 GetSize() override { return m_Size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Hide() override;
    void SetTouchActive(bool active) override;
    void StartInAnim();
    bool isPlayAnim();

private:
    Ref<ShopPanelBaseForm> m_PanelForm;
    Vec2 m_Size;
};

// A thing on offer, as wide as the list, with a picture of its own.
class ShopSalePanelCell : public UiVariableSizeScrollList::CellBase, public ShopPanelBaseFormTypes {
public:
    static constexpr Vec2 PanelSize{800, 184};
    using Item = std::shared_ptr<MenuShop2Types::sShopList>;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    Vec2 GetSize() override { return PanelSize; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;
    void SetTouchActive(bool active) override;
    void SetButtonEnableTouch(bool enable);
    void StartInAnim();
    bool isPlayAnim();

private:
    void SetSaleLabel(int32_t word);
    Item m_Param;
    bool m_IsInit = false;
};
