#include "features/home/MenuHomeStack.h"

#include "features/home/MenuHome2.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

void MenuHomeStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuHome2>();
    MenuCreateMissing<MenuUiStatusPlayerBase>(*this);
    MenuCreateMissing<MenuUiStatusPlayer>(*this);
    MenuCreateMissing<MenuUiStatusFriendBase>(*this);
    MenuCreateMissing<MenuUiStatusFriend>(*this);
    CreateItemStatusInstance();
}

void MenuHomeStack::CreateItemStatusInstance() { MenuCreateMissing<MenuUiStatusItem>(*this); }
