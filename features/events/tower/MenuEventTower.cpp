#include "features/events/tower/MenuEventTower.h"

#include "data/GameClock.h"
#include "data/UrlDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/events/MenuEventStack.h"
#include "features/events/SpecialCharaWindow.h"
#include "features/events/UtilEvent.h"
#include "features/events/tower/EventTowerLayout.h"
#include "features/events/tower/EventTowerSallyConfirmation.h"
#include "features/missions/MenuMission2Types.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/shop/MenuShop2Types.h"
#include "net/AskServer.h"
#include "net/ComStack.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObjectPool.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Tab = SceneHome::SceneTab;
using Btn = eUiBtnType_;
using UI = EventTowerLayoutRes::eUI;

namespace {
constexpr const char* SALLY_WINDOW = "Layout/m_quest/root_m_quest_start_tower_layout_root";
}
MenuEventTower::MenuEventTower() : MenuFlow(MenuEventStack::eEventType::TOWER) {
    GameUiObjectPool::ReleaseFromKey(SALLY_WINDOW);
}
MenuEventTower::~MenuEventTower() = default;

bool MenuEventTower::IsEventEnd(const UserQuestOpList* event) {
    return !event || event->eventEndDt < GameClock::ServerNow();
}

// --- Setting up

void MenuEventTower::ComInsert() {
    MenuEventBase::ComInsert();
    ComCreate<NetTowerGetEventListCom>()->onSucceeded = Late(this, [this](auto&) { m_HasList = true; });
}

void MenuEventTower::ResInsert() {
    if (Event() && m_HasList) {
        NetTowerCache::Instance()->Renew(*Event());
        const auto* folder = NetTowerCache::Instance()->Folder();
        m_EventStaminaBoostFlg = folder && folder->costDownFlg == 1;
        m_eventLayoutRes = ResCreate<EventTowerLayoutRes>();
        m_eventLayoutRes->Setup(*Event());
        m_BoostHardRes = ResCreate<BoostDtlRes>(), m_BoostNormalRes = ResCreate<BoostDtlRes>();
    }
    MenuEventBase::ResInsert();
}

void MenuEventTower::FormInsert() {
    MenuEventBase::FormInsert();
    if (!m_eventLayoutRes) return;
    GameUiObject::Prepare(SALLY_WINDOW, GameUiObject::PoolType::Resident);
    const bool ended = IsEventEnd(Event());
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::TOWER);
    m_eventLayoutForm = FormCreate<EventTowerLayoutForm>();
    m_eventLayoutForm->SetResBase(m_eventLayoutRes);
    m_eventLayoutForm->Setup(*Event(), ended);
    m_eventLayoutForm->m_ConnectObjectHard = m_BoostHardRes->UiObject();
    m_eventLayoutForm->m_ConnectObjectNormal = m_BoostNormalRes->UiObject();
    m_eventLayoutForm->OnClick = Late(this, [this](UI part, eUiBtnType type) {
        if (!IsIdle() || SceneHome::IsTransition()) return;
        part == UI::BL ? PressedLeft(type) : PressedRight(static_cast<eUiBtnType>(type + (part == UI::BR ? 10 : 0)));
    });
    if (auto* button = (*m_eventLayoutRes)[UI::BR].GetButton(Btn::Btn02)) button->SetOnClickSeReq(eSeSys::IMPORTANT);
    auto badges = {CreateBadge(m_BoostHardRes), CreateBadge(m_BoostNormalRes)};
    Until([this] { return m_eventLayoutForm->IsShown() && SceneHome::IsSeen(); },
          [this, badges = std::vector(badges)] {
              for (auto& badge : badges)
                  m_EventStaminaBoostFlg ? badge->StartBoostAnime() : badge->SetDispActive(false);
              Begin();
          });
}
Ptr<BoostDtlForm> MenuEventTower::CreateBadge(const Ptr<BoostDtlRes>& badge) {
    auto form = FormCreate<BoostDtlForm>();
    form->SetResBase(badge);
    form->AddBoostType(BoostDtlForm::eBoostType::STAMINA_CUT);
    return form;
}

void MenuEventTower::Begin() {
    auto& cache = *NetTowerCache::Instance();
    PlayEventBgm();
    const bool hard = std::exchange(cache.OpenDeckHard, false), normal = std::exchange(cache.OpenDeckNormal, false);
    if (IsEventEnd(Event())) return;
    if (hard || normal) return on_click_sally(hard ? Difficulty::HARD : Difficulty::NORMAL);
    if (!CheckAutoTutorial()) return;
    GameUser::m_TowerNormalTutorialFlg = true;
    on_click_info();
}

