#include "features/presents/MenuPresent2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/presents/MenuPresentList.h"
#include "features/presents/PresentCapacity.h"
#include "features/presents/PresentSortLayoutForm.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "framework/screen/MenuMan.h"
#include "game/GameDefine.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Dialog = GameUiDialogMain;
using Btn = eUiBtnType_;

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
    if (auto* bar = HomeBottomButton::Instance()) bar->SetChatLayoutVisible(false);
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    JobAdd(&MenuPresent2::JobExec);
    m_JobMode = JOB_MODE::PRESENT_LIST_INIT_WAIT;
}
bool MenuPresent2::IsFinish() {
    if (GameSceneBase::ChkErrorPage()) m_JobMode = JOB_MODE::FINISH;
    if (m_JobMode != JOB_MODE::FINISH) return false;
    ResetOptions();
    return true;
}

void MenuPresent2::SetMenuPresentList(Ptr<MenuPresentList> menu) {
    if (!m_PresentDataList) return;
    m_MenuPresentList = menu;
    auto& list = *menu;
    list.m_BoxKind = m_PresentBoxKind;
    list.NowTabType = m_TabType;
    Ref<MenuPresent2> self = this;
    const auto call = [self](void (MenuPresent2::*act)()) {
        return [self, act] {
            if (self) (self->*act)();
        };
    };
    list.SetPresentDataListFunc = [self](auto& presents, auto& rewards) {
        if (self) self->SetPresentDataList(presents, rewards);
    };
    list.SetPresentDataListSaleFunc = [self](auto& presents) {
        if (self) self->SetPresentDataBySale(presents);
    };
    list.TabChangeFunc = [self](eTabType tab) {
        if (self) self->TabChange(tab);
    };
    list.SetGetTypeFunc = [self](eNoGetType type) {
        if (self) self->m_RewardAllGetFlg = type;
    };
    list.OpenSortWindowFunc = call(&MenuPresent2::SortFilterWindowOpen);
    list.NotGetPresentFunc = call(&MenuPresent2::NotGetPresent);
    list.GetPresentListFunc = call(&MenuPresent2::GetPresentListCom);
    list.ChangeSort = call(&MenuPresent2::ChangeFilter);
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

void MenuPresent2::SetPresentDataList(const Records& presentList) { Fill(presentList); }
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
    MenuMan::MenuStackPush(New<MenuPresentSortStack>([self = Ref(this)](Ptr<MenuPresentSort> menu) {
        if (!self) return;
        self->m_MenuPresentSort = menu;
        menu->FilterChange = [self](Ptr<FilterData> filterData) {
            if (self) self->SetFilter(std::move(filterData));
        };
        menu->GetFilterDataFunc = [self] { return self ? self->m_FilterData : nullptr; };
        self->m_JobMode = JOB_MODE::SORT;
    }));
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
    for (auto& reward : rewardList) {
        auto row =
            std::ranges::find_if(rows, [&](auto& one) { return one.kind == reward.kind && one.value == reward.value; });
        if (row != rows.end()) {
            row->count += reward.count;
            continue;
        }
        rows.push_back(
            {reward.kind, reward.value, reward.count, reward.levelMax, reward.level, reward.awaken, reward.transcends});
    }
    return rows;
}

void MenuPresent2::SetPresentDataList(const Records& presentList, const Rewards& rewardList) {
    Fill(presentList);
    m_RewardList = rewardList;
    MenuRewardGetWindowStack::Open(RewardRows(m_RewardList), Late(this, &MenuPresent2::RewardGetWindowClose),
                                   "img_c_win_hd_06");
    if (auto* header = HomeResource::Instance()) header->SetActive(false);
    m_JobMode = JOB_MODE::DISP_DIALOG;
    ShowTab();
}

