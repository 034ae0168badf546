#include "features/status/MenuFormUiStatusEquip.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "features/deck/EquipStackTypes.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/ApplyReply.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
using Button = MenuFormUiStatusEquip::EquipStatusBtn;
using Tab = SceneHome::SceneTab;
constexpr int32_t POTENTIAL_RARITY = 4;
constexpr int32_t POTENTIALS[] = {OwnerEquip::POTENTIAL_ABILITY1, OwnerEquip::POTENTIAL_ABILITY2,
                                  OwnerEquip::POTENTIAL_ABILITY3};
eUiBtnType Type(Button button) { return static_cast<eUiBtnType>(static_cast<int32_t>(button)); }
bool IsMaterial(const ParamEquip& equip) {
    return equip.GetParam(ParamEquip::STRENGH_TYPE) == ParamEquip::eSTRENGH_TYPE::STRENGH;
}
bool CanHavePotential(const ParamEquip& equip) {
    return equip.GetParam(ParamEquip::RARITY) >= POTENTIAL_RARITY && !IsMaterial(equip);
}
}  // namespace

// --- The layout and the lock

void MenuResUiStatusEquip::ContLoad() {
    m_UiWindowObject = CreateUI(LAYOUT_PATH_WINDOW, eCanvasType::NONE);
    m_CardItemLayout = New<CardItemLayout>();
    m_CardItemLayout->SetLayout();
}
void MenuResUiStatusEquip::Destroy() {
    UtilGame::SafeRelease(m_CardItemLayout);
    HomeResBase::Destroy();
}

void NetUserEquipSetEquipFavoriteComAccess::OnSucceeded() {
    ApplyReply(m_DecodeData);
    CommandCom::OnSucceeded();
}

// --- What it shows

ParamEquip* MenuFormUiStatusEquip::Master() const { return GameParam::GetEquipFromEquipId(m_pEquipId); }
OwnerEquip* MenuFormUiStatusEquip::Owned() const {
    return m_EquipId > 0 ? GameUser::GetOwnerEquipFromDataIdOrNull(m_EquipId) : nullptr;
}
bool MenuFormUiStatusEquip::IsWorn() const { return Owned() && Owned()->m_UserCharacterId > 0; }
bool MenuFormUiStatusEquip::HasPotential() const {
    auto* owned = Owned();
    return owned && std::ranges::any_of(POTENTIALS, [owned](int32_t slot) { return owned->GetParam(slot) > 0; });
}
void MenuFormUiStatusEquip::Enable(EquipStatusBtn button, bool enable) {
    auto* one = Body().GetButton(Type(button));
    if (!one) return;
    one->SetEnableTouch(!enable);  // its look changes only with this
    one->ForceOffNoEnable(enable);
}

void MenuFormUiStatusEquip::ContInitStart() {
    auto& window = Body();
    window.SetInOutLayer("root_mw_status_equ_set_mw_status_equ");
    window.SetText(eText::TITLE, ComMes(common_CWinHdText46));
    window.AfterClick([self = Ref<MenuFormUiStatusEquip>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (self && self->m_ActiveWindow)
            self->CallbackWindowBtnAnimEnd(static_cast<EquipStatusBtn>(static_cast<int32_t>(e.BtnType())));
    });
    window.SetAddView(m_ResUnitBase->m_CardItemLayout->RootLayout(), "sw_temp_res_card_item_res_card_item");
    for (auto [button, label] : {std::pair{Button::EQUIP, 215},
                                 {Button::STRENGHTEN, 217},
                                 {Button::REMOVE, 218},
                                 {Button::RELEASE_POTENTIAL_ABILITY, 563}})
        window.SetBtnText(Type(button), UiMes(label));
    m_EndInitFlag = true;
}

void MenuFormUiStatusEquip::Open(int64_t dataID, bool isParamDbid, eCanvasType canvasType, bool isRemoveBtn,
                                 bool isStrBtn, bool isEquBtn, bool isRlsPotenBtn, bool isChangeTextrue,
                                 int32_t equipLv, int32_t equipAbiLv) {
    m_EquipLevel = equipLv, m_EquipAbilityLevel = equipAbiLv;
    m_EquipId = isParamDbid ? 0 : dataID;
    auto* owned = Owned();
    auto& window = Body();
    auto& card = *m_ResUnitBase->m_CardItemLayout;
    if (isParamDbid || owned) {
        m_pEquipId =
            isParamDbid ? static_cast<int32_t>(dataID) : owned->GetMasterParam()->GetParam(ParamEquip::DATA_ID);
        const ParamEquip& master = *Master();
        if (owned) m_EquipLevel = owned->GetParam(OwnerEquip::LEVEL);
        ShowButtons();
        ShowAbility();
        ShowPotential();
        window.SetCanvasType(canvasType);
        if (owned)
            card.SetEquipId(m_EquipId);
        else
            card.SetParamEquipId(m_pEquipId, 1, 0);
        window.SetText(eText::NAME, master.m_Name);
        window.SetText(eText::CONTENT, EffectText());
        window.SetInOutAnimInReq();
    }
    for (auto [button, shown] : {std::pair{Button::REMOVE, isRemoveBtn},
                                 {Button::STRENGHTEN, isStrBtn},
                                 {Button::EQUIP, isEquBtn},
                                 {Button::RELEASE_POTENTIAL_ABILITY, isRlsPotenBtn}})
        window.SetButtonVisible(Type(button), shown);
    window.SetBtnText(Type(Button::EQUIP), UiMes(isChangeTextrue ? ui_EquipStatusBtn002 : ui_EquipStatusBtn001));
    m_ActiveWindow = true;
    if (auto* sound = GameSound::Instance()) sound->PlaySeSys(eSeSys::WINDOW_OPEN);
}

