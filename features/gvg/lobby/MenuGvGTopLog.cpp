#include "features/gvg/lobby/MenuGvGTopLog.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/guild/GuildRequests.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/MessageBank.h"
#include "game/UtilGame.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"

using Btn = eUiBtnType_;
using Type = GvGLog::LOG_TYPE;

// --- What somebody has done

void MenuGvGTopLogCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_gvg_top/sub_m_gvg_top_log_layout_root");
    m_ELayout = CreateUi("Layout/m_gvg_top/sub_m_gvg_top_log_e_layout_root");
}
bool MenuGvGTopLogCell::IsReady() { return UiScrollCell::IsReady() && m_ELayout->ChkInitLayout(); }
void MenuGvGTopLogCell::Release() {
    UtilGame::SafeRelease(m_ELayout);
    UiScrollCell::Release();
}
void MenuGvGTopLogCell::Hide() {
    UiScrollCell::Hide();
    if (m_ELayout) m_ELayout->SetActive(false);
}
Vec2 MenuGvGTopLogCell::GetSize() { return UiScrollCell::GetSize() + Vec2{0, 5}; }
void MenuGvGTopLogCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    scrollSupport->AddView(m_ELayout->Root(), offsetX, offsetY);
}

namespace {
// Two lines, or one that is a little larger.
std::string Lines(const std::string& first, const std::string& second) {
    return "<size=22>" + first + "\n" + second + "</size>";
}
std::string Line(const std::string& text) { return "<size=24>" + text + "</size>"; }

std::string TextOf(const GvGLog::Log& log) {
    const auto* ougi = GameParam::GetOugiFromDataIdOrNull(log.secretSkillId);
    const std::string name = ougi ? ougi->m_Name : "", points = UtilGame::GetNumberMsgComma(log.point);
    switch (log.type) {
        case Type::ATTACK:
            return Lines(ComMes(common_GvGTopLogMsg_Attack01, {log.enemyUserName, log.defeat}),
                         ComMes(common_GvGTopLogMsg_Attack02, {points, log.combo}));
        case Type::OUGI:
            return Line(ComMes(common_GvGLogMsg002, {name, log.secretSkillLevel}));
        case Type::GOREI:
            return Line(ComMes(common_GvGLogMsg003, {name}));
        case Type::G_MISSION:
            return Lines(ComMes(common_GvGTopLogMsg_G_Mission), ougi ? ougi->GetContent(log.secretSkillLevel) : "");
        case Type::BOSS_CHANCE:
            return Line(ComMes(common_GvGTopLogMsg_Boss_Chance));
        case Type::BOSS_RAID:
            return Lines(ComMes(common_GvGTopLogMsg_Kachikomi01), ComMes(common_GvGTopLogMsg_Kachikomi02, {points}));
        case Type::JOIN:
            return Line(ComMes(common_GvGLogMsg007));
        case Type::G_MISSION_OCCUR: {
            const auto* task = GameParam::GetGvGRoundEffect(log.roundEffectId);
            return Lines(ComMes(common_GvGTopLogMsg_G_Mission_Occur),
                         task ? MessageBank::AddMessageSubstitution(task->m_Name, {log.achievement}) : "");
        }
        case Type::GOREI_GET:
            return "<size=22>" + ComMes(common_GvGTopLogMsg_Gorei_Get) + "</size>";
        case Type::POINT_UP:
            return Lines(ComMes(common_GvGTopLogMsg_Chanin, {log.combo}),
                         ComMes(common_GvGTopLogMsg_Point_Up, {log.achievement}));
        default:
            return {};
    }
}
bool IsOfGuild(int32_t type) {  // and not of one player
    return type == Type::G_MISSION || type == Type::BOSS_CHANCE || type == Type::GOREI_GET || type == Type::POINT_UP;
}
}  // namespace

void MenuGvGTopLogCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& entry = *item.Get<Entry>();
    const auto& log = *entry.log;
    const bool own = log.guildId == entry.ownGuild || log.type == Type::G_MISSION_OCCUR;
    const DateTime at = DateTimeExtension::isDefaultValue(log.exeDt) ? DateTime() : log.exeDt;
    m_UiObject->SetActive(own);
    m_ELayout->SetActive(!own);
    auto& ui = own ? *m_UiObject : *m_ELayout;
    ui.SetText(0, ComMes(common_GvGTopLogTime, {at.Hour(), ToTextPadded(at.Minute(), 2)}));
    ui.SetText(1, log.type == Type::G_MISSION_OCCUR ? ""
                  : !IsOfGuild(log.type)            ? log.userName
                  : own                             ? *entry.ownName
                                                    : *entry.enemyName);
    ui.SetText(2, TextOf(log));
    UpdateOffset(scrollRect, offsetX, offsetY);
    UpdateOffset(scrollRect, m_ELayout->Root(), offsetX, offsetY);
}

