#pragma once
#include "engine/base/Base.h"

struct BtlEvent;

// The pieces of which the lines of a fight's log are made, and the files to which it goes: all of it, and an extract.
class BtlCalcDebugLog {
public:
    ENUM(eDebugBattleLogVerb, Invalid = -1, Request, Check, Fulfill, NotFulfill, Success, Failure, Outbreak, Activate,
         End, Dead, Lottery, Winning);
    ENUM(eDebugBattleLogLineLength, Invalid = -1, Short, Middle, Long, WaveStartAndEnd);
    ENUM(eDebugBattleLogLinePos, Invalid = -1, OverLine, MiddleLine, UnderLine);
    ENUM(BattleLogDetailKind, Invalid = -1, None, Simple, Detail);
    ENUM(BattleLogContentKind, Invalid = -1, None, Damage, Skill, Recovery, Effect, HeatAction, Dead);
    static constexpr int32_t DEBUG_BATTLE_LOG_TITLE_MAX_LENGTH = 32, DEBUG_BATTLE_LOG_VERB_MAX_LENGTH = 10;
    static constexpr char OUTPUT_BASE_NAME[] = "qeldBattleLog";

    static std::string GetLogVerb(int32_t verb);
    static std::string GetLogCharType(int32_t charaType);  // eCharaType
    static std::string GetLineLog(int32_t Linelength, int32_t LinePos);
    static int32_t GetBattleLogTitleLength(const std::string& titleLog);  // what it lacks to the full width
    static int32_t GetBattleLogVarbLength(const std::string& strVerb);

    static std::string nowFilePath();  // named after this moment
    static std::string nowFilePathOwn();
    static void InitOutputPath() { fileInfo = nowFilePath(); }
    static void OutputLog(const std::string& message) { Append(fileInfo, message); }
    static void InitOutputPath2();  // begins an extract, unless one is being written
    static void OutputLog2(const std::string& message) {
        if (createfile_flag) Append(fileInfo_Own, message);
    }
    static void StopWriteFileFlag() { createfile_flag = false; }

    static inline std::string fileInfo, fileInfo_Own;  // empty: none yet
    static inline bool createfile_flag = false;

private:
    static void Append(const std::string& path, const std::string& message);
};

// Hears what the fight resolves and makes lines of it, for whoever is to get them.
class BtlCalcDebug {
public:
    using Reader =
        std::function<void(const std::string& st1, int32_t detailKind, int32_t contentKind)>;  // the kinds above
    explicit BtlCalcDebug(Reader reader);
    ~BtlCalcDebug();
    BtlCalcDebug(const BtlCalcDebug&) = delete;
    void SetDebugLog(const std::string& st1, int32_t detailKind, int32_t contentKind) const {
        m_Reader(st1, detailKind, contentKind);
    }
    void ContOnGUICalcMain() {}
    void InitDebugCorpsData() {}
    void InitDebugGVGCorpsData() {}

private:
    void Hear(const BtlEvent& event) const;
    Reader m_Reader;
};
