#include "features/presents/PresentSellWindow.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"

using Menu = PresentSellWindowMenu;
using CharaSale = GameParamEnums::eCharaSaleItem;
using EquipSale = GameParamEnums::eEquipSaleItem;

void PresentSellWindowMenuStack::MenuInsert() {
    auto menu = MenuCreate<PresentSellWindowMenu>();
    menu->PresentDataList = list;
    menu->PresentSaleAct = m_Act;
    menu->m_SellRarityBackUp = m_RarityBackup;
    menu->m_Rarity = m_Rarity;
}

// --- The window

const std::vector<SortGroup>& PresentSellWindowForm::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::ONE, 0, 3, Group::TEXT, {}, 1, {}, {15, 124, 123}},
        {&SortChoice::m_FilterTypeFlag, Group::ONE, 3, 6, Group::TEXT, {}, 1, {}, {15, 162, 163, 164, 618, 619}}};
    return GROUPS;
}
void PresentSellWindowForm::SetTexts(GameUiObject& window) {
    window.SetText(2, UiMes(ui_SellRarity));
    window.SetText(3, UiMes(ui_Sell));
    window.SetText(10, UiMes(ui_SellRangeHint));
}

void Menu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_Res = ResCreate<PresentSellWindowRes>();
}
void Menu::FormInsert() {
    m_Form = MakeWindow<PresentSellWindowRes, PresentSellWindowForm>(m_Res);
    m_Form->m_FirstRarity = m_Rarity;
}
void Menu::Destroy() {
    SetWaiting(false);
    PresentChoiceMenu::Destroy();
}

// --- What is sold, and for what

bool Menu::EnableSale(const sPresentData& data) {
    if (data.kind == eRewardKind::EQUIP) {
        auto* equip = GameParam::GetEquipFromDataIdOrNull(data.value);
        return equip && equip->GetParam(ParamEquip::SELL_DISABLE) == 0;
    }
    auto* chara = data.kind == eRewardKind::CHARA ? GameParam::GetCharaFromDataIdOrNull(data.value) : nullptr;
    return chara && chara->GetParam(ParamChara::PLICE) > 0;
}

Menu::Choice Menu::GetList(const PresentList& data, int32_t filterType, int32_t rarity) {
    ENUM(eFilterType, BOTH, EQUIP, CHARA);
    Choice choice;
    for (auto& present : data) {
        const bool chara = present->kind == eRewardKind::CHARA, equip = present->kind == eRewardKind::EQUIP;
        if (!(chara && filterType != eFilterType::EQUIP) && !(equip && filterType != eFilterType::CHARA)) continue;
        if (rarity > 0 && PresentRules::GetMasterRarity(present->kind, present->value) >= rarity) continue;
        if (EnableSale(*present))
            choice.list.push_back(present);
        else
            choice.HaveNoSalePresent = true;
    }
    std::ranges::stable_sort(choice.list, {}, [](auto& present) { return present->sendDt; });
    return choice;
}

namespace {
// The question's rows end at the highest number that they can hold.
void AddTo(Menu::RewardList& list, int32_t kind, int32_t value, int64_t count) {
    auto found = std::ranges::find_if(list, [&](auto& one) { return one.kind == kind && one.value == value; });
    if (found == list.end()) found = list.insert(found, {kind, value, 0});
    found->count = static_cast<int32_t>(std::min<int64_t>(found->count + count, INT32_MAX));
}
}  // namespace

Menu::RewardList Menu::SaleRows(const PresentList& list) {
    RewardList rows;
    for (auto& present : list) AddTo(rows, present->kind, present->value, present->count);
    return rows;
}

