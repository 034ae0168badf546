#pragma once
// Registers the scene "Elements": a screen made of elements, with buttons to press, hold and drag.
void RegisterElementScene();
