/*
 * Samples that build screens out of layouts: a bar with two windows, a single game element, and
 * layouts driven without the game's elements. In the first, a button reports the end of its
 * animation to the menu above it, and ContUpdate reads that report and moves the windows. Layouts
 * need some time before they can be used, so the work is split: callbacks run when a layout is set
 * up, and steps or a changing update function wait until it is ready. The first two remove what
 * they created in ContEndAll.
 */
#include "devtools/samples/LayoutSamples.h"

#include "assets/UiTexture.h"
#include "devtools/DevScene.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/UtilResource.h"
#include "game/GameUpdate.h"
#include "ui/UiButtonAnimeBase.h"

// --- The bar and its windows

void SampleLayoutDispUiHudBtnParts::Awake() {
    Ref<UiMenuBase> menu = Owner()->GetAbove<UiMenuBase>();
    // The press counts when the button's animation has ended. The menu keeps the type, and
    // SampleLayoutDispUiMain::ContUpdate picks it up from there.
    Get<UiButtonAnimeBase>()->SetCallbackAnimEnd([menu](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        // The menu is held as a Ref and tested, since it may be gone by the time the animation
        // ends.
        if (menu) menu->SetLastUiBtnType(args);
    });
}

void SampleLayoutDispUiHudPanel::Awake() {
    Get<UiMenuBase>()->SetCallbackInitLayout(Late(this, &SampleLayoutDispUiHudPanel::ShowFace), 0);
}
// The number has to be known before the layout is set up, because ShowFace builds the picture's
// name from it: panel 3 shows "img_ch_0003".
void SampleLayoutDispUiHudPanel::InitAddViewStart(int32_t panelNo) {
    m_PanelNo = panelNo;
    Get<UiMenuBase>()->SetText(0, ToText(panelNo) + ":上段テキスト");
    Get<UiMenuBase>()->SetText(1, ToText(panelNo) + ":下段テキスト");
}
void SampleLayoutDispUiHudPanel::ShowFace() {
    auto* face = Owner()->FindBelow("face (ImageView)");
    if (!face) return;
    // The pack is loaded on the first call and kept for later ones.
    if (!m_UiTexFace) {
        m_UiTexFace = New<UiTexture>();
        m_Slices = New<TexUVListManager>();  // the layout's own has a picture for every name
        m_UiTexFace->LoadResource("Sample/Layout/testface/test_dl_pack", m_Slices);
    }
    m_UiTexFace->GetTextureData(face->Get<RawImageEx>(), "img_ch_000" + ToText(m_PanelNo));
}

void SampleLayoutDispUiHudWindow::Awake() {
    Get<UiMenuBase>()->SetCallbackInitLayout(Late(this,
                                                  [this](const UiMenuEventArgs& args) {
                                                      Bound(static_cast<const UiMenuInitLayoutEventArgs&>(args).layout);
                                                  }),
                                             0);
}
// Runs when the window's layout is there. It creates the panels and starts the count, but leaves
// filling the list to Update.
void SampleLayoutDispUiHudWindow::Bound(Layout* layout) {
    UiMenuBase& menu = *Get<UiMenuBase>();
    menu.SetAnimInOutAbs(As<AbsoluteLayout>(layout->FindViewByExId("root_test_pop1_set_test_pop1")));
    // A window without a scroll list is allowed; Update tests for it as well.
    if (menu.ScrollSp()) menu.ScrollSp()->Initialize();
    for (int32_t i = 0; i < PANEL_MAX; ++i) {
        auto* panel = m_PanelTemplate->Clone();
        panel->SetActive(true);
        // The number is given in the same statement that adds the script, before the panel can be
        // drawn with a wrong one.
        panel->Add<SampleLayoutDispUiHudPanel>()->InitAddViewStart(i);
        m_ObjPanelInstance.push_back(panel);
    }
    m_InitFg = true;
    m_CntUpdate = 0;
}
void SampleLayoutDispUiHudWindow::Update() {
    constexpr int32_t FILL = 10;
    constexpr Vec2 PANEL{560, 88};
    // The panels go into the list on the tenth update after Bound, and once only, as the count
    // then runs past FILL. Until then the clones have time to set up their own layouts.
    if (!m_InitFg || ++m_CntUpdate != FILL) return;
    auto* list = Get<UiMenuBase>()->ScrollSp();
    if (!list) return;
    // Emptied first, so that the list holds these panels and nothing from the layout itself.
    list->RemoveAllView();
    list->BeginAddView();
    for (auto& panel : m_ObjPanelInstance) list->AddViewV(panel, PANEL.x, PANEL.y);
    list->EndAddView();
}

void SampleLayoutDispUiMain::InitAll() {
    m_CanvasUi = ScenePlayer::Find("CanvasUI");
    m_CanvasBottom = ScenePlayer::Find("CanvasBottom");
}

