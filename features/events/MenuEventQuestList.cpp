#include "features/events/MenuEventQuestList.h"

#include <algorithm>

#include "features/events/MenuEventStack.h"
#include "features/events/UtilEvent.h"
#include "features/events/scratch/ScratchDraw.h"
#include "features/missions/MenuMission2Types.h"
#include "features/raid/RaidStoryWindow.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/NetRankingCache.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "ui/BoostForms.h"
#include "ui/UiMenuBase.h"

using Tab = SceneHome::SceneTab;

namespace {
// Only a fight that can be fought brings more.
bool HasBoost(const MenuQuest2Types::sUserQuestList& quest) {
    return quest.unlockFlg != 0 && quest.battleFlg == 0 && UtilEvent::IsBoostDetailEnable(&quest);
}
}  // namespace

MenuEventQuestList::MenuEventQuestList(int32_t eventType, std::string bgm, Files files)
    : MenuEventQuests(eventType, std::move(bgm)),
      m_Kind(MenuEventStack::ToNetEventKind(eventType, 0)),
      m_Files(files) {}
MenuEventQuestList::~MenuEventQuestList() = default;

void MenuEventQuestList::ComInsert() {
    MenuEventQuests::ComInsert();
    auto rewards = ComCreate<NetEventCommonGetRewardCom>();
    rewards->InitializeByNetEventKind(static_cast<MenuEventStack::eNetEventKind>(m_Kind));
    rewards->onSucceeded = Late(this, [this] { UpdateRankingText(); });
}

std::vector<MenuEventBase::Quest> MenuEventQuestList::Quests() const {
    if (!Event() || IsClose() || Event()->userQuestFolderList.empty()) return {};
    return Event()->userQuestFolderList[0]->userQuestList;
}

void MenuEventQuestList::ResInsert() {
    std::vector<std::string> files;
    for (auto& quest : Quests()) {
        files.push_back(quest->unlockFlg == 0   ? m_Files.locked
                        : quest->battleFlg != 0 ? "m_quest/sub_m_quest_list_02"
                                                : m_Files.normal);
        if (HasBoost(*quest)) m_boostDtlResList.push_back(ResCreate<BoostDtlRes>());
    }
    m_eventListRes = ResCreate<EventListRes>();
    m_eventListRes->Setup(files);
    MenuEventQuests::ResInsert();
}

void MenuEventQuestList::CreatePanels(GameUiObject& part) {
    auto* list = part.UiBase()->ScrollSp();
    list->RemoveAllView(false);
    list->BeginAddView();
    size_t boosts = 0;
    for (const auto& quest : Quests()) {
        Ptr<EventListBaseForm> panel;
        if (quest->unlockFlg == 0)
            panel = FormCreate<EventListLockForm>();
        else if (quest->battleFlg != 0)
            panel = FormCreate<EventListDramaOnlyForm>();
        else
            panel = FormCreate<EventListNormalForm>();
        Ptr<BoostDtlForm> boost;
        if (HasBoost(*quest)) {
            boost = FormCreate<BoostDtlForm>();
            boost->SetResBase(m_boostDtlResList[boosts++]);
        }
        panel->Setup(m_eventListRes->m_Elements[m_eventPanelListForm.size()], boost);
        panel->SearchIdQuestDataFunc = Late(this, &MenuEventQuestList::GetSelectQuestDataFromMasterQuestId);
        panel->OnQuest = Late(this, [this](const Quest& chosen) {
            if (!IsIdle()) return;
            chosen->battleFlg != 0 ? PlayDramaOnlyQuest(chosen) : SelectQuest(chosen);
        });
        panel->OnDrama = Late(this, [this](const Quest& chosen) {
            if (IsIdle()) PlayQuestDrama(chosen);
        });
        panel->DisplayUpdate(quest);
        panel->SetDispActive(true);
        const Vec2 size = UiScrollCell::SizeOf(panel->UiObject());
        list->AddViewV(panel->UiObject()->Root(), size.x, size.y);
        m_eventPanelListForm.push_back(panel);
    }
    list->EndAddView();
}

void MenuEventQuestList::ContMain() {
    MenuEventQuests::ContMain();
    for (auto& panel : m_eventPanelListForm) panel->DisplayUpdateRealTime();
}

void MenuEventQuestList::BuyScratches(bool gold, std::function<void()> closed) {
    if (!ScratchDraw::CanPay(*Event(), gold)) return;
    const auto drawn = Late(this, [this] {
        SceneTransition(SceneHome::SceneTab::SCENE_SCRATCH_GAME,
                        New<EventQuestOp::sEventQuestTransitionArgument>(List().userQuestOpList[0]));
    });
    ScratchDraw::Open(*Event(), gold, drawn, std::move(closed));
}
void MenuEventQuestList::ShowForm(bool shown) { m_Layouts->SetDispActive(shown); }
void MenuEventQuestList::MoveForm(bool in) {
    if (m_Layouts && m_Layouts->IsThere()) in ? m_Layouts->MoveIn() : m_Layouts->MoveOut();
}

// --- Its buttons

void MenuEventQuestList::SetPress(GameUiObject& part, std::function<void(eUiBtnType)> act) {
    const auto press = Late(this, [this, act = std::move(act)](eUiBtnType type) {
        if (IsIdle()) act(type);
    });
    part.AfterClick(press);
}

void MenuEventQuestList::OpenStories() {
    using Pushed = MenuStackRaidStoryWindow::eRaidStoryBtnPushType;
    MenuMan::MenuStackPush(New<MenuStackRaidStoryWindow>(Event()->epilogueFlg != 0, Late(this, [this](Pushed pushed) {
                                                             const std::string id =
                                                                 pushed == Pushed::OP   ? Event()->dramaId1
                                                                 : pushed == Pushed::ED ? Event()->dramaId2
                                                                                        : "";
                                                             if (EventDramaModeBase::IsValidDramaId(id))
                                                                 PlayDrama(id, {});
                                                         })));
}
void MenuEventQuestList::OpenMissions(int32_t tab) {
    using Page = MissionLayoutFormTypes::eBtnTab;
    SceneTransition(Tab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(static_cast<Page>(tab)));
}
void MenuEventQuestList::OpenShop(int32_t tab) {
    SceneTransition(Tab::SCENE_SHOP, New<MenuShop2Types::Argument>(tab, int64_t(0)));
}
void MenuEventQuestList::OpenRanking(int32_t type) {
    using Ranking = MenuStackRanking;
    SceneTransition(Tab::SCENE_RANKING,
                    New<Ranking::sRankingTransitionArgument>(static_cast<Ranking::eRankingType>(type)));
}
