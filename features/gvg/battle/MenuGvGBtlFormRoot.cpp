#include "features/gvg/battle/MenuGvGBtlFormRoot.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/battle/GvGBtlDialogs.h"
#include "features/gvg/battle/MenuGvGBtlFormKachikomiEffect.h"
#include "features/gvg/battle/MenuGvGBtlParam.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"

namespace {
using Form = MenuGvGBtlFormRoot;
using State = GvGBtlStateContext;
using Corps = OwnerGvGCorps::eCorpType;
using Label = Form::EnAttackButtonDisalbeLabel;
using Tab = SceneHome::SceneTab;
constexpr int32_t OWNER = EnGvGGuild::Owner, ENEMY = EnGvGGuild::Enemy, EFF_HEAT_GAUGE = 77, HEAT_FULL = 1000;
constexpr float BUTTON_WAIT_TIME = 1, RAID_WAIT_TIME = 7, ANSWER_SEC = 10;  // after that an answer was lost

constexpr const char *ATTACK_GLOW = "sw_set_main_btn_r_br_anim_m_gvg_menu_02_eff",
                     *OUGI_GLOW = "sw_set_main_btn_r_br_anim_m_gvg_menu_01_eff",
                     *BAN = "sw_set_main_btn_r_br_anim_m_gvg_ban",
                     *BOSS_BUTTON = "sw_set_main_btn_r_br_set_m_gvg_menu_boss";
constexpr GvGDigits BP_MAX{"img_m_gvg_com_num_00_", "abc", "img_m_gvg_com_num_0", "set_m_gvg_menu_sub_01"},
    BP_NOW{"img_m_gvg_com_num_00_", "def", "img_m_gvg_com_num_0", "set_m_gvg_menu_sub_01"},
    HG_MAX{"img_m_gvg_com_num_00_", "ghi", "img_m_gvg_com_num_0", "set_m_gvg_menu_sub_00"},
    HG_NOW{"img_m_gvg_com_num_00_", "jkl", "img_m_gvg_com_num_0", "set_m_gvg_menu_sub_00"};
constexpr int32_t REST_TEXT[] = {13, 15};

State& TheState() { return *State::Instance(); }
GvGBtlEventQueue& Queue() { return *GvGBtlEventQueue::Instance(); }
auto& Player() { return TheState().PlayerBtlInfoOwner; }
int32_t LivingAttackers() {
    auto units = TheState().Units(Corps::ATTACK);
    return static_cast<int32_t>(std::ranges::count_if(units, [](auto* unit) { return unit->HP > 0; }));
}
template <class Command>
void SendTarget(int32_t target) {
    MenuGvGBtl::Send(NetWSCmd<Command>([=](auto& send) { send.TARGET = target; }));
}
std::string MinutesAndSeconds(TimeSpan rest) {
    rest = std::max(rest, TimeSpan());
    return ToTextPadded(rest.Minutes(), 2) + ":" + ToTextPadded(rest.Seconds(), 2);
}
}  // namespace

// --- Set-up

void Form::Initialize(MenuGvGBtlRes* res, Dialogs dialogs) {
    m_Dialogs = std::move(dialogs);
    m_AllDialogs = {m_Dialogs.recovery.Get(), m_Dialogs.ougi.Get(), m_Dialogs.guildStatus.Get(),
                    m_Dialogs.ougiDuring.Get(), m_Dialogs.ougiDuringEnemy.Get()};
    GvGBtlForm::Initialize(res);
}

void Form::Init() {
    MenuGvGBtl::Send(NetWSCmd<GvG::GET_INFO_SMALL>());
    auto& state = TheState();
    m_ButtonTimer = 0;
    m_CurrentBP = Player().BP();
    m_CurrentHG = Player().HG();
    for (int32_t guild : {OWNER, ENEMY}) m_DefenseUnitCount[guild] = state.GuildBtlInfoList[guild].DefenseUnitCount();
    SetupHeader();
    SetupUnits();
    SetupRecovery();
    m_Res->Hold(GameUiMissionTimer, "e_02");
    m_Res->Hold(GameUiMissionNotate, "e_02");
    for (auto part : {LayoutMainB_01_TR, LayoutMainB_02_TL}) m_Res->Hold(part, "st_wait");
    for (auto part : {GameUiKKCut, GameUiKKSpica}) m_Res->Hold(part, "st_out_00");
    for (auto part : {GameUiKKObi, GameUiKKObiEnemy}) m_Res->Hold(part, "s_00");

    using Pressed = void (Form::*)(eUiBtnType);
    auto hear = [this](std::initializer_list<ePart> parts, Pressed pressed) {
        for (auto part : parts) Ui(part).AfterClick(Late(this, pressed));
    };
    hear({LayoutHeader_TC, LayoutHeader_TL, LayoutHeader_TR}, &Form::HeaderPressed);
    hear({LayoutHeaderHG_TC, LayoutHeaderHG_TL, LayoutHeaderHG_TR}, &Form::HeaderHGPressed);
    hear({LayoutMainRT_BR}, &Form::CommandPressed);
    hear({LayoutMainB}, &Form::RecoveryPressed);
    if (auto* attack = Ui(LayoutMainRT_BR).GetButton(eUiBtnType::Btn00))
        attack->SetOnClickSeReq(eSeBattle::UI_WAVE, UiButtonAnimeBase::SoundCategory::BATTLE);

    Ui(LayoutMainRT_TR).SetAddLayout("sub_m_gvg_btl_combo", &Ui(LayoutChainOwner));
    Ui(LayoutMainRT_TL).SetAddLayout("sub_m_gvg_btl_combo_e", &Ui(LayoutChainEnemy));
    AttackBossButton(false);
    Ui(LayoutMainRT_BR).SetSibilingLayerAnime(BAN, "s_01", "s_01", false);
    if (auto* menu = MenuGvGBtl::Instance(); menu && !state.PlayerBtlInfoOwner.m_FirstJoin)
        Ui(GameUiBlackBoard).SetActive(false);

    state.InterimDispOugiDialog = false;
    MenuGvGBtl::Send(NetWSCmd<GvG::GET_ABILITY_INFO>());
    NotifyUpdateWarSituation();
    UpdateHeatGauge();
    m_BPUpdateList = {{m_CurrentBP, m_CurrentBP, Player().BPMax()}};
    m_HGUpdateList = {{m_CurrentHG, m_CurrentHG, Player().HGMax()}};
    UpdateBP();
    UpdateHG();
    m_Res->Slide(false);  // until the battle shows, everything waits outside
    m_BackKey.Set(Late(this, &Form::BackPressed));
}

