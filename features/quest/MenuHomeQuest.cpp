#include "features/quest/MenuHomeQuest.h"

#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/quest/MenuQuestHelperSelect.h"
#include "features/quest/QuestComs.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/ResourcesManager.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "ui/GameUiDialogMain.h"

MenuHomeQuest::MenuHomeQuest(MenuBase* menu, int64_t userQuestId) : m_Menu(menu), m_UserQuestId(userQuestId) {}
MenuHomeQuest::MenuHomeQuest(MenuBase* menu, Quest quest, std::vector<RsvUnitList> helpers, Return returnScene)
    : m_Menu(menu),
      m_UserQuestId(quest->userQuestId),
      m_Quest(std::move(quest)),
      m_MasterQuestId(m_Quest->mQuestId),
      m_Helpers(std::move(helpers)),
      m_ReturnScene(returnScene) {}
MenuHomeQuest::~MenuHomeQuest() = default;

// --- Opening

void MenuHomeQuest::Open() {
    if (m_MenuQuestDetails || m_Asking || !m_Menu) return;
    if (m_Quest) return OpenQuestDetailLayout();
    m_Asking = true;
    m_BackKey.Block();
    auto com = m_Menu->ComCreate<QuestGetQuestCom>();
    com->SetData(m_UserQuestId);
    com->SetEndFunc([self = Ref<MenuHomeQuest>(this)](Ptr<NetQuestGetQuest> command) {
        if (!self) return;
        self->m_BackKey.Clear();
        self->m_Asking = false;
        self->m_Quest = Convert_sUserQuestList(command->data, self->m_UserQuestId);
        self->m_MasterQuestId = command->data.mQuestId;
        self->m_Helpers = command->data.rsvUnitList;
        self->OpenQuestDetailLayout();
    });
}

void MenuHomeQuest::OpenQuestDetailLayout() {
    if (m_Quest->battleFlg != 0) return OpenTalkOnlyQuest();
    MenuMan::MenuStackPush(New<MenuQuestDetailsStack>([self = Ref<MenuHomeQuest>(this)](MenuQuestDetails* menu) {
        if (self) self->SetMenuQuestDetails(menu);
    }));
}

void MenuHomeQuest::SetMenuQuestDetails(MenuQuestDetails* menu) {
    const auto& offered = m_Helpers;
    const RsvUnitList* best = offered.empty() ? nullptr : &offered[0];
    for (auto& unit : offered)
        if (IsChangeSupport(*best, unit)) best = &unit;
    m_SelectHelper = best ? Convert_sReserveUnitList(*best) : Helper();

    Ref<MenuHomeQuest> self = this;
    m_MenuQuestDetails = menu;
    menu->SetHomeLayout(m_RootHomeLayout);
    menu->SetReleaseCheckFlg(false);
    menu->DramaBeforeWaitFunc = MoveQuestCamera;
    menu->SetQuestData(m_Quest);
    menu->SetFriendData(m_SelectHelper);
    menu->QuestReadSetFunc = [self] {
        if (self && self->QuestRead) self->QuestRead();
    };
    menu->PrevFunc = [self] {
        MenuMan::MenuStackPop();
        if (!self) return;
        self->m_MenuQuestDetails = nullptr;
        if (self->m_Menu) self->m_Menu->m_MenuButton->SetTempEnableTouch(true);
    };
    menu->SceneTransitionFunc = [self](Tab tab) {
        if (self) self->QuestWindowSceneTransit(tab);
    };
    menu->HelperSelectTransitionFunc = [self] {
        if (self) self->HelperSelectTransitionFunc();
    };
}

bool MenuHomeQuest::IsChangeSupport(const RsvUnitList& now, const RsvUnitList& check) {
    const auto isFriend = [](const RsvUnitList& unit) { return unit.unitType == 1 || unit.unitType == 2; };
    if (isFriend(now) != isFriend(check)) return isFriend(check);
    const int32_t power = GameParam::GetRsvUnitBattlePower(now), other = GameParam::GetRsvUnitBattlePower(check);
    if (power != other) return other > power;
    const auto rarity = [](const RsvUnitList& unit) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(unit.charaList.mCharaId);
        return chara ? chara->GetParam(ParamChara::RARITY) : -1;
    };
    return rarity(check) > rarity(now);
}

