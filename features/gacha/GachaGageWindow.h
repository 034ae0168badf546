#pragma once
#include "ui/home/HomeWindow.h"

// Tells that a lineup's gauge is full. Before a draw the player may draw all the same; after the draw that filled it he
// may go on. Either way he may choose a character at once.
class GachaGageWindowStack : public HomeWindowStack {
public:
    ENUM(eWhen, BEFORE_DRAW, AFTER_DRAW);
    // Btn04: to the characters; Btn00: draw; all else: closed.
    using Answered = std::function<void(eUiBtnType)>;
    GachaGageWindowStack(eWhen when, float rate, int32_t scoutImageId, Answered answered)
        : m_When(when), m_GageRate(rate), m_ImageNo(scoutImageId), m_Answered(std::move(answered)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const eWhen m_When;
    const float m_GageRate;
    const int32_t m_ImageNo;
    const Answered m_Answered;
};

// Shows how a gauge rises, beyond the full mark too. Closed, or left for the characters, it tells.
class MenuGachaScoutGageAnimDialogStack : public HomeWindowStack {
public:
    struct sGage {
        int32_t before, after, max;
    };
    MenuGachaScoutGageAnimDialogStack(sGage gage, std::string message, GachaGageWindowStack::Answered answered)
        : m_Gage(gage), m_DialogMes(std::move(message)), m_Answered(std::move(answered)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const sGage m_Gage;
    const std::string m_DialogMes;
    const GachaGageWindowStack::Answered m_Answered;
};

// What a draw is paid with, and how much of it the player has.
struct GachaMoney;
class MenuGachaResourceInfoStack : public HomeWindowStack {
public:
    explicit MenuGachaResourceInfoStack(const GachaMoney& money);

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const int32_t m_CostType, m_ItemId;
};
