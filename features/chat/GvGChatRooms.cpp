// The three tabs of the guild battle's chat and what they list.
#include <algorithm>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/ScrollArea.h"
#include "features/chat/GvGChatLayoutForm.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/MenuGvGBtlCom.h"
#include "ui/UiVariableSizeScrollList.h"

using Type = eUiBtnType;

namespace {
// Indexed by eChatType: GVG_CHAT gives 2 and GVG_TACTICS gives 8. The log has no entry, so its
// type must never be used as an index here. MenuGvGChat compares with the same two numbers when it
// clears unread counts.
constexpr int16_t KINDS[] = {2, 8};  // of the rooms' messages, by tab
}  // namespace

// --- Tabs

void GvGChatLayoutForm::SetChatType(int32_t type) {
    // Stored before the check, so the choice is remembered even when there are no layouts or the
    // type is NONE.
    m_NowType = type;
    if (!m_ResLayout || type < 0 || type >= TAB_MAX) return;
    for (int32_t i = 0; i < TAB_MAX; ++i)
        for (const char* face : {"btn", "btn_ef"})
            m_ResLayout->m_GvGTabLayout->SetTextureSlice("btn_ms_chat_tab_base",
                                                         i == type ? "btn_ms_chat_tab_base_on" : "btn_ms_chat_tab_base",
                                                         face, "con_btn_" + ToTextPadded(i, 2));
    const bool log = type == eChatType::GVG_LOG;
    // Messages and log lines use different cell classes, so the shared list is set up anew on each
    // call, even for the same tab. That leaves it without loaded cells, hence the step back to
    // LOAD.
    log ? m_ResLayout->SetGvGScrollList_Log() : m_ResLayout->SetGvGScrollList_Chat();
    m_ChatListStep = eListStep::LOAD;
    SetWriteMsgBtnActive(!log);
    m_ResLayout->m_GvGLogLayout->SetActive(log);
    if (log) return ShowFilters();
    UpdateBtnAction = [this, type] {
        LoadRoom(type);
        m_ChatListStep = eListStep::LOAD;
    };
    LoadRoom(type);
}
// Asks for page 0 of the room. The type is captured with the request, so an answer that comes
// after a change of tab still lands in the room it was asked for. The captured reference is
// checked because the form may be gone by then.
void GvGChatLayoutForm::LoadRoom(int32_t type) {
    if (GetChatList)
        GetChatList(KINDS[type], 0, [self = Ref<GvGChatLayoutForm>(this), type](auto& data) {
            if (self) self->AddChatMessageList(type, data.guildList);
        });
}
void GvGChatLayoutForm::CallbackGvGTabBtnAnimEnd(int32_t type) {
    if (type >= Type::Btn00 && type <= Type::Btn02) SetChatType(type - Type::Btn00);
}
// Reloads the current tab, but only once the list is filled; before that a load is already under
// way.
void GvGChatLayoutForm::ResetScrollList() {
    if (m_ChatListStep == eListStep::END) SetChatType(m_NowType);
}
void GvGChatLayoutForm::StopListMovement() {
    auto* list = m_ResLayout ? m_ResLayout->m_GvGScrollList.Get() : nullptr;
    if (list && list->ScrollRect()) list->ScrollRect()->StopMovement();
}
// The writing menu shows only in a room and only outside the battle scene.
void GvGChatLayoutForm::SetWriteMsgBtnActive(bool active) {
    m_ResLayout->m_GvGMenuLayout->SetActive(active && !MenuGvGChat::Instance()->BattleSceneFlag);
}

// --- The list

void GvGChatLayoutForm::ContList() {
    // Moves at most one step per call. LOAD repeats until the cells are loaded, and SET_ITEM
    // repeats until UpdateDispChatData has something to show. A closed window is opened only after
    // that, so it appears with its rows in place.
    auto* list = m_ResLayout->m_GvGScrollList.Get();
    if (!list) return;
    if (m_ChatListStep == eListStep::LOAD) {
        if (list->ContLoadMain()) m_ChatListStep = eListStep::SET_ITEM;
    } else if (m_ChatListStep == eListStep::SET_ITEM && UpdateDispChatData(m_NowType)) {
        m_ChatListStep = eListStep::END;
        if (!IsOpenChat()) SetChatLayoutAnimInReq();
    }
}

