#include "features/status/MenuUseItemStack.h"

#include "scenes/StackInWork.h"

MenuUseItemStack::MenuUseItemStack(sArgument argument, int32_t need_point, std::string caption0, std::string caption1,
                                   std::function<void(int32_t, int32_t)> get_item_success,
                                   std::function<void(bool)> closeAction)
    : m_Argument(std::move(argument)),
      m_NeedPoint(need_point),
      m_Caption0(std::move(caption0)),
      m_Caption1(std::move(caption1)),
      m_GetItemSuccess(std::move(get_item_success)),
      _closeAction(std::move(closeAction)) {}
void MenuUseItemStack::MenuInsert() { MenuCreate<MenuInWork>()->m_Title = "スタミナ回復"; }
