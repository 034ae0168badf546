#pragma once
#include "features/deck/DeckEditPanelForm.h"
#include "features/deck/PanelFigure.h"

class CardGageLayout;
class GvGCorps;

// A place of a guild battle deck. Held for a while it opens the window about who stands there.
class GvGOrgPanel : public DeckEditPanelForm {
public:
    GvGOrgPanel() : DeckEditPanelForm("btn_gvg_top_ch_pnl_01") {}
    ~GvGOrgPanel() override;
    void Setup(GameUiObject* obj, CardGageLayout* gage, int32_t place, RenderTextureMan::TYPE figure);
    void Destroy() override;
    void SetCorpsData() override;
    void SetDispActive(bool active) override { m_Figure.SetActive(active); }
    void ShowStatus(bool shown);
    bool IsReady() const { return m_Mode == MODE::IDLE && m_Figure.IsLoaded(); }
    bool IsReadySpine() const { return m_Figure.IsReady(); }
    void SetDrag(bool on) { m_DragEnable = on; }
    int64_t DbId() const;

    std::function<GvGCorps*()> m_GetCorps;

private:
    void PanelInitLayout() override;
    void ContIdle() override;
    void CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, UiButtonTypes::eState stat) override;
    void BeginMove() override;
    PanelFigure m_Figure;
    Ptr<CardGageLayout> m_Gage;
    float m_Hold = 0;
    bool m_StatusShown = false;
};
