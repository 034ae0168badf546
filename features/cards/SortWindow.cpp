#include "features/cards/SortWindow.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "framework/layout/AbsoluteLayout.h"
#include "ui/UiButtonAnimeBase.h"

const SortGroup::Look SortGroup::STYLE{"sw_btn_mw_sort_style_anim_mw_sort_cur",
                                       "sw_anim_mw_sort_att_cur_btn_mw_sort_att_cur",
                                       "layer",
                                       "img_c_parts_ico_style",
                                       nullptr,
                                       "img_c_parts_ico_style_"};
const SortGroup::Look SortGroup::TYPE{"sw_btn_mw_sort_type_anim_mw_sort_cur",
                                      "sw_anim_mw_sort_type_cur_btn_mw_sort_type_cur",
                                      "btn_mw_sort_type_00",
                                      "btn",
                                      "btn_ef",
                                      "btn_mw_sort_type_"};
const SortGroup::Look SortGroup::TEXT{"sw_btn_mw_sort_anim_mw_sort_cur",
                                      "sw_anim_mw_sort_cur_btn_c_win_sort_cur_ef",
                                      "layer",
                                      "btn_txt_mw_sort",
                                      nullptr,
                                      "btn_txt_mw_sort_"};

namespace {
std::string ButtonPart(int32_t number) { return "con_btn_" + ToTextPadded(number, 2); }
eUiBtnType ButtonType(int32_t number) { return static_cast<eUiBtnType>(eUiBtnType::Btn00 + number); }
}  // namespace

void SortWindowRes::Destroy() {
    HomeResBase::Destroy();
    m_RootLayout = nullptr;
}

int32_t SortGroup::PlaceOf(int32_t value_) const {
    for (int32_t i = 0; i < count; ++i)
        if (ValueOf(i) == value_) return i;
    return 0;
}

// --- Setting up

bool SortWindowForm::HasButton(int32_t number) const {
    return std::ranges::any_of(m_SortLayout->RootLayout()->ButtonList(),
                               [&](auto& button) { return button && button->UiBtnType() == ButtonType(number); });
}
AbsoluteLayout* SortWindowForm::Cursor(const SortGroup& group, int32_t button) {
    return m_SortLayout->RootLayout()->GetAbsoluteLayer(
        group.look.cursor, "sw_set_mw_sort_" + Name() + "_" + ButtonPart(group.first + button));
}

void SortWindowForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    GameUiObject& window = *m_SortLayout->RootLayout();
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    for (auto [text, message] : {std::pair{1, 228}, {2, 229}, {3, 227}})
        if (text < window.GetTextCount()) window.SetText(text, GameMessage::GetComMes(message));
    for (auto& group : Groups())
        for (int32_t i = 0; i < group.count; ++i) {
            const int32_t number = group.first + i;
            if (!HasButton(number)) continue;
            const int32_t sign = group.signs.empty() ? -1 : group.signs[static_cast<size_t>(i)];
            for (const char* above : {group.look.above, group.look.flash})
                if (above && sign >= 0)
                    window.SetTextureSlice(group.look.view, group.look.slice + ToTextPadded(sign, 2), above,
                                           ButtonPart(number));
            if (group.LabelOf(0)) window.SetBtnText(ButtonType(number), GameMessage::GetUiMes(group.LabelOf(i)));
            if (!LocksChosen()) window.GetButton(ButtonType(number))->SetOnClickSeReq(eSeSys::TAB_SELECT);
            auto* cursor = Cursor(group, i);
            if (auto* glow = cursor ? As<AbsoluteLayout>(cursor->FindViewByExId(group.look.glow)) : nullptr)
                window.SetSibilingLayerAnime(glow, "s_00", "e_00", true);
        }
    window.AfterClick(Late(this, &SortWindowForm::CallbackTennantSelectLayoutBtnAnimEnd));
    window.SetBtnText(eUiBtnType::Decide, GameMessage::GetUiMes(ui_SortDecide));
    window.SetBtnText(eUiBtnType::Cancel, GameMessage::GetUiMes(ui_SortCancel));
    ResetSortimage();
    window.SetActive(false);
}

void SortWindowForm::ContWaitMain() {
    auto* window = m_SortLayout ? m_SortLayout->RootLayout() : nullptr;
    if (window && !m_IsOpen && window->GetActive() && window->ChkInOutAnimOutComp()) window->SetActive(false);
}
void SortWindowForm::ContRelease() {
    m_IsOpen = false;
    m_Key.Clear();
    HomeFormBase::ContRelease();
}

// --- What is chosen

void SortWindowForm::SwitchImage(int32_t button, const std::string& slice_base_name, bool active) {
    m_SortLayout->RootLayout()->SetTextureSlice("layer", active ? slice_base_name + "_active" : slice_base_name, "btn",
                                                ButtonPart(button));
}

void SortWindowForm::ResetSortimage() {
    for (auto& group : Groups())
        for (int32_t i = 0; i < group.count; ++i) {
            if (!HasButton(group.first + i)) continue;
            const int32_t value = this->*group.value;
            const bool bits = group.HasBits();
            const bool chosen = bits                            ? i == 0 ? value == 0 : (value >> (i - 1) & 1) != 0
                                : group.kind == SortGroup::PART ? value == group.ValueOf(i)
                                                                : i == group.PlaceOf(value);
            if (group.kind != SortGroup::BITS) SwitchImage(group.first + i, "btn_c_win_sort", chosen);
            if (auto* cursor = Cursor(group, i)) cursor->SetEnabled(chosen);
            if (LocksChosen() && (i == 0 || !bits))
                m_SortLayout->RootLayout()->SetButtonEnableTouch(ButtonType(group.first + i), !chosen);
        }
}

void SortWindowForm::CallbackTennantSelectLayoutBtnAnimEnd(eUiBtnType type) {
    if (!m_IsOpen) return;  // a press that ends after the window has closed
    if (type == eUiBtnType::Decide) return Decide();
    if (type == eUiBtnType::Cancel) return Cancel();
    for (auto& group : Groups()) {
        const int32_t i = type - eUiBtnType::Btn00 - group.first;
        if (i < 0 || i >= group.count) continue;
        int32_t& value = this->*group.value;
        const int32_t next = !group.HasBits() ? group.ValueOf(i) : i == 0 ? 0 : value ^ 1 << (i - 1);
        if (next != 0 || i == 0 || group.kind != SortGroup::SOME) value = next;
    }
    ResetSortimage();
}

// --- Opening and closing

void SortWindowForm::SetAnimInReq() {
    if (!m_SortLayout || !m_SortLayout->RootLayout() || m_IsOpen) return;
    m_IsOpen = true;
    const auto back = Late(this, &SortWindowForm::BackKey);
    IsBackInTutorial() ? m_Key.SetInTutorial(back) : m_Key.Set(back);
    m_SortLayout->RootLayout()->SetActive(true);
    m_SortLayout->RootLayout()->SetInOutAnimInReq();
    m_Prev = Remembered();
    static_cast<SortChoice&>(*this) = m_Prev;
    Opened();
    ResetSortimage();
}

void SortWindowForm::SetAnimOutReq() {
    if (!std::exchange(m_IsOpen, false)) return;
    m_Key.Clear();
    m_SortLayout->RootLayout()->SetInOutAnimOutReq();
    Remember(*this);
    GameOption::ContSave();
}

void SortWindowForm::Decide() {
    SetAnimOutReq();
    if (auto act = DecideAction) act();
}
void SortWindowForm::Cancel() {
    static_cast<SortChoice&>(*this) = m_Prev;
    ResetSortimage();
    SetAnimOutReq();
}
