// The result board's set-up, the player's experience and the units' bonds.
#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcUnitData.h"
#include "battle/effect/BtlSound.h"
#include "battle/menu/BtlResultBoard.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/scene/BtlMenuMain.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiKizunaDialog.h"

namespace {
using Int = GameBattle::eQuestInt;
using Scene = GameBattle::eReturnScene;
using Other = BtlOtherData;
using Unit = BtlCalcUnitData;
auto& Ints = GameBattle::m_QuestListInt;
enum {
    GET_FUNDS = 7,
    BEFORE_PLAYER_LV,
    GET_EXP,
    NEXT_EXP = 11,
    SALON2 = 13,
    SKIP_CAPTION,
    PLAYER_EXP_REST,
    HEADER_REWARD = 20
};
enum { NAME, BEFORE_LEVEL, AFTER_LEVEL };  // of a unit panel
constexpr auto LVUP_TITLE = "root_m_result_lvup_img_result_lvup_title",
               EXP_GAUGE = "sw_anim_gauge_pl_exp_img_result_exp_g_base",
               KIZUNA_GAUGE = "sw_anim_gauge_unit_exp_img_result_panel_g_bar_1",
               MARK = "sw_anim_m_result_kizuna_img_m_result_kizuna_01_00";

BtlCalcMain& Calc() { return *SceneBtl::CalcMain(); }
BtlCalcSetting& Setting() { return *Calc().m_BattleMain->m_Setting; }
const Unit* UnitOf(int32_t pos) { return Calc().m_BattleMain->Unit(0, pos).m_UnitData; }
const ParamChara* CharaOf(int32_t pos) { return UnitOf(pos) ? UnitOf(pos)->Chara() : nullptr; }
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
std::string Boosted(const std::string& text, bool boosted) {
    return boosted ? ComMes(common_BoostTextColor, {text}) : text;
}
}  // namespace

void BtlFormUiResultBoardMain::ContInitStart() {
    const auto& setting = Setting();
    auto& res = *m_ResUiResultBoardMain;
    auto& right = Ui(Layout::CR);
    m_RewardBoostFg = setting.m_ResultRewardCountUpFg || setting.m_ResultRewardRateUpFg;
    SetLayoutAnimeAll("s_00", "s_00");
    Ui(Layout::BC).SetLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
    InitButtons();
    right.SetLayerDisp("sw_set_m_result_get_anim_logo_lv_up", false);
    Ui(Layout::TL).SetLayerDisp("img_result_titletxt_pvp", false, false);
    InitUnitPanels();
    ContInitRewardItem();
    res.m_UiLvupObject->SetActive(false);
    InitBoostBadges();
    right.SetText(SALON2, "");
    SetRepeatBadge();
    InitTexts();
    ContPlayerExpUpdate();
    m_MissionCompFg = true;
    for (int32_t i = 0; i < static_cast<int32_t>(setting.m_CompMissionList.size()); i++)
        m_MissionCompFg &= ContInitCompleteMission(i);
    ContInitFirstOrCompReward(BtlResUiResultBoardMain::eCompItem::FIRST_CLEAR);
    ContInitFirstOrCompReward(BtlResUiResultBoardMain::eCompItem::COMPLETION);
    Ui(Layout::BC).SetLayerDisp("root_m_result_unit_bc_anim_c_win_close", false);
    for (int32_t i = 0; i < Layout::NUM; i++) {
        Ui(i).SetCanvasType(GameUiObject::eCanvasType::TOP);
        Ui(i).SetActive(true);
    }
    right.SetLayerDisp("root_m_result_unit_cr_set_m_result_skip", false);
    right.SetText(SKIP_CAPTION, ComMes(common_BattleResultSkipCheckBox));
    ContSkipCheckBoxUpdate();
    InitExitKinds();
}

