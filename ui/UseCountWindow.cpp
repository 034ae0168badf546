#include "ui/UseCountWindow.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventTrigger.h"
#include "game/GameUpdate.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using Btn = eUiBtnType_;
constexpr float HOLD_SECONDS = 0.7f;
constexpr const char *LEVER = "sw_anim_m_guild_inv_gage_sw_btn_m_guild_lever",
                     *BAR = "sw_anim_m_guild_inv_gage_gauge_m_guild_inv_bar",
                     *SETS[] = {"set_c_win_use", "set_c_win_use4"}, *PANELS[] = {"panel", "panel4"};

void Play(eSeSys se) {
    if (auto* sound = GameSound::Instance()) sound->PlaySeSys(se);
}
}  // namespace

void UseCountWindow::SetUp(GameUiObject* window, CardItemLayout* card, eLook look, std::function<void()> changed,
                           std::function<void()> decided, std::function<void()> cancelled) {
    m_Card = card, m_Look = look;
    const bool simple = look == eLook::SIMPLE;
    const std::string root = "root_c_win_use_";
    window->SetInOutLayer(root + SETS[simple]);
    window->SetLayerDisp(root + SETS[!simple], false);
    window->SetLayerDisp(root + SETS[simple], true);
    window->SetText(simple ? UseLayoutTextId::TITLE_FOR_SIMPLE : UseLayoutTextId::TITLE,
                    GameMessage::GetComMes(common_CWinCommonHdText01));

    Ref<UseCountWindow> self = this;
    const eUiBtnType decide = simple ? Btn::Btn06 : Btn::Btn00, cancel = simple ? Btn::Btn07 : Btn::Cancel;
    window->AfterClick([self, decide, cancel, decided = std::move(decided), cancelled = std::move(cancelled)](
                           UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (!self || !self->m_IsOpen) return;
        if (e.BtnType() == decide)
            decided();
        else if (e.BtnType() == cancel || e.BtnType() == Btn::Scr)
            cancelled();
    });
    window->SetBtnText(decide, GameMessage::GetUiMes(ui_ItemUseDecide));
    window->SetBtnText(cancel, GameMessage::GetUiMes(ui_ItemUseCancel));
    window->SetCanvasType(GameUiObject::eCanvasType::OVER);
    window->SetAddLayout("res_card_item", card->RootLayout(), "set_m_store_item", PANELS[simple]);
    SetUpCount(window, "set_c_win_use", std::move(changed));
}

void UseCountWindow::SetUpCount(GameUiObject* window, const std::string& frameName, std::function<void()> changed) {
    m_Window = window, m_Changed = std::move(changed);
    Ref<UseCountWindow> self = this;
    for (auto [type, id] : {std::pair{Btn::Btn02, -1}, {Btn::Btn03, 1}}) {
        auto* button = window->GetButton(type);
        if (!button) continue;
        button->SetCallbackDown([self, id = id](auto*, auto&) {
            if (self) self->Step(id);
        });
        button->SetCallbackUpdate([self, id = id](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
            if (self) self->Hold(static_cast<const UiButtonAnimeUpdateEventArgs&>(e).Stat(), id);
        });
        button->SetOnClickSeReq(eSeSys::NO_SOUND);
    }
    auto* frame = window->Root()->FindBelow(frameName + " (AbsoluteLayout)");
    if (auto* gauge = frame ? frame->FindBelow("anim_m_guild_inv_gage (AbsoluteLayout)") : nullptr) {
        auto* trigger = gauge->GetOrAdd<EventTrigger>();
        for (auto event : {ePointerEvent::DOWN, ePointerEvent::DRAG})
            trigger->Add(event, [self](const PointerData& pointer) {
                if (self) self->SlideGauge(Canvas::ToCanvas(pointer.m_Position).x + Canvas::BASE_SIZE.x / 2);
            });
    }
}

void UseCountWindow::SetItem(int32_t kind, int32_t id) {
    const bool simple = m_Look == eLook::SIMPLE;
    const int32_t name = simple ? UseLayoutTextId::ITEM_NAME_FOR_SIMPLE : UseLayoutTextId::ITEM_NAME,
                  content = simple ? UseLayoutTextId::TEXT_ID_14_FOR_SIMPLE : UseLayoutTextId::TEXT_ID_2;
    auto* item = GameParam::GetItemFromDataIdOrNull(id);
    m_Window->SetText(name, GameParam::GetRewardNameFromRewardKind(kind, id, true));
    m_Window->SetText(content, item ? item->m_Content : "");
    for (int32_t text : {name, content}) m_Window->SetTextBestFit(text, true);
    m_Card->SetRewardItem(kind, id);
}

void UseCountWindow::Enable(eUiBtnType type, bool enable) {
    auto* button = m_Window->GetButton(type);
    if (!button || button->IsEnableTouch() == enable) return;
    button->ForceOff(enable);
}

void UseCountWindow::Start(int32_t haveMaxNum) {
    m_HaveMaxNum = haveMaxNum, m_TapTime = 0;
    SetUseNum(1);
}
void UseCountWindow::SetUseNum(int32_t num) {
    m_UseNum = std::max(std::min(num, m_HaveMaxNum), 1);
    if (m_Changed) m_Changed();
    const float part = m_HaveMaxNum == 1  ? 1
                       : m_HaveMaxNum < 1 ? 0
                                          : static_cast<float>(m_UseNum - 1) / static_cast<float>(m_HaveMaxNum - 1);
    for (auto* moved : {LEVER, BAR})
        m_Window->SetSibilingLayerAnimeLabelPer(moved, "s_00", "e_00", std::clamp(part, 0.0f, 1.0f));
    Enable(m_Look == eLook::SIMPLE ? Btn::Btn06 : Btn::Btn00, m_HaveMaxNum >= 1);
    Enable(Btn::Btn02, m_UseNum > 1);
    Enable(Btn::Btn03, m_UseNum < m_HaveMaxNum);
}

void UseCountWindow::Open(int32_t se) {
    m_IsOpen = true;
    Play(static_cast<eSeSys>(se));
    m_Window->SetInOutAnimInReq();
}
void UseCountWindow::Close() {
    if (std::exchange(m_IsOpen, false) && m_Window) m_Window->SetInOutAnimOutReq();
}

void UseCountWindow::Step(int32_t id) {
    if (!m_IsOpen) return;
    Play(eSeSys::TAB_SELECT);
    SetUseNum(m_UseNum + id);
}
// A press steps once; held long enough, the button steps every frame.
void UseCountWindow::Hold(UiButtonTypes::eState state, int32_t id) {
    using eState = UiButtonTypes::eState;
    if (state == eState::DownIdle)
        m_TapTime += GameUpdate::GetFrameSec();
    else if (state != eState::OffIdle)
        m_TapTime = 0;
    if (state == eState::DownIdle && m_TapTime > HOLD_SECONDS) Step(id);
}

void UseCountWindow::SlideGauge(float x) {
    if (!m_IsOpen || !UiButtonNotifyBase::EndClick() || !m_IsOpen) return;
    int32_t at = std::clamp(ToInt(x), SLIDE_LIMIT_LEFT, SLIDE_LIMIT_RIGHT);
    float part = static_cast<float>(at - SLIDE_LIMIT_LEFT) / (SLIDE_LIMIT_RIGHT - SLIDE_LIMIT_LEFT);
    int32_t num = std::max(1, static_cast<int32_t>((m_HaveMaxNum - 1) * static_cast<double>(part)) + 1);
    if (num != m_UseNum) Play(eSeSys::WORD);
    SetUseNum(num);
}
