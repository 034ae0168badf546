// The windows for extra skills: the two lists of kinds, the window of one kind, and how they come and go.
#include "features/skills/ExtraWindowForm.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "game/GameManager.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"
#include "ui/home/SleepTask.h"

namespace {
using Btn = eUiBtnType;
using On = GameUiObject::eCanvasType;
constexpr int32_t UR = 5;
constexpr const char* UNABLE[] = {"img_m_soul_extra_unable_01", "img_m_soul_extra_unable_02"};
}  // namespace

ExtraWindowForm::ExtraWindowForm() = default;
ExtraWindowForm::~ExtraWindowForm() = default;

// --- Making

void ExtraWindowForm::ContInitStart() {
    m_JobMode = JOB_MODE::INIT;
    JobAdd(&ExtraWindowForm::JobExec);
    UpDataCurrentUnit();

    auto& select = *m_Res->m_ExtraSelectObject;
    select.SetInOutLayer("root_m_soul_extra_select_win_set_m_soul_extra_select_win");
    select.OnClick(
        [click = Bound(&ExtraWindowForm::CallbackSelectClick)](UiButtonAnimeBase*, Args args) { click(args); });
    select.SetActive(false);

    for (int32_t i = 0; i < KIND_NUM; ++i) {
        constexpr int32_t NAMES[KIND_NUM] = {401, 402, 403, 404, 405, 406, 537, 0, 0, 402};
        m_ExtraBtnName[size_t(i)] = NAMES[i] ? GameMessage::GetUiMes(NAMES[i])
                                    : i == 7 ? "アビリティ４"
                                             : "アビリティ５";
    }
    for (int32_t i = 0; i < ExtraWindowRes::BTN_NUM; ++i)
        for (auto [mode, object, name] :
             {std::tuple{eExtraKind::EXTRA_ADD, m_Res->m_BtnExtraAddObject[size_t(i)].Get(), "add"},
              {eExtraKind::EXTRA_UP, m_Res->m_BtnExtraUpObject[size_t(i)].Get(), "up"}}) {
            select.SetAddLayout(std::string("sub_m_soul_extra_btn_") + name, object,
                                "set_m_soul_extra_btn_0" + ToText(i));
            const auto open = [self = Ref<ExtraWindowForm>(this), mode = mode](UiButtonAnimeBase*, Args args) {
                if (!self || args.Id() < 0 || args.Id() > eExtraBtnID::LEARN_SKILL || self->m_JobMode != JOB_MODE::IDLE)
                    return;
                self->m_SelectExtraKind = args.Id();
                self->OpenInfo(mode, args.Id());
            };
            object->SetButtonCallbackAll({}, open, {}, i);
            if (auto* button = object->GetButton(Btn::Btn00))
                for (auto [set, held] : {std::pair{&UiButtonAnimeBase::SetCallbackDown, true},
                                         {&UiButtonAnimeBase::SetCallbackExit, false}})
                    (button->*set)(
                        [self = Ref<ExtraWindowForm>(this), held = held](UiButtonAnimeBase*, Args) {
                            if (self) self->m_NotCloseFirstWindowFlg = held;
                        },
                        i);
            object->SetBtnText(Btn::Btn00, m_ExtraBtnName[size_t(i)]);
            object->SetText(1, std::string());
            if (mode == eExtraKind::EXTRA_ADD) object->SetText(2, std::string());
            object->SetActive(false);
        }

    auto& info = *m_Res->m_ExtraInfoObject;
    info.SetInOutLayer("root_m_soul_extra_info_win_set_m_soul_extra_info_win");
    info.OnClick([click = Bound(&ExtraWindowForm::CallbackInfoClick)](UiButtonAnimeBase*, Args args) { click(args); });
    info.SetActive(false);
    SetMaxLevelInfoText(false);

    auto& boxes = m_Res->m_ExtraItemObject;
    boxes[0]->SetAddLayout("res_card_item", m_Res->m_ExtraCardLayout->RootLayout());
    boxes[1]->SetAddLayout("res_card_item", m_Res->m_ExtraCardItemLayout[1]->RootLayout());
    boxes[0]->SetText(3, GameMessage::GetUiMes(ui_UseChara));
    for (int32_t i = 0; i < 2; ++i) {
        boxes[size_t(i)]->SetButtonCallbackAll(
            {}, [use = Bound(&ExtraWindowForm::CallbackUse)](UiButtonAnimeBase*, Args args) { use(args); }, {}, i);
        SetExtraOpenBtnLock(size_t(i), true);
    }
    if (auto* button = boxes[0]->GetButton(Btn::Btn00))
        button->SetCallbackDown([](UiButtonAnimeBase*, Args) { ComInput::Instance()->SetAndroidBackKeyStop(); }, 0);

    for (auto* button : {"con_btn_13", "con_btn_12"})
        m_Res->m_ExtraSkillDirectObject->SetImageDisp("layer", false, "btn", button);
    m_Res->m_ExtraSkillDirectObject->SetActive(false);
    for (auto* image : UNABLE) info.SetImageDisp(image, false);
    for (auto type : {Btn::Btn01, Btn::Btn02}) info.SetButtonVisible(type, false);
    m_itemId = m_ComExtraId = 0;
    m_ComExtraMoney = 0;
    m_JobMode = JOB_MODE::IDLE;
}

