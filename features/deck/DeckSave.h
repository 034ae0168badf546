#pragma once
#include "data/player/GameUser.h"
#include "data/player/OwnerRaidCorps.h"
#include "features/deck/DeckEditCorps.h"
#include "framework/screen/MenuMan.h"
#include "net/CommandCom.h"
#include "net/commands/Corps.h"
#include "ui/Ask.h"

// What the requests that save decks have in common: they send all five of a kind.
struct DeckSave : DeckEditTypes {
    static void SayNoLeader();
    static void KeepTouchesOff();
    static bool IsErrorPage();

    template <class Keys>
    static Keys KeysOf(DeckEditType type) {
        Keys keys;
        keys.activeNo = DeckEditCorps::ActiveNo(type);
        const auto ids = {&keys.ucharaId1, &keys.ucharaId2, &keys.ucharaId3, &keys.ucharaId4, &keys.ucharaId5};
        for (int32_t no = 0; no < DeckEditCorps::CORPS_LIST_MAX; ++no) {
            DeckEditCorps corps(type, no);
            corps.Recount();
            // A raid's deck has a number of the server's.
            keys.corpsNo.push_back(type == DeckEditType::RAID ? GameUser::RaidCorps().m_CorpsList[no].m_ListId : no);
            keys.corpsNm.push_back(*corps.m_CorpsName);
            int32_t place = 0;
            for (auto* id : ids) id->push_back(corps.Id(place++));
        }
        return keys;
    }
};

// The job. What its command claims is a deck without a leader.
template <class C, DeckEditTypes::DeckEditType type>
class DeckSaveCom : public CommandCom<C> {
public:
    DeckSaveCom() {
        this->m_TellsRefusal = false;
        this->onFailed = &DeckSave::SayNoLeader;
        this->JobAdd([this] {
            if (this->m_StepAccess == LegionComCore::eStepAccess::WAIT) DeckSave::KeepTouchesOff();
        });
    }
    Ptr<LegionAccessBase> CreateAccessBase() override {
        this->m_Keys = DeckSave::KeysOf<typename C::Keys>(type);
        return CommandCom<C>::CreateAccessBase();
    }
    bool IsReady() override { return CommandCom<C>::IsReady() || DeckSave::IsErrorPage(); }
};

template <class Com>
class DeckSaveStack;

// Lies unseen over a screen that saves before it is left: runs the job, goes, and calls back.
template <class Com>
class DeckSaveMenu : public MenuHomeBase {
public:
    ENUM(eStepMain, NONE = -1, CONT_WAIT, FINISH, NUM);
    explicit DeckSaveMenu(std::function<void()> onEnd) : m_OnEnd(std::move(onEnd)) {}
    void ComInsert() override {
        m_Com = ComCreate<Com>();
        m_StepMain = eStepMain::CONT_WAIT;
    }
    void ContMain() override {
        if (!m_Com || !m_Com->IsReady()) return;
        const bool saved = std::exchange(m_Com, nullptr)->SuccessFg();
        saved ? End() : AfterNotice(this, [this] { End(); });
    }
    bool IsFinish() override { return m_StepMain == eStepMain::FINISH; }

private:
    void End() {
        m_StepMain = eStepMain::FINISH;
        const auto end = std::exchange(m_OnEnd, {});
        MenuMan::MenuStackPop(MenuMan::FindStackType<DeckSaveStack<Com>>());
        if (end) end();  // which may well leave the screen below
    }
    Ptr<Com> m_Com;
    std::function<void()> m_OnEnd;
    eStepMain m_StepMain = eStepMain::NONE;
};
template <class Com>
class DeckSaveStack : public MenuStackBase {
public:
    explicit DeckSaveStack(std::function<void()> onEnd) : m_OnEnd(std::move(onEnd)) {}
    void MenuInsert() override { MenuAdd(MenuType::NONE, New<DeckSaveMenu<Com>>(std::move(m_OnEnd)), true); }

private:
    std::function<void()> m_OnEnd;
};

// The story decks.
using DeckEditSetCorpsAccess = Access<NetCorpsEditCorps>;
using DeckEditSetCorpsCom = DeckSaveCom<NetCorpsEditCorps, DeckEditTypes::DeckEditType::STORY>;
using MenuDeckSetCorpsAccess = DeckSaveMenu<DeckEditSetCorpsCom>;
using MenuStackDeckSetCorpsAccess = DeckSaveStack<DeckEditSetCorpsCom>;
