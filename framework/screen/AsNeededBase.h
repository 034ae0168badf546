#pragma once
#include "framework/screen/ResBase.h"

// A loader that a form or a menu makes when it needs more resources: ResInsert makes the steps, IsReady tells the end.
class AsNeededBase : public JobBase {
public:
    ENUM(BASEMODE, NONE, INIT, RES_INIT, RES_WAIT, IDLE);

    AsNeededBase();
    virtual void ResInsert() {}

    template <class T>
    Ptr<T> ResCreate() {
        Ptr<T> step = New<T>();
        ResAdd(step);
        return step;
    }
    void ResAdd(Ptr<ResBase> step);
    void ResRemove(Ptr<ResBase> step);
    bool IsResReady();
    bool IsReady() const { return m_BaseMode == BASEMODE::IDLE; }
    void AsNeededDestroy();

    std::vector<Ptr<ResBase>> m_ResList;
    BASEMODE m_BaseMode = BASEMODE::INIT;

protected:
    [[no_unique_address]] ResMan m_ResMan;

private:
    void BaseJob();
};