Menu::RewardList Menu::GetRewardList(const RewardList& saleList) {
    constexpr int32_t LAST_ITEM = 24;  // shown behind the others
    RewardList rewards;
    int64_t money = 0, last = 0;
    for (auto& sold : saleList) {
        const int32_t rarity = PresentRules::GetMasterRarity(sold.kind, sold.value);
        if (sold.kind == eRewardKind::CHARA) {
            money += int64_t{GameParam::GetCharaFromDataId(sold.value)->GetParam(ParamChara::PLICE)} * sold.count;
            last += int64_t{GameParam::GetCharaSaleCount(rarity, eRewardKind::ITEM, LAST_ITEM)} * sold.count;
            for (auto& row : GameParam::GetCharaSaleList(rarity, eRewardKind::ITEM))
                if (row[CharaSale::REWARD_VALUE] != LAST_ITEM)
                    AddTo(rewards, eRewardKind::ITEM, row[CharaSale::REWARD_VALUE],
                          int64_t{row[CharaSale::REWARD_COUNT]} * sold.count);
        } else if (sold.kind == eRewardKind::EQUIP) {
            for (int32_t number = 1, row; (row = GameParam::GetEquipSaleDataListNoFromLevel(rarity, number)) >= 0;
                 ++number) {
                const auto value = [&](int32_t item) { return GameParam::GetEquipSaleData(row, item); };
                const int64_t count = int64_t{value(EquipSale::REWARD_COUNT)} * sold.count;
                if (value(EquipSale::REWARD_KIND) == eRewardKind::MONEY)
                    money += count;
                else if (value(EquipSale::REWARD_KIND) == eRewardKind::ITEM &&
                         value(EquipSale::REWARD_VALUE) == LAST_ITEM)
                    last += count;
            }
        }
    }
    if (last > 0) AddTo(rewards, eRewardKind::ITEM, LAST_ITEM, last);
    if (money > 0) AddTo(rewards, eRewardKind::MONEY, 0, money);
    return rewards;
}

// --- The sale, question by question

void Menu::Confirm(const RewardList& list, const std::string& title, const std::string& header, Step yes) {
    Ask([&](auto& dialog) { dialog.SetDispDialogRewardListYesNo(std::make_shared<RewardList>(list), title, header); },
        this, [this, yes](eUiBtnType answer) { answer == eUiBtnType::Yes ? (this->*yes)() : Close(); });
}
void Menu::Tell(int32_t message, Step next) {
    Ask([&](auto& dialog) { dialog.SetDispDialogTouchScr(eDialogSize::SIZE_M, UiMes(message)); }, this, next);
}

void Menu::Decided() {
    const int32_t rarity = m_Form->Rarity();
    if (m_SellRarityBackUp) m_SellRarityBackUp(rarity);
    m_Choice = GetList(PresentDataList, m_Form->FilterType(), rarity);
    if (m_Choice.list.empty()) return Tell(m_Choice.HaveNoSalePresent ? 502 : 494, &PresentSellWindowMenu::Close);
    if (m_Choice.list.size() > m_PresentSaleLimitNum) m_Choice.list.resize(m_PresentSaleLimitNum);
    m_SaleList = SaleRows(m_Choice.list);
    Confirm(m_SaleList, UiMes(ui_SellList), UiMes(ui_SellConfirm), &PresentSellWindowMenu::RewardConfirm);
}
void Menu::RewardConfirm() {
    Confirm(GetRewardList(m_SaleList), ComMes(common_ItemSellText001), ComMes(common_PvEBtlTutorialOpenNextTitle),
            &PresentSellWindowMenu::NetSale);
}

void Menu::SetWaiting(bool waits) {
    waits ? m_BackKey.Block() : m_BackKey.Clear();
    m_BarsOff.Set(waits);
}
void Menu::NetSale() {
    SetWaiting(true);
    std::vector<int64_t> ids;
    for (auto& present : m_Choice.list) ids.push_back(present->userPresentId);
    auto com = ComCreate<SalePresentCom>();
    com->SetSendData(std::move(ids));
    com->onSucceeded = [sold = Late(this, &PresentSellWindowMenu::Sold)](auto& reply) {
        ApplyReply(reply);
        sold(reply);
    };
}

void Menu::Sold(const NetHomeSalePresent::DecodeData& reply) {
    SetWaiting(false);
    m_Refused = !reply.notSaleList.empty();
    if (PresentSaleAct) PresentSaleAct(reply.presentList);
    SaleEndConfirm();
}

void Menu::SaleEndConfirm() {
    const auto sold = [this](int32_t kind) {
        return std::ranges::any_of(m_SaleList, [&](auto& row) { return row.kind == kind; });
    };
    const bool chara = sold(eRewardKind::CHARA), equip = sold(eRewardKind::EQUIP);
    Tell(chara && equip ? 497
         : chara        ? 496
                        : 495,
         m_Refused || m_Choice.HaveNoSalePresent ? &PresentSellWindowMenu::NoSaleConfirm
                                                 : &PresentSellWindowMenu::Close);
}
void Menu::NoSaleConfirm() { Tell(501, &PresentSellWindowMenu::Close); }
