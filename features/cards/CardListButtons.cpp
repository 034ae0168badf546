// The card list's own buttons: its order, and room for more.
#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"

using BtnTab = MenuListStack::eBtnTab;
using Dialog = GameUiDialogMain;
using Btn = eUiBtnType;

namespace {
size_t UnitUse() {
    auto* sort = SortUnitLayoutRoot::Instance();
    return static_cast<size_t>(std::clamp(sort ? int32_t(sort->UseType()) : 0, 0, GameOption::UNIT_LISTS - 1));
}
}  // namespace

void CardListLayoutForm::CallbackListLayoutBtnAnimEnd(eUiBtnType type) {
    if (!IsTouchable()) return;
    const BtnTab tab = Argument().page;
    switch (type) {
        case Btn::Btn10:
            if (tab == BtnTab::EQUIP_LIST) {
                auto* sort = SortEquipLayoutRoot::Instance();
                if (!sort) return;
                if (Argument().m_UseTabType == MenuListStack::eUseTabType::UNIT_ITEM)
                    sort->SetSortWindowType(SortEquipTypes::eSortWindowType::ALL);
                sort->SetAnimInReq();
            } else if (tab == BtnTab::ITEM_LIST) {
                if (auto* sort = SortItemLayoutRoot::Instance()) sort->SetAnimInReq();
            } else if (auto* sort = SortUnitLayoutRoot::Instance()) {
                sort->SetAnimInReq();
            }
            return;
        case Btn::Btn11:
        case Btn::Btn12:
            m_ExtentionEquipCapacityFromEquipUnitList = type == Btn::Btn11;
            if (!AskExtension(IsEquipExtension())) Tell(ComMes(common_GachaUnitCapacityUpperLimit));
            return;
        case Btn::Btn14:
            return ReverseOrder();
        case Btn::Btn16:
            return m_ougiLayoutForm ? SetOugiSelect(true, true) : ChangeSpecial();
        default:
            return;
    }
}

// --- The order

void CardListLayoutForm::RestoreOrder() {
    const BtnTab tab = Argument().page;
    m_IsReverse = tab == BtnTab::ITEM_LIST    ? GameOption::m_ItemSortReverse
                  : tab == BtnTab::EQUIP_LIST ? GameOption::m_EquipSortReverse
                                              : GameOption::m_UnitSortReverse[UnitUse()];
    m_IsSpecial = GameOption::m_UnitSortSpecial[UnitUse()];
}

void CardListLayoutForm::ReverseOrder() {
    m_IsReverse = !m_IsReverse;
    const BtnTab tab = Argument().page;
    if (tab == BtnTab::ITEM_LIST) {
        GameOption::m_ItemSortReverse = m_IsReverse;
        m_ListLayout->SetItemList();
    } else if (tab == BtnTab::EQUIP_LIST) {
        GameOption::m_EquipSortReverse = m_IsReverse;
        m_ListLayout->SetEquipList();
    } else {
        GameOption::m_UnitSortReverse[UnitUse()] = m_IsReverse;
    }
    GameOption::ContSave();
    UpdateList(false);
}
void CardListLayoutForm::ChangeSpecial() {
    m_IsSpecial = !m_IsSpecial;
    GameOption::m_UnitSortSpecial[UnitUse()] = m_IsSpecial;
    GameOption::ContSave();
    UpdateList(false);
}

// --- Room for more characters or equipment

bool CardListLayoutForm::IsEquipExtension() const {
    return Argument().page == BtnTab::EQUIP_LIST || m_ExtentionEquipCapacityFromEquipUnitList;
}

