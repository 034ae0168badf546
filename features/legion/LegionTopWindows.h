#pragma once
#include "net/commands/Legion.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeWindow.h"

class WholeScreen;

// The windows over the legion's first screen.

// What a member may change about his legion: he can go to another one.
class LegionTopMenuWindowMenuStack : public HomeWindowStack {
protected:
    Ptr<HomeWindowForm> CreateForm() override;
};
class LegionTopMenuWindowMenuForm : public HomeWindowForm {
public:
    LegionTopMenuWindowMenuForm();

protected:
    void Fill() override;
    void PushBtn(eUiBtnType type) override;
};

// What earns points today.
class LegionGoalWindowMenuStack : public HomeWindowStack {
public:
    using OrderList = std::vector<NetLegionGetLegionInfo::OrderList>;
    explicit LegionGoalWindowMenuStack(OrderList list) : m_OrderList(std::move(list)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const OrderList m_OrderList;
};
class LegionGoalWindowLayoutForm : public HomeWindowForm {
public:
    static constexpr size_t MAX_SUB_LAYOUT = 3;
    explicit LegionGoalWindowLayoutForm(LegionGoalWindowMenuStack::OrderList list);

protected:
    void Fill() override;
    void PushBtn(eUiBtnType) override { Close(); }

private:
    const LegionGoalWindowMenuStack::OrderList m_OrderList;
    HeaderAndBarOff m_BarsOff;
};

// The points that the legion earned yesterday, and with what.
class LegionPtWinMenuStack : public HomeWindowStack {
public:
    using Log = NetLegionGetYesterdayPointLog::DecodeData;
    static void Open(WholeScreen* asker);  // asks the server first
    explicit LegionPtWinMenuStack(const Log& log) : m_Log(log) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const Log m_Log;
};
class LegionPtWinForm : public HomeWindowForm {
public:
    explicit LegionPtWinForm(const LegionPtWinMenuStack::Log& log);

protected:
    void Fill() override;
    void PushBtn(eUiBtnType) override { Close(); }

private:
    const LegionPtWinMenuStack::Log m_Log;
};
