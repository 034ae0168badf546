#include "battle/menu/BtlPause.h"

#include "assets/LayoutCache.h"
#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/core/BtlCalcMissionMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/net/BtlComAccess.h"
#include "battle/net/PvpResultCom.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Int = GameBattle::eQuestInt;
using Scene = GameBattle::eReturnScene;
using Kind = eBattleKind;
using Unit = BtlCalcUnitData;
using Button = eUiBtnType;
constexpr auto EXIT = Button::Btn00, CONTINUE = Button::Btn01, ARROW_LEFT = Button::Btn02, ARROW_RIGHT = Button::Btn03;
enum { TITLE, COMP_MISSION_1, COMP_MISSION_TITLE = 4, WARNING, QUEST_TITLE, WARNING2 = 9 };  // the window's texts

BtlCalcSetting& Setting() { return *SceneBtl::CalcMain()->m_BattleMain->m_Setting; }
int32_t BattleKind() { return SceneBtl::CalcMain()->GetBattleKind(); }
const Unit* UnitOf(int32_t pos) { return SceneBtl::CalcMain()->m_BattleMain->Unit(0, pos).m_UnitData; }
bool IsBoardEvent() { return GameBattle::m_QuestListInt[Int::RETURN_SCENE] == Scene::CIRCLING_EVENT; }
bool IsBetweenPlayers() { return BattleKind() == Kind::PvP || BattleKind() == Kind::SCOUT_ARENA; }
bool IsAIMode() { return GameBattle::PvPBattleData && GameBattle::PvPBattleData->isAIMode; }
}  // namespace

// --- Steps

void BtlPauseMain::ContMain() {
    if (!SceneBtl::CalcMain()) return;
    ContStepMain();
    ContStep();
    if (m_StepMain != eStepMain::FINISH_ALL) GameBattle::m_BtlSleepFg = false;
}

void BtlPauseMain::ContStep() {
    using Step = eStepMain;
    switch (m_StepMain) {
        case Step::INIT_START:
            m_FinishAnimFg = m_ContinueReq = m_RetireReq = false;
            return SetStepMainNext();
        case Step::CONT_WAIT_MENU:
            if (m_ContinueReq)
                SetStepMainReq(Step::CONT_WAIT_ERASE);
            else if (m_RetireReq)
                SetStepMainReq(IsBoardEvent()                      ? Step::CONT_WAIT_ACCESS_EV1
                               : BattleKind() == Kind::PvP         ? Step::CONT_WAIT_ACCESS_PVP
                               : BattleKind() == Kind::SCOUT_ARENA ? Step::CONT_WAIT_ACCESS_SCOUT_ARENA
                                                                   : Step::CONT_WAIT_ERASE);
            return;
        case Step::CONT_WAIT_ACCESS_EV1:
        case Step::CONT_WAIT_ACCESS_PVP:
        case Step::CONT_WAIT_ACCESS_SCOUT_ARENA:
            if (First())
                m_StepAccess = eStepAccessEv1::REQUEST;
            else if (m_StepAccess == eStepAccessEv1::FINISH)
                SetStepMainReq(Step::CONT_WAIT_ERASE);
            return;
        case Step::CONT_WAIT_ERASE:
            if (m_FinishAnimFg) SetStepMainReq(Step::FINISH_ALL);
            return;
        default:
            return SetStepReleaseReq();
    }
}

// --- Layouts

BtlResUiPauseMain::BtlResUiPauseMain() = default;
BtlResUiPauseMain::~BtlResUiPauseMain() = default;

void BtlResUiPauseMain::ContInitLayout() {
    bool helper = GameBattle::GetFriendParam(false).m_ReserveUserId > 0;
    m_UiObject = Load("btl_win/root_btl_win");
    m_UiSubObject = Load(helper ? "btl_win/sub_btl_win_skill_1" : "btl_win/sub_btl_win_skill_0");
    for (size_t i = 0; i < m_UiSkillObject.size(); i++) {
        m_UiSkillObject[i] = Load("btl_win/sub_btl_win_skill_dtl");
        if (!UnitOf(static_cast<int32_t>(i))) continue;
        m_CardIObject[i] = New<CardILayout>();
        m_CardIObject[i]->SetLayout();
    }
}

