#pragma once
// The battle's log: lines with a clock time, shown by the guild battle's chat panel.
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"
#include "engine/base/TextArg.h"
#include "framework/util/OfPlayer.h"

ENUM(EnNetWSCmdLogType, バッファに追加, 文字列取得);

class NetWSCmdLogManager {
public:
    struct NetWSCmdLog {
        int32_t Team;  // GvGChatLayoutForm::eTeam
        std::string Log;
    };
    static void AddLog(int32_t team, std::string log) { LogList.push_back({team, std::move(log)}); }
    static void ClearLogList() { LogList.clear(); }
    static void UpdateLog();  // to the chat panel, when there is one

    static DateTime GetLogTime(int64_t unixTime) { return DateTime::FromUnix(unixTime).ToLocal(); }
    static std::string GetLogTimeString(int64_t unixTime) { return GetLogTime(unixTime).ToText("HH:mm"); }

    // Each gives its line; with type 0 it is also added to the log.
    static std::string CreateEntryLog(int64_t time, int32_t team, const std::string& userName, int32_t type) {
        return Line(time, team, userName, 1624, {}, type);
    }
    static std::string CreateAttackLog(int64_t time, int32_t team, const std::string& attackerName,
                                       const std::string& defenderName, int32_t defeatNum, int32_t point, int32_t chain,
                                       int32_t type);
    static std::string CreateChanteTimeStartLog(int64_t time, int32_t team, const std::string& guildName,
                                                int32_t type) {
        return Line(time, team, guildName, 1622, {}, type);
    }
    static std::string CreateUseOugiLog(int64_t time, int32_t team, const std::string& userName, int32_t ougiId,
                                        int32_t ougiLv, int32_t type);
    static std::string CreateUseGoreiLog(int64_t time, int32_t team, const std::string& userName, int32_t ougiId,
                                         int32_t type);
    static std::string CreateKachikomiLog(int64_t time, int32_t team, const std::string& userName, int32_t point,
                                          int32_t type);
    static std::string CreateMissionCompleteLog(int64_t time, int32_t team, const std::string& guildName,
                                                int32_t ougiId, int32_t type);
    static std::string CreateMissionStartLog(int64_t time, int32_t team, const std::string& missionBody, int32_t type) {
        return Line(time, team, "", 1625, {missionBody}, type);
    }
    static std::string CreateGetGoreiCountLog(int64_t time, int32_t team, const std::string& guildName,
                                              int32_t /*chain*/, int32_t type) {
        return Line(time, team, guildName, 1504, {}, type);
    }
    static std::string CreateGetPointUpLog(int64_t time, int32_t team, const std::string& guildName, int32_t chain,
                                           int32_t type);

    static inline OfPlayer<std::vector<NetWSCmdLog>> LogList;

private:
    static std::string Line(int64_t time, int32_t team, const std::string& name, int32_t message, const TextArgs& args,
                            int32_t type);
};
