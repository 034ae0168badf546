#include "features/pvp/PvpTopMenu.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/missions/MenuMission2Types.h"
#include "features/pvp/InterceptLogWindow.h"
#include "features/pvp/MenuPvPRankUp.h"
#include "features/pvp/PvPCorpBonusWindow.h"
#include "features/pvp/PvPRankingDeckWindow.h"
#include "features/pvp/PvpComs.h"
#include "features/pvp/PvpDeckEditMenu.h"
#include "features/pvp/PvpTopForm.h"
#include "features/shop/MenuShop2Types.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/MenuTutoPictureStack.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"

using Tab = SceneHome::SceneTab;
using Press = PvpTopForm::ePress;

namespace {
constexpr const char* MUSIC = "bgm_pvp_top";
PvPMgr& Arena() { return *PvPMgr::Instance(); }
int16_t AttackNo() { return static_cast<int16_t>(GameUser::m_SelectPvpRaidCorpsNo); }
}  // namespace

void PvpTopMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<PvpTopMenu>();
}

// --- Setting up

void PvpTopMenu::ComInsert() {
    m_ComPvpTop = ComCreate<PvpTopCom>();
    m_ComPvpTop->onSucceeded = Late(this, [this](const NetPvpGetPvpInfo::DecodeData& reply) {
        if (GameTuto::Instance()->Chk_PvPTutorialClear()) return TakeInfo(reply);
        // The decks may name characters of which the game has not heard yet.
        Request<PvPCommonListCom>({.userCharacterListFlg = 1}, [this, reply](const auto& common) {
            ApplyReply(common);
            TakeInfo(reply);
        });
    });
}
void PvpTopMenu::TakeInfo(const NetPvpGetPvpInfo::DecodeData& reply) {
    Arena().SetNetPvpInfo(reply);
    ApplyReply(reply);
}

void PvpTopMenu::ResInsert() {
    if (m_ComPvpTop->SuccessFg()) m_Res = ResCreate<PvpTopRes>();
    MenuHomeBase::ResInsert();
}

void PvpTopMenu::FormInsert() {
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::PVP_TOP);
    if (!m_Res) return Until(&SceneHome::IsSeen, [this] { SayClosed(); });
    m_Form = FormCreate<PvpTopForm>();
    m_Form->SetResBase(m_Res);
    m_Form->OnClick = Late(this, &PvpTopMenu::Pressed);
    m_Form->OnClickReload = Late(this, &PvpTopMenu::AskRenewal);
    m_Form->OnClickCell = Late(this, [this](const ArenaOpponentCell& cell) {
        Arena().m_OpUserId = cell.m_UserId;  // 0: whoever comes
        Arena().m_OpUserCharaList = cell.m_UserCharaList;
        m_Form->BattleStartButtonActive();
    });
    m_Form->OnClickBossSkillIcon = Late(this, [this](const std::vector<UserCharaList>& corps) {
        if (!IsIdle()) return;
        m_Form->SetListScroll(false);
        Open(New<PvPRankingDeckWindowMenuStack>(corps), [this] { m_Form->SetListScroll(true); });
    });
    m_ChatHidden.Set(true);
    GameSound::Instance()->PlayBgm(MUSIC);
    GameBattle::m_BattleResult = eBattleResult::NONE;
    Until([this] { return m_Form->IsShown() && SceneHome::IsSeen(); }, [this] { Begin(); });
}

void PvpTopMenu::SayClosed() {
    Ask({.text = ComMes(common_EventMessage016), .buttons = eAsk::OK}, this,
        [](eUiBtnType) { SceneHome::Transition(Tab::SCENE_HOME); });
}

void PvpTopMenu::ContMain() {
    MenuFlow::ContMain();
    if (!m_Form || !m_Form->IsShown()) return;
    if (m_EnableCostCount && Arena().m_BattleCost < Arena().m_MaxBattleCost) {
        if (Arena().ContCost(GameDefine::PvPRecoverySec())) m_Form->ShowCost();
        m_Form->ShowRestTime();
    }
    if (std::exchange(m_ReloadEnable, Arena().CanResetOpList()) != Arena().CanResetOpList())
        m_Form->SetReloadEnable(Arena().CanResetOpList());
}

// --- What is to be told first

