#include "features/chat/ChatProfile.h"

#include <functional>

#include "data/player/GameUser.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeBottomButton.h"

namespace {
// At once where the screen has the window, else with a stack of its own.
void WhenThere(bool& pending, std::function<void(MenuUiStatusFriendBase&)> open) {
    const auto run = [open = std::move(open)] {
        if (auto* bar = HomeBottomButton::Instance()) bar->CloseChat(true);
        if (auto* frame = MenuUiStatusFriendBase::Instance()) open(*frame);
    };
    if (MenuUiStatusFriend::Instance()) {
        if (!pending) run();
    } else if (!MenuMan::FindStackType<MenuFriendStatusStack>()) {
        pending = true;
        MenuMan::MenuStackPush(New<MenuFriendStatusStack>([&pending, run] {
            pending = false;
            run();
        }));
    }
}
}  // namespace

void ChatProfile::Open(int64_t userId, bool& pending, eOpenOne openOne) {
    WhenThere(pending, [userId, openOne](MenuUiStatusFriendBase& frame) {
        if (openOne == eOpenOne::CLOSE && MenuUiStatusFriend::Instance() &&
            MenuUiStatusFriend::Instance()->IsOpen(false))
            frame.Close();
        frame.Initialize(userId, GameUser::IsUserFollow(userId), true, -1, false);
    });
}
void ChatProfile::OpenApplicant(int64_t userId, int64_t applyId, bool isScout, bool& pending) {
    WhenThere(pending,
              [=](MenuUiStatusFriendBase& frame) { frame.Initialize(userId, false, false, applyId, isScout); });
}
