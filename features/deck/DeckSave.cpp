#include "features/deck/DeckSave.h"

#include "data/messages/GameMessage.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"

void DeckSave::SayNoLeader() {
    Tell(ComMes(common_RaidEditCorpsError_20601));
    GameUiDialogMain::Instance()->SetDispDialogScrButton();  // a touch anywhere closes it
}
void DeckSave::KeepTouchesOff() { GameUpdate::Instance()->SetCanvasRaycastOffReq(); }
bool DeckSave::IsErrorPage() { return GameSceneBase::ChkErrorAccess(); }
