#pragma once
#include "features/events/EventDramas.h"
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"

// The way into the legion. Whoever has none sees its story and chooses a leader; for a member the server tells how the
// legion stands, and its first screen opens.
class LegionMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class LegionMenu : public MenuHomeBase {
public:
    LegionMenu();
    void ComInsert() override;
    void FormInsert() override;
    void ContMain() override;
    bool Stands() override { return m_Step >= SELECT; }

private:
    void OpenTop();
    EventDramaOnlyMode m_DramaMode;
    enum { LOADING, DRAMA, SELECT, OPEN } m_Step = LOADING;
};
