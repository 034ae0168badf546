#include "features/skills/SkillLearnWindow.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/skills/BtlSkillSelectCom.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/learn/SkillInheritance.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/status/CardDataUtil.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType;
using Skill = GameCardDataAdapter::SkillKind;
using Extra = ExtraWindowForm::eExtraKind;
constexpr const char *IN_OUT = "root_m_soul_skill_learn_skill_win_set_m_soul_skill_learn_skill_win",
                     *OWN_FRAME = "sub_mw_status_unit_btlskill_anim_mw_status_fr_1",
                     *LEARNED_FRAME = "sub_mw_status_unit_learnskill_anim_mw_status_fr_2";

void SetEnable(UiButtonAnimeBase* button, bool enable) {
    if (button) button->ForceOff(enable);
}
}  // namespace

SkillLearnWindowMenuStack::SkillLearnWindowMenuStack(int64_t cardDbId, SoulBoardTopForm* soulBoard)
    : m_CardDataDbID(cardDbId), m_SoulBoardTop(soulBoard) {}
SkillLearnWindowMenuStack::~SkillLearnWindowMenuStack() = default;
void SkillLearnWindowMenuStack::MenuInsert() {
    auto menu = MenuCreate<SkillLearnWindowMenu>();
    menu->m_cardDbId = m_CardDataDbID;
    menu->SoulBoardTop = m_SoulBoardTop;
}

// --- The menu

SkillLearnWindowMenu::SkillLearnWindowMenu() {
    m_BackKey.Set(Late(this, [this] {
        if (m_Form && !m_ComSkillSelect) Req(&SkillLearnWindowMenu::md_Close);
    }));
}
SkillLearnWindowMenu::~SkillLearnWindowMenu() = default;

void SkillLearnWindowMenu::Req(Handler mode) {
    m_ActMode.Req([this, mode](int32_t act) { (this->*mode)(act); });
}
std::function<void()> SkillLearnWindowMenu::Action(Handler mode) {
    return [self = Ref<SkillLearnWindowMenu>(this), mode] {
        if (self) self->Req(mode);
    };
}
std::function<void()> SkillLearnWindowMenu::ExtraSkill(int32_t extraKind, int32_t skillKind) {
    return [self = Ref<SkillLearnWindowMenu>(this), extraKind, skillKind] {
        if (self) self->m_ExSkillWindowForm->SetViewExtraInfoWindow(static_cast<Extra>(extraKind), skillKind);
    };
}
GameCardDataAdapter& SkillLearnWindowMenu::Card() const { return *GameUser::GetOwnerCharaFromDbId(m_cardDbId); }

void SkillLearnWindowMenu::ResInsert() {
    m_Res = ResCreate<SkillLearnWindowRes>();
    m_Res->CreateUI();
    m_ExSkillWindowRes = ResCreate<ExtraWindowRes>();
    MenuHomeBase::ResInsert();
}

void SkillLearnWindowMenu::FormInsert() {
    m_Form = FormCreate<SkillLearnWindowForm>();
    m_Form->SetResBase(m_Res);
    m_Form->InitUI(Card());
    m_ExSkillWindowForm = FormCreate<ExtraWindowForm>();
    m_ExSkillWindowForm->SetResBase(m_ExSkillWindowRes);
    m_ExSkillWindowRes->SetUi();
    m_ExSkillWindowForm->m_SoulBdForm = SoulBoardTop;
    m_ExSkillWindowForm->m_SkillLearnWinForm = m_Form;
    m_ExSkillWindowForm->m_CurUnitDbId = m_cardDbId;
    m_ExSkillWindowForm->m_LearnCharaId = Card().POwnerChara()->LearnSkillCharaDataId();

    constexpr int32_t OWN = ExtraWindowForm::eExtraBtnID::BATTLE_SKILL, LEARNED = ExtraWindowForm::LEARN_SKILL_INDEX;
    m_Form->OnClickExBtlSkillRelease = ExtraSkill(Extra::EXTRA_ADD, OWN);
    m_Form->OnClickExBtlSkillForce = ExtraSkill(Extra::EXTRA_UP, OWN);
    m_Form->OnClickExLearnSkillRelease = ExtraSkill(Extra::EXTRA_ADD, LEARNED);
    m_Form->OnClickExLearnSkillForce = ExtraSkill(Extra::EXTRA_UP, LEARNED);
    m_Form->OnClickClose = Action(&SkillLearnWindowMenu::md_Close);
    m_Form->OnClickLearnSkill = Action(&SkillLearnWindowMenu::md_LearnSkill);
    m_Form->OnClickChangeSkill = Action(&SkillLearnWindowMenu::md_ChangeSkill);
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    m_Res->FadeIn();
    Req(&SkillLearnWindowMenu::md_Init);
}

void SkillLearnWindowMenu::md_Close(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    m_Res->FadeOut();
    MenuMan::MenuStackPop(MenuMan::FindStackType<SkillLearnWindowMenuStack>());
}

