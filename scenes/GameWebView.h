#pragma once
#include "engine/base/Base.h"

// The one web page over the game.
class GameWebView : public Object {};