namespace {
// Clones a layout onto a canvas and activates it last, when the button scripts and, if a panel is
// given, the window script are on it. Canvas and resource must exist, as neither is tested.
UiMenuBase* Place(const std::string& path, SceneObject* canvas, SceneObject* panel = nullptr) {
    auto* object = UtilResource::Load(path)->Clone(canvas);
    object->SetLayerBelow(canvas->Layer());
    for (auto* button : object->GetAllBelow<UiButtonAnimeBase>()) button->Owner()->Add<SampleLayoutDispUiHudBtnParts>();
    if (panel) object->Add<SampleLayoutDispUiHudWindow>()->InitResourceStart(panel);
    object->SetActive(true);
    return object->Get<UiMenuBase>();
}
}  // namespace

// Both windows come from one resource and use the same panel template, but lie on different
// canvases. Loading is done within the call, so it reports success at once.
bool SampleLayoutDispUiMain::ContLoadAndInitData() {
    constexpr char WINDOW[] = "Sample/Layout/test/root_test_pop1_layout_root";
    auto* panel = UtilResource::Load("Sample/Layout/test/sw_test_panel1_layout_root");
    m_UiHudMain = Place("Sample/Layout/test/root_test_menu_layout_root", m_CanvasBottom);
    m_UiHudWindow1 = Place(WINDOW, m_CanvasUi, panel);
    m_UiHudWindow2 = Place(WINDOW, m_CanvasBottom, panel);
    return true;
}

void SampleLayoutDispUiMain::ContUpdate() {
    // A press that matches is cleared, so it acts once. One that doesn't match is left alone;
    // otherwise the test for Close would swallow an Ok meant for the next line but one.
    const auto pressed = [](UiMenuBase& menu, eUiBtnType type) {
        const bool is = menu.GetLastUiBtnType() == type;
        if (is) menu.SetLastUiBtnTypeClear();
        return is;
    };
    if (pressed(*m_UiHudMain, eUiBtnType::Btn00)) m_UiHudWindow1->SetAnimInReq();
    if (pressed(*m_UiHudWindow1, eUiBtnType::Close)) m_UiHudWindow1->SetAnimOutReq();
    if (pressed(*m_UiHudWindow1, eUiBtnType::Ok)) m_UiHudWindow2->SetAnimInReq();
    if (pressed(*m_UiHudWindow2, eUiBtnType::Close)) m_UiHudWindow2->SetAnimOutReq();
}

void SampleLayoutDispUiMain::ContEndAll() {
    for (auto* menu : {m_UiHudMain.Get(), m_UiHudWindow1.Get(), m_UiHudWindow2.Get()})
        if (menu) menu->Owner()->Destroy();
}

void SampleLayout::OnDestroy() {
    MainSceneBase::OnDestroy();
    m_DispUiMain->ContEndAll();
}
void SampleLayout::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    Get<Camera>()->m_Clear = eCameraClear::DEPTH;  // "CanvasBottom" lies behind
    m_DispUiMain = New<SampleLayoutDispUiMain>();
    m_DispUiMain->InitAll();
}

// --- One element

void SampleLayout2::DoAwake() {
    ComUpdate::Create();
    m_DispUiMain = New<SampleLayout2DispUiMain>();
    m_DispUiMain->InitAll();
}
void SampleLayout2::OnDestroy() {
    // The elements are released before the base class takes the scene down.
    if (m_DispUiMain) m_DispUiMain->ContEndAll();
    MainSceneBase::OnDestroy();
}
void SampleLayout2DispUiMain::InitAll() {
    ComUpdate::Create();
    GameUpdate::Create();
}
void SampleLayout2DispUiMain::ContUpdate() {
    if (m_Step == eStep::INIT) {
        for (size_t i = 0; i < m_UiObject.size(); ++i)
            m_UiObject[i] = GameUiObject::Create(m_ObjLayoutName[i], GameUiObject::eCanvasType::UI, true);
        m_Step = eStep::LOAD;
    } else if (m_Step == eStep::LOAD) {
        // All elements must be ready before the first is touched. If one isn't, the next update
        // starts again from the first.
        for (auto& object : m_UiObject)
            if (!object->ChkInitLayout()) return;
        GameUiObject& object = *m_UiObject[eObjList::TYPE_A];
        object.SetSibilingLayerAnime("root_c_win_test_set_c_win_test", "go_in", "st_in", false);
        // Button 5 has two texts, so its entry is the "Ａ" part and SetBtnText2 adds the "Ｂ" part.
        // The loop counts on Btn01 and the eight that follow having consecutive values.
        constexpr const char* DIGITS[] = {"１", "２", "３", "４", "５Ａ+++", "６", "７", "８", "９"};
        for (int32_t i = 0; i < 9; ++i)
            object.SetBtnText(static_cast<eUiBtnType>(eUiBtnType::Btn01 + i), std::string("ボタン上") + DIGITS[i]);
        object.SetBtnText2(eUiBtnType::Btn05, "ボタン上５Ｂ---");
        object.SetText(0, "テキスト０");
        object.SetText(1, "テキスト１");
        m_Step = eStep::UPDATE;
    }
}
void SampleLayout2DispUiMain::ContEndAll() {
    // The slot is emptied before the release, so a second call finds nothing to do, and slots that
    // weren't filled are skipped.
    for (auto& object : m_UiObject)
        if (auto made = std::exchange(object, nullptr)) made->SetRelease();
}

