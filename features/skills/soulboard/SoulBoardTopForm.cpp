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
#include "features/skills/SkillAbilityWin.h"
#include "features/skills/soulboard/SoulBoardTreeCell.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "presentation/RenderTextureMan.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeResource.h"

namespace {
using Btn = eUiBtnType;
using Tab = eSBStausDispType;
constexpr auto FIGURE = RenderTextureMan::TYPE::SOUL_BOARD;
constexpr int32_t VOICE_ID = 0, EFF_BREAK = 136, EFF_PANEL = 135;

constexpr struct {
    const char* layer;
    eSeSys sound;
    eVoice voice = eVoice::NONE;  // when it has been shown
} SHOWS[] = {{"lvup", eSeSys::LEVELUP},
             {"genkai", eSeSys::CHARA_GENKAI, eVoice::TALK_GENKAI},
             {"kakusei", eSeSys::CHARA_KAKUSEI, eVoice::TALK_KAKUSEI},
             {"skill", eSeSys::CHARA_SKILL_UP},
             {"heat", eSeSys::CHARA_SKILL_UP},
             {"ability", eSeSys::CHARA_SKILL_UP},
             {"level_break", eSeSys::CHARA_GENKAI, eVoice::TALK_GENKAI}};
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
    (m_SpareCard = New<CardILayout>())->SetLayout();
    const auto sub = [this](const char* name) {
        return CreateUI(std::string("Layout/m_soul/sub_m_soul_") + name + "_layout_root", eCanvasType::NONE);
    };
    for (auto& light : m_UiLvUpAnimObject) light = sub("ef_kira");
    for (auto& logo : m_UiLvUpAnim2Object) logo = sub("logo_lvup_r");
    m_Gage = New<CardGageLayout>();
    m_Gage->SetLayout();
}

bool SoulBoardTopRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!m_ScrollList) {
        m_ScrollList =
            UiScrollList::Create(m_Board->UguiRuntime(), m_Board->UiBase()->ScrollSp(), UiScrollList::eDirection::H);
        m_ScrollList->Initialize<SoulBoardTreeCell>(1, 1, 0, 0, 0, 0, m_UnitDbId);
    }
    return m_ScrollList->ContLoadMain() && m_Gage->GetIsReadyLayout();
}

void SoulBoardTopRes::Destroy() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    UtilGame::SafeReleaseArray(m_Materials);
    UtilGame::SafeReleaseArray(m_UiEquipObject);
    UtilGame::SafeRelease(m_SpareCard);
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
    status.SetAddLayout("res_card_i", m_Res->m_SpareCard->RootLayout());
    m_Res->m_SpareCard->SetRaycastTarget(false);
    for (int32_t i = 0; i < SoulBoardTopRes::EQUIP_NUM; ++i)
        mask.SetAddLayout("res_card_item_0" + ToText(i + 1), m_Res->m_UiEquipObject[size_t(i)]->RootLayout());
    for (auto [arrow, speed] : {std::pair(Btn::Btn12, -20.0f), {Btn::Btn13, 20.0f}}) {
        auto* button = m_Res->m_Board->GetButton(arrow);
        if (!button) continue;
        button->SetCallbackDown(Late(this, [this, arrow = arrow, speed = speed] {
            m_ScrollTo.reset();
            m_HeldArrow = arrow;
            m_Res->m_ScrollList->AutoScroll(speed);
        }));
        // One that went while it was held is let go only when it comes back: the other is held by then.
        const auto stop = Late(this, [this, arrow = arrow] {
            if (m_HeldArrow == arrow) m_Res->m_ScrollList->EndAutoScroll();
        });
        button->SetCallbackOnClick(stop);
        button->SetCallbackExit(stop);
    }
    mask.SetAddView(m_Res->m_Gage->RootLayout(), "sw_set_m_soul_win_bl_res_card_gage");
    m_Res->m_Gage->ShowEmpty();
    m_Res->m_Logo->SetActive(false);
    for (auto& light : m_Res->m_UiLvUpAnimObject) m_Res->m_Push->SetAddLayout("sub_m_soul_ef_kira", light);
    m_Lights.SetParts(m_Res->m_UiLvUpAnimObject);
    for (auto& logo : m_Res->m_UiLvUpAnim2Object) {
        m_Res->m_Push->SetAddLayout("m_soul_logo_lvup_r", logo);
        logo->SetActive(false);
    }
    for (auto* part : {&status, &mask}) part->AfterClick(Late(this, &SoulBoardTopForm::PressedStatus));
    const bool top = m_Panels.Unit() && m_Panels.Unit()->GetMasterParam(ParamChara::RARITY) >= 5,
               high = m_Panels.Unit() && m_Panels.Unit()->GetMasterParam(ParamChara::RARITY) == 4;
    for (auto [type, text] : {std::pair(Btn::Btn02, 210),
                              {Btn::Btn03, top    ? 613
                                           : high ? 532
                                                  : 211},
                              {Btn::Btn04, 212}}) {
        status.SetBtnText(type, UiMes(text));
        if (auto* button = status.GetButton(type)) button->SetOnClickSeReq(eSeSys::IMPORTANT);
    }
    for (auto type : {Btn::Btn10, Btn::Btn01, Btn::Btn11})
        if (auto* button = status.GetButton(type)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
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
    ShowLevelMax();
    m_InitForm = true;
}

