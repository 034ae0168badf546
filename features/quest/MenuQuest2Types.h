#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "scenes/SceneHomeTypes.h"

struct RsvUnitList;
struct UQstDffList;
struct UQstFldList;
struct UQstList;
struct UserCharaList;
struct UserSupportCharaList;

struct MenuQuest2Types {
    ENUM(eTabKind, NONE = -1, STORY, CHARA, EVENT, SUB, GOLD, VASK, LIMIT_EVENT, NUM = LIMIT_EVENT, HIGH_LEVEL);
    static constexpr size_t TAB_KIND_NUM = eTabKind::HIGH_LEVEL + 1;
    // Parts that screens know by their number.
    ENUM(eTabId, A_K = 11, S_T, N_H, M_W, LIMITED_TIME, DAY_OF_THE_WEEK, SIDE_STORY, GUIDANCE = 19, A_DATE = 23,
         BEFOREHAND = 25, PVE = 27, SUPER_ULTIMATE_QUEST = 40);
    ENUM(eEventKind, USER_LV_UP = 1, ITEM_GET, SCRATCH, IN_ADVANCE_QUEST, GVG, CIRCLING, TOWER, SCOUTARENA);
    ENUM(eSallyKind, NONE, CHARA);
    ENUM(eCorpsUseType, NORMAL = 1, FIXED_CORPS);
    ENUM(eDifficultyState, NORMAL, HARD);
    ENUM(ePanelKind, FOLDER, NORMAL_PANEL, NO_BATTLE_PANEL, LOCK_PANEL, ADVANCE_LOCK_PANEL);
    // How far the lists of the other kinds have come while the map is shown.
    ENUM(eComStep, STORY_LOAD_START, STORY_LOAD, CHARA_LOAD_START, CHARA_LOAD, EVENT_LOAD_START, EVENT_LOAD,
         PVE_LOAD_START, PVE_LOAD, SUB_LOAD_START, SUB_LOAD, HIGHT_LV_LOAD_START, HIGHT_LV_LOAD, VASK_LOAD_START,
         VASK_LOAD, GOLD_LOAD_START, GOLD_LOAD, LOAD_END, IDLE);

    // What a campaign leaves at quests besides their usual things.
    struct sDropItemData {
        int32_t dropItemKind = 0, dropItemValue = 0, dropItemImageID = 0;
    };
    static void AddDrops(std::vector<sDropItemData>& to, const std::vector<sDropItemData>& more);  // once each
    struct sQstRewAddList {
        int32_t kind = 0, mQuestId = 0, rewardKind = 0, rewardValue = 0, imgId = 0;
    };

    // A row of the map's lists.
    struct sQuestPanelData {
        ePanelKind m_PanelKind = ePanelKind::FOLDER;
    };
    struct sWeekSortDataList {
        int32_t index = 0, id = 0;
    };

    // --- The player's quests of a kind: difficulties, their parts, the parts' folders, the folders' quests. Made from
    // the server's replies in one place (MenuQuest2Types.cpp); the screens share and change the records.
    struct sUserQuestList;
    struct sUserQuestFolderList {
        int32_t mFolderId = 0, countTotal = 0, clearCount = 0, compCount = 0, unreadCount = 0, backImgId = 0,
                spineId = 0, resetFlg = 0, unlockFlg = 0, unlockItemId = 0, unlockItemCount = 0, unlockCount = 0,
                costDownFlg = 0, playerExpUpFlg = 0, bondPointUpFlg = 0, fundsUpFlg = 0, rewardCountUpFlg = 0,
                rewardRateUpFlg = 0;
        std::string folderName, releaseCondition;
        DateTime createDt, endDt;  // the end: that of its first quest
        bool dropGoldBadgeFlg = false;
        std::vector<sDropItemData> dropItemData;
        std::vector<std::shared_ptr<sUserQuestList>> userQuestList;
    };
    using Folders = std::vector<std::shared_ptr<sUserQuestFolderList>>;
    struct sUserQuestPartList {
        int32_t mPartId = 0, imageId = 0;
        std::string partName;
        bool unreadFlg = false;
        Folders userQuestFolderList;
    };
    struct sUserDifficultyList {
        int32_t difficulty = 0;
        int32_t storyUnread = 0, characterUnread = 0, eventUnread = 0, subUnread = 0, pveUnread = 0, ultimateUnread = 0,
                originalUnread = 0, goldUnread = 0;
        int32_t storyCount = 0, characterCount = 0, eventCount = 0, subCount = 0, pveCount = 0, ultimateCount = 0,
                originalCount = 0, goldCount = 0;
        bool dropGoldBadgeFlg = false;
        std::vector<sDropItemData> dropItemData;
        std::vector<std::shared_ptr<sUserQuestPartList>> userQuestPartList;
        int32_t GetUnread(int32_t place) const;  // by the board's places (QuestSelectForm); -1: not counted here
    };
    struct sQuestSectionList {
        int32_t mSectionId = 0, imageId = 0;
        std::string sectionName;
    };
    struct sQuestDataList {
        int32_t storyUnlockFlg = 0, characterUnlockFlg = 0, eventUnlockFlg = 0, subUnlockFlg = 0, ultimateUnlockFlg = 0,
                originalUnlockFlg = 0, goldUnlockFlg = 0, dayLimitOverwriteFlg = 0;
        bool dropGoldBadgeFlg = false;
        std::vector<sQuestSectionList> userQuestSectionList;
        std::vector<sQstRewAddList> qstRewAddList;
        std::vector<sDropItemData> dropItemData;
        std::vector<std::shared_ptr<sUserDifficultyList>> userDifficultyList;  // the easiest first

