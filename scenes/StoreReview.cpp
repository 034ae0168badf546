#include "scenes/StoreReview.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "framework/screen/MenuMan.h"
#include "net/GameAddress.h"
#include "ui/GameUiDialogMain.h"
#include "ui/WebViewLayoutStack.h"

using Dialog = GameUiDialogMain;
using Btn = eUiBtnType_;

namespace {
using Next = std::function<void()>;

void AskForStore(Next next) {
    Dialog::Instance()->SetDispDialogAppReviewAndroid(Dialog::eDialogSize::APP_REVIEW, "", "応援する", "あとでする",
                                                      UiMes(ui_AppReviewMessage));
    Dialog::Instance()->SetAnswer([next = std::move(next)](eUiBtnType answer) {
        if (answer == Btn::Yes)
            MenuMan::MenuStackPush(New<WebViewLayoutStack>("", GameAddress::GetApriStoreUrl(), false, true));
        next();
    });
}
void AskWhatIsMissing(Next next) {
    Dialog::Instance()->SetDispDialogButton2(Dialog::eDialogSize::SIZE_S, ComMes(common_ReviewMessage02),
                                             UiMes(ui_ReviewContactUsExec), UiMes(ui_ReviewContactNo),
                                             ComMes(common_ReviewTitle01));
    Dialog::Instance()->SetAnswer([next = std::move(next)](eUiBtnType answer) {
        if (answer == Btn::Btn01)
            MenuMan::MenuStackPush(
                New<WebViewLayoutStack>(ComMes(common_WebViewTitle003), UrlDefine::eUrlType::CUSTOMER, true));
        next();
    });
}
}  // namespace

void AskForReview(eReviewAfter what, std::function<void()> next) {
    Dialog::Instance()->SetDispDialogYesNo(Dialog::eDialogSize::SIZE_S, ComMes(common_ReviewMessage01));
    Dialog::Instance()->SetAnswer([what, next = std::move(next)](eUiBtnType answer) {
        if (answer != Btn::Yes && answer != Btn::No) return next();
        if (what == eReviewAfter::DRAW || (what == eReviewAfter::QUEST && answer == Btn::Yes)) {
            GameOption::SetReviewDisplayFlg(true);
            GameOption::ContSave();
        }
        answer == Btn::Yes ? AskForStore(next) : AskWhatIsMissing(next);
    });
}