void MenuFormUiStatusEquip::ShowButtons() {
    const ParamEquip& master = *Master();
    auto* owned = Owned();
    const bool wearable = !IsMaterial(master);
    Enable(Button::EQUIP, wearable);
    Enable(Button::STRENGHTEN, wearable);
    Enable(Button::REMOVE, wearable && IsWorn());
    Enable(Button::RELEASE_POTENTIAL_ABILITY, owned && CanHavePotential(master));
    Body().SetButtonVisible(Type(Button::FAVORITE), owned);
    if (!owned) return;
    const bool kept = master.GetParam(ParamEquip::SELL_DISABLE) > 0;
    Body().SetButtonEnableTouch(Type(Button::FAVORITE), !kept);
    ShowLock(kept || owned->GetParam(OwnerEquip::FAVORITE) == 1);
}
void MenuFormUiStatusEquip::ShowLock(bool on) {
    Body().SetTextureSlice("layer", on ? "btn_mw_status_lock_on" : "btn_mw_status_lock_off", "btn", "con_btn_03");
    if (auto* lock = Body().GetButton(Type(Button::FAVORITE)))
        lock->SetOnClickSeReq(on ? eSeSys::CHECKBOX_CHECK_DEL : eSeSys::CHECKBOX_CHECK);
}

std::pair<int32_t, int32_t> MenuFormUiStatusEquip::AbilityLevels() const {
    auto* owned = Owned();
    if (!owned && m_EquipId > 0) return {1, 1};  // it has gone meanwhile
    return {owned ? owned->GetParam(OwnerEquip::ABILITY_LVL) : m_EquipAbilityLevel,
            Master()->GetParam(ParamEquip::ABILITY_LEVEL_MAX)};
}
void MenuFormUiStatusEquip::ShowAbility() {
    const auto [level, maxLevel] = AbilityLevels();
    auto* ability = level > 0 && UtilGame::IsValidEquipAbility(m_pEquipId) ? Master()->GetEquipAbility() : nullptr;
    Body().SetText(eText::ABILITY_NAME, ability ? ability->GetName() : ComMes(common_NoneEquipAbility));
    Body().SetText(eText::ABILITY_LEVEL, ability ? GetAbiltyLevelText(level, maxLevel) : "");
    Enable(Button::ABILITY, ability);
}
std::string MenuFormUiStatusEquip::GetAbiltyLevelText(int32_t level, int32_t maxLevel) {
    return ComMes(common_TextSizeMsg,
                  {20, ComMes(common_FriendCharaLv, {ComMes(common_TextSizeMsg, {24, level}), maxLevel})});
}

void MenuFormUiStatusEquip::ShowPotential() {
    const bool possible = CanHavePotential(*Master()), released = possible && HasPotential();
    Body().SetText(eText::POTENTIAL_ABILITY, ComMes(!possible  ? common_NonePotentialAbility
                                                    : released ? common_ReleasedPotentialAbility
                                                               : common_NotReleasedPotentialAbility));
    Enable(Button::POTENTIAL_ABILITY, released);
}

std::string MenuFormUiStatusEquip::EffectText() const {
    const ParamEquip& master = *Master();
    if (IsMaterial(master)) {
        const int32_t type = master.GetParam(ParamEquip::EQUIP_TYPE);
        return ComMes(common_ItemEquipText030, {type >= 1 && type <= 3 ? ComMes(391 + type) : std::string()});
    }
    return master.GetEffectText(m_EquipLevel);
}

// --- Touch

void MenuFormUiStatusEquip::AllButtonTouchSet(bool touchEnable) {
    auto& window = Body();
    if (!touchEnable) {
        for (auto& button : window.ButtonList())
            if (button) button->SetEnableTouch(false);
        return;
    }
    for (Button button : {Button::CLOSE, Button::SCR}) window.SetButtonEnableTouch(Type(button), true);
    ShowButtons();
    ShowAbility();
    ShowPotential();
}

