#pragma once
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class GameUiSpine;
class ParamChara;

// Shows a character large, over the present screen. One at a time: whoever opens it looks for another first.
class MenuCardViewerStack : public MenuStackBase {
public:
    explicit MenuCardViewerStack(int32_t id) : m_CardId(id) {}  // the character's master id
    void MenuInsert() override;
    const int32_t m_CardId;
};

class MenuCardViewerRes : public HomeResBase {
public:
    static constexpr const char *BG_LAYOUT = "Layout/mw_status/root_mw_status_chara_00_layout_root",
                                *CHARA_LAYOUT = "Layout/mw_status/root_mw_status_chara_02_layout_root",
                                *LABEL_LAYOUT = "Layout/mw_status/root_mw_status_chara_01_layout_root";
    void ContLoad() override;
    Ptr<GameUiObject> m_BGLayout, m_CharaLayout, m_LabelLayout;
};

class MenuCardViewerForm : public HomeFormBase {
public:
    ENUM(eStep, NONE, READY, SET_CANVAS, IN_ANIM, MAIN, OUT_ANIM, RELEASE, END);
    ENUM(eSpineAnim, NONE = -1, ATACK, PROVOCATE, NUM);
    static constexpr int32_t VOICE_ID = 10;
    static constexpr float SPINE_FADE_SPEED = 0.2f;

    void SetId(int32_t id);
    void SetRootLayout(ResBase* res) override { m_ResLayout = As<MenuCardViewerRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void CheckSpineTap();  // strikes or taunts, by turns, and says something

private:
    void ShowModel();
    void CallbackBackBtn();
    Ref<MenuCardViewerRes> m_ResLayout;
    eStep m_Step = eStep::NONE;
    eSpineAnim m_NextPlayAnim = eSpineAnim::ATACK;
    ParamChara* m_CharaParam = nullptr;
    Ptr<GameUiSpine> m_RenderSpine;
};

class MenuCardViewer : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    int32_t m_CardId = 0;

private:
    Ptr<MenuCardViewerRes> m_MenuCardViewerRes;
    Ptr<MenuCardViewerForm> m_MenuCardViewerForm;
};
