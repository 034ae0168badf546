#pragma once
#include <string>
#include <vector>

// The names of the game controllers that are connected now.
std::vector<std::string> ConnectedControllers();
