#include "features/cards/MenuListStack.h"

#include "assets/GameSound.h"
#include "features/cards/MenuAllCardList2.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "scenes/SceneHome.h"
#include "ui/home/HomeFade.h"

using Tab = SceneHomeTypes::SceneTab;

// --- What the list is for

namespace {
using List = MenuListStack;
using Mode = List::eUseListType;

List::eUseTabType PagesOf(Mode use) {
    using Pages = List::eUseTabType;
    switch (use) {
        case Mode::ALL_LIST:
            return Pages::UNIT_ITEM;
        case Mode::MULTI_CORP:
            return Pages::UNIT_ONLY_MULTI;
        case Mode::SCOUTARENA_CORP:
            return Pages::SCOUT_ARENA_UNIT_ONLY_MULTI;
        case Mode::FAVORITE_CHARA:
            return Pages::FAVORITE_CHARA;
        case Mode::LIMIT_BREAK:
            return Pages::LIMIT_BREAK;
        case Mode::EQUIP_UNIT:
            return Pages::UNIT_ONLY_EQUIP;
        case Mode::EQUIP_SET:
            return Pages::EQUIP_ONLY_EQUIP;
        default:
            return Pages::UNIT_ONLY;
    }
}

List::eUseType OrderOf(const CardList& list) {
    using Order = List::eUseType;
    switch (list.use) {
        case Mode::STRANGE:
            return Order::STRENGTHEN;
        case Mode::GVG_CORP:
            return Order::GVG_CORP;
        case Mode::RAID_CORP:
            return Order::RAID_CORP;
        case Mode::QUEST_CORP:
            return Order::QUEST_CORP;
        case Mode::DISPATCH_CORP:
            return Order::DISPATCH_CORP;
        case Mode::MULTI_CORP:
            return list.tab == Tab::SCENE_GVG_ORG ? Order::GVG_CORP : Order::QUEST_CORP;
        case Mode::LIMIT_BREAK:
            return Order::LIMIT_BREAK;
        case Mode::CHANGE_AVATER:
            return Order::AVATAR;
        case Mode::CHANGE_HELPER:
            return Order::HELPER;
        case Mode::EQUIP_UNIT:
            return Order::EQUIP;
        case Mode::SCOUTARENA_CORP:
            return Order::SCOUTARENA_CORP;
        default:
            return Order::ALL_CARD;
    }
}
}  // namespace

MenuListStack::sListArgument::sListArgument(CardList list)
    : CardList(std::move(list)), m_UseTabType(PagesOf(use)), m_UseType(OrderOf(*this)) {
    if (use == Mode::ALL_LIST) count = 0;
    if (use == Mode::CHANGE_HELPER) page = eBtnTab::HELPER_CHANGE;
    if (use == Mode::EQUIP_UNIT) page = eBtnTab::EQUIP_UNIT_LIST;
}

float MenuListStack::sListArgument::GetScrollAmount(eBtnTab on) const {
    auto found = m_scrollAmount.find(on);
    return found == m_scrollAmount.end() ? 1 : found->second;
}

// --- The list

void MenuListStack::MenuInsert() {
    if (!m_List) m_List = As<sListArgument>(SceneHome::NowSceneArgment());
    if (!m_List) SceneHome::SetNowSceneArgment(m_List = New<sListArgument>());
    ShowBelow(false);
    SceneHome::UncoverWhenReady();
    MenuCreate<SortUnitLayoutRoot>()->SetUseType(m_List->m_UseType);
    MenuCreate<SortItemLayoutRoot>();
    MenuCreate<SortEquipLayoutRoot>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    CreateHeaderAndBar(*this);
    menu = MenuCreate<MenuAllCardList2>();
    menu->m_List = m_List;
    menu->m_Stack = this;
    m_Lists.Add(m_List);
}

void MenuListStack::UpdateScrollListByExSkill() {
    if (menu) menu->UpdateListByExSkill();
}

// --- Over the screen that asks: a curtain closes before it and after it

namespace {
struct Curtain : ComBase {
    bool IsReady() override { return !HomeFade::IsFading(); }
};
}  // namespace

MenuListStack::MenuListStack(CardList list, Answer answer)
    : m_List(New<sListArgument>(std::move(list))),
      m_Answer(std::move(answer)),
      m_Music(GameSound::Instance()->NowBGM()) {
    // Its window has asked for this list.
    if (auto* status = MenuUiStatusUnit::Instance(); status && status->IsOpen() && m_List->use == Mode::LIMIT_BREAK)
        status->SetIsMenuListStackDoubled(true);
    HomeFade::FadeIn();
}
MenuListStack::~MenuListStack() { ShowBelow(true); }

void MenuListStack::ComInsert() {
    if (m_Answer) ComCreate<Curtain>();
}
void MenuListStack::ShowBelow(bool shown) {
    if (!m_Answer || std::exchange(m_Hides, !shown) != shown) return;
    m_Below.Set(!shown);
    if (m_List->showBelow) m_List->showBelow(shown);
}

void MenuListStack::Choose(const Ids& chosen) {
    if (m_Chosen) return;
    m_Chosen = chosen;
    HomeFade::FadeIn();
    JobAdd(&MenuListStack::ContClose);
}
void MenuListStack::ContClose() {
    if (HomeFade::IsFading()) return;
    Ptr<MenuListStack> held = this;
    MenuMan::MenuStackPop(this);
    ShowBelow(true);
    GameSound::Instance()->PlayBgm(m_Music);
    SceneHome::UncoverWhenReady();
    std::exchange(m_Answer, nullptr)(*m_Chosen);
}
