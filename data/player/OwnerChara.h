#pragma once
#include <array>

#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParamExSkill.h"
#include "engine/base/DateTime.h"

class OwnerEquip;
class ParamChara;
class ParamEquip;
struct UserCharaList;
struct UserSupportCharaList;

ENUM(eAbilityKind, A, B, C, D, E, EXA, EXB, EXC, EXD, EXE, NUM);

// One character card that the player owns, joined with its master data; db id -1 = an empty slot.
class OwnerChara {
public:
    enum : int32_t {
        DATA_ID,
        LEVEL,
        LEVEL_MAX,
        EXP,
        AWAKE_NUM,
        LIMIT_BREAK_NUM,
        JOB_TYPE,
        JOB_INDEX,
        JOB_POSITION,
        EQUIP_ID_1,
        EQUIP_ID_2,
        EQUIP_ID_3,
        EQUIP_ID_4,
        EQUIP_ID_5,
        EQUIP_MAX,
        FAVORITE_FLAG,
        BUFF_HP,
        BUFF_ATK,
        BUFF_DEF,
        BUFF_ACT_SPD,
        BUFF_KNOCK_RES,
        BUFF_AFF_KNOCK_RATE,
        BUFF_AFF_KNOCK_DIS,
        BUFF_SUF_KNOCK_RATE,
        BUFF_SUF_KNOCK_DIS,
        BUFF_MOVE_SPD,
        USE_SKILL_INDEX,
        KIZUNA_LEVEL,
        KIZUNA_POINT,
        PANEL_OPEN_NUM,
        LEARN_SKILL_CHARA_DATA_ID,
        USE_LEARN_SKILL,
        USE_OUGI2_SKILL,
        PARAM_ITEM_NUM
    };
    enum : int32_t {
        USER_EQUIP_ID_1,
        USER_EQUIP_ID_2,
        USER_EQUIP_ID_3,
        USER_EQUIP_ID_4,
        USER_EQUIP_ID_5,
        USER_EQUIP_ID_NUM
    };
    enum : int32_t {
        SKILL_DATA_ID,
        SKILL_NO,
        SKILL_LEVEL,
        SKILL_ROUGHLY,
        SKILL_EFF_A_TARGET_TYPE,
        SKILL_EFF_A_TARGET_VALUE,
        SKILL_EFF_A_TARGET_MAX,
        SKILL_EFF_A_TYPE,
        SKILL_EFF_A_VALUE_FIX,
        SKILL_EFF_A_VALUE_LV,
        SKILL_EFF_B_TARGET_TYPE,
        SKILL_EFF_B_TARGET_VALUE,
        SKILL_EFF_B_TARGET_MAX,
        SKILL_EFF_B_TYPE,
        SKILL_EFF_B_VALUE_FIX,
        SKILL_EFF_B_VALUE_LV,
        SKILL_PARAM_ITEM_NUM
    };
    enum : int32_t {
        ABILITY_DATA_ID,
        ABILITY_NO,
        ABILITY_LEVEL,
        ABILITY_SLOT_TYPE,
        ABILITY_ROUGHLY,
        ABILITY_EFF_TARGET_TYPE,
        ABILITY_EFF_TARGET_VALUE,
        ABILITY_EFF_TARGET_MAX,
        ABILITY_EFF_TRIGGER_TYPE,
        ABILITY_EFF_TRIGGER_VALUE,
        ABILITY_EFF_A_TYPE,
        ABILITY_EFF_A_VALUE_FIX,
        ABILITY_EFF_A_VALUE_LV,
        ABILITY_EFF_B_TYPE,
        ABILITY_EFF_B_VALUE_FIX,
        ABILITY_EFF_B_VALUE_LV,
        ABILITY_PARAM_ITEM_NUM
    };
    // What a preview of the battle power replaces.
    ENUM(eAjustKind, NONE = -1, LV, AWAKE, LIMIT, HEAT, SKILL_ATK, ABILITY_1, ABILITY_2, ABILITY_3, ABILITY_4,
         ABILITY_5, NUM);
    static constexpr int32_t SUPPORT_CHARA_MAX = 4, TOWER_BOOSTED_LEVEL = 100, TOWER_BOOSTED_AWAKEN = 4,
                             TOWER_BOOSTED_TRANSCENDS = 4;

