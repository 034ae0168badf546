#pragma once
#include <array>
#include <optional>

#include "data/master/LegionParam.h"
#include "engine/base/Base.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Legion.h"

// When the leader of the legion says a line.
ENUM(eLegionTalkKind, LEGION_ENTRY, ENTRY_PTPAY, AFTER_PTPAY, ENTRY_RUNKMOVE, AFTER_RUNKMOVE, ENTRY_TOP, RANK_UP, NUM);

// Picks what the leader says, by lot among the lines whose conditions hold. It knows the lines of the legion that the
// player belonged to when it was made: Release it when that changes.
class LegionDramaMgr : public Object {
public:
    ENUM(eKind, NONE, TIME, TASK, LEGION_PT, LEGION_GAUGE, PTPAY_PT, RANKING);  // conditions
    using SpTalkList = NetLegionGetLegionInfo::SpTalkList;

    LegionDramaMgr();
    static LegionDramaMgr* Instance();
    static void Release() { m_Instance = nullptr; }

    void SetSpTalkList(const std::vector<SpTalkList>& list);   // lines that the server adds
    std::optional<LegionParamTalk> GetTalkData(int32_t kind);  // none: the leader has nothing to say at all
    static std::vector<LegionParamTalk> GetTalkEntryList(int32_t kind);

    int64_t m_PayPt = 0;       // the last donation
    int32_t m_FeverRank = -1;  // these two count for the next line only
    bool m_FirstJoin = false;

private:
    bool ChkCondition(const LegionParamTalk& talk) const;
    std::array<std::vector<LegionParamTalk>, eLegionTalkKind::NUM> m_TalkDataDic;
    std::vector<LegionParamTalk> m_SpTalkList;
    static inline OfPlayer<Ptr<LegionDramaMgr>> m_Instance;
};
