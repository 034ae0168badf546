#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "data/source/SampleData.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/Input.h"
#include "features/events/NetScoutArenaCache.h"
#include "features/shop/MenuMiniShop.h"
#include "features/status/MenuBaseUseItemForm.h"
#include "features/status/MenuFormUiStatusEquip.h"
#include "features/status/MenuFormUiStatusItem.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

namespace {
using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using UseStack = MenuUseItemStack;

struct ItemWindows : HomeScene {
    ItemWindows() { ReadSampleData(); }
    static void Press(GameUiObject& window, eUiBtnType type) {
        auto* button = window.GetButton(type);
        ASSERT_TRUE(button && button->IsEnableTouch()) << static_cast<int32_t>(type);
        button->OnDown();
        Run(6);
        button->OnClick();
        Run(12);
    }
    static void CloseDialog() {
        auto* dialog = GameUiDialogMain::Instance();
        ASSERT_TRUE(Wait([&] { return dialog->GetDialogOpen(); }));
        Run(60);  // it loads, and comes in
        dialog->Close();
        ASSERT_TRUE(Wait([&] { return dialog->GetDialogCloseComp(); }));
    }
    static std::string Text(GameUiObject& window, int32_t number) { return window.GetText(number)->Text(); }
    static bool Ready() { return MenuUiStatusItem::Instance()->IsActiveWindow(); }
    static MenuFormUiStatusItem& Item() {
        return *As<MenuFormUiStatusItem>(MenuUiStatusItem::Instance()->m_FormList.at(0));
    }
    MenuBaseUseItemForm& Use(UseStack::sArgument argument, int32_t need = 0) {
        MenuMan::MenuStackPush(New<UseStack>(std::move(argument), need));
        EXPECT_TRUE(Wait([] {
            return MenuMan::IsCurrentMenuType<UseStack>() && !MenuMan::m_MenuCurrent->m_MenuDataList.empty() &&
                   !MenuMan::m_MenuCurrent->m_MenuDataList[0].menu->m_FormList.empty();
        }));
        auto* form = As<MenuBaseUseItemForm>(MenuMan::m_MenuCurrent->m_MenuDataList[0].menu->m_FormList[0]);
        Run(30);
        return *form;
    }
};
}  // namespace

TEST_F(ItemWindows, NoMoreIsUsedThanHelps) {
    const struct {
        UseStack::eUseType type;
        int32_t item, now, max, limit;
    } rows[] = {{UseStack::eUseType::STAMINA, 9, 900, 100, 1}, {UseStack::eUseType::STAMINA, 9, 990, 100, 0},
                {UseStack::eUseType::STAMINA, 10, 10, 100, 9}, {UseStack::eUseType::RAID, 132, 985, 20, 1},
                {UseStack::eUseType::RAID, 132, 985, 1, 0},    {UseStack::eUseType::TOWER, 345, 0, 20, 49},
                {UseStack::eUseType::TOWER, 343, 990, 20, 3},  {UseStack::eUseType::PVP, 279, 0, 10, 99}};
    for (auto& row : rows)
        EXPECT_EQ(UseItemKind::Of(row.type).Limit(row.item, row.now, row.max), row.limit)
            << row.type << " " << row.item << " " << row.now;
}

TEST_F(ItemWindows, AnItemSaysWhereItCanBeHad) {
    auto& window = *MenuUiStatusItem::Instance();
    const struct {
        int32_t item;
        bool places;
        bool list, transit;
    } rows[] = {{11, true, true, true}, {25, true, true, false}, {11, false, false, false}, {31, true, false, false}};
    for (auto& row : rows) {
        window.Open(row.item, false, On::OVER, row.places);
        ASSERT_TRUE(Wait(Ready));
        Run(20);
        auto& layout = *Item().Window();
        EXPECT_EQ(Text(layout, MenuFormUiStatusItem::eText::NAME), GameParam::GetItemFromDataId(row.item)->m_Name);
        auto* transit = layout.GetButton(Btn::Btn01);
        EXPECT_EQ(transit != nullptr, row.list) << row.item;
        EXPECT_EQ(transit && transit->IsEnableTouch(), row.transit) << row.item;
        EXPECT_FALSE(window.CheckClose());
        Input::AddBack();
        ASSERT_TRUE(Wait([&] { return window.CheckClose(); })) << row.item;
    }
}