    explicit OwnerChara(int32_t list_id);
    ~OwnerChara();
    OwnerChara(const OwnerChara&);
    OwnerChara& operator=(const OwnerChara&);

    static inline uint32_t s_DbIdChanges = 0;  // goes up with every change of a db id, for the pools' indexes

    int32_t m_ListId;
    ParamChara* m_Chara = nullptr;
    int64_t m_DbId = -1;
    std::array<int64_t, USER_EQUIP_ID_NUM> m_userEquipIdList{};
    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};
    std::array<std::array<int32_t, SKILL_PARAM_ITEM_NUM>, eSkillKind::NUM> m_SkillParam{};
    std::array<std::array<int32_t, ABILITY_PARAM_ITEM_NUM>, eAbilityKind::NUM> m_AbilityParam{};
    DateTime m_AcquisitionDt;
    std::optional<GameParamExSkill> exSkill;
    bool m_ScoutArenaNewCharaFlg = false;
    std::vector<::UserSupportCharaList> m_SupportCharaList;
    std::shared_ptr<UserCharaList>
        m_CharaList;  // the reply last applied; screens read it, change it and apply it again

    void SetClear();
    void SetParamAccess(std::shared_ptr<UserCharaList> prm);
    void SetParamAccess(const UserCharaList& prm);  // keeps a copy

    int32_t GetParam(int32_t item) const { return m_Param[item]; }
    void SetParam(int32_t item, int32_t value);  // the data id also finds the master row
    void SetFavoriteFlag(int32_t value) { m_Param[FAVORITE_FLAG] = value; }
    int32_t GetSkillParam(int32_t slot, int32_t item) const { return m_SkillParam[slot][item]; }
    int32_t GetAbilityParam(int32_t slot, int32_t item) const { return m_AbilityParam[slot][item]; }
    void SetAbilityParam(int32_t slot, int32_t item, int32_t value) { m_AbilityParam[slot][item] = value; }
    ParamChara* GetMasterParam() const { return m_Chara; }
    int32_t GetMasterParam(int32_t item) const;  // 0 without a master row
    int32_t GetCharaCost() const;
    bool ChkUnitInArea() const { return false; }
    bool IsMaxSkillLevel(int32_t kind) const;  // GameCardDataAdapter::SkillKind

#define READS(Name, Item) \
    int32_t Name() const { return m_Param[Item]; }
    READS(DataID, DATA_ID)
    READS(Level, LEVEL)
    READS(LevelMax, LEVEL_MAX)
    READS(Exp, EXP)
    READS(AwakeNum, AWAKE_NUM)
    READS(LimitBreakNum, LIMIT_BREAK_NUM)
    READS(JobType, JOB_TYPE)
    READS(JobIndex, JOB_INDEX)
    READS(JobPosition, JOB_POSITION)
    READS(EquiId1, EQUIP_ID_1)
    READS(EquiId2, EQUIP_ID_2)
    READS(EquiId3, EQUIP_ID_3)
    READS(EquiId4, EQUIP_ID_4)
    READS(EquiId5, EQUIP_ID_5)
    READS(EquipMax, EQUIP_MAX)
    READS(FavoriteFlag, FAVORITE_FLAG)
    READS(BuffHp, BUFF_HP)
    READS(BuffAtk, BUFF_ATK)
    READS(BuffDef, BUFF_DEF)
    READS(BuffActSpd, BUFF_ACT_SPD)
    READS(BuffKnockRes, BUFF_KNOCK_RES)
    READS(BuffAffKnockRate, BUFF_AFF_KNOCK_RATE)
    READS(BuffAffKnockDis, BUFF_AFF_KNOCK_DIS)
    READS(BuffSufKnockRate, BUFF_SUF_KNOCK_RATE)
    READS(BuffSufKnockDis, BUFF_SUF_KNOCK_DIS)
    READS(BuffMoveSpd, BUFF_MOVE_SPD)
    READS(UseSkillIndex, USE_SKILL_INDEX)
    READS(KizunaLevel, KIZUNA_LEVEL)
    READS(KizunaPoint, KIZUNA_POINT)
    READS(PanelOpenNum, PANEL_OPEN_NUM)
    READS(LearnSkillCharaDataId, LEARN_SKILL_CHARA_DATA_ID)
