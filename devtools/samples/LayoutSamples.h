#pragma once
#include "game/MainSceneBase.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

class LayoutUGUIRuntime;
class UiTexture;

// --- A bar whose button opens a window with a list, which opens a second one. The scripts stand beside the parts that
// every layout has.

// Tells the bar or the window which button was pressed.
class SampleLayoutDispUiHudBtnParts : public Component {
public:
    void Awake() override;
};
using SampleLayoutDispUiHudWindowBtnParts = SampleLayoutDispUiHudBtnParts;

// A panel of the list: two texts and a face.
class SampleLayoutDispUiHudPanel : public Component {
public:
    void InitAddViewStart(int32_t panelNo);
    void Awake() override;

private:
    void ShowFace();
    static inline Ptr<UiTexture> m_UiTexFace;  // of all panels
    static inline Ptr<TexUVListManager> m_Slices;
    int32_t m_PanelNo = -1;
};

class SampleLayoutDispUiHudWindow : public Component {
public:
    static constexpr int32_t PANEL_MAX = 5;
    void InitResourceStart(SceneObject* panelTemplate) { m_PanelTemplate = panelTemplate; }
    void Awake() override;
    void Update() override;

private:
    void Bound(Layout* layout);
    Ref<SceneObject> m_PanelTemplate;
    std::vector<Ref<SceneObject>> m_ObjPanelInstance;
    int32_t m_CntUpdate = -1;
    bool m_InitFg = false;
};

class SampleLayoutDispUiMain : public Object {
public:
    void InitAll();
    void InitStart() {}
    bool ContLoadAndInitData();
    void ContUpdate();
    void ContEndAll();  // the canvases outlive the scene
    void ContChangeScene() {}

private:
    Ref<SceneObject> m_CanvasUi, m_CanvasBottom;
    Ref<UiMenuBase> m_UiHudMain, m_UiHudWindow1, m_UiHudWindow2;
};

class SampleLayout : public MainSceneBase {
public:
    void DoAwake() override;
    void DoStart() override { m_DispUiMain->ContLoadAndInitData(); }
    void DoUpdateMain() override { m_DispUiMain->ContUpdate(); }
    void OnDestroy() override;

private:
    Ptr<SampleLayoutDispUiMain> m_DispUiMain;
};

// --- One element made the usual way, and filled with texts
class SampleLayout2DispUiMain : public Object {
public:
    ENUM(eStep, INIT, LOAD, UPDATE, NUM);
    ENUM(eObjList, TYPE_A, NUM);
    void InitAll();
    void InitStart() {}
    void ContUpdate();
    void ContEndAll();
    void ContChangeScene() {}
    void CallbackMenuUpdate(UiMenuBase*, const UiMenuEventArgs&) {}

    std::array<std::string, eObjList::NUM> m_ObjLayoutName{"Layout/c_win/root_c_win_test_layout_root"};
    std::array<Ptr<GameUiObject>, eObjList::NUM> m_UiObject;
    eStep m_Step = eStep::INIT;
};
class SampleLayout2 : public MainSceneBase {
public:
    void DoAwake() override;
    void DoUpdateMain() override { m_DispUiMain->ContUpdate(); }
    void OnDestroy() override;

private:
    Ptr<SampleLayout2DispUiMain> m_DispUiMain;
};

// --- Layouts without the game's elements: a way in and out, and three ways to fill a list
class SampleLayoutUGUI : public MainSceneBase {
public:
    void DoStart() override;
    void DoUpdateMain() override { (this->*mUpdater)(); }
    void DoOnGUI() override;
    void SetupScroll(SceneObject* root, int32_t index) { StartTask(Fill(root, index)); }

private:
    void UpdateLoad();
    void UpdateLoad2();
    void UpdateIdle() {}
    Task Fill(Ref<SceneObject> root, int32_t index);
    Ref<SceneObject> m_MainPanel, m_HitCheck, m_ScrollTests[3];  // templates
    Ref<LayoutUGUIRuntime> mMainRuntime, mHitCheckRuntime;
    void (SampleLayoutUGUI::*mUpdater)() = &SampleLayoutUGUI::UpdateLoad;
};
