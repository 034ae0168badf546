#include "features/status/MenuFormUiStatusItem.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/SelectMaximum.h"
#include "features/status/UseItemKinds.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeUtil.h"

namespace {
using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;
const ParamItem* ItemOf(int32_t id) { return GameParam::GetItemFromDataIdOrNull(id); }
}  // namespace

// --- The layouts

void MenuResUiStatusItem::ContLoad() {
    const bool places = m_infoType == eInfoType::DROP_QUEST;
    m_UiWindowObject = CreateUI(places ? LAYOUT_PATH_WINDOW_2 : LAYOUT_PATH_WINDOW, eCanvasType::NONE, places);
    m_CardItemLayout = New<CardItemLayout>();
    m_CardItemLayout->SetLayout();
    for (auto* card : {&m_CardWidePlateItemLayout, &m_CardWideStampItemLayout}) {
        *card = New<CardWideItemLayout>();
        (*card)->InitLayout();
    }
}
void MenuResUiStatusItem::CreateSelectItemWindow() {
    const auto make = [this](Ptr<GameUiObject>& window, const char* path, Ptr<CardItemLayout>& card) {
        if (window) return;
        window = CreateUI(path, eCanvasType::NONE, true);
        card = New<CardItemLayout>();
        card->SetLayout();
    };
    make(m_SelectLayout, SELECT_WINDOW, m_SelectItemLayout);
    make(m_UseLayout, UseCountWindow::PATH, m_UseItemLayout);
}
bool MenuResUiStatusItem::IsUseLayoutReady() const {
    return m_SelectLayout && m_UseLayout && m_SelectLayout->ChkInitLayout() && m_UseLayout->ChkInitLayout();
}
void MenuResUiStatusItem::Destroy() {
    for (auto* card : {&m_CardItemLayout, &m_SelectItemLayout, &m_UseItemLayout}) UtilGame::SafeRelease(*card);
    for (auto* card : {&m_CardWidePlateItemLayout, &m_CardWideStampItemLayout}) UtilGame::SafeRelease(*card);
    HomeResBase::Destroy();
    m_UiWindowObject = m_SelectLayout = m_UseLayout = nullptr;
}

void ItemDropDtlCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_status/sub_mw_status_item_layout_root");
}
void ItemDropDtlCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (auto* text = item.Get<std::string>()) m_UiObject->SetText(0, *text);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- Where items can be had

ItemGetItemDtlListAccess::ItemGetItemDtlListAccess()
    : Access({}, [](NetUserItemGetItemDtlList& command) {
          for (auto& entry : command.data.itemDtlList)
              if (auto* owned = GameUser::GetOwnerItemFromDbIdOrNull(entry.itemId))
                  owned->SetItemDtlParam(std::make_shared<std::vector<reply::ItemFolder>>(entry.folderList));
          GameUser::SetItemDtlLit(std::make_shared<std::vector<sItemDtlList>>(command.data.itemDtlList));
      }) {}

// --- The window

GameUiObject* MenuFormUiStatusItem::Layout(eShown which) const {
    switch (m_ResBase ? which : eShown::NOTHING) {
        case eShown::MAIN:
            return m_ResBase->m_UiWindowObject;
        case eShown::SELECT:
            return m_ResBase->m_SelectLayout;
        case eShown::USE:
            return m_ResBase->m_UseLayout;
        default:
            return nullptr;
    }
}

void MenuFormUiStatusItem::Switch(eShown to) {
    const eShown from = std::exchange(m_Shown, to);
    if (from == to) return;
    if (from == eShown::USE)
        m_Count->Close();
    else if (auto* left = Layout(from))
        left->SetInOutAnimOutReq();
    if (to == eShown::USE) return m_Count->Open();
    auto* shown = Layout(to);
    if (!shown) return;
    if (auto* sound = GameSound::Instance()) sound->PlaySeSys(eSeSys::OPEN);
    shown->SetInOutAnimInReq();
}

