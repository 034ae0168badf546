#pragma once
#include "features/deck/DeckEditPanelForm.h"
#include "features/deck/DeckEditRes.h"
#include "presentation/RenderTextureMan.h"

class GameUiSpine;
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

    RenderTextureMan::TYPE m_SpineRtType = RenderTextureMan::TYPE::NONE;
    bool m_BoostDispFlg = true, m_StatusOpen = false;

private:
    bool IsPanelReady() const override;
    void PanelInitLayout() override;
    void ContIdle() override;
    void CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, UiButtonTypes::eState stat) override;
    void CallBackBtnDecideLayout() override;
    void BeginMove() override;
    void OpenStatus();

    void SetPanelUiCharaData();
    void ShowMarks(const GameCardDataAdapter& card, const ParamChara& chara);
    void ShowFigures(const GameCardDataAdapter& card, const OwnerChara& owner);
    void ShowSkills(const GameCardDataAdapter& card, const OwnerChara& owner);
    void ShowCost(int32_t cost);
    void ShowModel(const ParamChara& chara);
    void ReleaseModel();
    void ContModel();
    void PlaceModel();
    void ChangeDisp();

    DeckEditUnitRes::Parts m_Parts;
    Ptr<GameUiSpine> m_SpineObj;
    Ptr<UiEventBoostLLayout> m_EventBoost;
    eDispType m_DispTyep = eDispType::ABILITY;
    int32_t m_spineTexId = 0, m_dispCount = 0,
            m_SpineActiveReq = -1;  // of the last: 1 to be shown, 0 hidden, when it is there
    bool m_spineLoad = false;       // it has no place yet
    float m_UiCardLongPressTimer = 0;
};
