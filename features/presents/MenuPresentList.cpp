#include "features/presents/MenuPresentList.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "engine/canvas/ScrollArea.h"
#include "features/presents/PresentLayoutForm.h"
#include "features/presents/PresentPanelForm.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

// --- The stack

void MenuPresentListStack::ComInsert() {
    auto com = ComCreate<GetPresentListAccessCom>();
    com->SetParam(m_BoxKind);
    com->SetFunc = Late(this, [this](auto& list) {
        SetPresentDataListFunc(list);
        comCompFlg = true;
    });
}
void MenuPresentListStack::MenuInsert() {
    if (GameSceneBase::ChkErrorPage() || !comCompFlg) return;
    CreateHeaderAndBar(*this);
    SetMenuFunc(MenuCreate<MenuPresentList>());
}

// --- Setting up

void MenuPresentList::ResInsert() {
    m_PresentLayoutRes = ResCreate<PresentLayoutRes>();
    m_PresentPanelRes = ResCreate<GlowingRowsRes>();
    m_PresentPanelRes->Setup("Layout/ms_present/sub_ms_present_panel_layout_root", PANEL_CACHE_COUNT_MAX);
    m_CardILayoutRes = ResCreate<CardILayoutRes>();
    m_CardILayoutRes->Setup(CardILayoutBase::LAYOUT_PATH, PANEL_CACHE_COUNT_MAX);
    m_CardItemLayoutRes = ResCreate<CardILayoutRes>();
    m_CardItemLayoutRes->Setup(CardItemFace::LAYOUT_PATH, PANEL_CACHE_COUNT_MAX);
}

void MenuPresentList::FormInsert() {
    JobAdd(&MenuPresentList::JobExec);
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::PRESENT, false);
        header->PushBackHomeEvent = Late(this, &MenuPresentList::GoBackHome);
    }
    m_PresentLayoutForm = FormCreate<PresentLayoutForm>();
    auto& form = *m_PresentLayoutForm;
    form.Setup(m_PresentLayoutRes);
    form.SelectGet = Late(this, &MenuPresentList::SelectPresentGet);
    form.AllGet = Late(this, &MenuPresentList::AllPresentGet);
    form.ItemAllGet = Late(this, &MenuPresentList::ItemRewardGet);
    form.TabChangeFunc = Late(this, &MenuPresentList::TabChange);
    form.OpenSortWindowFunc = OpenSortWindowFunc;
    form.PresentSaleAct = SetPresentDataListSaleFunc;
    form.ChangeSort = ChangeSort;
    form.m_TabType = NowTabType;
    form.m_PresentList = m_PresentDataList;
    for (size_t i = 0; i < PANEL_CACHE_COUNT_MAX; ++i) SetUpRow(i);
    SetUpList();
    m_JobMode = JOB_MODE::LIST_ADD;
}

void MenuPresentList::SetUpRow(size_t i) {
    auto row = FormCreate<PresentPanelForm>();
    auto& part = *m_PresentPanelRes->m_UiObject[i];
    row->Setup(&part, m_PresentPanelRes->m_EffectObj[i]);
    if (i < m_PresentDataList.size()) row->SetPresentData(m_PresentDataList[i]);
    auto chara = FormCreate<CardILayoutForm>();
    chara->SetLayout(m_CardILayoutRes, static_cast<int32_t>(i));
    auto item = FormCreate<CardItemLayoutForm>();
    item->SetLayout(m_CardItemLayoutRes->UiObject()[i]);
    part.SetAddLayout("res_card_i", chara->RootLayout());
    part.SetAddLayout("res_card_item", item->RootLayout(), "temp_res_card_item");
    row->SetCards(chara, item);
    row->PresentGetComStartFunc = Late(this, [this](int64_t id) { PresentGetComStart(id); });
    row->UnitNotGetFunc = Late(this, &MenuPresentList::NotGetUnit);
    row->CheckBoxChangeFunc = Late(this, &MenuPresentList::SetCheckChange);
    row->LoopAnimStartKeySyncFunc = Late(this, &MenuPresentList::LoopAnimStartKeySync);
    row->PushReceivedBtnFunc = Late(this, &MenuPresentList::SetAllBtnEnableTouch);
    m_PresentPanelForm.push_back(row);
}