void BtlFormUiResultBoardMain::InitUnitPanels() {
    auto& res = *m_ResUiResultBoardMain;
    for (int32_t i = 0; i < UNIT_NUM; i++) {
        auto& panel = *res.m_UiCharaObject[i];
        Ui(Layout::CR).SetAddView(&panel, "root_m_result_unit_cr_m_result_unit_" + ToText(i + 1));
        auto* unit = UnitOf(i);
        panel.SetActive(unit);
        if (!unit) continue;
        panel.SetText(NAME, unit->m_CharaName);
        panel.SetText(BEFORE_LEVEL, ComMes(common_BattleResultLevel, {unit->GetParam(Unit::LEVEL, true)}));
        panel.SetLayerDisp("sub_m_result_unit_anim_logo_lv_up", false);
        panel.SetLayerAnime("sw_anim_m_result_change_set_m_result_kizuna", "e_00", "e_00", false);
        panel.SetAddView(res.m_CardIObject[i]->RootLayout(), "sw_set_res_card_i_res_card_i");
        bool mvp = i == Calc().m_MvpUnitPos;
        panel.SetLayerDisp("sub_m_result_unit_anim_m_result_mvp", mvp);
        if (!mvp) continue;
        constexpr auto light = "sw_anim_m_result_mvp_img_result_mvp_01";
        panel.SetLayerAnime(light, "s_00", "e_00", false);
        panel.SetLayerNextAnime(light, "s_01", "e_01", true);
    }
    ContUnitKizunaGaugeUpdate(true);
}

void BtlFormUiResultBoardMain::InitBoostBadges() {
    const auto& setting = Setting();
    auto& badges = m_ResUiResultBoardMain->m_UiBoostObject;
    for (size_t i = 0; i < badges.size(); i++) {
        auto& badge = *badges[i];
        if (m_StepMain == eStepForm::INIT_START) {
            if (i < 3)
                Ui(Layout::CR).SetAddLayout("c_parts_boost_s_0" + ToText(i + 1), &badge);
            else
                m_ResUiResultBoardMain->m_UiCharaObject[i - 3]->SetAddView(&badge, "sub_m_result_unit_c_parts_boost_s");
        }
        bool shown = i == 0   ? setting.m_ResultPlayerExpUpFg
                     : i == 1 ? setting.m_ResultFundUpFg
                     : i == 2 ? m_RewardBoostFg
                              : setting.m_ResultKizunaExpUpFg;
        badge.SetActive(shown);
        if (shown) badge.SetLayerAnime("sub_c_parts_boost_s_img_c_parts_boost_s_ef", "s_00", "e_00", true);
    }
}

void BtlFormUiResultBoardMain::InitTexts() {
    const auto& setting = Setting();
    const auto& status = BtlResultBoard::Status();
    auto& right = Ui(Layout::CR);
    for (int32_t i = 0; i < 4; i++) {
        right.SetText(HEADER_REWARD + i, ComMes(2364 + i));
        right.SetTextBestFit(HEADER_REWARD + i, true);
    }
    Ui(Layout::TC)
        .SetText(1, "<size=28>" + setting.m_QuestName1 + "   </size><size=32>" + setting.m_QuestName2 + "</size>");
    right.SetText(GET_FUNDS, Boosted(Comma(status.m_GetFunds), setting.m_ResultFundUpFg));
    right.SetText(GET_EXP,
                  Boosted(Comma(status.m_GetPlayerExp), setting.m_ResultPlayerExpUpFg || setting.VipPlayerExpUpFlg));
}

// What the board offers besides leaving. Quests after which the home screen has to explain something offer nothing.
void BtlFormUiResultBoardMain::InitExitKinds() {
    using Tuto = GameTuto::eTutoDef;
    int32_t scene = Ints[Int::RETURN_SCENE];
    auto is = [](int32_t slot) { return Ints[Int::QUEST_ID] == GameParam::GetBtlOtherData(slot); };
    bool first = BtlResultBoard::CheckQuestFirstClear();
    auto* tuto = GameTuto::Instance();
    auto due = [&](int32_t id) { return first || (tuto && !tuto->ChkClear(id)); };
    m_NextReplayPosiFg = m_OkButtonFg = false;
    if (scene == Scene::HOME) m_OkButtonFg = is(Other::TUTO_RESULT_HOME_1_2) && due(Tuto::STEP_TUTO_FLAG004);
    if (scene == Scene::STORY) {
        constexpr std::pair<int32_t, int32_t> explained[] = {{Other::TUTO_RESULT_HOME_1_2, Tuto::STEP_TUTO_FLAG004},
                                                             {Other::TUTO_RESULT_HOME_2_1, Tuto::STEP_TUTO_FLAG108},
                                                             {Other::TUTO_RESULT_HOME_2_3, Tuto::STEP_TUTO_FLAG104},
                                                             {Other::TUTO_RESULT_HOME_2_4, Tuto::STEP_TUTO_FLAG107}};
        for (auto [quest, id] : explained) m_OkButtonFg |= is(quest) && due(id);
        m_OkButtonFg |= is(Other::TUTO_RESULT_HOME_1_4) && tuto && !tuto->Chk_LegionTutorialClear();
        for (int32_t quest : {Other::DISPATCH_STOAR_QUEST_ID2, Other::DISPATCH_STOAR_QUEST_ID3,
                              Other::DISPATCH_STOAR_QUEST_ID4, Other::QUEST_HARD_MODE_QUEST_ID})
            m_OkButtonFg |= first && is(quest);
    }
    if (m_OkButtonFg) return;
    switch (scene) {
        case Scene::RAID:
        case Scene::STORY:
        case Scene::CHARACTER:
        case Scene::EVENT:
        case Scene::SUB:
        case Scene::LIMITED_EVENT:
        case Scene::HIGH_LEVEL_QUEST:
        case Scene::VASK_STORY:
        case Scene::GOLD_STORY:
            m_NextReplayPosiFg = true;
            return;
        case Scene::LIMITED_QUEST:
            m_NextReplayPosiFg =
                GameBattle::m_QuestRestNum < 0 || GameBattle::m_QuestRestNum > Ints[Int::RETRY_QUEST_NUM] + 1;
            return;
        case Scene::CIRCLING_EVENT:
            m_OkButtonFg = true;
            return;
        default:
            return;
    }
}

