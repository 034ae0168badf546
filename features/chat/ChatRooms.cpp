// What the chat window's rooms ask for, list and send.
#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "features/chat/ChatLayoutForm.h"
#include "features/chat/ChatNoticeCells.h"
#include "framework/screen/MenuMan.h"
#include "net/Refusal.h"
#include "scenes/SceneHome.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Type = eUiBtnType;
using Room = ChatLayoutFormTypes::eChatType;
using Kind = ChatLayoutFormTypes::eReceiveChatType;

namespace {
struct Row {
    int32_t tab;
    void (ChatLayoutRes::*list)();
    int32_t kind;      // asked for, -1: another request
    int32_t sendKind;  // 0: nothing can be sent
    int32_t empty;     // the message for an empty list
};
using Res = ChatLayoutRes;
constexpr Row ROOMS[] = {{0, &Res::SetScrollList_Guild, Kind::GUILD_TALK, 1, 915},
                         {1, &Res::SetScrollList_Guild, Kind::GUILD_BATTLE, 2, 915},
                         {2, &Res::SetScrollList_Guild, Kind::GUILD_TACTICS, 8, 915},
                         {0, &Res::SetScrollList_Friend, Kind::FOLLOW_SELECT, 0, 917},
                         {0, &Res::SetScrollList_FriendMessage, -1, 3, 915},
                         {0, &Res::SetScrollList_Official, Kind::OFFICIAL, 0, 915},
                         {0, &Res::SetScrollList_Accept, -1, 0, 1192},
                         {1, &Res::SetScrollList_Accept, -1, 0, 1193},
                         {1, &Res::SetScrollList_Raid, Kind::RAID, 0, 920},
                         {1, &Res::SetScrollList_GvG, Kind::GvG, 0, 922},
                         {1, &Res::SetScrollList_Friend, Kind::FOLLOWER_SELECT, 0, 918},
                         {1, &Res::SetScrollList_FriendMessage, -1, 7, 915},
                         {0, &Res::SetScrollList_Guild, Kind::LEGION_TALK, 9, 915},
                         {1, &Res::SetScrollList_LegionLeader, Kind::LEGION_LEADER, 0, 915},
                         {2, &Res::SetScrollList_LegionRecruit, Kind::LEGION_RECRUIT, 11, 915}};
static_assert(std::size(ROOMS) == Room::ALL_GUILD);

// A room's rows from the reply's records; `make` gets each with the header of its day.
template <class T, class List, class Date, class Make>
ChatRows<T> Build(const List& list, Date date, Make make) {
    auto rows = std::make_shared<std::vector<T>>();
    std::optional<DateTime> before;
    for (auto& entry : list) {
        rows->push_back(make(entry, ChatCellBase::DayOf(entry.*date, before)));
        before = entry.*date;
    }
    return rows;
}
template <class List>
ChatRows<ChatPanelGuildCell::sArgument> Talk(const List& list) {
    using Entry = typename List::value_type;
    return Build<ChatPanelGuildCell::sArgument>(list, &Entry::sendDate, [](auto& m, auto day) {
        return ChatPanelGuildCell::sArgument{{.id = m.id,
                                              .sendDate = m.sendDate,
                                              .mCharaId = m.mCharaId,
                                              .userId = m.userId,
                                              .userName = m.userName,
                                              .msg = m.msg,
                                              .stampId = m.stampId,
                                              .newFlg = m.newFlg},
                                             day};
    });
}
ChatRows<ChatPanelLegionRecruitCell::sShowParam> Recruit(const std::vector<NetMsgGetMsgList::sLegionGuildList>& list) {
    return Build<ChatPanelLegionRecruitCell::sShowParam>(list, &NetMsgGetMsgList::sLegionGuildList::sendDate,
                                                         [](auto& m, auto day) {
                                                             return ChatPanelLegionRecruitCell::sShowParam{day, m};
                                                         });
}
}  // namespace

// --- A room

