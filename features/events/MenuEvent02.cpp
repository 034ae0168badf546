#include "features/events/MenuEvent02.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "features/events/scratch/ScratchDraw.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/QuestDropBalloon.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeWindow.h"

using Tab = SceneHome::SceneTab;
using Type = MenuEventStack::eEventType;
using Btn = eUiBtnType_;

namespace {
constexpr PartRow MAIN_PARTS[] = {{"m_event/root_m_event", "root_m_event_set_m_event"}};
std::string ItemName(int32_t id) {
    auto* item = GameParam::GetItemFromDataIdOrNull(id);
    return item ? item->m_Name : std::string();
}
}  // namespace

// --- Layouts

EventLayoutRes::EventLayoutRes() : EventLayoutResBase(MAIN_PARTS, 2) {}

// --- A folder

std::vector<EventListTitleForm::eOrb> EventListTitleForm::Orbs(const MenuQuest2Types::sUserQuestFolderList& folder) {
    std::vector<eOrb> orbs;
    for (auto quest = folder.userQuestList.rbegin(); quest != folder.userQuestList.rend(); ++quest) {
        const auto& one = **quest;
        if (one.battleFlg != 0) continue;
        const bool won = one.readStatus != 0 && one.clearCount > 0;
        orbs.push_back(!won                                                      ? eOrb::OPEN
                       : one.compFlg == 1                                        ? eOrb::COMP
                       : one.attainFlg1 && one.attainFlg2 && one.attainFlg3 != 0 ? eOrb::CLEAR
                                                                                 : eOrb::WON);
    }
    orbs.resize(static_cast<size_t>(std::max(folder.countTotal, 0)), eOrb(eOrb::OPEN));
    return orbs;
}

void EventListTitleForm::Setup(Ptr<GameUiObject> bar, Folder folder) {
    m_UiObj = std::move(bar), m_FolderData = std::move(folder);
    m_UiObj->AfterClick(Late(this, [this](eUiBtnType type) {
        if (type != Btn::Btn00) return;
        OpenState(!m_OpenFlg);
        if (FolderUpdate) FolderUpdate();
    }));
    if (auto* button = m_UiObj->GetButton(Btn::Btn00)) button->SetOnClickSeReq(eSeSys::DECIDE);
    m_UiObj->SetActive(true);
    m_UiObj->SetLayerDisp("sw_set_m_quest_titlebar_set_m_quest_titlebar_chain", false);
    QuestDropBalloon::SetShown(*m_UiObj, "sw_set_m_quest_titlebar", QuestDropBalloon::eSize::SMALL, false);
    m_UiObj->SetSibilingLayerAnime("sub_m_quest_titlebar_set_m_quest_titlebar", "s_00", "e_00", false);
    Show();
}
void EventListTitleForm::Show() {
    constexpr size_t MOST = 15;
    m_UiObj->SetText(0, m_FolderData->folderName);
    m_UiObj->SetText(2, "");
    const auto orbs = Orbs(*m_FolderData);
    const auto open = static_cast<size_t>(std::ranges::count_if(
        m_FolderData->userQuestList, [](auto& quest) { return quest->battleFlg == 0 && quest->unlockFlg == 1; }));
    for (size_t i = 0; i < MOST; ++i) {
        const std::string image = std::string("img_m_quest_orb_") + static_cast<char>('a' + i);
        m_UiObj->SetImageDisp(image, i < orbs.size());
        if (i < orbs.size()) m_UiObj->SetTextureSlice(image, "img_m_quest_orb_" + ToTextPadded(orbs[i], 2));
        const std::string step = "img_m_event_list_day_lvfm_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2);
        m_UiObj->SetLayerDisp(step, i < orbs.size());
        if (i < open) m_UiObj->SetTextureSlice("layer", step, step);
    }
    OpenState(m_OpenFlg);
}
void EventListTitleForm::OpenState(bool open) {
    m_OpenFlg = open;
    m_UiObj->SetTextureSlice("layer", open ? "img_m_quest_barclose" : "img_m_quest_baropen", "btn_img_01");
}
void EventListTitleForm::SetActive(bool active) {
    if (m_UiObj) m_UiObj->SetRaycastTargetTemp(active);
}

// --- The screen

void MenuEvent02Stack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuAdd(MenuManTypes::MenuType::NONE, New<MenuEvent02>(m_Type), true);
}

MenuEvent02::MenuEvent02(int32_t eventType) : MenuEventQuestList(eventType, "bgm_raid_top", {}), m_Type(eventType) {}
MenuEvent02::~MenuEvent02() = default;

