#pragma once
#include <map>

#include "engine/base/DateTime.h"
#include "features/shop/ShopLayoutRes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/Shop.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"

class ShopHistoryLayoutForm;
class ShopRollForm;
class ShopRollRes;

// What came and went of the player's stones: a hundred lines a page, of all months or of one.
class MenuShopHistoryStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuShopHistory : public MenuBase {
public:
    using Log = NetShopGetStoneLog::DecodeData;
    using Line = NetShopGetStoneLog::sStoneLogList;
    static constexpr int32_t ALL = -1, MONTHS_BACK = 12;

    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;

    static int32_t MonthsOffered(DateTime now);  // besides the present one
    static std::string GetMonthText(int32_t back, DateTime now);
    static std::string MonthKey(int32_t back, DateTime now);

private:
    void GetHistoryLogAccess(int32_t page, std::function<void(const Log&)> func);
    void GetHistoryLogList(int32_t page);
    void HistoryRollDecision(int32_t back);

    Ptr<ShopLayoutRes> m_ShopHistoryLayoutRes;
    Ptr<ShopRollRes> m_ShopHistoryRollLayoutRes;
    Ptr<ShopHistoryLayoutForm> m_ShopHistoryLayoutForm;
    Ptr<ShopRollForm> m_ShopHistoryRollLayoutForm;
    int32_t m_TimeSetting = ALL, m_PageMax = 1;
    std::map<int32_t, std::vector<Line>> m_LogList;  // the pages that came so far
};

class ShopHistoryLayoutForm : public HomeForm<ShopLayoutRes> {
public:
    static constexpr int32_t CELL_MAX = 11;
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetLogList(std::vector<MenuShopHistory::Line> rows);
    void SetPageMax(int32_t pages);
    int32_t Page() const { return m_Page; }
    void SetMonth(const std::string& text);

    std::function<void(int32_t page)> GetHistoryLogList;
    std::function<void()> OpenRollLayout;

private:
    void CallBackBtnDecideLayout(eUiBtnType type);
    void TextSetting();
    void Close();
    Ref<UiScrollList> m_ScrollList;
    std::vector<MenuShopHistory::Line> m_LogList;
    int32_t m_Page = 0, m_PageMax = 1;
    BackKey m_BackKey;
    bool m_New = false, m_Shown = false, m_Closing = false;
};
