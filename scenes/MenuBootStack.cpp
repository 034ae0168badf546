#include "scenes/MenuBootStack.h"

#include "features/cards/MenuListStack.h"
#include "features/home/HomeBoot.h"
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/home/MenuHomeStack.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/net/SalonCom.h"
#include "scenes/SceneHome.h"

using eModeType = HomeResource::eModeType;

void MenuBootStack::MenuInsert() { MenuCreate<HomeBoot>(); }

EndHomeStack::EndHomeStack() : EndHomeStack(&SceneHome::TransitionBattle) {}
EndHomeStack::EndHomeStack(const std::function<void()>& TransitionFunc) {
    TransitionFunc();
    MenuHomeStack::TownMode = false;
}

void MenuCommonStack::MenuInsert() {
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    MenuCreate<HomeResource>(MenuType::HEADER);
}

void MenuNoteStack::MenuInsert() {
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER)->SetVisible(true);
    auto header = MenuCreate<HomeResource>(MenuType::HEADER);
    header->SetEnable(true);
    header->SetSubLayoutMode(eModeType::NOTE);
    MenuCreate<MenuInWork>()->m_Title = "ノート";
}

void MenuVoteStack::MenuInsert() {
    auto header = MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    header->ChangeLayout(true);
    header->SetSubLayoutMode(eModeType::SELECTION);
    MenuCreate<MenuInWork>()->m_Title = "人気投票";
}

void MenuSalonStack::ComInsert() { ComCreate<SalonComTop>(); }
void MenuSalonStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER)->SetVisible(true);
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<SalonMenuBase>();
}

void MenuSupportSelectionStack::MenuInsert() {
    if (!MenuListStack::NowArgument) MenuListStack::NowArgument = New<MenuListStack::sListArgument>();
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    auto header = MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<MenuInWork>()->m_Title = "サポート選択";
    header->SetSubLayoutMode(eModeType::SUPPORT_SELECTION);
}
