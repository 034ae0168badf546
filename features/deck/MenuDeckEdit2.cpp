#include "features/deck/MenuDeckEdit2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/deck/DeckEditUnitForm.h"
#include "features/events/MenuEventTowerDeckSetCorpsAccessStack.h"
#include "features/raid/MenuRaidOrgCorpsEditRaidCorpsStack.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuButton.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeUtil.h"

using eAnime = DeckEditForm::eAnime;

namespace {
constexpr int32_t TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG051, COUNT_FRAMES = 30;
GameTuto& Tuto() { return *GameTuto::Instance(); }
}  // namespace

// --- Opening

void MenuDeckEdit2::ResInsert() {
    m_CorpsMaxNum = DeckEditCorps::Places(m_EditType);
    if (auto* header = HomeResource::Instance(); header && m_EditType != DeckEditType::DISPATCH)
        header->SetSubLayoutMode(DeckEditCorps::Header(m_EditType), false);
    GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
    m_DeckEditRes = ResCreate<DeckEditRes>()->Setup(LAYOUT_PATH_DECK_EDIT, m_EditType);
    for (int32_t page : {0, 1}) {
        m_UnitRes[page] =
            ResCreate<DeckEditUnitRes>()->Setup(LAYOUT_PATH_PANEL, m_CorpsMaxNum, page * m_CorpsMaxNum + 1);
        m_UnitEmptyRes[page] = ResCreate<DeckEditUnitEmptyRes>()->Setup(LAYOUT_PATH_PANEL_EMPTY, m_CorpsMaxNum);
    }
}

void MenuDeckEdit2::FormInsert() {
    JobAdd(&MenuDeckEdit2::JobExec);
    m_SelectCorpsNo = m_SelectCorpsNoReq = DeckEditCorps::SelectNo(m_EditType);
    m_DeckEditForm = FormCreate<DeckEditForm>()->Setup(m_DeckEditRes);
    m_DeckEditForm->m_EditType = m_EditType;
    m_DeckEditForm->SelectCortpsNo = [this] { return m_SelectCorpsNo; };
    m_DeckEditForm->SetAutoCorpsReqFunc = Bound(&MenuDeckEdit2::SetAutoCorpsReq);
    m_DeckEditForm->SetChangeCorpsNameFgFunc = Bound(&MenuDeckEdit2::SetChangeCorpsNameFg);
    m_DeckEditForm->SetSelectCorpsNoAddFunc = Bound(&MenuDeckEdit2::SetSelectCorpsNoAdd);
    CreatePanels();
    if (auto* pages = m_DeckEditForm->m_UiObj->Root()->FindBelow("anim_m_unit_set (AbsoluteLayout)"))
        pages->SetLastSibling();

    const int32_t power = Corps().Recount();
    BackUpCorpsData();
    m_JobMode = JOB_MODE::LOAD_WAIT;
    if (power != 0) CountPowerUp(power);
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Bound(&MenuDeckEdit2::StartOutAnim);
    m_HeaderBack.Set(Bound(&MenuDeckEdit2::GoBack));
}

void MenuDeckEdit2::CreatePanels() {
    for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
        for (int32_t page : {0, 1}) {
            auto unit = FormCreate<DeckEditUnitForm>();
            unit->Setup(m_UnitRes[page]->UiObject(place), m_UnitRes[page]->PartsOf(place), m_EditType, place);
            unit->m_Figure.m_Place = GetSpineRtType(m_UnitRes[page]->PartsOf(place).spineId);
            unit->m_BoostDispFlg = m_Marks.boosts;
            auto empty = FormCreate<DeckEditUnitEmptyForm>();
            empty->Setup(m_UnitEmptyRes[page]->UiObject(place), m_EditType, place);
            const Ptr<DeckEditPanelForm> both[] = {unit, empty};
            for (ePanel kind : {ePanel::UNIT, ePanel::EMPTY}) {
                both[kind]->SelectCortpsNo = [this] { return m_SelectCorpsNo; };
                both[kind]->SetChangeCharaNoReqFunc = Bound(&MenuDeckEdit2::SetChangeCharaNoReq);
                m_Panels[page][kind].push_back(both[kind]);
                m_DeckEditForm->Page(page)->SetAddView(both[kind]->m_UiObj, PanelView(kind, place));
            }
        }
}

RenderTextureMan::TYPE MenuDeckEdit2::GetSpineRtType(int32_t spineId) {
    using Slot = RenderTextureMan::TYPE;
    return spineId >= 1 && spineId <= 10 ? static_cast<Slot>(Slot::EDIT_QUEST_PARTY_CARD0 + spineId - 1) : Slot::NONE;
}

