#pragma once
#include <map>

#include "features/ranking/RankingCell.h"
#include "features/ranking/RankingRes.h"
#include "features/ranking/RankingRewards.h"
#include "ui/home/HomeFormBase.h"

// The ranking screen: a list below the tabs and screen buttons of its kind, and the player's own figures beside it.
class RankingForm : public HomeForm<RankingRes> {
public:
    // With the page that was asked for first, and how the player's guild stands within the event.
    void Setup(const RankingKind& kind, RankingPagePtr first, RankingPagePtr members);
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void Leave();
    bool InitForm() const { return m_InitForm; }
    // Another guild lies over the screen.
    void MenuPrev();
    void SetRenderFlg(bool shown);

private:
    using Values = RankingRewards::Values;
    struct Place {
        const RankingScreen* screen = nullptr;
        const RankingTab* tab = nullptr;
    };
    struct Standing {
        int64_t rank = 0, point = 0, next = 0;
    };
    Place FirstPlace() const;
    void Pressed(eUiBtnType type);
    void Select(Place place);
    void Show(Place place, RankingPagePtr page);
    void Show(Place place, Values rewards);
    void Arrange(Place place);
    void ShowButtons();

    void MakeRows();
    void FillRows();
    void TurnPage(int32_t number);
    std::vector<Ptr<RankingListCell>> Rows() const;

    bool IsPage() const { return m_Now.tab->list == RankingTab::eList::PAGE; }
    bool HasSecondBox() const;
    Standing Own() const;
    void ShowTexts();
    void ShowGuildTexts(GameUiObject& box);
    void ShowSecondBox(GameUiObject& box);

    void OpenGuild(int64_t guildId);

    const RankingKind* m_Kind = nullptr;
    Place m_Now;
    RankingPagePtr m_First, m_Members, m_Page;
    RankingPagePtr m_OwnGuilds, m_Month;          // that of the own guild's class, and one of the month
    std::map<const RankingTab*, Values> m_Asked;  // rewards that the server told
    std::shared_ptr<RankingCell::List> m_List;
    std::shared_ptr<RankingRewardCell::Rewards> m_Rewards;
    size_t m_AnimeIndex = 0;
    bool m_ListUpDataReq = false, m_InitForm = false;
};