void Form::Destroy() {
    m_BackKey.Clear();
    m_Dialogs = {};
    m_AllDialogs.clear();
    GvGBtlForm::Destroy();
}

void Form::SetupHeader() {
    auto& state = TheState();
    auto& header = Ui(LayoutHeader_TC);
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn01, eUiBtnType::Btn05, eUiBtnType::Btn06})
        header.SetButtonVisible(type, false);
    header.SetLayerDisp("root_m_gvg_hd_set_m_gvg_name", false);
    for (int32_t text : {1, 2, 11}) header.SetText(text, "");
    for (int32_t text : {12, 14}) header.SetText(text, ComMes(common_Rest));
    static constexpr const char *ICONS[] = {"res_card_i_0000000_r", "res_card_i_0000000_l"},
                                *EMBLEMS[] = {"res_emb_0001_01", "res_emb_0001_00"};
    for (int32_t guild : {OWNER, ENEMY}) {
        const auto& info = state.GuildInfoList[guild];
        const auto& battle = state.GuildBtlInfoList[guild];
        int32_t leader = info.mCharaId;
        auto* avatar = GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::UserCharaId());
        if (guild == OWNER && State::IsPvE() && avatar)
            leader = avatar->m_OwnerChara->GetMasterParam(ParamChara::DATA_ID);
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(leader))
            LayoutCache::GetIconChara(chara->GetSpineNo(), header.GetRawImageEx(ICONS[guild]));
        LayoutCache::GetIconEmblem(info.EmblemNo, header.GetRawImageEx(EMBLEMS[guild]));
        header.SetText(guild == OWNER ? 6 : 7, info.Name);
        header.SetText(REST_TEXT[guild], ComMes(common_HeaderPeople, {battle.DefenseUnitCount()}));
        ShowGuildPoints(header, guild, battle.Point(), battle.PointMax());
        Ui(guild == OWNER ? LayoutChainOwner : LayoutChainEnemy).SetText(1, battle.ChainCount());
    }
    header.SetText(3, MinutesAndSeconds(state.RestTime()));
}

void Form::SetupUnits() {
    auto& base = Ui(LayoutUnitAttackBase);
    for (auto [panels, first] : {std::pair{&m_Res->m_UnitAttack, 0}, {&m_Res->m_UnitDefense, 5}})
        for (size_t i = 0; i < panels->size(); i++) {
            std::string no = ToTextPadded(static_cast<int32_t>(i) + first, 2);
            (*panels)[i].panel->SetButtonVisible(eUiBtnType::Btn02, false);
            base.SetAddLayout("sub_btl_pl_" + no, (*panels)[i].panel);
            base.SetAddLayout("sub_btl_pl_2_" + no, (*panels)[i].sub);
        }
}

// --- In and out

bool Form::MenuInUpdate() {
    constexpr float PAUSE_SEC = 0.3f;
    enum { WAITS, SLIDES, IS_IN };
    if (m_MenuInStep == WAITS) {
        if (State::m_IsLoading && (m_LoadingTimer += Clock::FrameSeconds()) > ANSWER_SEC) {
            m_LoadingTimer = 0;
            MenuGvGBtl::Send(NetWSCmd<GvG::GET_INFO_SMALL>());  // the answer was lost
        }
        if (State::m_IsLoading || Queue().IsExist(EnEventID::GvGBtlEventUpdateOpening)) return true;
        m_MenuInTimer += Clock::FrameSeconds();
        if (m_MenuInTimer <= PAUSE_SEC) return true;
        MenuIn();
        TheState().BeginAttackMySelf = false;
        State::m_GvGBtlFState = EnGvGBtlFState::Idle;
        m_MenuInStep = SLIDES;
    } else if (m_MenuInStep == SLIDES && !m_Res->IsPlaying(LayoutUnitAttackBase)) {
        if (auto* chat = MenuGvGChat::Instance()) chat->SetChatLayoutVisible(true);
        MeasureEffects();
        m_MenuInStep = IS_IN;
    }
    return m_MenuInStep != IS_IN;
}

void Form::MenuIn() {
    m_Res->Slide(true);
    NotifyUpdateWarSituation();
    if (LivingAttackers() < 1)
        SetAttackButtonLabelStart(Label::襲撃部隊が全滅しています);
    else if (TheState().IsChanceTime(OWNER) && Player().ChanceAttackRestCount() < 1)
        SetAttackButtonLabelStart(Label::ボス襲撃済み);
    UpdateHeatGauge();
    if (TheState().IsChanceTime(OWNER))
        AttackBossButton(true);
    else if (TheState().IsChanceTime(ENEMY))
        WarningAttackButton(false);
}

