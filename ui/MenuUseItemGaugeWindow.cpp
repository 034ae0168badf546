#include "ui/MenuUseItemGaugeWindow.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "features/events/MenuStackEventScratchGame.h"
#include "features/events/NetScratchGameCache.h"
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/home/HomeUtil.h"
#include "features/raid/NetRaidBossLevelUpCom.h"
#include "framework/screen/MenuButton.h"
#include "framework/shell/GameManager.h"
#include "framework/shell/GameUpdate.h"
#include "framework/util/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType_;
constexpr float HOLD_SECONDS = 0.7f;
constexpr int32_t RAID_RARITY = 3;
constexpr const char* LEVER = "sw_anim_m_guild_inv_gage_sw_btn_m_guild_lever";

std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
void Play(eSeSys se) {
    if (auto* sound = GameSound::Instance()) sound->PlaySeSys(se);
}
void ShowHomeBars(bool shown) {
    if (auto* header = HomeResource::Instance()) header->SetActive(shown);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetActive(shown);
}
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
    ShowHomeBars(false);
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
    m_UseLayout = CreateUI(USE_WINDOW, eCanvasType::NONE, true);
    m_UseItemLayout = New<CardItemLayout>();
    m_UseItemLayout->SetLayout();
}
bool UseItemGaugeWindowRes::IsResReady() {
    return m_UseItemLayout && m_UseItemLayout->GetIsReadyLayout() && HomeResBase::IsResReady();
}
void UseItemGaugeWindowRes::Destroy() {
    if (auto card = std::exchange(m_UseItemLayout, nullptr)) card->ReleaseLayout();
    HomeResBase::Destroy();
}

// --- The window

void UseItemGaugeWindowForm::CalcMaxUseNum() {
    // A setting of 0 or less would spend items for nothing.
    m_MaxUseNum = 0;
    if (Argument.Param <= 0) return;
    if (Argument.UseType == eUseType::RAID) {
        int32_t missing = std::max(m_MaxValue - m_NowValue, 0);
        m_MaxUseNum = std::min({missing / m_Offset + (missing % m_Offset ? 1 : 0), missing, m_HaveNum});
    } else {
        m_MaxUseNum = std::min(m_MaxValue, m_HaveNum / m_UseNeedNum);
    }
}

