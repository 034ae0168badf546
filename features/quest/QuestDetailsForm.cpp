#include "features/quest/QuestDetailsForm.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "features/quest/ClearHistoryWindow.h"
#include "features/status/CardDataUtil.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardRank.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using Tuto = GameTuto::eTutoDef;
using Wait = TutoCommandStepList::eTutoCommandStepDef;

namespace {
enum : int32_t { SKILL_LENGTH = 25, FIRST_TUTORIAL = Tuto::STEP_TUTO_FLAG002 };
std::string Com(int32_t number, const TextArgs& args = {}) { return GameMessage::GetComMes(number, args); }
std::string Ui(int32_t number) { return GameMessage::GetUiMes(number); }
std::string No(int32_t number) { return ToTextPadded(number, 2); }
std::string Name(std::string_view start, std::string_view end) {
    std::string name(start);
    return name.append(end);
}
bool InFirstTutorial() { return GameTuto::Instance()->ChkPlayId(FIRST_TUTORIAL); }
bool IsStory(const std::string& id) { return Units(id) >= 2; }
int32_t PersonOf(const ParamChara* chara) {
    auto* person = chara ? chara->GetPerson(true) : nullptr;
    return person ? person->GetParam(ParamPerson::PERSON_ID) : 0;
}
}  // namespace

QuestDetailsForm::QuestDetailsForm() : m_BonusEndTime(DateTime::Now()) { JobAdd(&QuestDetailsForm::JobExec); }
QuestDetailsForm::~QuestDetailsForm() = default;

QuestDetailsForm* QuestDetailsForm::Setup(Ptr<QuestDetailsRes> res, Quest quest, const Helper& helper,
                                          ItemIcons itemIcons, CharaIcons charaIcons, ItemIcons cycleRewardIcons) {
    m_Res = std::move(res);
    m_UiObj = m_Res->m_UiObject;
    m_QuestData = std::move(quest);
    m_HelperUnit = helper;
    m_CardItemObj = std::move(itemIcons), m_CardIObj = std::move(charaIcons),
    m_CycleRewardObj = std::move(cycleRewardIcons);
    return this;
}
void QuestDetailsForm::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}

// --- Steps

void QuestDetailsForm::JobExec() {
    if (!m_UiObj) return;
    Ref<QuestDetailsForm> self = this;
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetActive(true);
        for (auto& button : m_UiObj->ButtonList()) {
            if (!button) continue;
            button->SetCallbackAnimEnd([self](auto*, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnDecideLayout(args.BtnType());
            });
            switch (button->UiBtnType()) {
                case Btn::Btn03:  // another corps: at once, since the fight may be started right after
                case Btn::Btn04:
                    button->SetCallbackAnimEnd({});
                    button->SetCallbackOnClick([self](auto*, const UiButtonAnimeEventArgs& args) {
                        if (self) self->CallBackBtnDecideLayout(args.BtnType());
                    });
                    break;
                case Btn::Cancel:
                case Btn::Decide:
                case Btn::Btn05:
                case Btn::Btn06:
                case Btn::Btn08:
                case Btn::Btn10:
                    button->SetCallbackOnClick([self](auto*, const UiButtonAnimeEventArgs& args) {
                        if (self) self->CallBackBtnOnClickLayout(args.BtnType());
                    });
                    break;
                default:
                    break;
            }
        }
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        if (!m_UiObj->ChkInitLayout()) return;
        PanelInitLayout();
        for (auto& button : m_UiObj->ButtonList())
            if (button) BtnInitLayout(button->UiBtnType());
        UpdateStartButtons();
        m_Mode = InFirstTutorial() ? MODE::TUTO_WAIT : MODE::IDLE;
    } else if (m_Mode == MODE::TUTO_WAIT) {
        if (GameTuto::Instance()->GetStepScriptNeedInput() != Wait::STEP_GOTO_BATTLE_1_2) return;
        m_UiObj->SetButtonEnableTouch(Btn::Decide, true);
        m_Mode = MODE::IDLE;
    } else if (m_BonusFlg) {
        const TimeSpan rest = m_BonusEndTime - GameClock::ServerNow();
        if (rest.ticks >= 0) return m_UiObj->SetText(33, DateTimeExtension::ToStringRestTime_MM_SS(rest));
        m_BonusFlg = false;
        ShowBonusGauge();
    }
}

