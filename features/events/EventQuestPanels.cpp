#include "features/events/EventQuestPanels.h"

#include <algorithm>
#include <array>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/EventDramas.h"
#include "features/events/UtilEvent.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/BoostForms.h"
#include "ui/UiButtonAnimeBase.h"

using Form = EventListBaseForm;
using Btn = eUiBtnType_;

// --- Layouts

void EventListRes::ContLoad() {
    for (auto& file : m_Files) {
        auto& element = m_Elements.emplace_back();
        element.panel = CreateUI("Layout/" + file + "_layout_root", eCanvasType::NONE);
        for (auto* card : {&element.reward, &element.item}) {
            *card = New<CardItemLayout>();
            (*card)->SetLayout();
        }
    }
}
bool EventListRes::IsResReady() {
    return HomeResBase::IsResReady() && std::ranges::all_of(m_Elements, [](auto& element) {
               return element.reward->GetIsReadyLayout() && element.item->GetIsReadyLayout();
           });
}
void EventListRes::Destroy() {
    HomeResBase::Destroy();
    for (auto& element : std::exchange(m_Elements, {}))
        for (auto& card : {element.reward, element.item}) card->ReleaseLayout();
}

void EventMissionListRes::ContLoad() { m_UiObject = CreateUI("Layout/" + m_File + "_layout_root", eCanvasType::TOP); }
void EventMissionListRes::ContInit() { m_UiObject->Root()->SetFirstSibling(); }
void EventMissionListRes::Destroy() {
    m_UiObject = nullptr;
    HomeResBase::Destroy();
}

// --- What the panels have in common

Form::~EventListBaseForm() = default;

void Form::Setup(const EventListRes::Element& element, Ptr<BoostDtlForm> boost) {
    m_UiObj = element.panel, m_Reward = element.reward, m_Item = element.item;
    for (auto& card : {m_Reward, m_Item}) card->SetRaycastTarget(false);
    m_BoostDtlForm = std::move(boost);
    if (m_BoostDtlForm) m_UiObj->SetAddLayout("c_parts_boost_dtl", m_BoostDtlForm->RootLayout());
    m_UiObj->AfterClick(Late(this, [this](eUiBtnType type) {
        auto& act = type == Btn::Btn00 ? OnQuest : OnDrama;
        if (m_userQuestList && act) act(m_userQuestList);
    }));
    if (auto* button = m_UiObj->GetButton(Btn::Btn00)) button->SetOnClickSeReq(eSeSys::DECIDE);
    Place();
}

void Form::DisplayUpdate(Quest quest) {
    m_userQuestList = std::move(quest);
    if (!m_userQuestList) return;
    Show();
    DisplayUpdateRealTime();
}
void Form::DisplayUpdateRealTime() {
    if (!m_userQuestList) return;
    const auto& quest = Data();
    m_UiObj->SetText(m_CostText,
                     UtilEvent::GetCostStr(quest.cost, quest.sallyType, quest.sallyItemId, quest.costDownFlg));
}
void Form::SetActive(bool active) {
    if (m_UiObj) m_UiObj->SetRaycastTargetTemp(active);
}

std::string Form::QuestFreeText(const MenuQuest2Types::sUserQuestList& quest, size_t condition,
                                const std::function<Quest(int32_t mQuestId)>& find) {
    constexpr int32_t PERSON = 5, EVENT_QUEST = 7;
    const struct {
        int32_t kind, id, value;
    } conditions[] = {{quest.cKind1, quest.cId1, quest.cVal1},
                      {quest.cKind2, quest.cId2, quest.cVal2},
                      {quest.cKind3, quest.cId3, quest.cVal3}};
    const auto [kind, id, value] = conditions[condition];
    if (kind == EVENT_QUEST) {
        const Quest other = find ? find(id) : nullptr;
        return other ? ComMes(common_QuestNeedsQuest, {other->questName}) : "";
    }
    auto* person = kind == PERSON ? GameParam::GetPersonFromDataIdOrNull(id) : nullptr;
    return person ? ComMes(common_QuestNeedsLevel, {person->m_FullName, value}) : "";
}

void Form::ShowPlate() {
    const int32_t difficulty = std::clamp<int32_t>(Data().difficulty, 1, 5);
    m_UiObj->SetTextureSlice("img_m_event_list_rankplt", "img_m_event_list_rankplt_" + ToTextPadded(difficulty, 2));
    m_UiObj->SetTextureSlice("img_m_event_list_01", difficulty == 5 ? "img_m_event_list_02" : "img_m_event_list_01");
}

