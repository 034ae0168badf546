#include "features/cards/CharacterSaleCharacterAccess.h"

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "ui/Ask.h"

Ptr<GameNetStepBase> CharacterSaleCharacterAccessCom::CreateAccess() {
    return New<Access<NetCharacterSaleCharacter>>(
        NetCharacterSaleCharacter::Keys{m_UserID},
        [task = m_Task, told = m_Open_dialog](NetCharacterSaleCharacter& command) {
            ApplyReply(command.data);
            if (told) Tell(ComMes(common_ItemSellText003));
            if (task) task();
        });
}
