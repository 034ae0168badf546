#pragma once

// Lists take the room that the screen's shape has to spare; after another shape they do it again.
void FitListsAgain();