void Form::MenuExit() {
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_HEAT_GAUGE);
    m_Res->Slide(false);
    for (auto part : {GameUiMissionTimer, GameUiMissionNotate}) m_Res->Hold(part, "e_02");
}

void Form::MeasureEffects() {
    auto& param = *MenuGvGBtlParam::Instance();
    auto measure = [](const auto& panels, auto& places) {
        for (size_t i = 0; i < std::min(panels.size(), places.size()); i++)
            places[i] = panels[i].panel->GetLayerAppPos("sw_set_btl_pl_ef_dummy_ef_dummy");
    };
    measure(m_Res->m_UnitAttack, param.m_AttackerUnitCardEffPos);
    measure(m_Res->m_UnitDefense, param.m_DefenderUnitCardEffPos);
    param.m_HeatGaugeEffPos = Ui(LayoutHeatGauge).GetLayerAppPos("sw_set_btl_pl_3d_ef_btl_pl_3d");
    param.m_BPRecoveryEffPos = Ui(LayoutMainRT_BR).GetLayerAppPos("sw_set_m_gvg_menu_sub_01_ef");
    param.m_HGRecoveryEffPos = Ui(LayoutMainRT_BR).GetLayerAppPos("sw_set_m_gvg_menu_sub_00_ef");
}

void Form::PlaceAgain() {
    if (!m_MenuInStep) return;
    MeasureEffects();
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_HEAT_GAUGE);
    m_HeatGaugeEffectStart = 0;  // it comes again
}

bool Form::IsOpenDialog() const {
    return m_IsOpenConfirmDialog ||
           std::ranges::any_of(m_AllDialogs, [](auto& dialog) { return dialog && dialog->IsOpen(); });
}

// --- Orders

// Each press holds the others back for a second.
bool Form::IsPressable() {
    if (m_IsLeaving || TheState().IsGameOver() || m_ButtonTimer > 0) return false;
    m_ButtonTimer = BUTTON_WAIT_TIME;
    return !IsOpenDialog();
}

void Form::HeaderPressed(eUiBtnType type) {
    if (!IsPressable()) return;
    if (type == eUiBtnType::Btn02 || type == eUiBtnType::Btn03 || type == eUiBtnType::Btn04)
        m_Dialogs.guildStatus->Open();
    else if (type == eUiBtnType::Btn05 && !State::m_GoBattle)
        State::IsPvE() ? AskToLeave() : Leave();
}

void Form::HeaderHGPressed(eUiBtnType type) {
    if (!IsPressable()) return;
    if (type == eUiBtnType::Btn01) m_Dialogs.ougiDuring->Open();
    if (type == eUiBtnType::Btn00) m_Dialogs.ougiDuringEnemy->Open();
}

void Form::CommandPressed(eUiBtnType type) {
    auto& state = TheState();
    if (!IsPressable() || State::m_GoBattle || State::m_BlockAttack) return;
    if (type == eUiBtnType::Btn00 && !state.IsChanceTime(OWNER) && !state.IsChanceTime(ENEMY)) {
        State::m_GoBattle = true;
        MenuGvGBtl::Send(NetWSCmd<GvG::STRIKE_BEGIN>());
        State::m_GvGBtlFState = EnGvGBtlFState::GoBattle;
        State::BattleStart = GameClock::ServerNow();
        Ui(LayoutMainRT_BR).SetButtonForceOff(eUiBtnType::Btn00, false);
    } else if (type == eUiBtnType::Btn01) {
        state.InterimDispOugiDialog = true;
        MenuGvGBtl::Send(NetWSCmd<GvG::GET_ABILITY_INFO>());
    } else if (type == eUiBtnType::Btn02) {
        m_Dialogs.recovery->Open();
    } else if (type == eUiBtnType::Btn03) {
        if (state.IsChanceTime(ENEMY)) return Tell(ComMes(common_NoRestWhileRaided));
        SendTarget<GvG::GET_STOP_RECOVERY>(Corps::DEFENCE);
        state.IsPlayingRecoverySeDefender = false;
        state.StopRecoveryLoopSe();
    } else if (type == eUiBtnType::Btn07) {
        m_ButtonTimer = RAID_WAIT_TIME;
        if (!state.IsChanceTime(OWNER)) return;
        MenuGvGBtl::Send(NetWSCmd<GvG::BEGIN_ATTACK_CRISIS>());
        State::m_GvGBtlFState = EnGvGBtlFState::GoBossAttack;
    }
}

void Form::RecoveryPressed(eUiBtnType type) {
    auto& state = TheState();
    if (!IsPressable() || State::m_GoBattle) return;
    if (type == eUiBtnType::Btn06) {
        if (state.IsChanceTime(ENEMY)) return Tell(ComMes(common_NoReturnWhileRaided));
        if (Player().BP() < state.GetRevivalCost(EnGvGRevivalCostType::Defender))
            return Tell(ComMes(common_CostShortToReturn));
        m_RecoveryStep[1] = EnRecoveryStep::eRcvCompEnd;
    } else if (type == eUiBtnType::Btn03) {
        AskRevival();
    } else if (type == eUiBtnType::Btn01) {
        SendTarget<GvG::GET_STOP_RECOVERY>(Corps::ATTACK);
        state.IsPlayingRecoverySeAttacker = false;
        state.StopRecoveryLoopSe();
    }
}

