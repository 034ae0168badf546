#include "features/batting/menu/DiruzorOrizivStartConfirm.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"
#include "ui/Ask.h"
#include "ui/DiruzorOrizivUtil.h"

using Btn = eUiBtnType_;
using Mgr = DiruzorOrizivMgr;
using Tickets = DiruzorOrizivTicketInfo;
using WindowForm = DiruzorOrizivWindowForm;

// --- Tickets

Tickets::DiruzorOrizivTicketInfo(int32_t battingId) {
    auto* course = Mgr::GetBattingInfoList(battingId);
    if (!course) return;
    AddUseItemInfo(course->useItemId, course->useCount);
    AddUseItemInfo(course->useItemId2, course->useCount2);
}
void Tickets::AddUseItemInfo(int32_t itemId, int32_t useNum) {
    if (itemId < 1) return;
    m_ItemInfoList.push_back(
        {itemId, useNum, GameUser::GetOwnerItemNumFromDbId(itemId), DiruzorOrizivUtil::GetItemName(itemId)});
}
int32_t Tickets::GetUseItemIdx() const {
    const auto found = std::ranges::find_if(m_ItemInfoList, [](auto& item) { return item.have_num >= item.use_num; });
    return found == m_ItemInfoList.end() ? -1 : static_cast<int32_t>(found - m_ItemInfoList.begin());
}
const Tickets::ItemInfo* Tickets::Shown() const {
    return m_ItemInfoList.empty() ? nullptr : &m_ItemInfoList[static_cast<size_t>(std::max(GetUseItemIdx(), 0))];
}

// --- A window

void WindowForm::ContRelease() {
    for (auto& card : m_CardItemBuf) card.Release();
    m_CardItemBuf.clear();
    HomeWindowForm::ContRelease();
}
bool WindowForm::IsFilled() const {
    return std::ranges::all_of(m_CardItemBuf, [](auto& card) { return card.IsReady(); });
}
void WindowForm::AddCard(const std::string& place, int32_t kind, int32_t value) {
    m_CardItemBuf.emplace_back().Load();
    m_Shown.push_back({place, kind, value});
}
void WindowForm::FillList() {
    for (size_t i = 0; i < m_CardItemBuf.size(); ++i) {
        m_CardItemBuf[i].AddTo(Window(), m_Shown[i].place);
        m_CardItemBuf[i].Show(m_Shown[i].kind, m_Shown[i].value);
    }
}
void WindowForm::SetCourse(int32_t text) {
    Window().SetText(
        text, ComMes(common_DiruzorOriziv_Course, {Mgr::GetCourseName(Mgr::GetBattingInfoList(Mgr::PlayBattingId()))}));
    Window().SetTextureSlice("img_m_event_bat_mode_label_01",
                             "img_m_event_bat_mode_label_0" + ToText(Mgr::GetPlayCourseLevel() + 1));
}

// --- The challenge begins

