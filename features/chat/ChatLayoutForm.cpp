#include "features/chat/ChatLayoutForm.h"

#include "assets/GameSound.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/scene/SceneObject.h"
#include "features/legion/LegionMgr.h"
#include "framework/screen/MenuButton.h"
#include "scenes/SceneHome.h"
#include "ui/ComKeyboard.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeResource.h"

using Type = eUiBtnType;
using Room = ChatLayoutFormTypes::eChatType;

namespace {
// The rooms of each group, in the order of their tabs.
constexpr int32_t TAB_LIST[][3] = {{Room::OFFICIAL, Room::GvG_NOTICE, -1},
                                   {Room::GUILD_TALK, Room::GUILD_BATTLE, Room::GUILD_TACTICS},
                                   {Room::FOLLOW_SELECT, Room::FOLLOWER_SELECT, -1},
                                   {-1, Room::RAID_NOTICE, -1},
                                   {Room::SUBSCRIPTION, Room::SCOUT, -1},
                                   {Room::LEGION_TALK, Room::LEGION_LEADER, Room::LEGION_RECRUIT}};
constexpr const char* CAPTIONS[] = {"03", "02", "13", "08", "",   "14", "10", "11",
                                    "00", "02", "09", "",   "15", "16", "17"};  // by room

void SetSound(GameUiObject& layout, std::initializer_list<Type> buttons, eSeSys sound) {
    for (Type type : buttons)
        if (auto* button = layout.GetButton(type)) button->SetOnClickSeReq(sound);
}
std::string TabButton(int32_t index) { return "con_btn_" + ToTextPadded(index, 2); }
// The upper posts of a guild speak for it, and answer who wants to join.
bool IsPlainMember() { return GameUser::m_GuildPost > 2; }
}  // namespace

// --- Setting up

void ChatLayoutForm::ContInitStart() {
    if (!HasLayouts()) return;
    static constexpr const char* IN_OUT[] = {
        "root_ms_chat_tc_set_ms_chat_phone", "root_ms_chat_bc_set_ms_chat_phone_bc",
        "root_ms_chat_fc2_set_ms_chat_phone_cc2", "root_ms_chat_fc_set_ms_chat_phone_fc",
        "root_ms_chat_cc2_set_ms_chat_phone_fc3"};
    const auto handler = [this](auto act) {
        return [this, act](UiButtonAnimeBase* button, auto&) { (this->*act)(button->UiBtnType()); };
    };
    using Form = ChatLayoutForm;
    GameUiObject &root = *Layout(Panel::ROOT), &bottom = *Layout(Panel::BOTTOM), &menu = *m_ResLayout->m_MenuLayout,
                 &top = *m_ResLayout->m_TopLayout;
    auto* header = HomeResource::Instance();
    for (int32_t i = 0; i < Panel::NUM; ++i) {
        GameUiObject& layout = *m_ResLayout->m_ChatLayout[size_t(i)];
        layout.SetInOutLayer(IN_OUT[i]);
        m_MenuButton->AddButton(&layout, handler(&Form::CallbackChatLayoutBtnAnimEnd));
        layout.SetCanvasType(GameUiObject::eCanvasType::OVER);
        if (header) layout.Root()->SetSiblingIndex(header->GetSibling() + i + 1);
        layout.SetInOutAnimReq("st_out", "st_out");
    }
    if (RawImageEx* shade = root.GetRawImageEx("layer", "img_c_win_scr_bk")) shade->SetRaycastTarget(false);
    SetSound(root, {Type::Scr}, eSeSys::NO_SOUND);
    SetSound(bottom, {Type::Close}, eSeSys::NO_SOUND);
    SetSound(bottom, {Type::Btn11}, eSeSys::CHAT_CURSOR);
    bottom.SetButtonVisible(Type::Btn11, false);
    root.SetText(0, "");
    root.SetImageDisp("img_ms_chat_hd_base", false);
    root.SetAddLayout("sub_ms_chat_top", &top);
    bottom.SetAddLayout("sub_ms_chat_talk_menu", &menu);
    m_MenuButton->AddButton(&menu, [this](UiButtonAnimeBase* button, auto&) {
        CallbackMenuLayoutBtnAnimEnd(button->UiBtnType());
        if (button->UiBtnType() == Type::Btn00) ComKeyboard::SetInputArea5WidthScale(0.79302144f);
    });
    SetSound(menu, {Type::Btn00, Type::Btn01, Type::Btn07, Type::Btn08}, eSeSys::CHAT_CURSOR);
    for (auto& tabs : m_ResLayout->m_TabLayout) {
        m_MenuButton->AddButton(tabs, handler(&Form::CallbackTabBtnAnimEnd));
        SetSound(*tabs, {Type::Btn00, Type::Btn01, Type::Btn06}, eSeSys::CHAT_CURSOR);
        tabs->SetActive(false);
    }
    SetSound(*m_ResLayout->m_TabLayout[ChatLayoutRes::eTabs::THREE], {Type::Btn02}, eSeSys::CHAT_CURSOR);
    m_MenuButton->AddButton(&top, handler(&Form::CallbackTopBtnAnimEnd));
    for (auto& button : top.ButtonList())
        if (button) button->SetOnClickSeReq(eSeSys::CHAT_CURSOR);
    menu.SetActive(false);
    for (Panel list : {Panel::SCR, Panel::SCR2}) Layout(list)->SetActive(false);
    ResetPrevAction();
    ChatWritingForm::ContInitStart();
}