void MenuEventTower::ContMain() {
    MenuFlow::ContMain();
    if (m_eventLayoutRes && m_Place.HasTurned(MenuMan::FindStackType<MenuEventStack>())) {
        m_eventLayoutRes->SetDispActive(!m_Place.IsCovered());
        if (!m_Place.IsCovered()) PlayEventBgm();
    }
    if (!Event() || m_HasList || m_Told || !SceneHome::IsSeen()) return;
    m_Told = true;
    Ask({.text = ComMes(common_QuestTimeEnd_Error_Event), .buttons = eAsk::OK}, this, [](eUiBtnType) {
        SceneHome::Transition(Tab::SCENE_HOME);
        SceneHome::ResetPrevList();
    });
}
void MenuEventTower::AnimOut() {
    if (m_eventLayoutRes && m_eventLayoutRes->IsThere()) m_eventLayoutRes->MoveOut();
}

// --- Asking anew

void MenuEventTower::Reload() {
    if (GameSceneBase::ChkErrorAccess() || MenuMan::FindStackType<MenuQuestDetailsStack>() ||
        MenuMan::FindStackType<EventTowerSallyConfirmationMenuStack>() || MenuMan::FindStackType<ComStack>())
        return;
    auto stack = MenuMan::FindStackType<MenuEventStack>();
    auto menu = stack ? stack->MenuFind<MenuEventTower>() : nullptr;
    if (menu && menu->m_eventLayoutForm && menu->IsIdle()) menu->on_click_reload();
}
void MenuEventTower::on_click_reload() {
    AskServer<NetTowerGetTowerEventList>(
        {}, this,
        [this](const NetTowerCache::EventList& reply) {
            NetTowerCache::Instance()->Renew(reply);
            m_eventLayoutForm->ReloadAll();
            m_eventLayoutForm->SetRanking(m_nowType);
        },
        [] {});
}

// --- Buttons

// Those of the fights' part are ten further on.
void MenuEventTower::PressedRight(eUiBtnType type) {
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn02: {
            MenuUseItemStack::sArgument argument = EventTowerSallyConfirmationForm::Recovery();
            argument.AfterUseItemAction = Late(m_eventLayoutForm.Get(), &EventTowerLayoutForm::ReloadAll);
            return Open(New<MenuUseItemStack>(std::move(argument)));
        }
        case Btn::Btn05:
            return on_click_info();
        case Btn::Btn11:
            return on_click_sally(Difficulty::HARD);
        case Btn::Btn12:
            return on_click_sally(Difficulty::NORMAL);
        default:
            break;
    }
}

void MenuEventTower::PressedLeft(eUiBtnType type) {
    using Ranking = MenuStackRankingTypes;
    using Kind = NetTowerCache::RANKING_TYPE;
    switch (static_cast<int32_t>(type)) {
        case Btn::Btn01:
            return SceneTransition(Tab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(
                                                           MissionLayoutFormTypes::eBtnTab::RESERVE_4));
        case Btn::Btn05:
        case Btn::Btn06:
            m_nowType = type == Btn::Btn05 ? Kind::HISCORE : Kind::TOTAL;
            return m_eventLayoutForm->SetRanking(m_nowType);
        case Btn::Btn07:
            return SceneTransition(Tab::SCENE_RANKING,
                                   New<Ranking::sRankingTransitionArgument>(Ranking::eRankingType::TOWER));
        case Btn::Btn10:
            AnimOut();
            return UtilEvent::SceneTransitionToGacha(*Event());
        default:
            break;
    }
}

void MenuEventTower::on_click_shop() {
    SceneTransition(Tab::SCENE_SHOP,
                    New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::EVENT_01));
}
void MenuEventTower::on_click_info() {
    ShowTutorialWindowWithSpecial(UrlDefine::eUrlType::EVENT_INFO_TOWER,
                                  SpecialCharaWindowMenu::eSpecialEventType::Tower);
}

void MenuEventTower::on_click_sally(int32_t difficulty) {
    // The fights may have ended while the screen was open.
    if (IsEventEnd(Event()))
        return Ask(
            {.size = eDialogSize::SIZE_M, .text = ComMes(common_QuestTimeEnd_Error_Raid_Scratich), .buttons = eAsk::OK},
            this, &MenuEventTower::on_click_reload);
    // The first time it is said what the fight is about.
    if (difficulty == Difficulty::NORMAL && std::exchange(GameUser::m_TowerNormalTutorialFlg, false))
        return Ask({.size = eDialogSize::SIZE_M, .text = UiMes(ui_TowerNormalAttensionMsg), .buttons = eAsk::OK}, this,
                   [this] { on_click_sally(Difficulty::NORMAL); });
    Open(New<EventTowerSallyConfirmationMenuStack>(
             EventTowerSallyConfirmationMenuStack::Argument{difficulty, m_EventStaminaBoostFlg}),
         [this] { m_eventLayoutForm->ReloadAll(); });
}