// After a change of the deck.
void MenuDeckEdit2::Init() {
    m_NextDispTypeReq = eNextDispType::NONE;
    m_ChangeCharaNo = m_ChangeCharaNoReq = -1;
    m_CntSaveCorps = 0;
    m_ChangeCorpsFg = m_AutoCorpsReq = m_SaveCorpsReq = false;
    RecountPower();
}
void MenuDeckEdit2::RecountPower() {
    DeckEditCorps corps = Corps();
    const int32_t before = corps.m_TotalPower ? *corps.m_TotalPower : -1, power = corps.Recount();
    if (power != before) m_DeckEditForm->CountUp(power, 0);
}

// --- Pages and panels

DeckEditUnitForm& MenuDeckEdit2::Unit(int32_t page, int32_t place) const {
    return static_cast<DeckEditUnitForm&>(*m_Panels[page][ePanel::UNIT][static_cast<size_t>(place)]);
}
void MenuDeckEdit2::ForPanels(const std::function<void(DeckEditPanelForm&)>& act) const {
    for (auto& page : m_Panels)
        for (auto& panels : page)
            for (auto& panel : panels) act(*panel);
}
void MenuDeckEdit2::SetPanelsActive(bool active) {
    ForPanels([active](DeckEditPanelForm& panel) { panel.SetActive(active); });
}
void MenuDeckEdit2::ChangeCorps(int32_t page) {
    for (auto& panels : m_Panels[page])
        for (auto& panel : panels) panel->SetCorpsData();
}
void MenuDeckEdit2::SetUnitPanelDispActive(int32_t page, bool active) {
    for (int32_t place = 0; place < m_CorpsMaxNum; ++place) {
        const bool filled = Corps().Id(place) > 0;
        m_Panels[page][ePanel::UNIT][static_cast<size_t>(place)]->SetDispActive(active && filled);
        m_Panels[page][ePanel::EMPTY][static_cast<size_t>(place)]->SetDispActive(active && !filled);
    }
}
void MenuDeckEdit2::CountPowerUp(int32_t power) { m_DeckEditForm->CountUp(0, power / COUNT_FRAMES); }

// --- The frame

void MenuDeckEdit2::JobExec() {
    if (HomeUtil::IsErrorPage()) return;
    switch (m_JobMode) {
        case JOB_MODE::LOAD_WAIT:
            return ContLoadWait();
        case JOB_MODE::TRANSITION:
            return ContTransition();
        case JOB_MODE::CONT_MAIN:
            ContMain();
            if (m_JobMode != JOB_MODE::CONT_MAIN) return;
            ContTouch();
            for (int32_t page : {0, 1})
                for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
                    if (Unit(page, place).m_StatusOpen) m_JobMode = JOB_MODE::UNIT_STATUS;
            if (m_JobMode == JOB_MODE::UNIT_STATUS) m_DeckEditForm->m_EnableScroll = false;
            return;
        case JOB_MODE::UNIT_STATUS: {
            ContMain();
            auto* window = MenuUiStatusUnit::Instance();
            if (m_JobMode != JOB_MODE::UNIT_STATUS || !window || !window->IsClose() || window->IsOpen()) return;
            for (int32_t page : {0, 1})
                for (int32_t place = 0; place < m_CorpsMaxNum; ++place) Unit(page, place).m_StatusOpen = false;
            m_DeckEditForm->m_EnableScroll = true;
            RecountPower();  // the window may have changed the member
            m_DeckEditForm->SetCorpsData();
            m_JobMode = JOB_MODE::CONT_MAIN;
            return;
        }
        case JOB_MODE::UNIT_LIST:
            return ContMain();
        case JOB_MODE::TUTORIAL:
            return ContTutorial();
        case JOB_MODE::TUTORIAL2:
            if (Tuto().ChkClearAccessComp()) EndTutorial();
            return;
        default:
            return;
    }
}

void MenuDeckEdit2::ContLoadWait() {
    for (int32_t page : {0, 1})
        for (int32_t place = 0; place < m_CorpsMaxNum; ++place)
            if (!Unit(page, place).IsReady() || !Unit(page, place).IsLoadedChara()) return;
    m_DeckEditForm->StartAnime(m_DispCorpForm, eAnime::ENTER);
    m_BarsOff.Set(true);
    SetUnitPanelDispActive(1 - m_DispCorpForm, false);
    m_JobMode = JOB_MODE::TRANSITION;
}

void MenuDeckEdit2::ContTransition() {
    if (!SceneHome::IsSeen() || SceneHome::IsTransition() || m_DeckEditForm->IsEndAnime(m_DispCorpForm)) return;
    m_BarsOff.Set(false);
    m_DeckEditForm->StartAnime(m_DispCorpForm, eAnime::REST);
    m_JobMode = JOB_MODE::CONT_MAIN;
    if (!Tuto().ChkPlayId(TUTORIAL)) return;
    m_MenuButton->SetEnableTouch(false);
    m_BarsOff.Set(true);
    m_DeckEditForm->m_EnableScroll = false;
    m_JobMode = JOB_MODE::TUTORIAL;
}

