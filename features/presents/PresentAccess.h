#pragma once
#include "features/presents/MenuPresent2Types.h"
#include "net/CommonAccess.h"
#include "net/GameNetGeneral.h"
#include "net/commands/Home.h"

// What the present box asks the server: its content, and to receive presents. What fails leads to the error page, save
// that a present has expired.

struct NetHomeGetPresentListAccess : Access<NetHomeGetPresentList> {
    using ListFunc = std::function<void(const ReplyList<NetHomeGetPresentList::sPresentList>&)>;
    NetHomeGetPresentListAccess(int32_t boxKind, ListFunc SetPresentListFunc);
};

struct NetHomeGetPresentAccess : Access<NetHomeGetPresent> {
    ENUM(eAccessStat, ERROR = -1, WAIT, COMPLETE, EXPIRED, FAILED, NUM);
    using ListFunc = std::function<void(const ReplyList<NetHomeGetPresent::sPresentList>&,
                                        const ReplyList<NetHomeGetPresent::sRewardList>&)>;
    NetHomeGetPresentAccess(std::vector<int64_t> ids, int32_t boxKind, ListFunc SetPresentListFunc);
    void HandleOwnError(int32_t& status) override;
};

class GetPresentListAccessCom : public CommonAccessCom {
public:
    void SetParam(int32_t boxKind) { m_BoxKind = boxKind; }
    NetHomeGetPresentListAccess::ListFunc SetFunc;
    int32_t m_BoxKind = MenuPresent2Types::ePresentBoxKind::NORMAL;

protected:
    Ptr<GameNetStepBase> CreateAccess() override { return New<NetHomeGetPresentListAccess>(m_BoxKind, SetFunc); }
};

class GetPresentAccessCom : public CommonAccessCom {
public:
    void SetPresentsId(std::vector<int64_t> ids, int32_t boxKind) {
        m_PresentsId = std::move(ids), m_BoxKind = boxKind;
    }
    NetHomeGetPresentAccess::ListFunc SetFunc;
    std::function<void()> SetExpiredFunc;
    std::vector<int64_t> m_PresentsId;
    int32_t m_BoxKind = -1;

protected:
    Ptr<GameNetStepBase> CreateAccess() override {
        return New<NetHomeGetPresentAccess>(m_PresentsId, m_BoxKind, SetFunc);
    }
    void Ended(int32_t status) override;
};

// Stacks that only ask. Whoever gets the list pops the first one.
class GetPresentListAccessComStack : public MenuStackBase {
public:
    GetPresentListAccessComStack(NetHomeGetPresentListAccess::ListFunc func, int32_t boxKind)
        : SetPresentDataListFunc(std::move(func)), m_BoxKind(boxKind) {}
    void ComInsert() override;
    NetHomeGetPresentListAccess::ListFunc SetPresentDataListFunc;
    const int32_t m_BoxKind;
};

class GetPresentAccessComStack : public MenuStackBase {
public:
    GetPresentAccessComStack(std::vector<int64_t> ids, int32_t boxKind, NetHomeGetPresentAccess::ListFunc func)
        : SetFunc(std::move(func)), m_PresentsId(std::move(ids)), m_BoxKind(boxKind) {}
    void ComInsert() override;
    void MenuInsert() override;
    NetHomeGetPresentAccess::ListFunc SetFunc;
    const std::vector<int64_t> m_PresentsId;
    const int32_t m_BoxKind;
};

using MenuGetPresentCom = MenuBaseCom;
class PresentCharacterMaxChargeComStack : public MenuStackBase {
public:
    void ComInsert() override { ComCreate<GameCharacterChargeCharacterMaxAccessCom>(); }
    void MenuInsert() override { MenuCreate<MenuGetPresentCom>()->ComStack = this; }
};
