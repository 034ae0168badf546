#include "battle/calc/BtlCalcMain.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/calc/BtlMasterRules.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/BtlMenuMain.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Random.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/core/GvGUnitData.h"
#include "features/pvp/PvpResult.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiLoadingMain.h"

namespace {
using Int = GameBattle::eQuestInt;
using Data = BtlCalcUnitData;
auto& Ints = GameBattle::m_QuestListInt;

int32_t TouchSeed(bool sum) {
    int32_t x = 0, y = 0;
    if (ComInput::Instance()) ComInput::Instance()->GetTouchPos(x, y);
    return sum ? x + y : x;
}

float Ratio(int32_t value, int32_t max) { return max == 0 ? 0 : static_cast<float>(value) / static_cast<float>(max); }

BtlLaunch MakeLaunch() {
    BtlLaunch launch;
    launch.m_BattleKind = Ints[Int::BATTLE_KIND];
    launch.m_QuestType = Ints[Int::QUEST_TYPE];
    switch (launch.m_BattleKind) {
        case eBattleKind::GVG:
            launch.m_OptionBtlSpeed = GameOption::BtlSpeedGvG();
            break;
        case eBattleKind::RAID:
            launch.m_OptionBtlSpeed = GameOption::BtlSpeedRaid();
            break;
        case eBattleKind::PvP:
        case eBattleKind::SCOUT_ARENA:
            launch.m_OptionBtlSpeed = GameOption::BtlSpeedPvP();
            break;
        default:
            launch.m_OptionBtlSpeed = GameOption::BtlSpeed();
            break;
    }
    launch.m_OptionBtlAuto = std::min<int32_t>(GameOption::BtlAuto(), BtlCalcDefine::eAiLevel::SEMI);
    launch.m_CirclingEvent = Ints[Int::RETURN_SCENE] == GameBattle::eReturnScene::CIRCLING_EVENT;
    launch.m_BtlAutoRepeatFg = GameBattle::m_BtlAutoRepeatFg;
    launch.m_DisableAddParamEffect = GameBattle::m_DisableAddParamEffect;
    launch.m_TheaterCutFg = Ints[Int::THEATER_SKIP_FG] != 0;
    launch.m_SuspensionContinueNum = GameBattle::m_SuspensionContinueNum;
    if (launch.m_BattleKind != eBattleKind::GVG) return launch;
    if (GameBattle::m_GvGFakeAppearanceID >= 0) {
        launch.m_GvGBossBattleFg = true;
        launch.m_GvGKachikomiType = GameBattle::m_GvGKachikomiType;
        launch.m_GvGBossCharaId = GameBattle::m_GvGFakeAppearanceID;
        launch.m_GvGKachikomiOugiId = GameBattle::m_GvGKachikomiOugiID;
        launch.m_GvGKachikomiOugiLevel = GameBattle::m_GvGKachikomiOugiLevel;
        launch.m_GvGRengekiPer = GameBattle::m_GvGChainPer;
    }
    launch.m_GvGHeatGauge = GameBattle::m_GvGHeatGaugeOf;
    launch.m_GvGPlayerBackwaterFormationValue = GameBattle::m_GvGPlayerBackwaterFormationValue;
    launch.m_GvGEnemyBackwaterFormationValue = GameBattle::m_GvGEnemyBackWaterFormationValue;
    launch.m_GvGPointSub = Ratio(GameBattle::m_GvGGuildScoreOf, GameBattle::m_GvGGuildScoreOfMax) -
                           Ratio(GameBattle::m_GvGGuildScoreDf, GameBattle::m_GvGGuildScoreDfMax);
    return launch;
}

void StartLoadingView() {
    if (auto* loading = GameUiLoadingMain::Instance())
        loading->SetLoadingStart(GameUiLoadingMain::SceneTab::BATTLE_SCENE, GameUiLoadingMain::eDispType::TYPE_SIMPLE,
                                 false);
    GameManager::FadeIn();
}
}  // namespace

BtlCalcMainParts::BtlCalcMainParts() : m_MasterRules(CreateBtlRules()) {}

