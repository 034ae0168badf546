#pragma once
#include "features/deck/DeckEditRes.h"
#include "framework/screen/FormBase.h"

class DeckEditEquipRes : public DeckEditPanelRes {};

// A place for a piece of equipment: its picture, or the mark of an empty one.
class DeckEditEquipForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE);
    DeckEditEquipForm() { JobAdd(&DeckEditEquipForm::ExecJob); }
    DeckEditEquipForm* Setup(GameUiObject* obj) {
        m_UiObj = obj;
        return this;
    }
    void Destroy() override;
    void SetActive(bool active) override;
    void TextureChange(int32_t equipNo);  // below 1: empty
    void SizeAdjust();                    // as large as what it lies in
    GameUiObject* UiObject() const { return m_UiObj; }

private:
    void ExecJob();
    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;
};
