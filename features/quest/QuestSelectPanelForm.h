#pragma once
#include <array>

#include "engine/base/Math.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/quest/QuestDropBalloon.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeBar.h"

class BoostDtlForm;
class CardILayoutForm;
class CardItemLayoutForm;
class GameUiObject;
class QuestSelectPanelRes;

// A quest in the list below its open folder: one of four layouts, which one follows from how it stands. The list's
// cells borrow it and fill it anew.
class QuestSelectPanelForm : public FormBase, public MenuQuest2Types {
public:
    ENUM(eShownKind, NORMAL, NO_BATTLE, LOCK, ADVANCE_LOCK, NUM);
    ENUM(MODE, INIT, BTN_INIT, UPDATE, UNLOCK_INFO_DIALOG, IDLE);
    using Quest = std::shared_ptr<sUserQuestList>;
    struct sPanelData : sQuestPanelData {
        Quest m_QuestData;
    };
    using Row = std::shared_ptr<sPanelData>;

    QuestSelectPanelForm();
    ~QuestSelectPanelForm() override;
    Ptr<QuestSelectPanelForm> Setup(Ptr<QuestSelectPanelRes> panelRes, int32_t resIndex,
                                    std::vector<Ptr<CardItemLayoutForm>> cardItemform, Ptr<CardILayoutForm> cardIform,
                                    Ptr<CardItemLayoutForm> dropItemForm, Ptr<BoostDtlForm> boostDtlForm);
    void SetEventPanel(Ptr<GameUiObject> advanceLockPanel);
    void InfoUpdate(Row row);
    void ConditionsUpdate();  // the quests that they name may have come since
    void SetShow();           // the layout that fits the row
    void SetHide();
    void SetIdle();
    void SetBtnEnable(bool enable);
    void SetActive(bool active) override;  // its touches, for a while
    void QuestClearSetting();
    void Destroy() override;

    Quest GetQuestData() const { return m_QuestData ? m_QuestData->m_QuestData : nullptr; }
    GameUiObject* PanelObj() const { return m_Layouts[eShownKind::NORMAL]; }
    GameUiObject* NoBattleObj() const { return m_Layouts[eShownKind::NO_BATTLE]; }
    GameUiObject* LockObj() const { return m_Layouts[eShownKind::LOCK]; }
    GameUiObject* AdvanceLockObj() const { return m_Layouts[eShownKind::ADVANCE_LOCK]; }
    GameUiObject* UiObject() const { return m_UiObj; }
    Vec2 NormalSize() const { return m_PanelSize[eShownKind::NORMAL]; }
    Vec2 NoBattleSize() const { return m_PanelSize[eShownKind::NO_BATTLE]; }
    Vec2 LockSize() const { return m_PanelSize[eShownKind::LOCK]; }
    Vec2 AdvanceLockSize() const { return m_PanelSize[eShownKind::ADVANCE_LOCK]; }
    Vec2 Size() const { return m_PanelSize[m_PanelKind]; }
    Vec2 SizeOf(ePanelKind kind) const { return m_PanelSize[ShownAs(kind)]; }  // of a row of that kind
    void SetDifficultyState(eDifficultyState state) { m_DifficultyState = state; }
    static std::string FightingPowerTextGet(int32_t power);

    std::function<eTabKind()> TabKind;
    std::function<const std::vector<std::shared_ptr<sOpEventList>>&()> EventList;
    std::function<void(Quest)> SelectQuest, StoryViewingFunc;
    std::function<Quest(const std::string& name)> SearchQuestDataFunc;
    std::function<Quest(int32_t mQuestId, eTabKind tab)> SearchIdQuestDataFunc;
    std::function<bool()> GetOpenFlgFunc, GetOpenPanelFlgFunc, GetCloseFolderAnimFlgFunc;
    std::function<float()> GetDropItemIconAnimTimeFunc;
    std::function<void()> SelectQuestClickFunc;
    float ShowPosY = 0;

    // Why a quest cannot be chosen yet; empty without such a condition.
    std::string GetReleaseConditionText(const sUserQuestList& quest, int32_t index) const;
    bool IsReleaseCondition(const sUserQuestList& quest, int32_t index) const;
    std::string GetReleaseText(const sUserQuestList& quest) const;  // all of it
    // Its mark: nothing, some goals, all done, won without a goal.
    static int32_t GetClearOrb(const sUserQuestList& quest);

private:
    static eShownKind ShownAs(ePanelKind kind);
    const sUserQuestList& Data() const { return *m_QuestData->m_QuestData; }
    eTabKind Tab() const { return TabKind ? TabKind() : eTabKind::STORY; }
    bool IsUsedUp() const { return Data().sallyLimit >= 1 && Data().sallyCount >= Data().sallyLimit; }
    void JobExec();
    void PanelInitLayout();
    void TextUpdate();
    void CostTextUpdate();
    void ImageUpdate();
    void NormalImageUpdate();
    void RewardUpdate();
    void BadgeUpdate();
    void AdvanceSetting();
    void ShowUsedUp();
    void BoostUpdate();
    void BtnInitLayout(eUiBtnType type);
    void PlaceNewBadge();
    void CallBackPanelBtnOnClick(eUiBtnType type);    // its animation has ended
    void CallBackPanelBtnOnClick02(eUiBtnType type);  // it was pressed

    Ptr<QuestSelectPanelRes> m_PanelRes;
    size_t m_ResIndex = 0;
    std::array<Ptr<GameUiObject>, eShownKind::NUM> m_Layouts;
    std::array<Vec2, eShownKind::NUM> m_PanelSize;
    Ref<GameUiObject> m_UiObj, m_NewBadgeAt;
    MODE m_Mode = MODE::INIT;
    Row m_QuestData;
    eShownKind m_PanelKind = eShownKind::NORMAL;
    std::vector<Ptr<CardItemLayoutForm>> m_CardItemForm;  // the cost, the reward for all goals
    Ptr<CardILayoutForm> m_CardIForm;
    Ptr<CardItemLayoutForm> m_DropItemIcon;
    Ptr<BoostDtlForm> m_BoostDtlForm;
    eDifficultyState m_DifficultyState = eDifficultyState::NORMAL;
    QuestDropBalloon m_Drop;
    HeaderAndBarOff m_BarsOff;
    bool m_StaminaTextInitFg = false, _vipCostDownEffect = false, m_BoostAddFlg = false, m_Enable = true;
};
