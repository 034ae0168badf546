#pragma once

// The game's own commands for play scripts, beside those of PlayScript.h. Each is explained where it is made.
void AddPlayCommands();
// By "tab", "tabs" and "links" since this was last asked, in seconds of the game.
double LongestWay();
