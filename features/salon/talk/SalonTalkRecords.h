#pragma once
#include "features/salon/talk/SalonTalkTable.h"

// What hostesses say and ask, one class a table. Each names its table's columns and is made from a row.

// One line: how she looks, what she does and what is said.
struct SalonHostessReaction {
    int32_t m_Skin = 0, m_Motion = 0;
    std::string m_Text;
    int32_t m_Voice = -1;
    std::string m_TalkCastName;   // the speaker; empty: she herself
    int32_t m_SelectNo = 0;       // the answer or the present after which it is said; 0: before
    int32_t m_EffectTiming = -1;  // above 0: with this line it shows how good the answer was
    int32_t m_Point = 0;
};

// The fixed talks of a hostess at one rank.
struct SalonHostessTalkData {
    ENUM(eNormalTalkDataInt, HOSTESS_ID, RANK, IN_SKIN, IN_MOTION, IN_VOICE, MISS_SKIN, MISS_MOTION, MISS_VOICE,
         ORDER_SKIN, ORDER_MOTION, ORDER_VOICE, SUCCESS_SKIN, SUCCESS_MOTION, SUCCESS_VOICE, FAILURE_SKIN,
         FAILURE_MOTION, FAILURE_VOICE, OUT_SKIN, OUT_MOTION, OUT_VOICE, NUM);
    ENUM(eNormalTalkDataStr, IN_TALK, MISS_TALK, ORDER_TALK, SUCCESS_TALK, FAILURE_TALK, OUT_TALK, NUM);
    using eInt = eNormalTalkDataInt;
    using eStr = eNormalTalkDataStr;
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    explicit SalonHostessTalkData(const SalonTalkTable::Row& row);

    int32_t m_HostessId, m_Rank;
    SalonHostessReaction m_In, m_Out;         // her greeting and her farewell
    SalonHostessReaction m_Order;             // with a drink
    SalonHostessReaction m_Retire;            // she leaves: her mood has gone
    SalonHostessReaction m_Intimacy, m_Miss;  // the result: intimacy rose, or did not
};

// A line of a special talk: level 0 for a first designation, else after that level was reached.
struct SalonHostessTalkSpData {
    ENUM(eSpecialTalkDataInt, HOSTESS_ID, RANK, LEVEL, SKIN, MOTION, VOICE, NUM);
    ENUM(eSpecialTalkDataStr, NAME, TALK, NUM);
    using eInt = eSpecialTalkDataInt;
    using eStr = eSpecialTalkDataStr;
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    explicit SalonHostessTalkSpData(const SalonTalkTable::Row& row);

    int32_t m_HostessId, m_Rank, m_Level;
    SalonHostessReaction m_Talk;
};

// A line before or after a question or a present.
struct SalonHostessTalkBeforeData {
    ENUM(eBeforeTalkDataInt, HOSTESS_ID, TALK_NO, SELECT_NO, SKIN, MOTION, VOICE, TIMMING, NUM);
    ENUM(eBeforeTalkDataStr, NAME, TALK, NUM);
    using eInt = eBeforeTalkDataInt;
    using eStr = eBeforeTalkDataStr;
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    explicit SalonHostessTalkBeforeData(const SalonTalkTable::Row& row);

    int32_t m_HostessId, m_TalkNo;
    SalonHostessReaction m_Talk;
};
struct SalonHostessPresentBeforeData : SalonHostessTalkBeforeData {
    using SalonHostessTalkBeforeData::SalonHostessTalkBeforeData;
};

// What she calls the player's character.
struct SalonCallnameData {
    ENUM(eInt, HOSTESS_ID, RANK, NUM);
    ENUM(eStr, NAME, NUM);
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    explicit SalonCallnameData(const SalonTalkTable::Row& row);

    int32_t hostessid, rank;
    std::string callname;
};