bool MenuEvent02::HasFolders() const { return m_Type != Type::LEVEL_UP && m_Type != Type::SCRATCH; }
std::vector<MenuEventBase::Quest> MenuEvent02::Quests() const {
    if (!HasFolders() || !Event() || IsClose()) return MenuEventQuestList::Quests();
    std::vector<Quest> quests;
    for (auto& folder : Event()->userQuestFolderList)
        quests.insert(quests.end(), folder->userQuestList.begin(), folder->userQuestList.end());
    return quests;
}

void MenuEvent02::ResInsert() {
    if (auto* event = Event()) {
        m_Layouts = m_EventLayoutRes = ResCreate<EventLayoutRes>();
        m_EventLayoutRes->Setup(*event);
        m_EventLayoutRes->SetupSpine(event->mCharaId, "event_level_up");
        m_EventListTitleRes = ResCreate<HomeWindowRes>();
        if (HasFolders())
            m_EventListTitleRes->m_Names.assign(event->userQuestFolderList.size(), "m_quest/sub_m_quest_titlebar");
    }
    MenuEventQuestList::ResInsert();
}

void MenuEvent02::FormInsert() {
    if (Event()) {
        ShowEvent();
        CreatePanels(m_EventLayoutRes->Main());
        for (size_t i = 0; i < m_EventListTitleRes->m_Parts.size(); ++i) {
            auto bar = FormCreate<EventListTitleForm>();
            bar->Setup(m_EventListTitleRes->m_Parts[i], Event()->userQuestFolderList[i]);
            ComImageLoad::SetRequest(ImageNameExtension::Name(ImageName::Event::eFormat::Logo, Event()->imageId2),
                                     Late(bar.Get(), [bar = bar.Get()](const TexturePtr& image) {
                                         if (image) bar->UiObject()->SetTextureChange("img_m_quest_pnl", image);
                                     }));
            bar->FolderUpdate = Late(this, [this, i] { OpenFolder(i); });
            m_EventTitleForm.push_back(bar);
        }
        if (!m_EventTitleForm.empty()) m_EventTitleForm[0]->OpenState(true);
        ListQuests();
        SetPress(m_EventLayoutRes->Main(), [this](eUiBtnType type) { Pressed(type); });
        m_FormFg = true;
        ShowForm(false);
    }
    MenuEventQuestList::FormInsert();
}

void MenuEvent02::ShowEvent() {
    const auto& event = *Event();
    auto& main = m_EventLayoutRes->Main();
    const DateTime end = event.endDt;
    main.SetText(0, event.eventName);
    main.SetText(1, ComMes(common_EventMessage015, {end.Year(), end.Month(), end.Day(), ToTextPadded(end.Hour(), 2),
                                                    ToTextPadded(end.Minute(), 2)}));
    main.SetText(2, ComMes(common_NowAndMax, {event.achieveClearCount + event.achieveRewardCount, event.achieveCount}));
    main.SetText(7, ComMes(common_Term));
    const bool scratch = m_Type == Type::SCRATCH;
    const int32_t items[] = {scratch ? event.itemId3 : event.itemId1, m_Type == Type::ITEM_COLLECT ? event.itemId2 : 0};
    for (int32_t place = 0; place < 2; ++place) {
        const int32_t item = items[place], owned = item > 0 ? GameUser::GetOwnerItemNumFromDbId(item) : 0;
        const std::string text = m_Type == Type::LEVEL_UP
                                     ? GameUser::GetHaveNumText(item)
                                     : ComMes(scratch ? common_GvGTopRecordScoreValue_1 : common_ItemNum, {owned});
        const std::string view = "sw_temp_res_card_item_0" + ToText(place) + "_res_card_item_0" + ToText(place);
        auto& icon = m_EventLayoutRes->Icon(static_cast<size_t>(place));
        main.SetAddView(icon.RootLayout(), view);
        main.SetLayerDisp(view, item > 0);
        main.SetText(3 + place, item > 0 ? text : "");
        main.SetText(5 + place, item > 0 ? ComMes(common_Held) : "");
        if (item < 1) continue;
        icon.SetItemId(item);
        icon.SetRenderFlgRare(false);
    }
    main.SetLayerDisp("tickets", scratch);
    main.SetText(8, ComMes(common_HeldTickets, {GameUser::GetOwnerItemNumFromDbId(event.itemId2)}));
    main.SetText(9, ComMes(common_HeldTickets, {GameUser::GetOwnerItemNumFromDbId(event.itemId1)}));
    main.SetButtonForceOff(Btn::Btn04, EventDramaModeBase::IsValidDramaId(event.dramaId1));
    main.SetButtonForceOff(Btn::Btn05, event.epilogueFlg == 1);
    for (auto [button, gold] : {std::pair{Btn::Btn02, true}, {Btn::Btn03, false}}) {
        main.SetButtonVisible(button, scratch);
        if (scratch) main.SetButtonForceOff(button, ScratchDraw::CanPay(event, gold));
    }
    main.SetButtonVisible(Btn::Btn06, m_Type == Type::ITEM_COLLECT);
}

