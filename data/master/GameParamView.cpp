// GameParam: models, movies, music and backgrounds.
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamFeature.h"
#include "data/master/PoolSearch.h"

void GameParam::GetSpineParam(float& offx, float& offy, float& rotz, float& scale, float& mot_speed, int32_t spine_id,
                              int32_t kind) {
    using eParamItem = GameParamSpine::eParamItem;
    offx = offy = rotz = 0, scale = mot_speed = 1;
    if (m_ParamSpine.empty() || kind < 0 || kind >= GameParamSpine::eKindType::NUM) return;
    const GameParamSpine* spine = &m_ParamSpine.front();
    for (auto& one : m_ParamSpine)
        if (one.m_SpineId == spine_id) {
            spine = &one;
            break;
        }
    offx = spine->GetParam(kind, eParamItem::OFF_X), offy = spine->GetParam(kind, eParamItem::OFF_Y);
    rotz = spine->GetParam(kind, eParamItem::ROT_Z), scale = spine->GetParam(kind, eParamItem::SCALE);
    mot_speed = spine->GetParam(kind, eParamItem::MOT_SPEED);
}

const std::vector<GameParamSpineEff>* GameParam::GetEffectData(int32_t spine_id) {
    for (auto& spine : m_ParamSpine)
        if (spine.m_SpineId == spine_id) return &spine.GetEffectData();
    return nullptr;
}

bool GameParam::GetSpineAnimData(std::string& skin1, std::string& skin2, const std::string& spine,
                                 const std::string& anim, int32_t type) {
    const std::string name = (spine.size() == 6 ? "0" : "") + spine, kind = std::to_string(type);
    for (auto& row : m_SpineAnimList)
        if (row[eSpineAnimItem::TYPE] == kind && row[eSpineAnimItem::SPINE_NAME] == name &&
            row[eSpineAnimItem::MOT_NAME] == anim) {
            skin1 = row[eSpineAnimItem::SKIN_NAME], skin2 = row[eSpineAnimItem::DAMAGE_NAME];
            return true;
        }
    skin1.clear(), skin2.clear();
    return false;
}

namespace {
// The rows that hold for a model, the last one first: it wins.
std::vector<size_t> SpineOtherRows(int32_t type, int32_t spine_id) {
    using eItem = GameParam::eSpineOtherItem;
    std::vector<size_t> rows;
    auto& list = GameParam::m_SpineOtherDataListSub;
    for (size_t i = list.size(); i-- > 0;)
        if (list[i][eItem::TYPE] == type && list[i][eItem::SPINE_RANGE_S] <= spine_id &&
            spine_id <= list[i][eItem::SPINE_RANGE_L])
            rows.push_back(i);
    return rows;
}
}  // namespace

std::vector<GameParam::Row> GameParam::GetSpineOtherTypeAllData(int32_t type, int32_t spine_id) {
    std::vector<Row> rows;
    for (size_t i : SpineOtherRows(type, spine_id)) rows.push_back(m_SpineOtherDataListSub[i].data());
    return rows;
}
std::vector<const GameParam::SpineOtherRow*> GameParam::GetSpineOtherTypeAllDataString(int32_t type, int32_t spine_id) {
    std::vector<const SpineOtherRow*> rows;
    for (size_t i : SpineOtherRows(type, spine_id)) rows.push_back(&m_SpineOtherDataList[i]);
    return rows;
}
GameParam::Row GameParam::GetSpineOtherTypeData(int32_t type, int32_t spine_id) {
    auto rows = GetSpineOtherTypeAllData(type, spine_id);
    return rows.empty() ? nullptr : rows.front();
}
const GameParam::SpineOtherRow* GameParam::GetSpineOtherTypeDataString(int32_t type, int32_t spine_id) {
    auto rows = GetSpineOtherTypeAllDataString(type, spine_id);
    return rows.empty() ? nullptr : rows.front();
}

// A later row goes before the earlier ones.
GameParam::Row GameParam::GetEnemyAgonyData(int32_t spine_id) {
    auto row = std::find_if(m_EnemyAgonyDataList.rbegin(), m_EnemyAgonyDataList.rend(), [&](const auto& each) {
        return each[eEnemyAgonyItem::SPINE_RANGE_S] <= spine_id && spine_id <= each[eEnemyAgonyItem::SPINE_RANGE_L];
    });
    return row == m_EnemyAgonyDataList.rend() ? nullptr : row->data();
}

ParamHeatMovie* GameParam::GetHeatMovie(int32_t tex_no) {
    for (auto& movie : m_ParamHeatMovie)
        if (movie.m_SkillTexNo == tex_no) return &movie;
    return nullptr;
}

namespace {
std::string Music(int32_t GameParam::BgmID::*number, int32_t id) {
    for (auto& bgm : GameParam::m_BgmIDList)
        if (bgm.*number == id) return bgm.bgm_filename;
    return "bgm_sys_title";
}
}  // namespace

std::string GameParam::GetBgmFileName(int32_t id) { return Music(&BgmID::id, id); }
std::string GameParam::GetBtlBgmFileName(int32_t btl_id) { return Music(&BgmID::btl_id, btl_id); }

ParamAdvBgEffect* GameParam::GetAdvBgEffectData(int32_t id) {
    return FindColumn(m_ParamAdvBgEffect, ParamAdvBgEffect::eParam::BGID, id);
}
int32_t GameParam::GetBgCCType(int32_t bg_no) {
    auto found = m_ParamBgCCList.find(bg_no);
    return found == m_ParamBgCCList.end() ? 0 : found->second;
}
int32_t GameParam::GetBossCardSpineID(int32_t card_id) {
    Row row = FindRow(m_BossCardSpineID, {{eBossCardSpineID::CARD_ID, card_id}});
    return row ? row[eBossCardSpineID::SPINE_ID] : card_id;
}
