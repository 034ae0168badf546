#pragma once
#include "features/shop/ShopPanelForm.h"

// Stones that are bought with money; or, as wide as two panels, a pass that is bought anew when its days are over. One
// that costs nothing leads to the page on which stones are earned.
class ShopCashPanelForm : public ShopPanelBaseForm {
public:
    ENUM(ePass, NONE, ON_SALE, RUNS, SOON);  // SOON: it can be bought again within the day
    ShopCashPanelForm() { m_PanelSize = {400, 183}; }
    bool IsReady() override;
    void Destroy() override;
    void SetButtonEnableTouch(bool enable) override;
    bool SetItem(const ScrollValue& item) override;
    void SetPassportObject();
    GameUiObject* Banner() const override { return m_PassPortObj; }
    bool ShowsBanner() const override { return m_ProductData->couponFlag; }
    const char* Back() const override;

    static std::string Name(const sChargeList& product);  // what is added to it is smaller
    static std::string Period(const sChargeList& product);
    static ePass PassState(const sChargeList& product, int32_t lastDays);

protected:
    void JobExec() override;
    void PanelInitLayout() override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;

private:
    void TextSetting();
    void ShowPass();
    void UpdatePassportBtnActive();
    void CountPassportText();
    std::optional<int32_t> Word() const;

    std::shared_ptr<sChargeList> m_ProductData;
    Ptr<GameUiObject> m_PassPortObj;
    bool m_Counts = false;
};
