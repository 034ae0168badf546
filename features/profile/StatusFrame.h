#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class RawImageEx;
class StatusCharaListForm;
class StatusFrame;
class StatusPlateListForm;

// The window of a player's profile, which the player's own and another player's have in common: three pages side by
// side, arrows that turn them, and dots that tell which is shown. The first page is a menu of its own.
struct StatusFrameTypes {
    ENUM(ePage, MAIN, PLATE, CHARA, NONE);
    ENUM(eStep, NONE, INIT, MAIN_OPEN, BASE_OPEN, MAIN_SETTING, PLATE_SETTING, CHARA_SETTING, IDLE);
};

class StatusFrameRes : public HomeResBase {
public:
    static constexpr const char *UI_LARROW_PATH = "Layout/mw_status/root_mw_status_user_pl_cl_layout_root",
                                *UI_RARROW_PATH = "Layout/mw_status/root_mw_status_user_pl_cr_layout_root",
                                *UI_INDICATOR_PATH = "Layout/mw_status/root_mw_status_user_bc_layout_root",
                                *BG_LAYOUT = "Layout/res_bg/root_res_bg_0000000_layout_root";
    ENUM(eArrow, LEFT, RIGHT, NUM);

    void Destroy() override;
    bool IsResReady() override;
    void ContLoad() override;
    GameUiObject* ArrowLayout(eArrow arrow) const { return m_UiArrowObject[arrow]; }
    GameUiObject* BgLayout() const { return m_BgLayout; }
    GameUiObject* IndicatorObject() const { return m_IndicatorObject; }

    Ptr<GameUiObject> m_UiArrowObject[eArrow::NUM], m_BgLayout, m_IndicatorObject;
};

class StatusFrameForm : public HomeForm<StatusFrameRes> {
public:
    static constexpr float BTN_INTERVAL = 0.5f;

    void ContInitStart() override;

    void Open();
    void Close() { m_IsOpen = false, SetInOutAnim(false); }
    bool IsOpen() const { return m_IsOpen; }
    void SetInOutAnim(bool isIn);
    void AllButtonTouchSet(bool touchEnable);
    void ArrowActive(bool active);
    void SetIndicatorTexture();
    void SwitchIndicatorTexture();
    void CallBackBtnAction(eUiBtnType type);

    Ref<StatusFrame> m_Frame;

private:
    void SetDot(int32_t page, bool current);
    Ref<RawImageEx> m_Dot[3];
    float m_BtnTime = 0;
    bool m_IsOpen = false, m_InitEndFlag = false;
};

class StatusFrame : public MenuHomeBase, public StatusFrameTypes {
public:
    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    void SetActive(bool active) override;
    void ContMain() override;

    bool Is_Ready() const { return m_Ready; }
    ePage Page() const { return m_Page; }
    ePage PrevPage() const { return m_PrevPage; }
    void SetPage(ePage page) { m_Page = page, m_InitDispCompFlg = false; }
    void SetPrevPage(ePage page) { m_PrevPage = page, m_InitDispCompFlg = false; }
    void SetStep(eStep step) { m_Step = step; }
    bool IsOpening() const { return m_Step > eStep::NONE && m_Step <= eStep::BASE_OPEN; }
    void SetCommonUiTopOrder();
    bool IsPageClosed() const;  // the window was closed while it showed its second or third page

    Ptr<StatusFrameRes> m_Res;
    Ptr<StatusFrameForm> m_Form;
    Ptr<StatusPlateListForm> m_PlateListForm;  // the second page, null until the window first opens
    Ptr<StatusCharaListForm> m_CharaListForm;  // the third one

protected:
    virtual void ContStep() = 0;  // INIT, MAIN_OPEN and BASE_OPEN
    virtual void ShowMain(bool shown) = 0;
    virtual void ShowFigure(bool shown) = 0;  // on the first page
    virtual void OpenPlate() = 0;
    virtual void OpenChara() = 0;
    virtual void ContPage() {}  // every frame, after the page was checked

    template <class Form, class Res>
    Ptr<Form> CreatePage() {
        auto res = ResCreate<Res>();
        auto form = FormCreate<Form>();
        form->SetResBase(res);
        return form;
    }
    void CreatePlateActions(StatusPlateListForm& form);
    void CreateCharaActions(StatusCharaListForm& form);
    void ClosePage(ePage page);
    void StopOpening();  // the window closes before it has opened
    void PlaceAround(int32_t bgIndex, int32_t max, bool moveBg);

    bool m_Ready = false, m_InitDispCompFlg = true, m_IsActive = true;
    ePage m_PrevPage = ePage::NONE, m_Page = ePage::MAIN;
    eStep m_Step = eStep::NONE;

private:
    void ContFrame();
    HeaderAndBarOff m_BarsOff;
    FillsScreen m_Fills;
};
