#pragma once
#include "features/salon/framework/SalonDefine.h"
#include "framework/screen/MenuStackBase.h"

class SalonFwMenuBase;
class SalonHostessInfo;

// A screen above the salon's own: the talk with a hostess. Whoever pushes it polls IsEnd until it is true, once, and
// then pops it.
class SalonMenuStackBase : public MenuStackBase {
public:
    using eMenuStack = SalonDefine::eMenuStack;
    explicit SalonMenuStackBase(eMenuStack menuType);
    ~SalonMenuStackBase() override;

    void MenuInsert() override;
    bool IsFinish() override { return true; }
    bool IsEnd();
    eMenuStack MenuRet() const { return m_MenuRet; }
    void SetSelectHostessInfo(Ptr<SalonHostessInfo> hostess);  // before the push

private:
    void CreateSystemButton();

    Ptr<SalonFwMenuBase> m_Base;
    bool m_IsCreate = false;
    eMenuStack m_MenuType, m_MenuRet = eMenuStack::NONE;
    Ptr<SalonHostessInfo> m_SelHostessInfo;
};