// --- The pages

void MenuGvGTopLog::Request(int32_t page) {
    if (m_Of.IsTournament())
        Send<NetDisputeGetTournamentResultLog>({m_Of.GuildId, m_Of.ScheduleId, m_Of.RoomId, page}, page);
    else
        Send<NetDisputeGetDisputeResultLog>({m_Of.YMD, static_cast<int16_t>(m_Of.Round), page}, page);
}
// The first page comes before there is a window.
template <class C>
void MenuGvGTopLog::Send(typename C::Keys keys, int32_t page) {
    auto end = Late(this, [this, page](const typename C::DecodeData* reply, int32_t code) { Take(page, reply, code); });
    if (IsOpen()) return GuildRequest<C>(std::move(keys), end);
    auto com = ComCreate<GuildRequestCom<C>>();
    com->m_Param = std::move(keys);
    com->ComEndFunc = end;
}
template <class Reply>
void MenuGvGTopLog::Take(int32_t page, const Reply* reply, int32_t code) {
    if (!reply) {
        m_LeftGuild = code == eRefusal::NO_GUILD;
        return Close();
    }
    if (m_GvGLog.PageList.empty()) m_GvGLog.StartDt = reply->startDt, m_GvGLog.PageMax = std::max(reply->pageMax, 1);
    if constexpr (requires { reply->round; })
        m_GvGLog.Round = reply->round;
    else
        m_GvGLog.Round = m_Of.Round;
    m_GvGLog.PageList[page] = reply->resultLogList;
    if (IsOpen()) ShowPage(page);
}

void MenuGvGTopLog::ComInsert() { Request(1); }
void MenuGvGTopLog::FormInsert() {
    if (GameSceneBase::ChkErrorAccess()) return;
    if (!m_GvGLog.PageList.empty()) return GvGWindow::FormInsert();
    Ptr<MenuGvGTopLog> held = this;
    MenuMan::MenuStackPop(m_Stack);
    Closed();
}

void MenuGvGTopLog::InitLayout() {
    const auto& state = *GvGBtlStateContext::CreateInstance();
    m_PlayerGuildId = m_Of.IsTournament() ? m_Of.GuildId : state.GuildInfoList[0].GuildId;
    if (m_Of.GuildName.empty()) m_Of.GuildName = state.GuildInfoList[0].Name;
    const DateTime day = m_GvGLog.StartDt;
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_GvGTopLogTitle));
    ui.SetText(1, ComMes(common_GvGTopLogDate, {day.Year(), day.Month(), day.Day(), m_GvGLog.Round}));
    ui.SetText(3, Page().empty() ? ComMes(common_GvGTopBattleLogMessage001) : "");
    ui.SetText(4, ComMes(common_CWinHdText65));
    CreateList<MenuGvGTopLogCell>(9, 1, 6);
    ShowPage(1);
}

void MenuGvGTopLog::ShowPage(int32_t page) {
    m_PageNo = page;
    auto& ui = Ui();
    const int32_t after = m_GvGLog.PageMax - page;
    ui.SetText(2, page);
    ui.SetButtonForceOff(Btn::Btn00, page > 1);
    ui.SetButtonForceOff(Btn::Btn01, page > 10);
    ui.SetButtonForceOff(Btn::Btn02, after >= 1);
    ui.SetButtonForceOff(Btn::Btn03, after >= 10);
    SetItems(static_cast<int32_t>(Page().size()), [this](int32_t i) -> ScrollValue {
        return MenuGvGTopLogCell::Entry{&Page()[size_t(i)], &m_Of.GuildName, &m_Of.EnemyGuildName, m_PlayerGuildId};
    });
}

void MenuGvGTopLog::Pressed(eUiBtnType type) {
    static constexpr std::pair<Btn::Type, int32_t> STEPS[] = {
        {Btn::Btn00, -1}, {Btn::Btn01, -10}, {Btn::Btn02, 1}, {Btn::Btn03, 10}};
    for (auto [button, step] : STEPS) {
        if (type != button) continue;
        const int32_t page = std::clamp(m_PageNo + step, 1, m_GvGLog.PageMax);
        if (m_GvGLog.PageList.contains(page)) return ShowPage(page);
        return Request(page);
    }
}

void MenuGvGTopLog::Closed() {
    if (m_LeftGuild) SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD, {}, true);
}
