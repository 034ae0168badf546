#include "features/status/MenuCardViewerStack.h"

#include "scenes/StackInWork.h"

void MenuCardViewerStack::MenuInsert() { MenuCreate<MenuInWork>()->m_Title = "キャラクター"; }
