#pragma once
#include "engine/render/Material.h"

// The materials that tint story scenes and battles, each call a new one; none for an unknown path.
// "Layout/adv/Material/": "EventColorChangeMesh" for pictures and characters, "EventColorChangeMesh2" for a layer over
// the whole screen, "EventMosaic" for one that shows it in coarse squares. "FadeEdgeTuto": the tutorial guide's
// picture, faded at its lower edge.
//
// "_Mode" 0 gives (brightness by "_Color0") x "_Color1", 2 the plain colour; "_Rate" is how much of the screen is
// changed.
MaterialPtr LoadEventMaterial(const std::string& path);