void Form::ShowGoals() {
    const auto& quest = Data();
    int32_t text = 7;
    char mark = 'a';
    for (auto [reached, kind, value] : {std::tuple{quest.attainFlg1, quest.attainKind1, quest.attainVal1},
                                        {quest.attainFlg2, quest.attainKind2, quest.attainVal2},
                                        {quest.attainFlg3, quest.attainKind3, quest.attainVal3}}) {
        const std::string goal = GameParam::GetQuestMissionText(kind, value, true),
                          orb = std::string("img_c_parts_orb_01_") + mark++;
        m_UiObj->SetText(text++, goal);
        m_UiObj->SetImageDisp(orb, !goal.empty());
        m_UiObj->SetTextureSlice(orb, reached == 1 ? "img_c_parts_orb_00" : "img_c_parts_orb_01");
    }
}

bool Form::ShowReward(int32_t text) {
    const auto& quest = Data();
    const bool any = quest.compRewardKind >= 0 && quest.compRewardValue >= 0 && quest.compRewardCount > 0;
    m_Reward->RootLayout()->SetActive(any);
    m_UiObj->SetText(text, any ? UtilEvent::GetItemNumStr(quest.compRewardKind, quest.compRewardCount) : "");
    if (!any) return false;
    m_Reward->SetRewardItem(quest.compRewardKind, quest.compRewardValue);
    m_Reward->SetRenderFlgRare(false);
    return true;
}

void Form::ShowBoost(bool open) {
    if (!m_BoostDtlForm) return;
    m_BoostDtlForm->BoostTypeListClear();
    if (!UtilEvent::InitBoostDetailForm(m_BoostDtlForm, m_userQuestList.get()) || !open)
        m_BoostDtlForm->SetDispActive(false);
}

// Greyed as long as the story has not been reached.
void Form::ShowStoryButton(bool open) {
    auto* button = m_UiObj->GetButton(Btn::Btn01);
    if (!button) return;
    button->SetEnableTouch(true);  // else it does not change its look
    button->ForceOff(open);
}

// --- A quest with a fight

void EventListNormalForm::Place() {
    m_UiObj->SetAddView(m_Reward->RootLayout(), "sw_temp_res_card_item_01_res_card_item_01");
    m_UiObj->SetAddView(m_Item->RootLayout(), "sw_temp_res_card_item_03_res_card_item_02");
}

void EventListNormalForm::Show() {
    const auto& quest = Data();
    m_UiObj->SetText(0, quest.questName);
    ShowGoals();
    ShowReward(17);
    m_UiObj->SetImageDisp("img_txt_m_quest_clear", quest.readStatus != 0 && quest.clearCount > 0 && quest.compFlg == 1);
    const bool item = quest.sallyType == 1;
    m_UiObj->SetLayerDisp("sw_temp_res_card_item_03_res_card_item_02", item);
    m_UiObj->SetImageDisp("img_m_quest_detail_02_b", !item);
    if (item) m_Item->SetRewardItem(eRewardKind::ITEM, quest.sallyItemId);
    m_Item->SetRenderFlgRare(false);
    m_UiObj->SetText(13, quest.recommendForce < 1 ? "-" : UtilGame::GetNumberMsgComma(quest.recommendForce));
    m_UiObj->SetImageDisp("img_m_quest_limit_box", quest.sallyLimit > 0);
    m_UiObj->SetText(16, quest.sallyLimit > 0 ? ToText(quest.sallyLimit) : "");
    ShowStoryButton(quest.clearCount > 0 && (EventDramaModeBase::IsValidDramaId(quest.beforeDramaId) ||
                                             EventDramaModeBase::IsValidDramaId(quest.afterDramaId)));
    ShowPlate();
    ShowBoost(true);
}

// --- One that is locked, and one that is only a story

void EventListLockForm::Show() {
    const auto& quest = Data();
    m_UiObj->SetText(0, quest.questName);
    ShowPlate();
    auto* item = quest.unlockItemId > 0 ? GameParam::GetItemFromDataIdOrNull(quest.unlockItemId) : nullptr;
    m_UiObj->SetText(1, item ? ComMes(common_FightNeedsItems, {item->m_Name, 1}) : Condition(0));
}

void EventListDramaOnlyForm::Show() {
    m_UiObj->SetText(0, Data().questName);
    m_UiObj->SetText(1, ComMes(common_StoryWithoutFight));
    m_UiObj->SetTextureSlice("img_m_quest_orb", Data().clearCount < 1 ? "img_m_quest_orb_00" : "img_m_quest_orb_02");
    m_UiObj->SetImageDisp("img_m_quest_ico_tutorial", false);
}

