#include "features/raid/PointReward.h"

#include <algorithm>

#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "ui/GameUiRewardDialogCell.h"
#include "ui/UiScrollList.h"
#include "ui/home/OpenWindow.h"

int64_t PointRewardForm::Highest(const List& rewards) {
    int64_t highest = 0;
    for (auto& reward : rewards) highest = std::max(highest, reward.point);
    return highest;
}

void PointRewardForm::OpenRaid(const List& rewards, int32_t bossRarity, std::function<void()> gone) {
    constexpr int32_t MES_RARITY = 1870;  // + R, SR, SSR
    const int64_t points = Highest(rewards);
    const bool kills = bossRarity >= 1 && bossRarity <= 3;
    OpenWindow<PointRewardForm>(rewards,
                                kills ? ComMes(common_RaidResult_KillReward, {ComMes(MES_RARITY + bossRarity), points})
                                      : ComMes(common_RaidResult_TotalPointReward, {points}))
        ->Gone = std::move(gone);
}
void PointRewardForm::OpenEvent(const ReplyList<reply::ArrivalReward>& rewards) {
    if (rewards.empty() || rewards[0].kind == 0 || rewards[0].point == 0) return;
    List list;
    for (auto& r : rewards) list.push_back({.point = r.point, .kind = r.kind, .value = r.value, .count = r.count});
    OpenWindow<PointRewardForm>(list, ComMes(common_EventResult_TotalPointReward, {Highest(list)}),
                                eAutoClose::WHILE_REPEATING);
}

void PointRewardForm::Fill() {
    auto& window = Window();
    for (int32_t button = eUiBtnType::Ok; button <= eUiBtnType::Btn06; ++button)
        if (button != eUiBtnType::Scr) window.SetButtonVisible(static_cast<eUiBtnType>(button), false);
    window.SetTextureSlice("img_c_win_hd", "img_c_win_hd_06");
    window.SetText(0, m_Title);
    window.SetText(1, "");
    window.SetText(2, ComMes(common_CWinCommonHdText06));
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<GameUiRewardDialogCell>(static_cast<int32_t>(m_ArrivalReward.size()), 1, 0, 0, 0, 0);
}
void PointRewardForm::FillList() {
    m_List->SetItemList(
        static_cast<int32_t>(m_ArrivalReward.size()),
        [rewards = m_ArrivalReward](int32_t i) -> ScrollValue {
            return GameUiRewardDialogCell::RewardValue{rewards[i].kind, rewards[i].value, rewards[i].count};
        },
        true);
}
void PointRewardForm::Cont() {
    constexpr float SECONDS = 2;
    if (m_AutoClose != eAutoClose::WHILE_REPEATING || !GameBattle::m_BtlAutoRepeatFg) return;
    if ((m_TimeForAutoClose += Clock::FrameSeconds()) > SECONDS) Close();
}