        sUserDifficultyList* Difficulty(int32_t difficulty) const;  // by its value; none: not there
    };
    using QuestDataList = std::vector<std::shared_ptr<sQuestDataList>>;  // by eTabKind

    struct sOpEventList {
        int32_t eventType = 0, eventId = 0, eventKind = 0, itemId1 = 0, eventImageId1 = 0, eventImageId2 = 0,
                eventImageId3 = 0, eventImageId4 = 0, eventImageId5 = 0;
        std::string eventName, categoryImageId, bannerImageId;  // numbers of eight digits
        DateTime startDt, endDt, eventEndDt;
        bool unreadFlg = false, dropGoldBadgeFlg = false, isClose = false;
        std::vector<sDropItemData> dropItemData;
        Folders userQuestFolderList;
    };
    using Events = std::vector<std::shared_ptr<sOpEventList>>;

    // The replies with a kind's tree: the list of folders, and what comes after a quest that is only a story.
    template <class Reply>
    static std::shared_ptr<sQuestDataList> ToQuestData(const Reply& reply, bool pve = false);
    // The difficulties alone, with what the campaign adds to them.
    static std::vector<std::shared_ptr<sUserDifficultyList>> ToDifficulties(const std::vector<UQstDffList>& list,
                                                                            std::vector<sQstRewAddList> added,
                                                                            bool pve = false);
    static Folders ToFolders(const std::vector<UQstFldList>& list, std::vector<sQstRewAddList>& added,
                             int32_t difficulty, bool pve);
    template <class Reply>
    static Events ToEvents(const Reply& reply);  // those with things to collect first

    // Where a quest stands in a kind's tree.
    struct QuestPlace {
        int32_t difficulty = 0, part = 0, folder = 0;
        std::shared_ptr<sUserQuestList> quest;
        explicit operator bool() const { return quest != nullptr; }
    };
    static QuestPlace Find(const sQuestDataList* data, const std::function<bool(const sUserQuestList&)>& is);
    // Whether the story's second chapter still lies ahead of the player, as far as that quest.
    static bool IsStoryAhead(const sQuestDataList* story, int32_t mQuestId);
    static bool IsGuideNeeded(const sQuestDataList* story);  // a sign leads new players to the story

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
        bool pveFlg = false, noSupportFlg = false, clearHistoryFlg = false, noSallyRepetFlg = false,
             dropGoldBadgeFlg = false;
        std::vector<sDropItemData> dropItemData;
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
        int64_t m_ReturnUserQuestId = -1;
        QuestArgumentInfo(int32_t tabType, std::string dramaId, int64_t userQuestId, int32_t partId, bool btlReturn)
            : m_DramaId(std::move(dramaId)),
              m_TabType(static_cast<int16_t>(tabType)),
              m_OpenUserQuestId(userQuestId),
              m_PartId(static_cast<int16_t>(partId)),
              m_BattleReturn(btlReturn) {}
    };
};