// --- One of a day's three

std::string EventListQuestForm::GetOrbTextureName(int32_t number) {
    return "img_m_event_ombrek_chack_mark_" + ToTextPadded(number, 2);
}
int32_t EventListQuestForm::OrbOf(const MenuQuest2Types::sUserQuestList* quest) {
    if (!quest || quest->readStatus == 0 || quest->clearCount < 1) return 0;
    return quest->compFlg == 1 ? 1 : 2;
}

void EventListQuestForm::Place() {
    m_UiObj->SetAddView(m_Reward->RootLayout(), "sw_temp_res_card_item_01_res_card_item_01");
    m_UiObj->SetAddView(m_Item->RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    m_Item->SetNeedFrame(false);
}

void EventListQuestForm::UpdateLockStatus(bool locked) {
    for (const char* image : {"img_m_event_releasenum_01", "img_m_event_releasenum_02", "img_m_event_releasetxt",
                              "img_m_event_list_03_lock", "img_txt_m_event_lock_key_obi"})
        m_UiObj->SetImageDisp(image, locked);
    if (!locked)
        for (int32_t text : {10, 11, 12}) m_UiObj->SetText(text, "");
    m_Item->RootLayout()->SetActive(false);
    ShowBoost(!locked);
}

void EventListQuestForm::ShowNumber() {
    for (bool extra : {false, true}) {
        const std::string digit = extra ? "img_m_event_btlnum2_" : "img_m_event_btlnum_";
        const int32_t number = extra == m_IsExtra ? m_Number : -1;
        for (auto [place, value] : {std::pair{"00_a", number < 10 ? number : -1},
                                    {"00_b", number < 10 ? -1 : number % 10},
                                    {"00_c", number < 10 ? -1 : number / 10}}) {
            m_UiObj->SetImageDisp(digit + place, value >= 0);
            if (value >= 0) m_UiObj->SetTextureSlice(digit + place, digit + ToTextPadded(value, 2));
        }
    }
    m_UiObj->SetImageDisp("img_m_event_btlnum_logo", !m_IsExtra);
    m_UiObj->SetImageDisp("img_m_event_btlnum_logo_2", m_IsExtra);
    for (const char* face : {"btn", "btn_ef"})
        m_UiObj->SetTextureSlice("layer", m_IsExtra ? "img_m_event_list_05" : "img_m_event_ombrek_list_03", face,
                                 "con_btn_00");
}

void EventListQuestForm::Show() {
    const auto& quest = Data();
    const bool locked = quest.unlockFlg < 1;
    UpdateLockStatus(locked);
    if (locked) {
        const bool met = quest.sallyFlg > 0;  // only the item is missing
        for (size_t i = 0; i < 2; ++i) {
            const std::string text = met || (i == 0 ? quest.cKind1 : quest.cKind2) < 1 ? "" : Condition(i);
            m_UiObj->SetText(10 + static_cast<int32_t>(i), text);
            m_UiObj->SetImageDisp("img_m_event_releasenum_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2),
                                  !text.empty());
        }
        auto* item = met && quest.unlockItemId != 0 ? GameParam::GetItemFromDataIdOrNull(quest.unlockItemId) : nullptr;
        m_UiObj->SetText(12, item ? ComMes(common_OpensWithItem, {ComMes(common_ItemTimes, {item->m_Name, 1})}) : "");
        m_Item->RootLayout()->SetActive(item);
        if (item) m_Item->SetRewardItem(eRewardKind::ITEM, quest.unlockItemId);
        m_UiObj->SetImageDisp("img_m_event_releasetxt", !item);
        m_UiObj->SetImageDisp("img_txt_m_event_lock_key_obi", item);
    }
    ShowNumber();
    m_UiObj->SetTextureSlice("img_m_quest_orb_00", GetOrbTextureName(OrbOf(&quest)));
    m_UiObj->SetImageDisp("img_txt_m_quest_clear", ShowReward(17) && OrbOf(&quest) == 1);
    m_UiObj->SetText(0, quest.recommendForce < 1 ? "-" : ToText(quest.recommendForce));
    ShowGoals();
    const bool story = EventDramaModeBase::IsValidDramaId(quest.beforeDramaId) ||
                       EventDramaModeBase::IsValidDramaId(quest.afterDramaId);
    m_UiObj->SetButtonVisible(Btn::Btn01, story);
    if (story) ShowStoryButton(quest.clearCount > 0);
}