void ExtraWindowForm::ContRelease() {
    m_HeaderBack.Clear();
    m_BackKey.Clear();
    m_CurUnit = nullptr;
    m_Res = nullptr;
    HomeFormBase::ContRelease();
}

// The player's cards are exchanged with each reply, so this runs again and again.
void ExtraWindowForm::UpDataCurrentUnit() {
    m_CurUnit = ScoutArenaMgr::IsCardFromArena() ? ScoutArenaGameUser::GetOwnerCharaFromDbId(m_CurUnitDbId)
                                                 : GameUser::GetOwnerCharaFromDbId(m_CurUnitDbId);
    m_UnitParam = m_CurUnit->POwnerChara()->GetMasterParam();
}
int32_t ExtraWindowForm::MasterParam(int32_t item) const { return m_UnitParam ? m_UnitParam->GetParam(item) : 0; }

// --- The list of kinds

void ExtraWindowForm::OpenSelect(eExtraKind mode) {
    if (!IsIdle()) return;
    UpDataCurrentUnit();
    auto& select = *m_Res->m_ExtraSelectObject;
    select.SetCanvasType(On::OVER);
    select.Root()->SetLastSibling();
    select.SetActive(true);
    select.SetInOutAnimInReq();
    select.SetText(0, GameMessage::GetComMes(mode == eExtraKind::EXTRA_ADD ? common_ChooseExToLearn
                                                                           : common_ChooseExToStrengthen));
    m_OpenSelectDialogFlg = true;
    TakeBackKey();
    m_SelectMode = mode;
    for (int32_t i = 0; i < ExtraWindowRes::BTN_NUM; ++i) {
        auto& button =
            *(mode == eExtraKind::EXTRA_ADD ? m_Res->m_BtnExtraAddObject : m_Res->m_BtnExtraUpObject)[size_t(i)];
        bool enable = false;
        const SkillData& data = SelectData(mode, i, enable);
        if (mode == eExtraKind::EXTRA_ADD) {
            // A guild battle holds on to the secret skills of its decks.
            const bool fights = data.HaveExSkill && EX_SKILL_KIND_LIST[i] == SkillKind::OUGI &&
                                GameUser::m_GvGBattleFlg && GameUser::GvGCorps().CheckCharacterCoop(m_CurUnitDbId);
            enable = enable && !fights;
            button.SetText(2, fights ? GameMessage::GetUiMes(ui_DuringGuildBattle) : std::string());
        }
        button.SetActive(true);
        button.SetButtonForceOff(Btn::Btn00, enable);
        SetBtnStatus(button, data, mode);
    }
    SetMode(JOB_MODE::START_SELECT);
}

