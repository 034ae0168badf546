#include "features/home/MenuHomeStack.h"

#include "features/home/MenuHome2.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/status/StatusWindows.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

void MenuHomeStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuHome2>();
    if (!MenuUiStatusPlayerBase::Instance()) MenuCreate<MenuUiStatusPlayerBase>();
    if (!MenuUiStatusPlayer::Instance()) MenuCreate<MenuUiStatusPlayer>();
    if (!MenuUiStatusFriendBase::Instance()) MenuCreate<MenuUiStatusFriendBase>();
    if (!MenuUiStatusFriend::Instance()) MenuCreate<MenuUiStatusFriend>();
    CreateItemStatusInstance();
}

void MenuHomeStack::CreateItemStatusInstance() {
    if (!MenuUiStatusItem::Instance()) MenuCreate<MenuUiStatusItem>();
}
