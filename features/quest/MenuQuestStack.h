#pragma once
#include "framework/screen/MenuStackBase.h"

// Until the map of quests is built: one sample quest, which leads into its fight.
class MenuQuestStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
