#include "features/chat/ChatListCells.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/chat/ChatProfile.h"
#include "features/guild/MenuGuild.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Type = eUiBtnType;

void ChatPanelFriendMsgCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sShowParam>(item);
    if (!row) return;
    auto& said = row->msg;
    m_UserId = row->user_id;
    Fill(scrollRect,
         {said.sendFlg == 1, row->user_name, said.msg, said.sendDate, said.mCharaId, said.stampId, said.newFlg,
          row->m_OverDateString},
         offsetX, offsetY);
}

void ChatEntryCell::MakePanel(const char* path) {
    m_ChatLeftObject = Make(TALK_L);
    m_PanelObject = Make(path);
    m_LayoutSizeY = ColHeight(*m_PanelObject);
    m_PanelObject->AfterClick(Handler());
}
UiButtonHandler ChatEntryCell::Handler() { return Late(this, &ChatEntryCell::OnButton); }

// --- Partners

void ChatFriendPanelCell::Create(const ScrollValue&) {
    MakePanel("Layout/ms_chat/sub_set_ms_chat_friend_layout_root");
    if (auto* talk = m_PanelObject->GetButton(Type::Btn01)) talk->SetOnClickSeReq(eSeSys::CHAT_CURSOR);
    m_NoticeLayout = UiNoticeLayout::Create(m_PanelObject, "c_parts_notice_00", UiNoticeLayout::eUseType::NUMBER);
}
void ChatFriendPanelCell::Release() {
    UtilGame::SafeRelease(m_NoticeLayout);
    ChatEntryCell::Release();
}
void ChatFriendPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    constexpr int32_t UNREAD_MAX = 100;
    auto* partner = ChatItem<NetMsgGetMsgList::sFriendList>(item);
    if (!partner) return;
    m_FriendId = partner->userId;
    m_PanelObject->SetText(0, partner->userName);
    m_PanelObject->SetText(1, ComMes(common_Name010) + ToText(partner->playerLevel));
    const bool never = DateTimeExtension::isDefaultValue(partner->sendDate);
    m_PanelObject->SetText(
        2, ComMes(common_ChatLastSend) +
               (never ? "-" : DateTimeExtension::ToStringPrevTime(GameClock::ServerNow() - partner->sendDate)));
    ShowFace(*m_ChatLeftObject, partner->mCharaId);
    m_NoticeLayout->SetValue(std::min(partner->unreadCount, UNREAD_MAX));
    m_PanelObject->SetImageDisp("img_c_parts_ico_follow", partner->eachOtherFlag == 1);
    m_ChatLeftObject->SetImageDisp("img_ms_chat_new", false);
    m_ChatLeftObject->SetActive(true);
    Place(scrollRect, *m_ChatLeftObject, {}, offsetX, offsetY);
}
void ChatFriendPanelCell::OnButton(int32_t type) {
    if (type == Type::Btn01 && m_OnClickEvent) m_OnClickEvent(m_FriendId);
    if (type == Type::Btn00) ChatProfile::Open(m_FriendId, ChatProfile::eOpenOne::CLOSE);
}

// --- Applications and scouts

ChatPanelAcceptCell::sArgment::sArgment(int32_t no, const GuildAcceptList& entry, bool isScout)
    : index(no),
      comment(entry.entryList.applyMsg),
      apply_id(entry.entryList.applyId),
      user_id(entry.entryList.memberList.userList.userId) {
    constexpr int32_t MEMBERS_MAX = 20;
    auto& user = entry.entryList.memberList.userList;
    auto& guild = entry.guildStandardInfo;
    name = isScout ? guild.guildName : user.userName;
    date = isScout ? entry.entryList.createDate : user.lastAccessDate;
    if (isScout) {
        pic_id = guild.emblemId;
        num_text = ComMes(
            common_GuildNumberOfPeople,
            {guild.postBoss + guild.postUnderBoss + guild.postDeputyUnderBoss + guild.postChild + guild.postMember,
             MEMBERS_MAX});
    } else if (auto* leader = GameParam::GetCharaFromDataIdOrNull(user.leaderCharaList.mCharaId)) {
        pic_id = leader->GetSpineNo();
    }
}

void ChatPanelAcceptCell::Create(const ScrollValue&) {
    MakePanel("Layout/ms_chat/sub_set_ms_chat_scout_01_layout_root");
    for (Type type : {Type::Btn00, Type::Btn01})
        if (auto* button = m_PanelObject->GetButton(type)) button->SetOnClickSeReq(eSeSys::CHAT_CURSOR);
    m_PanelObject->OnClick(Handler());
    m_PanelObject->SetTextBestFit(5, true);
}

void ChatPanelAcceptCell::SetUp() {
    ChatEntryCell::SetUp();
    m_ChatLeftObject->SetLayerDisp("sub_ms_chat_talk_l_face", false);  // the panel has its own
}

void ChatPanelAcceptCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* row = ChatItem<sArgment>(item);
    if (!row) return;
    GameUiObject& panel = *m_PanelObject;
    m_IsScout = !row->num_text.empty();
    m_Index = row->index, m_UserId = row->user_id, m_ApplyId = row->apply_id;
    const DateTime date = row->date;
    const std::string when =
        DateTimeExtension::isDefaultValue(date)
            ? "-"
            : ComMes(common_ChatTime, {date.Month(), date.Day(), date.Hour(), ToTextPadded(date.Minute(), 2)});
    panel.SetText(0, row->name);
    panel.SetText(1, "");
    panel.SetText(2, ComMes(m_IsScout ? common_ChatLastApply : common_ChatLastLogin) + when);
    panel.SetText(3, row->comment);
    panel.SetText(4, row->num_text);
    panel.SetText(5, m_IsScout ? ComMes(common_GuildNum) : "");
    panel.SetImageDisp("img_ms_chat_ch_fr", !m_IsScout);
    if (RawImageEx* icon = panel.GetRawImageEx("img_ms_chat_ch_icon_00")) {
        m_IsScout ? LayoutCache::GetIconEmblem(row->pic_id, icon) : LayoutCache::GetIconChara(row->pic_id, icon);
        icon->SetMaterial(icon->m_MaterialMul);
    }
    panel.SetTextureSlice("layer", row->is_check ? "btn_ms_chat_check_on" : "btn_ms_chat_check_off", "btn_img",
                          "con_btn_00");
    m_ChatLeftObject->SetImageDisp("img_ms_chat_new", false);
    m_ChatLeftObject->SetActive(true);
    Place(scrollRect, *m_ChatLeftObject, {}, offsetX, offsetY);
}
void ChatPanelAcceptCell::SetGuildMenu(Ptr<MenuGuild> menu) {
    m_Menu = std::move(menu);
    m_Menu->Prev = Late(this, [this] {
        if (auto left = std::exchange(m_Menu, nullptr)) left->MenuDestroy();
    });
    m_Menu->GuildTopMenuRender = [](bool) {};
}
void ChatPanelAcceptCell::OnButton(int32_t type) {
    if (type == Type::Btn00 && m_OnClickEvent) m_OnClickEvent(m_Index);
    if (type == Type::Btn01) ChatProfile::OpenApplicant(m_UserId, -1, false);
    if (type == Type::Btn02) ChatProfile::OpenApplicant(m_UserId, m_ApplyId, m_IsScout);
}
