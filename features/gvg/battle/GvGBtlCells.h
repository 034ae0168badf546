#pragma once
// The rows of the battle screen's windows.
#include "data/master/GameParam.h"
#include "features/gvg/core/GvGRecords.h"
#include "ui/UiScrollListBase.h"

// A row whose first button tells who it is.
class GvGBtlCell : public UiScrollCell {
public:
    void SetClickEvent(ClickEvent onClick) override { m_OnClick = std::move(onClick); }

protected:
    void Listen(const ScrollValue& item);  // each time it shows something
    ClickEvent m_OnClick;
};

// A special move or an order. Its button follows whether it may be used just now.
class MenuGvGBtlCellOugiSelectDialog : public GvGBtlCell {
public:
    void UpdateCell();  // once a frame
    bool IsRaid() const { return GameParam::IsKachikomiOugi(m_Ougi.ABILITY_ID); }

protected:
    void ShowOugi(const ScrollValue& item);
    GvG::sOugi m_Ougi;
    bool m_NowState = false;
};
class MenuGvGBtlCellOugi : public MenuGvGBtlCellOugiSelectDialog {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
class MenuGvGBtlCellGourei : public MenuGvGBtlCellOugiSelectDialog {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};

class MenuGvGBtlCellGuildStatusDialog : public GvGBtlCell {
public:
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
