#pragma once
#include "presentation/CardILayoutForm.h"

// A character that somebody got, in the small dialog below its text: his icon, name and count. He comes as soon as the
// layouts are there, and goes with Release.
class DialogReward : public JobBase {
public:
    static constexpr float POS_Y = 25;
    template <class Reward>
    explicit DialogReward(const Reward& reward)
        : DialogReward(reward.kind, reward.value, reward.count, reward.level, reward.levelMax) {}
    DialogReward(int32_t kind, int32_t value, int64_t count, int32_t level, int32_t levelMax);
    ~DialogReward() override { Release(); }
    bool IsShown() const { return m_IsShown; }
    void Release();

private:
    void Cont();
    Ptr<GameUiObject> m_Panel, m_Icon;
    Ptr<CardILayoutForm> m_Card;
    const std::string m_Name, m_Count;
    bool m_IsShown = false;
};
