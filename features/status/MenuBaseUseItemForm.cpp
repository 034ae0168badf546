#include "features/status/MenuBaseUseItemForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/VipUtils.h"
#include "engine/canvas/CanvasText.h"
#include "features/deck/EquipStrenghtenForm.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/shop/MenuMiniShop.h"
#include "features/shop/MenuShopPurchase.h"
#include "features/status/SelectMaximum.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeUtil.h"

namespace {
using Btn = eUiBtnType_;
using Dialog = GameUiDialogMain;
using Text = UseCountWindow::UseLayoutTextId;
constexpr const char* CLOSE_SWITCH = "sw_set_c_win_stm_anim_c_win_close";
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

// --- The layouts

void MenuBaseUseItemRes::ContLoad() {
    m_UiWindowObject = CreateUI(LAYOUT_PATH_WINDOW, eCanvasType::NONE, true);
    m_ScrLineLayout = CreateUI(SCR_LINE, eCanvasType::NONE, true);
    m_SelectLayout = CreateUI(SELECT_WINDOW, eCanvasType::NONE, true);
    m_UseLayout = CreateUI(UseCountWindow::PATH, eCanvasType::NONE, true);
    for (auto* card : {&m_UseItemLayout, &m_SelectItemLayout}) {
        *card = New<CardItemLayout>();
        (*card)->SetLayout();
    }
}
void MenuBaseUseItemRes::Destroy() {
    for (auto* card : {&m_UseItemLayout, &m_SelectItemLayout}) UtilGame::SafeRelease(*card);
    HomeResBase::Destroy();
}

// --- Setting up

void MenuBaseUseItemForm::SetUseType() {
    m_Kind = UseItemKind::Of(Argument.UseType);
    if (IsStrengthen()) {
        m_Kind.cap = Max();
        m_ItemReward = {eRewardKind::ITEM, static_cast<int32_t>(Argument.Param)};
    }
    constexpr int32_t UNDER_THE_LINE = 124;  // not one that restores
    for (int32_t id : m_Kind.items)
        ITEM_ID_LIST.push_back(
            {id == UseItemKind::STONES ? sTownReward{eRewardKind::MAG_STONE, 0} : sTownReward{eRewardKind::ITEM, id},
             id == UNDER_THE_LINE ? m_ResBase->m_ScrLineLayout : nullptr,
             {}});
    for (auto& row : Argument.ItemList) ITEM_ID_LIST.push_back({{eRewardKind::ITEM, row.ItemId}, nullptr, row});
}

void MenuBaseUseItemForm::ContInitStart() {
    SetUseType();
    auto& window = Window();
    window.SetInOutLayer("root_c_win_stm_set_c_win_l");
    SetTitle();
    window.SetText(2, ComMes(common_CWinCommonHdText01));
    Ref<MenuBaseUseItemForm> self = this;
    window.AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (self && !self->m_ExitFlag && (e.BtnType() == Btn::Close || e.BtnType() == Btn::Scr)) self->Close();
    });
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);

    const bool simple = Argument.UseType == eUseType::RELEASE_EQUIP_POTENTIAL, vip = Argument.UseType == eUseType::VIP;
    m_Count->SetUp(
        m_ResBase->m_UseLayout, m_ResBase->m_UseItemLayout,
        simple ? UseCountWindow::eLook::SIMPLE : UseCountWindow::eLook::NORMAL,
        [self] {
            if (self) self->UpdateUseItemText();
        },
        [self] {
            if (self) self->Decide();
        },
        [self] {
            if (self) self->IsStrengthen() ? self->Close() : self->HideCountWindow();
        });
    auto& count = *m_ResBase->m_UseLayout;
    const auto off = [&count](std::initializer_list<int32_t> texts) {
        for (int32_t number : texts)
            if (auto* text = count.GetText(number)) text->SetEnabled(false);
    };
    if (vip) {
        for (auto type : {Btn::Btn02, Btn::Btn03}) count.SetButtonVisible(type, false);
        off({Text::TEXT_ID_6, Text::TEXT_ID_8, Text::TEXT_ID_10});
        count.SetImageDisp("img_m_store_gauge_box", false);
        count.SetLayerDisp("anim_m_guild_inv_gage", false, false);
    } else {
        off({Text::TEXT_ID_11});
        count.SetText(Text::TEXT_ID_8, ComMes(common_UseItemText001, {m_Kind.Name(), m_Kind.cap}));
    }
    SetUpSelectWindow();

    if (IsStrengthen()) {
        Open();
    } else {
        if (auto* sound = GameSound::Instance()) sound->PlaySeSys(eSeSys::OPEN);
        window.SetInOutAnimInReq();
    }
    m_ScrollList = UiScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (m_ScrollList) {
        const bool line = std::ranges::any_of(ITEM_ID_LIST, [](auto& row) { return row.LineObj != nullptr; });
        m_ScrollList->Initialize<UseItemListCell>(6, 1, 0, 0, 0, line ? UseItemListCell::LINE_SIZE : 0,
                                                  Argument.UseType);
        m_ScrollList->ScrollSupport()->AddView(m_ResBase->m_ScrLineLayout->Root(), 0, 0);
        m_ResBase->m_ScrLineLayout->SetActive(false);
    }
    m_BackKey.Set(Late(this, &MenuBaseUseItemForm::Close));
}

