#include "features/events/MenuEventItemCorrect.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/ScrollArea.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/GameSetting.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/BannerPlace.h"
#include "net/commands/Home.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollListBase.h"
#include "ui/WebViewLayoutStack.h"
#include "ui/home/HomeWindow.h"

using Part = EventItemCorrectLayoutRes::eLayout;
using Picture = ImageName::Event::eFormat;
using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;

namespace {
constexpr auto BOTTOM = GameUiObject::eCanvasType::BOTTOM;
// The board of a day comes by itself.
constexpr PartRow PARTS[] = {{"m_event_ombrek/root_m_itmevent_bc", nullptr, BOTTOM},
                             {"m_event_ombrek/root_m_itmevent_tc", nullptr, BOTTOM},
                             {"m_event_ombrek/root_m_itmevent_br", "root_m_itmevent_br_set_m_itmevent_br"},
                             {"m_event_ombrek/root_m_itmevent_tr", "root_m_itmevent_tr_set_m_itmevent_tr"},
                             {"m_event_ombrek/root_m_itmevent_tl", "root_m_itmevent_tl_set_m_itmevent_tl"},
                             {"m_event_ombrek/root_m_itmevent_cc", "root_m_itmevent_cc_set_m_itmevent_cc"},
                             {"m_event_ombrek/root_m_event_questinfo_cr"}};
constexpr const char *BOARD = "root_m_event_questinfo_cr_set_m_event_questinfo",
                     *UNLOCK = "sw_anim_m_event_panel_unlock_01_img_result_eff_2";

// The first fight of a day has the lowest place on the board, and comes last in its folder.
std::string PlaceOf(size_t panel) {
    return "sub_m_event_questlist_" + ToText(MenuEventItemCorrect::MAX_QUEST_PANEL_NUM - panel);
}
std::string NameOf(int32_t item) {
    auto* param = GameParam::GetItemFromDataIdOrNull(item);
    return param ? param->m_Name : "";
}
}  // namespace

// --- Numbers as they are written on lanterns

std::string MenuEventItemCorrect::GetKanjiNumberText(int32_t num) {
    constexpr int32_t ZERO = 2101, TEN = 2111;
    if (num < 1 || num > 99) return {};
    std::string text;
    if (num >= 20) text = ComMes(ZERO + num / 10);
    if (num >= 10) text += ComMes(TEN);
    return num % 10 == 0 ? text : text + ComMes(ZERO + num % 10);
}
std::pair<std::string, std::string> MenuEventItemCorrect::GetKanjiMonthDateText(DateTime date) {
    return {GetKanjiNumberText(date.Month()), GetKanjiNumberText(date.Day())};
}

// --- The layouts

EventItemCorrectLayoutRes::EventItemCorrectLayoutRes() : EventLayoutResBase(PARTS) {}
EventItemCorrectLayoutRes::~EventItemCorrectLayoutRes() = default;

void EventItemCorrectLayoutRes::Setup(const UserQuestOpList& event, const BannerList* currentEvent) {
    EventLayoutResBase::Setup(event);
    const auto name = [](Picture kind, int32_t id) { return ImageNameExtension::Name(kind, id); };
    const bool two = event.mCharaId2 > 0;
    SetupSpine(event.mCharaId, two ? "event_item_correct_2_0" : "event_item_correct");
    if (two) SetupSpine(event.mCharaId2, "event_item_correct_2_1");
    m_Faces = {{{Part::TR, "con_btn_02"}, name(Picture::Shop, event.bannerId2)},
               {{Part::BR, "con_btn_02"}, name(Picture::Gacha, event.bannerId1)}};
    if (currentEvent) m_Faces[{Part::BR, "con_btn_01"}] = name(Picture::OmbrekEventBanner, currentEvent->backImgId);
    m_Pictures = {{{Part::TL, "img_m_event_evtitle"}, name(Picture::Logo, event.imageId2)},
                  {{Part::TR, "img_m_event_copy"}, name(Picture::Aori, event.imageId3)}};
}

