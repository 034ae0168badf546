#include "features/quest/QuestSelectPanelForm.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/VipUtils.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestBoosts.h"
#include "features/quest/QuestListRes.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Form = QuestSelectPanelForm;
using Tuto = GameTuto::eTutoDef;
using Btn = eUiBtnType_;

namespace {
constexpr const char* LIST = "sw_set_m_quest_list";
constexpr const char* PANELS[] = {"sub_m_quest_list_layout_root", "sub_m_quest_list_02_layout_root"};
constexpr const char* LAYERS[] = {LIST, "sw_set_m_quest_list_02", "sw_set_m_quest_list_lock",
                                  "sw_set_m_quest_list_pre_lock"};
constexpr Color WHITE{1, 1, 1, 1}, GREY{0.5f, 0.5f, 0.5f, 1};

struct Goal {
    int32_t kind, value;
    bool reached;
};
std::array<Goal, 3> GoalsOf(const MenuQuest2Types::sUserQuestList& quest) {
    return {{{quest.attainKind1, quest.attainVal1, quest.attainFlg1 == 1},
             {quest.attainKind2, quest.attainVal2, quest.attainFlg2 == 1},
             {quest.attainKind3, quest.attainVal3, quest.attainFlg3 == 1}}};
}
struct Condition {
    int32_t kind, id, value;
};
std::array<Condition, 3> ConditionsOf(const MenuQuest2Types::sUserQuestList& quest) {
    return {{{quest.cKind1, quest.cId1, quest.cVal1},
             {quest.cKind2, quest.cId2, quest.cVal2},
             {quest.cKind3, quest.cId3, quest.cVal3}}};
}
// What a condition asks for.
enum eCondition : int32_t {
    STORY_QUEST = 1,
    CHARA_QUEST,
    EVENT_QUEST,
    SUB_QUEST,
    PERSON,
    BOND,
    LIMIT_EVENT_QUEST,
    HIGH_LEVEL_QUEST = 11
};
int32_t TabOf(int32_t condition) {
    using Tab = MenuQuest2Types::eTabKind;
    switch (condition) {
        case STORY_QUEST:
            return Tab::STORY;
        case CHARA_QUEST:
            return Tab::CHARA;
        case EVENT_QUEST:
            return Tab::EVENT;
        case SUB_QUEST:
            return Tab::SUB;
        case LIMIT_EVENT_QUEST:
            return Tab::LIMIT_EVENT;
        case HIGH_LEVEL_QUEST:
            return Tab::HIGH_LEVEL;
        default:
            return -1;
    }
}
}  // namespace

Form::QuestSelectPanelForm() { JobAdd(&Form::JobExec); }
Form::~QuestSelectPanelForm() = default;

// --- Setting up

Ptr<Form> Form::Setup(Ptr<QuestSelectPanelRes> panelRes, int32_t resIndex,
                      std::vector<Ptr<CardItemLayoutForm>> cardItemform, Ptr<CardILayoutForm> cardIform,
                      Ptr<CardItemLayoutForm> dropItemForm, Ptr<BoostDtlForm> boostDtlForm) {
    m_PanelRes = std::move(panelRes), m_ResIndex = static_cast<size_t>(resIndex);
    m_CardItemForm = std::move(cardItemform), m_CardIForm = std::move(cardIform);
    m_DropItemIcon = std::move(dropItemForm), m_BoostDtlForm = std::move(boostDtlForm);
    m_Layouts[eShownKind::NORMAL] = m_PanelRes->m_PanelObject[m_ResIndex];
    m_Layouts[eShownKind::NO_BATTLE] = m_PanelRes->m_NoBattleObject[m_ResIndex];
    m_Layouts[eShownKind::LOCK] = m_PanelRes->m_LockObject[m_ResIndex];
    for (size_t kind = 0; kind < eShownKind::ADVANCE_LOCK; ++kind) {
        m_PanelSize[kind] = UiScrollCell::SizeOf(m_Layouts[kind]);
        m_Layouts[kind]->SetActive(false);
    }
    m_PanelSize[eShownKind::ADVANCE_LOCK] = m_PanelSize[eShownKind::LOCK];
    m_UiObj = PanelObj();
    if (m_DropItemIcon) m_DropItemIcon->SetNeedFrame(false);
    return this;
}
void Form::SetEventPanel(Ptr<GameUiObject> advanceLockPanel) {
    auto& panel = m_Layouts[eShownKind::ADVANCE_LOCK] = std::move(advanceLockPanel);
    if (!panel) return;
    m_PanelSize[eShownKind::ADVANCE_LOCK] = UiScrollCell::SizeOf(panel);
    panel->SetInOutLayer("sub_m_quest_list_pre_lock_con_btn_01");
}

