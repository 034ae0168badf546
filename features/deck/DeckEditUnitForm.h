#pragma once
#include "features/deck/DeckEditPanelForm.h"
#include "features/deck/DeckEditRes.h"
#include "features/deck/PanelFigure.h"

class OwnerChara;
class ParamChara;
class UiEventBoostLLayout;

// The panel of one member: figure, marks, figures, skills or equipment. Held for a while it opens the window about him.
class DeckEditUnitForm : public DeckEditPanelForm {
public:
    using eDispType = DeckEditForm::eDispType;
    ENUM(eTextDispPanel, LEVEL, POWER_TEXT, POWER, HP_VALUE, ATTACK_VALUE, DEFFENCE_VALUE, SPEED_VALUE, TYPE,
         HEAT_GAUGE);
    DeckEditUnitForm() : DeckEditPanelForm("btn_m_unit_panel_01") {}
    ~DeckEditUnitForm() override;
    DeckEditUnitForm* Setup(GameUiObject* obj, const DeckEditUnitRes::Parts& parts, DeckEditType type,
                            int32_t panelIndex);
    void Destroy() override;
    void SetCorpsData() override { SetPanelUiCharaData(); }
    void SetDispActive(bool active) override;
    void SetDispType(eDispType type);
    eDispType GetDispType() const { return m_DispTyep; }
    void SetUpLeaderObi();

    bool IsReady() const { return m_Mode == MODE::IDLE; }
    bool IsLoadedChara() const;
    bool IsReadySpine() const;

    PanelFigure m_Figure;
    bool m_BoostDispFlg = true, m_StatusOpen = false;

protected:
    // Who stands there: as a rule a member of the player's deck.
    virtual GameCardDataAdapter* Card() const { return Corps().Card(m_PanelIndex); }
    virtual int32_t Power(const OwnerChara& owner) const;
    virtual int32_t Value(const OwnerChara& owner, int32_t item) const;
    virtual void ShowEquips(const OwnerChara& owner);
    void ContIdle() override;
    DeckEditUnitRes::Parts m_Parts;

private:
    bool IsPanelReady() const override;
    void PanelInitLayout() override;
    void CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, UiButtonTypes::eState stat) override;
    void CallBackBtnDecideLayout() override;
    void BeginMove() override;
    void OpenStatus();

    void SetPanelUiCharaData();
    void ShowMarks(const GameCardDataAdapter& card, const ParamChara& chara);
    void ShowFigures(const GameCardDataAdapter& card, const OwnerChara& owner);
    void ShowSkills(const GameCardDataAdapter& card, const OwnerChara& owner);
    void ShowCost(int32_t cost);
    void ChangeDisp();

    Ptr<UiEventBoostLLayout> m_EventBoost;
    eDispType m_DispTyep = eDispType::ABILITY;
    float m_UiCardLongPressTimer = 0;
};
