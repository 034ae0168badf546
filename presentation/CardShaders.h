#pragma once
// The two shaders of large cards that have a look of their own.
void AddCardShaders();
