#include "features/gvg/NetWSCmdLogManager.h"

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GvGBtlStateContext.h"

namespace {
std::string OugiName(int32_t id) {
    auto* ougi = GameParam::GetOugi(id);
    return ougi ? ougi->GetName() : "";
}
}  // namespace

std::string NetWSCmdLogManager::Line(int64_t time, int32_t team, const std::string& name, int32_t message,
                                     const TextArgs& args, int32_t type) {
    std::string line = "[" + GetLogTimeString(time) + "]" + name + ":\r\n" + GameMessage::GetComMes(message, args);
    if (type == EnNetWSCmdLogType::バッファに追加) AddLog(team, line);
    return line;
}

std::string NetWSCmdLogManager::CreateAttackLog(int64_t time, int32_t team, const std::string& attackerName,
                                                const std::string& defenderName, int32_t defeatNum, int32_t point,
                                                int32_t chain, int32_t type) {
    return Line(time, team, attackerName, 1618, {defenderName, defeatNum, ToTextGrouped(point), chain}, type);
}

std::string NetWSCmdLogManager::CreateUseOugiLog(int64_t time, int32_t team, const std::string& userName,
                                                 int32_t ougiId, int32_t ougiLv, int32_t type) {
    return Line(time, team, userName, 1619, {OugiName(ougiId), ougiLv}, type);
}

std::string NetWSCmdLogManager::CreateUseGoreiLog(int64_t time, int32_t team, const std::string& userName,
                                                  int32_t ougiId, int32_t type) {
    return Line(time, team, userName, 1620, {OugiName(ougiId)}, type);
}

std::string NetWSCmdLogManager::CreateKachikomiLog(int64_t time, int32_t team, const std::string& userName,
                                                   int32_t point, int32_t type) {
    return Line(time, team, userName, 1623, {ToTextGrouped(point)}, type);
}

std::string NetWSCmdLogManager::CreateMissionCompleteLog(int64_t time, int32_t team, const std::string& guildName,
                                                         int32_t ougiId, int32_t type) {
    auto* ougi = GameParam::GetOugi(ougiId);
    return Line(time, team, guildName, 1621, {ougi ? ougi->GetContent(1) : ""}, type);
}

std::string NetWSCmdLogManager::CreateGetPointUpLog(int64_t time, int32_t team, const std::string& guildName,
                                                    int32_t chain, int32_t type) {
    const auto& table = GvGBtlStateContext::m_SystemComboRateTable;
    if (table.empty()) return {};
    GvGBtlStateContext::ComboRate reached{0, 0};
    for (const auto& step : table)
        if (step.COUNT <= chain) reached = step;
    return Line(time, team, guildName, 1627, {reached.COUNT, reached.RATE}, type);
}

void NetWSCmdLogManager::UpdateLog() {
    for (auto& line : std::exchange(LogList, {}))
        if (auto* chat = MenuGvGChat::Instance()) chat->AddGvGBattleLogData(line.Log, line.Team);
}
