#pragma once
#include <algorithm>

#include "ui/home/HomeWindow.h"

// Shows whose quests have opened; `closed` goes on with what comes then.
class MenuCharaQuestUnlockDialogStack : public HomeWindowStack {
public:
    MenuCharaQuestUnlockDialogStack(std::vector<int32_t> charaIds, std::function<void()> closed)
        : m_CharaIds(std::move(charaIds)), m_Closed(std::move(closed)) {}

    // The characters among these rewards who bring quests of their own, each once.
    template <class Rewards>
    static std::vector<int32_t> IdsOf(const Rewards& rewards) {
        constexpr int32_t CHARA_QUEST = 2;
        std::vector<int32_t> ids;
        for (auto& reward : rewards)
            if (std::ranges::any_of(reward.questTypeUnlockList,
                                    [](auto& unlock) { return unlock.questType == CHARA_QUEST; }) &&
                std::ranges::find(ids, reward.value) == ids.end())
                ids.push_back(reward.value);
        return ids;
    }

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::vector<int32_t> m_CharaIds;
    const std::function<void()> m_Closed;
};