void QuestDetailsForm::SetActive(bool active) {
    if (!m_UiObj) return;
    m_UiObj->SetRaycastTargetTemp(active);
}

void QuestDetailsForm::SetEnableTouch(bool enable) {
    if (GameTuto::Instance()->m_TutoPlayFg || !m_UiObj) return;
    for (auto& button : m_UiObj->ButtonList())
        if (button) enable ? button->ForceOffIdle() : button->SetEnableTouch(false);  // the pressed one rises again
    if (SetHelperBtnEnableFunc) SetHelperBtnEnableFunc(enable);
    if (!enable) return;
    UpdateStartButtons();
}

// --- Buttons

// Both are shown, and rest while something is missing.
void QuestDetailsForm::UpdateStartButtons() {
    const bool enough = IsQuestStartCheck(),
               repeat = m_QuestData->clearCount >= 1 && (!m_StoryExistence || m_StorySkipFlg);
    for (auto [type, ready] : {std::pair{Btn::Decide, enough}, {Btn::Btn10, enough && repeat}}) {
        auto* button = m_UiObj->GetButton(type);
        if (!button) continue;
        button->ForceOffIdle();
        if (!ready) button->ForceOffNoEnable(false);
    }
    if (InFirstTutorial() && m_Mode != MODE::IDLE) m_UiObj->SetButtonEnableTouch(Btn::Decide, false);
    if (GameTuto::Instance()->m_TutoPlayFg) m_UiObj->SetButtonEnableTouch(Btn::Btn10, false);
}

void QuestDetailsForm::BtnInitLayout(eUiBtnType type) {
    auto& window = *m_UiObj;
    auto* button = window.GetButton(type);
    switch (type) {
        case Btn::Cancel:
            if (m_CancelBtnType == eCancelBtnKind::HOME || m_CancelBtnType == eCancelBtnKind::NONE)
                window.SetLayerDisp("sw_set_m_quest_start_con_btn_cancel", false);
            else
                window.SetBtnText(type, Ui(m_CancelBtnType == eCancelBtnKind::GETAWAY ? 347 : 2));
            break;
        case Btn::Btn08:
            button->SetVisible(m_CancelBtnType == eCancelBtnKind::HOME);
            window.SetBtnText(type, Ui(350));
            break;
        case Btn::Decide:
            window.SetBtnText(type, Ui(181));
            button->SetOnClickSeReq(eSeSys::IMPORTANT);
            break;
        case Btn::Btn10:
            window.SetBtnText(type, Ui(370));
            if (m_DetailKind == eQuestDetailKind::CIRCLING_EVENT || m_QuestData->noSallyRepetFlg)
                button->SetVisible(false);
            break;
        case Btn::Btn00:
            button->SetOnClickSeReq(eSeSys::CHECKBOX_CHECK_DEL);
            break;
        case Btn::Btn01:
            button->SetOnClickSeReq(eSeSys::CHECKBOX_CHECK);
            break;
        case Btn::Btn03:
        case Btn::Btn04:
            button->SetOnClickSeReq(eSeSys::WINDOW_CHANGE);
            break;
        case Btn::Btn05:
            window.SetBtnText(type, Ui(190));
            break;
        case Btn::Btn15:
            if (m_QuestData->clearHistoryFlg)
                window.SetBtnText(type, Com(2478));
            else
                button->SetVisible(false);
            break;
        default:
            break;
    }
}

void QuestDetailsForm::CallBackBtnOnClickLayout(eUiBtnType) { SetEnableTouch(false); }

void QuestDetailsForm::SetStorySkip(bool skip) {
    m_StorySkipFlg = skip;
    for (auto [type, shown] : {std::pair{Btn::Btn00, skip}, {Btn::Btn01, !skip}})
        m_UiObj->SetButtonVisible(type, shown && m_StoryExistence);
}

void QuestDetailsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    switch (type) {
        case Btn::Close:
        case Btn::Cancel:
        case Btn::Btn08:
            PrevFunc();
            if (PushCancelBtnFunc) PushCancelBtnFunc();
            break;
        case Btn::Decide:
            if (InFirstTutorial() && GameTuto::Instance()->GetStepScriptNeedInput() != Wait::STEP_GOTO_BATTLE_1_2)
                break;
            SceneTransitionFunc(FightTab());
            break;
        case Btn::Btn10:
            if (m_StoryExistence && !m_StorySkipFlg) SetStorySkip(true);
            GameOption::m_RepeatBtlMaxItem =
                m_QuestData->sallyType == 1 ? GameUser::GetOwnerItemNumFromDbId(m_QuestData->sallyItemId) : -1;
            RepeatStartFlg = true;
            SceneTransitionFunc(FightTab());
            break;
        case Btn::Btn00:
            SetStorySkip(false);
            UpdateStartButtons();
            break;
        case Btn::Btn01:
            SetStorySkip(true);
            UpdateStartButtons();
            break;
        case Btn::Btn03:
        case Btn::Btn04:
            SetCorpsNo(m_SelectCorpsNo + (type == Btn::Btn03 ? -1 : 1));
            UnitUpdate();
            break;
        case Btn::Btn05:
            SceneTransitionFunc(Tab::SCENE_DECK_EDIT);
            break;
        case Btn::Btn06:
            if (PushDropItemInfoBtn) PushDropItemInfoBtn();
            break;
        case Btn::Btn15:
            MenuMan::MenuStackPush(New<ClearWindowMenuStack>(this, m_QuestData->questType, m_QuestData->mQuestId,
                                                             m_QuestData->userQuestId));
            break;
        default:
            break;
    }
}

// --- Setting up

void QuestDetailsForm::PanelInitLayout() {
    auto& window = *m_UiObj;
    window.SetInOutAnimInReq();
    SetCorpsNo(GameUser::m_SelectCorpsNo);
    if (m_BoostSForm) window.SetAddLayout("c_parts_boost_s", m_BoostSForm->RootLayout(), "set_m_quest_detail");
    if (m_BoostDtlForm) window.SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
    window.SetLayerDisp("sw_set_m_quest_start_set_m_quest_unit_pve", false);
    TextInit();
    SetTextureInit();
    SetUpStory();
    UnitUpdate();
    window.SetRaycastTarget("layer", true, "img_c_win_scr_bk");
    window.SetLayerAnime("sw_anim_m_quest_arrow_con_btn_04", "logo_act", "loen_act", true);
    SetUpHelperBox();
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    SetUpBoosts();
    SetStorySkip(m_StoryExistence && m_QuestData->clearCount > 0);
    window.SetTextBestFit(33, true);
}

void QuestDetailsForm::SetUpStory() {
    m_StoryExistence = IsStory(m_QuestData->afterDramaId) || IsStory(m_QuestData->beforeDramaId);
    m_UiObj->SetText(31, m_StoryExistence ? Ui(351) : "");
}

void QuestDetailsForm::SetUpHelperBox() {
    auto& window = *m_UiObj;
    if (!m_QuestData->noSupportFlg) {
        for (auto* layer : {"sw_anim_m_quest_unitbox_fri_img_m_quest_unitbox_b_ef",
                            "sw_anim_m_quest_unitedit_01_btn_m_quest_unit_touch_01"})
            window.SetLayerAnime(layer, "s_00", "e_00", true);
        return;
    }
    for (auto* name : {"img_m_quest_skillbox_b", "img_m_quest_detail_09_b"})
        window.SetImageDisp(name, false, "set_m_quest_unit");
    window.SetLayerDisp("sw_anim_m_quest_unitedit_01_btn_m_quest_unit_touch_01", false);
    window.SetTextureSlice("layer", "img_m_quest_nohelper", "img_m_quest_unitbox_b");
}

