#pragma once
#include "scenes/StackInWork.h"

// Windows over other screens that show a player.
class MenuUiStatusFriendBase : public Object {
public:
    static MenuUiStatusFriendBase* Instance() { return m_Instance; }
    void Initialize(int64_t /*userId*/, bool /*is_friend*/, bool /*is_guild_member*/, int64_t /*apply_id*/,
                    bool /*is_scout*/) {
        NotBuilt("MenuUiStatusFriendBase::Initialize");
    }
    static inline Ref<MenuUiStatusFriendBase> m_Instance;
};

// Who liked the player's profile.
class LikeLogWindowMenu : public MenuInWork {
public:
    void Close() { NotBuilt("LikeLogWindowMenu::Close"); }
};
class LikeLogWindowMenuStack : public StackInWork {
public:
    LikeLogWindowMenuStack() : StackInWork("いいね") {}
};

// The deck of a player in the arena's ranking.
class PvPRankingDeckWindowMenu : public MenuInWork {
public:
    void FadeOut() { NotBuilt("PvPRankingDeckWindowMenu::FadeOut"); }
};
class PvPRankingDeckWindowMenuStack : public StackInWork {
public:
    PvPRankingDeckWindowMenuStack() : StackInWork("闘技場ランキング") {}
};
