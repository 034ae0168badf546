#include "data/player/GameCardDataAdapter.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/player/OwnerChara.h"

namespace {
using SkillKind = GameCardDataAdapter::SkillKind;
using SkillDataKind = GameCardDataAdapter::SkillDataKind;
using ePanel = GameParam::eSoulBoardPanelType;

ENUM(eTable, SKILL, OUGI, LEADER, ABILITY);

// Where a kind of entry comes from: its master table, its slot and that of its extra version (-1 = none).
constexpr struct {
    eTable table;
    int32_t slot, extra;
} KINDS[] = {{eTable::LEADER, eSkillKind::LEADER, eSkillKind::EXLEADER},
             {eTable::OUGI, eSkillKind::OUGI, eSkillKind::EXOUGI},
             {eTable::SKILL, eSkillKind::SKILL_ATTACK, eSkillKind::EXSKILL_ATTACK},
             {eTable::SKILL, eSkillKind::HEAT, eSkillKind::EXHEAT},
             {eTable::ABILITY, 0, 5},
             {eTable::ABILITY, 1, 6},
             {eTable::ABILITY, 2, 7},
             {eTable::ABILITY, 3, 8},
             {eTable::ABILITY, 4, 9},
             {eTable::SKILL, eSkillKind::SKILL_ATTACK_LEARN, eSkillKind::EXSKILL_ATTACK_LEARN},
             {eTable::OUGI, eSkillKind::OUGI2, -1},
             {eTable::LEADER, eSkillKind::LEADER_B, -1},
             {eTable::LEADER, eSkillKind::LEADER_C, -1},
             {eTable::SKILL, eSkillKind::HEAT_B, eSkillKind::EXHEAT_B}};
static_assert(std::size(KINDS) == SkillKind::NUM);

// The cap of the card's level at its most limit breaks: from there on extra skills can be released.
int32_t LevelCap(const OwnerChara& chara) {
    return GameParam::GetUnitLevelMaxParam(chara.GetMasterParam(ParamChara::RARITY),
                                           chara.GetMasterParam(ParamChara::LIMIT_BREAK_MAX));
}
// From this rarity on the third ability grows like the first two.
bool CanGrow(const OwnerChara& chara, int32_t ability) {
    return ability < 2 || (ability == 2 && chara.GetMasterParam(ParamChara::RARITY) >= 4);
}
}  // namespace

void GameCardDataAdapter::SkillData::SetSkillData(const OwnerChara& chara, int32_t dataKind, int32_t kind) {
    *this = {};
    m_Kind = kind;
    const auto& from = KINDS[kind];
    const bool extra = dataKind == SkillDataKind::EX && from.extra >= 0;
    const int32_t slot = extra ? from.extra : from.slot;
    bool releases = extra;
    if (from.table == eTable::ABILITY) {
        const bool grows = CanGrow(chara, from.slot);
        Id = chara.GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID);
        Level = chara.GetAbilityParam(slot, OwnerChara::ABILITY_LEVEL);
        if (grows && extra) MaxLevel = Id < 0 ? 0 : chara.GetExMaxAbilityLevel(slot);
        if (grows && !extra) MaxLevel = chara.GetNormalAbilityMaxLevel(ePanel::PASIVE_1 + from.slot);
        if (grows && dataKind == SkillDataKind::CURRENT) {
            Id = chara.GetCurrentAbilityId(from.slot);
            Level = chara.GetCurrentAbilityLevel(from.slot);
            MaxLevel = chara.GetCurrentMaxAbilityLevel(from.slot, MaxLevel);
        }
        releases = releases && grows;
    } else {
        const bool current = dataKind == SkillDataKind::CURRENT;
        const bool sideLeader = from.slot == eSkillKind::LEADER_B || from.slot == eSkillKind::LEADER_C;
        Id = current ? chara.GetCurrentSkillId(from.slot) : chara.GetSkillParam(slot, OwnerChara::SKILL_DATA_ID);
        // The side leader skills share the level of the first.
        Level = sideLeader ? chara.GetCurrentSkillLevel(eSkillKind::LEADER)
                : current  ? chara.GetCurrentSkillLevel(from.slot)
                           : chara.GetSkillParam(slot, OwnerChara::SKILL_LEVEL);
        MaxLevel = from.table != eTable::SKILL ? 1 : Id < 0 ? 0 : GameParam::GetSkillFromDataId(Id)->MAXLEVEL();
    }
    if (!releases) return;
    HaveExSkill = Id >= 0;
    IsReleaseSkill = Level > 0;
    EnableRelease = HaveExSkill && chara.Level() >= LevelCap(chara) && chara.IsMaxSkillLevel(kind);
}

const GameCardDataAdapter::SkillData::Written& GameCardDataAdapter::SkillData::Texts() const {
    if (m_Texts) return *m_Texts;
    auto texts = std::make_shared<Written>();
    if (Id >= 0) switch (KINDS[m_Kind].table) {
            case eTable::SKILL: {
                const ParamSkill* skill = GameParam::GetSkillFromDataId(Id);
                *texts = {skill->GetName(), skill->GetContentText(Level)};
                break;
            }
            case eTable::OUGI: {
                const ParamOugi* ougi = GameParam::GetOugiFromDataId(Id);
                *texts = {ougi->GetName(), ougi->GetContent2Lines(Level)};
                break;
            }
            default: {
                const ParamAbility* ability = GameParam::GetAbilityFromDataId(Id);
                *texts = {ability->GetName(), ability->GetContentText(Level, false)};
            }
        }
    m_Texts = std::move(texts);
    return *m_Texts;
}

