/*
 * Tries the screen framework with resources, forms and menus that hand work to each other. A
 * menu's ResInsert() creates a resource, whose job clones a layout, keeps it active until it is
 * ready and hides it again. FormInsert() then gives that resource to a form, whose Exec() fills in
 * the layout once and shows it. Presses travel back from the buttons through the form's events to
 * functions set by the menu, and these tell MenuMan which stack comes next. TestMenuA also counts
 * down some frames before it reports that it is finished.
 */
#include "devtools/tests/TestStacks.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Camera.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/util/GameSetting.h"
#include "framework/util/UtilResource.h"
#include "ui/InputManager.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr char TITLE[] = "Layout/title/Resources/root_title_layout_root";
constexpr char CARD[] = "Layout/res_card/Resources/sub_res_card_l_layout_root";
}  // namespace

// Runs as a job and goes from LOAD over WAIT to END, where IsReady() turns true. While the prefab
// is not there it stays in LOAD and asks again on the next run.
void TestResA::Load() {
    if (m_mode == MODE::LOAD) {
        auto* prefab = UtilResource::Load(filepath);
        if (!prefab) return;
        // A resource that isn't pooled, such as SpineTestResA, is cloned without a parent.
        m_Object = prefab->Clone(m_Pooled ? ScenePlayer::Find("PoolMan") : nullptr);
        m_LayoutUGUI = m_Object->Get<LayoutUGUIRuntime>();
        m_UiMenuBase = m_Object->Get<UiMenuBase>();
        // Registered before the object becomes active, so that a layout handed over from then on
        // is not missed. Without pooling m_Layout stays empty, and users have to go through
        // m_UiMenuBase.
        if (m_Pooled)
            m_UiMenuBase->SetCallbackInitLayout(
                Late(this,
                     [this](const UiMenuEventArgs& args) {
                         m_Layout = static_cast<const UiMenuInitLayoutEventArgs&>(args).Layout();
                     }),
                0);
        m_Object->SetActive(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && m_LayoutUGUI && m_LayoutUGUI->IsReady()) {
        // Hidden until the form has filled it in and calls Show().
        m_Object->SetActive(false);
        m_mode = MODE::END;
    }
}
void TestResA::Destroy() {
    ResBase::Destroy();
    // There is no object yet when the resource goes before its prefab came.
    if (m_Object) m_Object->Destroy();
}
// The parent is set before the position, which is relative to it, and the object is made active
// last, when layer, place and opening animation are settled. Without a canvas the object gets no
// parent and keeps its layer.
void TestResA::Show(Vec3 position) {
    auto* canvas = ScenePlayer::Find("CanvasUI");
    m_Object->SetParent(canvas);
    if (canvas) m_Object->SetLayerBelow(canvas->Layer());
    m_Object->SetLocalPosition(position);
    m_UiMenuBase->SetAnimInReq();
    m_Object->SetActive(true);
}

// Does nothing while there is no layout data or when no view has this id.
void TestResA::ShowView(const std::string& id) {
    auto* layout = m_UiMenuBase->LayoutData();
    if (auto* view = layout ? layout->FindViewById(id) : nullptr) view->SetEnabled(true);
}

void TestAsNeeded::ResInsert() { ResCreate<TestResA>()->Setup(TITLE); }

// --- The title

void TestFormA::Exec() {
    // The job goes on running after the setup; the mode lets the setup happen only once.
    if (m_Mode != MODE::INIT) return;
    UiMenuBase& title = *m_TestResA->m_UiMenuBase;
    auto* view = m_TestResA->m_Layout ? m_TestResA->m_Layout->FindViewByExId("root_title_set_title_id") : nullptr;
    title.SetAnimInOutAbs(As<AbsoluteLayout>(view));
    title.SetText(0, "GameUser");
    title.SetText(1, "version");
    for (auto* button : m_TestResA->m_Object->GetAllBelow<UiButtonAnimeBase>()) {
        // The layout has two start buttons, and the one for the other kind of device is hidden:
        // Btn01 on a phone, Btn02 elsewhere. Pressed() treats both alike.
        const auto other = GameSetting::ChkPhone() ? eUiBtnType::Btn01 : eUiBtnType::Btn02;
        if (button->UiBtnType() == other) button->SetVisible(false);
        button->SetCallbackAnimEnd(Late(this, &TestFormA::Pressed));
    }
    m_TestResA->Show();
    m_Mode = MODE::IDLE;
}
// Called at the end of a button's animation, not at the touch itself. Events that nobody has set
// are skipped, and other button types do nothing.
void TestFormA::Pressed(eUiBtnType type) {
    const auto raise = [&](const Event& event) {
        if (event) event(this);
    };
    if (type == eUiBtnType::Btn01 || type == eUiBtnType::Btn02) raise(OnPressStart);
    if (type == eUiBtnType::Btn03) raise(OnPressInheriting);
    if (type == eUiBtnType::Btn04) raise(OnPressCacheDelete);
}

void TestMenuA::ResInsert() {
    m_TestResA = ResCreate<TestResA>();
    m_TestResA->Setup(TITLE);
}
void TestMenuA::MenuInit() {
    MenuBase::MenuInit();
    JobAdd(&TestMenuA::Exec);
}
// Relies on ResInsert() having created m_TestResA.
void TestMenuA::FormInsert() {
    m_TestFormA = FormCreate<TestFormA>();
    m_TestFormA->m_TestResA = m_TestResA;
    // Wraps a way out: it writes the log, tells MenuMan where to go, and sets WAIT_INIT, from
    // which Exec() counts down to the finish. "go" is a plain function pointer, so the functions
    // passed in can't capture anything.
    const auto leave = [this](const char* log, void (*go)()) {
        return Late(this, [this, log, go] {
            LogInfo(log);
            go();
            m_JobMode = JOB_MODE::WAIT_INIT;
        });
    };
    // The three ways differ in the call: the next stack in another scene, the next stack in this
    // scene, and a stack pushed on top of this one.
    m_TestFormA->OnPressStart =
        leave("Press Start.", [] { MenuMan::MenuStackNext(New<TestMenuStackB>(), "TestHome"); });
    m_TestFormA->OnPressCacheDelete =
        leave("Press Cache Delete.", [] { MenuMan::MenuStackNext(New<TestMenuStackB>()); });
    m_TestFormA->OnPressInheriting = leave("Press Inheriting.", [] { MenuMan::MenuStackPush(New<TestMenuStackB>()); });

    static bool stored = false;  // for the whole run; nothing may be stored twice
    // std::exchange() gives the old value, so only the first title of a run gets past this line.
    // Exec() reads the stored answers back in WAIT_INIT.
    if (std::exchange(stored, true)) return;
    const TestClass record{"SSSS", 30};
    ComMan::SetResponse("test_list", std::vector{record});
    ComMan::SetResponse("test_string", std::string("andonatsu"));
    ComMan::SetResponse("test_int", int32_t{1});
    ComMan::SetResponse("test_class", record);
}
void TestMenuA::Exec() {
    switch (m_JobMode) {
        case JOB_MODE::IDLE:
            // Two fingers create the extra resource; once it is ready, a later run destroys it and
            // takes it off the list. The pointer is emptied in the same step, so the next touch
            // with two fingers starts anew.
            if (m_TestAsNeeded) {
                if (!m_TestAsNeeded->IsReady()) break;
                m_TestAsNeeded->AsNeededDestroy();
                AsNeededRemove(std::exchange(m_TestAsNeeded, nullptr));
            } else if (InputManager::touchCount() == 2) {
                m_TestAsNeeded = AsNeededCreate<TestAsNeeded>();
            }
            break;
        case JOB_MODE::WAIT_INIT: {
            const auto list = ComMan::GetResponse_GenericCollection<std::vector<TestClass>>("test_list");
            // With the answers stored in FormInsert() this is 1 + 30 + 30 = 61 frames. An empty
            // list adds 0.
            m_WaitFrame = ComMan::GetResponse_Struct<int32_t>("test_int") + (list.empty() ? 0 : list[0].value) +
                          ComMan::GetResponse_Class<TestClass>("test_class").value;
            m_JobMode = JOB_MODE::WAIT_IDLE;
            break;
        }
        case JOB_MODE::WAIT_IDLE:
            // Counts before it compares: 61 reaches FINISH on the 61st run, and 0 or less on the
            // first.
            if (--m_WaitFrame <= 0) m_JobMode = JOB_MODE::FINISH;
            break;
        default:
            break;
    }
}

// --- Home

void TestFormB::Exec() {
    if (m_Mode != MODE::INIT) return;
    auto* layout = m_TestResB->m_Layout.Get();
    auto* view = layout ? layout->FindViewByExId("root_home_phone_img_home_phone_ef_00") : nullptr;
    m_TestResB->m_UiMenuBase->SetAnimInOutAbs(As<AbsoluteLayout>(view));
    // All pictures stop taking touches first, and only then are the buttons switched on; the other
    // way round, this loop could switch them off again.
    for (auto* image : m_TestResB->m_Object->GetAllBelow<RawImageEx>()) image->SetRaycastTarget(false);
    m_TestResB->Show();
    for (auto* button : m_TestResB->m_Object->GetAllBelow<UiButtonAnimeBase>()) {
        button->SetRaycastTarget(true);
        button->SetCallbackOnClick(Late(this, [this](eUiBtnType type) {
            // OnClose is looked up at the click, so the menu may set it after the form was made.
            if (type == eUiBtnType::Close && OnClose) OnClose(this);
        }));
    }
    m_Mode = MODE::IDLE;
}

// TestMenuB and TestMenuC differ in the path they pass here and share the form.
void TestMenuB::Load(const std::string& path) {
    m_TestResB = ResCreate<TestResB>();
    m_TestResB->Setup(path);
}
void TestMenuB::FormInsert() {
    JobAdd([] {});
    m_TestFormB = FormCreate<TestFormB>();
    m_TestFormB->m_TestResB = m_TestResB;
    m_TestFormB->OnClose = [](TestFormB*) {
        LogInfo("Press Close.");
        MenuMan::MenuStackPop();
    };
}

// --- The card

void SpineTestFormA::Exec() {
    if (m_Mode != MODE::INIT) return;
    SceneObject& card = *m_TestResA->m_Object;
    m_TestResA->Show({4, -150, 0});
    auto* eye = ScenePlayer::Find("SpineCamera");
    auto* picture = card.FindBelow("res_card_l (ImageView)");
    if (auto* image = picture ? picture->Get<RawImageEx>() : nullptr) {
        // Without the camera object the picture gets no texture. The target is fetched just this
        // once, so it must exist before the form runs.
        image->SetTexture(eye ? eye->Get<Camera>()->m_Target : nullptr);
        // The layout's own alpha texture, materials and part of a sheet would distort the camera's
        // picture, so all are taken away and the whole texture is shown.
        image->SetAlphaTexture(nullptr);
        image->m_MaterialMul = image->m_MaterialAdd = nullptr;
        image->SetMaterial(nullptr);
        image->SetUvRect({0, 0, 1, 1});
    }
    auto* name = card.FindBelow("img_res_card_name_l (ImageView)");
    if (auto* image = name ? name->Get<RawImageEx>() : nullptr) {
        image->SetTexture(ResourceStore::Load("card_name_sample").As<Texture>());
        image->SetUvRect({0, 0, 1, 1});
    }
    // Comes after the texture, so that the name appears with its own picture.
    m_TestResA->ShowView("img_res_card_name_l");
    m_Mode = MODE::IDLE;
}

void SpineTestMenuA::ResInsert() {
    m_TestResA = ResCreate<SpineTestResA>();
    m_TestResA->Setup(CARD);
}
void SpineTestMenuA::FormInsert() {
    JobAdd([] {});
    FormCreate<SpineTestFormA>()->m_TestResA = m_TestResA;
}