// --- Without the game's elements

void SampleLayoutUGUI::DoStart() {
    if (auto* manager = PostRenderManager::Instance()) manager->SetLetterBoxColor({0, 0, 0, 0.2f});
    const auto load = [](const char* name) {
        return UtilResource::Load(std::string("Sample/Layout/ugui/") + name + "_layout_root");
    };
    m_MainPanel = load("root_main");
    m_HitCheck = load("root_hit_check");
    for (int32_t i = 0; i < 3; ++i) m_ScrollTests[i] = load(("sw_scroll" + ToText(i + 1)).c_str());
    // Only the hit check is cloned here. UpdateLoad clones the main panel once this one is ready,
    // and UpdateLoad2 puts both on the canvas.
    auto* hitCheck = m_HitCheck->Clone();
    hitCheck->SetActive(true);
    mHitCheckRuntime = hitCheck->Get<LayoutUGUIRuntime>();
}
void SampleLayoutUGUI::UpdateLoad() {
    if (!mHitCheckRuntime->IsReady()) return;
    auto* main = m_MainPanel->Clone();
    main->SetActive(true);
    mMainRuntime = main->Get<LayoutUGUIRuntime>();
    // The next update continues in the next function, so each stage waits for its own runtime.
    mUpdater = &SampleLayoutUGUI::UpdateLoad2;
}
void SampleLayoutUGUI::UpdateLoad2() {
    if (!mMainRuntime->IsReady()) return;
    auto* canvas = MakeCanvas(Owner());
    // The hit check is attached first and so comes before the main panel among the canvas's
    // children.
    mHitCheckRuntime->Owner()->SetParent(canvas);
    mMainRuntime->Owner()->SetParent(canvas);
    mUpdater = &SampleLayoutUGUI::UpdateIdle;
}

void SampleLayoutUGUI::DoOnGUI() {
    // Before the idle stage the main runtime may not exist yet, and the lines below use it without
    // a test.
    if (mUpdater != &SampleLayoutUGUI::UpdateIdle) return;
    SceneObject* main = mMainRuntime->Owner();
    for (int32_t i = 0; i < 3; ++i)
        if (PercentGUI::Button({20 * static_cast<float>(i), 0, 20, 10}, "Scroll Test" + ToText(i + 1)))
            SetupScroll(main, i);
    Layout& layout = *mMainRuntime->Layout();
    if (PercentGUI::Button({0, 10, 20, 10}, "in")) {
        layout.StartAllAnimGoStop("in_", "en_");
        layout.StartAllAnimDecoOnce();
    }
    if (PercentGUI::Button({20, 10, 20, 10}, "out")) layout.StartAllAnimGoStop("en_");
}

// Fills the list for one of three tests. Index 0 adds 15 items in one go, while 1 and 2 wait for
// each item to be ready and place it by hand.
Task SampleLayoutUGUI::Fill(Ref<SceneObject> root, int32_t index) {
    constexpr Vec2 ITEM{240, 80};
    Ref<LayoutUGUIScrollSupport> list = root->GetBelow<LayoutUGUIScrollSupport>();
    if (!list) co_return;
    // Clears what an earlier test left behind.
    list->RemoveAllView();
    const auto make = [this, index] {
        auto* object = m_ScrollTests[index]->Clone();
        object->SetActive(true);
        return object;
    };
    if (index == 0) {
        list->BeginAddView();
        for (int32_t i = 0; i < 10; ++i) list->AddViewV(make(), ITEM.x, ITEM.y);
        for (int32_t i = 0; i < 5; ++i) list->AddViewH(make(), ITEM.x, ITEM.y);
        list->EndAddView();
    }
    // Two items for index 1, one for index 2, and none for index 0, which is already filled.
    for (int32_t i = 0; i < (index == 1 ? 2 : index == 2 ? 1 : 0); ++i) {
        Ref<LayoutUGUIRuntime> runtime = make()->Get<LayoutUGUIRuntime>();
        while (runtime && !runtime->IsReady()) co_await NextFrame();
        // The panel may have been destroyed during the wait, so both references are tested again
        // before use.
        if (!runtime || !list) co_return;
        if (index == 1)
            list->AddView(runtime->Owner(), 0, 960 * static_cast<float>(i));
        else
            list->AddView(runtime->Owner(), 210, 80);
    }
    // Two items at y = 0 and 960 need 2 * 960 = 1920 in height. Items placed by hand don't go
    // through BeginAddView and EndAddView, so the size is set here.
    if (index == 1) list->SetContentSize({540, 1920});
    // Twice the item's position of 210 and 80, which leaves as much room behind that point as
    // before it.
    if (index == 2) list->SetContentSize({420, 160});
}