// The server's answer is what counts: a use, a refusal of more than fits, and the two maximums.
TEST_F(ItemWindows, AnItemIsUsedOnTheSpot) {
    auto& window = *MenuUiStatusItem::Instance();
    int32_t updates = 0;
    window.SetInitUpdateAct([&] { ++updates; });
    const int32_t stamina = GameUser::m_Stamina, oranges = GameUser::GetOwnerItemNumFromDbId(7);
    window.Open(7, true, On::OVER, false);
    ASSERT_TRUE(Wait([] { return Ready() && Item().m_Count->IsOpen(); }));
    Run(12);
    Item().m_Count->SlideGauge(2000);
    EXPECT_EQ(Item().m_Count->UseNum(), oranges);
    Item().m_Count->SlideGauge(0);
    Press(*As<MenuResUiStatusItem>(window.m_ResList.at(0))->m_UseLayout, Btn::Btn00);
    ASSERT_TRUE(Wait([&] { return updates == 1; }));
    EXPECT_EQ(GameUser::m_Stamina, stamina + 5);
    EXPECT_EQ(GameUser::GetOwnerItemNumFromDbId(7), oranges - 1);
    CloseDialog();
    EXPECT_TRUE(Wait([&] { return window.CheckClose(); }));

    const int32_t most = GameUser::m_MaxStamina;
    window.Open(124, true, On::OVER, false);  // shows itself first
    ASSERT_TRUE(Wait(Ready));
    Run(12);
    Press(*Item().Window(), Btn::Btn00);
    auto& select = *As<MenuResUiStatusItem>(window.m_ResList.at(0))->m_SelectLayout;
    ASSERT_TRUE(Wait([&] { return select.GetActive() && !select.ChkInOutAnimPlayingAll(); }));
    Run(12);
    Press(select, Btn::Btn03);
    ASSERT_TRUE(Wait([&] { return updates == 2; }));
    EXPECT_EQ(GameUser::m_MaxStamina, most + 1);
}

TEST_F(ItemWindows, EquipmentOffersWhatCanBeDone) {
    GameUser::m_EquipUnlockFlag = true;
    auto window = MenuMan::m_MenuCurrent->MenuCreate<MenuBaseUiStatusEquip>();
    const struct {
        int64_t id;
        bool master;
        const char* enabled;  // equip, strengthen, remove, lock, ability, release, potential
    } rows[] = {{1, false, "1111000"},
                {7, false, "1101110"},
                {8, false, "0001000"},
                {25, true, "1100100"},
                {1, true, "1100000"}};
    const auto enabled = [&] {
        auto& layout = *As<MenuFormUiStatusEquip>(window->m_FormList.at(0))->Window();
        std::string on;
        for (auto type : {Btn::Btn00, Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn04, Btn::Btn05, Btn::Btn06}) {
            auto* button = layout.GetButton(type);
            on += button->IsEnableTouch() && button->Owner()->ActiveInHierarchy() ? '1' : '0';
        }
        return on;
    };
    for (auto& row : rows) {
        window->Open(row.id, row.master, On::OVER, true, true, true, true, true, 1, 1);
        ASSERT_TRUE(Wait([&] { return window->IsActiveWindow(); }));
        Run(12);
        EXPECT_EQ(enabled(), row.enabled) << row.id << row.master;
    }

    // Taken off and locked, and whoever asked is told.
    std::string heard;
    window->SetRemoveCompleteAction([&](int64_t id) { heard += "off" + std::to_string(id); });
    window->SetFacoriteCompleteAction([&](int64_t id) { heard += "lock" + std::to_string(id); });
    window->Open(1, false, On::OVER, true, true, true, true, true, 1, 1);
    Run(12);
    auto& layout = *As<MenuFormUiStatusEquip>(window->m_FormList.at(0))->Window();
    Press(layout, Btn::Btn03);
    ASSERT_TRUE(Wait([&] { return heard == "lock1"; }));
    EXPECT_EQ(GameUser::GetOwnerEquipFromDataId(1)->GetParam(OwnerEquip::FAVORITE), 1);
    Press(layout, Btn::Btn02);
    ASSERT_TRUE(Wait([&] { return heard == "lock1off1"; }));
    EXPECT_LT(GameUser::GetOwnerEquipFromDataId(1)->m_UserCharacterId, 1);
    EXPECT_TRUE(Wait([&] { return window->CheckClose(); }));
}

