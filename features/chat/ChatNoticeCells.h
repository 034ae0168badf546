#pragma once
#include "data/Records.h"
#include "features/chat/ChatCellBase.h"
#include "net/commands/Msg.h"

// Rows of the chat window that tell something: a balloon on the left, most with a button that leads there.
class ChatNoticeCell : public ChatCellBase {
protected:
    static constexpr const char* BUTTON_BALLOON = "Layout/ms_chat/sub_ms_chat_huki_l_button_layout_root";
    static constexpr float PANEL_OTHER_SIZE = 44, NOTICE_WIDTH = 545,
                           FOOT = 20;                 // the last: of a balloon with a button
    Ptr<GameUiObject> MakeBalloon(const char* path);  // only its Btn01 is a button
    void SetUp() override;
    // `below`: what the balloon has under its text.
    void Fill(GameUiObject& balloon, const std::string& name, DateTime when, const std::string& text, int32_t newFlg,
              float width, float below);
    virtual void CallbackCellPushAnimEnd(int32_t type);  // Btn01: to the screen of m_TranType
    void CloseChat();

    Ptr<GameUiObject> m_PanelLeftObject;
    int32_t m_TranType = 0;
};

// From the operators.
class ChatPanelOfficialCell : public ChatNoticeCell {
public:
    static constexpr float PANEL_OTHER_SIZE = 18, BUTTON_OTHER_SIZE = 54;
    struct sArgument {
        NetMsgGetMsgList::sInfoList m_List;
        DayHeader m_OverDateString;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

protected:
    void SetUp() override;

private:
    Ptr<GameUiObject> m_PanelObject;  // for what leads nowhere
};

// About the guild's battles.
class ChatPanelGvgCell : public ChatNoticeCell {
public:
    struct sShowParam {
        std::string guild_name;
        int32_t daimon_id;
        DayHeader m_OverDateString;
        NetMsgGetMsgList::sNoticeList msg;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};

// What the legion's leader says.
class ChatPanelLegionLeaderCell : public ChatNoticeCell {
public:
    struct sShowParam {
        DayHeader m_OverDateString;
        NetMsgGetMsgList::sLegionLeaderList msg;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

protected:
    void CallbackCellPushAnimEnd(int32_t type) override;
};

// Guilds of the legion that look for members.
class ChatPanelLegionRecruitCell : public ChatNoticeCell {
public:
    struct sShowParam {
        DayHeader m_OverDateString;
        NetMsgGetMsgList::sLegionGuildList msg;
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

protected:
    void SetUp() override;
    void CallbackCellPushAnimEnd(int32_t type) override;

private:
    Ptr<GameUiObject> m_PanelRightObject;
    int64_t m_UserId = -1, m_GuildId = -1;
};

// A player who asks for help against a raid's boss. The time runs; what has ended is asked for again once.
class ChatPanelRaidCell : public ChatNoticeCell {
public:
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void StartDispAnim() override;

protected:
    void SetUp() override;
    void CallbackCellPushAnimEnd(int32_t type) override;

private:
    void CallbackCellUpdateEnd();
    void renew_rest_time_str();

    int64_t m_UserId = -1;
    DateTime m_EndTime;
};
