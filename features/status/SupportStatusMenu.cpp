#include "features/status/SupportStatusMenu.h"

#include "features/home/HomeFormBase.h"
#include "features/home/HomeResBase.h"

class SupportStatusRes : public HomeResBase {};
class SupportStatusForm : public HomeFormBase {};

SupportStatusMenu::SupportStatusMenu() { m_Instance = this; }
SupportStatusMenu::~SupportStatusMenu() = default;
void SupportStatusMenu::ResInsert() { MenuHomeBase::ResInsert(); }
void SupportStatusMenu::FormInsert() {}
void SupportStatusMenu::Open(int64_t, int64_t, int32_t, bool) { NotBuilt("SupportStatusMenu::Open"); }
void SupportStatusMenu::Remove(int64_t, int32_t) {}
