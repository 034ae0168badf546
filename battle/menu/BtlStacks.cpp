#include "battle/menu/BtlStacks.h"

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/menu/BtlLogoLose.h"
#include "battle/menu/BtlLogoWin.h"
#include "battle/menu/BtlPause.h"
#include "battle/menu/BtlResultBoard.h"
#include "battle/net/BtlComAccess.h"
#include "battle/net/PvpResultCom.h"

namespace {
// The report of a battle; a quest without a number of its own, and what other screens report, has none here.
void CreateEndAccess(UnitBase& stack) {
    using Kind = eBattleKind;
    int32_t kind = GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND];
    bool known = GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] >= 0;
    if (kind == Kind::TOWER)
        stack.ComCreate<BtlComTowerEndAccess>();
    else if (known || kind == Kind::ARENA || kind == Kind::DUNGEON)
        stack.ComCreate<BtlComEndAccess>();
    else if (kind == Kind::RAID)
        stack.ComCreate<BtlComRaidEndAccess>();
    else if (kind == Kind::SCOUT_ARENA)
        stack.ComCreate<ScoutArenaResultCom>();
    else if (kind == Kind::PvP && !(GameBattle::PvPBattleData && GameBattle::PvPBattleData->isAIMode))
        stack.ComCreate<PvpResultCom>();
}
}  // namespace

void BtlPauseStackBase::MenuInsert() { MenuCreate<BtlMenuPauseMain>(); }

void BtlLogoWinStackBase::ComInsert() {
    int32_t kind = GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND];
    if (kind == eBattleKind::GVG)
        GameBattle::EndRequest();
    else if (kind != eBattleKind::DISPATCH)
        CreateEndAccess(*this);
}
void BtlLogoWinStackBase::MenuInsert() { MenuCreate<BtlMenuLogoWinMain>(); }

void BtlLogoLoseStackBase::ComInsert() { CreateEndAccess(*this); }
void BtlLogoLoseStackBase::MenuInsert() { MenuCreate<BtlMenuLogoLoseMain>(); }

void BtlResultBoardStackBase::MenuInsert() { MenuCreate<BtlMenuResultBoard>(); }

BtlBoardRequestStack::BtlBoardRequestStack(BtlMenuResultBoard* board) : m_MenuResultBoard(board) {}
BtlBoardRequestStack::~BtlBoardRequestStack() = default;

void BtlNextQuestStackBase::ComInsert() { ComCreate<BtlComNextQuestAccess>(); }
void BtlNextQuestStackBase::MenuInsert() {
    if (m_MenuResultBoard) m_MenuResultBoard->m_Steps->m_NextQuestAccessEndFg = true;
}

void BtlFriendStackBase::ComInsert() { m_ComFriendAccess = ComCreate<BtlComFriendAccess>(); }
void BtlFriendStackBase::MenuInsert() {
    if (!m_MenuResultBoard) return;
    auto& board = *m_MenuResultBoard->m_Steps;
    board.m_FollowFailedFg = m_ComFriendAccess->m_FollowFailedFg;
    m_ComFriendAccess = nullptr;
    board.m_FriendAccessEndFg = true;
}
