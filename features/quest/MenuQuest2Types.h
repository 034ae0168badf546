#pragma once
#include "scenes/SceneHomeTypes.h"

struct UserSupportCharaList;

struct MenuQuest2Types {
    ENUM(eTabKind, STORY, CHARA, EVENT, SUB, GOLD, VASK, LIMIT_EVENT, HIGH_LEVEL);

    // A helper's unit, as the quest screens keep it.
    struct sReserveUnitList {
        int32_t mCharaId = 0, awaken = 0, transcends = 0, levelMax = 0, level = 0;
        int32_t heatActionSkillLv = 0, heatActionSkill2Lv = 0, skillAttackLv = 0, leaderAbilityLv = 0, abilityALv = 0,
                abilityBLv = 0, abilityCLv = 0;
        int32_t ExHeatActionSkillLv = 0, ExHeatActionSkill2Lv = 0, ExSkillAttackLv = 0, ExLeaderAbilityLv = 0,
                ExOugiLv = 0, ExAbilityALv = 0, ExAbilityBLv = 0, ExAbilityCLv = 0;
        int32_t mEquipId1 = 0, equipLevel1 = 0, equipAbilityLevel1 = 0, mEquipId2 = 0, equipLevel2 = 0,
                equipAbilityLevel2 = 0, mEquipId3 = 0, equipLevel3 = 0, equipAbilityLevel3 = 0;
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