void MenuFormUiStatusItem::ContInitStart() {
    auto& window = *Layout(eShown::MAIN);
    const bool places = m_infoType == eInfoType::DROP_QUEST;
    if (places) {
        m_ScrollList =
            UiScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
        if (m_ScrollList) m_ScrollList->Initialize<ItemDropDtlCell>(7, 1, 0, 0, 0, 0);
        window.SetButtonEnableTouch(Btn::Btn01, false);
        window.SetButtonVisible(Btn::Btn01, false);
    }
    window.SetInOutLayer(places ? "root_mw_status_item2_set_mw_status_item2"
                                : "root_mw_status_item_set_mw_status_item");
    window.SetRaycastTarget("back", true);  // it closes by a touch beside it
    window.SetText(eText::HEADER, ComMes(common_CWinHdText45));
    if (places) window.SetText(eText::GET_PLACE_TITLE, ComMes(common_ItemStatus006));
    window.SetBtnText(Btn::Btn00, UiMes(ui_ItemStatusUse));
    window.SetBtnText(Btn::Btn01, UiMes(ui_ItemStatusTransit));
    window.AfterClick([self = Ref<MenuFormUiStatusItem>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (self && self->m_Shown == eShown::MAIN) self->CallbackWindowBtnAnimEnd(e.BtnType());
    });
    window.SetAddLayout("res_card_item", m_ResBase->m_CardItemLayout->RootLayout());
    if (places) {
        m_EndInitFlag = true;
        return;
    }
    window.SetAddLayout("res_plate_item_00", m_ResBase->m_CardWidePlateItemLayout->RootLayout());
    window.SetAddLayout("res_stamp_item_00", m_ResBase->m_CardWideStampItemLayout->RootLayout());
    m_EndInitFlag = true;
}

void MenuFormUiStatusItem::Open(int32_t dataID, bool isEnableUseBtn, eCanvasType canvasType) {
    m_ItemId = dataID;
    if (auto* item = ItemOf(dataID)) {
        if (isEnableUseBtn && !SelectMaximum::IsFor(dataID)) {
            OpenUse();
        } else {
            FillWindow(*item, canvasType);
            Switch(eShown::MAIN);
        }
    }
    if (m_ScrollStep == eScrollStep::END) m_ScrollStep = eScrollStep::SET_ITEM;
    m_ActiveWindow = true;
    if (m_infoType != eInfoType::NORMAL) return;
    Layout(eShown::MAIN)->SetButtonVisible(Btn::Btn00, isEnableUseBtn);
}

void MenuFormUiStatusItem::FillWindow(const ParamItem& item, eCanvasType canvasType) {
    auto& window = *Layout(eShown::MAIN);
    auto& res = *m_ResBase;
    const int32_t type = item.GetParam(ParamItem::TYPE);
    window.SetCanvasType(canvasType);
    if (m_infoType == eInfoType::NORMAL) {
        const bool plate = type == eItemKind::EVENT_PLATE, stamp = type == eItemKind::STAMP;
        for (auto [view, shown] : {std::pair{"card", !plate && !stamp}, {"plate", plate}, {"stamp", stamp}})
            window.SetLayerDisp(std::string("sw_set_mw_status_item_temp_res_") + view + "_item", shown);
        if (plate || stamp) {
            auto& card = plate ? *res.m_CardWidePlateItemLayout : *res.m_CardWideStampItemLayout;
            card.SetRewardItem(eRewardKind::ITEM, m_ItemId);
            card.SetItemTexture();
            if (plate) card.RootLayout()->Root()->SetLocalScale({0.8f, 0.8f, 1});
        }
    }
    res.m_CardItemLayout->SetItemId(m_ItemId);
    const bool cut = type == eItemKind::STAMP && Units(item.m_Name) > 16;
    window.SetText(eText::NAME, cut ? CutUnits(item.m_Name, 15) + "…" : item.m_Name);
    window.SetText(eText::CONTENT, item.m_Content);
    const eRewardKind kind = type == eItemKind::MAG_STONE ? eRewardKind::MAG_STONE
                             : type == eItemKind::MONEY   ? eRewardKind::MONEY
                             : type == eItemKind::TOKU    ? eRewardKind::TOKU
                                                          : eRewardKind::ITEM;
    const auto held = HomeUtil::GetRewardHaveNumText(kind, kind == eRewardKind::ITEM ? m_ItemId : 0);
    res.m_CardItemLayout->SetItemNumTxt(ComMes(common_ItemNum, {held.value_or("0")}));
}

