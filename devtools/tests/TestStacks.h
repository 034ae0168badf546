#pragma once
#include "framework/screen/MenuMan.h"
#include "ui/UiMenuBase.h"

class LayoutUGUIRuntime;

// Screens that try the screen framework: loads, forms, shared menus, and the three ways from one stack to another.

// Loads a layout, shows it until it is ready, and hides it again for its form.
class TestResA : public ResBase {
public:
    ENUM(MODE, LOAD, WAIT, END);
    TestResA() { JobAdd(&TestResA::Load); }
    TestResA* Setup(std::string path) {
        filepath = std::move(path);
        return this;
    }
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    // Shows the layout on the canvas "CanvasUI".
    void Show(Vec3 position = {});
    void ShowView(const std::string& id);  // which its layout hides at first

    std::string filepath;
    Ref<SceneObject> m_Object;
    Ref<LayoutUGUIRuntime> m_LayoutUGUI;
    Ref<UiMenuBase> m_UiMenuBase;
    Ref<Layout> m_Layout;  // as the part root handed it over
    MODE m_mode = MODE::LOAD;

protected:
    bool m_Pooled = true;  // waits below "PoolMan" and takes the layout over

private:
    void Load();
};
using TestResB = TestResA;
using TestResC = TestResA;
class SpineTestResA : public TestResA {
public:
    SpineTestResA() { m_Pooled = false; }
};

class TestComA : public ComBase {
public:
    TestComA() {
        JobAdd([] {});
        SetEnable(true);
    }
};
class TestComB : public ComBase {};

class TestAsNeeded : public AsNeededBase {
public:
    void ResInsert() override;
};

// --- The title
class TestFormA : public FormBase {
public:
    ENUM(MODE, INIT, IDLE);
    using Event = std::function<void(TestFormA* sender)>;
    TestFormA() { JobAdd(&TestFormA::Exec); }
    void Pressed(eUiBtnType type);

    Ptr<TestResA> m_TestResA;
    Event OnPressStart, OnPressCacheDelete, OnPressInheriting;
    MODE m_Mode = MODE::INIT;

private:
    void Exec();
};

class TestMenuA : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, WAIT_INIT, WAIT_IDLE, FINISH);
    struct TestClass {
        std::string name;
        int32_t value = 0;
    };
    void ResInsert() override;
    void MenuInit() override;
    void FormInsert() override;
    bool IsFinish() override { return m_JobMode == JOB_MODE::FINISH; }

    Ptr<TestResA> m_TestResA;
    Ptr<TestFormA> m_TestFormA;
    Ptr<TestAsNeeded> m_TestAsNeeded;
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    int32_t m_WaitFrame = 0;

private:
    void Exec();
};

// --- Home: a menu of its own and one that stacks share, each with a button that closes the stack
class TestFormB : public FormBase {
public:
    ENUM(MODE, INIT, IDLE);
    TestFormB() { JobAdd(&TestFormB::Exec); }
    Ptr<TestResB> m_TestResB;
    std::function<void(TestFormB* sender)> OnClose;
    MODE m_Mode = MODE::INIT;

private:
    void Exec();
};
using TestFormC = TestFormB;

class TestMenuB : public MenuBase {
public:
    void ResInsert() override { Load("Layout/home/root_home_menu_layout_root"); }
    void FormInsert() override;
    Ptr<TestResB> m_TestResB;
    Ptr<TestFormB> m_TestFormB;

protected:
    void Load(const std::string& path);
};
class TestMenuC : public TestMenuB {
public:
    void ResInsert() override { Load("Layout/home_btn/root_home_btn_layout_root"); }
    bool IsFinish() override { return true; }
};

// --- A card, with the figure that "SpineCamera" draws
class SpineTestFormA : public FormBase {
public:
    ENUM(MODE, INIT, IDLE);
    SpineTestFormA() { JobAdd(&SpineTestFormA::Exec); }
    Ptr<SpineTestResA> m_TestResA;
    MODE m_Mode = MODE::INIT;

private:
    void Exec();
};
class SpineTestMenuA : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    Ptr<SpineTestResA> m_TestResA;
};

// --- The stacks: a request and menus
template <class Com, class... Menus>
class TestStackOf : public MenuStackBase {
public:
    void ComInsert() override {
        if constexpr (!std::is_void_v<Com>) ComCreate<Com>();
    }
    void MenuInsert() override { (Menus::CreateIn(*this), ...); }
};
template <class Menu, int32_t Type = MenuManTypes::MenuType::NONE>
struct TestMenuOf {
    static void CreateIn(MenuStackBase& stack) { stack.MenuCreate<Menu>(static_cast<MenuManTypes::MenuType>(Type)); }
};
using TestSharedMenu = TestMenuOf<TestMenuC, MenuManTypes::MenuType::VORN_TEST>;

class TestMenuStack : public TestStackOf<TestComA, TestMenuOf<TestMenuA>> {};
class TestMenuStackA : public TestStackOf<TestComA, TestMenuOf<TestMenuA>, TestSharedMenu> {};
class TestMenuStackB : public TestStackOf<TestComB, TestMenuOf<TestMenuB>, TestSharedMenu> {};
class TestMenuStackB_dash : public TestStackOf<TestComB, TestMenuOf<TestMenuB>, TestMenuOf<TestMenuC>> {};
class SpineTestMenuStackA : public TestStackOf<void, TestMenuOf<SpineTestMenuA>> {};
