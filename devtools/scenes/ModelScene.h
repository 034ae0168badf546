#pragma once
// Registers the scene "Models" and its commands for play scripts:
//   models MOTION FACE NUMBER ...    those characters side by side ("1300001-1300008" for several); "@0.2" behind the
//                                    motion: as they stand after so many seconds
//   cards NUMBER ...                 their battle cards
//   effects NUMBER ...               effects by number
void RegisterModelScene();
