#include "features/skills/soulboard/SoulBoardTopForm.h"

#include "assets/GameSound.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/ScrollArea.h"
#include "features/deck/EquipStackTypes.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/skills/soulboard/SoulBoardTreeCell.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/RenderTextureMan.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

namespace {
using Btn = eUiBtnType;
using Kind = SoulBoardPanels::Kind;
using Tab = eSBStausDispType;
using Skill = GameCardDataAdapter::SkillKind;
constexpr auto FIGURE = RenderTextureMan::TYPE::SOUL_BOARD;
constexpr float FILL_SECONDS = 0.3f;
constexpr int32_t OVER_FULL = 999, COUNT_TEXT = 60, VOICE_ID = 0;

ENUM(eSoulBoardText, PANEL_TITLE = 1, SKILL_LEVEL, MONEY, HP, ATK = 6, DEF = 8, SPD = 10, TOTAL_POWER = 29, CARD_NAME,
     LEVEL_TEXT = 34);
ENUM(eSoulBoardBtn, UNIT_CHANGE = Btn::Btn00, SKILL_CHANGE, SKILL_UNLOCK, ZBALL_UNLOCK, CARD_UNLOCK, LV_UP,
     UNIT_STATUS = Btn::Btn08, SKILL_DETAIL, DISP_CHANGE = Btn::Btn10, ABILITY_CHANGE);

// The texts of a skill: its name, its level, what it does; and the panels that raise it.
constexpr struct {
    Skill kind;
    int32_t name, level, words, panel;
} SKILL_ROWS[] = {{Skill::SKILLATTACK, 19, 18, 25, Kind::SKILL}, {Skill::HEATACTION, 21, 20, 26, Kind::HEAT},
                  {Skill::HEATACTIONB, 54, 56, 55, Kind::HEAT},  {Skill::ABILITYA, 39, 41, 40, Kind::PASIVE_1},
                  {Skill::ABILITYB, 42, 44, 43, Kind::PASIVE_2}, {Skill::ABILITYC, 45, 47, 46, Kind::PASIVE_3}};

constexpr struct {
    const char* layer;
    eSeSys sound;
} SHOWS[] = {{"lvup", eSeSys::LEVELUP},
             {"genkai", eSeSys::CHARA_GENKAI},
             {"kakusei", eSeSys::CHARA_KAKUSEI},
             {"skill", eSeSys::CHARA_SKILL_UP},
             {"heat", eSeSys::CHARA_SKILL_UP},
             {"ability", eSeSys::ABILITY1},
             {"level_break", eSeSys::CHARA_GENKAI}};

std::string OneLine(std::string text) {
    std::erase(text, '\n');
    return text;
}
std::string Plain(int64_t number, bool marked) { return marked ? ComMes(281, {number}) : ToText(number); }
// The ability that the how manyth awakening teaches; -1: none.
int32_t AbilityOfAwaking(const OwnerChara& unit, int32_t rank) {
    constexpr int32_t TEACHES_ABILITY = 5;
    const int32_t slot = GameParam::GetAwakeStrenghDataFromRarity(unit.GetMasterParam(ParamChara::RARITY), rank,
                                                                  GameParam::eAwakeStrenghtItem::STRENGHT_TYPE) -
                         TEACHES_ABILITY;
    return slot >= 0 && slot < 3 && unit.GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID) > 0 ? slot : -1;
}
GameUiObject& Shown(const Ptr<GameUiObject>& part) { return *part; }
}  // namespace

// --- The layouts

void SoulBoardTopRes::ContLoad() {
    m_Bg = CreateBackground(eCanvasType::BOTTOM);
    const auto ui = [this](const char* name, eCanvasType layer = eCanvasType::UI) {
        return CreateUI(std::string("Layout/m_soul/root_m_soul_") + name + "_layout_root", layer);
    };
    m_Board = ui("cc2", eCanvasType::BOTTOM);
    m_Mask = ui("ch_mask_bl");
    m_Status = ui("bl");
    m_Push = ui("br");
    m_Logo = ui("cc", eCanvasType::OVER);
    const auto make = [](auto& cards) {
        for (auto& card : cards) (card = New<CardItemLayout>())->SetLayout();
    };
    make(m_Materials);
    make(m_UiEquipObject);
    m_Gage = New<CardGageLayout>();
    m_Gage->SetLayout();
}

