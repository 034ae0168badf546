#pragma once
#include <span>
#include "data/master/ParamRecord.h"

class ParamPerson;
struct CharaBondList;
struct RsvUnitList;
struct UserBondList;
struct UserCharaList;
struct UserSupportCharaList;

// A character card.
class ParamChara {
public:
    enum : int32_t {
        DATA_ID,
        ENABLE,
        PERSONAL_ID,
        DICTIONALY_NO,
        GENDER,
        RARITY,
        TEXTURE_NO,
        CARD_TYPE,
        TYPE,
        ATK_TYPE,
        SOULBOARD,
        AWAKE_TYPE,
        LIMIT_BREAK_MAX,
        HP,
        ATTACK,
        DEFENSE,
        BREAK_GAUGE,
        ACT_GAUGE_START_PER_S,
        ACT_GAUGE_START_PER_L,
        ACT_GAUGE_SPEED,
        OUGI_ID,
        OUGI_LEVEL,
        HEAT_ACTION_ID,
        HEAT_ACTION_LEVEL,
        SKILL_ATTACK_ID,
        SKILL_ATTACK_LEVEL,
        LEADER_SKILL_ID,
        LEADER_SKILL_LEVEL,
        ABILITY_ID_A,
        ABILITY_LEVEL_A,
        ABILITY_ID_B,
        ABILITY_LEVEL_B,
        ABILITY_ID_C,
        ABILITY_LEVEL_C,
        ABILITY_ID_D,
        ABILITY_LEVEL_D,
        ABILITY_ID_E,
        ABILITY_LEVEL_E,
        PLICE,
        NEED_BP,
        AI_PATTERN,
        COMBO,
        PERSONAL_SUB_ID,
        SPECIAL_CARD,
        HAVE_SUPPORT_CHARA,
        STRENGTH_PATTERN,
        OUGI_2_ID,
        OUGI_2_LEVEL,
        LEADER_SKILL_B_ID,
        LEADER_SKILL_B_LEVEL,
        LEADER_SKILL_C_ID,
        LEADER_SKILL_C_LEVEL,
        HEAT_ACTION_B_ID,
        HEAT_ACTION_B_LEVEL,
        PARAM_ITEM_NUM,
        SKILL_GAUGE_START = BREAK_GAUGE,
        PARAM_DUMMY1,
        PARAM_DUMMY2,
        MOVE_SPEED,
        ENEMY_DATA_START_INDEX = 44
    };
    enum : int32_t { SELL_KIND, SELL_VALUE, SELL_NUM, PARAM_SELL_NUM };
    static constexpr int32_t RARITY_MAX = 8, GAME_LIMIT_BREAK_MAX = 5, SELL_ITEM_MAX = 8;

    explicit ParamChara(int32_t list_id) : ParamChara(list_id, PARAM_ITEM_NUM) {}
    virtual ~ParamChara() = default;

    static inline uint32_t s_IdChanges = 0;  // as in ParamRecord

    std::string m_CardName, m_TitleName, m_GetMessage, m_FlavorText;
    std::vector<int32_t> m_Param;
    int32_t m_ListId = -1;
    int32_t m_ChangeTextureNo = -1;
    ParamPerson* m_Person = nullptr;
    ParamPerson* m_SubPerson = nullptr;

    virtual void SetClear() { m_Param[DATA_ID] = -1, ++s_IdChanges; }
    virtual int32_t GetParam(int32_t item) const { return item == TEXTURE_NO ? GetSpineNo() : Column(item); }
    virtual void SetParam(int32_t item, int32_t param);
    void SetRow(std::span<const int32_t> row);
    // The value of a column at a level, an awakening and a limit-break count; only the four stats change.
    virtual int32_t GetParamAddLevel(int32_t item, int32_t level, int32_t awake, int32_t limit) const;

