#include "features/home/HomeBoot.h"

#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/dispatch/DispatchStack.h"
#include "features/events/MenuEventStack.h"
#include "features/home/HomeGetListAccess.h"
#include "features/home/MenuHome2Types.h"
#include "features/home/MenuHomeStack.h"
#include "features/legion/LegionMgr.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/raid/NetRaidCache.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/GameUiContDialog.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHome::SceneTab;
using Tuto = GameTuto::eTutoDef;
using Return = GameBattle::eReturnScene;
using Long = GameBattle::eQuestLong;
using Int = GameBattle::eQuestInt;

namespace {
ENUM(eFought, QUEST, ARENA, GVG_AI, RAID, DISPATCH, DUNGEON, PVP, TOWER, SCOUT_ARENA);
int32_t BattleKind() { return GameBattle::m_QuestListInt[Int::BATTLE_KIND]; }
bool IsFromQuest() { return GameBattle::m_QuestListLong[Long::USER_QUEST_ID] > 0 && BattleKind() == eFought::QUEST; }
void Go(Tab tab, SceneHome::Argument argument = {}, bool back = true) {
    SceneHome::Transition(tab, std::move(argument), back);
}
}  // namespace

HomeBoot::HomeBoot() {
    JobAdd([] { GameUiContDialog::ContInitItemLayout(); });  // gets ready while the server answers
}

void HomeBoot::ComInsert() {
    if (BattleKind() == eFought::GVG_AI) return;  // nothing has changed
    ComCreate<HomeGetListComAccess>()->SetSendData(
        !GameUpdate::m_InitFg, [this](Ptr<NetHomeGetHomeList> command) { m_NetHomeGetList = command; }, false, false);
}

void HomeBoot::ContMain() {
    auto& tuto = *GameTuto::Instance();
    m_BarsHidden.Set(tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG001));
    if (m_Step == eStep::START) {
        if (!MenuMan::IsCurrentMenuType<MenuBootStack>() || !GameUiContDialog::ContInitItemLayout()) return;
        tuto.SetStartReq(Tuto::STEP_TUTO_FLAG001) ? void(m_Step = eStep::FIRST_TUTORIAL) : CreateCommon();
    } else if (m_Step == eStep::WAIT_COMMON) {
        if (!MenuMan::IsCurrentMenuReady() || !HomeResource::IsExist() || !HomeBottomButton::IsExist()) return;
        GameUpdate::m_InitFg = true;
        InitTransition();
    } else if (m_Step == eStep::FIRST_TUTORIAL) {
        if (tuto.GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_GOTO_BATTLE_1_1)
            return StartFirstBattle();
        if (tuto.m_TutoReqId != -1 || tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG001) ||
            GameEventScriptMain::Instance()->EventPlayFg())
            return;
        HomeResource::IsExist() ? InitTransition() : CreateCommon();
    } else if (m_Step == eStep::LOAD_TUTORIAL && tuto.m_TutoReqId == -1 && (tuto.IsReady() || !tuto.ChkPlay())) {
        m_Step = eStep::DONE;  // the switch of screens leads the tutorial on
        Leave();
    }
}

void HomeBoot::CreateCommon() {
    MenuMan::MenuStackPush(New<MenuCommonStack>());
    m_Step = eStep::WAIT_COMMON;
}

void HomeBoot::StartFirstBattle() {
    constexpr int32_t STORY = 0;
    m_Step = eStep::DONE;
    GameBattle::SetParamBeforeBattle(
        m_NetHomeGetList->data.userQuestId, GameParam::GetBtlOtherData(BtlOtherData::TUTO_A_FOLDER_ID),
        GameParam::GetBtlOtherData(BtlOtherData::TUTO_A_QUEST_ID), 0, 0, 0, Return::HOME, "", STORY, 0, {}, {}, 0, 0);
    Go(Tab::BATTLE_SCENE);
}

// --- Where to

void HomeBoot::GoHome() {
    // What a new day brings is asked for by the home screen itself.
    const bool knowsAll = m_NetHomeGetList && HomeGetListAccess::NewsDay == HomeGetListAccess::Today();
    Go(Tab::SCENE_HOME, knowsAll ? New<MenuHome2Types::sHomeAfterNetTransitionArgument>(m_NetHomeGetList) : nullptr);
}