void Form::JobExec() {
    if (!m_PanelRes) return;
    if (m_Mode == MODE::INIT) {
        for (auto* part : {PanelObj(), NoBattleObj()})
            part->SetButtonCallbackAll({}, Late(this, &Form::CallBackPanelBtnOnClick),
                                       Late(this, &Form::CallBackPanelBtnOnClick02));
        for (auto* part : {LockObj(), AdvanceLockObj()})
            if (part) part->AfterClick(Late(this, &Form::CallBackPanelBtnOnClick));
        for (int32_t text : {13, 17}) PanelObj()->SetTextBestFit(text, true);
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        for (size_t kind = 0; kind < eShownKind::ADVANCE_LOCK; ++kind)
            if (!m_Layouts[kind]->ChkInitLayout()) return;
        if (GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG005)) SetActive(false);
        m_Mode = MODE::UPDATE;
        if (m_QuestData) InfoUpdate(m_QuestData), SetShow();  // it was filled before it was ready
    } else {
        m_Drop.Update();
        if (m_StaminaTextInitFg && m_UiObj && m_UiObj->GetActive())
            CostTextUpdate();  // its colour follows what there is
    }
}

void Form::Destroy() {
    FormBase::Destroy();
    m_Mode = MODE::IDLE;
}
void Form::SetActive(bool active) {
    for (size_t kind = 0; kind < eShownKind::ADVANCE_LOCK; ++kind)
        if (m_Layouts[kind]) m_Layouts[kind]->SetRaycastTargetTemp(active);
}

// --- Filling it

Form::eShownKind Form::ShownAs(ePanelKind kind) {
    switch (kind) {
        case ePanelKind::NO_BATTLE_PANEL:
            return eShownKind::NO_BATTLE;
        case ePanelKind::LOCK_PANEL:
            return eShownKind::LOCK;
        case ePanelKind::ADVANCE_LOCK_PANEL:
            return eShownKind::ADVANCE_LOCK;
        default:
            return eShownKind::NORMAL;
    }
}

void Form::InfoUpdate(Row row) {
    m_QuestData = std::move(row);
    if (!GetQuestData() || m_Mode == MODE::INIT || m_Mode == MODE::BTN_INIT) return;
    const auto* vip = GameUser::VipList();
    const int32_t tab = Tab();
    _vipCostDownEffect =
        vip && VipUtils::HasVipCostDownEffect(vip->effect) && tab >= eTabKind::STORY && tab <= eTabKind::VASK;
    m_PanelKind = ShownAs(m_QuestData->m_PanelKind);
    if (!m_Layouts[m_PanelKind]) m_PanelKind = eShownKind::NORMAL;  // no event has come with its panels yet
    m_UiObj = m_Layouts[m_PanelKind];
    for (auto& part : m_Layouts)
        if (part) part->SetActive(false);
    m_StaminaTextInitFg = false;
    TextUpdate();
    ImageUpdate();
    for (auto& button : m_UiObj->ButtonList())
        if (button) BtnInitLayout(button->UiBtnType());
    AdvanceSetting();
    BoostUpdate();
    if (!GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG002)) return;
    // The first quest is the one to play.
    const bool first = Data().sallyFlg == 1 && Data().clearCount < 1;
    for (auto& part : m_Layouts)
        for (auto& button : part ? part->ButtonList() : std::vector<Ref<UiButtonAnimeBase>>())
            if (button) button->SetEnableTouch(first && button->UiBtnType() == Btn::Btn00);
}

