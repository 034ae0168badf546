#include "features/shop/MenuShopHistory.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "features/shop/ShopRoll.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/CommandCom.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType_;

namespace {

class ShopHistoryCell : public UiScrollList::CellBase {
public:
    struct sArgument {
        int32_t index;
        const MenuShopHistory::Line* data;
    };
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_store/sub_m_store_dia_log_panel_layout_root");
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        constexpr int32_t KINDS = 5, FIRST_SPENT = 3;
        auto* argument = item.Get<sArgument>();
        if (!argument) return;
        const auto& line = *argument->data;
        const int32_t kind = line.stoneLogType;
        m_UiObject->SetTextureSlice(
            "layer", argument->index % 2 == 0 ? "img_m_store_dia_log_panel_01" : "img_m_store_dia_log_panel_02",
            "img_m_store_dia_log_panel_01");
        m_UiObject->SetText(0, DateTimeExtension::ToStringYYYYMMDD(line.processDt));
        m_UiObject->SetText(1, line.processDt.ToText("H:mm:ss"));
        m_UiObject->SetText(2, (kind >= FIRST_SPENT ? "-" : "+") + UtilGame::GetNumberMsgComma(line.processCount));
        m_UiObject->SetText(3, kind >= 0 && kind < KINDS ? ComMes(common_ShopHistoryCell01 + kind) : "");
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
};
}  // namespace

void MenuShopHistoryStack::MenuInsert() { MenuCreate<MenuShopHistory>(); }

// --- Months

int32_t MenuShopHistory::MonthsOffered(DateTime now) {
    constexpr int32_t FIRST_YEAR = 2018, FIRST_MONTH = 10;
    return std::clamp((now.Year() - FIRST_YEAR) * 12 + now.Month() - FIRST_MONTH, 0, MONTHS_BACK);
}
std::string MenuShopHistory::GetMonthText(int32_t back, DateTime now) {
    if (back < 0) return ComMes(common_ShopHistoryText001);
    const DateTime month = now.AddMonths(-back);
    return ComMes(common_ShopHistoryText002, {month.Year(), month.Month()});
}
std::string MenuShopHistory::MonthKey(int32_t back, DateTime now) {
    return back < 0 ? "" : now.AddMonths(-back).ToText("yyyyMM");
}

// --- The pages: they are asked for as they are wanted

void MenuShopHistory::GetHistoryLogAccess(int32_t page, std::function<void(const Log&)> func) {
    auto request = ComCreate<CommandCom<NetShopGetStoneLog>>();
    request->m_Keys = {.ym = MonthKey(m_TimeSetting, GameClock::ServerNow()), .page = page};
    request->onSucceeded = [self = Ref(this), func = std::move(func)](const Log& reply) {
        if (self) func(reply);
    };
}

void MenuShopHistory::ComInsert() {
    GetHistoryLogAccess(1, [this](const Log& reply) {
        m_LogList[0].assign(reply.stoneLogList.begin(), reply.stoneLogList.end());
        m_PageMax = reply.maxPage;
    });
}
void MenuShopHistory::ResInsert() {
    m_ShopHistoryLayoutRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_dia_log_layout_root");
    m_ShopHistoryRollLayoutRes =
        ResCreate<ShopRollRes>()->Setup("Layout/m_store/root_m_store_period_roll_layout_root", 1);
}
void MenuShopHistory::FormInsert() {
    if (m_LogList.empty() || !m_ShopHistoryLayoutRes->m_UiObject || !m_ShopHistoryRollLayoutRes->m_UiObject) return;
    m_ShopHistoryLayoutForm = FormCreate<ShopHistoryLayoutForm>();
    m_ShopHistoryLayoutForm->SetResBase(m_ShopHistoryLayoutRes);
    m_ShopHistoryLayoutForm->SetLogList(m_LogList[0]);
    m_ShopHistoryLayoutForm->SetPageMax(m_PageMax);
    m_ShopHistoryLayoutForm->GetHistoryLogList = Late(this, &MenuShopHistory::GetHistoryLogList);
    m_ShopHistoryLayoutForm->OpenRollLayout = Late(this, [this] { m_ShopHistoryRollLayoutForm->Open(); });
    m_ShopHistoryRollLayoutForm = FormCreate<ShopRollForm>("root_m_store_period_roll_set_m_store_period_roll",
                                                           std::vector<ShopWheel::TextOf>{[](int32_t value) {
                                                               return GetMonthText(value + ALL, GameClock::ServerNow());
                                                           }});
    m_ShopHistoryRollLayoutForm->SetResBase(m_ShopHistoryRollLayoutRes);
    m_ShopHistoryRollLayoutForm->Ready = Late(
        this, [this] { m_ShopHistoryRollLayoutForm->Wheel(0).SetCount(MonthsOffered(GameClock::ServerNow()) + 2); });
    m_ShopHistoryRollLayoutForm->Decided =
        Late(this, [this] { HistoryRollDecision(m_ShopHistoryRollLayoutForm->Wheel(0).Value() + ALL); });
}