bool HomeBoot::StartTutorial() {
    auto& tuto = *GameTuto::Instance();
    for (auto id : {Tuto::STEP_TUTO_FLAG003, Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG002, Tuto::STEP_TUTO_FLAG004})
        if (tuto.SetStartReq(id)) return true;
    if (GameUser::m_DispatchFlag) {
        if (tuto.SetStartReq(Tuto::STEP_TUTO_FLAG007)) return true;
        if (tuto.SetStartReq(Tuto::STEP_TUTO_FLAG008)) {
            DispatchStack::SetNowSelectArea(1);
            DispatchStack::m_DispatchStep = DispatchStack::eDispatchStep::SELECT_TENANT;
            return true;
        }
    }
    if (!tuto.ChkClear(Tuto::STEP_TUTO_FLAG005) && tuto.ChkClear(Tuto::STEP_TUTO_FLAG107) &&
        tuto.SetStartReq(Tuto::STEP_TUTO_FLAG005))
        return true;
    if (GameUser::m_GuildFlag && tuto.SetStartReq(Tuto::STEP_TUTO_FLAG011)) return true;
    const bool guildKnown =
        !GameUser::m_GuildFlag || (tuto.ChkClear(Tuto::STEP_TUTO_FLAG012) && tuto.ChkClear(Tuto::STEP_TUTO_FLAG013));
    if (!LegionMgr::CheckStartLegionTutorial() || !guildKnown) return false;
    return !std::exchange(tuto.m_LegionTutorialBlockFlag, false) && tuto.SetStartReq_LegionTutorial();
}

void HomeBoot::InitTransition() {
    auto& tuto = *GameTuto::Instance();
    m_Step = eStep::LOAD_TUTORIAL;
    MenuHomeStack::TownMode = false;
    if (BattleKind() != eFought::DISPATCH &&
        DispatchStack::m_DispatchStep != DispatchStack::eDispatchStep::SELECT_TENANT) {
        DispatchStack::EventFlag = false;
        DispatchStack::SetNowSelectArea(-1);
        DispatchStack::NowSelectTenant = -1;
    }
    for (auto [flag, id] : {std::pair{&GameUser::m_DispatchFlag, Tuto::STEP_TUTO_FLAG104},
                            {&GameUser::m_GuildFlag, Tuto::STEP_TUTO_FLAG105},
                            {&GameUser::m_SalonFlag, Tuto::STEP_TUTO_FLAG106},
                            {&GameUser::m_SubQuestFlg, Tuto::STEP_TUTO_FLAG103},
                            {&GameUser::m_LegionFlag, Tuto::STEP_TUTO_FLAG103}})
        *flag |= tuto.ChkClear(id);
    if (auto* bar = HomeBottomButton::Instance())
        for (auto [button, open] : {std::pair{eUiBtnType::Btn03, GameUser::m_GuildFlag},
                                    {eUiBtnType::Btn09, GameUser::m_SalonFlag},
                                    {eUiBtnType::Btn07, GameUser::m_LegionFlag}})
            bar->SetButtonActive(button, open);

    const bool isTold = tuto.GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_GOTO_HOME_1_1;
    // Who has lost a lesson's fight begins the lesson anew.
    if (IsFromQuest() && !isTold && GameBattle::m_BattleResult != eBattleResult::WIN)
        for (auto lesson : {Tuto::STEP_TUTO_FLAG001, Tuto::STEP_TUTO_FLAG002}) {
            if (!tuto.ChkPlayId(lesson)) continue;
            tuto.SetPlayFinish();
            tuto.SetStartReq(lesson);
            if (lesson == Tuto::STEP_TUTO_FLAG001) m_Step = eStep::FIRST_TUTORIAL;
            return;
        }
    if ((IsFromQuest() || isTold) && tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG001)) {
        m_Step = eStep::FIRST_TUTORIAL;
        return tuto.SetStepScriptNext();
    }
    m_TutorialStarted = StartTutorial();
}

void HomeBoot::Leave() {
    const auto scene = GameTuto::Instance()->ChkPlay()
                           ? Return::HOME
                           : static_cast<Return>(GameBattle::m_QuestListInt[Int::RETURN_SCENE]);
    IsFromQuest() ? ReturnFromQuest(scene) : ReturnFromOther(scene);
    if (!SceneHome::IsTransition()) GoHome();  // there is no way to where he came from
}

