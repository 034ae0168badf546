#pragma once
#include "features/guild/GuildLayoutRes.h"
#include "game/BackKey.h"
#include "ui/home/MenuHomeBase.h"

class GameUiSpine;

// What the guild's secretary tells the player when he comes home. A touch or the back key leads on.
class GuildShowMenu : public MenuHomeBase {
public:
    static constexpr int32_t HISHO_SPINE_ID = 1400004;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

protected:
    explicit GuildShowMenu(const char* layout) : m_Layout(layout) {}
    virtual void Start() = 0;
    virtual void Touched(int32_t frames) = 0;  // since the last Wait
    virtual void ContShow() {}
    void Wait() { m_StepCnt = 0; }
    void Finish();
    GameUiObject& Ui() const { return *m_Res->UiObject(); }
    GameUiSpine* Secretary() const { return m_Spine; }

private:
    enum { SHOWN, LEAVING, END } m_Step = SHOWN;
    const char* m_Layout;
    Ptr<GuildLayoutRes> m_Res;
    Ptr<GameUiSpine> m_Spine;
    BackKey m_BackKey;
    bool m_NextFlag = false, m_PrevTouch = false, m_Placed = false;
    int32_t m_StepCnt = 0;
};
