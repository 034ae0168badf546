#include "features/gvg/GameNetWSCmdManager.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "framework/sys/DebugGui.h"
#include "net/GameAddress.h"
#include "net/GameNetPostBase.h"
#include "net/web/WebRequestManager.h"
#include "net/web/WebSocketExtention.h"

using State = GvGBtlStateContext;

bool GameNetWSCmdBase::IsAllDefenderDefeated(const GvG::sAttackResultGuild& guild) {
    const auto* player = guild.PLAYER_STATE();
    return !player || std::ranges::none_of(player->UNIT_STATUS,
                                           [](auto& unit) { return unit.IS_ATTACKER <= 0 && unit.HP_NOW > 0; });
}

std::string GameNetWSCmdBase::SessionId() { return GameNetPostBase::SessionId().value_or(""); }

void GameNetWSCmdBase::TellUnreadable(const std::string& command, const std::string& why) {
    constexpr int32_t UNREADABLE = -19003;
    LogWarning("guild battle: a message " + command + " cannot be used: " + why);
    if (auto* state = State::Instance()) state->SetGvGGetInfoState(State::eGvGGetInfoState::ERROR_OTHER);
    MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle(
        {"NONE", UNREADABLE, GameMessage::GetComMes(common_GuildBattleUnreadable) + " No.2"});
}

GameNetWSCmdBase* NetWSCmdReceiverList::GetReceiver(const std::string& name) {
    if (LIST.empty()) LIST = All();
    auto found = LIST.find(name);
    return found == LIST.end() ? nullptr : found->second.get();
}

void GameNetWSCmdManager::Initialize(int64_t userId, int64_t guildId) {
    m_IsBlock = false;
    if (m_IsOffline) return;
    auto* state = State::Instance();
    std::string url = GameAddress::GetWSServerAddress(), match = ToTextPadded(state ? state->MatchID : 0, 2);
    for (size_t at; (at = url.find("{%0}")) != url.npos;) url.replace(at, 4, match);
    url += ToText(userId) + "/" + ToText(guildId) + "/" + GameNetPostBase::SessionId().value_or("");
    m_WebSocketExt = WebRequestManager::Instance()->WebSocketExt;
    m_WebSocketExt->Connect(url);
    m_WebSocketExt->OnRecvMessage = [self = Ref<GameNetWSCmdManager>(this)](const std::string& msg) {
        if (self) self->OnRecvMessage(msg);
    };
}

bool GameNetWSCmdManager::IsInitialized() const {
    return m_IsOffline || (m_WebSocketExt && m_WebSocketExt->IsConnected());
}

bool GameNetWSCmdManager::IsFaildInitialize() const {
    return !m_IsOffline && m_WebSocketExt && m_WebSocketExt->IsFaildConnect();
}

void GameNetWSCmdManager::Uninitialize() {
    if (!m_WebSocketExt) return;
    m_WebSocketExt->OnRecvMessage = nullptr;
    m_WebSocketExt->Disconnect();
    m_WebSocketExt = nullptr;
}

void GameNetWSCmdManager::OnRecvMessage(const std::string& msg) {
    constexpr size_t SHORTEST_WITHOUT_COMMAND = 32;
    std::string name(JsonMemberText(msg, "command"));
    std::erase(name, '"');
    if (name.empty() || name == "null") {
        if (msg.size() < SHORTEST_WITHOUT_COMMAND) return;
        State::m_IsLoading = false;
        name = GvG::COMMON_ONLY::COMMAND;
    }
    auto* receiver = NetWSCmdReceiverList::GetReceiver(name);
    if (!receiver) {
        LogWarning("guild battle: nobody takes messages " + name);
        return;
    }
    // What names no command is an error, which the player has to hear of also while the screen loads.
    if (m_CommandFilter.empty() || name == GvG::COMMON_ONLY::COMMAND || std::ranges::count(m_CommandFilter, name))
        receiver->Recv(msg);
    else
        m_FilteredMsg.push_back(msg);
}

void GameNetWSCmdManager::ClearCommandFilter(bool isProcFilteredMsg) {
    m_CommandFilter.clear();
    for (const std::string& msg : std::exchange(m_FilteredMsg, {}))
        if (isProcFilteredMsg) OnRecvMessage(msg);
}

void GameNetWSCmdManager::Send(GameNetWSCmdBase& command) {
    if (m_IsOffline)
        command.SendOffline();
    else if (m_WebSocketExt)
        m_WebSocketExt->Send(command.CreateSendParam());
}

// --- For developers

void GameNetWSCmdManager::RecvMessageTest() {
    using namespace GvG;
    constexpr int32_t UNITS = 5, RIVAL = 2, ATTACKERS = 789000, DEFENDERS = 987000, HP = 1000;
    STRIKE_BEGIN::ParamaterRecv sample;
    sample.em = "成功";
    sample.ACHIEVE_TIME.resize(3);
    sample.ACHIEVE.assign(2, {std::vector<sAchieveProgressCount>(3)});
    sample.RIVAL_POST = 1;
    for (int32_t team : {0, 1}) {
        sPlayerStatus player;
        player.USER_ID = team == 0 ? GameUser::UserId() : RIVAL;
        sUnitData1 line{team, {}};
        for (int32_t i = 0; i < 2 * UNITS; ++i) player.UNIT_STATUS.push_back({i + 1, i + 1, HP, HP, i < UNITS, 1});
        for (int32_t i = 0; i < UNITS; ++i) {
            line.UNIT_POS.push_back({.ID = (team ? DEFENDERS : ATTACKERS) + i, .CHARA_ID = i + 1, .LEVEL = 1});
            line.UNIT_POS.back().HP_NOW = HP;
        }
        sample.SET_UNIT_DATA_1.push_back(std::move(line));
        sample.SET_UNIT_DATA_2.push_back({team, std::vector<sUnitSkillInfo>(UNITS)});
        sample.SET_UNIT_DATA_3.push_back({team, 1, 0, 1, {}});
        sample.GUILD_LIST.emplace_back().PLAYER_STATE_LIST.push_back(std::move(player));
    }
    for (int64_t card = 1; card <= UNITS; ++card) sample.OFFENSE_UNIT_LIST.push_back({card});
    std::string text = WriteJson(sample);
    // The server may name the command last.
    const std::string name = R"("command":"")";
    text.erase(text.find(name), name.size() + 1);
    text.back() = ',';
    OnRecvMessage(text + R"("command":"STRIKE_BEGIN"})");
}

std::string CmdWatcher::Text(int32_t no) const {
    const auto seconds = static_cast<int64_t>((State::GetNow() - SendTime).TotalSeconds());
    return "No:" + ToText(no) + " " + SendCommand + "\r\n" + SendTime.ToText("yyyy/MM/dd HH:mm:ss") + ", " +
           ToTextPadded(seconds / 3600, 2) + ":" + ToTextPadded(seconds / 60 % 60, 2) + ":" +
           ToTextPadded(seconds % 60, 2);
}
void CmdWatcher::ShowDebugInfo(int32_t debugNo) const {
    ImmediateGui::Box(GUIUtil::PercentageRect(30, 30 + 12 * static_cast<float>(debugNo), 30, 12), Text(debugNo));
}