template <class T>
void GvGChatLayoutForm::ShowRows(ChatRows<T> rows) {
    // Counted first, because rows is moved from in the call below. A list that is not ready is
    // skipped here; ContList fills it when its cells are loaded.
    const auto count = static_cast<int32_t>(rows->size());
    if (auto* list = m_ResLayout->m_GvGScrollList.Get(); list && list->IsReady())
        list->SetItemList(count, ChatItems(std::move(rows)), true, true);
}
void GvGChatLayoutForm::ShowLog() { ShowRows(GetDispGvGLogList()); }

bool GvGChatLayoutForm::UpdateDispChatData(int32_t type) {
    Layout(Panel::BG)->SetText(1, "");
    // A pending request keeps the list waiting, so rows from an earlier load are not shown as if
    // they were the new answer.
    if (type == eChatType::NONE || m_IsAccess) return false;
    if (type == eChatType::GVG_LOG) {
        MenuGvGChat::Instance()->SetDispGvGCostHuki(false);
        if (auto* battle = GvGBtlStateContext::Instance()) battle->UseRecoveryComment = 0;
        // Asks for the log and shows what is at hand without waiting. Lines that arrive once the
        // step is END redraw the list through AddGvGBattleLogData.
        ResetGvGBattleLogData();
        ShowLog();
        return true;
    }
    Rows rows = RoomRows(type);
    // Null rows mean the room was never loaded, so ContList tries again. Empty rows are a valid
    // answer and show the text for no messages.
    if (!rows) return false;
    if (rows->empty()) Layout(Panel::BG)->SetText(1, ComMes(common_ChatNoMessage));
    ShowRows(rows);
    for (auto& cell : m_ResLayout->m_GvGScrollList->Cells())
        if (auto* talk = As<ChatPanelGuildCell>(cell)) talk->StartDispAnim();
    return true;
}

// --- Messages

void GvGChatLayoutForm::AddGuildCellList(Rows& list, const Message& data) {
    if (!list) list = std::make_shared<Rows::element_type>();
    std::optional<DateTime> before;
    if (!list->empty()) before = list->back().m_List.sendDate;
    list->push_back({data, ChatCellBase::DayOf(data.sendDate, before)});
}

// Builds a fresh list and swaps it in whole, so rows put up locally by Send disappear when the
// server's list arrives.
void GvGChatLayoutForm::AddChatMessageList(int32_t type, const std::vector<Message>& param) {
    if (type != eChatType::GVG_CHAT && type != eChatType::GVG_TACTICS) return;
    Rows rows = std::make_shared<Rows::element_type>();
    for (auto& message : param) AddGuildCellList(rows, message);
    RoomRows(type) = rows;
}

void GvGChatLayoutForm::AddGvGChatData(const Message& chat_data, bool is_tactice, bool no_SetList) {
    const int32_t type = is_tactice ? eChatType::GVG_TACTICS : eChatType::GVG_CHAT;
    // Copies the shared pointer, not the rows, so the insertion below changes the stored room
    // itself.
    Rows rows = RoomRows(type);
    if (!rows || !m_ResLayout || !m_ResLayout->m_GvGScrollList) return;
    Layout(Panel::BG)->SetText(1, "");
    ChatCellBase::DayHeader header;
    if (rows->empty()) header = ComMes(common_ChatNewThisDay);
    // Keeps the rows ordered by id when messages arrive out of turn: with 5, 7 and 9 present, 8
    // goes before 9, and 10 finds no later row and goes to the end.
    auto later = std::ranges::find_if(*rows, [&](auto& row) { return row.m_List.id > chat_data.id; });
    rows->insert(later, {chat_data, std::move(header)});
    // Only the visible, fully loaded room is redrawn. Otherwise the row is just stored, as it is
    // for all but the last message of a batch.
    if (!no_SetList && type == m_NowType && m_ChatListStep == eListStep::END) ShowRows(rows);
}