void Form::AskRevival() {
    int32_t cost = TheState().GetRevivalCost(EnGvGRevivalCostType::Attacker);
    bool canPay = Player().BP() >= cost;
    m_IsOpenConfirmDialog = true;
    m_AsksRevival = canPay;
    Ask({.text = canPay ? ComMes(common_ReviveConfirm, {cost}) : ComMes(common_CostShortToRevive),
         .buttons = canPay ? eAsk::YES_NO : eAsk::OK},
        this, [this](eUiBtnType answer) {
            m_IsOpenConfirmDialog = m_AsksRevival = false;
            if (answer == eUiBtnType::Yes) SendTarget<GvG::RUN_REVIVAL_WITH_BP>(Corps::ATTACK);
        });
}

// A guild's battle goes on without him, a quest's war is given up.
void Form::AskToLeave() {
    m_IsOpenConfirmDialog = true;
    Ask({.text = ComMes(common_GiveUpConfirm)}, this, [this](eUiBtnType answer) {
        m_IsOpenConfirmDialog = false;
        if (answer == eUiBtnType::Yes) Leave();
    });
}

void Form::Leave() {
    auto& state = TheState();
    m_IsLeaving = true;
    GameBattle::m_DisableAddParamEffect = false;  // who gives a quest's war up has his equipment in the next fight
    SceneHome::ResetPrevList();
    state.SetGvGTransitionState(State::eGvGTransitionState::FIRST);
    if (State::IsPvE())
        SceneHome::Transition(SceneHomeTypes::eSceneTranType::SCENE_QUEST_PVE, nullptr, true);
    else
        SceneHome::Transition(Tab::SCENE_GVG_TOP);
    state.ForceStopRecoveryLoopSe();
    if (auto* bar = HomeBottomButton::Instance(); bar && bar->IsOpenChat()) bar->CloseChat(true);
    MenuExit();
    if (auto* menu = MenuGvGBtl::Instance()) menu->SetExit(true);
}

void Form::BackPressed() {
    if (State::m_GoBattle || MenuGvGBtlFormKachikomiEffect::m_IsPlayingMovie || TheState().BeginAttackMySelf ||
        State::IsPvE() || m_IsLeaving || IsOpenDialog() || m_CloseDialogWaitTimer > 0)
        return;
    Leave();
}

void Form::ButtonDisable() {
    for (auto part : {LayoutHeader_TC, LayoutHeader_TL, LayoutHeader_TR, LayoutHeaderHG_TC, LayoutHeaderHG_TL,
                      LayoutHeaderHG_TR, LayoutMainRT_BC, LayoutMainRT_BR, LayoutMainRB, LayoutMainB})
        Ui(part).SetRaycastTargetTempOff();
    for (const char* button : {"con_btn_00", "con_btn_01", "con_btn_02", "con_btn_07"})
        Ui(LayoutMainRT_BR).SetBtnRaycastTarget(button, false);
}
void Form::ButtonEnable(int32_t no) {
    if (no == 0 || no == 1 || no == 2 || no == 7)
        Ui(LayoutMainRT_BR).SetBtnRaycastTarget("con_btn_0" + ToText(no), true);
}

// --- Each frame

void Form::Update() {
    if (!m_Res) return;
    for (auto& dialog : m_AllDialogs)
        if (dialog) dialog->Update();
    if (MenuInUpdate()) return;
    const float frame = Clock::FrameSeconds();
    if (m_HeatGaugeEffectStart >= 0 && Player().HeatGaugePoint() >= HEAT_FULL &&
        (m_HeatGaugeEffectStart += frame) > 1) {
        m_HeatGaugeEffectStart = -1;
        ReStartHeatGaugeEffect();
    }
    UpdateBP();
    UpdateHG();
    UpdateGuildPoint();
    UpdateOugiBtn();
    UpdateDefenseUnitCount();
    m_ButtonTimer = std::max(m_ButtonTimer - frame, 0.0f);
    if (State::m_GoBattle && !TheState().BeginAttackMySelf &&
        (GameClock::ServerNow() - State::BattleStart).TotalSeconds() > ANSWER_SEC) {
        State::BattleStart = GameClock::ServerNow();
        MenuGvGBtl::Send(NetWSCmd<GvG::STRIKE_BEGIN>());  // the answer was lost
    }
    constexpr float GRACE_SEC = 1.5f;
    m_CloseDialogWaitTimer = IsOpenDialog() ? GRACE_SEC : std::max(m_CloseDialogWaitTimer - frame, 0.0f);
    UpdateClock();
    UpdateRecoveryTimer();
    UpdateChanceTime();
    MenuGvGBtl::Instance()->NotifyUpdateBG();
}

void Form::UpdateClock() {
    auto& state = TheState();
    TimeSpan rest = state.RestTime();
    int32_t minutes = rest > TimeSpan() ? rest.Minutes() : 0, seconds = rest > TimeSpan() ? rest.Seconds() : 0;
    constexpr int32_t LAST_SECONDS = 30;
    if (rest.TotalMinutes() < 1 && minutes == 0 && seconds <= LAST_SECONDS && seconds != m_BeforeSec)
        GameSound::Instance()->PlaySeSys(eSeSys::GVG_COUNTDOWN);
    Ui(LayoutHeader_TC).SetText(3, MinutesAndSeconds(rest));
    m_BeforeSec = seconds;
    // When the server refuses an order because all is over, the last blow may still wait to be shown.
    bool isOver = rest <= TimeSpan() || (state.GvGEndFlag && !Queue().IsProcessQueue()) ||
                  state.GuildBtlInfoOwner().Point() < 1 || state.GuildBtlInfoEnemy().Point() < 1;
    if (isOver && !m_IsStartResult && State::m_GvGAuxControl != EnGvGAuxControl::WaitBattleFrontResult) StartResult();
}