void HomeBoot::ReturnFromQuest(eReturnScene scene) {
    using Quest = MenuQuest2Types;
    using Kind = Quest::eTabKind;
    const auto quest = [](int32_t kind, int32_t part = 0) {
        Go(Tab::SCENE_QUEST, New<Quest::QuestArgumentInfo>(kind, GameBattle::m_TheaterId, -1, part, true));
    };
    constexpr int32_t ULTIMATE = 40;
    switch (scene) {
        case Return::STORY:
            return quest(Kind::STORY);
        case Return::CHARACTER:
            return quest(Kind::CHARA);
        case Return::EVENT:
            return quest(Kind::EVENT);
        case Return::SUB:
            return quest(Kind::SUB);
        case Return::LIMITED_QUEST:
            return quest(Kind::LIMIT_EVENT);
        case Return::VASK_STORY:
            return quest(Kind::VASK);
        case Return::GOLD_STORY:
            return quest(Kind::GOLD);
        case Return::HIGH_LEVEL_QUEST: {
            const bool ultimate = GameBattle::m_QuestListInt[Int::QUEST_PART_ID] == ULTIMATE;
            if (ultimate && std::exchange(GameBattle::m_BattleResult, eBattleResult::NONE) != eBattleResult::NONE)
                GameBattle::m_RetryUserQuestId = GameBattle::m_QuestListLong[Long::USER_QUEST_ID];
            return quest(Kind::HIGH_LEVEL, ultimate ? ULTIMATE : 0);
        }
        case Return::RAID:
            return Go(Tab::SCENE_RAID);
        case Return::LIMITED_EVENT:
        case Return::CIRCLING_EVENT: {
            const int64_t event = ParseLong(GameBattle::m_TheaterId, -1);
            int32_t type = MenuEventStack::m_EventType;
            if (scene == Return::CIRCLING_EVENT) type = MenuEventStack::eEventType::CIRCLING;
            return Go(Tab::SCENE_EVENT, New<MenuEventStack::sEventTransitionArgument>(event * 65536 + type));
        }
        case Return::SOULBOARD:
            SceneHome::AddPrevSceneList(Tab::SCENE_CHARACTER_TOP);
            return Go(Tab::SCENE_ALL_LIST, New<MenuListStack::sListArgument>(MenuDeckEdit2::ToStrengthen()));
        case Return::NONE:
        case Return::HOME:
            return GoHome();
        default:
            return Go(Tab::SCENE_QUEST);
    }
}

void HomeBoot::ReturnFromOther(eReturnScene scene) {
    auto& tuto = *GameTuto::Instance();
    switch (BattleKind()) {
        case eFought::GVG_AI:
            return Go(GameBattle::m_GvGAIBattle ? Tab::SCENE_GVG_ORG : Tab::SCENE_GVG_BTL);
        case eFought::RAID: {
            auto* raid = NetRaidCache::Instance();
            const bool beaten = raid && !raid->m_raidResultListList.empty() &&
                                raid->m_raidResultListList[0].bossDamage >= raid->m_raidResultListList[0].bossHp;
            return Go(beaten ? Tab::SCENE_RAID_RESULT : Tab::SCENE_RAID);
        }
        case eFought::DISPATCH:
            return GoHome();
        case eFought::DUNGEON:
            return Go(Tab::SCENE_BATTLE_DUNGEON, {}, false);
        default:
            break;
    }
    const auto learns = [&](int32_t id) {
        return GameUser::m_GuildFlag && !tuto.ChkClear(id) && !m_TutorialStarted && tuto.SetStartReq(id);
    };
    if (scene == Return::PVP_RESULT) return Go(Tab::SCENE_PVP_RESULT);
    if (learns(Tuto::STEP_TUTO_FLAG012)) return Go(Tab::SCENE_GVG_ORG);
    if (learns(Tuto::STEP_TUTO_FLAG013)) return Go(Tab::SCENE_GUILD);
    if (BattleKind() == eFought::TOWER) return Go(Tab::SCENE_TOWER_TOP);
    if (scene == Return::SCOUT_ARENA_RESULT) return Go(Tab::SCENE_SCOUT_ARENA_RESULT);
    GoHome();
}
