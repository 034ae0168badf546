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
#include "ui/home/HomeFade.h"

using List = MenuListStack;
using Tab = SceneHome::SceneTab;

namespace {
constexpr int32_t TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG051, NEEDS_LEADER = 474;
bool PlaysTutorial() { return GameTuto::Instance()->ChkPlayId(TUTORIAL); }
void TutorialNext() {
    if (PlaysTutorial()) GameTuto::Instance()->SetStepScriptNext();
}

bool IsCorpsTab(Tab tab) {
    return tab == Tab::SCENE_DECK_EDIT || tab == Tab::SCENE_QUEST || tab == Tab::SCENE_RAID ||
           tab == Tab::SCENE_EVENT || tab == Tab::SCENE_CIRCLING_EVENT || tab == Tab::SCENE_TOWER_TOP;
}
bool LeadsAway(Tab from, Tab to) {
    if (to == Tab::SCENE_HOME) return true;
    if (from == Tab::SCENE_RAID || from == Tab::SCENE_TOWER_TOP) return to == Tab::SCENE_DECK_EDIT;
    return IsCorpsTab(to);
}
void ResetStatusWindow() {
    if (auto* window = MenuUiStatusUnit::Instance()) window->ResetCallback();
}
}  // namespace

// --- To the card list

bool MenuDeckEdit2::ContNextDispType() {
    if (!m_DeckEditForm->ChkOutAnimeLabel(m_DispCorpForm)) return false;
    HomeFade::FadeIn();
    if (HomeFade::IsFading()) return false;
    OpenList(m_NextDispTypeReq == eNextDispType::CHARA_ALL_SELECT);
    return true;
}

void MenuDeckEdit2::OpenList(bool all) {
    using Use = SceneHome::eUseListType;
    if (all) {
        const auto& ids = *Corps().m_CharaDbId;
        List::SetSceneStartParam(List::eUseTabType::UNIT_ONLY_MULTI, m_CorpsMaxNum, Tab::SCENE_DECK_EDIT,
                                 Bound(&MenuDeckEdit2::CallbackOrgUnitSelectFilterMulti),
                                 {ids.begin(), ids.begin() + m_CorpsMaxNum}, false, List::eBtnTab::NONE, LIST_ALL);
        List::SetSceneStartOptionParam(-1, false, false, false, Use::NONE);
        List::SetDecideFunc(Bound(&MenuDeckEdit2::UnitMultiSelectDecide));
        List::SetSelectFunc([self = Ref<MenuDeckEdit2>(this)](const std::vector<int64_t>& chosen, int64_t id) {
            return self && self->OnSelectUnit(chosen, id);
        });
    } else {
        List::SetSceneStartParam(List::eUseTabType::UNIT_ONLY, 1, Tab::SCENE_DECK_EDIT,
                                 Bound(&MenuDeckEdit2::CallbackCharaSelectBefore), {m_ChangeCharaDbid, 0, 0, 0, 0},
                                 false, List::eBtnTab::NONE, LIST_ONE);
        List::SetSceneStartOptionParam(m_ChangeCharaDbid, m_ChangeCharaNo == 0 || PlaysTutorial(), false, false,
                                       Use::SELECT_EDIT_UNIT);
        List::SetDecideFunc(Bound(&MenuDeckEdit2::UnitSelectDecide));
    }
    List::SetNextScene(Tab::SCENE_DECK_EDIT);
    List::LastArgument()->m_FromTower = m_EditType == DeckEditType::TOWER;
    m_HeaderBack.Set(Bound(&MenuDeckEdit2::UnitSelectReturn));
    MenuMan::MenuStackPush(New<MenuListStack>());
    m_DeckEditForm->SetDispActive(false);
    for (int32_t page : {0, 1}) SetUnitPanelDispActive(page, false);
    m_DeckEditForm->m_EnableScroll = false;
    m_DispMode = eDispMode::UNIT_SELECT;
    m_JobMode = JOB_MODE::UNIT_LIST;
    if (!all && PlaysTutorial()) SetPanelsActive(false);
    TutorialNext();
}

// --- The list's answers

void MenuDeckEdit2::UnitSelectDecide() {
    m_DispMode = eDispMode::UNIT_SELECT_TO_DECK_EDIT;
    ResetStatusWindow();
    HomeFade::FadeIn();
}
void MenuDeckEdit2::UnitMultiSelectDecide() {
    TutorialNext();
    m_DispMode = eDispMode::UNIT_MULTI_SELECT_TO_DECK_EDIT;
    HomeFade::FadeIn();
}
void MenuDeckEdit2::UnitSelectReturn() {
    if (m_DispMode != eDispMode::UNIT_SELECT) return;
    if (List::NowArgument) List::NowArgument->m_IsOutAnimeReq = true;
    m_DispMode = eDispMode::UNIT_SELECT_RETURN;
    HomeFade::FadeIn();
    ResetStatusWindow();
}