void MenuBaseUseItemForm::SetUpSelectWindow() {
    auto& select = *m_ResBase->m_SelectLayout;
    select.SetInOutLayer("root_c_win_item_set_c_win_item");
    select.AfterClick([self = Ref<MenuBaseUseItemForm>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
        if (self && self->m_SelectOpen) self->Select(e.BtnType());
    });
    SelectMaximum::SetUp(select, m_ResBase->m_SelectItemLayout);
}

void MenuBaseUseItemForm::SetTitle() {
    auto& window = Window();
    const bool buff = IsBuff() && Caption0.empty() && NeedPoint < 1;
    window.SetImageDisp("img_c_win_arw_l", buff);
    for (int32_t number : {3, 4})
        if (auto* text = window.GetText(number)) text->SetEnabled(buff);
    if (!Caption0.empty()) {
        window.SetText(0, Caption0);
        window.SetText(1, Caption1);
        return;
    }
    window.SetText(0, ComMes(Lacks() ? common_UseItemTitle002 : common_UseItemTitle001, {m_Kind.Name()}));
    window.SetTextBestFit(0, true);
    SetStatusLine();
}
void MenuBaseUseItemForm::SetStatusLine() {
    if (Lacks())
        Window().SetText(1, ComMes(common_UseItemTitle003, {m_Kind.Name(), Now(), NeedPoint}));
    else if (IsBuff())
        SetGuildBuffText();
    else
        Window().SetText(1, ComMes(common_UseItemText005, {m_Kind.Name(), Now(), Max()}));
}

void MenuBaseUseItemForm::SetGuildBuffText() {
    auto* arena = ScoutArenaMgr::Instance();
    const int32_t steps[] = {arena->m_AttackBonusConst, arena->m_DefenseBonusConst, arena->m_CriticalBonusConst,
                             arena->m_BSCTBonusConst};
    const int32_t now = Now(), max = Max(), kinds = steps[3] < 1 ? 3 : 4;
    const auto bonuses = [&](int32_t members) {
        TextArgs values;
        for (int32_t i = 0; i < kinds; ++i)
            values.emplace_back(members * steps[i]), values.emplace_back(max * steps[i]);
        return values;
    };
    auto& window = Window();
    window.SetText(0, ComMes(common_UseItemTitle004, {m_Kind.Name()}));
    window.SetTextBestFit(0, true);
    window.SetText(1, ComMes(common_GuildBuffActiveStatus, {now, max}));
    const std::string current =
        UiMes(kinds == 3 ? ui_ScoutArena_GuildBuff_NoBSCT01 : ui_ScoutArena_GuildBuff03, bonuses(now));
    window.SetText(3, current);
    window.SetText(
        4, now >= max || Argument.Param == 1
               ? current
               : UiMes(kinds == 3 ? ui_ScoutArena_GuildBuff_NoBSCT02 : ui_ScoutArena_GuildBuff04, bonuses(now + 1)));
    for (int32_t number : {3, 4})
        if (auto* text = window.GetText(number)) text->SetEnabled(true), text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
}

// --- Each frame

