#include "data/master/ParamFeature.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

void ParamCharaTrait::SetParam(int32_t item, int32_t param) {
    ParamRecord::SetParam(item, param);
    if (item >= TRAIT1 && item <= TRAIT4) traitList.push_back(param);
    std::sort(traitList.begin(), traitList.end());
}

std::vector<std::string> ParamCharaTrait::GetNameTraitList() const {
    std::vector<std::string> names;
    for (int32_t id : traitList)
        if (const ParamTrait* trait = id == 0 ? nullptr : GameParam::GetTraitFromId(id)) names.push_back(trait->Name());
    return names;
}

std::vector<std::string> ParamCharaTrait::GetShortNameTraitList() const {
    std::vector<std::string> names;
    for (int32_t id : traitList)
        if (const ParamTrait* trait = GameParam::GetTraitFromId(id)) names.push_back(trait->ShortName());
    return names;
}

namespace {
std::vector<int32_t> Ids(std::string_view text) {
    std::vector<int32_t> ids;
    for (auto& part : Split(text, ',')) ids.push_back(ParseInt(part, -1));
    return ids;
}
}  // namespace

void ParamSalonHostess::SetNoBlinkAnimIdArray(std::string_view idArray) { m_NoBlinkAnimIdArray = Ids(idArray); }
void ParamSalonHostess::SetNoBlinkSkinIdArray(std::string_view idArray) { m_NoBlinkSkinIdArray = Ids(idArray); }

const std::string& ParamPvPBossChara::GetSkillName() {
    if (!m_SkillName) {
        const ParamAbility* ability = GameParam::GetAbilityFromDataIdOrNull(m_Param[BOSS_SKILL_ID_A]);
        m_SkillName = ability ? ability->GetName() : "";
    }
    return *m_SkillName;
}

const std::string& ParamPvPBossChara::GetSkillContentText() {
    if (!m_SkillContent) {
        const ParamAbility* ability = GameParam::GetAbilityFromDataIdOrNull(m_Param[BOSS_SKILL_ID_A]);
        m_SkillContent = ability ? ability->GetContentText(1, false) : "";
    }
    return *m_SkillContent;
}

int32_t ParamPvPBossChara::GetIconNo() {
    if (m_iconNo == -1)
        if (const ParamAbility* ability = GameParam::GetAbilityFromDataIdOrNull(m_Param[BOSS_SKILL_ID_A]))
            m_iconNo = ability->GetIconNo();
    return m_iconNo;
}