BtlCalcMain::BtlCalcMain() : BtlCalcCore(*m_MasterRules, m_SceneView, MakeLaunch(), TouchSeed(true)), m_Tuto(*this) {
    m_SceneView.m_CalcMain = this;
    m_BattleMain->m_Setting->m_ResultStatus = std::make_shared<BtlResultStatus>();
    m_EffectMain = New<BtlEffectMain>(*this);
    m_Sound = New<BtlSound>(*m_BattleMain);
    m_WaveCaptionNo.fill(-1);
    for (int32_t i = 0; i < WAVE_NUM; i++) m_WaveBgTexNo[i] = i + 1;
    m_PlayerLevelOld = GameUser::UserLevel();
    if (Ints[Int::QUEST_ID] == GetBtlOtherDataList(BtlOtherData::TUTO_MORWICK_NEW_QUEST_ID)) {
        int32_t texture = GetBtlOtherDataList(BtlOtherData::TUTO_MORWICK_TARGET_TEXTURE_NO);
        GameParam::SetChangeCharaTextureNo(texture, texture);
    }
    StartLoadingView();
    GameBattle::m_QuestListLastFg = false;
}

BtlCalcMain::~BtlCalcMain() = default;

void BtlCalcMain::InitAll() {
    static_cast<BtlLaunch&>(*this) = MakeLaunch();
    m_FrameSec = GameUpdate::GetFrameSec();
    m_BattleMain->InitAll();
    m_ResultFinishFg = false;
    m_PlayerLevelOld = GameUser::UserLevel();
    m_MvpVoiceRandValue = RandomValue();
    m_MvpVoiceRand = CalcMvpVoiceRand(3);
    GameBattle::m_FriendReqestFg = true;
    if (GameManager::IsFadeOut()) StartLoadingView();
    if (auto* sound = GameSound::Instance()) sound->LoadSeDataBattle();
    m_Tuto.ChkTutoStart();
    if (m_Tuto.m_TutoPlayFg || ChkBtlReplay()) m_BattleMain->m_Setting->SetGameSpeedDefault();
    if (m_Tuto.m_TutoPlayFg && !ChkBtlReplay())
        m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_AiLevel = BtlCalcDefine::eAiLevel::MANUAL;
    m_BtlFinType = SceneBtl::eBtlFinType::RETURN_QUEST;
    EffectManager::SetForcedDispClearAllReq(false);  // the results of the last fight hid them
    SetStepNext();
}

int32_t BtlCalcMain::CalcMvpVoiceRand(int32_t num) const {
    return ToInt(std::min(m_MvpVoiceRandValue * static_cast<float>(num), static_cast<float>(num - 1)));
}

void BtlCalcMain::InitRetryAll() {
    InitAll();
    GameBattle::SetFriendParamCopy();
    m_BtlStartAccessFg = false;
    m_UiInitStartReq = true;
    m_ResultBoardStepMain = -1;
    m_BattleMain->m_Setting->SetDataClear();
    SetStepMainReq(eStepMain::NEXT_QUEST_BEFORE_CUTIN);
    SetStepReq(eBaseStep::INIT_ALL);
}

void BtlCalcMain::ContAccessStart() {
    auto& battle = *m_BattleMain;
    auto& setting = *battle.m_Setting;
    m_BtlFinType = SceneBtl::eBtlFinType::RETURN_QUEST;
    m_ResultData.SetDataClear();
    battle.m_TeamMain[eTeamNo::PLAYER]->m_GuildRank = setting.m_GuildLevel;
    switch (m_BattleKind) {
        case eBattleKind::GVG:
            InitGvGCorpsData();
            setting.InitWaveData(1, 1);
            break;
        case eBattleKind::RAID:
            setting.InitWaveData(1, 1);
            break;
        case eBattleKind::PvP:
            InitBattlePvPCorpsData();
            if (const auto& launch = GameBattle::PvPBattleData) {
                int32_t limit = launch->isAIMode && launch->aiBtlData ? launch->aiBtlData->limitTime
                                : launch->data                        ? launch->data->limitTime
                                                                      : 0;
                setting.m_LimitSec = static_cast<float>(limit);
            }
            setting.InitWaveData(1, 1);
            battle.m_WinCondList = {{eBattleWaveWinTerms::BOSS, 0}};
            break;
        case eBattleKind::SCOUT_ARENA:
            InitBattleScoutArenaCorpsData();
            setting.InitWaveData(1, 1);
            if (const auto& launch = GameBattle::ScoutArenaBattleData; launch && launch->data) {
                setting.m_LimitSec = static_cast<float>(launch->data->limitTime);
                battle.m_WinCondList = {{eBattleWaveWinTerms::LIMIT_TIME, launch->data->limitTime}};
            }
            break;
        default:
            if (!GameParamLoad::IsLoaded() && !GameParamLoad::ContLoadFileAll()) return;
            if (m_View.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001)) InitTutorialData();
            break;
    }
    SetStepNext();
}

