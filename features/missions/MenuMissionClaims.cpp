#include <algorithm>
#include <set>

#include "data/messages/GameMessage.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/missions/MenuChanceTimeOccurrence.h"
#include "features/missions/MenuMission2.h"
#include "features/missions/MenuMissionStack.h"
#include "features/missions/MissionLayoutForm.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "framework/screen/MenuMan.h"
#include "ui/Ask.h"

// --- The requests of a claim

void MenuMission2::PushAllGetBtn() {
    if (m_NowTabDataList.empty()) return;
    int32_t kinds = 1;
    auto claim = MissionRules::ClaimAll(m_NowTabDataList, kinds);
    if (claim.empty()) return;
    m_GetRewardKindNum = kinds;
    MissionRewardGet(std::move(claim), 0);
}

void MenuMission2::MissionRewardGet(Claim requests, int32_t index) {
    if (m_JobMode == JOB_MODE::TRANSITION_CHECK) return;
    m_RewardGetDataList = std::move(requests), m_RewardGetIndex = index;
    auto& request = m_RewardGetDataList[static_cast<size_t>(index)];
    const auto mark = [&](const Mission& mission) {
        if (mission && std::ranges::find(request.missionId, mission->id) != request.missionId.end())
            mission->rewardFlg = true;
    };
    for (auto& mission : m_NowTabDataList) mark(mission);
    if (auto* first = FirstList()) mark(first->compMission);
    MenuMan::MenuStackPush(New<MissionComGetRewardStack>(request.achieveKbn, request.missionId,
                                                         Late(this, &MenuMission2::SetMissionList)));
    m_MissionForm->SetActive(false);
}

void MenuMission2::SetMissionList(const Reply& reply) {
    // Of a claim in several requests each one counts for what follows.
    if (m_RewardGetIndex == 0) m_RewardList.clear(), m_NotGetRewardList.clear(), m_ChanceTimeStartFlg = false;
    m_RewardList.insert(m_RewardList.end(), reply.rewardList.begin(), reply.rewardList.end());
    m_ChanceTimeStartFlg = m_ChanceTimeStartFlg || reply.chanceFlg == 1;
    m_MissionList = MissionRules::SortCampaignMission(MissionRules::MakeLists(reply.achieveList));
    m_MissionForm->InitKbnList(m_MissionList);
    ShowCompPanel();
    TabScrollUpdate();
    MenuMan::MenuStackPop();

    MenuRewardGetWindow::RewardList rows;
    for (auto& reward : reply.rewardList) MenuRewardGetWindow::AddReward(rows, reward);
    m_GetRewardList.insert(m_GetRewardList.end(), rows.begin(), rows.end());
    for (auto& mission : reply.notGetAchieveList) m_NotGetRewardList.push_back(mission.notGetType);
    if (static_cast<size_t>(m_RewardGetIndex) + 1 < m_RewardGetDataList.size())
        return MissionRewardGet(m_RewardGetDataList, m_RewardGetIndex + 1);

    rows = std::exchange(m_GetRewardList, {});
    m_RewardGetIndex = 0;
    std::set<std::pair<int32_t, int32_t>> kinds;
    for (auto& reward : rows) kinds.emplace(reward.kind, reward.value);
    m_RewardAllGetFlg =
        static_cast<int32_t>(kinds.size()) >= std::exchange(m_GetRewardKindNum, 1) && m_NotGetRewardList.empty();
    NowTabDataListUpdate();
    rows.empty() ? TellNotReceived() : OpenRewards(std::move(rows));
    m_MissionForm->SecretaryUpdate(MissionLayoutForm::eSecretaryBehavior::GET_REWARD_00);
}

// --- What follows

void MenuMission2::TellNotReceived() {
    std::string text = ComMes(common_SomeRewardsNotReceived);
    int32_t reasons = 0;
    for (auto [reason, message] : {std::pair{eNotGetType::POSSESSION_LIMIT, 2238},
                                   {eNotGetType::NOT_ACHIEVED, 2237},
                                   {eNotGetType::ACQUIRED, 2236}}) {
        if (std::ranges::find(m_NotGetRewardList, reason) == m_NotGetRewardList.end()) continue;
        text += ComMes(message);
        ++reasons;
    }
    const bool isShort = reasons <= NOT_GET_DIALOG_S_MES_NUM;
    Ask({.size = isShort ? eDialogSize::SIZE_S : eDialogSize::SIZE_M, .text = text, .buttons = eAsk::CLOSE}, this,
        &MenuMission2::ToldNotReceived);
    m_RewardAllGetFlg = true;
    m_JobMode = JOB_MODE::PARTIALLY_UNRECEIVED;
}
void MenuMission2::ToldNotReceived() { GoOn(eChain::NEW_CARD, eScroll::KEEP); }

void MenuMission2::OpenRewards(MenuRewardGetWindow::RewardList rows) {
    MenuRewardGetWindowStack::Open(std::move(rows), Late(this, &MenuMission2::RewardGetWindowClose), "img_c_win_hd_06");
    m_BarsOff.Set(true);
    m_JobMode = JOB_MODE::DISP_DIALOG;
}

void MenuMission2::RewardGetWindowClose() {
    m_BarsOff.Set(false);
    if (std::exchange(m_RewardAllGetFlg, true)) return GoOn(eChain::NEW_CARD, eScroll::TOP);
    Ask({.text = ComMes(common_RewardsLeftBehind), .buttons = eAsk::OK}, this, &MenuMission2::ToldNotReceived);
    m_JobMode = JOB_MODE::PARTIALLY_UNRECEIVED;
}

void MenuMission2::GoOn(eChain from, eScroll scroll) {
    auto met = from <= eChain::NEW_CARD ? MenuGachaNewCardGetStack::NewOnes(m_RewardList) : std::vector<int32_t>();
    if (!met.empty())
        return MenuMan::MenuStackPush(
            New<MenuGachaNewCardGetStack>(std::move(met), Late(this, [this, scroll] { GoOn(eChain::QUEST, scroll); })));
    auto opened = from <= eChain::QUEST ? MenuCharaQuestUnlockDialogStack::IdsOf(m_RewardList) : std::vector<int32_t>();
    if (!opened.empty())
        return MenuMan::MenuStackPush(New<MenuCharaQuestUnlockDialogStack>(
            std::move(opened), Late(this, [this, scroll] { GoOn(eChain::CHANCE, scroll); })));
    if (m_ChanceTimeStartFlg) return OpenChanceTime();
    ShowItems(scroll);
}

void MenuMission2::OpenChanceTime() {
    MenuMan::MenuStackPush(New<MenuChanceTimeOccurrenceStack>(
        [self = Ref(this)](Ptr<MenuChanceTimeOccurrence> menu) {
            if (self) self->m_MenuChanceTime = menu;
        },
        Late(this, &MenuMission2::ChanceTimeWindowClose)));
    m_JobMode = JOB_MODE::CHANCE_TIME_WINDOW;
}
void MenuMission2::ChanceTimeWindowClose() {
    m_MenuChanceTime = nullptr;
    m_ChanceTimeStartFlg = false;
    ShowItems(eScroll::TOP);
}