// The skill that a button stands for, and whether it may be pressed: who has two heat actions may have an extra one
// only for the second.
const ExtraWindowForm::SkillData& ExtraWindowForm::SelectData(eExtraKind mode, int32_t index, bool& enable) const {
    const SkillKind kind = EX_SKILL_KIND_LIST[index];
    const SkillData *data = &m_CurUnit->GetCardExSkillData(kind),
                    *second = &m_CurUnit->GetCardExSkillData(SkillKind::HEATACTIONB);
    if (!data->HaveExSkill && kind == SkillKind::HEATACTION && MasterParam(ParamChara::RARITY) >= UR &&
        second->HaveExSkill)
        data = second;
    const int32_t least = kind == SkillKind::LEADERSKILL || kind == SkillKind::OUGI ? 2 : 1;
    enable = mode == eExtraKind::EXTRA_ADD ? data->HaveExSkill : data->IsReleaseSkill && data->MaxLevel >= least;
    return *data;
}

void ExtraWindowForm::SetBtnStatus(GameUiObject& button, const SkillData& data, eExtraKind mode) const {
    using Status = eExtraBtnStatus;
    Status status = Status::NUM;  // no picture
    if (mode == eExtraKind::EXTRA_ADD)
        status = !data.EnableRelease ? Status::LOCK : data.IsReleaseSkill ? Status::UNLOCK : Status::ACTIVE;
    else if (data.EnableRelease)
        status = !data.IsReleaseSkill ? Status::NONE : data.Level < data.MaxLevel ? Status::LEVEL : Status::MAX;
    for (auto [name, of] : {std::pair{"active", Status::ACTIVE},
                            {"lock", Status::LOCK},
                            {"none", Status::NONE},
                            {"max", Status::MAX},
                            {"unlock", Status::UNLOCK}})
        button.SetImageDisp(std::string("img_m_soul_extra_status_") + name, status == of);
    button.SetText(1, status == Status::LEVEL ? GameMessage::GetComMes(common_ExLevelOf, {data.Level, data.MaxLevel})
                                              : std::string());
}

void ExtraWindowForm::CallbackSelectClick(Args args) {
    if (args.BtnType() == Btn::Close || args.BtnType() == Btn::Scr) CloseSelect();
}
void ExtraWindowForm::CloseSelect() {
    if (m_NoCloseWindow || m_NotCloseFirstWindowFlg) return;
    m_Res->m_ExtraSelectObject->SetInOutAnimOutReq();
    m_OpenSelectDialogFlg = false;
    m_NoCloseWindow = true;
    SetMode(JOB_MODE::CLOSE_SELECT);
}
void ExtraWindowForm::HideSelect() {
    if (!m_OpenInfoDialogFlg) m_BackKey.Clear();
    m_Res->m_ExtraSelectObject->SetActive(false);
    for (auto* buttons : {&m_Res->m_BtnExtraAddObject, &m_Res->m_BtnExtraUpObject})
        for (auto& button : *buttons) button->SetActive(false);
}

// --- The window of one kind

void ExtraWindowForm::OpenInfo(eExtraKind mode, int32_t index) {
    if (!IsIdle() || index < 0 || index >= KIND_NUM || m_OpenInfoDialogFlg) return;
    m_HeaderBack.Set(Late(this, &ExtraWindowForm::ReturnBack));
    UpDataCurrentUnit();
    m_ExtraKind = mode, m_SkillKind = index;
    auto& info = *m_Res->m_ExtraInfoObject;
    info.SetCanvasType(On::OVER);
    info.Root()->SetLastSibling();
    info.SetActive(true);
    info.SetInOutAnimInReq();
    m_OpenInfoDialogFlg = true;
    TakeBackKey();
    for (auto type : {Btn::Btn01, Btn::Btn02}) info.SetButtonVisible(type, false);
    for (auto* image : UNABLE) info.SetImageDisp(image, false);
    if (index == LEARN_SKILL_INDEX)
        SetViewExLearnSkillCell();
    else
        SetViewExtraSKillCell();
    GameManager::AwakeSleepTask = {};
    SetMode(JOB_MODE::START_INFO);
}

