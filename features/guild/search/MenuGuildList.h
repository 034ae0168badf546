#pragma once
#include <optional>

#include "features/guild/GuildScreen.h"
#include "ui/UiScrollListBase.h"

class GuildListRes;
class RankingTitleLayout;
class UiScrollList;

// What a search has found, and for which guilds the player waits already.
struct GuildSearchResult {
    struct Row {
        GuildStandardInfo guild;
        int32_t mCharaId = 0;  // who leads it
        int64_t applyId = 0;   // he waits for its answer
    };
    std::vector<Row> rows;               // with those first
    std::optional<DateTime> adviceTime;  // of a search among the guilds that suit him

    static GuildSearchResult Of(const NetGuildSearchGuild::DecodeData& reply);
    static GuildSearchResult Of(const NetGuildSearchGuildAdvice::DecodeData& reply);
    // He reads less of each guild, and of those for which he waits he sees one.
    static GuildSearchResult ForNewcomer(const NetGuildSearchGuild::DecodeData& reply);
    void Applied(int64_t guildId, int64_t applyId);
    void Withdrawn(int64_t applyId);

private:
    void Add(const ReplyList<GuildSearchList>& found);
    void Add(const ReplyList<GuildAcceptList>& waiting);
};

// The guilds that were found: the player looks at them, and asks to join.
class MenuGuildList : public GuildScreen {
public:
    static constexpr bool WITH_HEADER = true;
    static constexpr int32_t CELL_CACHE_COUNT = 6;
    MenuGuildList();
    ~MenuGuildList() override;
    static void Open(GuildScreen* host, GuildSearchResult result);
    // For a newcomer: guilds that want one. He asks one at a time, without a message.
    static void OpenTutorial(GuildScreen* host, std::function<void()> prev = {});
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    void ShowRow(GameUiObject& panel, const GuildSearchResult::Row& row);
    void PushRow(eUiBtnType button, const GuildSearchResult::Row& row);

private:
    void ScrollUpdate();
    void GuildJoinApplication(const GuildStandardInfo& guild);
    void Applied(int64_t guildId, int64_t applyId);  // here, or on the guild's chart
    void GuildJoinCancel(int64_t applyId);
    void GuildSearchAdviceFunc();
    GuildSearchResult m_Result;
    Ptr<GuildListRes> m_Res;
    Ref<UiScrollList> m_UiScrollList;
    bool m_Loaded = false, m_Tutorial = false;
};

class GuildListCell : public UiScrollCell {
public:
    void Create(const ScrollValue& option) override;  // a Ref to the list
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<MenuGuildList> m_List;
    Ptr<RankingTitleLayout> m_Title;
    GuildSearchResult::Row m_Row;
};