void EventItemCorrectLayoutRes::ContLoad() {
    EventLayoutResBase::ContLoad();
    m_uiObjUnlockEffect = CreateUI("Layout/m_event/sub_m_event_panel_unlock_01_layout_root", eCanvasType::NONE);
}
void EventItemCorrectLayoutRes::ContInit() {
    EventLayoutResBase::ContInit();
    (*this)[Part::QUEST_INFO].SetInOutLayer(BOARD);
    m_uiObjUnlockEffect->SetInOutLayer(UNLOCK);
    m_uiObjUnlockEffect->SetActive(false);
    for (auto& [place, file] : m_Faces) ShowOnButton(place.first, file, place.second);
    for (auto& [place, file] : m_Pictures) ShowPicture(place.first, file, "layer", place.second);
}
void EventItemCorrectLayoutRes::Destroy() {
    EventLayoutResBase::Destroy();
    m_uiObjUnlockEffect = nullptr;
}

void EventItemCorrectLayoutRes::QuestInfoBgSetup(int32_t imageId) {
    if (std::exchange(m_curLoadedQuestInfoBgTextureID, imageId) == imageId) return;
    ShowPicture(Part::QUEST_INFO, ImageNameExtension::Name(Picture::BattleMission, imageId),
                "res_mtrl_event_infobase_00");
}

// --- What they show

void EventItemCorrectLayoutForm::Setup(Ptr<EventItemCorrectLayoutRes> res, const MenuEventBase::Event_t& event,
                                       const BannerList* currentEvent) {
    m_eventLayoutRes = std::move(res);
    auto &board = (*m_eventLayoutRes)[Part::QUEST_INFO], &right = (*m_eventLayoutRes)[Part::TR],
         &below = (*m_eventLayoutRes)[Part::BR];
    board.SetInOutAnimReq("st_out", "st_out");
    board.SetRaycastTarget("layer", true, "img_m_event_questbtnbase");
    board.SetBtnRaycastTarget("con_btn_scr", false);
    board.SetBtnText(Btn::Btn00, UiMes(ui_Close));
    board.SetText(4, ComMes(common_FightsOfToday));

    right.SetImageDisp("res_item_0162", event.itemId1 > 0);
    if (event.itemId1 > 0) {
        LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, event.itemId1),
                                 right.GetRawImageEx("res_item_0162"));
        right.SetText(1, GameUser::GetHaveNumText(event.itemId1));
        right.SetText(2, ComMes(common_Event_ItemOwnTitle));
    }
    right.SetText(0, UtilEvent::GetPeriodStr_To(event.endDt));
    currentEvent ? below.SetLayerDisp("sw_btn_event_bnr_0000_00_btn_txt", false)
                 : below.SetLayerDisp("set_m_itmevent_br_con_btn_01", false);
    below.SetButtonVisible(Btn::Btn00, false);  // only in times of luck, which this event does not have
}

void EventItemCorrectLayoutForm::SetActive(bool active) {
    if (m_eventLayoutRes && m_eventLayoutRes->IsThere()) m_eventLayoutRes->SetTouch(active);
}
void EventItemCorrectLayoutForm::PlayInOutAnim(bool in) {
    in ? m_eventLayoutRes->MoveIn() : m_eventLayoutRes->MoveOut();
    if (!in && m_isQuestInfoShow) PlayInOutAnim_QuestInfo(false);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(in);
}
void EventItemCorrectLayoutForm::PlayInOutAnim_QuestInfo(bool in) {
    auto& board = (*m_eventLayoutRes)[Part::QUEST_INFO];
    in ? board.SetInOutAnimInReq() : board.SetInOutAnimOutReq();
    board.SetBtnRaycastTarget("con_btn_scr", in);
    m_isQuestInfoShow = in;
}

void EventItemCorrectLayoutForm::QuestInfoUpdate(const MenuQuest2Types::sUserQuestFolderList& folder,
                                                 const DateTime* day) {
    constexpr int32_t KEY = 210;
    auto& board = (*m_eventLayoutRes)[Part::QUEST_INFO];
    if (day) {
        const auto [month, date] = MenuEventItemCorrect::GetKanjiMonthDateText(*day);
        board.SetText(4, ComMes(common_FightsOfDay, {month, date}));
    }
    const int32_t item = folder.userQuestList.empty() ? 0 : folder.userQuestList[0]->unlockItemId;
    board.SetText(3, ComMes(common_LockedOpensWithItem, {NameOf(item > 0 ? item : KEY)}));
}

