/*
 * Passes the qualified name of each step to NotBuilt and does nothing else.
 */
#include "framework/screen/MenuHomeBase.h"

void MenuHomeBase::ResInsert() { NotBuilt("MenuHomeBase::ResInsert"); }
void MenuHomeBase::Destroy() { NotBuilt("MenuHomeBase::Destroy"); }
void MenuHomeBase::ContMainBase() { NotBuilt("MenuHomeBase::ContMainBase"); }
