#include "data/master/GameParamSpine.h"

#include "data/master/GameParam.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/skeleton/SkelPlayer.h"

namespace {
constexpr size_t FIELDS = 18;  // and up to four more
constexpr size_t REALS[] = {5, 6, 7, 9, 10, 12, 13, 14};
constexpr const char* CONDITIONS[] = {"atk_normal",    "atk_skill_attack", "atk_heat_a", "atk_heat_b", "atk_heat_c",
                                      "atk_heat_d",    "atk_heat_e",       "atk_heat_f", "btl_damage", "home",
                                      "btl_piyo_fukki"};

std::vector<std::string> Motions(const std::string& field) {
    return field.empty() || field[0] == '.' ? std::vector<std::string>() : Split(field, '.');
}
}  // namespace

bool GameParamSpineEff::IsValid(std::string_view param) {
    auto fields = Split(param, ',');
    if (fields.size() < FIELDS) return false;
    for (size_t i : REALS)
        if (!ParseFloat(fields[i])) return false;
    return true;
}

GameParamSpineEff::GameParamSpineEff(std::string_view param) {
    auto fields = Split(param, ',');
    const size_t given = fields.size();
    fields.resize(std::max(given, size_t{22}));
    auto real = [&](size_t i) { return ParseFloat(fields[i], 0.0f); };
    m_EffName = fields[0];
    m_BoneName = fields[1];
    m_Kind = fields[2] == "battle_skill" ? eEffKind::SKILL : eEffKind::CARD;
    m_MotionName = fields[3];
    m_ConnectType = fields[4] == "bone" ? eConnectType::BONE : eConnectType::SLOT;
    m_MotionTime = real(5);
    m_OffsetX = real(6), m_OffsetY = real(7);
    m_LoopFg = fields[8] == "loop";
    m_Scale = real(9);
    m_RotZ = real(10);
    m_DispPosType = fields[11] == "situ" ? eDispPosType::SITU : eDispPosType::COMPLIANCE;
    m_TimeScale = real(12);
    m_RotX = real(13), m_RotY = real(14);
    m_SpineRot = fields[15] != "normal";
    m_SpineScl = fields[16] != "normal";
    m_SeQueName = fields[17];
    if (given >= 20) m_KillParam = Motions(fields[18]), m_StartBeforeMotion = Motions(fields[19]);
    m_LoopTime = real(20);
    m_Condition = fields[21];
    if (m_Condition.empty()) return;
    m_BitCondition = 0;
    for (int32_t i = 0; i < eEffCondition::NUM; ++i)
        if (Contains(m_Condition, CONDITIONS[i])) m_BitCondition |= 1 << i;
}

void GameParamSpine::SetClear() {
    m_SpineId = -1;
    for (auto& kind : m_Param) kind[eParamItem::OFF_X] = 0, kind[eParamItem::OFF_Y] = 0, kind[eParamItem::SCALE] = 1;
}

void GameParamSpine::SetEffectDataString(std::string st1) {
    if (m_EffNum < EFF_STRING_MAX) m_EffString[m_EffNum++] = std::move(st1);
}

const std::vector<GameParamSpineEff>& GameParamSpine::GetEffectData() {
    if (!m_Eff) {
        m_Eff.emplace();
        for (int32_t i = 0; i < m_EffNum; ++i) m_Eff->emplace_back(m_EffString[i]);
    }
    return *m_Eff;
}

void GameSpineUtility::SetDefaultSpineAnimBrend(int32_t spine_id, SkelPlayer* skeleton, bool set_def) {
    auto& rules = GameParam::m_SpineAnimBrendList;
    if (rules.empty()) return;
    if (set_def) skeleton->m_DefaultBlend = rules[0].m_SecBrend;
    std::string key = ToTextPadded(spine_id, 7);
    if (key[0] == '0') key.erase(0, 1);
    for (auto& rule : rules)
        if (rule.m_SpineId == key && skeleton->m_Data && skeleton->m_Data->FindClip(rule.m_NameBefore) &&
            skeleton->m_Data->FindClip(rule.m_NameNext))
            skeleton->SetBlend(rule.m_NameBefore, rule.m_NameNext, rule.m_SecBrend);
}
