#pragma once
#include "features/home/HomeFormBase.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/UiButtonTypes.h"

class ShopLayoutRes;

// The window that sells stones over any screen, also over a fight. Whoever pushed it goes on when the stack is gone.
class MenuMiniShopStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuMiniShop : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    bool IsFinish() override { return true; }

private:
    Ptr<ShopLayoutRes> m_ShopRes;
};

class MiniShopLayoutForm : public HomeFormBase {
public:
    void SetRootLayout(ResBase* res) override;
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;

private:
    void CallBackBtnDecideLayout(eUiBtnType type);
    void Close();
    Ref<ShopLayoutRes> m_ResLayout;
    bool m_Closing = false;
};