#undef READS
    bool UseLearnSkill() const { return m_Param[USE_LEARN_SKILL] == 1; }
    bool UseOugi2Skill() const { return m_Param[USE_OUGI2_SKILL] == 1; }
    int64_t UserEquipId1() const { return m_userEquipIdList[0]; }
    int64_t UserEquipId2() const { return m_userEquipIdList[1]; }
    int64_t UserEquipId3() const { return m_userEquipIdList[2]; }
    int64_t UserEquipId4() const { return m_userEquipIdList[3]; }
    int64_t UserEquipId5() const { return m_userEquipIdList[4]; }
    const std::array<int64_t, USER_EQUIP_ID_NUM>& UserEquipId() const { return m_userEquipIdList; }
    std::vector<::UserSupportCharaList>& UserSupportCharaList() { return m_SupportCharaList; }
    const std::shared_ptr<UserCharaList>& CharaList() const { return m_CharaList; }
    int32_t ListID() const { return m_ListId; }
    int64_t DbId() const { return m_DbId; }
    DateTime AcquisitionDt() const { return m_AcquisitionDt; }
    PROPERTY(bool, ScoutArenaNewCharaFlg, m_ScoutArenaNewCharaFlg)

    // The equipment that it wears
    OwnerEquip* GetOwnerEquipParam(int32_t slot) const;
    int32_t GetOwnerEquipParam(int32_t slot, int32_t item) const;
    ParamEquip* GetEquipParam(int32_t slot) const;
    int32_t GetEquipParam(int32_t slot, int32_t item) const;

    // The version of a skill or ability in force: the extra one once it has a level.
    int32_t GetCurrentSkillId(int32_t kind, int32_t item = 0) const;
    int32_t GetCurrentSkillLevel(int32_t kind, int32_t item = 0) const;
    int32_t GetCurrentSkillLevel(int32_t kind, int32_t item, bool isEx) const;
    int32_t GetCurrentAbilityId(int32_t index) const;
    int32_t GetCurrentAbilityLevel(int32_t index) const;
    int32_t GetCurrentAbilityLevel(int32_t index, bool isEx) const;
    int32_t GetCurrentMaxAbilityLevel(int32_t index, int32_t maxLevel) const;
    int32_t GetExMaxAbilityLevel(int32_t slot) const;
    int32_t GetNormalAbilityMaxLevel(int32_t panelType) const;  // GameParam::eSoulBoardPanelType

    std::string GetSkillName(int32_t slot) const;
    std::string GetSkillContentText(int32_t slot) const;
    std::string GetLeaderAbilityContentTextCut(int32_t length) const;
    std::string GetAbilityName(int32_t slot) const;
    std::string GetAbilityContentText(int32_t slot, int32_t level = -1) const;

    // A stat (ParamChara::HP, ATTACK, DEFENSE, ACT_GAUGE_SPEED); level below 1, awake and limit below 0 = the card's
    // own.
    int32_t GetParamAddLevel(int32_t item, int32_t level, int32_t awake, int32_t limit, bool equip, bool support) const;
    int32_t GetParamAddLevelByMaterId(int32_t item, int32_t level, int32_t awake, int32_t limit, bool support,
                                      const std::vector<ParamEquip*>& equipList,
                                      const std::vector<int32_t>& equipLvList) const;
    int32_t GetEquipAddParam(int32_t item, int32_t base_prm) const;
    int32_t GetEquipAddParamByMasterId(int32_t item, int32_t base_prm, const std::vector<ParamEquip*>& equipList,
                                       const std::vector<int32_t>& equipLvList) const;
    int32_t GetBattlePower(int32_t level, bool equip, int32_t ajust_kind = eAjustKind::NONE,
                           int32_t ajust_level = 0) const;
    int64_t GetSupportParamAddLv(int32_t pos, int32_t atkType, int32_t item, int32_t level, int32_t awakeNum,
                                 int32_t limitBreakNum, bool equip) const;
};