void UseItemGaugeWindowForm::ContInitStart() {
    m_NowValue = Argument.GetNowValue ? Argument.GetNowValue() : 0;
    m_MaxValue = Argument.GetMaxValue ? Argument.GetMaxValue() : 0;
    bool raid = Argument.UseType == eUseType::RAID;
    m_Offset = raid ? Argument.Param : 0;
    m_UseNeedNum = raid ? 1 : Argument.Param;
    auto kind = static_cast<eRewardKind>(Argument.ItemKind);
    m_HaveNum = static_cast<int32_t>(std::min<int64_t>(HomeUtil::GetRewardNumNow(kind, Argument.ItemValue), INT32_MAX));
    CalcMaxUseNum();

    auto& window = Window();
    window.SetInOutLayer("root_c_win_use_set_c_win_use");
    window.SetLayerDisp("root_c_win_use_set_c_win_use4", false);
    auto* frame = window.Root()->FindBelow("set_c_win_use (AbsoluteLayout)");
    if (auto* gauge = frame ? frame->FindBelow("anim_m_guild_inv_gage (AbsoluteLayout)") : nullptr) {
        auto* trigger = gauge->GetOrAdd<EventTrigger>();
        for (auto event : {ePointerEvent::DOWN, ePointerEvent::DRAG})
            trigger->Add(event, [self = Ref<UseItemGaugeWindowForm>(this)](const PointerData& pointer) {
                if (self) self->SlideGauge(Canvas::ToCanvas(pointer.m_Position).x + Canvas::BASE_SIZE.x / 2);
            });
    }

    window.SetText(UseLayoutTextId::TITLE, GameMessage::GetComMes(2380));
    window.SetText(UseLayoutTextId::ITEM_NAME,
                   GameParam::GetRewardNameFromRewardKind(Argument.ItemKind, Argument.ItemValue, true));
    window.SetTextBestFit(UseLayoutTextId::ITEM_NAME, true);
    auto* item = GameParam::GetItemFromDataIdOrNull(Argument.ItemValue);
    window.SetText(UseLayoutTextId::TEXT_ID_2, item ? item->m_Content : "");
    window.SetTextBestFit(UseLayoutTextId::TEXT_ID_2, true);
    m_ResBase->m_UseItemLayout->SetRewardItem(Argument.ItemKind, Argument.ItemValue);
    if (raid) {
        if (auto* text = window.GetText(UseLayoutTextId::TEXT_ID_8)) text->SetEnabled(false);
    } else {
        TextArgs end(Argument.ParamList.begin(),
                     Argument.ParamList.begin() + std::min<size_t>(Argument.ParamList.size(), 4));
        window.SetText(UseLayoutTextId::TEXT_ID_8, GameMessage::GetComMes(2073, end));
    }
    if (auto* text = window.GetText(UseLayoutTextId::TEXT_ID_11)) text->SetEnabled(false);

    Ref<UseItemGaugeWindowForm> self = this;
    window.SetButtonCallbackAll({},
                                [self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
                                    if (self) self->CallbackUseBtnAnimEnd(e.BtnType());
                                },
                                {});
    for (auto [type, id] : {std::pair{Btn::Btn02, -1}, {Btn::Btn03, 1}}) {
        auto* button = window.GetButton(type);
        if (!button) continue;
        button->SetCallbackUpdate([self, id = id](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
            if (self) self->CallBackBtnUpdate_PlusMinus(static_cast<const UiButtonAnimeUpdateEventArgs&>(e).Stat(), id);
        });
        button->SetOnClickSeReq(eSeSys::NO_SOUND);
    }
    window.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(71));
    window.SetBtnText(Btn::Cancel, GameMessage::GetUiMes(72));
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetAddLayout("res_card_item", m_ResBase->m_UseItemLayout->RootLayout(), "set_m_store_item");
    SetUseNum(1);
}

void UseItemGaugeWindowForm::ShowTexts() {
    auto& window = Window();
    bool raid = Argument.UseType == eUseType::RAID;
    int64_t spent = int64_t(m_UseNum) * m_UseNeedNum;
    window.SetText(UseLayoutTextId::TEXT_ID_3,
                   GameMessage::GetComMes(545, {Comma(m_HaveNum), Comma(std::max<int64_t>(0, m_HaveNum - spent))}));
    int64_t level = std::min<int64_t>(m_NowValue + int64_t(m_UseNum) * m_Offset, m_MaxValue);
    window.SetText(UseLayoutTextId::TEXT_ID_6, raid ? GameMessage::GetComMes(555, {ParamName(), m_NowValue, level})
                                                    : GameMessage::GetComMes(556, {ParamName(), m_UseNum}));
    window.SetText(UseLayoutTextId::TEXT_ID_10, GameMessage::GetComMes(548, {spent}));
    float part = m_MaxUseNum == 1  ? 1
                 : m_MaxUseNum < 1 ? 0
                                   : static_cast<float>(m_UseNum - 1) / static_cast<float>(m_MaxUseNum - 1);
    window.SetSibilingLayerAnimeLabelPer(LEVER, "s_00", "e_00", std::clamp(part, 0.0f, 1.0f));
}

void UseItemGaugeWindowForm::Enable(eUiBtnType type, bool enable) {
    auto* button = Window().GetButton(type);
    if (!button || button->IsEnableTouch() == enable) return;
    if (enable)
        button->ForceOffIdle();
    else
        button->ForceOffNoEnable(false);
}
void UseItemGaugeWindowForm::ShowButtons() {
    bool possible = m_MaxUseNum >= 1 && m_HaveNum >= m_UseNeedNum;
    Enable(Btn::Btn00, possible);
    Enable(Btn::Btn02, possible && m_UseNum > 1);
    Enable(Btn::Btn03, possible && m_UseNum < m_MaxUseNum);
}
void UseItemGaugeWindowForm::SetUseNum(int32_t num) {
    m_UseNum = std::max(std::min(num, m_MaxUseNum), 1);
    ShowTexts();
    ShowButtons();
}