// --- And back

void MenuDeckEdit2::DispMode() {
    if (m_DispMode == eDispMode::DECK_EDIT) return;
    if (m_DispMode == eDispMode::UNIT_SELECT) {
        if (!MenuMan::FindStackType<MenuListStack>()) UnitSelectReturn();  // it went by itself
        return;
    }
    if (HomeFade::IsFading()) return;
    const DeckEditCorps corps = Corps();
    bool save = false;
    if (m_DispMode == eDispMode::UNIT_MULTI_SELECT_TO_DECK_EDIT) {
        const auto& chosen = List::m_SelectDbid;
        save = !chosen.empty();
        for (size_t place = 0; save && corps && place < corps.m_CharaDbId->size(); ++place)
            (*corps.m_CharaDbId)[place] = place < chosen.size() ? std::max<int64_t>(chosen[place], 0) : 0;
        if (save) Init();
        List::SetSceneHistory();
    } else if (m_DispMode == eDispMode::UNIT_SELECT_TO_DECK_EDIT) {
        if (m_ChangeCharaNo >= 0 && corps) {
            ContCorpsAfterSelectCheck();
            Init();
        }
        save = !PlaysTutorial();
    } else {
        Init();
        List::SetSceneHistory();
    }
    if (save) m_SaveCorpsReq = true;
    CloseList();
}

void MenuDeckEdit2::CloseList() {
    const bool chosen = m_DispMode != eDispMode::UNIT_SELECT_RETURN;
    MenuMan::MenuStackPop(MenuMan::FindStackType<MenuListStack>());
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(DeckEditCorps::Header(m_EditType), false);
    m_HeaderBack.Set(Bound(&MenuDeckEdit2::GoBack));
    m_DeckEditForm->SetCorpsData();
    if (chosen) ChangeShownPage();
    m_DeckEditForm->SetDispActive(true);
    for (int32_t page : {0, 1}) SetUnitPanelDispActive(page, true);
    if (chosen)  // until it is saved
        for (int32_t page : {0, 1})
            for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
                if (Corps().Id(place) > 0) Unit(page, place).SetActive(false);
    if (CreateMenuStatusUnit) CreateMenuStatusUnit();
    m_DispMode = eDispMode::DECK_EDIT;
    m_JobMode = JOB_MODE::LOAD_WAIT;
    SceneHome::UncoverWhenReady();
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
    if (!Corps().HasLeader()) return Tell(ComMes(NEEDS_LEADER));
    m_HasLeft = true;
    const auto leave = [this] {
        if (!m_HeaderBack.Pass()) SceneHome::PrevTransition();
    };
    if (IsUnsaved())
        return PushSave(Late(this, [this, leave] {
            EndSave();
            leave();
        }));
    StartOutAnim();
    leave();
}

// Also what is to be saved at once may still wait while the screen comes back from the list.
bool MenuDeckEdit2::IsUnsaved() {
    if (m_SaveCorpsReq) m_SaveCorpsReqReserve = true;
    return m_SaveCorpsReqReserve;
}

// Its changes are the server's now.
void MenuDeckEdit2::EndSave() {
    m_SaveCorpsReq = m_SaveCorpsReqReserve = m_LeaveSaveFg = false;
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
    if (m_JobMode == JOB_MODE::UNIT_LIST) return true;
    if (m_LeaveSaveFg || m_CntSaveCorps != 0) return false;
    if (IsUnsaved()) {
        // Whichever deck is shown, the server is told of the active one; without a leader there the changes go.
        m_LeaveSaveFg = DeckEditCorps(m_EditType, DeckEditCorps::ActiveNo(m_EditType)).HasLeader();
        m_LeaveSaveFg ? PushSave(Bound(&MenuDeckEdit2::EndSave)) : TakeBack();
        return !m_LeaveSaveFg;
    }
    for (int32_t page : {0, 1})
        for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
            if (!Unit(page, place).IsReadySpine()) return false;
    return m_DeckEditForm->ChkOutAnimeLabel(m_DispCorpForm) || !GameManager::IsFadeAll();
}

// What was not saved is as it was.
void MenuDeckEdit2::TakeBack() {
    for (int32_t no = 0; no < DeckEditCorps::CORPS_LIST_MAX; ++no)
        if (DeckEditCorps corps(m_EditType, no); corps) *corps.m_CharaDbId = m_CorpsDataBak[static_cast<size_t>(no)];
    m_SaveCorpsReq = m_SaveCorpsReqReserve = false;
}

void MenuDeckEdit2::Destroy() {
    MenuBase::Destroy();
    List::SeBoostDispFlg(true);
    List::SetEventId(-1);
    if (m_SaveCorpsReqReserve) TakeBack();
    for (const char* id : {LIST_ONE, LIST_ALL}) List::RemoveArgumentFromUniqueId(id);
}
