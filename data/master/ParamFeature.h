#pragma once
#include "data/master/ParamRecord.h"

// The smaller master records of single features.

class ParamCharaTrait : public ParamRecord<5> {
public:
    enum : int32_t { CHARACTER_ID, TRAIT1, TRAIT2, TRAIT3, TRAIT4 };
    ParamCharaTrait() { SetClear(); }
    std::vector<int32_t> traitList;  // ascending; 0 = none
    void SetClear() { m_Param[0] = -1, traitList.clear(); }
    void SetParam(int32_t item, int32_t param);
    std::vector<std::string> GetNameTraitList() const;
    std::vector<std::string> GetShortNameTraitList() const;
};

class ParamTrait : public ParamRecord<1> {
public:
    enum : int32_t { ID };
    ParamTrait() { SetClear(); }
    PARAM_TEXT(m_Name, Name, SetName)
    PARAM_TEXT(m_ShortName, ShortName, SetShortName)
};

class ParamSalonHostess : public ParamRecord<8> {
public:
    ENUM(eParam, ID, PICTURE_ID, ATTRIBUTE_TYPE, MOOD_FIRST, MOOD_THRESHOLD, BLINK_SHORT, BLINK_LONG, BLINK_DATA, NUM);
    ENUM(eAttribute, NONE, COOL, CUTE, SEXY, NUM);
    explicit ParamSalonHostess(int32_t list_id) { m_ListId = list_id; }
    PARAM_TEXT(m_Name, GetName, SetName)
    PARAM_TEXT(m_SoundFile, GetSoundFile, SetSoundFile)
    // Animations and skins during which the model does not blink.
    std::vector<int32_t> m_NoBlinkAnimIdArray, m_NoBlinkSkinIdArray;
    const std::vector<int32_t>& GetNoBlinkAnimIdArray() const { return m_NoBlinkAnimIdArray; }
    const std::vector<int32_t>& GetNoBlinkSkinIdArray() const { return m_NoBlinkSkinIdArray; }
    void SetNoBlinkAnimIdArray(std::string_view idArray);
    void SetNoBlinkSkinIdArray(std::string_view idArray);
};

class ParamGvGRoundEffect : public ParamRecord<4> {
public:
    ENUM(eParam, ID, EFFECT_KIND, EFFECT_VALUE, COMPLETE_VALUE, NUM);
    ENUM(eEffectKind, NEED_BP_DOWN = 7);
    ENUM(OdaiKind, なし = 1, 連撃を繋げる, 連撃を発動する, キャラクターを撃破する, 謎0, 相手を全滅, ポイントを獲得する,
         謎3, 交互に連撃する, 連合効果奥義発動する);
    ParamGvGRoundEffect() = default;
    PARAM_TEXT(m_Name, GetName, SetName)
};

// The background effect of a story scene.
class ParamAdvBgEffect : public ParamRecord<4> {
public:
    ENUM(eParam, BGID, COMMON, UNIQ, AB_FILE, NUM);
    ENUM(eCommonEffectType, NONE, LEFT, CENTER, RIGHT, ALL, LAMP, SMOKE, NUM);
    ParamAdvBgEffect() = default;
};

class ParamLegionCollection : public ParamRecord<8> {
public:
    ENUM(eParam, ID, LEGION_ID, GROUP_ID, ORDER, REWARD_PREZENT_KIND, REWARD_KIND, VALUE, REWARDNUM, NUM);
    ParamLegionCollection() = default;
    PARAM_TEXT(m_Name, GetCollectionName, SetName)
    PARAM_TEXT(m_Content, GetContentText, SetContentText)
    PARAM_TEXT(m_IconFileName, GetIconFileName, SetIconFileName)
    PARAM_TEXT(m_ImageFileName, GetImageFileName, SetImageFileName)
    PARAM_TEXT(m_VoiceFileName, GetVoiceFileName, SetVoiceFileName)
    PARAM_TEXT(m_BgmFileName, GetBgmFileName, SetBgmFileName)
};

class ParamPvPBossChara : public ParamRecord<4> {
public:
    enum : int32_t { CHARACTER_ID, BOSS_SKILL_ID_A, BOSS_SKILL_ID_B, BOSS_SKILL_ID_C };
    ParamPvPBossChara() { SetClear(); }
    const std::string& GetSkillName();
    const std::string& GetSkillContentText();
    int32_t GetIconNo();
    void ClearCache() { m_SkillName.reset(), m_SkillContent.reset(), m_iconNo = -1; }

private:
    std::optional<std::string> m_SkillName, m_SkillContent;
    int32_t m_iconNo = -1;
};

ENUM(ePvPConstType, COMBO_RATE_ATK = 1, COMBO_RATE_ATK_MAX, COMBO_RATE_DEF, COMBO_RATE_DEF_MAX, DUMMY_A, DUMMY_B,
     BATTLE_TIME, DUMMY_D, DUMMY_E, DECK_BONUS_S, DECK_BONUS_M, DECK_BONUS_L);

class ParamPvPConst : public ParamRecord<3> {
public:
    enum : int32_t { IDX, PARAM, DIGITS_SIZE };
    ParamPvPConst() { SetClear(); }
};

class ParamPvPHonor : public ParamRecord<4> {
public:
    enum : int32_t { DATA_ID, APPLYING_START_RANK, APPLYING_END_RANK, IMAGE_ID, PARAM_PVP_HONOR_NUM };
    explicit ParamPvPHonor(int32_t list_id) : ParamRecord(list_id) {}
};
