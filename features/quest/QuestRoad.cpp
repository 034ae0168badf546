#include "features/quest/QuestRoad.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/VipUtils.h"
#include "engine/base/Late.h"
#include "features/deck/MenuDeckEditStack.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/org/MenuGvGOrg.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/MenuQuestHelperSelect.h"
#include "features/quest/QuestComs.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/ResourcesManager.h"
#include "scenes/GameSceneBase.h"
#include "ui/Ask.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Shop = MenuShop2Types;

namespace {
// The corps screen opens on the one that was looked at, and is to mark who helps in the quest.
Ptr<MenuDeckEditStack::Use> CorpsFor(const MenuQuestDetails* window) {
    if (window) GameUser::m_SelectCorpsNo = window->SelectCorps();
    return New<MenuDeckEditStack::Use>(DeckEditTypes::DeckEditType::STORY, window ? window->Marks() : CardMarks{});
}
}  // namespace

QuestRoad::QuestRoad(MenuBase* screen) : m_Screen(screen) {
    screen->JobAdd([self = Ref<QuestRoad>(this)] {
        if (self) self->ContMain();
    });
}
QuestRoad::~QuestRoad() = default;

void QuestRoad::ContMain() {
    if (!m_Covered || !m_Cover.IsClosed()) return;
    (this->*std::exchange(m_Covered, nullptr))();
    m_Cover.Set(false);
}
void QuestRoad::Cover(void (QuestRoad::*then)()) {
    m_Covered = then;
    m_Cover.Set(true);
}

// --- The quest

void QuestRoad::Fetch(int64_t userQuestId) {
    if (IsWalking() || !m_Screen) return;
    if (m_Quest && m_Quest->userQuestId == userQuestId) return SetOut();
    m_Asking = true;
    m_BackKey.Block();
    auto com = m_Screen->ComCreate<QuestGetQuestCom>();
    com->SetData(userQuestId);
    com->SetEndFunc([self = Ref<QuestRoad>(this), userQuestId](Ptr<NetQuestGetQuest> command) {
        if (!self) return;
        self->m_BackKey.Clear();
        self->m_Asking = false;
        if (const int32_t code = command->ResultCode()) {  // it is not there any more
            if (self->m_Way.eventId < 0) return GameSceneBase::SetErrorPage(code, command->ErrorMessage());
            Tell(ComMes(common_EventMessage008));
            return self->Closed ? self->Closed() : void();
        }
        Quest quest = self->Convert ? self->Convert(command->data, userQuestId) : nullptr;
        if (!quest) {
            quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
            quest->Take(command->data);
            quest->userQuestId = userQuestId, quest->mQuestId = command->data.mQuestId;
        }
        self->Open(quest, ConvertHelpers(command->data.rsvUnitList));
    });
}

void QuestRoad::Open(Quest quest, Helpers helpers) {
    m_Quest = std::move(quest);
    m_Offered = std::move(helpers);
    SetOut();
}

void QuestRoad::Launch(Quest quest, Helpers helpers, int32_t corpsNo, Start start) {
    m_Quest = std::move(quest), m_Offered = std::move(helpers);
    ProposeHelper();
    SetBattle(corpsNo, start.storySkip, start.repeat);
    Go(Tab::BATTLE_SCENE);
}

void QuestRoad::SetOut() {
    if (m_Quest->battleFlg != 0 && StoryOnly) return StoryOnly(m_Quest);
    ProposeHelper();
    m_Asking = true;  // until the window is there
    MenuMan::MenuStackPush(New<MenuQuestDetailsStack>(Late(this, &QuestRoad::SetMenuQuestDetails)));
}

// --- Who comes along

QuestRoad::Helpers QuestRoad::ConvertHelpers(const std::vector<RsvUnitList>& offered) {
    return {offered.begin(), offered.end()};
}
QuestRoad::Helpers QuestRoad::ConvertSupportCharaToHelperDataList(
    const std::vector<MenuQuest2Types::sSupportCharaList>& lent) {
    return {lent.begin(), lent.end()};
}