GameCardDataAdapter::GameCardDataAdapter(OwnerChara* o_chara) : m_OwnerChara(std::shared_ptr<void>(), o_chara) {}

void GameCardDataAdapter::SetParam(const UserCharaList& prm) { SetParam(std::make_shared<UserCharaList>(prm)); }
void GameCardDataAdapter::SetParam(std::shared_ptr<UserCharaList> prm) {
    m_OwnerChara->SetParamAccess(std::move(prm));
    m_CardSkillDataDic.reset();
    SetFlags();
}

void GameCardDataAdapter::SetCardDataByOwnerCard(const OwnerChara& o_chara) {
    m_CardSkillDataDic = std::make_unique<Dictionary>();
    for (int32_t dataKind = 0; dataKind < SkillDataKind::NUM; ++dataKind) {
        SkillDataList& list = (*m_CardSkillDataDic)[dataKind].SkillData;
        list.resize(SkillKind::NUM);
        for (int32_t kind = 0; kind < SkillKind::NUM; ++kind) list[kind].SetSkillData(o_chara, dataKind, kind);
    }
}

const GameCardDataAdapter::Dictionary& GameCardDataAdapter::GetCardSkillDictonary() const {
    if (!m_CardSkillDataDic) const_cast<GameCardDataAdapter*>(this)->SetCardDataByOwnerCard(*m_OwnerChara);
    return *m_CardSkillDataDic;
}

namespace {
constexpr SkillKind OWN_SKILLS[] = {
    SkillKind::LEADERSKILL, SkillKind::OUGI,     SkillKind::SKILLATTACK, SkillKind::HEATACTION, SkillKind::ABILITYA,
    SkillKind::ABILITYB,    SkillKind::ABILITYC, SkillKind::ABILITYD,    SkillKind::ABILITYE,   SkillKind::HEATACTIONB};
}  // namespace

GameCardDataAdapter::SkillDataList GameCardDataAdapter::OwnSkills(int32_t dataKind) const {
    SkillDataList list;
    for (SkillKind kind : OWN_SKILLS) list.push_back(GetCardSkillDataListByKind(dataKind)[kind]);
    return list;
}

void GameCardDataAdapter::SetFlags() {
    const OwnerChara& chara = *m_OwnerChara;
    m_HaveExSkill = m_AnyEnableReleaseExSkill = m_AnyReleaseExSkill = false;
    bool allMax = true;
    for (SkillKind kind : OWN_SKILLS) {
        const SkillData extra(chara, SkillDataKind::EX, kind), normal(chara, SkillDataKind::NORMAL, kind);
        m_HaveExSkill |= extra.HaveExSkill;
        m_AnyEnableReleaseExSkill |= extra.EnableRelease;
        m_AnyReleaseExSkill |= extra.Level > 0;
        for (auto* data : {&extra, &normal}) allMax = allMax && (data->Id < 1 || data->Level >= data->MaxLevel);
    }
    m_AllMaxExSkill = m_HaveExSkill && chara.Level() >= LevelCap(chara) && allMax;
    m_HaveLearnSkill = chara.LearnSkillCharaDataId() > 0;
    const SkillData attack(chara, SkillDataKind::NORMAL, SkillKind::SKILLATTACK);
    m_EnebleReleaseLearnSkill = chara.Level() >= 100 && attack.Level == attack.MaxLevel;
}

const GameCardDataAdapter::SkillData& GameCardDataAdapter::GetCardSkillData(SkillKind skillKind, bool useLearn) const {
    if (useLearn && m_OwnerChara->UseLearnSkill()) {
        if (skillKind == SkillKind::SKILLATTACK) skillKind = SkillKind::SKILLATTACK_LEARN;
    } else if (m_OwnerChara->UseOugi2Skill() && skillKind == SkillKind::OUGI) {
        skillKind = SkillKind::OUGI2;
    }
    return GetCardSkillData(SkillDataKind::CURRENT, skillKind);
}

std::string GameCardDataAdapter::GetLeaderAbilityContentTextCut(int32_t in_length) const {
    const SkillData& leader = GetCardSkillData(SkillDataKind::CURRENT, SkillKind::LEADERSKILL);
    const ParamAbility* ability = leader.Id < 0 ? nullptr : GameParam::GetLeaderAbilityFromDataIdOrNull(leader.Id);
    return ability ? ability->GetContentTextwithLengthCut(std::max(leader.Level, 1), in_length) : "";
}

bool OwnerChara::IsMaxSkillLevel(int32_t kind) const {
    auto level = [&](int32_t slot) { return m_SkillParam[slot][SKILL_LEVEL]; };
    auto isMax = [&](int32_t slot) {
        const int32_t id = m_SkillParam[slot][SKILL_DATA_ID];
        return level(slot) == (id < 0 ? 0 : GameParam::GetSkillFromDataId(id)->MAXLEVEL());
    };
    switch (kind) {
        case SkillKind::LEADERSKILL:
        case SkillKind::OUGI:
        case SkillKind::OUGI2:
            return level(KINDS[kind].slot) > 0;
        case SkillKind::SKILLATTACK:
        case SkillKind::HEATACTION:
        case SkillKind::HEATACTIONB:
            return isMax(KINDS[kind].slot);
        case SkillKind::SKILLATTACK_LEARN:
            return isMax(KINDS[kind].slot) || level(KINDS[kind].extra) > 0;
        case SkillKind::ABILITYA:
        case SkillKind::ABILITYB:
        case SkillKind::ABILITYC:
            return m_AbilityParam[KINDS[kind].slot][ABILITY_LEVEL] ==
                   GetNormalAbilityMaxLevel(ePanel::PASIVE_1 + KINDS[kind].slot);
        default:
            return false;
    }
}
