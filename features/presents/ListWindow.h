#pragma once
#include "assets/SoundTypes.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"

// What the window with rewards and the one with texts share: a list in a window of one of three sizes, with as many
// panels as fit into it; a longer list uses them again.
class ListWindowRes : public ResBase {
public:
    ENUM(eWindowSize, S, M, L);
    ENUM(MODE, LOAD, WAIT, ANIM_OUT, END);
    ListWindowRes() { JobAdd(&ListWindowRes::ResExec); }
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    GameUiObject* Window() const { return m_Window; }

protected:
    void CreateWindow(eWindowSize size);
    Ptr<GameUiObject> CreatePart(const char* path);
    virtual void InitLayout() {}  // all parts are there

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
    eWindowSize m_WindowSize = eWindowSize::S;
    Ptr<GameUiObject> m_Window;
    std::vector<Ptr<GameUiObject>> m_PartList;
};

class ListWindowForm : public FormBase {
public:
    ENUM(MODE, INIT, LIST_ADD, IDLE, CLOASE, FINISH);
    ListWindowForm() { JobAdd(&ListWindowForm::JobExec); }
    void SetActive(bool active) override;
    void Destroy() override;
    bool IsEnd() const { return m_Mode == MODE::FINISH; }
    void Close();

protected:
    virtual void InitWindow(GameUiObject& window) = 0;  // texts, buttons and the list
    virtual int32_t Count() const = 0;
    virtual ScrollValue Item(int32_t index) const = 0;
    virtual void Pressed(eUiBtnType /*type*/) {}  // any button but those that close
    // A cell for each panel: they ask for theirs one after the other.
    template <class Cell, class Argument>
    void CreateList(size_t panels, const Argument& argument) {
        m_UiScrollList = CreateScrollList();
        m_UiScrollList->Initialize<Cell>(static_cast<int32_t>(panels), 1, 0, 0, 0, 0, argument);
    }
    Ptr<ListWindowRes> m_WindowRes;

private:
    void JobExec();
    UiScrollList* CreateScrollList() const;
    MODE m_Mode = MODE::INIT;
    Ref<UiScrollList> m_UiScrollList;
};

class ListWindowMenu : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, FINISH);
    void Close();    // with its animation
    void Release();  // takes it away
    JOB_MODE JobMode() const { return m_JobMode; }

    std::function<void()> MenuClose;  // whoever sets it has to call Release there
    Ref<MenuStackBase> m_Stack;

protected:
    void Open(Ptr<ListWindowForm> form, eSeSys sound);

private:
    void JobExec();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    Ptr<ListWindowForm> m_Form;
    BackKey m_BackKey;  // until it has closed
};
