#pragma once
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "framework/screen/MenuStackBase.h"

// In MenuInsert: the header and the menu bar, which stay from one screen of the home scene to the next.
//     CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::FRIEND);
inline Ptr<HomeResource> CreateHeaderAndBar(MenuStackBase& stack) {
    auto header = stack.MenuCreate<HomeResource>(MenuManTypes::MenuType::HEADER);
    stack.MenuCreate<HomeBottomButton>(MenuManTypes::MenuType::LAUNCHER);
    return header;
}