// A line of the salon's owner.
struct SalonOwnerTalkData {
    ENUM(eOwnerTalkDataInt, RANK, SKIN, MOTION, VOICE, NUM);
    ENUM(eOwnerTalkDataStr, TALK, NUM);
    using eInt = eOwnerTalkDataInt;
    using eStr = eOwnerTalkDataStr;
    static constexpr int32_t HOSTESS_ID = -1;  // every row
    explicit SalonOwnerTalkData(const SalonTalkTable::Row& row);

    int32_t m_Rank;
    SalonHostessReaction m_Talk;
};

struct SalonHostessAnswerData {
    int32_t m_Id;     // 0 to 2; 3: no answer in time
    int32_t m_Point;  // of mood
    std::string m_Text;
};

// A question.
struct SalonHostessSelectData {
    ENUM(eSelectTalkDataInt, HOSTESS_ID, RANK, SET_NO, TALK_NO, PRE_TALK_RATIO, PRE_TALK_NO, SKIN, MOTION, POINT_1,
         POINT_2, POINT_3, POINT_TIMEUP, ORDER_NO, TIME, VOICE, NUM);
    ENUM(eSelectTalkDataStr, QUESTION, ANS_1, ANS_2, ANS_3, NUM);
    using eInt = eSelectTalkDataInt;
    using eStr = eSelectTalkDataStr;
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    static constexpr int32_t TIMEUP = 4;  // of m_UserSelectNo
    explicit SalonHostessSelectData(const SalonTalkTable::Row& row);

    int32_t m_HostessId, m_Rank, m_Set, m_TalkNo;
    int32_t m_GroupNo;                    // of the drinks offered with it
    int32_t m_PreTalkRatio, m_PreTalkNo;  // how likely a present follows, in percent, and its talk
    int32_t m_TimeLimit;                  // in ticks
    SalonHostessReaction m_Question;
    std::vector<SalonHostessAnswerData> m_AnswerList;
    int32_t m_UserSelectNo = -1;  // 1 to 3, or TIMEUP
};

// A drink.
struct SalonOrderData {
    ENUM(eOrderTalkDataInt, ORDER_ID, AMOUNTS, GROUP, SKIN, MOTION, MOOD, EFFECT, VOICE, NUM);
    ENUM(eOrderTalkDataStr, MENU, TALK, NUM);
    using eInt = eOrderTalkDataInt;
    using eStr = eOrderTalkDataStr;
    static constexpr int32_t HOSTESS_ID = -1;
    explicit SalonOrderData(const SalonTalkTable::Row& row);

    int32_t m_No, m_Price, m_GroupNo;
    int32_t m_EffType;  // SalonDefine::eOrderEffect
    std::string m_MenuName;
    SalonHostessReaction m_Reaction;  // m_Point: the effect's value
};

// A present on offer, or what came of the choice.
struct SalonPresentDataInfo {
    ENUM(ePATTERN, EXCELLENT, SUCCESS_1, SUCCESS_2, SUCCESS_3, BAD, TIMEUP, CANCEL, NUM);
    int32_t Pattern = ePATTERN::CANCEL;
    int32_t ItemId = -1;
    int32_t Point = 0;  // of mood
};

// The choice of a present.
struct SalonHostessPresentSelectData {
    ENUM(ePresentSelectTalkDataInt, HOSTESS_ID, TALK_ID, SKIN, MOTION, VOICE, POINT_1, POINT_2, POINT_3, POINT_4,
         POINT_5, POINT_TIME_UP, TIME, NUM);
    ENUM(ePresentSelectTalkDataStr, QUESTION, ANS_1, ANS_2, ANS_3, ANS_4, ANS_5, NUM);
    using eInt = ePresentSelectTalkDataInt;
    using eStr = ePresentSelectTalkDataStr;
    static constexpr int32_t HOSTESS_ID = eInt::HOSTESS_ID;
    explicit SalonHostessPresentSelectData(const SalonTalkTable::Row& row);

    int32_t m_HostessId, m_TalkNo;
    std::vector<SalonPresentDataInfo> m_PreDataInfoList;  // what the player has of it, by item
    SalonHostessReaction m_Talk;                          // the question
    int32_t m_Timelimit, m_TimeupPoint;
};