void QuestDetailsForm::SetUpBoosts() {
    const auto& quest = *m_QuestData;
    if (m_BoostSForm) {
        const bool more = quest.rewardCountUpFlg == 1 || quest.rewardRateUpFlg == 1;
        m_BoostSForm->SetDispActive(more);
        if (more) m_BoostSForm->AddBoostType(BoostSForm::eBoostSType::BOUNE), m_BoostSForm->StartBoostAnime();
    }
    bool any = false;
    if (m_BoostDtlForm) {
        using Boost = BoostDtlForm::eBoostType;
        for (auto [flag, type] : {std::pair{quest.fundsUpFlg, Boost::AFFINITY_UP_UP},
                                  {quest.bondPointUpFlg, Boost::KIZUNA_P_GET_UP},
                                  {quest.playerExpUpFlg, Boost::EXP_GET_UP},
                                  {quest.costDownFlg, quest.sallyType != 0 ? Boost::COST_CUT : Boost::STAMINA_CUT}})
            if (flag == 1) m_BoostDtlForm->AddBoostType(type), any = true;
        m_BoostDtlForm->SetDispActive(any);
        if (any) m_BoostDtlForm->StartBoostAnime();
    }
    if (auto* badge = _boostVipRes ? _boostVipRes->UiObject() : nullptr) {
        m_UiObj->SetAddLayout(any ? "c_parts_boost_vip" : "c_parts_boost_vip_2", badge);
        badge->SetLayerAnime("sub_c_parts_boost_vip", "s_00", "e_00", true);
    }
}

// --- The corps

void QuestDetailsForm::SetCorpsUpdate(int32_t no) {
    SetCorpsNo(no);
    UnitUpdate();
    TextInit();
    SetTextureInit();
}
void QuestDetailsForm::ReloadSet(Quest quest, const Helper& helper) {
    m_QuestData = std::move(quest);
    m_HelperUnit = helper;
    TextInit();
    SetTextureInit();
}

bool QuestDetailsForm::SetCorpsNo(int32_t no) {
    no = no < 0 ? CORPS_NUM - 1 : no >= CORPS_NUM ? 0 : no;
    const auto tab = [this](int32_t corps, const char* slice) {
        if (corps >= 0)
            m_UiObj->SetTextureSlice(Name("img_m_unit_tab_base_", std::string(1, char('a' + corps))), slice);
    };
    if (no != m_SelectCorpsNo) {
        tab(no, "img_m_unit_tab_base_01");
        tab(m_SelectCorpsNo, "img_m_unit_tab_base_00");
        m_SelectCorpsNo = no;
    }
    UpdateStartButtons();
    return true;
}

static CorpsData* Corps(int32_t no) {
    auto& list = GameUser::Corps().m_CorpsList;
    return no >= 0 && no < int32_t(list.size()) ? &list[size_t(no)] : nullptr;
}

void QuestDetailsForm::UnitUpdate() {
    auto* corps = Corps(m_SelectCorpsNo);
    m_UiObj->SetText(9, corps && !corps->m_CorpsName.empty() ? corps->m_CorpsName : Com(295, {m_SelectCorpsNo + 1}));
    FightingPowerTextUpdate();
    if (ChangeUnitTextureFunc) ChangeUnitTextureFunc(m_SelectCorpsNo);
    auto* leader = corps ? GameUser::GetOwnerCharaFromDbIdOrNull(corps->m_CharaDbId[0]) : nullptr;
    m_UiObj->SetText(12, leader ? leader->GetLeaderAbilityContentTextCut(SKILL_LENGTH) : "");
}

void QuestDetailsForm::FightingPowerTextUpdate() {
    int32_t power = m_QuestData->noSupportFlg ? 0 : m_HelperUnit.GetBattlePower(true);
    if (auto* corps = Corps(m_SelectCorpsNo)) {
        corps->SetTotalPowerUpdate(false);
        power += corps->m_TotalPower;
    }
    m_UiObj->SetText(10, FightingPowerTextGet(power));
    m_UiObj->SetTextBestFit(10, true, 24, 20);
}
std::string QuestDetailsForm::FightingPowerTextGet(int32_t power) const { return UtilGame::GetNumberMsgComma(power); }

bool QuestDetailsForm::IsQuestStartCheck() {
    const auto& quest = *m_QuestData;
    if (quest.sallyKind != MenuQuest2Types::eSallyKind::CHARA) {
        m_UiObj->SetLayerDisp("sw_set_m_quest_start_anim_m_quest_lock_huki", false);
        return true;
    }
    auto* corps = Corps(m_SelectCorpsNo);
    const auto present = [&](int32_t person) {
        return corps && std::ranges::any_of(corps->m_CharaDbId, [&](int64_t id) {
                   auto* card = id > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(id) : nullptr;
                   return card && PersonOf(card->POwnerChara()->GetMasterParam()) == person;
               });
    };
    const auto needed = {quest.sallyVal1, quest.sallyVal2, quest.sallyVal3, quest.sallyVal4};
    const bool all = std::ranges::all_of(needed, [&](int32_t person) { return person <= 0 || present(person); });
    const float light = all ? 0.5f : 1.0f;
    m_UiObj->SetLayerColor("sw_set_m_quest_lock_huki_img_m_quest_lock_huki", {light, light, light, 1});
    return all;
}