std::string Form::FightingPowerTextGet(int32_t power) { return UtilGame::GetNumberMsgComma(power); }

void Form::TextUpdate() {
    const auto& quest = Data();
    auto& part = *m_UiObj;
    if (m_PanelKind != eShownKind::ADVANCE_LOCK) part.SetText(0, quest.questName);
    CostTextUpdate();
    if (m_PanelKind == eShownKind::NORMAL) {
        const std::string power = quest.recommendForce < 1 ? "-" : FightingPowerTextGet(quest.recommendForce);
        part.SetText(13, quest.pveFlg ? "" : power);
        part.SetText(18, quest.pveFlg ? power : "");
        part.SetText(14, quest.waveCount < 1 ? "-" : ToText(quest.waveCount));
        part.SetText(16, "");
        int32_t text = 7;
        for (auto [kind, value, reached] : GoalsOf(quest)) {
            const std::string goal = GameParam::GetQuestMissionText(kind, value, true);
            part.SetText(text++, goal.empty() ? ComMes(common_BattleResultMissionNone) : goal);
        }
        part.SetText(17, quest.compRewardCount < 1
                             ? ""
                             : ComMes(common_ZoveradPresentCount,
                                      {quest.compRewardKind == eRewardKind::MONEY
                                           ? UtilGame::GetMoneyMsg(quest.compRewardCount, false, true)
                                           : ToText(quest.compRewardCount)}));
    } else if (m_PanelKind == eShownKind::LOCK) {
        ConditionsUpdate();
    } else if (m_PanelKind == eShownKind::NO_BATTLE) {
        part.SetText(1, ComMes(common_StoryWithoutFight));
    }
}

void Form::ConditionsUpdate() {
    if (m_PanelKind != eShownKind::LOCK || !GetQuestData() || !m_UiObj) return;
    const auto& quest = Data();
    const auto conditions = ConditionsOf(quest);
    for (int32_t i : {0, 1}) {
        m_UiObj->SetText(i + 1, GetReleaseConditionText(quest, i));
        m_UiObj->SetImageDisp(i == 0 ? "img_m_quest_clear_a" : "img_m_quest_clear_b",
                              conditions[static_cast<size_t>(i)].kind != 0 && IsReleaseCondition(quest, i));
    }
}

void Form::CostTextUpdate() {
    const auto& quest = Data();
    m_StaminaTextInitFg = true;
    if (m_PanelKind == eShownKind::NO_BATTLE) return m_UiObj->SetText(10, quest.cost);
    if (m_PanelKind != eShownKind::NORMAL) return;
    if (quest.pveFlg) return m_UiObj->SetText(10, "");
    if (quest.cost < 1) return m_UiObj->SetText(10, "0");
    const bool enough = quest.sallyType == 0   ? GameUser::m_Stamina >= quest.cost
                        : quest.sallyType == 1 ? GameUser::GetOwnerItemNumFromDbId(quest.sallyItemId) >= quest.cost
                                               : false;
    const char* colour = !enough ? "#ff0000" : quest.costDownFlg == 1 || _vipCostDownEffect ? "#ff9900" : "#fff000";
    m_UiObj->SetText(10, std::string("<color=") + colour + ">" + ToText(quest.cost) + "</color>");
    m_UiObj->SetText(15, "");
}

int32_t Form::GetClearOrb(const sUserQuestList& quest) {
    int32_t goals = 0, reached = 0;
    for (auto& goal : GoalsOf(quest)) goals += goal.kind != 0, reached += goal.reached;
    const bool cleared = quest.clearCount > 0;
    if ((cleared && (reached >= goals || quest.battleFlg == 1)) || (goals > 0 && quest.compFlg == 1)) return 2;
    return !cleared ? 0 : reached > 0 ? 1 : 3;
}