    int32_t ListId() const { return m_ListId; }
    int32_t GetParamTexture() const { return m_Param[TEXTURE_NO]; }
    int32_t GetSpineNo() const { return m_ChangeTextureNo >= 0 ? m_ChangeTextureNo : m_Param[TEXTURE_NO]; }
    void SetChangeTextureNo(int32_t tex_no) { m_ChangeTextureNo = tex_no; }
    void SetParamPerson();
    void SetParamSubPerson();
    ParamPerson* GetPerson(bool no_sub = false) const { return !no_sub && m_SubPerson ? m_SubPerson : m_Person; }
    std::string GetFullName() const;
    std::string GetCardName() const;  // its spaces never break a line
    void SetCardName(std::string text) { m_CardName = std::move(text); }
    const std::string& GetTitleName() const { return m_TitleName; }
    void SetTitleName(std::string text) { m_TitleName = std::move(text); }
    const std::string& GetFlavorText() const { return m_FlavorText; }
    void SetFlavorText(std::string text) { m_FlavorText = std::move(text); }
    const std::string& GetGetMessage() const { return m_GetMessage; }
    void SetGetMessage(std::string text) { m_GetMessage = std::move(text); }

    int32_t GetSpineName(std::string& asset, std::string& model) const;
    static void GetSpineNameFromSpineNo(std::string& asset, std::string& model, int32_t spine_id);
    static void GetCardNameFromSpineNo(std::string& asset, std::string& model, int32_t spine_id);
    std::string GetBattleTypaeName() const;
    std::string GetBattleTypaeContent() const;
    std::string GetRarityString() const;  // "" outside 0 to 5

    int32_t GetCharaLevelUpParam(int32_t level, int32_t item) const;
    int32_t GetCharaLimitBreakParamAdd(int32_t rare, int32_t limit, int32_t item) const;
    int32_t GetCharaAwakenDataFromAwakeType(int32_t awakeType, int32_t awakeNum, int32_t item) const;

    int32_t GetSupportParamAdd(int32_t item, int32_t pos, const UserSupportCharaList& userSupportChara) const;
    int32_t GetBattlePower(int32_t level) const;
    int32_t GetBattlePower(const RsvUnitList& rsvUnit) const;
    int32_t GetBattlePower(const UserCharaList& data, bool load_my_equip_data) const;
    // As above, with one of the player's cards as support at place `index`.
    int32_t GetBattlePower(const UserCharaList& data, int32_t index, int64_t supportCardId,
                           bool load_my_equip_data) const;
    int32_t GetBattlePower(int32_t level, int32_t awake, int32_t limit, int32_t heat_lv, int32_t skill_lv, int32_t ab1,
                           int32_t ab2, int32_t ab3, int32_t ab4, int32_t ab5, int32_t eqid1, int32_t eqlv1,
                           int32_t eqid2, int32_t eqlv2, int32_t eqid3, int32_t eqlv3, int32_t exHeat_lv,
                           int32_t exSkill_lv, int32_t exAb1Lv, int32_t exAb2Lv, int32_t exAb3Lv, int32_t exOugiLv,
                           int32_t exLeaderSkillLv, const std::vector<UserSupportCharaList>* supportCharaList) const;

protected:
    ParamChara(int32_t list_id, int32_t width) : m_Param(width), m_ListId(list_id) { m_Param[DATA_ID] = -1; }
    int32_t Column(int32_t item) const {
        return item >= 0 && item < static_cast<int32_t>(m_Param.size()) ? m_Param[item] : 0;
    }
};

