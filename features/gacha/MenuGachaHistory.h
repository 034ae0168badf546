#pragma once
#include <map>

#include "net/commands/Gacha.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeWindow.h"

// The player's past draws: a hundred a page, of all months or of one.
class MenuGachaHistoryStack : public HomeWindowStack {
public:
    void ComInsert() override;

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    NetGachaGetGachaLog::DecodeData m_First;
};

class GachaHistoryLayoutForm : public HomeWindowForm {
public:
    static constexpr int32_t CELL_MAX = 11, LATEST = -1;
    using Log = NetGachaGetGachaLog::DecodeData;
    using Line = NetGachaGetGachaLog::sGachaLogList;
    explicit GachaHistoryLayoutForm(const Log& first);

protected:
    void Fill() override;
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    void Request(int32_t page);
    void PageCame(int32_t month, int32_t page, const Log& reply);
    void MonthChosen(int32_t back);
    void ShowPage();

    std::map<int32_t, std::vector<Line>> m_Pages;  // those that came so far
    int32_t m_Page = 0, m_PageMax = 1;
    int32_t m_TimeSetting = LATEST;  // so many months back
    Ref<UiScrollList> m_List;
};

// What one draw brought.
class GachaHistoryDetailStack : public HomeWindowStack {
public:
    explicit GachaHistoryDetailStack(const GachaHistoryLayoutForm::Line& draw) : m_Draw(draw) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const GachaHistoryLayoutForm::Line m_Draw;
};

// Which month: the latest draws come first, then the present month.
class GachaHistoryRollStack : public HomeWindowStack {
public:
    using Decided = std::function<void(int32_t back)>;
    GachaHistoryRollStack(int32_t back, Decided decided) : m_Back(back), m_Decided(std::move(decided)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const int32_t m_Back;
    const Decided m_Decided;
};
