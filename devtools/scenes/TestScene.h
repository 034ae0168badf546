#pragma once
// Registers the scene "Test": one of everything that the engine draws on a canvas.
void RegisterTestScene();
