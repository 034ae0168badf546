#pragma once

// The scene "Layout" shows one layout by itself: the one that --layout names ("c_win/root_c_win_s"), or a sample.
void RegisterLayoutScene();
