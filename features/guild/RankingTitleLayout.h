#pragma once
#include "ui/GameUiObject.h"

// The plate of a guild league title, with or without the month in which it was won. Its owner puts it into one of its
// own layouts; a number that is no league title hides it.
class RankingTitleLayout : public Object {
public:
    static constexpr const char *LAYOUT_PATH = "Layout/c_parts/sub_c_parts_league_reward_layout_root",
                                *LAYOUT_L_PATH = "Layout/c_parts/sub_c_parts_league_reward_l_layout_root";
    static constexpr int32_t ID_START_NO = 13, ID_TITLE_COUNT = 6;
    ENUM(ePanelType, NONE, TENKAICHI, MUSOUMONO, GOUKETSU, JIKKETSU, NIJUKKETSU, HYAKKETUSU, NUM);

    void Create(bool dateFlg = false, int32_t year = 0, int32_t month = 0);
    static bool CheckRankingTitle(int32_t titleNo) {
        return titleNo >= ID_START_NO && titleNo < ID_START_NO + ID_TITLE_COUNT;
    }
    GameUiObject* TitlePanel() const { return m_UiObj; }
    void SetConnectView(GameUiObject* parent, const std::string& exid, const std::string& parent_exid = {});
    void SetTitle(int32_t titleNo, int32_t year, int32_t month);
    void SetTitle(ePanelType titlePanel);
    void SetTitle(const std::string& titleName);
    void SetFrame(int32_t fNo);
    void SetDate(int32_t year, int32_t month);
    void SetRelease();

    Ptr<GameUiObject> m_UiObj;

private:
    bool m_DateFlag = false;
    int32_t m_panelId = 0, m_Year = 0, m_Month = 0;
};
