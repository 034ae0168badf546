#include "battle/scene/BtlMenuMain.h"

#include <algorithm>

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/menu/BtlStacks.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/net/BtlComAccess.h"
#include "battle/scene/SceneBtl.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/chat/MenuGvGChat.h"
#include "features/events/MenuEventStack.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SusDataMain.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"

namespace {
using Int = GameBattle::eQuestInt;
using Access = BtlMenuMain::eStepBtlStartAccess;
using Failed = BtlCalcMain::eBtlStartFailedType;
using FinType = SceneBtl::eBtlFinType;
auto& Ints = GameBattle::m_QuestListInt;

Ptr<BtlComAccess> CreateStartAccess(int32_t kind) {
    switch (kind) {
        case eBattleKind::QUEST:
            if (GameBattle::m_QuestListLong[GameBattle::eQuestLong::USER_QUEST_ID] < 0) return {};
            return New<BtlComStartAccess>();
        case eBattleKind::TOWER:
            return New<BtlComTowerStartAccess>();
        case eBattleKind::RAID:
            return New<BtlComRaidStartAccess>();
        case eBattleKind::DISPATCH:
            return New<BtlComTroubleStartAccess>();
        case eBattleKind::DUNGEON:
            return New<BtlComDungeonStartAccess>();
        default:  // the screens of the others have sent it before
            return {};
    }
}

// A start without a corps or without anybody to fight is none.
bool HasBothSides(const BtlCalcMain& calc) {
    const auto isThere = [&](int32_t team) {
        auto& waves = calc.m_BattleMain->m_TeamMain[static_cast<size_t>(team)]->m_UnitData;
        return !waves.empty() && std::ranges::any_of(waves[0], [](auto& unit) {
            return unit->GetParam(BtlCalcUnitData::DATA_ID, true) >= 1;
        });
    };
    return isThere(eTeamNo::PLAYER) && isThere(eTeamNo::ENEMY);
}

int32_t GetFailedType(int32_t kind, int32_t failure) {
    using Type = BtlComAccess::eStartFailedType;
    if (failure == Type::NONE) return Failed::NONE;
    switch (kind) {
        case eBattleKind::RAID:
            return failure == 1 ? Failed::RAID_DEAD : Failed::RAID_OTHER;
        case eBattleKind::DISPATCH:
        case eBattleKind::DUNGEON:
            return Failed::TROUBLE_OTHER;
        default:
            return failure == Type::LIMIT_OVER    ? Failed::QUEST_LIMIT_OVER
                   : failure == Type::COST_FAILED ? Failed::COST_FAILED
                                                  : Failed::QUEST_OTHER;
    }
}
}  // namespace

void BtlStackBase::MenuInsert() {
    MenuCreate<BtlMenuMain>();
    if (Ints[Int::BATTLE_KIND] != eBattleKind::GVG) return;
    MenuMan::MenuCmnRefresh();  // the chat of the screen before has another button
    MenuCreate<MenuGvGChat>(MenuType::GVG_CHAT)->BattleSceneFlag = true;
}

BtlMenuMain::BtlMenuMain()
    : m_IsGvG(Ints[Int::BATTLE_KIND] == eBattleKind::GVG), m_IsPvP(Ints[Int::BATTLE_KIND] == eBattleKind::PvP) {
    SceneBtl::CalcMain()->m_MenuMain = this;
    GameBattle::m_NextQuestReq = GameBattle::m_CirclingBonusTimeStartFg = false;
    GameBattle::m_NextUserQuestId2 = GameBattle::m_RetryUserQuestId = -1;
    if (!m_IsPvP && Ints[Int::BATTLE_KIND] != eBattleKind::SCOUT_ARENA) m_StepBtlStartAccess = Access::INIT_START;
}

BtlMenuMain::~BtlMenuMain() {
    if (auto* calc = SceneBtl::CalcMain(); calc && calc->m_MenuMain == this) calc->m_MenuMain = nullptr;
}