void Form::ImageUpdate() {
    const auto& quest = Data();
    auto& part = *m_UiObj;
    if (m_PanelKind == eShownKind::NO_BATTLE) {
        part.SetImageDisp("img_m_quest_ico_tutorial", false);
        part.SetTextureSlice("img_m_quest_orb", quest.clearCount < 1 ? "img_m_quest_orb_00" : "img_m_quest_orb_02");
    } else if (m_PanelKind == eShownKind::NORMAL) {
        NormalImageUpdate();
    }
    const int32_t tab = Tab();
    const bool hasDifficulty = tab == eTabKind::STORY || tab == eTabKind::VASK || tab == eTabKind::GOLD;
    if (m_PanelKind != eShownKind::NO_BATTLE)
        for (const char* face : {"btn", "btn_ef"})
            part.SetTextureSlice("img_m_quest_list_obi_01",
                                 hasDifficulty && m_DifficultyState == eDifficultyState::HARD
                                     ? "img_m_quest_list_obi_06"
                                     : "img_m_quest_list_obi_01",
                                 face);
    m_PanelRes->m_NewObject[m_ResIndex]->UiObject()->SetActive(quest.readStatus == 0 && tab != eTabKind::EVENT);
    BadgeUpdate();
}

void Form::NormalImageUpdate() {
    const auto& quest = Data();
    auto& part = *m_UiObj;
    int32_t place = 0, goals = 0;
    for (auto& goal : GoalsOf(quest)) {
        const std::string mark = std::string("img_c_parts_orb_01_") + static_cast<char>('a' + place++),
                          number = "img_m_quest_orb_num_" + ToTextPadded(place, 2);
        const bool shown = goal.reached || goal.kind != 0;
        part.SetImageDisp(mark, shown);
        part.SetImageDisp(number, shown);
        if (shown) part.SetTextureSlice(mark, goal.reached ? "img_c_parts_orb_00" : "img_c_parts_orb_01");
        goals += goal.kind != 0;
    }
    const bool item = !quest.pveFlg && quest.cost > 0 && quest.sallyType != 0, stamina = !quest.pveFlg && !item;
    m_CardItemForm[QuestSelectPanelRes::eItemKind::COST]->SetActiveFlg(item);
    if (item) {
        m_CardItemForm[QuestSelectPanelRes::eItemKind::COST]->SetRewardItem(eRewardKind::ITEM, quest.sallyItemId);
        m_CardItemForm[QuestSelectPanelRes::eItemKind::COST]->SetRenderFlgRarePicture(false);
    }
    part.SetImageDisp("img_m_quest_detail_11", item);
    part.SetImageDisp("img_m_quest_detail_02_b", stamina);
    part.SetLayerDisp("sw_set_m_quest_list_costLabel", !quest.pveFlg);
    part.SetImageDisp("img_m_quest_detail_12", quest.pveFlg);
    part.SetImageDisp("img_m_quest_detail_00_b", !quest.pveFlg);
    RewardUpdate();

    const int32_t orb = GetClearOrb(quest);
    const bool complete = orb == 2 && goals > 0;
    part.SetTextureSlice("img_m_quest_orb", "img_m_quest_orb_" + ToTextPadded(orb, 2));
    part.SetImageDisp("img_txt_m_quest_clear", complete);
    part.SetLayerColor("sw_set_m_quest_list_mission_sub_m_quest_reward", complete ? GREY : WHITE);
    m_PanelRes->m_RewardObj[m_ResIndex]->SetLayerAnime("sub_m_quest_reward_img_m_quest_reward_fr_ef_04",
                                                       complete ? "e_00" : "s_00", "e_00", !complete);
    const bool tutorial = Tab() == eTabKind::STORY && (quest.mQuestId == 1 || quest.mQuestId == 2);
    part.SetImageDisp("img_m_quest_mission_base", !tutorial);
    part.SetLayerDisp("sw_set_m_quest_list_mission_anim_m_quest_reward_fr", !tutorial);
}