bool BtlResUiPauseMain::ChkCards() {
    return std::ranges::all_of(m_CardIObject, [](auto& card) { return !card || card->GetIsReadyLayout(); });
}

void BtlResUiPauseMain::Destroy() {
    UtilGame::SafeReleaseArray(m_CardIObject);
    BtlScreenRes::Destroy();
}

// --- Form

BtlFormUiPauseMain::BtlFormUiPauseMain(Ptr<BtlPauseMain> steps, Ptr<BtlResUiPauseMain> res)
    : m_PauseMain(steps), m_ResUiPauseMain(res) {}

void BtlFormUiPauseMain::ContInitStart() {
    auto& window = *m_ResUiPauseMain->m_UiObject;
    window.SetInOutLayer("root_btl_win_set_btl_win");
    window.SetAddLayout("sub_btl_win_skill", m_ResUiPauseMain->m_UiSubObject);
    window.SetInOutAnimInReq();
    window.SetSibilingLayerAnime("sw_anim_m_unit_arrow_con_btn_03", "logo_act", "loen_act", true);
    m_MenuButton->AddButton(&window, {}, [this](auto*, const UiButtonAnimeEventArgs& args) { OnButton(args.btnType); },
                            {});
    for (Button arrow : {ARROW_LEFT, ARROW_RIGHT})  // the looping layer draws them
        if (auto* button = window.GetButton(arrow)) button->SetOnClickSeReq(eSeSys::WINDOW_CHANGE);
    window.SetBtnText(EXIT, UiMes(IsBoardEvent() ? ui_ToMap : ui_PauseGiveUp));
    window.SetBtnText(CONTINUE, UiMes(ui_PauseGoOn));
    InitUnits();
    InitTexts();
    InitMissions();
    InitLeaderAbilities();
    SetPageDispStart();
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetActive(true);
}

void BtlFormUiPauseMain::InitUnits() {
    for (int32_t i = 0; i < 5; i++) {
        auto* unit = UnitOf(i);
        auto* card = m_ResUiPauseMain->m_CardIObject[i].Get();
        if (!unit || !card) continue;
        auto& row = *m_ResUiPauseMain->m_UiSkillObject[i];
        m_ResUiPauseMain->m_UiObject->SetAddView(&row, "sw_set_btl_win1_2_sub_btl_win_skill_dtl_" + ToText(i + 1));
        int32_t id = unit->GetParam(Unit::DATA_ID, true);
        if (unit->m_DbId >= 0) {
            card->SetUnitDbid(unit->m_DbId);
        } else if (id >= 0) {
            card->SetExSkillStatus(BtlCalcUnitDataUtil::ConvertExSkillStateToCardILayoutStatus(unit->m_ExSkillState));
            card->SetUnitId(id);
        }
        card->SetPicture();
        row.SetAddLayout("res_card_i", card->RootLayout());
    }
}

void BtlFormUiPauseMain::InitTexts() {
    auto& window = *m_ResUiPauseMain->m_UiObject;
    int32_t kind = BattleKind();
    const auto& ints = GameBattle::m_QuestListInt;
    window.SetText(TITLE, ComMes(common_Pause));
    window.SetText(COMP_MISSION_TITLE, ComMes(common_BattleGoal));

    // What giving up costs: one line above, or one below.
    struct Line {
        int32_t above = 0, below = 0;
    };
    Line line = IsBoardEvent()                                                                            ? Line{2222}
                : kind == Kind::RAID                                                                      ? Line{853}
                : ints[Int::QUEST_TYPE] == eQuestType::HIGH_LEVEL_QUEST && ints[Int::CONTINUE_COUNT] == 0 ? Line{0, 852}
                : IsBetweenPlayers() && IsAIMode()                                                        ? Line{}
                : IsBetweenPlayers()                                                                      ? Line{2505}
                : kind == Kind::GVG && GameBattle::m_GvGAIBattle                                          ? Line{2715}
                                                                                                          : Line{852};
    window.SetText(WARNING, line.above ? ComMes(line.above) : "");
    window.SetText(WARNING2, line.below ? ComMes(line.below) : "");

    const auto &name1 = Setting().m_QuestName1, &name2 = Setting().m_QuestName2;
    bool first = kind == Kind::RAID || kind == Kind::DISPATCH || kind == Kind::DUNGEON;
    window.SetText(QUEST_TITLE, first                             ? name1
                                : kind == Kind::QUEST             ? name1 + "  " + name2
                                : kind == Kind::TOWER             ? name2
                                : kind == Kind::PvP && IsAIMode() ? ComMes(common_Arena)
                                                                  : "");
}