// The open folder's quests stand below its bar.
void MenuEvent02::ListQuests() {
    auto* list = m_EventLayoutRes->Main().UiBase()->ScrollSp();
    list->RemoveAllView(false);
    list->BeginAddView();
    const auto add = [list](GameUiObject* part) {
        const Vec2 size = UiScrollCell::SizeOf(part);
        list->AddViewV(part->Root(), size.x, size.y);
    };
    size_t next = 0;
    for (auto& bar : m_EventTitleForm) {
        add(bar->UiObject());
        for (size_t i = 0; i < bar->GetFolder()->userQuestList.size() && next < Panels().size(); ++i) {
            auto& panel = Panels()[next++];
            panel->SetDispActive(bar->OpenFlg());
            if (bar->OpenFlg()) add(panel->UiObject());
        }
    }
    if (m_EventTitleForm.empty())
        for (auto& panel : Panels()) add(panel->UiObject());
    list->EndAddView();
}
void MenuEvent02::OpenFolder(size_t folder) {
    for (size_t i = 0; i < m_EventTitleForm.size(); ++i)
        if (i != folder) m_EventTitleForm[i]->OpenState(false);
    ListQuests();
}

void MenuEvent02::ShowGuide() { ShowTutorialWindow(UrlDefine::eUrlType::EVENT_INFO_LEVEL_UP); }

void MenuEvent02::Pressed(eUiBtnType type) {
    using Shop = ShopLayoutFormTypes::eShopKind;
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn00:
            return OpenShop(m_Type == Type::LEVEL_UP  ? Shop::EVENT_01
                            : m_Type == Type::SCRATCH ? Shop::EVENT_03
                                                      : Shop::EVENT_02);
        case Btn::Btn01:
            return OpenMissions(MissionLayoutFormTypes::eBtnTab::EVENT);
        case Btn::Btn02:
        case Btn::Btn03:
            return Scratch(type == Btn::Btn02);
        case Btn::Btn04:
            return PlayDrama(Event()->dramaId1, {});
        case Btn::Btn05:
            return PlayDrama(Event()->dramaId2, {});
        case Btn::Btn06:
            AnimOut();
            return UtilEvent::SceneTransitionToGacha(*Event());
        case Btn::Btn07:
            return ShowGuide();
        default:
            return;
    }
}

// --- A quest

void MenuEvent02::SelectQuest(const Quest& quest) {
    if (quest->unlockFlg == 0) return AskUnlock(quest);
    if (quest->sallyType == 1) return AskForItem(quest);
    m_Road->Fetch(quest->userQuestId);
}
void MenuEvent02::AskForItem(const Quest& quest) {
    const int32_t owned = GameUser::GetOwnerItemNumFromDbId(quest->sallyItemId);
    if (owned < quest->cost) return Tell(ComMes(common_EventItemShort, {ItemName(quest->sallyItemId)}));
    Ask({.size = eDialogSize::SIZE_M,
         .text = ComMes(common_FightWithItemsConfirm, {ItemName(quest->sallyItemId), quest->cost, owned})},
        this, [this, quest](eUiBtnType answer) {
            if (answer == Btn::Yes) m_Road->Fetch(quest->userQuestId);
        });
}
void MenuEvent02::AskUnlock(const Quest& quest) {
    const int32_t owned = GameUser::GetOwnerItemNumFromDbId(quest->unlockItemId);
    if (quest->sallyFlg == 0 || quest->unlockItemId < 1) return;  // it says itself what it waits for
    if (owned < 1) return Tell(ComMes(common_EventItemShort, {ItemName(quest->unlockItemId)}));
    Ask({.size = eDialogSize::SIZE_M,
         .text = ComMes(common_OpenFightConfirm, {ItemName(quest->unlockItemId), 1, owned})},
        this, [this, quest](eUiBtnType answer) {
            if (answer != Btn::Yes) return;
            AskServer<NetQuestUnlockQuestItem>({.userQuestId = quest->userQuestId}, this,
                                               [this](const NetQuestUnlockQuestItem::DecodeData& reply) {
                                                   ApplyReply(reply);
                                                   SceneTransition(Tab::SCENE_EVENT, {}, true);
                                               });
        });
}
void MenuEvent02::Scratch(bool gold) { BuyScratches(gold, Late(this, &MenuEvent02::ShowEvent)); }
