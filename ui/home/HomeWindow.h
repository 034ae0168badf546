#pragma once
#include "engine/base/Late.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

// The layouts of a window: its own first, then what it puts into it.
class HomeWindowRes : public HomeResBase {
public:
    void ContLoad() override;
    void Destroy() override;
    std::vector<std::string> m_Names;  // "m_gacha/root_m_gacha_dtl"
    PoolType m_Pool = PoolType::None;
    std::vector<Ptr<GameUiObject>> m_Parts;
};

// A window over a screen of the home scene. It comes in as soon as it is filled, and goes with its cross, a touch
// beside it or the back key; then its stack goes, too, and `Gone` is called.
class HomeWindowForm : public HomeForm<HomeWindowRes> {
public:
    using PoolType = GameUiObject::PoolType;
    // way: the view with which the window comes and goes, where that has a name of its own. pool: only of a window
    // without a list that fills all it shows.
    explicit HomeWindowForm(std::vector<std::string> layouts, std::string way = {}, PoolType pool = PoolType::None)
        : m_Layouts(std::move(layouts)), m_Pool(pool), m_Way(std::move(way)) {}
    void SetActive(bool active) override;
    void ContInitStart() final;
    void ContWaitMain() final;
    void ContRelease() override;
    void Close();

    std::function<void()> Gone;
    const std::vector<std::string> m_Layouts;
    const PoolType m_Pool;
    Ref<MenuStackBase> m_Stack;

protected:
    virtual void Fill() = 0;                        // the layouts are there; may make a list
    virtual bool IsFilled() const { return true; }  // so is what Fill has asked for
    virtual void FillList() {}                      // its cells are there, too
    virtual void Cont() {}                          // once a frame while the window is open
    virtual int32_t OpeningSound() const;           // eSeSys
    virtual void SeenAgain() {}                     // what had covered it has gone
    virtual bool MayClose() { return true; }        // the player wants it
    virtual void PushBtn(eUiBtnType /*type*/) {}    // any but those that close
    GameUiObject& Window() const { return Part(0); }
    GameUiObject& Part(size_t which) const { return *m_Res->m_Parts[which]; }
    template <class List>
    List* CreateList() {
        List* list = List::Create(Runtime(), ScrollSupport(), UiScrollListBase::eDirection::V);
        m_ScrollList = list;
        return list;
    }
    LayoutUGUIScrollSupport* ScrollSupport() const;

private:
    LayoutUGUIRuntime* Runtime() const;
    void PushAnyBtn(eUiBtnType type);
    const std::string m_Way;
    Ref<UiScrollListBase> m_ScrollList;
    BackKey m_BackKey;
    WindowPlace m_Place;
    bool m_Shown = false, m_Closing = false;
    double m_Opened = 0;  // the game's second
};

// The stack of a window.
class HomeWindowStack : public MenuStackBase {
public:
    void MenuInsert() override;

protected:
    virtual Ptr<HomeWindowForm> CreateForm() = 0;
};

// That of a window which needs nothing but its form.
class HomeFormStack : public HomeWindowStack {
public:
    explicit HomeFormStack(Ptr<HomeWindowForm> form) : m_Form(std::move(form)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override { return std::exchange(m_Form, nullptr); }

private:
    Ptr<HomeWindowForm> m_Form;
};