void MenuBaseUseItemForm::ContWaitMain() {
    if (NeedPoint >= 1) SetTitle();  // some comes back by itself while the window lies open
    if (m_ScrollList && m_ScrollStep == eScrollStep::LOAD) {
        if (m_ScrollList->ContLoadMain()) m_ScrollStep = eScrollStep::SET_ITEM;
    } else if (m_ScrollList && m_ScrollStep == eScrollStep::SET_ITEM) {
        const auto count = static_cast<int32_t>(ITEM_ID_LIST.size());
        m_ScrollList->SetItemList(
            count,
            [self = Ref<MenuBaseUseItemForm>(this)](int32_t i) -> ScrollValue {
                const UseItemListCell::sShowParam* row = &self->ITEM_ID_LIST[static_cast<size_t>(i)];
                return row;
            },
            true);
        m_ScrollList->SetOnClickEevnt([self = Ref<MenuBaseUseItemForm>(this)](const ScrollValue& chosen) {
            if (auto* row = chosen.Get<const UseItemListCell::sShowParam*>(); self && row) self->Choose(**row);
        });
        m_ScrollStep = eScrollStep::END;
    }
    if (m_ExitFlag) {
        if (!Dialog::Instance()->GetDialogCloseComp()) return;
        auto& last = IsStrengthen() ? *m_ResBase->m_UseLayout : Window();
        if (last.ChkInOutAnimOutComp()) return MenuMan::MenuStackPop(MenuMan::FindStackType<MenuUseItemStack>());
    }
    ContShops();
}

void MenuBaseUseItemForm::ContShops() {
    const auto closed = [this](bool& open, bool there) {
        if (!open || there) return;
        open = false;
        SetCellBtnActive(true);
        m_ScrollList->ForceUpdateCells();
        if (Argument.AfterUseItemAction) Argument.AfterUseItemAction();
    };
    closed(m_OpenMiniShopFlag, MenuMan::FindStackType<MenuMiniShopStack>());
    closed(m_OpenShrineShopFlag, MenuMan::FindStackType<MenuShopPurchaseStack>());
}

void MenuBaseUseItemForm::SetActive(bool active) {
    if (!m_ResBase || !m_ResBase->m_UiWindowObject || !m_ResBase->m_UseLayout) return;
    for (auto* window : {m_ResBase->m_UiWindowObject.Get(), m_ResBase->m_UseLayout.Get()})
        if (active)
            window->SetButtonTouchEnableTempRecover();
        else
            window->SetButtonTouchEnableTempOff();
}
void MenuBaseUseItemForm::SetCellBtnActive(bool active) {
    for (auto& cell : m_ScrollList->Cells()) As<UseItemListCell>(cell)->SetActive(active);
}

void MenuBaseUseItemForm::Refresh() {
    if (m_ScrollList) m_ScrollList->ForceUpdateCells();
    SetStatusLine();
}

// --- Choosing a row

void MenuBaseUseItemForm::Choose(const UseItemListCell::sShowParam& row) {
    if (!Dialog::Instance()->GetDialogCloseComp() || m_ExitFlag || m_Count->IsOpen() || m_SelectOpen) return;
    const sTownReward& reward = m_ItemReward = row.Item;
    if (Argument.UseType == eUseType::SHRINE) {
        if (!row.CustomData) return;
        m_BeforeNum = GameUser::GetOwnerItemNumFromDbId(reward.value);
        MenuMan::MenuStackPush(New<MenuShopPurchaseStack>(
            row.CustomData->ShopList,
            [self = Ref<MenuBaseUseItemForm>(this)](auto* rewardList) {
                if (rewardList && self && self->GetItemSuccess)
                    self->GetItemSuccess(self->m_ItemReward.value, self->m_BeforeNum);
            },
            0));
        SetCellBtnActive(false);
        m_OpenShrineShopFlag = true;
    } else if (reward.kind != eRewardKind::ITEM) {
        ChooseStones();
    } else if (IsBuff()) {
        AskGuildBuff(1);
    } else {
        Open();
    }
}

void MenuBaseUseItemForm::AskGuildBuff(int32_t useNum) {
    const int32_t now = Now();
    const bool over = now >= m_Kind.cap, runs = Argument.Param == 1;
    AskToUse(!over && !runs, [&](Dialog& dialog) {
        dialog.SetDispDialogGuildBuff(m_ItemReward.kind, m_ItemReward.value, useNum, now, Max(), over, runs);
    });
}

