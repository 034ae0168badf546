#pragma once
#include "features/skills/soulboard/SoulBoardPanels.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardGageLayout;
class CardItemLayout;
class GameUiSpine;
class SoulBoardTreeCell;
class UiScrollList;

// The layouts of the soul board's screen, by their corner.
class SoulBoardTopRes : public HomeResBase {
public:
    static constexpr int32_t MATERIAL_NUM = 3, EQUIP_NUM = 3;
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    Ptr<GameUiObject> m_Bg, m_Board, m_Mask, m_Status, m_Push, m_Logo;
    std::array<Ptr<CardItemLayout>, MATERIAL_NUM> m_Materials;
    std::array<Ptr<CardItemLayout>, EQUIP_NUM> m_UiEquipObject;
    Ptr<CardGageLayout> m_Gage;
    Ref<UiScrollList> m_ScrollList;
};

// One character with its board, its stats and skills, what the next step costs, and the button that raises its level.
// It asks the menu for all that needs the server.
class SoulBoardTopForm : public HomeForm<SoulBoardTopRes> {
public:
    ENUM(eAnim, IN, OUT);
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
    void SetDispActive(bool active);
    void StartAnim(eAnim anim);
    void StartAnime(eSoulBoardAnimeNo anime, std::function<void()> then = {});  // tells what has become better
    bool InitForm() const { return m_InitForm; }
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
    void SetupSkillLvText();
    void SetUpLevelUpText(const OwnerChara& unit);
    void SetUpPanelText(const OwnerChara& unit);
    std::string GetPanelEffect(const OwnerChara& unit) const;
    void SetUpMaterial(int32_t index, int32_t itemId, int32_t count);
    void SetUpMoney(int64_t full, int64_t price);
    void UpDataUnlockBtn();
    void StartLevelUp();
    void ContLevelUp();
    void EndLevelUp();
    void LoadFigure(const OwnerChara& unit);
    void ContFigure();

    SoulBoardTreeCell* m_Cell = nullptr;  // the list's
    Ptr<GameUiSpine> m_SpineObj;
    int32_t m_SpineNo = -1, m_SelectSkillPanelNo = -1, m_levelupSeNo = 0;
    eSBStausDispType m_DispType = eSBStausDispType::PARAM;
    float m_Fill = 0, m_UiCardLongPressTimer = 0;
    bool m_InitForm = false, m_LevelUpStartAnim = false, m_SpineIsPlaced = false;
};
