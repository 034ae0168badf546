#include "features/events/MenuEventLevelUp.h"

#include <algorithm>

#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/ranking/NetRankingCache.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;
using Part = EventLevelUpLayoutRes::eUI;

namespace {
constexpr PartRow PARTS[] = {{"m_event/root_m_event_lvup_fr", "root_m_event_lvup_fr_set_m_event_lvup_fr"},
                             {"m_event/root_m_event_lvup_tl", "root_m_event_lvup_tl_set_m_event_lvup_tl"},
                             {"m_event/root_m_event_lvup_tr", "root_m_event_lvup_tr_set_m_event_lvup_tr"}};
constexpr const char *SALLY_PLACE = "sw_temp_res_card_item_05_res_card_item_05",
                     *CLOSED = "sw_set_m_event_lvup_infotxt";
}  // namespace

// --- The layouts around the quests

EventLevelUpLayoutRes::EventLevelUpLayoutRes() : EventLayoutResBase(PARTS, 1) {}
void EventLevelUpLayoutRes::ContInit() {
    EventLayoutResBase::ContInit();
    ShowPicture(Part::TL, m_Logo, "layer", "img_m_event_logo");
    ShowOnButton(Part::TR, m_GachaBanner, "con_btn_00");
}

void EventLevelUpLayoutForm::Setup(Ptr<EventLevelUpLayoutRes> res, const MenuEventBase::Event_t& event) {
    constexpr int32_t POINTS = 250;
    constexpr int64_t MOST = 999999;
    m_Res = std::move(res), m_questOpData = &event;
    auto &left = (*m_Res)[Part::TL], &right = (*m_Res)[Part::TR];
    right.SetText(3, ComMes(common_HeldTags));
    right.SetAddView(m_Res->SallyItem().RootLayout(), SALLY_PLACE);
    right.SetText(0, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    right.SetText(1, event.msg);
    right.SetLayerDisp(CLOSED, false);
    right.SetLayerDisp(SALLY_PLACE, event.itemId1 > 0);
    if (event.itemId1 > 0) {
        m_Res->SallyItem().SetItemId(event.itemId1);
        m_Res->SallyItem().SetRenderFlgRare(false);
        right.SetText(2, GameUser::GetHaveNumText(event.itemId1));
    }
    const int64_t points = GameUser::GetOwnerItemNumFromDbId(event.itemId2 > 0 ? event.itemId2 : POINTS);
    left.SetText(5, ComMes(common_EventScratchPointNum, {UtilGame::GetNumberMsgComma(std::min(points, MOST))}));
    left.SetText(9, ComMes(common_NowAndMax, {event.achieveClearCount + event.achieveRewardCount, event.achieveCount}));
    left.SetBtnText(Btn::Btn06, UiMes(ui_RankingBtn002));
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&left, event);
    UpdateRankingText();
}

void EventLevelUpLayoutForm::UpdateRankingText() {
    auto* ranking = NetRankingCache::Instance();
    if (!ranking) return;
    auto& left = (*m_Res)[Part::TL];
    left.SetText(2, ranking->m_rank < 1 ? "-" : ToText(ranking->m_rank));
    left.SetText(3, ComMes(common_RaidTop_TotalRaidPoint, {ranking->m_point}));
    std::string missing = "-";
    for (auto& reward : ranking->arrivalRewardList())
        if (reward.point > ranking->m_point) {
            missing = ToText(reward.point - ranking->m_point);
            break;
        }
    left.SetText(4, ComMes(common_RaidTop_TotalRaidPointReward, {missing}));
}

void EventLevelUpLayoutForm::ResUpdateForClose() {
    auto& right = (*m_Res)[Part::TR];
    const DateTime end = m_questOpData->endDt;
    const auto two = [](int32_t number) { return ToTextPadded(number, 2); };
    right.SetImageDisp("img_m_event_reward_2", false);
    right.SetText(2, "- ");
    right.SetLayerDisp(CLOSED, true);
    right.SetText(4, ComMes(common_General_CloseEvent_Msg, {two(end.Month()) + "/" + two(end.Day()) + " " +
                                                            two(end.Hour()) + ":" + two(end.Minute())}));
    right.SetButtonVisible(Btn::Btn00, false);
    right.SetButtonForceOff(Btn::Btn04, false);
}

void EventLevelUpLayoutForm::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void EventLevelUpLayoutForm::Destroy() {
    FormBase::Destroy();
    UtilGame::SafeRelease(m_UiNoticeLayout);
}

// --- The menu

MenuEventLevelUp::MenuEventLevelUp()
    : MenuEventQuestList(MenuEventStack::eEventType::LEVEL_UP, "bgm_event_lvup_top", {}) {}
