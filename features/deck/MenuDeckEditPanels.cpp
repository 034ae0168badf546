// Pulling a panel aside: it changes places with the one that it comes near.
#include <cmath>

#include "assets/GameSound.h"
#include "data/player/GameCardDataAdapter.h"
#include "engine/base/Number.h"
#include "features/deck/DeckEditUnitForm.h"
#include "features/deck/MenuDeckEdit2.h"

using Btn = DeckEditForm::eBtnBase;

namespace {
constexpr float LIFTED = 1.1f;
constexpr int32_t GLIDE_FRAMES = 5, LEADER_TEXT_LENGTH = 25;
}  // namespace

// With four places, the member's panel in place 2 is "sub_m_unit_set_m_unit_panel_02" and the
// empty one "sub_m_unit_set_m_unit_panel_emp_02".
std::string MenuDeckEdit2::PanelView(ePanel kind, int32_t place) const {
    return (m_CorpsMaxNum == 4 ? "sub_m_unit_set_m_unit_panel_" : "sub_m_unit_set2_m_unit_panel_") +
           std::string(kind == ePanel::EMPTY ? "emp_" : "") + ToTextPadded(place, 2);
}

// A swap takes three steps in one frame: CheckPanelChange notes the new places in the panels,
// ChangePanel moves their views and the ids, and ReorderPanels sorts m_Panels. The last waits
// until the loops are over, as they still go by the old order.
void MenuDeckEdit2::ContTouch() {
    auto& panels = m_Panels[m_DispCorpForm];
    int32_t held = -1;
    for (int32_t place = 0; place < m_CorpsMaxNum; ++place) {
        const auto at = static_cast<size_t>(place);
        DeckEditPanelForm &unit = *panels[ePanel::UNIT][at], &empty = *panels[ePanel::EMPTY][at];
        // Each place has a member's panel and an empty one; a touch on either moves both.
        if (unit.m_touch || empty.m_touch) {
            held = place;
            CheckPanelChange(place, unit.m_touch ? ePanel::UNIT : ePanel::EMPTY);
        }
        if (unit.m_touchMoveFlg || empty.m_touchMoveFlg) {
            for (Btn button : {Btn::AUTO_DECK, Btn::DECK_NAME, Btn::ALL_EDIT, Btn::PAGE_LEFT, Btn::PAGE_RIGHT})
                m_DeckEditForm->SetActiveButton(button, false);
            m_BarsOff.Set(true);
        }
        ChangePanel();
        if (held == place) (unit.m_touch ? unit : empty).m_UiObj->Root()->Parent()->SetLastSibling();
        if (unit.m_AttachFlg || empty.m_AttachFlg) PutDown(place);
    }
    // While one panel is held the others are inactive, and with none held all are active again.
    if (!m_SaveCorpsReq)
        for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
            for (auto& kind : panels) kind[static_cast<size_t>(place)]->SetActive(held < 0 || place == held);
    ReorderPanels();
}

void MenuDeckEdit2::PutDown(int32_t place) {
    // Both kinds go back, whichever was touched, since they were moved together.
    for (auto& kind : m_Panels[m_DispCorpForm]) {
        DeckEditPanelForm& panel = *kind[static_cast<size_t>(place)];
        panel.m_UiObj->Root()->Parent()->SetFirstSibling();
        panel.ResetPanelLoacalPostion();
        panel.SetPanelSize(1);
        panel.m_AttachFlg = panel.m_touchMoveFlg = false;
    }
    for (Btn button : {Btn::AUTO_DECK, Btn::DECK_NAME, Btn::ALL_EDIT, Btn::PAGE_LEFT, Btn::PAGE_RIGHT})
        m_DeckEditForm->SetActiveButton(button, true);
    m_BarsOff.Set(false);
}