bool SoulBoardTopRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!m_ScrollList) {
        m_ScrollList =
            UiScrollList::Create(m_Board->UguiRuntime(), m_Board->UiBase()->ScrollSp(), UiScrollList::eDirection::H);
        const auto& value = MenuStackSoulBoardTopTypes::m_SBValue;
        m_ScrollList->Initialize<SoulBoardTreeCell>(1, 1, 0, 0, 0, 0, value ? value->m_CurUnitDbId : int64_t(-1));
    }
    return m_ScrollList->ContLoadMain() && m_Gage->GetIsReadyLayout();
}

void SoulBoardTopRes::Destroy() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    UtilGame::SafeReleaseArray(m_Materials);
    UtilGame::SafeReleaseArray(m_UiEquipObject);
    if (m_Gage) std::exchange(m_Gage, nullptr)->ReleaseLayout();
    HomeResBase::Destroy();
}

// --- The screen

SoulBoardTopForm::SoulBoardTopForm() = default;
SoulBoardTopForm::~SoulBoardTopForm() = default;

void SoulBoardTopForm::ContInitStart() {
    auto &status = *m_Res->m_Status, &mask = *m_Res->m_Mask;
    for (int32_t i = 0; i < SoulBoardTopRes::MATERIAL_NUM; ++i)
        status.SetAddLayout("res_card_item_0" + ToText(i), m_Res->m_Materials[static_cast<size_t>(i)]->RootLayout());
    for (int32_t i = 0; i < SoulBoardTopRes::EQUIP_NUM; ++i)
        mask.SetAddLayout("res_card_item_0" + ToText(i + 1), m_Res->m_UiEquipObject[size_t(i)]->RootLayout());
    for (auto [arrow, speed] : {std::pair(Btn::Btn12, -20.0f), {Btn::Btn13, 20.0f}}) {
        auto* button = m_Res->m_Board->GetButton(arrow);
        if (!button) continue;
        button->SetCallbackDown(Late(this, [this, speed = speed] { m_Res->m_ScrollList->AutoScroll(speed); }));
        const auto stop = Late(this, [this] { m_Res->m_ScrollList->EndAutoScroll(); });
        button->SetCallbackOnClick(stop);
        button->SetCallbackExit(stop);
    }
    mask.SetAddView(m_Res->m_Gage->RootLayout(), "sw_set_m_soul_win_bl_res_card_gage");
    m_Res->m_Gage->ShowEmpty();
    m_Res->m_Logo->SetActive(false);
    for (auto* part : {&status, &mask})
        part->SetButtonCallbackAll({}, Late(this, &SoulBoardTopForm::PressedStatus), {});
    if (auto* figure = mask.GetButton(Btn::Btn08)) {
        figure->SetDragKeepFlag(true);
        figure->SetCallbackUpdate(Late(this, &SoulBoardTopForm::HoldUnit));
    }
    if (auto* push = m_Res->m_Push->GetButton(Btn::Btn05)) {
        push->SetDragKeepFlag(true);
        push->SetOnClickSeReq(eSeSys::NO_SOUND);
        push->SetCallbackDown(Late(this, &SoulBoardTopForm::StartLevelUp));
    }
    m_Cell = As<SoulBoardTreeCell>(m_Res->m_ScrollList->Cells().front());
    m_Cell->SelectActionFun = Late(this, &SoulBoardTopForm::SelectedPanel);
    m_Cell->SideBtnFun = Late(this, [this](SoulBoardTreeCell::eSideBtn side) {
        using Side = SoulBoardTreeCell::eSideBtn;
        const auto& act = side == Side::EXTRA_ADD ? OnExtraAdd : side == Side::EXTRA_UP ? OnExtraUp : OnSkillLearn;
        if (act) act();
    });
    m_Res->m_ScrollList->SetItemList(
        1, [panels = &m_Panels](int32_t) -> ScrollValue { return panels; }, true);
    if (const OwnerChara* unit = m_Panels.Unit())
        m_Res->m_ScrollList->ScrollRect()->SetNormalizedPosition({m_Cell->PositionOf(unit->Level()), 1});
    SetUnit(true);
    m_InitForm = true;
}

void SoulBoardTopForm::ContWaitMain() {
    ContFigure();
    ContLevelUp();
    ContArrows();
}

// An arrow is there as long as more of the board is on its side.
void SoulBoardTopForm::ContArrows() {
    const float at = m_Res->m_ScrollList->ScrollRect()->NormalizedPosition().x;
    m_Res->m_Board->SetButtonVisible(Btn::Btn12, at > 0.01f);
    m_Res->m_Board->SetButtonVisible(Btn::Btn13, at < 0.99f);
}