void ChatLayoutForm::SetChatType(int32_t type) {
    if (!HasLayouts() || (type != Room::NONE && m_ResLayout->m_TopLayout->GetActive())) return;
    m_NowType = type;
    if (type < 0 || type >= Room::ALL_GUILD) return;
    const Row& room = ROOMS[type];
    SetChatTabActive(room.tab);
    (m_ResLayout->*room.list)();
    if (type == Room::SUBSCRIPTION || type == Room::SCOUT)
        Layout(Panel::BOTTOM)->SetButtonEnableTouchAndGray(Type::Btn11, false);
    if (type == Room::FOLLOW_CHAT || type == Room::FOLLOWER_CHAT) {
        m_ChatListStep = eListStep::LOAD;  // what was said is still there
        return;
    }
    UpdateBtnAction = [this, type] { LoadRoom(type); };
    UpdateBtnAction();
}

void ChatLayoutForm::LoadRoom(int32_t type) {
    m_ChatListStep = eListStep::LOAD;
    const Ref<ChatLayoutForm> self = this;
    // The reply that a room before had still to get may have shown this one too early.
    const auto arrived = [self, type] {
        if (self->m_NowType == type) self->m_ChatListStep = eListStep::LOAD;
    };
    const auto accept = [self, arrived](std::shared_ptr<AcceptList> ChatLayoutForm::*list) {
        return [self, list, arrived](const AcceptList& entries) {
            if (!self) return;
            self.Get()->*list = std::make_shared<AcceptList>(entries);
            self->m_IsAccess = false;
            arrived();
        };
    };
    if (type == Room::SUBSCRIPTION && GetGuildAcceptList)
        GetGuildAcceptList(accept(&ChatLayoutForm::m_SubscriptionList));
    else if (type == Room::SCOUT && GetScoutAcceptList)
        GetScoutAcceptList(accept(&ChatLayoutForm::m_ScoutList));
    else if (ROOMS[type].kind >= 0 && GetChatList)
        GetChatList(static_cast<int16_t>(ROOMS[type].kind), 0, [self, type, arrived](ListData& data) {
            if (!self) return;
            self->TakeReply(type, data);
            arrived();
        });
}

void ChatLayoutForm::TakeReply(int32_t type, ListData& data) {
    Rows& rows = m_Rooms[size_t(type)];
    using Message = NetMsgGetMsgList;
    switch (type) {
        case Room::GUILD_TALK:
        case Room::GUILD_BATTLE:
        case Room::GUILD_TACTICS:
            rows = RowsOf(Talk(data.guildList));
            break;
        case Room::LEGION_TALK:
            rows = RowsOf(Talk(data.legionNormalList));
            break;
        case Room::LEGION_RECRUIT:
            rows = RowsOf(Recruit(data.legionGuildList));
            break;
        case Room::LEGION_LEADER:
            rows = RowsOf(Build<ChatPanelLegionLeaderCell::sShowParam>(
                data.legionLeaderList, &Message::sLegionLeaderList::sendDate, [](auto& m, auto day) {
                    return ChatPanelLegionLeaderCell::sShowParam{day, m};
                }));
            break;
        case Room::OFFICIAL:
            rows = RowsOf(Build<ChatPanelOfficialCell::sArgument>(data.infoList, &Message::sInfoList::sendDate,
                                                                  [](auto& m, auto day) {
                                                                      return ChatPanelOfficialCell::sArgument{m, day};
                                                                  }));
            break;
        case Room::GvG_NOTICE: {
            const Message::sNoticeGvgList first =
                data.noticeGvgList.empty() ? Message::sNoticeGvgList() : data.noticeGvgList[0];
            rows = RowsOf(Build<ChatPanelGvgCell::sShowParam>(
                first.noticeList, &Message::sNoticeList::sendDt, [&](auto& m, auto day) {
                    return ChatPanelGvgCell::sShowParam{first.guildName, first.emblemId, day, m};
                }));
            break;
        }
        case Room::RAID_NOTICE:
            rows = RowsOf(std::make_shared<std::vector<Message::sNoticeRaidList>>(data.noticeRaidList));
            break;
        default:
            PartnersOf(type) = std::make_shared<std::vector<Message::sFriendList>>(data.friendList);
            break;
    }
}

