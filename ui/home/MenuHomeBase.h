#pragma once
#include "framework/screen/MenuBase.h"

// The base of the home scene's menus: ContMain once a frame, also while it still loads. On the error page it ends
// itself.
class MenuHomeBase : public MenuBase {
public:
    void ComInsert() override {}
    void ResInsert() override;  // overriders call it, too
    void FormInsert() override {}
    void Destroy() override;

    virtual void ContMain() {}
    virtual void ContRelease() {}  // runs several times

private:
    void ContMainBase();
};