void SoulBoardTopForm::ContRelease() {
    if (m_levelupSeNo > 0 && GameSound::Instance())
        GameSound::Instance()->StopSeSysLoop(std::exchange(m_levelupSeNo, 0));
    m_LevelUp.GiveBack();
    m_Cell = nullptr;
    if (auto figure = std::exchange(m_SpineObj, nullptr)) {
        figure->SetRelease();
        GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
    }
    HomeFormBase::ContRelease();
}

void SoulBoardTopForm::SetActive(bool active) {
    if (!m_Res || !m_Cell) return;
    for (auto* part : {&m_Res->m_Mask, &m_Res->m_Status, &m_Res->m_Push}) (*part)->SetRaycastTargetTemp(active);
    m_Cell->SetActive(active);
    m_Res->m_ScrollList->SetEnableScrollH(active);
}
void SoulBoardTopForm::SetDispActive(bool active) {
    if (!m_Res) return;
    for (auto* part : {&m_Res->m_Bg, &m_Res->m_Board, &m_Res->m_Mask, &m_Res->m_Status, &m_Res->m_Push})
        (*part)->SetActive(active);
    if (m_SpineObj) m_SpineObj->SetActiveFg(active);
}

void SoulBoardTopForm::StartAnim(eAnim anim) {
    if (!m_Res) return;
    const bool in = anim == eAnim::IN;
    for (auto [part, layer] : {std::pair(&m_Res->m_Board, "root_m_soul_cc2_set_m_soul_cc2"),
                               {&m_Res->m_Mask, "root_m_soul_ch_mask_bl_set_m_soul_ch"},
                               {&m_Res->m_Status, "root_m_soul_bl_set_m_soul_win_bl"},
                               {&m_Res->m_Push, "root_m_soul_br_set_m_soul_push"}}) {
        (*part)->SetInOutLayer(layer);
        (*part)->SetInOutAnimReq(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    }
}

void SoulBoardTopForm::StartAnime(eSoulBoardAnimeNo anime, std::function<void()> then) {
    if (anime < 0 || static_cast<size_t>(anime) >= std::size(SHOWS)) return;
    auto& logo = *m_Res->m_Logo;
    logo.SetActive(true);
    logo.SetSibilingLayerAnime(std::string("sw_anim_m_soul_logo_") + SHOWS[anime].layer + "_img_m_soul_bg_obi", "s_00",
                               "e_00", false, {}, Late(this, [this, then = std::move(then)] {
                                   m_Res->m_Logo->SetActive(false);
                                   if (then) then();
                               }));
    GameSound::Instance()->PlaySeSys(SHOWS[anime].sound);
    if (anime == eSoulBoardAnimeNo::AWAKE_UP) GameSound::Instance()->PlayVoice(eVoice::TALK_KAKUSEI, VOICE_ID);
    if (anime == eSoulBoardAnimeNo::LIMIT_BREAK || anime == eSoulBoardAnimeNo::LEVEL_LIMIT_BREAK)
        GameSound::Instance()->PlayVoice(eVoice::TALK_GENKAI, VOICE_ID);
    if (m_SpineObj && m_SpineIsPlaced) {
        m_SpineObj->SetAnimeType(GameUiSpine::eCharaAnimeType::ATTACK);
        m_SpineObj->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    }
}

void SoulBoardTopForm::PressedStatus(eUiBtnType type) {
    switch (static_cast<int32_t>(type)) {
        case eSoulBoardBtn::UNIT_CHANGE:
            if (OnChangeUnit) OnChangeUnit();
            return;
        case eSoulBoardBtn::SKILL_UNLOCK:
        case eSoulBoardBtn::ZBALL_UNLOCK:
        case eSoulBoardBtn::CARD_UNLOCK:
            if (OnOpenPanel) OnOpenPanel(type == Btn::Btn04);
            return;
        case eSoulBoardBtn::SKILL_DETAIL:
            return OpenUpSkillDetailWindow();
        case eSoulBoardBtn::DISP_CHANGE:
            m_DispType = Tab::PARAM;
            return ChangeDispLayer();
        case eSoulBoardBtn::SKILL_CHANGE:
            m_DispType = Tab::LEADER_SKILL;
            return ChangeDispLayer();
        case eSoulBoardBtn::ABILITY_CHANGE:
            m_DispType = Tab::ABILITY_SKILL;
            return ChangeDispLayer();
        default:
            return;
    }
}

void SoulBoardTopForm::HoldUnit(const UiButtonAnimeEventArgs& args) {
    auto* button = m_Res->m_Mask->GetButton(Btn::Btn08);
    const auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!update || !m_Res->m_Gage->Hold(button, update->Stat(), m_UiCardLongPressTimer)) return;
    m_Res->m_Gage->ShowEmpty();
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    window->Open(m_Panels.m_UnitDbId, MenuUiStatusUnit::eCanvasType::OVER);
    window->SetIsCloseUnitEditBtn(true);
}