void BtlCalcMain::InitGvGCorpsData() {
    if (!GameBattle::m_GvGUnitData1) return InitGvGReplayCorpsData();
    auto entry = [](const auto& list, size_t i) { return list && i < list->size() ? &(*list)[i] : nullptr; };
    for (size_t i = 0; i < GameBattle::m_GvGUnitData1->size(); i++) {
        const auto& side = (*GameBattle::m_GvGUnitData1)[i];
        const auto* skills = entry(GameBattle::m_GvGUnitData2, i);
        if (side.TEAM_NO < 0 || side.TEAM_NO >= BtlCalcDefine::TEAM_NUM) continue;
        auto& team = *m_BattleMain->m_TeamMain[side.TEAM_NO];
        if (const auto* guild = entry(GameBattle::m_GvGUnitData3, i)) {
            team.m_GuildRank = guild->GUILD_RANK;
            team.m_GvGStyle = guild->STYLE;
            for (size_t row = 0; row < std::min<size_t>(guild->OUGI.size(), BtlCalcTeamMain::OUGI_ACTIVATE_MAX); row++)
                team.SetOugiData(static_cast<int32_t>(row), guild->OUGI[row].ID, guild->OUGI[row].LEVEL);
        }
        for (size_t pos = 0; skills && pos < std::min(side.UNIT_POS.size(), skills->UNIT_POS.size()); pos++)
            BtlCalcUnitDataUtil::SetUnitData(this, side.TEAM_NO, static_cast<int32_t>(pos), &side.UNIT_POS[pos],
                                             &skills->UNIT_POS[pos]);
    }
}

// A logged fight, or one between cards that the guild battle's state names.
void BtlCalcMain::InitGvGReplayCorpsData() {
    auto& teams = m_BattleMain->m_TeamMain;
    if (GameBattle::m_ReplayData) {
        InitBattleReplayCorpsData(*GameBattle::m_ReplayData);
        teams[eTeamNo::PLAYER]->m_GvGStyle = GameBattle::m_GvGBattleStyle;
        teams[eTeamNo::ENEMY]->m_GvGStyle = GameBattle::eGvGStyle::NONE;
        const std::vector<GameBattle::DuringOugi>* ougis[] = {&GameBattle::m_GvGOugiListOf,
                                                              &GameBattle::m_GvGOugiListDf};
        for (int32_t team = 0; team < BtlCalcDefine::TEAM_NUM; team++) {
            teams[team]->m_GuildRank =
                team == eTeamNo::PLAYER ? GameBattle::m_GvGGuildRankOf : GameBattle::m_GvGGuildRankDf;
            for (size_t row = 0; row < std::min<size_t>(ougis[team]->size(), BtlCalcTeamMain::OUGI_ACTIVATE_MAX); row++)
                teams[team]->SetOugiData(static_cast<int32_t>(row), (*ougis[team])[row].AbilityID,
                                         static_cast<int32_t>((*ougis[team])[row].Level));
        }
        return;
    }
    auto* state = GvGBtlStateContext::Instance();
    if (!state) return;
    const auto& own = state->ReplayCtx.SelectedUnitList;
    for (size_t pos = 0; pos < std::min<size_t>(own.size(), BtlCalcDefine::UNIT_NUM); pos++)
        BtlCalcUnitDataUtil::SetUnitData(this, eTeamNo::PLAYER, static_cast<int32_t>(pos), own[pos].DbId, 0, 0);
    for (const auto& cpu : state->ReplayCtx.CpuUnitList) {
        if (cpu.unitNo < 1 || cpu.unitNo > BtlCalcDefine::UNIT_NUM) continue;
        auto& unit = *teams[eTeamNo::ENEMY]->m_UnitData[0][cpu.unitNo - 1];
        unit.SetUnitData(0, -1, 1, cpu.level, 0, 0, 0, -1, "", 0);
        for (int32_t i = 0; i < 5; i++) unit.SetAbilityId(i, 0, 1);
    }
}

