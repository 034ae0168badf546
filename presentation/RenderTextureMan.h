#pragma once
#include "engine/scene/Component.h"

// Gives out places in the texture in which characters are drawn.
class RenderTextureMan : public Component {};