namespace {
class DiruzorOrizivStartBattingCom : public CommandCom<NetBattingStartBatting> {
public:
    explicit DiruzorOrizivStartBattingCom(int32_t battingId) : CommandCom({.battingId = battingId}) {
        m_TellsRefusal = false;
    }
    void OnSucceeded() override {
        ApplyReply(m_DecodeData);  // the ticket is gone before anybody hears of it
        CommandCom::OnSucceeded();
    }
};

class DiruzorOrizivStartConfirmMenu : public DiruzorOrizivScreen {
public:
    void FormInsert() override {
        Req(m_Asks ? &DiruzorOrizivStartConfirmMenu::md_StartConfirm
                   : &DiruzorOrizivStartConfirmMenu::md_ComStartBatting);
    }
    void ContRelease() override { m_ActMode.ForceExit(); }
    int32_t m_SelectBattingId = 0;
    bool m_Asks = true;
    DiruzorOrizivStartConfirmMenuStack::OnExit m_OnExit;
    Ref<MenuStackBase> m_Stack;

private:
    void md_StartConfirm(int32_t act) {
        if (act == ActMode::ACT_INIT) StartConfirm_Init();
    }
    void StartConfirm_Init();
    void md_ComStartBatting(int32_t act);
    void md_EventClosed(int32_t act);
    void Answered(eUiBtnType answer) {
        answer == Btn::Yes ? Req(&DiruzorOrizivStartConfirmMenu::md_ComStartBatting) : Exit(false);
    }
    void Exit(bool start) {
        if (auto exit = std::exchange(m_OnExit, nullptr)) exit(start);
        MenuMan::MenuStackPop(std::exchange(m_Stack, nullptr));
    }
    Ptr<DiruzorOrizivStartBattingCom> m_ComStartBatting;
    int32_t m_SubMode = 0;
};

void DiruzorOrizivStartConfirmMenu::StartConfirm_Init() {
    using Self = DiruzorOrizivStartConfirmMenu;
    auto* course = Mgr::GetBattingInfoList(m_SelectBattingId);
    const std::string name = Mgr::GetCourseName(course);
    const Tickets tickets(m_SelectBattingId);
    const auto& items = tickets.m_ItemInfoList;
    const int32_t use = tickets.GetUseItemIdx();
    if (course && course->firstFlg != 0)
        return Ask(
            {.size = eDialogSize::SIZE_M,
             .text = ComMes(common_CourseFirstFree, {name, items.empty() ? ""
                                                           : use < 0     ? items.back().item_name
                                                                         : items[static_cast<size_t>(use)].item_name}),
             .header = "img_c_win_hd_01"},
            this, &Self::Answered);
    if (use >= 0) {
        const auto& item = items[static_cast<size_t>(use)];
        return Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogUse(eRewardKind::ITEM, item.item_id, item.use_num,
                                        ComMes(common_CourseConfirm, {item.item_name, item.use_num, name}), "",
                                        "img_c_win_hd_01");
            },
            this, &Self::Answered);
    }
    const std::string missing =
        items.size() > 1 ? ComMes(common_CourseNeedsEitherTicket,
                                  {items[0].item_name, items[0].use_num, items[1].item_name, items[1].use_num})
        : items.empty()  ? ComMes(common_DiruzorOriziv_Practice_Lacking)
                         : ComMes(common_CourseNeedsTicket, {items[0].item_name, items[0].use_num});
    Ask({.size = eDialogSize::SIZE_M, .text = missing, .buttons = eAsk::OK}, this, [this](eUiBtnType) { Exit(false); });
}

void DiruzorOrizivStartConfirmMenu::md_ComStartBatting(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        Mgr::SetPracticeMode(false);
        m_ComStartBatting = New<DiruzorOrizivStartBattingCom>(m_SelectBattingId);
        ComAdd(m_ComStartBatting);
    } else if (act == ActMode::ACT_EXIT) {
        m_ComStartBatting->Destroy();
    } else if (m_ComStartBatting->IsReady() && m_Stack) {
        if (m_ComStartBatting->ErrorCode() == eRefusal::BATTING_OVER)
            return Req(&DiruzorOrizivStartConfirmMenu::md_EventClosed);
        Exit(m_ComStartBatting->SuccessFg());
    }
}
void DiruzorOrizivStartConfirmMenu::md_EventClosed(int32_t act) {
    if (act == ActMode::ACT_INIT) m_SubMode = 0;
    if (act == ActMode::ACT_EXEC && m_SubMode == 0 && DiruzorOrizivUtil::OpenEventClosedDialog()) m_SubMode = 1;
}
}  // namespace

void DiruzorOrizivStartConfirmMenuStack::MenuInsert() {
    auto menu = MenuCreate<DiruzorOrizivStartConfirmMenu>();
    menu->m_SelectBattingId = m_BattingId, menu->m_Asks = m_Asks;
    menu->m_OnExit = m_OnExit, menu->m_Stack = this;
}

// --- Challenge or practice