void BtlMenuMain::ResInsert() {
    m_ResUiMain = ResCreate<BtlResUiMain>();
    m_ResModelMain = ResCreate<BtlResModelMain>();
    m_ResUiInitFg = false;
    JobAdd(&BtlMenuMain::CallbackContUpdate);  // before the forms: they see the fight's step of the same frame
}

void BtlMenuMain::FormInsert() {
    m_ResUiInitFg = true;
    m_FormUiMain = FormCreate<BtlFormUiMain>();
    m_FormUiMain->SetResUiMain(m_ResUiMain);
    m_FormModelMain = FormCreate<BtlFormModelMain>();
    m_FormModelMain->SetResModelMain(m_ResModelMain);
    if (!m_IsGvG) return;
    GvGEffectManager::CreateInstance(true);
    GvGEffectManager::Instance()->Initialize();
    GvGBtlInBattleContext::Create();
    auto effects = FormCreate<MenuGvGBtlFormRooEffect>();
    effects->Initialize(m_ResUiMain->m_UiGvgHeaderObject);
    JobAdd([] { GvGBtlInBattleContext::Update(); });
    GvGBtlInBattleContext::Instance()->Setup(m_ResUiMain->m_UiGvgHeaderObject, effects);
}

void BtlMenuMain::CallbackContUpdate() {
    SusDataMain::ContSusDataFollow();
    auto* calc = SceneBtl::CalcMain();
    if (m_CalcEndFg || !calc || ContBtlStartAccessUpdate()) return;
    if (calc->m_BtlStartFailedType != Failed::NONE) {
        if (!ContBtlStartFailedUpdate()) return;
        m_CalcEndFg = true;
        GameBattle::m_BtlAutoRepeatFg = false;
        return SetBattleFinish();
    }
    NetWSCmdLogManager::UpdateLog();
    if (!calc->UpdateMain()) return;

    m_CalcEndFg = true;
    calc->m_NextQuestFg = false;
    bool skipsResult = GameOption::BtlResultSkip() != 0;
    if (calc->m_BtlFinType == FinType::RETRY_QUEST && (skipsResult || GameBattle::m_BtlAutoRepeatFg)) {
        if (GameBattle::m_SuspensionFg)
            MenuEventStack::m_EventType = static_cast<MenuEventStack::eEventType>(Ints[Int::EVENT_TYPE]);
        GameBattle::DeleteSuspendedBattle();
        Ints[Int::RETRY_QUEST_NUM]++;
        return RestartInScene();
    }
    if (calc->m_BtlFinType == FinType::NEXT_STORY && skipsResult) {
        GameBattle::DeleteSuspendedBattle();
        RestartInScene();
        int32_t skip = Ints[Int::THEATER_SKIP_FG] != 0;
        Ints[Int::RETRY_QUEST_NUM] = 0;
        const auto& next = GameBattle::m_NextQuestListInt;
        GameBattle::SetParamBeforeNextBattle(
            GameBattle::GetQuestParam(true).m_UserQuestId, next[Int::QUEST_ID], skip,
            {next[Int::CLEAR_REWARD_KIND], next[Int::CLEAR_REWARD_VALUE], next[Int::CLEAR_REWARD_COUNT]},
            {next[Int::COMP_REWARD_KIND], next[Int::COMP_REWARD_VALUE], next[Int::COMP_REWARD_COUNT]});
        calc->m_NextQuestFg = calc->m_NextQuestInitFg = true;
        m_ResUiInitFg = calc->m_BtlStartAccessFg = false;
        return;
    }
    if (GameBattle::m_SuspensionFg) {
        MenuEventStack::m_EventType = static_cast<MenuEventStack::eEventType>(Ints[Int::EVENT_TYPE]);
        Ints[Int::THEATER_SKIP_FG] = 1;
    }
    SetBattleFinish();
}

