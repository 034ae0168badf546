#include "features/events/scratch/MenuEventScratch.h"

#include <algorithm>

#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/events/scratch/EventScratchGameForm.h"
#include "features/events/scratch/ScratchDraw.h"
#include "features/missions/MenuMission2Types.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/NetRankingCache.h"
#include "features/shop/MenuShop2Types.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;
using Part = EventScratchLayoutRes::eUI;
using Icon = EventScratchLayoutRes::eIcon;

namespace {
constexpr PartRow PARTS[] = {{"m_event/root_m_event_scratch_fr", "root_m_event_scratch_fr_sub_m_event_scratch_fr"},
                             {"m_event/root_m_event_scratch_bl", "root_m_event_scratch_bl_set_m_event_04_side"},
                             {"m_event/root_m_event_scratch_tl", "root_m_event_scratch_tl_img_m_event_evtitle"},
                             {"m_event/root_m_event_scratch_tr", "root_m_event_scratch_tr_set_m_event_04_r"}};
constexpr const char *CLOSED = "root_m_event_scratch_tr_set_m_event_scratchclose_infotxt",
                     *CHANCE = "sw_anim_m_event_btn_0000_01_res_mtrl_event_btn_0000_01";
std::string Points(int64_t points) {
    return ComMes(common_EventScratchPointNum, {UtilGame::GetNumberMsgComma(points)});
}
}  // namespace

// --- The layouts around the quests

EventScratchLayoutRes::EventScratchLayoutRes() : EventLayoutResBase(PARTS, eIcon::NUM) {}

void EventScratchLayoutRes::SetPictures(const UserQuestOpList& event) {
    using Picture = ImageName::Event::eFormat;
    m_Logo = ImageNameExtension::Name(Picture::Logo, event.imageId2);
    m_Words = ImageNameExtension::Name(Picture::Aori, event.imageId3);
    m_Gacha = ImageNameExtension::Name(Picture::Gacha, event.bannerId2);
    m_ScratchGacha = ImageNameExtension::Name(Picture::ScratchGacha, event.bannerId1);
}
void EventScratchLayoutRes::ContInit() {
    EventLayoutResBase::ContInit();
    ShowPicture(Part::TL, m_Logo, "layer", "img_m_event_evtitle");
    ShowPicture(Part::TL, m_Words, "layer", "res_mtrl_event_text_00400500");
    ShowOnButton(Part::BL, m_Gacha, "con_btn_13");
    ShowOnButton(Part::BL, m_ScratchGacha, "con_btn_14");
}

void EventScratchLayoutForm::Setup(Ptr<EventScratchLayoutRes> res, MenuEventBase::Event_t& event) {
    m_Res = std::move(res), m_questOpData = &event;
    auto &right = Ui(eUI::TR), &side = Ui(eUI::BL);
    for (size_t i = 0; i < Icon::NUM; ++i) {
        auto& icon = m_Res->Icon(i);
        auto& part = i == Icon::POINTS ? side : right;
        const std::string place = "res_item_" + ToTextPadded(static_cast<int32_t>(i == Icon::POINTS ? 0 : i), 2);
        part.SetAddView(icon.RootLayout(), "sw_temp_" + place + "_" + place);
        const int32_t item = i == Icon::POINTS ? event.itemId3 : i % 2 == 0 ? event.itemId1 : event.itemId2;
        part.SetLayerDisp("sw_temp_" + place + "_" + place, item > 0);
        if (item < 1) continue;
        icon.SetItemId(item);
        icon.SetRenderFlgRare(false);
    }
    const auto owned = [](int32_t item) {
        return GameUser::GetOwnerItemFromDbIdOrNull(item) ? GameUser::GetHaveNumText(item) : "0";
    };
    right.SetText(9,
                  ComMes(common_NowAndMax, {event.achieveClearCount + event.achieveRewardCount, event.achieveCount}));
    right.SetText(4, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    right.SetText(5, ComMes(common_EventScratchUseSilverTicketNum, {ScratchDraw::NEEED_SILVER_TICKET_NUM}));
    right.SetText(6, ComMes(common_EventScratchUseSilverTicketNumConsume));
    for (auto [caption, count, item] : {std::tuple{2, 7, event.itemId2}, {3, 8, event.itemId1}})
        right.SetText(caption, ComMes(common_EventScratchTicketNum)), right.SetText(count, owned(item));
    right.SetText(1, event.itemId4 > 0 ? owned(event.itemId4) : "");
    right.SetLayerDisp(CLOSED, false);
    if (!EventDramaModeBase::IsValidDramaId(event.dramaId1)) right.SetButtonForceOff(Btn::Btn06, false);

    std::ranges::sort(event.scratchArrivalList, {}, &ScratchArrivalList::point);
    const auto next = std::ranges::find_if(event.scratchArrivalList,
                                           [&](auto& arrival) { return arrival.point > event.scratchPoint; });
    side.SetText(5, ComMes(common_EventScratchTotalPoint));
    side.SetText(6, Points(event.scratchPoint));
    side.SetText(7, ComMes(common_EventScratchNextRewardPoint));
    side.SetText(8, next == event.scratchArrivalList.end() ? ComMes(common_EventScratchNoReward) : Points(next->point));
    right.SetText(10, UtilEvent::GetPointNumStr(event.itemId3));
    side.SetBtnText(Btn::Btn12, UiMes(ui_RankingBtn002));
    m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&right, event);
    UpdateScratchButton();
    UpdateRankingText();
}

