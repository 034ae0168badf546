#pragma once
#include "features/deck/DeckEditForm.h"

class UiButtonAnimeBase;

// What the panel of a character and that of an empty place have in common: a touch changes who stands there, and pulled
// aside it follows the finger. The menu reads the marks, and says where the panel goes.
class DeckEditPanelForm : public FormBase, public DeckEditTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE);
    ENUM(eBtnPanel, PANEL = eUiBtnType::Btn00);

    void Destroy() override;
    void SetActive(bool active) override;
    virtual void SetCorpsData() = 0;
    virtual void SetDispActive(bool active) = 0;

    Vec3 GetPanelPosition() const { return m_UiObj->Root()->LocalPosition(); }
    void ResetPanelLoacalPostion() { m_UiObj->Root()->SetLocalPosition(m_InitPosition); }
    void AddPanelLoacalPostion(Vec3 targetVec) { m_UiObj->Root()->SetLocalPosition(GetPanelPosition() + targetVec); }
    void SetAutoMovePanel(Vec3 targetVec, int32_t frame);
    void SetPanelSize(float size);
    void ChangeDragFlg() { m_DragEnable = !m_DragEnable; }

    std::function<int32_t()> SelectCortpsNo;
    std::function<void(int32_t place)> SetChangeCharaNoReqFunc;
    Ptr<GameUiObject> m_UiObj;
    DeckEditType m_EditType = DeckEditType::STORY;
    int32_t m_PanelIndex = -1, m_NowPanelIndex = -1;  // its place, and the one it is to go to
    Vec3 m_InitPosition;
    bool m_touch = false, m_touchMoveFlg = false, m_AttachFlg = false;  // pressed, pulled, let go

protected:
    explicit DeckEditPanelForm(const char* face);
    void SetupPanel(GameUiObject* obj, DeckEditType type, int32_t panelIndex);
    DeckEditCorps Corps() const { return {m_EditType, SelectCortpsNo ? SelectCortpsNo() : 0}; }
    int64_t MemberId() const { return Corps().Id(m_PanelIndex); }
    static bool IsFirstTutorial();

    virtual bool IsPanelReady() const { return true; }
    virtual void PanelInitLayout() = 0;
    virtual void ContIdle() { ContMove(); }
    virtual void CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, UiButtonTypes::eState stat);
    virtual void CallBackBtnDecideLayout();
    virtual void BeginMove();
    void ContMove();
    void EndTouch();

    MODE m_Mode = MODE::INIT;
    bool m_DragEnable;

private:
    void ExecJob();
    bool IsDragTouch();
    void MovePanel();

    const char* m_Face;  // whose image says how large the panel is
    Vec3 m_DragMovePos;
    float m_BakTouchX = 0;
    int32_t m_MoveCount = 0;
    bool m_AutoMove = false;
    bool m_WasPulled = false;  // the press is no tap any more
};

// Stands where nobody does.
class DeckEditUnitEmptyForm : public DeckEditPanelForm {
public:
    DeckEditUnitEmptyForm() : DeckEditPanelForm("btn_m_unit_panel_00") {}
    DeckEditUnitEmptyForm* Setup(GameUiObject* obj, DeckEditType type, int32_t panelIndex);
    void SetCorpsData() override { m_UiObj->SetActive(MemberId() < 1); }
    void SetDispActive(bool active) override { m_UiObj->SetActive(active); }

private:
    void PanelInitLayout() override { SetCorpsData(); }
    void ContIdle() override;
};
