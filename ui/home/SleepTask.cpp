#include "ui/home/SleepTask.h"

#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "ui/home/HomeResource.h"

void UpdateListsAfterSleep() {
    GameManager::AwakeSleepTask = [] {
        if (auto* header = HomeResource::Instance(); header && MenuMan::CanSleepTask()) header->UpdateHomeList();
    };
}
