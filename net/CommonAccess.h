/*
 * Lets a screen refresh part of the player's state by pushing a stack or adding a job. A stack's
 * ComInsert creates the job and copies its settings into it; on its first step the job makes the
 * access from them; the access makes the command, and its callback takes the reply. Settings must
 * therefore stand before that first step, as a later change no longer reaches the access.
 */
#pragma once
#include "framework/screen/MenuStackBase.h"
#include "net/CommandCom.h"
#include "net/commands/Character.h"
#include "net/commands/Common.h"
#include "net/commands/Corps.h"
#include "net/commands/User.h"
#include "net/commands/UserItem.h"

// Small refreshes of the player's state that several screens need: the access of each, the job that runs it, and the
// stack for screens that push one. What fails goes to the error page.

struct GameCharacterChargeCharacterMaxAccess : Access<NetCharacterChargeCharacterMax> {
    explicit GameCharacterChargeCharacterMaxAccess(std::function<void()> ComEndFunc = {});
};
struct GameCommonGetCommonListAccess : Access<NetCommonGetCommonList> {
    // The flags become the command's keys in this order, true as 1 and false as 0.
    GameCommonGetCommonListAccess(bool commonList, bool eventCharaList, bool ownerCharaList, bool ownerItemList,
                                  bool ownerEquipList);
};
struct GetCDataNumAccess : Access<NetCommonGetCDataNum> {
    GetCDataNumAccess();
};
struct NetUserGetMagicStoneDtlAccess : Access<NetUserGetMagicStoneDtl> {
    using AccessEndFunc = std::function<void(const NetUserGetMagicStoneDtl::DecodeData&)>;
    // Stores nothing itself: the reply goes to m_AccessEndFunc alone, by reference to the
    // command's own data, so what is needed later must be copied there.
    explicit NetUserGetMagicStoneDtlAccess(AccessEndFunc m_AccessEndFunc);
};
struct GameCorpsGetCorpsListAccess : Access<NetCorpsGetCorpsList> {
    GameCorpsGetCorpsListAccess();
};
struct GameUserItemGetUserItemListAccess : Access<NetUserItemGetUserItemList> {
    GameUserItemGetUserItemListAccess();
};
struct GameCharacterGetCharacterListAccess : Access<NetCharacterGetCharacterList> {
    GameCharacterGetCharacterListAccess(int32_t userId, int32_t cardId);
};

// Runs one of them once.
class CommonAccessCom : public ComBase {
public:
    // A job goes from INIT over IDLE to FINISH, and no step leads back; another refresh takes a
    // new job.
    ENUM(MODE, INIT, IDLE, FINISH);
    CommonAccessCom();
    bool IsReady() override;
    void Destroy() override;

    MODE m_Mode = MODE::INIT;
    // Null before the first step, and again once the job has ended or dropped it.
    Ptr<GameNetStepBase> m_Access;
    std::function<void()> m_AfterTask;  // after a success, unless the job was ended before

protected:
    // Called once, on the first step and not in the constructor, so members set right after New
    // still count.
    virtual Ptr<GameNetStepBase> CreateAccess() = 0;
    // Gets the status with which ContMain ended, good or bad but not 0, before m_AfterTask has its
    // turn. m_Access is already null by then.
    virtual void Ended(int32_t /*status*/) {}
    // Ended early it drops its access; otherwise the reply is still waited for and applied.
    bool m_DropsAccess = true;

private:
    void ExecJob();
    // Set by Destroy(). From then on IsReady() steps the job too, and m_AfterTask is no longer
    // called.
    bool m_FinishReq = false;
};

// Leaves m_DropsAccess at true: once the job is ended early, a reply that is still on its way no
// longer leads to ComEndFunc.
class GameCharacterChargeCharacterMaxAccessCom : public CommonAccessCom {
public:
    std::function<void()> ComEndFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<GameCharacterChargeCharacterMaxAccess>(ComEndFunc); }
};
class GameCommonGetCommonListAccessCom : public CommonAccessCom {
public:
    struct Flags {
        bool m_GetCommonFlg, m_GetEventCharaFlg, m_GetCharaFlg, m_GetItemFlg, m_GetAbilityFlg, m_GetEquipFlg;
    };
    // The reply goes into the player's state and to no screen, so it is still worth applying when
    // the screen has ended the job.
    GameCommonGetCommonListAccessCom() { m_DropsAccess = false; }
    // Gives back the job itself, so the call can follow New in one expression.
    Ptr<GameCommonGetCommonListAccessCom> SetUp(bool common, bool eventChara, bool chara, bool item, bool ability,
                                                bool equip) {
        m_Flags = {common, eventChara, chara, item, ability, equip};
        return this;
    }
    Flags m_Flags{};

protected:
    Ptr<GameNetStepBase> CreateAccess() override;
};
class GetCDataNumAccessCom : public CommonAccessCom {
public:
    GetCDataNumAccessCom() { m_DropsAccess = false; }
    Ptr<GetCDataNumAccessCom> SetUp() { return this; }

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<GetCDataNumAccess>(); }
};
class NetUserGetMagicStoneDtlCom : public CommonAccessCom {
public:
    // May stay empty; the reply is then read and dropped.
    NetUserGetMagicStoneDtlAccess::AccessEndFunc SetDataFunc;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetUserGetMagicStoneDtlAccess>(SetDataFunc); }
};
class GameCharacterGetCharacterListAccessCom : public CommonAccessCom {
protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<GameCharacterGetCharacterListAccess>(0, 0); }
};

class GameCharacterChargeCharacterMaxAccessComStack : public MenuStackBase {
public:
    // Takes the callback as it stands when the stack inserts its job, so ComEndFunc must be set
    // before that.
    void ComInsert() override { ComCreate<GameCharacterChargeCharacterMaxAccessCom>()->ComEndFunc = ComEndFunc; }
    std::function<void()> ComEndFunc;
};
class CommonGetCommonListAccessComStack : public MenuStackBase {
public:
    void ComInsert() override { ComCreate<GameCommonGetCommonListAccessCom>()->m_Flags = m_Flags; }
    void MenuInsert() override;
    // Starts with all flags false, so whoever pushes the stack names each part that is wanted.
    GameCommonGetCommonListAccessCom::Flags m_Flags{};
};
class NetUserGetMagicStoneDtlComStack : public MenuStackBase {
public:
    void ComInsert() override { ComCreate<NetUserGetMagicStoneDtlCom>()->SetDataFunc = m_DataSetFunc; }
    NetUserGetMagicStoneDtlAccess::AccessEndFunc m_DataSetFunc;
};
