#include "features/legion/LegionTopWindows.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/LegionParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/legion/LegionScreen.h"
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "net/AskServer.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"

// --- To another legion

Ptr<HomeWindowForm> LegionTopMenuWindowMenuStack::CreateForm() { return New<LegionTopMenuWindowMenuForm>(); }
LegionTopMenuWindowMenuForm::LegionTopMenuWindowMenuForm()
    : HomeWindowForm({"m_legion_top_menu_win/root_m_legion_top_menu_win"}, "root_m_legion_top_menu_win_set_c_win_m") {}

void LegionTopMenuWindowMenuForm::Fill() { Window().SetText(0, ComMes(common_LegionTopMenu)); }
void LegionTopMenuWindowMenuForm::PushBtn(eUiBtnType type) {
    if (type != eUiBtnType::Btn01) return;
    Gone = [] {
        SceneHome::Transition(SceneHome::SceneTab::SCENE_LEGION_SELECT,
                              New<LegionMgrTypes::sLegionSelectArgument>(LegionMgr::eLegionSelectType::MOVE));
    };
    Close();
}

// --- The day's goals

Ptr<HomeWindowForm> LegionGoalWindowMenuStack::CreateForm() { return New<LegionGoalWindowLayoutForm>(m_OrderList); }
namespace {
std::vector<std::string> WithCells(const char* window, const char* cell, size_t cells) {
    std::vector<std::string> names(1 + cells, cell);
    names[0] = window;
    return names;
}
}  // namespace
LegionGoalWindowLayoutForm::LegionGoalWindowLayoutForm(LegionGoalWindowMenuStack::OrderList list)
    : HomeWindowForm(WithCells("m_legion_today_goal_win/root_m_legion_today_goal_win",
                               "m_legion_today_goal_win/sub_m_legion_today_goal", MAX_SUB_LAYOUT)),
      m_OrderList(std::move(list)) {}

void LegionGoalWindowLayoutForm::Fill() {
    m_BarsOff.Set(true);
    Window().SetText(0, UiMes(ui_LegionGoalTitle));
    Window().SetText(1, UiMes(ui_LegionGoalText));
    for (size_t i = 0; i < MAX_SUB_LAYOUT; ++i) {
        auto& cell = Part(i + 1);
        Window().SetAddLayout("sub_m_legion_today_goal_0" + ToText(static_cast<int32_t>(i)), &cell);
        cell.SetActive(i < m_OrderList.size());
        if (i >= m_OrderList.size()) continue;
        const auto goal = LegionMgr::SafeGetParamFeverCategory(m_OrderList[i].kind);
        cell.SetTextureSlice("m_legion_goal_icon", goal.m_IconName);
        cell.SetText(2, goal.m_Name);
    }
}

// --- Yesterday's points

void LegionPtWinMenuStack::Open(WholeScreen* asker) {
    AskServer<NetLegionGetYesterdayPointLog>(
        {}, asker, [](const Log& log) { MenuMan::MenuStackPush(New<LegionPtWinMenuStack>(log)); });
}
Ptr<HomeWindowForm> LegionPtWinMenuStack::CreateForm() { return New<LegionPtWinForm>(m_Log); }
LegionPtWinForm::LegionPtWinForm(const LegionPtWinMenuStack::Log& log)
    : HomeWindowForm(WithCells("m_legion_pt_win/root_m_legion_pt_win_cc", "m_legion_pt_win/sub_m_legion_pt_log",
                               GameParam::ParamLegionFeverCategoryBuf().size()),
                     "root_m_legion_pt_win_cc_set_m_legion_pt_win"),
      m_Log(log) {}

void LegionPtWinForm::Fill() {
    Window().SetText(0, ComMes(common_LegionPtWinTitle));
    Window().SetText(1, ComMes(common_LegionPtWinTotal));
    Window().SetText(2, ComMes(common_LegionPt, {ToTextGrouped(m_Log.totalPoint)}));
    auto& categories = GameParam::ParamLegionFeverCategoryBuf();
    for (size_t i = 0; i < categories.size(); ++i) {
        auto& line = Part(i + 1);
        Window().SetAddLayout("sub_m_legion_pt_log_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2), &line);
        auto* entry = i < m_Log.pointLogList.size() ? &m_Log.pointLogList[i] : nullptr;
        auto category = entry
                            ? std::ranges::find(categories, entry->categoryId, &LegionParamFeverCategory::m_CategoryId)
                            : categories.end();
        line.SetActive(category != categories.end());
        if (category == categories.end()) continue;
        const auto colour = [&](const std::string& text) {
            return entry->rateUpFlg == 1 ? "<color=yellow>" + text + "</color>" : text;
        };
        line.SetTextureSlice("m_legion_goal_icon_0001", category->m_IconName);
        line.SetText(3, colour(category->m_Name));
        line.SetText(4, colour(ComMes(common_LegionPt, {ToTextGrouped(entry->point)})));
    }
}