void EventScratchLayoutForm::UpdateScratchButton() {
    for (auto [button, gold] : {std::pair{Btn::Btn02, true}, {Btn::Btn03, false}})
        if (!ScratchDraw::CanPay(*m_questOpData, gold)) Ui(eUI::TR).SetButtonForceOff(button, false);
}

void EventScratchLayoutForm::UpdateRankingText() {
    auto* ranking = NetRankingCache::Instance();
    if (!ranking) return;
    auto& side = Ui(eUI::BL);
    side.SetText(2, ranking->m_rank < 1 ? "-" : ToText(ranking->m_rank));
    side.SetText(3, ComMes(common_RaidTop_TotalRaidPoint, {ranking->m_point}));
    const auto next = std::ranges::find_if(m_questOpData->scratchArrivalList,
                                           [&](auto& arrival) { return arrival.point > ranking->m_point; });
    const bool none = next == m_questOpData->scratchArrivalList.end();
    side.SetText(4, ComMes(common_RaidTop_TotalRaidPointReward, {none ? "-" : ToText(next->point - ranking->m_point)}));
}

void EventScratchLayoutForm::UpdateChance(bool closed) {
    auto& side = Ui(eUI::BL);
    const auto rest =
        m_questOpData->chanceFlg == 1 ? UtilGame::GetGachaChanceRestTime(m_questOpData->chanceEndDt) : std::nullopt;
    side.SetText(1, rest ? *rest : "");
    if (m_Chance == rest.has_value()) return;
    m_Chance = rest.has_value();
    if (!rest) m_questOpData->chanceFlg = 0;
    side.SetButtonVisible(Btn::Btn13, !rest);
    side.SetButtonVisible(Btn::Btn14, !closed);
    side.SetLayerAnime(CHANCE, rest ? "logo_act" : "st_wait", rest ? "loen_act" : "st_wait", rest.has_value());
}

void EventScratchLayoutForm::ShowClosed() {
    auto& right = Ui(eUI::TR);
    const DateTime end = m_questOpData->endDt;
    Ui(eUI::FR).SetActive(false);
    for (const char* part : {"sw_m_event_eventperiod_04_con_btn_04", "sw_m_event_eventperiod_04_res_mtrl_event_text"})
        right.SetLayerDisp(part, false);
    for (auto button : {Btn::Btn02, Btn::Btn03}) right.SetButtonForceOff(button, false);
    for (auto [count, item] : {std::pair{7, m_questOpData->itemId2}, {8, m_questOpData->itemId1}})
        if (!GameUser::GetOwnerItemFromDbIdOrNull(item)) right.SetText(count, "-");
    right.SetText(
        0, ComMes(common_EventScratchEventEnd, {end.Month(), end.Day(), end.Hour(), ToTextPadded(end.Minute(), 2)}));
    right.SetLayerDisp(CLOSED, true);
}

void EventScratchLayoutForm::SetActive(bool active) {
    if (m_Res && m_Res->IsThere()) m_Res->SetTouch(active);
}
void EventScratchLayoutForm::Destroy() {
    FormBase::Destroy();
    UtilGame::SafeRelease(m_UiNoticeLayout);
}

// --- The menu

MenuEventScratch::MenuEventScratch()
    : MenuEventQuestList(MenuEventStack::eEventType::SCRATCH, "bgm_event_scratch_top",
                         {"m_event/sub_m_event_scratch_list", "m_event/sub_m_event_scratch_list_lock"}) {
    EventScratchGameForm::m_FastRepeatFlag = false;
}
MenuEventScratch::~MenuEventScratch() = default;

