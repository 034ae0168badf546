#pragma once
#include "features/guild/GuildScreen.h"
#include "features/guild/chart/GuildChartUnit.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"

class GuildChartRes;
class RankingTitleLayout;
class UiDLTexture;

// The sheet of the organisation chart: the only row of its list.
class GuildChartSheet : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void ShowGuild(const GuildData& guild);

private:
    Ptr<RankingTitleLayout> m_TitlePanel;
};

// A guild's members by their posts. The boss and the under-boss exchange posts here and expel members; in another guild
// the player can ask to join.
class MenuGuildOrganizationChart : public GuildScreen {
public:
    static constexpr bool WITH_HEADER = true;
    ENUM(eMode, ORGANIZATION_CHART, POST_CHANGE, EXPULSION);
    MenuGuildOrganizationChart();
    ~MenuGuildOrganizationChart() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    void StartEdit(eMode mode);
    // Of members whose posts the player has changed and not sent yet; in the order of their places.
    NetGuildSetPostType::Keys PostChangeSearch() const;
    void Exchange(size_t first, size_t second);  // places, the boss's is 0
    void SendPosts();

    void SetRender(bool shown);
    void SetOrganizationChartUpdate() { InitMemberList(); }  // the guild's members have changed
    void MyPosScroll();                                      // to the player's place
    void PushRenderModeChangeBtn();                          // what all places show of their members

    std::function<void()> InitEndFunc, OpenEndFunc;  // it stands; it has come in
    std::function<void(const NetGuildApplyGuild::DecodeData& reply)> m_Applied;

protected:
    void Back() override;

private:
    ENUM(eDisp, DEFALUT, POST_CHANGE, OTHER_GUILD);
    enum eStep { LOAD, SHOWN, BUTTONS_OUT, BUTTONS_IN, LEAVING, LEFT };
    bool IsOurs() { return GetGuildKind() != eGuildKind::OTHER; }
    void StartAnime(bool in);

    // The members in their places
    void InitMemberList();
    void Pushed(size_t slot);
    void Select(size_t slot);
    void Deselect();
    bool CanSelect(const GuildChartUnit& unit) const;
    void PushMember(const GuildMemberList& member);

    // The frame around them
    void ShowTexts();
    void ShowCounts();
    void ShowButtons();
    void ShowArrows();
    void OnButton(eUiBtnType type);
    void OnHold(eUiBtnType type);

    // Posts and expulsion
    void SetMode(eMode mode);
    void ContButtons();  // the old ones go, the new ones come, then the player reads what to do
    void AskDiscard(std::function<void()> next);
    void AskExpulsion(size_t slot);

    void AskJoin();

    Ptr<GuildChartRes> m_Res;
    Ptr<UiDLTexture> m_BgTexture;
    Ref<UiScrollList> m_UiScrollList;
    std::vector<Ptr<GuildChartUnit>> m_UnitForm;  // by place; the boss's first
    std::optional<size_t> m_SelectUnitIndex;
    eMode m_Mode = eMode::ORGANIZATION_CHART;
    eUiBtnType m_HeldArrow = eUiBtnType::None;
    GuildChartUnit::eRenderMode m_RenderMode = GuildChartUnit::eRenderMode::UNIT;
    eStep m_Step = LOAD;
    BackKey m_BackKey;
    FillsScreen m_Fills;  // it also comes over screens of other places
};

// A guild's chart over any screen, with what the server has told already. It says when it stands, when it has come in,
// and when the player leaves it.
class MenuGuildOrganizationChartStack_NoGuild : public MenuStackBase, public MenuGuildTypes {
public:
    MenuGuildOrganizationChartStack_NoGuild(const NetGuildGetGuildInfo::DecodeData& data, int32_t kind)
        : m_GuildData(data), m_GuildKind(static_cast<eGuildKind>(kind)) {}
    void SetFunction(std::function<void()> prev, std::function<void()> init_end, std::function<void()> open_end) {
        Prev = std::move(prev), InitEndFunc = std::move(init_end), OpenEndFunc = std::move(open_end);
    }
    void MenuInsert() override;

private:
    GuildData m_GuildData;
    eGuildKind m_GuildKind;
    std::function<void()> Prev, InitEndFunc, OpenEndFunc;
};
