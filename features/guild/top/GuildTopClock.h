#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

class GameUiObject;
struct GuildData;

// The panel of the guild's next battle: counts down to its start, changes its look, and counts down to its end. In a
// tournament's league it also tells when the battle starts.
class GuildTopClock {
public:
    ENUM(eGvGTimeKind, BEFORE, NOW, END);
    void SetUp(GameUiObject* panel, const GuildData* guild);
    void Refresh();  // the guild's data are new
    void Update();   // once a frame
    eGvGTimeKind Kind() const { return m_GvGTimeKind; }
    static int32_t HHMM(TimeSpan span);

    std::function<void()> m_Started;

private:
    void ShowRunning(bool running);
    void ShowLeague(bool league);
    void Draw(const char* group, const char* mark, int32_t number);
    bool IsLeague() const;

    GameUiObject* m_Panel = nullptr;
    const GuildData* m_Guild = nullptr;
    eGvGTimeKind m_GvGTimeKind = eGvGTimeKind::BEFORE;
    int32_t m_Drawn = -1;
    bool m_Changing = false;
};
