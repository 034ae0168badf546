#include "features/presents/MenuPresent2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/presents/MenuPresentList.h"
#include "features/presents/PresentCapacity.h"
#include "features/presents/PresentSortLayoutForm.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

void MenuPresentStack::MenuInsert() {
    if (GameSceneBase::ChkErrorPage()) return;
    CreateHeaderAndBar(*this);
    MenuCreate<MenuPresent2>()->m_PresentBoxKind = m_BoxKind;
}

// --- The box opens and closes

namespace {
// The choice lasts as long as the box is open.
void ResetOptions() {
    GameOption::m_PresentFilter = GameOption::m_PresentRarity = GameOption::m_PresentOrder = 0;
    GameOption::ContSave();
}
}  // namespace

void MenuPresent2::ResInsert() {
    ResetOptions();
    m_FilterData = New<FilterData>();
}
void MenuPresent2::FormInsert() {
    m_ChatHidden.Set(true);
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    JobAdd(&MenuPresent2::JobExec);
    m_JobMode = JOB_MODE::PRESENT_LIST_INIT_WAIT;
}
void MenuPresent2::Destroy() {
    ResetOptions();
    MenuBase::Destroy();
}

void MenuPresent2::SetMenuPresentList(Ptr<MenuPresentList> menu) {
    if (!m_PresentDataList) return;
    m_MenuPresentList = menu;
    auto& list = *menu;
    list.m_BoxKind = m_PresentBoxKind;
    list.NowTabType = m_TabType;
    list.SetPresentDataListFunc = Late(this, &MenuPresent2::Received);
    list.SetPresentDataListSaleFunc = Late(this, &MenuPresent2::SetPresentDataBySale);
    list.TabChangeFunc = Late(this, &MenuPresent2::TabChange);
    list.SetGetTypeFunc = Late(this, [this](eNoGetType type) { m_RewardAllGetFlg = type; });
    list.OpenSortWindowFunc = Late(this, &MenuPresent2::SortFilterWindowOpen);
    list.NotGetPresentFunc = Late(this, &MenuPresent2::NotGetPresent);
    list.GetPresentListFunc = Late(this, &MenuPresent2::GetPresentListCom);
    list.ChangeSort = Late(this, &MenuPresent2::ChangeFilter);
    ShowTab();
}

// --- The presents

std::shared_ptr<MenuPresent2::sPresentData> MenuPresent2::PresentDataConversion(
    const NetHomeGetPresent::sPresentList& record) {
    const auto small = [](int32_t value) { return static_cast<int16_t>(value); };
    sPresentData data{.userPresentId = record.userPresentId,
                      .sendDt = record.sendDt,
                      .limitDt = record.limitDt,
                      .messageId = ParseInt(record.messageId).value_or(-1),
                      .param1 = record.param1,
                      .param2 = record.param2,
                      .param3 = record.param3,
                      .kind = small(record.kind),
                      .value = record.value,
                      .count = record.count,
                      .recevedFlg = small(record.recevedFlg)};
    if (record.kind == eRewardKind::CHARA) {
        data.levelMax = small(record.levelMax), data.level = small(record.level);
        data.awaken = small(record.awaken), data.transcends = small(record.transcends);
    }
    return std::make_shared<sPresentData>(std::move(data));
}

void MenuPresent2::Fill(const Records& presentList) {
    m_PresentDataList.emplace(), m_GetDataList.emplace();
    for (auto& record : presentList) {
        auto present = PresentDataConversion(record);
        (present->recevedFlg == 1 ? m_GetDataList : m_PresentDataList)->push_back(present);
    }
    NotReceivedNum = static_cast<int32_t>(m_PresentDataList->size());
    NotReceivedItemNum = PresentRules::CountItems(*m_PresentDataList);
}
void MenuPresent2::PresentInfoReset() {
    for (auto& present : *m_PresentDataList) present->checkFlg = false;
}

void MenuPresent2::SetPresentDataBySale(const Records& presentList) {
    Fill(presentList);
    ShowTab();
}
void MenuPresent2::ReloadPresentDataList(const Records& presentList) {
    Fill(presentList);
    MenuMan::MenuStackPop();
    PresentInfoReset();
    if (!m_MenuPresentList) return;
    m_MenuPresentList->NotReceivedNum = NotReceivedNum;
    m_MenuPresentList->NotReceivedItemNum = NotReceivedItemNum;
    m_MenuPresentList->SetPresentDataReloadList(*m_PresentDataList, m_FilterData->alignmentSequence);
    m_JobMode = JOB_MODE::IDLE;
}

// --- What the list shows of them

void MenuPresent2::ShowTab() { m_TabType == eTabType::GET ? FilterSet() : ChangeFilter(); }
void MenuPresent2::ShowList(PresentList list) {
    if (!m_MenuPresentList) return;
    m_MenuPresentList->NotReceivedNum = NotReceivedNum;
    m_MenuPresentList->NotReceivedItemNum = NotReceivedItemNum;
    m_MenuPresentList->SetPresentDataList(std::move(list), m_FilterData->alignmentSequence);
    m_MenuPresentList->SetFilterData();
}

void MenuPresent2::ChangeFilter() {
    PresentList view = PresentRules::GetSortPresentList(*m_PresentDataList);
    if (m_MenuPresentList) m_MenuPresentList->PanelCheckReset();
    PresentInfoReset();
    NotReceivedNum = static_cast<int32_t>(view.size());
    NotReceivedItemNum = PresentRules::CountItems(view);
    ShowList(std::move(view));
}
void MenuPresent2::FilterSet() {
    NotReceivedNum = static_cast<int32_t>(PresentRules::GetSortPresentList(*m_PresentDataList).size());
    ShowList(PresentRules::FilterList(m_TabType == eTabType::GET ? *m_GetDataList : *m_PresentDataList, *m_FilterData));
}