void MenuDeckEdit2::ContTutorial() {
    enum { NEXT = 5101, CHOOSE_MEMBER = 5102, EDIT_ALL = 5105, NEXT_AGAIN = 5107, GO_HOME = 5108 };
    ContMain();
    auto* header = HomeResource::Instance();
    switch (Tuto().GetStepScriptNeedInput()) {
        case NEXT:
        case NEXT_AGAIN:
            Tuto().SetStepScriptNext();
            break;
        case CHOOSE_MEMBER:
            for (auto& panels : m_Panels[0]) panels[1]->m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn00, true);
            break;
        case EDIT_ALL:
            m_DeckEditForm->m_UiObj->SetButtonEnableTouch(eUiBtnType::Btn04, true);
            break;
        case GO_HOME:
            if (!Tuto().SetClearAccessReq(TUTORIAL, false)) Tuto().SetClearFg(TUTORIAL, GameTuto::eClearFg::CLEAR);
            m_BarsOff.Set(false);
            if (header) header->SetButtonActive(false), header->SetButtonActive(true, eUiBtnType::Btn06);
            Tuto().SetStepScriptNext();
            break;
        default:
            break;
    }
    if (m_JobMode != JOB_MODE::TUTORIAL || Tuto().ChkPlayId(TUTORIAL)) return;
    if (Tuto().SetClearAccessReq(TUTORIAL, false)) {
        m_JobMode = JOB_MODE::TUTORIAL2;
        return;
    }
    Tuto().SetClearFg(TUTORIAL, GameTuto::eClearFg::CLEAR);
    EndTutorial();
}
void MenuDeckEdit2::EndTutorial() {
    m_BarsOff.Set(false);
    m_MenuButton->SetEnableTouch(true);
    m_DeckEditForm->m_EnableScroll = true;
    m_DeckEditForm->SetActive(true);
    SetPanelsActive(true);
    ForPanels([](auto& panel) { panel.ChangeDragFlg(); });
    m_JobMode = JOB_MODE::CONT_MAIN;
}

// --- The player's requests

void MenuDeckEdit2::ContMain() {
    if (m_MainStep == CONT_MAIN_STEP::AUTO_CONFIUM) return;
    ContRequests();
    if (!ContAccessSaveCorps()) {
        if (m_NextDispTypeReq != eNextDispType::NONE) {
            if (ContNextDispType()) m_NextDispTypeReq = eNextDispType::NONE;
        } else if (std::exchange(m_ChangeCorpsNameFg, false)) {
            m_SaveCorpsReq = true;
        } else if (m_SelectCorpsNoReq != m_SelectCorpsNo && m_JobMode != JOB_MODE::UNIT_LIST) {
            ContChangeCorps();
        } else if (m_AutoCorpsReq) {
            AskAutoCorps();
        }
    }
    m_AutoCorpsReq = false;
    ContScroll();
    ContReload();
    ContStatusWindow();
}

void MenuDeckEdit2::AskAutoCorps() {
    m_MainStep = CONT_MAIN_STEP::AUTO_CONFIUM;
    m_DeckEditForm->m_EnableScroll = false;
    Ask({.text = ComMes(common_DeckAutoConfirm)}, this, [this](eUiBtnType answer) {
        if (answer == eUiBtnType::Yes) {
            ContAutoCorpsUpdate();
            m_ChangeCorpsFg = true;
        }
        m_MainStep = CONT_MAIN_STEP::IDLE;
        m_DeckEditForm->m_EnableScroll = true;
        m_ChangeCharaNoReq = m_ChangeCharaNo;  // a place that was touched meanwhile
    });
}

void MenuDeckEdit2::ContRequests() {
    DeckEditForm& form = *m_DeckEditForm;
    if (m_ChangeCharaNoReq != m_ChangeCharaNo) {
        m_ChangeCharaNo = m_ChangeCharaNoReq;
        m_ChangeCharaDbid = Corps().Id(m_ChangeCharaNo);
        m_NextDispTypeReq = eNextDispType::CHARA_SELECT;
        form.StartAnime(m_DispCorpForm, eAnime::LEAVE);
    }
    if (std::exchange(form.m_ModeChangeReq, false))
        for (int32_t page : {0, 1})
            for (int32_t place = 0; place < m_CorpsMaxNum; ++place) Unit(page, place).SetDispType(form.m_DispType);
    if (std::exchange(form.m_AllEditReq, false)) {
        m_NextDispTypeReq = eNextDispType::CHARA_ALL_SELECT;
        form.StartAnime(m_DispCorpForm, eAnime::LEAVE);
    }
}

