#pragma once
#include "data/master/NamedColumns.h"

// The extra skills of one character; a negative id = none.
struct GameParamExSkill {
    INT_COLUMNS(GameParamExSkill, CharaID, PatternID, OugiID, HeatActionID, HeatAction2ID, SkillAttackID, LeaderSkillID,
                MaxLeaderSkillLevel, AbilityAID, MaxAblityALevel, AbilityBID, MaxAblityBLevel, AbilityCID,
                MaxAblityCLevel)
    NO_TEXT_COLUMNS
    ENUM(Kind, OUGIID, HEATID, SKILLATTACKID, LEADERSKILLID, ABILITYAID, ABILITYBID, ABILITYCID, HEAT2ID);
};

// What one level of one panel of a level-up board costs.
struct GameParamExSkillLevelUp {
    INT_COLUMNS(GameParamExSkillLevelUp, ID, BoardPuttern, PanelType, Level, UseMoney, CardId, NeedCardNum, Item1Id,
                NeedItem1Num, Item2Id, NeedItem2Num, Item3Id, NeedItem3Num)
    NO_TEXT_COLUMNS
    ENUM(PanelKind, EXSKILLATTACK, EXHEATACTION, EXOUGI, EXLEADERABILITY, EXABILITYA, EXABILITYB, EXLEARNSKILLATACK,
         EXABILITYC, EXABILITYD, EXABILITYE);
};

struct Extensions {
    using Array = std::vector<GameParamExSkill>;
    static int32_t Id(const Array& array, int32_t charaId, GameParamExSkill::Kind kind);  // -1 = no such character
    static int32_t MaxLevel(const Array& array, int32_t charaId, GameParamExSkill::Kind kind);
    static bool AnyExSkill(const Array& array, int32_t charaId);
    static bool HaveExSkill(const Array& array, int32_t charaId, GameParamExSkill::Kind kind);
};

// Those that take a panel kind come sorted by level.
struct GameParamExSkillLevelUpExtensions {
    using Array = std::vector<GameParamExSkillLevelUp>;
    using PanelKind = GameParamExSkillLevelUp::PanelKind;
    static Array GetGameParamExSkillLevelUpArray(const Array& array, int32_t puttern, PanelKind kind);
    static Array GetGameParamExSkillLevelUpArray(const Array& array, int32_t puttern);
    static Array GetGameParamExSkillLevelUpArray(const Array& array, PanelKind kind);
};