void MenuShopHistory::GetHistoryLogList(int32_t page) {
    if (auto known = m_LogList.find(page); known != m_LogList.end())
        return m_ShopHistoryLayoutForm->SetLogList(known->second);
    GetHistoryLogAccess(page + 1, [this, page, month = m_TimeSetting](const Log& reply) {
        if (month != m_TimeSetting) return;
        m_LogList[page].assign(reply.stoneLogList.begin(), reply.stoneLogList.end());
        if (page == m_ShopHistoryLayoutForm->Page()) m_ShopHistoryLayoutForm->SetLogList(m_LogList[page]);
    });
}

void MenuShopHistory::HistoryRollDecision(int32_t back) {
    m_TimeSetting = back;
    GetHistoryLogAccess(1, [this, back](const Log& reply) {
        if (back != m_TimeSetting) return;
        m_LogList.clear();
        m_LogList[0].assign(reply.stoneLogList.begin(), reply.stoneLogList.end());
        m_ShopHistoryLayoutForm->SetMonth(GetMonthText(back, GameClock::ServerNow()));
        m_ShopHistoryLayoutForm->SetPageMax(reply.maxPage);
        m_ShopHistoryLayoutForm->SetLogList(m_LogList[0]);
    });
}

// --- The window

void ShopHistoryLayoutForm::SetActive(bool active) {
    auto* window = m_Res ? m_Res->m_UiObject.Get() : nullptr;
    if (window && window->Root()) window->SetRaycastTargetTemp(active);
}

void ShopHistoryLayoutForm::ContInitStart() {
    auto& window = *m_Res->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutLayer("root_m_store_dia_log_set_m_store_dia_log");
    SetMonth(ComMes(common_ShopHistoryText001));
    window.SetText(4, ComMes(common_ShopHistoryText004));
    window.SetText(5, ComMes(common_CWinCommonHdText38));
    window.SetBtnText(Btn::Btn04, UiMes(ui_ShopLogPeriodSetting));
    window.AfterClick(Late(this, &ShopHistoryLayoutForm::CallBackBtnDecideLayout));
    auto* base = window.UiBase();
    m_ScrollList =
        UiScrollList::Create(window.UguiRuntime(), base ? base->ScrollSp() : nullptr, UiScrollList::eDirection::V);
    if (m_ScrollList) m_ScrollList->Initialize<ShopHistoryCell>(CELL_MAX, 1, 0, 0, 0, 0);
    m_BackKey.Set(Late(this, [this] {
        if (m_Shown) Close();
    }));
}

void ShopHistoryLayoutForm::ContWaitMain() {
    if (m_Closing) {
        if (!m_Res->m_UiObject->ChkInOutAnimOutComp()) return;
        m_StepMainReq = eStepMain::NONE;
        return MenuMan::MenuStackPop();
    }
    if (!m_ScrollList || !m_ScrollList->ContLoadMain() || !std::exchange(m_New, false)) return;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_LogList.size()),
        [self = Ref(this)](int32_t i) -> ScrollValue {
            if (!self || static_cast<size_t>(i) >= self->m_LogList.size()) return {};
            return ShopHistoryCell::sArgument{i, &self->m_LogList[static_cast<size_t>(i)]};
        },
        true);
    m_ScrollList->SetEnableScrollH(false);
    TextSetting();
    if (!std::exchange(m_Shown, true)) m_Res->m_UiObject->SetInOutAnimInReq();
}
void ShopHistoryLayoutForm::ContRelease() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    HomeFormBase::ContRelease();
}

void ShopHistoryLayoutForm::SetLogList(std::vector<MenuShopHistory::Line> rows) {
    m_LogList = std::move(rows);
    m_New = true;
}
void ShopHistoryLayoutForm::SetPageMax(int32_t pages) {
    m_PageMax = std::max(pages, 1);
    m_Page = 0;
}
void ShopHistoryLayoutForm::SetMonth(const std::string& text) { m_Res->m_UiObject->SetText(1, text); }
void ShopHistoryLayoutForm::TextSetting() {
    auto& window = *m_Res->m_UiObject;
    window.SetText(2, ComMes(common_NowAndMax, {m_Page + 1, m_PageMax}));
    window.SetText(3, m_LogList.empty() ? ComMes(common_ShopHistoryText003) : "");
    for (eUiBtnType type : {Btn::Btn00, Btn::Btn02}) window.SetButtonVisible(type, m_PageMax > 1);
}

void ShopHistoryLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (!m_Shown || m_Closing) return;
    switch (type) {
        case Btn::Close:
        case Btn::Scr:
            return Close();
        case Btn::Btn00:
        case Btn::Btn02:
            m_Page = (m_Page + (type == Btn::Btn02 ? 1 : m_PageMax - 1)) % m_PageMax;
            return GetHistoryLogList(m_Page);
        case Btn::Btn04:
            return OpenRollLayout();
        default:
            return;
    }
}
void ShopHistoryLayoutForm::Close() {
    if (std::exchange(m_Closing, true)) return;
    m_BackKey.Clear();
    m_Res->m_UiObject->SetInOutAnimOutReq();
}
