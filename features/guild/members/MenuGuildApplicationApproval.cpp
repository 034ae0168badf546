#include "features/guild/members/MenuGuildApplicationApproval.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/members/GuildUserListRes.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeBottomButton.h"

using List = MenuGuildApplicationApproval;
using Btn = eUiBtnType_;
using Outcome = GuildRequestResult;

namespace {
bool Leads(int32_t post) {
    return post == MenuGuildTypes::ePostType::BOSS || post == MenuGuildTypes::ePostType::UNDER_BOSS;
}
int32_t WithPost(const GuildStandardInfo& guild) {
    return guild.postBoss + guild.postUnderBoss + guild.postDeputyUnderBoss + guild.postChild;
}
}  // namespace

List::MenuGuildApplicationApproval()
    : GuildUserList(Leads(GameUser::m_GuildPost) ? eMenuState::GUILD_APPROVAL : eMenuState::SCOUT_APPROVAL),
      m_IsLeader(Leads(GameUser::m_GuildPost)) {}

void List::ComInsert() {
    if (m_IsLeader)
        ComCreate<GuildRequestCom<NetGuildGetGuildAcceptList>>()->ComEndFunc = Late(this, [this](auto* reply, int32_t) {
            if (!reply) return;
            m_Applications = reply->guildAcceptList;
            GetGuildData()->applyEntryCount = static_cast<int32_t>(m_Applications->size());
            GetGuildData()->gvgEventType = reply->gvgEventType;
        });
    ComCreate<GuildRequestCom<NetGuildGetScoutAcceptList>>()->ComEndFunc = Late(this, [this](auto* reply, int32_t) {
        if (!reply) return;
        m_Scouts = reply->scoutAcceptList;
        GetGuildData()->applyScoutcount = static_cast<int32_t>(m_Scouts->size());
        GetGuildData()->gvgEventType = reply->gvgEventType;
    });
}

std::string List::NoPanelText() const {
    return ComMes(IsGuild() ? common_GuildScoutApplicationNone : common_GuildScoutNone);
}
void List::ShowFrame() {
    if (!m_IsLeader) Part(GuildUserListRes::eUi::TR).SetButtonForceOff(Btn::Btn00, false);
}

// What a profile over the list has answered leaves it, too.
void List::ContMain() {
    GuildUserList::ContMain();
    using Stack = MenuGuildApplicationApprovalStack;
    if (!IsLoaded() || Stack::m_UpDateType == Stack::ApplyListType::NONE) return;
    for (int64_t applyId : std::vector<int64_t>(Stack::m_applyId)) Drop(applyId);
    Stack::UpDataApplyList(Stack::ApplyListType::NONE, {});
}
void List::Drop(int64_t applyId) {
    if (m_Applications) Remove(*m_Applications, applyId);
    Remove(*m_Scouts, applyId);
    GuildData& guild = *GetGuildData();
    guild.applyScoutcount = static_cast<int32_t>(m_Scouts->size());
    if (m_Applications) guild.applyEntryCount = static_cast<int32_t>(m_Applications->size());
    if (auto* bar = HomeBottomButton::Instance()) {
        bar->SetRequestNoticeNum(HomeBottomButton::eRequestType::SCOUT, guild.applyScoutcount);
        if (m_Applications) bar->SetRequestNoticeNum(HomeBottomButton::eRequestType::ACCEPT, guild.applyEntryCount);
    }
    ScrollUpdate();
}

// Two guilds that become one must fit into it.
List::eCanApprovalType List::CanApproval(const Row& row) const {
    const GuildData& guild = *m_Host->GetGuildData();
    const GuildStandardInfo& other = row.guildStandardInfo;
    const auto members = static_cast<int32_t>(guild.memberList.size());
    bool tooMany = false;
    if (IsGuild()) {
        const int32_t joining = WithPost(other) + other.postMember;
        tooMany = row.entryList.memberList.postType == ePostType::BOSS && joining >= 2 &&
                  guild.Capacity() < joining + members;
    } else {
        const int32_t withPost = members - guild.CountOf(ePostType::MEMBER);
        tooMany = members >= 2 && guild.myPostType == ePostType::BOSS && guild.Capacity() < WithPost(other) + withPost;
    }
    return tooMany ? eCanApprovalType::APPLICATION_MEMBER_MAX : eCanApprovalType::OK;
}

