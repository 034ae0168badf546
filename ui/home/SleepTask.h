#pragma once

// When the player comes back to the game, what the home scene lists may be old: it is fetched anew, as long as no screen
// has something else to do then (GameManager::AwakeSleepTask).
void UpdateListsAfterSleep();