void Form::StartResult() {
    m_IsStartResult = true;
    for (auto& dialog : m_AllDialogs)
        if (dialog) dialog->Close();
    if (m_IsOpenConfirmDialog) GameUiDialogMain::Instance()->Close();
    if (auto* bar = HomeBottomButton::Instance(); bar && bar->IsOpenChat()) bar->CloseChat(true);
    Queue().PushFrontEvent(New<GvGBtlEventFrontEndResult>());
    GameBattle::m_DisableAddParamEffect = false;
}

void Form::UpdateBP() {
    if (m_BPUpdateList.empty()) return;
    auto change = m_BPUpdateList.front();
    m_BPUpdateList.pop_front();
    if (change.before < change.now)
        if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyStartBPRecoverEffect();
    auto& ui = Ui(LayoutMainRT_BR);
    ui.SetText(0, "コスト ");
    ui.SetText(1, ComMes(common_AtMost, {change.max}));
    SetDigits(ui, BP_MAX, change.max);
    SetDigits(ui, BP_NOW, change.now, change.now > change.max ? "img_m_gvg_com_num_y_0" : nullptr);
}
void Form::UpdateHG() {
    if (m_HGUpdateList.empty()) return;
    auto change = m_HGUpdateList.front();
    m_HGUpdateList.pop_front();
    if (change.before < change.now && !MenuGvGBtlFormKachikomiEffect::m_IsPlayingMovie)
        if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyStartHGRecoverEffect();
    SetDigits(Ui(LayoutMainRT_BR), HG_MAX, change.max);
    SetDigits(Ui(LayoutMainRT_BR), HG_NOW, change.now);
}

void Form::UpdateGuildPoint() {
    auto& changes = TheState().m_GuildPointUpdateList;
    if (changes.empty()) return;
    auto change = changes.front();
    changes.erase(changes.begin());
    auto* menu = MenuGvGBtl::Instance();
    if (change.CurrentGuildPoint < change.BeforeGuildPoint && menu && !menu->NotifyCheckOwnerKachikomi())
        menu->NotifyStartGaugeDamageEffect(change.GuildType);
    ShowGuildPoints(Ui(LayoutHeader_TC), change.GuildType, change.CurrentGuildPoint, change.GuildPointMax);
}

void Form::UpdateDefenseUnitCount() {
    if (TheState().BeginAttackMySelf) return;
    for (int32_t guild : {OWNER, ENEMY}) {
        int32_t now = TheState().GuildBtlInfoList[guild].DefenseUnitCount(), &shown = m_DefenseUnitCount[guild];
        if (now == shown) continue;
        if (now < shown) GameSound::Instance()->PlaySeBattle(eSeBattle::ATK_HIT_POSITIVE);
        shown = now;
        Ui(LayoutHeader_TC).SetText(REST_TEXT[guild], ComMes(common_HeaderPeople, {now}));
    }
}

void Form::UpdateHeatGauge() {
    auto& ui = Ui(LayoutHeatGauge);
    int32_t point = Player().HeatGaugePoint();
    bool isFull = point >= HEAT_FULL;
    std::string fill = "s_" + ToTextPadded(isFull ? 10 : point % 100 / 10, 2);
    ui.SetSibilingLayerAnime("sw_anim_btl_pl_heat_gage_img_btl_pl_heat_gauge", fill, fill, false);
    ui.SetLayerDisp("sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_1_1", !isFull);
    for (const char* digit :
         {"sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_10_1", "sw_set_btl_pl_heat_gage_img_btl_pl_heat_suji_10_2"})
        ui.SetLayerDisp(digit, isFull);
    auto set = [&](const char* place, int32_t digit) {
        ui.SetTextureSlice("img_btl_pl_heat_suji_0", "img_btl_pl_heat_suji_" + ToText(std::clamp(digit, 0, 9)), place);
    };
    set("img_btl_pl_heat_suji_1_1", point / 100);
    set("img_btl_pl_heat_suji_10_1", point / 100 % 10);
    set("img_btl_pl_heat_suji_10_2", point / 1000);
}

void Form::ReStartHeatGaugeEffect() {
    auto* effects = GvGEffectManager::Instance();
    if (!effects || Player().HeatGaugePoint() < HEAT_FULL) return;
    auto effect = New<GvGEffectOnCanvObj>();
    effect->Set(EFF_HEAT_GAUGE, MenuGvGBtlParam::Instance()->m_HeatGaugeEffPos, MenuGvGBtlParam::m_HeatGaugeEffScale);
    effects->Add(effect);
}

void Form::UpdateOugiBtn() {
    auto& usable = Player().UsableOugiList;
    int32_t state = std::ranges::any_of(
        usable, [](auto& ougi) { return TheState().IsEnableOugi(ougi) == eOugiEnableState::Enable; });
    if (state == std::exchange(m_OugiBtnState, state)) return;
    Ui(LayoutMainRT_BR).SetSibilingLayerAnime(OUGI_GLOW, state ? "lo_go" : "lo_en", "lo_en", state);
}

// --- What others tell

