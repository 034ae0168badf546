#include "features/deck/DeckEditForm.h"

#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "features/deck/DeckEditRes.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardRank.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/ComKeyboard.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = DeckEditForm::eBtnBase;
using Text = DeckEditForm::eTextDispBase;

namespace {
constexpr const char *PAGE_VIEW = "sw_anim_m_unit_set_sub_m_unit_set_00", *ARROW = "root_m_unit_org_anim_m_unit_arrow",
                     *LEADER_BOX = "sub_m_unit_leader_set_m_unit_leader_box", *HEAD = "root_m_unit_bg_img_m_unit_hd_1";
constexpr int32_t LEADER_TEXT_LENGTH = 25;
}  // namespace

// --- Life

DeckEditForm::DeckEditForm() {
    JobAdd(&DeckEditForm::ExecJob);
    Input::SetMultiTouch(false);
}
DeckEditForm* DeckEditForm::Setup(DeckEditRes* res) {
    m_UiObj = res->UiObject(), m_UiBgObject = res->UiBgObject(), m_UiBg2Object = res->UiBg2Object();
    m_UiSubObj = res->UiSubObject(), m_UiSubObj2 = res->UiSubObject2(),
    m_UiSubLeaderObj = res->UiSubLeaderSkillObject();
    return this;
}
void DeckEditForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
    Input::SetMultiTouch(true);
}
void DeckEditForm::SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }
void DeckEditForm::SetDispActive(bool active) {
    for (auto& layout : {m_UiBgObject, m_UiBg2Object, m_UiObj}) layout->SetActive(active);
}

void DeckEditForm::ExecJob() {
    switch (m_Mode) {
        case MODE::INIT:
            m_MenuButton->AddButton(m_UiObj, {},
                                    [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
                                        CallBackBtnDecideLayout(static_cast<eBtnBase>(args.BtnType()));
                                    },
                                    {});
            m_UiObj->SetActive(true);
            m_Mode = MODE::BTN_INIT;
            return;
        case MODE::BTN_INIT:
            if (!m_UiObj->ChkInitLayout()) return;
            PanelInitLayout();
            m_Mode = MODE::UPDATE;
            return;
        case MODE::UPDATE:
            if (m_UnitScrollOutReq) return;
            UpdateName();
            return UpdateTotalPower();
        default:
            return;
    }
}

void DeckEditForm::PanelInitLayout() {
    m_UiObj->SetCanvasType(GameUiObject::eCanvasType::UI);
    m_UiObj->SetAddView(m_UiSubObj, PAGE_VIEW);
    m_UiObj->SetAddView(m_UiSubObj2, "sw_anim_m_unit_set_sub_m_unit_set_01");
    m_UiObj->SetAddView(m_UiSubLeaderObj, "root_m_unit_org_sub_m_unit_leader");
    for (auto [button, message] : {std::pair{Btn::DISP_CHANGE, 195}, {Btn::AUTO_DECK, 193}, {Btn::ALL_EDIT, 194}})
        m_UiObj->SetBtnText(static_cast<eUiBtnType>(button), GameMessage::GetUiMes(message));
    const bool raid = m_EditType == DeckEditType::RAID;
    if (m_EditType != DeckEditType::DISPATCH) {
        m_UiObj->SetSibilingLayerAnime("sw_anim_m_unit_arrow_con_btn_02", "logo_act", "loen_act", true);
        for (Btn page : {Btn::PAGE_LEFT, Btn::PAGE_RIGHT})
            if (auto* button = m_UiObj->GetButton(static_cast<eUiBtnType>(page)))
                button->SetOnClickSeReq(eSeSys::WINDOW_CHANGE);
        m_UiObj->SetLayerDisp("sw_set_m_unit_panel_img_m_unit_name_panel_02", raid);
        m_UiObj->SetText(Text::TOTAL_COST, std::string());
        m_UiObj->SetText(Text::TOTAL_COST_NAME,
                         raid ? GameMessage::GetComMes(common_GvGOrgPraramName_Cost) : std::string());
    }
    if (auto* arrows = m_UiObj->Root()->FindBelow("anim_m_unit_arrow (AbsoluteLayout)")) arrows->SetLastSibling();
    SetBaseUiCorpsData();
    ShowDispType();
}

// --- The deck