// --- Texts

std::string QuestDetailsForm::MissionConditions(int32_t kind, int32_t value) const {
    const std::string text = GameParam::GetQuestMissionText(kind, value, true);
    return text.empty() ? Com(793) : text;
}

void QuestDetailsForm::CostTextUpdate() {
    const auto& quest = *m_QuestData;
    if (quest.cost < 1) return m_UiObj->SetText(3, "0");
    const bool enough = quest.sallyType == 0 ? GameUser::m_Stamina >= quest.cost
                                             : quest.sallyType == 1 &&
                                                   GameUser::GetOwnerItemNumFromDbId(quest.sallyItemId) >= quest.cost;
    const char* color = !enough ? "#ff0000" : quest.costDownFlg == 1 || _vipCostDownEffect ? "#ff9900" : "#fff000";
    m_UiObj->SetText(3, Name(Name("<color=", color), ">" + ToText(quest.cost) + "</color>"));
}

void QuestDetailsForm::TextInit() {
    const auto& quest = *m_QuestData;
    auto& window = *m_UiObj;
    window.SetText(0, quest.homeQuestName);
    window.SetTextBestFit(0, true);
    const std::string force = quest.recommendForce < 1 ? "-" : UtilGame::GetNumberMsgComma(quest.recommendForce);
    window.SetText(1, HasCost() ? force : "");
    if (auto* text = window.GetText(1); text && force.size() > 7) text->SetFontSize(18);
    if (HasCost()) window.SetText(33, "");
    window.SetText(2, quest.waveCount);
    HasCost() ? CostTextUpdate() : window.SetText(3, "");
    window.SetText(4, MissionConditions(quest.attainKind1, quest.attainVal1));
    window.SetText(5, MissionConditions(quest.attainKind2, quest.attainVal2));
    window.SetText(6, MissionConditions(quest.attainKind3, quest.attainVal3));
    for (auto [number, kind, count] :
         {std::tuple{7, quest.clRewardKind, quest.clRewardCount}, {8, quest.compRewardKind, quest.compRewardCount}}) {
        window.SetText(number, count < 1                      ? ""
                               : kind == ::eRewardKind::MONEY ? UtilGame::GetMoneyMsgComma(count, false)
                                                              : Com(743, {count}));
        window.SetTextBestFit(number, true);
    }
    window.SetText(13, quest.noSupportFlg || m_HelperUnit.mCharaId < 1
                           ? ""
                           : ParamAbility::GetContentTextwithLengthCut(
                                 CardDataUtil::GetReserveUnit2CardDataAdapter(m_HelperUnit)
                                     ->GetCardSkillData(GameCardDataAdapter::SkillKind::LEADERSKILL, true)
                                     .ContentText(),
                                 SKILL_LENGTH));
    for (int32_t number : {16, 18}) window.SetText(number, "");
    auto* person = quest.sallyKind == MenuQuest2Types::eSallyKind::CHARA
                       ? GameParam::GetPersonFromDataIdOrNull(quest.sallyVal1)
                       : nullptr;
    window.SetText(19, person ? Com(512, {person->GetFullName()}) : "");
    window.SetText(20, Com(858));
    window.SetText(21, quest.noSupportFlg ? "" : Com(859));
    window.SetText(32, m_DetailKind == eQuestDetailKind::CIRCLING_EVENT ? "" : Ui(367));
    m_PeriodFlg = false;
}

// --- Pictures