MenuHomeQuest::Helper MenuHomeQuest::Convert_sReserveUnitList(const RsvUnitList& unit) {
    Helper helper = Helper::Plain(unit);
    helper.supportCharaFlg = true;
    return helper;
}
MenuQuestDetails::Quest MenuHomeQuest::Convert_sUserQuestList(const Reply& reply, int64_t userQuestId) {
    auto quest = std::make_shared<MenuQuest2Types::sUserQuestList>();
    quest->Take(reply);
    quest->userQuestId = userQuestId, quest->mQuestId = -1;
    return quest;
}

// --- A quest that is only a story

void MenuHomeQuest::OpenTalkOnlyQuest() {
    if (m_TalkQuestStep != eTalkQuestStep::NONE) return;
    GameUiDialogMain::Instance()->SetDispDialogYesNo(GameUiDialogMain::eDialogSize::SIZE_S,
                                                     GameMessage::GetComMes(442));
    m_TalkQuestStep = eTalkQuestStep::ASK;
    m_Menu->JobAdd([self = Ref<MenuHomeQuest>(this)] {
        if (self) self->ContTalkQuest();
    });
}

void MenuHomeQuest::ContTalkQuest() {
    auto* story = GameEventScriptMain::Instance();
    const eUiBtnType answer = m_TalkQuestStep == eTalkQuestStep::ASK || m_TalkQuestStep == eTalkQuestStep::REWARD
                                  ? GameUiDialogMain::Instance()->GetDialogBtnTypeWithClose()
                                  : eUiBtnType::None;
    switch (m_TalkQuestStep) {
        case eTalkQuestStep::ASK:
            if (answer == eUiBtnType::None) return;
            m_TalkQuestStep = answer == eUiBtnType::Yes ? eTalkQuestStep::LOAD : eTalkQuestStep::NONE;
            if (answer == eUiBtnType::Yes)
                story->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(m_Quest->beforeDramaId), false,
                                        true);
            return;
        case eTalkQuestStep::LOAD:
            if (story->IsPreInit() || story->IsIdle()) m_TalkQuestStep = eTalkQuestStep::CAMERA_MOVE;
            return;
        case eTalkQuestStep::CAMERA_MOVE:
            if (MoveQuestCamera && !MoveQuestCamera()) return;
            if (auto* bar = HomeBottomButton::Instance()) bar->SetVisible(false), bar->SetChatLayoutVisible(false);
            if (auto* header = HomeResource::Instance()) header->SetVisible(false);
            story->EventStartReq();
            m_TalkQuestStep = eTalkQuestStep::EVENT;
            return;
        case eTalkQuestStep::EVENT:
            if (!story->EventPlayFg()) QuestClearAccess();
            return;
        case eTalkQuestStep::REWARD:
            if (answer == eUiBtnType::None) return;
            m_TalkQuestStep = eTalkQuestStep::NONE;
            return SceneHome::Transition(SceneHome::GetNowScene(), {}, true);
        default:
            return;
    }
}

// The screen begins anew with whatever comes next.
void MenuHomeQuest::QuestClearAccess() {
    m_TalkQuestStep = eTalkQuestStep::CLEAR_COM;
    auto com = New<CommandCom<NetQuestClearQuest>>(NetQuestClearQuest::Keys{m_UserQuestId});
    com->onSucceeded = [self = Ref<MenuHomeQuest>(this)](NetQuestClearQuest::DecodeData& reply) {
        ApplyReply(reply);
        if (!self) return;
        auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
        for (auto& reward : reply.clearRewardList) rewards->push_back({reward.kind, reward.value, reward.count});
        if (rewards->empty()) return SceneHome::Transition(SceneHome::GetNowScene(), {}, true);
        GameUiDialogMain::Instance()->SetDispDialogRewardList(rewards);
        self->m_TalkQuestStep = eTalkQuestStep::REWARD;
    };
    m_Menu->ComAdd(com);
}