void Form::RewardUpdate() {
    const auto& quest = Data();
    auto& item = *m_CardItemForm[QuestSelectPanelRes::eItemKind::COMP];
    const bool any = quest.compRewardKind >= 0,
               chara = any && quest.compRewardKind == eRewardKind::CHARA && m_CardIForm;
    m_PanelRes->m_RewardObj[m_ResIndex]->SetActive(any);
    item.SetActiveFlg(any && !chara);
    if (m_CardIForm) m_CardIForm->SetActiveFlg(chara);
    if (chara) {
        m_CardIForm->SetBoostEnableFlg(false, false);
        m_CardIForm->SetUnitId(quest.compRewardValue);
    } else if (any) {
        item.SetRewardItem(quest.compRewardKind, quest.compRewardValue);
        item.SetRenderFlgRarePicture(false);
    }
}

void Form::BadgeUpdate() {
    const auto& quest = Data();
    if (m_PanelKind == eShownKind::NO_BATTLE) return m_Drop.Setup(nullptr, {}, QuestDropBalloon::eSize::SMALL, nullptr);
    m_Drop.Setup(m_UiObj, LAYERS[m_PanelKind], QuestDropBalloon::eSize::SMALL, m_DropItemIcon);
    m_Drop.Show(quest.dropGoldBadgeFlg && m_PanelKind != eShownKind::ADVANCE_LOCK, quest.dropItemData,
                GetDropItemIconAnimTimeFunc ? GetDropItemIconAnimTimeFunc() : 0);
}

// --- Quests of events, which can be won a few times

void Form::AdvanceSetting() {
    if (m_PanelKind == eShownKind::ADVANCE_LOCK) return ShowUsedUp();
    if (m_PanelKind != eShownKind::NORMAL) return;
    const auto& quest = Data();
    const bool limited = Tab() == eTabKind::LIMIT_EVENT && quest.sallyFlg != 0 && quest.sallyLimit >= 1;
    std::string limit;
    if (limited && IsUsedUp())
        limit = ComMes(common_QuestTries, {"<color=red>" + ToText(quest.sallyCount) + "</color>", quest.sallyLimit});
    else if (limited)
        limit = "<color=#fff000>" + ComMes(common_QuestTries, {quest.sallyCount, quest.sallyLimit}) + "</color>";
    for (auto [text, value] : {std::pair{19, std::string()}, {20, limit}, {21, std::string()}})
        m_UiObj->SetText(text, value);
    m_UiObj->SetLayerDisp("sw_set_m_quest_list_set_m_quest_limit_box", Tab() != eTabKind::LIMIT_EVENT);
    m_UiObj->SetLayerDisp("sw_set_m_quest_list_set_m_quest_limit_box_pre", limited);
    m_UiObj->SetLayerDisp("sw_set_m_quest_list_set_m_quest_list_mission", true);
    m_UiObj->SetLayerDisp("sub_m_quest_list_set_m_quest_panel_chain", false);
}

void Form::ShowUsedUp() {
    const auto& quest = Data();
    auto& part = *m_UiObj;
    part.SetTextureSlice("img_m_quest_orb", "img_m_quest_orb_" + ToTextPadded(GetClearOrb(quest), 2));
    part.SetText(1, quest.questName);
    part.SetText(15, ComMes(common_WaitForNextEvent));
    part.SetText(19, ComMes(common_QuestTriesUsed));
    part.SetText(20,
                 ComMes(common_QuestTries, {"<color=red>" + ToText(quest.sallyCount) + "</color>", quest.sallyLimit}));
    for (const char* view :
         {"sub_m_quest_list_pre_lock_set_m_quest_list_pre_lock", "sw_set_m_quest_list_pre_lock_con_btn_00",
          "sw_set_m_quest_list_pre_lock_img_m_quest_list_orb_base", "sw_set_m_quest_list_pre_lock_img_m_quest_orb"})
        part.SetLayerColor(view, GREY);
    part.SetImageDisp("img_m_quest_ico_tutorial", false);
    part.SetInOutAnimReq("s_00", "e_00");
    if (auto* button = part.GetButton(Btn::Btn00)) button->ForceOffNoEnable(true);
    if (auto* story = part.GetButton(Btn::Btn01)) story->ForceOffNoEnable(false);
}

