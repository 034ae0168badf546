#pragma once

// Commands for play scripts in the home scene:
//   home            waits for the home screen; whatever is asked on the way there is answered with the back key
//   tab N           goes to that tab (scenes/SceneHomeTypes.h has the numbers)
//   tabs N N ...    to each of them and back home
//   links N N ...   the same for the targets of banners and links
//   ranking KIND    opens one of the rankings (MenuStackRankingTypes)
//   story N         begins the story with that event number; "story N battle" as talk over a fight
//   story end       waits until it is over
//   battle KIND     fights in a "guild" battle, in the "arena", in a "raid", or a quest by its folder and number: "1 1"
//   wave            wins the present wave of the fight
//   lose            loses the fight
//   stones N        waits until the player has so many, as far as the game knows
//   store WHAT      what the store does next: "deliver", "cancel", "fail" or "defer"
//   paid            waits until something is paid that the game's server has not been seen to credit
//   server ORDER    tells the local server something (GameServer::Order): "later 86400", "fault /Raid/ code -22002"
void AddPlayCommands();
// By "tab", "tabs" and "links" since this was last asked, in seconds of the game.
double LongestWay();
