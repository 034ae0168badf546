#pragma once
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "features/legion/LegionWasshoiRes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/TimeLerpManager.h"
#include "framework/util/WaitManager.h"
#include "game/BackKey.h"
#include "presentation/EffectManager.h"

// The legion's festival: those who earned the most are shown, from the thirtieth to the first and then the player
// himself; last he opens the chest with his rewards, which the leader hands over. It can be skipped at any time.
class LegionWasshoiMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class LegionWasshoiMenu : public WholeScreen, public LegionWasshoiMenuTypes {
public:
    static constexpr int32_t UPPER_RANK_NUM = 5, RANKING_NUM = 30;
    ENUM(eBigPanelState, NONE, SETUP_FIRST, SETUP, ACT, ACT2, WAIT, WAIT2, MY_CUTIN, MY_ACT, TRUNK_IN, TRUNK_OPEN,
         EXIT);
    LegionWasshoiMenu();
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

protected:
    void Shown() override;
    void Cont() override;

private:
    using Reply = NetLegionExecFever::DecodeData;
    void StartSmallPanels();
    void BigPanelExec();
    void OpenTrunk();
    void Next(eBigPanelState state) { m_BPState = state; }
    void NextAfter(float seconds, eBigPanelState state);
    void ShowCutinPanel(const FeverRankingList& entry, bool isMine);
    void SkipAll();
    void SetCrowdLight(float light);
    void Effect(int32_t number, Vec2 at);
    void ChestEffect(int32_t number);
    const FeverRankingList* GetFeverRanking_Rank(int32_t place) const;
    bool IsPanelMoving() const;

    Ptr<LegionWasshoiRes> m_Res;
    Reply m_NetLegionExecFeverData;
    Ptr<WasshoiRewardData> m_WasshoiRewardData = New<WasshoiRewardData>();
    WaitManager waitMan;
    TimeLerpManager lerpMan;
    BackKey m_BackKey;
    EffectManager::Effect effGaya;  // the crowd
    eBigPanelState m_BPState = eBigPanelState::NONE;
    int32_t dispUpperRank = 0;
    float m_WhiteSec = 0;  // from which it begins
    bool m_Falling = false, m_Touchable = false, isEnd = false, isClickedTrunk = false;
};