// --- The player's experience

void BtlFormUiResultBoardMain::ContPlayerExpUpdate() {
    constexpr int64_t REST_MAX = 9999999999;
    auto& object = Ui(Layout::CR);
    int32_t won = BtlResultBoard::Status().m_GetPlayerExp, levelOld = Calc().m_PlayerLevelOld,
            levelMax = GameParam::m_PlayerLevelMax;
    bool moves = false;
    if (levelOld < levelMax) {
        int32_t exp = GameUser::m_UserExp;
        if (m_PlayerExpPer < 1) exp += static_cast<int32_t>(static_cast<double>(won) * m_PlayerExpPer) - won;
        int32_t level = 0;
        float part = 0;
        GameParam::GetPlayerLevelPerFromExp(level, part, exp);
        if (m_DispPlayerLevel < 0) m_DispPlayerLevel = level;
        int32_t next = GameParam::GetPlayerLevelExp(level + 1), rest = next - exp;
        object.SetText(NEXT_EXP, Comma(next < 1 ? 0 : rest));
        if (rest < 0) rest = 0, part = 1;
        object.SetSibilingLayerAnimeLabelPer(EXP_GAUGE, "s_00", "e_00", part);
        if (level > m_DispPlayerLevel) {
            if (m_PlayerLvlFirst < 0) m_PlayerLvlFirst = m_DispPlayerLevel;
            m_PlayerLvlOld = m_PlayerLvlFirst;
            m_DispPlayerLevel = level;
            object.SetLayerDisp("sw_set_m_result_get_anim_logo_lv_up", true);
            object.SetLayerAnime("sw_anim_logo_lv_up_img_result_logo_lv_up", "s_00", "e_00", false);
            InitPlayerLevelUp(level);
        }
        object.SetText(BEFORE_PLAYER_LV,
                       ComMes(m_PlayerLvlFirst < 0 ? common_BattleResultLevel : common_BattleResultAfterLevel,
                              {m_DispPlayerLevel}));
        object.SetText(PLAYER_EXP_REST,
                       m_DispPlayerLevel >= levelMax
                           ? ""
                           : ComMes(common_BattleResultExpRest, {UtilGame::GetNumberMsgCommaPlus(rest, REST_MAX)}));
        moves = won > 0;
    } else {
        object.SetText(NEXT_EXP, "");
        object.SetText(GET_EXP, "");
        object.SetText(PLAYER_EXP_REST, "");
        object.SetSibilingLayerAnimeLabelPer(EXP_GAUGE, "s_00", "e_00", 1);
        object.SetText(BEFORE_PLAYER_LV, ComMes(common_BattleResultLevel, {levelOld}));
    }
    if (m_StepMain != eStepForm::INIT_START)
        SetGaugeSe(m_PlayerExpSeFg, moves && m_PlayerExpPer > 0, m_PlayerExpPer >= 1 || m_DispPlayerLevel >= levelMax);
}

