// The ways out of the corps screen: to the card list and back, and for good.
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/DeckEditUnitForm.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/events/MenuEventTowerDeckSetCorpsAccessStack.h"
#include "features/raid/MenuRaidOrgCorpsEditRaidCorpsStack.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"

using Tab = SceneHome::SceneTab;

namespace {
constexpr int32_t TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG051;
bool PlaysTutorial() { return GameTuto::Instance()->ChkPlayId(TUTORIAL); }
// Does nothing outside this tutorial, so the callers need not ask first.
void TutorialNext() {
    if (PlaysTutorial()) GameTuto::Instance()->SetStepScriptNext();
}
}  // namespace

// --- To the card list

bool MenuDeckEdit2::ContNextDispType() {
    // The list waits until the shown page has played its way out.
    if (!m_DeckEditForm->ChkOutAnimeLabel(m_DispCorpForm)) return false;
    OpenList(m_NextDispTypeReq == eNextDispType::CHARA_ALL_SELECT);
    return true;
}

void MenuDeckEdit2::OpenList(bool all) {
    using Use = CardList::eUseListType;
    CardList list{.use = all ? Use::MULTI_CORP : Use::QUEST_CORP,
                  .tab = Tab::SCENE_DECK_EDIT,
                  .fromTower = m_EditType == DeckEditType::TOWER,
                  .marks = m_Marks};
    if (all) {
        const auto& ids = *Corps().m_CharaDbId;
        list.count = m_CorpsMaxNum;
        // The array can hold more places than this deck uses: with m_CorpsMaxNum at 4 the first
        // four ids are handed over, empty places included.
        list.chosen = {ids.begin(), ids.begin() + m_CorpsMaxNum};
        list.limits = Late(this, &MenuDeckEdit2::CallbackOrgUnitSelectFilterMulti);
        list.mayJoin = Late(this, &MenuDeckEdit2::OnSelectUnit);
    } else {
        list.chosen = {m_ChangeCharaDbid};
        list.limits = Late(this, &MenuDeckEdit2::CallbackCharaSelectBefore);
        list.replaced = m_ChangeCharaDbid;
        // The first place is the leader's and cannot be emptied, nor can any place during the
        // tutorial.
        list.mayRemove = m_ChangeCharaNo > 0 && !PlaysTutorial();
    }
    m_DeckEditForm->m_EnableScroll = false;
    m_JobMode = JOB_MODE::UNIT_LIST;
    if (!all && PlaysTutorial()) SetPanelsActive(false);
    TutorialNext();
    AskCards(std::move(list), this, [this, all](const std::vector<int64_t>& cards) { Chosen(cards, all); });
}

// An empty answer means that the list was left without a choice. An answer of 0 or less is a
// choice too: it becomes 0 and empties the place.
void MenuDeckEdit2::Chosen(const std::vector<int64_t>& cards, bool all) {
    const bool chosen = !cards.empty();
    if (all && chosen) TutorialNext();
    if (chosen) all ? ChangeMembers(cards) : ChangeMember(std::max<int64_t>(cards.front(), 0));
    // The save that follows a choice also carries a new order made before it. Without a choice
    // that order goes on waiting for the way out.
    m_SaveCorpsReqReserve &= !chosen;
    Init();
    // During the tutorial the change of a single member is not saved, that of the whole deck is.
    m_SaveCorpsReq = chosen && (all || !PlaysTutorial());
    m_DeckEditForm->SetCorpsData();
    if (chosen) ChangeShownPage();
    for (int32_t page : {0, 1}) SetUnitPanelDispActive(page, true);
    if (chosen)  // until it is saved
        for (int32_t page : {0, 1})
            for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
                if (Corps().Id(place) > 0) Unit(page, place).SetActive(false);
    // Stands() is false again from here until the mode has moved past the load wait.
    m_JobMode = JOB_MODE::LOAD_WAIT;
    m_DeckEditForm->m_EnableScroll = true;
    constexpr auto EDIT_PARTY = GameUpdate::eAdjustType::EDIT_PARTY;
    if (!chosen || GameTuto::Instance()->m_TutoPlayFg || GameOption::GetAdjustFlg(EDIT_PARTY)) return;
    GameUpdate::SetAdjustRequest(EDIT_PARTY);
    GameOption::SetAdjustFlg(EDIT_PARTY);
}

// --- Leaving

