#pragma once
#include "battle/GameBattle.h"
#include "net/commands/Area.h"
#include "net/commands/Challenge.h"
#include "net/commands/Quest.h"

class CipherRijndael;

// Short texts in the cache folder, a line each.
class GameOutputFile {
public:
    static bool ContOutputFileSave(const std::string& file_name, const std::string& data);
    static std::optional<std::string> ContOutputFileLoad(const std::string& file_name);
    static void ContOutputFileDelete(const std::string& file_name);
};

// The file from which a battle goes on that the end of the program has cut off: what the server said at its start and
// what the menus had handed over.
class SusDataMain {
public:
    ENUM(eDataType, QUEST, TROUBLE, NUM);
    static constexpr const char *QUEST_ID = "[Q06]", *TROUBLE_ID = "[T04]", *TROUBLE_AREA_ID = "AREAID",
                                *FILE_NAME = "susfile";
    static inline std::string Password = "qeldsus";  // a build setting

    // `dt1`: the "param" object of the battle's start reply.
    static void ContSusDataSaveQuest(const std::string& dt1);
    static void ContSusDataSaveTrouble(const std::string& dt1, int32_t area_id);
    static bool ChkSusData();           // one is stored that can go on; another is deleted
    static void ContSusDataSetParam();  // hands the checked one to the battle
    static void ContSusDataSetCancel();
    static void ContSusDataDelete();
    // Each frame of a fight: whatever the server is asked meanwhile, and also when that answer gets lost, it can go on.
    static void ContSusDataFollow();
    static void ContSusDataReport();  // before a victory is reported: once the server has it, the fight is over
    // Takes over the sequence number of a newer reply: of the resumed start, of a continue or of the battle's end.
    static void ContSusDataConvertNew(const GameNetReceiveBase* dat, const GameNetReceiveBase* dat2 = nullptr,
                                      const GameNetReceiveBase* dat3 = nullptr);

    static inline std::shared_ptr<NetQuestStartQuestBattle::DecodeData> m_NetStartQuest;
    static inline std::shared_ptr<NetAreaStartTroubleBattle::DecodeData> m_NetStartTrouble;
    static inline std::shared_ptr<NetChallengeStartChalBattle::DecodeData> m_NetStartDungeon;  // none is ever stored
    static inline std::optional<GameBattle::QuestParamData> m_Quest;
    static inline std::optional<GameBattle::FriendParamData> m_Friend;
    static inline std::optional<std::string> m_ResData;
    static inline int32_t m_TroubleAreaId = 0;
    static inline eDataType m_DataType = eDataType::NUM;

private:
    static const CipherRijndael& Cipher();
    static void Save(std::string text);
    static void TakeNumber(const std::string& number, bool continued = false);
    static bool ReadQuest(std::string text);
    static bool ReadTrouble(std::string text);
    static inline int64_t m_Followed = -1;  // the last number that the file took over; -1: it follows no more
};
