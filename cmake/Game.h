#pragma once
// What nearly every source of the game includes and hardly ever changes.
#include "cmake/Standard.h"
#include "engine/base/Late.h"
#include "engine/base/Log.h"
#include "engine/base/Record.h"
#include "engine/scene/SceneObject.h"