// --- The character

void SoulBoardTopForm::SetUnit(bool isUpdataUnit) {
    const OwnerChara* unit = m_Panels.Unit();
    if (!unit || !m_Res || !m_Cell) return;
    if (isUpdataUnit) LoadFigure(*unit);
    SetUpStats(*unit);
    SetUpSkills(*unit);
    SetUpEquip(*unit);
    ChangeDispLayer();
    SetupSkillLvText();
    UpDataUnlockBtn();
}

void SoulBoardTopForm::LoadFigure(const OwnerChara& unit) {
    const int32_t number = unit.GetMasterParam()->GetSpineNo();
    if (m_SpineObj && number == m_SpineNo) return;
    if (auto before = std::exchange(m_SpineObj, nullptr)) before->SetRelease();
    std::string bundle, model;
    m_SpineNo = number, m_SpineIsPlaced = false;
    ParamChara::GetSpineNameFromSpineNo(bundle, model, number);
    m_SpineObj = New<GameUiSpine>(FIGURE);
    m_SpineObj->InitModelStartAssetbundle(model, bundle);
    m_SpineObj->SetLayer(m_Res->m_Mask->GetRawImageEx("m_soul_ch_dummy"));
    const ParamPerson* person = unit.GetMasterParam()->GetPerson();
    GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
    if (person && !person->GetVoiceFileName().empty())
        GameSound::Instance()->LoadVoice(person->GetVoiceFileName(), VOICE_ID);
}
void SoulBoardTopForm::ContFigure() {
    if (!m_SpineObj) return;
    m_SpineObj->ContMain();
    auto* places = RenderTextureMan::Instance();
    if (m_SpineIsPlaced || !m_SpineObj->IsReady() || !places) return;
    m_SpineIsPlaced = true;
    float x = 0, y = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(x, y, rotz, scale, speed, m_SpineNo, GameParamSpine::eKindType::BASE_FACE);
    const Vec4 place = places->EnableDrawRect(FIGURE);
    m_SpineObj->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    m_SpineObj->SetPos(place.x + place.w * x, place.y + place.w * y, place.z);
    m_SpineObj->SetScale(place.w * scale);
    m_SpineObj->SetRotZ(rotz);
    m_SpineObj->SetAnimeSpeed(speed);
}

SoulBoardTopForm::sStep SoulBoardTopForm::Coming(const OwnerChara& unit) const {
    using Gain = OwnerChara::eAjustKind;
    sStep step{unit.Level() + m_LevelUp.AddLevel(), unit.AwakeNum(), unit.LimitBreakNum(), Gain::NONE};
    const int32_t no = m_SelectSkillPanelNo, kind = no > 0 && !m_Panels.IsOpen(no) ? SoulBoardPanels::KindOf(no) : -1;
    if (kind == Kind::AWAKE) ++step.awake, step.gains = Gain::AWAKE;
    if (kind == Kind::LIMIT) ++step.limit, step.gains = Gain::LIMIT;
    if (kind == Kind::LEVEL_BREAK) ++step.level;
    return step;
}

void SoulBoardTopForm::SetUpStats(const OwnerChara& unit) {
    using Gain = OwnerChara::eAjustKind;
    auto& status = Shown(m_Res->m_Status);
    const sStep now{unit.Level(), unit.AwakeNum(), unit.LimitBreakNum(), Gain::NONE}, then = Coming(unit);
    const bool levels = then.level > now.level;
    status.SetText(eSoulBoardText::CARD_NAME, unit.GetMasterParam()->GetCardName());
    status.SetText(eSoulBoardText::LEVEL_TEXT, ComMes(1985, {Plain(then.level, levels), unit.LevelMax()}));
    const std::string power = UtilGame::GetNumberMsgComma(
        unit.GetBattlePower(then.level, true, then.gains, then.gains == Gain::AWAKE ? then.awake : then.limit));
    status.SetText(eSoulBoardText::TOTAL_POWER, levels || then.gains != Gain::NONE ? ComMes(281, {power}) : power);
    for (auto [text, stat] : {std::pair<int32_t, int32_t>(eSoulBoardText::HP, ParamChara::HP),
                              {eSoulBoardText::ATK, ParamChara::ATTACK},
                              {eSoulBoardText::DEF, ParamChara::DEFENSE},
                              {eSoulBoardText::SPD, ParamChara::ACT_GAUGE_SPEED}}) {
        const auto at = [&](const sStep& step) {
            return unit.GetParamAddLevel(stat, step.level, step.awake, step.limit, true, true);
        };
        const int32_t value = at(then), gain = value - at(now);
        status.SetText(text, Plain(value, gain > 0));
        status.SetText(text + 1, gain > 0 ? ComMes(223, {gain}) : std::string());
        status.SetLayerDisp("soul_pulse_" + ToText(text), gain > 0);
    }
    for (int32_t i = 0; i < 5; ++i)
        status.SetTextureSlice("img_m_soul_star_0" + ToText(i),
                               i < unit.AwakeNum() ? "img_m_soul_star_on" : "img_m_soul_star_off");
}