void MenuBaseUseItemForm::AskToUse(bool helps, const std::function<void(Dialog&)>& window) {
    m_Helps = helps;
    Ask(
        [&](Dialog& dialog) {
            window(dialog);
            helps ? dialog.SetButtonEnable(Dialog::eBtnType::YES) : dialog.SetButtonDisable(Dialog::eBtnType::YES);
        },
        this, &MenuBaseUseItemForm::Answered);
}
void MenuBaseUseItemForm::AskAgain() {
    const bool fits = m_Kind.cap >= Now() + (IsBuff() ? 0 : Max());
    AskToUse(m_Helps && fits, &Dialog::OpenBackupDialog);
}
void MenuBaseUseItemForm::Answered(eUiBtnType answer) {
    if (answer == Btn::Btn00) return Ask(LegalNotice, this, &MenuBaseUseItemForm::AskAgain);
    if (answer != Btn::Yes) return;
    const auto refresh = Late(this, &MenuBaseUseItemForm::Refresh);
    if (IsBuff() && m_ItemReward.kind == eRewardKind::ITEM)
        NetUseItemAccess(m_ItemReward.value, 1, 0, refresh);
    else if (NetUseDiamondAccess)
        NetUseDiamondAccess(refresh);
}

void MenuBaseUseItemForm::ChooseStones() {
    const int32_t cost = m_Kind.StoneCost();
    if (HomeUtil::GetRewardNumNow(eRewardKind::MAG_STONE, 0) < cost) {
        MenuMan::MenuStackPush(New<MenuMiniShopStack>());
        SetCellBtnActive(false);
        m_OpenMiniShopFlag = true;
        return;
    }
    if (IsBuff()) return AskGuildBuff(cost);
    const int32_t now = Now(), full = now + Max(), cap = m_Kind.cap;
    const std::string name = m_Kind.Name();
    const bool helps = Argument.UseType == eUseType::STAMINA ? full <= cap
                       : Argument.UseType == eUseType::TOWER || Argument.UseType == eUseType::SCOUT_ARENA_STAMINA
                           ? now < cap
                           : true;
    AskToUse(helps, [&](Dialog& dialog) {
        dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 0, cost, ComMes(common_UseDiamondText001, {name, cost}),
                                full > cap ? ComMes(common_UseDiamondText002_Max, {name, now, cap})
                                           : ComMes(common_UseDiamondText002, {name, now, full, cap}),
                                {});
    });
}

// --- How many, or which maximum

int32_t MenuBaseUseItemForm::HaveMaxNum() const {
    const auto owned = static_cast<int32_t>(std::min<int64_t>(
        HomeUtil::GetRewardNumNow(static_cast<eRewardKind>(m_ItemReward.kind), m_ItemReward.value), INT32_MAX));
    switch (Argument.UseType) {
        case eUseType::VIP:
        case eUseType::RELEASE_EQUIP_POTENTIAL:
            return std::min(owned, 1);
        case eUseType::EQUIP_STENGHTEN_ITEM:
            return std::min(owned, Max());
        default:
            return std::min(owned, m_Kind.Limit(m_ItemReward.value, Now(), Max()));
    }
}

void MenuBaseUseItemForm::Open() {
    if (Window().ChkInOutAnimPlayingAll()) return;
    Window().SetLayerDisp(CLOSE_SWITCH, false);
    if (SelectMaximum::IsFor(m_ItemReward.value)) {
        m_SelectOpen = true;
        SelectMaximum::Fill(*m_ResBase->m_SelectLayout, m_ResBase->m_SelectItemLayout, m_ItemReward.value);
        m_ResBase->m_SelectLayout->SetInOutAnimInReq();
    } else {
        m_Count->SetItem(m_ItemReward.kind, m_ItemReward.value);
        m_Count->Start(HaveMaxNum());
        m_Count->Open();
    }
    m_UseBackKey.Set(Late(this, &MenuBaseUseItemForm::HideCountWindow));
}

void MenuBaseUseItemForm::HideCountWindow() {
    m_UseBackKey.Clear();
    Window().SetLayerDisp(CLOSE_SWITCH, true);
    m_Count->Close();
    if (std::exchange(m_SelectOpen, false)) m_ResBase->m_SelectLayout->SetInOutAnimOutReq();
}

