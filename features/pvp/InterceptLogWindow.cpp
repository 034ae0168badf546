#include "features/pvp/InterceptLogWindow.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"

namespace {
constexpr float DATE_HEIGHT = 40, MARGIN = 15, PAGE_CELL_X = 200;

std::vector<int32_t> Rates(const ReplyList<UnitHpRateList>& list) {
    std::vector<int32_t> rates;
    for (auto& entry : list) rates.push_back(entry.hpRate);
    return rates;
}
ArenaLog Common(const auto& entry) {
    ArenaLog log;
    log.interceptTime = entry.interceptTime, log.battleResult = entry.battleResult;
    log.corpList = entry.corpList, log.opCorpList = entry.opCorpList;
    log.hpRateList = Rates(entry.unitHpRateList), log.opHpRateList = Rates(entry.opUnitHpRateList);
    log.corpName = entry.corpName, log.opUserName = entry.opUserName;
    return log;
}
std::string Day(const ArenaLog& log) { return DateTimeExtension::ToStringYYYYMMDD(log.interceptTime); }
}  // namespace

ArenaLogPage ArenaLogPage::Of(const NetPvpGetDefenseLog::DecodeData& reply) {
    ArenaLogPage page;
    for (auto& entry : reply.interceptLogList) {
        auto& log = page.logs.emplace_back(Common(entry));
        log.seasonNum = entry.seasonNum, log.points = entry.pvpPt;
        log.opPoints = entry.opPvpPt, log.opRank = entry.opPvpRank;
    }
    page.rows = RankingRows(page.logs.size(), reply.number, reply.numberMax, GameDefine::PvPDefLogListNum());
    return page;
}
// Its pages are numbered, and it tells no rank.
ArenaLogPage ArenaLogPage::Of(const NetScoutArenaGetDefenseLog::DecodeData& reply) {
    ArenaLogPage page;
    for (auto& entry : reply.interceptLogList) {
        auto& log = page.logs.emplace_back(Common(entry));
        log.points = entry.winReward;
        log.opPoints = entry.opArenaPt;
    }
    page.rows = RankingRows(page.logs.size(), reply.number, reply.numberMax, 1);
    return page;
}

// --- The window

InterceptLogWindowForm::InterceptLogWindowForm(eArena arena, ArenaLogPage page)
    : HomeWindowForm({arena == eArena::PVP ? "m_pvp_rog_win/root_m_pvp_rog_win"
                                           : "m_event_scout_rog_win/root_m_event_scout_rog_win"}),
      m_Arena(arena),
      m_LogData(std::make_shared<const ArenaLogPage>(std::move(page))) {}

void InterceptLogWindowForm::Fill() {
    Window().SetText(0, UiMes(ui_PvPTopLogBtn));
    Window().SetText(1, m_LogData->rows.empty() ? ComMes(common_ShopHistoryText003) : "");
    if (m_LogData->rows.empty()) return;
    m_ScrollList = CreateList<UiScrollList>();
    MakeCells();
}
void InterceptLogWindowForm::MakeCells() {
    m_ScrollList->Initialize<InterceptLogWindowCell>(
        static_cast<int32_t>(m_LogData->rows.size()), 1, 0, 0, 0, 0,
        std::make_shared<InterceptLogWindowCell::Page>(
            InterceptLogWindowCell::Page{m_LogData, m_Arena, this, std::make_shared<size_t>(0)}));
    m_Filled = false;
}
void InterceptLogWindowForm::Cont() {
    if (!m_ScrollList || std::exchange(m_Filled, true)) return;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_LogData->rows.size()), [](int32_t i) -> ScrollValue { return i; }, true);
    m_ScrollList->SetEnableScrollH(false);
}
void InterceptLogWindowForm::SetPage(ArenaLogPage page) {
    m_LogData = std::make_shared<const ArenaLogPage>(std::move(page));
    m_ScrollList->ScrollSupport()->RemoveAllView(false);
    m_ScrollList->ContReleaseMain();
    MakeCells();
}

// --- A fight, or the way to another page

InterceptLogWindowCell::~InterceptLogWindowCell() = default;

std::string InterceptLogWindowCell::Name(const char* part) const {
    const std::string arena = m_Page.arena == eArena::PVP ? "m_pvp_" : "m_event_scout_";
    return "Layout/" + arena + "rog_win/sub_" + arena + part + "_layout_root";
}

void InterceptLogWindowCell::Create(const ScrollValue& option) {
    m_Page = **option.Get<std::shared_ptr<Page>>();
    m_Row = m_Page.data->rows[(*m_Page.count)++];
    m_UiObject = CreateUi(IsLog() ? Name("rog_win_log_cell") : "Layout/m_rank/sub_m_rank_more_layout_root");
    if (!IsLog()) return;
    if (HasDate()) m_UiDateObject = CreateUi(Name("rog_win_log_cell_title"));
    for (int32_t side : {OWN, OTHER}) {
        m_UiDeckObjectArray[side] = CreateUi(Name("deck"));
        m_Cards[side] = New<ArenaCardRow>(m_Page.arena);
    }
}
bool InterceptLogWindowCell::HasDate() const {
    const auto& logs = m_Page.data->logs;
    return IsLog() && (m_Row.value == 0 || Day(logs[m_Row.value]) != Day(logs[m_Row.value - 1]));
}

