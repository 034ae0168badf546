#pragma once
#include <array>

#include "data/master/GameParam.h"

class OwnerChara;
struct StrengthBoostList;

// What a campaign can make cheaper.
ENUM(eStrenghtBoostType, NONE, LEVEL_UP, SKILL_ATK, HEAT_ACT, AWAKE, LIMIT_BREAK, LEADER_ABI, ABILITY, LEVEL_BREAK,
     NUM);
ENUM(eSBStausDispType, PARAM, LEADER_SKILL, ABILITY_SKILL, EQUIP);
// The messages of the board after a step.
ENUM(eSoulBoardAnimeNo, NONE = -1, LEVEL_UP, LIMIT_BREAK, AWAKE_UP, SKILL_ATK_LVUP, HEAT_LVUP, ABILITY_LVUP,
     LEVEL_LIMIT_BREAK);

struct SoulBoardUtility {
    static std::string GetSelectSkillPanelString(int32_t panelNo);  // the name of its kind
    // Whether the player has its items; or a second card of the same character, which only a break takes.
    static bool ChkNeedItemNum(int32_t panelNo, bool items, int64_t cardDbId);
    static int64_t Discounted(int64_t price, int32_t percent);
};

// A character's board: which panels it has, where they are, whether they are open, and what they cost today.
class SoulBoardPanels {
public:
    using Item = GameParam::eSoulBoardItem;
    using Kind = GameParam::eSoulBoardPanelType;
    static constexpr int32_t SUBLAYOUT_NUM = 10, LEVEL_BREAK_PANEL_NO = 9, LEVEL_BREAK_START = 100,
                             LEVEL_BREAK_END = 200, ALL_BREAKS = 4;
    // The places of a row: six ordinary ones, one limit break for each half; and the level break beside the board.
    ENUM(ePlace, FIRST, SECOND_HALF = 3, LIMIT_1 = 6, LIMIT_2, LEVEL_BREAK);
    // SHORT: only funds or materials are missing.
    ENUM(eState, OPEN, READY, SHORT, LOCKED);
    struct Panel {
        int32_t m_LayoutNo, m_PanelNo, m_PanelType, m_Place;
    };
    // All that depends on the kind.
    struct Look {
        int32_t name;
        eStrenghtBoostType boost;
        const char* face;
        eSBStausDispType tab;
        eSoulBoardAnimeNo shown;
    };

    explicit SoulBoardPanels(int64_t unitDbId = -1) : m_UnitDbId(unitDbId) {}
    static const Look& LookOf(int32_t panelNo);
    static int32_t KindOf(int32_t panelNo) { return GameParam::GetSoulBoardData(panelNo)[Item::PANEL_TYPE]; }
    static bool IsBreak(int32_t panelNo);   // of a limit or of the level cap: these take a second card, too
    static int32_t BandOf(int32_t rarity);  // the last level of its board

    void SetUnlockIdList(const std::vector<int32_t>& ids);                       // beside those that are open
    void SetStrenghtBoostList(const std::vector<StrengthBoostList>& campaigns);  // in place of earlier ones
    void PlacePanels();

    const OwnerChara* Unit() const;  // none when the card is gone
    const std::vector<Panel>& List() const { return m_PanelDataList; }
    const Panel* Find(int32_t panelNo) const;
    const Panel* GetPanelBtnData(int32_t panelNo) const;    // the one of its kind before it
    int32_t GetClosedBefore(int32_t panelNo) const;         // a panel that has to be open first; -1: none is missing
    int32_t GetSamePanelBtnCountNo(int32_t panelNo) const;  // the how manyth of its kind, from 1
    int32_t GetLimitBreakPanelNo() const;                   // the next one; -1: all are open
    int32_t GetLevelBreakPanelNo() const;
    bool IsOpen(int32_t panelNo) const;
    eState State(int32_t panelNo, int32_t addLevel = 0) const;
    bool IsLevelReached(int32_t panelNo, int32_t addLevel = 0) const;
    int64_t GetNeedMoney(int32_t panelNo) const;
    bool ChkUnlockAbirity(int32_t panelType) const;    // the skill that this kind raises is not at its first level
    int64_t GetUnitTotalPower(int32_t panelNo) const;  // of the guild battle deck with this character, once it is open
    bool IsReduced() const { return m_correctionFunds != decltype(m_correctionFunds){}; }  // anything
    int32_t Discount(int32_t boost) const { return m_correctionFunds[static_cast<size_t>(boost)]; }

    int64_t m_UnitDbId;

private:
    std::vector<Panel> m_PanelDataList;
    std::vector<bool> m_unlockSkillPanel;
    std::array<int32_t, eStrenghtBoostType::NUM> m_correctionFunds{};
};

// The levels that are being added while the button is held. Their funds leave the player's at once, so that he sees
// them go, and come back when the server refuses or he leaves.
class SoulBoardLevelUp {
public:
    struct Cost {
        int64_t money = 0, fullMoney = 0;
        std::array<std::pair<int32_t, int32_t>, 3> items{};  // id and count; an id below 1: none
    };
    explicit SoulBoardLevelUp(const SoulBoardPanels& panels) : m_Panels(panels) {}
    ~SoulBoardLevelUp() { GiveBack(); }
    Cost Next() const;
    bool CanAdd() const;
    void Add();
    void GiveBack();
    void Accepted();                     // the reply has brought the player's new funds
    int32_t Held(int32_t itemId) const;  // less what the added levels take
    int32_t AddLevel() const { return m_AddLevel; }
    int64_t UseMoney() const { return m_UseMoney; }

private:
    const SoulBoardPanels& m_Panels;
    int32_t m_AddLevel = 0;
    int64_t m_UseMoney = 0;
    std::map<int32_t, int32_t> m_UseItemFixNumDic;
};