void MenuDeckEdit2::CheckPanelChange(int32_t inNo, ePanel kind) {
    const DeckEditCorps corps = Corps();
    if (!corps) return;
    auto& panels = m_Panels[m_DispCorpForm];
    std::vector<float> slots(static_cast<size_t>(m_CorpsMaxNum));
    for (size_t i = 0; i < slots.size(); ++i) {
        float y = 0;
        m_DeckEditForm->Page(m_DispCorpForm)
            ->GetLayerPos(slots[i], y, PanelView(ePanel::UNIT, static_cast<int32_t>(i)));
    }
    const auto from = static_cast<size_t>(inNo);
    const DeckEditPanelForm& held = *panels[kind][from];
    // The held panel's x is its own slot plus the way it was pulled. With slots at 0, 100 and 200,
    // half is 50; the panel of slot 100 pulled by 60 is at 160, 40 from slot 200, and so changes
    // with it.
    const float half = std::abs(slots[0] - slots[1]) / 2,
                x = held.GetPanelPosition().x - held.m_InitPosition.x + slots[from];
    for (size_t to = 0; to < slots.size(); ++to) {
        const float distance = std::abs(slots[to] - x);
        const bool free = inNo > 0 && to > 0;  // the leader's place is never empty
        // From the second place on, a member may also change with an empty place. If the first is
        // involved, both must be filled.
        if (to == from || distance >= half || !(free || (corps.Id(inNo) > 0 && corps.Id(static_cast<int32_t>(to)) > 0)))
            continue;
        const float way = slots[from] - slots[to];
        for (auto& both : panels) {
            // Under the finger as before, once it hangs in its new place.
            both[from]->m_NowPanelIndex = static_cast<int32_t>(to);
            both[from]->SetPanelSize(1);
            both[from]->ResetPanelLoacalPostion();
            // The offset counts from the new slot: in the example 200 - 40 gives 160, so the panel
            // does not jump.
            both[from]->AddPanelLoacalPostion({slots[to] > x ? -distance : distance, 0, 0});
            both[from]->SetPanelSize(LIFTED);
            both[to]->m_NowPanelIndex = inNo;
            both[to]->ResetPanelLoacalPostion();
            // The other panel already belongs to the slot at 100 but starts where it was: way is
            // -100, so it begins at +100, which is 200, and glides back by 100.
            both[to]->AddPanelLoacalPostion({-way, 0, 0});
            both[to]->SetAutoMovePanel({way, 0, 0}, GLIDE_FRAMES);
        }
        // The distance must be below half a gap, so no second slot could match.
        return GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    }
}

void MenuDeckEdit2::ChangePanel() {
    GameUiObject* page = m_DeckEditForm->Page(m_DispCorpForm);
    auto& panels = m_Panels[m_DispCorpForm];
    for (int32_t place = 0; place < m_CorpsMaxNum; ++place) {
        const auto at = static_cast<size_t>(place);
        const int32_t now = panels[ePanel::UNIT][at]->m_NowPanelIndex;
        // Once a pair has been exchanged both indices agree, so the partner is passed over when
        // the loop reaches it, and so are later calls in the same frame. Otherwise the swap would
        // be undone.
        if (now == place || now == panels[ePanel::UNIT][at]->m_PanelIndex) continue;
        for (ePanel kind : {ePanel::UNIT, ePanel::EMPTY}) {
            DeckEditPanelForm &one = *panels[kind][at], &other = *panels[kind][static_cast<size_t>(now)];
            const std::string here = PanelView(kind, place), there = PanelView(kind, now);
            // Both are taken out before either is put in, so no place holds two panels of a kind
            // in between.
            page->SetRemoveView(one.m_UiObj, here);
            page->SetRemoveView(other.m_UiObj, there);
            page->SetAddView(one.m_UiObj, there);
            page->SetAddView(other.m_UiObj, here);
            one.m_PanelIndex = one.m_NowPanelIndex;
            other.m_PanelIndex = other.m_NowPanelIndex;
        }
        auto& ids = *Corps().m_CharaDbId;
        // Once for the pair and not once for each kind, as a second swap would restore the old
        // order.
        std::swap(ids[at], ids[static_cast<size_t>(now)]);
    }
}

// Each panel's number says again where it stands.
void MenuDeckEdit2::ReorderPanels() {
    auto& panels = m_Panels[m_DispCorpForm];
    bool changed = false;
    for (size_t at = 0; at < static_cast<size_t>(m_CorpsMaxNum); ++at) {
        const auto own = static_cast<size_t>(panels[ePanel::UNIT][at]->m_PanelIndex);
        if (own == at) continue;
        // Both lists are swapped alike, so that one index still means the same place in each.
        for (auto& kind : panels) std::swap(kind[at], kind[own]);
        changed = true;
    }
    if (!changed) return;
    for (int32_t place = 0; place < m_CorpsMaxNum; ++place) {
        // Done for every place, because a change with the first one makes somebody else the
        // leader.
        Unit(m_DispCorpForm, place).SetUpLeaderObi();
        if (Corps().Id(place) > 0) Unit(m_DispCorpForm, place).SetCorpsData();
    }
    using Kind = GameCardDataAdapter::SkillKind;
    auto* leader = Corps().Card(0);
    m_DeckEditForm->SetLeaderSkillName(
        leader ? leader->GetCardSkillData(Kind::LEADERSKILL, false).Name() : std::string(),
        leader ? leader->GetLeaderAbilityContentTextCut(LEADER_TEXT_LENGTH) : std::string());
    m_SaveCorpsReqReserve = true;
    // 1 - m_DispCorpForm is the other of the two pages: 0 gives 1, and 1 gives 0.
    ChangeCorps(1 - m_DispCorpForm);
    SetUnitPanelDispActive(1 - m_DispCorpForm, false);
}