void Form::NotifyUpdateWarSituation() {
    NotifyUpdatePlayer();
    auto& state = TheState();
    for (int32_t guild : {OWNER, ENEMY}) {
        const auto& info = state.GuildBtlInfoList[guild];
        auto& ui = Ui(guild == OWNER ? LayoutChainOwner : LayoutChainEnemy);
        // A smaller count is an old one.
        if (info.ChainCount() >= state.m_CurrentChainCount[guild]) {
            if (guild == ENEMY || !state.DisableUpdateChainCount) ui.SetText(1, info.ChainCount());
            // Who earns no orders counts towards none.
            ui.SetText(0, info.GoreiCounter() > 0 ? ComMes(common_UntilNextOrder, {info.GoreiCounter()}) : "");
            state.m_CurrentChainCount[guild] = info.ChainCount();
        }
        state.SetGuildPoint(guild, info.Point());
    }
    UpdateBPCost();
}

void Form::NotifyUpdatePlayer() {
    auto& player = Player();
    m_HGUpdateList.push_back({std::exchange(m_CurrentHG, player.HG()), player.HG(), player.HGMax()});
    m_BPUpdateList.push_back({std::exchange(m_CurrentBP, player.BP()), player.BP(), player.BPMax()});
    UpdateAttackButtons();
}

void Form::UpdateBPCost() {
    auto& ui = Ui(LayoutMainRT_BR);
    int32_t cost = std::max(TheState().GetAttackCost() - TheState().GetOugiAdvantageAttack(), 0);
    GvGDigits digits{"img_m_gvg_com_num_00_",
                     cost > 99  ? "fed"
                     : cost > 9 ? "ab"
                                : "c",
                     "img_m_gvg_com_num_0", "btn_txt_01"};
    for (char letter = 'a'; letter <= 'f'; ++letter)
        ui.SetImageDisp(digits.image + std::string(1, letter), false, digits.parent);
    SetDigits(ui, digits, cost);
}

bool Form::IsEnableAttackButton() const {
    auto& state = TheState();
    return LivingAttackers() >= 1 && Player().BP() >= state.GetAttackCost() &&
           (!state.IsChanceTime(OWNER) || Player().ChanceAttackRestCount() >= 1) &&
           !Player().UnitRecoveryInfoAttack.IsRecovery;
}

void Form::UpdateAttackButtons() {
    auto& state = TheState();
    bool isOn = IsEnableAttackButton() && (state.IsChanceTime(OWNER) || !state.IsChanceTime(ENEMY));
    auto& ui = Ui(LayoutMainRT_BR);
    const bool takesOrders = isOn && !State::m_GoBattle;
    for (auto type : {eUiBtnType::Btn00, eUiBtnType::Btn07}) {
        // Others act all the time: what they do must not take back a press.
        auto* button = ui.GetButton(type);
        if (button && button->IsEnableTouch() != takesOrders) button->ForceOff(takesOrders);
    }
    ui.SetSibilingLayerAnime(ATTACK_GLOW, isOn ? "lo_go" : "lo_en", "lo_en", isOn);
    if (LivingAttackers() > 0 && m_AttackButtonDisableLabel == Label::襲撃部隊が全滅しています)
        SetAttackButtonLabelExit();
}

void Form::SetAttackButtonLabelStart(int32_t label) {
    m_AttackButtonDisableLabel = label;
    auto& ui = Ui(LayoutMainRT_BR);
    ui.SetTextureSlice("layer", "img_m_gvg_ban_txt_0" + ToText(label), "img_m_gvg_ban_txt_01");
    ui.SetSibilingLayerAnime(BAN, "s_01", "e_01", false);
}
void Form::SetAttackButtonLabelExit() {
    m_AttackButtonDisableLabel = Label::非表示;
    Ui(LayoutMainRT_BR).SetSibilingLayerAnime(BAN, "e_01", "s_01", false);
}
void Form::WarningAttackButton(bool enable) {
    if (enable == !m_WarningTimeAttackButtonDisable) return;
    m_WarningTimeAttackButtonDisable = !enable;
    if (!enable) {
        SetAttackButtonLabelStart(Label::ボス襲撃を受けています);
    } else {
        SetAttackButtonLabelExit();
        if (LivingAttackers() < 1) SetAttackButtonLabelStart(Label::襲撃部隊が全滅しています);
    }
    UpdateAttackButtons();
}
void Form::AttackBossButton(bool enable) {
    auto& ui = Ui(LayoutMainRT_BR);
    ui.SetLayerDisp(BOSS_BUTTON, enable);
    ui.SetButtonVisible(eUiBtnType::Btn00, !enable);
}

// --- Chance times

namespace {
using Part = MenuGvGBtlResTypes::ePart;
struct ChanceParts {
    Part plate, cutin, band;
};
constexpr ChanceParts CHANCE[] = {{Part::LayoutMainB_01_TR, Part::GameUiKKCut, Part::GameUiKKObi},
                                  {Part::LayoutMainB_02_TL, Part::GameUiKKSpica, Part::GameUiKKObiEnemy}};
constexpr int32_t EFF_CHANCE = 143;
}  // namespace

void Form::UpdateChanceTime() {
    for (int32_t guild : {OWNER, ENEMY}) {
        TimeSpan rest = TheState().GetChanceTimeSpan(guild);
        if (rest <= TimeSpan()) continue;
        StartChanceTimeProc(guild);
        Ui(CHANCE[guild].plate).SetText(16, ToText(rest.Minutes()) + ":" + ToTextPadded(rest.Seconds(), 2));
    }
    if (Queue().IsExist(EnEventID::GvGBtlEventBattleMobUpdate) || Queue().IsExist(EnEventID::GvGBtlEventBattleResult))
        return;
    using Step = EnChanceTimeAnimStep;
    UpdateChanceAnim(OWNER);
    int32_t own = m_Chance[OWNER].step;
    if (own != Step::襲撃開始 && own != Step::襲撃開始完了待ち) UpdateChanceAnim(ENEMY);
}