void SoulBoardTopForm::ContWaitMain() {
    ContFigure();
    ContLevelUp();
    ContLights();
    ContScroll();
    ContArrows();
}

// An arrow is there as long as more of the board is on its side.
void SoulBoardTopForm::ContArrows() {
    const float at = m_Res->m_ScrollList->ScrollRect()->NormalizedPosition().x;
    m_Res->m_Board->SetButtonVisible(Btn::Btn12, at > 0.01f);
    m_Res->m_Board->SetButtonVisible(Btn::Btn13, at < 0.99f);
}

// Comes to rest on a level.
void SoulBoardTopForm::ScrollToLevel(int32_t level) {
    m_Res->m_ScrollList->EndAutoScroll();
    m_ScrollTo = m_Cell->PositionOf(level);
}
void SoulBoardTopForm::ContScroll() {
    constexpr float EAGERNESS = 7, THERE = 0.001f;
    auto& area = *m_Res->m_ScrollList->ScrollRect();
    if (area.IsDragging()) m_ScrollTo.reset();
    if (!m_ScrollTo) return;
    const float at = area.NormalizedPosition().x,
                next = at + (*m_ScrollTo - at) * std::min(GameUpdate::GetFrameSec() * EAGERNESS, 1.0f);
    area.StopMovement();
    if (std::abs(*m_ScrollTo - next) > THERE) return area.SetHorizontalPosition(next);
    area.SetHorizontalPosition(*std::exchange(m_ScrollTo, std::nullopt));
}

void SoulBoardTopForm::StartTutorialScroll(int32_t no) {
    m_ScrollTo.reset();
    m_Res->m_ScrollList->AutoScroll(no == 1 ? -10.0f : 10.0f);
}
bool SoulBoardTopForm::IsStopTutorialScroll(int32_t no) {
    constexpr float ENDS[] = {0.25f, 0, 0.25f, 0.55f};
    if (no < 0 || no > 3) return false;
    auto& area = *m_Res->m_ScrollList->ScrollRect();
    const float at = area.NormalizedPosition().x, end = ENDS[no];
    if (no == 1 ? at > end : at < end) return false;
    area.SetHorizontalPosition(end);
    return true;
}

void SoulBoardTopForm::ContRelease() {
    if (m_levelupSeNo >= 0 && GameSound::Instance())
        GameSound::Instance()->StopSeSysLoop(std::exchange(m_levelupSeNo, -1));
    m_LevelUp.GiveBack();
    m_Cell = nullptr;
    if (auto figure = std::exchange(m_SpineObj, nullptr)) {
        figure->SetRelease();
        GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
    }
    HomeFormBase::ContRelease();
}

void SoulBoardTopForm::SetActive(bool active) {
    if (!m_Res || !m_Cell || (active && !m_TutorialActive)) return;
    for (auto* part : {&m_Res->m_Mask, &m_Res->m_Status, &m_Res->m_Push}) (*part)->SetRaycastTargetTemp(active);
    m_Cell->SetActive(active);
    m_Res->m_ScrollList->SetEnableScrollH(active);
}
void SoulBoardTopForm::SetTutorialActive(bool active, bool push) {
    m_TutorialActive = active;
    SetActive(active);
    if (!active && m_Res) m_Res->m_Push->SetRaycastTargetTemp(push);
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
    constexpr Vec3 AWAY{-8, 0, 0}, HERE{0, 0, 0};
    constexpr float SPINE_MOVE_SEC = 0.3f;
    if (m_SpineObj) m_SpineObj->MoveSpineAnim(in ? AWAY : HERE, in ? HERE : AWAY, SPINE_MOVE_SEC, in);
    if (auto* header = in ? nullptr : HomeResource::Instance()) header->SetInOutAnime(false);
}

