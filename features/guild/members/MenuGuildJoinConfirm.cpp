#include "features/guild/members/MenuGuildJoinConfirm.h"

#include "data/messages/GameMessage.h"
#include "features/guild/GuildRequests.h"

using Window = MenuGuildJoinConfirm;

void Window::Open(GuildScreen* asker, int64_t applyId, int64_t userId) {
    OpenGuildScreen<Window>(asker, [applyId, userId](Window& window) {
        const GuildData& guild = *window.GetGuildData();
        const int32_t comrades = guild.CountOf(ePostType::WAKASHU), places = guild.PlacesOf(ePostType::WAKASHU);
        const auto label = [](int32_t post, const std::string& count) {
            return GuildData::PostName(post) + " " + count;
        };
        Choice choice{ComMes(common_Post), {}, ePostType::MEMBER};
        if (comrades < places) {
            choice.value = ePostType::WAKASHU;
            choice.options.push_back({label(ePostType::WAKASHU, ComMes(common_GuildNumberOfPeople, {comrades, places})),
                                      ePostType::WAKASHU});
        }
        choice.options.push_back(
            {label(ePostType::MEMBER, ComMes(common_People, {guild.CountOf(ePostType::MEMBER)})), ePostType::MEMBER});
        window.SetUp(std::move(choice), [&window](int32_t post) { window.m_Post = post; });
        window.m_ApplyId = applyId, window.m_UserId = userId;
    });
}

// The server takes him in first; what he becomes is a request of its own.
void Window::Closed() {
    const Ptr<GuildScreen> asker = m_Host.Get();
    const int64_t applyId = m_ApplyId, userId = m_UserId;
    const int32_t post = m_Post;
    Leave();
    if (!asker || post == ePostType::NONE) return;
    const auto take = [asker = asker.Get()](auto& reply) {
        asker->GetGuildData()->TakeMembers(reply);
        asker->FormUpdate();
    };
    asker->AskGuild<NetGuildAcceptGuild>(
        {applyId, GuildAcceptStatus::eStatus::PERMIT}, [asker = asker.Get(), take, userId, post](auto& reply) {
            take(reply);
            const auto* member = asker->GetGuildData()->Member(userId);
            if (!member || member->postType == post) return;
            asker->AskGuild<NetGuildSetPostType>({{userId}, {static_cast<int16_t>(post)}}, take);
        });
}
