#pragma once
#include "engine/scene/Component.h"

// Fetches files in the background while the game goes on.
class SecretlyDownload : public Component {};
