#pragma once
#include "data/Records.h"
#include "features/raid/RaidBossModels.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class RaidResultForm;
class UiScrollList;

// How a raid's fight has ended: what the player gets and for what, and who has struck how hard. Then come the rewards
// for points and beaten bosses. It leads to the raid's screen, or back to the one that it lies over.
class RaidResultMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class RaidResultRes : public PartsRes {
public:
    ENUM(ePart, BACKGROUND, BL, CR, TC);
    RaidResultRes();
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    RaidBossModels m_Boss;
    Ref<UiScrollList> m_ScrollList;
};

class RaidResultMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

private:
    void ShowArrivalRewards();
    void ShowKillRewards();
    void close_req();
    void Closed();

    std::shared_ptr<const RaidResultList> m_Result;
    Ptr<RaidResultRes> m_Res;
    Ptr<RaidResultForm> m_Form;
    BackKey m_BackKey;
    HeaderAndBarHidden m_BarsHidden;
    bool m_Opened = false, m_Closing = false;
};

class RaidResultForm : public HomeForm<RaidResultRes> {
public:
    // A line of the list: why there are rewards, up to five of them, or somebody who has fought.
    struct Row {
        ENUM(eType, TITLE, REWARDS, CONTRIBUTION);
        static constexpr size_t REWARDS_A_ROW = 5;
        int32_t type = eType::TITLE, rewardType = 0;
        std::vector<RaidRewardList> rewards;
        const RaidRankingList* player = nullptr;
    };
    struct Rows {
        std::shared_ptr<const RaidResultList> result;
        std::vector<Row> rows;
        size_t created = 0;
    };
    void Setup(std::shared_ptr<const RaidResultList> result) { m_Result = std::move(result); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void DispModeExchange();
    static std::vector<Row> RewardRows(const RaidResultList& result);
    static int64_t TotalPoint(const RaidResultList& result, int32_t pointItemId);

private:
    void ShowRows(std::vector<Row> rows);
    std::shared_ptr<const RaidResultList> m_Result;
    std::shared_ptr<Rows> m_Rows;
    size_t m_Next = 0, m_Started = 0;  // lines that have come, and begun to
    float m_Wait = 0;
    bool m_Contributions = false, m_Filled = false;
};
