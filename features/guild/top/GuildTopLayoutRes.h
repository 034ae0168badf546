#pragma once
#include <array>

#include "ui/home/HomeResBase.h"

class CardILayout;
class GameUiSpine;
struct GuildData;

// The corners of the guild's first screen, the place behind them, the boss's character, and what takes turns there.
class GuildTopLayoutRes : public HomeResBase {
public:
    ENUM(eCorner, CL, BC, BL, BR, TL, TR, NUM);
    static constexpr int32_t PANELS = 2;

    void Setup(const GuildData* guild) { m_Guild = guild; }
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiObject& Corner(eCorner corner) const { return *m_UiObject[size_t(corner)]; }

    std::array<Ptr<GameUiObject>, eCorner::NUM> m_UiObject;
    Ptr<GameUiObject> m_BgObj, m_BannerStrip, m_MvpStrip;
    std::array<Ptr<GameUiObject>, PANELS> m_BannerPanel, m_MvpPanel;
    std::array<Ptr<CardILayout>, PANELS> m_MvpCard;
    Ptr<GameUiSpine> m_Spine;
    int32_t m_SpineId = 0;

private:
    const GuildData* m_Guild = nullptr;
};
