#pragma once
#include "framework/screen/MenuStackBase.h"

class GameUiObject;

// Brings up the home scene. Until that has a screen of its own, the tabs are listed.
class MenuBootStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuHomeTabs : public MenuBase {
public:
    void FormInsert() override;
    void Destroy() override;

private:
    Ptr<GameUiObject> m_UiObject;
};