void MenuFormUiStatusItem::Close() {
    Switch(eShown::NOTHING);
    m_ActiveWindow = false;
    if (m_OnLeave) m_OnLeave();
}
bool MenuFormUiStatusItem::CheckClose() {
    if (m_ActiveWindow || m_Shown != eShown::NOTHING) return false;
    for (eShown one : {eShown::MAIN, eShown::SELECT, eShown::USE})
        if (auto* window = Layout(one); window && window->ChkInOutAnimPlayingAll()) return false;
    return m_ItemId >= 0;
}

void MenuFormUiStatusItem::CallbackWindowBtnAnimEnd(eUiBtnType type) {
    if (type == Btn::Close || type == Btn::Scr)
        Close();
    else if (type == Btn::Btn00)
        OpenUse();
    else if (type == Btn::Btn01)
        Transit();
}

void MenuFormUiStatusItem::Transit() {
    using Shop = ShopLayoutFormTypes::eShopKind;
    auto* item = ItemOf(m_ItemId);
    const auto shop = [](Shop kind) {
        SceneHome::Transition(Tab::SCENE_SHOP, New<MenuShop2Types::sShopTransitionArgument>(kind));
    };
    switch (item ? item->GetParam(ParamItem::GET_PLACE) : ParamItem::eGetPlace::NONE) {
        case ParamItem::eGetPlace::GUILD_SHOP:
            if (GameUser::m_GuildFlag) return shop(Shop::GUILD);
            return ShowQuestion({.text = ComMes(common_GuildShopLockMessage),
                                 .buttons = eAsk::OK,
                                 .header = ComMes(common_CWinCommonHdText01)});
        case ParamItem::eGetPlace::SHOP:
            return shop(Shop::ITEM);
        case ParamItem::eGetPlace::QUEST:
            return SceneHome::Transition(Tab::SCENE_QUEST, New<MenuQuest2Types::QuestArgumentInfo>(
                                                               MenuQuest2Types::eTabKind::EVENT, "", -1, 0, false));
        default:
            return;
    }
}

void MenuFormUiStatusItem::SetDropList() {
    std::vector<std::string> rows;
    bool transit = SceneHome::GetNowScene() == Tab::SCENE_UNIT_EDIT;
    auto* item = ItemOf(m_ItemId);
    switch (item ? item->GetParam(ParamItem::GET_PLACE) : ParamItem::eGetPlace::NONE) {
        case ParamItem::eGetPlace::GUILD_SHOP:
            rows = {ComMes(common_GuildShop)};
            break;
        case ParamItem::eGetPlace::SHOP:
            rows = {ComMes(common_ItemShop)};
            break;
        case ParamItem::eGetPlace::QUEST:
            if (auto* places = GameUser::GetItemDtlLit(m_ItemId)) {
                for (auto& folder : places->folderList) {
                    rows.push_back(folder.folderName);
                    for (auto& quest : folder.questList) rows.push_back(quest.questName);
                }
                transit = !places->folderList.empty();
                break;
            }
            [[fallthrough]];
        default:
            rows = {ComMes(common_GvGTopRoundEffectNone)}, transit = false;
    }
    const auto count = static_cast<int32_t>(rows.size());
    m_ScrollList->SetItemList(
        count, [rows = std::move(rows)](int32_t i) { return rows[static_cast<size_t>(i)]; }, true);
    if (auto* button = Layout(eShown::MAIN)->GetButton(Btn::Btn01)) {
        button->SetVisible(transit);
        button->SetEnableTouch(transit);
    }
}

void MenuFormUiStatusItem::ContWaitMain() {
    if (m_ScrollList && m_ScrollStep == eScrollStep::LOAD && m_ScrollList->ContLoadMain())
        m_ScrollStep = eScrollStep::SET_ITEM;
    if (m_ScrollStep == eScrollStep::SET_ITEM && m_ItemId >= 0) {
        SetDropList();
        m_ScrollStep = eScrollStep::END;
    }
    if (m_LayoutStep == eLayoutStep::FORM_CREATE) {
        SetUpUse();
        m_LayoutStep = eLayoutStep::END;
        if (m_ActiveWindow) ShowUse();  // or the player has gone meanwhile
    }
    if (m_LayoutStep == eLayoutStep::RES_CREATE && m_ResBase->IsUseLayoutReady())
        m_LayoutStep = eLayoutStep::FORM_CREATE;
}