void Form::StartChanceTimeProc(int32_t guild) {
    if (std::exchange(m_Chance[guild].isShown, true)) return;
    m_Res->Play(CHANCE[guild].plate, "lo_go", "lo_en", true);
    GameSound::Instance()->PlaySeSys(eSeSys::GVG_KACHIKOMI);
    m_Chance[guild].step = EnChanceTimeAnimStep::襲撃開始;
    if (guild == ENEMY) {
        if (!TheState().IsChanceTime(OWNER)) WarningAttackButton(false);
        return;
    }
    GameSound::Instance()->PlayBgm(eBgm::BTL_NORMAL);
    if (auto* effects = GvGEffectManager::Instance()) {
        auto effect = New<GvGEffectObj>();
        effect->Set(EFF_CHANCE, MenuGvGBtlParam::Instance()->GetChanceTimeEffectPos(),
                    MenuGvGBtlParam::m_EffectCameraBasePosChanceTime, 1);
        effects->Add(effect);
    }
    WarningAttackButton(true);
    AttackBossButton(true);
    UpdateAttackButtons();
    MenuGvGBtl::Instance()->NotifyPlayBossIntimidation();
}

void Form::UpdateChanceAnim(int32_t guild) {
    using Step = EnChanceTimeAnimStep;
    auto& step = m_Chance[guild].step;
    const auto& parts = CHANCE[guild];
    switch (step) {
        case Step::襲撃開始:
            m_Res->Play(parts.cutin, "go_in_00", "st_in_00");
            ++step;
            break;
        case Step::襲撃開始完了待ち:
            if (m_Res->IsPlaying(parts.cutin)) break;
            if (guild == OWNER) State::m_GvGBtlFState = EnGvGBtlFState::BossAttackStart;
            m_Res->Play(parts.cutin, "go_out_00", "st_out_00");
            ++step;
            break;
        case Step::帯開始:
            m_Res->Play(parts.band, "s_00", "s_01");
            ++step;
            break;
        default:
            break;
    }
}

void Form::ExitChanceTimeProc(int32_t guild) {
    auto& state = TheState();
    // Somebody who comes back from a strike at its end has not seen it here, but has its buttons.
    if (std::exchange(m_Chance[guild].isShown, false)) {
        if (m_Chance[guild].step <= EnChanceTimeAnimStep::襲撃開始完了待ち)
            m_Res->Hold(CHANCE[guild].cutin, "st_out_00");
        m_Chance[guild].step = EnChanceTimeAnimStep::アイドリング;
        m_Res->Play(CHANCE[guild].band, "s_01", "s_00");
        m_Res->Hold(CHANCE[guild].plate, "st_wait");
    }
    if (guild == ENEMY) {
        if (state.IsChanceTime(ENEMY)) state.ForceStopRecoveryLoopSe();
        WarningAttackButton(true);
        NotifyUpdatePlayer();
        return;
    }
    if (auto* effects = GvGEffectManager::Instance()) effects->EndObject(EFF_CHANCE);
    GameSound::Instance()->PlayBgm(state.gvgEventType == 2 ? eBgm::GVG_WAR_BATTLE : eBgm::BTL_GVG_COMMON);
    AttackBossButton(false);
    MenuGvGBtl::Instance()->NotifySetBossIdleFace("00_nml");
    if (state.IsChanceTime(ENEMY)) WarningAttackButton(false);
    if (m_AttackButtonDisableLabel == Label::ボス襲撃済み) SetAttackButtonLabelExit();
    NotifyUpdatePlayer();
}

// --- Recovery

namespace {
struct RecoveryViews {
    int32_t corps, text;  // of the time that is left
    const char *timer, *effect, *sign;
    eUiBtnType complete;
};
constexpr RecoveryViews RECOVERY[] = {{Corps::ATTACK, 0, "sw_set_m_gvg_main_b_set_m_gvg_unit_recovery",
                                       "sw_set_m_gvg_unit_recovery_anim_m_gvg_recovery_eff_00",
                                       "sw_set_m_gvg_unit_recovery_img_m_gvg_round_rule_01", eUiBtnType::Btn02},
                                      {Corps::DEFENCE, 2, "sw_set_m_gvg_main_b_set_m_gvg_unit_dif_recovery",
                                       "sw_set_m_gvg_unit_dif_recovery_anim_m_gvg_recovery_eff_dif",
                                       "sw_set_m_gvg_unit_dif_recovery_img_m_gvg_round_rule_02", eUiBtnType::Btn06}};
constexpr const char* REVIVAL = "sw_set_m_gvg_unit_recovery_con_btn_03";

auto& RecoveryOf(int32_t corps) {
    return corps == 0 ? Player().UnitRecoveryInfoAttack : Player().UnitRecoveryInfoDefense;
}
bool IsOf(int32_t corps, int32_t type) { return type == Corps::ALL || type == 0 || type == RECOVERY[corps].corps; }
}  // namespace

void Form::SetupRecovery() {
    auto& ui = Ui(LayoutMainB);
    for (auto [type, message] : {std::pair{eUiBtnType::Btn01, 1786}, {eUiBtnType::Btn02, 1785}})
        ui.SetBtnText(type, ComMes(message));
    for (int32_t corps : {0, 1}) {
        if (RecoveryOf(corps).IsRecovery && RecoveryOf(corps).RecoveryEndTime / 1000 > State::GetNowUnixTime())
            TheState().StartRecoveryLoopSe();
        SetRecoveryVisible(corps, false);
    }
    ui.SetLayerDisp(REVIVAL, false);
}