void Form::BoostUpdate() {
    if (!m_BoostDtlForm) return;
    if (!std::exchange(m_BoostAddFlg, true))
        PanelObj()->SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
    const auto of = [this](auto& event) {
        return !event->userQuestFolderList.empty() && event->userQuestFolderList[0]->mFolderId == Data().mFolderId;
    };
    const bool campaign = EventList && std::ranges::any_of(EventList(), of);
    if (campaign)
        ShowQuestBoosts(*m_BoostDtlForm, Data());
    else
        m_BoostDtlForm->StopBoostAnime(), m_BoostDtlForm->BoostTypeListClear(), m_BoostDtlForm->SetDispActive(false);
}

// --- Showing it

void Form::SetShow() {
    if (!GetQuestData() || !m_UiObj) return;
    auto& mark = *m_PanelRes->m_NewObject[m_ResIndex]->UiObject();
    if (GetCloseFolderAnimFlgFunc && GetCloseFolderAnimFlgFunc()) {
        mark.SetActive(false);
        for (auto& part : m_Layouts)
            if (part) part->SetActive(false);
        return;
    }
    for (auto& part : m_Layouts)
        if (part) part->SetActive(part == m_UiObj);
    PlaceNewBadge();
    const bool moves = GetOpenFlgFunc && GetOpenFlgFunc() && Tab() != eTabKind::CHARA;
    if (!moves) SetIdle();
    if (!moves || !GetOpenPanelFlgFunc || !GetOpenPanelFlgFunc()) m_UiObj->SetInOutAnimReq("e_00", "e_00");
}
void Form::PlaceNewBadge() {
    if (m_PanelKind > eShownKind::NO_BATTLE || m_NewBadgeAt == m_UiObj) return;
    m_NewBadgeAt = m_UiObj;
    m_UiObj->SetAddView(m_PanelRes->m_NewObject[m_ResIndex]->UiObject(),
                        std::string(LAYERS[m_PanelKind]) + "_c_parts_new_02");
}
void Form::SetIdle() {
    if (m_UiObj && m_UiObj->Root()) m_UiObj->Root()->SetLocalScale(1);
    if (m_Mode == MODE::UPDATE) m_Mode = MODE::IDLE;
}
void Form::SetHide() {
    for (auto& part : m_Layouts) {
        if (!part) continue;
        part->SetInOutAnimReq("s_00", "s_00");
        part->SetActive(false);
    }
}
void Form::QuestClearSetting() { m_PanelRes->m_NewObject[m_ResIndex]->UiObject()->SetActive(false); }

// --- Touches

void Form::SetBtnEnable(bool enable) {
    m_Enable = enable;
    for (size_t kind = 0; kind < eShownKind::ADVANCE_LOCK; ++kind)
        for (auto& button : m_Layouts[kind] ? m_Layouts[kind]->ButtonList() : std::vector<Ref<UiButtonAnimeBase>>())
            if (button) button->SetEnableTouch(enable && button->UiBtnType() == Btn::Btn00);
    if (!enable || !GetQuestData() || !m_UiObj || m_Mode == MODE::INIT || m_Mode == MODE::BTN_INIT) return;
    for (auto& button : m_UiObj->ButtonList())
        if (button) BtnInitLayout(button->UiBtnType());
}

void Form::BtnInitLayout(eUiBtnType type) {
    const auto& quest = Data();
    if (type == Btn::Btn00) {
        if (auto* panel = PanelObj()->GetButton(type)) panel->SetOnClickSeReq(eSeSys::DECIDE);
        // A greyed one can be touched, too: it says why.
        auto* button = m_UiObj->GetButton(type);
        const bool playable = quest.sallyFlg != 0 && !IsUsedUp();
        if (!playable) button->ForceOffNoEnable(true);
        button->SetEnableTouch(m_Enable);
        if (m_PanelKind <= eShownKind::NO_BATTLE) m_UiObj->SetLayerColor(PANELS[m_PanelKind], playable ? WHITE : GREY);
    } else if (type == Btn::Btn01 && m_PanelKind == eShownKind::NORMAL) {
        const auto isStory = [](const std::string& id) { return Units(id) > 1 || ParseInt(id, -1) > 0; };
        auto* button = PanelObj()->GetButton(type);
        if ((isStory(quest.beforeDramaId) || isStory(quest.afterDramaId)) && quest.clearCount > 0) {
            button->ForceOffIdle();
            button->SetEnableTouch(m_Enable);
        } else {
            button->SetEnableTouch(true);  // else it does not change its look
            button->ForceOffNoEnable(false);
        }
    }
}