void BtlFormUiPauseMain::InitMissions() {
    auto& window = *m_ResUiPauseMain->m_UiObject;
    const auto& missions = Setting().m_CompMissionList;
    for (int32_t i = 0; i < static_cast<int32_t>(missions.size()); i++) {
        const auto& mission = missions[i];
        std::string orb = "img_c_parts_orb_" + ToText(i + 1);
        window.SetLayerDisp(orb, true, false);
        bool used = mission.m_MissionId > 0;
        if (used) window.SetTextureSlice(orb, mission.m_ClearFg ? "img_c_parts_orb_00" : "img_c_parts_orb_01");
        window.SetText(COMP_MISSION_1 + i,
                       used ? GameParam::GetQuestMissionText(mission.m_MissionId, mission.m_MissionValue, true)
                            : ComMes(common_BattleResultMissionNone));
    }
}

void BtlFormUiPauseMain::InitLeaderAbilities() {
    auto& box = *m_ResUiPauseMain->m_UiSubObject;
    bool helper = GameBattle::GetFriendParam(false).m_CharaId >= 0;
    for (int32_t i : {0, 1}) {
        auto* unit = i == 0 ? UnitOf(0) : helper ? UnitOf(4) : nullptr;
        int32_t id = unit ? unit->GetParam(Unit::LEADER_SKILL_A_ID, true) : 0;
        const auto* ability = id > 0 ? GameParam::GetLeaderAbilityFromDataIdOrNull(id) : nullptr;
        if (i == 1 && GameBattle::GetFriendParam(false).m_ReserveUserId < 1) return;  // the box has no place for one
        box.SetLayerDisp("sw_set_btl_win_img_c_parts_leader_" + ToText(i), ability);
        int32_t text = 6 + 3 * i;
        box.SetText(text, ability ? ComMes(858 + i) : "");
        box.SetText(text + 1, ability ? ability->GetName() : "");
        box.SetText(
            text + 2,
            ability ? ability->GetContentTextwithLengthCut(unit->GetParam(Unit::LEADER_SKILL_A_LEVEL, true), 20) : "");
    }
}

void BtlFormUiPauseMain::SetPageDispStart() {
    auto& window = *m_ResUiPauseMain->m_UiObject;
    bool missions = m_DispPageNo == ePageType::MISSION, heat = m_DispPageNo == ePageType::HEAT_ACTION;
    window.SetLayerDisp("sw_set_btl_win_sw_set_btl_win1_1", missions);
    window.SetLayerDisp("sw_set_btl_win_sw_set_btl_win1_2", !missions);
    if (missions) return;
    window.SetLayerDisp("sw_set_btl_win1_2_img_mw_status_dtl_03", heat);
    window.SetLayerDisp("sw_set_btl_win1_2_img_mw_status_dtl_04", !heat);
    for (int32_t i = 0; i < 5; i++) {
        auto* unit = UnitOf(i);
        if (!unit || unit->GetParam(Unit::DATA_ID, true) < 0) continue;
        auto& row = *m_ResUiPauseMain->m_UiSkillObject[i];
        int32_t id = heat ? unit->GetHeatActionSkillId(false) : unit->GetParam(Unit::SKILL_ATTACK_ID, true),
                level = heat ? unit->GetHeatActionSkillLevel(false) : unit->GetParam(Unit::SKILL_ATTACK_LEVEL, true);
        const auto* skill = id > 0 ? GameParam::GetSkillFromDataIdOrNull(id) : nullptr;
        row.SetLayerDisp("res_ha_0001_layer", skill);
        row.SetText(0, skill ? skill->GetName() : "");
        row.SetText(1, skill ? skill->GetContentText(level) : "");
        row.SetText(2, skill && heat ? ToText(-skill->GetParam(ParamSkill::HEAT_GAUGE) / 100) : "");
        if (skill) LayoutCache::GetIconSkill(skill->GetIconNo(), row.GetRawImageEx("img_c_parts_ico_ha_01", "layer"));
    }
}