void ExtraWindowForm::CallbackInfoClick(Args args) {
    if (!IsIdle() || m_NoCloseWindow) return;
    if (args.BtnType() == Btn::Btn01 || args.BtnType() == Btn::Btn02)
        return ChangeHeatInfo(args.BtnType() == Btn::Btn01 ? 1 : 2);
    if (args.BtnType() == Btn::Close || args.BtnType() == Btn::Scr) CloseInfo();
}
void ExtraWindowForm::CloseInfo() {
    m_Res->m_ExtraInfoObject->SetInOutAnimOutReq();
    m_OpenInfoDialogFlg = false;
    m_NoCloseWindow = true;
    SetMode(JOB_MODE::CLOSE_INFO);
}
void ExtraWindowForm::HideInfo() {
    m_Res->m_ExtraInfoObject->SetActive(false);
    SetAwake();
    m_HeaderBack.Clear();
    if (!m_OpenSelectDialogFlg) m_BackKey.Clear();
}

// The back key closes the upper window.
void ExtraWindowForm::TakeBackKey() {
    if (!m_BackKey.IsSet()) m_BackKey.Set(Late(this, [this] { m_BackKeyReq = true; }));
}
void ExtraWindowForm::PressedBackKey() {
    if (!IsIdle() || m_NoCloseWindow) return;
    if (m_OpenInfoDialogFlg)
        CloseInfo();
    else if (m_OpenSelectDialogFlg)
        CloseSelect();
}

void ExtraWindowForm::ReturnBack() {
    using Tab = SceneHome::SceneTab;
    if (m_NoCloseWindow || !IsIdle()) return;
    if (std::exchange(m_OpenSelectDialogFlg, false)) m_Res->m_ExtraSelectObject->SetInOutAnimOutReq();
    if (std::exchange(m_OpenInfoDialogFlg, false)) m_Res->m_ExtraInfoObject->SetInOutAnimOutReq();
    SetMode(JOB_MODE::CLOSE_INFO);
    if (m_SoulBdForm) m_SoulBdForm->StartAnim(SoulBoardTopForm::eAnim::OUT);
    m_HeaderBack.Clear();
    m_BackKey.Clear();
    if (m_MenuUiStatusUnitForm && SceneHome::GetNowScene() == Tab::SCENE_HOME) m_MenuUiStatusUnitForm->Close();
    SceneHome::PrevTransition();
}
void ExtraWindowForm::SetAwake() { UpdateListsAfterSleep(); }

// --- Each frame

void ExtraWindowForm::JobExec() {
    if (!m_Res) return;
    if (std::exchange(m_BackKeyReq, false)) PressedBackKey();
    const auto settled = [](GameUiObject& window) { return !window.ChkInOutAnimPlayingAll(); };
    switch (m_JobMode) {
        case JOB_MODE::START_SELECT:
        case JOB_MODE::START_INFO:
            if (!settled(m_JobMode == JOB_MODE::START_SELECT ? *m_Res->m_ExtraSelectObject : *m_Res->m_ExtraInfoObject))
                return;
            m_NotCloseFirstWindowFlg = false;
            return SetMode(JOB_MODE::IDLE);
        case JOB_MODE::CLOSE_SELECT:
            if (!settled(*m_Res->m_ExtraSelectObject)) return;
            HideSelect();
            m_NoCloseWindow = false;
            return SetMode(JOB_MODE::IDLE);
        case JOB_MODE::CLOSE_INFO:
            if (!settled(*m_Res->m_ExtraInfoObject)) return;
            HideInfo();
            if (!m_OpenSelectDialogFlg) HideSelect();
            m_NoCloseWindow = false;
            return SetMode(JOB_MODE::IDLE);
        default:
            ContPayment();
    }
}
