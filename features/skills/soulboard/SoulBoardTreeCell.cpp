#include "features/skills/soulboard/SoulBoardTreeCell.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "framework/util/AllReady.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using Place = SoulBoardPanels::ePlace;
using State = SoulBoardPanels::eState;
using Btn = eUiBtnType;
constexpr float LEFT = 250, ROW_WIDTH = 232, RIGHT = 60, HEIGHT = 328;  // as the layout has it
constexpr int32_t GAUGE_END = 100;
constexpr const char* TIP = "soul_gauge_tip";
// What belongs to a place of a row ends in its letter.
constexpr struct {
    char letter;
    const char* button;
    Btn type;
} PLACES[] = {{'b', "con_btn_00", Btn::Btn00}, {'c', "con_btn_01", Btn::Btn01}, {'d', "con_btn_02", Btn::Btn02},
              {'f', "con_btn_03", Btn::Btn03}, {'g', "con_btn_04", Btn::Btn04}, {'h', "con_btn_05", Btn::Btn05},
              {'a', "con_btn_06", Btn::Btn06}, {'e', "con_btn_10", Btn::Btn10}, {'i', "con_btn_20", Btn::Btn20}};
std::string Named(const char* name, int32_t place) { return name + std::string(1, PLACES[place].letter); }
std::string LineOf(int32_t place) { return std::string("img_m_soul_panel_line_00_") + static_cast<char>('a' + place); }
}  // namespace

// --- Its layouts

void SoulBoardTreeCell::Create(const ScrollValue& option) {
    if (auto* id = option.Get<int64_t>()) m_UnitDbId = *id;
    m_UiObject = CreateUi("Layout/m_soul/sub_m_soul_board_layout_root");
    for (auto& row : m_SubLayout) row = CreateUi("Layout/m_soul/sub_m_soul_board_00_layout_root");
}

bool SoulBoardTreeCell::IsReady() {
    if (!UiScrollCell::IsReady() || !AllReady(m_SubLayout)) return false;
    if (std::exchange(m_Nested, true)) return true;
    for (int32_t i = 0; i < SUBLAYOUT_NUM; ++i)
        m_UiObject->SetAddLayout(std::string("sub_m_soul_board_00_") + static_cast<char>('a' + i),
                                 m_SubLayout[static_cast<size_t>(i)]);
    return true;
}

void SoulBoardTreeCell::Release() {
    for (auto& row : m_SubLayout)
        if (row) std::exchange(row, nullptr)->SetRelease();
    UiScrollCell::Release();
}

int32_t SoulBoardTreeCell::Band() const {
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    return SoulBoardPanels::BandOf(card ? card->POwnerChara()->GetMasterParam(ParamChara::RARITY) : 0);
}
Vec2 SoulBoardTreeCell::GetSize() { return {LEFT + ROW_WIDTH * static_cast<float>(Band() / 10) + RIGHT, HEIGHT}; }
float SoulBoardTreeCell::PositionOf(int32_t level) {
    const float at = LEFT + ROW_WIDTH * static_cast<float>(level - 10) / 10.0f, seen = 1306, width = GetSize().x;
    return width <= seen ? 0 : std::clamp((at - seen / 2) / (width - seen), 0.0f, 1.0f);
}

// --- The board

void SoulBoardTreeCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (auto* panels = item.Get<SoulBoardPanels*>()) m_Panels = *panels;
    m_UiObject->SetActive(true);
    m_UiObject->SetText(10, ComMes(common_SoulBoardMessage041));
    m_UiObject->SetText(12, ComMes(common_SoulBoardMessage042));
    for (auto type : {Btn::Btn12, Btn::Btn13, Btn::Btn14})
        if (auto* button = m_UiObject->GetButton(type))
            button->SetCallbackAnimEnd(Late(this, [this, type] {
                if (m_Active && SideBtnFun) SideBtnFun(static_cast<eSideBtn>(type - Btn::Btn12));
            }));
    UpDataPanelButton();
    UpdateOffset(scrollRect, offsetX, offsetY);
}

GameUiObject& SoulBoardTreeCell::Row(const Panel& panel) const {
    return panel.m_Place == Place::LEVEL_BREAK ? *m_UiObject : *m_SubLayout[static_cast<size_t>(panel.m_LayoutNo)];
}

