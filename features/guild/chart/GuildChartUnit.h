#pragma once
#include <optional>

#include "features/guild/GuildData.h"

class GameUiObject;

// A place of the organisation chart with the member who holds it. What is done there goes to the chart.
class GuildChartUnit : public Object {
public:
    ENUM(eRenderMode, UNIT, USER_INFO);  // both show the member's character
    GuildChartUnit(Ptr<GameUiObject> layout, int32_t post, int32_t gvgEventType);
    void SetUserInfo(std::optional<GuildMemberList> member);
    void SetSelectFlg(bool selected);
    void SetRenderMode(eRenderMode mode) {
        m_RenderMode = mode;
        UpdatePicture();
    }
    void Update();
    GameUiObject* UiObject() const { return m_UiObj; }
    const GuildMemberList* Info() const { return m_Info ? &*m_Info : nullptr; }
    int32_t Post() const { return m_PostType; }
    static std::string LastLogin(TimeSpan ago);

    std::optional<GuildMemberList> m_Info;  // a copy: edits become the guild's when the server has taken them
    std::function<void()> m_Pushed;

private:
    void UpdatePicture();
    eRenderMode m_RenderMode = eRenderMode::UNIT;
    const Ptr<GameUiObject> m_UiObj;
    const int32_t m_PostType, m_GvgEventType;
};