void SoulBoardTopForm::StartAnime(eSoulBoardAnimeNo anime, std::function<void()> then) {
    if (anime < 0 || static_cast<size_t>(anime) >= std::size(SHOWS)) return;
    const auto layer = [](int32_t no) {
        return std::string("sw_anim_m_soul_logo_") + SHOWS[no].layer + "_img_m_soul_bg_obi";
    };
    auto& logo = *m_Res->m_Logo;
    const int32_t before = std::exchange(m_Anime, anime);
    if (before >= 0 && before != anime) logo.SetSibilingLayerAnime(layer(before), "e_00", "e_00", false);
    m_RaisedKind = anime == eSoulBoardAnimeNo::LEVEL_UP ? -1 : SoulBoardPanels::KindOf(m_SelectSkillPanelNo);
    if (const OwnerChara* unit = m_Panels.Unit()) SetUpSkills(*unit);
    const int32_t show = ++m_Show;
    logo.SetActive(true);
    logo.SetSibilingLayerAnime(layer(anime), "s_00", "e_00", false, {},
                               Late(this, [this, show, anime, then = std::move(then)] {
                                   if (show == m_Show) m_Res->m_Logo->SetActive(false), m_RaisedKind = -1;
                                   const auto voice = SHOWS[anime].voice;
                                   if (voice != eVoice::NONE) GameSound::Instance()->PlayVoice(voice, VOICE_ID);
                                   SetUnit(false);
                                   if (then) then();
                               }));
    GameSound::Instance()->PlaySeSys(SHOWS[anime].sound);
    if (m_SpineObj && m_SpineIsPlaced) {
        m_SpineObj->SetAnimeType(GameUiSpine::eCharaAnimeType::ATTACK);
        m_SpineObj->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    }
}

void SoulBoardTopForm::RequestPanelUnlockEffect() {
    const auto at = m_Cell->GetSelectPanelPos();
    if (!at) return;
    m_Cell->PlayOpened(m_SelectSkillPanelNo);
    EffectManager::SetEffectReqOnCanvas(SoulBoardPanels::IsBreak(m_SelectSkillPanelNo) ? EFF_BREAK : EFF_PANEL, at->x,
                                        at->y);
}

void SoulBoardTopForm::PressedStatus(eUiBtnType type) {
    switch (static_cast<int32_t>(type)) {
        case eSoulBoardBtn::UNIT_CHANGE:
            if (OnChangeUnit) OnChangeUnit();
            return;
        case eSoulBoardBtn::SKILL_UNLOCK:
        case eSoulBoardBtn::ZBALL_UNLOCK:
        case eSoulBoardBtn::CARD_UNLOCK:
            if (OnOpenPanel && !IsPressed()) OnOpenPanel(type == Btn::Btn04);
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
        case eSoulBoardBtn::SKILLS:
        case eSoulBoardBtn::ABILITIES:
            return MenuMan::MenuStackPush(New<MenuStackSkillAbilityWin>(
                type == Btn::Btn15 ? MenuStackSkillAbilityWin::Kind::Skill : MenuStackSkillAbilityWin::Kind::Ability,
                m_Panels.m_UnitDbId));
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
    UtilGame::SafeRelease(m_SpineObj);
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
    if (!GameUser::EquipUnlockFlag()) return Tell(ComMes(common_EquipLockMessage));
    SceneHome::Transition(
        SceneHome::SceneTab::SCENE_EQUIP_CHANGE,
        New<Change::sEquipChangeTransitionArgument>(Change::EquipChangeValue{m_Panels.m_UnitDbId, index}));
}

void SoulBoardTopForm::ChangeDispLayer() {
    auto& status = *m_Res->m_Status;
    for (auto [layer, name, button, tab] : {std::tuple("set_m_soul_switch_01", "con_btn_10", Btn::Btn10, Tab::PARAM),
                                            {"set_m_soul_switch_02", "con_btn_01", Btn::Btn01, Tab::LEADER_SKILL},
                                            {"set_m_soul_switch_03", "con_btn_11", Btn::Btn11, Tab::ABILITY_SKILL}}) {
        const bool chosen = tab == m_DispType;
        status.SetLayerDisp(layer, chosen);
        status.SetButtonEnableTouch(button, !chosen);
        for (const char* face : {"btn", "btn_ef"})
            status.SetTextureSlice("layer", chosen ? "btn_m_store_tab_on" : "btn_m_store_tab_off", face, name);
    }
}

// --- The board

void SoulBoardTopForm::SelectedPanel(int32_t panelNo) {
    m_SelectSkillPanelNo = panelNo;
    m_DispType = panelNo < 0 ? Tab::PARAM : SoulBoardPanels::LookOf(panelNo).tab;
    SetUnit(false);
}
void SoulBoardTopForm::SelectPanel(int32_t panelNo) {
    if (m_Cell && panelNo != m_SelectSkillPanelNo) m_Cell->SetUpSelectPanel(panelNo);
}
void SoulBoardTopForm::UpDataCurrendUnitToCell() {
    if (m_Cell) m_Cell->UpDataPanelButton();
}
void SoulBoardTopForm::UpdataSkillPanel() {
    UpDataCurrendUnitToCell();
    SetUnit(false);
}
