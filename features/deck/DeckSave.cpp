#include "features/deck/DeckSave.h"

#include "data/messages/GameMessage.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiDialogMain.h"

void DeckSave::SayNoLeader() {
    auto* dialog = GameUiDialogMain::Instance();
    dialog->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, GameMessage::GetComMes(1922));
    dialog->SetDispDialogScrButton();  // a touch anywhere closes it
}
void DeckSave::KeepTouchesOff() { GameUpdate::Instance()->SetCanvasRaycastOffReq(); }
bool DeckSave::IsErrorPage() { return GameSceneBase::ChkErrorAccess(); }

MenuStackDeckSetCorpsAccess::MenuStackDeckSetCorpsAccess()
    : DeckSaveStack([] {
          if (auto end = std::exchange(m_endFunc, {})) end();
      }) {
    m_endFunc = {};
}