bool CardListLayoutForm::AskExtension(bool equip) {
    if (equip ? GameUser::m_EquipCapacity >= GameDefine::equipCountMax() : CharacterUtils::IsCapacityLimited())
        return false;
    const int32_t cost = equip ? GameDefine::equipNeedMagicStone() : GameDefine::CharacterNeedMagicStone();
    const int32_t more = equip ? GameDefine::equipChargeCount() : GameDefine::CharacterChargeCount();
    const int32_t capacity = GameUser::m_EquipCapacity, stones = GameUser::AllStone();
    if (m_UpdateStep != eUpdateStep::EXTENSION_CHK) SetLayoutTouchEnable(false);
    m_UpdateStep = stones >= cost ? eUpdateStep::EXTENSION_CHK : eUpdateStep::NEED_STONE;
    if (stones < cost)
        Ask({.text = ComMes(common_NotEnoughGoToShop,
                            {ComMes(common_MagicStoneUnit), cost - stones, ComMes(common_Pieces)})},
            this, &CardListLayoutForm::AnsweredNeedStone);
    else
        AskAboutExtension([&](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 0, cost,
                                    ComMes(equip ? common_BuyEquipPlaces : common_BuyCharaPlaces, {cost, more}),
                                    equip ? ComMes(common_EquipPlacesFromTo, {capacity, capacity + more})
                                          : CharacterUtils::GetCharaCapacityUpMessage(more),
                                    {});
        });
    return true;
}
void CardListLayoutForm::AskAboutExtension(const std::function<void(Dialog&)>& window) {
    Ask(window, this, &CardListLayoutForm::AnsweredExtension);
}

void CardListLayoutForm::AnsweredExtension(eUiBtnType answer) {
    const bool equip = IsEquipExtension();
    auto& buy = equip ? EquipPossessionCharge : CharaPossessionCharge;
    if (answer == Btn::Btn00) return Ask(LegalNotice, this, [this, equip] { AskExtension(equip); });
    if (answer == Btn::Yes && buy)
        return buy(Late(this, equip ? &CardListLayoutForm::EquipExtended : &CardListLayoutForm::CharaExtended));
    if (answer == Btn::Btn01 && AskExtension(equip)) return;  // once more
    if (answer == Btn::Btn01) Tell(ComMes(common_GachaUnitCapacityUpperLimit));
    EndExtension();
}
void CardListLayoutForm::AnsweredNeedStone(eUiBtnType answer) {
    if (answer != Btn::Yes) return EndExtension();
    SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP);
    SetRootLayoutInOutAnim(false, true);
    EndStep();
}
void CardListLayoutForm::EndExtension() {
    m_UpdateStep = eUpdateStep::CONT_MAIN;
    SetLayoutTouchEnable(true);
}

void CardListLayoutForm::EquipExtended() {
    if (m_ExtentionEquipCapacityFromEquipUnitList)
        m_ListLayout->UpdatePlusButton2Equip();
    else
        m_ListLayout->UpdateEquipNum();
    TellExtended(GameUser::m_EquipCapacity >= GameDefine::equipCountMax(),
                 ComMes(common_EquipPlacesBought,
                        {GameDefine::equipChargeCount(), GameUser::GetHaveEquipNum(), GameUser::m_EquipCapacity,
                         GameUser::AllStone(), GameDefine::equipNeedMagicStone()}));
}
void CardListLayoutForm::CharaExtended() {
    m_ListLayout->UpdateCharaNum(GameUser::GetHaveCharaNum());
    TellExtended(CharacterUtils::IsCapacityLimited(),
                 ComMes(common_CharaPlacesBought, {GameDefine::CharacterChargeCount(), GameUser::GetHaveCharaNum(),
                                                   CharacterUtils::GetCharaCapacityUpAfterText(), GameUser::AllStone(),
                                                   GameDefine::CharacterNeedMagicStone()}));
}
void CardListLayoutForm::TellExtended(bool full, const std::string& text) {
    AskAboutExtension([&](auto& dialog) {
        if (full)
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, ComMes(common_GachaUnitCapacityUpperLimit));
        else
            dialog.SetDispDialogButton2(eDialogSize::SIZE_M, text, ComMes(common_Again), ComMes(common_Later));
        dialog.SetOpenSe(eSeSys::CABA_CHOOSE);
        dialog.SetDispDialogScrButton();
    });
}
