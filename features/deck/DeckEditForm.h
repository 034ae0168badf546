#pragma once
#include "features/deck/DeckEditCorps.h"
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

class DeckEditRes;
class UiDLTexture;

// The corps screen around its panels: tabs, name, power, buttons, and the two pages, of which one is seen at a time.
// What the player asks for it tells the menu by a request or a callback.
class DeckEditForm : public FormBase, public DeckEditTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, IDLE);
    ENUM(eDispType, ABILITY, EQUIP);
    ENUM(eAnime, ENTER, REST, LEAVE);
    ENUM(eTextDispBase, DECK_NAME, TOTAL_POWER, TOTAL_POWER_NAME, TOTAL_COST, TOTAL_COST_NAME);
    ENUM(eBtnBase, AUTO_DECK = eUiBtnType::Btn00, DECK_NAME, PAGE_LEFT, PAGE_RIGHT, ALL_EDIT, DISP_CHANGE);
    static constexpr int32_t FLICK_LENGHT = 150, FLICK_FRAME = 45, CORPS_NAME_LENGTH = 10;

    DeckEditForm();
    DeckEditForm* Setup(DeckEditRes* res);
    void Destroy() override;
    void SetActive(bool active) override;
    void SetDispActive(bool active);
    void SetCorpsData() { SetBaseUiCorpsData(); }
    void SetLeaderSkillName(const std::string& leader, const std::string& context);
    void TabTextureChange(int32_t corpsNo, int32_t corpsNoReq);
    void CountUp(int32_t from, int32_t add);  // towards the deck's power

    void StartAnime(int32_t inDispNo, eAnime anime);
    bool IsEndAnime(int32_t inDispNo) const;  // true while the panels still move
    bool ChkOutAnimeLabel(int32_t inDispNo) const;
    void StartRightScrollOut() { Scroll("e_00", "s_00"); }
    void StartLeftScrollOut() { Scroll("s_00", "e_00"); }
    bool IsEndScroll() const { return !m_UiObj->ChkInOutAnimPlayingAll(); }
    bool CheckFlickRight() { return CheckFlick(1); }
    bool CheckFlickLeft() { return CheckFlick(-1); }
    void SetActiveButton(eBtnBase btnType, bool value);
    void SetActiveButtonTutorial51(bool isActive) { m_UiObj->SetBtnRaycastTarget("con_btn_04", isActive); }
    GameUiObject* Page(int32_t page) const { return page == 0 ? m_UiSubObj : m_UiSubObj2; }

    std::function<int32_t()> SelectCortpsNo;
    std::function<void()> SetChangeCorpsNameFgFunc, SetAutoCorpsReqFunc;
    std::function<void(int32_t add)> SetSelectCorpsNoAddFunc;
    DeckEditType m_EditType = DeckEditType::STORY;
    Ptr<GameUiObject> m_UiObj, m_UiBgObject, m_UiBg2Object, m_UiSubObj, m_UiSubObj2, m_UiSubLeaderObj;
    eDispType m_DispType = eDispType::ABILITY;
    // Requests, which the menu clears; m_UnitScrollOutReq is its own, while a page moves.
    bool m_AllEditReq = false, m_ModeChangeReq = false, m_UnitScrollOutReq = false;
    bool m_EnableScroll = true;

private:
    void ExecJob();
    void PanelInitLayout();
    void SetBaseUiCorpsData();
    void SetUpTotalPowerText(int32_t power);
    void UpdateName();
    void UpdateTotalPower();
    void ShowDispType();
    void CallBackBtnDecideLayout(eBtnBase type);
    void OpenNameEntry();
    void Scroll(const char* from, const char* to);
    bool CheckFlick(int32_t direction);
    const char* PanelView() const;
    DeckEditCorps Corps() const { return {m_EditType, SelectCortpsNo ? SelectCortpsNo() : 0}; }

    MODE m_Mode = MODE::INIT;
    std::string m_InputCorpsName;
    int32_t m_beforeTotalPower = 0, m_AddTotalPower = 0, m_sPosX = 0, m_ePosX = 0;
    bool m_IsDramUp = false;
};