// A panel answers some frames after its touch; by then the player may have gone back.
void MenuDeckEdit2::SetChangeCharaNoReq(int32_t place) {
    if (!SceneHome::IsTransition()) m_ChangeCharaNoReq = place;
}

// --- From one deck to another

void MenuDeckEdit2::SetSelectCorpsNoAdd(int32_t add) {
    constexpr int32_t DECKS = DeckEditCorps::CORPS_LIST_MAX;
    m_SelectCorpsNoReq = (m_SelectCorpsNo + add + DECKS) % DECKS;
    m_ScrollVec = add < 1 ? eScrollVec::RIGHT : eScrollVec::LEFT;
}
void MenuDeckEdit2::ChangeActiveCorps(int32_t corps) {
    m_SelectCorpsNoReq = corps;
    m_CntSaveCorps = 0;
    m_ChangeCharaNo = m_ChangeCharaNoReq = -1;
    m_AutoCorpsReq = m_SaveCorpsReq = m_SaveCorpsReqReserve = false;
}

// The old deck moves out on one page while the new one comes in on the other.
void MenuDeckEdit2::ContChangeCorps() {
    if (m_ScrollVec == eScrollVec::NONE) m_ScrollVec = eScrollVec::LEFT;  // an opener chose it
    const bool right = m_ScrollVec == eScrollVec::RIGHT;
    const int32_t next = right ? 0 : 1;
    if (m_DispCorpForm == next) {
        ChangeCorps(1 - next);
        SetUnitPanelDispActive(1 - next, true);
    }
    m_DeckEditForm->TabTextureChange(m_SelectCorpsNo, m_SelectCorpsNoReq);
    m_SelectCorpsNo = m_SelectCorpsNoReq;
    if (Corps().HasLeader()) DeckEditCorps::ActiveNo(m_EditType) = m_SelectCorpsNo;
    m_DeckEditForm->m_UnitScrollOutReq = m_SaveCorpsReqReserve = true;
    SetPanelsActive(false);
    ChangeCorps(next);
    right ? m_DeckEditForm->StartRightScrollOut() : m_DeckEditForm->StartLeftScrollOut();
    CountPowerUp(Corps().Recount());
}

void MenuDeckEdit2::ContScroll() {
    if (!m_DeckEditForm->m_UnitScrollOutReq || !m_DeckEditForm->IsEndScroll()) return;
    m_DeckEditForm->m_UnitScrollOutReq = false;
    m_ChangeCorpsFg = true;
    SetPanelsActive(true);
}
// After a scroll the other page is the one that is shown; without one both are read anew.
void MenuDeckEdit2::ChangeShownPage() {
    const eScrollVec way = std::exchange(m_ScrollVec, eScrollVec::NONE);
    if (way != eScrollVec::NONE) m_DispCorpForm = way == eScrollVec::LEFT;
    for (int32_t page : {0, 1})
        if (way == eScrollVec::NONE || page != m_DispCorpForm) ChangeCorps(page);
}
void MenuDeckEdit2::ContReload() {
    if (!std::exchange(m_ChangeCorpsFg, false)) return;
    m_DeckEditForm->SetCorpsData();
    ChangeShownPage();
    SetUnitPanelDispActive(1 - m_DispCorpForm, false);
}

void MenuDeckEdit2::ContStatusWindow() {
    auto* window = MenuUiStatusUnit::Instance();
    const bool open = window && window->IsOpen();
    if (open && !CloseStatus) {
        const auto show = [this](bool shown) {
            m_DeckEditForm->SetDispActive(shown);
            SetUnitPanelDispActive(m_DispCorpForm, shown);
        };
        show(false);
        CloseStatus = [show] { show(true); };
    } else if (!open && CloseStatus) {
        std::exchange(CloseStatus, {})();
    }
}

// --- Saving while the screen goes on

bool MenuDeckEdit2::ContAccessSaveCorps() {
    if (!m_SaveCorpsReq) return false;
    if (m_CntSaveCorps == 0) {
        if (m_EditType != DeckEditType::RAID && Corps().HasLeader())
            DeckEditCorps::ActiveNo(m_EditType) = m_SelectCorpsNo;
        if (m_EditType == DeckEditType::STORY) ComCreate<DeckEditSetCorpsCom>();
        if (m_EditType == DeckEditType::RAID) ComCreate<MenuRaidOrgCorpsEditRaidCorpsCom>();
        if (m_EditType == DeckEditType::TOWER) ComCreate<TowerDeckEditSetCorpsCom>();
    }
    if (m_CntSaveCorps < INT32_MAX) ++m_CntSaveCorps;
    if (!IsComReady()) return true;
    m_SaveCorpsReq = false;
    m_CntSaveCorps = 0;
    DeckEditCorps::SelectNo(m_EditType) = DeckEditCorps::ActiveNo(m_EditType);
    BackUpCorpsData();
    SetPanelsActive(true);
    return false;
}
