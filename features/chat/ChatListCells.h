#pragma once
#include "data/Records.h"
#include "features/chat/ChatPanelGuildCell.h"
#include "framework/screen/UiButtonTypes.h"

class MenuGuild;
class UiNoticeLayout;

// What was said to or by one partner.
class ChatPanelFriendMsgCell : public ChatTalkCell {
public:
    struct sShowParam {
        std::string user_name;
        int64_t user_id;
        DayHeader m_OverDateString;
        NetMsgGetFriendMsg::sFiriendmsgList msg;
    };
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};

// Entries to act on: one panel in the place of the balloon.
class ChatEntryCell : public ChatCellBase {
public:
    void SetClickEvent(ClickEvent handler) override { m_OnClickEvent = std::move(handler); }

protected:
    void MakePanel(const char* path);
    UiButtonHandler Handler();
    void SetUp() override { m_ChatLeftObject->SetAddLayout("sub_set_ms_chat_huki_l", m_PanelObject); }
    virtual void OnButton(int32_t type) = 0;
    Ptr<GameUiObject> m_PanelObject;
    ClickEvent m_OnClickEvent;
};

// Whom the player follows, or who follows him. Its click tells the user's id.
class ChatFriendPanelCell : public ChatEntryCell {
public:
    void Create(const ScrollValue& option) override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

protected:
    void OnButton(int32_t type) override;

private:
    Ptr<UiNoticeLayout> m_NoticeLayout;
    int64_t m_FriendId = -1;
};

// Who wants to join the guild, or which guild wants the player. Its click tells the row's index.
class ChatPanelAcceptCell : public ChatEntryCell {
public:
    struct sArgment {
        sArgment(int32_t no, const GuildAcceptList& entry, bool isScout);
        int32_t index;
        std::string name, comment;
        DateTime date;
        int32_t pic_id = 0;
        int64_t apply_id, user_id;
        bool is_check = false;
        std::string num_text;  // of a scouting guild only: its members
    };
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetGuildMenu(Ptr<MenuGuild> menu);  // it goes when the player leaves it

protected:
    void SetUp() override;
    void OnButton(int32_t type) override;

private:
    Ptr<MenuGuild> m_Menu;
    int32_t m_Index = 0;
    int64_t m_UserId = -1, m_ApplyId = -1;
    bool m_IsScout = false;
};