// The scene, this menu and the fight's object stay; only the battle is built again.
void BtlMenuMain::RestartInScene() {
    if (std::exchange(SceneBtl::CalcMain()->m_BoardNextQuestFg, false)) MenuMan::MenuStackPop();
    MenuMan::MenuStackPop();
    GameBattle::m_RetryUserQuestId = -1;  // else the map would open it once more
    SceneBtl::CalcMain()->InitRetryAll();
    m_StepBtlStartAccess = Access::INIT_START;
    m_CalcEndFg = false;
}

bool BtlMenuMain::ContBtlStartAccessUpdate() {
    auto& calc = *SceneBtl::CalcMain();
    switch (m_StepBtlStartAccess) {
        case Access::INIT_START:
            calc.m_BtlStartAccessFg = false;
            m_BtlStartAccess = CreateStartAccess(Ints[Int::BATTLE_KIND]);
            if (m_BtlStartAccess) ComAdd(m_BtlStartAccess);
            m_StepBtlStartAccess = m_BtlStartAccess ? Access::CONT_ACCESS : Access::NONE;
            return true;
        case Access::CONT_ACCESS:
            if (!m_BtlStartAccess->IsReady()) return true;
            if (m_BtlStartAccess->m_StartFaildType == BtlComAccess::eStartFailedType::NONE && !HasBothSides(calc))
                m_BtlStartAccess->m_StartFaildType = BtlComAccess::eStartFailedType::OTHER;
            if (int32_t type = GetFailedType(Ints[Int::BATTLE_KIND], m_BtlStartAccess->m_StartFaildType))
                calc.m_BtlStartFailedType = type;
            ComRemove(std::exchange(m_BtlStartAccess, nullptr));
            m_StepBtlStartAccess = Access::INIT_TUTORIAL;
            return true;
        case Access::INIT_TUTORIAL: {
            bool clears = calc.m_Tuto.ChkTutoForced() && GameTuto::Instance() &&
                          GameTuto::Instance()->SetClearAccessReq(GameTuto::eTutoDef::STEP_TUTO_FLAG114);
            m_StepBtlStartAccess = clears ? Access::CONT_TUTORIAL : Access::COMP_ACCESS;
            return true;
        }
        case Access::CONT_TUTORIAL:
            if (GameTuto::Instance()->ChkClearAccessComp()) m_StepBtlStartAccess = Access::COMP_ACCESS;
            return true;
        default:
            calc.m_BtlStartAccessFg = true;
            return false;
    }
}

bool BtlMenuMain::ContBtlStartFailedUpdate() {
    static constexpr int32_t messages[Failed::NUM] = {0, 866, 867, 868, 869, 870, 871};
    auto* loading = GameUiLoadingMain::Instance();
    if (!GameUiDialogMain::Instance()) return true;
    if (m_StepBtlStartFailed == eStepBtlStartFailed::INIT_START) {
        if (loading) loading->SetLoadingLogoDisp(false);
        m_StepBtlStartFailed = eStepBtlStartFailed::CONT_WAIT_DIALOG;
        Ask({.text = ComMes(messages[SceneBtl::CalcMain()->m_BtlStartFailedType]), .buttons = eAsk::OK}, this,
            [this](eUiBtnType) { m_StepBtlStartFailed = eStepBtlStartFailed::FINISH; });
    }
    if (m_StepBtlStartFailed != eStepBtlStartFailed::FINISH) return false;
    if (loading) loading->SetLoadingLogoDisp(true);
    return true;
}

void BtlMenuMain::SetBattleFinish() {
    MenuMan::DestroyMenuStack();
    MenuMan::MenuStackPop();
    MenuMan::MenuCmnRefresh();
    SceneBtl::CalcMain()->m_BtlEndReq = true;
}

void BtlMenuMain::InitResultStart() { MenuMan::MenuStackPush(New<BtlLogoWinStackBase>()); }
void BtlMenuMain::InitContinueStart() { MenuMan::MenuStackPush(New<BtlLogoLoseStackBase>()); }
void BtlMenuMain::InitPauseStart() { MenuMan::MenuStackPush(New<BtlPauseStackBase>()); }