// An opener's own way back comes after this one's, once everything is saved.
void MenuDeckEdit2::GoBack() {
    if (m_HasLeft) return;
    // Checked before m_HasLeft is set, so a refused press can be repeated once a leader is chosen.
    if (!Corps().HasLeader()) return Tell(ComMes(common_ChooseLeader));
    m_HasLeft = true;
    const auto leave = [this] {
        if (!m_HeaderBack.Pass()) SceneHome::PrevTransition();
    };
    if (IsUnsaved())
        return PushSave(Late(this, [this, leave] {
            // The flags have to be cleared before leaving; otherwise MayLeave would find the deck
            // unsaved and save it a second time.
            EndSave();
            leave();
        }));
    StartOutAnim();
    leave();
}

// Also what is to be saved at once may still wait while the screen comes back from the list.
bool MenuDeckEdit2::IsUnsaved() {
    // Asking changes the state: a save that was to go out at once becomes one for the way out, and
    // Destroy looks only at that flag.
    if (m_SaveCorpsReq) m_SaveCorpsReqReserve = true;
    return m_SaveCorpsReqReserve;
}

// Its changes are the server's now.
void MenuDeckEdit2::EndSave() {
    m_SaveCorpsReq = m_SaveCorpsReqReserve = m_LeaveSaveFg = false;
    // The selected number follows the active one only after the save has ended.
    DeckEditCorps::SelectNo(m_EditType) = DeckEditCorps::ActiveNo(m_EditType);
    StartOutAnim();
}

void MenuDeckEdit2::PushSave(Action onEnd) {
    switch (m_EditType) {
        case DeckEditType::STORY:
            return MenuMan::MenuStackPush(New<MenuStackDeckSetCorpsAccess>(std::move(onEnd)));
        case DeckEditType::RAID:
            return MenuMan::MenuStackPush(New<MenuRaidOrgCorpsEditRaidCorpsStack>(std::move(onEnd)));
        case DeckEditType::TOWER:
            return MenuMan::MenuStackPush(New<MenuEventTowerDeckSetCorpsAccessStack>(std::move(onEnd)));
        default:
            return;
    }
}

void MenuDeckEdit2::StartOutAnim() {
    TutorialNext();
    m_DeckEditForm->StartAnime(m_DispCorpForm, DeckEditForm::eAnime::LEAVE);
}

// Saves what is not saved yet.
bool MenuDeckEdit2::MayLeave() {
    // The page played its way out before the list opened, so with nothing unsaved there is nothing
    // to wait for.
    if (m_JobMode == JOB_MODE::UNIT_LIST && !IsUnsaved()) return true;
    // One save at a time: while it runs the answer stays no.
    if (m_LeaveSaveFg || m_CntSaveCorps != 0) return false;
    if (IsUnsaved()) {
        // Whichever deck is shown, the server is told of the active one; without a leader there the changes go.
        m_LeaveSaveFg = DeckEditCorps(m_EditType, DeckEditCorps::ActiveNo(m_EditType)).HasLeader();
        // With a save under way the answer is no; EndSave then clears the flags and starts the way
        // out, and a later call gets to the checks below. After TakeBack the answer is yes at
        // once.
        m_LeaveSaveFg ? PushSave(Bound(&MenuDeckEdit2::EndSave)) : TakeBack();
        return !m_LeaveSaveFg;
    }
    // The figures of both pages must be ready, also those of the page that is not shown.
    for (int32_t page : {0, 1})
        for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
            if (!Unit(page, place).IsReadySpine()) return false;
    return m_DeckEditForm->ChkOutAnimeLabel(m_DispCorpForm) || !GameManager::IsFadeAll();
}

// What was not saved is as it was.
void MenuDeckEdit2::TakeBack() {
    // Goes through every deck, not just the shown one, because orders may have been changed on
    // several pages. Numbers without a deck are skipped.
    for (int32_t no = 0; no < DeckEditCorps::CORPS_LIST_MAX; ++no)
        if (DeckEditCorps corps(m_EditType, no); corps) *corps.m_CharaDbId = m_CorpsDataBak[static_cast<size_t>(no)];
    m_SaveCorpsReq = m_SaveCorpsReqReserve = false;
}

void MenuDeckEdit2::Destroy() {
    MenuBase::Destroy();
    // The flag is still set only if no save has ended and nothing was taken back before.
    if (m_SaveCorpsReqReserve) TakeBack();
}
