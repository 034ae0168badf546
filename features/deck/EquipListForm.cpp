#include "features/deck/EquipListForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr const char* PAGES = "root_mw_list_sell_equ_tr_set_mw_list_table_equ";
constexpr int32_t POTENTIALS[] = {OwnerEquip::POTENTIAL_ABILITY1, OwnerEquip::POTENTIAL_ABILITY2,
                                  OwnerEquip::POTENTIAL_ABILITY3};
}  // namespace

// --- The layouts

void EquipListRes::CreateParts(std::initializer_list<Part> parts, const char* table) {
    m_UiBgObject = CreateBackground(eCanvasType::BOTTOM);
    for (auto& part : parts)
        m_UiObject[part.key] = CreateUI(part.path, eCanvasType::UI, true, part.anchor, part.adjust);
    m_TableLayout = CreateUI(table, eCanvasType::UI, true);
}
Ptr<CardItemLayout> EquipListRes::CreateCard() {
    auto card = New<CardItemLayout>();
    card->SetLayout();
    return card;
}
bool EquipListRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!m_ScrollList && m_UiObject.contains("FR")) {
        GameUiObject& list = Ui("FR");
        m_ScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
        if (m_ScrollList) InitializeFirstList();
    }
    return !m_ScrollList || m_ScrollList->ContLoadMain();
}
void EquipListRes::Destroy() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    HomeResBase::Destroy();
    m_UiObject.clear();
    m_UiBgObject = m_TableLayout = nullptr;
}

// --- The form's parts

void EquipListForm::SetUpParts(const char* tablePlace) {
    Ref<EquipListForm> self = this;
    for (auto& [key, part] : Res()->UiObject())
        part->AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            if (self && self->m_Step == Step::WAIT) self->CallbackListLayoutBtnAnimEnd(args.BtnType());
        });
    Table().AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (self) self->CallbackConfirmentLayoutBtnAnimEnd(args.BtnType());
    });
    Res()->Ui("TL").SetAddView(&Table(), tablePlace);
    Table().SetInOutLayer(TableLayer());
    Table().SetInOutAnimWaitReq();
    Res()->Ui("FR2").SetText(0, std::string());
    GameUiObject& pages = Res()->Ui("TR");
    for (auto [button, sound] : {std::pair{eUiBtnType::Btn10, eSeSys::WINDOW_OPEN},
                                 {eUiBtnType::Btn11, eSeSys::WINDOW_CHANGE},
                                 {eUiBtnType::Btn00, eSeSys::TAB_SELECT},
                                 {eUiBtnType::Btn01, eSeSys::TAB_SELECT},
                                 {eUiBtnType::Btn02, eSeSys::TAB_SELECT}})
        if (auto* one = pages.GetButton(button)) one->SetOnClickSeReq(sound);
    pages.SetBtnText(eUiBtnType::Btn10, GameMessage::GetUiMes(ui_Sort));
}

void EquipListForm::ShowTabs(int32_t count, int32_t chosen) {
    GameUiObject& pages = Res()->Ui("TR");
    for (int32_t i = 0; i < count; ++i) {
        for (const char* part : {"btn", "btn_ef"})
            pages.SetTextureSlice("layer", i == chosen ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", part,
                                  "con_btn_0" + ToText(i));
        pages.SetButtonEnableTouch(static_cast<eUiBtnType>(eUiBtnType::Btn00 + i), i != chosen);
    }
}
void EquipListForm::SetSortText(const std::string& caption, bool reverse) {
    Res()->Ui("TR").SetText(0, caption);
    Res()->Ui("TR").SetBtnText(eUiBtnType::Btn11,
                               GameMessage::GetUiMes(reverse ? ui_AscendingOrder : ui_DescendingOrder));
}
void EquipListForm::ReverseSort(bool& option, bool reverse) {
    option = reverse;
    GameOption::ContSave();
    m_Step = Step::SET_ITEM;
}

void EquipListForm::SetActive(bool active) {
    if (!Res() || !Res()->ScrollList()) return;
    const auto set = [active](auto& one) { one.SetRaycastTargetTemp(active); };
    for (auto& [key, part] : Res()->UiObject()) set(*part);
    ForCells(set);
    set(Table());
    for (auto* card : TouchCards()) card->SetTouchCharaStatusOpen(active);
}
void EquipListForm::SetScreenActive(bool active) {
    m_BarsOff.Set(!active);
    SetActive(active);
}