// As they are, or at the level that the chosen panel brings.
void SoulBoardTopForm::SetUpSkills(const OwnerChara& unit) {
    constexpr int32_t WORDS = 26;
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(m_Panels.m_UnitDbId);
    auto& status = Shown(m_Res->m_Status);
    const int32_t no = m_SelectSkillPanelNo, kind = no > 0 && !m_Panels.IsOpen(no) ? SoulBoardPanels::KindOf(no) : -1;
    for (auto& row : SKILL_ROWS) {
        const auto& skill = card->GetCardSkillData(row.kind, false);
        const int32_t ability = row.kind - Skill::ABILITYA;
        const bool has = skill.Id > 0, rises = row.panel == kind && has && (ability < 0 || skill.Level > 0);
        const int32_t level = rises ? m_Panels.GetSamePanelBtnCountNo(no) + 1 : skill.Level;
        const ParamSkill* master = rises && ability < 0 ? GameParam::GetSkillFromDataIdOrNull(skill.Id) : nullptr;
        std::string words = has ? skill.ContentText() : std::string();
        if (master) words = master->GetContentText(level);
        if (rises && ability >= 0) words = unit.GetAbilityContentText(ability, level);
        status.SetText(row.name, has ? skill.Name() : std::string());
        status.SetText(row.level, !has        ? std::string()
                                  : level < 1 ? ComMes(2002)
                                              : ComMes(222, {Plain(level, rises), skill.MaxLevel}));
        status.SetText(row.words, ParamAbility::GetContentTextwithLengthCut(OneLine(std::move(words)), WORDS));
    }
}

// --- Its equipment

void SoulBoardTopForm::SetUpEquip(const OwnerChara& unit) {
    for (int32_t i = 0; i < SoulBoardTopRes::EQUIP_NUM; ++i) {
        auto& slot = *m_Res->m_UiEquipObject[size_t(i)];
        const int64_t id = unit.UserEquipId()[size_t(i)];
        slot.SetEquipId(id);
        slot.SetTouchCharaStatusOpen(id > 0);
        slot.m_IndexNo = i;
        if (id == 0)
            slot.SetBtnAct(Late(this, &SoulBoardTopForm::OpenEquipChange));
        else
            slot.m_BtnTouchAct = {};
    }
}
void SoulBoardTopForm::OpenEquipChange(int32_t index) {
    using Change = MenuStackEquipChangeTypes;
    auto* tutorial = GameTuto::Instance();
    if (tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004)) return;
    if (!GameUser::EquipUnlockFlag()) return Tell(ComMes(378));
    SceneHome::Transition(
        SceneHome::SceneTab::SCENE_EQUIP_CHANGE,
        New<Change::sEquipChangeTransitionArgument>(Change::EquipChangeValue{m_Panels.m_UnitDbId, index}));
}

void SoulBoardTopForm::ChangeDispLayer() {
    auto& status = Shown(m_Res->m_Status);
    for (auto [layer, button, tab] : {std::tuple("set_m_soul_switch_01", Btn::Btn10, Tab::PARAM),
                                      {"set_m_soul_switch_02", Btn::Btn01, Tab::LEADER_SKILL},
                                      {"set_m_soul_switch_03", Btn::Btn11, Tab::ABILITY_SKILL}}) {
        status.SetLayerDisp(layer, tab == m_DispType);
        status.SetButtonEnableTouchAndGray(button, tab != m_DispType);
    }
}

// --- What the next step brings and costs

void SoulBoardTopForm::SetupSkillLvText() {
    const OwnerChara* unit = m_Panels.Unit();
    if (!unit) return;
    m_SelectSkillPanelNo < 0 ? SetUpLevelUpText(*unit) : SetUpPanelText(*unit);
}

