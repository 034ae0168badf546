#include "features/cards/CardListAccess.h"

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "net/commands/UserEquip.h"
#include "ui/Ask.h"

Ptr<GameNetStepBase> EquipSaleEquipAccessCom::CreateAccess() {
    return New<Access<NetUserEquipSaleEquip>>(NetUserEquipSaleEquip::Keys{m_UserID},
                                              [task = m_Task](NetUserEquipSaleEquip& command) {
                                                  ApplyReply(command.data);
                                                  ShowQuestion(
                                                      {.text = ComMes(common_ItemSellText004), .buttons = eAsk::CLOSE});
                                                  if (task) task();
                                              });
}

Ptr<GameNetStepBase> NetCharacterChkCharacterCom::CreateAccess() {
    return New<Access<NetCharacterChkCharacter>>(
        NetCharacterChkCharacter::Keys{},
        [](NetCharacterChkCharacter& command) { GameUser::m_LastCharacterData = command.data.lastCharacterDate; });
}

Ptr<GameNetStepBase> UserEquipChargeEquipMaxCom::CreateAccess() {
    return New<Access<NetUserEquipChargeEquipMax>>(NetUserEquipChargeEquipMax::Keys{},
                                                   [done = ComEndFunc](NetUserEquipChargeEquipMax& command) {
                                                       GameUser::m_FreeStone = command.data.magicStoneFree;
                                                       GameUser::m_PayStone = command.data.magicStoneCharge;
                                                       GameUser::m_EquipCapacity = command.data.maxEquipCount;
                                                       if (done) done();
                                                   });
}
