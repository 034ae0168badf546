#pragma once
// Registers the scene "Overlays": loading and download screens, the connecting mark, and every badge.
void RegisterOverlayScene();
