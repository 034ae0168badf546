#include "features/presents/PresentAccess.h"

#include "data/master/GameParam.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"

NetHomeGetPresentListAccess::NetHomeGetPresentListAccess(int32_t boxKind, ListFunc SetPresentListFunc)
    : Access({boxKind}, [SetPresentListFunc](NetHomeGetPresentList& command) {
          if (SetPresentListFunc) SetPresentListFunc(command.data.presentList);
      }) {}

NetHomeGetPresentAccess::NetHomeGetPresentAccess(std::vector<int64_t> ids, int32_t boxKind, ListFunc SetPresentListFunc)
    : Access({std::move(ids), boxKind}, [SetPresentListFunc](NetHomeGetPresent& command) {
          auto& reply = command.data;
          GameParam::SetKizunaLevelUpListAccess(reply.charaBondList);
          ApplyReply(reply);
          if (SetPresentListFunc) SetPresentListFunc(reply.presentList, reply.rewardList);
      }) {}

void NetHomeGetPresentAccess::HandleOwnError(int32_t& status) {
    if (GetErrorCode() == eRefusal::PRESENT_EXPIRED) status = eAccessStat::EXPIRED;
}

void GetPresentAccessCom::Ended(int32_t status) {
    if (auto expired = SetExpiredFunc; expired && status == NetHomeGetPresentAccess::eAccessStat::EXPIRED) expired();
}

void GetPresentListAccessComStack::ComInsert() {
    auto com = ComCreate<GetPresentListAccessCom>();
    com->SetParam(m_BoxKind);
    com->SetFunc = SetPresentDataListFunc;
}

void GetPresentAccessComStack::ComInsert() {
    auto com = ComCreate<GetPresentAccessCom>();
    com->SetPresentsId(m_PresentsId, m_BoxKind);
    com->SetFunc = SetFunc;
}
void GetPresentAccessComStack::MenuInsert() { MenuCreate<MenuGetPresentCom>()->ComStack = this; }