void Form::SetRecoveryVisible(int32_t corps, bool on) {
    auto& ui = Ui(LayoutMainB);
    const auto& views = RECOVERY[corps];
    for (const char* view : {views.timer, views.effect, views.sign}) ui.SetLayerDisp(view, on);
    if (corps == 0) ui.SetButtonVisible(eUiBtnType::Btn01, on);
    ui.SetButtonVisible(views.complete, false);
    if (on) {
        GameSound::Instance()->PlaySeSys(eSeSys::ITEM_USE);
        return;
    }
    ui.SetText(views.text, "");
    m_RecoveryStep[corps] = EnRecoveryStep::eRcvIdle;
}

void Form::UpdateRecoveryTimer() {
    auto& state = TheState();
    auto& ui = Ui(LayoutMainB);
    auto* menu = MenuGvGBtl::Instance();
    bool isDown = state.IsDefeatUnit(Corps::ATTACK) && menu->IsUnitDiplayHPZero(Corps::ATTACK);
    ui.SetLayerDisp(REVIVAL, isDown && !RecoveryOf(0).IsRecovery);
    if (isDown && !RecoveryOf(0).IsRecovery) ui.SetLayerDisp(RECOVERY[0].timer, true);
    const int32_t cost = state.GetRevivalCost(EnGvGRevivalCostType::Attacker);
    ui.SetText(1, ComMes(common_Cost, {cost}));
    if (m_AsksRevival) GameUiDialogMain::Instance()->UpdateTextMain(ComMes(common_ReviveConfirm, {cost}));
    ui.SetText(3, ComMes(common_Cost, {state.GetRevivalCost(EnGvGRevivalCostType::Defender)}));
    for (int32_t corps : {0, 1}) StepRecovery(corps);

    if (std::exchange(state.StatusCode, 0) != EnStatusCode::バトルポイント不足) return;
    if (!State::m_GoBattle) {
        m_IsOpenConfirmDialog = true;
        Ask({.text = ComMes(common_CostShortToRaid), .buttons = eAsk::OK}, this,
            [this] { m_IsOpenConfirmDialog = false; });
    }
    State::m_GoBattle = false;
    UpdateAttackButtons();
}

void Form::StepRecovery(int32_t corps) {
    using Step = EnRecoveryStep;
    auto& state = TheState();
    auto& ui = Ui(LayoutMainB);
    auto& recovery = RecoveryOf(corps);
    const auto& views = RECOVERY[corps];
    int64_t now = State::GetNowUnixTime(), end = recovery.RecoveryEndTime / 1000;
    auto show = [&](int64_t rest) {
        ui.SetText(views.text, ToTextPadded(static_cast<int32_t>(rest / 60), 2) + ComMes(common_Colon) +
                                   ToTextPadded(static_cast<int32_t>(rest % 60), 2));
    };
    switch (m_RecoveryStep[corps]) {
        case Step::eRcvIdle:
            if (!recovery.IsRecovery) break;
            if (now < end) state.StartRecoveryLoopSe();
            SetRecoveryVisible(corps, true);
            m_RecoveryStep[corps] = Step::eRcvRecovering;
            break;
        case Step::eRcvRecovering:
            if (now < end) return show(end - now);
            recovery.RequestWaitMargine = 0;
            m_RecoveryStep[corps] = Step::eRcvCompStart;
            break;
        case Step::eRcvCompStart:
            show(0);
            if (corps == 0) {
                ui.SetButtonVisible(eUiBtnType::Btn01, false);
                m_RecoveryStep[corps] = Step::eRcvCompEnd;
            } else {
                ui.SetButtonVisible(views.complete, true);
                ui.SetLayerDisp(views.sign, false);
                state.StopRecoveryLoopSe();
                m_RecoveryStep[corps] = Step::eRcvCompWait;
            }
            break;
        case Step::eRcvCompEnd:
            recovery.RequestWaitMargine += Clock::FrameSeconds();
            // While a strike begins the question would be lost.
            if (recovery.RequestWaitMargine <= State::m_RecoveryWaitTime || State::m_GoBattle) break;
            recovery.RequestWaitMargine = 0;
            SendTarget<GvG::GET_COMPLETE_RECOVERY>(views.corps);
            (corps == 0 ? state.IsPlayingRecoverySeAttacker : state.IsPlayingRecoverySeDefender) = false;
            state.StopRecoveryLoopSe();
            SetRecoveryVisible(corps, false);
            m_RecoveryStep[corps] = Step::eRcvCompWaitResponse;
            break;
        case Step::eRcvCompWaitResponse:  // a lost answer is asked for again
            if (!recovery.IsRecovery) break;
            recovery.RequestWaitMargine += Clock::FrameSeconds();
            if (recovery.RequestWaitMargine > ANSWER_SEC) m_RecoveryStep[corps] = Step::eRcvCompEnd;
            break;
        default:
            break;
    }
}

void Form::NotifyResetRecovery(int32_t type) {
    for (int32_t corps : {0, 1})
        if (IsOf(corps, type)) SetRecoveryVisible(corps, false);
    TheState().StopRecoveryLoopSe();
}

void Form::ResetRecovery(int32_t type) {
    for (int32_t corps : {0, 1}) {
        if (!IsOf(corps, type)) continue;
        SetRecoveryVisible(corps, false);
        RecoveryOf(corps) = {};
    }
    TheState().RecoveryUnitLocal(type);
    MenuGvGBtl::Instance()->NotifyUpdateUnit();
    NotifyUpdatePlayer();
}