void DeckEditForm::TabTextureChange(int32_t corpsNo, int32_t corpsNoReq) {
    for (auto [no, slice] : {std::pair{corpsNo, "img_m_unit_tab_base_00"}, {corpsNoReq, "img_m_unit_tab_base_01"}})
        m_UiObj->SetTextureSlice(std::string("img_m_unit_tab_base_") + static_cast<char>('a' + no), slice);
}

void DeckEditForm::SetBaseUiCorpsData() {
    const DeckEditCorps corps = Corps();
    if (corps) {
        const int32_t no = SelectCortpsNo();
        TabTextureChange(no, no);
        m_InputCorpsName = *corps.m_CorpsName;
        m_UiObj->SetText(Text::DECK_NAME, m_InputCorpsName);
    }
    if (m_EditType == DeckEditType::RAID) {
        m_UiObj->SetTextBestFit(Text::TOTAL_COST, true, 30, 23);
        m_UiObj->SetText(Text::TOTAL_COST, corps.Cost());
    }
    SetUpTotalPowerText(m_beforeTotalPower);
    m_UiObj->SetText(Text::TOTAL_POWER_NAME, GameMessage::GetComMes(common_ComprehensionFightingPower));
    auto* leader = corps.Card(0);
    using Kind = GameCardDataAdapter::SkillKind;
    SetLeaderSkillName(leader ? leader->GetCardSkillData(Kind::LEADERSKILL, false).Name() : std::string(),
                       leader ? leader->GetLeaderAbilityContentTextCut(LEADER_TEXT_LENGTH) : std::string());
}
void DeckEditForm::SetLeaderSkillName(const std::string& leader, const std::string& context) {
    m_UiSubLeaderObj->SetText(0, leader);
    m_UiSubLeaderObj->SetText(1, context);
}

void DeckEditForm::UpdateName() {
    const DeckEditCorps corps = Corps();
    if (!corps || m_InputCorpsName.empty() || m_InputCorpsName == *corps.m_CorpsName) return;
    *corps.m_CorpsName = m_InputCorpsName;
    m_UiObj->SetText(Text::DECK_NAME, m_InputCorpsName);
    SetChangeCorpsNameFgFunc();
}

void DeckEditForm::CountUp(int32_t from, int32_t add) {
    m_beforeTotalPower = from, m_AddTotalPower = add;
    m_IsDramUp = true;
}
void DeckEditForm::UpdateTotalPower() {
    if (!m_IsDramUp) return;
    const int32_t target = Corps().TotalPower();
    m_beforeTotalPower += m_AddTotalPower;
    if (m_AddTotalPower > 0 ? m_beforeTotalPower >= target : m_beforeTotalPower <= target)
        m_beforeTotalPower = target, m_IsDramUp = false;
    SetUpTotalPowerText(m_beforeTotalPower);
}
void DeckEditForm::SetUpTotalPowerText(int32_t power) {
    m_UiObj->SetTextBestFit(Text::TOTAL_POWER, true, 30, 24);
    m_UiObj->SetText(Text::TOTAL_POWER, UtilGame::GetNumberMsgComma(power));
}

// --- Buttons

void DeckEditForm::ShowDispType() {
    m_UiObj->SetBtnText2(
        static_cast<eUiBtnType>(Btn::DISP_CHANGE),
        GameMessage::GetUiMes(m_DispType == eDispType::ABILITY ? ui_StoryUnitEditBtn004 : ui_StoryUnitEditBtn005));
}

void DeckEditForm::CallBackBtnDecideLayout(eBtnBase type) {
    if (m_UnitScrollOutReq || SceneHome::IsTransition()) return;
    switch (type) {
        case Btn::AUTO_DECK:
            return SetAutoCorpsReqFunc();
        case Btn::DECK_NAME:
            return OpenNameEntry();
        case Btn::PAGE_LEFT:
        case Btn::PAGE_RIGHT:
            if (m_EnableScroll) SetSelectCorpsNoAddFunc(type == Btn::PAGE_LEFT ? -1 : 1);
            return;
        case Btn::ALL_EDIT:
            if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG051))
                GameTuto::Instance()->SetStepScriptNext();
            m_AllEditReq = true;
            return;
        case Btn::DISP_CHANGE:
            m_ModeChangeReq = true;
            m_DispType = m_DispType == eDispType::ABILITY ? eDispType::EQUIP : eDispType::ABILITY;
            return ShowDispType();
    }
}

