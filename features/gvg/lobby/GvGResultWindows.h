#pragma once
#include "features/gvg/lobby/GvGResult.h"
#include "features/gvg/lobby/GvGWindow.h"

// --- The player's own day, and who was best at what

class MenuGvGTopRecordCell : public GvGCell {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    void Ready() override;
    Ref<CardILayout> m_CardI;
};
class MenuGvGTopRecord : public GvGWindow {
public:
    MenuGvGTopRecord() : GvGWindow("m_gvg_top/root_m_gvg_top_mvp", "root_m_gvg_top_mvp_set_m_gvg_top_mvp") {}
    void Initialize(GvGResult::PersonalRecord record) { m_GvGRecord = std::move(record); }

protected:
    void InitLayout() override;

private:
    void ShowReward();
    GvGResult::PersonalRecord m_GvGRecord;
};
using MenuGvGTopRecordStack = GvGWindowStack<MenuGvGTopRecord>;

// --- The members of both guilds, rank beside rank

class MenuGvGTopRankingInGuildCell : public GvGCell {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    void Ready() override;
    static void ShowMember(GameUiObject& ui, const GvGResult::RankingInGuildData::Score& score);
    Ref<GameUiObject> m_SubMyLayout, m_SubEnemyLayout;
};
class MenuGvGTopRankingInGuild : public GvGWindow {
public:
    using Ranking = std::vector<GvGResult::RankingInGuildData>;
    MenuGvGTopRankingInGuild()
        : GvGWindow("m_gvg_top/root_m_gvg_top_rank_01", "root_m_gvg_top_rank_01_set_m_gvg_top_rank_01") {}
    void Initialize(Ranking ranking) { m_GvGRankingInGuild = std::move(ranking); }

protected:
    void InitLayout() override;

private:
    Ranking m_GvGRankingInGuild;
};
using MenuGvGTopRankingInGuildStack = GvGWindowStack<MenuGvGTopRankingInGuild>;