void BtlFormUiResultBoardMain::SetGaugeSe(int32_t& playing, bool moves, bool ends) {
    auto* sound = GameSound::Instance();
    if (ends) {
        if (playing >= 0) sound->StopSeSysLoop(playing);
        playing = eGaugeSe::STOPPED;
    } else if (moves && playing == eGaugeSe::NONE) {
        playing = sound->PlaySeSysLoop(eSeSys::GAUGE_UP);
    }
}

void BtlFormUiResultBoardMain::InitPlayerLevelUp(int32_t level) {
    enum { STAMINA = 1, GVG_COST };  // of a level's row
    auto& window = *m_ResUiResultBoardMain->m_UiLvupObject;
    auto grown = [&](int32_t item) {
        return GameParam::GetPlayerLevelParam(level, item) - GameParam::GetPlayerLevelParam(m_PlayerLvlFirst, item);
    };
    SetLevelDigits(std::min(level, 999));
    int32_t stamina = GameUser::m_MaxStamina, bp = GameUser::m_MaxBP;
    window.SetText(0, ComMes(common_BattleResultPlayerLvlUpDialog1,
                             {stamina - grown(STAMINA), stamina, bp - grown(GVG_COST), bp}));
    window.SetText(1, ComMes(common_BattleResultPlayerLvlUpDialog2));
}

void BtlFormUiResultBoardMain::SetLevelDigits(int32_t level) {
    constexpr const char* places[3][3] = {{"0"}, {"1_10", "1_01"}, {"2_100", "2_010", "2_001"}};
    auto& window = *m_ResUiResultBoardMain->m_UiLvupObject;
    std::string digits = ToText(level);
    for (const char* parent : {"img_result_lvup_lv", "img_result_lvup_lv_ef"}) {
        for (size_t count = 0; count < 3; count++) {
            for (size_t i = 0; i <= count; i++) {
                std::string place = "img_result_lvup_lv_suji_" + std::string(places[count][i]);
                bool used = count + 1 == digits.size();
                window.SetLayerDisp("sw_set_m_result_lvup_lv_" + place, used, true,
                                    "root_m_result_lvup_" + std::string(parent));
                if (used) window.SetTextureSlice(place, "img_result_lvup_lv_suji_" + digits.substr(i, 1), parent);
            }
        }
    }
}

// True while the window is there.
bool BtlFormUiResultBoardMain::ContPlayerLevelUpDisp() {
    auto& window = *m_ResUiResultBoardMain->m_UiLvupObject;
    if (m_PlayerLvlOld >= 0) {
        if (m_StepMainSec <= PLAYER_EXP_END_SEC) return false;
        window.SetActive(true);
        window.SetLayerAnime(LVUP_TITLE, "s_00", "e_00", false);
        Calc().m_Sound->SetPlaySe(eSeBattle::UI_BATTLE_START);
        m_SecPlayerLvlDisp = 0;
        m_PlayerLvupNextReq = false;
        m_PlayerLvlOld = ePlayerLvup::OPEN;
        return true;
    }
    if (m_PlayerLvlOld == ePlayerLvup::NONE) return false;
    if (window.ChkLayerAnimePlaying(LVUP_TITLE)) return true;
    if (m_PlayerLvlOld == ePlayerLvup::CLOSING) {
        m_PlayerLvlOld = ePlayerLvup::NONE;
        window.SetActive(false);
        return false;
    }
    m_SecPlayerLvlDisp += GameUpdate::GetFrameSec();
    if (m_SecPlayerLvlDisp <= PLAYER_LVLUP_DIALOG_SEC) return true;
    auto* input = ComInput::Instance();
    if (input && input->ChkAndroidBackKey()) m_PlayerLvupNextReq = true;
    if (!m_PlayerLvupNextReq && !GameBattle::m_BtlAutoRepeatFg) return true;
    window.SetLayerAnime(LVUP_TITLE, "s_02", "e_02", false);
    m_PlayerLvlOld = ePlayerLvup::CLOSING;
    return true;
}

// --- Bonds