void SoulBoardTopForm::SetUpLevelUpText(const OwnerChara& unit) {
    auto& status = Shown(m_Res->m_Status);
    const int32_t level = unit.Level() + m_LevelUp.AddLevel(), next = std::min(level + 1, unit.LevelMax());
    const auto cost = m_LevelUp.Next();
    status.SetTextureSlice("btn_m_soul_panel_01", "btn_m_soul_push_off");
    status.SetText(eSoulBoardText::PANEL_TITLE, ComMes(1987));
    const std::string levels = ComMes(1986, {level, next});
    status.SetText(eSoulBoardText::SKILL_LEVEL, levels);
    m_Res->m_Push->SetText(0, levels);
    for (int32_t i = 0; i < SoulBoardTopRes::MATERIAL_NUM; ++i) {
        const auto& [id, count] = cost.items[static_cast<size_t>(i)];
        SetUpMaterial(i, id, count);
    }
    SetUpMoney(cost.fullMoney, cost.money);
    m_Res->m_Push->SetButtonEnableTouchAndGray(Btn::Btn05, m_LevelUpStartAnim || m_LevelUp.CanAdd());
}

void SoulBoardTopForm::SetUpPanelText(const OwnerChara& unit) {
    using Item = SoulBoardPanels::Item;
    auto& status = Shown(m_Res->m_Status);
    m_Res->m_Push->SetText(0, ComMes(1986, {unit.Level(), std::min(unit.Level() + 1, unit.LevelMax())}));
    const int32_t no = m_SelectSkillPanelNo, rank = m_Panels.GetSamePanelBtnCountNo(no);
    const auto row = GameParam::GetSoulBoardData(no);
    const auto& look = SoulBoardPanels::LookOf(no);
    const auto* before = SoulBoardPanels::IsBreak(no) ? nullptr : m_Panels.GetPanelBtnData(no);
    const bool counts = row[Item::PANEL_TYPE] == Kind::AWAKE || row[Item::PANEL_TYPE] == Kind::LIMIT;
    std::string title = look.name > 0 ? ComMes(look.name, {counts ? rank : rank + 1}) : std::string();
    if (m_Panels.IsOpen(no))
        title += " <color=#ff8a80>【解放済み】</color>";
    else if (before && !m_Panels.IsOpen(before->m_PanelNo))
        title += ComMes(2020, {ComMes(look.name, {counts ? rank - 1 : rank})});
    else if (!SoulBoardPanels::IsBreak(no) && !m_Panels.IsLevelReached(no))
        title += " <size=18>（Lv." + ToText(row[Item::UNLOCK_LEVEL]) + "から）</size>";
    status.SetTextureSlice("btn_m_soul_panel_01", look.face);
    status.SetText(eSoulBoardText::PANEL_TITLE, title);
    status.SetText(eSoulBoardText::SKILL_LEVEL, GetPanelEffect(unit));
    for (int32_t i = 0; i < SoulBoardTopRes::MATERIAL_NUM; ++i)
        SetUpMaterial(i, row[Item::NEED_ITEM_1 + 2 * i], row[Item::NEED_NUM_1 + 2 * i]);
    SetUpMoney(row[Item::NEED_MONEY], m_Panels.GetNeedMoney(no));
}

std::string SoulBoardTopForm::GetPanelEffect(const OwnerChara& unit) const {
    const int32_t no = m_SelectSkillPanelNo, rank = m_Panels.GetSamePanelBtnCountNo(no),
                  kind = SoulBoardPanels::KindOf(no);
    const auto skill = [&](int32_t slot) {
        const auto* row = GameParam::GetSkillFromDataIdOrNull(unit.GetSkillParam(slot, OwnerChara::SKILL_DATA_ID));
        std::string text;
        for (int32_t i = 0; row && i < 4; ++i) {
            const int32_t column =
                std::array{ParamSkill::EFF_A_CONTEXT_TYPE, ParamSkill::EFF_B_CONTEXT_TYPE,
                           ParamSkill::EFF_C_CONTEXT_TYPE, ParamSkill::EFF_D_CONTEXT_TYPE}[size_t(i)];
            if (row->GetParam(column) > 0) text += (text.empty() ? "" : "、") + row->GetLevelUpContext(rank, i);
        }
        return row && text.empty() ? OneLine(row->GetContentText(rank + 1)) : text;
    };
    switch (kind) {
        case Kind::AWAKE: {
            constexpr int32_t TAUGHT[] = {2021, 2022, 2610};
            const int32_t slot = AbilityOfAwaking(unit, rank);
            return slot < 0 ? ComMes(2011) : ComMes(2017, {ComMes(2011), ComMes(TAUGHT[slot])});
        }
        case Kind::LIMIT:
            return ComMes(2004) + ComMes(2015, {unit.LevelMax(), unit.LevelMax() + (m_Panels.IsOpen(no) ? 0 : 10)});
        case Kind::LEVEL_BREAK:
            return ComMes(2004) + ComMes(2015, {unit.LevelMax(), unit.LevelMax() + 1});
        case Kind::SKILL:
            return skill(eSkillKind::SKILL_ATTACK);
        case Kind::HEAT:
            return skill(eSkillKind::HEAT);
        case Kind::PASIVE_1:
        case Kind::PASIVE_2:
        case Kind::PASIVE_3: {
            const auto* row = GameParam::GetAbilityFromDataIdOrNull(
                unit.GetAbilityParam(kind - Kind::PASIVE_1, OwnerChara::ABILITY_DATA_ID));
            if (!row) return ComMes(1104);
            const std::string text = row->GetLevelUpContext(rank, 0);
            return text.empty() ? OneLine(row->GetContentText(rank + 1, false)) : text;
        }
        default:
            return {};
    }
}

