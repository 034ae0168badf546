#include "features/cards/CharacterSaleCharacterAccess.h"

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "ui/GameUiDialogMain.h"

Ptr<GameNetStepBase> CharacterSaleCharacterAccessCom::CreateAccess() {
    return New<Access<NetCharacterSaleCharacter>>(
        NetCharacterSaleCharacter::Keys{m_UserID},
        [task = m_Task, told = m_Open_dialog](NetCharacterSaleCharacter& command) {
            ApplyReply(command.data);
            if (task) task();
            if (told)
                GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S,
                                                              GameMessage::GetComMes(375));
        });
}