void MenuPresent2::TabChange(eTabType tab) {
    m_TabType = tab;
    m_MenuPresentList->NowTabType = tab;
    m_MenuPresentList->PanelCheckReset();
    ShowTab();
}

void MenuPresent2::SortFilterWindowOpen() {
    MenuMan::MenuStackPush(New<MenuPresentSortStack>(Late(this, [this](Ptr<MenuPresentSort> menu) {
        m_MenuPresentSort = menu;
        menu->FilterChange = Late(this, &MenuPresent2::SetFilter);
        menu->GetFilterDataFunc = Late(this, [this] { return m_FilterData; });
        m_JobMode = JOB_MODE::SORT;
    })));
}
void MenuPresent2::SetFilter(Ptr<FilterData> filterData) {
    m_FilterData = std::move(filterData);
    PresentInfoReset();
    FilterSet();
}

void MenuPresent2::GetPresentListCom() {
    m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;  // what was asked for has come to nothing
    m_JobMode = JOB_MODE::PRESENT;
    MenuMan::MenuStackPush(
        New<GetPresentListAccessComStack>(Late(this, &MenuPresent2::ReloadPresentDataList), m_PresentBoxKind));
}

// --- What follows a receive: the rewards, whom the player has not met yet, opened quests, and what stayed in the box

MenuRewardGetWindow::RewardList MenuPresent2::RewardRows(const Rewards& rewardList) {
    MenuRewardGetWindow::RewardList rows;
    for (auto& reward : rewardList) MenuRewardGetWindow::AddReward(rows, reward);
    return rows;
}

void MenuPresent2::Received(const Records& presentList, const Rewards& rewardList) {
    Fill(presentList);
    m_RewardList = rewardList;
    MenuRewardGetWindowStack::Open(RewardRows(m_RewardList), Late(this, &MenuPresent2::RewardGetWindowClose),
                                   "img_c_win_hd_06");
    m_BarsOff.Set(true);
    m_JobMode = JOB_MODE::DISP_DIALOG;
    ShowTab();
}

void MenuPresent2::RewardGetWindowClose() {
    m_BarsOff.Set(false);
    if (!m_MenuPresentList) return;
    m_MenuPresentList->PanelCheckReset();
    m_MenuPresentList->SetGetComFlg(false);
    auto met = MenuGachaNewCardGetStack::NewOnes(m_RewardList);
    if (met.empty()) return OpenQuestUnlock();
    MenuMan::MenuStackPush(New<MenuGachaNewCardGetStack>(std::move(met), Late(this, &MenuPresent2::OpenQuestUnlock)));
}
void MenuPresent2::OpenQuestUnlock() {
    auto opened = MenuCharaQuestUnlockDialogStack::IdsOf(m_RewardList);
    if (opened.empty()) return RewardGetDialogRender();
    MenuMan::MenuStackPush(
        New<MenuCharaQuestUnlockDialogStack>(std::move(opened), Late(this, &MenuPresent2::RewardGetDialogRender)));
}

void MenuPresent2::RewardGetDialogRender() {
    const eNoGetType outcome = m_RewardAllGetFlg;
    m_JobMode = JOB_MODE::IDLE;
    if (outcome == eNoGetType::RECEIVE_ALL_ITEMS) return;
    if (outcome == eNoGetType::PARTIALLY_UNRECEIVED) {
        Tell(ComMes(common_RewardsLeftBehind));
    } else if (outcome == eNoGetType::EXTEND_GET_NOT_ALL && PresentCapacity::CanExtend()) {
        PresentCapacity::Offer(this, Late(this, &MenuPresent2::OfferEnded), m_MenuPresentList->GetPresentCount());
    } else {
        return NotGetPresent();
    }
    m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;
}
void MenuPresent2::NotGetPresent() {
    m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;  // it is told now
    if (!PresentCapacity::CanExtend()) return PresentCapacity::TellFull(PresentCapacity::eClose::TOUCH);
    PresentCapacity::Offer(this, Late(this, &MenuPresent2::OfferEnded));
}
void MenuPresent2::OfferEnded(bool bought) {
    if (bought) m_JobMode = JOB_MODE::CHARA_MAX_CHARGE_COM;
}

// After an extension.
void MenuPresent2::RetryLeftOver() {
    if (!m_MenuPresentList || !m_MenuPresentList->IsLayoutActive()) return;
    m_JobMode = JOB_MODE::IDLE;
    bool started = false;
    if (m_MenuPresentList->NotGetCardGetComStart(started) || started) return;
    if (PresentCapacity::CanExtend()) return NotGetPresent();
    PresentCapacity::TellFull(PresentCapacity::eClose::OK);
}

void MenuPresent2::JobExec() {
    switch (m_JobMode) {
        case JOB_MODE::PRESENT_LIST_INIT_WAIT:
            m_JobMode = JOB_MODE::PRESENT;
            MenuMan::MenuStackPush(New<MenuPresentListStack>(Late(this, &MenuPresent2::SetMenuPresentList),
                                                             Late(this, &MenuPresent2::Fill), m_PresentBoxKind));
            return;
        case JOB_MODE::SORT:
            if (m_MenuPresentSort && m_MenuPresentSort->JobMode() != MenuPresentSort::JOB_MODE::FINISH) return;
            MenuMan::MenuStackPop();
            m_JobMode = JOB_MODE::PRESENT;
            return;
        case JOB_MODE::CHARA_MAX_CHARGE_COM:
            return RetryLeftOver();
        default:
            return;
    }
}