void QuestDetailsForm::ShowReward(int32_t frame, bool shown, bool received, int32_t kind, int32_t value) {
    const char* place = frame == QuestDetailsRes::eRewardFrameKind::FIRST_REWARD ? "a" : "b";
    const std::string view = Name("sw_set_m_quest_detail_nml_sub_m_quest_reward_", place);
    auto& item = *m_CardItemObj[size_t(frame)];
    auto& chara = *m_CardIObj[size_t(frame)];
    ShowImage(*m_UiObj, Name("img_c_parts_comp_01_", place), shown && received);
    m_Res->m_RewardObj[size_t(frame)]->SetActive(shown);
    if (!shown) return;
    const bool character = kind == ::eRewardKind::CHARA;
    item.SetActiveFlg(!character);
    chara.SetActiveFlg(character);
    if (character) {
        chara.SetUnitId(value);
        chara.SetRenderFramePicture(false);
        chara.SetBoostEnableFlg(false, false);
    } else {
        item.SetRewardItem(kind, value);
        item.SetRenderFlgRarePicture(false);
    }
    const float light = received ? 0.5f : 1.0f;
    m_UiObj->SetLayerColor(view, {light, light, light, 1});
    if (received)
        m_Res->m_RewardObj[size_t(frame)]->SetLayerAnime("sub_m_quest_reward_img_m_quest_reward_fr_ef_04", "s_00",
                                                         "s_00", false);
}

void QuestDetailsForm::SetUpRewards() {
    const auto& quest = *m_QuestData;
    using Frame = QuestDetailsRes::eRewardFrameKind;
    const int32_t missions = (quest.attainKind1 != 0) + (quest.attainKind2 != 0) + (quest.attainKind3 != 0);
    const int32_t achieved = (quest.attainFlg1 == 1) + (quest.attainFlg2 == 1) + (quest.attainFlg3 == 1);
    ShowReward(Frame::COMP_REWARD, quest.compRewardCount >= 1, achieved >= missions, quest.compRewardKind,
               quest.compRewardValue);
    ShowReward(Frame::FIRST_REWARD, quest.clRewardCount >= 1 && quest.clRewardKind >= 0, quest.clearCount >= 1,
               quest.clRewardKind, quest.clRewardValue);
}

void QuestDetailsForm::SetUpBoardEvent() {
    auto& window = *m_UiObj;
    constexpr const char *WARNING = "sw_set_m_quest_start_anim_m_quest_warning",
                         *WARNING2 = "sw_set_m_quest_start_anim_m_quest_warning2";
    if (m_DetailKind != eQuestDetailKind::CIRCLING_EVENT) {
        for (auto* layer : {"sw_set_m_quest_detail_set_m_quest_detail_rote", WARNING, WARNING2})
            window.SetLayerDisp(layer, false);
        return;
    }
    using Record = MenuQuest2Types::sUserQuestList;
    window.SetLayerDisp("sw_set_m_quest_detail_set_m_quest_detail_nml", false);
    const auto* rewards = GetRewardListFunc ? GetRewardListFunc() : nullptr;
    for (size_t i = 0; i < m_CycleRewardObj.size(); ++i) {
        const bool there = rewards && i < rewards->size();
        m_CycleRewardObj[i]->SetActiveFlg(there);
        if (there) m_CycleRewardObj[i]->SetRewardItem((*rewards)[i].kind, (*rewards)[i].value);
    }
    const int32_t back = m_QuestData->backImgId;
    const bool plain = back == Record::BACK_IMG_ID_Dunvolk;
    window.SetLayerDisp(WARNING, !plain);
    window.SetLayerDisp(WARNING2, plain);
    window.SetLayerAnime(plain ? "sw_anim_m_quest_warning2_img_m_quest_evrote_obi_ef"
                               : "sw_anim_m_quest_warning_img_m_travel_event_obi_03_ef",
                         "logo_act", "loen_act", true);
    window.SetLayerDisp("sw_set_m_quest_detail_rote_img_m_quest_mission_txt", back != Record::BACK_IMG_ID_Marrowgilt);
    window.SetLayerDisp("sw_set_m_quest_detail_rote_img_m_quest_reward_txt2", back == Record::BACK_IMG_ID_Marrowgilt);
}

