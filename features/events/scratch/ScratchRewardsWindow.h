#pragma once
#include "ui/home/HomeWindow.h"

// What several cards, or a number of points, have brought: lines of text, and below them the rewards. In the quick game
// it closes by itself.
class ScratchRewardsWindowStack : public HomeWindowStack {
public:
    struct Row {
        std::string text;  // alone: a line; beside a reward: its name
        int32_t kind = 0, value = 0, count = 0;
    };
    ScratchRewardsWindowStack(std::string title, std::vector<Row> rows, float closeSec, std::function<void()> closed)
        : m_Title(std::move(title)), m_Rows(std::move(rows)), m_CloseSec(closeSec), m_Closed(std::move(closed)) {}
    static Row Reward(int32_t kind, int32_t value, int32_t count);

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    std::string m_Title;
    std::vector<Row> m_Rows;
    float m_CloseSec;
    std::function<void()> m_Closed;
};
