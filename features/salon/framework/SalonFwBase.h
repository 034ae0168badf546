#pragma once
#include <map>

#include "features/salon/framework/SalonDefine.h"
#include "framework/screen/MenuBase.h"
#include "ui/GameUiObject.h"

class GameNetStepBase;

// The four pieces from which each of the salon's screens is built.

// Loads one layout. Menus make it with ResCreate and set it up at once.
class SalonFwResBase : public ResBase {
public:
    ENUM(MODE, INIT, LOAD, WAIT, END);
    using AnchorPosition = GameUiObject::AnchorPosition;
    using eCanvasType = GameUiObject::eCanvasType;

    SalonFwResBase() { JobAdd(&SalonFwResBase::ResExec); }
    // Canvas NONE: the layout will stand inside another one.
    Ptr<SalonFwResBase> Setup(std::string path, AnchorPosition anchor, eCanvasType canvas);
    bool IsReady() override;  // at once when the player has left the salon
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }
    PROPERTY(int32_t, PanelNo, m_TopPanelNo)
    PROPERTY(int32_t, HostessNo, m_TopHostessNo)

    Ptr<GameUiObject> m_UiObject;
    AnchorPosition m_Anchor = AnchorPosition::CENTER_CENTER;
    eCanvasType m_Canvas = eCanvasType::UI;
    std::string m_Filepath;
    MODE m_Mode = MODE::INIT;
    int32_t m_TopPanelNo = -1, m_TopHostessNo = -1;  // whose panel it is on the top screen

private:
    void ResExec();
};

// The layouts of a screen by their places: "BC" stands at the bottom, in the middle.
using SalonResList = std::map<std::string, Ptr<SalonFwResBase>>;
inline GameUiObject& SalonLayout(const SalonResList& list, const char* place) { return *list.at(place)->UiObject(); }
// Whether a part still comes or goes, whatever moves inside it.
bool IsMoving(GameUiObject& layout, const std::string& part);

// Runs one request to its end. Whoever waits for it asks for the error page before reading the reply.
class SalonFwComBase : public ComBase {
public:
    ENUM(MODE, INIT, IDLE, FINISH);
    SalonFwComBase() { JobAdd(&SalonFwComBase::JobCom); }
    bool IsReady() override;

    Ptr<GameNetStepBase> m_Access;
    MODE m_Mode = MODE::INIT;

protected:
    virtual Ptr<GameNetStepBase> CreateAccess() = 0;

private:
    void JobCom();
    void NetIdle();
    void Finish();
};

// Its owner polls m_End, m_RetMenu and the form's own wishes.
class SalonFwFormBase : public FormBase {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    using eMenuStack = SalonDefine::eMenuStack;

    void SetupBase(Ptr<SalonFwResBase> loader);
    void CommonInit();
    eMenuStack RetMenu() const { return m_RetMenu; }
    void SetParent(Ptr<GameUiObject> parent) { m_Parent = std::move(parent); }
    virtual void End(bool end) { m_End = end; }
    virtual void Finish() { m_End = true; }

    MODE m_Mode = MODE::INIT;
    Ptr<GameUiObject> m_UiObject;
    bool m_End = false;
    eMenuStack m_RetMenu = eMenuStack::NONE;
    Ptr<GameUiObject> m_Parent;
    Ptr<SalonFwResBase> m_Resource;

protected:
    // A frame of a form: `init` until it answers true, from the next frame on `update` until it answers false; then it
    // rests.
    template <class T>
    void Exec(bool (T::*init)(), bool (T::*update)()) {
        T& form = static_cast<T&>(*this);
        if (m_Mode == MODE::INIT) {
            if ((form.*init)()) m_Mode = MODE::UPDATE;
        } else if (m_Mode == MODE::UPDATE && !(form.*update)()) {
            JobDestroy();
            m_Mode = MODE::IDLE;
        }
    }
};

// Raises m_IsEnd when its form has finished; its stack then takes m_MenuRet over.
class SalonFwMenuBase : public MenuBase {
public:
    using eMenuStack = SalonDefine::eMenuStack;
    virtual bool IsEnd() { return m_IsEnd; }
    eMenuStack MenuRet() const { return m_MenuRet; }

    eMenuStack m_MenuRet = eMenuStack::NONE;
    bool m_IsEnd = false;
    Ptr<SalonFwComBase> m_ComBase;  // the request that it waits for
};