// An enemy: a card with heat actions and an AI of its own.
class ParamEnemy : public ParamChara {
public:
    enum : int32_t {
        HEAT_ACTION_B_ID = 20,
        HEAT_ACTION_B_LEVEL,
        HEAT_ACTION_A_ID,
        HEAT_ACTION_A_LEVEL,
        AI_TIMING1 = 38,
        AI_TIMING2,
        HEAT_ACTION_A_TIMING1 = AI_TIMING1,
        HEAT_ACTION_A_TIMING2,
        DATA_START_INDEX = 44,
        HEAT_ACTION_A_CHG_TYPE = 44,
        HEAT_ACTION_A_CHG_VALUE,
        HEAT_ACTION_A_PER,
        HEAT_ACTION_A_USE_MAX,
        HEAT_ACTION_B_CHG_TYPE,
        HEAT_ACTION_B_CHG_VALUE,
        HEAT_ACTION_B_PER,
        HEAT_ACTION_B_TIMING1,
        HEAT_ACTION_B_TIMING2,
        HEAT_ACTION_B_USE_MAX,
#define HEAT(X)                                                                                             \
    HEAT_ACTION_##X##_ID, HEAT_ACTION_##X##_LEVEL, HEAT_ACTION_##X##_CHG_TYPE, HEAT_ACTION_##X##_CHG_VALUE, \
        HEAT_ACTION_##X##_PER, HEAT_ACTION_##X##_TIMING1, HEAT_ACTION_##X##_TIMING2, HEAT_ACTION_##X##_USE_MAX,
        HEAT(C) HEAT(D) HEAT(E) HEAT(F)
#undef HEAT
            HEAT_ACTION_FIRST_TIMING,
        PARAM_ENEMY_ITEM_NUM
    };

    explicit ParamEnemy(int32_t list_id) : ParamChara(list_id, PARAM_ENEMY_ITEM_NUM) {}
    PARAM_TEXT(m_DataName, GetDataName, SetDataName)
};

// The person behind one or more cards, with the player's bond (kizuna).
class ParamPerson : public ParamRecord<5> {
public:
    enum : int32_t { PERSON_ID, GENDER, MSG_PTN, QUEST_TEXTURE_ID, QUEST_RELEASE_DIALOG_OFF };
    static constexpr int32_t KIZUNA_LEVEL_MAX = 3;

    explicit ParamPerson(int32_t list_id) : ParamRecord(list_id) {}

    PARAM_TEXT(m_FullName, GetFullName, SetFullName)
    PARAM_TEXT(m_NameKana, GetNameKana, SetNameKana)
    PARAM_TEXT(m_VoiceActor, GetVoiceActor, SetVoiceActor)
    PARAM_TEXT(m_FirstText, GetFirstText, SetFirstText)
    std::string m_VoiceFileName;  // "" = no voice
    const std::string& GetVoiceFileName() const { return m_VoiceFileName; }
    void SetVoiceFileName(const std::string& name) {
        m_VoiceFileName = name.empty() || name == "-" ? "" : "gv_" + name;
    }
    std::array<std::string, 3> m_MvpText;
    const std::string& GetMvpText(int32_t type) const { return m_MvpText[type]; }
    void SetMvpText(int32_t type, std::string text) { m_MvpText[type] = std::move(text); }

    int32_t m_KizunaLevelNow = 1, m_KizunaLevelOld = -1, m_KizunaLevelMax = KIZUNA_LEVEL_MAX, m_PersonGroupLevel = 0;
    int32_t m_KizunaPointNow = 0, m_KizunaPointOld = -1;  // totals since level 1; -1 = unset
    int32_t KizunaPointNow() const { return m_KizunaPointNow; }
    int32_t KizunaLevelNow() const { return m_KizunaLevelNow; }
    int32_t KizunaPointOld() const { return m_KizunaPointOld; }
    int32_t PersonGroupLevel() const { return m_PersonGroupLevel; }

    void SetClear();
    void SetKizunaClear();
    void SetKizunaParamAccess(const UserBondList& list);
    void SetKizunaPointOverwrite(int32_t level, int32_t point, bool old);
    void SetKizunaLevelUpAccess(const CharaBondList& list);
    // Reports a change once; true when the level went up.
    bool GetKizunaLevelUpAccess(int32_t& level, int32_t& level_max, int32_t& point_new, int32_t& point_old,
                                std::string& reward);
};
