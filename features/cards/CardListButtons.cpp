// The card list's own buttons: its order, and room for more.
#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "game/GameDefine.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"

using BtnTab = MenuListStack::eBtnTab;
using Dialog = GameUiDialogMain;
using Size = Dialog::eDialogSize;
using Btn = eUiBtnType;

namespace {

bool* EquipReverse(int32_t place) {
    switch (place) {
        case -1:
            return &GameOption::m_EquipSortReverse;
        case 0:
            return &GameOption::m_EquipWeponSortReverse;
        case 1:
            return &GameOption::m_EquipArmorSortReverse;
        case 2:
            return &GameOption::m_EquipAccessrySortReverse;
        default:
            return nullptr;
    }
}
size_t UnitUse() {
    auto* sort = SortUnitLayoutRoot::Instance();
    return static_cast<size_t>(std::clamp(sort ? int32_t(sort->UseType()) : 0, 0, GameOption::UNIT_LISTS - 1));
}
}  // namespace

void CardListLayoutForm::CallbackListLayoutBtnAnimEnd(eUiBtnType type) {
    if (!IsTouchable()) return;
    const BtnTab tab = Argument().m_NowTab;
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
            if (!AskExtension(IsEquipExtension())) Dialog::Instance()->SetDispDialogOk(Size::SIZE_S, ComMes(139));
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

void CardListLayoutForm::RestoreReverse() {
    const BtnTab tab = Argument().m_NowTab;
    const bool* equip = EquipReverse(Argument().m_EquipIndex);
    m_IsReverse = tab == BtnTab::ITEM_LIST    ? GameOption::m_ItemSortReverse
                  : tab == BtnTab::EQUIP_LIST ? equip && *equip
                                              : GameOption::m_UnitSortReverse[UnitUse()];
}

void CardListLayoutForm::ReverseOrder() {
    m_IsReverse = !m_IsReverse;
    const BtnTab tab = Argument().m_NowTab;
    if (tab == BtnTab::ITEM_LIST) {
        GameOption::m_ItemSortReverse = m_IsReverse;
        m_ListLayout->SetItemList();
    } else if (tab == BtnTab::EQUIP_LIST) {
        if (bool* reverse = EquipReverse(Argument().m_EquipIndex)) *reverse = m_IsReverse;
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
    return Argument().m_NowTab == BtnTab::EQUIP_LIST || m_ExtentionEquipCapacityFromEquipUnitList;
}

bool CardListLayoutForm::AskExtension(bool equip) {
    if (equip ? GameUser::m_EquipCapacity >= GameDefine::equipCountMax() : CharacterUtils::IsCapacityLimited())
        return false;
    const int32_t cost = equip ? GameDefine::equipNeedMagicStone() : GameDefine::CharacterNeedMagicStone();
    const int32_t more = equip ? GameDefine::equipChargeCount() : GameDefine::CharacterChargeCount();
    const int32_t capacity = GameUser::m_EquipCapacity, stones = GameUser::AllStone();
    if (stones >= cost) {
        Dialog::Instance()->SetDispDialogUse(
            eRewardKind::MAG_STONE, 0, cost, ComMes(equip ? 79 : 77, {cost, more}),
            equip ? ComMes(80, {capacity, capacity + more}) : CharacterUtils::GetCharaCapacityUpMessage(more), {});
        if (m_UpdateStep != eUpdateStep::EXTENSION_CHK) SetLayoutTouchEnable(false);
        m_UpdateStep = eUpdateStep::EXTENSION_CHK;
    } else {
        Dialog::Instance()->SetDispDialogYesNo(Size::SIZE_S, ComMes(123, {ComMes(133), cost - stones, ComMes(136)}));
        if (m_UpdateStep != eUpdateStep::EXTENSION_CHK) SetLayoutTouchEnable(false);
        m_UpdateStep = eUpdateStep::NEED_STONE;
    }
    return true;
}

void CardListLayoutForm::ContExtension() {
    auto* dialog = Dialog::Instance();
    const bool equip = IsEquipExtension();
    switch (dialog->GetDialogBtnTypeWithClose()) {
        case Btn::Ok:
        case Btn::No:
        case Btn::Scr:
        case Btn::Btn02:
            m_UpdateStep = eUpdateStep::CONT_MAIN;
            return SetLayoutTouchEnable(true);
        case Btn::Yes:
            if (auto& buy = equip ? EquipPossessionCharge : CharaPossessionCharge)
                buy([self = Ref<CardListLayoutForm>(this), equip] {
                    if (self) equip ? self->EquipExtended() : self->CharaExtended();
                });
            return;
        case Btn::Btn00:
            return dialog->SetDispDialogTransactionLaw(
                Size::SIZE_L, ComMes(2648), {},
                GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW_2), false);
        case Btn::Close:
            return dialog->OpenBackupDialog();  // of the notice
        case Btn::Btn01:
            if (!AskExtension(equip)) dialog->SetDispDialogOk(Size::SIZE_S, ComMes(139));
            return;
        default:
            return;
    }
}

void CardListLayoutForm::EquipExtended() {
    if (m_ExtentionEquipCapacityFromEquipUnitList)
        m_ListLayout->UpdatePlusButton2Equip();
    else
        m_ListLayout->UpdateEquipNum();
    auto* dialog = Dialog::Instance();
    if (GameUser::m_EquipCapacity < GameDefine::equipCountMax())
        dialog->SetDispDialogButton2(
            Size::SIZE_M,
            ComMes(2226, {GameDefine::equipChargeCount(), GameUser::GetHaveEquipNum(), GameUser::m_EquipCapacity,
                          GameUser::AllStone(), GameDefine::equipNeedMagicStone()}),
            ComMes(127), ComMes(48));
    else
        dialog->SetDispDialogOk(Size::SIZE_S, ComMes(139));
    dialog->SetOpenSe(eSeSys::CABA_CHOOSE);
    dialog->SetDispDialogScrButton();
}
void CardListLayoutForm::CharaExtended() {
    m_ListLayout->UpdateCharaNum(GameUser::GetHaveCharaNum());
    auto* dialog = Dialog::Instance();
    if (CharacterUtils::IsCapacityLimited())
        dialog->SetDispDialogOk(Size::SIZE_S, ComMes(139));
    else
        dialog->SetDispDialogButton2(Size::SIZE_M,
                                     ComMes(126, {GameDefine::CharacterChargeCount(), GameUser::GetHaveCharaNum(),
                                                  CharacterUtils::GetCharaCapacityUpAfterText(), GameUser::AllStone(),
                                                  GameDefine::CharacterNeedMagicStone()}),
                                     ComMes(127), ComMes(48));
    dialog->SetOpenSe(eSeSys::CABA_CHOOSE);
    dialog->SetDispDialogScrButton();
}

void CardListLayoutForm::ContNeedStone() {
    const Btn answer = Dialog::Instance()->GetDialogBtnTypeWithClose();
    if (answer == Btn::No) {
        m_UpdateStep = eUpdateStep::CONT_MAIN;
        SetLayoutTouchEnable(true);
    } else if (answer == Btn::Yes) {
        SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP);
        SetRootLayoutInOutAnim(false, true);
        EndStep();
    }
}
