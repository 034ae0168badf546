#pragma once
#include "features/guild/GuildLayoutRes.h"
#include "framework/screen/MenuMan.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"
#include "ui/home/MenuHomeBase.h"

class CardILayout;

// A window of a guild's battles, on a stack of its own. Its button for closing, a touch beside it and the back key
// close it. A list may fill it.
class GvGWindow : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void Initialize(std::function<void()> closed = {}) { m_Closed = std::move(closed); }
    Ref<MenuStackBase> m_Stack;

protected:
    // `file`: "m_gvg_top/root_m_gvg_top_order"; `way`: the view with which it comes and goes.
    GvGWindow(const char* file, const char* way) : m_File(file), m_Way(way) {}
    virtual void InitLayout() = 0;
    virtual void Pressed(eUiBtnType /*type*/) {}
    virtual void ContWindow() {}  // once a frame while it is open
    virtual void Back() { Close(); }
    virtual void Closed() {  // its stack has gone
        if (m_Closed) m_Closed();
    }
    void Close();
    bool IsOpen() const { return m_State == OPEN; }
    GameUiObject& Ui() const { return *m_Res->UiObject(); }

    // One cell more than the lines in view need. Items are shown as soon as there are cells.
    template <class Cell>
    void CreateList(int32_t cells, int32_t perLine = 1, float cellBaseV = 0, const ScrollValue& option = {}) {
        CreateListOn(Ui());
        m_List->Initialize<Cell>(cells, perLine, 0, cellBaseV, 0, 0, option);
    }
    void SetItems(int32_t count, UiScrollList::GetItemDelegate item);
    void SetOnClick(const UiScrollCell::ClickEvent& onClick) { m_List->SetOnClickEevnt(onClick); }

private:
    void CreateListOn(GameUiObject& ui);
    void OnButton(eUiBtnType type);
    enum { NONE, OPEN, CLOSE, CLOSED } m_State = NONE;
    const char *const m_File, *const m_Way;
    Ptr<GuildLayoutRes> m_Res;
    Ref<UiScrollList> m_List;
    std::function<void()> m_Fill, m_Closed;
    BackKey m_BackKey;
};

// A row of such a list that consists of several layouts and pictures of characters.
class GvGCell : public UiScrollCell {
public:
    bool IsReady() override;
    void Release() override;

protected:
    GameUiObject* Add(const std::string& file);  // "m_gvg_top/sub_m_gvg_top_lock"; the first one is the row
    CardILayout* AddCard();
    virtual void Ready() = 0;  // all are there

private:
    std::vector<Ptr<GameUiObject>> m_Parts;
    std::vector<Ptr<CardILayout>> m_Cards;
    bool m_IsReady = false;
};

// MenuMan::MenuStackPush(New<MenuGvGTopRecordStack>(record)); what it is given goes to the window's Initialize.
template <class Window>
class GvGWindowStack : public MenuStackBase {
public:
    template <class... A>
    explicit GvGWindowStack(A... arguments)
        : m_SetUp([=](Window& window) mutable { window.Initialize(std::move(arguments)...); }) {}
    void MenuInsert() override {
        auto window = MenuCreate<Window>();
        window->m_Stack = this;
        m_SetUp(*window);
    }

private:
    std::function<void(Window&)> m_SetUp;
};
