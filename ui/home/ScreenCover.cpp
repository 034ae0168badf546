#include "ui/home/ScreenCover.h"

#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"

void ScreenCover::Set(bool on) {
    if (std::exchange(m_On, on) != on) {
        s_Count += on ? 1 : -1;
        if (!on) SceneHome::UncoverWhenReady();
    }
    IsClosed();
}

// One that was about to go when this began is followed by another.
bool ScreenCover::IsClosed() {
    auto* loading = GameUiLoadingMain::Instance();
    if (!m_On || !loading) return false;
    if (!loading->IsDispLayout()) loading->SetLoadingStart();
    return loading->IsDispComp() && !loading->IsFinishing();
}
