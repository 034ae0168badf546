#pragma once
// Registers the scene "Cards": characters, items and equipment on their cards, small and large.
void RegisterCardScene();