void List::Act(eUserPanelBtn button, const Row& row) {
    const bool accept = button == eUserPanelBtn::APPROVE;
    if (accept || button == eUserPanelBtn::REFUSE)
        return IsGuild() ? AskApplication(row, accept) : AskScout(row, accept);
    if (button != eUserPanelBtn::PANEL) return;
    if (IsGuild())
        OpenProfile(row.entryList.memberList.userList.userId, false);
    else
        MenuGuild::OpenOther(this, row.guildStandardInfo.guildId);
}

bool List::RefusedByGuild() {
    const GuildData& guild = *GetGuildData();
    if (guild.gvgBattleFlg != 1 && guild.guildMoveLockFlg != 1) return false;
    Tell(ComMes(guild.gvgBattleFlg == 1 ? guild.BattleMessage() : common_GuildErrorMoveLockSecession_ScoutArena));
    return true;
}

void List::AskApplication(const Row& row, bool accept) {
    if (accept && RefusedByGuild()) return;
    const GuildMemberList& member = row.entryList.memberList;
    const int32_t joining = member.postType == ePostType::BOSS ? WithPost(row.guildStandardInfo) : 1;
    Question question{.text = ComMes(common_GuildSubscriptionAppricationDenial, {member.userList.userName})};
    if (accept) question = {.size = eDialogSize::SIZE_M, .text = ComMes(common_GuildApprovalWarning, {joining})};
    Ask(question, this, [this, accept, applyId = row.entryList.applyId](eUiBtnType answer) {
        if (answer == Btn::Yes) SendApplication(applyId, accept);
    });
}
void List::SendApplication(int64_t applyId, bool accept) {
    using Status = GuildAcceptStatus::eStatus;
    GuildRequest<NetGuildAcceptGuild>({applyId, static_cast<int16_t>(accept ? Status::PERMIT : Status::REJECT)},
                                      Late(this, [this, applyId, accept](auto* reply, int32_t code) {
                                          if (Outcome::IsGuildChanged(code)) return ReloadGuild();
                                          if (!reply && code != eRefusal::REQUEST_GONE) return;
                                          if (reply && accept) GetGuildData()->TakeMembers(*reply);
                                          Drop(applyId);
                                          FormUpdate();
                                          if (reply && accept) ReadGuild();
                                      }));
}
// With a member more, more than its members has changed.
void List::ReadGuild() {
    GuildRequest<NetGuildGetGuildInfo>({GetGuildData()->guildId}, Late(this, [this](auto* reply, int32_t) {
                                           if (!reply) return;
                                           GuildData& guild = *GetGuildData();
                                           const int32_t applications = guild.applyEntryCount;
                                           guild = GuildData(*reply);
                                           guild.applyEntryCount = applications;
                                           FormUpdate();
                                       }));
}

void List::AskScout(const Row& row, bool accept) {
    if (accept && RefusedByGuild()) return;
    const GuildData& guild = *GetGuildData();
    const std::string name = row.guildStandardInfo.guildName;
    const int64_t applyId = row.entryList.applyId;
    if (!accept)
        return Ask({.text = ComMes(common_GuildScoutApporovalDenial, {name})}, this,
                   [this, applyId](eUiBtnType answer) {
                       if (answer == Btn::Yes) SendScout(applyId, false);
                   });
    const bool leaves = guild.myPostType == ePostType::BOSS && guild.memberNum > 1;
    const std::string text =
        leaves ? ComMes(common_GuildBossJoinAplication)
               : ComMes(guild.applyAggregationFlg == 1 ? common_GuildScoutApporoval002 : common_GuildScoutApporoval,
                        {name});
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_M, text, UiMes(ui_Leave), UiMes(ui_Cancel));
        },
        this,
        [this, applyId](eUiBtnType answer) {
            if (answer == Btn::Btn01) SendScout(applyId, true);
        });
}
// Accepted: he now belongs to that guild.
void List::SendScout(int64_t applyId, bool accept) {
    using Status = GuildAcceptStatus::eStatus;
    GuildRequest<NetGuildAcceptScout>({applyId, static_cast<int16_t>(accept ? Status::PERMIT : Status::REJECT)},
                                      Late(this, [this, applyId, accept](auto* reply, int32_t code) {
                                          if (Outcome::IsGuildChanged(code)) return ReloadGuild();
                                          if (!reply && code != eRefusal::REQUEST_GONE) return;
                                          Drop(applyId);
                                          if (reply && accept) ReloadChangedGuild();
                                      }));
}