MenuEventLevelUp::~MenuEventLevelUp() = default;

void MenuEventLevelUp::ResInsert() {
    if (auto* event = Event()) {
        m_Layouts = m_eventLayoutRes = ResCreate<EventLevelUpLayoutRes>();
        m_eventLayoutRes->Setup(*event);
        m_eventLayoutRes->SetupSpine(event->mCharaId, "event_level_up");
        m_eventLayoutRes->m_Logo = ImageNameExtension::Name(ImageName::Event::eFormat::Logo, event->imageId2);
        m_eventLayoutRes->m_GachaBanner = ImageNameExtension::EventGachaBannerName(*event);
    }
    MenuEventQuestList::ResInsert();
}

void MenuEventLevelUp::FormInsert() {
    if (Event()) {
        m_eventLayoutForm = FormCreate<EventLevelUpLayoutForm>();
        m_eventLayoutForm->Setup(m_eventLayoutRes, *Event());
        CreatePanels((*m_eventLayoutRes)[Part::FR]);
        SetUpButtons();
        if (IsClose()) m_eventLayoutForm->ResUpdateForClose();
        ShowForm(false);
    }
    MenuEventQuestList::FormInsert();
    m_Road->BeforeStart = Late(this, &MenuEventLevelUp::AskForItem);
}

void MenuEventLevelUp::UpdateRankingText() {
    if (m_eventLayoutForm) m_eventLayoutForm->UpdateRankingText();
}
void MenuEventLevelUp::ShowGuide() {
    ShowTutorialWindowWithSpecial(UrlDefine::eUrlType::EVENT_INFO_LEVEL_UP,
                                  SpecialCharaWindowMenu::eSpecialEventType::LevelUp);
}

// --- Its buttons

void MenuEventLevelUp::SetUpButtons() {
    SetPress((*m_eventLayoutRes)[Part::TR], [this](eUiBtnType type) {
        if (type == Btn::Btn00) return AnimOut(), UtilEvent::SceneTransitionToGacha(*Event());
        if (type == Btn::Btn04) ShowGuide();
    });
    SetPress((*m_eventLayoutRes)[Part::TL], [this](eUiBtnType type) {
        using Mission = MissionLayoutFormTypes::eBtnTab;
        constexpr int32_t SHOP_TAB = 5;
        if (type == Btn::Btn01) return OpenStories();
        if (type == Btn::Btn02)
            return UtilEvent::ShowTutorialWindow({ImageNameExtension::EventWhatsBrevalineName(*Event())}, -1);
        if (type == Btn::Btn04) return OpenMissions(Mission::MANAGEMENT_EVENT_01);
        if (type == Btn::Btn05) return OpenShop(SHOP_TAB);
        if (type == Btn::Btn06) OpenRanking(MenuStackRankingTypes::eRankingType::LEVEL_UP);
    });
}

// --- A fight

namespace {
bool HasItems(const MenuQuest2Types::sUserQuestList& quest) {
    return GameUser::GetOwnerItemNumFromDbId(quest.sallyItemId) >= quest.cost;
}
}  // namespace

void MenuEventLevelUp::SelectQuest(const Quest& quest) {
    if (quest->sallyType != 1) return;
    if (HasItems(*quest)) return m_Road->Fetch(quest->userQuestId);
    auto* item = GameParam::GetItemFromDataIdOrNull(quest->sallyItemId);
    const std::string name = item ? item->m_Name : "";
    Ask({.text = ComMes(common_TicketShortGoToStory, {name, name})}, this, [this](eUiBtnType answer) {
        if (answer == Btn::Yes) SceneTransition(Tab::SCENE_QUEST);
    });
}
void MenuEventLevelUp::Retry(const Quest& quest) {
    if (quest->sallyType == 1 && HasItems(*quest)) m_Road->Fetch(quest->userQuestId);
}

// The window asks each frame until there is an answer.
QuestRoad::Wait MenuEventLevelUp::AskForItem() {
    using Wait = QuestRoad::Wait;
    if (!std::exchange(m_Asked, true)) {
        const auto& quest = *m_Road->SelectQuest();
        auto* item = GameParam::GetItemFromDataIdOrNull(quest.sallyItemId);
        Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogUse(eRewardKind::ITEM, quest.sallyItemId, quest.cost,
                                        ComMes(common_FightWithTickets, {item ? item->m_Name : "", quest.cost}),
                                        ComMes(common_SureTickets), "");
            },
            this, [this](eUiBtnType answer) { m_Answer = answer == Btn::Yes ? Wait::TRANSITION : Wait::CANCEL; });
    }
    if (m_Answer != Wait::WAIT) m_Asked = false;
    return std::exchange(m_Answer, Wait::WAIT);
}