void SkillLearnWindowMenu::md_LearnSkill(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    ShowBoard(false);
    MenuMan::MenuStackPush(
        New<SkillInheritanceMenuStack>(m_cardDbId, Late(this, &SkillLearnWindowMenu::ReturnFromLearning)));
    Req(&SkillLearnWindowMenu::md_Init);
}

void SkillLearnWindowMenu::ShowBoard(bool shown) {
    m_Form->SetActive(shown);
    if (SoulBoardTop) SoulBoardTop->SetDispActive(shown);
}

void SkillLearnWindowMenu::ReturnFromLearning() {
    MenuMan::MenuStackPop(MenuMan::FindStackType<SkillInheritanceMenuStack>());
    ShowBoard(true);
    m_Form->UpdateUI(Card());
    m_ExSkillWindowForm->m_LearnCharaId = Card().POwnerChara()->LearnSkillCharaDataId();
    if (SoulBoardTop) SoulBoardTop->UpdataSkillPanel();
}

void SkillLearnWindowMenu::md_ChangeSkill(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        m_ComSkillSelect = nullptr;
        Ask(
            [](auto& dialog) {
                dialog.SetDispDialogButton2Close(eDialogSize::SIZE_S, UiMes(ui_SwitchSkill), UiMes(ui_SwitchUseSkill),
                                                 UiMes(ui_Cancel));
            },
            this, &SkillLearnWindowMenu::ChangeAnswered);
    }
    if (act != ActMode::ACT_EXEC || !m_ComSkillSelect || !m_ComSkillSelect->IsReady()) return;
    const auto com = std::exchange(m_ComSkillSelect, nullptr);
    m_ErrorType = com->ErrorCode();
    Req(com->SuccessFg() ? &SkillLearnWindowMenu::md_Init : &SkillLearnWindowMenu::md_ErrorDialog);
}
void SkillLearnWindowMenu::ChangeAnswered(eUiBtnType answer) {
    if (answer != Btn::Btn01) return Req(&SkillLearnWindowMenu::md_Init);
    m_ComSkillSelect = ComCreate<BtlSkillSelectCom>();
    m_ComSkillSelect->SetSendData(m_cardDbId, Card().POwnerChara()->UseLearnSkill() ? 0 : 1);
    m_ComSkillSelect->onSucceeded = [self = Ref<SkillLearnWindowMenu>(this)](auto& reply) {
        GameUser::SetParamCharaAccess(reply.userCharaList);
        if (self) self->m_Form->UpdateUI(self->Card());
    };
}

std::string SkillLearnWindowMenu::ErrorText(int32_t code) {
    const int32_t text = CardDataUtil::InUseText(code, 484, 560);
    return text ? UiMes(text) : std::string();
}
void SkillLearnWindowMenu::md_ErrorDialog(int32_t act) {
    if (act == ActMode::ACT_INIT)
        Ask({.text = ErrorText(m_ErrorType), .buttons = eAsk::CLOSE}, this,
            [this] { Req(&SkillLearnWindowMenu::md_Close); });
}

void SkillLearnWindowMenu::ContRelease() {
    if (std::exchange(m_Released, true)) return;
    m_ActMode.ForceExit();
    m_BackKey.Clear();
}

// --- Its layouts

SkillLearnWindowRes::~SkillLearnWindowRes() = default;

void SkillLearnWindowRes::CreateUI() {
    const auto ui = [](const char* path) {
        return GameUiObject::Create(path, GameUiObject::eCanvasType::NONE, false, GameUiObject::AnchorPosition::AUTO);
    };
    m_UiObj = ui("Layout/m_soul/root_m_soul_skill_learn_skill_win_layout_root");
    m_SubBtlSkillLayout = ui("Layout/mw_status/sub_mw_status_unit_btlskill_layout_root");
    m_SubLernSkillLayout = ui("Layout/mw_status/sub_mw_status_unit_learnskill_layout_root");
    m_ButtonScreen = m_UiObj->GetButton(Btn::Scr), m_ButtonClose = m_UiObj->GetButton(Btn::Close);
    m_SkillLearnBtn = m_UiObj->GetButton(Btn::Btn05), m_SkillChangeBtn = m_UiObj->GetButton(Btn::Btn06);
    m_BtlSkillExReleaseBtn = m_SubBtlSkillLayout->GetButton(Btn::Btn01),
    m_BtlSkillForceEx = m_SubBtlSkillLayout->GetButton(Btn::Btn02);
    m_LearnSkillExReleaseBtn = m_SubLernSkillLayout->GetButton(Btn::Btn01),
    m_LearnSkillForceEx = m_SubLernSkillLayout->GetButton(Btn::Btn02);
    m_CardILayout = New<CardILayout>();
    m_CardILayout->SetLayout();
}
bool SkillLearnWindowRes::IsReady() {
    return !m_UiObj || (m_UiObj->ChkInitLayout() && m_SubBtlSkillLayout->ChkInitLayout() &&
                        m_SubLernSkillLayout->ChkInitLayout() && m_CardILayout->GetIsReadyLayout());
}
void SkillLearnWindowRes::Destroy() {
    UtilGame::SafeRelease(m_CardILayout);
    for (auto* layout : {&m_SubBtlSkillLayout, &m_SubLernSkillLayout, &m_UiObj}) UtilGame::SafeRelease(*layout);
    ResBase::Destroy();
}
void SkillLearnWindowRes::FadeIn() {
    m_UiObj->SetInOutAnimInReq();
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::OVER);
}
void SkillLearnWindowRes::FadeOut() { m_UiObj->SetInOutAnimOutReq(); }
bool SkillLearnWindowRes::IsFadeEnd() const { return !m_UiObj || !m_UiObj->ChkLayerAnimePlayingSibling(IN_OUT); }

