#pragma once
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"
#include "ui/home/SideModel.h"

// Over the dispatch: the party's leader walks across the screen and away.
class DispatchDepartureStack : public MenuStackBase {
public:
    explicit DispatchDepartureStack(int64_t leader) : m_Leader(leader) {}
    void MenuInsert() override;

private:
    const int64_t m_Leader;
};

class DispatchDepartureRes : public PartsRes {
public:
    enum { BG, LOGO };
    DispatchDepartureRes();
};

class DispatchDepartureMenu : public MenuHomeBase {
public:
    ENUM(eMoveSpineStep, LOAD, IN, MOVE, OUT, END);
    ~DispatchDepartureMenu() override;
    void ResInsert() override;
    void ContMain() override;
    void ContRelease() override;
    int64_t m_Leader = 0;

    // Where he is on his way from 0 to 1, and how much of him can be seen.
    struct Walk {
        float way, alpha, ahead;  // ahead: of that place, while he comes and goes
    };
    static Walk At(eMoveSpineStep step, float seconds);
    static bool IsDone(eMoveSpineStep step, float seconds);

private:
    void Start();
    Ptr<DispatchDepartureRes> m_Res;
    SideModel m_Figure;
    Vec3 m_From, m_To;
    eMoveSpineStep m_MoveSpineStep = eMoveSpineStep::LOAD;
    float m_Sec = 0;
    BackKey m_NoBackKey;
};
