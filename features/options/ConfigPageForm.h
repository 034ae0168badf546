#pragma once
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

// A page of the options, or a line of one. It shows the settings and tells the options screen what was pressed; that
// applies and saves.
class ConfigPageForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, HIDE, IDLE);
    ConfigPageForm() { JobAdd(&ConfigPageForm::JobExec); }
    void SetActive(bool active) override;

    GameUiObject* UiObject() const { return m_UiObj; }
    void InAnime();
    void OutAnime() { m_UiObj->SetInOutAnimReq("s_02", "e_02"); }
    void HidePanel();

protected:
    virtual void JobExec();
    virtual void TextInitSet() {}
    virtual void BtnInitialize(eUiBtnType) {}
    virtual void InitLayout();
    virtual void CallBackBtnOnClick(eUiBtnType) {}              // at once
    virtual void CallBackBtnDecideLayout(eUiBtnType) {}         // when its animation has ended
    void SetComTexts(std::initializer_list<int32_t> messages);  // from text 0 on; -1 leaves one as the layout has it

    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;
};

// Two buttons of which one is chosen: an even one for "on" and the next one for "off".
namespace ConfigSwitch {
enum eChosen { PLAIN, CHOSEN };
inline eUiBtnType Btn(int32_t number) { return static_cast<eUiBtnType>(eUiBtnType::Btn00 + number); }
inline int32_t Number(eUiBtnType type) { return type - eUiBtnType::Btn00; }
std::string Group(int32_t button);
void SetSlice(GameUiObject& ui, int32_t button, const std::string& slice);
void SetLook(GameUiObject& ui, int32_t button, bool on, eChosen chosen);
// The pressed half shows as chosen and takes no touches, the other one does.
void BtnSet(GameUiObject& ui, int32_t button);
// The pair for all switches: a half is chosen when all of them stand that way.
void ShowAll(GameUiObject& ui, std::span<const bool> switches);
}  // namespace ConfigSwitch