void ChatLayoutForm::SetActive(bool active) {
    if (!HasLayouts()) return;
    for (auto& layout : {m_ResLayout->m_StampListLayout, m_ResLayout->m_PhraseListLayout, m_ResLayout->m_TopLayout})
        if (layout) layout->SetRaycastTargetTemp(active);
}

void ChatLayoutForm::Destroy() {
    m_BackKey.Clear();
    ChatWritingForm::Destroy();
}

void ChatLayoutForm::ContWaitMain() {
    if (!HasLayouts()) return;
    if (m_BackKey.IsSet() && !SceneHome::IsSeen())  // a change of screens takes all keys, and the new one has its own
        m_BackKey.Set(Late(this, &ChatLayoutForm::CloseAndroidBtn));
    ContList();
    ChatWritingForm::ContWaitMain();
}

// --- Opening and closing

void ChatLayoutForm::SetChatLayoutAnimInReq() {
    if (!HasLayouts()) return;
    SetActive(true);
    m_BackKey.Set(Late(this, &ChatLayoutForm::CloseAndroidBtn));
    for (auto& layout : m_ResLayout->m_ChatLayout) layout->SetInOutAnimInReq();
}
bool ChatLayoutForm::SetChatLayoutAnimOutReq(bool force_flg) {
    if (!HasLayouts()) return true;
    if (!force_flg && Layout(Panel::ROOT)->ChkInOutAnimPlayingAll()) return false;
    if (force_flg && !IsOpenChat()) return true;
    SetActive(false);
    m_BackKey.Clear();
    for (auto& layout : m_ResLayout->m_ChatLayout) layout->SetInOutAnimOutReq();
    return true;
}
bool ChatLayoutForm::IsOpenChat() const {
    if (!HasLayouts() || !Layout(Panel::ROOT)->Root()) return false;
    auto* phone = Layout(Panel::ROOT)->Root()->FindBelow("set_ms_chat_phone (AbsoluteLayout)");
    return phone && phone->ActiveInHierarchy();
}

void ChatLayoutForm::CloseAndroidBtn() {
    if (IsPaletteOpen()) return;
    if (m_ResLayout->m_TopLayout->GetActive())
        SetChatLayoutAnimOutReq(true);
    else if (auto back = m_PrevAction)
        back();
}
void ChatLayoutForm::ResetPrevAction() {
    m_PrevAction = [this] { ResetChat(); };
}

void ChatLayoutForm::ResetChat() {
    if (!HasLayouts()) return;
    if (m_ResLayout->m_ScrollList) m_ResLayout->m_ScrollList->ContReleaseMain();
    m_ResLayout->m_MenuLayout->SetActive(false);
    for (auto& tabs : m_ResLayout->m_TabLayout) Layout(Panel::ROOT)->RemoveLayout("sub_ms_chat_tab", tabs);
    for (auto& badge : m_ResLayout->m_NoticeTabNoticeLayout) badge->SetValue(0);
    Layout(Panel::BOTTOM)->SetButtonVisible(Type::Btn11, false);
    m_ResLayout->m_TopLayout->SetActive(true);
    for (Panel list : {Panel::SCR, Panel::SCR2}) Layout(list)->SetActive(false);
    Layout(Panel::ROOT)->SetText(0, "");
    Layout(Panel::NO_MOJI)->SetText(1, "");
    Layout(Panel::ROOT)->SetImageDisp("img_ms_chat_hd_base", false);
    m_ChatListStep = eListStep::NONE;
}

