#pragma once
#include "engine/base/Late.h"
#include "ui/GameUiDialogMain.h"

ENUM(eAsk, YES_NO, DECIDE_CANCEL, OK, CLOSE);
using eDialogSize = GameUiDialogMain::eDialogSize;

struct Question {
    eDialogSize size = eDialogSize::SIZE_S;
    std::string text, title;
    eAsk buttons = eAsk::YES_NO;
    std::string header;
};
void ShowQuestion(const Question& question);

// Asks the player. Only the asker hears the answer, once, and nobody does when he is gone. None: something else closed
// the question or took its place.
//
//   Ask({.text = ComMes(common_ReallyLeave)}, this, &Screen::Answered);
//   void Screen::Answered(eUiBtnType answer) { if (answer == eUiBtnType::Yes) … }
//
// Every other window of the dialog service is asked for in a function:
//
//   Ask([&](auto& dialog) { dialog.SetDispDialogUse(…); }, this, &Screen::Answered);
template <class T, class F>
void Ask(const Question& question, T* asker, F answered) {
    ShowQuestion(question);
    GameUiDialogMain::Instance()->SetAnswer(Late(asker, std::move(answered)));
}
template <class Window, class T, class F>
requires std::is_invocable_v<Window&, GameUiDialogMain&>
void Ask(Window window, T* asker, F answered) {
    window(*GameUiDialogMain::Instance());
    GameUiDialogMain::Instance()->SetAnswer(Late(asker, std::move(answered)));
}

// The legal notice on bought stones, which questions about them offer beside their answers; then they ask again:
//
//   if (answer == eUiBtnType::Btn00) return Ask(LegalNotice, this, &Screen::AskToPay);
void LegalNotice(GameUiDialogMain& dialog);

// For whoever goes on once the player has read what somebody else has just told him, as a request tells why it was
// refused. At once when nothing is shown.
template <class T, class F>
void AfterNotice(T* asker, F read) {
    auto hear = Late(asker, std::move(read));
    auto* dialog = GameUiDialogMain::Instance();
    dialog->GetDialogCloseComp() ? hear(eUiBtnType::None) : dialog->SetAnswer(std::move(hear));
}

// Tells the player something that needs no answer.
void Tell(const std::string& text, eDialogSize size = eDialogSize::SIZE_S);
