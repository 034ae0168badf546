#include "ui/Ask.h"

#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"

void ShowQuestion(const Question& question) {
    using Request =
        void (GameUiDialogMain::*)(eDialogSize, const std::string&, const std::string&, const std::string&, bool);
    static constexpr Request REQUESTS[] = {&GameUiDialogMain::SetDispDialogYesNo,
                                           &GameUiDialogMain::SetDispDialogDecideCancel,
                                           &GameUiDialogMain::SetDispDialogOk, &GameUiDialogMain::SetDispDialogClose};
    (GameUiDialogMain::Instance()->*REQUESTS[question.buttons])(question.size, question.text, question.title,
                                                                question.header, true);
}

void Tell(const std::string& text, eDialogSize size) {
    ShowQuestion({.size = size, .text = text, .buttons = eAsk::OK});
}

void LegalNotice(GameUiDialogMain& dialog) {
    using Text = GameTextData::eTextNo;
    dialog.SetDispDialogTransactionLaw(eDialogSize::SIZE_L, ComMes(common_TransactionLawText), {},
                                       GameTextData::GetTextData(Text::TITLE_BTN_TEXT_TRANSACTION_LAW_2), false);
}