void MenuBaseUseItemForm::UpdateUseItemText() {
    auto& count = *m_ResBase->m_UseLayout;
    const int32_t id = m_ItemReward.value, number = m_Count->UseNum(), now = Now(), max = Max();
    const int64_t owned = HomeUtil::GetRewardNumNow(static_cast<eRewardKind>(m_ItemReward.kind), id),
                  after = now + int64_t(number) * m_Kind.Amount(id, max);
    const std::string change = ComMes(common_ItemStatus002, {Comma(owned), Comma(owned - number)});
    count.SetText(Text::TEXT_ID_3, change);
    count.SetText(Text::TEXT_ID_10, ComMes(common_ItemStatus004, {number}));
    switch (Argument.UseType) {
        case eUseType::EQUIP_STENGHTEN_ITEM:
            if (auto* form = As<EquipStrenghtenForm>(Argument.Param2)) {
                count.SetText(Text::TEXT_ID_6, form->GetTextLevelByMaterial(id, number));
                count.SetText(Text::TEXT_ID_8, form->GetTextNeedMoneyByMaterial(id, number));
            }
            return;
        case eUseType::RELEASE_EQUIP_POTENTIAL:
            count.SetText(Text::TEXT_ID_15_FOR_SIMPLE, change);
            count.SetText(Text::TEXT_ID_16_FOR_SIMPLE, "");
            count.SetText(Text::TEXT_ID_17_FOR_SIMPLE, ComMes(common_UsePotentialItemWarning));
            return;
        case eUseType::VIP: {
            auto* item = GameParam::GetItemFromDataId(id);
            const int32_t pass = item->GetParam(ParamItem::EFFICACY1);
            auto* vip = GameParam::GetVipFromDataIdOrNull(pass);
            const int32_t held =
                GameUser::VipList() ? VipUtils::GetOverlapDaysByVipId(GameUser::VipList()->effect, pass) : 0;
            count.SetText(Text::TEXT_ID_11,
                          ComMes(common_UseVipCheckText,
                                 {item->m_Name, held, held + (vip ? vip->GetParam(ParamVip::EFFECT_DAY) : 0) * number,
                                  GameDefine::VipEffectPeriodMax()}));
            return;
        }
        default:
            break;
    }
    if (after > m_Kind.cap) count.SetText(Text::TEXT_ID_3, ComMes(common_HaveNum001, {Comma(owned)}));
    count.SetText(Text::TEXT_ID_6, after > m_Kind.cap ? ComMes(common_UseItemText003_Max, {m_Kind.Name(), now})
                                                      : ComMes(common_UseItemText003, {m_Kind.Name(), now, after}));
}

void MenuBaseUseItemForm::Decide() {
    const int32_t id = m_ItemReward.value, number = m_Count->UseNum();
    if (IsStrengthen()) {
        if (GetItemSuccess) GetItemSuccess(id, number);
        return Close();
    }
    if (Argument.UseType == eUseType::RELEASE_EQUIP_POTENTIAL)
        NetOpenPotentialAbilityAccess(Argument.Param, id, {1, 1, 1});
    else
        NetUseItemAccess(id, number, 0, Late(this, &MenuBaseUseItemForm::Refresh));
    HideCountWindow();
}
void MenuBaseUseItemForm::Select(eUiBtnType type) {
    if (type == Btn::Btn03 || type == Btn::Btn04)
        NetUseItemAccess(m_ItemReward.value, 1, type == Btn::Btn03 ? 1 : 2, Late(this, &MenuBaseUseItemForm::Refresh));
    HideCountWindow();
}

// --- The end

void MenuBaseUseItemForm::Close() {
    if (std::exchange(m_ExitFlag, true)) return;
    m_UseBackKey.Clear();
    m_BackKey.Clear();
    m_Count->Close();
    if (!IsStrengthen()) {
        Window().SetButtonTouchEnableTempOff();
        Window().SetInOutAnimOutReq();
    }
    if (closeAction) closeAction(ItemUsed);
    if (Argument.CloseAction) Argument.CloseAction();
}
void MenuBaseUseItemForm::ContRelease() {
    m_UseBackKey.Clear();
    m_BackKey.Clear();
    HomeFormBase::ContRelease();
}