void EventItemCorrectLayoutForm::PlayUnlockAnim(const std::string& view) {
    m_unlockAnimTopLayout = view;
    auto* effect = m_eventLayoutRes->UiObjUnlockEffect();
    (*m_eventLayoutRes)[Part::QUEST_INFO].SetAddLayout(view, effect);
    effect->Root()->SetLastSibling();
    effect->SetActive(true);
    effect->SetInOutAnimReq("s_00", "e_01");
    GameSound::Instance()->PlaySeSys(eSeSys::BOMB_QUEST_KEY_OPEN);
}
bool EventItemCorrectLayoutForm::IsUnlockEffectEnd() const {
    auto* effect = m_eventLayoutRes->UiObjUnlockEffect();
    return IsUnlockAnimEnd() || effect->GetAnimeCount(UNLOCK) >= effect->GetAnimeLabelKeyFrame(UNLOCK, "s_01");
}
bool EventItemCorrectLayoutForm::IsUnlockAnimEnd() const {
    return !m_eventLayoutRes->UiObjUnlockEffect()->ChkInOutAnimPlayingAll();
}
void EventItemCorrectLayoutForm::RemoveUnlockAnimLayout() {
    auto* effect = m_eventLayoutRes->UiObjUnlockEffect();
    (*m_eventLayoutRes)[Part::QUEST_INFO].RemoveLayout(m_unlockAnimTopLayout, effect);
    effect->SetActive(false);
}

// --- A day

void EventListDateForm::Setup(Ptr<GameUiObject> panel, Folder folder, DateTime day) {
    m_UiObj = std::move(panel), m_Folder = std::move(folder), m_targetStartDateTime = day;
    m_UiObj->AfterClick(Late(this, [this] {
        if (m_Folder && OnOpen) OnOpen();
    }));
    for (auto type : {Btn::Btn00, Btn::Btn01}) m_UiObj->SetButtonEnableTouch(type, m_Folder != nullptr);
    const auto [month, date] = MenuEventItemCorrect::GetKanjiMonthDateText(day);
    for (int32_t text : {5, 6}) m_UiObj->SetText(text, ComMes(common_Month, {month}));
    for (int32_t text : {3, 4}) m_UiObj->SetText(text, ComMes(common_Day, {date}));
    m_UiObj->SetLayerDisp("sub_m_event_evlist_set_m_quest_list", m_Folder != nullptr);
    m_UiObj->SetLayerDisp("sub_m_event_evlist_set_m_event_evlist_lock", m_Folder == nullptr);
    if (!m_Folder) m_UiObj->SetText(1, ComMes(common_LightsOn, {day.Month(), day.Day()}));
    Update();
}
void EventListDateForm::Update() {
    if (!m_Folder) return;
    const auto& quests = m_Folder->userQuestList;  // the last one is the day's first
    for (size_t orb = 1; orb <= MenuEventItemCorrect::MAX_QUEST_PANEL_NUM; ++orb) {
        const auto* quest = orb <= quests.size() ? quests[quests.size() - orb].get() : nullptr;
        m_UiObj->SetTextureSlice("img_m_quest_orb_00_" + ToText(orb),
                                 EventListQuestForm::GetOrbTextureName(EventListQuestForm::OrbOf(quest)));
    }
}
void EventListDateForm::SetActive(bool active) {
    if (m_UiObj) m_UiObj->SetRaycastTargetTemp(active);
}

// --- The menu

MenuEventItemCorrect::MenuEventItemCorrect()
    : MenuEventQuests(MenuEventStack::eEventType::ITEM_COLLECT, "bgm_event_itemcol_top") {}
MenuEventItemCorrect::~MenuEventItemCorrect() = default;

void MenuEventItemCorrect::ComInsert() {
    MenuEventQuests::ComInsert();
    ComCreate<CommandCom<NetHomeGetBannerList>>()->onSucceeded =
        Late(this, [this](NetHomeGetBannerList::DecodeData& reply) { AcceptBannerList(reply.bannerList); });
}