void SoulBoardTreeCell::UpDataPanelButton() {
    const OwnerChara* unit = m_Panels ? m_Panels->Unit() : nullptr;
    if (!unit) return;
    m_Panels->PlacePanels();
    const int32_t band = Band();
    for (int32_t end : {70, 80, 90, 100}) m_UiObject->SetImageDisp("soul_gauge_back_" + ToText(end), end == band);
    m_UiObject->SetLayerDisp("soul_level_break", band == GAUGE_END, false);
    m_UiObject->SetButtonVisible(Btn::Btn14, unit->GetMasterParam(ParamChara::RARITY) > 2);
    for (int32_t i = 0; i < SUBLAYOUT_NUM; ++i) {
        GameUiObject& row = *m_SubLayout[static_cast<size_t>(i)];
        const int32_t level = 10 * i + 10;
        row.SetText(0, level <= band ? "Lv." + ToText(level) : std::string());
        row.SetText(1, level + 5 <= band ? "Lv." + ToText(level + 5) : std::string());
        for (int32_t place = 0; place < Place::LEVEL_BREAK; ++place)
            row.SetLayerDisp(Named("soul_place_", place), false, false);
        for (int32_t place = 0; place < Place::LIMIT_1; ++place) row.SetImageDisp(LineOf(place), false);
    }
    for (auto& panel : m_Panels->List()) PlacePanel(panel);
    UpDataLevelGauge(0);
    UpDataSkilTree(0);
}

void SoulBoardTreeCell::PlacePanel(const Panel& panel) {
    GameUiObject& row = Row(panel);
    const auto& place = PLACES[panel.m_Place];
    if (panel.m_Place != Place::LEVEL_BREAK) {
        row.SetLayerDisp(Named("soul_place_", panel.m_Place), true, false);
        row.SetLayerDisp(Named("anim_m_soul_panel_ef_01_", panel.m_Place), panel.m_PanelNo == m_BackSelctPanelNo);
    }
    if (panel.m_Place < Place::LIMIT_1) row.SetImageDisp(LineOf(panel.m_Place), true);
    row.SetTextureSlice("layer", SoulBoardPanels::LookOf(panel.m_PanelNo).face, "btn", place.button);
    auto* button = row.GetButton(place.type);
    if (!button) return;
    button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    button->SetCallbackAnimEnd(Late(this, [this, no = panel.m_PanelNo] {
        if (m_Active && UiButtonNotifyBase::EndClick()) SetUpSelectPanel(no);
    }));
}

void SoulBoardTreeCell::UpDataSkilTree(int32_t addLevel) {
    const OwnerChara* unit = m_Panels ? m_Panels->Unit() : nullptr;
    if (!unit) return;
    for (auto& panel : m_Panels->List()) ShowPanel(panel, addLevel);
    DispLimitLevelNet(m_BackSelctPanelNo < 1 || m_BackSelctPanelNo != m_Panels->GetLimitBreakPanelNo());
}

void SoulBoardTreeCell::ShowPanel(const Panel& panel, int32_t addLevel) {
    GameUiObject& row = Row(panel);
    const State state = m_Panels->State(panel.m_PanelNo, addLevel);
    const bool isBreak = panel.m_Place == Place::LEVEL_BREAK;
    row.SetLayerDisp(isBreak ? "anim_m_soul_panel_ef_05" : Named("anim_m_soul_panel_ef_00_", panel.m_Place),
                     state == State::READY);
    row.SetImageDisp(Named("soul_cover_", panel.m_Place), isBreak ? state == State::LOCKED : state != State::OPEN);
    row.SetImageDisp(Named("img_m_soul_lock_", panel.m_Place), state == State::LOCKED);
    if (isBreak) {
        row.SetLayerDisp("anim_m_soul_extra_limitover_eff", panel.m_PanelNo == m_BackSelctPanelNo);
        row.SetButtonEnableTouchAndGray(PLACES[panel.m_Place].type, state == State::READY || state == State::SHORT);
    }
    if (panel.m_Place >= Place::LIMIT_1) return;
    const int32_t before = GameParam::GetSoulBoardData(panel.m_PanelNo)[SoulBoardPanels::Item::UNLOCK_ID];
    const bool lit = m_Panels->IsLevelReached(panel.m_PanelNo, addLevel) && m_Panels->IsOpen(before);
    row.SetTextureSlice(LineOf(panel.m_Place), lit ? "img_m_soul_panel_line_01" : "img_m_soul_panel_line_00");
}

