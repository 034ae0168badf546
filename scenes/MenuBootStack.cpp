#include "scenes/MenuBootStack.h"

#include "features/cards/MenuListStack.h"
#include "features/cards/MenuNote.h"
#include "features/cards/SortNoteLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/deck/MenuBaseSupportSelection.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/home/HomeBoot.h"
#include "features/home/MenuHomeStack.h"
#include "features/home/PopVoteMenu.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/net/SalonCom.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/SupportStatusMenu.h"
#include "framework/screen/MenuCreateMissing.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using eModeType = HomeResource::eModeType;

void MenuBootStack::MenuInsert() { MenuCreate<HomeBoot>(); }

EndHomeStack::EndHomeStack() : EndHomeStack(&SceneHome::TransitionBattle) {}
EndHomeStack::EndHomeStack(const std::function<void()>& TransitionFunc) {
    m_BarsHidden.Set(true);
    TransitionFunc();
    MenuHomeStack::TownMode = false;
}

void MenuCommonStack::MenuInsert() { CreateHeaderAndBar(*this); }

void MenuNoteStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(eModeType::NOTE);
    MenuCreate<SortNoteLayoutRoot>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreateMissing<MenuBaseUiStatusEquip>(*this);
    MenuCreateMissing<MenuUiResultEquipReleasePotentail>(*this);
    MenuCreate<MenuNote>();
}

void MenuVoteStack::MenuInsert() {
    auto header = CreateHeaderAndBar(*this);
    header->ChangeLayout(true);
    header->SetSubLayoutMode(eModeType::SELECTION);
    MenuCreate<PopVoteMenu>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
}

void MenuSalonStack::ComInsert() { ComCreate<SalonComTop>(); }
void MenuSalonStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    CreateHeaderAndBar(*this);
    MenuCreate<SalonMenuBase>();
}

void MenuSupportSelectionStack::MenuInsert() {
    auto header = CreateHeaderAndBar(*this);
    MenuCreate<SortUnitLayoutRoot>(MenuType::SUPPORT)->SetUseType(SortUnitLayoutRoot::eUseType::SUPPORT);
    auto status = MenuCreate<SupportStatusMenu>();
    auto selection = MenuCreate<MenuBaseSupportSelection>();
    if (auto argument = As<SupportSceneTransitionArguments>(SceneHome::NowSceneArgment())) {
        selection->SetUnitDbId(argument->UnitDbId());
        selection->SetOpenTab(argument->OpenTab());
    }
    selection->SetLongPressAction(
        [status = Ref<SupportStatusMenu>(status)](int64_t base, int64_t support, int32_t frame, bool isSet) {
            if (status) status->Open(base, support, frame, isSet);
        });
    status->SetSupportListRefreshAction([selection = Ref<MenuBaseSupportSelection>(selection)] {
        if (selection) selection->RefreshSupportList();
    });
    header->SetSubLayoutMode(eModeType::SUPPORT_SELECTION);
}