void ChatLayoutForm::StopListMovement() {
    auto* list = m_ResLayout ? m_ResLayout->m_MarginScrollList.Get() : nullptr;
    if (list && list->ScrollRect()) list->ScrollRect()->StopMovement();
}

void ChatLayoutForm::CallbackChatLayoutBtnAnimEnd(int32_t type) {
    if (type == Type::Btn11) RefuseChecked();
    if ((type == Type::Close || type == Type::Scr) && SetChatLayoutAnimOutReq(false))
        GameSound::Instance()->PlaySeSys(eSeSys::CHAT_WINDOW_CLOSE);
}

// --- What is unread

void ChatLayoutForm::SetNoticeNum(const UnreadCountList& n) {
    const std::pair<int32_t, int32_t> COUNTS[] = {{Room::ALL_GUILD, n.guildNormal + n.guildGvg + n.guildStrategy},
                                                  {Room::GUILD_TALK, n.guildNormal},
                                                  {Room::GUILD_BATTLE, n.guildGvg},
                                                  {Room::GUILD_TACTICS, n.guildStrategy},
                                                  {Room::FRIEND, n.friend_},
                                                  {Room::SYSTEM, n.noticeGvg},
                                                  {Room::GvG_NOTICE, n.noticeGvg},
                                                  {Room::ALL_NOTICE, n.noticeRaid},
                                                  {Room::RAID_NOTICE, n.noticeRaid},
                                                  {Room::SUBSCRIPTION, n.guildEntry},
                                                  {Room::SCOUT, n.guildScout},
                                                  {Room::ALL_REQUEST, n.guildScout + n.guildEntry},
                                                  {Room::ALL_LEGION, n.legionNormal + n.legionLeader + n.legionGuild},
                                                  {Room::LEGION_TALK, n.legionNormal},
                                                  {Room::LEGION_LEADER, n.legionLeader},
                                                  {Room::LEGION_RECRUIT, n.legionGuild}};
    for (auto& [type, num] : COUNTS) SetNoticeNum(type, num);
}
void ChatLayoutForm::SetNoticeNum(int32_t type, int32_t num) {
    static constexpr int32_t TOTALS[] = {Room::ALL_GUILD, Room::FRIEND,      Room::ALL_NOTICE,
                                         Room::SYSTEM,    Room::ALL_REQUEST, Room::ALL_LEGION};  // by badge
    m_NoticeList[size_t(type)] = num;
    if (!m_ResLayout) return;
    for (size_t i = 0; i < std::size(TOTALS); ++i)
        if (auto& badge = m_ResLayout->m_NoticeLayout[i]; badge && TOTALS[i] == type) badge->SetValue(num);
    if (type != m_NowType) return;
    for (auto& group : TAB_LIST)
        for (size_t i = 0; i < std::size(group); ++i)
            if (auto& badge = m_ResLayout->m_NoticeTabNoticeLayout[i]; badge && group[i] == type) badge->SetValue(num);
}

// --- Groups and tabs

void ChatLayoutForm::CallbackTopBtnAnimEnd(int32_t type) {
    const std::pair<int32_t, int32_t> GROUPS[] = {
        {Type::Btn02, Room::GUILD_TALK},  {Type::Btn03, Room::FOLLOW_SELECT},
        {Type::Btn04, Room::RAID_NOTICE}, {Type::Btn05, Room::OFFICIAL},
        {Type::Btn07, Room::LEGION_TALK}, {Type::Btn10, IsPlainMember() ? Room::SCOUT : Room::SUBSCRIPTION}};
    for (auto& [button, room] : GROUPS)
        if (type == button) OpenChatTab(room);
}

