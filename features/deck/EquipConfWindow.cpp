#include "features/deck/EquipConfWindow.h"

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

// --- The layouts

void EquipConfWindowRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = nullptr;
}
void EquipmentCharaChangeConfWindowRes::ContLoad() {
    m_UiObject = CreateUI(ROOT_LAYOUT_PATH, eCanvasType::NONE, true);
    for (auto* card : {&m_CardILayout1, &m_CardILayout2}) {
        *card = New<CardILayout>();
        (*card)->SetLayout(CreateUI(CardILayout::LAYOUT_PATH, eCanvasType::NONE));
    }
}
bool EquipmentCharaChangeConfWindowRes::IsResReady() {
    return HomeResBase::IsResReady() && m_CardILayout1->GetIsReadyLayout() && m_CardILayout2->GetIsReadyLayout();
}
void EquipmentCharaChangeConfWindowRes::Destroy() {
    for (auto* card : {&m_CardILayout1, &m_CardILayout2}) UtilGame::SafeRelease(*card);
    EquipConfWindowRes::Destroy();
}
void EquipChangeConfWindowRes::ContLoad() {
    m_UiObject = CreateUI(ROOT_LAYOUT_PATH, eCanvasType::NONE, true);
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
}
bool EquipChangeConfWindowRes::IsResReady() { return HomeResBase::IsResReady() && m_ItemLayout->GetIsReadyLayout(); }
void EquipChangeConfWindowRes::Destroy() {
    UtilGame::SafeRelease(m_ItemLayout);
    EquipConfWindowRes::Destroy();
}

// --- The windows

void EquipConfWindowForm::SetActive(bool active) {
    auto* window = Res() ? Res()->m_UiObject.Get() : nullptr;
    if (window) window->SetRaycastTargetTemp(active);
}
void EquipConfWindowForm::ContInitStart() {
    if (!Res() || !Res()->m_UiObject) return;
    GameUiObject& window = *Res()->m_UiObject;
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetBtnText(eUiBtnType::Yes, GameMessage::GetUiMes(ui_DialogYes));
    window.SetBtnText(eUiBtnType::No, GameMessage::GetUiMes(ui_DialogNo));
    window.SetTextureSlice("img_c_win_hd", "img_c_win_hd_01");
    window.AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == eUiBtnType::Yes || type == eUiBtnType::No) Push(static_cast<eButton>(type));
    }));
    m_BackKey.Set(Late(this, [this] { Push(eButton::No); }));
    Fill(window);
    window.SetLayerAnime(Layer(), "go_in", "st_in", false);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    m_InitForm = true;
}
void EquipConfWindowForm::Push(eButton button) {
    if (m_Button != eButton::None) return;
    m_Button = button;
    Res()->m_UiObject->SetLayerAnime(Layer(), "go_out", "st_out", false);
}
void EquipConfWindowForm::ContRelease() {
    m_BackKey.Clear();
    HomeFormBase::ContRelease();
}

void EquipmentCharaChangeConfWindowForm::Fill(GameUiObject& window) {
    const struct {
        CardILayout* card;
        const char* place;
        int64_t id;
    } rows[] = {{m_ResBase->m_CardILayout1, "sw_temp_res_card_i_1_res_card_i_1", m_Stack->m_CharaDbid1},
                {m_ResBase->m_CardILayout2, "sw_temp_res_card_i_2_res_card_i_2", m_Stack->m_CharaDbid2}};
    for (auto& row : rows) {
        window.SetAddView(row.card->RootLayout(), row.place);
        row.card->SetEquipIconDispFlg(true);
        row.card->SetUnitDbid(row.id);
    }
    window.SetText(eText::GUIDE, GameMessage::GetComMes(common_EquipOthersConfirm));
    window.SetText(eText::TITLE, GameMessage::GetComMes(common_CWinCommonHdText01));
}

std::string EquipChangeConfWindowForm::EffectText(const OwnerEquip& next, const OwnerEquip* now, int32_t effect) {
    constexpr int32_t ANY = 0;
    const int32_t type = next.GetEquipEffectType(effect);
    int32_t before = 0;
    for (int32_t other : {0, 1})
        if (now && before < 1) before = now->GetEquipSkillParam(other, type);
    const int32_t gain = next.GetEquipSkillParam(effect, ANY) - before;
    return next.GetEquipSkillParamString(
        effect, ANY, -1,
        gain == 0 ? "(0)" : GameMessage::GetComMes(gain > 0 ? common_EquipRise : common_EquipFall, {gain}));
}
void EquipChangeConfWindowForm::Fill(GameUiObject& window) {
    window.SetAddView(m_ResBase->m_ItemLayout->RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    window.SetText(eText::GUIDE, GameMessage::GetComMes(common_EquipChangeConfirm));
    auto* next = GameUser::GetOwnerEquipFromDataIdOrNull(m_Stack->m_EquipId);
    if (!next) return;
    m_ResBase->m_ItemLayout->SetEquipId(m_Stack->m_EquipId);
    auto* now = GameUser::GetOwnerEquipFromDataIdOrNull(m_Stack->m_NowEquipId);
    window.SetText(eText::EQUIP_TEXT,
                   GameMessage::GetComMes(common_ThreeLines, {next->GetMasterParam()->GetName(),
                                                              EffectText(*next, now, 0), EffectText(*next, now, 1)}));
}

// --- The menus

template <class Stack, class Res, class Form>
void EquipConfWindowMenu<Stack, Res, Form>::ContStep() {
    using Button = EquipConfWindowForm::eButton;
    if (m_StepMain == eStepMain::INIT_START && m_FormBase->InitForm()) m_StepMainReq = eStepMain::CONT_WAIT;
    if (m_StepMain == eStepMain::CONT_WAIT && m_FormBase->PushButton() != Button::None)
        m_StepMainReq = eStepMain::FINISH;
    if (m_StepMain != eStepMain::FINISH || !IsFirstFrame()) return;
    const bool decide = m_FormBase->PushButton() == Button::Yes;
    const auto answer = m_Stack->RetrunFunc;
    MenuMan::MenuStackPop(m_Stack);
    if (answer) answer(decide);
}
void MenuStackEquipmentCharaChangeConfWindow::MenuInsert() {
    MenuCreate<MenuEquipmentCharaChengeConfWindow>()->m_Stack = this;
}
void MenuStackEquipChangeConfWindow::MenuInsert() { MenuCreate<MenuEquipChangeConfWindow>()->m_Stack = this; }
