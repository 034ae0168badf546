#pragma once
#include "data/Records.h"
#include "features/guild/shows/GuildShowMenu.h"
#include "framework/screen/MenuStackBase.h"

// The player has risen in the arena, or a season has ended: then also what he reached, and his rewards. Class indexes
// count from 0, the highest.
class PvPRankUpLayoutMenu : public GuildShowMenu {
public:
    static constexpr int32_t FRAME_CONTENT_SIZE = 6;
    PvPRankUpLayoutMenu() : GuildShowMenu("Layout/m_pvp_rankact/root_m_pvp_rankact_cr_layout_root") {}
    void SetRank(int32_t after);
    void SetResult(const PvpResultList& result);

protected:
    void Start() override;
    void Touched(int32_t frames) override;
    void ContShow() override;

private:
    ENUM(ePart, START, MOVE, DISP, REWARD);
    void MoveCursor(int32_t from, int32_t to);
    void ShowRise();
    void ShowResult();
    void TellReward();

    ePart m_Part = ePart::START;
    int32_t m_BeforeRank = 0, m_AfterRank = 0, m_Frames = 0;
    std::optional<PvpResultList> responseResult;
};

class MenuPvPRankUpStack : public MenuStackBase {
public:
    explicit MenuPvPRankUpStack(int32_t after) : m_AfterRank(after) {}
    explicit MenuPvPRankUpStack(const PvpResultList& result) : resultResponse(result) {}
    void MenuInsert() override;

private:
    int32_t m_AfterRank = 0;
    std::optional<PvpResultList> resultResponse;
};
