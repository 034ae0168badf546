#include "ui/home/MenuHomeBase.h"

#include "ui/home/HomeUtil.h"

void MenuHomeBase::ResInsert() { JobAdd(&MenuHomeBase::ContMainBase); }

void MenuHomeBase::ContMainBase() {
    if (!HomeUtil::IsErrorPage()) return ContMain();
    ContRelease();
    MenuDestroy();
}

void MenuHomeBase::Destroy() {
    ContRelease();
    MenuBase::Destroy();
}
