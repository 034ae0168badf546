#include "features/guild/GuildData.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/guild/MenuGuildTournamentTypes.h"
#include "ui/GameUiObject.h"

GuildData::GuildData(DecodeData reply) : DecodeData(std::move(reply)) {
    m_DisableGvG = DateTimeExtension::isDefaultValue(gvgStartDt);
    SetMembers(ReplyList<GuildMemberList>(memberList));
}

void GuildData::SetMembers(const ReplyList<GuildMemberList>& members) {
    memberList = members;
    auto* self = Member(GameUser::m_UserId);
    myPostType = self ? self->postType : int32_t(ePostType::NONE);
}

const GuildMemberList* GuildData::Member(int64_t userId) const {
    auto found = std::ranges::find(memberList, userId, [](auto& member) { return member.userList.userId; });
    return found == memberList.end() ? nullptr : &*found;
}
const GuildMemberList* GuildData::FirstOf(int32_t post) const {
    auto found = std::ranges::find(memberList, post, &GuildMemberList::postType);
    return found == memberList.end() ? nullptr : &*found;
}
std::string GuildData::NameOf(int32_t post) const {
    auto* member = FirstOf(post);
    return member ? member->userList.userName : std::string();
}
int32_t GuildData::CountOf(int32_t post) const {
    return static_cast<int32_t>(std::ranges::count(memberList, post, &GuildMemberList::postType));
}
int32_t GuildData::PlacesOf(int32_t post) const {
    const int32_t places[] = {bossMax, underBossMax, deputyUnderBossMax, childMax};
    return post >= ePostType::BOSS && post <= ePostType::WAKASHU ? places[post - ePostType::BOSS] : 0;
}
GuildData::sSelfGuildData& GuildData::Self() {
    if (selfGuildData.empty()) selfGuildData.push_back({});
    return selfGuildData[0];
}

void GuildData::TellPlayer(const DecodeData& reply) {
    using Tournament = MenuGuildTournamentTypes;
    GameUser::m_GvGBattleFlg = reply.gvgBattleFlg == 1;
    Tournament::m_gvgEventType = reply.gvgEventType;
    Tournament::m_gvgLogoImage = reply.gvgLogoImageId;
    Tournament::m_gvgLeagueZone = std::max(reply.gvgLeagueZone, 1);
}

std::string GuildData::BattleTime(bool night, int32_t type) {
    switch (type) {
        case 1:
            return night ? GameDefine::GvgNightTime1() : GameDefine::GvgNoonTime1();
        case 2:
            return night ? GameDefine::GvgNightTime2() : GameDefine::GvgNoonTime2();
        case 3:
            return night ? GameDefine::GvgNightTime3() : GameDefine::GvgNoonTime3();
        default:
            return {};
    }
}
void GuildData::ShowTerm(GameUiObject& ui, int32_t text, int32_t caption, int32_t value, int32_t colour,
                         const char* plate) {
    const bool known = value >= 1 && value <= 3;
    ui.SetText(text, known ? GameMessage::GetComMes(caption + value) : "");
    if (known) ui.SetTextureSlice(plate, "img_m_guild_con_s_" + ToTextPadded(colour, 2));
}
std::string GuildData::PostName(int32_t post) {
    return post >= ePostType::BOSS && post <= ePostType::MEMBER
               ? GameMessage::GetComMes(common_GuildBoss + post - ePostType::BOSS)
               : std::string();
}