// --- Using it: how many, or which maximum one raises

int32_t MenuFormUiStatusItem::Amount() const {
    return UseItemKind::Of(MenuUseItemStackTypes::eUseType::STAMINA).Amount(m_ItemId, GameUser::m_MaxStamina);
}

void MenuFormUiStatusItem::OpenUse() {
    if (m_LayoutStep == eLayoutStep::END) return ShowUse();
    if (m_LayoutStep != eLayoutStep::NONE) return;
    m_ResBase->CreateSelectItemWindow();
    m_LayoutStep = eLayoutStep::RES_CREATE;
}

void MenuFormUiStatusItem::SetUpUse() {
    Ref<MenuFormUiStatusItem> self = this;
    auto& select = *Layout(eShown::SELECT);
    select.SetInOutLayer("root_c_win_item_set_c_win_item");
    select.AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (self && self->m_Shown == eShown::SELECT) self->CallbackSelectBtnAnimEnd(e.BtnType());
    });
    SelectMaximum::SetUp(select, m_ResBase->m_SelectItemLayout);

    auto& use = *Layout(eShown::USE);
    m_Count->SetUp(
        &use, m_ResBase->m_UseItemLayout, UseCountWindow::eLook::NORMAL,
        [self] {
            if (self) self->UpdateUseItemText();
        },
        [self] {
            if (self) self->Use(self->m_Count->UseNum(), eUseType::USE);
        },
        [self] {
            if (self) self->Close();
        });
    use.SetText(UseCountWindow::UseLayoutTextId::TEXT_ID_8, ComMes(common_ItemStatus001));
    if (auto* spare = use.GetText(UseCountWindow::UseLayoutTextId::TEXT_ID_11)) spare->SetEnabled(false);
}

void MenuFormUiStatusItem::ShowUse() {
    if (SelectMaximum::IsFor(m_ItemId)) {
        SelectMaximum::Fill(*Layout(eShown::SELECT), m_ResBase->m_SelectItemLayout, m_ItemId);
        return Switch(eShown::SELECT);
    }
    m_Count->SetItem(eRewardKind::ITEM, m_ItemId);
    const int32_t amount = Amount();
    m_Count->Start(
        amount ? std::min(GameUser::GetOwnerItemNumFromDbId(m_ItemId), (STAMINA_LIMIT - GameUser::m_Stamina) / amount)
               : 0);
    Switch(eShown::USE);
}

void MenuFormUiStatusItem::UpdateUseItemText() {
    using Text = UseCountWindow::UseLayoutTextId;
    auto& use = *Layout(eShown::USE);
    const int32_t owned = GameUser::GetOwnerItemNumFromDbId(m_ItemId), count = m_Count->UseNum(),
                  stamina = GameUser::m_Stamina;
    const int64_t total = stamina + int64_t(Amount()) * count;
    const bool full = total > STAMINA_LIMIT;
    use.SetText(Text::TEXT_ID_3,
                full ? ComMes(common_HaveNum001, {owned}) : ComMes(common_ItemStatus002, {owned, owned - count}));
    use.SetText(Text::TEXT_ID_6,
                full ? ComMes(common_ItemStatus003_Max, {stamina}) : ComMes(common_ItemStatus003, {stamina, total}));
    use.SetText(Text::TEXT_ID_10, ComMes(common_ItemStatus004, {count}));
}

void MenuFormUiStatusItem::CallbackSelectBtnAnimEnd(eUiBtnType type) {
    if (type == Btn::Btn03)
        Use(1, eUseType::STAMINA_MAX_UP);
    else if (type == Btn::Btn04)
        Use(1, eUseType::BP_MAX_UP);
    else
        Close();
}

void MenuFormUiStatusItem::Use(int32_t count, eUseType type) {
    Close();
    m_ActiveWindow = true;  // until the server has answered
    NetUseItemAccess(m_ItemId, count, static_cast<int16_t>(type), [self = Ref<MenuFormUiStatusItem>(this)] {
        if (self && self->m_UpdateAct) self->m_UpdateAct();
    });
}
