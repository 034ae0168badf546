#include "features/legion/LegionDramaMgr.h"

#include <algorithm>
#include <numeric>

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/player/GameUser.h"
#include "engine/base/Random.h"
#include "features/legion/LegionMgr.h"
#include "game/GameUpdate.h"

LegionDramaMgr::LegionDramaMgr() {
    if (GameUser::m_LegionId == 0) return;
    for (int32_t kind = 0; kind < eLegionTalkKind::NUM; kind++) m_TalkDataDic[kind] = GetTalkEntryList(kind);
}

LegionDramaMgr* LegionDramaMgr::Instance() {
    if (!m_Instance) m_Instance = New<LegionDramaMgr>();
    return m_Instance;
}

std::vector<LegionParamTalk> LegionDramaMgr::GetTalkEntryList(int32_t kind) {
    std::vector<LegionParamTalk> found;
    std::ranges::copy_if(GameParam::ParamLegionTalkBuf(), std::back_inserter(found), [&](const LegionParamTalk& talk) {
        return talk.m_LegionId == GameUser::m_LegionId && talk.m_Kind == kind;
    });
    return found;
}

void LegionDramaMgr::SetSpTalkList(const std::vector<SpTalkList>& list) {
    m_SpTalkList.clear();
    for (const auto& line : list) {
        auto& talk = m_SpTalkList.emplace_back();
        talk.m_Id = line.talkId, talk.m_LegionId = line.legionId, talk.m_Weight = line.priority;
        talk.m_Kind = line.talkKind;
        talk.m_PositionLimitMin = line.loveLvLimitMin, talk.m_PositionLimitMax = line.loveLvLimitMax;
        talk.m_ConditionKind = line.condKind;
        talk.m_ConditionValue1 = line.condValue1, talk.m_ConditionValue2 = line.condValue2;
        talk.m_Text = line.text, talk.m_MotionId = line.motionId, talk.m_SkinId = line.skinId;
        talk.m_VoiceId = line.voiceId;
    }
}

bool LegionDramaMgr::ChkCondition(const LegionParamTalk& talk) const {
    auto within = [&](int64_t value) { return talk.m_ConditionValue1 <= value && value <= talk.m_ConditionValue2; };
    switch (talk.m_ConditionKind) {
        case eKind::NONE:
            return true;
        case eKind::TIME:
            return within(GameUpdate::Instance()->Clock()->GetServerClock().Hour());
        case eKind::TASK:
            return !LegionMgr::TopLeaderAchieveCompleteFlag() && within(LegionMgr::LegionTaskCompleteNum());
        case eKind::LEGION_PT:
            return within(LegionMgr::PlayerFeverPoint());
        case eKind::LEGION_GAUGE:
            return within(GameUser::m_LegionFeverFlag ? 100 : LegionMgr::LegionFeverGauge());
        case eKind::PTPAY_PT:
            return within(m_PayPt);
        case eKind::RANKING:
            return within(m_FeverRank == -1 ? LegionMgr::FeverRanking() : m_FeverRank);
        default:
            return false;
    }
}

std::optional<LegionParamTalk> LegionDramaMgr::GetTalkData(int32_t kind) {
    auto talks = kind >= 0 && kind < eLegionTalkKind::NUM ? m_TalkDataDic[kind] : std::vector<LegionParamTalk>();
    if (kind == eLegionTalkKind::ENTRY_TOP) {
        std::erase_if(m_SpTalkList, [](const auto& talk) { return talk.m_Kind != eLegionTalkKind::ENTRY_TOP; });
        talks.insert(talks.end(), m_SpTalkList.begin(), m_SpTalkList.end());
    }
    int32_t level = m_FirstJoin ? 0 : LegionMgr::LoveLevel();
    std::erase_if(talks, [&](const LegionParamTalk& talk) {
        return level < talk.m_PositionLimitMin || level > talk.m_PositionLimitMax || !ChkCondition(talk);
    });
    m_FeverRank = -1;
    m_FirstJoin = false;

    int64_t total = std::accumulate(talks.begin(), talks.end(), int64_t{0},
                                    [](int64_t sum, const auto& talk) { return sum + talk.m_Weight; });
    int64_t r = total != 0 ? RandomInt(1, INT32_MAX) % total : 0;
    for (const auto& talk : talks) {
        if (r < talk.m_Weight) return talk;
        r -= talk.m_Weight;
    }
    const auto& greeting = m_TalkDataDic[eLegionTalkKind::LEGION_ENTRY];
    return greeting.empty() ? std::nullopt : std::optional(greeting.front());
}