void MenuPresentList::SetUpList() {
    auto& area = *m_PresentLayoutRes->m_UiObject[PresentLayoutRes::eLayoutAnchorPos::fc];
    m_UiScrollList = UiScrollList::Create(area.UguiRuntime(), area.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    auto next = [self = Ref(this)] { return self ? self->GetPresentPanelForm() : nullptr; };
    m_UiScrollList->Initialize<PresentPanelCell>(PANEL_CACHE_COUNT_MAX, SIDE_LINE_UP, 0, 0, 0, 0,
                                                 PresentPanelCell::PresentArgument{next});
    if (auto* bar = m_UiScrollList->ScrollRect()->m_HorizontalBar.Get()) bar->Owner()->SetActive(false);
}
PresentPanelForm* MenuPresentList::GetPresentPanelForm() {
    const auto next = static_cast<size_t>(m_NowSetPanelIndex);
    if (next >= m_PresentPanelForm.size()) return nullptr;
    ++m_NowSetPanelIndex;
    return m_PresentPanelForm[next];
}

void MenuPresentList::Destroy() {
    m_BackKey.Clear();
    m_BarsOff.Set(false);
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    m_UiScrollList = nullptr;
    MenuBase::Destroy();
}
void MenuPresentList::GoBackHome() {
    if (m_PresentLayoutForm) m_PresentLayoutForm->SetOutAnim();
    for (auto& row : m_PresentPanelForm) row->Play("s_02", "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The list

void MenuPresentList::JobExec() {
    switch (m_JobMode) {
        case JOB_MODE::LIST_ADD:
            return ContListAdd();
        case JOB_MODE::PANEL_ANIM:
            return ContPanelAnim();
        case JOB_MODE::PRESENT_GET_RESULT:
            if (!IsLayoutActive() || !IsComReady()) return;
            m_UiScrollList->SetEnableScrollV(true);
            SetRowsActive(true);
            m_JobMode = JOB_MODE::LIST_ADD;
            return;
        case JOB_MODE::CHARA_MAX_CHARGE_COM:
            return ContCharge();
        default:
            return;
    }
}

void MenuPresentList::ShowItems() {
    m_UiScrollList->SetItemList(
        static_cast<int32_t>(m_PresentDataList.size()),
        [self = Ref(this)](int32_t i) -> ScrollValue {
            if (!self || static_cast<size_t>(i) >= self->m_PresentDataList.size()) return {};
            return self->m_PresentDataList[static_cast<size_t>(i)];
        },
        true);
}

void MenuPresentList::ContListAdd() {
    if (m_ListStep == eListStep::LOAD) {
        if (m_UiScrollList->ContLoadMain()) m_ListStep = eListStep::SET_ITEM;
        return;
    }
    if (!SceneHome::IsSeen()) return;
    m_PresentLayoutForm->PresentCount(NotReceivedNum);
    m_PresentLayoutForm->PanelSortAndFilterEnd(NotReceivedNum, NotReceivedItemNum);
    m_PresentLayoutForm->SetSelectGetBtnActive(m_CheckNum > 0);
    ShowItems();
    m_PresentLayoutForm->SetScrollText(
        !m_PresentDataList.empty()
            ? ""
            : ComMes(NowTabType == eTabType::GET ? common_NoPresentsReceived : common_NoPresents));
    if (!m_TabChangeFlg)
        for (auto& row : m_PresentPanelForm) row->Play("s_00", "s_00");
    if (!m_GetComFlg) SetAllBtnEnableTouch(true);  // the list took the press that had put them off
    m_ScrAnimPanelIndex = 0;
    m_JobMode = JOB_MODE::PANEL_ANIM;
}
void MenuPresentList::ContPanelAnim() {
    m_PresentPanelForm[m_ScrAnimPanelIndex]->Play("s_00", "e_00");
    if (++m_ScrAnimPanelIndex < m_PresentPanelForm.size()) return;
    m_TabChangeFlg = false;
    m_JobMode = JOB_MODE::FINISH;
}

void MenuPresentList::SetPresentDataList(PresentList dataList, int32_t alliment) {
    m_PresentDataList = std::move(dataList);
    if (m_PresentLayoutForm) m_PresentLayoutForm->m_PresentList = m_PresentDataList;
    for (int64_t id : std::exchange(m_ChkPresentIdList, {})) {
        auto marked = std::ranges::find(m_PresentDataList, id, [](auto& present) { return present->userPresentId; });
        if (marked != m_PresentDataList.end() && !std::exchange((*marked)->checkFlg, true)) ++m_CheckNum;
    }
    m_AlignmentSequence = alliment;
}
void MenuPresentList::SetPresentDataReloadList(PresentList dataList, int32_t alliment) {
    m_ChkPresentIdList.clear();
    m_CheckNum = 0;
    SetPresentDataList(std::move(dataList), alliment);
    ShowItems();
    SetAllBtnEnableTouch(true);
    EndRequest();
}
void MenuPresentList::SetFilterData() {
    if (!m_PresentLayoutForm) return;
    m_PresentLayoutForm->PresentCount(NotReceivedNum);
    m_PresentLayoutForm->PanelSortAndFilterEnd(NotReceivedNum, NotReceivedItemNum);
    m_JobMode = JOB_MODE::LIST_ADD;
}

void MenuPresentList::TabChange(eTabType tabType) {
    for (auto& row : m_PresentPanelForm) row->Play("st_wait", "st_wait");
    m_TabChangeFlg = true;
    TabChangeFunc(tabType);
}

// --- Marks and buttons

void MenuPresentList::SetCheckChange(bool on) {
    m_CheckNum = std::max(m_CheckNum + (on ? 1 : -1), 0);
    if (m_CheckNum == (on ? 1 : 0)) m_PresentLayoutForm->SetSelectGetBtnActive(on);
}
void MenuPresentList::PanelCheckReset() {
    for (auto& present : m_PresentDataList) present->checkFlg = false;
    m_CheckNum = 0;
}
void MenuPresentList::PanelCheckFlgReset() {
    PanelCheckReset();
    m_UiScrollList->ForceUpdateCells();
    m_PresentLayoutForm->SetSelectGetBtnActive(false);
    m_JobMode = JOB_MODE::LIST_ADD;
}

void MenuPresentList::SetAllBtnEnableTouch(bool enable) {
    m_PresentLayoutForm->SetBtnEnableTouch(enable);
    if (enable) {
        m_PresentLayoutForm->SetSelectGetBtnActive(m_CheckNum > 0);
        m_PresentLayoutForm->PanelSortAndFilterEnd(NotReceivedNum, NotReceivedItemNum);
    }
    for (auto& row : m_PresentPanelForm) row->SetBtnEnableTouch(enable);
    m_BarsOff.Set(!enable);
}
void MenuPresentList::SetRowsActive(bool active) {
    for (auto& row : m_PresentPanelForm) row->SetActive(active);
}
void MenuPresentList::LoopAnimStartKeySync() { GlowingRow::LoopAnimStartKeySync(m_PresentPanelForm); }
bool MenuPresentList::IsLayoutActive() const { return m_PresentLayoutForm && m_PresentLayoutForm->IsActive(); }
