#pragma once
#include "engine/canvas/CanvasImage.h"

// Draws nothing and can be pressed.
class LayoutUGUIHitOnly : public HitArea {};
