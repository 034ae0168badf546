#include "features/legion/LegionDramaMgr.h"

#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "features/legion/LegionMgr.h"

TEST(LegionDramaMgr, PicksALineWhoseConditionsHold) {
    using Kind = LegionDramaMgr::eKind;
    auto line = [](int32_t id, int32_t kind, int32_t condition, int32_t from, int32_t to, int32_t weight) {
        LegionParamTalk talk{};
        talk.m_Id = id, talk.m_LegionId = 2, talk.m_Kind = kind, talk.m_Weight = weight;
        talk.m_PositionLimitMin = id == 5 ? 0 : 1, talk.m_PositionLimitMax = 9;
        talk.m_ConditionKind = condition, talk.m_ConditionValue1 = from, talk.m_ConditionValue2 = to;
        return talk;
    };
    GameParam::ParamLegionTalkBuf() = {line(1, eLegionTalkKind::LEGION_ENTRY, Kind::NONE, 0, 0, 1),
                                       line(2, eLegionTalkKind::AFTER_PTPAY, Kind::PTPAY_PT, 100, 199, 1),
                                       line(3, eLegionTalkKind::AFTER_PTPAY, Kind::PTPAY_PT, 200, 299, 1),
                                       line(4, eLegionTalkKind::AFTER_PTPAY, Kind::PTPAY_PT, 200, 299, 0),
                                       line(5, eLegionTalkKind::RANK_UP, Kind::RANKING, 3, 3, 1)};
    GameUser::m_LegionId = 2;
    LegionDramaMgr::Release();
    auto id = [](int32_t kind) { return LegionDramaMgr::Instance()->GetTalkData(kind)->m_Id; };
    for (auto [points, expected] : {std::pair{99, 1}, {100, 2}, {199, 2}, {200, 3}}) {
        LegionDramaMgr::Instance()->m_PayPt = points;
        EXPECT_EQ(id(eLegionTalkKind::AFTER_PTPAY), expected) << points;
    }
    LegionDramaMgr::Instance()->m_FeverRank = 3;
    LegionDramaMgr::Instance()->m_FirstJoin = true;
    EXPECT_EQ(id(eLegionTalkKind::RANK_UP), 5);
    EXPECT_EQ(id(eLegionTalkKind::RANK_UP), 1);  // the rank counted once

    // What the server adds is heard at the entry only.
    NetLegionGetLegionInfo::DecodeData info;
    info.spTalkList.resize(2);
    info.spTalkList[0].talkId = 8, info.spTalkList[0].talkKind = eLegionTalkKind::RANK_UP;
    info.spTalkList[1].talkId = 9, info.spTalkList[1].talkKind = eLegionTalkKind::ENTRY_TOP;
    for (auto& talk : info.spTalkList) talk.priority = 1, talk.loveLvLimitMax = 9;
    LegionMgr::SetNetGetLegionInfo(info);
    EXPECT_EQ(id(eLegionTalkKind::RANK_UP), 1);
    EXPECT_EQ(id(eLegionTalkKind::ENTRY_TOP), 9);

    GameUser::m_LegionId = 0;
    LegionDramaMgr::Release();
    EXPECT_FALSE(LegionDramaMgr::Instance()->GetTalkData(eLegionTalkKind::ENTRY_TOP));
    LegionDramaMgr::Release();
    GameParam::ParamLegionTalkBuf().clear();
}
