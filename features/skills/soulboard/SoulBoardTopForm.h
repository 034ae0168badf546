#pragma once
#include "features/skills/soulboard/SoulBoardLights.h"
#include "features/skills/soulboard/SoulBoardPanels.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardGageLayout;
class CardILayout;
class CardItemLayout;
class GameUiSpine;
class SoulBoardTreeCell;
class UiScrollList;

// The layouts of the soul board's screen, by their corner.
class SoulBoardTopRes : public HomeResBase {
public:
    static constexpr int32_t MATERIAL_NUM = 3, EQUIP_NUM = 3, LOGO_NUM = 12;
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    int64_t m_UnitDbId = -1;  // whose board it is
    Ptr<GameUiObject> m_Bg, m_Board, m_Mask, m_Status, m_Push, m_Logo;
    std::array<Ptr<CardItemLayout>, MATERIAL_NUM> m_Materials;
    std::array<Ptr<CardItemLayout>, EQUIP_NUM> m_UiEquipObject;
    Ptr<CardILayout> m_SpareCard;  // the character himself, whom a break can use up
    std::array<Ptr<GameUiObject>, SoulBoardLights::NUM> m_UiLvUpAnimObject;  // the lights
    std::array<Ptr<GameUiObject>, LOGO_NUM> m_UiLvUpAnim2Object;             // one for each level, over the button
    Ptr<CardGageLayout> m_Gage;
    Ref<UiScrollList> m_ScrollList;
};

// One character with its board, its stats and skills, what the next step costs, and the button that raises its level.
// It asks the menu for all that needs the server.
class SoulBoardTopForm : public HomeForm<SoulBoardTopRes> {
public:
    ENUM(eAnim, IN, OUT);
    // The texts and buttons of its status window.
    ENUM(eSoulBoardText, PANEL_TITLE = 1, SKILL_LEVEL, MONEY, HP, ATK = 6, DEF = 8, SPD = 10, SKILL_LEVEL2 = 16,
         LEDAR_SKILL_NAME, TOTAL_POWER = 29, CARD_NAME, STRIKE_LINE = 33, LEVEL_TEXT, COUNT = 60, OLD_MONEY = 63,
         SPARE_COUNT);
    ENUM(eSoulBoardBtn, UNIT_CHANGE = 10, SKILL_CHANGE, SKILL_UNLOCK, ZBALL_UNLOCK, CARD_UNLOCK, LV_UP,
         UNIT_STATUS = 18, SKILL_DETAIL, DISP_CHANGE, ABILITY_CHANGE, ARROW_L, ARROW_R, SKILLS = 25, ABILITIES = 27);
    SoulBoardTopForm();
    ~SoulBoardTopForm() override;

    SoulBoardPanels m_Panels;
    SoulBoardLevelUp m_LevelUp{m_Panels};
    std::function<void()> OnChangeUnit, OnLevelUp, OnExtraAdd, OnExtraUp, OnSkillLearn;
    std::function<void(bool byCard)> OnOpenPanel;

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void SetForceActive(bool active) { SetActive(active); }
    // While a tutorial has it switched off nothing but the push button can be touched, and that only when it says so.
    void SetTutorialActive(bool active, bool push = false);
    void SetDispActive(bool active);
    void StartAnim(eAnim anim);
    void StartAnime(eSoulBoardAnimeNo anime, std::function<void()> then = {});  // tells what has become better
    void RequestPanelUnlockEffect();                                            // on the chosen panel
    // A tutorial scrolls the board: 1 to its beginning, 0 and 2 to its second quarter, 3 past its middle.
    void StartTutorialScroll(int32_t no);
    bool IsStopTutorialScroll(int32_t no);  // it is there
    bool InitForm() const { return m_InitForm; }
    bool IsPressed() const { return m_LevelUpStartAnim; }
    int32_t SelectSkillPanelNo() const { return m_SelectSkillPanelNo; }

    void UpDataCurrentUnit() {}  // the card is looked up each time
    void UpDataCurrendUnitToCell();
    void SetUnit(bool isUpdataUnit);  // true: the figure, too
    void UpdataSkillPanel();          // after the board has changed
    void SelectPanel(int32_t panelNo);

private:
    void PressedStatus(eUiBtnType type);
    void HoldUnit(const UiButtonAnimeEventArgs& args);
    void SelectedPanel(int32_t panelNo);
    void ChangeDispLayer();
    // The character as it is after the levels that are being added, or with the chosen panel open.
    struct sStep {
        int32_t level, awake, limit, gains;  // gains: eAjustKind
    };
    sStep Coming(const OwnerChara& unit) const;
    void SetUpStats(const OwnerChara& unit);
    void SetUpSkills(const OwnerChara& unit);
    void SetUpEquip(const OwnerChara& unit);
    void OpenEquipChange(int32_t index);
    void OpenUpSkillDetailWindow();
    void ContArrows();
    void ScrollToLevel(int32_t level);
    void ContScroll();
    void SetupSkillLvText();
    void SetUpLevelUpText(const OwnerChara& unit);
    void SetUpPanelText(const OwnerChara& unit);
    std::string GetPanelEffect(const OwnerChara& unit) const;
    std::string GetAbilityEffect(int32_t dataId, int32_t rank) const;
    void SetUpMaterial(int32_t index, int32_t itemId, int32_t count);
    void SetUpMoney(int64_t full, int64_t price);
    void UpDataUnlockBtn();
    // SoulBoardTopFormPush.cpp
    void StartLevelUp();
    void ContLevelUp();
    void AddLevel();
    void EndLevelUp();
    void ContLights();
    void ShowLevelMax();
    void LoadFigure(const OwnerChara& unit);
    void ContFigure();

    SoulBoardTreeCell* m_Cell = nullptr;  // the list's
    Ptr<GameUiSpine> m_SpineObj;
    SoulBoardLights m_Lights;
    std::optional<float> m_ScrollTo;
    eUiBtnType m_HeldArrow = eUiBtnType::None;
    int32_t m_SpineNo = -1, m_SelectSkillPanelNo = -1, m_levelupSeNo = -1;
    int32_t m_Show = 0;         // counts what has been told
    int32_t m_RaisedKind = -1;  // the kind of panel whose gain is being told
    eSoulBoardAnimeNo m_Anime = eSoulBoardAnimeNo::NONE;
    eSBStausDispType m_DispType = eSBStausDispType::PARAM;
    float m_Fill = 0, m_UiCardLongPressTimer = 0;
    bool m_InitForm = false, m_LevelUpStartAnim = false, m_SpineIsPlaced = false, m_TutorialActive = true;
};