void MenuEventScratch::ResInsert() {
    if (auto* event = Event()) {
        m_Layouts = m_eventLayoutRes = ResCreate<EventScratchLayoutRes>();
        m_eventLayoutRes->Setup(*event);
        m_eventLayoutRes->SetupSpine(event->mCharaId, "event_scratch");
        m_eventLayoutRes->SetPictures(*event);
    }
    MenuEventQuestList::ResInsert();
}

void MenuEventScratch::FormInsert() {
    m_Closed = IsClose();
    if (Event()) {
        m_eventLayoutForm = FormCreate<EventScratchLayoutForm>();
        m_eventLayoutForm->Setup(m_eventLayoutRes, *Event());
        CreatePanels((*m_eventLayoutRes)[Part::FR]);
        SetPress((*m_eventLayoutRes)[Part::TR], [this](eUiBtnType type) { PressedRight(type); });
        SetPress((*m_eventLayoutRes)[Part::BL], [this](eUiBtnType type) { PressedLeft(type); });
        ShowForm(false);
    }
    MenuEventQuestList::FormInsert();
    const auto convert = m_Road->Convert;
    if (!convert) return;
    m_Road->Convert = [convert](const QuestRoad::Reply& reply, int64_t userQuestId) {
        constexpr int32_t KIND = 3;
        auto quest = convert(reply, userQuestId);
        quest->questKind = KIND;
        return quest;
    };
}

void MenuEventScratch::ContMain() {
    MenuEventQuestList::ContMain();
    if (Event() && IsIdle()) OpenEventPage();
    if (m_eventLayoutForm && m_eventLayoutRes->IsThere()) m_eventLayoutForm->UpdateChance(m_Closed);
}

void MenuEventScratch::ShowForm(bool shown) {
    MenuEventQuestList::ShowForm(shown);
    if (!shown) return;
    const bool closed = IsClose(), meanwhile = std::exchange(m_Closed, closed) != closed;
    if (closed) m_eventLayoutForm->ShowClosed();
    if (meanwhile) TellEnd(278);
}
void MenuEventScratch::ShowGuide() {
    ShowTutorialWindowWithSpecial(UrlDefine::eUrlType::EVENT_INFO_SCRATCH,
                                  SpecialCharaWindowMenu::eSpecialEventType::Scratch);
}
void MenuEventScratch::UpdateRankingText() {
    if (m_eventLayoutForm) m_eventLayoutForm->UpdateRankingText();
}

void MenuEventScratch::PressedRight(eUiBtnType type) {
    if (type == Btn::Btn02 || type == Btn::Btn03) return Scratch(type == Btn::Btn02);
    if (type == Btn::Btn01) return OpenMissions(MissionLayoutFormTypes::eBtnTab::MANAGEMENT_EVENT_04);
    if (type == Btn::Btn07) return OpenShop(MenuShop2Types::eShopKind::EVENT_04);
    if (type == Btn::Btn06) return OpenStories();
    if (type == Btn::Btn04 && !IsClose()) return ShowGuide();
    if (type == Btn::Btn05) SceneTransition(Tab::SCENE_GACHA, UtilEvent::CreateTicketGachaArgData(Event()->tranId2));
}
void MenuEventScratch::PressedLeft(eUiBtnType type) {
    constexpr int32_t RARE_LOTTERY = 11;
    if (type == Btn::Btn12) {
        using Ranking = MenuStackRanking;
        auto ranking = New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::SCRATCH);
        ranking->scratchRewards = Event()->scratchArrivalList, ranking->reached = Event()->scratchPoint;
        ranking->music = BgmName();
        return SceneTransition(Tab::SCENE_RANKING, ranking);
    }
    if (type != Btn::Btn13 && type != Btn::Btn14) return;
    AnimOut();
    type == Btn::Btn13 ? UtilEvent::SceneTransitionToScratchEventGacha(RARE_LOTTERY, Event()->tranId2)
                       : UtilEvent::SceneTransitionToScratchEventGacha(Event()->tranType, Event()->tranId);
}

void MenuEventScratch::Scratch(bool gold) {
    if (IsClose()) return TellEnd(2044);
    BuyScratches(gold, Late(this, [this] { m_eventLayoutForm->UpdateScratchButton(); }));
}
void MenuEventScratch::TellEnd(int32_t message) {
    Ask({.text = ComMes(message), .buttons = eAsk::OK}, this, [this](eUiBtnType) { SceneTransition(Tab::SCENE_HOME); });
}
