#pragma once
#include "features/guild/search/GuildChoice.h"

// Takes an applicant into the guild, with the post that is chosen for him.
class MenuGuildJoinConfirm : public GuildChoice {
public:
    MenuGuildJoinConfirm() : GuildChoice("root_m_guild_search_02") {}
    static void Open(GuildScreen* asker, int64_t applyId, int64_t userId);

protected:
    void Closed() override;

private:
    int32_t m_Post = ePostType::NONE;
    int64_t m_ApplyId = 0, m_UserId = 0;
};
