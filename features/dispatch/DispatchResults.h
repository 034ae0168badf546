#pragma once
#include <memory>

#include "assets/UiDLTexture.h"
#include "features/dispatch/DispatchRewardCell.h"
#include "features/dispatch/DispatchWindows.h"
#include "ui/home/SideModel.h"

class CardILayout;
class UiBoostSLayout;

// A window about a party that has come back: its area behind it, and somebody who stands beside it.
class DispatchPartyForm : public HomeWindowForm {
public:
    void ContRelease() override;

protected:
    DispatchPartyForm(std::vector<std::string> layouts, std::string way, DispatchTown::Party party,
                      const char* figurePlace);
    void Fill() override;
    void LoadFigure(int32_t spineId);
    bool IsFilled() const override;
    void Cont() override { m_Figure->SpineMoveUpdate(); }
    int64_t Leader() const { return m_Party->ucharaId1; }
    const DispatchTown::Party m_Party;
    const std::unique_ptr<SideModel> m_Figure = std::make_unique<SideModel>();
    BackKey m_NoBackKey;  // all that the party brings has to be seen, or the player has to decide

private:
    const char* const m_Place;
    Ptr<UiDLTexture> m_BuildingTexture;
};

// --- What it brings

class DispatchResultForm : public DispatchPartyForm {
public:
    using Rewards = std::vector<DispatchRewardCell::sParam>;
    struct Result {
        Rewards rewards;
        bool great = false, boosted = false, rankUp = false;
    };
    DispatchResultForm(DispatchTown::Party party, Result result, std::function<void()> rankedUp);
    void ContRelease() override;

protected:
    void Fill() override;
    void FillList() override;
    void Cont() override;
    bool MayClose() override;

private:
    static constexpr int32_t CELLS = 20, ONE_BY_ONE = 10;
    static constexpr float REWARD_PANEL_ANIM_SEC = 0.2f;
    static std::string Banner(bool great);
    void Begin();
    void RevealNext();
    void RankUp();
    Result m_Result;
    const std::function<void()> m_RankedUp;
    Ref<UiScrollList> m_List;
    Ptr<UiBoostSLayout> m_Boost;
    int32_t m_RewardCount = 0;
    float m_RewardAnimSec = 0;
    bool m_Begun = false, m_Waits = false;
};

// One thing among them; hidden until its turn.
class DispatchResultListCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Reveal(bool atOnce);

private:
    Ptr<CardItemLayout> m_ItemPanel;
    Ptr<GameUiObject> _boostVipIcon;
    bool m_Active = false;
};

// --- What it met on the way

class DispatchTroubleForm : public DispatchPartyForm {
public:
    DispatchTroubleForm(DispatchTown::Party party, std::function<void(bool fight)> decided);
    void ContRelease() override;

protected:
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;
    void PushBtn(eUiBtnType type) override;

private:
    static constexpr size_t ITEMS = 5;
    void ShowEnemy();
    void ShowParty();
    const std::function<void(bool)> m_Decided;
    std::vector<Ptr<CardILayout>> m_Cards;
    std::vector<Ptr<CardItemLayout>> m_Items;
};

struct DispatchDetail {
    int32_t Value = 0, Kind = 0;
    bool IsAddReward = false;
};
// All that a fight and the way itself can bring.
class DispatchRewardDetailForm : public HomeWindowForm {
public:
    explicit DispatchRewardDetailForm(const DispatchList& party);

protected:
    void Fill() override;
    void FillList() override;

private:
    std::vector<DispatchDetail> m_TroubleRewardDetailList;
    Ref<UiScrollList> m_List;
};
class DispatchRewardDetailCell : public GameUiRewardDialogCell {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    static std::string ShortName(const std::string& name);
};
