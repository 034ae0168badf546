#include "features/deck/MenuDeckEditStack.h"

#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/skills/MenuUiKizunaLevelUp.h"
#include "features/status/StatusWindows.h"
#include "ui/home/HeaderAndBar.h"

void MenuDeckEditStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuUiKizunaLevelUp>();
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    MenuCreate<MenuDeckEdit2>()->SetUse(*m_Use);
}