void Form::CallBackPanelBtnOnClick02(eUiBtnType type) {
    if (type == Btn::Btn00 && GetQuestData() && Data().sallyFlg == 1 && !IsUsedUp() && SelectQuestClickFunc)
        SelectQuestClickFunc();
}
void Form::CallBackPanelBtnOnClick(eUiBtnType type) {
    const Quest quest = GetQuestData();
    if (!quest) return;
    if (type == Btn::Btn01) {
        if (StoryViewingFunc) StoryViewingFunc(quest);
        return;
    }
    if (type != Btn::Btn00) return;
    Question why{.title = ComMes(common_QuestLocked), .buttons = eAsk::OK};
    if (IsUsedUp())
        why = {.text = ComMes(common_StoryClosed), .buttons = eAsk::OK};
    else if (quest->sallyFlg == 1)
        return SelectQuest ? SelectQuest(quest) : void();
    else
        why.text = GetReleaseText(*quest);
    m_BarsOff.Set(true);
    Ask(why, this, [this] { m_BarsOff.Set(false); });
}

// --- What a locked quest waits for

bool Form::IsReleaseCondition(const sUserQuestList& quest, int32_t index) const {
    const auto [kind, id, value] = ConditionsOf(quest)[static_cast<size_t>(index)];
    if (kind == 0) return true;
    if (kind == PERSON || kind == BOND) {
        auto* person = GameParam::GetPersonFromDataId(id);
        return person && (kind == PERSON ? person->m_PersonGroupLevel : person->m_KizunaLevelNow) >= value;
    }
    const int32_t tab = TabOf(kind);
    const Quest other =
        tab >= 0 && SearchIdQuestDataFunc ? SearchIdQuestDataFunc(id, static_cast<eTabKind>(tab)) : nullptr;
    return other && other->clearCount > 0;
}

std::string Form::GetReleaseConditionText(const sUserQuestList& quest, int32_t index) const {
    const auto [kind, id, value] = ConditionsOf(quest)[static_cast<size_t>(index)];
    if (kind == STORY_QUEST) return ComMes(common_QuestNeedsStory, {value / 100, value % 100});
    if (kind == PERSON || kind == BOND) {
        auto* person = GameParam::GetPersonFromDataId(id);
        const std::string name = person ? person->m_FullName : "";
        if (kind == BOND) return ComMes(common_QuestNeedsBond, {name, value});
        return value < 2 ? ComMes(common_QuestNeedsChara, {name}) : ComMes(common_QuestNeedsLevel, {name, value});
    }
    const int32_t tab = TabOf(kind);
    if (tab < 0) return {};
    const Quest other = SearchIdQuestDataFunc ? SearchIdQuestDataFunc(id, static_cast<eTabKind>(tab)) : nullptr;
    return ComMes(common_QuestNeedsQuest, {other ? other->questName : ""});
}

std::string Form::GetReleaseText(const sUserQuestList& quest) const {
    std::vector<std::string> lines;
    const auto conditions = ConditionsOf(quest);
    for (int32_t i = 0; i < 3; ++i)
        if (conditions[static_cast<size_t>(i)].kind != 0) lines.push_back(GetReleaseConditionText(quest, i));
    if (std::ranges::count(conditions, int32_t(PERSON), &Condition::kind) > 1)
        lines.push_back(ComMes(common_QuestNeedsAll));
    return Join(lines, "\n");
}