void QuestDetailsForm::SetTextureInit() {
    const auto& quest = *m_QuestData;
    auto& window = *m_UiObj;
    SetUpBoardEvent();
    window.SetLayerDisp("sw_set_m_quest_detail_set_m_quest_limit_box", m_PeriodFlg);
    SetUpRewards();
    for (int32_t i = 1; i <= 3; ++i) window.SetTextureSlice("img_c_parts_leader_" + No(i), "img_c_parts_dummy");

    auto& price = *m_CardItemObj[QuestDetailsRes::eItemKind::CONSUME_RES];
    const bool item = quest.cost >= 1 && quest.sallyType != 0;
    price.SetActiveFlg(item);
    if (item) price.SetItemId(quest.sallyItemId);
    price.SetRenderFlgRarePicture(false);
    ShowImage(window, "img_m_quest_detail_11", item);
    ShowImage(window, "img_m_quest_detail_02_b", !item && HasCost());

    if (quest.difficulty == 1)
        window.SetTextureSlice("img_m_quest_list_obi_04_d", "img_m_quest_list_obi_04_e", "set_m_quest_detail");
    for (auto [place, achieved, kind] : {std::tuple{"a", quest.attainFlg1, quest.attainKind1},
                                         {"b", quest.attainFlg2, quest.attainKind2},
                                         {"c", quest.attainFlg3, quest.attainKind3}}) {
        const std::string orb = Name("img_c_parts_orb_01_", place);
        if (achieved == 1)
            window.SetTextureSlice(orb, "img_c_parts_orb_00");
        else
            ShowImage(window, orb, kind >= 1);
    }
    setEnemyTrendTexture(quest.enemyTrend1, 1);
    setEnemyTrendTexture(quest.enemyTrend2, 2);
    setEnemyTrendTexture(quest.enemyTrend3, 3);
    ShowImage(window, "img_m_quest_detail_12", false);
    if (!HasCost()) ShowImage(window, "img_m_quest_detail_00_b", false);
    for (auto* label : {"m_quest_force_label", "m_quest_cost_label"}) window.SetLayerDisp(label, HasCost());
}

int32_t QuestDetailsForm::EnemyTrendIcon(int32_t trend, bool& boss) {
    boss = (trend >= 6 && trend <= 10) || trend == 12;
    return trend < 1 || trend > 12 ? -1 : trend >= 11 ? 6 : (trend - 1) % 5 + 1;
}
void QuestDetailsForm::setEnemyTrendTexture(int32_t trend, int32_t number) {
    bool boss = false;
    const int32_t icon = EnemyTrendIcon(trend, boss);
    for (bool large : {true, false}) {
        const std::string box = Name(large ? "set_m_quest_enemybox_a_" : "set_m_quest_enemybox_b_", No(number));
        const bool shown = trend >= 1 && large == boss;
        m_UiObj->SetLayerDisp(Name("sw_set_m_quest_list_info_detail_", box), shown);
        if (shown)
            m_UiObj->SetTextureSlice("img_c_parts_ico_style_01", icon < 0 ? "" : "img_c_parts_ico_style_" + No(icon),
                                     box);
    }
}

// --- The board event's bonus

void QuestDetailsForm::SetBonusData(int32_t point, bool flag, DateTime endTime) {
    m_BonusPoint = point, m_BonusFlg = flag, m_BonusEndTime = endTime;
    ShowBonusGauge();
}
void QuestDetailsForm::ShowBonusGauge() {
    constexpr const char *TEXT = "sw_set_m_event_rote_bonus_img_m_quest_evrote_gaugetxt_0",
                         *COVER = "sw_anim_m_quest_evrote_gauge_gauge_cover";
    auto& window = *m_UiObj;
    window.SetLayerDisp(Name(TEXT, "0"), !m_BonusFlg);
    window.SetLayerDisp(Name(TEXT, "1"), m_BonusFlg);
    window.SetLayerDisp("sw_set_m_event_rote_bonus_anim_m_event_rote_bonusgauge", !m_BonusFlg);
    window.SetText(
        33, m_BonusFlg ? DateTimeExtension::ToStringRestTime_MM_SS(m_BonusEndTime - GameClock::ServerNow()) : "");
    const int32_t most = GameDefine::EventCirclingBonusPointMax();
    if (m_BonusFlg || most < 1) return;
    const float at = window.GetAnimeLabelKeyFrame(COVER, "e_00") * float(m_BonusPoint) / float(most);
    window.SetLayerAnime(COVER, at, at, false);
}