void BtlFormUiPauseMain::ContForm() {
    using Step = BtlPauseMain::eStepMain;
    auto& steps = *m_PauseMain;
    auto& window = *m_ResUiPauseMain->m_UiObject;
    if (m_RetireDialogFg) return window.SetRaycastTargetTempOff();
    window.SetRaycastTargetTempRecover();
    if (steps.m_StepMain == Step::CONT_WAIT_MENU) {
        auto* input = ComInput::Instance();
        if (input && input->ChkAndroidBackKey()) steps.SetContinueReq();
        if (m_DispPageNo != m_DispPageNoReq) {
            m_DispPageNo = m_DispPageNoReq;
            SetPageDispStart();
        }
    } else if (steps.m_StepMain == Step::CONT_WAIT_ACCESS_EV1) {
        window.SetButtonTouchEnableTempOff();
    } else if (steps.m_StepMain == Step::CONT_WAIT_ERASE) {
        if (steps.First())
            window.SetInOutAnimOutReq();
        else if (!window.ChkInOutAnimPlayingAll())
            steps.SetFinishAnim();
    }
}

void BtlFormUiPauseMain::OnButton(int32_t type) {
    if (m_PauseMain->m_ContinueReq || m_PauseMain->m_RetireReq || m_RetireDialogFg) return;
    constexpr int32_t pages = ePageType::NUM;
    if (type == EXIT)
        OnExit();
    else if (type == CONTINUE || type == Button::Close)
        m_PauseMain->SetContinueReq();
    else if (type == ARROW_LEFT)
        m_DispPageNoReq = (m_DispPageNoReq + pages - 1) % pages;
    else if (type == ARROW_RIGHT)
        m_DispPageNoReq = (m_DispPageNoReq + 1) % pages;
}

void BtlFormUiPauseMain::OnExit() {
    bool ownGuild = BattleKind() == Kind::GVG && GameBattle::m_GvGAIBattle;
    if (!IsBoardEvent() && (ownGuild || (IsBetweenPlayers() && IsAIMode()))) {
        if (ownGuild) GameBattle::m_GvGAIBattleRetire = true;
        return m_PauseMain->SetRetireReq();
    }
    m_RetireDialogFg = true;
    const int32_t question = IsBoardEvent() ? 2221 : IsBetweenPlayers() ? 2506 : 784;
    Ask({.text = ComMes(question)}, this, [this](Button answer) {
        m_RetireDialogFg = false;
        if (answer == Button::Yes) m_PauseMain->SetRetireReq();
    });
}

// --- Menu

BtlMenuPauseMain::~BtlMenuPauseMain() = default;

void BtlMenuPauseMain::ContUpdate() {
    if (m_Steps->UpdateMain()) {
        m_FinishFg = true;
        MenuMan::MenuStackPop();
        auto* calc = SceneBtl::CalcMain();
        if (!calc) return;
        if (m_Steps->m_ContinueReq) return calc->SetContinueAfterPause();
        GameBattle::m_QuestListInt[Int::THEATER_SKIP_FG] = 1;
        GameBattle::m_BtlAutoRepeatFg = false;  // or the next quest would repeat itself
        return calc->SetRetireAfterPause();
    }
    ContAccess();
}

void BtlMenuPauseMain::ContAccess() {
    using Access = BtlPauseMain::eStepAccessEv1;
    auto& step = m_Steps->m_StepAccess;
    if (step == Access::REQUEST) {
        if (IsBoardEvent()) {
            m_EndAccess = ComCreate<BtlComEndAccess>();
        } else {
            SceneBtl::CalcMain()->SetResultData(eBattleResult::PVP_RETIRE);
            if (BattleKind() == Kind::SCOUT_ARENA)
                m_EndAccess = ComCreate<ScoutArenaResultCom>();
            else if (!IsAIMode())
                m_EndAccess = ComCreate<PvpResultCom>();
        }
        step = m_EndAccess ? Access::CONT_WAIT_ACCESS : Access::FINISH;
    } else if (step == Access::CONT_WAIT_ACCESS && m_EndAccess->IsReady()) {
        step = Access::FINISH;
    }
}