void EquipListForm::StartAnime(LayoutAnimeType type) {
    if (!Res() || !Res()->ScrollList()) return;
    const bool in = type == LayoutAnimeType::IN;
    Res()->Ui("TR").SetLayerAnime(PAGES, in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
    in ? Table().SetInOutAnimInReq() : Table().SetInOutAnimOutReq();
    if (in) return;
    ForCells([](EquipPanelCell& cell) { cell.StartOutAnime(); });
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The list

void EquipListForm::ContWaitMain() {
    auto* list = Res() ? Res()->ScrollList() : nullptr;
    if (!list) return;
    if (m_Step >= Step::LV_UP_GAUGE) return ContShow();
    if (m_Step == Step::LOAD && list->ContLoadMain()) {
        ListLoaded(!m_InitForm);
        m_InitForm = m_IsInAnime = true;
        m_Step = Step::SET_ITEM;
    }
    if (m_Step == Step::SET_ITEM) {
        const bool any = SetItemList() > 0;
        Res()->Ui("FR").SetText(0, any ? std::string() : GameMessage::GetComMes(EmptyMessage()));
        m_AnimeIndex = 0;
        m_Step = any && m_IsInAnime ? Step::IN_ANIM : Step::WAIT;
    } else if (m_Step == Step::IN_ANIM) {
        if (m_AnimeIndex < static_cast<int32_t>(list->Cells().size())) {
            static_cast<EquipPanelCell&>(*list->Cells()[static_cast<size_t>(m_AnimeIndex++)]).StartInAnime();
            return;
        }
        bool playing = false;
        ForCells([&](EquipPanelCell& cell) { playing |= cell.IsPlayAnime(); });
        if (playing) return;
        if (auto* area = list->ScrollRect()) area->SetEnabled(true);
        m_IsInAnime = false;
        m_Step = Step::WAIT;
    }
}

// --- What a piece can do

bool EquipListForm::CanHavePotential(const OwnerEquip& equip) {
    constexpr int32_t POTENTIAL_RARITY = 4;
    const ParamEquip& master = *equip.GetMasterParam();
    return master.GetParam(ParamEquip::RARITY) >= POTENTIAL_RARITY &&
           master.GetParam(ParamEquip::STRENGH_TYPE) != ParamEquip::eSTRENGH_TYPE::STRENGH;
}
void EquipListForm::ShowPotential(const OwnerEquip* equip, int32_t text, int32_t button) {
    const bool possible = equip && CanHavePotential(*equip);
    const bool released =
        possible && std::ranges::any_of(POTENTIALS, [equip](int32_t slot) { return equip->GetParam(slot) > 0; });
    Table().SetText(text, GameMessage::GetComMes(!possible  ? common_NonePotentialAbility
                                                 : released ? common_ReleasedPotentialAbility
                                                            : common_NotReleasedPotentialAbility));
    Enable(button, released);
}
std::string EquipListForm::GetAbiltyLevelText(int32_t level, int32_t maxLevel, bool isLevelUp) {
    const auto sized = [](int32_t size, const TextArg& text) {
        return GameMessage::GetComMes(common_TextSizeMsg, {size, text});
    };
    const std::string shown = isLevelUp ? GameMessage::GetComMes(common_WarningTextColor, {level}) : ToText(level);
    return sized(20, GameMessage::GetComMes(common_FriendCharaLv, {sized(24, shown), maxLevel}));
}
void EquipListForm::Enable(int32_t button, bool enable) {
    auto* one = Table().GetButton(static_cast<eUiBtnType>(button));
    if (!one) return;
    one->SetEnableTouch(!enable);  // its look changes only with this
    one->ForceOffNoEnable(enable);
}
bool EquipListForm::IsInTenths(int32_t effectType) {
    using Effect = eSkillEffType;
    return effectType == Effect::BUFF_AVOID || effectType == Effect::PARAM_SPEED_PER ||
           effectType == Effect::BUFF_CRITICAL || effectType == Effect::BUFF_ACCURACY;
}
std::string EquipListForm::DifferenceText(float difference, int32_t effectType) {
    if (difference == 0) return {};
    return GameMessage::GetComMes(difference > 0 ? common_EquipRise : common_EquipFall,
                                  {IsInTenths(effectType) ? difference / 10 : difference});
}

// --- The menus

void EquipStepMenu::ContMain() {
    if (m_StepMainReq != m_StepMain) {
        m_StepMain = m_StepMainReq;
        m_CntStepMain = -1;
    }
    UtilGame::AddCount(m_CntStepMain);
    ContStep();
}

void MenuEquipBase::MenuInsert(MenuStackBase& stack, HomeResourceTypes::eModeType mode) {
    CreateHeaderAndBar(stack)->SetSubLayoutMode(mode);
    stack.MenuCreate<MenuBaseUiStatusEquip>();
    stack.MenuCreate<MenuUiResultEquipReleasePotentail>();
}

void MenuEquipBase::StartOutAnim() {
    if (Form()) Form()->StartAnime(EquipListForm::LayoutAnimeType::OUT);
}
// The opener's own way back comes after this one's.
void MenuEquipBase::TakeHeader() {
    m_HeaderBack.Set(Late(this, [this] {
        StartOutAnim();
        if (!m_HeaderBack.Pass()) SceneHome::PrevTransition();
    }));
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Late(this, &MenuEquipBase::StartOutAnim);
}

bool MenuEquipBase::IsLeft(SceneHome::SceneTab tab) { return SceneHome::GetNowScene() != tab; }
bool MenuEquipBase::StartScreen() {
    if (!Form() || !Form()->InitForm()) return false;
    if (!std::exchange(m_Started, true)) {
        Form()->StartAnime(EquipListForm::LayoutAnimeType::IN);
        GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
    }
    return SceneHome::IsSeen();
}

void MenuEquipBase::ShowAbility(const OwnerEquip* equip, int32_t nextLevel) {
    if (!equip || equip->GetParam(OwnerEquip::ABILITY_LVL) < 1) return Form()->SetScreenActive(true);
    Ask(
        [&](auto&) {
            UtilGame::OpenEquipAbilityStatus(equip->GetMasterParam()->GetEquipAbility(),
                                             equip->GetParam(OwnerEquip::ABILITY_LVL), equip->GetAbilityMaxLevel(),
                                             nextLevel);
        },
        this, [this] { Form()->SetScreenActive(true); });
}
void MenuEquipBase::ShowPotentials(const OwnerEquip* equip) {
    if (!equip) return Form()->SetScreenActive(true);
    const auto ability = [&](int32_t slot) { return GameParam::GetAbilityFromDataIdOrNull(equip->GetParam(slot)); };
    Ask(
        [&](auto&) {
            UtilGame::OpenPotentialAbilityStatus(ability(POTENTIALS[0]), ability(POTENTIALS[1]),
                                                 ability(POTENTIALS[2]));
        },
        this, [this] { Form()->SetScreenActive(true); });
}