void PvpTopMenu::Begin() {
    auto& arena = Arena();
    if (!GameTuto::Instance()->Chk_PvPTutorialClear()) return ShowInfoWindow();
    if (std::exchange(arena.m_DefeatFlag, false)) {
        m_Form->ShowAtkBonus();
        Until([this] { return m_Form->IsEndEffect(); }, [this] { ShowAtkBonusWindow(); });
    } else if (std::exchange(arena.IsRankUp, false)) {
        m_Form->ShowClassUp();
        Until([this] { return m_Form->IsEndEffect(); }, [this] { ShowClassUp(); });
    }
}

void PvpTopMenu::ShowInfoWindow() {
    const auto seen = [] {
        auto* tutorial = GameTuto::Instance();
        if (!tutorial->Chk_PvPTutorialClear()) tutorial->SetClearAccessReq(GameTuto::STEP_TUTO_PvPTutorial, false);
    };
    auto pictures = Arena().GetTopInfoImageList();
    if (pictures.empty()) return seen();
    const auto pressed = [](int32_t button) {
        if (button != 0) return true;
        MenuMan::MenuStackPush(New<PvPCorpBonusWindowMenuStack>());
        return false;  // the pages stay below
    };
    Open(New<MenuTutoPictureStack>(std::move(pictures), UiMes(ui_PvPCorpBonus), UiMes(ui_Close), pressed), seen);
}

void PvpTopMenu::ShowAtkBonusWindow() {
    const std::string text = ComMes(common_PvpAtkBonusWindow, {Arena().m_DefeatNum, Arena().m_DefeatPt});
    Ask(
        [&](GameUiDialogMain& dialog) {
            ShowQuestion({.text = text, .buttons = eAsk::CLOSE});
            dialog.SetDispDialogScrButton();
        },
        this, [this](eUiBtnType) { Begin(); });
}
void PvpTopMenu::ShowClassUp() {
    Open(New<MenuPvPRankUpStack>(Arena().GetPvpLevel() - 1), [] { GameSound::Instance()->PlayBgm(MUSIC); });
}

// --- Buttons

void PvpTopMenu::Pressed(int32_t press) {
    if (!IsIdle()) return;
    switch (press) {
        case Press::BATTLE_START:
            return StartBattle();
        case Press::RECOVERY_COST:
            return RecoverCost(0);
        case Press::DECK_EDIT:
            return EditDeck();
        case Press::INTERCEPT_LOG:
            return Open(New<InterceptLogWindowMenuStack>());
        case Press::DECK_NEXT:
        case Press::DECK_PREV:
            Arena().AddSelectDeckNo(press == Press::DECK_NEXT ? 1 : -1);
            return m_Form->SwitchDeckNo();
        case Press::ATTACK_DECK:
            return m_Form->SwitchDeckType(eDeckType::Attack);
        case Press::DEFENCE_DECK:
            return m_Form->SwitchDeckType(eDeckType::Defence);
        case Press::SHOP:
            return Leave(Tab::SCENE_SHOP,
                         New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::SPARE_04));
        case Press::MISSION:
            return Leave(Tab::SCENE_MISSION,
                         New<MenuMission2Types::sMissionTransitionArgument>(MissionLayoutFormTypes::eBtnTab::DAILY));
        case Press::RANKING:
            return Leave(Tab::SCENE_PVP_RANKING);
        case Press::INFO:
            return ShowInfoWindow();
        default:
            return;
    }
}
void PvpTopMenu::Leave(Tab tab, SceneHome::Argument argument) {
    m_Form->FadeOut();
    SceneHome::Transition(tab, std::move(argument));
}

void PvpTopMenu::EditDeck() {
    Open(New<PvpDeckEditMenuStack>(Late(this, [this] { m_Form->SwitchDeckType(Arena().m_SelectDeckType); }),
                                   Late(this, &PvpTopMenu::AskTestBattle)),
         [this] { m_Form->BattleStartButtonActive(); });
}

void PvpTopMenu::RecoverCost(int32_t needed) {
    m_EnableCostCount = false;
    MenuUseItemStackTypes::sArgument argument;
    argument.UseType = MenuUseItemStackTypes::eUseType::PVP;
    argument.GetNowValue = [] { return Arena().m_BattleCost; };
    argument.GetMaxValue = [] { return Arena().m_MaxBattleCost; };
    argument.AfterUseItemAction = Late(this, [this] { m_Form->ShowCost(); });
    Open(New<MenuUseItemStack>(std::move(argument), needed), [this] {
        m_EnableCostCount = true;
        m_Form->ShowCost();
    });
}