// True when a gauge moves.
bool BtlFormUiResultBoardMain::ContUnitKizunaGaugeUpdate(bool init) {
    bool moves = false;
    for (int32_t i = 0; i < UNIT_NUM; i++) {
        auto* chara = CharaOf(i);
        auto* person = chara ? chara->GetPerson() : nullptr;
        if (!person) continue;
        auto& bond = m_Kizuna[i];
        auto& panel = *m_ResUiResultBoardMain->m_UiCharaObject[i];
        if (init) {
            int32_t level = 0;
            std::string reward;
            person->GetKizunaLevelUpAccess(level, bond.levelMax, bond.pointNew, bond.pointOld, reward);
            if (bond.pointOld < 0) bond.pointOld = 0, bond.levelMax = ParamPerson::KIZUNA_LEVEL_MAX;
        }
        int32_t point = bond.pointOld + ToInt(static_cast<float>(bond.pointNew - bond.pointOld) * m_UnitExpPer);
        float reached = GameParam::GetBondLevelPerFromTotalPoint(point);
        bool full = reached >= static_cast<float>(bond.levelMax);
        int32_t level = full ? bond.levelMax : ToInt(reached), filled = -1;
        if (full && init) panel.SetLayerDisp("sw_anim_m_result_mvp_img_result_mvp_06", false);
        moves |= !full && bond.pointOld < bond.pointNew;
        if (!init && level > bond.level) bond.levelUp = true, filled = level - 1;
        if (init || filled >= 0) SetKizunaMarks(i, level, filled, init);
        bond.level = level;
        panel.SetText(AFTER_LEVEL, ComMes(common_KizunaBtlResult01, {level}));
        panel.SetSibilingLayerAnimeLabelPer(KIZUNA_GAUGE, "s_00", "e_00",
                                            full ? 1 : reached - static_cast<float>(level));
    }
    return moves;
}

void BtlFormUiResultBoardMain::SetKizunaMarks(int32_t unitPos, int32_t level, int32_t filled, bool init) {
    constexpr int32_t OWN_PICTURES = 3;
    auto& panel = *m_ResUiResultBoardMain->m_UiCharaObject[unitPos];
    for (int32_t i = 0; i < KIZUNA_MARK_NUM; i++) {
        std::string number = "0" + ToText(i), slot = "sw_set_m_result_kizuna_anim_m_result_kizuna_" + number;
        if (init) {
            panel.SetLayerDisp("sw_set_m_result_kizuna_img_m_result_kizuna_00_" + number, i < OWN_PICTURES);
            if (i < OWN_PICTURES)
                for (const char* part : {"img_m_result_kizuna_01_00", "img_m_result_kizuna_01_eff"})
                    panel.SetTextureSlice(part, "img_m_result_kizuna_0" + ToText(i + 1),
                                          "anim_m_result_kizuna_" + number);
        }
        const char* end = i < level ? "e_00" : "s_00";
        panel.SetLayerAnime(MARK, i == filled ? "s_00" : end, end, false, slot);
    }
}

// Tells one bond after the other; true when there is nothing (more) to tell.
bool BtlFormUiResultBoardMain::ContKizunaLevelUpUpdate() {
    auto& dialog = *m_ResUiResultBoardMain->m_KizunaDialog;
    auto due = [](const Kizuna& bond) { return bond.levelUp; };
    if (m_KizunaLevelUpNum < 0)
        m_KizunaLevelUpNum =
            GameBattle::m_BtlAutoRepeatFg ? 0 : static_cast<int32_t>(std::ranges::count_if(m_Kizuna, due));
    if (m_KizunaLevelUpNum == 0) return true;
    if (m_StepKizuna == eStepKizuna::START) {
        auto bond = std::ranges::find_if(m_Kizuna, due);
        auto pos = static_cast<int32_t>(bond - m_Kizuna.begin());
        bond->levelUp = false;
        Calc().m_KizunaLevelUpUnitPos = pos;
        const auto* chara = CharaOf(pos);
        dialog.SetDispDialog(UnitOf(pos)->GetParam(Unit::DATA_ID, true), bond->pointNew,
                             GameUiObject::eCanvasType::OVER,
                             chara->GetPerson()->GetParam(ParamPerson::QUEST_RELEASE_DIALOG_OFF) < 1);
        auto* models = Calc().m_MenuMain->m_ResModelMain->m_ModelCharaMain.Get();
        if (auto* model = models ? models->m_CharaUnit[0][pos].Get() : nullptr) model->m_RtKizunaPos = dialog.RtPos();
        Calc().SetPlayVoice(0, pos, dialog.UnitKizunaLevel() == 2 ? eVoice::TALK_KIZUNA1 : eVoice::TALK_KIZUNA2);
        m_StepKizuna = eStepKizuna::WAIT_LEVELUP;
        return false;
    }
    dialog.ContUpdate();
    if (!dialog.IsClose()) return false;
    m_StepKizuna = eStepKizuna::START;
    return --m_KizunaLevelUpNum == 0;
}
