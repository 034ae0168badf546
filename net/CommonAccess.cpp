/*
 * Carries the replies of small commands into the player's state and steps the jobs that send them.
 * Each access gives its base a callback, which stores the reply or hands it to the caller.
 * CommonAccessCom makes its access on the first step and asks ContMain once per step; a status
 * other than 0 ends the job, which then lets the access go and reports.
 */
#include "net/CommonAccess.h"

#include "data/master/GameParamLoad.h"
#include "data/player/OwnerCorps.h"
#include "data/player/ScoutArenaGameUser.h"
#include "framework/screen/ErrorPage.h"
#include "net/ApplyReply.h"
#include "net/GameNetGeneral.h"

// The new values are stored first, so ComEndFunc can already read them; it may be empty.
GameCharacterChargeCharacterMaxAccess::GameCharacterChargeCharacterMaxAccess(std::function<void()> ComEndFunc)
    : Access({}, [ComEndFunc](NetCharacterChargeCharacterMax& command) {
          GameUser::m_FreeStone = command.data.magicStoneFree;
          GameUser::m_PayStone = command.data.magicStoneCharge;
          GameUser::m_UnitCapacity = command.data.maxCharacterCount;
          if (ComEndFunc) ComEndFunc();
      }) {}

GameCommonGetCommonListAccess::GameCommonGetCommonListAccess(bool commonList, bool eventCharaList, bool ownerCharaList,
                                                             bool ownerItemList, bool ownerEquipList)
    : Access({commonList, eventCharaList, ownerCharaList, ownerItemList, ownerEquipList},
             [](NetCommonGetCommonList& command) {
                 ApplyReply(command.data);
                 // One copy of the list is handed to both owners. It replaces the former one, so a
                 // reply without entries empties it.
                 auto featured = std::make_shared<std::vector<EventCharaList>>(command.data.eventCharaList);
                 GameUser::SetUserEventCharaList(featured);
                 ScoutArenaGameUser::SetUserEventCharaList(featured);
             }) {}

GetCDataNumAccess::GetCDataNumAccess()
    : Access({}, [](NetCommonGetCDataNum& command) { GameParamLoad::SetLastReleasedChara(command.data.cDataNum); }) {}

NetUserGetMagicStoneDtlAccess::NetUserGetMagicStoneDtlAccess(AccessEndFunc m_AccessEndFunc)
    : Access({}, [m_AccessEndFunc](NetUserGetMagicStoneDtl& command) {
          if (m_AccessEndFunc) m_AccessEndFunc(command.data);
      }) {}

GameCorpsGetCorpsListAccess::GameCorpsGetCorpsListAccess()
    : Access({},
             [](NetCorpsGetCorpsList& command) { GameUser::Corps().SetCorpsListAccess(command.data.corpsDataList); }) {}

GameUserItemGetUserItemListAccess::GameUserItemGetUserItemListAccess()
    : Access({}, [](NetUserItemGetUserItemList& command) { ApplyReply(command.data); }) {}

GameCharacterGetCharacterListAccess::GameCharacterGetCharacterListAccess(int32_t userId, int32_t cardId)
    : Access({userId, cardId}, [](NetCharacterGetCharacterList& command) { ApplyReply(command.data); }) {}

CommonAccessCom::CommonAccessCom() { JobAdd(&CommonAccessCom::ExecJob); }

void CommonAccessCom::ExecJob() {
    // Goes straight on to IDLE, so the first ContMain follows in the same step.
    if (m_Mode == MODE::INIT) {
        m_Access = CreateAccess();
        m_Mode = MODE::IDLE;
    }
    if (m_Mode == MODE::IDLE) {
        int32_t status = m_Access->ContMain();
        if (status == 0) return;
        // FINISH is set before Ended and m_AfterTask run, so IsReady() already answers true inside
        // them and a nested step does nothing.
        m_Access = nullptr;
        m_Mode = MODE::FINISH;
        Ended(status);
        if (status == GameNetStepBase::eAccessStat::COMPLETE && m_AfterTask && !m_FinishReq) m_AfterTask();
    }
}

// More than a question: after Destroy() it steps the job itself, so that an access which was kept
// can still finish. An access error counts as ready in whatever mode the job is.
bool CommonAccessCom::IsReady() {
    if (ErrorPage::ChkErrorAccess()) return true;
    if (m_FinishReq) ExecJob();
    return m_Mode == MODE::FINISH;
}

// With m_DropsAccess the job is over at once, and Ended is not called for the dropped access.
// Otherwise the access goes on to its end, and m_FinishReq only holds m_AfterTask back.
void CommonAccessCom::Destroy() {
    if (m_DropsAccess) {
        m_Access = nullptr;
        m_Mode = MODE::FINISH;
    }
    m_FinishReq = true;
    ComBase::Destroy();
}

Ptr<GameNetStepBase> GameCommonGetCommonListAccessCom::CreateAccess() {
    return New<GameCommonGetCommonListAccess>(m_Flags.m_GetCommonFlg, m_Flags.m_GetEventCharaFlg, m_Flags.m_GetCharaFlg,
                                              m_Flags.m_GetItemFlg, m_Flags.m_GetEquipFlg);
}

void CommonGetCommonListAccessComStack::MenuInsert() { MenuCreate<MenuBaseCom>()->ComStack = this; }
