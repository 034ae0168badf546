#pragma once
#include <array>

#include "engine/base/Base.h"

class OwnerChara;
struct UserCharaList;

// What screens and the battle set-up show of an owned character: its skills and abilities in three versions.
class GameCardDataAdapter {
public:
    ENUM(SkillDataKind, NORMAL, EX, CURRENT, NUM);
    ENUM(SkillKind, LEADERSKILL, OUGI, SKILLATTACK, HEATACTION, ABILITYA, ABILITYB, ABILITYC, ABILITYD, ABILITYE,
         SKILLATTACK_LEARN, OUGI2, LEADERSKILLB, LEADERSKILLC, HEATACTIONB, NUM);

    class SkillData {
    public:
        SkillData() = default;
        SkillData(const OwnerChara& o_chara, int32_t dataKind, int32_t kind) { SetSkillData(o_chara, dataKind, kind); }
        void SetSkillData(const OwnerChara& o_chara, int32_t dataKind, int32_t kind);
        // Written when first read: a player's cards have some 86,000 of them.
        const std::string& Name() const { return Texts().name; }
        const std::string& ContentText() const { return Texts().content; }

        int32_t Level = 0, MaxLevel = 0;
        int32_t Id = 0;               // below 0 = the card has no such skill
        bool HaveExSkill = false;     // the extra version exists,
        bool EnableRelease = false;   // can be released now,
        bool IsReleaseSkill = false;  // has been released

    private:
        struct Written {
            std::string name, content;
        };
        const Written& Texts() const;
        mutable std::shared_ptr<const Written> m_Texts;
        int32_t m_Kind = 0;
    };
    struct CardSkillData {
        std::vector<GameCardDataAdapter::SkillData> SkillData;  // by SkillKind
    };
    using Dictionary = std::array<CardSkillData, SkillDataKind::NUM>;
    using SkillDataList = std::vector<SkillData>;

    explicit GameCardDataAdapter(OwnerChara* o_chara);  // one that outlives the view, as in the player's pools
    explicit GameCardDataAdapter(std::shared_ptr<OwnerChara> o_chara) : m_OwnerChara(std::move(o_chara)) {}

    void SetParam(const UserCharaList& prm);
    void SetParam(std::shared_ptr<UserCharaList> prm);
    void SetCardDataByOwnerCard(const OwnerChara& o_chara);

    const Dictionary& GetCardSkillDictonary() const;
    const SkillDataList& GetCardSkillDataListByKind(int32_t kind) const {
        return GetCardSkillDictonary()[kind].SkillData;
    }
    const SkillDataList& GetSkillDataList() const { return GetCardSkillDataListByKind(SkillDataKind::CURRENT); }
    const SkillData& GetCardSkillData(SkillDataKind dataKind, SkillKind skillKind) const {
        return GetCardSkillDataListByKind(dataKind)[skillKind];
    }
    const SkillData& GetCardNormalSkillData(SkillKind kind) const {
        return GetCardSkillData(SkillDataKind::NORMAL, kind);
    }
    const SkillData& GetCardExSkillData(SkillKind kind) const { return GetCardSkillData(SkillDataKind::EX, kind); }
    // The version in force; the learned skill attack and the second ougi take their places when they are switched on.
    const SkillData& GetCardSkillData(SkillKind skillKind, bool useLearn) const;
    SkillDataList GetNormalSkillDataList() const { return OwnSkills(SkillDataKind::NORMAL); }
    SkillDataList GetExSkillDataList() const { return OwnSkills(SkillDataKind::EX); }
    std::string GetLeaderAbilityContentTextCut(int32_t in_length) const;

    bool HaveExSkill() const { return m_HaveExSkill; }
    bool AnyEnableReleaseExSkill() const { return m_AnyEnableReleaseExSkill; }
    bool AnyReleaseExSkill() const { return m_AnyReleaseExSkill; }
    bool AllMaxExSkill() const { return m_AllMaxExSkill; }
    bool HaveLearnSkill() const { return m_HaveLearnSkill; }
    bool EnableReleaseLearnSkill() const { return m_EnebleReleaseLearnSkill; }
    PROPERTY(bool, IsBoostedStatus, m_IsBoostedStatus)
    OwnerChara* POwnerChara() const { return m_OwnerChara.get(); }

    bool m_HaveExSkill = false, m_AnyEnableReleaseExSkill = false, m_AnyReleaseExSkill = false, m_AllMaxExSkill = false,
         m_HaveLearnSkill = false, m_EnebleReleaseLearnSkill = false, m_IsBoostedStatus = false;
    std::shared_ptr<OwnerChara> m_OwnerChara;

private:
    SkillDataList OwnSkills(int32_t dataKind) const;
    void SetFlags();
    mutable std::unique_ptr<Dictionary> m_CardSkillDataDic;  // made when first asked for
};