bool QuestRoad::IsChangeSupport(const Helper& now, const Helper& check, const Helper** spSupport) {
    if (now.IsFriend() != check.IsFriend()) return check.IsFriend();
    if (std::tie(check.battlePower, check.rare) <= std::tie(now.battlePower, now.rare)) return false;
    if (spSupport && GameUser::ChkEventCharaId(check.mCharaId)) *spSupport = &check;
    return true;
}

QuestRoad::Helper QuestRoad::HighestLevelHelperSelect(const Helpers& offered, bool eventHelpers) {
    constexpr int32_t THRESHOLD_LEVEL = 10;
    if (offered.empty()) return {};
    const Helper* best = &offered[0];
    const Helper* favourite = GameUser::ChkEventCharaId(best->mCharaId) ? best : nullptr;
    for (auto& helper : offered)
        if (IsChangeSupport(*best, helper, &favourite)) best = &helper;
    return eventHelpers && favourite && GameUser::m_UserLevel >= THRESHOLD_LEVEL ? *favourite : *best;
}

// A quest that takes no helper leaves the last choice alone.
void QuestRoad::ProposeHelper() {
    if (m_Quest->pveFlg || m_Quest->noSupportFlg) return;
    m_Helper = m_Quest->mCharacterId >= 1
                   ? Helper(MenuQuest2Types::sSupportCharaList{m_Quest->mCharacterId, m_Quest->level})
                   : HighestLevelHelperSelect(m_Offered, m_Way.eventHelpers);
}

// --- The window

void QuestRoad::SetMenuQuestDetails(MenuQuestDetails* menu) {
    m_Window = menu;
    m_Asking = false;
    menu->SetQuestData(m_Quest);
    menu->SetFriendData(m_Helper);
    menu->SetReleaseCheckFlg(false);
    menu->SetQuestEventId(m_Way.eventId);
    if (auto* vip = GameUser::VipList(); vip && m_Way.vipEffects)
        menu->SetVipEffect(VipUtils::HasQuestVipEffect(vip->effect), VipUtils::HasVipCostDownEffect(vip->effect));
    menu->PrevFunc = [self = Ref<QuestRoad>(this), menu = Ref<MenuQuestDetails>(menu)] {
        if (menu) menu->SetFinish();
        if (!self) return;
        self->m_Window = nullptr;
        self->m_HeaderBack.Clear();
        if (self->Closed) self->Closed();
    };
    menu->SceneTransitionFunc = Late(this, &QuestRoad::Transition);
    menu->HelperSelectTransitionFunc = Late(this, &QuestRoad::HelperSelectTransition);
    menu->HideAllMenuFunc = [self = Ref<QuestRoad>(this)] {
        if (!self) return;
        if (self->m_Window) self->m_Window->DisplayEnable(false);
        if (self->ShowScreen) self->ShowScreen(false);
    };
    menu->TransitionBeforeWaitFunc = BeforeStart;
    if (SetUpWindow) SetUpWindow(*menu);
    m_HeaderBack.Set(Late(this, &QuestRoad::CloseWindow));
}
void QuestRoad::CloseWindow() {
    if (m_Window) m_Window->Cancel();
}

void QuestRoad::Release() {
    m_Covered = nullptr;
    m_Cover.Set(false);
    m_BackKey.Clear();
    if (auto* helpers = m_HelperSelect.Get()) m_HelperSelect = nullptr, helpers->Release();
    if (auto* window = m_Window.Get()) m_Window = nullptr, window->Release();
    m_HeaderBack.Clear();
}

// --- Where to

void QuestRoad::Go(Tab tab, SceneHome::Argument argument, bool is_prev_transition) {
    Release();
    Leave ? Leave(tab, argument, is_prev_transition) : SceneHome::Transition(tab, argument, is_prev_transition);
}