void MenuFormUiStatusEquip::CallbackWindowBtnAnimEnd(EquipStatusBtn type) {
    switch (type) {
        case Button::CLOSE:
        case Button::SCR:
            return Close();
        case Button::EQUIP:
            if (CheckUnlocked()) Equip();
            return;
        case Button::STRENGHTEN:
            if (CheckUnlocked()) Strengthen();
            return;
        case Button::REMOVE:
            if (CheckUnlocked()) Remove();
            return;
        case Button::FAVORITE:
            return ToggleFavorite();
        case Button::ABILITY:
            return ShowDialog(false);
        case Button::POTENTIAL_ABILITY:
            return ShowDialog(true);
        case Button::RELEASE_POTENTIAL_ABILITY:
            return SelectPotentialItem();
        default:
            return;
    }
}
bool MenuFormUiStatusEquip::CheckUnlocked() const {
    if (GameUser::m_EquipUnlockFlag) return true;
    Tell(ComMes(common_EquipLockMessage));
    return false;
}

void MenuFormUiStatusEquip::Equip() {
    const int32_t slot = Master()->GetParam(ParamEquip::EQUIP_TYPE) - 1;
    if (m_EquBtnAct)
        m_EquBtnAct(m_EquipId);
    else if (IsWorn()) {
        using To = MenuStackEquipChangeTypes;
        SceneHome::Transition(Tab::SCENE_EQUIP_CHANGE, New<To::sEquipChangeTransitionArgument>(
                                                           To::EquipChangeValue{Owned()->m_UserCharacterId, slot}));
    }
    Close();
}
void MenuFormUiStatusEquip::Strengthen() {
    using To = MenuStackEquipStrenghtenTypes;
    const int32_t slot = Master()->GetParam(ParamEquip::EQUIP_TYPE) - 1;
    if (m_StrBtnAct)
        m_StrBtnAct(m_EquipId);
    else
        SceneHome::Transition(Tab::SCENE_EQUIP_STRENGHTEN,
                              New<To::sEquipStrengthenTransitionArgument>(To::EquipStrenghtenValue{m_EquipId, slot}));
    Close();
}

void MenuFormUiStatusEquip::EndAccess() {
    m_IsAccess = false;
    AllButtonTouchSet(true);
}
void MenuFormUiStatusEquip::Remove() {
    if (m_IsAccess || m_EquipId < 1) return;
    m_IsAccess = RemoveAccess(m_EquipId, Late(this, &MenuFormUiStatusEquip::EndAccess));
    Close();
    if (m_IsAccess) AllButtonTouchSet(false);
}
void MenuFormUiStatusEquip::ToggleFavorite() {
    auto* owned = Owned();
    if (m_IsAccess || !owned || Master()->GetParam(ParamEquip::SELL_DISABLE) > 0) return;
    m_IsAccess = true;
    AllButtonTouchSet(false);
    SetFavoriteAccess(m_EquipId, owned->GetParam(OwnerEquip::FAVORITE) != 1, [self = Ref<MenuFormUiStatusEquip>(this)] {
        if (!self) return;
        self->m_ResUnitBase->m_CardItemLayout->SetPicture();
        self->EndAccess();
    });
}

// --- Dialogs about its abilities

void MenuFormUiStatusEquip::ShowDialog(bool potential) {
    if (potential) {
        auto* owned = Owned();
        if (!owned) return;
        const auto ability = [owned](int32_t slot) {
            return GameParam::GetAbilityFromDataIdOrNull(owned->GetParam(slot));
        };
        UtilGame::OpenPotentialAbilityStatus(ability(POTENTIALS[0]), ability(POTENTIALS[1]), ability(POTENTIALS[2]));
    } else {
        const auto [level, maxLevel] = AbilityLevels();
        UtilGame::OpenEquipAbilityStatus(Master()->GetEquipAbility(), level, maxLevel, 0);
    }
    AllButtonTouchSet(false);
    AfterNotice(this, [this] { AllButtonTouchSet(true); });
}

// --- Releasing what slumbers in it

void MenuFormUiStatusEquip::SelectPotentialItem() {
    m_ActiveWindow = false;
    Body().SetActive(false);
    Ref<MenuFormUiStatusEquip> self = this;
    const auto zero = [] { return 0; };
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::RELEASE_EQUIP_POTENTIAL,
                                    .GetNowValue = zero,
                                    .GetMaxValue = zero,
                                    .AfterUseItemAction =
                                        [self] {
                                            if (!self) return;
                                            self->ShowAgain();
                                            self->ShowPotential();
                                            self->m_ResUnitBase->m_CardItemLayout->SetPicture();
                                            self->ReleasePotentialAbilityAccess(self->m_EquipId);
                                        },
                                    .ItemList = MenuUseItemStack::PotentialItems(),
                                    .Param = m_EquipId,
                                    .CloseAction =
                                        [self] {
                                            if (self) self->ShowAgain();
                                        }},
        0, ComMes(common_SelectEquipPotentialItemTitle)));
}
void MenuFormUiStatusEquip::ShowAgain() {
    m_ActiveWindow = true;
    Body().SetActive(true);
}
