#pragma once
#include "engine/scene/Component.h"

// How each character's skeleton is placed.
class SpineDispSetting : public Component {};
