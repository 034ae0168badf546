#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/User.h"

class GameUiObject;
class ShopLayoutRes;
class ShopStoneBreakdownForm;

// The window that tells how many of the player's stones were free, and where he bought the others.
class MenuShopStoneBreakdownStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuShopStoneBreakdown : public MenuBase {
public:
    static constexpr const char* UI_CC_PATH = "Layout/m_store/root_m_store_win_dtl_cc_layout_root";
    ENUM(JOB_MODE, IDLE, COM, UPDATE, FINISH);
    struct StoneInfo {
        int32_t freeStone = 0, payStoneIOS = 0, payStoneAndroid = 0, payStonePC = 0;
        DateTime payDate;
    };
    // What is paid, a line for each store that has some.
    struct Row {
        int32_t message = -1;  // -1: an empty line
        int32_t count = 0;
        bool operator==(const Row&) const = default;
    };
    static std::array<Row, 3> PaidRows(const StoneInfo& info);

    void ResInsert() override;
    void FormInsert() override;
    void SetStoneData(const NetUserGetMagicStoneDtl::DecodeData& reply);

private:
    void JobExec();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    Ptr<ShopLayoutRes> m_WindowRes;
    Ptr<ShopStoneBreakdownForm> m_WindowForm;
};

class ShopStoneBreakdownForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, FINISH);
    ShopStoneBreakdownForm() { JobAdd(&ShopStoneBreakdownForm::JobExec); }
    void Setup(Ptr<GameUiObject> uiObject);
    void SetActive(bool active) override;
    void SetStoneInfo(const MenuShopStoneBreakdown::StoneInfo& info);
    void Close();
    bool IsClosed() const;

private:
    void JobExec();
    void CallBackBtnDecideLayout(eUiBtnType type);
    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;
    BackKey m_BackKey;
};
