#include "features/status/MenuUseItemStack.h"

#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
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
    if (auto* header = HomeResource::Instance()) header->SetActive(false);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetActive(false);
}
void MenuUseItemStack::MenuInsert() { MenuCreate<MenuBaseUseItem>()->m_Stack = this; }