// --- Leaving

void MenuHomeQuest::ReleaseWindow() {
    if (auto* window = m_MenuQuestDetails.Get()) m_MenuQuestDetails = nullptr, window->Release();
}

void MenuHomeQuest::SetBattle() {
    const auto& quest = *m_Quest;
    auto& window = *m_MenuQuestDetails;
    const auto& helper = m_SelectHelper;
    GameBattle::SetParamBeforeBattle(
        m_UserQuestId, -1, m_MasterQuestId, helper.userId, window.SelectCorps(), window.StorySkipFlg(), m_ReturnScene,
        quest.afterDramaId, eQuestType::STORY, 0, {quest.clRewardKind, quest.clRewardValue, quest.clRewardCount},
        {quest.compRewardKind, quest.compRewardValue, quest.compRewardCount}, 0, quest.continueCount);
    GameBattle::SetQuestParam(false, quest.questName, m_UserQuestId, quest.sallyType, quest.sallyItemId, quest.cost,
                              quest.beforeDramaId, quest.afterDramaId, quest.endDt);
    GameBattle::SetParamFriend(helper.playerName, helper.mCharaId, helper.playerLevel, helper.heatActionSkillLv,
                               helper.GetBattlePower(false), helper.rewardCount, helper.unitType,
                               helper.leaderAbilityLv);
    if (window.RepeatStartFlg()) GameBattle::SetBtlAutoRepeat();
    if (auto* resources = ResourcesManager::Instance()) resources->UnloadUnusedAssets();
}

void MenuHomeQuest::QuestWindowSceneTransit(Tab tab) {
    if (tab == Tab::BATTLE_SCENE) SetBattle();
    ReleaseWindow();
    SceneHome::Argument argument;
    if (tab == Tab::SCENE_DECK_EDIT)
        argument = New<MenuDeckEdit2::sDeckEditTypeTransitionArgument>(MenuDeckEdit2::DeckEditType::STORY);
    SceneHome::Transition(tab, argument);
}

// --- Another helper

void MenuHomeQuest::HelperSelectTransitionFunc() {
    Ref<MenuHomeQuest> self = this;
    MenuMan::MenuStackPush(New<MenuQuestHelperSelectStack>([self](MenuQuestHelperSelect* menu) {
        if (self) self->SetMenuQuestHelperSelect(menu);
    }));
    auto* header = HomeResource::Instance();
    if (!header) return;
    m_HeaderBack = std::exchange(header->PushBackUniqueEvent, [self] {
        if (self) self->CloseHelperSelect();
    });
    header->SetActive(true);
}

void MenuHomeQuest::SetMenuQuestHelperSelect(MenuQuestHelperSelect* menu) {
    if (auto* bar = HomeBottomButton::Instance()) bar->SetOpen(false, true);
    Ref<MenuHomeQuest> self = this;
    menu->SetFriendData(m_Helpers, m_Quest->cost);
    menu->SelectHelperFunc = [self](const Helper& helper) {
        if (!self) return;
        self->m_SelectHelper = helper;
        if (auto* window = self->m_MenuQuestDetails.Get()) window->SetFriendData(helper), window->ReloadSet();
        self->CloseHelperSelect();
    };
    menu->ReadyMenuFunc = [self] {
        if (!self) return;
        if (self->AllLayoutInOutAnim) self->AllLayoutInOutAnim(false);
        if (auto* window = self->m_MenuQuestDetails.Get()) window->DisplayEnable(false);
    };
}

void MenuHomeQuest::CloseHelperSelect() {
    MenuMan::MenuStackPop();
    if (AllLayoutInOutAnim) AllLayoutInOutAnim(true);
    if (m_MenuQuestDetails) m_MenuQuestDetails->DisplayEnable(true);
    if (auto* header = HomeResource::Instance()) {
        header->SetPrevSubLayoutMode(false);
        header->PushBackUniqueEvent = std::exchange(m_HeaderBack, nullptr);
    }
}