TEST_F(ItemWindows, TheRefillClosesWhenItIsEnough) {
    std::string heard;
    const auto argument = [&] {
        return UseStack::sArgument{.UseType = UseStack::eUseType::STAMINA,
                                   .GetNowValue = [] { return GameUser::m_Stamina; },
                                   .GetMaxValue = [] { return GameUser::m_MaxStamina; },
                                   .AfterUseItemAction = [&] { heard += "used "; },
                                   .CloseAction = [&] { heard += "closed "; }};
    };
    const int32_t stones = GameUser::AllStone(), stamina = GameUser::m_Stamina;
    auto* form = &Use(argument(), stamina + 30);
    form->NetUseItemAccess(8, 1, 0, {});  // 20 are not enough
    ASSERT_TRUE(Wait([&] { return heard == "used "; }));
    CloseDialog();
    EXPECT_TRUE(MenuMan::IsCurrentMenuType<UseStack>());
    form->NetUseDiamondAccess({});
    ASSERT_TRUE(Wait([&] { return heard == "used used closed "; }));
    EXPECT_EQ(GameUser::m_Stamina, stamina + 20 + GameUser::m_MaxStamina);
    EXPECT_EQ(GameUser::AllStone(), stones - 20);
    CloseDialog();
    EXPECT_TRUE(Wait([] { return !MenuMan::FindStackType<UseStack>(); }));

    // Without stones their row leads to where they are sold, and the way back is open.
    GameUser::m_FreeStone = GameUser::m_PayStone = 0;
    heard.clear();
    Use(argument(), 1000);
    auto& list =
        *As<MenuBaseUseItemRes>(MenuMan::m_MenuCurrent->m_MenuDataList[0].menu->m_ResList.at(0))->m_UiWindowObject;
    list.UiBase()->ScrollSp()->Get<ScrollArea>()->SetNormalizedPosition({0, 0});
    Run(2);
    UiButtonAnimeBase* buy = nullptr;
    for (auto* button : list.Root()->GetAllBelow<UiButtonAnimeBase>())
        if (button->Owner()->ActiveInHierarchy() && button->Owner()->FindBelow("btn_txt (AbsoluteLayout)"))
            buy = button;
    ASSERT_TRUE(buy);
    buy->OnDown();
    Run(6);
    buy->OnClick();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuMiniShopStack>() && MenuMan::IsCurrentMenuReady(); }));
    Run(30);
    Input::AddBack();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<UseStack>(); }));
    EXPECT_TRUE(Wait([&] { return heard == "used "; }));
    Run(10);
    Input::AddBack();
    EXPECT_TRUE(Wait([] { return !MenuMan::FindStackType<UseStack>(); }));

    heard.clear();
    Use(argument(), 1);  // there is enough already: a plain refill, which the back key ends
    Input::AddBack();
    EXPECT_TRUE(Wait([] { return !MenuMan::FindStackType<UseStack>(); }));
    EXPECT_EQ(heard, "closed ");
}

// A guild buff that runs already cannot be bought, neither at first nor after the legal notice.
TEST_F(ItemWindows, TheLegalNoticeSellsNothingThatIsOfNoUse) {
    GameUser::m_FreeStone = 1000;
    if (!NetScoutArenaCache::Instance()) NetScoutArenaCache::Create();
    NetScoutArenaCache::Instance()->m_Members = 20;
    Use({.UseType = UseStack::eUseType::SCOUT_ARENA_GUILD_BUFF,
         .GetNowValue = [] { return 5; },
         .GetMaxValue = [] { return 20; },
         .Param = 1});
    auto& list =
        *As<MenuBaseUseItemRes>(MenuMan::m_MenuCurrent->m_MenuDataList[0].menu->m_ResList.at(0))->m_UiWindowObject;
    UiButtonAnimeBase* stones = nullptr;
    for (auto* button : list.Root()->GetAllBelow<UiButtonAnimeBase>())
        if (button->Owner()->ActiveInHierarchy() && button->Owner()->FindBelow("btn_txt (AbsoluteLayout)"))
            stones = button;
    ASSERT_TRUE(stones);
    stones->OnDown();
    Run(6);
    stones->OnClick();
    const auto shown = [](int32_t size) {
        auto* dialog = GameUiDialogMain::Instance();
        const bool there = Wait([&] { return dialog->GetDialogOpen() && dialog->GetDialogSize() == size; });
        Run(60);
        return there;
    };
    using Size = GameUiDialogMain::eDialogSize;
    ASSERT_TRUE(shown(Size::GUILD_BUFF));
    auto* yes = GameUiContDialog::Window(Size::GUILD_BUFF)->GetButton(Btn::Yes);
    EXPECT_FALSE(yes->IsEnableTouch());
    GameUiContDialog::CallbackDialogBtnAnimEnd(Btn::Btn00);
    ASSERT_TRUE(shown(Size::SIZE_L));
    GameUiContDialog::CallbackDialogBtnAnimEnd(Btn::Close);
    ASSERT_TRUE(shown(Size::GUILD_BUFF));
    EXPECT_FALSE(yes->IsEnableTouch());
}