void DeckEditForm::OpenNameEntry() {
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), m_InputCorpsName, ComKeyboard::eHeaderType::INPUT_CORPS_NAME,
        [self = Ref<DeckEditForm>(this)](ComKeyboard* sender, const ComKeyboardEventArgs& e) {
            if (!self) return;
            if (!e.Canceled) self->m_InputCorpsName = CutUnits(sender->Text(), CORPS_NAME_LENGTH);
            self->m_EnableScroll = true;
        },
        CORPS_NAME_LENGTH, true, GameMessage::GetComMes(common_InputDialogComment001),
        GameMessage::GetComMes(common_InputDialogExp001));
    m_EnableScroll = false;
}

void DeckEditForm::SetActiveButton(eBtnBase btnType, bool value) {
    auto* button = m_UiObj->GetButton(static_cast<eUiBtnType>(btnType));
    if (!button || button->IsEnableTouch() == value) return;
    button->ForceOff(value);
}

// --- Animations

const char* DeckEditForm::PanelView() const {
    return m_EditType == DeckEditType::STORY ? "sub_m_unit_set_m_unit_panel_00" : "sub_m_unit_set2_m_unit_panel_00";
}

void DeckEditForm::StartAnime(int32_t inDispNo, eAnime anime) {
    if (m_EditType == DeckEditType::DISPATCH) return;
    const auto play = [](GameUiObject* layout, const char* view, const char* from, const char* to, bool loop = false) {
        layout->SetSibilingLayerAnime(view, from, to, loop);
    };
    switch (anime) {
        case eAnime::ENTER:
            play(m_UiObj, ARROW, "s_00", "e_00");
            for (int32_t page : {0, 1}) play(Page(page), PanelView(), page == inDispNo ? "s_00" : "e_00", "e_00");
            play(m_UiSubLeaderObj, LEADER_BOX, "e_01", "e_01");
            return play(m_UiBg2Object, HEAD, "s_00", "e_00");
        case eAnime::REST:
            play(m_UiObj, ARROW, "s_01", "e_01", m_EditType != DeckEditType::STORY);
            for (int32_t page : {0, 1}) play(Page(page), PanelView(), "s_01", "e_01");
            return play(m_UiSubLeaderObj, LEADER_BOX, "s_00", "e_00");
        case eAnime::LEAVE:
            play(m_UiObj, ARROW, "s_02", "e_02");
            play(Page(inDispNo), PanelView(), "s_02", "e_02");
            play(m_UiSubLeaderObj, LEADER_BOX, "s_01", "e_01");
            play(m_UiBg2Object, HEAD, "s_02", "e_02");
            SetActive(false);
            if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    }
}
bool DeckEditForm::IsEndAnime(int32_t inDispNo) const {
    return Page(inDispNo)->ChkLayerAnimePlayingSibling(PanelView());
}
bool DeckEditForm::ChkOutAnimeLabel(int32_t inDispNo) const {
    GameUiObject* page = Page(inDispNo);
    return !IsEndAnime(inDispNo) ||
           page->GetAnimeCount(PanelView()) >= page->GetAnimeLabelKeyFrame(PanelView(), "s_02_fo");
}

void DeckEditForm::Scroll(const char* from, const char* to) {
    if (auto* pages = m_UiObj->GetViewbase("root_m_unit_org_anim_m_unit_set")) pages->SetX(0);
    m_UiObj->SetInOutLayer(PAGE_VIEW);
    m_UiObj->SetInOutAnime(from, to);
}

bool DeckEditForm::CheckFlick(int32_t direction) {
    auto* input = ComInput::Instance();
    if (!m_EnableScroll || !input) return false;
    int32_t x = 0, y = 0;
    if (input->GetTouchPos(x, y) == 1) input->GetTouchStartPos(m_sPosX, y);
    if (!input->GetTouchReleasePos(m_ePosX, y)) return false;
    const bool flicked = input->GetTouchPos(x, y) <= FLICK_FRAME && (m_ePosX - m_sPosX) * direction > FLICK_LENGHT;
    if (flicked) m_sPosX = m_ePosX = 0;
    return flicked;
}