namespace {
std::array<const UserCharaList*, 5> CardsOf(const CorpsUserCharacterList& corps) {
    return {&corps.ucharaData1, &corps.ucharaData2, &corps.ucharaData3, &corps.ucharaData4, &corps.ucharaData5};
}

void RaiseStat(BtlCalcUnitData& unit, int32_t item, int32_t bonus) {
    float value = static_cast<float>(bonus + 100) * static_cast<float>(unit.GetParam(item, false)) / 100;
    unit.SetParam(item, ToInt(value));
}
}  // namespace

void BtlCalcMain::InitBattlePvPCorpsData() {
    constexpr int32_t UNITS = GameOwnerPvpCorps::CORPS_UNIT_MAX;
    const auto& launch = GameBattle::PvPBattleData;
    if (!launch || !(launch->isAIMode ? launch->aiBtlData.has_value() : launch->data.has_value())) return;
    bool ai = launch->isAIMode;
    int64_t own[UNITS] = {}, other[UNITS] = {};
    int32_t attack = 0, defence = 0, levels = 0;
    std::array<const UserCharaList*, 5> opponents{};
    if (ai) {
        const auto& data = *launch->aiBtlData;
        attack = data.atkBonus, defence = data.defBonus;
        std::copy_n(data.atkCorpList.begin(), std::min<size_t>(data.atkCorpList.size(), UNITS), own);
        std::copy_n(data.defCorpList.begin(), std::min<size_t>(data.defCorpList.size(), UNITS), other);
        for (int64_t id : other)
            if (const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id)) levels += card->POwnerChara()->Level();
    } else {
        const auto& data = *launch->data;
        attack = PvpResultMenu::GetBonusRate(BtlCalcDefine::ePvpBonusType::ATK, data.pvpAtkBonusList);
        defence = PvpResultMenu::GetBonusRate(BtlCalcDefine::ePvpBonusType::DEF, data.pvpAtkBonusList);
        auto cards = CardsOf(data.usrCorpList);
        opponents = CardsOf(data.opCorpList);
        for (int32_t pos = 0; pos < UNITS; pos++) own[pos] = cards[pos]->userCharaId, levels += opponents[pos]->level;
    }

    int32_t first = GetBtlOtherDataList(BtlOtherData::PVP_BOSS_HP_CALC1);
    int32_t rate = GetBtlOtherDataList(BtlOtherData::PVP_BOSS_HP_CALC2);
    int32_t over = GetBtlOtherDataList(BtlOtherData::PVP_BOSS_HP_CALC3);
    constexpr int32_t BOUND = 400;  // of the opponents' levels together
    int32_t hpAdd = std::max(0, rate * (std::min(levels, BOUND) - first) + over * std::max(levels - BOUND, 0));

    auto& players = m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_UnitData[0];
    for (int32_t pos = 0; pos < UNITS; pos++) {
        BtlCalcUnitDataUtil::SetUnitData(this, eTeamNo::PLAYER, pos, own[pos], 0, 0);
        RaiseStat(*players[pos], Data::ATTACK, attack);
        RaiseStat(*players[pos], Data::DEFENSE, defence);
    }
    for (int32_t pos = 0; pos < UNITS; pos++) {
        int32_t bossAdd = pos == 0 ? hpAdd : 0;
        if (ai)
            BtlCalcUnitDataUtil::SetUnitData(this, eTeamNo::ENEMY, pos, other[pos], 0, bossAdd);
        else
            BtlCalcUnitDataUtil::SetUnitData(this, eTeamNo::ENEMY, pos, opponents[pos], -1, bossAdd, false);
    }
    m_BattleMain->m_TeamMain[eTeamNo::ENEMY]->m_UnitData[0][0]->SetUnitBossFg(true);
}