// While another switch runs, the home scene would refuse this one: the screen stays whole.
void QuestRoad::Transition(Tab tab) {
    if ((tab == Tab::SCENE_DECK_EDIT || tab == Tab::SCENE_GVG_ORG) && m_Way.corpsAbove)
        return Cover(&QuestRoad::OpenCorps);
    if (SceneHome::IsTransition()) return;
    if (tab == Tab::SCENE_DECK_EDIT) return Go(tab, CorpsFor(m_Window.Get()));
    if (tab == Tab::BATTLE_SCENE && m_Window)
        SetBattle(m_Window->SelectCorps(), m_Window->StorySkipFlg(), m_Window->RepeatStartFlg());
    if (tab == Tab::SCENE_GVG_BTL && m_Window) SetWar();
    if (tab == Tab::SCENE_SHOP) return Go(tab, New<Shop::sShopTransitionArgument>(Shop::eShopKind::CHARGE_STONE));
    Go(tab, {}, tab == Tab::SCENE_RAID || tab == Tab::SCENE_EVENT);  // anew: the quest's time is over
}

void QuestRoad::SetBattle(int32_t corpsNo, bool storySkip, bool repeat) {
    const auto& quest = *m_Quest;
    const GameBattle::Reward clear{quest.clRewardKind, quest.clRewardValue, quest.clRewardCount},
        comp{quest.compRewardKind, quest.compRewardValue, quest.compRewardCount};
    GameUser::m_SelectCorpsNo = corpsNo;
    GameBattle::SetParamBeforeBattle(quest.userQuestId, m_Way.folderId.value_or(quest.mFolderId), quest.mQuestId,
                                     quest.noSupportFlg ? 0 : m_Helper.userId, corpsNo, storySkip, m_Way.returnScene,
                                     quest.afterDramaId, m_Way.questType, m_Way.partId, clear, comp, 0,
                                     quest.continueCount);
    GameBattle::SetQuestParam(false, quest.questName, quest.userQuestId, quest.sallyType, quest.sallyItemId, quest.cost,
                              quest.beforeDramaId, quest.afterDramaId, quest.endDt);
    if (m_Way.returnScene == GameBattle::eReturnScene::LIMITED_QUEST)
        GameBattle::SetQuestRestNum(quest.sallyLimit < 1 ? -1 : quest.sallyLimit - quest.sallyCount);
    if (!quest.noSupportFlg) {
        if (quest.mCharacterId >= 1)
            GameBattle::SetParamNpc(quest.mCharacterId, quest.level);
        else
            GameBattle::SetParamFriend(m_Helper.playerName, m_Helper.mCharaId, m_Helper.playerLevel,
                                       m_Helper.heatActionSkillLv, m_Helper.GetBattlePower(false), m_Helper.rewardCount,
                                       m_Helper.unitType, m_Helper.leaderAbilityLv);
    }
    if (repeat) GameBattle::SetBtlAutoRepeat();
    if (BeforeBattle) BeforeBattle();
    if (auto* resources = ResourcesManager::Instance()) resources->UnloadUnusedAssets();
}

// Two guilds fight for such a quest, without a server.
void QuestRoad::SetWar() {
    const auto& quest = *m_Quest;
    auto* war = GvGBtlStateContext::CreateInstance();
    war->Initialize(EnGvGSetType::SetPvE);
    war->SetupUnitInfoList();
    GvGBtlOfflineManager::CreateInstance();
    GameBattle::SetPvEQuestData(quest.mQuestId, quest.userQuestId, quest.questName, m_Window->SelectCorps(),
                                m_Window->StorySkipFlg(), quest.cost);
    GameBattle::SetPvEDrama(quest.beforeDramaId, quest.afterDramaId);
    GameBattle::SetPvEReward(quest.clRewardKind, quest.clRewardValue, quest.clRewardCount, quest.compRewardKind,
                             quest.compRewardValue, quest.compRewardCount);
}

// --- Another helper

