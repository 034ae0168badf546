#include "features/status/MenuUseItemStack.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/status/MenuBaseUseItem.h"

MenuUseItemStack::MenuUseItemStack(sArgument argument, int32_t need_point, std::string caption0, std::string caption1,
                                   std::function<void(int32_t, int32_t)> get_item_success,
                                   std::function<void(bool)> closeAction)
    : m_Argument(std::move(argument)),
      m_Caption0(std::move(caption0)),
      m_Caption1(std::move(caption1)),
      m_GetItemSuccess(std::move(get_item_success)),
      _closeAction(std::move(closeAction)) {
    if (m_Argument.GetNowValue && m_Argument.GetNowValue() < need_point) m_NeedPoint = need_point;
    m_BarsOff.Set(true);
}
void MenuUseItemStack::MenuInsert() { MenuCreate<MenuBaseUseItem>()->m_Stack = this; }
void MenuUseItemStack::Close() {
    if (auto window = MenuFind<MenuBaseUseItem>()) window->Close();
}

std::vector<MenuUseItemStack::sCustomItem> MenuUseItemStack::PotentialItems() {
    const auto text = [](int32_t number, const TextArgs& args = {}) { return GameMessage::GetComMes(number, args); };
    std::vector<sCustomItem> items;
    for (int32_t i = 0; i < GameParam::PARAM_ITEM_MAX; ++i) {
        auto& item = *GameParam::GetItem(i);
        if (item.GetParam(ParamItem::TYPE) != eItemKind::EQUIP_RELEASE_POTENTIAL_ABILITY) continue;
        const int32_t id = item.GetParam(ParamItem::DATA_ID), owned = GameUser::GetOwnerItemNumFromDbId(id);
        items.push_back({.ItemId = id,
                         .Txt0 = item.m_Name,
                         .BtnTxt = text(2644),
                         .NumTxt = text(2643, {owned}),
                         .Enabled = owned > 0});
    }
    return items;
}