void MenuPresent2::RewardGetWindowClose() {
    if (auto* header = HomeResource::Instance()) header->SetActive(true);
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
        Dialog::Instance()->SetDispDialogOk(Dialog::eDialogSize::SIZE_S, GameMessage::GetComMes(730));
        m_JobMode = JOB_MODE::PARTIALLY_UNRECEIVED;
    } else if (outcome == eNoGetType::EXTEND_GET_NOT_ALL && PresentCapacity::CanExtend()) {
        Dialog::Instance()->SetDispDialogYesNo(
            Dialog::eDialogSize::SIZE_M,
            GameMessage::GetComMes(914, {m_MenuPresentList->GetPresentCount(), GameDefine::CharacterNeedMagicStone(),
                                         GameUser::AllStone()}),
            {}, GameMessage::GetComMes(905));
        m_JobMode = JOB_MODE::CARD_UNRECEIVED;
    } else {
        return NotGetPresent();
    }
    m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;
}
void MenuPresent2::NotGetPresent() {
    m_RewardAllGetFlg = eNoGetType::RECEIVE_ALL_ITEMS;  // it is told now
    if (!PresentCapacity::CanExtend()) {
        PresentCapacity::TellFull(PresentCapacity::eClose::TOUCH);
        m_JobMode = JOB_MODE::CHARA_FRAME_MAX;
        return;
    }
    PresentCapacity::AskExtension();
    m_JobMode = JOB_MODE::CARD_UNRECEIVED;
}

// After an extension.
void MenuPresent2::RetryLeftOver() {
    if (!m_MenuPresentList || !m_MenuPresentList->IsLayoutActive()) return;
    m_JobMode = JOB_MODE::IDLE;
    bool started = false;
    if (m_MenuPresentList->NotGetCardGetComStart(started) || started) return;
    if (PresentCapacity::CanExtend()) return NotGetPresent();
    PresentCapacity::TellFull(PresentCapacity::eClose::OK);
    m_JobMode = JOB_MODE::CHARA_FRAME_MAX;
}

void MenuPresent2::JobExec() {
    switch (m_JobMode) {
        case JOB_MODE::PRESENT_LIST_INIT_WAIT:
            m_JobMode = JOB_MODE::PRESENT;
            MenuMan::MenuStackPush(New<MenuPresentListStack>(
                [self = Ref(this)](Ptr<MenuPresentList> menu) {
                    if (self) self->SetMenuPresentList(std::move(menu));
                },
                [self = Ref(this)](auto& presents) {
                    if (self) self->SetPresentDataList(presents);
                },
                m_PresentBoxKind));
            return;
        case JOB_MODE::SORT:
            if (m_MenuPresentSort && m_MenuPresentSort->JobMode() != MenuPresentSort::JOB_MODE::FINISH) return;
            MenuMan::MenuStackPop();
            m_JobMode = JOB_MODE::PRESENT;
            return;
        case JOB_MODE::CHARA_MAX_CHARGE_COM:
            return RetryLeftOver();
        case JOB_MODE::PARTIALLY_UNRECEIVED:
        case JOB_MODE::CARD_UNRECEIVED:
        case JOB_MODE::CHARA_MAX_EXTENTION_CHECK:
        case JOB_MODE::CHARA_FRAME_MAX:
        case JOB_MODE::SHOP_TRANSITION:
            return AnswerDialog(Dialog::Instance()->GetDialogBtnTypeWithClose());
        default:
            return;
    }
}

void MenuPresent2::AnswerDialog(eUiBtnType answer) {
    if (answer == Btn::None) return;
    const JOB_MODE asked = m_JobMode;
    if (asked == JOB_MODE::CHARA_MAX_EXTENTION_CHECK) {
        if (answer == Btn::Btn00) return PresentCapacity::ShowLegalNotice();
        if (answer == Btn::Close) return;  // of that notice
    }
    m_JobMode = JOB_MODE::IDLE;
    if (answer != Btn::Yes) return;
    if (asked == JOB_MODE::CARD_UNRECEIVED) {
        m_JobMode = PresentCapacity::AskPay() == PresentCapacity::ePay::SHOP ? JOB_MODE::SHOP_TRANSITION
                                                                             : JOB_MODE::CHARA_MAX_EXTENTION_CHECK;
    } else if (asked == JOB_MODE::CHARA_MAX_EXTENTION_CHECK) {
        PresentCapacity::Charge();
        m_JobMode = JOB_MODE::CHARA_MAX_CHARGE_COM;
    } else if (asked == JOB_MODE::SHOP_TRANSITION) {
        PresentCapacity::GoToShop();
    }
}