void ChatLayoutForm::ResetScrollList() {
    if (m_ChatListStep == eListStep::END) SetChatType(m_NowType);
}
void ChatLayoutForm::ResetGuildChat() {
    for (int32_t room : {Room::GUILD_TALK, Room::GUILD_BATTLE, Room::GUILD_TACTICS}) m_Rooms[size_t(room)] = {};
}

// --- The list

void ChatLayoutForm::ContList() {
    auto* list = m_ResLayout->m_ScrollList.Get();
    if (!list) return;
    if (m_ChatListStep == eListStep::LOAD && m_NowType != Room::NONE) {
        if (list->ContLoadMain()) m_ChatListStep = eListStep::SET_ITEM;
    } else if (m_ChatListStep == eListStep::SET_ITEM && UpdateDispChatData(m_NowType)) {
        m_ChatListStep = eListStep::END;
        if (!IsOpenChat()) SetChatLayoutAnimInReq();
    }
}

void ChatLayoutForm::ShowRows(const Rows& rows, bool fromEnd) {
    if (auto* list = m_ResLayout->m_ScrollList.Get(); list && list->IsReady())
        list->SetItemList(rows.count, rows.item, true, fromEnd);
}

bool ChatLayoutForm::UpdateDispChatData(int32_t type) {
    GameUiObject& root = *Layout(Panel::ROOT);
    Layout(Panel::NO_MOJI)->SetText(1, "");
    if (type == Room::NONE || m_IsAccess || !root.GetActive()) return false;
    for (auto& tabs : m_ResLayout->m_TabLayout) root.SetAddLayout("sub_ms_chat_tab", tabs);
    const bool partners = type == Room::FOLLOW_SELECT || type == Room::FOLLOWER_SELECT,
               talk = type == Room::FOLLOW_CHAT || type == Room::FOLLOWER_CHAT;
    std::string header = partners ? ComMes(common_ChatUserTabTitle) : "";
    const Ref<ChatLayoutForm> self = this;
    if (talk) {
        m_Rooms[size_t(type)] = FriendRows(type);
        const auto& said = TalkOf(type);
        std::string name = said ? said->userName : "";
        if (type == Room::FOLLOWER_CHAT) m_SelectDirectUserName = name = name.empty() ? m_SelectDirectUserName : name;
        header = ComMes(common_ChatUserTabDisp, {name});
        const int32_t list = type == Room::FOLLOW_CHAT ? Room::FOLLOW_SELECT : Room::FOLLOWER_SELECT;
        m_PrevAction = [self, list] {
            if (!self) return;
            self->SetChatType(list);
            self->SetWriting(list);
            self->ResetPrevAction();
        };
    } else if (type == Room::SUBSCRIPTION || type == Room::SCOUT) {
        m_Rooms[size_t(type)] = CheckRows(type);
    } else if (partners) {
        const Partners all = PartnersOf(type);
        const auto count = all ? static_cast<int32_t>(all->size()) : 0;
        auto newestFirst = [all, count](int32_t index) {
            return ScrollValue(const_cast<const NetMsgGetMsgList::sFriendList*>(&(*all)[size_t(count - 1 - index)]));
        };
        m_Rooms[size_t(type)] = {count, newestFirst};
    }
    const Rows& rows = m_Rooms[size_t(type)];
    root.SetText(0, header);
    if (rows.count == 0) Layout(Panel::NO_MOJI)->SetText(1, ComMes(ROOMS[type].empty));
    ShowRows(rows, !partners);
    auto& list = *m_ResLayout->m_ScrollList;
    if (partners)
        list.SetOnClickEevnt([self, type](const ScrollValue& user) {
            if (self && !self->m_IsAccess)  // one at a time: what is loaded counts as read
                self->OpenTalk(type == Room::FOLLOW_SELECT ? Room::FOLLOW_CHAT : Room::FOLLOWER_CHAT,
                               *user.Get<int64_t>());
        });
    if (type == Room::SUBSCRIPTION || type == Room::SCOUT)
        list.SetOnClickEevnt([self](const ScrollValue& index) {
            if (self) self->CallbackChatAcceptCellBtnAnimEnd(*index.Get<int32_t>());
        });
    for (auto& cell : list.Cells())
        if (auto* row = As<ChatCellBase>(cell)) row->StartDispAnim();
    root.SetImageDisp("img_ms_chat_hd_base", !header.empty());
    return true;
}

