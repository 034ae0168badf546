#pragma once
#include "data/Records.h"
#include "ui/UiScrollListBase.h"

class CardILayout;
class CardItemLayout;
class LatePicture;
class RankingTitleLayout;
class UiScrollList;

// A row of a ranking's lists: it comes in when its turn has come, and goes when the screen is left.
class RankingListCell : public UiScrollCell {
public:
    virtual void Hold() {}  // out of sight until then
    virtual void StartInAnim() = 0;
    virtual void StartOutAnim() = 0;
};

// What a rank, a number of points or a class of guilds is rewarded with: two rewards in the head, and two more in each
// piece below it. A list has a cell for each of its rewards, as high as that one needs.
//
//     auto rewards = std::make_shared<RankingRewardCell::Rewards>();
//     rewards->values = …;
//     RankingRewardCell::MakeCells(*m_ScrollList, rewards);
//     if (m_ScrollList->ContLoadMain()) RankingRewardCell::SetItems(*m_ScrollList, rewards);
class RankingRewardCell : public RankingListCell {
public:
    static constexpr const char *LAYOUT_PATH_CELL_TOP = "Layout/m_rank/sub_m_rank_gvg_rw_1_layout_root",
                                *LAYOUT_PATH_CELL_MID = "Layout/m_rank/sub_m_rank_gvg_rw_2_layout_root",
                                *LAYOUT_PATH_CELL_TOWER_TOP = "Layout/m_rank/sub_m_rank_tower_layout_root";
    ENUM(eRewardDispType, RANKING, POINT, KILL, CICLING, RANK, GVG_WAR_RANKING, PVP_RANKING, MONTH_RANK,
         TOWER_FIRST_ARRIVAL_REWARD_AMOUNT, TOWER_FIRST_ARRIVAL_REWARD);
    struct RankRewardValue {
        int32_t m_type = eRewardDispType::RANKING;
        int64_t startRank = 0, endRank = 0;  // an end of 0 or less: and all below
        int64_t point = 0;                   // the points, kills or laps that bring it
        int32_t rank = 0;                    // of RANK the class, from 1; of the tower the plate, from 0
        int32_t PvPLevel = 0, UserPvPLevel = 0, honorId = 0;
        int64_t UserPoint = 0, UserRankingNo = 0;  // how far the player is; of RANK his guild's class
        bool DispHonor = false;                    // with the title that the league gives
        bool rewardFlg = false;                    // the tower's: has been won
        std::vector<RewardList> rewardList;
        bool IsOwn() const;  // what the player would get, or has got
    };
    struct Rewards {
        std::vector<RankRewardValue> values;
        size_t created = 0;  // cells so far
    };
    static void MakeCells(UiScrollList& list, std::shared_ptr<Rewards> rewards);
    static void SetItems(UiScrollList& list, std::shared_ptr<const Rewards> rewards);
    static std::string Title(const RankRewardValue& reward);

    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Hide() override;
    void SetTouchActive(bool active) override;
    void StartInAnim() override;
    void StartOutAnim() override;

private:
    struct Slot {
        Ptr<CardILayout> card;
        Ptr<CardItemLayout> icon;
    };
    static constexpr size_t PER_PIECE = 2;
    std::string Layer(size_t piece) const;
    void Play(const char* from, const char* to);
    void ShowTitle(const RankRewardValue& reward);
    void ShowReward(size_t slot, const RewardList* reward);

    std::vector<Ptr<GameUiObject>> m_Pieces;  // the first is m_UiObject
    std::vector<Slot> m_Slots;
    Ptr<RankingTitleLayout> m_HonorLayout;
    Ptr<LatePicture> m_League;
    bool m_ComesIn = false, m_IsTower = false, m_Attached = false;
};
