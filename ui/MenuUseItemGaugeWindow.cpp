#include "ui/MenuUseItemGaugeWindow.h"

#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasText.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "features/events/NetScratchGameCache.h"
#include "features/raid/NetRaidComs.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/home/HomeUtil.h"

namespace {
constexpr int32_t RAID_RARITY = 3;

std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

// --- The stack and its menu

MenuUseItemGaugeWindowStack::MenuUseItemGaugeWindowStack(sArgument argument, int32_t need_point, std::string caption0,
                                                         std::string caption1,
                                                         std::function<void(int32_t, int32_t)> get_item_success,
                                                         std::function<void(bool)> closeAction)
    : m_Argument(std::move(argument)),
      m_Caption0(std::move(caption0)),
      m_Caption1(std::move(caption1)),
      m_GetItemSuccess(std::move(get_item_success)),
      _closeAction(std::move(closeAction)) {
    if (m_Argument.GetNowValue && m_Argument.GetNowValue() < need_point) m_NeedPoint = need_point;
}
void MenuUseItemGaugeWindowStack::MenuInsert() { MenuCreate<MenuUseItemGaugeWindow>()->m_Stack = this; }

void MenuUseItemGaugeWindow::ResInsert() {
    MenuHomeBase::ResInsert();
    m_Res = ResCreate<UseItemGaugeWindowRes>();
}

// Sends a request of the window. A failure has shown its message by then, and ends the window.
template <class C>
Ptr<C> MenuUseItemGaugeWindow::Send(const std::function<void()>& completed) {
    auto com = ComCreate<C>();
    Ref<MenuUseItemGaugeWindow> self = this;
    com->onSucceeded = [self, completed](auto&) {
        if (!self) return;
        self->m_MenuButton->SetEnableTouch(true);
        completed();
    };
    com->onFailed = [self] {
        if (!self) return;
        self->m_MenuButton->SetEnableTouch(true);
        self->m_Form->SetFailed();
        if (auto close = self->m_Form->Argument.CloseAction) close();
    };
    return com;
}

void MenuUseItemGaugeWindow::FormInsert() {
    m_Form = FormCreate<UseItemGaugeWindowForm>();
    m_Form->SetResBase(m_Res);
    if (m_Stack) {
        m_Form->Argument = m_Stack->m_Argument;
        m_Form->closeAction = m_Stack->_closeAction;
    }
    Ref<MenuUseItemGaugeWindow> self = this;
    m_Form->NetBossLevelUpAccess = [self](int32_t rarity, int32_t item, int32_t count,
                                          std::function<void()> completed) {
        auto com = self->Send<NetRaidBossLevelUpCom>(completed);
        com->m_Keys = {.rarity = static_cast<int16_t>(rarity), .itemId = static_cast<int16_t>(item), .count = count};
    };
    m_Form->NetScratchDrawAccess = [self](int32_t event, int32_t kind, int32_t count, std::function<void()> completed) {
        auto* cache = NetScratchGameCache::Instance();
        auto com = self->Send<EventScratchDrawScratchCom>(completed);
        com->SendData(event, static_cast<int16_t>(kind), count);
        com->SetScratchRewardFunc([cache = Ref<NetScratchGameCache>(cache), job = Ref<EventScratchDrawScratchCom>(com)](
                                      const EventScratchDrawScratchCom::Reply& reply) {
            if (!cache) return;
            cache->SetScratchResultData(reply);
            if (auto before = std::exchange(cache->m_Com, Ptr<EventScratchDrawScratchCom>(job.Get())))
                before->Destroy();
        });
    };
}

// --- The layouts

void UseItemGaugeWindowRes::ContLoad() {
    m_UseLayout = CreateUI(UseCountWindow::PATH, eCanvasType::NONE, true);
    m_UseItemLayout = New<CardItemLayout>();
    m_UseItemLayout->SetLayout();
}
bool UseItemGaugeWindowRes::IsResReady() {
    return m_UseItemLayout && m_UseItemLayout->GetIsReadyLayout() && HomeResBase::IsResReady();
}
void UseItemGaugeWindowRes::Destroy() {
    UtilGame::SafeRelease(m_UseItemLayout);
    HomeResBase::Destroy();
}

// --- The window

int32_t UseItemGaugeWindowForm::CalcMaxUseNum() const {
    // A setting of 0 or less would spend items for nothing.
    if (Argument.Param <= 0) return 0;
    if (Argument.UseType != eUseType::RAID) return std::min(m_MaxValue, m_HaveNum / m_UseNeedNum);
    int32_t missing = std::max(m_MaxValue - m_NowValue, 0);
    return std::min({missing / m_Offset + (missing % m_Offset ? 1 : 0), missing, m_HaveNum});
}

void UseItemGaugeWindowForm::ContInitStart() {
    m_NowValue = Argument.GetNowValue ? Argument.GetNowValue() : 0;
    m_MaxValue = Argument.GetMaxValue ? Argument.GetMaxValue() : 0;
    bool raid = Argument.UseType == eUseType::RAID;
    m_Offset = raid ? Argument.Param : 0;
    m_UseNeedNum = raid ? 1 : Argument.Param;
    auto kind = static_cast<eRewardKind>(Argument.ItemKind);
    m_HaveNum = static_cast<int32_t>(std::min<int64_t>(HomeUtil::GetRewardNumNow(kind, Argument.ItemValue), INT32_MAX));

    auto& window = Window();
    m_Count->SetUp(&window, m_Res->m_UseItemLayout, UseCountWindow::eLook::NORMAL,
                   Late(this, &UseItemGaugeWindowForm::ShowTexts), Late(this, &UseItemGaugeWindowForm::Confirm),
                   Late(this, &UseItemGaugeWindowForm::Cancel));
    m_Count->SetItem(Argument.ItemKind, Argument.ItemValue);
    if (raid) {
        if (auto* text = window.GetText(UseLayoutTextId::TEXT_ID_8)) text->SetEnabled(false);
    } else {
        TextArgs end(Argument.ParamList.begin(),
                     Argument.ParamList.begin() + std::min<size_t>(Argument.ParamList.size(), 4));
        window.SetText(UseLayoutTextId::TEXT_ID_8, ComMes(common_UseItemUntil, end));
    }
    if (auto* text = window.GetText(UseLayoutTextId::TEXT_ID_11)) text->SetEnabled(false);
    m_Count->Start(CalcMaxUseNum());
}

void UseItemGaugeWindowForm::ShowTexts() {
    auto& window = Window();
    const int32_t number = m_Count->UseNum();
    int64_t spent = int64_t(number) * m_UseNeedNum;
    window.SetText(UseLayoutTextId::TEXT_ID_3,
                   ComMes(common_ItemStatus002, {Comma(m_HaveNum), Comma(std::max<int64_t>(0, m_HaveNum - spent))}));
    int64_t level = std::min<int64_t>(m_NowValue + int64_t(number) * m_Offset, m_MaxValue);
    window.SetText(UseLayoutTextId::TEXT_ID_6, Argument.UseType == eUseType::RAID
                                                   ? ComMes(common_UseItemText003, {ParamName(), m_NowValue, level})
                                                   : ComMes(common_UseItemText003_Max, {ParamName(), number}));
    window.SetText(UseLayoutTextId::TEXT_ID_10, ComMes(common_ItemStatus004, {spent}));
}

// --- Its steps

void UseItemGaugeWindowForm::ContWaitMain() {
    if (m_Step == eStep::DIALOG_INIT) {
        m_Step = eStep::DIALOG_OPEN;
    } else if (m_Step == eStep::DIALOG_OPEN) {
        m_Step = eStep::DIALOG_WAIT;
        Open();
    } else if (m_Step == eStep::COM_END && !Window().ChkInOutAnimPlayingAll()) {
        m_Step = eStep::END;
        m_BackKey.Clear();
        Close();
    }
}

void UseItemGaugeWindowForm::Open() {
    m_Count->Open();
    m_BackKey.Set(Late(this, &UseItemGaugeWindowForm::Cancel));
}

void UseItemGaugeWindowForm::Cancel() {
    if (m_Step != eStep::DIALOG_WAIT) return;
    m_Count->Close();
    m_Step = eStep::COM_END;
}
void UseItemGaugeWindowForm::Confirm() {
    if (m_Step != eStep::DIALOG_WAIT) return;
    m_BackKey.Clear();  // what is being spent can no longer be taken back
    m_ConfirmFlag = true;
    m_Count->Close();
    m_Step = eStep::COM;
    const int32_t number = m_Count->UseNum();
    auto completed = Late(this, &UseItemGaugeWindowForm::UpdateAct);
    if (Argument.UseType == eUseType::RAID) {
        if (NetBossLevelUpAccess) NetBossLevelUpAccess(RAID_RARITY, Argument.ItemValue, number, completed);
        return;
    }
    if (auto* cache = NetScratchGameCache::Instance()) cache->m_Count = number;
    if (NetScratchDrawAccess)
        NetScratchDrawAccess(Argument.ParamList.size() > 4 ? Argument.ParamList[4] : 0,
                             MenuStackEventScratchGame::m_ScratchType, number, completed);
}

void UseItemGaugeWindowForm::Close() {
    if (closeAction) closeAction(ItemUsed);
    m_ExitFlag = true;
    auto end = !m_FailedFlag && m_ConfirmFlag && Argument.ConfirmAction ? Argument.ConfirmAction : Argument.CloseAction;
    if (end) end();
}

void UseItemGaugeWindowForm::ContRelease() {
    m_BackKey.Clear();
    HomeFormBase::ContRelease();
}