// The newest of the other events that have a picture here.
void MenuEventItemCorrect::AcceptBannerList(const std::vector<BannerList>& banners) {
    using Type = SceneHome::eSceneTranType;
    constexpr int32_t EVENTS[] = {Type::SCENE_RAID,        Type::SCENE_LVUP_EVENT,  Type::SCENE_SCRATCH,
                                  Type::SCENE_EVENT_QUEST, Type::SCENE_CICLE_EVENT, Type::SCENE_TOWER};
    for (auto& banner : banners) {
        if (banner.displayFlg != eBannerPlace::HOME || banner.backImgId < 1 ||
            std::ranges::find(EVENTS, banner.tranType) == std::end(EVENTS))
            continue;
        if (!m_CurrentEventBannerList || banner.startDt > m_CurrentEventBannerList->startDt)
            m_CurrentEventBannerList = banner;
    }
}

void MenuEventItemCorrect::ResInsert() {
    if (auto* event = Event()) {
        const auto* current = m_CurrentEventBannerList ? &*m_CurrentEventBannerList : nullptr;
        std::ranges::reverse(event->userQuestFolderList);  // the first day comes first
        m_eventLayoutRes = ResCreate<EventItemCorrectLayoutRes>();
        m_eventLayoutRes->Setup(*event, current);
        const size_t days = std::max(List().questFolderDateList.size(), event->userQuestFolderList.size());
        m_eventListDateRes = ResCreate<HomeWindowRes>();
        m_eventListDateRes->m_Names.assign(days, "m_event_ombrek/sub_m_event_evlist");
        m_eventListQuestRes = ResCreate<EventListRes>();
        m_eventListQuestRes->Setup(
            std::vector<std::string>(MAX_QUEST_PANEL_NUM, "m_event_ombrek/sub_m_event_questlist"));
        if (List().Find([](auto& quest) { return UtilEvent::IsBoostDetailEnable(&quest); }))
            for (size_t i = 0; i < MAX_QUEST_PANEL_NUM; ++i) m_boostDtlResList.push_back(ResCreate<BoostDtlRes>());
    }
    MenuEventQuests::ResInsert();
}

void MenuEventItemCorrect::FormInsert() {
    if (Event()) {
        m_eventLayoutForm = FormCreate<EventItemCorrectLayoutForm>();
        m_eventLayoutForm->Setup(m_eventLayoutRes, *Event(),
                                 m_CurrentEventBannerList ? &*m_CurrentEventBannerList : nullptr);
        CreateDays();
        CreateBoard();
        SetUpButtons();
        if (auto* header = HomeResource::Instance()) header->PushInfoEvent = [] {};
        ShowForm(false);
    }
    MenuEventQuests::FormInsert();
}

void MenuEventItemCorrect::CreateDays() {
    const auto& folders = Event()->userQuestFolderList;
    const auto& dates = List().questFolderDateList;
    auto* row = (*m_eventLayoutRes)[Part::CC].UiBase()->ScrollSp();
    row->RemoveAllView(false);
    row->BeginAddView();
    for (size_t day = 0; day < m_eventListDateRes->m_Parts.size(); ++day) {
        auto form = FormCreate<EventListDateForm>();
        form->Setup(m_eventListDateRes->m_Parts[day], day < folders.size() ? folders[day] : nullptr,
                    day < dates.size() ? dates[day].startDt : Event()->startDt);
        form->OnOpen = Late(this, [this, day] {
            if (IsIdle() && !m_Unlocking) OpenDay(day);
        });
        row->AddViewH(form->UiObject()->Root(), UiScrollCell::SizeOf(form->UiObject()).x, 0);
        form->UiObject()->SetActive(true);
        m_eventDateForm.push_back(form);
    }
    row->EndAddView();
    // The newest day is seen at once.
    if (const size_t open = folders.size(); open > 1)
        row->Get<ScrollArea>()->SetHorizontalPosition(static_cast<float>(open - 1) /
                                                      static_cast<float>(m_eventDateForm.size() - 1));
}

void MenuEventItemCorrect::CreateBoard() {
    for (size_t i = 0; i < MAX_QUEST_PANEL_NUM; ++i) {
        auto panel = FormCreate<EventListQuestForm>();
        Ptr<BoostDtlForm> boost;
        if (!m_boostDtlResList.empty()) {
            boost = FormCreate<BoostDtlForm>();
            boost->SetResBase(m_boostDtlResList[i]);
        }
        panel->Setup(m_eventListQuestRes->m_Elements[i], boost);
        panel->SearchIdQuestDataFunc = Late(this, &MenuEventItemCorrect::GetSelectQuestDataFromMasterQuestId);
        panel->OnQuest = Late(this, &MenuEventItemCorrect::SelectQuest);
        panel->OnDrama = Late(this, [this](const Quest& quest) {
            if (IsIdle() && !m_Unlocking) PlayQuestDrama(quest);
        });
        (*m_eventLayoutRes)[Part::QUEST_INFO].SetAddLayout(PlaceOf(i), panel->UiObject());
        m_eventPanelListForm.push_back(panel);
    }
}