// --- Sending

void ChatLayoutForm::Send(int32_t stamp_id, const std::string& msg) {
    const int32_t kind = m_NowType >= 0 && m_NowType < Room::ALL_GUILD ? ROOMS[m_NowType].sendKind : 0;
    const bool talk = m_NowType == Room::FOLLOW_CHAT || m_NowType == Room::FOLLOWER_CHAT;
    if (SendMessage) SendMessage(static_cast<int16_t>(kind), talk ? m_SelectUserId : 0, stamp_id, msg);
}

void ChatLayoutForm::UpdateChat_SendMsg(NetMsgSendMsg::DecodeData& data) {
    if (!HasLayouts()) return;
    Layout(Panel::NO_MOJI)->SetText(1, "");
    if (m_NowType < 0 || m_NowType >= Room::ALL_GUILD || ROOMS[m_NowType].sendKind == 0) return;
    Rows& rows = m_Rooms[size_t(m_NowType)];
    if (m_NowType == Room::FOLLOW_CHAT || m_NowType == Room::FOLLOWER_CHAT) {
        if (auto& talk = TalkOf(m_NowType)) talk->firiendMsgList = data.firiendMsgList;
        rows = FriendRows(m_NowType);
    } else {
        rows = m_NowType == Room::LEGION_TALK      ? RowsOf(Talk(data.legionNormalList))
               : m_NowType == Room::LEGION_RECRUIT ? RowsOf(Recruit(data.legionGuildList))
                                                   : RowsOf(Talk(data.guildList));
    }
    ShowRows(rows, true);
}

// --- Talks with one partner

ChatLayoutForm::Rows ChatLayoutForm::FriendRows(int32_t type) {
    auto& talk = TalkOf(type);
    if (!talk) return {};
    return RowsOf(Build<ChatPanelFriendMsgCell::sShowParam>(
        talk->firiendMsgList, &NetMsgGetFriendMsg::sFiriendmsgList::sendDate, [&](auto& m, auto day) {
            return ChatPanelFriendMsgCell::sShowParam{talk->userName, m_SelectUserId, day, m};
        }));
}

void ChatLayoutForm::LoadTalk(int32_t type, std::function<void()> done) {
    if (!GetFriendChatList) return;
    GetFriendChatList(static_cast<int16_t>(ROOMS[type].sendKind), m_SelectUserId, 0,
                      [self = Ref<ChatLayoutForm>(this), type, done](FriendData& data) {
                          if (!self) return;
                          self->TalkOf(type) = data;
                          done();
                      });
}

void ChatLayoutForm::OpenTalk(int32_t type, int64_t user_id) {
    if (!HasLayouts()) return;
    m_SelectUserId = user_id;
    LoadTalk(type, [this, type] {
        if (m_ResLayout->m_TopLayout->GetActive()) return;  // left in the meantime
        m_NowType = type;
        m_ResLayout->SetScrollList_FriendMessage();
        m_ChatListStep = eListStep::LOAD;
        SetWriting(type);
    });
    UpdateBtnAction = [this, type] { LoadTalk(type, [this] { m_ChatListStep = eListStep::LOAD; }); };
    if (type == Room::FOLLOW_CHAT) SetWriting(type);
    if (Partners& partners = PartnersOf(type))
        if (auto found = std::ranges::find(*partners, user_id, &NetMsgGetMsgList::sFriendList::userId);
            found != partners->end())
            found->unreadCount = 0;
}

