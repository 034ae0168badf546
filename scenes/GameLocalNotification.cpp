#include "scenes/GameLocalNotification.h"

void GameLocalNotification::ContWaitMain() { NotBuilt("GameLocalNotification::ContWaitMain"); }
void GameLocalNotification::SetOnApplicationPause(bool) { NotBuilt("GameLocalNotification::SetOnApplicationPause"); }