void MenuEventItemCorrect::ContMain() {
    MenuEventQuests::ContMain();
    for (auto& panel : m_eventPanelListForm) panel->DisplayUpdateRealTime();
    if (m_Unlocking) ContUnlock();
    if (m_Muted && !MenuMan::FindStackType<WebViewLayoutStack>()) {
        m_Muted = false;
        GameSound::Instance()->SetDuckingRate(1);
    }
}
void MenuEventItemCorrect::ContRelease() {
    if (std::exchange(m_Muted, false)) GameSound::Instance()->SetDuckingRate(1);
    MenuEventQuests::ContRelease();
}

void MenuEventItemCorrect::ShowForm(bool shown) { m_eventLayoutRes->SetDispActive(shown); }
void MenuEventItemCorrect::MoveForm(bool in) {
    if (m_eventLayoutForm && m_eventLayoutRes->IsThere()) m_eventLayoutForm->PlayInOutAnim(in);
}
void MenuEventItemCorrect::ShowGuide() { ShowTutorialWindow(UrlDefine::eUrlType::EVENT_INFO_ITEM_COLLECT); }

// --- The buttons

void MenuEventItemCorrect::SetUpButtons() {
    const auto press = [this](int32_t part, auto act) {
        (*m_eventLayoutRes)[static_cast<size_t>(part)].AfterClick(Late(this, [this, act](eUiBtnType type) {
            if (IsIdle() && !m_Unlocking) act(type);
        }));
    };
    press(Part::TR, [this](eUiBtnType type) {
        constexpr int32_t SHOP_TAB = 6;
        if (type == Btn::Btn02)
            return SceneTransition(Tab::SCENE_SHOP, New<MenuShop2Types::Argument>(SHOP_TAB, int64_t(0)));
        if (type == Btn::Btn04) ShowGuide();
    });
    press(Part::BR, [this](eUiBtnType type) { type == Btn::Btn01 ? OpenCurrentEvent() : OpenSynopsis(); });
    press(Part::QUEST_INFO, [this](eUiBtnType type) {
        if (type == Btn::Btn00 || type == Btn::Scr) CloseDay();
    });
}

void MenuEventItemCorrect::OpenSynopsis() {
    m_Muted = GameSetting::ChkPhone();  // the page has sounds of its own
    if (m_Muted) GameSound::Instance()->SetDuckingRate(0);
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", UrlDefine::eUrlType::OMBREK_STORY, true));
}

void MenuEventItemCorrect::OpenCurrentEvent() {
    using Type = SceneHome::eSceneTranType;
    using Map = MenuQuest2Types;
    if (!m_CurrentEventBannerList) return;
    const auto& banner = *m_CurrentEventBannerList;
    SceneHome::Argument argument;
    if (banner.tranType == Type::SCENE_EVENT_QUEST)
        argument =
            New<Map::QuestArgumentInfo>(Map::eTabKind::LIMIT_EVENT, "", banner.tranId, Map::eTabId::BEFOREHAND, false);
    AnimOut();
    SceneHome::Transition(static_cast<Type>(banner.tranType), argument);
}

// --- The board of a day

