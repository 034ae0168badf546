#pragma once

// Makes the game's scenes known to the engine; "Start" is the first one.
void RegisterGameScenes();