void BtlCalcMain::InitBattleScoutArenaCorpsData() {
    const auto& launch = GameBattle::ScoutArenaBattleData;
    if (!launch || !launch->data) return;
    const auto& data = *launch->data;
    auto& team = *m_BattleMain->m_TeamMain[eTeamNo::PLAYER];
    auto own = CardsOf(data.usrCorpList), other = CardsOf(data.opCorpList);
    // Each team draws its random numbers as a whole.
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++)
        BtlCalcUnitDataUtil::SetScoutArenaUnitData(this, eTeamNo::PLAYER, pos, own[pos]->userCharaId, 0, 0);
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++)
        BtlCalcUnitDataUtil::SetUnitData(this, eTeamNo::ENEMY, pos, other[pos], -1, 0, false);
    NetScoutArenaStartBattle::sGuildBuffList buffs;
    if (!data.guildBuffList.empty()) buffs = data.guildBuffList[0];
    using Buff = BtlCalcTeamMain::eGuildBuffListType;
    team.SetGuildBuffData(Buff::ATTACK, buffs.attackBonus);
    team.SetGuildBuffData(Buff::DEFENSE, buffs.defenseBonus);
    team.SetGuildBuffData(Buff::CRITICAL, buffs.criticalBonus * 10);
    team.SetGuildBuffData(Buff::BSCT, buffs.bsctBonus);
}

void BtlCalcMain::InitTutorialData() {
    int32_t first = m_View.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001) ? BtlOtherData::TUTO_A_UNIT_1
                                                                            : BtlOtherData::TUTO_B_UNIT_1;
    auto& slots = m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_UnitData[0];
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++)
        slots[pos]->SetUnitData(eCharaMasterType::NORMAL, -1, pos < 2 ? GetBtlOtherDataList(first + pos) : -1, 1, 0, 0,
                                0, -1, "", 0);
}

void BtlCalcMain::ContLoadMain() {
    if (CntBaseStep() == 0) m_StepLoadMain = eStepLoadMain::INIT_START;
    if (!m_MenuMain || !m_MenuMain->m_ResUiInitFg) return;
    if (m_StepLoadMain == eStepLoadMain::FINISH_ALL)
        SetStepNext();
    else
        m_StepLoadMain = eStepLoadMain::FINISH_ALL;
}

void BtlCalcMain::ContInitStart(bool) { ComMenuBase::ContInitStart(false); }

int32_t BtlCalcMain::SetEffectReq(int32_t effect, float x, float y, float euler, float delay, bool under, float scale) {
    using Layer = BtlEffectMain::eLayerType;
    return m_EffectMain->SetEffectCanvasReq(effect, x, y, under ? Layer::UNDER_CANVAS_UI : Layer::ON_CANVAS_UI,
                                            {.rag = delay, .euler = euler, .scale = scale});
}
int32_t BtlCalcMain::SetEffectOverCanvasUiReq(int32_t effect, float x, float y, float delay, float euler) {
    return SetEffectReq(effect, x, y, euler, delay);
}
void BtlCalcMain::SetKillEffectFromEffNo(int32_t effNo) { m_EffectMain->SetKillEffectFromEffNo(effNo); }
void BtlCalcMain::SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType) {
    m_Sound->SetPlayVoice(teamNo, unitPos, voiceType);
}

void BtlCalcMain::ContRelease() {
    m_EffectMain->SetRelease();
    for (int32_t team : {eTeamNo::PLAYER, eTeamNo::ENEMY}) m_Sound->ContUnloadPlayerVoiceData(team);
    m_Sound->ContUnloadSeData();
    m_BattleMain->ContRelease();
    SetStepNext();
}