void GvGChatLayoutForm::UpdateChat_SendMsg(const std::vector<Message>& guildList) {
    Layout(Panel::BG)->SetText(1, "");
    if (m_NowType != eChatType::GVG_CHAT && m_NowType != eChatType::GVG_TACTICS) return;
    AddChatMessageList(m_NowType, guildList);
    ShowRows(RoomRows(m_NowType));
}

// The own message stands in the room at once, until the server's list takes its place.
void GvGChatLayoutForm::Send(int32_t stamp_id, const std::string& msg) {
    const bool room = m_NowType == eChatType::GVG_CHAT || m_NowType == eChatType::GVG_TACTICS;
    if (room) {
        // The player's character may be missing; the row then carries the character id 0.
        auto* avatar = GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::m_UserAvaterId);
        AddGuildCellList(RoomRows(m_NowType),
                         {.sendDate = GameClock::ServerNow(),
                          .mCharaId = avatar ? avatar->POwnerChara()->GetParam(OwnerChara::DATA_ID) : 0,
                          .userId = GameUser::m_UserId,
                          .userName = GameUser::m_UserName,
                          .msg = msg,
                          .stampId = stamp_id});
        ShowRows(RoomRows(m_NowType));
    }
    Layout(Panel::BG)->SetText(1, "");
    if (SendMessage) SendMessage(room ? KINDS[m_NowType] : int16_t(0), 0, stamp_id, msg);
}

// --- The battle's log

// The server tells all of it anew; without one, what came stays.
void GvGChatLayoutForm::ResetGvGBattleLogData() {
    // New log lines are appended, so the old ones are cleared before the request; otherwise the
    // answer would repeat them.
    if (GvGBtlStateContext::m_SoloPlayFlag || MenuGvGBtlCom::WSCmdMan()) m_GvGLogList.clear();
    if (!GvGBtlStateContext::m_SoloPlayFlag) MenuGvGBtl::Send(NetWSCmd<GvG::GET_LOG>());
}

ChatRows<ChatPanelGvgLogCell::sShowParam> GvGChatLayoutForm::GetDispGvGLogList() const {
    auto shown = std::make_shared<std::vector<ChatPanelGvgLogCell::sShowParam>>();
    // The range check comes first because it guards the index. With the flags {true, false}, lines
    // of team -1 and 0 are shown and those of team 1 are left out.
    for (auto& row : m_GvGLogList)
        if (row.m_Team < 0 || row.m_Team >= eTeam::NUM || m_GvGDispLogType[size_t(row.m_Team)]) shown->push_back(row);
    return shown;
}

void GvGChatLayoutForm::AddGvGBattleLogData(const std::vector<StLogInfo>& list) {
    // Stored before any check, so lines that come while the window is missing or on another tab
    // appear when the log is next drawn from this list.
    for (auto& line : list) m_GvGLogList.push_back({.m_Log = line.m_Message, .m_Team = line.m_GuildType});
    if (!m_ResLayout || !m_ResLayout->HasPanels()) return;
    if (m_NowType != eChatType::GVG_LOG || m_ChatListStep != eListStep::END) return;
    Layout(Panel::BG)->SetText(1, "");
    ShowLog();
}

void GvGChatLayoutForm::ShowFilters() {
    const auto show = [this](const char* button, bool on) {
        m_ResLayout->m_GvGLogLayout->SetTextureSlice("layer", on ? "btn_ms_chat_check_on" : "btn_ms_chat_check_off",
                                                     "btn_img", button);
    };
    show("con_btn_02", m_GvGDispLogType[eTeam::ENEMY]);
    show("con_btn_03", m_GvGDispLogType[eTeam::ALLY]);
}
void GvGChatLayoutForm::CallbackGvGLogLayoutBtnAnimEnd(int32_t type) {
    // The buttons run opposite to the enum: Btn02 switches ENEMY, value 1, and Btn03 switches
    // ALLY, value 0. ShowFilters has to use the same pairing. Other buttons change no flag.
    const int32_t team = type == Type::Btn03 ? eTeam::ALLY : type == Type::Btn02 ? eTeam::ENEMY : eTeam::NONE;
    if (team != eTeam::NONE) m_GvGDispLogType[size_t(team)] = !m_GvGDispLogType[size_t(team)];
    ShowFilters();
    if (m_ChatListStep == eListStep::END) ShowLog();
}