void ChatLayoutForm::OpenChatTab(int32_t chat_type) {
    if (!HasLayouts()) return;
    if (chat_type == Room::SUBSCRIPTION && IsPlainMember()) chat_type = Room::SCOUT;  // he has led a guild before
    if (chat_type != Room::NONE) {
        m_ResLayout->m_TopLayout->SetActive(false);
        const bool requests = chat_type == Room::SUBSCRIPTION || chat_type == Room::SCOUT;
        Layout(Panel::BOTTOM)->SetButtonVisible(Type::Btn11, requests);
        for (int32_t group = 0; group < int32_t(std::size(TAB_LIST)); ++group)
            if (std::ranges::find(TAB_LIST[group], chat_type) != std::end(TAB_LIST[group])) SetChatTab(group);
        if (requests && IsPlainMember()) {
            m_ResLayout->m_NoticeTabNoticeLayout[0]->SetValue(0);
            Tabs()->SetButtonEnableTouchAndGray(Type::Btn00, false);
        }
        SetWriting(chat_type);
    }
    SetChatType(chat_type);
}

GameUiObject* ChatLayoutForm::Tabs() const {
    for (auto& tabs : m_ResLayout->m_TabLayout)
        if (tabs->GetActive()) return tabs;
    return m_ResLayout->m_TabLayout[ChatLayoutRes::eTabs::THREE];
}

void ChatLayoutForm::SetChatTab(int32_t group) {
    const bool two = TAB_LIST[group][0] >= 0 && TAB_LIST[group][2] < 0;
    for (int32_t i = 0; i < ChatLayoutRes::eTabs::NUM; ++i)
        m_ResLayout->m_TabLayout[size_t(i)]->SetActive((i == ChatLayoutRes::eTabs::TWO) == two);
    GameUiObject& tabs = *Tabs();
    for (int32_t i = 0; i < (two ? 2 : 3); ++i) {
        const int32_t room = TAB_LIST[group][i];
        const auto type = static_cast<Type>(Type::Btn00 + i);
        m_Tabs[size_t(i)] = room;
        tabs.SetButtonVisible(type, room >= 0);
        tabs.SetButtonForceOff(type, true);
        auto& badge = m_ResLayout->m_NoticeTabNoticeLayout[size_t(i)];
        badge->SetAddLayout(&tabs, "c_parts_notice_" + ToTextPadded(i, 2));
        badge->SetValue(room < 0 ? 0 : std::min(m_NoticeList[size_t(room)], int32_t(BADGE_MAX)));
        if (room >= 0)
            tabs.SetTextureSlice("layer", std::string("btn_ms_chat_tab_txt_") + CAPTIONS[room], "btn_txt",
                                 TabButton(i));
    }
}
void ChatLayoutForm::SetChatTabActive(int32_t index) {
    const int32_t count = Tabs() == m_ResLayout->m_TabLayout[ChatLayoutRes::eTabs::TWO] ? 2 : 3;
    for (int32_t i = 0; i < count; ++i)
        for (const char* face : {"btn", "btn_ef"})
            Tabs()->SetTextureSlice("btn_ms_chat_tab_base",
                                    i == index ? "btn_ms_chat_tab_base_on" : "btn_ms_chat_tab_base", face,
                                    TabButton(i));
}

void ChatLayoutForm::CallbackTabBtnAnimEnd(int32_t type) {
    if (m_IsAccess) return;
    if (type == Type::Btn06) {
        if (auto back = m_PrevAction) back();
        return;
    }
    const auto tab = static_cast<size_t>(type - Type::Btn00);
    if (tab >= m_Tabs.size() || m_Tabs[tab] < 0) return;
    SetChatType(m_Tabs[tab]);
    SetWriting(m_Tabs[tab]);
    if (m_NowType != Room::SUBSCRIPTION && m_NowType != Room::SCOUT)
        m_ResLayout->m_NoticeTabNoticeLayout[tab]->SetValue(0);
    ResetPrevAction();
}

void ChatLayoutForm::SetWriting(int32_t room) {
    const bool speaksForGuild = GameUser::m_GuildFlag && (GameUser::m_GuildPost == 1 || GameUser::m_GuildPost == 2);
    switch (room) {
        case Room::GUILD_TALK:
        case Room::GUILD_BATTLE:
        case Room::GUILD_TACTICS:
        case Room::FOLLOW_CHAT:
        case Room::FOLLOWER_CHAT:
            return m_ResLayout->SetWriteMsgBtnActive(true, true, true, true);
        case Room::LEGION_TALK:
            return m_ResLayout->SetWriteMsgBtnActive(LegionMgr::IsAssigned(), true, true, true);
        case Room::LEGION_RECRUIT:
            return m_ResLayout->SetWriteMsgBtnActive(true, speaksForGuild, false, false);
        default:
            return m_ResLayout->SetWriteMsgBtnActive(false, false, false, false);
    }
}
