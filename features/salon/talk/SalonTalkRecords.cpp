/*
 * Turns the rows of the talk tables into typed records. Each constructor picks its cells by the
 * column enums of its own struct, and Line gathers those of one spoken line where the columns
 * allow it. Questions and presents also build lists from runs of numbered columns, so the order of
 * the enums is part of the table format.
 */
#include "features/salon/talk/SalonTalkRecords.h"

#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace {
using Row = SalonTalkTable::Row;

// Its skin, motion and voice stand side by side.
SalonHostessReaction Line(const Row& row, int32_t skin, int32_t text) {
    // Only the skin's column is passed: IN_SKIN is column 2, so the motion is read from 3 and the
    // voice from 4.
    return {.m_Skin = row[skin], .m_Motion = row[skin + 1], .m_Text = row.Text(text), .m_Voice = row[skin + 2]};
}
}  // namespace

// The names cross over here: the MISS columns fill m_Retire, while m_Miss comes from the FAILURE
// columns.
SalonHostessTalkData::SalonHostessTalkData(const Row& row)
    : m_HostessId(row[eInt::HOSTESS_ID]),
      m_Rank(row[eInt::RANK]),
      m_In(Line(row, eInt::IN_SKIN, eStr::IN_TALK)),
      m_Out(Line(row, eInt::OUT_SKIN, eStr::OUT_TALK)),
      m_Order(Line(row, eInt::ORDER_SKIN, eStr::ORDER_TALK)),
      m_Retire(Line(row, eInt::MISS_SKIN, eStr::MISS_TALK)),
      m_Intimacy(Line(row, eInt::SUCCESS_SKIN, eStr::SUCCESS_TALK)),
      m_Miss(Line(row, eInt::FAILURE_SKIN, eStr::FAILURE_TALK)) {}

SalonHostessTalkSpData::SalonHostessTalkSpData(const Row& row)
    : m_HostessId(row[eInt::HOSTESS_ID]),
      m_Rank(row[eInt::RANK]),
      m_Level(row[eInt::LEVEL]),
      m_Talk(Line(row, eInt::SKIN, eStr::TALK)) {
    m_Talk.m_TalkCastName = row.Text(eStr::NAME);
}

SalonHostessTalkBeforeData::SalonHostessTalkBeforeData(const Row& row)
    : m_HostessId(row[eInt::HOSTESS_ID]), m_TalkNo(row[eInt::TALK_NO]), m_Talk(Line(row, eInt::SKIN, eStr::TALK)) {
    // Line leaves these three at their defaults; without m_SelectNo, a line meant for after an
    // answer would count as one said before it.
    m_Talk.m_TalkCastName = row.Text(eStr::NAME);
    m_Talk.m_SelectNo = row[eInt::SELECT_NO];
    m_Talk.m_EffectTiming = row[eInt::TIMMING];
}

SalonCallnameData::SalonCallnameData(const Row& row)
    : hostessid(row[eInt::HOSTESS_ID]), rank(row[eInt::RANK]), callname(row.Text(eStr::NAME)) {}

SalonOwnerTalkData::SalonOwnerTalkData(const Row& row)
    : m_Rank(row[eInt::RANK]), m_Talk(Line(row, eInt::SKIN, eStr::TALK)) {}

SalonHostessSelectData::SalonHostessSelectData(const Row& row)
    : m_HostessId(row[eInt::HOSTESS_ID]),
      m_Rank(row[eInt::RANK]),
      m_Set(row[eInt::SET_NO]),
      m_TalkNo(row[eInt::TALK_NO]),
      m_GroupNo(row[eInt::ORDER_NO]),
      m_PreTalkRatio(row[eInt::PRE_TALK_RATIO]),
      m_PreTalkNo(row[eInt::PRE_TALK_NO]),
      m_TimeLimit(row[eInt::TIME]),
      m_Question{.m_Skin = row[eInt::SKIN],
                 .m_Motion = row[eInt::MOTION],
                 .m_Text = row.Text(eStr::QUESTION),
                 .m_Voice = row[eInt::VOICE]} {
    // One id indexes both runs, so POINT_1 to POINT_3 and ANS_1 to ANS_3 must each stay adjacent
    // and in the same order.
    for (int32_t id = 0; id < 3; ++id)
        m_AnswerList.push_back({id, row[eInt::POINT_1 + id], row.Text(eStr::ANS_1 + id)});
    // Being late has points but no text. It goes last so that the places 0 to 2 still equal the
    // ids, which GradeOf relies on.
    m_AnswerList.push_back({3, row[eInt::POINT_TIMEUP], {}});
}

// Read cell by cell, not through Line, because MOOD and EFFECT stand between MOTION and VOICE.
SalonOrderData::SalonOrderData(const Row& row)
    : m_No(row[eInt::ORDER_ID]),
      m_Price(row[eInt::AMOUNTS]),
      m_GroupNo(row[eInt::GROUP]),
      m_EffType(row[eInt::EFFECT]),
      m_MenuName(row.Text(eStr::MENU)),
      m_Reaction{.m_Skin = row[eInt::SKIN],
                 .m_Motion = row[eInt::MOTION],
                 .m_Text = row.Text(eStr::TALK),
                 .m_Voice = row[eInt::VOICE],
                 .m_Point = row[eInt::MOOD]} {}

SalonHostessPresentSelectData::SalonHostessPresentSelectData(const Row& row)
    : m_HostessId(row[eInt::HOSTESS_ID]),
      m_TalkNo(row[eInt::TALK_ID]),
      m_Talk(Line(row, eInt::SKIN, eStr::QUESTION)),
      m_Timelimit(row[eInt::TIME]),
      m_TimeupPoint(row[eInt::POINT_TIME_UP]) {
    // Each of the five cells lists item ids between commas, and the cell's number becomes the
    // Pattern: the first is EXCELLENT, the fifth BAD. Items the player does not own are left out.
    for (int32_t answer = 0; answer < 5; ++answer)
        for (auto& word : Split(row.Text(eStr::ANS_1 + answer), ','))
            if (const int32_t item = ParseInt(word, -1); GameUser::GetOwnerItemNumFromDbId(item) > 0)
                m_PreDataInfoList.push_back({answer, item, row[eInt::POINT_1 + answer]});
    // Stable, so an item listed under two answers keeps them in the order of their patterns.
    std::ranges::stable_sort(m_PreDataInfoList, {}, &SalonPresentDataInfo::ItemId);
}