void MenuEventItemCorrect::OpenDay(size_t day) {
    const auto& folder = m_eventDateForm[day]->GetFolder();
    if (!folder) return;
    m_openDateIdx = day;
    m_eventLayoutRes->QuestInfoBgSetup(Event()->imageId4);
    const auto* date = GetQuestFolderDateList(folder->mFolderId);
    m_eventLayoutForm->QuestInfoUpdate(*folder, date ? &date->startDt : nullptr);
    const auto& quests = folder->userQuestList;
    for (size_t i = 0; i < MAX_QUEST_PANEL_NUM; ++i) {
        // The day's first fight stands in the last panel, also when there are fewer than three.
        const size_t fromEnd = MAX_QUEST_PANEL_NUM - i;
        auto& panel = *m_eventPanelListForm[i];
        panel.SetDispActive(fromEnd <= quests.size());
        panel.SetBattleNumber(static_cast<int32_t>(day * MAX_QUEST_PANEL_NUM + fromEnd));
        panel.DisplayUpdate(fromEnd <= quests.size() ? quests[quests.size() - fromEnd] : nullptr);
    }
    m_eventLayoutForm->PlayInOutAnim_QuestInfo(true);
}
void MenuEventItemCorrect::CloseDay() {
    if (!m_openDateIdx) return;
    m_openDateIdx.reset();
    m_eventLayoutForm->PlayInOutAnim_QuestInfo(false);
}

void MenuEventItemCorrect::Retry(const Quest& quest) {
    for (size_t day = 0; day < m_eventDateForm.size(); ++day) {
        const auto& folder = m_eventDateForm[day]->GetFolder();
        if (!folder || std::ranges::find(folder->userQuestList, quest) == folder->userQuestList.end()) continue;
        OpenDay(day);
        return SelectQuest(quest);
    }
}

// --- A fight

void MenuEventItemCorrect::SelectQuest(const Quest& quest) {
    if (!IsIdle() || m_Unlocking || !m_openDateIdx) return;
    if (quest->unlockFlg > 0)
        return quest->battleFlg != 1 ? m_Road->Fetch(quest->userQuestId) : PlayDramaOnlyQuest(quest);
    const std::string key = NameOf(quest->unlockItemId);
    if (quest->sallyFlg < 1)
        return Ask({.text = WhyLocked(quest), .title = ComMes(common_QuestLocked), .buttons = eAsk::OK}, this, [] {});
    if (GameUser::GetOwnerItemNumFromDbId(quest->unlockItemId) < 1)
        return Tell(ComMes(common_ItemNeededFromFights, {ComMes(common_ItemTimes, {key, 1}), key}));
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::ITEM, quest->unlockItemId, 1,
                                    ComMes(common_OpenLockedWithItem, {key, 1, quest->questName}),
                                    ComMes(common_SureLocked), "");
        },
        this,
        [this, quest](eUiBtnType answer) {
            if (answer == Btn::Yes) Unlock(quest);
        });
}

std::string MenuEventItemCorrect::WhyLocked(const Quest& quest) const {
    const auto find = [this](int32_t id) { return GetSelectQuestDataFromMasterQuestId(id); };
    std::vector<std::string> lines;
    size_t condition = 0;
    for (int32_t kind : {quest->cKind1, quest->cKind2, quest->cKind3}) {
        if (kind != 0) lines.push_back(EventListBaseForm::QuestFreeText(*quest, condition, find));
        ++condition;
    }
    std::string text = Join(lines, "\n");
    if (quest->unlockItemId > 0)
        text += "\n\n" + ComMes(common_ThenOpensWithItem, {ComMes(common_ItemTimes, {NameOf(quest->unlockItemId), 1})});
    return text;
}

void MenuEventItemCorrect::Unlock(const Quest& quest) {
    AskServer<NetQuestUnlockQuestItem>({.userQuestId = quest->userQuestId}, this,
                                       [this, quest](const NetQuestUnlockQuestItem::DecodeData& reply) {
                                           ApplyReply(reply);
                                           UnlockQuestFlg(quest->userQuestId, 1);
                                           for (size_t i = 0; i < m_eventPanelListForm.size(); ++i)
                                               if (m_eventPanelListForm[i]->userQuestList() == quest) {
                                                   m_Unlocking = m_eventPanelListForm[i];
                                                   m_eventLayoutForm->PlayUnlockAnim(PlaceOf(i));
                                               }
                                       });
}
void MenuEventItemCorrect::ContUnlock() {
    if (m_eventLayoutForm->IsUnlockEffectEnd()) m_Unlocking->UpdateLockStatus(false);
    if (!m_eventLayoutForm->IsUnlockAnimEnd()) return;
    m_eventLayoutForm->RemoveUnlockAnimLayout();
    m_Unlocking->DisplayUpdate(m_Unlocking->userQuestList());
    m_Unlocking = nullptr;
}
