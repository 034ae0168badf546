#pragma once
#include <map>

#include "features/gvg/lobby/GvGWindow.h"
#include "net/commands/Dispute.h"

// What has happened in a guild battle, page by page as they are asked for.
struct GvGLog {
    ENUM(LOG_TYPE, NONE, ATTACK, OUGI, GOREI, G_MISSION, BOSS_CHANCE, BOSS_RAID, JOIN, G_MISSION_OCCUR, GOREI_GET,
         POINT_UP);
    using Log = NetDisputeGetDisputeResultLog::sResultLogList;
    int32_t Round = 0, PageMax = 1;
    DateTime StartDt;
    std::map<int32_t, ReplyList<Log>> PageList;
};
// Of which battle: one of the player's guild, by its day, or one of a tournament.
struct GvGLogOf {
    int32_t YMD = 0, Round = 0;
    int64_t GuildId = -1, ScheduleId = -1, RoomId = -1;
    std::string GuildName, EnemyGuildName;  // the first is the player's when there is none
    bool IsTournament() const { return GuildId != -1; }
};

class MenuGvGTopLogCell : public UiScrollCell {
public:
    struct Entry {
        const GvGLog::Log* log;
        const std::string *ownName, *enemyName;
        int64_t ownGuild;
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Hide() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ptr<GameUiObject> m_ELayout;  // for what the enemy does
};

class MenuGvGTopLog : public GvGWindow {
public:
    MenuGvGTopLog() : GvGWindow("m_gvg_top/root_m_gvg_top_log", "root_m_gvg_top_log_set_m_gvg_top_rank_01") {}
    void Initialize(GvGLogOf of) { m_Of = std::move(of); }
    void Initialize(int32_t ymd, int32_t round, std::string enemyGuildName) {
        m_Of = {.YMD = ymd, .Round = round, .EnemyGuildName = std::move(enemyGuildName)};
    }
    void ComInsert() override;
    void FormInsert() override;

protected:
    void InitLayout() override;
    void Pressed(eUiBtnType type) override;
    void Closed() override;

private:
    void Request(int32_t page);
    template <class C>
    void Send(typename C::Keys keys, int32_t page);
    template <class Reply>
    void Take(int32_t page, const Reply* reply, int32_t code);  // none: it was refused
    void ShowPage(int32_t page);
    const ReplyList<GvGLog::Log>& Page() { return m_GvGLog.PageList[m_PageNo]; }
    GvGLogOf m_Of;
    GvGLog m_GvGLog;
    int64_t m_PlayerGuildId = 0;
    int32_t m_PageNo = 1;
    bool m_LeftGuild = false;  // the player is in no guild any more
};
using MenuGvGTopLogStack = GvGWindowStack<MenuGvGTopLog>;