// --- A fight

void PvpTopMenu::StartBattle() {
    auto& arena = Arena();
    const int32_t cost = arena.GetActiveDeckBattleCost();
    if (arena.m_OpUserId < 0 || cost < 1) return;
    if (!arena.IsOverBattleCost()) return RecoverCost(cost);
    if (arena.m_OpUserId == 0) {
        Request<PvpRandomBattleCom>({.corpsNo = AttackNo(), .cost = cost}, [this](auto& reply) { Fight(reply); });
        return;
    }
    const auto member = [&](size_t i) {
        return i < arena.m_OpUserCharaList.size() ? arena.m_OpUserCharaList[i].mCharaId : 0;
    };
    auto com = ComCreate<PvpBattleStartCom>();
    com->m_Keys = {.userId = arena.m_OpUserId,
                   .corpsNo = AttackNo(),
                   .cost = cost,
                   .mcharaId1 = member(0),
                   .mcharaId2 = member(1),
                   .mcharaId3 = member(2),
                   .mcharaId4 = member(3),
                   .forceFlg = 0};
    com->onSucceeded = Late(this, [this](auto& reply) { Fight(reply); });
    com->onFailed = Late(this, [this] {
        Ask({.text = UiMes(ui_PvPBattleStartConfirm), .buttons = eAsk::OK}, this, &PvpTopMenu::RenewRefused);
    });
}

// The two ways to start answer alike.
template <class Reply>
void PvpTopMenu::Fight(const Reply& reply) {
    auto battle = std::make_shared<PvPBattleDataClass>();
    auto& data = battle->data.emplace();
    data.opCorpList = reply.opCorpList, data.usrCorpList = reply.usrCorpList;
    data.pvpAtkBonusList = reply.pvpAtkBonusList;
    data.limitTime = reply.limitTime;
    data.enemyUserName = reply.enemyUserName, data.enemyUserId = reply.enemyUserId;
    data.prevSeasonPvpRankData = reply.prevSeasonPvpRankData;
    GameBattle::SetParamBeforePvPBattle(std::move(battle));
    Leave(Tab::BATTLE_SCENE);
}

void PvpTopMenu::AskTestBattle() { Ask({.text = UiMes(ui_PvPDeckEditTestDialog)}, this, &PvpTopMenu::StartTestBattle); }
void PvpTopMenu::StartTestBattle(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return;
    GameBattle::SetParamBeforePvPAIBattle(Arena().GetPvpLevel());
    Leave(Tab::BATTLE_SCENE);
}

// --- Others to fight

void PvpTopMenu::RenewRefused(eUiBtnType) {
    auto com = ComCreate<PvpTopCom>();
    com->onSucceeded = Late(this, [this](auto& reply) { TakeOpponents(reply.pvpOpList, reply.opUpdDt); });
    com->onFailed = Late(this, &PvpTopMenu::SayClosed);
}
void PvpTopMenu::AskRenewal() {
    if (IsIdle()) Ask({.text = ComMes(common_PvpOpListUpdate)}, this, &PvpTopMenu::Renew);
}
void PvpTopMenu::Renew(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return;
    Request<PvpResetOpListCom>({.corpsNo = AttackNo()}, [this](auto& reply) {
        auto& info = Arena().m_NetInfo;
        info.winBonus = reply.winBonus, info.bonusNum = reply.bonusNum, info.maxBonusNum = reply.maxBonusNum;
        info.pvpAtkBonusList = reply.pvpAtkBonusList;
        m_Form->ShowBonus();
        TakeOpponents(reply.pvpOpList, reply.opUpdDt);
    });
}
void PvpTopMenu::TakeOpponents(const ReplyList<PvpOpList>& opponents, DateTime nextTime) {
    Arena().m_NetInfo.pvpOpList = opponents;
    Arena().m_ResetOpListTime = nextTime;
    Arena().ClearOpponent();
    m_Form->BattleStartButtonActive();
    m_Form->ResetOpList();
}
