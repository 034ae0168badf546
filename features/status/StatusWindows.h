#pragma once
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdateTypes.h"
#include "scenes/StackInWork.h"

struct UserCharaList;

// The windows that tell all about a character, an item or a piece of equipment. There is one of each at most, and none
// until a screen has made it.
template <class Window>
class StatusWindow : public Object {
public:
    using eCanvasType = GameUpdateTypes::eCanvasType;
    static Window* Instance() { return m_Instance; }
    bool IsOpen() const { return m_IsOpen; }

    static inline Ref<Window> m_Instance;

protected:
    bool m_IsOpen = false;  // or about to be
};

class MenuUiStatusUnit : public StatusWindow<MenuUiStatusUnit> {
public:
    void Open(int64_t /*unitDbId*/, eCanvasType) { NotBuilt("MenuUiStatusUnit::Open"); }
    void Open(int32_t /*unitId*/, int32_t /*level*/, eCanvasType, int32_t /*awake*/, int32_t /*limit*/,
              bool /*maxFlag*/, bool /*maxLvOne*/) {
        NotBuilt("MenuUiStatusUnit::Open");
    }
    // Another player's character. Its second ougi is open, and its extra one has no level.
    void Open(int32_t /*unitId*/, const UserCharaList& /*unit*/, eCanvasType) { NotBuilt("MenuUiStatusUnit::Open"); }
    // Runs the task with the window there: pushes a stack that makes it, or waits for nothing when it is shown already.
    static void Request(std::function<void()> task);

    bool m_DispEventIconFlg = false, m_isOpChara = false;
};

// Makes the window of characters, runs the task once and goes when the window has closed.
class MenuUnitStack : public StackInWork {
public:
    explicit MenuUnitStack(std::function<void()> task) : StackInWork("ステータス"), m_Task(std::move(task)) {}
    std::function<void()> m_Task;
};

inline void MenuUiStatusUnit::Request(std::function<void()> task) {
    if (!Instance())
        MenuMan::MenuStackPush(New<MenuUnitStack>(std::move(task)));
    else if (!Instance()->IsOpen())
        task();
}

class SupportStatusMenu : public StatusWindow<SupportStatusMenu> {
public:
    void Open(int64_t /*baseUnitDbId*/, int64_t /*supportUnitDbId*/, int32_t /*index*/, bool /*support*/) {
        NotBuilt("SupportStatusMenu::Open");
    }
};
