#pragma once

// Commands for play scripts in the home scene:
//   tab N           goes to that tab (scenes/SceneHomeTypes.h has the numbers)
//   tabs N N ...    to each of them and back home
//   links N N ...   the same for the targets of banners and links
void AddHomeCommands();