void SoulBoardTopForm::SetUpMaterial(int32_t index, int32_t itemId, int32_t count) {
    auto& status = Shown(m_Res->m_Status);
    const bool needed = itemId > 0 && count > 0;
    status.SetLayerDisp("sub_m_soul_res_box_0" + ToText(index), needed);
    if (!needed) return;
    auto& card = *m_Res->m_Materials[static_cast<size_t>(index)];
    card.SetItemId(itemId);
    card.SetTouchCharaStatusOpen(true);
    card.SetQuestInfoFlg(true);
    const int32_t held = m_LevelUp.Held(itemId);
    const std::string has = UtilGame::GetNumberMsgCommaPlus(held, OVER_FULL);
    status.SetText(COUNT_TEXT + index, (held < count ? ComMes(749, {has}) : has) + "/" + ToText(count));
}

void SoulBoardTopForm::SetUpMoney(int64_t full, int64_t price) {
    auto& status = Shown(m_Res->m_Status);
    const std::string text = UtilGame::GetMoneyMsgIcon(price);
    status.SetImageDisp("img_m_soul_sale", price < full);
    status.SetText(eSoulBoardText::MONEY, GameUser::m_Money < price ? ComMes(749, {text})
                                          : price < full            ? ComMes(287, {text})
                                                                    : text);
}

// What a panel brings, in full: the level before and the one after it.
void SoulBoardTopForm::OpenUpSkillDetailWindow() {
    const OwnerChara* unit = m_Panels.Unit();
    const int32_t no = m_SelectSkillPanelNo;
    if (no < 1 || !unit) return;
    const int32_t rank = m_Panels.GetSamePanelBtnCountNo(no), kind = SoulBoardPanels::KindOf(no);
    std::string text;
    if (kind == Kind::SKILL || kind == Kind::HEAT) {
        const int32_t slot = kind == Kind::SKILL ? eSkillKind::SKILL_ATTACK : eSkillKind::HEAT;
        if (auto* skill = GameParam::GetSkillFromDataIdOrNull(unit->GetSkillParam(slot, OwnerChara::SKILL_DATA_ID)))
            text = ComMes(
                2012, {skill->GetName(), rank, skill->GetContentText(rank), rank + 1, skill->GetContentText(rank + 1)});
    } else if (kind >= Kind::PASIVE_1 && kind <= Kind::PASIVE_3) {
        const int32_t slot = kind - Kind::PASIVE_1;
        if (auto* ability =
                GameParam::GetAbilityFromDataIdOrNull(unit->GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID)))
            text = ComMes(2012, {ability->GetName(), rank, ability->GetContentText(rank, false), rank + 1,
                                 ability->GetContentText(rank + 1, false)});
    } else if (kind == Kind::AWAKE) {
        const int32_t slot = AbilityOfAwaking(*unit, rank);
        const auto* ability =
            slot < 0 ? nullptr
                     : GameParam::GetAbilityFromDataIdOrNull(unit->GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID));
        text = ability ? ComMes(2013, {ability->GetName(), ability->GetContentText(1, false)}) : ComMes(2014);
    }
    if (!text.empty())
        GameUiDialogMain::Instance()->SetDispDialogTouchScr(eDialogSize::SIZE_M, text,
                                                            ComMes(SoulBoardPanels::LookOf(no).name, {rank}));
}