bool InterceptLogWindowCell::IsReady() {
    if (!UiScrollCell::IsReady() || (m_UiDateObject && !m_UiDateObject->ChkInitLayout())) return false;
    return !IsLog() || std::ranges::all_of(std::array{OWN, OTHER}, [this](int32_t side) {
        return m_UiDeckObjectArray[side]->ChkInitLayout() && m_Cards[side]->IsReady();
    });
}
void InterceptLogWindowCell::Release() {
    for (auto& cards : m_Cards) UtilGame::SafeRelease(cards);
    for (auto* part : {&m_UiDeckObjectArray[OWN], &m_UiDeckObjectArray[OTHER], &m_UiDateObject})
        UtilGame::SafeRelease(*part);
    UiScrollCell::Release();
}
Vec2 InterceptLogWindowCell::GetSize() {
    return UiScrollCell::GetSize() + Vec2{IsLog() ? 0 : PAGE_CELL_X, MARGIN + (HasDate() ? DATE_HEIGHT : 0)};
}

void InterceptLogWindowCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (IsLog()) {
        constexpr const char* PLACES[] = {"set_m_pvp_rog_win_log_interception", "set_m_pvp_rog_win_log_attack"};
        for (int32_t side : {OWN, OTHER}) {
            GameUiObject& deck = *m_UiDeckObjectArray[side];
            deck.SetTextureSlice("img_m_pvp_c_parts_deck",
                                 side == OWN ? "img_m_pvp_c_parts_deck02_base" : "img_m_pvp_c_parts_deck01_base");
            m_Cards[side]->PutInto(deck);
            m_UiObject->SetAddLayout("sub_m_pvp_deck", &deck, PLACES[side]);
        }
    } else {
        m_UiObject->SetSibilingLayerAnime("sub_m_rank_more_set_m_rank_more", "e_00", "e_00", false);
        m_UiObject->AfterClick(Late(this, [this] {
            if (m_Page.window && m_Page.window->PageChange) m_Page.window->PageChange(m_Row.value);
        }));
    }
    if (m_UiDateObject) scrollSupport->AddView(m_UiDateObject->Root(), offsetX, offsetY);
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void InterceptLogWindowCell::Show(ScrollArea* scrollRect, const ScrollValue&, float offsetX, float offsetY) {
    m_UiObject->SetActive(true);
    if (!IsLog()) {
        m_UiObject->SetTextureSlice(
            "layer", m_Row.type == RankingRow::eType::PREV_ARROW ? "btn_m_rank_more_up" : "btn_m_rank_more_down",
            "btn_img");
        return UpdateOffset(scrollRect, offsetX + PAGE_CELL_X, offsetY);
    }
    const ArenaLog& log = m_Page.data->logs[m_Row.value];
    if (m_UiDateObject) {
        m_UiDateObject->SetActive(true);
        m_UiDateObject->SetText(
            8, m_Page.arena == eArena::PVP ? UiMes(ui_PvPLogDate, {Day(log), log.seasonNum}) : Day(log));
        UpdateOffset(scrollRect, m_UiDateObject->Root(), offsetX, offsetY);
        offsetY += DATE_HEIGHT;
    }
    ShowLog(log);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void InterceptLogWindowCell::Hide() {
    if (m_UiDateObject) m_UiDateObject->SetActive(false);
    UiScrollCell::Hide();
}

void InterceptLogWindowCell::ShowLog(const ArenaLog& log) {
    const bool won =
        log.battleResult == ArenaLog::WIN || (m_Page.arena == eArena::SCOUT && log.battleResult > ArenaLog::WIN);
    GameUiObject& ui = *m_UiObject;
    ui.SetText(1, ToText(log.points) + (won && log.points == 0 ? "（Pt獲得上限）" : ""));
    ui.SetTextBestFit(1, true);
    ui.SetText(2, "");
    ui.SetText(3, log.corpName);
    ui.SetText(4, log.opPoints);
    ui.SetText(5, log.opUserName);
    ui.SetText(6, log.opRank >= 1 ? ToText(log.opRank) + ComMes(common_RaidResult_RankSuffix) : "");
    ui.SetText(7, DateTimeExtension::ToStringHHMM(log.interceptTime));
    ui.SetTextureSlice("img_m_pvp_rog_win_result", won ? "img_m_pvp_rog_win_win" : "img_m_pvp_rog_win_lose");
    ShowMembers(OWN, log.corpList, log.hpRateList);
    ShowMembers(OTHER, log.opCorpList, log.opHpRateList);
}

void InterceptLogWindowCell::ShowMembers(int32_t side, const CorpsUserCharacterList& corps,
                                         const std::vector<int32_t>& hpRates) {
    const std::string gauge = side == OWN ? "sw_set_m_pvp_rog_win_log_interception_anim_m_pvp_rog_win_gage_i_0"
                                          : "sw_set_m_pvp_rog_win_log_attack_anim_m_pvp_rog_win_gage_a_0";
    m_Cards[side]->ShowOthers(corps);
    for (size_t i = 0; i < m_Cards[side]->Count(); ++i) {
        const int32_t hp = i < hpRates.size() ? std::clamp(hpRates[i], 0, 100) : 0;
        const float light = hp > 0 ? 1 : 0.5f;
        if (auto& layout = m_Cards[side]->Card(i).RootLayout()->UguiRuntime()->m_layout)
            layout->m_Root->SetColor(light, light, light, 1);
        m_UiObject->SetSibilingLayerAnimeLabelPer("sw_anim_m_pvp_rog_win_gage_gauge_btl_enemy_win_bar", "s_00", "e_00",
                                                  static_cast<float>(hp) / 100, gauge + ToText(i + 1));
    }
}
