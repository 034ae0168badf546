#pragma once
#include <cstdint>

// Fights generated battles for so long, each with its own seed, which is printed with whatever is wrong.
int RunRandomBattles(double seconds, int32_t firstSeed);