void SoulBoardTopForm::UpDataUnlockBtn() {
    using State = SoulBoardPanels::eState;
    auto& status = Shown(m_Res->m_Status);
    const int32_t no = m_SelectSkillPanelNo;
    const State state = no < 1 ? State::LOCKED : m_Panels.State(no);
    const bool isBreak = no > 0 && SoulBoardPanels::IsBreak(no), shown = no > 0 && state != State::OPEN,
               allowed = shown && state != State::LOCKED && GameUser::m_Money >= m_Panels.GetNeedMoney(no);
    const auto set = [&](Btn button, bool visible, bool byItems) {
        status.SetButtonVisible(button, visible);
        if (visible)
            status.SetButtonEnableTouchAndGray(
                button, allowed && SoulBoardUtility::ChkNeedItemNum(no, byItems, m_Panels.m_UnitDbId));
    };
    set(Btn::Btn02, shown && !isBreak, true);
    set(Btn::Btn03, shown && isBreak, true);
    set(Btn::Btn04, shown && isBreak, false);
    status.SetButtonVisible(Btn::Btn09, no > 0 && !isBreak);
}

// --- The board

void SoulBoardTopForm::SelectedPanel(int32_t panelNo) {
    m_SelectSkillPanelNo = panelNo;
    m_DispType = panelNo < 0 ? Tab::PARAM : SoulBoardPanels::LookOf(panelNo).tab;
    SetUnit(false);
}
void SoulBoardTopForm::SelectPanel(int32_t panelNo) {
    if (m_Cell && panelNo > 0 && panelNo != m_SelectSkillPanelNo) m_Cell->SetUpSelectPanel(panelNo);
}
void SoulBoardTopForm::UpDataCurrendUnitToCell() {
    if (m_Cell) m_Cell->UpDataPanelButton();
}
void SoulBoardTopForm::UpdataSkillPanel() {
    UpDataCurrendUnitToCell();
    SetUnit(false);
}

// --- Holding the button

void SoulBoardTopForm::StartLevelUp() {
    if (m_LevelUpStartAnim || !m_LevelUp.CanAdd()) return;
    m_LevelUpStartAnim = true, m_Fill = 0;
    m_SelectSkillPanelNo = -1, m_DispType = Tab::PARAM;
    m_Cell->SetUpBackSelectPanel();
    m_levelupSeNo = GameSound::Instance()->PlaySeSysLoop(eSeSys::LVUP_GAGE);
    SetUnit(false);
}

void SoulBoardTopForm::ContLevelUp() {
    if (!m_LevelUpStartAnim) return;
    const OwnerChara* unit = m_Panels.Unit();
    const auto* button = m_Res->m_Push->GetButton(Btn::Btn05);
    const bool held =
        unit && button &&
        (button->State() == UiButtonTypes::eState::Down || button->State() == UiButtonTypes::eState::DownIdle);
    if (!held) return EndLevelUp();
    const int32_t level = unit->Level() + m_LevelUp.AddLevel();
    m_Fill += GameUpdate::GetFrameSec() / FILL_SECONDS * (level > 100 || level < 41 ? 1.0f : level < 61 ? 0.7f : 0.6f);
    const bool full = m_Fill >= 1;
    m_Res->m_Push->SetSibilingLayerAnimeLabelPer("sw_anim_m_soul_gauge_push", "s_00", "e_00", std::min(m_Fill, 1.0f));
    if (!full) return;
    m_Fill = 0;
    m_LevelUp.Add();
    GameSound::Instance()->PlaySeSys(eSeSys::GAUGE_UP);
    m_Cell->UpDataLevelGauge(m_LevelUp.AddLevel());
    m_Cell->UpDataSkilTree(m_LevelUp.AddLevel());
    m_Res->m_ScrollList->ScrollRect()->SetNormalizedPosition({m_Cell->PositionOf(level + 1), 1});
    SetUnit(false);
    if (!m_LevelUp.CanAdd()) EndLevelUp();
}

void SoulBoardTopForm::EndLevelUp() {
    m_LevelUpStartAnim = false, m_Fill = 0;
    GameSound::Instance()->StopSeSysLoop(std::exchange(m_levelupSeNo, 0));
    m_Res->m_Push->SetSibilingLayerAnimeLabelPer("sw_anim_m_soul_gauge_push", "s_00", "e_00", 0);
    if (auto* button = m_Res->m_Push->GetButton(Btn::Btn05)) button->ForceOffIdle();
    SetupSkillLvText();
    if (m_LevelUp.AddLevel() > 0 && OnLevelUp) OnLevelUp();
}
