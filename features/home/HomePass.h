#pragma once
#include "features/dispatch/DispatchRewardCell.h"
#include "features/home/HomeLayoutRootRes.h"
#include "game/BackKey.h"
#include "net/commands/Home.h"

class UiScrollList;

// The monthly pass on the home screen: its days in the corner, what a touch there tells, and the window with the
// rewards that it brings.
class HomePass : public Object {
public:
    ENUM(eListStep, NONE, LOAD, SET_ITEM, END);
    using Coupons = std::vector<NetHomeGetHomeList::sCouponList>;

    HomePass(Ref<HomeLayoutRootRes> layouts, const Coupons& couponList);
    void Release();
    void ContMain();
    void SetPassportRewardList(const Coupons& couponList);
    void AskForPass();
    void AskForNewPass();

private:
    void UpdateCouponRemainingDays();
    const Coupons::value_type* PassCoupon(int32_t couponId, bool dispOnly) const;
    std::string PassCouponLine() const;
    void CallbackPassWindow(eUiBtnType type);

    Ref<HomeLayoutRootRes> m_HomeLayout;
    Coupons _couponList;
    BackKey m_BackKey;
    eListStep m_PassListStep = eListStep::NONE;
    Ref<UiScrollList> m_PassScrollList;
    std::vector<DispatchRewardCell::sParam> m_PassRewardList;
};