// Marks the levels that limit breaks are still to open.
void SoulBoardTreeCell::ShowLevelCap(const OwnerChara& unit) {
    const int32_t cap = std::min(unit.LevelMax(), GAUGE_END), top = cap - 10 * unit.LimitBreakNum() + 40;
    for (int32_t i = 0; i < SUBLAYOUT_NUM; ++i)
        for (int32_t half = 0; half < 2; ++half) {
            const int32_t level = 10 * i + 10 + 5 * half;
            m_SubLayout[static_cast<size_t>(i)]->SetImageDisp(
                half ? "img_m_soul_gauge_net_10" : "img_m_soul_gauge_net_5", level >= cap && level < top);
        }
}

void SoulBoardTreeCell::UpDataLevelGauge(int32_t addLevel) {
    const OwnerChara* unit = m_Panels ? m_Panels->Unit() : nullptr;
    if (!unit) return;
    const int32_t level = unit->Level() + addLevel;
    m_UiObject->SetText(11, level);
    const float part = static_cast<float>(std::min(level, GAUGE_END) - 1) / (GAUGE_END - 1);
    for (auto* layer : {"sw_anim_m_soul_gauge_lv", TIP})
        m_UiObject->SetSibilingLayerAnimeLabelPer(layer, "s_00", "e_00", part);
}

void SoulBoardTreeCell::ShowLevelMax(bool shown) {
    for (int32_t end : {70, 80, 90, 100})
        m_UiObject->SetLayerDisp("soul_level_max_" + ToText(end), shown && end == Band());
}
Vec2 SoulBoardTreeCell::GetLevelbar() const { return m_UiObject->GetLayerAppPos(TIP); }

// --- The chosen panel

void SoulBoardTreeCell::ShowSelected(int32_t panelNo, bool selected) {
    const Panel* panel = m_Panels ? m_Panels->Find(panelNo) : nullptr;
    if (!panel) return;
    Row(*panel).SetLayerDisp(panel->m_Place == Place::LEVEL_BREAK ? "anim_m_soul_extra_limitover_eff"
                                                                  : Named("anim_m_soul_panel_ef_01_", panel->m_Place),
                             selected);
    if (panel->m_PanelType == SoulBoardPanels::Kind::LIMIT)
        DispLimitLevelNet(!selected || panelNo != m_Panels->GetLimitBreakPanelNo());
}
void SoulBoardTreeCell::DispLimitLevelNet(bool shown) {
    const OwnerChara* unit = m_Panels->Unit();
    if (!unit) return;
    ShowLevelCap(*unit);
    const int32_t cap = std::min(unit->LevelMax(), GAUGE_END);
    for (int32_t i = 0; i < SUBLAYOUT_NUM; ++i)
        for (int32_t half = 0; half < 2; ++half) {
            const int32_t level = 10 * i + 10 + 5 * half;
            const bool opens = !shown && level >= cap && level < cap + 10;
            auto& row = *m_SubLayout[static_cast<size_t>(i)];
            row.SetLayerDisp(half ? "soul_gauge_open_10" : "soul_gauge_open_5", opens);
            if (opens) row.SetImageDisp(half ? "img_m_soul_gauge_net_10" : "img_m_soul_gauge_net_5", false);
        }
}

void SoulBoardTreeCell::PlayOpened(int32_t panelNo) {
    const Panel* panel = m_Panels ? m_Panels->Find(panelNo) : nullptr;
    if (panel) Row(*panel).SetLayerAnime(Named("anim_m_soul_panel_open_", panel->m_Place), "s_00", "e_00", false);
}
std::optional<Vec2> SoulBoardTreeCell::GetSelectPanelPos() const {
    const Panel* panel = m_Panels ? m_Panels->Find(m_BackSelctPanelNo) : nullptr;
    if (!panel) return std::nullopt;
    return Row(*panel).GetLayerAppPos(Named("anim_m_soul_panel_open_", panel->m_Place));
}
void SoulBoardTreeCell::SetUpSelectPanel(int32_t panelNo) {
    const int32_t before = m_BackSelctPanelNo;
    SetUpBackSelectPanel();
    if (panelNo != before) {
        m_BackSelctPanelNo = panelNo;
        ShowSelected(panelNo, true);
    }
    if (SelectActionFun) SelectActionFun(m_BackSelctPanelNo);
}
void SoulBoardTreeCell::SetUpBackSelectPanel() { ShowSelected(std::exchange(m_BackSelctPanelNo, -1), false); }

void SoulBoardTreeCell::SetActive(bool active) {
    m_Active = active;
    if (m_UiObject) m_UiObject->SetRaycastTargetTemp(active);
    for (auto& row : m_SubLayout)
        if (row) row->SetRaycastTargetTemp(active);
}
