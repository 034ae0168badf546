#include "ui/home/ScreenCover.h"

#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"

void ScreenCover::Set(bool on) {
    auto* loading = GameUiLoadingMain::Instance();
    if (on && loading && !loading->IsDispLayout()) loading->SetLoadingStart();
    if (std::exchange(m_On, on) == on) return;
    s_Count += on ? 1 : -1;
    if (!on) SceneHome::UncoverWhenReady();
}

bool ScreenCover::IsClosed() const { return m_On && GameUiLoadingMain::Instance()->IsDispComp(); }
