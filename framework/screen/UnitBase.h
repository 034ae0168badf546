#pragma once
#include "framework/screen/AsNeededBase.h"
#include "framework/screen/ComBase.h"
#include "framework/screen/ResBase.h"

// Owns server calls, loads and on-demand loaders: the base of menus and menu stacks.
class UnitBase : public JobBase {
public:
    // Make the server calls, then the loads, that it needs.
    virtual void ComInsert() {}
    virtual void ResInsert() {}

    template <class T>
    Ptr<T> ComCreate() {
        Ptr<T> step = New<T>();
        ComAdd(step);
        return step;
    }
    void ComAdd(Ptr<ComBase> step);
    void ComRemove(Ptr<ComBase> step);

    template <class T>
    Ptr<T> ResCreate() {
        Ptr<T> step = New<T>();
        ResAdd(step);
        return step;
    }
    void ResAdd(Ptr<ResBase> step);
    void ResRemove(Ptr<ResBase> step);

    template <class T>
    Ptr<T> AsNeededCreate() {
        Ptr<T> loader = New<T>();
        AsNeededAdd(loader);
        return loader;
    }
    void AsNeededAdd(Ptr<AsNeededBase> loader) { m_AsNeededList.push_back(std::move(loader)); }
    // Only takes it out of the list.
    void AsNeededRemove(Ptr<AsNeededBase> loader) { std::erase(m_AsNeededList, loader); }

    bool IsComReady();
    bool IsResReady();
    // May run twice; the lists keep their entries.
    void UnitDestroy();

    std::vector<Ptr<ComBase>> m_ComList;
    std::vector<Ptr<ResBase>> m_ResList;
    std::vector<Ptr<AsNeededBase>> m_AsNeededList;

protected:
    // The modes with which every unit begins; `next` follows when all is loaded.
    template <class Mode>
    void ContLoad(Mode& mode, Mode next) {
        switch (mode) {
            case Mode::INIT:
                mode = Mode::COM_INIT;
                break;
            case Mode::COM_INIT:
                ComInsert(), mode = Mode::COM_WAIT;
                break;
            case Mode::COM_WAIT:
                if (IsComReady()) mode = Mode::RES_INIT;
                break;
            case Mode::RES_INIT:
                ResInsert(), mode = Mode::RES_WAIT;
                break;
            case Mode::RES_WAIT:
                if (IsResReady()) mode = next;
                break;
            default:
                break;
        }
    }
    [[no_unique_address]] ComMan m_ComMan;
    [[no_unique_address]] ResMan m_ResMan;
};
