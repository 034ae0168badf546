#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "scenes/SceneHomeTypes.h"

struct RsvUnitList;
struct UQstList;
struct UserCharaList;
struct UserSupportCharaList;

struct MenuQuest2Types {
    ENUM(eTabKind, STORY, CHARA, EVENT, SUB, GOLD, VASK, LIMIT_EVENT, HIGH_LEVEL);
    ENUM(eSallyKind, NONE, CHARA);
    ENUM(eCorpsUseType, NORMAL = 1, FIXED_CORPS);

    // One unit of a corps that a quest prescribes.
    struct PveFixedCorpsList {
        int32_t unitNo = 0, mCharaId = 0, level = 0;
    };
    // A character that a quest lends.
    struct sSupportCharaList {
        int64_t supportCharaId = 0;
        int32_t supportLv = 1;
    };

    // One of the player's quests. The screens that show it share the record.
    struct sUserQuestList {
        static constexpr int32_t BACK_IMG_ID_Dunvolk = 1, BACK_IMG_ID_Marrowgilt = 2;
        sUserQuestList() = default;
        explicit sUserQuestList(const UQstList& quest);
        // What the reply about a single quest tells.
        template <class Reply>
        void Take(const Reply& quest);

        int64_t userQuestId = 0;
        int32_t mQuestId = 0;
        std::string questName, homeQuestName, beforeDramaId, afterDramaId;
        DateTime endDt;
        int16_t sallyType = 0, sallyItemId = 0, cost = 0, sallyLimit = 0,
                readStatus = 0;  // sallyType: 0 costs stamina, 1 an item
        int32_t sallyCount = 0, clearCount = 0, clRewardValue = 0, clRewardCount = 0, compRewardValue = 0,
                compRewardCount = 0;
        int16_t clRewardKind = 0, compRewardKind = 0, compFlg = 0, battleFlg = 0;
        int16_t attainFlg1 = 0, attainFlg2 = 0, attainFlg3 = 0, attainKind1 = 0, attainKind2 = 0, attainKind3 = 0;
        int32_t attainVal1 = 0, attainVal2 = 0, attainVal3 = 0, recommendForce = 0;
        int16_t cKind1 = 0, cKind2 = 0, cKind3 = 0, sallyKind = 0;
        int32_t cId1 = 0, cId2 = 0, cId3 = 0, cVal1 = 0, cVal2 = 0, cVal3 = 0;
        int32_t sallyVal1 = 0, sallyVal2 = 0, sallyVal3 = 0, sallyVal4 = 0;
        int16_t enemyTrend1 = 0, enemyTrend2 = 0, enemyTrend3 = 0, enemyTrend4 = 0, enemyTrend5 = 0;
        int16_t mCharacterId = 0, level = 0, sallyFlg = 0, waveCount = 0, bossFlg = 0, unlockFlg = 0, unlockItemId = 0,
                questType = 0;
        int32_t continueCount = 0, acquireFunds = 0, backImgId = 0, charaImgId = 0, corpsUseType = 0;
        std::vector<PveFixedCorpsList> pveFixedCorpsList;
        std::vector<sSupportCharaList> supportCharaList;
        bool pveFlg = false, noSupportFlg = false, clearHistoryFlg = false, noSallyRepetFlg = false;
        // From its folder and from the screen that opened it (questKind: 0 quest map, 1 event, 2 raid, 3 scratch
        // event).
        int16_t mFolderId = 0, difficulty = 0, resetFlg = 0, questKind = 0;
        int16_t costDownFlg = 0, playerExpUpFlg = 0, bondPointUpFlg = 0, fundsUpFlg = 0, rewardCountUpFlg = 0,
                rewardRateUpFlg = 0;
    };

    // A helper offered for a quest: the unit of another player, or one that the game lends.
    struct sReserveUnitList {
        sReserveUnitList();
        explicit sReserveUnitList(const RsvUnitList& unit);
        explicit sReserveUnitList(const sSupportCharaList& lent);
        sReserveUnitList(const sReserveUnitList& other);
        sReserveUnitList(sReserveUnitList&& other) noexcept;
        sReserveUnitList& operator=(const sReserveUnitList& other);
        sReserveUnitList& operator=(sReserveUnitList&& other) noexcept;
        ~sReserveUnitList();
        // Without the figures that are worked out from the rest.
        static sReserveUnitList Plain(const RsvUnitList& unit);

        bool IsFriend() const { return unitType == 1 || unitType == 2; }
        int32_t GetBattlePower(bool withSupport) const;
        void UpdateBattlePower() { battlePower = GetBattlePower(true); }
        void CheckAndUpdateBattlePower() {
            if (battlePower < 1) UpdateBattlePower();
        }
        UserCharaList ToUserChara() const;
        void Recompute();  // power, rarity and the four stats with equipment

        int64_t userId = 0;
        int16_t unitType = 0, playerLevel = 0;
        std::string playerName;
        DateTime lastAccessDate;
        int16_t mCharaId = 0, awaken = 0, transcends = 0, levelMax = 0, level = 0;
        int16_t heatActionSkillLv = 0, heatActionSkill2Lv = 0, skillAttackLv = 0, leaderAbilityLv = 0, abilityALv = 0,
                abilityBLv = 0, abilityCLv = 0, abilityDLv = 0, abilityELv = 0;
        int16_t ExHeatActionSkillLv = 0, ExHeatActionSkill2Lv = 0, ExSkillAttackLv = 0, ExLeaderAbilityLv = 0,
                ExAbilityALv = 0, ExAbilityBLv = 0, ExAbilityCLv = 0, ExOugiLv = 0;
        int32_t mEquipId1 = 0, equipAbilityLevel1 = 0, mEquipId2 = 0, equipAbilityLevel2 = 0, mEquipId3 = 0,
                equipAbilityLevel3 = 0;
        int16_t equipLevel1 = 0, equipLevel2 = 0, equipLevel3 = 0;
        std::array<int32_t, 3> equipPotenAbility1{}, equipPotenAbility2{}, equipPotenAbility3{};
        int32_t learnSkillAttackId = 0, learnMCharacterId = 0, learnSkillExtraFlg = 0, learnSkillEnableFlg = 0,
                learnSkillLv = 0, learnSkillExLv = 0;
        int32_t rewardKind = 0, rewardValue = 0, rewardCount = 0;  // for taking it along
        bool supportCharaFlg = false;                              // lent by the game
        int32_t battlePower = 0, rare = 0, hp = 0, atk = 0, def = 0, spd = 0;
        std::vector<UserSupportCharaList> supportCharaList;
    };

    // How the quest map opens.
    struct QuestArgumentInfo : SceneHomeTypes::sSceneTransitionArgument {
        std::string m_DramaId;
        int16_t m_TabType;
        int64_t m_OpenUserQuestId;  // an event's id for the tab LIMIT_EVENT
        int16_t m_PartId;
        bool m_BattleReturn;
        Ptr<SceneHomeTypes::sSceneTransitionArgument> m_DeckEditArgument;
        int64_t m_ReturnUserQuestId = -1;
        QuestArgumentInfo(int32_t tabType, std::string dramaId, int64_t userQuestId, int32_t partId, bool btlReturn)
            : m_DramaId(std::move(dramaId)),
              m_TabType(static_cast<int16_t>(tabType)),
              m_OpenUserQuestId(userQuestId),
              m_PartId(static_cast<int16_t>(partId)),
              m_BattleReturn(btlReturn) {}
    };
};
