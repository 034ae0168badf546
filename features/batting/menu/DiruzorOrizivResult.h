#pragma once
#include "features/batting/menu/DiruzorOrizivStartConfirm.h"
#include "framework/util/ActMode.h"

// Rewards in rows of four that open one after another.
class DiruzorOrizivRewardContainer : public Object {
public:
    using Reward_t = RewardList;
    explicit DiruzorOrizivRewardContainer(const std::vector<Reward_t>& rewards);
    bool IsReady() const;
    void OnReady();  // once, when the layouts are there
    void AddView(LayoutUGUIScrollSupport& scroll) const;
    void PlayAnimOpen();
    void Hide();
    void Update(float sec);  // once a frame
    void Release();
    bool isAnimFinished = false;

private:
    struct Reward {
        Reward_t won;
        Ptr<GameUiObject> m_uiObj;
        RewardCard card;
        float soundSec = 0;
    };
    void OpenNext();
    void Open(Reward& reward);
    TinyMode m_mode;
    std::vector<Ptr<GameUiObject>> m_frameObjList;
    std::vector<Reward> m_rewardList;
    size_t m_reward_anim_idx = 0;
};

// How a game went, and whether the player wants another one. After a challenge with points and rewards.
class DiruzorOrizivResultMenuStack : public HomeWindowStack {
public:
    static constexpr int32_t EXIT_Back = 1, EXIT_Retry = 2;
    explicit DiruzorOrizivResultMenuStack(std::function<void(int32_t exitId)> onExit) : m_OnExit(std::move(onExit)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::function<void(int32_t exitId)> m_OnExit;
};
