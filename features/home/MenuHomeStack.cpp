#include "features/home/MenuHomeStack.h"

#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/home/MenuHome2.h"
#include "features/status/StatusWindows.h"

void MenuHomeStack::MenuInsert() {
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    MenuCreate<MenuHome2>();
    CreateItemStatusInstance();
}

void MenuHomeStack::CreateItemStatusInstance() {
    if (!MenuUiStatusItem::Instance()) MenuCreate<MenuUiStatusItem>();
}