void UseItemGaugeWindowForm::CallBackBtnUpdate_PlusMinus(UiButtonTypes::eState state, int32_t id) {
    using eState = UiButtonTypes::eState;
    auto before = std::exchange(m_TapState[id > 0], state);
    if (state == eState::OffIdle) return;
    if (state != eState::Down && state != eState::DownIdle) {
        m_TapTime = 0;
        return;
    }
    // A press steps once; held long enough, the button steps every frame.
    bool pressed = state == eState::Down && before != eState::Down;
    if (state == eState::DownIdle) m_TapTime += GameUpdate::GetFrameSec();
    if (pressed)
        m_TapTime = 0;
    else if (state == eState::Down || m_TapTime <= HOLD_SECONDS)
        return;
    Play(eSeSys::TAB_SELECT);
    SetUseNum(m_UseNum + id);
}

void UseItemGaugeWindowForm::SlideGauge(float x) {
    if (m_Step != eStep::DIALOG_WAIT) return;
    int32_t at = std::clamp(ToInt(x), SLIDE_LIMIT_LEFT, SLIDE_LIMIT_RIGHT);
    double part = double(at - SLIDE_LIMIT_LEFT) / (SLIDE_LIMIT_RIGHT - SLIDE_LIMIT_LEFT);
    int32_t num = std::max(1, ToInt(std::floor((m_MaxUseNum - 1) * part)) + 1);
    if (num != m_UseNum) Play(eSeSys::WORD);
    SetUseNum(num);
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
        PopBackTask();
        Close();
    }
}

void UseItemGaugeWindowForm::Open() {
    Play(eSeSys::OPEN);
    Window().SetInOutAnimInReq();
    GameManager::AddAndroidBackTask(
        [self = Ref<UseItemGaugeWindowForm>(this)] {
            if (!self) return true;
            self->m_AndroidBackTaskFlag_Use = false;
            self->CallbackUseBtnAnimEnd(Btn::Cancel);
            return true;
        },
        false, BACK_TASK_ID);
    m_AndroidBackTaskFlag_Use = true;
}
void UseItemGaugeWindowForm::PopBackTask() {
    if (std::exchange(m_AndroidBackTaskFlag_Use, false)) GameManager::PopAndroidBackTask(BACK_TASK_ID);
}

void UseItemGaugeWindowForm::Leave(bool confirmed, eStep step) {
    m_ConfirmFlag = confirmed;
    Window().SetInOutAnimOutReq();
    m_Step = step;
}

void UseItemGaugeWindowForm::CallbackUseBtnAnimEnd(eUiBtnType type) {
    if (m_Step != eStep::DIALOG_WAIT) return;
    if (type == Btn::Cancel) return Leave(false, eStep::COM_END);
    if (type != Btn::Btn00) return;
    PopBackTask();  // what is being spent can no longer be taken back
    Leave(true, eStep::COM);
    auto completed = [self = Ref<UseItemGaugeWindowForm>(this)] {
        if (self) self->UpdateAct();
    };
    if (Argument.UseType == eUseType::RAID) {
        if (NetBossLevelUpAccess) NetBossLevelUpAccess(RAID_RARITY, Argument.ItemValue, m_UseNum, completed);
        return;
    }
    if (auto* cache = NetScratchGameCache::Instance()) cache->m_Count = m_UseNum;
    if (NetScratchDrawAccess)
        NetScratchDrawAccess(Argument.ParamList.size() > 4 ? Argument.ParamList[4] : 0,
                             MenuStackEventScratchGame::m_ScratchType, m_UseNum, completed);
}

void UseItemGaugeWindowForm::Close() {
    if (closeAction) closeAction(ItemUsed);
    m_ExitFlag = true;
    auto end = !m_FailedFlag && m_ConfirmFlag && Argument.ConfirmAction ? Argument.ConfirmAction : Argument.CloseAction;
    if (end) end();
}

void UseItemGaugeWindowForm::ContRelease() {
    PopBackTask();
    ShowHomeBars(true);
    HomeFormBase::ContRelease();
}