void QuestRoad::HelperSelectTransition() {
    const auto open = &QuestRoad::OpenHelperSelect;
    m_Way.coverHelpers ? Cover(open) : (this->*open)();
}
void QuestRoad::OpenHelperSelect() {
    if (m_Way.coverHelpers) {
        if (m_Window) m_Window->DisplayEnable(false);
        if (ShowScreen) ShowScreen(false);
    }
    MenuMan::MenuStackPush(New<MenuQuestHelperSelectStack>(Late(this, &QuestRoad::SetMenuQuestHelperSelect)));
    m_HeaderBack.Set(Late(this, &QuestRoad::CloseHelperSelect));
}

// Characters that the quest lends stand first. A quest that costs nothing earns no reward for taking somebody along.
void QuestRoad::SetMenuQuestHelperSelect(MenuQuestHelperSelect* menu) {
    m_HelperSelect = menu;
    if (auto* bar = HomeBottomButton::Instance()) bar->SetOpen(false, true);
    Helpers helpers = ConvertSupportCharaToHelperDataList(m_Quest->supportCharaList);
    for (auto& helper : m_Offered) {
        helpers.push_back(helper);
        if (m_Quest->supportCharaList.empty() && m_Quest->cost < 1) helpers.back().rewardCount = 0;
    }
    menu->SetFriendData(helpers);
    menu->SetEventId(m_Way.eventId);
    Ref<QuestRoad> self = this;
    menu->SelectHelperFunc = [self](const Helper& helper) {
        if (!self) return;
        self->m_Helper = helper;
        if (auto* window = self->m_Window.Get()) window->SetFriendData(helper), window->ReloadSet();
        self->CloseHelperSelect();
    };
    menu->PrevFunc = Late(this, &QuestRoad::CloseHelperSelect);
    menu->ReadyMenuFunc = [self] {
        if (!self || self->m_Way.coverHelpers) return;
        if (self->ShowScreen) self->ShowScreen(false);
        if (self->m_Window) self->m_Window->DisplayEnable(false);
    };
}

void QuestRoad::CloseHelperSelect() {
    if (!m_HelperSelect || m_Covered) return;
    m_Way.coverHelpers ? Cover(&QuestRoad::EndHelperSelect) : EndHelperSelect();
}
void QuestRoad::EndHelperSelect() {
    if (auto* helpers = m_HelperSelect.Get()) m_HelperSelect = nullptr, helpers->SetFinish();
    ShowAgain();
}
void QuestRoad::ShowAgain() {
    m_HeaderBack.Set(Late(this, &QuestRoad::CloseWindow));
    if (ShowScreen) ShowScreen(true);
    if (m_Window) m_Window->DisplayEnable(true);
}

// --- Another corps, above the screen

void QuestRoad::OpenCorps() {
    if (!m_Window) return;
    m_Window->DisplayEnable(false);
    if (ShowScreen) ShowScreen(false);
    m_Music = GameSound::Instance()->NowBGM();
    m_HeaderBack.Set(Late(this, &QuestRoad::CloseCorps));
    m_BackKey.Set([] { HomeResource::Instance()->ActPrevBotton(); });  // else it is the window's below
    if (m_Quest->pveFlg) return MenuMan::MenuStackPush(New<MenuGvGOrgStack>(MenuGvGOrgStack::eMode::GVG, false));
    MenuMan::MenuStackPush(New<MenuDeckEditStack>(CorpsFor(m_Window.Get())));
}
void QuestRoad::CloseCorps() {
    if (!m_Covered) Cover(&QuestRoad::EndCorps);
}
void QuestRoad::EndCorps() {
    m_BackKey.Clear();
    GameSound::Instance()->PlayBgm(m_Music);
    if (auto stack = MenuMan::FindStackType<MenuDeckEditStack>()) MenuMan::MenuStackPop(stack);
    if (auto stack = MenuMan::FindStackType<MenuGvGOrgStack>()) MenuMan::MenuStackPop(stack);
    if (m_Window) m_Window->CorpsChange(m_Quest->pveFlg ? GameUser::m_SelectGvGCorpsNo : GameUser::m_SelectCorpsNo);
    ShowAgain();
}
