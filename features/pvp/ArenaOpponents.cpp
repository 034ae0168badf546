#include "features/pvp/ArenaOpponents.h"

#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/pvp/PvPMgr.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

using Btn = eUiBtnType;

namespace {
void Loop(GameUiObject& part, const std::string& view) {
    part.SetSibilingLayerAnime(view, "logo_act", "loen_act", true);
}

struct Look {
    const char *layout, *chosen, *chosenView, *won, *again, *againParent, *againView;
};
constexpr Look PVP{"m_pvp_top/sub_m_pvp_deck_list",
                   "img_m_pvp_top_select_frame_02",
                   "sub_m_pvp_deck_list_sw_anim_m_pvp_top_deck_select",
                   "img_m_pvp_top_win_mark",
                   "img_m_pvp_c_parts_rematch",
                   "img_m_pvp_rematch",
                   "sub_m_pvp_deck_list_sw_anim_m_pvp_rematch"},
    SCOUT{"m_event_scout_top/sub_m_scout_deck_list",
          "img_m_pvp_top_deck_select",
          "sub_m_pvp_deck_list_sw_anim_m_pvp_top_deck_select",
          "img_m_scout_top_win_mark",
          "img_m_pvp_rematch",
          "sw_anim_m_scout_rematch",
          "sub_m_scout_deck_list_sw_anim_m_scout_rematch"},
    RANDOM{"m_pvp_top/sub_m_pvp_top_deck_random", "img_m_pvp_top_select_frame_01",
           "sub_m_pvp_top_deck_random_sw_anim_m_pvp_top_random_select"};
const Look& LookOf(eArena arena, bool random) { return random ? RANDOM : arena == eArena::PVP ? PVP : SCOUT; }
}  // namespace

ArenaOpponentCell::~ArenaOpponentCell() = default;

void ArenaOpponentCell::Create(const ScrollValue& option) {
    const auto& made = *option.Get<Option>();
    m_Arena = made.arena;
    m_Index = (*made.count)++;
    if (!IsRandom()) m_Cards = New<ArenaCardRow>(m_Arena);
    m_UiObject = CreateUi("Layout/" + std::string(LookOf(m_Arena, IsRandom()).layout) + "_layout_root");
}
bool ArenaOpponentCell::IsReady() { return UiScrollCell::IsReady() && (!m_Cards || m_Cards->IsReady()); }
void ArenaOpponentCell::Release() {
    UtilGame::SafeRelease(m_Cards);
    UiScrollCell::Release();
}
Vec2 ArenaOpponentCell::Margin() const {
    if (IsRandom()) return {25, 0};
    return {15, m_Arena == eArena::PVP && m_Index == 1 ? 25.0f : 15.0f};
}
Vec2 ArenaOpponentCell::GetSize() { return UiScrollCell::GetSize() + Margin(); }

void ArenaOpponentCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    SwitchSelectImage(false);
    if (m_Cards) {
        m_Cards->PutInto(*m_UiObject);
        m_Cards->SetRaycastTarget(false);
    }
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void ArenaOpponentCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_UiObject->SetActive(true);
    const auto* entry = item.Get<const PvpOpList*>();
    if (entry && *entry && m_Cards) ShowOpponent(**entry);
    UpdateOffset(scrollRect, offsetX + Margin().x, offsetY + Margin().y);
}

void ArenaOpponentCell::ShowOpponent(const PvpOpList& opponent) {
    const Look& look = LookOf(m_Arena, false);
    const bool again = opponent.state == eBattleState::LOSE || opponent.state == eBattleState::REMATCH;
    GameUiObject& ui = *m_UiObject;
    m_UserId = opponent.userId;
    m_UserCharaList = ArenaState::MembersOf(opponent.pvpCorps, m_Cards->Count());
    ui.SetText(22, opponent.userName);
    ui.SetImageDisp(look.won, opponent.state == eBattleState::WIN);
    ui.SetImageDisp(look.again, again, look.againParent);
    if (again) Loop(ui, look.againView);
    m_Cards->ShowOthers(m_UserCharaList, true);
    if (m_Arena != eArena::PVP) return;
    Loop(ui, "sub_m_pvp_deck_list_sw_anim_m_pvp_boss");
    ui.SetText(21, opponent.pvpPt);
    ui.SetText(23, opponent.pvpRank >= 1 ? ToText(opponent.pvpRank) + "位" : "");
    PvPMgr::Instance()->ShowCrown(ui.GetRawImageEx("img_m_pvp_c_parts_crown_icon_s"),
                                  opponent.prevSeasonPvpRankData.prevSeasonPvpRankImageId, false);
}

void ArenaOpponentCell::SwitchSelectImage(bool flg) {
    const Look& look = LookOf(m_Arena, IsRandom());
    m_UiObject->SetImageDisp(look.chosen, flg);
    if (flg) m_UiObject->SetLayerAnime(look.chosenView, "logo_act", "loen_act", true);
}

// --- All of them

ArenaOpponents::ArenaOpponents(eArena arena, List list, GameUiObject& panel) : m_Arena(arena), m_List(list) {
    m_ScrollList = UiScrollList::Create(panel.UguiRuntime(), panel.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    MakeCells();
}
void ArenaOpponents::MakeCells() {
    m_ScrollList->Initialize<ArenaOpponentCell>(Count(), 1, 0, 0, 0, 0,
                                                ArenaOpponentCell::Option{m_Arena, std::make_shared<int32_t>(0)});
    m_Filled = false;
}
void ArenaOpponents::Reset() {
    m_Chosen = nullptr;
    m_ScrollList->ScrollSupport()->RemoveAllView(false);
    m_ScrollList->ContReleaseMain();
    MakeCells();
}
void ArenaOpponents::Release() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
}

bool ArenaOpponents::Cont() {
    if (m_Filled || !m_ScrollList || !m_ScrollList->ContLoadMain()) return false;
    Fill();
    return m_Filled = true;
}
void ArenaOpponents::Fill() {
    const int32_t first = m_Arena == eArena::PVP ? 1 : 0;
    m_ScrollList->SetItemList(
        Count(),
        [list = m_List, first](int32_t i) -> ScrollValue {
            const auto at = static_cast<size_t>(i - first);
            return i >= first && at < list().size() ? &list()[at] : nullptr;
        },
        true);
    for (auto& entry : m_ScrollList->Cells())
        if (auto* cell = As<ArenaOpponentCell>(entry); cell && cell->m_UiObject)
            cell->m_UiObject->AfterClick(Late(this, [this, cell = Ref<ArenaOpponentCell>(cell)](eUiBtnType type) {
                if (cell) Press(type, *cell);
            }));
}

void ArenaOpponents::Press(eUiBtnType type, ArenaOpponentCell& cell) {
    constexpr int32_t CHOOSE[] = {Btn::Btn01, Btn::Btn21, Btn::Btn25};
    if (std::ranges::find(CHOOSE, static_cast<int32_t>(type)) == std::end(CHOOSE)) {
        if (OnPress) OnPress(type, cell);
        return;
    }
    if (m_Chosen) m_Chosen->SwitchSelectImage(false);
    m_Chosen = &cell;
    cell.SwitchSelectImage(true);
    if (OnChoose) OnChoose(cell);
}

GameUiObject* ArenaOpponents::First() const {
    return m_Filled && !m_ScrollList->Cells().empty() ? m_ScrollList->Cells()[0]->m_UiObject.Get() : nullptr;
}
