#pragma once
#include <array>

#include "features/skills/soulboard/SoulBoardPanels.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/UiScrollListBase.h"

// The whole board of a character: the one wide cell of its list. The item is the board's rules.
class SoulBoardTreeCell : public UiScrollCell {
public:
    static constexpr int32_t SUBLAYOUT_NUM = SoulBoardPanels::SUBLAYOUT_NUM;
    // On the board beside its panels: extra skills to learn and to raise, and the window about skill attacks.
    ENUM(eSideBtn, EXTRA_ADD, EXTRA_UP, SKILL_LEARN);

    void Create(const ScrollValue& option) override;  // the card's db id
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

    void UpDataPanelButton();               // places the panels anew
    void UpDataSkilTree(int32_t addLevel);  // whether they are open, with levels to come
    void UpDataLevelGauge(int32_t addLevel);
    void SetUpSelectPanel(int32_t panelNo);  // again: lets it go
    void SetUpBackSelectPanel();
    void SetActive(bool active);
    void PlayOpened(int32_t panelNo);
    void ShowLevelMax(bool shown);  // nothing is left to raise
    // Where they are seen, in 1334 x 750 from the upper left: the chosen panel, and the end of the level gauge.
    std::optional<Vec2> GetSelectPanelPos() const;
    Vec2 GetLevelbar() const;
    // Where a level stands along the board, from 0 to 1.
    float PositionOf(int32_t level);

    std::function<void(int32_t panelNo)> SelectActionFun;  // -1: none is chosen now
    std::function<void(eSideBtn)> SideBtnFun;

private:
    using Panel = SoulBoardPanels::Panel;
    GameUiObject& Row(const Panel& panel) const;
    void PlacePanel(const Panel& panel);
    void ShowPanel(const Panel& panel, int32_t addLevel);
    void ShowSelected(int32_t panelNo, bool selected);
    void ShowLevelCap(const OwnerChara& unit);
    void DispLimitLevelNet(bool shown);  // of the levels that the chosen limit break would open
    int32_t Band() const;

    std::array<Ptr<GameUiObject>, SUBLAYOUT_NUM> m_SubLayout;
    SoulBoardPanels* m_Panels = nullptr;  // the form's, which outlives the list
    int64_t m_UnitDbId = -1;
    int32_t m_BackSelctPanelNo = -1;
    bool m_Nested = false, m_Active = true;
};
