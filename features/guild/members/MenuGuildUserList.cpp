#include "features/guild/members/MenuGuildUserList.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "features/guild/members/GuildUserListRes.h"
#include "features/guild/members/MenuGuildScoutSearchSetting.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "ui/Ask.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"

using List = MenuGuildUserList;
using Btn = eUiBtnType_;

namespace {
GuildUserList::Rows RowsOf(const ReplyList<GuildMemberList>& players) {
    GuildUserList::Rows rows;
    for (auto& player : players) rows.emplace_back().entryList.memberList = player;
    std::ranges::stable_sort(rows, std::ranges::greater(),
                             [](auto& row) { return row.entryList.memberList.userList.lastAccessDate; });
    return rows;
}
int64_t UserOf(const GuildUserList::Row& row) { return row.entryList.memberList.userList.userId; }
}  // namespace

// --- What it lists

void List::ComInsert() {
    auto players = ComCreate<GuildRequestCom<NetGuildSearchRandomSolo>>();
    players->ComEndFunc = Late(this, [this](auto* reply, int32_t) {
        if (!reply) return;
        m_Found = RowsOf(reply->soloList);
        GetGuildData()->gvgEventType = reply->gvgEventType;
    });
    auto offers = ComCreate<GuildRequestCom<NetGuildGetScoutEntryList>>();
    offers->ComEndFunc = Late(this, [this](auto* reply, int32_t) {
        if (reply) SetSent(reply->scoutEntryList);
    });
}
void List::FormInsert() {
    GuildUserList::FormInsert();
    MenuGuildScoutSearchSetting::Forget();
    if (auto* profile = MenuUiStatusFriend::Instance(); profile && IsLoaded())
        profile->m_FriendScoutFunc = Late(this, &List::UpDateGuildScoutList);
}

void List::SetSent(const ReplyList<GuildEntryList>& offers) {
    m_Sent.emplace();
    for (auto& offer : offers) m_Sent->emplace_back().entryList = offer;
}
// The number of offers, and what they end, also show elsewhere.
void List::Sent() {
    GetGuildData()->Self().scountCount = static_cast<int32_t>(m_Sent->size());
    GetGuildData()->applyAggregationFlg = 0;
    ScrollUpdate();
}

void List::SetGuildAcceptDataListAndUpdate(const ReplyList<GuildMemberList>& players) {
    m_Found = RowsOf(players);
    m_IsOther = true;
    ScrollUpdate();
}

std::string List::NoPanelText() const {
    return ComMes(m_MenuState == eMenuState::SCOUT ? common_NobodyFound : common_NobodyScouted);
}
std::string List::PanelNumText() const { return std::to_string(m_Sent->size()) + "/" + std::to_string(SCOUT_MAX_NUM); }
void List::ShowFrame() {
    Part(GuildUserListRes::eUi::TL).SetButtonForceOff(Btn::Btn12, !m_Found->empty() && !IsFull());
}
List::eCanApprovalType List::CanApproval(const Row&) const {
    return m_MenuState == eMenuState::SCOUT && IsFull() ? eCanApprovalType::SCOUT_MAX : eCanApprovalType::OK;
}

// --- What can be done

void List::Act(eUserPanelBtn button, const Row& row) {
    const UserDataList& user = row.entryList.memberList.userList;
    if (button == eUserPanelBtn::PANEL) OpenProfile(user.userId, false);
    if (button == eUserPanelBtn::SCOUT) GuildScout(user.userId, user.userName);
    if (button == eUserPanelBtn::WITHDRAW) GuildScoutCancel(row);
}
void List::Search(eUiBtnType button) {
    if (button == Btn::Btn10) SearchRandom();
    if (button == Btn::Btn11)
        OpenGuildScreen<MenuGuildScoutSearchSetting>(
            this, [this](auto& window) { window.SetListFunc = Late(this, &List::SetGuildAcceptDataListAndUpdate); });
    if (button == Btn::Btn12) GuildScoutMulti();
}

template <class Then>
void List::AskMessage(const std::string& title, Then then) {
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogInput2(ComMes(common_GuildApplyMessage002), title);
            GameUiContDialog::SetInputDialogText(ComKeyboard::eHeaderType::INPUT_SCOUT,
                                                 ComMes(common_InputDialogComment009),
                                                 ComMes(common_InputDialogExp009));
        },
        this,
        [then](eUiBtnType answer) {
            if (answer == Btn::Yes) then(GameUiDialogMain::Instance()->GetInputString());
        });
}

void List::GuildScout(int64_t userId, const std::string& name) {
    AskMessage(
        ComMes(GetGuildData()->applyAggregationFlg > 0 ? common_GuildApplyMessage001_2 : common_GuildApplyMessage001),
        [=, this](const std::string& message) {
            AskGuild<NetGuildApplyScout>({userId, message}, [=, this](auto& reply) {
                UpDateGuildScoutList(reply, userId);
                Tell(ComMes(common_ScoutedOne, {name}));
            });
        });
}

// Whom the player has made an offer, here or in the profile.
void List::UpDateGuildScoutList(const NetGuildApplyScout::DecodeData& reply, int64_t userId) {
    if (auto found = std::ranges::find(*m_Found, userId, UserOf); found != m_Found->end()) {
        found->entryList.applyId = reply.applyId;
        m_Sent->push_back(std::move(*found));
        m_Found->erase(found);
    }
    Sent();
}

// The server takes as many as there is room for.
void List::GuildScoutMulti() {
    const int32_t room = SCOUT_MAX_NUM - static_cast<int32_t>(m_Sent->size());
    const int32_t most = std::min(static_cast<int32_t>(m_Found->size()), room);
    AskMessage(ComMes(common_ScoutManyRest, {most}), [this](const std::string& message) {
        std::vector<int64_t> users;
        for (auto& row : *m_Found) users.push_back(UserOf(row));
        AskGuild<NetGuildApplyScoutMulti>({std::move(users), message}, [this](auto& reply) {
            std::erase_if(*m_Found, [&](auto& row) {
                return std::ranges::any_of(reply.applyScoutList,
                                           [&](auto& scouted) { return scouted.userId == UserOf(row); });
            });
            if (!reply.scoutEntryList.empty()) SetSent(reply.scoutEntryList);
            GetGuildData()->gvgEventType = reply.gvgEventType;
            Sent();
            Tell(ComMes(common_ScoutedMany, {static_cast<int32_t>(reply.applyScoutList.size())}));
        });
    });
}

void List::GuildScoutCancel(const Row& row) {
    Ask({.text = ComMes(common_ScoutCancelConfirm, {row.entryList.memberList.userList.userName})}, this,
        [this, applyId = row.entryList.applyId](eUiBtnType answer) {
            if (answer != Btn::Yes) return;
            const auto gone = [this, applyId](auto&&) {  // refused: it no longer exists
                Remove(*m_Sent, applyId);
                GetGuildData()->Self().scountCount = static_cast<int32_t>(m_Sent->size());
                ScrollUpdate();
            };
            AskGuild<NetGuildApplyScoutCancel>({applyId}, gone, gone);
        });
}

void List::SearchRandom() {
    AskGuild<NetGuildSearchRandomSolo>({}, [this](auto& reply) {
        GetGuildData()->gvgEventType = reply.gvgEventType;
        SetGuildAcceptDataListAndUpdate(reply.soloList);
    });
}
