#pragma once
#include "ui/home/HomeWindow.h"

// Asks which of an event's two stories shall be played.
class MenuStackRaidStoryWindow : public HomeWindowStack {
public:
    ENUM(eRaidStoryBtnPushType, CLOSE, OP, ED);
    using Decide = std::function<void(eRaidStoryBtnPushType pushed)>;
    MenuStackRaidStoryWindow(bool epilogue, Decide decide) : m_Epilogue(epilogue), m_Decide(std::move(decide)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const bool m_Epilogue;  // the player has earned the second one
    const Decide m_Decide;
};