// --- The window

void SkillLearnWindowForm::SetActive(bool active) {
    if (m_Res && m_Res->m_UiObj) m_Res->m_UiObj->SetActive(active);
}

void SkillLearnWindowForm::_addButton(UiButtonAnimeBase* button, std::function<void()> SkillLearnWindowForm::*action) {
    if (button)
        m_MenuButton->AddButton(button, [self = Ref<SkillLearnWindowForm>(this), action](UiButtonAnimeBase*, auto&) {
            if (!self) return;
            if (auto act = (*self).*action) act();
        });
}
void SkillLearnWindowForm::ContWaitMain() {
    auto& res = *m_Res;
    if (!res.m_UiObj) return;
    _addButton(res.m_ButtonScreen, &SkillLearnWindowForm::OnClickClose);
    _addButton(res.m_ButtonClose, &SkillLearnWindowForm::OnClickClose);
    _addButton(res.m_SkillChangeBtn, &SkillLearnWindowForm::OnClickChangeSkill);
    _addButton(res.m_SkillLearnBtn, &SkillLearnWindowForm::OnClickLearnSkill);
    _addButton(res.m_BtlSkillExReleaseBtn, &SkillLearnWindowForm::OnClickExBtlSkillRelease);
    _addButton(res.m_BtlSkillForceEx, &SkillLearnWindowForm::OnClickExBtlSkillForce);
    _addButton(res.m_LearnSkillExReleaseBtn, &SkillLearnWindowForm::OnClickExLearnSkillRelease);
    _addButton(res.m_LearnSkillForceEx, &SkillLearnWindowForm::OnClickExLearnSkillForce);
}

void SkillLearnWindowForm::InitUI(const GameCardDataAdapter& card) {
    auto& res = *m_Res;
    auto& window = *res.m_UiObj;
    window.SetInOutLayer(IN_OUT);
    window.SetBtnText(Btn::Btn05, GameMessage::GetUiMes(ui_SkillInheritance));
    window.SetBtnText(Btn::Btn06, GameMessage::GetUiMes(ui_SwitchUseSkill));
    window.SetText(0, GameMessage::GetComMes(common_PvEBtlTutorialOpenNextTitle));
    window.SetAddLayout("sub_mw_status_unit_btlskill", res.m_SubBtlSkillLayout, "set_m_soul_extra_status_00");
    window.SetAddLayout("sub_mw_status_unit_btlskill", res.m_SubLernSkillLayout, "set_m_soul_extra_status_01");
    Fill(card);
    if (!card.EnableReleaseLearnSkill()) SetEnable(res.m_SkillLearnBtn, false);
    if (!card.HaveLearnSkill()) SetEnable(res.m_SkillChangeBtn, false);
}
void SkillLearnWindowForm::UpdateUI(const GameCardDataAdapter& card) {
    if (!m_Res || !m_Res->m_UiObj) return;
    Fill(card);
    if (card.HaveLearnSkill()) SetEnable(m_Res->m_SkillChangeBtn, true);
}

void SkillLearnWindowForm::Fill(const GameCardDataAdapter& card) {
    auto& res = *m_Res;
    const int64_t id = card.POwnerChara()->DbId();
    CardDataUtil::SetCurrentBtlSkillLayout(res.m_SubBtlSkillLayout, id);
    CardDataUtil::SetCurrentLearnSkillLayout(res.m_SubLernSkillLayout, id, res.m_CardILayout, true);
    const bool have = card.HaveLearnSkill(), use = card.POwnerChara()->UseLearnSkill();
    for (auto [box, frame, shown] : {std::tuple{res.m_SubBtlSkillLayout.Get(), OWN_FRAME, have && !use},
                                     {res.m_SubLernSkillLayout.Get(), LEARNED_FRAME, have && use}}) {
        box->SetLayerDisp(frame, shown);
        if (shown) box->SetLayerAnime(frame, "logo_act", "loen_act", true);
    }
    for (auto [kind, release, force] :
         {std::tuple{Skill::SKILLATTACK, res.m_BtlSkillExReleaseBtn, res.m_BtlSkillForceEx},
          {Skill::SKILLATTACK_LEARN, res.m_LearnSkillExReleaseBtn, res.m_LearnSkillForceEx}}) {
        const auto& extra = card.GetCardExSkillData(kind);
        const bool open = extra.Level > 0;
        SetEnable(release, !open);
        if (open) SetEnable(force, extra.Level != extra.MaxLevel);
    }
}