void ChatLayoutForm::CheckRoomNum(int32_t list, int64_t user_id, std::function<void(bool)> func) {
    const auto answer = [self = Ref<ChatLayoutForm>(this), list, user_id, func] {
        if (!self) return;
        auto& partners = *self->PartnersOf(list);
        const bool known =
            std::ranges::find(partners, user_id, &NetMsgGetMsgList::sFriendList::userId) != partners.end();
        func(!known && std::ssize(partners) >= ROOM_MAX);
    };
    if (PartnersOf(list)) return answer();
    GetChatList(static_cast<int16_t>(ROOMS[list].kind), 0,
                [self = Ref<ChatLayoutForm>(this), list, answer](ListData& data) {
                    if (!self) return;
                    self->TakeReply(list, data);
                    answer();
                });
}

void ChatLayoutForm::SetDirectChatName(const std::string& name, bool is_follow) {
    if (!HasLayouts()) return;
    m_ResLayout->m_TopLayout->SetActive(false);
    m_SelectDirectUserName = name;
    SetChatTab(eChatTop::FRIEND);
    SetChatTabActive(is_follow ? 0 : 1);
}

// --- Who wants to join, and which guilds want the player

ChatLayoutForm::Rows ChatLayoutForm::CheckRows(int32_t type) {
    m_CheckList = std::make_shared<std::vector<ChatPanelAcceptCell::sArgment>>();
    if (auto& list = type == Room::SCOUT ? m_ScoutList : m_SubscriptionList)
        for (auto& entry : *list)
            m_CheckList->emplace_back(static_cast<int32_t>(m_CheckList->size()), entry, type == Room::SCOUT);
    return RowsOf(m_CheckList);
}
void ChatLayoutForm::ShowChecks() {
    if (m_CheckList->empty()) Layout(Panel::NO_MOJI)->SetText(1, ComMes(ROOMS[m_NowType].empty));
    ShowRows(RowsOf(m_CheckList), true);
}

void ChatLayoutForm::CallbackChatAcceptCellBtnAnimEnd(int32_t index) {
    if (!m_CheckList || index < 0 || size_t(index) >= m_CheckList->size()) return;
    auto& row = (*m_CheckList)[size_t(index)];
    row.is_check = !row.is_check;
    m_ResLayout->m_ScrollList->ForceUpdateCells();
    const bool any = std::ranges::any_of(*m_CheckList, &ChatPanelAcceptCell::sArgment::is_check);
    Layout(Panel::BOTTOM)->SetButtonForceOff(Type::Btn11, any);
}

void ChatLayoutForm::RefuseChecked() {
    if (!m_CheckList) return;
    std::vector<int64_t> ids;
    auto rest = std::make_shared<std::vector<ChatPanelAcceptCell::sArgment>>();
    for (auto& row : *m_CheckList) {
        if (row.is_check) {
            ids.push_back(row.apply_id);
            continue;
        }
        rest->push_back(row);
        rest->back().index = static_cast<int32_t>(rest->size()) - 1;
    }
    m_CheckList = rest;
    if (ids.empty()) return;
    const bool scouts = m_NowType != Room::SUBSCRIPTION;
    (scouts ? CancelScoutsAct : CancelAcceptsAct)(std::move(ids),
                                                  [self = Ref<ChatLayoutForm>(this), scouts](int32_t errorCode) {
                                                      if (self) self->Refused(errorCode, scouts);
                                                  });
    Layout(Panel::BOTTOM)->SetButtonEnableTouchAndGray(Type::Btn11, false);
}

void ChatLayoutForm::Refused(int32_t errorCode, bool scouts) {
    m_IsAccess = false;
    if (errorCode == eRefusal::OTHER_GUILD || (errorCode == eRefusal::NO_GUILD && !scouts)) {
        MenuMan::MenuStackPop();
        if (auto* bar = HomeBottomButton::Instance()) {
            bar->CloseChat(true);
            bar->ResetChat(Room::SCOUT);
            bar->ResetChat(Room::SUBSCRIPTION);
        }
        return SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD, {}, true);
    }
    if (errorCode != eRefusal::POST_CHANGED || scouts) {
        const int32_t room = scouts ? Room::SCOUT : Room::SUBSCRIPTION;
        if (m_NowType == room) errorCode == 0 ? ShowChecks() : LoadRoom(room);  // those not refused are still there
        return;
    }
    ResetChat();
    if (auto* header = HomeResource::Instance()) header->UpdateHomeList();
}
