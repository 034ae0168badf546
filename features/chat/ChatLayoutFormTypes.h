#pragma once
#include "scenes/StackInWork.h"

struct ChatLayoutFormTypes {
    // The rooms; those from ALL_GUILD on only count what is unread.
    ENUM(eChatType, NONE = -1, GUILD_TALK, GUILD_BATTLE, GUILD_TACTICS, FOLLOW_SELECT, FOLLOW_CHAT, OFFICIAL, SUBSCRIPTION,
         SCOUT, RAID_NOTICE, GvG_NOTICE, FOLLOWER_SELECT, FOLLOWER_CHAT, LEGION_TALK, LEGION_LEADER, LEGION_RECRUIT,
         ALL_GUILD, SYSTEM, ALL_NOTICE, FRIEND, ALL_REQUEST, ALL_LEGION, NOTICE_NUM);
};

// Stands in for the chat window.
class ChatStackInWork : public StackInWork {
public:
    ChatStackInWork() : StackInWork("チャット") {}
};