namespace {
std::string GetItemNumText(int32_t num) { return num > 999 ? "999+" : ToText(num); }

class DiruzorOrizivPracticeStartConfirmForm : public WindowForm {
public:
    DiruzorOrizivPracticeStartConfirmForm(int32_t battingId, DiruzorOrizivStartConfirmMenuStack::OnExit onExit)
        : WindowForm({"m_event_bat/root_m_event_bat_start_cc"}), m_SelectBattingId(battingId), m_TicketInfo(battingId) {
        Gone = [battingId, pressed = m_Pressed, onExit = std::move(onExit)] {  // the window itself may be gone, too
            if (*pressed == Btn::Btn00)
                return MenuMan::MenuStackPush(New<DiruzorOrizivStartConfirmMenuStack>(battingId, onExit, false));
            if (*pressed == Btn::Btn01) Mgr::SetPracticeMode(true);
            onExit(*pressed == Btn::Btn01);
        };
    }

protected:
    void PushBtn(eUiBtnType type) override { *m_Pressed = type, Close(); }
    void Fill() override {
        auto& window = Window();
        auto* course = Mgr::GetBattingInfoList(m_SelectBattingId);
        const bool free = course && course->firstFlg != 0, can = m_TicketInfo.GetUseItemIdx() >= 0;
        window.SetText(0, ComMes(common_DiruzorOriziv_Practice_Confirm, {Mgr::GetCourseName(course)}));
        if (auto* item = m_TicketInfo.Shown()) {
            window.SetText(3, ComMes(common_DiruzorOriziv_Practice_Consume, {item->use_num}));
            window.SetText(1, ComMes(common_DiruzorOriziv_Practice_ItemCount,
                                     {GetItemNumText(item->have_num), GetItemNumText(item->have_num - item->use_num)}));
            AddCard("temp_res_card_item_00", eRewardKind::ITEM, item->item_id);
        }
        if (!can) window.SetText(1, ComMes(common_DiruzorOriziv_Practice_Lacking));
        if (free)
            window.SetText(1, ""),
                window.SetText(3, ComMes(common_DiruzorOriziv_Practice_NoConsume));  // the first time costs nothing
        window.SetText(2, ComMes(common_DiruzorOriziv_Practice_Notice));
        window.SetText(4, ComMes(common_DiruzorOriziv_Practice_NoConsume));
        window.SetText(5, ComMes(common_DiruzorOriziv_Practice_Title));
        window.SetBtnText(Btn::Btn00, ComMes(common_DiruzorOriziv_Practice_ButtonChallenge));
        window.SetBtnText(Btn::Btn01, ComMes(common_DiruzorOriziv_Practice_ButtonPractice));
        window.SetButtonForceOff(Btn::Btn00, can || free);
    }

private:
    const int32_t m_SelectBattingId;
    const Tickets m_TicketInfo;
    const std::shared_ptr<eUiBtnType> m_Pressed = std::make_shared<eUiBtnType>(Btn::Close);
};

// --- The courses' rewards

class DiruzorOrizivRewardListForm : public WindowForm {
public:
    DiruzorOrizivRewardListForm() : WindowForm({"m_event_bat/root_m_event_bat_reward_list_cc"}) {}

protected:
    void Fill() override {
        Window().SetText(0, ComMes(common_DiruzorOriziv_RewardList_Head));
        Window().SetText(1, ComMes(common_DiruzorOriziv_RewardList_Title));
        for (int32_t i = 0; i < DiruzorOrizivDefine::COURSE_MAX; ++i) InitPanel(i, Mgr::GetBattingInfoListByIdx(i));
    }

private:
    void InitPanel(int32_t idx, const BattingInfoList* course) {
        constexpr int32_t ITEM_DISP_MAX = 5;
        auto* param = Mgr::GetCourseParam(course);
        Window().SetText(10 + idx, Mgr::GetCourseName(course));
        Window().SetText(14 + idx, param ? param->m_CourseDoc : "");
        const auto rewards = course ? static_cast<int32_t>(course->clearRewardList.size()) : 0;
        for (int32_t j = 0; j < ITEM_DISP_MAX; ++j) {
            const int32_t place = idx * ITEM_DISP_MAX + j;
            Window().SetText(20 + place, "");
            if (j >= rewards) continue;
            const auto& reward = course->clearRewardList[static_cast<size_t>(j)];
            Window().SetText(20 + place, ComMes(common_ItemNum, {reward.count}));
            AddCard("reward_" + ToTextPadded(place, 2), reward.kind, reward.value);
        }
    }
};
}  // namespace

Ptr<HomeWindowForm> DiruzorOrizivPracticeStartConfirmMenuStack::CreateForm() {
    return New<DiruzorOrizivPracticeStartConfirmForm>(m_BattingId, m_OnExit);
}
Ptr<HomeWindowForm> DiruzorOrizivRewardListMenuStack::CreateForm() { return New<DiruzorOrizivRewardListForm>(); }
