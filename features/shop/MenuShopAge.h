#pragma once
#include "engine/base/DateTime.h"
#include "features/shop/ShopLayoutRes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"

class ShopAgeLayoutForm;
class ShopRollForm;
class ShopRollRes;

// Asks for the month in which the player was born, once before the first purchase with money: the server sets the
// limits by it. Calls back when it is gone: true when the month is known.
class MenuShopAgeStack : public MenuStackBase {
public:
    using AgeDecision = std::function<void(bool decided)>;
    explicit MenuShopAgeStack(AgeDecision func) : AgeDecisionFunc(std::move(func)) {}
    void MenuInsert() override;
    AgeDecision AgeDecisionFunc;
};

class MenuShopAge : public MenuBase {
public:
    static constexpr int32_t FIRST_YEAR = 1900, USUAL_AGE = 20, MONTHS = 12;
    void ResInsert() override;
    void FormInsert() override;
    // How many months a year offers: in the present one, none to come.
    static int32_t MonthsOf(int32_t year, DateTime now) { return year == now.Year() ? now.Month() : MONTHS; }

    MenuShopAgeStack::AgeDecision AgeDecisionFunc;

private:
    void SendBirthday();
    void SetMonths();
    Ptr<ShopLayoutRes> m_ShopAgeLayoutRes;
    Ptr<ShopRollRes> m_ShopAgeRollLayoutRes;
    Ptr<ShopAgeLayoutForm> m_ShopAgeLayoutForm;
    Ptr<ShopRollForm> m_ShopAgeRollLayoutForm;
};

class ShopAgeLayoutForm : public HomeForm<ShopLayoutRes> {
public:
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void SetBirthDayText(DateTime birth);
    void Close(bool decided);

    MenuShopAgeStack::AgeDecision AgeDecisionFunc;
    std::function<void()> EditBirthAction, OpenRollLayout;

private:
    void CallBackBtnDecideLayout(eUiBtnType type);
    DateTime m_Birth;
    BackKey m_BackKey;
    bool m_IsDecided = false, m_Sending = false, m_Closing = false;
};
