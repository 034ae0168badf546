#include "features/chat/ChatProfile.h"

#include <functional>

#include "data/player/GameUser.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeBottomButton.h"

namespace {
Ref<MenuFriendStatusStack> s_Coming;  // one touch is enough

// At once where the screen has the window, else with a stack of its own.
void WhenThere(std::function<void(MenuUiStatusFriendBase&)> open) {
    if (s_Coming) return;
    const auto run = [open = std::move(open)] {
        s_Coming = nullptr;
        if (auto* bar = HomeBottomButton::Instance()) bar->CloseChat(true);
        if (auto* frame = MenuUiStatusFriendBase::Instance()) open(*frame);
    };
    if (MenuUiStatusFriend::Instance()) return run();
    if (MenuMan::FindStackType<MenuFriendStatusStack>()) return;
    auto stack = New<MenuFriendStatusStack>(run);
    s_Coming = stack;
    MenuMan::MenuStackPush(stack);
}
}  // namespace

void ChatProfile::Open(int64_t userId, eOpenOne openOne) {
    WhenThere([userId, openOne](MenuUiStatusFriendBase& frame) {
        if (openOne == eOpenOne::CLOSE && MenuUiStatusFriend::Instance() &&
            MenuUiStatusFriend::Instance()->IsOpen(false))
            frame.Close();
        frame.Initialize(userId, GameUser::IsUserFollow(userId), true, -1, false);
    });
}
void ChatProfile::OpenApplicant(int64_t userId, int64_t applyId, bool isScout) {
    WhenThere([=](MenuUiStatusFriendBase& frame) { frame.Initialize(userId, false, false, applyId, isScout); });
}
