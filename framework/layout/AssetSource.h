#pragma once
#include "engine/scene/Asset.h"

// One asset by its path, from the asset bundle of that name or, without one, from what ships with the game. Answers
// once: inside the call when it is loaded already; with none when there is no such asset.
void LoadAsset(const std::string& path, const std::string& bundle, std::function<void(const Asset&)> done);
