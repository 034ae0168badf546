#pragma once
#include "features/batting/DiruzorOrizivMgr.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"

// A screen of the batting centre goes from one mode to the next. Only while it waits does it hear the player, and the
// screens above it.
class DiruzorOrizivScreen : public MenuHomeBase {
public:
    DiruzorOrizivScreen() { m_NoBackKey.Block(); }
    void ContMain() override { m_ActMode.Exec(); }

protected:
    template <class T>
    void Req(void (T::*mode)(int32_t act)) {
        m_ActMode.Req([this, mode](int32_t act) { (static_cast<T*>(this)->*mode)(act); });
    }
    void md_Wait(int32_t act) {
        if (std::exchange(m_WaitModeFlag, act != ActMode::ACT_EXIT) != m_WaitModeFlag)
            m_WaitModeFlag ? m_NoBackKey.Clear() : m_NoBackKey.Block();
    }
    void Wait() { Req(&DiruzorOrizivScreen::md_Wait); }
    ActMode m_ActMode;
    bool m_WaitModeFlag = false;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};

private:
    BackKey m_NoBackKey;
};
